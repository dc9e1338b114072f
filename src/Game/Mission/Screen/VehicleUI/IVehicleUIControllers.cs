namespace Ostrel.Zelkor.Mission;

/// <summary>How the player steers on the screen.</summary>
public enum UIVehicleControlType
{
    Joystick = 0,
    Buttons = 1,
    Pad = 2,
}

/// <summary>Controls of cars, motorbikes, bicycles and ships.</summary>
public interface ICarUIController : IUIController, IVehicleInteractUIController
{
    void SetControllType(UIVehicleControlType type);

    /// <summary>Shows the buttons that this kind of vehicle needs.</summary>
    void SetVehicleControlPanel(VehiclePrototype vehiclePrototype);
    void ToggleInteractButton(bool status);
    void ChangeInteractButtonType(InteractButtonType newType);
}

/// <summary>Controls of tanks and mechs.</summary>
public interface ITankUIController : IUIController, IVehicleInteractUIController
{
    void SetControllType(UIVehicleControlType type);
    void ToggleInteractButton(bool status);
    void ChangeInteractButtonType(InteractButtonType newType);
}

/// <summary>Controls of helicopters.</summary>
public interface IAirUIController : IUIController;

public interface IAircraftUIController : IUIController, IVehicleInteractUIController;

public interface ISkateboardUIController : IUIController
{
    void ToggleInteractButton(bool status);
    void ChangeInteractButtonType(InteractButtonType newType);
}

public interface ISelfieStickUIController : IUIController
{
    void OpenView();
    void CloseView();
}
