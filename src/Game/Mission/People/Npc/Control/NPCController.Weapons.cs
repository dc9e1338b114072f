/*
 * Keeps which weapon a character uses, whom it aims at and whether it can fire. ChangeWeapon
 * chooses an entry of the configured list, and SetShootTarget names the target that ShootInTarget
 * and the vision checks then use. The chosen weapon counts as current at once, but it may reach
 * the hand and the animator later, through TakeDelayedWeapon. Readiness to fire comes from
 * npcShootManager, while reload and change progress are kept in the weapon's own config.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>The character's weapons, its target and its shots.</summary>
public sealed partial class NPCController
{
    private const float CheckVisionValidResultPeriod = 0.8f;
    /// <summary>
    /// Cosine of the widest horizontal angle between facing and target at which it fires: 0.9 is
    /// about 26 degrees to either side.
    /// </summary>
    private const float SightLineDotForShooting = 0.9f;

    private static readonly int ShootHash = Animator.Hash("Shoot"), RechargeHash = Animator.Hash("Recharge"), ShootSpeedHash = Animator.Hash("ShootSpeed"),
        ReloadSpeedHash = Animator.Hash("WeaponReloadSpeed"), HasWeaponHash = Animator.Hash("HasWeapon");

    private IReadOnlyList<NPCWeaponConfig> npcWeaponsConfig = [];
    private NPCWeaponConfig? currentWeaponConfig;
    private Transform? shootTarget;
    private Vector3 lastTargetPosition, targetOffset;
    /// <summary>
    /// True while currentWeaponConfig already names the new weapon but the hand and the animator
    /// still have the old one.
    /// </summary>
    private bool delayedChangeWeapon;
    private float lastCheckVisionTime;
    private Transform? lastCheckVisionTransform;
    private bool lastCheckVisionResult;

    /// <summary>The animations for the present weapon.</summary>
    public OverrideController? WeaponClips => (currentWeaponConfig?.Weapon as IRangeWeapon)?.AnimatorOverrideControllerForPlayer;

    /// <summary>
    /// False without a weapon, whereas CurrentWeaponIsRanged is then true.
    /// </summary>
    public bool CurrentWeaponIsThrower => currentWeaponConfig?.Weapon.WeaponType == WeaponType.Thrower;
    public bool CurrentWeaponIsProjectile => currentWeaponConfig?.Weapon.WeaponType == WeaponType.Projectile;

    /// <summary>The name is misleading: true for all weapons except guns whose shots hit at once.</summary>
    public bool CurrentWeaponIsRanged => currentWeaponConfig?.Weapon.WeaponType != WeaponType.Range;

    /// <summary>The character reloads and cannot shoot yet.</summary>
    public bool IsRechargeState => currentWeaponConfig is { RechargeInProgress: true } weapon && !npcShootManager.IsAvailableToShoot(weapon);

    /// <summary>
    /// The list is kept, not copied, and its entries carry reload and change state. The present
    /// weapon stays until ChangeWeapon picks another.
    /// </summary>
    public void SetNPCWeaponConfig(IReadOnlyList<NPCWeaponConfig> usedWeapons) => npcWeaponsConfig = usedWeapons;
    public void SetUseSwitchMeleeAnimation(bool value) => humanoidFightController.SetUseSwitchAnimation(value);

    public bool IsHaveWeaponWithType(WeaponType weaponType) => Find(weaponType) >= 0;

    /// <exception cref="InvalidOperationException">The character has no such weapon.</exception>
    public void ChangeWeapon(WeaponType weaponType)
    {
        // Asking again for the same type costs nothing and leaves a pending change waiting.
        if (currentWeaponConfig?.Weapon.WeaponType == weaponType) return;
        var index = Find(weaponType);
        if (index < 0) throw new InvalidOperationException($"NPC '{presenter?.Object.Name}' doesn't have requirement weapon with type: '{weaponType}'");
        // A blow that has begun is finished first, with bare hands.
        delayedChangeWeapon = IsSetuped && weaponType != WeaponType.Melee && controlledAnimator.Weight(weaponLayerWeightIndex) < 1;
        // The flag has to be set before this call, which reads it to decide whether to apply the
        // weapon now. Melee never waits, so choosing it also cancels a pending wait.
        ChangeWeapon(index);
    }

    /// <summary>Sets the target. Without one the character stops aiming.</summary>
    public void SetShootTarget(Transform? target, Vector3 offset)
    {
        // A new target starts from its own position. Otherwise the movement given to
        // ShootProjectile would include the distance between the old target and the new one.
        if (target != shootTarget && target is not null) lastTargetPosition = target.Position;
        (shootTarget, targetOffset) = (target, offset);
    }

    public Transform? GetShootTarget() => shootTarget;

    /// <summary>Shoots once if the weapon is ready. Otherwise it is reloaded.</summary>
    public void ShootInTarget()
    {
        if (!shootTarget.IsAlive || inHittedState || currentWeaponConfig is not { } weapon) return;
        if (npcShootManager.IsAvailableToShoot(weapon))
        {
            // A ready weapon that points elsewhere neither fires nor reloads; the character has to
            // turn first.
            if (IsTargetOnSightLine()) Shoot(weapon);
        }
        else if (weapon is { RechargeStartTime: >= 0, RechargeInProgress: false } && IsSetuped)
        {
            controlledAnimator.Fire(RechargeHash);
            // Keeps later calls from starting the animation and the sound again during the same
            // reload.
            weapon.RechargeInProgress = true;
            if (weapon.Weapon is IRangeWeapon gun) soundManager.Play(gun.RechargeSound, presenter!.Transform, 0);
        }
    }

    public bool IsShootTargetInVision() => IsTargetInVision(shootTarget, targetOffset);

    /// <summary>Whether nothing stands between the character and a target. The answer may be some tenths of a second old.</summary>
    public bool IsTargetInVision(Transform? target, Vector3 offset)
    {
        if (!target.IsAlive || presenter is null) return false;
        // One answer is remembered, for one target. Asked at 10.0, it is reused at 10.5 and worked
        // out anew at 11.0. The offset is not compared, so a changed one counts only after the
        // period.
        if (target == lastCheckVisionTransform && Time.Now - lastCheckVisionTime <= CheckVisionValidResultPeriod) return lastCheckVisionResult;
        // Without a muzzle there is no point to look from, so the target counts as seen. This
        // answer is not remembered.
        if (!presenter.GetMuzzleProjection(out var from)) return true;
        (lastCheckVisionTransform, lastCheckVisionTime) = (target, Time.Now);
        return lastCheckVisionResult = npcShootManager.TargetInVision(from, target!, offset);
    }

    /// <summary>Takes the present weapon up again, after the character's animations were replaced.</summary>
    public void TakeUpWeapon()
    {
        if (IsSetuped && currentWeaponConfig is not null) HoldWeapon(currentWeaponConfig);
    }

    /// <summary>
    /// Gives the first entry of that type, so later duplicates are not reached, or −1 if there is
    /// none.
    /// </summary>
    private int Find(WeaponType weaponType)
    {
        for (var i = 0; i < npcWeaponsConfig.Count; i++)
            if (npcWeaponsConfig[i].Weapon.WeaponType == weaponType) return i;
        return -1;
    }

    private void ChangeWeapon(int weaponIndex)
    {
        if (weaponIndex >= npcWeaponsConfig.Count || currentWeaponConfig == npcWeaponsConfig[weaponIndex]) return;
        currentWeaponConfig = npcWeaponsConfig[weaponIndex];
        if (!delayedChangeWeapon) ApplyWeapons();
    }

    private void TakeDelayedWeapon()
    {
        // Waits for the weapon layer's full weight. What is then applied is the current config, so
        // the last choice made during the wait wins.
        if (!delayedChangeWeapon || controlledAnimator.Weight(weaponLayerWeightIndex) < 1) return;
        delayedChangeWeapon = false;
        ApplyWeapons();
    }

    private void ApplyWeapons()
    {
        if (!IsSetuped || currentWeaponConfig is not { } weapon) return;
        HoldWeapon(weapon);
        // A change already in progress keeps its start time, so applying the weapon again does not
        // prolong it.
        if (weapon.ChangeWeaponInProgress || weapon.Weapon.WeaponType == WeaponType.Melee) return;
        (weapon.ChangeWeaponInProgress, weapon.ChangeWeaponStartTime) = (true, Time.Now);
    }

    private void HoldWeapon(NPCWeaponConfig weapon)
    {
        presenter!.PlaceWeaponInHand(weapon);
        if (controlledAnimator.Controller is OverrideController clips && WeaponClips is { } own) clips.Apply(own);
        controlledAnimator.Set(ShootSpeedHash, weapon.ShootSpeed);
        controlledAnimator.Set(ReloadSpeedHash, weapon.ReloadSpeed);
        controlledAnimator.Set(HasWeaponHash, weapon.Weapon.WeaponType != WeaponType.Melee);
        if (weapon.Weapon is not NPCMeleeWeaponInfo melee) return;
        humanoidFightController.SetMeleeFightMoveInfos(melee.MeleeFightMoveInfos);
        humanoidFightController.SetWeapon(melee);
    }

    private bool IsTargetOnSightLine()
    {
        if (presenter is null || !presenter.GetMuzzleProjection(out var from)) return false;
        // Height is dropped from both directions, so a target on a roof can still be in line. One
        // 20 degrees to the side gives 0.94 and passes; 45 degrees gives 0.71 and fails.
        var line = Maths.Normalise((shootTarget!.Position + targetOffset - from) with { Y = 0 });
        return Vector3.Dot(line, Maths.Normalise(presenter.Transform.Forward with { Y = 0 })) >= SightLineDotForShooting;
    }

    private void Shoot(NPCWeaponConfig weapon)
    {
        // Checked before the animation fires, so that no shot is shown without a projectile or hit
        // behind it.
        if (!presenter!.GetMuzzleProjection(out var from) || !presenter.GetWeaponMuzzle(out var muzzle)) return;
        controlledAnimator.Fire(ShootHash);
        var aim = shootTarget!.Position + targetOffset;
        // A projectile gets the aim point and how far the target has moved from
        // lastTargetPosition; other weapons need just a direction.
        if (CurrentWeaponIsProjectile) npcShootManager.ShootProjectile(presenter.ID, weapon, muzzle!, from, aim, shootTarget.Position - lastTargetPosition);
        else npcShootManager.NPCShoot(presenter.ID, weapon, muzzle!, from, Maths.Normalise(aim - from));
    }
}
