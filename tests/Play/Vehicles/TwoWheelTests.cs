/*
 * Tries motorbikes and bicycles in the running city, both those that are ridden and those that
 * stand. One test moves the player about until a ridden motorbike is near, sends a car at it head
 * on and then looks at the riders it had before the crash. The other takes each kind of standing
 * vehicle and tries up to four of them until one can be mounted, ridden and left again. Both
 * finish by requiring that the game has noted no problems.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>Two wheels in the streets: at the kerb, at their stands, and in the traffic.</summary>
public sealed class TwoWheelTests : CityPlay
{
    [Fact]
    public void Motorbikes_ride_in_the_traffic_and_whoever_runs_into_one_throws_its_rider_off()
    {
        var (traffic, cars, people) = ((TrafficManager)game.Ask<ITrafficManager>(), game.Ask<ISmartCarManager>(), game.Ask<INPCManager>());
        player.FreezeHp(true);
        var (bike, tries) = (-1, 0);
        List<int> near = [];
        var streets = TownGrowth.Town.Networks.Foot;
        // The fixed seed gives the same places in the same order on each run. At most 14 places
        // get 6 looks each, 1.5 s apart, and -1 means that nothing is found yet.
        for (var random = new RandomSource(5); bike < 0 && tries < 14; tries++)
        {
            player.TeleportPlayer(random.Pick(streets).Place, Quaternion.Identity, isForceTeleport: true);
            for (var i = 0; i < 6 && bike < 0; i++)
            {
                game.Run(1.5f);
                bike = Find();
            }
        }
        Assert.True(bike >= 0, "Nobody rides a motorbike.");
        traffic.GetVehiclePositionAndRotation(bike, out var place, out var turn);
        player.TeleportPlayer(place + Vector3.Transform(new(-4, 0.2f, -5), turn), turn, isForceTeleport: true);
        game.Run(0.4f);
        game.Show("bike in traffic");
        // The riders are noted before the crash, because the list is needed after they have come
        // off.
        traffic.GetChildrensIds(bike, out var riders);
        // The bike has ridden on for 0.4 s, so its place is read again before the car is set in
        // its way.
        traffic.GetVehiclePositionAndRotation(bike, out place, out turn);

        // A car meets it head on.
        var records = game.Ask<IDatabaseManager>();
        // Seven metres ahead in the bike's own frame and turned by 180 degrees, so the two face
        // each other.
        var car = VehicleStatus.Create(records.GetInfo<VehicleInfo>("Vehicle/Car/Kelvo"), game.Ask<IRuntimeGeneratorID>().GetUniqueID(), place + Vector3.Transform(new(0, 0.2f, 7), turn), turn * Maths.Euler(0, 180, 0), default);
        traffic.AddVehicleControl(car);
        // The presenter is found by its distance to the new car, and -14 along the bike's forward
        // axis sends it towards the bike.
        game.World.Scenes.FindAll<DummyPhysicsCarPresenter>().MinBy(one => Vector3.Distance(one.Transform.Position, car.LastWorldPosition))!.GetRigidBody().Velocity = Vector3.Transform(new(0, 0, -14), turn);
        for (var i = 0; i < 5; i++)
        {
            game.Run(0.3f);
            game.Show($"bike thrown {i}");
        }
        Assert.All(riders!, rider => Assert.True(people.IsContainsParentId(rider), "He sits on."));
        Assert.Empty(game.Problems);

        // Gives the first motorbike within 150 m for which GetChildrensIds returns true, or -1. An
        // id without vehicle info is passed over.
        int Find()
        {
            traffic.GetIDsInSphereNonAlloc(player.GetPlayerPosition(), 150, near);
            foreach (var id in near)
                if (traffic.GetVehicleInfo(id)?.Prototype == VehiclePrototype.Moto && traffic.GetChildrensIds(id, out _)) return id;
            return -1;
        }
    }

    [Fact]
    public void What_stands_at_the_kerb_and_at_its_stand_can_be_ridden_away()
    {
        var standing = game.World.Scenes.Find<StandingCarHelper>()!.cars;
        foreach (var kind in (string[])["Bicycle", "Chopper", "Sport"])
        {
            var bikes = standing.Where(one => one.VehicleName == $"Vehicle/Moto/{kind}").ToArray();
            Assert.True(bikes.Length > 20, $"{bikes.Length} times {kind}");
            var taken = false;
            for (var i = 0; i < 4 && !taken; i++)
            {
                // Integer division spreads the four tries over the whole list: of 22 bikes it
                // takes numbers 0, 5, 11 and 16.
                var bike = bikes[i * bikes.Length / 4];
                // He stands 1.2 m to its left and is turned by 90 degrees, so that he looks at it.
                player.TeleportPlayer(bike.Position + Vector3.Transform(new(-1.2f, 0.2f, -0.2f), bike.Rotation), bike.Rotation * Maths.Euler(0, 90, 0), isForceTeleport: true);
                game.Run(2);
                game.Show($"{kind} stands {i}");
                game.Tap(Keys.F);
                // Running out of these six seconds is no failure yet; the next bike gets its turn.
                for (var left = 6f; left > 0 && !player.IsPlayerCarDrive(); left -= 0.1f) game.Run(0.1f);
                if (!(taken = player.IsPlayerCarDrive())) continue;
                game.Hold(Keys.W);
                game.Run(2);
                game.LetGo(Keys.W);
                game.Show($"{kind} rides {i}");
                game.Tap(Keys.F);
                game.Until(() => !player.IsPlayerCarDrive(), within: 8, "Getting off");
                game.Run(3);
            }
            Assert.True(taken, $"Nobody gets on to a {kind}.");
        }
        Assert.Empty(game.Problems);
    }
}
