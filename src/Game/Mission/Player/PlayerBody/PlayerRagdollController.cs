namespace Ostrel.Zelkor.Mission;

public enum ResistanceType { Water = 0, Air = 1 }

/// <summary>The player's limp body: the camera follows it, water and air brake it, and the actor decides when it gets up.</summary>
public sealed class PlayerRagdollController : BaseRagdollController
{
    private const float WaterResistanceCoeff = 0.3f;
    private const float AirResistanceCoeff = 0.01f;
    private const float WaterVelocityThreshold = 20;
    private const float AirVelocityThreshold = 70;

    private readonly IRagdollPlayerActor ragdollPlayerActor;
    private readonly Transform rootTransform, cameraTarget, hipsTransform;
    private readonly Body hipsRigidbody, chestRigidbody;
    private readonly Body[] allRigidbodies;
    private readonly LayerMask ground;

    public PlayerRagdollController(IRagdollPlayerActor actor, Animator animator, Transform root, ModelHelper modelHelper, Transform ragdollCameraTarget,
        LayerMask groundedLayerMask) : base(animator, root, modelHelper, groundedLayerMask)
    {
        (ragdollPlayerActor, rootTransform, cameraTarget, ground) = (actor, root, ragdollCameraTarget, groundedLayerMask);
        cameraTarget.Position = root.Position;
        cameraTarget.Object.SetParent(null);
        hipsTransform = GetBoneTransform(HumanBone.Hips);
        hipsRigidbody = hipsTransform.Need<Body>();
        chestRigidbody = GetBoneTransform(HumanBone.Chest).Need<Body>();
        allRigidbodies = modelHelper.Rigidbodies;
    }

    /// <summary>Call it every physics step.</summary>
    public void ProcessFixedUpdate()
    {
        if (CurrentState == RagdollState.Ragdoll) MoveCameraTarget();
    }

    public override void ProcessLateUpdate()
    {
        if (CurrentState == RagdollState.Ragdoll) return;
        base.ProcessLateUpdate();
        MoveCameraTarget();
    }

    public Body GetChestRigidbody() => chestRigidbody;
    public Body GetHipsRigidbody() => hipsRigidbody;
    public Transform GetHipsTransform() => hipsTransform;

    /// <summary>Zero while the body gets up.</summary>
    public Vector3 GetVelocity() => CurrentState == RagdollState.Ragdoll ? hipsRigidbody.Velocity : Vector3.Zero;

    /// <summary>Brakes a body that is very fast. Call it every physics step.</summary>
    public void ApplyResistance(ResistanceType resistanceType)
    {
        var (coefficient, threshold) = resistanceType == ResistanceType.Water
            ? (WaterResistanceCoeff, WaterVelocityThreshold)
            : (AirResistanceCoeff, AirVelocityThreshold);
        if (GetStandUpState() || hipsRigidbody.Velocity.Length() < threshold) return;
        foreach (var body in allRigidbodies) body.AddForce(-coefficient * body.Velocity, ForceMode.VelocityChange);
    }

    /// <summary>Moves the point that the camera and the active part of the city follow.</summary>
    public void MoveCameraTarget()
    {
        var middle = (GetBoneTransform(HumanBone.LeftToes).Position + GetBoneTransform(HumanBone.RightToes).Position) / 2;
        // The feet may be pressed through the ground. The camera must not follow them there.
        if (Physics.Line(hipsTransform.Position, middle, out var hit, ground)) middle = hit.Point;
        cameraTarget.Place(Maths.Lerp(cameraTarget.Position, middle, 0.95f), rootTransform.Rotation);
    }

    protected override void OnFailWakeupAttempt() => ragdollPlayerActor.RagdollFailWakeupAttempt();
    protected override bool AdditionalStandUpCondition() => ragdollPlayerActor.IsRagdollCanWakeUp();
    protected override void EndStandUp() => ragdollPlayerActor.RagdollEndStandUp();
    protected override float GetUpOffset() => 0.1f;
}
