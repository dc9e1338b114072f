namespace Ostrel.Zelkor.Content;

/// <summary>Controls that play the game: a finger or the mouse works them, and each action has its key.</summary>
public static partial class Ui
{
    /// <summary>Makes anything on the screen a button of the game. It works by a press and by the key that <see cref="Controls"/> gives it.</summary>
    public static Element Plays(this Element element, InputType type) => element
        .With(new Button { TakesFocus = false })
        .With(new InputButton { Type = type, RaiseOnUp = true, Key = Controls.KeyOf(type) });

    /// <summary>A button that fires and, held by a finger, also turns the view.</summary>
    public static Element Fires(this Element element, InputTouchPad? pad, InputType type = InputType.Shoot) => element
        .With(new Button { TakesFocus = false })
        .With(new InputShootButton { Type = type, TouchPad = pad, Key = Controls.KeyOf(type) });

    /// <summary>An action with its sign and its key. Without a key it is only there for fingers.</summary>
    public static Element ActionTile(string icon, InputType type) => Face(icon, type).Plays(type);

    /// <summary>The whole screen, to look around on. Put it below everything else: where it can be reached, the mouse looks around by itself.</summary>
    public static Element LookPad(out InputTouchPad pad)
    {
        pad = new InputTouchPad { Sensitivity = 1.5f };
        return Element.New("Look", pad);
    }

    /// <summary>Put it over a map: dragging, two fingers, the wheel and the keys for moving roll and zoom it.</summary>
    public static Element MapPad() => Element.New("Map pad",
        new InputTouchPad
        {
            HorizontalType = InputType.HorizontalScrollMap,
            VecrticalType = InputType.VerticalScrollMap,
            activeInStandalone = true,
            Sensitivity = 1.6f,
        },
        new PinchPad { Sensitivity = 0.04f });

    /// <summary>The stick to walk and drive with, for fingers.</summary>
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

    /// <summary>Seen only while fingers play.</summary>
    public static Element ForFingers(this Element element) => element.With(new ForFingers());

    private static Element Face(string icon, InputType type)
    {
        var cap = Controls.CapOf(type);
        var tile = Column(6, Fit.Middle, Icon(icon, 44, Colours.Cream), Controls.KeyOf(type) is Keys.None ? null : Key(cap))
            .Pad(6, 12, 6, 8).Width(84).Height(96).Named(type.ToString());
        return tile.On((pen, place) => pen.Plate(place, tile.Object.Get<Control>() is { IsPressed: true } ? Colours.Raised : Colours.Plate));
    }
}

/// <summary>Hides an on-screen control that keyboard and mouse have made superfluous. It stays what it is.</summary>
internal sealed class ForFingers : Behaviour, IBean
{
    [Inject] private IInputManager inputManager = null!;

    protected override void OnFrame() => Need<Element>().Opacity(inputManager.GetStandaloneInputsStatus() ? 0 : 1);
}
