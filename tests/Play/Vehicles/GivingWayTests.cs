namespace Ostrel.Zelkor.Play;

/// <summary>The player wants through, and somebody stands nose to nose with him.</summary>
public sealed class GivingWayTests : CityPlay
{
    [Theory]
    [InlineData("street", 0.375f, CarBehaviourType.CowardCar)]
    [InlineData("alley", 0.625f, CarBehaviourType.TrafficVehicle)]
    public void Whoever_the_player_leans_on_backs_off(string kind, float which, CarBehaviourType behaviour)
    {
        var (cars, networks) = ((SmartCarManager)game.Ask<ISmartCarManager>(), TownGrowth.Town.Networks);
        player.FreezeHp(true);
        game.SendEverybodyHome(); // Nobody backs into people who stand behind him.
        var roads = TownGrowth.Town.Streets.Roads.Where(road => road.Kind.Name == kind && road.Length > 70 && road.Level == Level.Ground).ToArray();
        var road = roads[(int)(which * roads.Length)];
        var middle = Compass.Turn(road.At(road.Length / 2).Place);
        var lane = networks.Lanes[networks.NearestLane(new(middle.X, 0, middle.Y))];
        var ahead = Maths.Normalise(new Vector3(lane.Direction.X, 0, lane.Direction.Y));
        var (turn, start) = (Maths.LookRotation(ahead), lane.Place - ahead * 6.5f);
        player.TeleportPlayer(lane.Place + Vector3.UnitY * 0.3f, turn, isForceTeleport: true);
        game.Run(3);
        game.ClearGround(lane.Place, 22);
        player.TeleportPlayer(start + Vector3.Transform(new(-1.9f, 0.2f, 0), turn), turn, isForceTeleport: true);
        cars.SpawnSmartCar("Vehicle/Car/Kelvo", [], start + Vector3.UnitY * 0.1f, turn, -1);
        game.Run(0.5f);
        game.Tap(Keys.F);
        game.Until(player.IsPlayerCarDrive, within: 9, "Getting in");
        game.ClearGround(lane.Place + ahead * 8, 10);
        var van = cars.SpawnSmartCar("Vehicle/Car/Van", ["NPC/UrbanMan1"], lane.Place + ahead * 2 + Vector3.UnitY * 0.1f, Maths.LookRotation(-ahead), -1);
        cars.SetCarBehaviour(van, behaviour);
        game.Film($"backs off {kind}", 0.7f);
        game.Hold(Keys.W);
        game.Until(() => Vector3.Dot(player.GetPlayerPosition() - lane.Place, ahead) > 12, within: 9, "Getting through");
        Assert.Empty(game.Problems);
    }

    /// <summary>The player cannot catch a car that drives past. It stops for him if he presses the key just before or just after.</summary>
    /// <param name="metres">From the player to the car's middle, along the lane, when he presses the key.</param>
    /// <param name="aside">From the player to the middle of the lane.</param>
    [Theory]
    [InlineData(-9, 2.6f), InlineData(0, 2.6f), InlineData(7, 2.6f), InlineData(0, 5)]
    public void Whoever_drives_past_stops_for_him_who_wants_his_car(float metres, float aside)
    {
        var (traffic, actors) = (game.Ask<ITrafficManager>(), game.Ask<ICurrentActorProcessor>());
        var spot = Spot.Road(-170, 150);
        var (ahead, beside) = (Vector3.Transform(Vector3.UnitZ, Maths.Euler(0, spot.Facing, 0)), spot.Moved(0, aside).Place);
        player.FreezeHp(true);
        player.TeleportPlayer(beside, Maths.Euler(0, spot.Facing - 90, 0), isForceTeleport: true);
        game.Ask<ICameraManager>().GetCurrentMode().ResetCameraToDefaultPosition();
        List<int> near = [];
        var (car, before) = (-1, 0f);
        game.Until(() =>
        {
            traffic.GetIDsInSphereNonAlloc(spot.Place, 14, near);
            var last = before;
            // The side of a motorcycle would be farther away.
            if (!near.Contains(car)) car = near.Find(id => Along(id) < -9.5f && IsInLane(id) && traffic.GetVehicleInfo(id)?.Prototype == VehiclePrototype.Car);
            // In dense traffic he would take one that is nearer.
            foreach (var other in near)
                if (car > 0 && other != car) ((IForcedRemove)traffic).ForcedRemoveObjectByID(other);
            before = car > 0 ? Along(car) : 0;
            // Whoever is only just driving off needs longer to get there than the player is offered his car.
            return car > 0 && last < metres && before >= metres && (before - last) / Clock.Step > 8;
        }, within: 240, "Somebody who drives past");
        game.Show($"passes {metres} {aside}");
        game.Tap(Keys.F);
        game.Until(() => actors.GetCurrentActor() is ICarPlayerActor, within: 7, "The wheel");
        game.Show($"took {metres} {aside}");
        Assert.True(actors.GetCurrentActor()!.IsCarIDPlayer(car));
        Assert.Empty(game.Problems);

        bool IsInLane(int id) => traffic.GetVehiclePositionAndRotation(id, out var place, out _) && Vector3.Distance(place, spot.Place + ahead * Along(id)) < 1;

        float Along(int id) => traffic.GetVehiclePositionAndRotation(id, out var place, out _) ? Vector3.Dot(place - spot.Place, ahead) : 0;
    }
}
