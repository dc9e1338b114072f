/*
 * Sets out what the controllers may ask of each panel; since IMechView is an ITankView, a
 * controller that takes an array of tank views can drive the mech panel as well.
 */
namespace Ostrel.Zelkor.Mission;

public interface ICarView : IVehicleView, IVehicleInteractView
{
    void SetControllType(UIVehicleControlType type);
    void SetVehicleControlPanel(VehiclePrototype vehiclePrototype);
}

public interface ITankView : IVehicleView, IVehicleInteractView
{
    void SetControllType(UIVehicleControlType type);
}

public interface IMechView : ITankView;

public interface IAirView : IVehicleView;

public interface IAircraftView : IVehicleView, IVehicleInteractView;

public interface ISkateboardView : IView, IVehicleInteractView
{
    void CrossHairToggle(bool state);
    void MainShootButtonToggle(bool state);
}

public interface ISelfieStickView : IView;
