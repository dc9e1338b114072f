/*
 * Checks the score of a brawl: what each act adds, which titles appear, when it ends and which
 * result is saved. The constructor fakes police, preferences and display around the manager, and
 * these fakes read or write the fields stars, best and shown at each call.
 */
namespace Ostrel.Zelkor.Tests;

public class BrawlTests
{
    private readonly List<string> shown = [];
    private readonly BrawlScoreManager brawl = new()
    {
        timeToAggressiveAction = 10,
        brawlActions = [new("Three", 3), new("Five", 5), new("Ten", 10)],
        brawlTitleMessages = [new("First", 10), new("Second", 20)],
    };
    private readonly MissionStage stage;
    private int stars, best;

    public BrawlTests() => stage = new MissionStage(_ =>
    {
        StandIn.Of<IPoliceManager>(("CurrentCriminalStars", _ => stars));
        // The key is ignored, so best stands for whatever value is loaded or saved.
        StandIn.Of<IPreferenceManager>(("LoadValue", _ => best), ("SaveValue", given => best = (int)given[1]!));
        StandIn.Of<ICommonGameUIController>(
            ("ShowBrawlMessage", given => { shown.Add((string)given[0]!); return null; }),
            ("ChangeBrawlScore", given => { shown.Add($"{given[0]}"); return null; }));
    }, brawl);

    /// <summary>
    /// The figures fit a tenth more per star, with halves rounded to the even number: 7.5 gives 8
    /// and 4.5 gives 4. An unknown act is worth 0.
    /// </summary>
    [Theory]
    [InlineData(0, "Ten", 10)]
    [InlineData(5, "Five", 8)]
    [InlineData(5, "Three", 4)]
    [InlineData(1, "Five", 6)]
    [InlineData(0, "Sneeze", 0)]
    public void The_wanted_fight_for_more(int stars, string act, int score)
    {
        this.stars = stars;
        brawl.OnBrawlAction(act);
        Assert.Equal([$"{score}"], shown);
    }

    [Fact]
    public void It_ends_by_itself_and_only_the_best_score_stays()
    {
        brawl.OnBrawlAction("Ten");
        brawl.OnBrawlAction("Ten");
        brawl.OnBrawlAction("Five");
        Assert.Equal(["10", "First", "20", "Second", "25"], shown);
        // 9 is within the 10 allowed since the last act; 3 more pass it.
        stage.Run(9);
        Assert.True(brawl.BrawlIsActive());
        stage.Run(3);
        Assert.False(brawl.BrawlIsActive());
        brawl.OnBrawlAction("Ten");
        // The next brawl starts from zero, and its 10 must not replace the saved 25.
        Assert.Equal("10", shown[^1]);
        Assert.Equal(25, best);
        Assert.Empty(stage.Problems);
    }
}
