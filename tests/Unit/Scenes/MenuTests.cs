/*
 * Walks from the main menu into the city with key presses, then opens and closes the menu there 40
 * times in each of five states. A snapshot of views, time scale and mouse capture taken before the
 * first round must equal the one after each round. Nothing is reset between rounds, so a small
 * leftover of one shows up in those that follow.
 */
namespace Ostrel.Zelkor.Tests;

/// <summary>The menu over the running city, opened and closed with the player's own key.</summary>
public sealed class MenuTests : IDisposable
{
    private readonly TestWorld test = new();

    public MenuTests()
    {
        World.Equip(GameLayers.Rules);
        World.Add(new KeyValueStore());
        World.DefineScenes();
        World.Scenes.Load(SceneNames.Menu);
        World.Run(0.5f);
        // Enter leaves the main menu and ten seconds bring the city; the check below stops every
        // test here if the way fails.
        Tap(Keys.Enter);
        World.Run(10);
        Tap(Keys.W);
        Assert.True(SceneContext.Instance.GetBean<ICommonGameView>().IsActive());
    }

    private World World => test.World;
    private Input Devices => World.Part<Input>();

    [Fact]
    public void Two_hundred_times_in_every_state_everything_is_as_before()
    {
        var panels = SceneContext.Instance.GetBean<IPanelManager>();
        // One object for both calls, because the slowdown is resumed under the same changer that
        // began it.
        var slowdown = new Slowdown();
        var times = GlobalContext.Instance.GetBean<ITimeScaleManager>();
        (string Name, Action Begin, Action End)[] states =
        [
            ("on foot", SceneContext.Instance.GetBean<IDefaultView>().Open, () => { }),
            ("in a car", SceneContext.Instance.GetBean<ICarView>().Open, () => { }),
            ("on the board", SceneContext.Instance.GetBean<ISkateboardView>().Open, () => { }),
            ("in slow motion", () => times.ReduceTimeScale(slowdown), () => times.Resume(slowdown)),
            ("dying", () => SceneContext.Instance.GetBean<IBlackoutPanelView>().MakeScreenDark(30, "", 0.1f), () => panels.CloseOpenedPopup()),
        ];
        foreach (var (name, begin, end) in states)
        {
            // The state gets a tenth of a second to settle, so that the snapshot does not catch it
            // halfway.
            begin();
            World.Run(0.1f);
            var before = State();
            for (var round = 0; round < 40; round++)
            {
                Tap(Keys.Escape);
                Assert.True((Time.Scale, Devices.IsMouseCaptured) == (0, false), $"{name}, round {round}: the menu did not open.");
                // Waits 0 to 3 extra frames by turns: round 6 waits 2. The menu is thus closed at
                // different moments of its opening.
                for (var frames = round % 4; frames > 0; frames--) World.Frame();
                Tap(Keys.Escape);
                // Tap has already run two frames; with this third one everything must be back.
                World.Frame();
                Assert.True(before == State(), $"{name}, round {round}: {before} became {State()}");
            }
            // Takes back what the state began, such as the slow motion, before the next one
            // starts.
            end();
            World.Run(0.1f);
        }
        // One known kind of message is let through; any other problem from the whole play fails
        // the test.
        Assert.DoesNotContain(test.Problems, problem => !problem.Message.Contains("has a real bean now"));

        (IView? Content, IView? Toolbar, IView? PopUp, float Time, bool IsMouseCaptured) State() => (
            panels.GetCurrentOpenedContentView(), panels.GetCurrentToolbarView(), panels.IsHaveOpenedPopup() ? panels.GetOpenedPopUp() : null, Time.Scale, Devices.IsMouseCaptured);
    }

    public void Dispose() => World.Close();

    private void Tap(Keys key)
    {
        // Press and release each get a frame, so the game sees the key down and then up.
        Devices.Press(key);
        World.Frame();
        Devices.Release(key);
        World.Frame();
    }

    private sealed class Slowdown : ITimeScaleChanger;
}
