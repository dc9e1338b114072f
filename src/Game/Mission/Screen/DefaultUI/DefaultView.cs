/*
 * Shows the controls of a player on foot, in water or in the air, and reports his taps.
 * PostResolved hides the movement panels, records where the crosshair parts lie and connects the
 * touch pad. After that the controller and other callers switch single elements, while
 * ChangeRightControlPanel keeps one RightControll shown at a time. Touches run the other way: a
 * press and release on the pad without a real drag reach the controller as a screen click.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>The buttons of one way of moving.</summary>
public sealed class RightControll
{
    public required RightControllPanelType Type;
    public required Element Panel;

    /// <summary>Whether the player can sprint in this way of moving.</summary>
    public bool SprintStatus = true;
}

[PostResolveDependency]
public sealed class DefaultView : BaseView, IDefaultView
{
    private const float MinDistanceToDrag = 10;

    internal Button interactButton = null!;
    internal Element aerostatBindButton = null!, aerostatUnbindButton = null!, sprintButton = null!, jumpInWaterButton = null!;
    internal Element parachuteButton = null!, wrapParachuteButton = null!, sinkWord = null!, selfieStickButton = null!, grenadeButon = null!;
    internal List<InputShootButton> shootButtons = [];
    internal Element crosshair = null!;

    /// <summary>The parts of the crosshair.</summary>
    internal Element
        free = null!, // shown while a shot can leave the muzzle
        blocked = null!; // shown while something blocks it
    internal Element[] crosshairParts = [];
    /// <summary>
    /// The first entry with the wanted type is used, and a type without an entry makes
    /// ChangeRightControlPanel throw.
    /// </summary>
    internal List<RightControll> rightControllPanels = [];

    /// <summary>Shown around the crosshair when a shot has hit.</summary>
    internal Element hitMark = null!;
    internal Pictogram[] hitMarkImages = [];
    internal Colour normalHitColor, criticalHitColor;
    internal HeatProgress heatProgress = null!;

    /// <summary>The part of the screen that has no buttons.</summary>
    internal PointerEvents touchPad = null!;

    [Inject] private IDefaultUIController controller = null!;

    /// <summary>
    /// Has the same order as crosshairParts. The scatter is computed from these fixed places and
    /// not from the current ones, so repeated calls do not add up.
    /// </summary>
    private Vector2[] crosshairPartsDefaultPostions = [];
    /// <summary>
    /// Null until the first call of ChangeRightControlPanel.
    /// </summary>
    private RightControll? currentRightControllPanel;
    /// <summary>
    /// The press now followed on the touch pad, or null.
    /// </summary>
    private Pointer? downEventData;
    private InputButton? parachuteInputButton;

    public override IUIController? GetCurrentController() => controller;
    public override ViewType GetViewType() => ViewType.Content;

    public override void PostResolved()
    {
        base.PostResolved();
        heatProgress.Init();
        // All start hidden, so a later change of panel has only the current one to hide.
        foreach (var panel in rightControllPanels) panel.Panel.Show(false);
        // Must happen before the first SetCrosshairScatter, which reads this array by the index of
        // each part.
        crosshairPartsDefaultPostions = Array.ConvertAll(crosshairParts, static part => part.AnchoredPosition);
        // Searches inactive objects too, since the button may be hidden. If nothing is found,
        // InteractParachuteButton does nothing.
        parachuteInputButton = parachuteButton.Object.Find<InputButton>(inactive: true);
        parachuteButton.Show(false);
        touchPad.Down += TouchPadPointerDown;
        touchPad.Up += TouchPadPointerUp;
    }

    public void ToggleInteractButton(bool status) => interactButton.Element.Show(status);

    /// <summary>
    /// Null keeps the present icon. Otherwise the button must have a Pictogram, even if an inactive
    /// one.
    /// </summary>
    public void SetInteractButtonSprite(Icon? sprite)
    {
        if (sprite is not null) interactButton.Object.Find<Pictogram>(inactive: true)!.Icon = sprite;
    }

    public void ToggleAerostatBind(bool status) => aerostatBindButton.Show(status);
    public void ToggleAerostatUnbind(bool status) => aerostatUnbindButton.Show(status);
    public void ToggleJumpInWaterButton(bool status) => jumpInWaterButton.Show(status);
    public void ToggleParachuteButton(bool status) => parachuteButton.Show(status);

    public void InteractParachuteButton(bool status)
    {
        if (parachuteInputButton is not null) parachuteInputButton.IsEnabled = status;
    }

    public void ToggleWrapUpParachuteButton(bool status) => wrapParachuteButton.Show(status);

    /// <summary>On a fixed course the parachute cannot dive.</summary>
    public void ShowSinking(bool canSink) => sinkWord.Show(canSink);

    public void ToggleSelfieStickButton(bool status) => selfieStickButton.Show(status);
    public void SetGrenadeVisible(bool visible) => grenadeButon.Show(visible);
    public void ToggleCrosshair(bool status) => crosshair.Show(status);
    public void ToggleSprintButton(bool status) => sprintButton.Show(status);

    public void ChangeRightControlPanel(RightControllPanelType type)
    {
        // Asking for the panel already shown costs no search, and leaves the sprint button as it
        // was last toggled.
        if (currentRightControllPanel?.Type == type) return;
        currentRightControllPanel?.Panel.Show(false);
        currentRightControllPanel = GetRightControlPanel(type);
        currentRightControllPanel.Panel.Show();
        // The new panel decides anew about sprinting and overrides earlier calls of
        // ToggleSprintButton.
        ToggleSprintButton(currentRightControllPanel.SprintStatus);
    }

    /// <summary>A method of its own, because the search needs memory, and swimmers and gliders ask for their panel in every frame.</summary>
    private RightControll GetRightControlPanel(RightControllPanelType type) => rightControllPanels.Find(panel => panel.Type == type)
        ?? throw new InvalidOperationException($"Not found right controll panel for type '{type}'.");

    public void SetCrosshairScatter(float value)
    {
        for (var i = 0; i < crosshairParts.Length; i++)
        {
            // A part that lies at (0, 20) moves to (0, 30) for a value of 0.5 and to (0, 40) for
            // 1.
            crosshairParts[i].AnchoredPosition = crosshairPartsDefaultPostions[i] * (1 + value);
            // A negative value hides the parts, except one whose default place is exactly (0, 0):
            // the point in the middle.
            crosshairParts[i].Show(value >= 0 || crosshairPartsDefaultPostions[i] == default);
        }
    }

    /// <summary>
    /// Both anchors get the same point, so the elements move without being stretched. The hit mark
    /// goes along to stay around the crosshair.
    /// </summary>
    public void SetCrosshairPlace(Vector2 place)
    {
        (crosshair.AnchorMin, crosshair.AnchorMax) = (place, place);
        (hitMark.AnchorMin, hitMark.AnchorMax) = (place, place);
    }

    public void ShowBlocked(bool isBlocked)
    {
        free.Show(!isBlocked);
        blocked.Show(isBlocked);
    }

    /// <summary>
    /// The controller calls this in each frame of the fade with the opacity it has computed. The
    /// colour is set every time too, so a critical hit recolours a mark that is still visible from
    /// a normal one.
    /// </summary>
    public void ControllHitMark(bool status, float alpha, bool isCritical)
    {
        hitMark.Show(status).Opacity(alpha);
        foreach (var image in hitMarkImages) image.Colour = isCritical ? criticalHitColor : normalHitColor;
    }

    public void SetShootButtonState(bool state)
    {
        // Touches only buttons whose state differs, so repeating a state sets nothing again.
        foreach (var button in shootButtons)
            if (button.IsEnabled != state) button.IsEnabled = state;
    }

    public void SetWeaponHeat(float value, float overclockBorder, bool overHeated, string overclockText) =>
        heatProgress.SetWeaponHeat(value, overclockBorder, overHeated, overclockText);

    public void SetWeaponHeatVisible(float value) => heatProgress.SetWeaponHeatVisible(value);

    /// <summary>
    /// The first finger down is kept; others are ignored until it is released.
    /// </summary>
    public void TouchPadPointerDown(Pointer pointer) => downEventData ??= pointer;

    public void TouchPadPointerUp(Pointer pointer)
    {
        // Drops the release of another finger, and one whose press OnDisable has already cleared.
        if (downEventData?.Id != pointer.Id) return;
        downEventData = null;
        // Small slips of the finger still count as a tap: a drag of 8 is a click, one of 15 is
        // not.
        if (!pointer.IsDragging || Vector2.Distance(pointer.Position, pointer.PressPosition) <= MinDistanceToDrag)
            controller.OnScreenClick(new(pointer.Position, 0));
    }

    internal void Reload() => controller.Reload();

    protected override void OnCheck() => Require(
        interactButton is not null && aerostatBindButton is not null && aerostatUnbindButton is not null && sprintButton is not null
        && jumpInWaterButton is not null && parachuteButton is not null && wrapParachuteButton is not null
        && sinkWord is not null && selfieStickButton is not null
        && grenadeButon is not null && crosshair is not null && free is not null && blocked is not null && hitMark is not null
        && heatProgress is not null && touchPad is not null);

    /// <summary>
    /// A release might not arrive while the view is disabled, and a press left here would keep
    /// TouchPadPointerDown from accepting a new one.
    /// </summary>
    protected override void OnDisable() => downEventData = null;
}
