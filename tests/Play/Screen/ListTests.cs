/*
 * Works two list pages by keys and checks that the selection holds when the row under it changes:
 * once a reward is taken, once a bet gives way to a new one. Both times the row must be selected
 * and its button focused, since either could be lost without the other.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>Pages with a list, worked with the keys alone.</summary>
public sealed class ListTests : CityPlay
{
    [Fact]
    public void Arrow_keys_go_on_from_a_taken_reward_and_from_a_new_bet()
    {
        GlobalContext.Instance.GetBean<IGameStatisticsManager>().SendSimpleEvent(GameStatisticsType.Headshot, 20);
        game.Tap(Keys.Escape);
        game.Run(0.3f);
        game.World.Scenes.Find<AchievementsView>(inactive: true)!.Open();
        game.Run(0.3f);
        var row = game.World.Scenes.FindAll<AchievementPanel>().Single(static row => row.Info.Type == GameStatisticsType.Headshot);
        Assert.True(row.HasReward && row.IsSelected);
        game.Tap(Keys.Enter);
        game.Tap(Keys.Enter);
        game.Run(0.3f);
        Assert.Equal((false, true, true), (row.HasReward, row.IsSelected, row.button.IsFocused));

        var page = game.World.Scenes.Find<DailyTaskPanelView>(inactive: true)!;
        page.Open();
        game.Until(() => page.rewardAdsButtonContainer.Object.IsActiveInHierarchy, within: 15, "The offer of another bet");
        // A bet on headshots is won already.
        var (before, which) = (Bets(), Bets().FindIndex(2, static bet => !bet.IsHighlighted));
        // The index serves as the number of key presses: index 3 takes three, which counts on the
        // top row being selected at first.
        for (var i = 0; i < which; i++) game.Tap(Keys.Down);
        game.Tap(Keys.V);
        game.Run(((Station)GlobalContext.Instance.GetBean<IStation>()).length + 1);
        game.Tap(Keys.Enter);
        game.Run(0.3f);
        var after = Bets();
        Assert.DoesNotContain(after[which], before);
        Assert.Equal((which, true), (after.FindIndex(static bet => bet.IsSelected), after[which].button.IsFocused));
        Assert.Empty(game.Problems);

        // Sorted by place among siblings, so that an index means the same row before and after the
        // new bet.
        List<DailyTaskItemView> Bets() => [.. game.World.Scenes.FindAll<DailyTaskItemView>().OrderBy(static bet => bet.Tile.Object.SiblingIndex)];
    }
}
