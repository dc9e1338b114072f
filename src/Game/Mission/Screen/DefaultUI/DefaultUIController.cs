/*
 * Turns calls about the player's state into changes of the default view, and taps into actions.
 * Most methods pass straight through to the view. The controller itself keeps the state of the hit
 * mark, which ActivateHitMark starts and OnFrame fades out, and the place and time of the last
 * tap, from which OnScreenClick tells a double tap.
 */
namespace Ostrel.Zelkor.Mission;

[PostResolveDependency(typeof(IDefaultView))]
public sealed class DefaultUIController : VehicleInteractUIController, IDefaultUIController, IPostResolved
{
    private const float HitMarkFadePeriod = 0.5f;
    private const float DoubleTapMaxPeriod = 0.75f;
    private const float DoubleTapMaxDistance = 100;

    [Inject] private IDefaultView view = null!;
    [Inject] private IAimAssistManager aimAssistManager = null!;
    [Inject] private IInventoryManager inventoryManager = null!;

    private bool hitMarkStatus, critStatus;
    private float hitMarkAlpha, hitMarkTimer;
    private Vector3 lastClickPosition;
    /// <summary>
    /// Makes the first tap infinitely late, so that it cannot count as the second half of a double
    /// tap.
    /// </summary>
    private float lastClickTime = float.NegativeInfinity;

    public void PostResolved()
    {
        view.ToggleInteractButton(false);
        ToggleAerostatButton(AerostatButtonType.None);
        // A border of 0 leaves the normal part of the arc no length, which hides the heat display.
        SetWeaponHeat(0, 0, false, "");
        view.SetWeaponHeatVisible(0);
    }

    public override void OnOpen()
    {
        base.OnOpen();
        // Clears a mark left over from before the panel was closed.
        HideHitMark();
    }

    public void SetCrosshairScatter(float value) => view.SetCrosshairScatter(value);
    public void SetCrosshairPlace(Vector2 place) => view.SetCrosshairPlace(place);
    public void ShowBlocked(bool isBlocked) => view.ShowBlocked(isBlocked);

    /// <summary>
    /// Shows at most one of the two buttons; None hides both.
    /// </summary>
    public void ToggleAerostatButton(AerostatButtonType newType)
    {
        view.ToggleAerostatBind(newType == AerostatButtonType.Bind);
        view.ToggleAerostatUnbind(newType == AerostatButtonType.Unbind);
    }

    public void ToggleParachuteButton(bool status) => view.ToggleParachuteButton(status);
    public void InteractParachuteButton(bool status) => view.InteractParachuteButton(status);
    public void ToggleSelfieStickButton(bool status) => view.ToggleSelfieStickButton(status);

    /// <summary>
    /// A hit during the fade starts it again at full opacity, with the colour of the new hit.
    /// </summary>
    public void ActivateHitMark(bool isCritical)
    {
        (hitMarkStatus, critStatus, hitMarkAlpha, hitMarkTimer) = (true, isCritical, 1, 0);
        view.ControllHitMark(true, 1, isCritical);
    }

    /// <summary>
    /// A tap more than 0.75 seconds after the last one goes to the aim assist. A sooner one reloads
    /// if it is less than 100 away from the last, and otherwise does nothing. Each tap becomes the
    /// reference for the next, whatever it did.
    /// </summary>
    public void OnScreenClick(Vector3 screenPoint)
    {
        if (Time.Now - lastClickTime > DoubleTapMaxPeriod) aimAssistManager.ClickedOnScreen(screenPoint);
        else if (Vector3.Distance(screenPoint, lastClickPosition) < DoubleTapMaxDistance) Reload();
        (lastClickPosition, lastClickTime) = (screenPoint, Time.Now);
    }

    public void Reload()
    {
        // Further quick taps must not start a second reload while one is running.
        if (!inventoryManager.IsReloading()) inventoryManager.StartReloading();
    }

    public void ToggleCrosshair(bool status) => view.ToggleCrosshair(status);
    public void ChangeRightControlPanel(RightControllPanelType type) => view.ChangeRightControlPanel(type);
    public void ToggleWrapUpParachuteButton(bool status) => view.ToggleWrapUpParachuteButton(status);
    public void ToggleSprintButton(bool status) => view.ToggleSprintButton(status);

    public void SetWeaponHeat(float value, float overclockBorder, bool overHeated, string overclockText) =>
        view.SetWeaponHeat(value, overclockBorder, overHeated, overclockText);

    protected override IVehicleInteractView GetView() => view;

    protected override void OnFrame()
    {
        base.OnFrame();
        if (!hitMarkStatus) return;
        // The mark fades slowly at first, then faster.
        hitMarkAlpha *= 1 - Maths.PerFrame(hitMarkTimer * 2, Time.Delta);
        view.ControllHitMark(true, hitMarkAlpha, critStatus);
        hitMarkTimer += Time.Delta;
        // Multiplying alone need not bring the opacity to 0, so the mark is hidden outright after
        // half a second.
        if (hitMarkTimer > HitMarkFadePeriod) HideHitMark();
    }

    private void HideHitMark()
    {
        hitMarkStatus = false;
        view.ControllHitMark(false, 0, critStatus);
    }
}
