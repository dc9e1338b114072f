using Anim = Ostrel.Zelkor.Mission.HumanoidAnimationsContainer;

namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Moves a body on foot, one physics step at a time. On the ground the animations set its pace, and the walker takes it over kerbs, stairs and slopes. In
/// the air it flies freely and can be steered a little.
/// </summary>
public class HumanoidMovementController(Surface highFrictionMaterial, Surface zeroFrictionMaterial, LayerMask groundLayerMask, ISoundManager soundManager)
{
    /// <summary>A jump is pulled down harder than a fall, so that the body does not seem to float.</summary>
    private const float
        JumpGravity = 16, // in m/s²
        JumpPace = 8; // m/s up or down; at a higher speed it is pulled as in a fall

    private const float GravityConstant = 20;
    private const float JumperTurnSpeedMultiplyer = 0.3f;
    private const float DefaultJumpPower = 6, JumpDelay = 0.25f;

    /// <summary>In m/s. A body that rises faster was thrown up, and did not run off an edge from which it could still jump.</summary>
    private const float ThrownUp = 0.5f;

    private const float AirControllPower = 2, InertiaCoefficient = 0.7f, AirSpeed = 3;
    private const float YInputForSprint = 1.2f, YInputForSprintWithoutStamina = 1;
    private const float moveTreshold = 0.1f;
    private const float AnimationDamping = 0.1f;

    /// <summary>Somebody who runs against a wall slows down.</summary>
    private const float
        LeastEffort = 0.3f, // the share of his pace that is left
        EffortTime = 0.5f; // seconds until he is as slow as that

    /// <summary>The event of walking clips when a foot comes down.</summary>
    private const string FootstepEvent = "Step";

    /// <summary>Seconds after which a body that hangs still without ground under it may jump.</summary>
    private const float WedgedTime = 0.5f;

    private Body controlledRigidbody = null!;
    private Transform controlledTransform = null!;
    private Collider mainCollider = null!;
    private Walker walker = null!;
    private bool onGround, onJumpAside, haveAdditionalJump;
    private float effort = 1, lastAirTime, lastGroundTime, lastMoveTime, jumpLeg, additionalJumpForce, gravityReduce;
    private Vector3 additionalJumpForceVector;

    protected Animator ControlledAnimator { get; private set; } = null!;

    /// <summary>Whether the body is in the air after a jump. It stays true until the body has stood on the ground for a moment.</summary>
    protected bool IsInJumping { get; private set; }

    /// <summary>Whether a leap aside is playing.</summary>
    public bool IsJumpAside => onJumpAside;

    /// <summary>Called once when the leap aside has ended.</summary>
    public Action? OnJumpAsideAction { private get; set; }

    /// <summary>Civilians have another animation for leaping aside.</summary>
    public FractionType Fraction { private get; set; }

    /// <summary>Takes over a body, at its present place and with its present speed.</summary>
    public void Init(Body rigidbody, Transform transform, Collider collider, Animator animator)
    {
        (controlledRigidbody, controlledTransform, mainCollider, ControlledAnimator) = (rigidbody, transform, collider, animator);
        walker = rigidbody.StandOn(groundLayerMask, collider, isRiding: UseAdditiveVelocityFromGround());
        onGround = walker.IsGrounded;
        animator.Happened += OnClipEvent;
        lastMoveTime = Time.Now;
    }

    /// <summary>Gives the body up. It keeps its speed.</summary>
    public void DeInit()
    {
        (IsInJumping, haveAdditionalJump, additionalJumpForceVector) = (false, false, default);
        if (walker.IsAlive) walker.IsEnabled = false;
        if (!ControlledAnimator.IsAlive) return;
        ControlledAnimator.RootMotion = false;
        ControlledAnimator.Happened -= OnClipEvent;
    }

    public bool OnGround() => onGround;

    /// <summary>The speed of the ground under it, in m/s.</summary>
    public float GroundSpeed => walker.IsGrounded && walker.Ground is { IsAlive: true, Body: { } ground } ? ground.Velocity.Length() : 0;

    /// <summary>The normal of the ground; straight up while it is in the air.</summary>
    public Vector3 GetNormal() => onGround ? walker.GroundNormal : Vector3.UnitY;

    /// <summary>The vertical speed with which it last came down.</summary>
    public float LandingSpeed => walker.LandingSpeed;

    public void SetAdditionalJumpForce(float value) => additionalJumpForce = value;

    /// <summary>Slows the fall: 0 is a usual fall, 1 the slowest.</summary>
    public void SetGravityReduce(float value) => gravityReduce = value;

    /// <summary>Throws the body up in the next step, also in the air. A force of zero cancels that.</summary>
    public void ApplyAdditionalJump(Vector3 force) => (haveAdditionalJump, additionalJumpForceVector) = (force != default, force);

    /// <summary>One physics step.</summary>
    public void MoveProcess(HumanoidMovementInput input)
    {
        var velocity = controlledRigidbody.Velocity;
        var moveVector = CalculateMoveVector(ref input);
        ExtraTurnRotation(input, moveVector);
        GroundCheck(velocity);
        if (!walker.IsGrounded) AirControl(moveVector, ref velocity);
        if (input.JumpInput && CanPushOff(velocity) && AdditionalJumpCondition()) Jump(moveVector, ref velocity);
        if (haveAdditionalJump) TakeAdditionalJump(ref velocity);
        if (!onGround && walker.IsGrounded) walker.Leave();
        if (!walker.IsGrounded) controlledRigidbody.Velocity = velocity;

        mainCollider.Surface = onGround && moveVector == Vector3.Zero ? highFrictionMaterial : zeroFrictionMaterial;
        UpdateAnimator(input, moveVector, velocity);
        if (input is { SprintInput: true, AimInput: false } && onGround && AdditionalSprintCondition()) OnSprint();
    }

    protected virtual Agility Agility => Agility.OfAnybody;

    /// <summary>Whether a requested jump may start.</summary>
    protected virtual bool AdditionalJumpCondition() => true;

    protected virtual void OnJump() => (lastAirTime, IsInJumping) = (Time.Now, true);

    /// <summary>Whether the body may sprint when it is asked to. Otherwise it only runs.</summary>
    protected virtual bool AdditionalSprintCondition() => true;

    /// <summary>Called in every step in which the body sprints on the ground.</summary>
    protected virtual void OnSprint() { }

    /// <summary>Whether the body goes along with moving ground.</summary>
    protected virtual bool UseAdditiveVelocityFromGround() => false;

    protected virtual void UpdateAnimator(in HumanoidMovementInput input, Vector3 moveVector, Vector3 velocity)
    {
        var animator = ControlledAnimator;
        if (onJumpAside && !animator.Is(GetJumpAsideHash()) && !animator.IsFading() && animator.State().NameHash != GetJumpAsideHash())
        {
            onJumpAside = false;
            OnJumpAsideAction?.Invoke();
        }
        animator.RootMotion = onGround;

        var localMove = input.AimInput ? new(input.SideInput, 0, input.ForwardInput) : controlledTransform.DirectionToLocal(moveVector);
        localMove *= MakeEffort();
        var forward = Maths.Clamp(localMove.Z, -1, input.SprintInput ? YInputForSprint : 1);
        animator.Set(Anim.ForwardHash, forward, AnimationDamping);
        animator.Set(Anim.SideAnimationParamHash, localMove.X, AnimationDamping);
        animator.Set(Anim.OnGroundAnimationParamHash, onGround);
        animator.Set(Anim.AimAnimationParameterHash, input.AimInput);
        // On the ground the last value stays, so that the pose of the jump does not change while it fades.
        if (!onGround) animator.Set(Anim.JumpParamHash, velocity.Y);
        if (onGround) jumpLeg = CalculateJumpLeg(forward);
        animator.Set(Anim.JumpLegAnimationStateHash, onGround ? 0 : jumpLeg, AnimationDamping);

        if (!input.JumpAsideInput) return;
        animator.Fire(GetJumpAsideHash());
        onJumpAside = true;
    }

    /// <summary>
    /// The share of its pace that a body keeps while something is in its way. A body that still moves at a third of its speed, as along a
    /// wall, does not slow down.
    /// </summary>
    private float MakeEffort() => effort = onGround
        ? Maths.MoveTowards(effort, Maths.Clamp(3 * walker.Headway, LeastEffort, 1), Time.Delta / EffortTime)
        : 1;

    private Vector3 CalculateMoveVector(ref HumanoidMovementInput input)
    {
        if (input is { SprintInput: true, AimInput: false })
        {
            // It sprints in the direction that was asked for, or forward if there was none.
            var pace = AdditionalSprintCondition() ? YInputForSprint : YInputForSprintWithoutStamina;
            var way = new Vector2(input.SideInput, input.ForwardInput);
            way = way.Length() < moveTreshold ? new(0, pace) : Vector2.Normalize(way) * pace;
            (input.SideInput, input.ForwardInput) = (way.X, way.Y);
        }
        var forward = Maths.Normalise(input.LookDirection with { Y = 0 });
        return input.ForwardInput * forward + input.SideInput * new Vector3(forward.Z, 0, -forward.X);
    }

    private void OnClipEvent(ClipEvent moment)
    {
        if (moment.Name == FootstepEvent && onGround && controlledRigidbody.Velocity.Length() > moveTreshold)
            soundManager.Play("Move/Human", controlledTransform, 0);
    }

    private void ExtraTurnRotation(in HumanoidMovementInput input, Vector3 moveVector)
    {
        var towards = controlledTransform.DirectionToLocal(input.AimInput ? input.LookDirection
            : input.FaceDirection != default ? input.FaceDirection : moveVector);
        var angle = MathF.Atan2(towards.X, towards.Z);
        if (input.AimInput) angle *= Maths.ToDegrees;
        else
        {
            var most = Agility.FastestTurn * Time.Delta;
            angle = Maths.Clamp(angle * Maths.Lerp(Agility.TurnRound, Agility.TurnAhead, towards.Z) * Time.Delta, -most, most);
        }
        if (input.JumperMovement) angle *= JumperTurnSpeedMultiplyer;
        // Also sets the body upright, if it was tilted.
        controlledTransform.Rotation = Maths.Euler(0, controlledTransform.Euler.Y + angle, 0);
    }

    private void GroundCheck(Vector3 velocity)
    {
        if (velocity.LengthSquared() > moveTreshold * moveTreshold) lastMoveTime = Time.Now;
        // A body that hangs still between two things counts as standing, so that it can jump off.
        onGround = walker.IsGrounded || Time.Now > lastMoveTime + WedgedTime;
        if (onGround) lastGroundTime = Time.Now;
        else lastAirTime = Time.Now;
        if (IsInJumping && Time.Now > lastAirTime + JumpDelay) IsInJumping = false;
    }

    /// <summary>Whether the body can jump: from the ground, or from an edge that it has only just left.</summary>
    private bool CanPushOff(Vector3 velocity) => onGround
        ? Time.Now > lastAirTime + Agility.JumpPause
        : !IsInJumping && velocity.Y < ThrownUp && Time.Now < lastGroundTime + Agility.EdgeGrace;

    private void Jump(Vector3 moveVector, ref Vector3 velocity)
    {
        var power = (additionalJumpForce + 1) * DefaultJumpPower;
        velocity = moveVector * DefaultJumpPower + Vector3.UnitY * (gravityReduce == 0 ? AgainstPull(power) : power);
        onGround = false;
        OnJump();
    }

    /// <summary>The take-off speed that reaches the usual height against the stronger pull of a jump.</summary>
    private static float AgainstPull(float speed)
    {
        var gravity = -Physics.Gravity.Y;
        var pulled = speed * MathF.Sqrt(JumpGravity / gravity);
        // A faster jump is pulled harder only after it has slowed down to JumpPace.
        return pulled <= JumpPace ? pulled : MathF.Sqrt(speed * speed + JumpPace * JumpPace * (1 - gravity / JumpGravity));
    }

    private void AirControl(Vector3 moveVector, ref Vector3 velocity)
    {
        var target = moveVector * (IsInJumping ? DefaultJumpPower : AirSpeed);
        // After running off an edge the body keeps more of its pace than after a jump.
        if (!IsInJumping) target += velocity * InertiaCoefficient;
        // Nobody gets faster in the air.
        target *= MathF.Min(1, MathF.Max(AirSpeed, (velocity with { Y = 0 }).Length()) / MathF.Max((target with { Y = 0 }).Length(), 0.001f));
        velocity = Maths.Lerp(velocity, target with { Y = velocity.Y }, AirControllPower * Time.Delta);
        if (IsInJumping && gravityReduce == 0 && MathF.Abs(velocity.Y) < JumpPace) velocity.Y -= (JumpGravity + Physics.Gravity.Y) * Time.Delta;
        if (gravityReduce > 0) controlledRigidbody.AddForce(Physics.Gravity * (-GravityConstant * gravityReduce));
    }

    private void TakeAdditionalJump(ref Vector3 velocity)
    {
        velocity += additionalJumpForceVector;
        (onGround, haveAdditionalJump, additionalJumpForceVector) = (false, false, default);
    }

    /// <summary>Which leg is ahead if the body leaves the ground now, and how far.</summary>
    private float CalculateJumpLeg(float forward) => Maths.Repeat(ControlledAnimator.State().Time + 0.2f, 1) < 0.5f ? forward : -forward;

    private int GetJumpAsideHash() => Fraction == FractionType.Civilian ? Anim.JumpAsideCivilianHash : Anim.JumpAsideHash;
}
