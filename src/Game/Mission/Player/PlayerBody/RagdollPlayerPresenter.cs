namespace Ostrel.Zelkor.Mission;

/// <summary>The limp body. Its position is where its limbs lie, and not where this object is.</summary>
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
