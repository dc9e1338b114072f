namespace Ostrel.Zelkor.Content;

/// <summary>Vehicles that wait for the player, and what is left of them.</summary>
[Share(SceneNames.Mission)]
file sealed class Vehicles : IShare
{
    public void AddTo(Scene scene)
    {
        var waiting = scene.Add("Waiting vehicles");
        scene.AddBeans("Vehicles",
            new SpecialVehicleManager
            {
                physicsTankPresenterPrefab = Presenters.LooseTank,
                physicsHelicopterPresenterPrefab = Presenters.LooseHelicopter,
                physicsAircraftPresenterPrefab = Presenters.LooseAircraft,
                physicsMechPresenterPrefab = Presenters.LooseMech,
                physicsShipPresenterPrefab = Presenters.LooseShip,
                physicsCarPresenterPrefab = Presenters.LooseCar,
                checkSpawnLayer = GameLayers.Vehicles | GameLayers.Player | GameLayers.People,
                spawnInfos = [.. NearHome(waiting)],
            },
            new DestroyedVehiclesManager { destroyedVehiclePresenter = Presenters.Wreck },
            new TheftVehiclesCollector());
    }

    /// <summary>A few cars for the first steps, in the nearest free bays.</summary>
    private static IEnumerable<PreSpawnInfo> NearHome(SceneObject waiting)
    {
        var home = TownGrowth.Town.Places.First(static place => place.Kind == "home").Door;
        return TownGrowth.Town.Spawns.Where(static spawn => spawn.Kind == "parking").OrderBy(spawn => Vector3.DistanceSquared(spawn.Place, home)).Take(4)
            .Select(spawn => new PreSpawnInfo("Vehicle/Car/Brisko", waiting.Add("Car").At(spawn.Place).Turned(0, spawn.Yaw * Maths.ToDegrees, 0).Transform));
    }
}

/// <summary>A blast must not wait for its wreck.</summary>
[Share(SceneNames.PortMarisol)]
file sealed class Wrecks : IPreparedShare
{
    public void Prepare() => Parallel.ForEach(Design.All, static design => design.Prepare());
    public void AddTo(Scene scene) { }
}
