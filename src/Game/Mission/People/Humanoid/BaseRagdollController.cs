namespace Ostrel.Zelkor.Mission;

/// <summary>
/// First the body is limp. Then it blends from the pose in which it lies into the animation of standing up, and then it follows that
/// animation.
/// </summary>
public enum RagdollState { Ragdoll, BlendToAnim, Anim }

/// <summary>
/// Lets a limp body stand up again. Once it lies still on the ground with room above it, it blends into the animation of standing up. Its owner calls it
/// every frame, and decides whether the body may get up.
/// </summary>
public abstract class BaseRagdollController
{
    public const string StandUpStateName = "StandUp";
    public const string StandUpFromChestStateName = "StandUpFromChest";
    public const string ResetStateName = "Reset";
    public const string IdleStateTag = "IdleTag";

    private const float StandUpTransitionTime = 0.1f;
    private const float BlendTime = 0.5f;
    private const float MinVelocityForStandUp = 0.1f;
    private const float MinTimeInRagdollState = 1;

    /// <summary>Metres above the hips that must be free. With them there are 2 m of room above the ground.</summary>
    private const float BoxCastLength = 1.35f;
    private const float RayCastLength = 5;
    private const float GroundCheckRayLength = 1.5f, GroundCheckRayLift = 0.4f;
    private const float NormalizedTimeForStandUp = 0.2f;

    /// <summary>Metres a second.</summary>
    private const float SinkSpeed = 4;

    private static readonly Vector3 BoxCastSize = new(0.2f, 0.1f, 0.1f);
    private static readonly HumanBone[] BonesForCheckVelocity = [HumanBone.Chest, HumanBone.Hips, HumanBone.LeftUpperLeg, HumanBone.RightUpperLeg];
    private static readonly int standUpHash = Animator.Hash(StandUpStateName), standUpFromChestHash = Animator.Hash(StandUpFromChestStateName),
        resetHash = Animator.Hash(ResetStateName);

    private readonly Hit[] castResults = World.Current.Single<Met>().Hits;
    private readonly Body[] rBodiesForCheckVelocity;
    private readonly Transform rootTransform;
    private readonly Animator controlledAnimator;
    private readonly ModelHelper helper;
    private readonly LayerMask layerMask;
    private readonly Pose fallen;
    private RagdollState currentState;
    private float knockdownTime, standUpStartTime;
    private Vector3 rdHeadPosition, rdHipsPosition, groundPoint;

    protected BaseRagdollController(Animator animator, Transform root, ModelHelper modelHelper, LayerMask groundLayerMask)
    {
        (controlledAnimator, rootTransform, helper, layerMask) = (animator, root, modelHelper, groundLayerMask);
        animator.IsEnabled = false;
        fallen = modelHelper.FallenPose(animator.Skeleton);
        rBodiesForCheckVelocity = Array.ConvertAll(BonesForCheckVelocity, type => GetBoneTransform(type).Get<Body>()
            ?? throw new InvalidOperationException($"Not found rigidbody on ragdoll bone '{type}'."));
        knockdownTime = Time.Now;
        LetLimp(true);
    }

    public RagdollState CurrentState => currentState;

    /// <summary>Call it every frame while the body lies or gets up.</summary>
    public void ProcessUpdate()
    {
        if (!GetStandUpState() && CheckStandUpAbility() && AdditionalStandUpCondition())
        {
            if (IsHaveSpaceForStandUp()) SetStandUpState(true);
            else
            {
                OnFailWakeupAttempt();
                knockdownTime = Time.Now;
            }
        }
        if (currentState != RagdollState.Anim) return;
        if (controlledAnimator.State() is not { Time: > NormalizedTimeForStandUp } state || !state.Is(IdleStateTag)) return;
        controlledAnimator.IsEnabled = false;
        EndStandUp();
    }

    /// <summary>Call it after the animations have posed all bodies.</summary>
    public virtual void ProcessLateUpdate()
    {
        if (currentState == RagdollState.Ragdoll) return;
        var time = Time.Now - standUpStartTime;
        if (time <= StandUpTransitionTime) LieDownWhereItFell();
        // What it lay on may have rolled away or fallen apart.
        else if (FindGround() is var ground && ground.Y < groundPoint.Y) groundPoint = Maths.MoveTowards(groundPoint, ground, SinkSpeed * Time.Delta);
        var weight = Maths.Clamp01(1 - (time - StandUpTransitionTime) / BlendTime);
        rootTransform.Position = groundPoint + new Vector3(0, GetUpOffset() * weight, 0);
        if (currentState == RagdollState.Anim) return;
        controlledAnimator.Blend(fallen, weight);
        if (!Maths.AreClose(weight, 0)) return;
        rootTransform.Rotation = Maths.Euler(0, rootTransform.Euler.Y, 0);
        controlledAnimator.Unfire(standUpHash);
        currentState = RagdollState.Anim;
    }

    /// <summary>Lets the body begin to stand up, or fall back. If it does so already, nothing happens.</summary>
    public void SetStandUpState(bool standUp)
    {
        if (standUp == GetStandUpState()) return;
        if (standUp)
        {
            var hips = GetBoneTransform(HumanBone.Hips);
            standUpStartTime = Time.Now;
            (rdHeadPosition, rdHipsPosition) = (GetBoneTransform(HumanBone.Head).Position, hips.Position);
            controlledAnimator.Capture(fallen);
            var standUpFromChest = hips.Forward.Y <= 0;
            LetLimp(false);
            rootTransform.Place(rdHipsPosition, Quaternion.Identity);
            controlledAnimator.IsEnabled = true;
            currentState = RagdollState.BlendToAnim;
            controlledAnimator.Unfire(resetHash);
            controlledAnimator.Set(standUpFromChestHash, standUpFromChest);
            controlledAnimator.Fire(standUpHash);
        }
        else
        {
            controlledAnimator.Fire(resetHash);
            controlledAnimator.IsEnabled = false;
            knockdownTime = Time.Now;
            currentState = RagdollState.Ragdoll;
            LetLimp(true);
        }
    }

    public bool GetStandUpState() => currentState != RagdollState.Ragdoll;

    /// <exception cref="InvalidOperationException">The body lacks the bone.</exception>
    public Transform GetBoneTransform(HumanBone boneType) => helper.GetBoneTransform(boneType)
        ?? throw new InvalidOperationException($"Can't found bone transform with type {boneType}.");

    /// <summary>Called when the body could get up, but something is in the way.</summary>
    protected abstract void OnFailWakeupAttempt();

    protected abstract bool AdditionalStandUpCondition();

    /// <summary>Called when the body stands. Its owner takes it over.</summary>
    protected abstract void EndStandUp();

    /// <summary>Metres above the ground at which the body begins to get up. It sinks to the ground meanwhile.</summary>
    protected virtual float GetUpOffset() => 0;

    private bool CheckStandUpAbility()
    {
        if (Time.Now - knockdownTime < MinTimeInRagdollState) return false;
        foreach (var body in rBodiesForCheckVelocity)
            if (body.Velocity.Length() > MinVelocityForStandUp) return false;
        // The ray begins above the hips, because a hard fall may have pressed them into the ground.
        var from = GetBoneTransform(HumanBone.Hips).Position + Vector3.UnitY * GroundCheckRayLift;
        return HasOther(castResults.AsSpan(0, Physics.RayAll(from, -Vector3.UnitY, GroundCheckRayLift + GroundCheckRayLength, castResults, layerMask)));
    }

    /// <summary>Whether there is room to stand up. Only solid things count, not the invisible barriers at red lights.</summary>
    private bool IsHaveSpaceForStandUp()
    {
        var hips = GetBoneTransform(HumanBone.Hips);
        var form = Form.Box(hips.Position + new Vector3(0, 0.2f, 0), BoxCastSize * 2, hips.Rotation);
        return !HasOther(castResults.AsSpan(0, Physics.SweepAll(form, Vector3.UnitY, BoxCastLength, castResults, layerMask)));
    }

    /// <summary>Whether something was hit that is not part of the body itself.</summary>
    private bool HasOther(ReadOnlySpan<Hit> hits)
    {
        foreach (var hit in hits)
            if (!hit.Collider.Object.IsInside(rootTransform.Object)) return true;
        return false;
    }

    private Vector3 FindGround() => Physics.Ray(rdHipsPosition + Vector3.UnitY, -Vector3.UnitY, RayCastLength, out var hit, layerMask)
        ? hit.Point : rdHipsPosition;

    /// <summary>Places the animated body on the ground, with its head in the direction of the limp body's head.</summary>
    private void LieDownWhereItFell()
    {
        groundPoint = FindGround();
        var target = (rdHeadPosition - groundPoint) with { Y = 0 };
        var feet = (controlledAnimator.PositionOf(HumanBone.LeftFoot) + controlledAnimator.PositionOf(HumanBone.RightFoot)) / 2;
        var current = (controlledAnimator.PositionOf(HumanBone.Head) - feet) with { Y = 0 };
        rootTransform.Rotation = Maths.Euler(0, Maths.SignedAngle(current, target, Vector3.UnitY), 0) * rootTransform.Rotation;
    }

    /// <summary>Lets either physics or the animation move the limbs. Animated limbs push things away.</summary>
    private void LetLimp(bool isLimp)
    {
        foreach (var body in helper.Rigidbodies) body.IsKinematic = !isLimp;
    }

    /// <summary>The results of a query. They are read at once, so all bodies can share them.</summary>
    private sealed class Met
    {
        public Hit[] Hits { get; } = new Hit[15];
    }
}
