/*
 * Takes the player through a gate into another game mode, plays the quest there and brings him
 * home. The gate is tried twice: it must stay shut before the quest that opens it, and let him
 * through afterwards. Arrive waits out each change of mode, and nothing may be asked of the new
 * place before it returns.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>Through the gates of the city and back.</summary>
public sealed class OutingTests : CityPlay
{
    /// <summary>
    /// Looked up at each use and not kept, so that it belongs to the present context after a change
    /// of mode.
    /// </summary>
    private static IGameModeManager Modes => GlobalContext.Instance.GetBean<IGameModeManager>();

    [Theory]
    [InlineData(GameModeType.ArenaBoss1)]
    [InlineData(GameModeType.AssaultMission)]
    [InlineData(GameModeType.ExternalQuest0)]
    public void Every_gate_leads_to_its_quest_and_back(string mode)
    {
        var outing = Outing.All.Single(outing => outing.Mode == mode);
        var (gate, quests) = (outing.Gate(), game.Ask<IQuestManager>());
        // Nobody is let through before the quest that it belongs to.
        player.TeleportPlayer(gate.Place, Maths.Euler(0, gate.Facing, 0), true);
        game.Run(1.5f);
        game.Tap(Keys.E);
        game.Run(0.5f);
        Assert.Equal(GameModeType.GlobalGame, Modes.CurrentGameMode());
        quests.PlayNow(outing.After);
        game.Run(0.5f);
        quests.CompleteCurrentQuest();
        // Six seconds of closing screens when the clock stands and walking when it runs. This
        // leads him away from the gate, so he is put back afterwards.
        for (var i = 0; i < 12; i++) game.Tap(Time.Scale == 0 ? Keys.Enter : Keys.W, 0.5f);
        player.TeleportPlayer(gate.Place, Maths.Euler(0, gate.Facing, 0), true);
        game.Run(1.5f);
        game.Show($"{outing.Mission} gate");
        game.Tap(Keys.E);
        Arrive(mode);
        game.Until(() => game.Ask<IQuestManager>().HasQuest(), 10, "The quest");
        game.Run(2);
        game.Show(outing.Mission);
        game.Run(6);
        game.Show($"{outing.Mission} later");
        // Given before the quest is played, so that he can afford what is offered at its end.
        if (outing.Story.ForSale is not null) game.Ask<IStorageManager>().ChangeItemCount(SelectiveStringTagsContainer.DefaultCurrency, 3000, false);
        new Neighbour(game).PlayUntil(() => !game.Ask<IQuestManager>().HasQuest(), minutes: 2);
        Assert.True(game.Ask<IQuestManager>().IsQuestFinished(outing.Story.Id));
        game.Run(0.5f);
        game.Tap(Keys.Enter);
        game.Run(0.5f);
        // The army would sell him the rifle that it has lent him.
        Assert.Equal(outing.Story.ForSale is not null, game.World.Scenes.Find<WeaponTestOfferPanelView>() is { } offer && offer.IsActive());
        game.Show($"{outing.Mission} afterwards");
        for (var i = 0; i < 4 && Time.Scale == 0; i++) game.Tap(Keys.Escape, 0.5f);
        Arrive(GameModeType.GlobalGame);
        Assert.True(game.Problems.Count == 0, string.Join("\n", game.Problems));
    }

    private void Arrive(string mode)
    {
        // The mode may change while the loading view still covers everything, so that view and the
        // clock are waited for separately.
        game.Until(() => Modes.CurrentGameMode() == mode, 5, mode);
        game.Until(() => !GlobalContext.Instance.GetBean<ILoadingView>().IsActive() && Time.Scale > 0, 60, $"Arriving in {mode}");
        game.Run(0.3f);
    }
}
