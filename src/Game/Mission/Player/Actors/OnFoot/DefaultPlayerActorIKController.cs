using static Ostrel.Zelkor.Mission.HumanoidIKUtilityExtensions;

namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Makes the body hold a gun and aim it: hands and elbow follow points that turn with the aim, the eyes look there, and the
/// left hand lets go to reload. The body must play an override controller.
/// </summary>
public sealed class DefaultPlayerActorIKController : ISubBean
{
    private const float BodyIKWeight = 0.4f, LookAtPointDistance = 100, CurveReloadUpDownTime = 0.1f;

    /// <summary>Seconds.</summary>
    private const float
        RaiseTime = 0.08f, // in which the arms come up to aim
        LowerTime = 0.2f; // in which the clips take over again

    /// <summary>Degrees that the gun tips up for each metre that a shot pushes it back.</summary>
    private const float MuzzleRise = 80;

    private static readonly int weaponReloadSpeedHash = Animator.Hash(WeaponReloadSpeedParamName);

    [Inject] private IPoolManager poolManager = null!;
    [Inject] private IPlayerManager playerManager = null!;

    private Animator animator = null!;
    private Transform currentTransform = null!;
    private OverrideController? animatorController;
    private WeaponIKSettings? weaponIKSettings;
    private WeaponIKPoints? ikPoints;
    private HumanBone weaponIKPointsParent;
    private Curve weaponLayerWeightSmoothCurve = null!, reloadWeightSmoothCurve = null!, itemUseWeightSmoothCurve = null!;
    private float ikWeight, raised, reloadIKWeight = 1, doActionWeight;
    private float lastRechargeTime = float.MaxValue, lastShootTime = float.MinValue, lastUpdateWeaponLayerWeightTime = float.MinValue;
    private float weaponLayerWeightReloadTime = 1, weaponLayerWeightShootTime = 1, itemUseWeightSmoothTime, itemUseWeightSmoothStartTime = float.MinValue;
    private int weaponLayerWeightIndex = -1;
    private Vector3 lookAtDirection = Vector3.UnitZ, lookAtDirectionOffset;

    /// <summary>Takes over the present body.</summary>
    public void Init()
    {
        var presenter = playerManager.GetCurrentPlayerPresenter();
        (animator, currentTransform) = (presenter.GetAnimator(), presenter.GetTransform());
        animatorController = (OverrideController)animator.Controller!;
        raised = 0;
        (weaponLayerWeightSmoothCurve, reloadWeightSmoothCurve) = (CreateCurve(), CreateCurve());
        itemUseWeightSmoothCurve = CreateCurve().UpdateCurve(out itemUseWeightSmoothTime, animatorController[ItemUseAnimationName]!.Seconds);
    }

    public void DeInit() => animatorController = null;

    /// <summary>How much hands and head follow the gun, 0 to 1.</summary>
    public void SetIKWeight(float value) => ikWeight = Maths.Clamp01(value);

    public void SetPlayerLookAtDirection(Vector3 direction) => lookAtDirection = direction;

    /// <summary>Where the last shot went, so that the gun is seen to scatter.</summary>
    public void SetHitPosition(Vector3 hitPosition)
    {
        if (ikPoints.IsAlive) lookAtDirectionOffset = Maths.Normalise(hitPosition - ikPoints.WeaponPivot.Position) - Maths.Normalise(lookAtDirection);
    }

    public void PlayerRecharge()
    {
        ShowWeaponLayer(weaponLayerWeightReloadTime);
        lastRechargeTime = Time.Now;
    }

    public void PlayerShoot()
    {
        ShowWeaponLayer(weaponLayerWeightShootTime);
        lastShootTime = Time.Now;
    }

    /// <summary>Plays the animation for using an item. Without a new clip, it plays the previous one.</summary>
    public void PlayItemUsingAnimation(AnimationClip? usingAnimation)
    {
        if (usingAnimation is not null && animatorController is not null)
        {
            animatorController[ItemUseAnimationName] = usingAnimation;
            itemUseWeightSmoothCurve = itemUseWeightSmoothCurve.UpdateCurve(out itemUseWeightSmoothTime, usingAnimation.Seconds);
        }
        itemUseWeightSmoothStartTime = Time.Now;
    }

    /// <summary>Fits clips and hands to a gun. Other weapons change nothing.</summary>
    public void SetWeaponConfig(IWeapon weapon)
    {
        if (weapon is not IRangeWeapon { WeaponIKSettings: { } settings } gun) return;
        weaponLayerWeightIndex = animator.FindLayer(HumanoidAnimationsContainer.WeaponLayerName);
        animator.Ease();
        animatorController!.Clear();
        if (gun.AnimatorOverrideControllerForPlayer is { } clips) animatorController.Apply(clips);
        (weaponLayerWeightReloadTime, weaponLayerWeightShootTime) = (1 / gun.ReloadSpeed, 1 / gun.FireRate);
        var upDownTime = CurveReloadUpDownTime * weaponLayerWeightReloadTime;
        reloadWeightSmoothCurve = reloadWeightSmoothCurve.UpdateCurve(weaponLayerWeightReloadTime - 2 * upDownTime, upDownTime);
        animator.Set(weaponReloadSpeedHash, animatorController[WeaponReloadAnimationName]!.Seconds / weaponLayerWeightReloadTime);

        poolManager.ReturnToPool(ikPoints);
        (weaponIKSettings, weaponIKPointsParent) = (settings, settings.IKParent);
        // An arm that throws is led by its clips alone.
        ikPoints = settings.IKPointsPrefab is { } points
            ? poolManager.GetFromPool<WeaponIKPoints>(points, animator.PositionOf(weaponIKPointsParent), Quaternion.Identity) : null;
    }

    /// <summary>How far the gun may turn away from where the body faces.</summary>
    public void ChangeCurrentYLimit(int limit) => weaponIKSettings?.RotationLimiter.ChangeCurrentYLimit(limit);

    public void ResetCurrentYLimit() => weaponIKSettings?.RotationLimiter.ResetCurrentYLimit();

    /// <summary>Once a frame while a gun is in hand.</summary>
    public void ProcessUpdate()
    {
        var weaponLayerWeight = weaponLayerWeightSmoothCurve[Time.Now - lastUpdateWeaponLayerWeightTime];
        var sinceItemUse = Time.Now - itemUseWeightSmoothStartTime;
        if (sinceItemUse <= itemUseWeightSmoothTime) doActionWeight = itemUseWeightSmoothCurve[sinceItemUse];
        animator.SetWeight(weaponLayerWeightIndex, weaponLayerWeight + doActionWeight);
        reloadIKWeight = 1 - reloadWeightSmoothCurve[Time.Now - lastRechargeTime];
    }

    /// <summary>In the animator's solving pass.</summary>
    public void ProcessPlayerAnimatorIK(int layerIndex)
    {
        if (layerIndex == 0) raised = Maths.MoveTowards(raised, ikWeight, Time.Delta / (raised < ikWeight ? RaiseTime : LowerTime));
        if (raised <= 0 || weaponIKSettings is null || !ikPoints.IsAlive) return;
        var pivot = Aim(weaponIKSettings, ikPoints);
        var handWeight = raised * reloadIKWeight;
        animator.Reach(Limb.RightHand, ikPoints.RightHandPoint.Position, ikPoints.RightHandPoint.Rotation, handWeight);
        animator.Bend(Limb.RightHand, ikPoints.RightElbowPoint.Position, handWeight);
        animator.Reach(Limb.LeftHand, ikPoints.LeftHandPoint.Position, ikPoints.LeftHandPoint.Rotation, handWeight * (1 - doActionWeight));
        animator.LookAt(pivot.Position + pivot.Forward * LookAtPointDistance, raised, BodyIKWeight);
    }

    /// <summary>Turns the points to the aim, with the kick of the last shot.</summary>
    private Transform Aim(WeaponIKSettings settings, WeaponIKPoints points)
    {
        var (shoulder, direction, recoil) = (animator.PositionOf(weaponIKPointsParent), Maths.Normalise(lookAtDirection), 0f);
        var sinceShot = Time.Now - lastShootTime;
        if (sinceShot < settings.GetScatterIKWeightCurveLength())
        {
            recoil = settings.ScatterIKWeightCurve![sinceShot];
            direction += lookAtDirectionOffset * recoil;
        }
        var rotation = Maths.LookRotation(direction);
        settings.RotationLimiter.ClampRotation(currentTransform.Rotation, ref rotation, out _);
        points.Transform.Position = shoulder;
        var kick = settings.IKRecoilShift * recoil;
        points.WeaponPivot.Place(shoulder - Vector3.Transform(Vector3.UnitZ, rotation) * kick, rotation * Maths.Euler(-kick * MuzzleRise, 0, 0));
        return points.WeaponPivot;
    }

    /// <summary>
    /// Shows the weapon layer for this time, in seconds. The layer has its full weight at once. Only if it was still rising after the last call, it
    /// rises again.
    /// </summary>
    private void ShowWeaponLayer(float stay)
    {
        if (animator.Weight(weaponLayerWeightIndex) < 0.1f) animator.Ease();
        lastUpdateWeaponLayerWeightTime = Time.Now - lastUpdateWeaponLayerWeightTime >= CurveUpTime ? Time.Now - CurveUpTime : Time.Now;
        weaponLayerWeightSmoothCurve = weaponLayerWeightSmoothCurve.UpdateCurve(out _, stay);
    }
}
