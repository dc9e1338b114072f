/*
 * Takes the player on foot, into one vehicle after another and into the water, and at each stop
 * gathers which controls a key press would reach, so that a key with two meanings is found.
 * GetInto boards a vehicle, Look collects the meanings of keys, and Repair tries the repair kit
 * from the driver's seat. Look and Repair write to the shared faults, which the test asserts only
 * after the last stop, so one run lists the clashes of all stops.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>A key does one thing, whatever lies on the screen with it.</summary>
public sealed class KeyTests : PowerPlay
{
    private static readonly Vector3 sea = new(290, -2, 1000);

    /// <summary>One of each kind, and one with beacons.</summary>
    private static readonly string[] rides =
    [
        "Car/Brisko", "Car/Police/Police", "Moto/Sport", "Moto/Bicycle", "Special/Tank", "Special/MechBD100", "Special/HelicopterShark", "Special/Aircraft", "Special/LaunchShip",
    ];

    private readonly SortedSet<string> faults = [];

    [Fact]
    public void No_two_things_share_a_key_on_foot_and_in_every_kind_of_vehicle()
    {
        game.Desert();
        var traffic = game.Ask<ITrafficManager>();
        traffic.AreStreetsClosed = true;
        ((Behaviour)traffic).IsEnabled = true; // What he leaves becomes its own.
        player.FreezeHp(true);
        game.Ask<IStorageManager>().SetItemCount("Weapon/Pistol/AerostatGun", 1, false);
        game.Ask<ISlotsManager>().EquipItem("Weapon/Pistol/AerostatGun");
        ((Behaviour)game.Ask<IAerostatManager>()).IsEnabled = false; // Or it would hide the button again, as no balloon is near.
        game.Ask<IDefaultView>().ToggleAerostatBind(true);
        foreach (var supply in (string[])[UsableType.SmallMedkit, UsableType.Armor, UsableType.StaminaKit]) game.Ask<IStorageManager>().SetItemCount(supply, 1, false);
        Look("on foot");
        var place = Field;
        foreach (var ride in rides)
        {
            // Each ride stands 15 units further along than the last, clear of those left behind;
            // GetInto puts a ship at sea instead.
            place += Vector3.UnitX * 15;
            GetInto($"Vehicle/{ride}", place);
            // The kit has to be there before Look, so that its button counts. Repair is to use it
            // up, so each ride needs a new one.
            game.Ask<IStorageManager>().SetItemCount(UsableType.RepairKit, 1, false);
            Look(ride);
            Repair(ride);
            game.Tap(Keys.F);
            game.Until(() => !player.IsPlayerCarDrive(), within: 8, $"Getting out of {ride}");
        }
        player.TeleportPlayer(sea + Vector3.UnitX * 40, Quaternion.Identity, isForceTeleport: true);
        Until<ISwimmingPlayerActor>(8, "Swimming");
        Look("in the water");
        Assert.True(faults.Count == 0, string.Join("\n", faults));
        Assert.Empty(game.Problems);
    }

    private void GetInto(string vehicle, Vector3 place)
    {
        var info = game.Ask<IDatabaseManager>().GetInfo<VehicleInfo>(vehicle);
        if (info is ShipInfo) place = sea;
        // He stands half a width and 1.1 units to the side of where the vehicle will be: for one 2
        // units wide, X is -2 / 2 - 1.1 = -2.1.
        player.TeleportPlayer(place + new Vector3(-info.VehicleDimensions.X / 2 - 1.1f, info is ShipInfo ? 2 : 0.1f, 0.4f), Maths.Euler(0, 90, 0), isForceTeleport: true);
        game.Run(1.5f);
        var special = game.Ask<ISpecialVehicleManager>();
        (special.IsSpecialVehicle(vehicle) ? (IVehicleManager)special : game.Ask<ITrafficManager>())
            .AddVehicleControl(VehicleStatus.Create(info, game.Ask<IRuntimeGeneratorID>().GetUniqueID(), place + Vector3.UnitY * 0.1f, Quaternion.Identity, default));
        game.Run(0.8f);
        // F also gets him out, so the loop stops tapping as soon as he drives.
        for (var tries = 0; tries < 4 && !player.IsPlayerCarDrive(); tries++)
        {
            game.Tap(Keys.F);
            game.Run(4);
        }
        Assert.True(player.IsPlayerCarDrive(), $"{vehicle} is not entered.");
    }

    private void Repair(string ride)
    {
        Assert.True(actors.IsCurrentActorHasVehicle(out var driver));
        // A negative repair takes away half of the full health, 500 of 1000, as a whole vehicle
        // could not show a gain.
        driver.RepairVehicle(driver.GetVehicleMaxHP() * -0.5f);
        var before = driver.GetVehicleHP();
        game.Tap(Controls.KeyOf(InputType.UseRepaitKit));
        if (driver.GetVehicleHP() <= before || game.Ask<IStorageManager>().GetItemCount(UsableType.RepairKit) > 0) faults.Add($"{ride} is not repaired.");
    }

    /// <summary>With all that could be offered to him there, though the display shows some of it only in turn.</summary>
    private void Look(string where)
    {
        var (hud, offers, meanings) = ((CommonGameView)game.Ask<ICommonGameView>(), game.Ask<IActivityOfferPanel>(), new Dictionary<string, SortedSet<string>>());
        // Steering is entered by hand, so that a control found on one of these keys makes a second
        // meaning and thus a fault.
        foreach (var (key, way) in (ReadOnlySpan<(string, string)>)[("W", "forward"), ("A", "left"), ("S", "back"), ("D", "right")]) meanings[key] = [$"steers {way}"];
        game.Run(1.5f); // He sits down first.
        var offer = offers.Add(new(null, "Anything"));
        hud.OpenPhonePanel(null, "Anybody");
        hud.ShowTeammateHP(true);
        hud.SetTeammateHP(1, 100);
        // The four are shown one at a time, but their notes go into the same meanings, so two of
        // them on one key clash although this loop does not show them together.
        foreach (var one in (Element[])[hud.levelUpButton, hud.bribeButton, hud.freeGemsButton, hud.offerAmmoButton])
        {
            one.Show();
            game.Frame();
            game.Frame();
            Note();
            one.Show(false);
        }
        game.Show(where.Replace('/', ' '));
        offers.Remove(offer);
        hud.ClosePhonePanel();
        hud.ShowTeammateHP(false);
        foreach (var (key, all) in meanings)
            if (all.Count > 1) faults.Add($"{where}, {key}: {string.Join(", ", all)}");

        void Note()
        {
            var canvases = game.World.Part<Canvases>();
            foreach (var control in game.World.Scenes.FindAll<Control>())
                if (control is { Key: { } key, CanUse: true } && canvases.Reaches(control.Element)) Add(key, control.Object.Name);
            // A button's key is turned into its name, the form in which a control has it, so that
            // both kinds meet under one entry. Two buttons of the same type count as one meaning.
            foreach (var button in game.World.Scenes.FindAll<InputButton>())
                if (button is { Key: not Keys.None, CanPress: true } && canvases.Reaches(button.Need<Element>())) Add(GameWindow.NameOf(button.Key), button.Type.ToString());
        }

        void Add(string key, string meaning)
        {
            if (!meanings.TryGetValue(key, out var all)) meanings[key] = all = [];
            all.Add(meaning);
        }
    }
}
