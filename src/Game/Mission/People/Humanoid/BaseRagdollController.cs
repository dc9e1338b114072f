namespace Ostrel.Zelkor.Mission;

/// <summary>Limp; going over from how the body lay into the animation; led by the animation until it stands.</summary>
public enum RagdollState { Ragdoll, BlendToAnim, Anim }

/// <summary>
/// Lets a limp body stand up again: once it lies still on ground with room above, it goes over into the animation of
/// standing up. Its owner calls it every frame and answers whether the body may get up.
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

    /// <summary>From above the hips of who lies on the ground: 2 m of room are enough to stand in.</summary>
    private const float BoxCastLength = 1.35f;
    private const float RayCastLength = 5;
    private const float GroundCheckRayLength = 1.5f, GroundCheckRayLift = 0.4f;
    private const float NormalizedTimeForStandUp = 0.2f;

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

    /// <summary>Once a frame, while the body lies or gets up.</summary>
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

    /// <summary>After the animation has posed everyone.</summary>
    public virtual void ProcessLateUpdate()
    {
        if (currentState != RagdollState.BlendToAnim) return;
        var time = Time.Now - standUpStartTime;
        if (time <= StandUpTransitionTime) LieDownWhereItFell();
        var weight = Maths.Clamp01(1 - (time - StandUpTransitionTime) / BlendTime);
        rootTransform.Position = groundPoint + new Vector3(0, GetUpOffset() * weight, 0);
        controlledAnimator.Blend(fallen, weight);
        if (!Maths.AreClose(weight, 0)) return;
        rootTransform.Rotation = Maths.Euler(0, rootTransform.Euler.Y, 0);
        controlledAnimator.Unfire(standUpHash);
        currentState = RagdollState.Anim;
    }

    /// <summary>Begins to stand up, or falls back. What is so already stays so.</summary>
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

    /// <summary>It could get up, but something is in the way.</summary>
    protected abstract void OnFailWakeupAttempt();

    protected abstract bool AdditionalStandUpCondition();

    /// <summary>Seconds that it lies at least, and how still it must lie then, in metres a second.</summary>
    protected virtual (float Time, float Speed) Rest => (MinTimeInRagdollState, MinVelocityForStandUp);

    /// <summary>It stands; its owner takes the body over.</summary>
    protected abstract void EndStandUp();

    /// <summary>How far above the ground the body is put to get up. It comes down while it does.</summary>
    protected virtual float GetUpOffset() => 0;

    private bool CheckStandUpAbility()
    {
        var rest = Rest;
        if (Time.Now - knockdownTime < rest.Time) return false;
        foreach (var body in rBodiesForCheckVelocity)
            if (body.Velocity.Length() > rest.Speed) return false;
        // From above the hips: a hard fall may have pressed them into the ground.
        var from = GetBoneTransform(HumanBone.Hips).Position + Vector3.UnitY * GroundCheckRayLift;
        return HasOther(castResults.AsSpan(0, Physics.RayAll(from, -Vector3.UnitY, GroundCheckRayLift + GroundCheckRayLength, castResults, layerMask)));
    }

    /// <summary>Only what is solid is in the way: a red light stops nobody from getting up.</summary>
    private bool IsHaveSpaceForStandUp()
    {
        var hips = GetBoneTransform(HumanBone.Hips);
        var form = Form.Box(hips.Position + new Vector3(0, 0.2f, 0), BoxCastSize * 2, hips.Rotation);
        return !HasOther(castResults.AsSpan(0, Physics.SweepAll(form, Vector3.UnitY, BoxCastLength, castResults, layerMask)));
    }

    /// <summary>Whether something else than the body itself is among what was met.</summary>
    private bool HasOther(ReadOnlySpan<Hit> hits)
    {
        foreach (var hit in hits)
            if (!hit.Collider.Object.IsInside(rootTransform.Object)) return true;
        return false;
    }

    /// <summary>Puts the animated body on the ground along the line on which the limp one lay, head to head.</summary>
    private void LieDownWhereItFell()
    {
        groundPoint = Physics.Ray(rdHipsPosition + Vector3.UnitY, -Vector3.UnitY, RayCastLength, out var hit, layerMask) ? hit.Point : rdHipsPosition;
        var target = (rdHeadPosition - groundPoint) with { Y = 0 };
        var feet = (controlledAnimator.PositionOf(HumanBone.LeftFoot) + controlledAnimator.PositionOf(HumanBone.RightFoot)) / 2;
        var current = (controlledAnimator.PositionOf(HumanBone.Head) - feet) with { Y = 0 };
        rootTransform.Rotation = Maths.Euler(0, Maths.SignedAngle(current, target, Vector3.UnitY), 0) * rootTransform.Rotation;
    }

    /// <summary>Physics leads the limbs, or the animation does and the limbs push away what is in their way.</summary>
    private void LetLimp(bool isLimp)
    {
        foreach (var body in helper.Rigidbodies) body.IsKinematic = !isLimp;
    }

    /// <summary>Room for what queries find: they are read at once, so all bodies share it.</summary>
    private sealed class Met
    {
        public Hit[] Hits { get; } = new Hit[15];
    }
}
