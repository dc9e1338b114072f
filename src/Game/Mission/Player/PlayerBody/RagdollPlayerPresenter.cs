namespace Ostrel.Zelkor.Mission;

/// <summary>The limp body. Its position is that of its limbs, not that of its object.</summary>
public sealed class RagdollPlayerPresenter : BasePlayerPresenter
{
    internal Transform cameraTarget = null!;

    public override PlayerModelType UsedModelType() => PlayerModelType.Ragdoll;
    public override NavAgent? GetNavMeshAgent() => null;
    public override Body? GetRigidbody() => ModelHelper?.Rigidbodies[0];
    public override Transform GetCameraTarget() => cameraTarget;
    public override Transform GetTransformForEffects() => ModelHelper!.GetBoneTransform(HumanBone.Hips)!;

    protected override void OnCheck() => Require(cameraTarget is not null);
}
