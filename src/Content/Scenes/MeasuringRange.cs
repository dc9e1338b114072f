/*
 * Builds a repeatable world with a shooting range in it and returns it with the filled records.
 * Open defines an empty scene and the range, whose content comes from Build, then steps the world
 * by hand until the range has started.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>A scene for measuring weapons, which players never see.</summary>
public static class MeasuringRange
{
    /// <summary>Opens the range with all weapons of the game.</summary>
    public static (World World, DatabaseManager Records) Open()
    {
        var world = new World(new WorldOptions { Deterministic = true, Seed = 1 }).Equip(GameLayers.Rules);
        world.Scenes.Define(ShootingRangeManager.EmptySceneName);
        world.Scenes.Define(ShootingRangeManager.SceneName, static scene => scene.AddContext(new SceneContext { IsTestContext = true }), Build);
        world.Frame();
        // Nothing else drives this enumerator, so each step is followed by one frame in which the
        // world can do what the step has asked for.
        for (var start = ShootingRangeManager.StartShootingRange(); start.MoveNext();) world.Frame();
        world.Scenes.Finish();
        world.Frame();
        var records = Databases.Filled;
        records.PostResolved();
        return (world, records);
    }

    private static void Build(Scene scene)
    {
        scene.AddBeans("Services", new PoolManager(), GunRig.Make(), new NPCShootManager { shootLayerMask = GunRig.InTheWay }, new ExplosionManager
        {
            explosionParametrs = Explosions.All, explosionLayerMask = GameLayers.People,
            checkHidingLayerMask = GameLayers.City, ignoredLayer = GameLayers.Sheltered,
        });
        scene.AddBeans("Bench", o => o.Add(new ShootingRangeManager { defaultMuzzle = o.Add("Muzzle").Transform, statTypeDatabase = StatRecords.Types }));
        scene.Add("Target", o =>
        {
            // The target is on the people layer because that is the layer in the explosion
            // manager's mask above.
            o.Layer = GameLayers.People;
            o.Add(new ShootingRangeTarget());
            o.Add(new BoxCollider { Size = new(0.5f, 1.7f, 0.3f) });
            o.Add(new Hittable());
        });
    }
}
