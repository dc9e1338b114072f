namespace Ostrel.Zelkor.Mission;

/// <summary>What the player carries and what he can do with it: weapon, stats, parachute.</summary>
public sealed partial class DefaultPlayerActor
{
    private const float MinSkateBoardingSkillValue = 0.5f, DelayAimTime = 1.5f;

    /// <summary>Degrees by which a shot turns the view, divided by the gun's stability.</summary>
    private const float KickPerScatter = 45;

    [Inject] private IInventoryManager inventoryManager = null!;
    [Inject] private IStatsManager statsManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private ISlotsManager slotsManager = null!;

    private bool hasRangeWeapon, eyeLaser, stares, isHideDuringRunning, isCanSkating, isCanDoSelfie;
    private float addFallDefence;
    private int parachutes;
    private List<ParachuteSupportInfo> allParachutes = null!;

    /// <summary>The sideways share of the next kick. It changes sides with every shot.</summary>
    private float kickAside = 0.25f;

    private void TakeWeapon(IWeapon weapon)
    {
        isHideDuringRunning = weapon.IsHideDuringRunning;
        hasRangeWeapon = weapon.WeaponType is not (WeaponType.Melee or WeaponType.LaserVision);
        eyeLaser = weapon.WeaponType == WeaponType.LaserVision;
        playerPresenter!.GetAnimator().Set(PlayerAnimationsContainer.HasWeaponHash, hasRangeWeapon);

        var info = inventoryManager.GetCurrentWeaponInfo();
        isCanDoSelfie = info?.WeaponAbility == WeaponAbilityType.SelfieStick;
        usesButt = false;
        if (hasRangeWeapon || weapon.WeaponType == WeaponType.Melee)
        {
            fightController.SetWeapon(hasRangeWeapon ? buttOfGun : weapon);
            if ((hasRangeWeapon ? buttOfGun : info) is MeleeWeaponInfo melee) fightController.SetMeleeFightMoveInfos(melee.MeleeFightMoveInfos);
        }
        SetWeaponDelay(hasRangeWeapon ? MathF.Max(DelayAimTime, weapon is IRangeWeapon gun ? 2 * gun.ThrowUpDelay : 0) : 0);
        if (hasRangeWeapon) ikController.SetWeaponConfig(weapon);
        else ikController.SetIKWeight(0);
    }

    /// <summary>If an opponent stands too near to reload, the player strikes with the gun.</summary>
    private void ChooseEndOfGun()
    {
        var isNeeded = fightController.IsProcessed() ? usesButt : shootInput && inventoryManager.GetLoadedAmmo() <= 0 && fightController.HasOpponentAtHand;
        if (isNeeded == usesButt) return;
        usesButt = isNeeded;
        playerPresenter!.GetAnimator().Set(PlayerAnimationsContainer.HasWeaponHash, !usesButt);
    }

    private void SetWeaponDelay(float delay)
    {
        movementController.SetWeaponDelay(delay);
        fightController.SetWeaponDelay(delay);
    }

    private void RefreshStats()
    {
        isCanSkating = statsManager.GetStatValue(StatTypes.AbilitySkateBoarding) >= MinSkateBoardingSkillValue;
        addFallDefence = statsManager.GetStatValue(StatTypes.FallDefence);
        movementController.SetAdditionalSpeed(statsManager.GetStatValue(StatTypes.RunSpeed));
        movementController.SetAdditionalJumpForce(statsManager.GetStatValue(StatTypes.JumpForce));
        movementController.SetGravityReduce(Maths.Clamp01(statsManager.GetStatValue(StatTypes.GravityReduce)));
    }

    private void CountParachutes()
    {
        var name = (slotsManager.GetSupportItemInSlot(SupportItemSlot.BackPack) as ParachuteSupportInfo)?.GetName();
        // An archetype does not wear the player's own things.
        parachutes = string.IsNullOrEmpty(name) || playerManager.IsArchetype ? 0 : isParachuteInfinity ? 1 : storageManager.GetItemCount(name);
    }

    /// <summary>When the last parachute of one kind is used up, the player wears another kind that he owns.</summary>
    private void PutOnNextParachute()
    {
        if (parachutes > 0 || playerManager.IsArchetype || slotsManager.GetSupportItemInSlot(SupportItemSlot.BackPack) is not ParachuteSupportInfo worn
            || storageManager.GetItemCount(worn.GetName()) > 0) return;
        foreach (var other in allParachutes)
        {
            if (storageManager.GetItemCount(other.GetName()) == 0) continue;
            slotsManager.EquipItem(other.GetName());
            return;
        }
    }

    private void OnChangeWeapon(InventoryEventParametrs parametrs)
    {
        if (parametrs.WeaponParametrs.NewCurrentWeapon is { } weapon) TakeWeapon(weapon);
        soundManager.Play("Weapon/ChooseGun", playerPresenter!.GetTransform(), 0);
    }

    private void OnShot(PlayerShotEventParametrs parametrs)
    {
        playerPresenter!.GetAnimator().Fire(PlayerAnimationsContainer.ShootHash);
        ikController.SetHitPosition(parametrs.HitPosition);
        ikController.PlayerShoot();
        if (inventoryManager.GetCurrentWeapon() is not IRangeWeapon { Continuously: false, Stability: > 0 } gun) return;
        // The view always goes up, and to each side in turn, so that the player can learn to pull against it.
        kickAside = -kickAside;
        cameraManager.Kick(new Vector2(-1, kickAside) * (KickPerScatter / gun.Stability));
    }

    private void OnStartReload(InventoryEventParametrs parametrs)
    {
        playerPresenter!.GetAnimator().Fire(PlayerAnimationsContainer.ReloadHash);
        ikController.PlayerRecharge();
        if (inventoryManager.GetCurrentWeaponInfo() is RangeWeaponInfo gun) soundManager.Play(gun.RechargeSound, playerPresenter.GetTransform(), 0);
    }

    private void OnEndReload(InventoryEventParametrs parametrs) => playerPresenter!.GetAnimator().Unfire(PlayerAnimationsContainer.ReloadHash);
    private void OnStatsRecalculate(StatsRecalculateEventParametrs parametrs) => RefreshStats();
    private void OnStorageChange(StorageEventParametrs parametrs) => CountParachutes();
    private void OnSlotsChange(SlotsEquipmentEventParametrs parametrs) => CountParachutes();
    private void OnStaminaChange(PlayerEventParametrs parametrs) => movementController.SetStaminaAnimationState(parametrs.StaminaParametrs.IsExhausted ? 1 : 0);
}
