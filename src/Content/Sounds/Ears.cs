namespace Ostrel.Zelkor.Content;

/// <summary>
/// Puts the point from which the player hears right behind his head. Under water all sounds are dull. Between houses there is an
/// echo, and below bridges and in tunnels a longer one. One ray in each frame measures the surroundings.
/// </summary>
internal sealed class Ears : Behaviour, IBean
{
    private const float Reach = 45, Seconds = 0.25f, Steady = 0.4f;

    /// <summary>The directions of the rays: first all around, then upwards.</summary>
    private static readonly Vector3[] ways =
    [
        .. Enumerable.Range(0, 8).Select(i => Vector3.Normalize(new(MathF.Sin(i * MathF.Tau / 8 + 0.2f), 0.12f, MathF.Cos(i * MathF.Tau / 8 + 0.2f)))),
        .. Enumerable.Range(0, 4).Select(i => Vector3.Normalize(new(MathF.Sin(i * MathF.Tau / 4), 2, MathF.Cos(i * MathF.Tau / 4)))),
    ];

    /// <summary>Metres. If the player is farther from the middle of the view, the ears stay at the lens.</summary>
    private const float Shoulder = 1.5f;

    [Inject] private IWaterManager waterManager = null!;
    [Inject] private IPlayerManager playerManager = null!;

    private readonly float[] free = [.. ways.Select(static _ => Reach)];
    private Echo around;
    private bool areWet;
    private int next;

    protected override void OnFrame()
    {
        var sounds = World.Part<Sounds>();
        var areWetNow = waterManager.GetWaterInteractionType(sounds.Ear) == WaterInteractionType.Underwater;
        if (areWetNow != areWet) Turn(areWetNow);

        free[next] = Physics.Ray(sounds.Ear, ways[next], Reach, out var hit, GameLayers.City) ? hit.Distance : Reach;
        next = (next + 1) % ways.Length;
        if (next > 0) return;
        around = Blend(around, Around());
        // Each change cuts off the echo that is being heard, so small ones are ignored.
        if (MathF.Abs(around.Strength - sounds.Echo.Strength) > 0.025f || MathF.Abs(around.Seconds - sounds.Echo.Seconds) > 0.12f) sounds.Echo = around;
    }

    protected override void OnLateFrame()
    {
        var lens = Object.Parent!.Transform;
        var aside = Vector3.Dot(playerManager.GetPlayerPosition() - lens.Position, lens.Right);
        Transform.LocalPosition = new(MathF.Abs(aside) < Shoulder ? aside : 0, 0, 0);
    }

    protected override void OnDisable()
    {
        Turn(false);
        World.Part<Sounds>().Echo = default;
    }

    private Echo Around()
    {
        var (walls, roof, nearest) = (0f, 0f, Reach);
        for (var i = 0; i < ways.Length; i++)
        {
            if (i < 8) walls += (1 - free[i] / Reach) / 8;
            else roof += (1 - free[i] / Reach) / 4;
            nearest = MathF.Min(nearest, free[i]);
        }
        return new(0.32f * walls + 0.4f * roof, 0.5f + 0.9f * walls + 1.6f * roof, nearest);
    }

    private static Echo Blend(Echo from, Echo to) =>
        new(Maths.Lerp(from.Strength, to.Strength, Steady), Maths.Lerp(from.Seconds, to.Seconds, Steady), Maths.Lerp(from.Distance, to.Distance, Steady));

    private void Turn(bool wet)
    {
        areWet = wet;
        World.Part<Sounds>().Fade(Mixer.UnderWater, wet ? 1 : 0, Seconds);
    }
}
