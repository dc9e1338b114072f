namespace Ostrel.Zelkor.Content;

/// <summary>Controls for playing. They work with fingers, with the mouse and by keys.</summary>
public static partial class Ui
{
    /// <summary>Makes anything on the screen a button of the game. It works by a press and by the key that <see cref="Controls"/> gives it.</summary>
    public static Element Plays(this Element element, InputType type) => element
        .With(new Button { TakesFocus = false })
        .With(new InputButton { Type = type, RaiseOnUp = true, Key = Controls.KeyOf(type) });

    /// <summary>A button that fires. While a finger holds it, it also turns the view.</summary>
    public static Element Fires(this Element element, InputTouchPad? pad, InputType type = InputType.Shoot) => element
        .With(new Button { TakesFocus = false })
        .With(new InputShootButton { Type = type, TouchPad = pad, Key = Controls.KeyOf(type) });

    /// <summary>A button for an action, with its sign and its key. If the action has no key, only players who use their fingers see it.</summary>
    public static Element ActionTile(string icon, InputType type) => Face(icon, type).Plays(type);

    /// <summary>
    /// A layer over the whole screen for looking around. Put it below everything else. It is only needed for fingers and for a visible mouse pointer.
    /// </summary>
    public static Element LookPad(out InputTouchPad pad)
    {
        pad = new InputTouchPad { Sensitivity = 1.5f };
        return Element.New("Look", pad);
    }

    /// <summary>Lets the player move and zoom the map below it, by dragging, with two fingers, with the wheel and with the keys for moving.</summary>
    public static Element MapPad() => Element.New("Map pad",
        new InputTouchPad
        {
            HorizontalType = InputType.HorizontalScrollMap,
            VecrticalType = InputType.VerticalScrollMap,
            activeInStandalone = true,
            Sensitivity = 1.6f,
        },
        new PinchPad { Sensitivity = 0.04f });

    /// <summary>A stick for walking and driving with a finger.</summary>
    public static Element MoveStick(float size = 260)
    {
        var thumb = Draw(size * 0.4f, size * 0.4f, static (pen, place) => pen.Plate(place, Colours.Cream.Share(0.85f), place.Width / 2)).Free();
        var stick = Element.New("Stick").Width(size).Height(size).Add(thumb).On(static (pen, place) =>
        {
            pen.Plate(place, Colours.Plate, place.Width / 2);
            pen.Outline(place, Colours.Cream.Share(0.3f), 3, place.Width / 2);
        });
        return stick.With(new InputJoyStick { Sensitivity = 1, Base = stick, Thumb = thumb, MovementRange = size * 0.4f }).ForFingers();
    }

    /// <summary>Shows an element only while the player uses his fingers.</summary>
    public static Element ForFingers(this Element element) => element.With(new ForFingers());

    private static Element Face(string icon, InputType type)
    {
        var cap = Controls.CapOf(type);
        var tile = Column(6, Fit.Middle, Icon(icon, 44, Colours.Cream), Controls.KeyOf(type) is Keys.None ? null : Key(cap))
            .Pad(6, 12, 6, 8).Width(84).Height(96).Named(type.ToString());
        return tile.On((pen, place) => pen.Plate(place, tile.Object.Get<Control>() is { IsPressed: true } ? Colours.Raised : Colours.Plate));
    }
}

/// <summary>Hides a control while the player uses keyboard or mouse. Its key still works.</summary>
internal sealed class ForFingers : Behaviour, IBean
{
    [Inject] private IInputManager inputManager = null!;

    protected override void OnFrame() => Need<Element>().Opacity(inputManager.GetStandaloneInputsStatus() ? 0 : 1);
}
