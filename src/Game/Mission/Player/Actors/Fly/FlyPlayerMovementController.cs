using Anim = Ostrel.Zelkor.Mission.HumanoidAnimationsContainer;

namespace Ostrel.Zelkor.Mission;

/// <summary>The speeds of flying, in metres a second.</summary>
/// <param name="FlyAcceleration">How quickly the body gets from its present speed to the wanted one, per second.</param>
public readonly record struct FlyParameters(float NormalSpeed, float SprintSpeed, float FlyAcceleration);

/// <summary>One physics step of flying.</summary>
/// <param name="LookDirection">Where the camera looks, up and down included.</param>
/// <param name="NeedRotate">Whether the body turns to that direction.</param>
public readonly record struct FlyMovementInput(float ForwardInput, float SideInput, bool SprintInput, Vector3 LookDirection, bool NeedRotate);

/// <summary>Moves a flying body to where the camera looks. It hovers when no key is pressed. At full speed it lies flat, unless something is near.</summary>
public sealed class FlyPlayerMovementController(FlyParameters flyParameters, IPlayerManager playerManager, LayerMask predictionCollisionLayerMask)
{
    private const float ForwardValueOnSprint = 2, RotationSpeed = 5, AnimationDamping = 0.1f;
    private const float PredictionCollisionCheckDelay = 0.3f, PredictionCollisionCapsuleScale = 2.5f;

    /// <summary>Metres a second squared. High enough to stop at once, but not within a single frame.</summary>
    private const float Brake = 150;

    /// <summary>Metres a second. From this speed on the body pulls up when it stops.</summary>
    private const float HardStop = 8;

    /// <summary>Degrees between the way of the body and the wanted one, from which on it stops and flies back. A bend would lead it up.</summary>
    private const float Back = 150;

    /// <summary>How the body leans into a turn.</summary>
    private const float
        FullBank = 32, // degrees left to turn, from which on it leans as far as it can
        BankDamping = 0.18f; // seconds that it takes to lean

    private static readonly int bankHash = Animator.Hash("Bank"), brakeHash = Animator.Hash("Brake");

    private readonly Collider[] resultCastColliders = new Collider[10];
    private Body controlledRigidbody = null!;
    private Transform controlledTransform = null!;
    private Animator controlledAnimator = null!;
    private CapsuleCollider? hipsOrientedCollider;
    private bool predictionCollisionDetected, hovers;
    private float predictionCollisionCheckNextTime;

    public void Init(Body rigidbody, Transform transform, Animator animator, CapsuleCollider? hipsOriented)
    {
        (controlledRigidbody, controlledTransform, controlledAnimator, hipsOrientedCollider) = (rigidbody, transform, animator, hipsOriented);
        (predictionCollisionDetected, predictionCollisionCheckNextTime, hovers) = (false, Time.Now, true);
    }

    /// <param name="speedStat">A share that is added to the speed: 0.25 is a quarter faster.</param>
    public void MoveProcess(FlyMovementInput input, float speedStat)
    {
        PredictCollision();
        ProcessSprint(ref input);
        ApplyForce(input, 1 + speedStat);
        RotateOnLookDirection(input);
        var forward = !input.SprintInput ? input.ForwardInput : predictionCollisionDetected ? 1 : ForwardValueOnSprint;
        controlledAnimator.Set(Anim.ForwardHash, forward, AnimationDamping);
        controlledAnimator.Set(Anim.SideHash, input.SideInput, AnimationDamping);
    }

    /// <summary>Looks whether something is so near that the body would hit it when it lies flat.</summary>
    private void PredictCollision()
    {
        if (hipsOrientedCollider is not { } hips || Time.Now < predictionCollisionCheckNextTime) return;
        predictionCollisionDetected = false;
        var (at, half) = (hips.Transform.Position, hips.Transform.Up * (hips.Height * 0.5f * PredictionCollisionCapsuleScale));
        var found = Physics.Overlap(Form.Capsule(at + half, at - half, hips.Radius * PredictionCollisionCapsuleScale),
            resultCastColliders, predictionCollisionLayerMask);
        for (var i = 0; i < found; i++)
        {
            if (resultCastColliders[i].Object.Root == controlledTransform.Object.Root) continue;
            (predictionCollisionDetected, predictionCollisionCheckNextTime) = (true, Time.Now + PredictionCollisionCheckDelay);
            return;
        }
    }

    private void ProcessSprint(ref FlyMovementInput input)
    {
        if (!input.SprintInput) return;
        if (playerManager.CanSprint(StaminaActionType.FlySprint)) playerManager.ConfirmStaminaAction(StaminaActionType.FlySprint);
        else input = input with { ForwardInput = 1, SprintInput = false };
    }

    private void ApplyForce(in FlyMovementInput input, float faster)
    {
        var (ahead, speed) = (Maths.Normalise(input.LookDirection), (input.SprintInput ? flyParameters.SprintSpeed : flyParameters.NormalSpeed) * faster);
        var right = Maths.Normalise(Vector3.Cross(Vector3.UnitY, ahead));
        var target = (ahead * (input.SprintInput ? 1 : input.ForwardInput) + right * input.SideInput) * speed;
        var velocity = controlledRigidbody.Velocity;
        var share = flyParameters.FlyAcceleration * faster * Time.Delta;
        var stops = target.LengthSquared() < 1e-4f;
        if (stops && !hovers && velocity.Length() > HardStop) controlledAnimator.Fire(brakeHash);
        hovers = stops;
        var turn = Maths.Angle(velocity, target);
        controlledRigidbody.Velocity = stops ? Maths.MoveTowards(velocity, default, Brake * Time.Delta)
            : turn > Back ? Maths.Lerp(velocity, target, share)
            : Maths.RotateTowards(velocity, target, turn * share, MathF.Abs(target.Length() - velocity.Length()) * share);
    }

    private void RotateOnLookDirection(in FlyMovementInput input)
    {
        var wanted = input.NeedRotate ? input.LookDirection : controlledTransform.Forward;
        if (!input.SprintInput || predictionCollisionDetected) wanted.Y = 0;
        var turn = Maths.SignedAngle(controlledTransform.Forward with { Y = 0 }, wanted with { Y = 0 }, Vector3.UnitY);
        controlledAnimator.Set(bankHash, Maths.Clamp(turn / FullBank, -1, 1), BankDamping);
        var rotation = Maths.LookRotation(wanted, Vector3.UnitY, controlledTransform.Rotation);
        controlledTransform.Rotation = Maths.Slerp(controlledTransform.Rotation, rotation, Time.Delta * RotationSpeed);
    }
}
