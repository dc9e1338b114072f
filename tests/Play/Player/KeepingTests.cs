/*
 * Gives the player gifts, finds and a wounded mate, and checks that his own choice of equipment or
 * company outlasts them. Most tests fill the store, equip something, hand over the new thing by
 * reward or by a pickup at his feet, and then compare slots, counts and the weapon in his hand.
 * Items must be in the store before they are equipped, and pickups get a second to be collected.
 * The last test answers an offer to save a mate.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>What the player has chosen stays with him, whatever he is given, finds, or is hit by.</summary>
public sealed class KeepingTests : CityPlay
{
    /// <summary>Quests and collections pay with it.</summary>
    [Theory, InlineData("Weapon/Pistol/G71", true), InlineData("Weapon/Heavy/G4", false), InlineData("Weapon/Heavy/G4", false, "Weapon/Pistol/G71")]
    public void A_balloon_gun_for_a_gift_takes_the_place_of_no_weapon(string carried, bool isFree, string? held = null)
    {
        const string gift = "Weapon/Pistol/AerostatGun";
        var (storage, slots) = (game.Ask<IStorageManager>(), game.Ask<ISlotsManager>());
        // The weapon to be held comes last, so that it ends up in his hand. Without one the same
        // name comes twice, and the second round equips nothing.
        foreach (var weapon in (string[])[carried, held ?? carried])
        {
            storage.SetItemCount(weapon, 1, false);
            if (!slots.IsItemEquipped(weapon)) slots.EquipItem(weapon);
        }
        storage.GiveReward(new() { RewardName = gift, Count = 1 });
        game.Run(0.5f);
        // The gift is owned in all cases, but lies in a slot just where isFree says so: beside the
        // pistol it does, beside the heavy gun it does not.
        Assert.Equal((held ?? carried, true, isFree, true), (player.GetCurrentWeaponName(), slots.IsItemEquipped(carried), slots.IsItemEquipped(gift), storage.IsItemBought(gift)));
    }

    [Fact]
    public void A_gift_for_a_superhero_takes_the_place_of_none_of_the_weapons_that_he_has_laid_aside()
    {
        const string carried = "Weapon/Heavy/G4", superhero = "Archetype/Superhero";
        var (storage, slots) = (game.Ask<IStorageManager>(), game.Ask<ISlotsManager>());
        storage.SetItemCount(carried, 1, false);
        slots.EquipItem(carried);
        slots.EquipItem(superhero);
        // Given while the suit is on and his own weapons are laid aside; the check after taking it
        // off shows whether their slots were touched.
        storage.GiveReward(new() { RewardName = "Weapon/Pistol/AerostatGun", Count = 1 });
        slots.UnequipItem(superhero);
        Assert.True(slots.IsItemEquipped(carried));
    }

    [Fact]
    public void A_parachute_in_the_street_leaves_the_jetpack_on_his_back()
    {
        const string jetpack = "Item/Parachute/Jetpack", find = "Item/Parachute/Controllable";
        var (slots, storage) = (game.Ask<ISlotsManager>(), game.Ask<IStorageManager>());
        storage.SetItemCount(jetpack, 1, false);
        slots.EquipItem(jetpack);
        // He may own some already, so the two from the pickup are counted on top of this number.
        var before = storage.GetItemCount(find);
        game.Ask<IPickupManager>().CreatePickupConsumable("Pickup/Item/Parachute", 2, player.GetPlayerPosition(), Quaternion.Identity, respawnTime: 300, false);
        game.Run(1);
        Assert.Equal((true, before + 2), (slots.IsItemEquipped(jetpack), storage.GetItemCount(find)));
    }

    [Theory]
    [InlineData("Weapon/SMG/TRP", 60, "Pickup/Weapon/SMG", "Weapon/SMG/TRP")]
    [InlineData("Weapon/SMG/TRP", 0, "Pickup/Weapon/SMG", "Weapon/SMG/Chick")]
    [InlineData("Weapon/Melee/Megacatana", 0, "Pickup/Weapon/SelfieStick", "Weapon/Melee/Megacatana")]
    [InlineData("Weapon/Grenade/Usual", 5, "Pickup/Weapon/Beam", "Weapon/Heavy/HeavyLaser")]
    public void A_weapon_in_the_street_leaves_only_a_better_one_in_his_hand(string carried, int rounds, string find, string held)
    {
        var storage = game.Ask<IStorageManager>();
        storage.SetItemCount(carried, 1, false);
        if (game.Ask<IDatabaseManager>().GetInfo<WeaponInfo>(carried) is RangeWeaponInfo gun)
        {
            // The cartridge is emptied as well, so that rounds is all he has and 0 really means
            // nothing left to fire. Weapons that are not of the range kind skip this, and rounds
            // has no effect on them.
            storage.SetItemCount(storage.GetAmmoTypeCartridge(carried), 0, false);
            storage.SetItemCount(gun.AmmoType, rounds, false);
        }
        game.Ask<ISlotsManager>().EquipItem(carried);
        game.Ask<IPickupManager>().CreatePickupConsumable(find, 1, player.GetPlayerPosition(), Quaternion.Identity, respawnTime: 300, false);
        game.Run(1);
        Assert.Equal(held, player.GetCurrentWeaponName());
    }

    [Fact]
    public void A_mate_who_goes_down_can_be_saved()
    {
        var (people, question) = (game.Ask<INPCManager>(), game.Ask<IYesNoView>());
        var mate = people.SpawnSmartNPC("NPC/BlackGangster1Teammate", player.GetPlayerPosition() + player.GetPlayerTransform().Forward * 3, Quaternion.Identity);
        // The offer depends on a spot being ready, so the test waits for one before the mate is
        // hit.
        game.Until(GlobalContext.Instance.GetBean<IAdsManager>().IsRewardReady, within: 30, "A spot");
        Hit(99999);
        game.Run(0.5f);
        game.Show("a mate goes down");
        // The question must stand open with time stopped, so that the mate cannot be lost while
        // the player decides.
        Assert.Equal((true, 0), (question.IsActive(), Time.Scale));
        game.Tap(Keys.Enter);
        game.Run(12);
        game.Tap(Keys.Enter); // The spot is over.
        Assert.Equal((false, 1), (question.IsActive(), Time.Scale));
        // A light hit after the rescue: a mate who came back with hardly any health would go down
        // again here.
        Hit(20);
        game.Run(0.5f);
        Assert.NotNull(people.GetTeammateTransform());

        // The mate is given as the one who is hit, and -1 stands where another's number would be,
        // so the blow comes from nobody in the game.
        void Hit(float damage) => game.Ask<IUniversalDialer>().Dial<IHitReceiverManager>(mate)
            .Hit(new() { OwnerId = mate, OtherId = -1, Damage = damage, DamageType = DamageType.Bullet, HitPos = player.GetPlayerPosition() });
    }
}
