/*
 * Drives a running game through a change into another body by equipping an archetype item, and
 * checks when such a change is allowed. The tests act through slots, shop, keys and teleports, let
 * game time pass with Run, and then read the player and his current actor. The time between act
 * and check matters, because the state is read after the game has had time to react. One test
 * equips through the slots manager, another goes through the shop, where a change can be refused.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>Being somebody else for a while.</summary>
public sealed class ArchetypeTests : PowerPlay
{
    private const string Superhero = "Archetype/Superhero", Pistol = "Weapon/Pistol/G71";

    [Fact]
    public void Another_body_brings_its_own_weapons_and_powers_and_leaves_them_with_it()
    {
        var (slots, inventory) = (game.Ask<ISlotsManager>(), game.Ask<IInventoryManager>());
        game.Ask<IStorageManager>().SetItemCount(Pistol, 1, false);
        slots.EquipItem(Pistol);
        game.Run(0.5f);
        // ToArray keeps a copy from before the change, so the comparison at the end cannot read a
        // list that has changed meanwhile.
        var (own, health) = (inventory.GetEquippedWeapons().ToArray(), player.GetPlayerHP());
        game.Ask<IStorageManager>().SetItemCount(Superhero, 1, false);
        slots.EquipItem(Superhero);
        game.Run(0.5f);
        Show("changed");
        Assert.True(player.IsArchetype);
        // The pistol must be gone from this list although it was equipped a moment ago; the order
        // of the two names counts too.
        Assert.Equal(["Weapon/Melee/Fist", "Weapon/LaserVision/EyeLaser"], inventory.GetEquippedWeapons().Select(static weapon => weapon.GetName()));
        Assert.Equal(health, player.GetPlayerHP());

        game.Hold(Keys.W);
        game.Run(1);
        Show("running");
        game.LetGo(Keys.W);
        game.Tap(Keys.X);
        var target = Person(0, 14);
        game.Run(1);
        Aim(PlaceOf(target) + Vector3.UnitY);
        game.Hold(Keys.MouseLeft);
        game.Run(0.6f);
        Show("eyes");
        game.LetGo(Keys.MouseLeft);
        Tap(InputType.Ability1);
        game.Run(2);
        Show("flying");
        Assert.True(actors.GetCurrentActor() is FlyPlayerActor, actors.GetCurrentActor()?.ToString());
        Tap(InputType.Ability1);
        game.Run(3);

        slots.UnequipItem(Superhero);
        game.Run(0.5f);
        Show("himself again");
        Assert.False(player.IsArchetype);
        // The old weapons must come back in the same order, and the next check wants the pistol in
        // his hand, not just in its slot.
        Assert.Equal(own, inventory.GetEquippedWeapons());
        Assert.Equal(Pistol, player.GetCurrentWeaponName());
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void A_car_that_floats_in_deep_water_is_not_in_the_air()
    {
        TakeWheel("Vehicle/Car/Brisko", Field, Quaternion.Identity);
        player.TeleportPlayer(new(290, -1, 1000), Quaternion.Identity, isForceTeleport: true);
        game.Run(0.5f);
        // The car must report that it is off the ground, or the next check would prove nothing: a
        // change is allowed although IsOnGround is false.
        Assert.True(actors.GetCurrentActor() is ICarPlayerActor car && !car.IsOnGround());
        Assert.True(game.Ask<IArchetypeRulesManager>().AllowedChange());
    }

    /// <summary>He would fall to his death.</summary>
    [Fact]
    public void Nobody_becomes_another_in_the_air()
    {
        var shop = GlobalContext.Instance.GetBean<IShopUIController>();
        game.Ask<IStorageManager>().SetItemCount(Superhero, 1, false);
        Board<IHelicopterPlayerActor>("Vehicle/Special/HelicopterShark");
        game.Tap(Keys.Space, 7);
        ChangeInShop();
        // The change was asked for in the air, so he must still be in the helicopter and in his
        // own body.
        Assert.True(actors.GetCurrentActor() is IHelicopterPlayerActor && !player.IsArchetype);
        player.TeleportPlayer(Field, Quaternion.Identity, isForceTeleport: true);
        game.Run(3);
        var rules = game.Ask<IArchetypeRulesManager>();
        Assert.True(rules.AllowedChange(), "The helicopter stands on the ground.");
        game.Tap(Keys.F);
        Until<IDefaultPlayerActor>(within: 9, "Getting out");
        game.Run(1);
        ChangeInShop();
        Assert.True(player.IsArchetype);
        // From here he already wears the suit, so the shop call below tries to take it off at a
        // height of 150.
        player.TeleportPlayer(Field + Vector3.UnitY * 150, Quaternion.Identity, isForceTeleport: true);
        game.Run(1.5f);
        game.Tap(Keys.Digit1, 1);
        ChangeInShop();
        Assert.False(rules.AllowedStartQuest(static () => { }));
        game.Run(0.5f);
        // The refusal must leave him flying in the suit, and the game must not stay paused.
        Assert.True(actors.GetCurrentActor() is IFlyPlayerActor && player.IsArchetype && Time.Scale > 0);

        // Tries the opposite of the present state: the first two calls put the suit on, the third
        // takes it off. Whether the game agreed is for the caller to check.
        void ChangeInShop()
        {
            game.Tap(Keys.I);
            game.Run(0.5f);
            var suit = shop.GetEquipedItems(Superhero).Find(static item => item.Name == Superhero)!;
            if (player.IsArchetype) shop.OnUnequipItem(suit);
            else shop.OnEquipItem(suit);
            game.Run(0.5f);
            Show("shop");
            // Escape is pressed until time runs again, since the shop or a message may hold it at
            // zero. Five presses are allowed; the sixth round fails instead of looping for good.
            for (var tries = 0; Time.Scale == 0; tries++)
            {
                Assert.True(tries < 5);
                game.Tap(Keys.Escape);
            }
            game.Run(0.5f);
        }
    }
}
