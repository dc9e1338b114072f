/*
 * Provokes the cases in which a power refuses to work, and checks which line of text the player is
 * given. Throw and Use press the key of slot 1, wait a moment and return what Read finds; null
 * means that none of the known lines is there, as after a power that worked. The order within a
 * test matters, because a refusal often depends on the use just before it.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>The rope pulls and the leg kicks, or a line says why they do not.</summary>
public sealed class PowerReasonTests : StickPlay
{
    /// <summary>
    /// Read looks for these texts word for word, so a line that is reworded in the game counts as
    /// no line until it is changed here too.
    /// </summary>
    private const string Hand = "No hand free for the rope.", Back = "The rope isn't back yet.", Room = "The rope has no room to pull.", Sky = "The rope reaches nothing there.",
        Leg = "Your leg isn't back yet.", Strength = "Too tired for a kick.",
        Beach = "No jetpack on your back. One lies beside the jump pad at the beach.", Shop = "Put your jetpack on in the shop, under “Gear”.";

    private static readonly Vector3 wall = new(-212, 0, 98);

    [Fact]
    public void Whoever_is_not_pulled_is_told_why()
    {
        Equip("Rope", 1);
        game.Desert();
        Assert.Equal(Room, Throw(away: 0.5f, up: 2));
        Assert.Equal(Sky, Throw(away: 25, up: 20, turn: 180, wait: 0.5f));
        Assert.Null(Throw(away: 14, up: 10));

        // The wait is shorter than usual, so the rope is still out when the key is pressed again.
        Assert.Null(Throw(away: 25, up: 10, wait: 0.8f));
        game.Tap(Keys.Digit2);
        Assert.Equal(Back, Read());

        var inventory = game.Ask<IInventoryManager>();
        game.Ask<IStorageManager>().SetItemCount("Weapon/SMG/AS2", 1, false);
        game.Ask<ISlotsManager>().EquipItem("Weapon/SMG/AS2");
        game.Run(3);
        // Steps through his weapons until the right one is in his hand, and gives up after four
        // tries so that the loop ends.
        for (var choice = 0; choice < 4 && inventory.GetCurrentWeaponInfo()!.GetName() != "Weapon/SMG/AS2"; choice++)
        {
            game.Tap(Keys.X);
            game.Run(1);
        }
        game.Until(() => !inventory.WeaponIsReloading(), within: 5, "Loading");
        Press(InputType.Shoot);
        game.Run(0.3f);
        game.Tap(Keys.Digit2);
        Assert.Equal(Hand, Read());
        Press(InputType.Shoot, 0);
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void Whoever_does_not_kick_is_told_why()
    {
        Equip(AbilityNames.KickAbility, 1);
        game.Desert();
        game.Run(1);
        Assert.Null(Use());
        // This kick follows the first by little more than half a second, too soon for the leg.
        Assert.Equal(Leg, Use());
        // Three seconds bring the leg back, so that tiredness is the reason left for the refusal.
        game.Run(3);
        player.AddStamina(-500);
        Assert.Equal(Strength, Use());
        Assert.Empty(game.Problems);
    }

    /// <summary>A jetpack that he finds takes the place of no parachute that he wears.</summary>
    [Fact]
    public void Whoever_does_not_fly_is_told_where_his_jetpack_is()
    {
        Equip(AbilityNames.JetpackAbility, 1);
        var (storage, slots) = (game.Ask<IStorageManager>(), game.Ask<ISlotsManager>());
        storage.SetItemCount(UsableType.InfantryParachute, 1, false);
        slots.EquipItem(UsableType.InfantryParachute);
        Assert.Equal(Beach, Use());
        // The jetpack is laid at his feet, so he comes to own it without wearing it, and the
        // advice changes from the beach to the shop.
        game.Ask<IPickupManager>().CreatePickupConsumable("Pickup/Item/Jetpack", 1, player.GetPlayerPosition(), Quaternion.Identity, respawnTime: 300, false);
        game.Run(2);
        Assert.Equal(Shop, Use());
        game.Show("told");
        Assert.True(slots.IsItemEquipped(UsableType.InfantryParachute));
        Assert.Empty(game.Problems);
    }

    private string? Use()
    {
        game.Tap(Keys.Digit2);
        game.Run(0.6f);
        return Read();
    }

    private string? Throw(float away, float up, float turn = 0, float wait = 1.4f)
    {
        player.AddStamina(500);
        player.TeleportPlayer(wall + new Vector3(0, 0.2f, away), Maths.Euler(0, 180 + turn, 0), isForceTeleport: true);
        game.Run(3);
        // Turned away he aims 60 m up and 20 m ahead, where nothing catches the rope; the height
        // then serves only as a name for the picture.
        Aim(turn == 0 ? wall with { Y = up } : At + new Vector3(0, 60, 20));
        game.Tap(Keys.Digit2);
        game.Run(wait);
        Show($"{away} m away, {up} m up");
        return Read();
    }

    private string? Read() => game.World.Scenes.FindAll<Text>().Find(static text => text.Value is Hand or Back or Room or Sky or Leg or Strength or Beach or Shop)?.Value;
}
