namespace Ostrel.Zelkor.Play;

/// <summary>What one has bought waits at the kerb, wherever and whenever it was bought.</summary>
public sealed class BoughtVehicleTests : IDisposable
{
    private const string First = "Vehicle/Car/Brisko", Second = "Vehicle/Car/Kelvo", Third = "Vehicle/Moto/Bicycle";

    private readonly string data = Directory.CreateTempSubdirectory("zelkor").FullName;
    private Game game = null!;

    private static IStorageManager Wallet => GlobalContext.Instance.GetBean<IStorageManager>();
    private int Marks => game.Ask<IMapManager>().Marks.Count(static mark => mark.Type == MapIconType.DeliveredVehicle);

    [Fact]
    public void Two_at_once_after_a_restart_and_from_the_casino()
    {
        Begin();
        (Wallet.Money, Wallet.Lvl) = (100_000, 30);
        Buy(First);
        Buy(Second);
        game.Until(() => Marks == 2, within: 3, "Both on the map");
        game.Dispose();

        Begin();
        game.Until(() => Marks == 2, within: 12, "Both again in the next run");
        var delivery = game.Ask<IVehicleDeliveryManager>();
        Assert.Equal(DeliveryObstacle.StandsNear, delivery.GetObstacle(First));

        Go(GameModeType.Casino, SceneNames.CasinoHall);
        Buy(Third);
        game.Run(3);
        Look(Third, "paid in the casino");
        Assert.Equal((0, true), (Marks, Wallet.IsUnfetched(Third)));
        Go(GameModeType.GlobalGame, SceneNames.PortMarisol);
        game.Until(() => Marks == 3, within: 15, "All three after the casino");
        game.Run(8);
        game.Show("three wait");
        Look(Third, "it waits outside");
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void What_was_left_behind_or_sank_can_be_had_again()
    {
        Begin();
        (Wallet.Money, Wallet.Lvl) = (100_000, 30);
        var (player, delivery, traffic) = (game.Ask<IPlayerManager>(), game.Ask<IVehicleDeliveryManager>(), game.Ask<ITrafficManager>());
        var booked = 0;
        delivery.AddListener<VehicleBookedEvent>(order => booked = order.VehicleId, EventContextType.Scene);
        Buy(First);
        game.Until(() => traffic.IsContainsParentId(booked), within: 12, "The landing");
        game.Run(3);
        traffic.GetVehiclePositionAndRotation(booked, out var place, out var turn);
        player.TeleportPlayer(place + Vector3.Transform(new(-1.9f, 0.1f, 0), turn), turn, isForceTeleport: true);
        game.Run(0.5f);
        game.Tap(Keys.F);
        game.Until(() => game.Ask<ICurrentActorProcessor>().GetCurrentActor() is ICarPlayerActor, within: 8, "The driver's seat");
        game.Run(2);
        Assert.Equal((DeliveryObstacle.IsDriven, false), (delivery.GetObstacle(First), Wallet.IsUnfetched(First)));
        game.Tap(Keys.F);
        game.Until(() => game.Ask<ICurrentActorProcessor>().GetCurrentActor() is IDefaultPlayerActor, within: 8, "The street");
        game.Run(0.5f);
        Assert.Equal(DeliveryObstacle.StandsNear, delivery.GetObstacle(First));

        // A wet end before his eyes.
        var car = traffic.RemoveVehicleControl(booked)!;
        var berth = TownGrowth.Town.Spawns.First(static spot => spot.Kind == "mooring");
        var across = Vector3.Transform(Vector3.UnitX, Maths.AngleAxis(berth.Yaw * Maths.ToDegrees, Vector3.UnitY));
        player.TeleportPlayer(berth.Place + across * 11 + new Vector3(0, 3.2f, 0), Quaternion.Identity, isForceTeleport: true);
        (car.LastWorldPosition, car.LastWorldRotation) = ((berth.Place - across * 10) with { Y = TownGrowth.Town.WaterLevel - 3 }, Quaternion.Identity);
        traffic.AddVehicleControl(car);
        game.Run(0.2f);
        var sunk = booked;
        Assert.Equal(DeliveryObstacle.None, delivery.GetObstacle(First));
        delivery.OrderVehicle(First);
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
        Assert.InRange(Vector3.Distance(place, player.GetPlayerPosition()), 3, 60);
        Assert.Empty(game.Problems);
    }

    public void Dispose()
    {
        game.Dispose();
        Directory.Delete(data, recursive: true);
    }

    private void Begin()
    {
        game = new Game(data, SceneNames.Mission);
        game.Until(() => game.World.Scenes.Find(SceneNames.PortMarisol) is { IsLoaded: true }, within: 60, "The city");
        game.Run(3);
    }

    private void Buy(string vehicle)
    {
        var (shop, view) = (GlobalContext.Instance.GetBean<IShopUIController>(), (ShopView)GlobalContext.Instance.GetBean<IShopView>());
        shop.OnItemSelect(vehicle);
        shop.OnBuyItem(view.itemInfoPanel.Info, false, false);
        Assert.True(Wallet.IsItemBought(vehicle));
    }

    /// <summary>The card in the shop.</summary>
    private void Look(string vehicle, string moment)
    {
        game.Tap(Keys.I);
        game.Run(0.5f);
        var shop = GlobalContext.Instance.GetBean<IShopUIController>();
        shop.OnCategorySelect(ShopCategory.SaleableVehicle, true);
        shop.OnItemSelect(vehicle);
        game.Run(0.5f);
        game.Show(moment);
        game.Tap(Keys.P);
        game.Run(0.5f);
    }

    private void Go(string mode, string location)
    {
        GlobalContext.Instance.GetBean<IGameModeManager>().RunGameMode(mode);
        game.Until(() => game.World.Scenes.Find(location) is { IsLoaded: true }, 40, location);
        game.Run(1);
    }
}
