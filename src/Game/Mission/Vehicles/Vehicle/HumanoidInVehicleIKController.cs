using static Ostrel.Zelkor.Mission.HumanoidIKUtilityExtensions;

namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Keeps hands and feet on the parts that a seat has for them: wheel, handlebar, pedals, the grips of a jetpack. While the player shoots, his right hand
/// holds the gun, and his head and back turn to where it points.
/// </summary>
public sealed class HumanoidInVehicleIKController
{
    private const float LookAtPointDistance = 100, BodyIKWeight = 0.4f, LookAtLimitY = 0.5f, lookAtWeight = 1;

    /// <summary>Seconds in which the arms are raised, and lowered again.</summary>
    private const float RaiseTime = 0.14f;

    private HumanoidIKFollowTargets? targets;
    private IPlayerPresenter? currentPresenter;
    private Animator? animator;
    private float smoothTime, startTime, fromIKWeight, toIKWeight, ikWeight;
    private bool isShooting, isFreeLegs;
    private Vector3 lookDirection, lookPosition;
    private int weaponLayerIndex;

    /// <summary>Any of the targets may be missing. Without targets, the animation alone moves the body.</summary>
    public void SetIKTargets(HumanoidIKFollowTargets? followTargets) => targets = followTargets;

    public void SetPresenter(IPlayerPresenter presenter) => currentPresenter = presenter;
    public void SetAnimator(Animator animator) => this.animator = animator;

    /// <summary>Lets hands and feet take hold within this time, in seconds.</summary>
    public void StartIKControl(float smoothTime) => SetIKWeight(smoothTime, 0, 1);

    /// <summary>Lets hands and feet go within this time, in seconds.</summary>
    public void StopIkControl(float smoothTime)
    {
        PlayerStopShooting();
        SetIKWeight(smoothTime, 1, 0);
    }

    public void SetIKWeight(float smoothTime, float from, float to) =>
        (this.smoothTime, startTime, fromIKWeight, toIKWeight) = (smoothTime, Time.Now, from, to);

    /// <summary>Leaves the legs to the animation.</summary>
    public void FreeLegs(bool v) => isFreeLegs = v;

    /// <summary>Where the player aims, but never straight up or down.</summary>
    public void SetPlayerLookAtDirection(Vector3 direction)
    {
        lookDirection = direction with { Y = Maths.Clamp(direction.Y, -LookAtLimitY, LookAtLimitY) };
        lookPosition = currentPresenter!.GetTransform().Position + lookDirection * LookAtPointDistance;
    }

    public void PlayerStartShooting() => isShooting = true;
    public void PlayerStopShooting() => isShooting = false;

    /// <summary>Does nothing: the animation of reloading is enough.</summary>
    public void PlayerRecharge() { }

    /// <summary>Sets the animations for holding a gun. The animator must play an override controller.</summary>
    public void SetRangeWeaponConfig(IRangeWeapon weapon)
    {
        weaponLayerIndex = animator!.FindLayer(HumanoidAnimationsContainer.WeaponLayerName);
        var clips = (OverrideController)animator.Controller!;
        clips.Clear();
        if (weapon.AnimatorOverrideControllerForPlayer is { } own) clips.Apply(own);
        animator.Set(Animator.Hash(WeaponReloadSpeedParamName), clips[WeaponReloadAnimationName]!.Seconds * weapon.ReloadSpeed);
    }

    /// <summary>Call it when the animator lets others move its bones.</summary>
    public void ProcessPlayerAnimatorIK(int layerIndex)
    {
        if (animator is null) return;
        var raised = animator.Weight(weaponLayerIndex);
        if (layerIndex == 0) animator.SetWeight(weaponLayerIndex, raised = Maths.MoveTowards(raised, isShooting ? 1 : 0, Time.Delta / RaiseTime));
        if (targets is null) return;
        ikWeight = smoothTime <= 0 ? toIKWeight : Maths.Lerp(fromIKWeight, toIKWeight, (Time.Now - startTime) / smoothTime);
        targets.Lead(animator, ikWeight, ofRightHand: 1 - raised, withLegs: !isFreeLegs);
        if (raised == 0 || layerIndex != weaponLayerIndex) return;
        animator.LookAt(lookPosition, lookAtWeight * raised, lookAtWeight * BodyIKWeight);
        if (currentPresenter?.GetMuzzleTransform() is { } muzzle)
            animator.Turn(Limb.RightHand, FromMuzzleToLookDirection(animator, muzzle, lookDirection), ikWeight * raised);
    }

    /// <summary>The rotation of the right hand with which the muzzle points in a direction.</summary>
    public static Quaternion FromMuzzleToLookDirection(Animator animator, Transform muzzle, Vector3 viewDir)
    {
        var turn = Maths.LookRotation(viewDir, muzzle.Up, muzzle.Rotation) * Quaternion.Conjugate(muzzle.Rotation);
        // The last factor is the angle between the bone and the fingers.
        return turn * animator.RotationOf(HumanBone.RightHand) * Maths.Euler(90, 0, 0);
    }
}
