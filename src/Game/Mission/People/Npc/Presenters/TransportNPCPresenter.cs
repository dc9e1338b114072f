namespace Ostrel.Zelkor.Mission;

/// <summary>The body of somebody who sits in a vehicle. Hits go to the vehicle.</summary>
public sealed class TransportNPCPresenter : NPCPresenter
{
    public const string DieAnimationEventName = "deadInCar";
    public const string DeadStateName = "DeadInCar";

    /// <summary>Seconds in which hands and feet take hold, or let go.</summary>
    private const float GripTime = 0.12f;

    private static readonly int dieAnimationEventHash = Animator.Hash(DieAnimationEventName), deadStateHash = Animator.Hash(DeadStateName);

    private HumanoidIKFollowTargets? held;
    private float grip;

    public override void Setup(WireboxContext context, SceneObject npcModel, Skeleton modelAvatar, int npcId, float frozenAmount)
    {
        base.Setup(context, npcModel, modelAvatar, npcId, frozenAmount);
        EnableColliders(false);
    }

    /// <summary>Also makes hits reach the body again, because it is outside the vehicle now.</summary>
    public override void DeInit()
    {
        held = null;
        EnableColliders(true);
        base.DeInit();
    }

    public override void ChangePresenterModel(Template newModel, float freezeAmount)
    {
        EnableColliders(true);
        base.ChangePresenterModel(newModel, freezeAmount);
        EnableColliders(false);
    }

    /// <summary>Keeps hands and feet on these parts, as long as the person lives.</summary>
    public void Hold(HumanoidIKFollowTargets targets) => (held, grip) = (targets, 1);

    public void EnableColliders(bool enable)
    {
        foreach (var collider in ModelHelper?.Colliders ?? []) collider.IsEnabled = enable;
    }

    /// <summary>Plays the death of a person, who sinks into the seat.</summary>
    public void ApplyDieTriggerOnAnimator() => GetAnimator().Fire(dieAnimationEventHash);

    /// <summary>Shows a person who has been dead for a while.</summary>
    public void SetDeadStateInstant() => GetAnimator().Play(deadStateHash);

    protected override void OnCreate() => GetAnimator().Solving += HoldOn;

    private void HoldOn(int layer)
    {
        if (held is null || layer > 0) return;
        var animator = GetAnimator();
        var sits = animator.State().NameHash == VehicleUtils.PlayerSitHash && !animator.IsFading();
        grip = Maths.MoveTowards(grip, sits ? 1 : 0, Time.Delta / GripTime);
        if (grip > 0) held.Lead(animator, grip);
    }
}
