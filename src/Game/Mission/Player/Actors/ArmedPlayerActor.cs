/*
 * Connects weapon events with what the player's body shows. The first class listens for weapon
 * changes, shots and reloads, fires the animations and sounds, and leaves the rest to three
 * abstract methods; the second implements these with an IK controller that leads the arms. A
 * subclass calls TakeWeapon or TakeAim once it has a body, and the matching Leave method when it
 * ends. With TakeAim it also calls Aim once a frame.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>A way of moving that leaves a hand free for the weapon. It shows shots and reloads, and plays their sounds.</summary>
public abstract class ArmedPlayerActor : SteeredPlayerActor
{
    [Inject] protected IInventoryManager inventoryManager = null!;
    [Inject] protected IPlayerWeaponManager playerWeaponManager = null!;

    /// <summary>Fits the body to the weapon in hand.</summary>
    protected abstract void ApplyWeapon(IWeapon? weapon);

    protected abstract void ShowShot(Vector3 hitPosition);
    protected abstract void ShowReload();

    protected void TakeWeapon()
    {
        inventoryManager.AddListener<ChangeCurrentWeaponEvent>(OnChangeWeapon, EventContextType.Scene);
        inventoryManager.AddListener<StartReloadEvent>(OnStartReload, EventContextType.Scene);
        inventoryManager.AddListener<EndReloadEvent>(OnEndReload, EventContextType.Scene);
        playerWeaponManager.AddListener<PlayerShotEvent>(OnShot, EventContextType.Scene);
        // The events report only later changes, so the weapon already in hand is fitted here. It
        // may be null.
        ApplyWeapon(inventoryManager.GetCurrentWeapon());
    }

    /// <summary>
    /// Removes the same four handlers in the same context as TakeWeapon adds them. Without this
    /// call a stopped actor would go on reacting to shots and reloads.
    /// </summary>
    protected void LeaveWeapon()
    {
        inventoryManager.RemoveListener<ChangeCurrentWeaponEvent>(OnChangeWeapon, EventContextType.Scene);
        inventoryManager.RemoveListener<StartReloadEvent>(OnStartReload, EventContextType.Scene);
        inventoryManager.RemoveListener<EndReloadEvent>(OnEndReload, EventContextType.Scene);
        playerWeaponManager.RemoveListener<PlayerShotEvent>(OnShot, EventContextType.Scene);
    }

    private void OnChangeWeapon(InventoryEventParametrs parametrs)
    {
        ApplyWeapon(parametrs.WeaponParametrs.NewCurrentWeapon);
        soundManager.Play("Weapon/ChooseGun", BodyTransform, 0);
    }

    private void OnShot(PlayerShotEventParametrs parametrs)
    {
        playerPresenter!.GetAnimator().Fire(PlayerAnimationsContainer.ShootHash);
        ShowShot(parametrs.HitPosition);
    }

    private void OnStartReload(InventoryEventParametrs parametrs)
    {
        playerPresenter!.GetAnimator().Fire(PlayerAnimationsContainer.ReloadHash);
        ShowReload();
        // The animation and ShowReload run for whatever is in hand, but only a RangeWeaponInfo has
        // a sound to play.
        if (inventoryManager.GetCurrentWeaponInfo() is RangeWeaponInfo gun) soundManager.Play(gun.RechargeSound, BodyTransform, 0);
    }

    private void OnEndReload(InventoryEventParametrs parametrs) => playerPresenter!.GetAnimator().Unfire(PlayerAnimationsContainer.ReloadHash);
}

/// <summary>Aims with both arms as on foot, while the rest of the body is busy.</summary>
public abstract class AimingPlayerActor : ArmedPlayerActor, IPostResolved
{
    [Inject] private WireboxContext context = null!;

    private DefaultPlayerActorIKController ikController = null!;
    /// <summary>
    /// Narrower than HasRangeWeapon: the weapon must also have IK settings. A ranged weapon without
    /// them sets the animator flag, but the arms are not led.
    /// </summary>
    private bool holdsGun;

    /// <summary>Whether the player holds a weapon that shoots.</summary>
    protected bool HasRangeWeapon { get; private set; }

    /// <summary>How far the gun may turn away from where the body faces, in degrees.</summary>
    protected abstract int AimLimit { get; }

    public virtual void PostResolved() => ikController = context.InjectDependenciesTo<DefaultPlayerActorIKController>();

    public override void ProcessPlayerAnimatorIK(int layerIndex) => ikController.ProcessPlayerAnimatorIK(layerIndex);

    protected void TakeAim()
    {
        // Must come before TakeWeapon, which calls ApplyWeapon at once and so configures this
        // controller.
        ikController.Init();
        TakeWeapon();
    }

    protected void LeaveAim()
    {
        // The listeners go first, so that no weapon event reaches the controller after DeInit.
        LeaveWeapon();
        ikController.SetIKWeight(0);
        ikController.ResetCurrentYLimit();
        ikController.DeInit();
    }

    /// <summary>Once a frame: leads the gun to where the player looks.</summary>
    protected void Aim(bool isAiming)
    {
        if (holdsGun) ikController.ProcessUpdate();
        ikController.SetIKWeight(holdsGun && isAiming ? 1 : 0);
        // While the camera is not in a mode for the player, its direction says nothing about his
        // aim, so he looks where his body faces.
        ikController.SetPlayerLookAtDirection(cameraManager.IsCurrentModeForPlayer() ? cameraManager.GetGameCameraForward() : BodyTransform.Forward);
    }

    protected override void ApplyWeapon(IWeapon? weapon)
    {
        // Null matches neither pattern, so empty hands clear both flags.
        HasRangeWeapon = weapon is { WeaponType: not WeaponType.Melee };
        holdsGun = weapon is IRangeWeapon { WeaponIKSettings: not null };
        playerPresenter!.GetAnimator().Set(PlayerAnimationsContainer.HasWeaponHash, HasRangeWeapon);
        // The controller keeps the settings of the last gun. Aim gives it a weight of 0 until
        // another gun is held.
        if (!holdsGun) return;
        ikController.SetWeaponConfig(weapon!);
        ikController.ChangeCurrentYLimit(AimLimit);
    }

    protected override void ShowShot(Vector3 hitPosition)
    {
        ikController.SetHitPosition(hitPosition);
        ikController.PlayerShoot();
    }

    protected override void ShowReload() => ikController.PlayerRecharge();
}
