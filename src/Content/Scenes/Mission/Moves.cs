/*
 * Puts the player's actors for falling, gliding, skating, flying, climbing, swimming and other
 * special movement on one object. Each actor gets the animator controller of its own movement, and
 * some also get surfaces and masks. The surfaces and the mask are static and shared, so a change
 * to one reaches several actors.
 */
namespace Ostrel.Zelkor.Content;

[Share(SceneNames.Mission)]
file sealed class Moves : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("Ways of moving", MoveRig.Add);
}

/// <summary>The player's ways of moving apart from walking and driving.</summary>
public static class MoveRig
{
    /// <summary>
    /// The mixes decide the result against any other surface: grip takes the larger friction and so
    /// never falls below 1, while glide takes the smaller and always gives 0.
    /// </summary>
    private static readonly Surface grip = new() { Friction = 1, FrictionMix = Mix.Maximum }, glide = new() { Friction = 0, FrictionMix = Mix.Minimum };

    /// <summary>
    /// The city, props and vehicles, for the actors that predict collisions or check for a way out.
    /// People are not included.
    /// </summary>
    private static readonly LayerMask solid = GameLayers.City | GameLayers.Props | GameLayers.Vehicles;

    public static void Add(SceneObject o)
    {
        o.Add(new FreeFallPlayerActor { animatorController = Falling.Controller });
        o.Add(new ParachutePlayerActor { animatorController = Gliding.Controller });
        // With the minimum mix the board's friction is at most 0.04, even on rough ground. The
        // skater gets grip as his other surface.
        o.Add(new SkateBoardPlayerActor { animatorController = Skating.Controller,
            skateBoardFrictionMaterial = new() { Friction = 0.04f, FrictionMix = Mix.Minimum }, highFrictionMaterial = grip });
        o.Add(new FlyPlayerActor { animatorController = Flying.Controller, flyParameters = new(14, 32, 2.5f), predictionCollisionLayerMask = solid });
        o.Add(new GoToPointPlayerActor { animatorController = Strolling.Controller, collisionLayerMask = solid });
        o.Add(new SelfieStickPlayerActor { animatorController = Strolling.Selfie, rotateSpeed = 110, lookSpeed = Controls.FastestTurn });
        o.Add(new RopeFlyActor { animatorController = Roping.Controller });
        o.Add(new WallClimbPlayerActor { animatorController = WallRunning.Controller, exitLayerMask = solid });
        o.Add(new ImpactLandingPlayerActor { animatorController = Striking.Controller });
        // Swimming needs both surfaces. The two normalized times are fractions of a clip, so 0.1
        // to 0.62 covers about half of it, and the climb takes its time from Swimmer to match the
        // animation there.
        o.Add(new SwimmingPlayerActor
        {
            animatorController = Swimmer.Controller,
            highFrictionMaterial = grip,
            zeroFrictionMaterial = glide,
            exitLayerMask = solid,
            startNormalizedTime = 0.1f,
            targetNormalizedTime = 0.62f,
            jumpFromWaterTimeTime = Swimmer.ClimbTime,
            playerChestWaterLevel = 1.25f,
        });
    }
}
