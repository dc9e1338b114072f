using Anim = Ostrel.Zelkor.Mission.HumanoidAnimationsContainer;

namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Moves a human body on foot, a physics step at a time. On the ground the animations set the pace and the walker takes
/// kerbs, stairs and slopes; in the air the body flies freely and can be steered a little.
/// </summary>
public class HumanoidMovementController(Surface highFrictionMaterial, Surface zeroFrictionMaterial, LayerMask groundLayerMask, ISoundManager soundManager)
{
    private const float MinExtraTurnSpeed = 180, MaxExtraTurnSpeed = 360;

    /// <summary>A jump pulls this hard, in m/s², for as long as it is slower than this: as high as before, and sooner down.</summary>
    private const float JumpGravity = 16, JumpPace = 8;
    private const float GravityConstant = 20;
    private const float JumperTurnSpeedMultiplyer = 0.3f;
    private const float DefaultJumpPower = 6, JumpDelay = 0.25f;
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
    private float effort = 1, lastAirTime, lastGroundTime, lastMoveTime, jumpLeg, additionalJumpForce, gravityReduce, launchPace;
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
        if (input.JumpInput && (onGround ? Time.Now > lastAirTime + JumpPause : IsJustOffEdge(velocity)) && AdditionalJumpCondition()) Jump(moveVector, ref velocity);
        if (onGround && input is { SprintInput: true, AimInput: false } && VaultHeight > 0 && FindEdge(moveVector, out var height)) Hop(moveVector, height, ref velocity);
        if (haveAdditionalJump) TakeAdditionalJump(ref velocity);
        if (!onGround && walker.IsGrounded) walker.Leave();
        if (!walker.IsGrounded) controlledRigidbody.Velocity = velocity;

        mainCollider.Surface = onGround && moveVector == Vector3.Zero ? highFrictionMaterial : zeroFrictionMaterial;
        UpdateAnimator(input, moveVector, velocity);
        if (input.SprintInput && onGround) OnSprint();
    }

    /// <summary>Seconds on the ground before the next jump, and seconds after an edge in which it is not too late to jump off it.</summary>
    protected virtual float JumpPause => JumpDelay;
    protected virtual float Grace => 0;

    /// <summary>How quickly the body turns to where it goes: degrees a second for each radian that it is off.</summary>
    protected virtual (float Min, float Max) TurnSpeed => (MinExtraTurnSpeed, MaxExtraTurnSpeed);
    protected virtual float FastestTurn => float.PositiveInfinity;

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
        var towards = controlledTransform.DirectionToLocal(input.AimInput ? input.LookDirection : moveVector);
        var angle = MathF.Atan2(towards.X, towards.Z);
        angle *= input.AimInput ? Maths.ToDegrees : Maths.Lerp(TurnSpeed.Min, TurnSpeed.Max, towards.Z) * Time.Delta;
        if (!input.AimInput) angle = Maths.Clamp(angle, -FastestTurn * Time.Delta, FastestTurn * Time.Delta);
        if (input.JumperMovement) angle *= JumperTurnSpeedMultiplyer;
        // Whatever tilted it, it stands upright again.
        controlledTransform.Rotation = Maths.Euler(0, controlledTransform.Euler.Y + angle, 0);
    }

    private void GroundCheck(Vector3 velocity)
    {
        if (velocity.LengthSquared() > moveTreshold * moveTreshold) lastMoveTime = Time.Now;
        // Who hangs still between two things has ground enough to jump off.
        onGround = walker.IsGrounded || Time.Now > lastMoveTime + WedgedTime;
        if (!onGround) lastAirTime = Time.Now;
        else lastGroundTime = Time.Now;
        if (!onGround) return;
        if (IsInJumping && Time.Now > lastAirTime + JumpDelay) IsInJumping = false;
    }

    /// <summary>Metres up to which a sprint leads over what stands in the way.</summary>
    protected virtual float VaultHeight => 0;

    /// <summary>Something in the way that is low enough, with room above it.</summary>
    private bool FindEdge(Vector3 moveVector, out float height)
    {
        height = 0;
        var (at, way) = (controlledTransform.Position, Maths.Normalise(moveVector));
        if (!Physics.Ray(at + Vector3.UnitY * 0.4f, way, 2.4f, out var wall, groundLayerMask) || Vector3.Dot(wall.Normal, way) > -0.6f) return false;
        var above = wall.Point + way * 0.04f;
        if (!Physics.Ray(above with { Y = at.Y + VaultHeight + 0.05f }, -Vector3.UnitY, VaultHeight, out var top, groundLayerMask) || top.Normal.Y < 0.8f) return false;
        height = top.Point.Y - at.Y;
        if (height <= walker.StepHeight) return false;
        // Late enough to look like a leap over it, early enough for the feet to be up there in time.
        var (power, pull) = (MathF.Sqrt(2 * JumpGravity * (height + 0.2f)), JumpGravity);
        var rise = (power - MathF.Sqrt(power * power - 2 * pull * height)) / pull;
        if (wall.Distance > 0.4f + rise * moveVector.Length() * DefaultJumpPower) return false;
        return !Physics.Ray(at + Vector3.UnitY * (height + 0.9f), way, wall.Distance + 0.6f, out _, groundLayerMask);
    }

    private void Hop(Vector3 moveVector, float height, ref Vector3 velocity)
    {
        velocity = moveVector * DefaultJumpPower + Vector3.UnitY * MathF.Sqrt(2 * JumpGravity * (height + 0.2f));
        (onGround, launchPace, lastAirTime, IsInJumping) = (false, DefaultJumpPower, Time.Now, true);
    }

    private bool IsJustOffEdge(Vector3 velocity) => !IsInJumping && velocity.Y < 0.5f && Time.Now < lastGroundTime + Grace;

    private void Jump(Vector3 moveVector, ref Vector3 velocity)
    {
        // As high as it would be without the stronger pull.
        var (power, usual) = ((additionalJumpForce + 1) * DefaultJumpPower, -Physics.Gravity.Y);
        if (gravityReduce == 0) power = MathF.Min(power * MathF.Sqrt(JumpGravity / usual), MathF.Sqrt(power * power + JumpPace * JumpPace * (1 - usual / JumpGravity)));
        velocity = moveVector * DefaultJumpPower + Vector3.UnitY * power;
        launchPace = DefaultJumpPower;
        onGround = false;
        OnJump();
    }

    private void AirControl(Vector3 moveVector, ref Vector3 velocity)
    {
        var target = moveVector * (IsInJumping ? launchPace : AirSpeed);
        // Who fell off an edge keeps more of his pace than who jumped.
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
