/*
 * Buys vehicles through the shop, waits for them to be delivered, and checks when another may be
 * ordered and what becomes of the one that stands there. Each test calls Begin first, which starts
 * a game on an empty folder of its own and waits for the city; Dispose ends that game and deletes
 * the folder. The tests learn a vehicle's id from VehicleBookedEvent, so they add their listener
 * before they order. The id is known from the booking on, but the vehicle manager has it only once
 * it is delivered, which is why each order is followed by a wait.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>He buys a vehicle and has it brought.</summary>
public sealed class BoughtVehicleTests : IDisposable
{
    private const string First = "Vehicle/Car/Brisko";

    /// <summary>
    /// xUnit makes a new instance for each test case, so no case sees the money or the purchases of
    /// another.
    /// </summary>
    private readonly string data = Directory.CreateTempSubdirectory("zelkor").FullName;
    /// <summary>
    /// Set by Begin; nothing that goes through it can be used earlier.
    /// </summary>
    private Game game = null!;

    private static IStorageManager Wallet => GlobalContext.Instance.GetBean<IStorageManager>();
    /// <summary>
    /// Map marks for delivered vehicles. One delivered vehicle has to show exactly one, neither
    /// lost nor doubled.
    /// </summary>
    private int Marks => game.Ask<IMapManager>().Marks.Count(static mark => mark.Type == MapIconType.DeliveredVehicle);

    [Fact]
    public void What_was_left_behind_or_sank_can_be_had_again()
    {
        Begin();
        (Wallet.Money, Wallet.Lvl) = (100_000, 30);
        var (player, delivery, traffic) = (game.Ask<IPlayerManager>(), game.Ask<IVehicleDeliveryManager>(), game.Ask<ITrafficManager>());
        var booked = 0;
        // Stays in place for the whole test, so booked is always the id from the latest order.
        delivery.AddListener<VehicleBookedEvent>(order => booked = order.VehicleId, EventContextType.Scene);
        Order(First);
        game.Until(() => traffic.IsContainsParentId(booked), within: 12, "The landing");
        game.Run(3);
        traffic.GetVehiclePositionAndRotation(booked, out var place, out var turn);
        // Beside the driver's door, 1.9 m to the left of the car's middle.
        player.TeleportPlayer(place + Vector3.Transform(new(-1.9f, 0.1f, 0), turn), turn, isForceTeleport: true);
        game.Run(0.5f);
        game.Tap(Keys.F);
        game.Until(() => game.Ask<ICurrentActorProcessor>().GetCurrentActor() is ICarPlayerActor, within: 8, "The driver's seat");
        game.Run(2);
        Assert.Equal(DeliveryObstacle.IsDriven, delivery.GetObstacle(First));
        game.Tap(Keys.F);
        game.Until(() => game.Ask<ICurrentActorProcessor>().GetCurrentActor() is IDefaultPlayerActor, within: 8, "The street");
        game.Run(0.5f);
        Assert.Equal(DeliveryObstacle.StandsNear, delivery.GetObstacle(First));

        // A wet end before his eyes.
        var car = traffic.RemoveVehicleControl(booked)!;
        // The car has just been taken out of traffic. It goes 10 m to one side of the berth and 3
        // m below the water level, while the player stands 11 m to the other side and above it.
        var berth = TownGrowth.Town.Spawns.First(static spot => spot.Kind == "mooring");
        var across = Vector3.Transform(Vector3.UnitX, Maths.AngleAxis(berth.Yaw * Maths.ToDegrees, Vector3.UnitY));
        player.TeleportPlayer(berth.Place - across * 11 + new Vector3(0, 3.2f, 0), Quaternion.Identity, isForceTeleport: true);
        (car.LastWorldPosition, car.LastWorldRotation) = ((berth.Place + across * 10) with { Y = TownGrowth.Town.WaterLevel - 3 }, Quaternion.Identity);
        // Back into traffic under the same id, but now with the place under water.
        traffic.AddVehicleControl(car);
        game.Run(0.2f);
        var sunk = booked;
        Assert.Equal(DeliveryObstacle.None, delivery.GetObstacle(First));
        // The car is bought already, so the order goes straight to the delivery and not through
        // the shop.
        delivery.OrderVehicle(First);
        // No frame has run since the order: the new booking and the removal of the sunken car both
        // have to happen within that call.
        Assert.NotEqual(sunk, booked);
        Assert.False(traffic.IsContainsParentId(sunk), "The old one is still there.");
        game.Until(() => traffic.IsContainsParentId(booked), within: 12, "The new one");

        // Far away.
        player.TeleportPlayer(Spot.Before("Cape Light", 6).Place, Quaternion.Identity, isForceTeleport: true);
        game.Run(2);
        Assert.True(delivery.IsCanOrderVehicle(First));
        delivery.OrderVehicle(First);
        game.Until(() => traffic.IsContainsParentId(booked), within: 15, "The last one");
        traffic.GetVehiclePositionAndRotation(booked, out place, out _);
        // Near enough to find, but not on top of him.
        Assert.InRange(Vector3.Distance(place, player.GetPlayerPosition()), 3, 60);
        Assert.Empty(game.Problems);
    }

    /// <summary>Passers-by may take all other cars, but not this one.</summary>
    [Fact]
    public void Nobody_else_gets_into_it_and_whoever_turns_round_before_its_door_finds_it_again()
    {
        Begin();
        (Wallet.Money, Wallet.Lvl) = (100_000, 30);
        var (player, delivery, traffic) = (game.Ask<IPlayerManager>(), game.Ask<IVehicleDeliveryManager>(), game.Ask<ITrafficManager>());
        var bought = 0;
        delivery.AddListener<VehicleBookedEvent>(order => bought = order.VehicleId, EventContextType.Scene);
        Order(First);
        game.Until(() => traffic.IsContainsParentId(bought), within: 12, "The landing");
        game.Run(2);
        traffic.GetVehiclePositionAndRotation(bought, out var place, out var turn);
        var info = game.Ask<IDatabaseManager>().GetInfo<VehicleInfo>(First);
        // A second car of the same model, 9 m ahead of the bought one, which nobody owns. It shows
        // that such a car is offered to passers-by here, so that the absence of the bought one
        // means something.
        var other = VehicleStatus.Create(info, game.Ask<IRuntimeGeneratorID>().GetUniqueID(), place + Vector3.Transform(new(0, 0.2f, 9), turn), turn, default);
        traffic.AddVehicleControl(other);
        game.Run(0.5f);
        // The ids of the cars open to any kind of NPC, taken together.
        var wanted = game.Ask<IDatabaseManager>().GetAllInfoByType<NPCInfo>().SelectMany(one => traffic.GetParkedCarsForBoarding(one.GetName())).ToHashSet();
        Assert.Equal((true, false), (wanted.Contains(other.VehicleID), wanted.Contains(bought)));

        traffic.ForcedRemoveObjectByID(other.VehicleID);
        // 4 m to the left of the car and facing it, so he has some way to go before he reaches the
        // door.
        player.TeleportPlayer(place + Vector3.Transform(new(-4, 0.1f, 0), turn), turn * Maths.Euler(0, 90, 0), isForceTeleport: true);
        game.Run(0.5f);
        game.Tap(Keys.F);
        // Already on his way to the door the car is out of traffic. S turns him round, and it has
        // to be back there within 3 s.
        Assert.False(traffic.IsContainsParentId(bought), "He does not go there.");
        game.Tap(Keys.S, 0.5f);
        game.Until(() => traffic.IsContainsParentId(bought), within: 3, "The way back");
        game.Run(0.5f);
        Assert.Equal(1, Marks);
        Assert.Empty(game.Problems);
    }

    [Theory]
    [InlineData("Home"), InlineData("Ferro Arms"), InlineData("Motor Palace"), InlineData("City Police"), InlineData("Casino Tramonto"), InlineData("St. Alma Hospital"), InlineData("Odeon")]
    [Trait("Length", "Long")]
    public void It_still_stands_there_after_ten_minutes(string where)
    {
        Begin();
        (Wallet.Money, Wallet.Lvl) = (100_000, 30);
        var (player, traffic, bought) = (game.Ask<IPlayerManager>(), game.Ask<ITrafficManager>(), 0);
        game.Ask<IVehicleDeliveryManager>().AddListener<VehicleBookedEvent>(order => bought = order.VehicleId, EventContextType.Scene);
        player.FreezeHp(true);
        player.TeleportPlayer(Spot.Before(where, 5).Place, Quaternion.Identity, isForceTeleport: true);
        game.Run(20);
        Order(First);
        game.Until(() => traffic.IsContainsParentId(bought), within: 15, "The landing");
        game.Run(3);
        traffic.GetVehiclePositionAndRotation(bought, out var place, out _);
        for (var seconds = 0; seconds < 600; seconds += 5)
        {
            game.Run(5);
            // It fails if the car is gone from traffic or 6 m or more away. The distance is always
            // taken from the first place, so slow shoves add up over the 120 checks.
            Assert.True(traffic.GetVehiclePositionAndRotation(bought, out var now, out _) && Vector3.Distance(now, place) < 6, $"After {seconds} s it is not at {place} any more, but at {now}.");
        }
        Assert.Equal(1, Marks);
    }

    [Fact]
    public void At_sea_only_ships_are_delivered()
    {
        const string boat = "Vehicle/Special/LaunchShip";
        Begin();
        (Wallet.Money, Wallet.Gems, Wallet.Lvl) = (100_000, 1000, 30);
        var (player, delivery, special) = (game.Ask<IPlayerManager>(), game.Ask<IVehicleDeliveryManager>(), game.Ask<ISpecialVehicleManager>());
        var booked = 0;
        delivery.AddListener<VehicleBookedEvent>(order => booked = order.VehicleId, EventContextType.Scene);
        player.TeleportPlayer(new(-1200, -3, -330), Quaternion.Identity, isForceTeleport: true);
        game.Run(3);
        // Out here a car is refused for want of land, before the boat is ordered from the same
        // spot.
        Assert.Equal(DeliveryObstacle.NoLand, delivery.GetObstacle(First));
        Order(boat);
        // A boat arrives with the special vehicles, not in traffic.
        game.Until(() => special.IsContainsParentId(booked), within: 15, "The boat");
        game.Run(3);
        game.Show("boat at sea");
        special.GetVehiclePositionAndRotation(booked, out var place, out var turn);
        Assert.InRange(Vector3.Distance(place, player.GetPlayerPosition()), 2, 20);
        // 0.9 allows a tilt of about 25 degrees, enough for waves.
        Assert.True(Vector3.Transform(Vector3.UnitY, turn).Y > 0.9f, "It has capsized.");
        Assert.Empty(game.Problems);
    }

    public void Dispose()
    {
        // The game goes first, as the folder is its own until then.
        game.Dispose();
        Directory.Delete(data, recursive: true);
    }

    private void Begin()
    {
        game = new Game(data, SceneNames.Mission);
        // The mission scene is there from the start, but the city loads after it; the tests need
        // its streets and berths.
        game.Until(() => game.World.Scenes.Find(SceneNames.PortMarisol) is { IsLoaded: true }, within: 60, "The city");
        game.Run(3);
    }

    private void Order(string vehicle)
    {
        var (shop, view) = (GlobalContext.Instance.GetBean<IShopUIController>(), (ShopView)GlobalContext.Instance.GetBean<IShopView>());
        shop.OnItemSelect(vehicle);
        // Buying and ordering both take what the panel shows, so the item has to be selected
        // first.
        shop.OnBuyItem(view.itemInfoPanel.Info, false, false);
        Assert.True(shop.OnOrderItem(view.itemInfoPanel.Info));
    }
}
