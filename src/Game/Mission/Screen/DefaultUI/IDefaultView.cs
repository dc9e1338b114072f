namespace Ostrel.Zelkor.Mission;

/// <summary>
/// The panel with the controls of a player who is in no vehicle. Most code changes it through <see cref="IDefaultUIController"/>. The player's actors
/// also use it directly, for example to open it.
/// </summary>
public interface IDefaultView : IVehicleInteractView, IView
{
    void ToggleAerostatBind(bool status);
    void ToggleAerostatUnbind(bool status);
    void ToggleJumpInWaterButton(bool status);
    void ToggleParachuteButton(bool status);
    void InteractParachuteButton(bool status);
    void ToggleWrapUpParachuteButton(bool status);
    void ShowSinking(bool canSink);
    void ToggleSelfieStickButton(bool status);
    void ToggleCrosshair(bool status);
    void ToggleSprintButton(bool status);
    void ChangeRightControlPanel(RightControllPanelType type);
    void SetCrosshairScatter(float value);
    void SetCrosshairPlace(Vector2 place);
    void ShowBlocked(bool isBlocked);
    void ControllHitMark(bool status, float alpha, bool isCritical);
    void SetShootButtonState(bool state);
    void SetWeaponHeat(float value, float overclockBorder, bool overHeated, string overclockText);
    void SetWeaponHeatVisible(float value);
}

/// <summary>A view with a button for what stands before the player.</summary>
public interface IVehicleInteractView
{
    void ToggleInteractButton(bool status);
    void SetInteractButtonSprite(Icon? sprite);
}
