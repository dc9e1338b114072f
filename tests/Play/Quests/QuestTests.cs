namespace Ostrel.Zelkor.Play;

/// <summary>The quests of the city can be won, and pay once.</summary>
public sealed class QuestTests : CityPlay
{
    [Theory]
    [Trait("Length", "Long")]
    [InlineData("RepeatableMelee/1", "Main/2", "Shoot/1", "Additional/Parashute", "Team/Quest1", "WeaponOffer/Quest1")]
    [InlineData("Tutorial/TutorialQuest", "Main/1")]
    public void A_neighbour_wins_them(params string[] names)
    {
        var (neighbour, storage) = (new Neighbour(game), game.Ask<IStorageManager>());
        List<string> faults = [];
        foreach (var quest in names)
        {
            var before = storage.Money;
            var won = neighbour.Play(quest, minutes: 3);
            if (!won || storage.Money <= before) faults.Add($"{quest}: {(won ? "won" : "lost")} after {string.Join(' ', neighbour.Done)}, paid {storage.Money - before}");
            // Whoever agrees to everything is also sent to the shop to praise the game.
            faults.AddRange(game.Problems.Where(static problem => !problem.StartsWith("https", StringComparison.Ordinal)).Select(problem => $"{quest}: {problem}"));
            game.Problems.Clear();
        }
        Assert.True(faults.Count == 0, string.Join("\n", faults));
    }
}
