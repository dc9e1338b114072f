/*
 * Keeps the character's source on the hips of the model, so that position queries follow the limp
 * body. RideOnHips runs after the base class has attached a model, and DeInit takes the source
 * back.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>A limp body. The character's place is that of the hips, and not that of this object.</summary>
public sealed class RagdollNPCPresenter : NPCPresenter
{
    public override bool IsRagdoll => true;

    public override void Setup(WireboxContext context, SceneObject npcModel, Skeleton modelAvatar, int npcId, float frozenAmount)
    {
        base.Setup(context, npcModel, modelAvatar, npcId, frozenAmount);
        RideOnHips();
    }

    public override void ChangePresenterModel(Template newModel, float freezeAmount)
    {
        base.ChangePresenterModel(newModel, freezeAmount);
        // The new model has its own hips, so the source has to move over.
        RideOnHips();
    }

    public override void DeInit()
    {
        // Must happen before the model is let go, or the source would leave with it.
        Source?.Object.SetParent(Object);
        base.DeInit();
    }

    private void RideOnHips()
    {
        if (Source is null || ModelHelper!.GetBoneTransform(HumanBone.Hips) is not { } hips) return;
        Source.Object.SetParent(hips.Object);
        (Source.Transform.LocalPosition, Source.Transform.LocalRotation) = (Vector3.Zero, Quaternion.Identity);
        Source.SetTransform(hips);
    }
}
