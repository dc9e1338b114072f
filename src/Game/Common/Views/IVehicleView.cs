namespace Ostrel.Zelkor.Common;

/// <summary>What the heads-up displays of all vehicles have in common.</summary>
public interface IVehicleView : IView
{
    void CrossHairToggle(bool state);
    void MainShootButtonToggle(bool state);
    void SecondShootButtonToggle(bool state);

    /// <summary>Shows when the gun is ready: 0 right after a shot, 1 when the next one can follow.</summary>
    void MainShootCooldownToggle(float value);
    void SecondShootCooldownToggle(float value);
    void SetMainShootButtonIcon(Icon? sprite);
    void SetSecondShootButtonIcon(Icon? sprite);
    void SetHaveBeaconLight(bool isHave);
    void SetEnableBeaconLight(bool isEnable);
}

/// <summary>Handles a pressed interact button: it disappears and comes back a second later, if it is still wanted.</summary>
public interface IVehicleInteractUIController
{
    void InteractButtonCooldown();
}
