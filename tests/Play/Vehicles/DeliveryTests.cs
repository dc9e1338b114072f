namespace Ostrel.Zelkor.Play;

/// <summary>What one has ordered comes down beside one and can be driven.</summary>
public sealed class DeliveryTests : CityPlay
{
    [Fact]
    public void A_car_comes_down_to_the_kerb_and_a_boat_to_the_water()
    {
        var delivery = game.Ask<IVehicleDeliveryManager>();
        var booked = 0;
        delivery.AddListener<VehicleBookedEvent>(order => booked = order.VehicleId, EventContextType.Scene);

        const string car = "Vehicle/Car/SportCar1";
        Assert.True(delivery.IsCanOrderVehicle(car));
        delivery.OrderVehicle(car);
        game.Run(1);
        game.Show("falls");
        var traffic = game.Ask<ITrafficManager>();
        game.Until(() => traffic.IsContainsParentId(booked), within: 12, "The landing");
        game.Run(2);
        game.Show("is there");
        Assert.False(delivery.IsCanOrderVehicle(car), "It is there already.");
        Assert.Contains(game.Ask<IMapManager>().Marks, static mark => mark.Type == MapIconType.DeliveredVehicle);
        traffic.GetVehiclePositionAndRotation(booked, out var place, out var turn);
        Assert.InRange(Vector3.Distance(place, player.GetPlayerPosition()), 5, 50);
        Assert.True(Vector3.Transform(Vector3.UnitY, turn).Y > 0.95f, "It lies askew.");

        player.TeleportPlayer(place + Vector3.Transform(new(-1.9f, 0.1f, 0), turn), turn, isForceTeleport: true);
        game.Run(0.5f);
        game.Tap(Keys.F);
        game.Until(() => player.IsCarIDPlayer(booked), within: 8, "The driver's seat");
        game.Run(1);
        Assert.DoesNotContain(game.Ask<IMapManager>().Marks, static mark => mark.Type == MapIconType.DeliveredVehicle);

        // On the quay, where another boat waits already.
        var berth = TownGrowth.Town.Spawns.First(static spot => spot.Kind == "mooring");
        player.TeleportPlayer(berth.Place + Vector3.Transform(new(11, 3.2f, 0), Maths.AngleAxis(berth.Yaw * Maths.ToDegrees, Vector3.UnitY)), Quaternion.Identity, isForceTeleport: true);
        game.Run(2);
        var special = game.Ask<ISpecialVehicleManager>();
        special.GetVehiclesPositionByName("Vehicle/Special/LaunchShip", out var waiting);
        Assert.Contains(waiting, boat => Vector3.Distance(boat, berth.Place) < 15);
        delivery.OrderVehicle("Vehicle/Special/LaunchShip");
        game.Until(() => special.IsContainsParentId(booked), within: 15, "The boat");
        game.Run(4);
        special.GetVehiclePositionAndRotation(booked, out place, out turn);
        Assert.InRange(place.Y, TownGrowth.Town.WaterLevel - 1.5f, TownGrowth.Town.WaterLevel + 1.5f);
        Assert.True(Vector3.Transform(Vector3.UnitY, turn).Y > 0.9f, "It has capsized.");
        Assert.True(Vector3.Distance(place, berth.Place) < 8, "It came down elsewhere.");
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void Whoever_loses_his_new_car_hears_that_his_money_is_not_lost()
    {
        var (delivery, traffic, booked) = (game.Ask<IVehicleDeliveryManager>(), game.Ask<ITrafficManager>(), 0);
        delivery.AddListener<VehicleBookedEvent>(order => booked = order.VehicleId, EventContextType.Scene);
        delivery.OrderVehicle("Vehicle/Car/Brisko");
        game.Until(() => traffic.IsContainsParentId(booked), within: 12, "The landing");
        ((IHitReceiverManager)traffic).Hit(new() { OwnerId = booked, OtherId = -1, Damage = 99999 });
        game.Until(() => game.World.Scenes.FindAll<InGameMessage>().Exists(static news => news.messageText.Value.EndsWith("was insured. The shop brings another.", StringComparison.Ordinal)), within: 8, "The insurance");
    }

    /// <summary>There is not room for all of them at the kerb.</summary>
    [Fact]
    public void Whatever_one_orders_at_the_front_door_stands_on_its_wheels()
    {
        var (delivery, traffic) = (game.Ask<IVehicleDeliveryManager>(), game.Ask<ITrafficManager>());
        List<int> booked = [];
        delivery.AddListener<VehicleBookedEvent>(order => booked.Add(order.VehicleId), EventContextType.Scene);
        var home = Spot.Before("Home", 5, turned: -90);
        player.TeleportPlayer(home.Place, Maths.Euler(0, home.Facing, 0), isForceTeleport: true);
        game.Run(1);
        foreach (var car in (ReadOnlySpan<string>)["Vehicle/Car/Brisko", "Vehicle/Car/Kelvo", "Vehicle/Car/SportCar1"])
        {
            delivery.OrderVehicle(car);
            game.Until(() => traffic.IsContainsParentId(booked[^1]), within: 12, "The landing");
            game.Run(2);
            game.Show(car.Replace('/', '-'));
            traffic.GetVehiclePositionAndRotation(booked[^1], out var place, out var turn);
            Assert.True(Vector3.Transform(Vector3.UnitY, turn).Y > 0.9f, $"{car} lies askew at {place}.");
        }
    }
}
