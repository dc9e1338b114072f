/*
 * Plays quests in the city from start to finish and checks the outcome together with the money.
 * A_local_wins hands one quest name after another to Local, with weapons and armour beforehand
 * where the quest is on a short list, and compares the wallet before and after. The second test
 * dies twice in the same quest, checks that nothing of it remains, and then wins it.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>The quests of the city can be won, and pay once.</summary>
public sealed class QuestTests : CityPlay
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
    [InlineData("Race/1")]
    [InlineData("Arena/ZombieWave")]
    [InlineData("Vehicle/FindVehicle_1")]
    [InlineData("WeaponOffer/Quest1")]
    [InlineData("Vehicle/VehicleSpying_1")]
    [InlineData("Team/Quest1")]
    [InlineData("Race/2")]
    public void A_local_wins(string quest)
    {
        var (local, storage) = (new Local(game), game.Ask<IStorageManager>());
        // The gun has to be in the store before it is equipped, so the order of these steps
        // counts.
        if (quest is "Shoot/2" or "Team/Quest1")
        {
            // What he has been paid for until then.
            storage.SetItemCount("Weapon/Pistol/G71", 1, false);
            storage.SetItemCount("Ammo/9mm", 250, false);
            storage.SetItemCount("Item/SmallMedkit", 4, false);
            game.Ask<ISlotsManager>().EquipItem("Weapon/Pistol/G71");
            game.Ask<IPlayerManager>().AddArmor(100);
        }
        // Read after the gear is handed out, so that the comparison covers just the quest itself.
        var before = storage.Money;
        var won = local.Play(quest, minutes: 8);
        // A quest that is won without pay fails here as well.
        Assert.True(won && storage.Money > before, $"{(won ? "won" : "lost")} after {string.Join(' ', local.Done)}, paid {storage.Money - before}. {string.Join('\n', game.Problems.Take(3))}");
        // Whoever agrees to everything is also sent to the shop to praise the game.
        Assert.DoesNotContain(game.Problems, static problem => !problem.StartsWith("https", StringComparison.Ordinal));
    }

    /// <summary>Whoever plays badly comes back and wins.</summary>
    [Fact]
    [Trait("Length", "Long")]
    public void Who_dies_finds_the_city_as_it_was_and_tries_again()
    {
        var (local, quests, storage) = (new Local(game), (QuestManager)game.Ask<IQuestManager>(), game.Ask<IStorageManager>());
        // Two rounds, because something left over from the first death would show when the quest
        // is started again.
        for (var tries = 0; tries < 2; tries++)
        {
            quests.PlayNow("Main/2");
            while (local.Read()) { }
            game.Run(2);
            var money = storage.Money;
            // Without this, a quest that did not start would pass the last check of the round,
            // which expects none.
            Assert.True(quests.HasQuest());
            player.CallDie();
            game.Until(player.IsAlive, within: 20, "Coming back");
            game.Run(1);
            while (local.Read()) { }
            // The quest is gone, does not count as finished, and death has cost no money.
            Assert.Equal((false, false, money), (quests.HasQuest(), quests.IsQuestFinished("Main/2"), storage.Money));
        }
        Assert.True(local.Play("Main/2", minutes: 4), string.Join(' ', local.Done));
    }
}
