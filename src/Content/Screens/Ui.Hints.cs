namespace Ostrel.Zelkor.Content;

/// <summary>Hints for keys. Each of them is also a button, for players who use their fingers.</summary>
public static partial class Ui
{
    /// <summary>A row of hints on a plate that is just long enough for them.</summary>
    public static Element KeyPlate(params ReadOnlySpan<Element?> hints) => Row(0, hints).Pad(18, 14).Height(60).On(static (pen, place) =>
    {
        if (place.Width > 60) pen.Sign(place, Colours.Plate);
    }).Named("Keys").At(0.5f, 1).With(new BetweenCorners());

    /// <summary>A large hint for something that the player can do here and now.</summary>
    public static Element Offer(string action, InputType type) =>
        Row(12, Key(Controls.CapOf(type), Cap.Loud), Text(action, Letters.Label, Colours.Cream)).Pad(16, 0).Named(action).Plays(type);

    /// <summary>Makes a hint a button that also works by its key, if it has one.</summary>
    public static Button Press(string? key, Action pressed)
    {
        var button = new Button { Key = key, TakesFocus = false };
        button.Clicked += pressed;
        return button;
    }

    /// <summary>A reminder. It stays away once the key has been used a few times.</summary>
    public static Element Reminder(string action, InputType type) =>
        Reminder(action, type, new InputButton { Type = type, RaiseOnUp = true, Key = Controls.KeyOf(type) });

    public static Element Reminder(string action, InputType type, InputButton button) => Reminder(button, KeyWord(action, type));

    /// <summary>A reminder with several words. Another component shows the right one.</summary>
    public static Element Reminder(InputButton button, params ReadOnlySpan<Element?> words) =>
        // Only the hint is hidden, not its button. Otherwise the key would stop working.
        Row(0, Row(0, words).Out(out var hint)).Pad(1, 0).Height(32).Named(button.Type.ToString())
            .With(new Button { TakesFocus = false }).With(button).With(new Learnt { Hint = hint, IsUsed = () => button.IsKeyDown });

    public static Element KeyWord(string action, InputType type) => Row(12, Key(Controls.CapOf(type)), Note(action)).Pad(16, 0).Named(action);

    /// <summary>A reminder of several keys for directions.</summary>
    public static Element Reminder(string action, params Keys[] keys) => Reminder(action, Caps(keys), keys);

    /// <summary>A reminder of keys that are used together or held.</summary>
    /// <param name="signs">Whoever uses one of these keys knows the action.</param>
    public static Element Reminder(string action, Element caps, params Keys[] signs) =>
        Row(0, Hint(caps, action).Pad(16, 0).Out(out var hint)).Named(action).With(new Learnt { Hint = hint, IsUsed = () => IsAnyHeld(signs) });

    /// <summary>Hides an element while a dialog or a dark screen lies over the game.</summary>
    /// <param name="belongsToHud">Whether it is also hidden together with the rest of the HUD.</param>
    public static Element UnlessCovered(this Element element, bool belongsToHud = false) => element.With(new UnlessCovered { BelongsToHud = belongsToHud });

    private static bool IsAnyHeld(Keys[] keys)
    {
        if (World.Current.PartIfPresent<Input>() is not { } devices) return false;
        foreach (var key in keys)
            if (devices.IsHeld(key)) return true;
        return false;
    }
}

/// <summary>
/// Hides the hint of a key that the player knows, until he seems to have forgotten it. Players who use their fingers see no hints at all.
/// </summary>
internal sealed class Learnt : Behaviour, IBean
{
    private const int Lessons = 5;
    private const float Forgotten = 30, Fade = 0.25f;

    internal required Element Hint;
    internal required Func<bool> IsUsed;

    [Inject] private IInputManager inputManager = null!;

    private int uses;
    private float lastUse = float.NegativeInfinity, seen = 1, width;
    private bool wasDown;

    /// <summary>Whether the row has room for this hint.</summary>
    public bool HasRoom { get; private set; } = true;

    /// <summary>Whether the key does something at the moment, and the player still needs the hint.</summary>
    public bool IsDue => Object.IsActiveInHierarchy && IsUnknown;

    private bool IsUnknown => seen > 0 && inputManager.GetStandaloneInputsStatus();

    /// <summary>Shows or hides the hint, depending on the room in the row. Returns by how much the length of the row changes.</summary>
    public float MakeRoom(bool has)
    {
        if (!has) width = Hint.Size.X;
        HasRoom = has;
        Hint.Show(has && IsUnknown);
        return has ? Hint.Size.X : -width;
    }

    public bool FitsInto(float room) => width <= room;

    protected override void OnFrame()
    {
        var isDown = IsUsed();
        if (isDown && !wasDown) (uses, lastUse) = (uses + 1, Time.UnscaledNow);
        wasDown = isDown;
        var isKnown = uses >= Lessons && Time.UnscaledNow - lastUse < Forgotten;
        seen = Maths.MoveTowards(seen, isKnown ? 0 : 1, Time.UnscaledDelta / Fade);
        Hint.Opacity(seen).Show(HasRoom && IsUnknown);
    }
}

/// <summary>
/// Puts the row of keys between the lower corners of the screen: in the middle if it fits there. In a narrow window the last hints are hidden until the
/// player knows the first ones.
/// </summary>
internal sealed class BetweenCorners : Behaviour, IBean
{
    /// <summary>How far the panels in the lower corners reach into the screen, in units.</summary>
    internal const float
        Map = 352, // on the left, where the map is
        Held = 570; // on the right, at least

    private const float Gap = 12;

    [Inject] private HudScreen.HandsFull hud = null!;

    private List<Learnt> reminders = [];

    protected override void OnStart() => reminders = Object.FindAll<Learnt>(inactive: true);

    protected override void OnLateFrame()
    {
        var element = Need<Element>();
        var across = Object.Parent!.Need<Element>().Size.X - 2 * Space.Edge;
        var (panel, panelHeight) = hud.Lowest is { Size: var size } ? (size.X + Gap, size.Y + Gap) : default;
        var held = MathF.Max(Held, panel);
        var room = Choose(across - Map - held - element.Size.X);
        // If even the hints that must be seen are too long, they stand above the panel.
        element.Nudge(0, room + held < panel ? panelHeight : 0);
        var free = across - element.Size.X;
        element.At(Math.Clamp(free / 2, Map, MathF.Max(Map, free - held)) / free, 1);
    }

    /// <param name="room">The free room in units. It is negative if the row is too long.</param>
    /// <returns>The room that is left.</returns>
    private float Choose(float room)
    {
        for (var i = reminders.Count - 1; i >= 0 && room < 0; i--)
            if (reminders[i] is { IsDue: true, HasRoom: true } last) room -= last.MakeRoom(false);
        foreach (var next in reminders)
        {
            if (!next.IsDue || next.HasRoom) continue;
            if (!next.FitsInto(room)) break;
            room -= next.MakeRoom(true);
            // It has got longer since it was hidden.
            if (room < 0) room -= next.MakeRoom(false);
        }
        return room;
    }
}

internal sealed class UnlessCovered : Behaviour, IBean
{
    internal bool BelongsToHud;

    [Inject] private IPanelManager panelManager = null!;

    protected override void OnFrame() =>
        Need<Element>()
        .Opacity(panelManager.IsHaveOpenedPopup() || BelongsToHud && (panelManager.IsUIHidden() || panelManager.GetCurrentToolbarView() is null) ? 0 : 1);
}
