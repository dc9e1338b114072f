namespace Ostrel.Zelkor.Mission;

/// <summary>The player's own gun at the wheel.</summary>
public sealed partial class CarPlayerActor
{
    private const float MaxAimDistance = 50;

    /// <summary>The limits of the direction in which the driver can shoot, relative to his seat, as parts of a direction of length 1.</summary>
    private const float
        LocalShootDirMinZ = -0.5f, // how far back he can turn
        LocalShootDirMinAbsX = 0.5f; // how far to the side he aims at least when the target is behind him

    private bool hasRangeWeapon, isAimed;

    private void TakeWeapon()
    {
        inventoryManager.AddListener<ChangeCurrentWeaponEvent>(OnChangeWeapon, EventContextType.Scene);
        inventoryManager.AddListener<StartReloadEvent>(OnPlayerStartReload, EventContextType.Scene);
        inventoryManager.AddListener<EndReloadEvent>(OnPlayerEndReload, EventContextType.Scene);
        ApplyWeapon(inventoryManager.GetCurrentWeapon());
        SetupBounds();
    }

    private void LeaveWeapon()
    {
        inventoryManager.RemoveListener<ChangeCurrentWeaponEvent>(OnChangeWeapon, EventContextType.Scene);
        inventoryManager.RemoveListener<StartReloadEvent>(OnPlayerStartReload, EventContextType.Scene);
        inventoryManager.RemoveListener<EndReloadEvent>(OnPlayerEndReload, EventContextType.Scene);
        playerWeaponManager.SetModificator(null);
        (hasRangeWeapon, isAimed) = (false, false);
    }

    private void ApplyWeapon(IWeapon? weapon)
    {
        hasRangeWeapon = weapon is IRangeWeapon { CanShootFromCar: true };
        if (hasRangeWeapon) vehicleIkController.SetRangeWeaponConfig((IRangeWeapon)weapon!);
        playerPresenter!.GetAnimator().Set(VehicleUtils.HasWeaponHash, hasRangeWeapon);
        playerPresenter.ShowWeapon(hasRangeWeapon);
        var hasGuns = vehicleInfo!.MainGunAvailable;
        carView.CrossHairToggle(hasRangeWeapon || hasGuns);
        carView.MainShootButtonToggle(hasRangeWeapon || hasGuns);
    }

    /// <summary>Shots must begin outside the car.</summary>
    private void SetupBounds()
    {
        var half = vehicleInfo!.VehicleDimensions / 2;
        var middle = Body.ToLocal(vehiclePresenterInstance!.GetPosition()) + Vector3.UnitY * half.Y;
        playerWeaponManager.SetModificator(new VehicleWeaponModificator(new Bounds(middle - half, middle + half), Body));
    }

    private void OnChangeWeapon(InventoryEventParametrs parametrs)
    {
        ApplyWeapon(parametrs.WeaponParametrs.NewCurrentWeapon);
        soundManager.Play("Weapon/ChooseGun", Body, 0);
    }

    private void OnPlayerStartReload(InventoryEventParametrs parametrs)
    {
        playerPresenter!.GetAnimator().Fire(VehicleUtils.ReloadHash);
        vehicleIkController.PlayerRecharge();
        if (inventoryManager.GetCurrentWeaponInfo() is RangeWeaponInfo gun) soundManager.Play(gun.RechargeSound, Body, 0);
    }

    private void OnPlayerEndReload(InventoryEventParametrs parametrs) => playerPresenter!.GetAnimator().Unfire(VehicleUtils.ReloadHash);

    private void UpdateAim(float value)
    {
        isAimed = value > 0 && hasRangeWeapon;
        if (isAimed) vehicleIkController.PlayerStartShooting();
        else vehicleIkController.PlayerStopShooting();
    }

    /// <summary>Once a frame: arm, chest and head follow the crosshair.</summary>
    private void Aim()
    {
        var direction = Body.Forward;
        if (isAimed && cameraManager.IsCurrentModeForPlayer())
        {
            cameraManager.GetCurrentMode().StayOnTarget();
            playerPresenter!.GetBodyPartPosRot(HumanBone.Head, out var head, out _);
            var focus = cameraManager.GetCameraFocus(-1);
            var point = focus.GotObject && focus.HittedId != vehicleStatus!.VehicleID ? focus.RayHit.Point
                : cameraManager.GetGameCameraPosition() + cameraManager.GetGameCameraForward() * MaxAimDistance;
            direction = Maths.Normalise(point - head);
        }
        var local = Body.DirectionToLocal(direction);
        var flat = local with { Y = 0 };
        var length = flat.Length();
        if (length < 0.001f) return;
        flat /= length;
        if (flat.Z < 0)
            flat = Maths.Normalise(new Vector3(
                flat.X >= 0 ? Maths.Clamp(flat.X, LocalShootDirMinAbsX, 1) : Maths.Clamp(flat.X, -1, -LocalShootDirMinAbsX),
                0, Maths.Clamp(flat.Z, LocalShootDirMinZ, 0)));
        vehicleIkController.SetPlayerLookAtDirection(Body.DirectionToWorld(flat * length + Vector3.UnitY * local.Y));
        var animator = playerPresenter!.GetAnimator();
        animator.Set(VehicleUtils.SideHash, flat.X);
        animator.Set(VehicleUtils.ForwardHash, flat.Z);
    }

    /// <summary>Keeps shots in front of the muzzle, and the car out of their way.</summary>
    private sealed class VehicleWeaponModificator(Bounds bounds, Transform transform) : IWeaponModificator
    {
        /// <summary>The greatest angles, in radians, between the muzzle and the shot: the first shot leaves while the arm is still coming up.</summary>
        private const float XMaxAngle = 10 * Maths.ToRadians, YMaxAngle = 80 * Maths.ToRadians;

        public Vector3 ClampDirection(Transform muzzle, Vector3 direction) => ShotUtils.GetClampDirection(muzzle, direction, XMaxAngle, YMaxAngle);

        public Vector3 BoundsExitPoint(Vector3 rayStart, Vector3 rayDirection, float rayDistance) =>
            ShotUtils.BoundsExitPoint(bounds, transform, rayStart, rayDirection, rayDistance);
    }
}
