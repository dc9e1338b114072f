namespace Ostrel.Zelkor.Mission;

/// <summary>Controls the body of a boss. It attacks and makes special moves when the boss's behaviour asks for them, one at a time.</summary>
public abstract class BaseBossController
{
    /// <summary>Seconds of rest after a special move.</summary>
    private const float ActionGCD = 0.5f;

    private WireboxContext stashedContext = null!;
    private INPCShootManager npcShootManager = null!;
    private BossWeaponConfig[] weaponConfigs = [];
    private BossWeaponConfig? weaponForActionInUse;
    private SpecialMoveConfig? specialMoveToPerform;
    private Transform? actionTarget;
    private Vector3 actionTargetOffset;
    private bool isUnderWay, isPerformed;
    private float specialMoveComliteTime = float.NegativeInfinity, specialMoveCD;

    protected IBossPresenter CurrentPresenter { get; private set; } = null!;
    protected BossStatus CurrentStatus { get; private set; } = null!;
    protected Transform ControlledTransform { get; private set; } = null!;
    protected Animator ControlledAnimator { get; private set; } = null!;
    protected Vector3 MovementPoint { get; set; }
    protected bool MovementIsAllowed { get; private set; }

    /// <summary>It wants to go on, but its way ends here: the player is on a roof, below a quay or in the water.</summary>
    public virtual bool IsHeldUp => false;

    /// <summary>Whether nothing stands between its first weapon and the target.</summary>
    public bool Sees(Transform target, Vector3 offset) => npcShootManager.TargetInVision(MuzzleOf(weaponConfigs[0]).From, target, offset);

    public bool OnActionGCD => Time.Now - specialMoveComliteTime < ActionGCD;
    public bool OnSpecialMoveCD => Time.Now - specialMoveComliteTime < specialMoveCD;

    private bool IsBusy => weaponForActionInUse is not null || specialMoveToPerform is not null;

    public virtual void Init(WireboxContext context, BossStatus status, BossWeaponConfig[] weapons) =>
        (stashedContext, npcShootManager, CurrentStatus, weaponConfigs) = (context, context.GetBean<INPCShootManager>(), status, weapons);

    public virtual void SetPresenter(IBossPresenter presenter) =>
        (CurrentPresenter, ControlledTransform, ControlledAnimator) = (presenter, presenter.GetTransform(), presenter.GetAnimator());

    public virtual void DeInit() { }

    public BossStatus GetBossStatus() => CurrentStatus;
    public IBossPresenter GetBossPresenter() => CurrentPresenter;
    public Vector3 GetBossPosition() => ControlledTransform.Position;
    public Quaternion GetNPCRotation() => ControlledTransform.Rotation;
    public Vector3 GetMovementPoint() => MovementPoint;
    public virtual void SetMovementPoint(Vector3 point) => MovementPoint = point;
    public virtual void AllowMovement(bool isAllowed) => MovementIsAllowed = isAllowed;
    public virtual void ChangeSpeed(float speed) { }

    public virtual void BossDie() => ControlledAnimator.Set(BossAnimationsContainer.DieAnimStateHash, true);

    public virtual void ProcessUpdate()
    {
        ControlledAnimator.Set(BossAnimationsContainer.ActionGcdHash, OnActionGCD);
        ProcessAction();
        ProcessSpecialMove();
    }

    public virtual void ProcessFixedUpdate() { }

    /// <summary>Begins an attack. While the boss is busy or rests, or the weapon is not ready, nothing happens: ask again.</summary>
    public virtual void StartUseWeapon(Transform target, Vector3 targetOffset, int weaponIndex)
    {
        if (IsBusy || OnActionGCD) return;
        var weapon = weaponConfigs[weaponIndex];
        if (!npcShootManager.IsAvailableToShoot(weapon)) return;
        if (ControlledAnimator.Controller is OverrideController clips)
            clips[BossAnimationsContainer.ActionAnimationClipName] = weapon.BossWeaponSettings.AttackClip;
        ControlledAnimator.Fire(BossAnimationsContainer.ActionAnimStateHash);
        ControlledAnimator.Set(BossAnimationsContainer.ActionSpeedStateHash, weapon.BossWeaponSettings.ActionAnimSpeed);
        (weaponForActionInUse, actionTarget, actionTargetOffset) = (weapon, target, targetOffset);
    }

    /// <summary>Begins a special move. While the boss is busy or rests, nothing happens.</summary>
    /// <param name="moveIndex">An index beyond the last move means the last one.</param>
    public virtual void PerformSpecialMove(Transform target, int moveIndex)
    {
        var moves = CurrentStatus.BossInfo.SpecialMoves;
        if (IsBusy || OnActionGCD || OnSpecialMoveCD || moves.Count == 0) return;
        var move = specialMoveToPerform = moves[Math.Min(moveIndex, moves.Count - 1)];
        if (ControlledAnimator.Controller is OverrideController clips) clips[move.AnimationClipToRewrite] = move.AnimationClip;
        ControlledAnimator.Fire(move.TriggerHash);
        ControlledAnimator.Set(move.SpeedParamHash, move.AnimSpeed);
        actionTarget = target;
        RotateOnActionTarget();
    }

    /// <summary>Whether the weapon has to be reloaded. The question also begins the reloading.</summary>
    public bool IsOutOfShots(int weaponIndex)
    {
        var weapon = weaponConfigs[weaponIndex];
        return !npcShootManager.IsAvailableToShoot(weapon) && weapon.CartridgeAmmo < 1;
    }

    protected virtual void RotateOnActionTarget()
    {
        if (actionTarget is not { Object.IsAlive: true }) return;
        var way = (actionTarget.Position - ControlledTransform.Position) with { Y = 0 };
        if (way.LengthSquared() > 0.0001f) ControlledTransform.Rotation = Maths.LookRotation(way);
    }

    protected virtual void AttackWithRangeWeapon(Vector3 target, BossWeaponConfig weapon)
    {
        var (muzzle, from) = MuzzleOf(weapon);
        npcShootManager.NPCShoot(CurrentStatus.BossID, weapon, muzzle, from, Maths.Normalise(target - from));
    }

    protected virtual void AttackWithProjectileWeapon(Vector3 target, BossWeaponConfig weapon)
    {
        var (muzzle, from) = MuzzleOf(weapon);
        npcShootManager.ShootProjectile(CurrentStatus.BossID, weapon, muzzle, from, target, Vector3.Zero);
    }

    private (Transform Muzzle, Vector3 From) MuzzleOf(BossWeaponConfig weapon)
    {
        var muzzle = CurrentPresenter.GetModelHelper().GetBoneTransform(weapon.BossWeaponSettings.PerformBone)!;
        return (muzzle, muzzle.ToWorld(weapon.BossWeaponSettings.BoneOffset));
    }

    private void ProcessAction()
    {
        if (weaponForActionInUse is not { } weapon) return;
        var isOver = IsOver(1, BossAnimationsContainer.ActionAnimTagHash, weapon.BossWeaponSettings.ActionMoment, out var isTime);
        if (isUnderWay) RotateOnActionTarget();
        if (isTime && actionTarget is { Object.IsAlive: true })
        {
            var target = actionTarget.Position + actionTargetOffset;
            if (weapon.Weapon.WeaponType == WeaponType.Range) AttackWithRangeWeapon(target, weapon);
            else if (weapon.Weapon.WeaponType == WeaponType.Projectile) AttackWithProjectileWeapon(target, weapon);
        }
        if (!isOver) return;
        ControlledAnimator.Unfire(BossAnimationsContainer.ActionAnimStateHash);
        weaponForActionInUse = null;
    }

    private void ProcessSpecialMove()
    {
        if (specialMoveToPerform is not { } move) return;
        var isOver = IsOver(move.StateLayer, move.StateTagHash, move.ResultMoment, out var isTime);
        if (isTime) move.MoveResult?.Perform(stashedContext, this);
        if (!isOver) return;
        ControlledAnimator.Unfire(move.TriggerHash);
        (specialMoveToPerform, specialMoveComliteTime, specialMoveCD) = (null, Time.Now, move.MoveColldown);
    }

    /// <summary>
    /// Whether the present action is over, because its animation state was entered and has ended. It may end before the action has had its
    /// effect.
    /// </summary>
    private bool IsOver(int layer, int tag, float moment, out bool isTime)
    {
        var state = ControlledAnimator.State(layer);
        var isInState = state.Is(tag);
        isTime = isInState && !isPerformed && state.Time >= moment;
        var isOver = isUnderWay && !isInState;
        (isUnderWay, isPerformed) = isOver ? (false, false) : (isInState, isPerformed || isTime);
        return isOver;
    }
}

/// <summary>A boss that walks.</summary>
public sealed class TransformerBossController : BaseBossController
{
    /// <summary>Metres that its target must have moved before the boss looks for a new path.</summary>
    private const float Notice = 0.4f;

    /// <summary>Seconds without a step after which its way has ended.</summary>
    private const float Patience = 1;

    private NavAgent navMeshAgent = null!;
    private float lastStep;

    public override bool IsHeldUp => Time.Now - lastStep > Patience;

    public override void SetPresenter(IBossPresenter presenter)
    {
        base.SetPresenter(presenter);
        (navMeshAgent, lastStep) = (presenter.GetNavMeshAgent(), Time.Now);
        // The agent comes from a pool. Switched on anew, it finds out where it is.
        navMeshAgent.IsEnabled = false;
        navMeshAgent.IsEnabled = true;
    }

    public override void SetMovementPoint(Vector3 point)
    {
        if (Vector3.Distance(point, MovementPoint) < Notice || !navMeshAgent.IsOnMesh) return;
        MovementPoint = point;
        navMeshAgent.Destination = point;
    }

    public override void ChangeSpeed(float speed) => navMeshAgent.Speed = speed;

    public override void ProcessFixedUpdate()
    {
        navMeshAgent.IsStopped = !MovementIsAllowed || MovementPoint == Vector3.Zero;
        if (navMeshAgent.IsStopped || navMeshAgent.Velocity.Length() > 0.1f) lastStep = Time.Now;
        ControlledAnimator.Set(BossAnimationsContainer.VelocityStateHash, navMeshAgent.Velocity.Length());
    }

    public override void BossDie()
    {
        base.BossDie();
        navMeshAgent.IsStopped = true;
    }
}

/// <summary>Names that the animators of all bosses share.</summary>
public static class BossAnimationsContainer
{
    public const string ActionAnimationClipName = "DummyAction", VelocityAnimationStateName = "Velocity", OnActionGcdAnimationStateName = "OnActionGCD",
        DieAnimationStateName = "Die", ActionStateParameter = "ActionState", DoActionAnimationStateName = "DoAction",
        ActionSpeedAnimationStateName = "ActionSpeed";

    public static readonly int VelocityStateHash = Animator.Hash(VelocityAnimationStateName), ActionGcdHash = Animator.Hash(OnActionGcdAnimationStateName),
        DieAnimStateHash = Animator.Hash(DieAnimationStateName), ActionAnimTagHash = Animator.Hash(ActionStateParameter),
        ActionAnimStateHash = Animator.Hash(DoActionAnimationStateName), ActionSpeedStateHash = Animator.Hash(ActionSpeedAnimationStateName);
}
