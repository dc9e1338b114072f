using Anim = Ostrel.Zelkor.Mission.HumanoidAnimationsContainer;

namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Moves a human body on foot, a physics step at a time. On the ground the animations set the pace and the walker takes
/// kerbs, stairs and slopes; in the air the body flies freely and can be steered a little.
/// </summary>
public class HumanoidMovementController(Surface highFrictionMaterial, Surface zeroFrictionMaterial, LayerMask groundLayerMask, ISoundManager soundManager)
{
    /// <summary>Pulls whoever jumps, in m/s², as long as he rises or falls slower than this: up and down again without floating.</summary>
    private const float JumpGravity = 16, JumpPace = 8;

    private const float GravityConstant = 20;
    private const float JumperTurnSpeedMultiplyer = 0.3f;
    private const float DefaultJumpPower = 6, JumpDelay = 0.25f;

    /// <summary>In m/s. A body that rises faster was thrown up and has no edge to push off.</summary>
    private const float ThrownUp = 0.5f;

    private const float AirControllPower = 2, InertiaCoefficient = 0.7f, AirSpeed = 3;
    private const float YInputForSprint = 1.2f, YInputForSprintWithoutStamina = 1;
    private const float moveTreshold = 0.1f;
    private const float AnimationDamping = 0.1f;

    /// <summary>The pace left to someone who runs against a wall, and the seconds until he sees that he gets nowhere.</summary>
    private const float LeastEffort = 0.3f, EffortTime = 0.5f;

    /// <summary>Told by walking clips whenever a foot comes down.</summary>
    private const string FootstepEvent = "Step";

    /// <summary>A body that rests on nothing one can stand on may jump off again after this time.</summary>
    private const float WedgedTime = 0.5f;

    private Body controlledRigidbody = null!;
    private Transform controlledTransform = null!;
    private Collider mainCollider = null!;
    private Walker walker = null!;
    private bool onGround, onJumpAside, haveAdditionalJump;
    private float effort = 1, lastAirTime, lastGroundTime, lastMoveTime, jumpLeg, additionalJumpForce, gravityReduce;
    private Vector3 additionalJumpForceVector;

    protected Animator ControlledAnimator { get; private set; } = null!;

    /// <summary>Airborne by a jump of its own, until it has stood for a moment.</summary>
    protected bool IsInJumping { get; private set; }

    /// <summary>Whether a leap aside is playing.</summary>
    public bool IsJumpAside => onJumpAside;

    /// <summary>Called once when the leap aside has ended.</summary>
    public Action? OnJumpAsideAction { private get; set; }

    /// <summary>Civilians leap aside in their own way.</summary>
    public FractionType Fraction { private get; set; }

    /// <summary>Takes over a body, where it is and as fast as it is.</summary>
    public void Init(Body rigidbody, Transform transform, Collider collider, Animator animator)
    {
        (controlledRigidbody, controlledTransform, mainCollider, ControlledAnimator) = (rigidbody, transform, collider, animator);
        walker = rigidbody.StandOn(groundLayerMask, collider, isRiding: UseAdditiveVelocityFromGround());
        onGround = walker.IsGrounded;
        animator.Happened += OnClipEvent;
        lastMoveTime = Time.Now;
    }

    /// <summary>Lets the body go, with the speed it has.</summary>
    public void DeInit()
    {
        (IsInJumping, haveAdditionalJump, additionalJumpForceVector) = (false, false, default);
        if (walker.IsAlive) walker.IsEnabled = false;
        if (!ControlledAnimator.IsAlive) return;
        ControlledAnimator.RootMotion = false;
        ControlledAnimator.Happened -= OnClipEvent;
    }

    public bool OnGround() => onGround;

    /// <summary>How fast what it stands on moves, in metres a second.</summary>
    public float GroundSpeed => walker.IsGrounded && walker.Ground is { IsAlive: true, Body: { } ground } ? ground.Velocity.Length() : 0;

    /// <summary>Of the ground last stood on; up in the air.</summary>
    public Vector3 GetNormal() => onGround ? walker.GroundNormal : Vector3.UnitY;

    /// <summary>The vertical speed with which it last came down.</summary>
    public float LandingSpeed => walker.LandingSpeed;

    public void SetAdditionalJumpForce(float value) => additionalJumpForce = value;

    /// <summary>0 falls as usual, 1 slowest.</summary>
    public void SetGravityReduce(float value) => gravityReduce = value;

    /// <summary>Throws the body up at the next step, from the ground or in the air. No force takes back what was asked for.</summary>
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
        if (input.SprintInput && onGround) OnSprint();
    }

    protected virtual Agility Agility => Agility.OfAnybody;

    /// <summary>Whether a requested jump may start.</summary>
    protected virtual bool AdditionalJumpCondition() => true;

    protected virtual void OnJump() => (lastAirTime, IsInJumping) = (Time.Now, true);

    /// <summary>Whether it sprints when asked to, or only runs.</summary>
    protected virtual bool AdditionalSprintCondition() => true;

    /// <summary>Called in every step in which it sprints on the ground.</summary>
    protected virtual void OnSprint() { }

    /// <summary>Whether it goes along with moving ground.</summary>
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
        // On the ground it keeps what the flight ended with, so that the pose of the jump does not change while it fades.
        if (!onGround) animator.Set(Anim.JumpParamHash, velocity.Y);
        if (onGround) jumpLeg = CalculateJumpLeg(forward);
        animator.Set(Anim.JumpLegAnimationStateHash, onGround ? 0 : jumpLeg, AnimationDamping);

        if (!input.JumpAsideInput) return;
        animator.Fire(GetJumpAsideHash());
        onJumpAside = true;
    }

    /// <summary>A third of the way is worth running for: along a wall, or round a corner.</summary>
    private float MakeEffort() => effort = onGround
        ? Maths.MoveTowards(effort, Maths.Clamp(3 * walker.Headway, LeastEffort, 1), Time.Delta / EffortTime)
        : 1;

    private Vector3 CalculateMoveVector(ref HumanoidMovementInput input)
    {
        if (input is { SprintInput: true, AimInput: false })
        {
            // Whichever way it goes, and forward if nothing was said.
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
        var towards = controlledTransform.DirectionToLocal(input.AimInput ? input.LookDirection : input.FaceDirection != default ? input.FaceDirection : moveVector);
        var angle = MathF.Atan2(towards.X, towards.Z);
        if (input.AimInput) angle *= Maths.ToDegrees;
        else
        {
            var most = Agility.FastestTurn * Time.Delta;
            angle = Maths.Clamp(angle * Maths.Lerp(Agility.TurnRound, Agility.TurnAhead, towards.Z) * Time.Delta, -most, most);
        }
        if (input.JumperMovement) angle *= JumperTurnSpeedMultiplyer;
        // Upright again, after any tilt.
        controlledTransform.Rotation = Maths.Euler(0, controlledTransform.Euler.Y + angle, 0);
    }

    private void GroundCheck(Vector3 velocity)
    {
        if (velocity.LengthSquared() > moveTreshold * moveTreshold) lastMoveTime = Time.Now;
        // Hanging still between two things, he has ground enough to jump off.
        onGround = walker.IsGrounded || Time.Now > lastMoveTime + WedgedTime;
        if (onGround) lastGroundTime = Time.Now;
        else lastAirTime = Time.Now;
        if (IsInJumping && Time.Now > lastAirTime + JumpDelay) IsInJumping = false;
    }

    /// <summary>From the ground, or from an edge that he has only just left.</summary>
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

    /// <summary>The speed that comes as high against the stronger pull of a jump as the given one would without it.</summary>
    private static float AgainstPull(float speed)
    {
        var gravity = -Physics.Gravity.Y;
        var pulled = speed * MathF.Sqrt(JumpGravity / gravity);
        // What starts faster is pulled so only from where it has slowed down.
        return pulled <= JumpPace ? pulled : MathF.Sqrt(speed * speed + JumpPace * JumpPace * (1 - gravity / JumpGravity));
    }

    private void AirControl(Vector3 moveVector, ref Vector3 velocity)
    {
        var target = moveVector * (IsInJumping ? DefaultJumpPower : AirSpeed);
        // After falling off an edge he keeps more of his pace than after a jump.
        if (!IsInJumping) target += velocity * InertiaCoefficient;
        // But nobody gets faster in the air.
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

    /// <summary>Which leg leads when it leaves the ground now, and how far.</summary>
    private float CalculateJumpLeg(float forward) => Maths.Repeat(ControlledAnimator.State().Time + 0.2f, 1) < 0.5f ? forward : -forward;

    private int GetJumpAsideHash() => Fraction == FractionType.Civilian ? Anim.JumpAsideCivilianHash : Anim.JumpAsideHash;
}
