/*
 * Places the waiting vehicles in the mission scene and builds the wreck models ahead of time.
 * Vehicles.AddTo turns each entry from Places into an object under one parent, and hands its
 * transform to SpecialVehicleManager. Wrecks does its work in Prepare, on a worker thread; it
 * belongs to SceneNames.PortMarisol, whose shares TownGrowth prepares before those of the mission.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>Vehicles that wait for the player, and wrecks.</summary>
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
                npcPresenterPrefab = NpcRig.Seated,
                checkSpawnLayer = GameLayers.Vehicles | GameLayers.Player | GameLayers.People,
                spawnInfos = [.. Places().Select(place =>
                    new PreSpawnInfo(place.Vehicle, waiting.Add(place.Vehicle).At(place.At).Turned(0, place.Yaw * Maths.ToDegrees, 0).Transform))],
            },
            new DestroyedVehiclesManager { destroyedVehiclePresenter = Presenters.Wreck },
            new TheftVehiclesCollector());
    }

    /// <summary>The places of vehicles on pads, in halls, on aprons and at berths.</summary>
    private static IEnumerable<(string Vehicle, Vector3 At, float Yaw)> Places()
    {
        var (town, tanks) = (TownGrowth.Town, 0);
        // Kept as an array, so that the places are not filtered again for each helicopter.
        var stations = town.Places.Where(static place => place.Kind is "police" or "hospital").Select(static place => place.Door).ToArray();
        // Spawns of other kinds yield nothing here, such as "mooring" and "airstrip", which the
        // delivery of vehicles uses.
        foreach (var (kind, place, yaw) in town.Spawns)
            switch (kind)
            {
                case "helicopter":
                    // The door is first raised to the height of the pad, so only the horizontal
                    // distance counts. A pad on a roof 50 above a hospital's door and 30 to the
                    // side is 30 away and gets the police helicopter; at 60 or more it does not.
                    yield return (stations.Any(door => Vector3.Distance(door with { Y = place.Y }, place) < 60)
                        ? "Vehicle/Special/PoliceHelicopter" : "Vehicle/Special/HelicopterShark", place, yaw);
                    break;
                // The count follows the order of town.Spawns, so another order there moves the
                // mechs to other halls.
                case "tank":
                    // The vehicle faces the gate of its hall. Every third one is a mech.
                    yield return (++tanks % 3 == 0 ? "Vehicle/Special/MechBD100" : "Vehicle/Special/Tank", place, yaw + MathF.PI);
                    break;
                case "mech": yield return ("Vehicle/Special/MechBD100", place, yaw); break;
                case "boat": yield return ("Vehicle/Special/LaunchShip", place, yaw); break;
                case "plane": yield return ("Vehicle/Special/Aircraft", place, yaw); break;
            }
    }
}

/// <summary>Builds the models of all wrecks beforehand, because they are needed at once after an explosion.</summary>
[Share(SceneNames.PortMarisol)]
file sealed class Wrecks : IPreparedShare
{
    public void Prepare()
    {
        Parallel.ForEach(Design.All, static design => design.Prepare());
        _ = Outline.Of(Lorry.Sculpture);
        WreckKit.Prepare(Lorry.Sculpture);
    }

    /// <summary>
    /// Empty, because this share exists for Prepare alone, but Shares.Of still hands out the method
    /// with the others.
    /// </summary>
    public void AddTo(Scene scene) { }
}
