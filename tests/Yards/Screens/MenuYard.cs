/*
 * Opens the options page on an otherwise empty canvas and works it as a player would, with keys
 * and mouse. Build leaves the page inactive and the constructor opens it, so each test starts with
 * the page open and one frame run. The constructor needs the canvas that Build makes, so Build has
 * to come first.
 */
namespace Ostrel.Zelkor.Yards;

/// <summary>The pages of the menu over nothing: the options, with everything that can be set.</summary>
[Yard("Menu")]
public sealed class MenuYard : Yard
{
    private Canvas canvas = null!;

    private Input Devices => World.Part<Input>();

    protected override void Build(Scene scene)
    {
        canvas = new Canvas();
        scene.AddBeans("Menu", o =>
        {
            o.Add(canvas);
            o.Add(new PanelManager());
            canvas.Add(OptionsPage.Make());
            o.Find<OptionsUIView>(inactive: true)!.Object.IsActive = false;
        });
    }

    public MenuYard()
    {
        canvas.Object.Find<OptionsUIView>(inactive: true)!.Open();
        World.Frame();
    }

    [Fact]
    public void Settings_answer_to_keys_to_the_track_and_to_the_arrows()
    {
        Tap(Keys.E);
        Tap(Keys.E);
        Assert.True(Find("Music").Object.IsActiveInHierarchy);
        Tap(Keys.Right);
        Tap(Keys.Down);
        Tap(Keys.Down);
        Tap(Keys.Right);
        Tap(Keys.Right);
        Tap(Keys.Left);
        // Two steps to the right and one to the left must leave a single step of 0.1.
        Assert.Equal(0.1f, Value("Music"), 0.001f);

        var track = Find("Voices").Object.Find("Track")!.Need<Element>().Pixels;
        // One pixel inside the right end of the track, so the value must come out close to 1.
        Click(new(track.Max.X - 1, (track.Min.Y + track.Max.Y) / 2));
        Assert.InRange(Value("Voices"), 0.95f, 1);
        Click(MiddleOf(Find("Voices").Object.Find("back")!.Need<Element>()));
        // The back arrow takes off about a tenth of what the click on the track has set.
        Assert.InRange(Value("Voices"), 0.85f, 0.91f);

        float Value(string setting) => Find(setting).Need<Slider>().Value;
    }

    [Fact]
    public void It_is_painted_in_few_calls_at_any_size()
    {
        var canvases = World.Part<Canvases>();
        canvases.PaintsUnseen = true;
        foreach (var (width, height) in ((int, int)[])[(640, 360), (1280, 720), (2560, 1080), (1440, 1080)])
        {
            canvases.Resize(width, height);
            Run(0.1f);
            // The lower bound matters too: a page that painted nothing would otherwise pass as
            // cheap.
            Assert.InRange(canvases.Cost.DrawCalls, 1, 20);
        }
    }

    private Element Find(string name) => canvas.Object.Find(name)!.Need<Element>();
    private static Vector2 MiddleOf(Element element) => (element.Pixels.Min + element.Pixels.Max) / 2;

    private void Click(Vector2 at)
    {
        // The pointer has to be in place before the button goes down, since the press counts where
        // the pointer is.
        Devices.MoveMouse(at);
        Tap(Keys.MouseLeft);
    }
}
