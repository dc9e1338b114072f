namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Decides when a weapon attacks: it must be loaded, cool, ready and spun up, and the player must be able to shoot. Each subclass
/// decides how its kind of weapon attacks.
/// </summary>
public abstract partial class WeaponTypeControl : IWeaponTypeControl, ISubBean
{
    private const string OverclockMsgTemplate = "~DMG x~";

    private protected static readonly Transform[] NoMuzzles = [];

    private readonly DefaultWeaponModificator defaultModificator = new();

    [Inject] private IInventoryManager inventoryManager = null!;
    [Inject] private IWaterManager waterManager = null!;
    [Inject] private protected IPlayerManager PlayerManager = null!;
    [Inject] private protected ICurrentActorProcessor CurrentActorProcessor = null!;
    [Inject] private protected IDefaultUIController DefaultUIController = null!;
    [Inject] private protected ISoundManager SoundManager = null!;
    [Inject] private protected IVFXManager VFXManager = null!;

    private protected readonly List<int> SoundsIds = [];
    private protected EventController<PlayerShotEvent, PlayerShotEventParametrs> EventController = null!;
    private protected IRangeWeapon RangeWeapon = null!;
    private protected float LastShootTime;

    private IReadOnlyList<Transform> muzzles = NoMuzzles;
    private IWeaponModificator? modificator;
    private WeaponConfig config = null!;
    private IWeaponAmmo ammo = null!;
    private Animator? weaponAnimator;
    private bool inputState, inputLackAmmoSound, isEquipped, actorCanAttack, overHeated;
    private float preAttackAnimationRemain, heat, readyTime;

    /// <summary>The weapon has just been taken, and is not up or not loaded yet.</summary>
    private bool isRising;

    /// <summary>The trigger was pulled too early. The weapon fires as soon as it can, even if the player has let go.</summary>
    private bool firesWhenUp;
    private string? overclockMsg;

    /// <summary>Whether shots go where the crosshair is. Otherwise they go straight out of each muzzle.</summary>
    private protected bool IsAimed { get; private set; } = true;

    public abstract WeaponType GetWeaponType();

    public virtual void Equip(IWeapon weapon, IReadOnlyList<Transform>? muzzles, bool isAimed)
    {
        IsAimed = isAimed;
        var presenter = PlayerManager.GetCurrentPlayerPresenter();
        this.muzzles = muzzles is { Count: > 0 } ? muzzles
            : weapon is LaserVisionResultingWeapon ? EyesOf(presenter)
            : presenter.GetMuzzleTransform() is { } muzzle ? [muzzle] : NoMuzzles;
        LastShootTime = Time.Now;
        (actorCanAttack, heat, overHeated, isRising, firesWhenUp) = (true, 0, false, true, false);
        overclockMsg = weapon.HeatUpPerAttack > 0 ? OverclockMsgTemplate + (weapon.OverclockDamage + 1).ToString(PlayersNumbers.Format) : null;
        if (weapon is IRangeWeapon gun)
        {
            (RangeWeapon, isEquipped) = (gun, true);
            readyTime = LastShootTime + ShotUtils.GetAttackDelay(gun);
            weaponAnimator = presenter.GetWeaponAnimator();
            preAttackAnimationRemain = gun.StartDelay;
            TakeEffects(gun, presenter);
        }
        CheckReloading();
    }

    public virtual void Unequip()
    {
        (isEquipped, IsAimed, muzzles) = (false, false, NoMuzzles);
        LastShootTime = Time.Now;
        DropEffects();
        RangeWeapon = null!;
        DefaultUIController.SetWeaponHeat(0, 0, false, "");
    }

    public virtual bool IsHaveActivity() => false;
    public IRangeWeapon? GetRangeWeaponConfig() => RangeWeapon;

    public virtual void InputChanged(bool state)
    {
        inputState = state;
        // Barrels that have to spin first need a trigger that is held.
        firesWhenUp |= state && isRising && RangeWeapon is not { StartDelay: > 0 };
        if (state) inputLackAmmoSound = true;
        else StopAttack();
    }

    public virtual bool IsNeedShot() => isEquipped && (inputState || firesWhenUp);
    public float TimeSinceLastShot() => ShotUtils.TimeSinceLastShot(LastShootTime);
    public bool IsAnimateReload() => RangeWeapon.IsAnimateReload;
    public void SetModificator(IWeaponModificator? modificator) => this.modificator = modificator;

    public virtual void StopAttack()
    {
        if (!isEquipped || RangeWeapon.StartDelay <= 0 || !weaponAnimator.IsAlive) return;
        weaponAnimator!.Set(WeaponAnimationsContainer.ShootingHash, false);
        weaponAnimator.Set(WeaponAnimationsContainer.PrepareHash, false);
    }

    public void GiveUpEarlyShot() => firesWhenUp = false;

    public void FixedUpdateProcess()
    {
        // Asked first, because the answer may end the loading. The shot that has waited for it is fired in this step.
        var isUp = isRising && !IsCooldown() && !ammo.IsReloading();
        if (IsNeedShot() && Maths.AreClose(preAttackAnimationRemain, 0)) FixedUpdateReadyAction();
        FixedUpdateAction();
        if (isUp) isRising = firesWhenUp = false;
    }

    public void UpdateProcess()
    {
        ChooseTarget();
        UpdateAction();
    }

    internal void SetEventController(EventController<PlayerShotEvent, PlayerShotEventParametrs> controller) => EventController = controller;
    internal void SetConfig(WeaponConfig weaponConfig) => config = weaponConfig;
    internal void SetWeaponAmmo(IWeaponAmmo weaponAmmo) => ammo = weaponAmmo;

    private protected IReadOnlyList<Transform> Muzzles() => muzzles;
    private protected IWeaponModificator GetModificator() => modificator ?? defaultModificator;
    private protected WeaponConfig GetConfig() => config;
    private protected IWeaponAmmo GetAmmo() => ammo;
    private protected bool GetInputState() => inputState;
    private protected bool IsEquipped() => isEquipped;

    /// <summary>Whether the weapon is so hot that it does more damage.</summary>
    private protected bool IsOverclocked() => heat > RangeWeapon.OverclockBorder;

    /// <summary>Attacks once. The caller has checked that the weapon may attack.</summary>
    private protected abstract void Attack();

    private protected virtual void UpdateAction() { }

    /// <summary>Called once per physics step while the trigger is held and the weapon has spun up.</summary>
    private protected virtual void FixedUpdateReadyAction()
    {
        if (!ammo.IsAvailableToShoot() || !IsEnoughAmmo()) FailAmmoAttack();
        else if (IsNeedShot() && IsNeedProcessSlot() && !ammo.IsReloading() && !overHeated)
        {
            DoAttack();
            CheckReloading();
        }
    }

    private protected virtual void FixedUpdateAction()
    {
        ProcessHeat();
        if (isEquipped && RangeWeapon.StartDelay > 0) AnimationUpdate(inputState && PlayerManager.IsAlive());
        var canAttack = CurrentActorProcessor.CurrentActorCanShoot();
        // A reload that had to wait begins when the player can shoot again.
        if (canAttack && !actorCanAttack) CheckReloading();
        actorCanAttack = canAttack;
    }

    private protected virtual void DecreaseAmmo() => ammo.DecreaseAmmo(muzzles.Count);

    /// <summary>A cartridge for each muzzle.</summary>
    private protected virtual bool IsEnoughAmmo() => ammo.GetLoadedAmmo() >= muzzles.Count;

    private protected virtual bool IsCooldown() => Time.Now < readyTime - Clock.Step / 10;

    /// <summary>Whether pulling the trigger of an empty weapon clicks.</summary>
    private protected virtual bool FailAmmoAttackSound() => true;

    /// <summary>Begins a reload if one is due; false when nothing is left to shoot.</summary>
    private protected bool CheckReloading()
    {
        if (!isEquipped || ammo.IsReloading() || ammo.GetLoadedAmmo() > 0 && IsEnoughAmmo()) return true;
        return ammo.GetTotalAmmo() > 0 && ammo.StartReloading();
    }

    private static Transform[] EyesOf(IPlayerPresenter presenter) => presenter.GetModelHelper() is { } model
        && model.GetBoneTransform(HumanBone.RightEye) is { } right && model.GetBoneTransform(HumanBone.LeftEye) is { } left ? [right, left] : NoMuzzles;

    private bool IsNeedProcessSlot() =>
        isEquipped && !IsCooldown() && PlayerManager.IsAlive() && CurrentActorProcessor.CurrentActorCanShoot() && CanShotUnderWater();

    private bool CanShotUnderWater() => RangeWeapon.CanShootUnderwater
        || waterManager.GetWaterInteractionType(PlayerManager.GetPlayerPosition()) is not (WaterInteractionType.Swiming or WaterInteractionType.Underwater);

    private void DoAttack()
    {
        isRising = firesWhenUp = false;
        Attack();
        // A hit may have changed what is in the hand.
        if (!isEquipped) return;
        // A shot has to wait for the next physics step. The shot after it comes earlier by the same time, so that the fire rate is right.
        readyTime = MathF.Max(readyTime, Time.Now - Clock.Step) + ShotUtils.GetAttackDelay(RangeWeapon);
        HeatWeapon();
        MakeCriminal();
        DecreaseAmmo();
    }

    private void FailAmmoAttack()
    {
        if (!inputLackAmmoSound) return;
        inputLackAmmoSound = false;
        if (FailAmmoAttackSound() && muzzles.Count > 0) SoundManager.Play(RangeWeapon.FailedAttackSound, muzzles[0].Position, 0);
        if (!CheckReloading() && RangeWeapon.IsConsumableWeapon) inventoryManager.SwitchWeapon(true);
    }

    /// <summary>Spins the weapon up while the trigger is held, and down again at the same speed.</summary>
    private void AnimationUpdate(bool attack)
    {
        preAttackAnimationRemain = Maths.Clamp(preAttackAnimationRemain + (attack ? -Clock.Step : Clock.Step), 0, RangeWeapon.StartDelay);
        if (!weaponAnimator.IsAlive) return;
        weaponAnimator!.Set(WeaponAnimationsContainer.ShootingHash, preAttackAnimationRemain == 0);
        weaponAnimator.Set(WeaponAnimationsContainer.PrepareHash, preAttackAnimationRemain > 0 && preAttackAnimationRemain < RangeWeapon.StartDelay);
    }

    private void HeatWeapon()
    {
        if (RangeWeapon.HeatUpPerAttack <= 0) return;
        heat = Maths.Clamp01(heat + RangeWeapon.HeatUpPerAttack);
        overHeated |= Maths.AreClose(heat, 1);
        ShowHeat();
    }

    private void ProcessHeat()
    {
        // A cold weapon must not change the display, because another one may be hot.
        if (!isEquipped || RangeWeapon.HeatUpPerAttack <= 0 || heat <= 0) return;
        heat = Maths.Clamp01(heat - Clock.Step / RangeWeapon.FullCoolOffTime / (1 + (overHeated ? RangeWeapon.OverHeatPenalty : 0)));
        if (heat <= RangeWeapon.OverclockBorder) overHeated = false;
        ShowHeat();
    }

    private void ShowHeat() => DefaultUIController.SetWeaponHeat(heat, RangeWeapon.OverclockBorder, overHeated, overclockMsg ?? "");
}
