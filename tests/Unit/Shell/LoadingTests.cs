namespace Ostrel.Zelkor.Tests;

/// <summary>What the player reads while scenes load.</summary>
public sealed class LoadingTests
{
    private readonly List<float> shown = [];
    private readonly LoadingUIController screen;
    private readonly World world;
    private int hints, closes;

    public LoadingTests()
    {
        var shell = new ShellWorld();
        world = shell.World;
        // The view is set up before the controller exists. Its functions read the field only when
        // called, so it must be assigned before anything opens.
        StandIn.Of<ILoadingView>(
            ("Open", _ => Do(() => screen!.OnOpen())), ("Close", _ => Do(() => { closes++; screen!.OnClose(); })),
            ("SetHint", _ => ++hints), ("SetLoadingPercent", arguments => Do(() => shown.Add((float)arguments[0]!))));
        StandIn.Of<IDatabaseManager>(("GetAllInfoByType", _ => new List<ShopItemInfo>()));
        var camera = new CameraView();
        world.Scenes.Kept.Add("Preview", o => o.Add(camera));
        shell.Start(screen = new LoadingUIController { cameraForPreview = camera });
        // Drops hints set during the start, so a test counts only its own.
        hints = 0;
    }

    [Fact]
    public void It_creeps_on_by_itself()
    {
        screen.OpenLoading();
        world.Run(0.28f);
        Assert.Equal(2, shown[^1]);
        world.Run(30);
        // Waiting alone stops at 99, and only CloseLoading brings 100.
        Assert.Equal(99, shown[^1]);
        Assert.Equal(shown.Order(), shown);
    }

    [Fact]
    public void One_screen_covers_a_whole_switch_and_goes_a_moment_after_its_end()
    {
        screen.OpenLoading();
        screen.OpenLoading();
        Assert.Equal(1, hints);
        // The cover must also go while the game's time stands still.
        Time.Scale = 0;
        screen.CloseLoading();
        world.Run(0.04f);
        screen.CloseLoading();
        Assert.Equal((100, 0), (shown[^1], closes));

        // The next load begins before the cover is gone.
        screen.OpenLoading();
        // Opening again has to cancel the pending close, and as the cover stayed up, no second
        // hint is set.
        world.Run(1);
        Assert.Equal(0, closes);
        screen.CloseLoading();
        world.Run(0.2f);
        Assert.Equal((1, 1), (closes, hints));
    }

    private static object? Do(Action action)
    {
        action();
        return null;
    }
}
