/*
 * Puts the look pad, the move stick and the action tiles on one canvas and records what every
 * input channel sends, so that tests can compare keys, mouse and fingers. The constructor
 * subscribes Note to the channels, Note appends each value to a list per channel, and Heard hands
 * a list over and forgets it. Play writes the channels whose last recorded value is not zero on a
 * plate. The tests drive the devices, let frames pass and then read Heard, so a value left unread
 * by one step turns up in the next reading of that channel.
 */
using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Yards;

/// <summary>Everything to play with, and below it what the channels carry.</summary>
[Yard("Controls")]
public sealed class ControlsYard : Yard
{
    /// <summary>
    /// A list is made together with its first value and removed as a whole, so no list here is
    /// empty and Play can take the last value without asking for the length.
    /// </summary>
    private readonly Dictionary<InputType, List<float>> heard = [];
    private readonly Text shown = new("", Letters.Plain, Colours.Cream);
    private Canvas canvas = null!;
    private InputTouchPad pad = null!;
    private IInputManager inputs = null!;

    private Input Devices => World.Part<Input>();

    protected override void Build(Scene scene)
    {
        scene.AddBeans("Inputs", new InputManager(), Controls.Hands);
        canvas = new Canvas();
        scene.AddBeans("Controls", o =>
        {
            o.Add(canvas);
            canvas.Add(Layers(
                LookPad(out pad).Named("Look"),
                Plate(Element.New("Channels", shown)).At(0.5f, 0.1f),
                Row(0, ActionTile("healing", InputType.UseMedKit)).Named("Get on").At(0, 0),
                Row(0, ActionTile("healing", InputType.UseMedKit)).Named("Get off").At(0, 0).Show(false),
                Layers(
                    MoveStick().At(0, 1),
                    Row(12, ActionTile("leap", InputType.Jump), ActionTile("runner", InputType.Sprint), ActionTile("car", InputType.Interact),
                        Plate(Icon("pistol", 60, Colours.Cream)).Fires(pad).Named("Shoot")).At(1, 1)).Pad(48)));
        });
    }

    protected override void Play()
    {
        var busy = heard.Where(channel => channel.Value[^1] != 0).Select(channel => $"{channel.Key} {channel.Value[^1]:0.00}").ToArray();
        shown.Write($"{string.Join("   ", busy)}");
        shown.Element.Show(busy.Length > 0);
    }

    public ControlsYard()
    {
        inputs = SceneContext.Instance.GetBean<IInputManager>();
        // With false as the last argument no starting value is handed over, which is why the first
        // tap in a test reads exactly 1 and 0.
        foreach (var type in Enum.GetValues<InputType>())
            if (type is not InputType.None) inputs.SubscribeToInputEvent(type, value => Note(type, value), false);
        World.Frame();
    }

    [Fact]
    public void A_key_does_what_its_button_does_and_only_while_that_can_be_used()
    {
        Tap(Keys.Space);
        Assert.Equal([1, 0], Heard(InputType.Jump));
        // Neither the tap on the disabled button nor the later one on the hidden button may leave
        // a value; the single check for emptiness covers both, because the list was emptied by the
        // reading before.
        Find("Jump").Need<Button>().IsInteractable = false;
        Tap(Keys.Space);
        Find("Jump").Need<Button>().IsInteractable = true;
        Find("Jump").Show(false);
        Tap(Keys.Space);
        Assert.Empty(Heard(InputType.Jump));

        // A held button is released when it disappears or a page covers it.
        Hold(Keys.LeftShift);
        // The key stays down here; hiding the button is what sends the 0.
        Find("Sprint").Show(false);
        Assert.Equal([1, 0], Heard(InputType.Sprint));
        Hold(Keys.F);
        Hold(Keys.D);
        // F and D are both down when the page covers their controls, and each channel gets its 0
        // from that. The tap on F under the page adds nothing, so the list still holds one press
        // and one release.
        var page = canvas.Add(Element.New("Page").Block());
        World.Frame();
        Tap(Keys.F);
        Assert.Equal([1, 0], Heard(InputType.Interact));
        Assert.Equal([1, 0], Heard(InputType.HorizontalMove));
        page.Object.Destroy();
    }

    [Fact]
    public void A_key_does_not_press_what_it_has_just_opened()
    {
        Element on = Find("Get on"), off = Find("Get off");
        inputs.SubscribeToInputEvent(InputType.UseMedKit, value =>
        {
            if (value != 1) return;
            // This line must come first, since it reads whether "Get on" is active before the next
            // line changes that. If one press also reached the tile just shown, the swap would run
            // twice and undo itself.
            off.Show(on.Object.IsActive);
            on.Show(!on.Object.IsActive);
        }, false);
        Tap(Keys.Digit5);
        Assert.Equal((false, true), (on.Object.IsActive, off.Object.IsActive));
        Tap(Keys.Digit5);
        Assert.Equal((true, false), (on.Object.IsActive, off.Object.IsActive));
    }

    [Fact]
    public void The_mouse_looks_around_while_nothing_is_in_the_way()
    {
        World.Frame();
        Assert.True(Devices.IsMouseCaptured);
        Devices.Look(new(20, 5));
        // The first frame delivers the movement and the second, with no new movement, the 0.
        // Looking to the right gives a negative value.
        World.Frame();
        World.Frame();
        Assert.True(Heard(InputType.Horizontal) is [< 0, 0]);
        Tap(Keys.MouseLeft);
        Assert.Equal([1, 0], Heard(InputType.Shoot));

        var dialog = canvas.Add(Layers(Panel(Button("Yes", "Enter")).At(0.5f, 0.5f)));
        World.Frame();
        Assert.False(Devices.IsMouseCaptured);
        Devices.Look(new(20, 5));
        World.Frame();
        Assert.Empty(Heard(InputType.Horizontal));
        dialog.Show(false);
        World.Frame();
        Assert.True(Devices.IsMouseCaptured);
        Hold(Keys.LeftAlt);
        Assert.False(Devices.IsMouseCaptured);
    }

    /// <summary>
    /// With a range of 100, a pull of 200 is cut to 1, and 60 and 80 give 0.6 and 0.8. A pull of
    /// 100 both ways is about 141.4 long, so it is shortened to length 1, which leaves 0.70711 on
    /// each axis.
    /// </summary>
    [Theory]
    [InlineData(200, 0, 1, 0)]
    [InlineData(60, 80, 0.6f, 0.8f)]
    [InlineData(100, 100, 0.70711f, 0.70711f)]
    public void The_stick_goes_as_far_as_it_is_pulled(float right, float up, float x, float y)
    {
        var stick = Find("Stick");
        stick.Need<InputJoyStick>().MovementRange = 100;
        // The first touch brings it.
        Devices.Touch(1, default);
        World.Frame();
        Devices.Lift(1);
        World.Frame();
        Devices.Touch(1, MiddleOf(stick));
        World.Frame();
        // The pull is given in canvas units, like the range, and the scale factor turns it into
        // the pixels that the devices work in.
        Devices.Drag(1, MiddleOf(stick) + new Vector2(right, up) * canvas.ScaleFactor);
        World.Frame();
        Assert.Equal(x, Heard(InputType.HorizontalMove)[^1], 0.001f);
        // A pull with no upward part may send nothing on this channel, so an empty list counts as
        // 0.
        Assert.Equal(y, Heard(InputType.VerticalMove).LastOrDefault(), 0.001f);
        Devices.Lift(1);
        World.Frame();
        Assert.Equal([0], Heard(InputType.HorizontalMove));
    }

    [Fact]
    public void With_the_free_key_held_the_mouse_works_the_touch_controls()
    {
        Tap(Keys.W);
        Hold(Keys.LeftAlt);
        World.Frame();
        Devices.MoveMouse(MiddleOf(Find("Stick")) + new Vector2(40, 0));
        Devices.Press(Keys.MouseLeft);
        World.Frame();
        Assert.True(Heard(InputType.HorizontalMove) is [> 0]);
        // The mouse button is still down; letting go of the free key alone brings the stick back
        // to 0.
        Devices.Release(Keys.LeftAlt);
        World.Frame();
        Assert.Equal([0], Heard(InputType.HorizontalMove));
    }

    [Fact]
    public void The_finger_that_fires_turns_the_view()
    {
        var middle = MiddleOf(Find("Shoot"));
        Devices.Touch(1, middle);
        World.Frame();
        Assert.Equal([1], Heard(InputType.Shoot));
        Devices.Drag(1, middle + new Vector2(200, 0));
        Devices.Touch(2, new(700, 700));
        World.Frame();
        Assert.True(Heard(InputType.Horizontal) is [< 0]);
        // The second finger moves 400 pixels, yet the channel goes to 0: the finger on the trigger
        // still holds the view, and it has not moved in this frame.
        Devices.Drag(2, new(300, 700));
        World.Frame();
        Assert.Equal([0], Heard(InputType.Horizontal));
        Devices.Lift(1);
        World.Frame();
        Assert.Equal([0], Heard(InputType.Shoot));
    }

    private Element Find(string name) => canvas.Object.Find(name)!.Need<Element>();

    private static Vector2 MiddleOf(Element element) => (element.Pixels.Min + element.Pixels.Max) / 2;

    private void Hold(Keys key)
    {
        Devices.Press(key);
        World.Frame();
    }

    /// <summary>The values that have come since the last call.</summary>
    private float[] Heard(InputType type)
    {
        // Removing the list while reading it makes each call start afresh, so a second reading
        // without new input gives an empty array. It also takes the channel off the plate until
        // its next value.
        if (!heard.Remove(type, out var values)) return [];
        return [.. values];
    }

    private void Note(InputType type, float value)
    {
        if (!heard.TryGetValue(type, out var values)) heard[type] = values = [];
        values.Add(value);
    }
}
