namespace Ostrel.Zelkor.Play;

/// <summary>The whole way of a player: first start, consent, menu, city, menu, end, and the next start.</summary>
public sealed class WayTests : IDisposable
{
    private readonly string data = Directory.CreateTempSubdirectory("zelkor").FullName;

    public void Dispose() => Directory.Delete(data, recursive: true);

    [Fact]
    public void From_the_first_start_into_the_city_and_out_again()
    {
        using (var game = new Game(data))
        {
            game.Run(2);
            Assert.Equal(SceneNames.Consent, game.World.Scenes.Active.Name);
            game.Show("consent");
            game.Tap(Keys.Enter);
            game.Until(() => game.World.Scenes.Find<IMainUIView>()?.IsActive() == true, 10, "The menu");
            game.Run(1);
            game.Show("menu");

            // Each day begins with a present, as soon as the time is confirmed. The player thanks for it.
            game.Until(GlobalContext.Instance.GetBean<IDailyRewardView>().IsActive, 5, "The present");
            game.Run(0.5f);
            game.Tap(Keys.Enter);
            game.Run(0.5f);
            game.Tap(Keys.Enter);
            game.Run(0.5f);
            Assert.True(GlobalContext.Instance.GetBean<IStorageManager>().Money > 500);

            game.Tap(Keys.Enter);
            var loading = GlobalContext.Instance.GetBean<ILoadingView>();
            Assert.True(loading.IsActive());
            Assert.True(game.World.Part<Canvases>().HideScene);
            game.Until(() => Cover(game) is null, 30, "The city");
            Assert.Equal((SceneNames.PortMarisol, 1, false), (game.World.Scenes.Active.Name, Time.Scale, game.World.Part<Canvases>().HideScene));
            game.Show("city");

            Listen(game);
            game.Tap(Keys.Escape);
            Assert.Equal(0, Time.Scale);
            game.Tap(Keys.Up);
            game.Tap(Keys.Enter);
            game.Tap(Keys.Left);
            game.Tap(Keys.Enter);
            Assert.True(game.World.Part<App>().HasQuit);
            Assert.Empty(game.Problems);
        }
        using var next = new Game(data);
        next.Until(() => next.World.Scenes.Find<IMainUIView>()?.IsActive() == true, 10, "The menu");
        Assert.Empty(next.Problems);
    }

    /// <summary>Before the player stands in the city, nothing of it may be seen.</summary>
    private static ILoadingView? Cover(Game game)
    {
        var loading = GlobalContext.Instance.GetBean<ILoadingView>();
        if (loading.IsActive()) return loading;
        Assert.True(game.World.Scenes.Find<ICommonGameView>()?.IsActive() == true, "The cover went before the player was in the city.");
        return null;
    }

    /// <summary>The radio plays where somebody has switched it on, rests while the menu is open, and goes on from there.</summary>
    private static void Listen(Game game)
    {
        var radio = game.Ask<IRadioManager>();
        var set = game.World.Scenes.FindAll<SoundSource>().Single(source => source.Style.Group == Mixer.Radio);
        Assert.False(set.IsPlaying);
        radio.SetActiveRadio(true, RadioType.Radio);
        game.Run(1);
        var (clip, seconds) = (set.Clip, set.SecondsIn);
        game.Tap(Keys.Escape);
        game.Run(2);
        game.Tap(Keys.Escape);
        Assert.Equal((clip, true), (set.Clip, set.IsPlaying));
        Assert.InRange(set.SecondsIn, seconds, seconds + 0.5f);
        radio.SetActiveRadio(false, RadioType.Radio);
        Assert.False(set.IsPlaying);
    }
}
