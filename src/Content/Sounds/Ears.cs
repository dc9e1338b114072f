namespace Ostrel.Zelkor.Content;

/// <summary>What is heard with the head under water is dull.</summary>
internal sealed class Ears : Behaviour, IBean
{
    private const float Seconds = 0.25f;

    [Inject] private IWaterManager waterManager = null!;

    private bool areWet;

    protected override void OnFrame()
    {
        var areWetNow = waterManager.GetWaterInteractionType(World.Part<Sounds>().Ear) == WaterInteractionType.Underwater;
        if (areWetNow != areWet) Turn(areWetNow);
    }

    protected override void OnDisable() => Turn(false);

    private void Turn(bool wet)
    {
        areWet = wet;
        World.Part<Sounds>().Fade(Mixer.UnderWater, wet ? 1 : 0, Seconds);
    }
}
