namespace Ostrel.Zelkor.Mission;

/// <summary>The controls of a vehicle that may have guns: the buttons show how soon these can fire again.</summary>
public abstract class ShootingUIController : VehicleInteractUIController
{
    [Inject] private IPlayerWeaponManager playerWeaponManager = null!;

    protected override void OnFrame()
    {
        base.OnFrame();
        if (IsOpened) ShowCooldowns(VehicleView, playerWeaponManager);
    }

    protected abstract IVehicleView VehicleView { get; }

    internal static void ShowCooldowns(IVehicleView view, IPlayerWeaponManager weapons)
    {
        view.MainShootCooldownToggle(weapons.ShotSlotCooldown(ShotSlot.Shoot));
        view.SecondShootCooldownToggle(weapons.ShotSlotCooldown(ShotSlot.Fire));
    }
}

/// <summary>The controls of a vehicle that is steered in the way the player has chosen.</summary>
public abstract class DrivingUIController : ShootingUIController, IPostResolved
{
    [Inject] private IVehicleGlobalControlManager vehicleGlobalControlManager = null!;

    public void PostResolved()
    {
        vehicleGlobalControlManager.AddListener<VehicleControllChangeEvent>(OnControlTypeChanged, EventContextType.Scene);
        SetControllType(vehicleGlobalControlManager.GetCurrentControlType());
    }

    public abstract void SetControllType(UIVehicleControlType type);

    private void OnControlTypeChanged(VehicleControllChangeEventParametrs parametrs) => SetControllType(parametrs.NewType);
}
