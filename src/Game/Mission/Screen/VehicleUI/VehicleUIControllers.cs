/*
 * Connects the game to the vehicle panels. Controllers with a steering choice get it from
 * DrivingUIController, which calls SetControllType once after resolving and again on each change.
 * Those derived from ShootingUIController show the weapon cooldowns each frame while open, on the
 * view that VehicleView returns. The skateboard and the selfie stick need neither.
 */
namespace Ostrel.Zelkor.Mission;

[PostResolveDependency(typeof(IVehicleGlobalControlManager), typeof(ICarView))]
public sealed class CarUIController : DrivingUIController, ICarUIController
{
    [Inject] private ICarView view = null!;

    protected override IVehicleView VehicleView => view;

    public override void SetControllType(UIVehicleControlType type) => view.SetControllType(type);
    public void SetVehicleControlPanel(VehiclePrototype vehiclePrototype) => view.SetVehicleControlPanel(vehiclePrototype);
    protected override IVehicleInteractView GetView() => view;
}

/// <summary>Tanks and mechs each have a panel; the player sees one of them.</summary>
[PostResolveDependency(typeof(IVehicleGlobalControlManager), typeof(ITankView))]
public sealed class TankUIController : DrivingUIController, ITankUIController
{
    [Inject] private ITankView[] views = [];

    protected override IVehicleView VehicleView => View;

    /// <summary>
    /// Looked up anew on each use, because the active panel may change. With none active the first
    /// one serves, so at least one view must be injected.
    /// </summary>
    private ITankView View => Array.Find(views, static view => view.IsActive()) ?? views[0];

    public override void SetControllType(UIVehicleControlType type)
    {
        // Set on all views, not just the active one, so that a panel opened later already shows
        // the chosen buttons.
        foreach (var view in views) view.SetControllType(type);
    }

    protected override IVehicleInteractView GetView() => View;
}

public sealed class AirUIController : BaseUIController, IAirUIController
{
    [Inject] private IAirView view = null!;
    [Inject] private IPlayerWeaponManager playerWeaponManager = null!;

    protected override void OnFrame()
    {
        // This controller has no interact part and so a different base class; it borrows the
        // static method for the cooldowns.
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

    public void PostResolved() => view.ToggleInteractButton(true);
    protected override IVehicleInteractView GetView() => view;
}

public sealed class SelfieStickUIController : BaseUIController, ISelfieStickUIController
{
    [Inject] private ISelfieStickView view = null!;

    public void OpenView() => view.Open();
    public void CloseView() => view.Close();
}
