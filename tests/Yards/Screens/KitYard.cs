/*
 * Lays out the parts that screens are made of on four pages, as a showcase to look at and as a
 * subject for tests. Build creates all pages at once and the shared Selection decides which one is
 * shown. Controls write what happened into one list, which the tests read and empty through Heard
 * after clicking by name or tapping keys. Play keeps the moving parts going: the shine, the
 * sparks, the health bar and the endless reel.
 */
using SkiaSharp;
using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Yards;

/// <summary>Everything that screens are made of, page by page: turn them with Q and E.</summary>
[Yard("Kit")]
public sealed class KitYard : Yard
{
    /// <summary>
    /// The stroke is centred on its outline, so the ring covers 4 to 60 of the 64 pixels and its
    /// corners end 22 pixels in. That lies within the Border of 24 that the frame on the last page
    /// uses; a rounder corner would need a wider border.
    /// </summary>
    private static readonly Picture seal = Picture.Draw(64, 64, static canvas =>
    {
        using var paint = new SKPaint { Color = new(0xFF74CDF7), IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 8 };
        canvas.DrawRoundRect(8, 8, 48, 48, 14, 14, paint);
    });

    private static readonly Picture sunset = Picture.Draw(256, 256, static canvas =>
    {
        using var paint = new SKPaint { IsAntialias = true, Shader = SKShader.CreateLinearGradient(new(0, 0), new(0, 256), [new(0xFF4A3A66), new(0xFFC4645A), new(0xFFFFC83D)], SKShaderTileMode.Clamp) };
        canvas.DrawPaint(paint);
        // A shader takes the place of the paint's colour, so it has to go before the plain shapes
        // are drawn.
        paint.Shader = null;
        paint.Color = new(0xFFFFF6E6);
        canvas.DrawCircle(128, 170, 42, paint);
        paint.Color = new(0xFF151A2D);
        // The sun reaches down to 170 + 42 = 212 and the ground starts at 200, so drawing the
        // ground last hides the lowest 12 pixels.
        canvas.DrawRect(0, 200, 256, 56, paint);
    });

    /// <summary>
    /// What the controls reported since the last call of Heard, in order.
    /// </summary>
    private readonly List<string> heard = [];
    private readonly Selection pages = new();
    private readonly ScrollArea carousel = new() { IsHorizontal = true, Snaps = true }, reel = new() { Snaps = true, IsLooped = true };
    private readonly Image shining = new() { Picture = sunset, Corner = 20 };
    private readonly Sparks sparks = new(Icons.Find("star"), Colours.Sun, Colours.Cream, Colours.Coral);
    /// <summary>
    /// Assigned by Reading while Build makes the pages, so Play can rely on it afterwards.
    /// </summary>
    private Bar health = null!;
    private Canvas canvas = null!;
    private float next;

    private Canvases Canvases => World.Part<Canvases>();

    protected override void Build(Scene scene)
    {
        canvas = new Canvas();
        scene.Add("Canvas", o => o.Add(canvas));
        // The order must match the names of the tabs below, because Turn uses the chosen tab as an
        // index into this array.
        Element[] all = [Pressing(), Reading(), Rolling(), Looking()];
        canvas.Add(Layers(
            Element.New("Ground").Block().On(static (pen, place) => pen.Gradient(place, Colours.Ink, Colours.Raised)),
            Page("Kit", Tabs(pages, "Press", "Read", "Roll", "Look"), Layers(all), Hint("Up+Down", "Move"), Hint("Enter", "Choose"), Hint("Q+E", "Turn the page"))));
        pages.Changed += Turn;
        // Called by hand for the first page, since Changed has nothing to report yet and all four
        // pages would lie on top of each other.
        Turn(0);

        void Turn(int page)
        {
            for (var i = 0; i < all.Length; i++) all[i].Show(i == page);
        }
    }

    protected override void Play()
    {
        // The band runs from -0.3 to 1.3 in 3.2 seconds and starts again, so it enters and leaves
        // beyond the edges of the picture instead of popping up inside it.
        shining.Shine = (Time.Now / 2 % 1.6f - 0.3f, 0.16f, 0.7f);
        // Everything below happens at most once in two seconds, and on the first call, as next
        // starts at 0.
        if (Time.Now < next) return;
        next = Time.Now + 2;
        sparks.Emit(14);
        // Goes 0.7, 0.45, 0.2 and back to 1, then 0.75, 0.5, 0.25 and 1 again, so it shows both
        // losing and refilling and does not drop below zero.
        health.Share = health.Share > 0.3f ? health.Share - 0.25f : 1;
        // Pushes the reel again when it has come to rest, so a turn in progress is not disturbed.
        if (reel.Velocity == 0) reel.Velocity = 2600;
    }

    private Element Pressing()
    {
        var first = Button("Main button", "Enter", () => heard.Add("main"));
        first.Need<Button>().IsFirst = true;
        var page = Row(64, Fit.Start,
            Column(16, first, Button("Its own key", "F", () => heard.Add("key")), Button("Sell it", "Hold H", () => heard.Add("held")), Button("Not now", "N", () => heard.Add("never")).Out(out Button never)).Width(420),
            Choices(4, Choice("quest", "Quests", () => heard.Add("quests"), "3 open"), Choice("map", "Map", () => heard.Add("map")), Check("Subtitles", true, on => heard.Add($"subtitles {on}")),
                Choose("Quality", Chosen(new() { Options = ["Low", "Middle", "High", "Ultra"], Chosen = 1 }))).Width(480),
            Column(16, Input("Ana", name => heard.Add(name)).Named("Name"),
                Choices(4, Setting("Music", Set(new Slider { Value = 0.4f, Stride = 0.1f }), static value => $"{MathF.Round(value * 100)} %"), Switch("Movement", Set(new Slider { Step = 1, Value = 1 })))).Width(620));
        // Its action still writes "never", so a tap or click that got through to the disabled
        // button would be heard in the test.
        never.IsInteractable = false;
        return page;

        DropDown Chosen(DropDown dropDown)
        {
            // Here and in Set the handler is attached after the initial values are in place, so
            // these are not heard. Returning the control lets it be used inside the layout
            // expression.
            dropDown.Changed += option => heard.Add(dropDown.Options[option]);
            return dropDown;
        }

        Slider Set(Slider slider)
        {
            // Heard as a whole percentage, which hides the small errors of float steps: 0.4 and a
            // stride of 0.1 give "50".
            slider.Changed += value => heard.Add($"{MathF.Round(value * 100)}");
            return slider;
        }
    }

    private Element Reading() => Column(32,
        Row(16, Key("E"), Key("E", Cap.Loud), Key("Space"), Key("Click"), Hint("Up+Down", "Hint"), Prompt("F", "Prompt"), Badge("−30 %", Colours.Sky), Badge("New", Colours.Cream), Cash("12,400"), Gems("35")),
        Row(24, Bar(0.7f, Colours.Coral, 16).Out(out health).Width(240), Bar(0.4f, Colours.Sky).Width(240), Bar(0.55f, Colours.Cream, mark: 0.7f).Width(240)),
        Row(24, Plate(Text("Left"), Ends.Left), Plate(Text("Both"), Ends.Both), Plate(Text("Right"), Ends.Right), Plate(Text("None"))),
        Text("Soft <color=#FFC83D>gold</color>, <color=#FF6F52>coral</color> and cream. Встреть Анну в старой гавани. 在旧港口与安娜见面。古い港でアナに会う。"),
        Row(48, Text("Start", Letters.Label, Colours.Cream).Width(260).On(Colours.Track), Text("Middle", Letters.Label, Colours.Cream, Fit.Middle).Width(260).On(Colours.Track), Text("End", Letters.Label, Colours.Cream, Fit.End).Width(260).On(Colours.Track)),
        Text("Poster 104", Letters.Poster, Colours.Cream), Row(32, Heading("Heading"), Text("Speech, as people say it", Letters.Speech, Colours.Cream), Text("Label", Letters.Label, Colours.Cream), Text("Text"), Note("Note")));

    private Element Rolling()
    {
        var cards = Row(20, [.. Enumerable.Range(1, 12).Select(Card)]);
        // Five tiles of 110 with gaps of 10 make 590, more than the 440 of the reel, so there is
        // something to roll. The "7" is written as text, the other names are icons.
        var numbers = Column(10, [.. "7 star bolt pearl heart".Split(' ').Select(name => (name == "7" ? Text("7", Letters.Title, Colours.Coral, Fit.Middle) : Icon(name, 80, Colours.Sun)).Pad(10).Width(130).Height(110).On(Colours.Raised))]);
        return Row(64, Fit.Start,
            Scroll(Column(4, [.. Enumerable.Range(1, 30).Select(i => Choice("star", $"Line {i}", () => heard.Add($"line {i}")))])).Named("List").Width(360).Height(560),
            Column(24, Note("Rests on a card"), Element.New("Carousel", carousel).Height(180).Add(cards), Note("Is pulled sideways"), Scroll(Row(12, [.. Enumerable.Range(1, 24).Select(Card)]), across: true).Height(180)).Grow(),
            Column(24, Note("Has no end"), Element.New("Reel", reel).Width(130).Height(440).Add(numbers)));

        // The page has two rows of these, so the names Card 1 to Card 12 occur twice and do not
        // identify one card in a search.
        static Element Card(int i) => Text($"{i}", Letters.Title, Colours.Cream, Fit.Middle).Pad(0, 40).Width(180).Height(170).On(Colours.Raised, Space.PanelCorner).Named($"Card {i}");
    }

    private Element Looking()
    {
        var page = Column(32,
            Row(24,
                Draw(110, 110, static (pen, place) =>
                {
                    pen.Arc(place, Colours.Track, 0, 1, 12);
                    pen.Arc(place, Colours.Coral, 0.1f, 0.6f, 12);
                }),
                Draw(110, 110, static (pen, place) => pen.Arc(place, Colours.Sun, 0, 0.3f)),
                Draw(150, 110, static (pen, place) =>
                {
                    pen.Shadow(place.Inset(14), Colours.Ink);
                    pen.Plate(place.Inset(14), Colours.Raised);
                    pen.Facet(place.Inset(14), Colours.Cream.Share(0.1f));
                }),
                Draw(150, 110, static (pen, place) => pen.Glow(place.Middle, 70, Colours.Sun)),
                Draw(150, 110, static (pen, place) => pen.Line(new(place.Left + 10, place.Bottom - 10), new(place.Right - 10, place.Top + 10), Colours.Sky, 6)),
                Element.New("Frame", new Image { Picture = seal, Border = 24 }).Width(260).Height(90)),
            Row(24, Show("Whole", new Image { Picture = sunset }), Show("Across", new Image { Picture = sunset, Filling = Filling.Across, Filled = 0.6f }), Show("Up", new Image { Picture = sunset, Filling = Filling.Up, Filled = 0.4f }),
                Show("Round", new Image { Picture = sunset, Filling = Filling.Round, Filled = 0.7f, Corner = 75 }), Show("Turned", new Image { Picture = sunset, Turned = 20, Corner = 10 }), Show("Tinted", new Image { Picture = sunset, Tint = Colours.Sky }), Show("Shining", shining)),
            Row(120, Button("Turned button", "T", () => heard.Add("turned")).Width(320).Out(out var turned), Element.New("Sparks", sparks).Width(10).Height(10), Text("Half seen", Letters.Heading, Colours.Cream).Opacity(0.5f)));
        // The whole button is turned by 12 degrees, so its box on the screen is larger than
        // itself; the click test depends on that difference.
        turned.Transform.LocalRotation = Maths.Euler(0, 0, 12);
        return page;

        static Element Show(string name, Image image) => Element.New(name, image).Width(150).Height(150);
    }

    [Fact]
    public void Every_control_answers_to_hands_and_keys()
    {
        Click("Main button");
        Tap(Keys.F);
        Tap(Keys.N);
        Click("Not now");
        Click("Subtitles");
        Click("Quality");
        Click("High");
        // N and the click on "Not now" leave no entry. "High" can be clicked because the click on
        // "Quality" has opened the list.
        Assert.Equal("main, key, subtitles False, High", Heard());
        // A tap is too short for a button that wants its key held, so nothing may be heard until
        // the key has been down for a second.
        Tap(Keys.H);
        Assert.Equal("", Heard());
        Hold(Keys.H, 1);
        Assert.Equal("held", Heard());

        Click("Name");
        World.Part<Input>().Type("!");
        Tap(Keys.Enter);
        Assert.Equal("Ana!", Heard());
        Click("Movement");
        Tap(Keys.Left);
        Tap(Keys.Up);
        Tap(Keys.Right);
        // The click turns Movement from 1 to 0. Left changes nothing there, so it stays silent; Up
        // goes to Music, and Right raises that from 40 to 50.
        Assert.Equal("0, 50", Heard());

        Tap(Keys.Escape); // nothing to close
        pages.Chosen = 2;
        // The new page gets a frame to be laid out before a place on it is clicked.
        World.Frame();
        Click("Line 3");
        Assert.Equal("line 3", Heard());
        pages.Chosen = 3;
        World.Frame();
        // A corner of the turned button, and one that only its box has.
        var (min, max) = Find("Turned button").Pixels;
        Click(Find("Turned button").ToPixel(new(310, 55)));
        Assert.Equal("turned", Heard());
        // Three pixels inside the corner of the upright box but outside the turned shape, so a
        // control that tested its box alone would report "turned" here.
        Click(new Vector2(max.X - 3, min.Y + 3));
        Assert.Equal("", Heard());
    }

    [Fact]
    public void Every_page_is_painted_in_few_calls_at_any_size()
    {
        Canvases.PaintsUnseen = true;
        for (var page = 0; page < 4; page++)
            foreach (var (width, height) in ((int, int)[])[(640, 360), (1280, 720), (2560, 1080), (1440, 1080)])
            {
                pages.Chosen = page;
                Canvases.Resize(width, height);
                Play();
                Run(0.1f);
                Assert.InRange(Canvases.Cost.DrawCalls, 1, 20);
            }
        // Sixteen rounds of 0.1 seconds stay below the two seconds that Play waits, so there has
        // been one burst of 14. Longer runs or more sizes would change this number.
        Assert.Equal(14, sparks.Count);
        // With the game's clock stopped the sparks must still burn out, so their age cannot depend
        // on it.
        World.Clock.Scale = 0;
        Run(2);
        Assert.Equal(0, sparks.Count);
    }

    private Element Find(string name) => canvas.Object.Find(name)!.Need<Element>();

    private string Heard()
    {
        var all = string.Join(", ", heard);
        heard.Clear();
        return all;
    }

    private void Click(string name)
    {
        // Aims at the middle of the element as it lies on the screen, so its page has to be shown
        // and laid out first.
        var (min, max) = Find(name).Pixels;
        Click((min + max) / 2);
    }

    private void Click(Vector2 at)
    {
        World.Part<Input>().MoveMouse(at);
        Tap(Keys.MouseLeft);
    }

    private void Hold(Keys key, float seconds)
    {
        World.Part<Input>().Press(key);
        Run(seconds);
        World.Part<Input>().Release(key);
        // One more frame lets the release be noticed before the next key goes down.
        World.Frame();
    }
}
