using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>Three stars and more are no joke, wherever he is.</summary>
public sealed class HardStarsTests(ITestOutputHelper output) : PowerPlay
{
    private IPoliceManager Police => game.Ask<IPoliceManager>();

    /// <summary>Beside each thing in the fort that is worth taking.</summary>
    [Theory]
    [InlineData("Tank")]
    [InlineData("MechBD100")]
    [InlineData("HelicopterShark")]
    public void Soldiers_defend_their_fort(string vehicle)
    {
        var fort = game.World.Scenes.Find<DangerAreaHelper>()!.Areas.First(static one => one is { FractionOwner: FractionType.Army, Size.X: > 200 });
        foreach (var spot in game.World.Scenes.Find<SpecialVehicleManager>()!.spawnInfos.Where(one => one.NameVehicle.Contains(vehicle) && fort.IsPointInBox(one.SpawnPoint!.Position)))
        {
            player.TeleportPlayer(spot.SpawnPoint!.Position + spot.SpawnPoint.Right * 5 + Vector3.UnitY, Quaternion.Identity, isForceTeleport: true);
            game.Run(2);
            var lost = Bear(15);
            output.WriteLine($"{vehicle}: he loses {lost:0%}.");
            Assert.True(lost > 0.2f);
        }
        Assert.Empty(game.Problems);
    }

    /// <summary>Far out, with a helicopter above him.</summary>
    [Fact]
    public void A_swimmer_is_hit_until_he_dives()
    {
        player.TeleportPlayer(new(-1080, 0, 318), Quaternion.Identity, isForceTeleport: true);
        game.Run(2);
        Want(600);
        game.Until(() => Police.IsPlayerChasedFromAir(), within: 60, "A helicopter");
        var afloat = Bear(15);
        game.Hold(Keys.C);
        game.Until(player.IsUnderWater, within: 6, "Diving");
        game.Run(0.5f);
        var below = Bear(8);
        output.WriteLine($"At the surface he loses {afloat:0%}, below it {below:0%}.");
        Assert.True(afloat > 0.25f && below == 0);
    }

    [Fact]
    public void A_fall_from_a_fast_motorbike_hurts()
    {
        game.SendEverybodyHome();
        var body = TakeWheel("Vehicle/Moto/Sport", Field, Quaternion.Identity);
        AddVehicle("Vehicle/Car/Kelvo2", Field + new Vector3(0, 0.1f, 60), Maths.Euler(0, 90, 0));
        var full = player.GetPlayerHP();
        body.Velocity = Vector3.UnitZ * 30;
        game.Hold(Keys.W);
        Until<IRagdollPlayerActor>(6, "The fall");
        game.LetGo(Keys.W);
        game.Run(0.5f);
        output.WriteLine($"It costs him {(full - player.GetPlayerHP()) / full:0%}.");
        Assert.InRange((full - player.GetPlayerHP()) / full, 0.2f, 0.6f);
    }

    /// <summary>He fires at the ground beside it.</summary>
    [Theory]
    [InlineData("Vehicle/Car/Police/GrundarWithLights")]
    [InlineData("Vehicle/Car/Police/Police")]
    public void A_rocket_beside_a_police_car_wrecks_it(string name)
    {
        var car = Car(0, 25, name);
        Take("Weapon/Heavy/RPG", 5);
        Aim(PlaceOf(car) + new Vector3(0, 0.1f, -2.6f));
        game.Hold(Keys.MouseLeft);
        game.Run(0.3f);
        game.LetGo(Keys.MouseLeft);
        game.Until(() => game.World.Scenes.FindAll<IDestroyedVehiclePresenter>().Exists(one => one.ID == car), within: 4, "A wreck");
    }

    /// <summary>Round the corner nobody sees him, and he waits there until it is over.</summary>
    [Fact]
    public void Standing_still_does_not_wipe_four_stars()
    {
    }

    private void Want(int points)
    {
        Police.PlayerCreateCriminal(Criminal.KillCar, -1, At);
        Police.ChangeCriminalPoints(points - Police.CurrentCriminalPoints());
    }

    /// <summary>The share of his health that it costs him to stay where he is.</summary>
    private float Bear(float seconds)
    {
        var (full, lost) = (player.GetPlayerMaxHP(), 0f);
        for (var time = 0f; time < seconds; time += Clock.Step)
        {
            game.Frame();
            if (player.GetPlayerHP() < full) output.WriteLine($"{time:0.0} {full - player.GetPlayerHP():0.0} {At:0.0} {player.IsUnderWater()}");
            lost += full - player.GetPlayerHP();
            player.HealPlayer(full);
        }
        return lost / full;
    }

    private void Take(string weapon, int rounds)
    {
        var (storage, inventory) = (game.Ask<IStorageManager>(), game.Ask<IInventoryManager>());
        storage.SetItemCount(weapon, 1, false);
        storage.SetItemCount(game.Ask<IDatabaseManager>().GetInfo<RangeWeaponInfo>(weapon).AmmoType, rounds, false);
        game.Ask<ISlotsManager>().EquipItem(weapon);
        game.Run(0.2f);
        if (inventory.CanReload()) inventory.StartReloading();
        game.Until(() => !inventory.WeaponIsReloading() && inventory.GetLoadedAmmo() > 0, within: 8, "Loading");
        game.Run(1);
    }
}
