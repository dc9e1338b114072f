/*
 * Ties the screens for cars, tanks, aircraft, skateboards and the selfie stick to their injected
 * views. Most of the behaviour sits in the base classes, which reach the concrete view through the
 * overridden VehicleView and GetView; what is left here is forwarding. The air controller differs:
 * it works each frame, feeding weapon cooldowns to its view.
 */
namespace Ostrel.Zelkor.Mission;

[PostResolveDependency(typeof(IVehicleGlobalControlManager), typeof(ICarView))]
public sealed class CarUIController : DrivingUIController, ICarUIController
{
    [Inject] private ICarView view = null!;

    /// <summary>
    /// The same object as GetView returns, handed to the base class under another interface.
    /// </summary>
    protected override IVehicleView VehicleView => view;

    public override void SetControllType(UIVehicleControlType type) => view.SetControllType(type);
    public void SetVehicleControlPanel(VehiclePrototype vehiclePrototype) => view.SetVehicleControlPanel(vehiclePrototype);
    protected override IVehicleInteractView GetView() => view;
}

[PostResolveDependency(typeof(IVehicleGlobalControlManager), typeof(ITankView))]
public sealed class TankUIController : DrivingUIController, ITankUIController
{
    [Inject] private ITankView view = null!;

    protected override IVehicleView VehicleView => view;

    public override void SetControllType(UIVehicleControlType type) => view.SetControllType(type);
    protected override IVehicleInteractView GetView() => view;
}

public sealed class AirUIController : BaseUIController, IAirUIController
{
    [Inject] private IAirView view = null!;
    [Inject] private IPlayerWeaponManager playerWeaponManager = null!;

    protected override void OnFrame()
    {
        // Borrows the static helper of ShootingUIController without deriving from it, and skips
        // the refresh while closed.
        if (IsOpened) ShootingUIController.ShowCooldowns(view, playerWeaponManager);
    }
}

public sealed class AircraftUIController : ShootingUIController, IAircraftUIController
{
    [Inject] private IAircraftView view = null!;

    protected override IVehicleView VehicleView => view;
    protected override IVehicleInteractView GetView() => view;
}

[PostResolveDependency(typeof(ISkateboardView))]
public sealed class SkateboardUIController : VehicleInteractUIController, ISkateboardUIController, IPostResolved
{
    [Inject] private ISkateboardView view = null!;

    /// <summary>
    /// Needs the injected view, so it waits for this call.
    /// </summary>
    public void PostResolved() => view.ToggleInteractButton(true);
    protected override IVehicleInteractView GetView() => view;
}

public sealed class SelfieStickUIController : BaseUIController, ISelfieStickUIController
{
    [Inject] private ISelfieStickView view = null!;

    public void OpenView() => view.Open();
    public void CloseView() => view.Close();
}
