/*
 * Plays the spots of the station in a running game and checks what the screen offers before,
 * between and after them. The tests move the game on themselves with Run, Frame and Until, so the
 * seconds they pass are part of each check. Commit raises the player's stars until he is hunted,
 * and Watch plays one spot to its end and checks that time and picture have come back.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>Marisol TV: a few spots a day, and nothing to offer when they are gone.</summary>
public sealed class StationTests : PowerPlay
{
    /// <summary>
    /// The cast throws if the context holds another kind of IStation. The tests read and set the
    /// state of the station through it.
    /// </summary>
    private static Station Station => (Station)GlobalContext.Instance.GetBean<IStation>();
    private static IAdsManager Ads => GlobalContext.Instance.GetBean<IAdsManager>();

    [Fact]
    public void After_the_day_s_last_spot_nothing_is_offered_any_more()
    {
        game.Desert();
        var view = (CommonGameView)game.Ask<ICommonGameView>();
        var police = game.Ask<IPoliceManager>();
        game.Run(15);
        Assert.False(view.freeGemsButton.Object.IsActive, "He has never heard of the station.");
        Commit(1);
        game.Run(2);
        game.Show("bribe offered");
        Assert.True(view.bribeButton.Object.IsActive);
        // With a rest of 60, Pause has to lie between 50 and 60 after the first spot, which leaves
        // room for the seconds that go by in Watch.
        Station.rest = 60;
        Watch("first spot");
        Assert.False(Station.HasSpot);
        Assert.InRange(Station.Pause, 50, 60);
        game.Tap(Keys.Escape);
        game.World.Scenes.Find<MainUIView>()!.DailyTasksClick();
        game.Run(0.5f);
        game.Show("bets");
        var bets = game.World.Scenes.Find<DailyTaskPanelView>()!;
        // Three checks in one: the note is visible, the button cannot be pressed, and what is left
        // of the minute reads as 1 min.
        Assert.Equal((true, false, "Back on air in 1 min"), (bets.waitNote.Object.IsActiveInHierarchy, bets.rewardAdsButtonContainer.Object.Need<Button>().IsInteractable, bets.waitText.Value));
        game.Tap(Keys.P);
        game.Run(0.5f);
        police.ResetCriminalPoints(false);
        TakeWheel("Vehicle/Car/Brisko", Field, Quaternion.Identity);
        // This outlasts the rest of 60 s, so a spot is ready again. The gems still must not be
        // offered while he sits at the wheel.
        game.Run(125);
        Assert.Equal((true, false), (Ads.IsRewardReady(), view.freeGemsButton.Object.IsActive));
        game.Tap(Keys.F);
        game.Until(() => view.freeGemsButton.Object.IsActive, within: 10, "The first offer of gems, once he has his hands free");
        game.Show("gems offered");
        // Nothing is pressed here: the offer has to go away by itself within 12 s.
        game.Run(12);
        Assert.False(view.freeGemsButton.Object.IsActive, "It is not new any more.");
        // Counts from 1 because the first spot has been seen. Usually spots 2 to 4 follow, or 2 to
        // 8 when pictures are taken, and then none may be left.
        for (var i = 1; i < (Game.TakesPictures ? 8 : 4); i++) Watch($"spot {i + 1}");
        Assert.False(Station.HasSpot);
        // An infinite pause says that no waiting brings another spot. The 125 s below, longer than
        // the rest set above, confirm it.
        Assert.Equal(float.PositiveInfinity, Station.Pause);
        game.Run(125);
        Assert.False(Ads.IsRewardReady());
        Assert.False(view.freeGemsButton.Object.IsActive || view.bribeButton.Object.IsActive);
        Assert.Empty(game.Problems);
    }

    /// <summary>The offer stands there as long as they are after him, however much they shoot.</summary>
    [Fact]
    public void Whoever_is_hunted_has_time_to_distract_the_police()
    {
        game.Desert();
        // Without this the shots could kill him and end the hunt before the 40 s are over.
        player.FreezeHp(true);
        var button = ((CommonGameView)game.Ask<ICommonGameView>()).bribeButton;
        Commit(3);
        var seconds = 0f;
        for (var left = 40f; left > 0; left -= Clock.Step)
        {
            game.Ask<IBattlefieldManager>().RegisterSource(-1, BfSourceType.NPCShoot, player.GetPlayerPosition(), 20);
            game.Frame();
            // Only frames in which the button can be seen count. At least 35 of the 40 s are
            // required, so it may come a little late but not vanish for long.
            if (button.Object.IsActiveInHierarchy) seconds += Clock.Step;
        }
        Assert.InRange(seconds, 35, 40);
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void The_casino_s_hall_has_a_channel_of_its_own()
    {
        GlobalContext.Instance.GetBean<IGameModeManager>().RunGameMode(GameModeType.Casino);
        game.Until(() => game.World.Scenes.Find(SceneNames.CasinoHall) is { IsLoaded: true }, 40, "The casino");
        game.Run(2);
        Assert.True(Station.HasSpot);
        Watch("hall");
        Assert.Empty(game.Problems);
    }

    /// <summary>On the menu's lower edge, and now and then on a card of their own.</summary>
    [Fact]
    public void Without_a_network_the_house_shows_its_other_games()
    {
        game.Desert();
        // Both views are hidden at first, so the search has to include inactive ones.
        var card = game.World.Scenes.Find<AdsFullScreenView>(inactive: true)!;
        var banner = game.World.Scenes.Find<AdsBannerView>(inactive: true)!;
        game.Run(121);
        Skills();
        Assert.False(card.IsActive() || banner.IsActive());
        Skills();
        // Replaces the answer to the question for a network. Up to here the same steps must show
        // neither card nor banner.
        game.World.Part<App>().HasNetwork = () => false;
        game.Tap(Keys.Escape);
        game.Run(0.5f);
        game.Show("banner");
        Assert.True(banner.IsActive());
        // The menu's lower edge has to move up by 60 to make room for the banner.
        Assert.Equal(60, game.World.Scenes.Find<MainUIView>()!.Object.Need<Element>().OffsetMin.Y, 0.1f);
        game.Tap(Keys.Escape);
        game.Run(121);
        Assert.False(banner.IsActive());
        Skills();
        game.Show("card");
        Assert.True(card.IsActive());
        game.Tap(Keys.Enter);
        Assert.False(card.IsActive());
        Skills();
        Assert.Equal(1, Time.Scale);
        Assert.Empty(game.Problems);

        // The first call opens the page and the next one closes it, so the calls come in pairs.
        // Half a second lets the change take effect.
        void Skills()
        {
            game.Tap(Keys.K);
            game.Run(0.5f);
        }
    }

    /// <summary>Commits crimes until the player has so many stars.</summary>
    private void Commit(int stars)
    {
        // Adds crimes one at a time and asks again after each, so a player who already has enough
        // stars commits none.
        var police = game.Ask<IPoliceManager>();
        while (police.CurrentCriminalStars() < stars) police.PlayerCreateCriminal(Criminal.KillCar, -1, player.GetPlayerPosition());
    }

    /// <summary>
    /// Starts the spot directly, without asking whether the pause is over. The four pictures are
    /// taken after 1.6, 4.6, 6.8 and 10.1 s, and Enter follows 1 s later. By then the callback must
    /// have reported the spot as seen.
    /// </summary>
    private void Watch(string name)
    {
        var isSeen = false;
        Station.Play(seen => isSeen = seen);
        Assert.Equal(0, Time.Scale);
        foreach (var (seconds, moment) in ((float, char)[])[(1.6f, 'a'), (3, 'b'), (2.2f, 'c'), (3.3f, 'd')])
        {
            game.Run(seconds);
            game.Show($"{name}{moment}", isPatient: false);
        }
        game.Run(1);
        game.Tap(Keys.Enter);
        Assert.True(isSeen);
        Assert.Equal((1, false), (Time.Scale, Station.rootCanvas.HidesScene));
    }
}
