namespace Ostrel.Zelkor.Content;

[Share(SceneNames.Mission)]
file sealed class Moves : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("Ways of moving", MoveRig.Add);
}

/// <summary>How the player moves when feet are not enough.</summary>
public static class MoveRig
{
    private static readonly Surface grip = new() { Friction = 1, FrictionMix = Mix.Maximum }, glide = new() { Friction = 0, FrictionMix = Mix.Minimum };

    public static void Add(SceneObject o)
    {
        o.Add(new FreeFallPlayerActor { animatorController = Falling.Controller });
        o.Add(new SwimmingPlayerActor
        {
            animatorController = Swimmer.Controller,
            highFrictionMaterial = grip,
            zeroFrictionMaterial = glide,
            exitLayerMask = GameLayers.City | GameLayers.Props | GameLayers.Vehicles,
            startNormalizedTime = 0.1f,
            targetNormalizedTime = 0.62f,
            jumpFromWaterTimeTime = Swimmer.ClimbTime,
            playerChestWaterLevel = 1.25f,
        });
    }
}
