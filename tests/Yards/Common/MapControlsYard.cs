/*
 * Shows a drawn island that can be rolled by mouse, keys and fingers, with a height slider and a
 * sideways stick on a panel above it. The controls send on input channels; Play reads the two
 * scroll channels through Last and shifts the map by them. The tests drive the devices and read
 * the same channels with Last, which gives the current value instead of a record of past ones.
 */
using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Yards;

/// <summary>A map to roll and zoom in every way, a slider and a stick that slides.</summary>
[Yard("MapControls")]
public sealed class MapControlsYard : Yard
{
    private readonly Slider slider = new();
    private Canvas canvas = null!;
    private Element map = null!, stick = null!;
    private Vector2 rolled;

    private Input Devices => World.Part<Input>();
    private IInputManager Inputs => SceneContext.Instance.GetBean<IInputManager>();

    protected override void Build(Scene scene)
    {
        scene.AddBeans("Inputs", new InputManager(), Controls.Hands);
        canvas = new Canvas();
        // Ties the slider to its channel in both directions: raising the channel moves the slider,
        // and setting the slider's value sends it on the channel.
        var height = new InputSlider { Sensitivity = 1, slider = slider, inputType = InputType.VerticalHelicopter };
        scene.AddBeans("Controls", o => o.Add(canvas).Add(Layers(
            Element.New("Map").On(Island).Out(out map),
            MapPad(),
            Panel(Column(40, Setting("Height", slider, static value => $"{value:0.0}").With(height), Sliding()).Width(700)).At(0.5f, 0.9f))));
    }

    protected override void Play()
    {
        // Both axes are scaled by the canvas width, so equal values move the map equally far each
        // way; 0.16 is a tenth of the width. The minus makes the map follow the hand, as a drag to
        // the left gives a positive value.
        rolled -= new Vector2(Last(InputType.HorizontalScrollMap), Last(InputType.VerticalScrollMap)) * canvas.Size.X / 1.6f;
        map.Nudge(rolled.X, rolled.Y);
    }

    [Fact]
    public void Drag_keys_wheel_and_fingers_move_the_map()
    {
        Drag(new(-80, 0));
        Assert.True(Last(InputType.HorizontalScrollMap) > 0);
        Devices.Release(Keys.MouseLeft);
        World.Frame();
        Devices.Press(Keys.Left);
        World.Frame();
        Assert.True(Last(InputType.HorizontalScrollMap) < 0);
        Assert.False(Devices.IsMouseCaptured);
        Devices.Release(Keys.Left);

        Devices.TurnWheel(1);
        World.Frame();
        // One notch of the wheel gives -1, which has died away to 0 half a second later.
        Assert.Equal(-1, Last(InputType.MapZoom));
        Run(0.5f);
        Assert.Equal(0, Last(InputType.MapZoom));

        Devices.Touch(1, new(900, 500));
        Devices.Touch(2, new(1000, 500));
        World.Frame();
        // The fingers go from 100 to 110 pixels apart. Spreading them gives a negative zoom, the
        // same sign as the wheel turned by 1.
        Devices.Drag(2, new(1010, 500));
        World.Frame();
        Assert.Equal(-0.4f, Last(InputType.MapZoom), 0.001f);
    }

    [Fact]
    public void A_slider_and_its_channel_follow_each_other_and_the_sliding_stick_has_two_ends()
    {
        Inputs.RaiseInputEvent(InputType.VerticalHelicopter, 0.7f);
        Assert.Equal(0.7f, slider.Value);
        Devices.Touch(1, default);
        World.Frame();
        slider.Value = 0.25f;
        Assert.Equal(0.25f, Last(InputType.VerticalHelicopter));
        Devices.Lift(1);

        var middle = (stick.Pixels.Min + stick.Pixels.Max) / 2;
        Devices.Touch(1, middle);
        World.Frame();
        // 900 pixels are far more than the stick's range, so the value stops at -1. The 40 pixels
        // upwards do not count, since the stick knows only one direction.
        Devices.Drag(1, middle - new Vector2(900, 40));
        World.Frame();
        Assert.Equal(-1, Last(InputType.Lean));
        Devices.Lift(1);
        World.Frame();
        Assert.Equal(0, Last(InputType.Lean));
    }

    /// <summary>Land, blocks of houses and the sea around them.</summary>
    private static void Island(Pen pen, Area place)
    {
        // The sea reaches 4000 units beyond the island on each side, so that there is still
        // something to see when the map is rolled away.
        pen.Plate(new(place.Left - 4000, place.Top - 4000, place.Right + 4000, place.Bottom + 4000), Colours.Sky);
        pen.Plate(place, new(0xA9C98B), 120);
        // Blocks of 120 by 100 at steps of 150 and 130 leave streets 30 wide. The upper bounds
        // keep the last blocks on the land: one that starts before Right - 160 ends before Right -
        // 40.
        for (var x = place.Left + 80; x < place.Right - 160; x += 150)
            for (var y = place.Top + 80; y < place.Bottom - 120; y += 130)
                pen.Plate(new(x, y, x + 120, y + 100), Colours.Cream, 12);
    }

    private Element Sliding()
    {
        var thumb = Draw(60, 60, static (pen, place) => pen.Plate(place, Colours.Cream, 30)).Free();
        // Kept in the field as well as returned, because the test has to find the middle of the
        // stick.
        stick = Element.New("Sliding").Height(70).Add(thumb).On(static (pen, place) => pen.Plate(place, Colours.Cream.Share(0.12f), 35));
        return stick.With(new InputHorizontalJoyStick { Sensitivity = 1, Base = stick, Thumb = thumb, Horizontal = InputType.Lean, MovementRange = 300 });
    }

    private void Drag(Vector2 by)
    {
        Devices.MoveMouse(new(900, 600));
        Devices.Press(Keys.MouseLeft);
        World.Frame();
        // Moves in two halves with a frame after each, so that the control sees movement while the
        // button is down. The button stays pressed; the caller has to release it.
        Devices.MoveMouse(new Vector2(900, 600) + by / 2);
        World.Frame();
        Devices.MoveMouse(new Vector2(900, 600) + by);
        World.Frame();
    }

    private float Last(InputType type)
    {
        var last = 0f;
        Action<float> listener = value => last = value;
        // True as the last argument hands the current value to the listener at once, so it can be
        // taken off again on the next line. The listener is kept in a variable so that both calls
        // get the same delegate. If no value comes, the result is 0.
        Inputs.SubscribeToInputEvent(type, listener, true);
        Inputs.UnsubscribeFromInputEvent(type, listener);
        return last;
    }
}
