namespace Ostrel.Zelkor.Content;

/// <summary>The cars in the streets.</summary>
[Share(SceneNames.Mission)]
file sealed class Traffic : IShare
{
    /// <summary>The share of the full traffic at each hour.</summary>
    private static readonly Curve byHour = Curve.Ease((0, 0.4f), (4, 0.25f), (8, 1), (11, 0.8f), (14, 0.85f), (17.5f, 1), (21, 0.7f), (24, 0.4f));

    private static readonly Dictionary<string, float> byDistrict = new()
    {
        ["tower"] = 1, ["midrise"] = 0.85f, ["deco"] = 0.9f, ["loft"] = 0.8f, ["oldtown"] = 0.65f, ["suburb"] = 0.7f, ["industry"] = 0.7f, ["harbour"] = 0.55f,
        ["park"] = 0.7f, ["hill"] = 0.45f,
    };

    public void AddTo(Scene scene) => scene.AddBeans("Traffic",
        new TrafficManager
        {
            simpleCarPresenterPrefab = Presenters.LedCar,
            physicsCarPresenterPrefab = Presenters.LooseCar,
            npcPresenterPrefab = NpcRig.Seated,
            checkSpawnLayer = GameLayers.Vehicles | GameLayers.Player | GameLayers.People,
            checkCollisionLayer = GameLayers.Vehicles | GameLayers.Player | GameLayers.People | GameLayers.Ragdolls | GameLayers.CarBarriers,
            barrierLayer = GameLayers.CarBarriers,
            sightLayer = GameLayers.City,
            peopleLayer = GameLayers.People,
            solidLayer = GameLayers.Vehicles | GameLayers.Props,
            distanceUpdateCarFakePhysics = 30,
            maxNpcInCar = new(1, 3),
            preferenceForNear = 2,
            spawnCarRange = new(30, 105),
            leavingDistance = 125,
            // The radius is so small that parked cars do not keep others from appearing.
            checkSpawnCollisionRadius = 2,
            minDistanceBetweenCarSpawn = 8,
            maxTrySpawnCount = 30,
            triesPerFrame = 5,
            carsInView = 8,
            parkingShare = 0.1f,
            thresholdDistanceRestoreMove = 4,
            thresholdAngleRestoreMove = 50,
            density = new RushHours().At,
            horn = Horns.Of,
        },
        new VehicleDeliveryManager
        {
            vehiclePresenterPrefab = Presenters.OnParachutes,
            boxPrefab = DeliveryBox.Template,
            Places = new()
            {
                checkSpawnLayer = GameLayers.Vehicles | GameLayers.Player | GameLayers.People,
                solidLayer = GameLayers.City | GameLayers.Props,
                moorings = Spots("mooring"), airstrips = Spots("airstrip"),
            },
        },
        new StandingCarManager());

    private static (Vector3, Quaternion)[] Spots(string kind) =>
        [.. TownGrowth.Town.Spawns.Where(spot => spot.Kind == kind).Select(static spot => (spot.Place, Maths.Euler(0, spot.Yaw * Maths.ToDegrees, 0)))];

    private sealed class RushHours
    {
        private SkyView? sky;

        public float At(Vector3 place)
        {
            if (sky is not { IsAlive: true }) sky = World.Current.Scenes.Find(SceneNames.PortMarisol)?.Find<SkyView>();
            var style = TownGrowth.Town.DistrictAt(Compass.OnPlan(place))?.Style;
            return byHour[sky?.Hour ?? 12] * (style is null ? 0.8f : byDistrict.GetValueOrDefault(style, 0.8f));
        }
    }
}
