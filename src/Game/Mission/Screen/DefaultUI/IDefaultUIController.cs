namespace Ostrel.Zelkor.Mission;

/// <summary>The controls shown while the player is in no vehicle. His actors and weapons say here what can be done now.</summary>
public interface IDefaultUIController : IUIController, IVehicleInteractUIController
{
    /// <summary>Shows or hides the interact button. It hides at once, and comes back only after its cooldown.</summary>
    void ToggleInteractButton(bool status);
    void ChangeInteractButtonType(InteractButtonType newType);

    /// <summary>0 is the closed crosshair, 1 doubles it. Below 0 only the point in its middle is left, for times in which the player cannot shoot.</summary>
    void SetCrosshairScatter(float value);

    /// <summary>In shares of the screen, from its lower left corner.</summary>
    void SetCrosshairPlace(Vector2 place);

    /// <summary>Whether something close to the muzzle would catch a shot.</summary>
    void ShowBlocked(bool isBlocked);
    void ToggleAerostatButton(AerostatButtonType newType);
    void ToggleParachuteButton(bool status);

    /// <summary>Whether the parachute button works.</summary>
    void InteractParachuteButton(bool status);
    void ToggleSelfieStickButton(bool status);

    /// <summary>Shows for half a second that a shot hit something alive.</summary>
    void ActivateHitMark(bool isCritical);

    /// <summary>Called when the player has tapped the screen where there is no button. The point is in pixels.</summary>
    void OnScreenClick(Vector3 screenPoint);

    /// <summary>Reloads, like a double tap on the screen.</summary>
    void Reload();
    void ToggleCrosshair(bool status);

    /// <exception cref="InvalidOperationException">No panel is made for this way of moving.</exception>
    void ChangeRightControlPanel(RightControllPanelType type);
    void ToggleWrapUpParachuteButton(bool status);
    void ToggleSprintButton(bool status);

    /// <summary>Shows how hot the weapon is.</summary>
    /// <param name="value">The heat, from 0 to 1.</param>
    /// <param name="overclockBorder">The heat from which on the weapon is overclocked; 0 hides the display.</param>
    void SetWeaponHeat(float value, float overclockBorder, bool overHeated, string overclockText);
}

/// <summary>Which buttons the way of moving needs.</summary>
public enum RightControllPanelType
{
    Walking = 0,
    Swimming = 1,
    Ragdoll = 2,
    Fly = 3,
    Parachute = 4,
    RopeFly = 5,
    Underwater = 6,
}

/// <summary>What the interact button would do.</summary>
public enum InteractButtonType
{
    None = 0,
    Car = 10,
    SkateBoard = 20,
}

public enum AerostatButtonType
{
    None = 0,
    Bind = 10,
    Unbind = 20,
}
