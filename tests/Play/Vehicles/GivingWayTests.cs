namespace Ostrel.Zelkor.Play;

/// <summary>The player wants a car that drives past.</summary>
public sealed class GivingWayTests : CityPlay
{
    /// <summary>The player cannot catch a car that drives past. It stops for him if he presses the key just before or just after.</summary>
    /// <param name="metres">From the player to the car's middle, along the lane, when he presses the key.</param>
    /// <param name="aside">From the player to the middle of the lane.</param>
    [Theory]
    [InlineData(-9, 2.6f), InlineData(0, 2.6f), InlineData(7, 2.6f), InlineData(0, 5)]
    public void Whoever_drives_past_stops_for_him_who_wants_his_car(float metres, float aside)
    {
        const float patience = 60, acrossTheStreet = 9.9f;
        var (traffic, actors) = (game.Ask<ITrafficManager>(), game.Ask<ICurrentActorProcessor>());
        List<int> near = [];
        var (car, before, since, spot, ahead) = (-1, 0f, 0f, default(Spot), Vector3.Zero);
        player.FreezeHp(true);
        StandAt(Spot.Road(-170, 150));
        game.Until(() =>
        {
            // A side of a street may be empty for minutes.
            if (Time.Now - since > patience && spot.Moved(0, -acrossTheStreet).Place is var over) StandAt(Spot.Road(over.X, -over.Z));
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

        void StandAt(Spot lane)
        {
            (car, before, since, spot, ahead) = (-1, 0, Time.Now, lane, Vector3.Transform(Vector3.UnitZ, Maths.Euler(0, lane.Facing, 0)));
            player.TeleportPlayer(lane.Moved(0, aside).Place, Maths.Euler(0, lane.Facing - 90, 0), isForceTeleport: true);
            game.Ask<ICameraManager>().GetCurrentMode().ResetCameraToDefaultPosition();
        }

        bool IsInLane(int id) => traffic.GetVehiclePositionAndRotation(id, out var place, out _) && Vector3.Distance(place, spot.Place + ahead * Along(id)) < 1;

        float Along(int id) => traffic.GetVehiclePositionAndRotation(id, out var place, out _) ? Vector3.Dot(place - spot.Place, ahead) : 0;
    }
}
