namespace Ostrel.Zelkor.Content;

[Share(SceneNames.Mission)]
file sealed class Actors : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("Actors", ActorRig.Add);
}

/// <summary>
/// Adds two ways in which the player moves, on foot and as a limp body, and the manager that switches between all ways. The others have files of their
/// own.
/// </summary>
public static class ActorRig
{
    private static readonly Surface grip = new() { Friction = 1, FrictionMix = Mix.Maximum }, glide = new() { Friction = 0, FrictionMix = Mix.Minimum };

    public static void Add(SceneObject o)
    {
        o.Add(new CurrentActorProcessor());
        o.Add(new VehicleEntrance { obstacles = GameLayers.City | GameLayers.Props });
        o.Add(new DefaultPlayerActor { buttOfGun = WeaponRecords.ButtOfGun, sourceLayers = GameLayers.Sources, hurdleLayers = GameLayers.City
            | GameLayers.Props, animatorController = OnFoot.Controller, highFrictionMaterial = grip, zeroFrictionMaterial = glide });
        o.Add(new RagdollPlayerActor());
        o.Add(new MeleeTargetManager());
    }
}
