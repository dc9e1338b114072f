/*
 * Configures the mission's managers for moving cars, for vehicles delivered on parachutes and for
 * standing cars. The values here are settings that the managers read; no car is created in this
 * code. Only the delivery places are looked up, by Spots, in the finished town.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>The cars in the streets.</summary>
[Share(SceneNames.Mission)]
file sealed class Traffic : IShare
{
    /// <summary>
    /// Cars appear 30 to 105 away, and leavingDistance lies 20 beyond that, so a car that has just
    /// appeared at the far end is not already past the limit. Keep this gap when changing either
    /// value.
    /// </summary>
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
            // With more, hardly anybody would drive where the kerbs are full.
            minDistanceBetweenCarSpawn = 12,
            maxTrySpawnCount = 30,
            triesPerFrame = 5,
            carsInView = 8,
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

    /// <summary>
    /// Turns each yaw from radians into a rotation about the vertical axis in degrees, so π/2
    /// becomes 90. A kind that no spawn has gives an empty array. Reading TownGrowth.Town blocks
    /// until the city is finished.
    /// </summary>
    private static (Vector3, Quaternion)[] Spots(string kind) =>
        [.. TownGrowth.Town.Spawns.Where(spot => spot.Kind == kind).Select(static spot => (spot.Place, Maths.Euler(0, spot.Yaw * Maths.ToDegrees, 0)))];
}
