namespace Ostrel.Zelkor.Mission;

/// <summary>One physics step of riding.</summary>
/// <param name="LookDirection">Where the camera looks.</param>
/// <param name="JumperMovement">Whether a jump pad has thrown the board.</param>
public readonly record struct SkateBoardMovementInput(float ForwardInput, float SideInput, Vector3 LookDirection, bool JumpInput, bool JumperMovement);

/// <summary>
/// Rolls a body on a board. Pushes speed it up, slopes pull it along, and it goes where its nose points. The walker gets it over kerbs and
/// bumps. In the air it flies freely.
/// </summary>
public class SkateBoardMovementController(LayerMask groundLayerMask, Surface frictionMaterial, Surface highFrictionMaterial)
{
    private const float MinExtraTurnSpeed = 180, MaxExtraTurnSpeed = 360, JumperTurnSpeedMultiplier = 0.3f;
    private const float MoveThreshold = 0.1f, MaxSkatingSpeed = 10, SpeedPerPush = 4, PeriodForPushing = 1.5f;
    private const float RotationLimitAngleX = 45, RotationLimitAngleY = 15, RotationLimitAngleZ = 45;
    private const float JumpPower = 7, JumpDelay = 0.8f;
    private const float MaxStepHeight = 0.25f, LeanDampTime = 0.12f;

    /// <summary>Metres a second squared, while the foot pushes against the ground.</summary>
    private const float PushAcceleration = 14;

    /// <summary>Metres a second squared, before the rider steps on or off.</summary>
    private const float Brake = 18;

    /// <summary>How fast the board tilts to match new ground.</summary>
    private const float TiltSpeed = 9;

    /// <summary>The board turns away from a wall that it meets at a slant.</summary>
    private const float
        LeastDeflection = 4, // in degrees
        MostDeflection = 70, // in degrees: a board that comes straighter runs into it
        ShareOfDeflection = 0.35f, // the share of that angle by which it turns at each touch
        ShunTime = 0.4f; // seconds for which it cannot be steered back at the wall

    /// <summary>Degrees turned in one step from which on the rider leans as far as he can.</summary>
    private const float FullLean = 3;

    private Body controlledRigidbody = null!;
    private Transform controlledTransform = null!;
    private Collider? mainCollider;
    private Animator controlledAnimator = null!;
    private Walker walker = null!;
    private bool isOnGround, haveAdditionalJump;
    private Vector3 additionalJumpForce, currentSurfaceNormal = Vector3.UnitY, deck = Vector3.UnitY;
    private float skatingSkillValue, speed, pushLeft, lean, deflection, shunnedSide, shunUntil;
    private float animationPushingDelay = -1, animationJumpingDelay = -1;

    /// <summary>The speed that an obstacle has just taken from the board, in metres a second.</summary>
    public float Impact { get; private set; }

    /// <summary>Whether a foot has just pushed.</summary>
    public bool IsPushed { get; private set; }

    /// <summary>The vertical speed with which it last came down.</summary>
    public float LandingSpeed => walker.LandingSpeed;

    private Vector3 Ahead => Maths.Normalise(controlledTransform.Forward with { Y = 0 });

    /// <param name="skill">A factor for the speed: 1 rides as usual, 2 twice as fast.</param>
    public void Init(Body rigidbody, Transform transform, Collider collider, Animator animator, float skill)
    {
        (controlledRigidbody, controlledTransform, mainCollider, controlledAnimator, skatingSkillValue) = (rigidbody, transform, collider, animator, skill);
        (isOnGround, speed, pushLeft, lean, deflection, shunUntil, Impact, deck) = (true,
            (rigidbody.Velocity with { Y = 0 }).Length(), 0, 0, 0, 0, 0, Vector3.UnitY);
        collider.Surface = frictionMaterial;
        walker = rigidbody.StandOn(groundLayerMask, collider, MaxStepHeight);
    }

    public void DeInit()
    {
        (haveAdditionalJump, additionalJumpForce) = (false, default);
        if (walker.IsAlive) walker.IsEnabled = false;
        if (mainCollider.IsAlive) mainCollider.Surface = highFrictionMaterial;
        mainCollider = null;
    }

    public bool IsOnGround() => isOnGround;

    /// <summary>Throws the board at the next step.</summary>
    public void ApplyAdditionalJump(Vector3 force) => (haveAdditionalJump, additionalJumpForce) = (true, force);

    /// <summary>Whether the ground is flat enough. False once the board has tipped over; uphill there is no limit.</summary>
    public bool CanMove()
    {
        if (!isOnGround) return true;
        var up = controlledTransform.Up;
        return Maths.SignedAngle(up, Vector3.UnitY, controlledTransform.Right) <= RotationLimitAngleX * skatingSkillValue
            && MathF.Abs(Maths.SignedAngle(up, Vector3.UnitY, controlledTransform.Forward)) <= RotationLimitAngleZ * skatingSkillValue;
    }

    public void MoveProcess(SkateBoardMovementInput input)
    {
        GroundCheck();
        if (isOnGround) Roll();
        // Backwards brakes. Only a board that stands turns round.
        if (isOnGround && input.ForwardInput < 0 && speed > MoveThreshold)
            (speed, input) = (Maths.MoveTowards(speed, 0, Brake / 2 * Time.Delta), input with { ForwardInput = 0 });
        ExtraTurnRotation(input);
        UpdateAnimator(input);
        var velocity = isOnGround ? Ahead * speed : controlledRigidbody.Velocity;
        Jump(input, ref velocity);
        Go(velocity);
    }

    /// <summary>Brakes, so that the rider can step off.</summary>
    public void Halt()
    {
        GroundCheck();
        speed = Maths.MoveTowards(speed, 0, Brake * Time.Delta);
        controlledTransform.Rotation = Maths.RotateTowards(controlledTransform.Rotation, Maths.Euler(0, controlledTransform.Euler.Y, 0), 90 * Time.Delta);
        Go(isOnGround ? Ahead * speed : controlledRigidbody.Velocity);
    }

    protected virtual void UpdateAnimator(in SkateBoardMovementInput input)
    {
        controlledAnimator.Set(HumanoidAnimationsContainer.OnGroundAnimationParamHash, isOnGround);
        controlledAnimator.Set(HumanoidAnimationsContainer.SideHash, lean, LeanDampTime);
        IsPushed = false;
        if (!isOnGround) return;
        if (controlledAnimator.State().Is(PlayerAnimationsContainer.StartHash))
        {
            speed = Maths.MoveTowards(speed, 0, Brake * Time.Delta);
            return;
        }
        if (input.ForwardInput > 0 && animationPushingDelay <= 0)
        {
            controlledAnimator.Fire(PlayerAnimationsContainer.PushingHash);
            (animationPushingDelay, IsPushed) = (PeriodForPushing, true);
            if (speed < MaxSkatingSpeed * skatingSkillValue) pushLeft = SpeedPerPush * skatingSkillValue;
        }
        var push = MathF.Min(pushLeft, PushAcceleration * skatingSkillValue * Time.Delta);
        (speed, pushLeft) = (speed + push, pushLeft - push);
        if (push == 0 && MathF.Abs(speed) <= MoveThreshold) speed = 0;
        animationPushingDelay = Maths.Clamp(animationPushingDelay - Time.Delta, 0, animationPushingDelay);
    }

    private void GroundCheck()
    {
        var (was, flat) = (isOnGround, (controlledRigidbody.Velocity with { Y = 0 }).Length());
        isOnGround = walker.IsGrounded;
        // The slope of the ground below the middle of the board. On a kerb the walker's own value would be slanted.
        currentSurfaceNormal = isOnGround && Physics.Ray(controlledTransform.Position + new Vector3(0, 0.1f, 0),
            -Vector3.UnitY, 0.5f, out var ground, groundLayerMask) ? ground.Normal : Vector3.UnitY;
        (Impact, deflection) = (0, 0);
        if (!isOnGround) return;
        if (was && flat > 1) deflection = Maths.SignedAngle(Ahead, controlledRigidbody.Velocity with { Y = 0 }, Vector3.UnitY);
        if (MathF.Abs(deflection) is < LeastDeflection or > MostDeflection) deflection = 0;
        else (shunnedSide, shunUntil) = (-MathF.Sign(deflection), Time.Now + ShunTime);
        // A slope takes little of the level speed, a wall takes most of it.
        if (was && flat > MathF.Abs(speed) * 0.7f) return;
        if (was) Impact = speed - flat;
        speed = flat;
    }

    /// <summary>Changes the speed by the slope, and by a little friction.</summary>
    private void Roll()
    {
        var pull = Physics.Gravity - currentSurfaceNormal * Vector3.Dot(Physics.Gravity, currentSurfaceNormal);
        speed = Maths.MoveTowards(speed + Vector3.Dot(pull, Ahead) * Time.Delta, 0, frictionMaterial.Friction * -Physics.Gravity.Y * Time.Delta);
    }

    private void Jump(in SkateBoardMovementInput input, ref Vector3 velocity)
    {
        if (isOnGround)
        {
            if (input.JumpInput && animationJumpingDelay <= 0)
            {
                (isOnGround, animationJumpingDelay) = (false, JumpDelay);
                controlledAnimator.Fire(HumanoidAnimationsContainer.JumpParamHash);
                velocity += currentSurfaceNormal * JumpPower;
            }
            animationJumpingDelay -= Time.Delta;
        }
        if (!haveAdditionalJump) return;
        (isOnGround, haveAdditionalJump) = (false, false);
        velocity += additionalJumpForce;
    }

    private void ExtraTurnRotation(in SkateBoardMovementInput input)
    {
        var look = Maths.Normalise(input.LookDirection with { Y = 0 });
        var local = controlledTransform.DirectionToLocal(look * input.ForwardInput + Vector3.Cross(Vector3.UnitY, look) * input.SideInput);
        var yaw = local == default ? 0 : MathF.Atan2(local.X, local.Z) * Maths.Lerp(MinExtraTurnSpeed, MaxExtraTurnSpeed, local.Z) * Time.Delta;
        if (Time.Now < shunUntil && MathF.Sign(yaw) == shunnedSide) yaw = 0;
        yaw += deflection * ShareOfDeflection;
        var most = RotationLimitAngleY * skatingSkillValue;
        yaw = Maths.Clamp(yaw, -most, most) * (input.JumperMovement ? JumperTurnSpeedMultiplier : 1);
        lean = Maths.Clamp(yaw / FullLean, -1, 1);

        deck = Maths.Normalise(Maths.Lerp(deck, currentSurfaceNormal, TiltSpeed * Time.Delta));
        var ahead = Vector3.Transform(Ahead, Maths.Euler(0, yaw, 0));
        controlledTransform.Rotation = Maths.LookRotation(ahead - deck * Vector3.Dot(ahead, deck), deck, controlledTransform.Rotation);
    }

    private void Go(Vector3 velocity)
    {
        walker.Walk(velocity);
        if (isOnGround) return;
        if (walker.IsGrounded) walker.Leave();
        controlledRigidbody.Velocity = velocity;
    }
}
