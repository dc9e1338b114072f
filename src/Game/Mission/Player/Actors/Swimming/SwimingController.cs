namespace Ostrel.Zelkor.Mission;

/// <summary>One frame of swimming.</summary>
/// <param name="DiveInput">Up is positive.</param>
/// <param name="LookDirection">Where the camera looks, up and down included.</param>
public readonly record struct SwimMovementInput(float ForwardInput, float SideInput, bool SprintInput, float DiveInput, Vector3 LookDirection);

/// <summary>
/// Moves a body through water. The water brakes the speed with which the body falls in: after a dive from a roof it goes deep. Then it comes up by
/// itself, unless the player keeps it down.
/// </summary>
public sealed class SwimingController
{
    /// <summary>Metres from the ankle down to the sole.</summary>
    private const float AnkleHeight = 0.1f;

    private const float speedUpValue = 1.5f, swimSpeed = 2, dampTime = 0.1f;
    private const float minExtraTurnSpeed = 180, maxExtraTurnSpeed = 360;

    /// <summary>How quickly a body loses its vertical speed, per second.</summary>
    private const float Drag = 6;

    /// <summary>How quickly a swimmer gains the speed that he lacks, per second. So the first stroke pulls most.</summary>
    private const float Pull = 5;

    /// <summary>How quickly a body loses its speed between two strokes, per second. It glides on for a good metre.</summary>
    private const float Glide = 1.5f;

    /// <summary>How fast a body comes up after a dive, and whenever it wants to.</summary>
    private const float Buoyancy = 2;

    private const float
        AlmostAfloat = 1.6f, // metres of depth within which a resting swimmer comes up for air
        Drift = 0.7f; // the speed at which he does so, in m/s

    private const float
        HighestClimb = 2.3f, // metres by which one climb raises the feet at most
        PullUpSpeed = 2.6f; // metres a second at which the swimmer first pulls himself up to a higher edge

    private static readonly int risingHash = HumanoidAnimationsContainer.JumpParamHash;

    private Body controlledRigidbody = null!;
    private Transform controlledTransform = null!;
    private Animator controlledAnimator = null!;
    private WaterInteractionType currentInteractType;
    private HumanBone avatarTarget;
    private Vector3 jumpTargetPosition;

    /// <summary>The height at which he floats.</summary>
    private float startPosY;
    private float additionalSpeed, startNormalizedTime, targetNormalizedTime, jumpTime;
    private bool isMatchTargeted, isPlunging;

    /// <param name="waterLevel">The height at which a swimmer's feet hang.</param>
    public void Init(Body rigidbody, Transform transform, Animator animator, float waterLevel)
    {
        (controlledRigidbody, controlledTransform, controlledAnimator) = (rigidbody, transform, animator);
        startPosY = MathF.Max(transform.Position.Y, waterLevel);
        (jumpTime, isPlunging) = (-1, true);
    }

    /// <summary>A share that is added to the speed: 0.25 swims a quarter faster.</summary>
    public void SetAdditionalSpeed(float value) => additionalSpeed = value;

    public bool IsJumping() => jumpTime > 0;

    /// <summary>Climbs out of the water. This part of the body moves to the target between the two times, which are shares of the climb.</summary>
    public void Jump(HumanBone bodyPart, float startTime, float targetTime, Vector3 target, float duration)
    {
        (avatarTarget, startNormalizedTime, targetNormalizedTime, jumpTargetPosition) = (bodyPart, startTime, targetTime, target);
        (jumpTime, isMatchTargeted) = (duration, false);
        controlledAnimator.Set(PlayerAnimationsContainer.IsDeepHash, false);
        controlledRigidbody.Velocity = default;
        controlledAnimator.Play("Jump", fade: 0.12f);
    }

    /// <summary>One frame.</summary>
    /// <param name="waterDelta">How far the surface has risen since the last frame.</param>
    public void MoveProcess(in SwimMovementInput input, WaterInteractionType interactType, float waterDelta)
    {
        currentInteractType = interactType;
        controlledRigidbody.IsKinematic = IsJumping();
        if (IsJumping()) Climb();
        else Swim(input, waterDelta);
    }

    private void Climb()
    {
        // The last stroke ends gradually.
        controlledAnimator.Set(PlayerAnimationsContainer.SpeedHash, 0, dampTime);
        var missing = jumpTargetPosition.Y - HighestClimb - controlledTransform.Position.Y;
        var pullsUp = !isMatchTargeted && missing > 0;
        controlledAnimator.Set(PlayerAnimationsContainer.SwimAnimSpeedHash, pullsUp ? 0f : 1);
        if (pullsUp)
        {
            controlledTransform.Position += Vector3.UnitY * MathF.Min(missing, PullUpSpeed * Time.Delta);
            return;
        }
        if (!isMatchTargeted && controlledAnimator.State().Is("Jump"))
        {
            controlledAnimator.MatchTarget(avatarTarget, jumpTargetPosition + Vector3.UnitY * AnkleHeight, startNormalizedTime, targetNormalizedTime);
            isMatchTargeted = true;
        }
        jumpTime -= Time.Delta;
        // The foot has led the body up. Now the body is put exactly on the ledge.
        if (jumpTime <= 0) controlledTransform.Position = controlledTransform.Position with { Y = jumpTargetPosition.Y };
    }

    private void Swim(in SwimMovementInput input, float waterDelta)
    {
        var move = CalculateMoveVector(input);
        var before = controlledRigidbody.Velocity;
        var velocity =
            Maths.Lerp(before, move, 1 - MathF.Exp(-(move == default ? Glide : Pull) * Time.Delta)) with { Y = DiveProcess(before.Y, input.DiveInput) };
        ExtraTurnRotation(move);
        UpdateAnimator(input, velocity.Y);
        controlledRigidbody.Velocity = velocity;
        if (waterDelta != 0) controlledTransform.Position += new Vector3(0, waterDelta, 0);
    }

    private Vector3 CalculateMoveVector(in SwimMovementInput input)
    {
        var ahead = Maths.Normalise(input.LookDirection);
        var right = Vector3.Cross(Vector3.UnitY, ahead);
        return (ahead * input.ForwardInput + right * input.SideInput) * ((input.SprintInput ? speedUpValue : 1) * swimSpeed * (1 + additionalSpeed));
    }

    private void ExtraTurnRotation(Vector3 move)
    {
        if (move == default) return;
        var local = controlledTransform.DirectionToLocal(move);
        var turn = MathF.Atan2(local.X, local.Z) * Maths.Lerp(minExtraTurnSpeed, maxExtraTurnSpeed, local.Z) * Time.Delta;
        controlledTransform.Rotation = Maths.Euler(0, controlledTransform.Euler.Y + turn, 0);
    }

    private void UpdateAnimator(in SwimMovementInput input, float verticalSpeed)
    {
        var speed = (input.SprintInput ? speedUpValue : 1) * MathF.Max(MathF.Abs(input.ForwardInput), MathF.Abs(input.SideInput));
        controlledAnimator.Set(PlayerAnimationsContainer.SpeedHash, speed, dampTime);
        controlledAnimator.Set(PlayerAnimationsContainer.IsDeepHash, currentInteractType == WaterInteractionType.Underwater);
        controlledAnimator.Set(PlayerAnimationsContainer.SwimAnimSpeedHash, 1 + additionalSpeed);
        controlledAnimator.Set(risingHash, verticalSpeed, dampTime);
    }

    private float DiveProcess(float speed, float diveInput)
    {
        if (diveInput < 0) isPlunging = false;
        var isAfloat = controlledTransform.Position.Y + Time.Delta >= startPosY;
        var wanted = (isPlunging || diveInput > 0) && !isAfloat ? Buoyancy
            : diveInput == 0 && controlledTransform.Position.Y > startPosY - AlmostAfloat ? Drift
            : diveInput;
        if (isAfloat) wanted = MathF.Min(wanted, 0);
        speed = Maths.Lerp(speed, wanted, 1 - MathF.Exp(-Drag * Time.Delta));
        return isAfloat ? MathF.Min(speed, 0) : speed;
    }
}
