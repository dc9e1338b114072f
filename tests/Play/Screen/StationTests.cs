namespace Ostrel.Zelkor.Play;

/// <summary>Marisol TV: a few spots a day, and nothing to offer when they are gone.</summary>
public sealed class StationTests : CityPlay
{
    private static Station Station => (Station)GlobalContext.Instance.GetBean<IStation>();
    private static IAdsManager Ads => GlobalContext.Instance.GetBean<IAdsManager>();

    [Fact]
    public void After_the_day_s_last_spot_nothing_is_offered_any_more()
    {
        game.Desert();
        var view = (CommonGameView)game.Ask<ICommonGameView>();
        game.Until(() => view.freeGemsButton.Object.IsActive, within: 15, "The first offer");
        game.Show("gems offered");
        game.Run(11);
        Assert.False(view.freeGemsButton.Object.IsActive, "It is not new any more.");
        game.Ask<IPoliceManager>().PlayerCreateCriminal(Criminal.RangeHitCar, -1, player.GetPlayerPosition());
        game.Ask<IPoliceManager>().ChangeCriminalPoints(100);
        game.Run(2);
        Assert.True(view.bribeButton.Object.IsActive);
        game.Show("bribe offered");
        game.Run(12);
        Assert.False(view.bribeButton.Object.IsActive, "It is not new any more.");
        for (var i = 0; i < (Game.TakesPictures ? 8 : 4); i++) Watch($"spot {i + 1}");
        Assert.False(Station.HasSpot);
        game.Run(125);
        Assert.False(Ads.IsRewardReady());
        Assert.False(view.freeGemsButton.Object.IsActive || view.bribeButton.Object.IsActive);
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
