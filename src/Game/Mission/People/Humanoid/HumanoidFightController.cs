using Anim = Ostrel.Zelkor.Mission.HumanoidAnimationsContainer;

namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Makes a body fight by hand, one move at a time: it goes up to the target, strikes, and returns to its guard. While it fights, its movement controller
/// does not run.
/// </summary>
public class HumanoidFightController(IUniversalDialer dialer, ISoundManager soundManager, bool useSwitchMeleeAnimation)
{
    protected const float MaxChaseDistance = 5;

    private const float ChaseTime = 1.5f, ChaseSpeed = 2, ChaseAngleSpeed = 10;

    /// <summary>Metres above the ground.</summary>
    private const float Saddle = 0.6f;

    private enum PlayerState { Chase = 0, ChaseComplete = 1, Idle = 2, Kick = 3 }

    private Body? controlledRigidbody;
    private IReadOnlyList<MeleeFightMoveInfo> movesFightInfos = [];
    private PlayerState currentPlayerState;
    private int weaponLayerWeightIndex = -1, hitID, meleeFightMoveInfoID = -1;
    private float haltLeft, forwardTimer, animTime, currentChaseTime, currentTime;
    private bool isProcessed, canTouchTarget, onGround = true;
    private Vector3 targetPosition;

    protected IUniversalDialer Dialer { get; } = dialer;
    protected ISoundManager SoundManager { get; } = soundManager;
    protected IWeapon? CurWeapon { get; private set; }
    protected Transform ControlledTransform { get; private set; } = null!;
    protected Animator ControlledAnimator { get; private set; } = null!;
    protected ModelHelper? ModelHelper { get; private set; }
    protected MeleeFightMoveInfo CurrentMoveInfo { get; private set; } = null!;

    /// <summary>The runtime id of the fighter.</summary>
    protected int Id { get; private set; } = -1;

    /// <summary>The runtime id of the target; −1 for none.</summary>
    protected int CurrentTarget { get; set; } = -1;

    /// <summary>The blow of this move has landed.</summary>
    protected bool IsTargetHitted { get; set; }

    /// <summary>This move has also struck at others in front of the fighter.</summary>
    protected bool IsTryOtherHit { get; set; }

    public void SetMeleeFightMoveInfos(IReadOnlyList<MeleeFightMoveInfo> moves) => movesFightInfos = moves;
    public void SetUseSwitchAnimation(bool value) => useSwitchMeleeAnimation = value;
    public void SetWeapon(IWeapon? weapon) => CurWeapon = weapon;
    public void SetTarget(int targetId, Vector3 position) => (CurrentTarget, targetPosition) = (targetId, position);

    /// <summary>Takes over a body. If there is none, the controller lets the last body go, and its id is −1.</summary>
    public void Init(Body? rigidbody, Transform? transform, Animator? animator, int presenterID, ModelHelper? modelHelper)
    {
        (controlledRigidbody, ControlledTransform, ControlledAnimator, Id, ModelHelper) = (rigidbody, transform!, animator!, presenterID, modelHelper);
        weaponLayerWeightIndex = animator.IsAlive ? animator.FindLayer(Anim.WeaponLayerName) : -1;
    }

    /// <summary>A move is under way.</summary>
    public bool IsProcessed() => isProcessed;

    /// <summary>The fighter is still on the way to the target.</summary>
    public bool IsChase() => currentPlayerState == PlayerState.Chase;

    public bool OnGround() => onGround;

    /// <summary>Ends the move and forgets the target.</summary>
    public void Reset()
    {
        (onGround, isProcessed, CurrentTarget) = (false, false, -1);
        if (ControlledAnimator.IsAlive) ControlledAnimator.Set(Anim.FightHash, false);
    }

    /// <summary>Ends the move.</summary>
    public void Release()
    {
        if (!isProcessed) return;
        isProcessed = false;
        if (haltLeft > 0) (haltLeft, ControlledAnimator.Speed) = (0, 1);
        SetupAnimator(false);
    }

    /// <summary>One physics step. Begins a new move when none is under way.</summary>
    public void MoveProcess()
    {
        if (movesFightInfos.Count == 0) return;
        if (!isProcessed) BeginMove();
        else
        {
            onGround = controlledRigidbody!.Get<Walker>() is not { IsGrounded: false };
            if (!onGround)
            {
                Reset();
                return;
            }
            Continue();
            // The blow may have ended the fight. The body is gone then.
            if (Id == -1) return;
        }
        Turn();
        ControlledAnimator.SetWeight(weaponLayerWeightIndex, 0);
    }

    /// <summary>Seconds for which the animation stops when a blow hits, so that the player feels it.</summary>
    protected virtual float Halt => 0;

    /// <summary>Seconds for which the arm goes back before the blow.</summary>
    protected virtual float Windup => 0.3f;

    /// <summary>A fighter steps back from a target that is too near.</summary>
    private const float
        Room = 0.8f, // metres between the two
        GivesGround = 2; // how quickly, in m/s

    /// <summary>A fighter follows a target that backs away from his blow.</summary>
    private const float
        LungesFrom = 0.9f, // the share of the blow's reach from which on he follows
        LongestLunge = 1; // metres beyond the reach at which he gives up

    private const float WindupSpeed = 0.25f;
    private float windupLeft;

    /// <summary>Seconds by which the sound of the swing comes before the blow.</summary>
    private const float SwingLead = 0.12f;
    private bool isSwinging;

    /// <summary>How quickly the fighter starts towards his target, per second.</summary>
    protected virtual float Haste => ChaseSpeed;

    /// <summary>The share of a blow's reach at which the fighter is too near and first steps back. Otherwise he would strike through his target.</summary>
    protected virtual float Closest => 0.75f;

    /// <summary>The speed in m/s at which he follows a target that backs away from his blow.</summary>
    protected virtual float Lunge => 0;

    protected virtual void UpdateAim() => ControlledAnimator.Set(Anim.AimAnimationParameterHash, false);
    protected virtual Vector3 GetTargetPosition() => targetPosition;

    /// <summary>The direction in which to turn during a move; zero for none.</summary>
    protected virtual Vector3 GetFacing() => CurrentTarget == -1 ? default : GetTargetPosition() - ControlledTransform.Position;

    /// <summary>Hits the target, or only threatens it.</summary>
    protected virtual void HitTarget(bool aggroOnly)
    {
        if (CurrentTarget == -1 || IsTargetHitted) return;
        IsTargetHitted = !aggroOnly;
        if (!aggroOnly) HitMelee(CurrentTarget, CurWeapon?.Damage ?? 0, 0);
    }

    /// <summary>Called when a move begins. Derived classes choose the target here.</summary>
    protected virtual void SelectTarget() { }

    /// <summary>Called in every step from the blow on, whether it has hit or not.</summary>
    protected virtual void TryOtherHit()
    {
        if (IsTryOtherHit) return;
        IsTryOtherHit = true;
    }

    protected virtual float GetCurrentAnimationSpeed() => CurrentMoveInfo.GetAnimationSpeed();

    protected void HitMelee(int targetId, float damage, float equilibriumDamage)
    {
        if (damage > 0) haltLeft = Halt;
        Dialer.Dial<IMeleeHitReceiverManager>(targetId, false).HitMelee(new()
        {
            OwnerId = targetId,
            OtherId = Id,
            Damage = damage,
            EquilibriumDamage = equilibriumDamage,
            DamageType = CurWeapon?.DmgType ?? DamageType.Blunt,
            HitPos = GetHitPosition(),
            HitDir = ControlledTransform.Forward,
        });
    }

    private Vector3 GetHitPosition() => ModelHelper?.GetBoneTransform(CurrentMoveInfo.GetAttackBone()) is { } bone
        ? bone.Position + bone.DirectionToWorld(CurrentMoveInfo.GetAttackBoneOffset())
        : ControlledTransform.Position + Vector3.UnitY;

    private void BeginMove()
    {
        SelectTarget();
        SelectMove();
        (currentChaseTime, currentPlayerState, isProcessed) = (0, PlayerState.Chase, true);
        canTouchTarget = IsTargetHitted = IsTryOtherHit = isSwinging = false;
        UpdateAim();
        ControlledAnimator.Ease();
        onGround = false;
    }

    private void Continue()
    {
        switch (currentPlayerState)
        {
            case PlayerState.Chase when ReadyToKick():
                currentPlayerState = PlayerState.ChaseComplete;
                if (canTouchTarget) HitTarget(true);
                SetupAnimator(true);
                break;
            case PlayerState.ChaseComplete:
                currentPlayerState = PlayerState.Idle;
                break;
            case PlayerState.Idle:
                forwardTimer = currentTime = 0;
                windupLeft = Windup;
                currentPlayerState = PlayerState.Kick;
                animTime = CurrentMoveInfo.GetAnimationEndTime() / GetCurrentAnimationSpeed();
                break;
            case PlayerState.Kick:
                Kick();
                break;
        }
    }

    private void Kick()
    {
        if (haltLeft > 0)
        {
            haltLeft -= Time.Delta;
            ControlledAnimator.Speed = haltLeft > 0 ? 0.05f : 1;
            return;
        }
        // The arm goes back slowly, so that the player can see the blow coming.
        var isWindingUp = windupLeft > 0;
        if (isWindingUp)
        {
            windupLeft -= Time.Delta;
            ControlledAnimator.Set(Anim.FightSpeedHash, GetCurrentAnimationSpeed() * (windupLeft > 0 ? WindupSpeed : 1));
        }
        currentTime += Time.Delta * (isWindingUp ? WindupSpeed : 1);
        ControlledAnimator.RootMotion = true;
        KeepRoom();
        if (!isSwinging && currentTime > MathF.Min(CurrentMoveInfo.GetHitTime(), animTime) - SwingLead)
        {
            isSwinging = true;
            SoundManager.Play("Attack/Melee", ControlledTransform, 0);
        }
        // Even in a fast animation, the blow comes before its end.
        if (currentTime > MathF.Min(CurrentMoveInfo.GetHitTime(), animTime - Time.Delta))
        {
            if (CurrentTarget != -1)
            {
                canTouchTarget = DistanceToTarget() <= CurrentMoveInfo.GetShift();
                if (canTouchTarget) HitTarget(false);
            }
            if (Id != -1) TryOtherHit();
        }
        if (currentTime <= animTime || Id == -1) return;
        SetupAnimator(false);
        isProcessed = false;
    }

    /// <summary>
    /// Keeps the distance to the target during a blow. The fighter steps back if the target is too near, so that one can see the blow, and follows it if it
    /// backs away.
    /// </summary>
    private void KeepRoom()
    {
        if (CurrentTarget == -1) return;
        var away = (ControlledTransform.Position - GetTargetPosition()) with { Y = 0 };
        var far = away.Length();
        var pace = far < Room ? GivesGround : !IsTargetHitted && far > CurrentMoveInfo.GetShift() * LungesFrom
            && far < CurrentMoveInfo.GetShift() + LongestLunge ? -Lunge : 0;
        if (pace != 0) controlledRigidbody!.MoveByAnimation(Maths.Normalise(away) * pace * Time.Delta, 0);
    }

    /// <summary>Arms reach somebody on a saddle or a step as well as on level ground.</summary>
    private float DistanceToTarget()
    {
        var way = GetTargetPosition() - ControlledTransform.Position;
        return (way with { Y = MathF.Max(0, MathF.Abs(way.Y) - Saddle) }).Length();
    }

    private void SelectMove()
    {
        var index = World.Current.Random.Range(0, movesFightInfos.Count);
        if (index == meleeFightMoveInfoID && movesFightInfos.Count > 1) index = index == 0 ? 1 : index - 1;
        (meleeFightMoveInfoID, CurrentMoveInfo) = (index, movesFightInfos[index]);
        SetAnimations(CurrentMoveInfo.HitAnimation, CurrentMoveInfo.IdleAnimation);
        ControlledAnimator.Set(Anim.FightSpeedHash, GetCurrentAnimationSpeed());
    }

    private void SetAnimations(AnimationClip hitClip, AnimationClip idleClip)
    {
        if (!useSwitchMeleeAnimation || ControlledAnimator.Controller is not OverrideController clips) return;
        clips[Anim.IdleAnimationName] = idleClip;
        clips[hitID == 0 ? Anim.PunchTwoAnimationName : Anim.PunchOneAnimationName] = hitClip;
        hitID = 1 - hitID;
    }

    private void SetupAnimator(bool start)
    {
        ControlledAnimator.Set(Anim.FightHash, start);
        ControlledAnimator.Set(Anim.HitIDHash, hitID);
        if (start) ControlledAnimator.Fire(Anim.HitHash);
    }

    /// <summary>Steps towards the target or back from it. True when a blow would reach it, or the time is up.</summary>
    private bool ReadyToKick()
    {
        ControlledAnimator.Set(Anim.ForwardHash, 0f);
        ControlledAnimator.Set(Anim.SideHash, 0f);
        ControlledAnimator.Set(Anim.AimAnimationParameterHash, false);
        if (CurrentTarget == -1) return true;

        var distance = DistanceToTarget();
        var reach = CurrentMoveInfo.GetShift();
        canTouchTarget = distance >= reach * Closest && distance <= reach;
        currentChaseTime += Time.Delta;
        if (canTouchTarget || currentChaseTime > ChaseTime) return true;

        forwardTimer += Haste * Time.Delta;
        ControlledAnimator.Set(Anim.ForwardHash, Maths.Clamp01(forwardTimer) * (distance > reach ? 1 : -1));
        ControlledAnimator.RootMotion = true;
        return false;
    }

    private void Turn()
    {
        var towards = Maths.Normalise(GetFacing() with { Y = 0 });
        if (towards == Vector3.Zero) return;
        var share = Time.Delta * ChaseAngleSpeed * ControlledAnimator.Speed;
        ControlledTransform.Rotation = Maths.Slerp(ControlledTransform.Rotation, Maths.LookRotation(towards), share);
    }
}
