namespace Ostrel.Zelkor.Play;

/// <summary>What the display says, and what it keeps to itself.</summary>
public sealed class HudTests : CityPlay
{
    private static IStorageManager Wallet => GlobalContext.Instance.GetBean<IStorageManager>();
    private static ISlotsManager Slots => GlobalContext.Instance.GetBean<ISlotsManager>();

    private CommonGameView Hud => (CommonGameView)game.Ask<ICommonGameView>();

    [Fact]
    public void Whoever_is_hunted_sees_no_shop_but_finds_it_by_its_key()
    {
        game.Desert();
        game.Run(1);
        Assert.True(IsSeen("Wealth"));
        var police = game.Ask<IPoliceManager>();
        while (police.CurrentCriminalStars() < 1) police.PlayerCreateCriminal(Criminal.KillCar, -1, player.GetPlayerPosition());
        game.Run(1);
        Assert.False(IsSeen("Wealth"));
        Wallet.Money += 10;
        game.Run(0.2f);
        Assert.True(IsSeen("Wealth"), "He has earned something.");
        game.Run(5);
        Assert.False(IsSeen("Wealth"));
        // From the shop to skills and map, and back into the street.
        foreach (var (key, page) in ((Keys, Type)[])[(Keys.I, typeof(IShopView)), (Keys.K, typeof(ISkillView)), (Keys.M, typeof(IMapView)), (Keys.I, typeof(IShopView))])
        {
            game.Tap(key);
            game.Run(0.3f);
            Assert.IsAssignableFrom(page, GlobalContext.Instance.GetBean<IPanelManager>().GetCurrentOpenedContentView());
        }
        game.Tap(Keys.I);
        game.Run(0.3f);
        Assert.Equal(1, Time.Scale);
        police.ResetCriminalPoints(false);
        game.Run(5);
        Assert.True(IsSeen("Wealth"));
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void At_the_wheel_bare_hands_are_not_seen_but_the_next_weapon_is_drawn_all_the_same()
    {
        var inventory = game.Ask<IInventoryManager>();
        Wallet.SetItemCount("Weapon/Pistol/G71", 1, false);
        if (!Slots.IsItemEquipped("Weapon/Pistol/G71")) Slots.EquipItem("Weapon/Pistol/G71");
        while (inventory.GetCurrentWeapon()?.WeaponType is not WeaponType.Melee) Next();
        var street = player.GetPlayerPosition();
        game.Ask<ISmartCarManager>().SpawnSmartCar("Vehicle/Car/Brisko", [], street + new Vector3(1.9f, 0.2f, 0), Quaternion.Identity, -1);
        game.Run(1);
        game.Tap(Keys.F);
        game.Until(() => player.IsPlayerCarDrive(), 10, "Getting in");
        game.Run(1);
        game.Show("at the wheel");
        for (var i = 0; i < 5 && inventory.GetCurrentWeapon()?.WeaponType is WeaponType.Melee; i++) Next();
        Assert.NotEqual(WeaponType.Melee, inventory.GetCurrentWeapon()!.WeaponType);
        Assert.Empty(game.Problems);

        void Next()
        {
            game.Tap(Keys.X);
            game.Run(1.5f);
        }
    }

    private bool IsSeen(string part) => Hud.Object.Find(part)!.IsActiveInHierarchy;
}
