namespace Ostrel.Zelkor.Mission;

/// <summary>The body of somebody who sits in a vehicle. The vehicle is hit in his place.</summary>
public sealed class TransportNPCPresenter : NPCPresenter
{
    public const string DieAnimationEventName = "deadInCar";
    public const string DeadStateName = "DeadInCar";

    private static readonly int dieAnimationEventHash = Animator.Hash(DieAnimationEventName), deadStateHash = Animator.Hash(DeadStateName);

    public override void Setup(WireboxContext context, SceneObject npcModel, Skeleton modelAvatar, int npcId, float frozenAmount)
    {
        base.Setup(context, npcModel, modelAvatar, npcId, frozenAmount);
        EnableColliders(false);
    }

    /// <summary>Outside the seat he can be hit again.</summary>
    public override void DeInit()
    {
        EnableColliders(true);
        base.DeInit();
    }

    public override void ChangePresenterModel(Template newModel, float freezeAmount)
    {
        EnableColliders(true);
        base.ChangePresenterModel(newModel, freezeAmount);
        EnableColliders(false);
    }

    public void EnableColliders(bool enable)
    {
        foreach (var collider in ModelHelper?.Colliders ?? []) collider.IsEnabled = enable;
    }

    /// <summary>He dies and sinks into the seat.</summary>
    public void ApplyDieTriggerOnAnimator() => GetAnimator().Fire(dieAnimationEventHash);

    /// <summary>He has been dead for a while.</summary>
    public void SetDeadStateInstant() => GetAnimator().Play(deadStateHash);
}
