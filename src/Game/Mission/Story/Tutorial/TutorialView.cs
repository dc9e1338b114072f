/*
 * Draws a tutorial hint: a pointer, an optional frame around a target, and a text with an arrow.
 * SetPointerArea picks a pointer by type and restarts its clock; each late frame then works out
 * visibility, opacity and position anew, so the target may move while the hint is up. PostResolved
 * hides the overlay until Open shows it, and the work per frame rests while it is hidden. Clicks
 * on the two skip buttons go straight to the tutorial manager.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Lies over everything else and points at the thing that the lesson explains.</summary>
public interface ITutorialView : IView
{
    void ToggleDescription(bool state);
    void TogglePointer(bool state);

    /// <exception cref="KeyNotFoundException">There is no such pointer.</exception>
    void SetPointerArea(Canvas targetCanvas, Element target, TutorialPointerType type);
    void SetAreaDescription(string text);
    void ToggleSkipTutorialButton(bool state);
    void ToggleGameTutorialSkipButton(bool state);
}

[PostResolveDependency]
public sealed class TutorialView : Behaviour, ITutorialView, IBean, IPostResolved
{
    private const float Fade = 0.5f;

    /// <summary>
    /// The search by type takes the first match, so a later entry of the same type is never picked.
    /// </summary>
    internal Pointer[] pointers = [];

    /// <summary>The whole view.</summary>
    internal Element overlay = null!;
    internal Element descriptionPanel = null!, descriptionArrow = null!, waysOut = null!;
    internal Text descriptionText = null!;
    internal Button skipTutorialButton = null!, gameTutorialSkipButton = null!;

    [Inject] private ITutorialManager tutorialManager = null!;

    private Pointer? currentPointer;
    /// <summary>
    /// May die while the hint is still up; the frame then keeps its last size and place.
    /// </summary>
    private Element? lastTarget;
    private bool isPointing;
    private float shownFor;

    public void PostResolved()
    {
        skipTutorialButton.Clicked += tutorialManager.SkipTutorial;
        gameTutorialSkipButton.Clicked += tutorialManager.SkipGameTutorial;
        foreach (var pointer in pointers) pointer.PointerPanel.Show(false);
        skipTutorialButton.Element.Show(false);
        gameTutorialSkipButton.Element.Show(false);
        overlay.Show(false);
    }

    public void Open() => overlay.Show();

    public void Close()
    {
        if (this.IsAlive) overlay.Show(false);
    }

    public void ToggleDescription(bool state)
    {
        descriptionPanel.Show(state);
        descriptionArrow.Show(state);
    }

    /// <summary>
    /// Without a current pointer the argument is not evaluated either, so isPointing keeps its
    /// value. The flag is stored because OnLateFrame sets the panel's visibility again from it.
    /// </summary>
    public void TogglePointer(bool state) => currentPointer?.PointerPanel.Show(isPointing = state);

    public void SetPointerArea(Canvas targetCanvas, Element target, TutorialPointerType type)
    {
        // Hides the old panel while currentPointer still leads to it. If the type is unknown, the
        // old pointer stays current but hidden.
        TogglePointer(false);
        shownFor = 0;
        currentPointer = Array.Find(pointers, pointer => pointer.PointerType == type)
            ?? throw new KeyNotFoundException($"Not found tutorial pointer for type '{type}'.");
        TogglePointer(true);
        lastTarget = target;
    }

    public void SetAreaDescription(string text) => descriptionText.Value = text;
    public void ToggleSkipTutorialButton(bool state) => skipTutorialButton.Element.Show(state);
    public void ToggleGameTutorialSkipButton(bool state) => gameTutorialSkipButton.Element.Show(state);

    public void OnFocus() { }
    public void OnFocusLost() { }
    public void ResetInputCallers() { }
    public IUIController? GetCurrentController() => null;
    public ViewType GetViewType() => ViewType.PopUp;
    public bool IsOverlapFocus() => true;
    public bool IsActive() => true;
    public SceneObject? GetGameObject() => Object;

    protected override void OnCheck() =>
        Require(overlay is not null && descriptionPanel is not null && descriptionArrow is not null && descriptionText is not null && waysOut is not null
        && skipTutorialButton is not null && gameTutorialSkipButton is not null);

    protected override void OnLateFrame()
    {
        if (currentPointer is not { } pointer || !overlay.Object.IsActive) return;
        // Over the map and the menu this is hidden, because they show their own keys.
        var isHere = Time.Scale > 0 || descriptionPanel.Object.IsActive;
        waysOut.Show(isHere);
        shownFor += Time.Delta;
        // Stays 1 until the last half second: with Seconds = 5, at 4.75 it is 0.25 / 0.5 = 0.5,
        // and at 5 it is 0. Infinite Seconds never fade.
        var seen = Maths.Clamp01((pointer.Seconds - shownFor) / Fade);
        pointer.PointerPanel.Opacity(seen).Show(isPointing && isHere);
        descriptionPanel.Opacity(seen);
        descriptionArrow.Opacity(seen);
        if (pointer.PointerImage is { } frame && lastTarget is { IsAlive: true } target) Frame(frame, target);
        PlaceDescription(pointer);
        // Has to follow the fade above, which would make the arrow visible again. Its size still
        // counts in PlaceDescription.
        if (pointer.IsLevel) descriptionArrow.Opacity(0);
    }

    private void Frame(Element frame, Element target)
    {
        var (min, max) = target.Pixels;
        var scale = frame.Canvas!.ScaleFactor;
        // Sizes are in canvas units, positions in pixels: 300 pixels at scale 1.5 give a width of
        // 200.
        frame.Width((max.X - min.X) / scale).Height((max.Y - min.Y) / scale);
        frame.Transform.Position = new((min + max) / 2, 0);
    }

    /// <summary>
    /// Puts the text beside the place, towards the middle of the screen. For places near the middle it goes right above or below
    /// them, clear of map and weapon.
    /// </summary>
    private void PlaceDescription(Pointer pointer)
    {
        var place = pointer.PlaceForDescription;
        var (canvas, (min, max)) = (overlay.Canvas!, place.Pixels);
        var (at, half) = ((min + max) / 2, canvas.Screen / 2);
        // The direction from the place to the text. On a screen 1920 wide, x between 480 and 1440
        // counts as the middle and gives 0; beyond that it points back towards the centre.
        var inwards = new Vector2(MathF.Abs(at.X - half.X) < half.X / 2 ? 0 : at.X > half.X ? -1 : 1, pointer.IsLevel ? 0 : at.Y > half.Y ? -1 : 1);
        var scale = canvas.ScaleFactor;
        var room = new Vector2(pointer.IsLevel ? descriptionArrow.Size.X : 0, descriptionArrow.Size.Y * 2);
        var box = at + inwards * scale * (descriptionPanel.Size + place.Size + room) / 2;
        // Taken from the box before it slides sideways below, so the arrow stays in line with the
        // place.
        descriptionArrow.Transform.Position = new(box - inwards * scale * (descriptionPanel.Size + descriptionArrow.Size) / 2, 0);
        // How far the text may slide towards the centre and still touch the arrow. Panel 400,
        // arrow 40, scale 1 give 180: a place at 600 with the centre at 960 puts the text at 780.
        // Without the floor of 0, a wider arrow would make Math.Clamp throw.
        var reach = MathF.Max(0, descriptionPanel.Size.X - descriptionArrow.Size.X) * scale / 2;
        if (inwards.X == 0) box.X = Math.Clamp(half.X, at.X - reach, at.X + reach);
        descriptionPanel.Transform.Position = new(box, 0);
        descriptionArrow.Transform.LocalScale = new(1, -inwards.Y, 1);
    }

    /// <summary>A way of pointing at things.</summary>
    public sealed class Pointer
    {
        public required TutorialPointerType PointerType { get; init; }
        public required Element PointerPanel { get; init; }

        /// <summary>A frame that fits itself around the thing.</summary>
        public Element? PointerImage { get; init; }
        public required Element PlaceForDescription { get; init; }

        /// <summary>Whether the text is level with the place and not above or below it.</summary>
        public bool IsLevel { get; init; }

        /// <summary>Seconds of play after which the pointer goes, even if the player has not done it.</summary>
        public float Seconds { get; init; } = float.PositiveInfinity;
    }
}
