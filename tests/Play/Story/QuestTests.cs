/*
 * Plays the city's quests with a Local and checks what they leave behind: victory and pay, weapons
 * lent and given back, defeat, and the next try. Most tests start a quest with PlayNow and call
 * Read until nothing is left to read, since the mishap or the wait that follows needs a running
 * clock. They then cause one event, let time pass, and compare the quest, the money or the
 * player's place with what was noted before. Tests of rewards and lent weapons need no such play
 * and speak to the managers directly.
 */
using System.Runtime.CompilerServices;
using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>The quests of the city can be won, and pay once.</summary>
public sealed class QuestTests(ITestOutputHelper output) : CityPlay
{
    [Theory]
    [Trait("Length", "Long")]
    [InlineData("Tutorial/TutorialQuest")]
    [InlineData("Main/1")]
    [InlineData("Main/2")]
    [InlineData("MiniGame/ATMHacking")]
    [InlineData("MiniGame/TrainerTreadmill")]
    [InlineData("Aerostat/1")]
    [InlineData("Additional/Parashute")]
    [InlineData("Shoot/1")]
    [InlineData("Shoot/2")]
    [InlineData("Shoot/3")]
    [InlineData("Main/3")]
    [InlineData("RepeatableMelee/1")]
    [InlineData("Arena/ZombieWave")]
    [InlineData("Vehicle/FindVehicle_1")]
    [InlineData("Vehicle/VehicleSpying_1")]
    [InlineData("Team/Quest1")]
    [InlineData("Arena/Boss")]
    [InlineData("Main/4")]
    public void A_local_wins(string quest)
    {
        var (local, storage) = (new Local(game), game.Ask<IStorageManager>());
        if (quest is "Shoot/2" or "Team/Quest1" or "Arena/Boss")
        {
            // The player has these things from earlier quests.
            storage.SetItemCount("Weapon/Pistol/G71", 1, false);
            storage.SetItemCount("Ammo/9mm", 250, false);
            storage.SetItemCount("Item/SmallMedkit", 4, false);
            game.Ask<ISlotsManager>().EquipItem("Weapon/Pistol/G71");
            game.Ask<IPlayerManager>().AddArmor(100);
        }
        // Noted after the gifts above, so that only what happens during the quest counts as pay.
        var before = storage.Money;
        // In traffic he may lose the van that he follows, but not twice.
        var won = local.Play(quest, minutes: 8) || quest == "Vehicle/VehicleSpying_1" && local.Play(quest, minutes: 8);
        output.WriteLine($"{quest}: {(won ? "won" : "lost")}. {string.Join(' ', local.Done)}");
        // A victory without pay fails too. The message lists the tasks that he met, the last of
        // which shows where he stopped.
        Assert.True(won && storage.Money > before, $"{(won ? "won" : "lost")} after {string.Join(' ', local.Done)}, paid {storage.Money - before}. {string.Join('\n', game.Problems.Take(3))}");
        // The player agrees to everything, so he is also sent to the shop's page to rate the game.
        Assert.DoesNotContain(game.Problems, static problem => !problem.StartsWith("https", StringComparison.Ordinal));
    }

    [Fact]
    public void What_a_quest_lends_makes_room_again_for_what_was_in_his_hand()
    {
        var (quests, storage, inventory) = ((QuestManager)game.Ask<IQuestManager>(), game.Ask<IStorageManager>(), game.Ask<IInventoryManager>());
        game.Ask<IRewardManager>().GiveReward([new() { RewardName = "Weapon/Pistol/G71", Count = 1 }, new() { RewardName = "Weapon/Pistol/AerostatGun", Count = 1 }, new() { RewardName = "Weapon/Melee/Bagette", Count = 1 }]);
        var weapons = inventory.GetEquippedWeapons();
        // Neither has pushed out another.
        Assert.Superset(new HashSet<string> { "Weapon/Pistol/G71", "Weapon/Pistol/AerostatGun", "Weapon/Melee/Bagette" }, weapons.Select(static weapon => weapon.GetName()).ToHashSet());
        // He holds the pistol and carries two other weapons, so the last line can tell whether he
        // gets back the one that he held or just any.
        inventory.ReplaceWeapon(weapons.FindIndex(static weapon => weapon.GetName() == "Weapon/Pistol/G71"));
        quests.PlayNow("Shoot/1");
        while (new Local(game).Read()) { }
        Assert.Equal("Weapon/Rifle/MA", inventory.GetCurrentWeaponInfo()?.GetName());
        // Failing is enough to end the loan; the quest need not be won.
        quests.FailCurrentQuest();
        Assert.Equal("Weapon/Pistol/G71", inventory.GetCurrentWeaponInfo()?.GetName());
    }

    /// <summary>The game does not protect him in secret.</summary>
    [Theory]
    [Trait("Length", "Long")]
    [InlineData("Shoot/1")]
    [InlineData("Shoot/2")]
    public void Who_stands_still_lies_on_the_ground(string quest)
    {
        var local = new Local(game);
        game.Ask<IStorageManager>().SetItemCount("Item/SmallMedkit", 0, false); // It would help him up.
        game.Ask<IQuestManager>().PlayNow(quest);
        while (local.Read()) { }
        var seconds = 0f;
        // Goes on in half seconds until he is down, the clock stops or two minutes are over. The
        // whole two minutes lie outside the range below, so a player who is never beaten fails the
        // test, as does one who falls within ten seconds.
        for (; seconds < 120 && player.IsAlive() && player.GetPlayerHP() > 0 && Time.Scale > 0; seconds += 0.5f) game.Run(0.5f);
        output.WriteLine($"{quest}: {player.GetPlayerHP():0} HP after {seconds} s");
        Assert.InRange(seconds, 10, 100);
    }

    /// <summary>Without hearing everything again.</summary>
    [Fact]
    public void Who_has_lost_begins_again_with_one_key()
    {
        var (local, quests) = (new Local(game), (QuestManager)game.Ask<IQuestManager>());
        quests.PlayNow("Main/2");
        while (local.Read()) { }
        player.CallDie();
        // All three are needed: he may be alive while the lost quest is still being cleared away
        // or a screen holds the clock.
        game.Until(() => player.IsAlive() && !quests.HasQuest() && Time.Scale > 0, within: 30, "Coming back");
        game.Run(1.5f);
        game.Show("Again");
        // Pressed once and never again, so a second question would leave him without a quest and
        // fail the test.
        game.Tap(Keys.E);
        game.Run(2.6f);
        Assert.Equal((true, 1, false), (quests.HasQuest(), Time.Scale, game.Ask<IDialogView>().IsActive()));
        // He must have been brought back to the start, not left where he woke up.
        Assert.InRange(Vector3.Distance(player.GetPlayerPosition(), quests.CurrentQuest!.GetStartPointTransform().Position), 0, 6);
    }

    /// <summary>Somebody else may have done it, out of his sight.</summary>
    [Fact]
    public void Who_loses_reads_why_and_begins_again_without_it()
    {
        var (local, quests, npcs, cars) = (new Local(game), (QuestManager)game.Ask<IQuestManager>(), game.Ask<INPCManager>(), game.Ask<ISmartCarManager>());
        foreach (var (quest, why) in ((string, string)[])
        [
            ("Main/1", "It's a wreck, and you still needed it."), ("Team/Quest1", "That was the one person you had to protect."),
            ("Race/1", "One of them is out of the race. Now nobody can win it."),
        ])
        {
            quests.PlayNow(quest);
            // The race has to be under way before one of its cars is lost, so he is taken to that
            // task first.
            if (quest == "Race/1") local.ReachByCar<RaceTask>("The race");
            // The victim may appear only after some talk, so whatever is open is read each time
            // before looking.
            game.Until(() =>
            {
                while (local.Read()) { }
                return FindVictim() is not null;
            }, within: 20, quest);
            var victim = FindVictim()!.Value;
            // The blow carries -1 and not the player's id, so the loss is not his doing.
            game.Ask<IUniversalDialer>().Dial<IHitReceiverManager>(victim).Hit(new() { OwnerId = victim, OtherId = -1, Damage = 1e9f, DamageType = DamageType.Fire });
            game.Run(0.1f);
            if (game.Ask<IYesNoView>().IsActive()) game.Tap(Keys.Escape); // He does not want to save her.
            game.Until(() => IsRead(why), within: 8, $"{quest}: the reason");
            Assert.False(quests.HasQuest());
            // The offer to begin again may not be there at once, so the key is pressed at each
            // look until a quest runs.
            game.Until(() =>
            {
                game.Tap(Keys.E);
                return quests.HasQuest();
            }, within: 10, $"{quest}: the next try");
            // For five seconds after the new start the old reason must stay away. It is looked for
            // every tenth of a second, as one look at the end would miss a message that came and
            // went.
            for (var seconds = 0f; seconds < 5; seconds += 0.1f)
            {
                Assert.False(IsRead(why) || IsRead("Not today"), quest);
                game.Run(0.1f);
            }
            // Ended without another try, and given time to clear up, so that the next quest in the
            // list starts afresh.
            quests.AbortCurrentQuest(needRestart: false);
            game.Run(3);
        }
        Assert.Empty(game.Problems);

        // If he has a companion, the victim is whoever stands within a unit of that companion's
        // place; otherwise it is a vehicle of the quest within sixty units of the player. The ids
        // are turned into int? so that finding nobody gives null and not 0, which would look like
        // an id.
        int? FindVictim()
        {
            List<int> near = [];
            if (npcs.GetTeammateTransform() is { } mate) npcs.GetIDsInSphereNonAlloc(mate.Position, 1, near);
            else cars.GetIDsInSphereNonAlloc(player.GetPlayerPosition(), 60, near);
            return near.Where(id => npcs.GetTeammateTransform() is not null || quests.IsIDQuestVehicle(id)).Select(static id => (int?)id).FirstOrDefault();
        }

        // The text must match exactly, so a change of wording in the game has to be made in the
        // table above too.
        bool IsRead(string text) => game.World.Scenes.FindAll<InGameMessage>().Exists(news => news.messageText.Value == text);
    }

    [Theory]
    [InlineData("Weapon/Melee/Cane", "Weapon/Melee/Bagette", false), InlineData("Weapon/Melee/Bagette", "Weapon/Melee/Cane", true)]
    public void A_gift_takes_the_place_of_what_is_worse(string carried, string gift, bool isInHand)
    {
        var (rewards, slots) = (game.Ask<IRewardManager>(), GlobalContext.Instance.GetBean<ISlotsManager>());
        rewards.GiveReward([new() { RewardName = carried, Count = 1 }]);
        rewards.GiveReward([new() { RewardName = gift, Count = 1 }]);
        // Whichever is better ends up equipped: the cane stays when the baguette comes second, and
        // makes way when it comes first. The gift is his in both cases, even if it is only stored.
        Assert.Equal((isInHand, !isInHand, true), (slots.IsItemEquipped(gift), slots.IsItemEquipped(carried), game.Ask<IStorageManager>().IsItemBought(gift)));
    }

    /// <summary>He may still press the button for another blow or throw.</summary>
    [Fact]
    public void Whoever_gives_back_what_he_was_lent_holds_a_gun_again_only_if_it_was_one()
    {
        var (inventory, helper) = (game.Ask<IInventoryManager>(), HelperField((QuestManager)game.Ask<IQuestManager>()));
        game.Ask<IRewardManager>().GiveReward([new() { RewardName = "Weapon/Pistol/P20", Count = 1 }]);
        var gun = inventory.GetEquippedWeapons().FindIndex(static weapon => weapon is RangeWeaponInfo);
        // Neither the hammer nor the gravity gun may leave him with a firearm in hand when it is
        // given back; the rifle must. The gun is taken in hand anew each time, so that no round
        // depends on the one before.
        foreach (var (lent, hasGun) in ((string, bool)[])[("Weapon/Melee/WorkHummer", false), ("Weapon/Heavy/Gravigun", false), ("Weapon/Rifle/MA", true)])
        {
            inventory.ReplaceWeapon(gun);
            helper.EquipQuestWeapon(lent);
            game.Run(0.5f);
            helper.UnequipQuestWeapon();
            // The name stands on both sides only so that a failure says which weapon it was.
            Assert.Equal((lent, hasGun), (lent, inventory.GetCurrentWeaponInfo() is RangeWeaponInfo));
        }
    }

    /// <summary>
    /// Reaches a private field by its name. The compiler does not check that name, so if the field
    /// is renamed this fails only when the test runs.
    /// </summary>
    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = "questPlayerHelper")]
    private static extern ref QuestPlayerHelper HelperField(QuestManager quests);

    /// <summary>A player who has died while the screen was black must not be in a quest somewhere else.</summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    public void A_quest_begins_again_only_with_the_player_at_its_start(bool dies, bool isBlownUp)
    {
        var (local, quests) = (new Local(game), (QuestManager)game.Ask<IQuestManager>());
        quests.PlayNow("Main/2");
        while (local.Read()) { }
        // Kept now, because there may be no current quest to ask later on.
        var start = quests.CurrentQuest!.GetStartPointTransform().Position;
        // Sixty units away, so that standing at the start in the end proves that he was brought
        // there.
        player.TeleportPlayer(start + new Vector3(60, 0, 0), Quaternion.Identity, isForceTeleport: true);
        game.Run(0.5f);
        // The new start takes a while, and the mishaps are timed to fall into it: death after 1
        // second, the blast after 1.9, and the check once 3 have passed.
        quests.AbortCurrentQuest(needRestart: true);
        game.Run(1);
        if (dies) player.CallDie();
        game.Run(0.9f);
        if (isBlownUp) game.Ask<ICurrentActorProcessor>().GetCurrentActor()!.PlayerExplode(new(3, 5, 0), DamageType.Simple, 8, ForceMode.VelocityChange);
        game.Run(1.1f);
        while (local.Read()) { }
        Assert.True(Time.Scale > 0);
        // Death calls the new start off. A blast does not, but he must still be found at the start
        // although it has thrown him.
        Assert.Equal(!dies, quests.HasQuest());
        if (!dies) Assert.InRange(Vector3.Distance(player.GetPlayerPosition(), start), 0, 6);
        Assert.Empty(game.Problems);
    }

    /// <summary>A player who fails can come back and win.</summary>
    [Fact]
    [Trait("Length", "Long")]
    public void Who_dies_finds_the_city_as_it_was_and_tries_again()
    {
        var (local, quests, storage) = (new Local(game), (QuestManager)game.Ask<IQuestManager>(), game.Ask<IStorageManager>());
        // Twice, so that the second defeat begins from what the first has left behind.
        for (var tries = 0; tries < 2; tries++)
        {
            quests.PlayNow("Main/2");
            while (local.Read()) { }
            game.Run(2);
            // Noted after the talk and just before he dies, so that it shows whether the defeat
            // itself costs or pays anything.
            var money = storage.Money;
            Assert.True(quests.HasQuest());
            player.CallDie();
            game.Until(player.IsAlive, within: 20, "Coming back");
            game.Run(1);
            while (local.Read()) { }
            Assert.Equal((false, false, money), (quests.HasQuest(), quests.IsQuestFinished("Main/2"), storage.Money));
        }
        // After two defeats the same quest must still be open to him and winnable. Play starts it
        // again by itself.
        Assert.True(local.Play("Main/2", minutes: 4), string.Join(' ', local.Done));
    }
}
