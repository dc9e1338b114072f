/*
 * Lets ropes, telekinesis and balloons move a character's body. Before a force is applied,
 * ShatterOrFall makes the character limp, or breaks it if it is frozen through. A balloon takes it
 * on from the limp state to the hanging one, and bursting the balloon makes it limp again.
 * Transformers are exempt from being dragged, pushed, grabbed or hung up.
 */
namespace Ostrel.Zelkor.Mission;

public sealed class SmartNpcRopeDraggableManager : SmartNpcForceModule, IRopeDraggableManager
{
    public EntityType GetTargetType() => EntityType.NPC;

    public void Drag(int id, Vector3 atPosition, Vector3 velocity)
    {
        // ShatterOrFall comes last because it already changes the character; the other checks must
        // be able to refuse before that.
        if (!TryGetNpcContainer(id, out var container) || transformerManager.IsTransformer(id) || !ShatterOrFall(container)) return;
        foreach (var limb in container.Presenter.GetModelHelper().Rigidbodies)
        {
            // Each pull starts from rest, so repeated calls do not add up to an ever higher speed.
            limb.Velocity = limb.AngularVelocity = Vector3.Zero;
            limb.AddForceAt(velocity, atPosition, ForceMode.VelocityChange);
        }
    }
}

public sealed class SmartNpcTelekinesisReactable : SmartNpcForceModule, ITelekinesisReactable
{
    private const float GrabOtherBonesMultiplyer = 0.6f, GrabForceMultiplyer = 400;

    public void Push(int id, Vector3 velocity)
    {
        if (!TryGetNpcContainer(id, out var container) || transformerManager.IsTransformer(id)) return;
        var limbs = TakeHold(container);
        // With a velocity of 10 the first limb gains 10 and the others 6 each, whatever their
        // mass.
        for (var i = 0; i < limbs.Length; i++) limbs[i].AddForce(i == 0 ? velocity : velocity * GrabOtherBonesMultiplyer, ForceMode.VelocityChange);
    }

    public bool Grab(int id, Vector3 velocity)
    {
        if (!TryGetNpcContainer(id, out var container) || transformerManager.IsTransformer(id)) return false;
        var limbs = TakeHold(container);
        if (limbs.Length == 0) return false;
        container.ForceAntiStretch();
        var way = Maths.Normalise(velocity);
        // Without a direction the first limb is held still.
        if (way == Vector3.Zero) limbs[0].Velocity = Vector3.Zero;
        else
        {
            // The body slows down unless it already moves in the right direction.
            limbs[0].Velocity *= Vector3.Dot(Maths.Normalise(limbs[0].Velocity), way);
            // Subtracting gravity cancels the fall, which leaves an acceleration of 400 along the
            // way. Only the direction of the given velocity counts, not its length.
            limbs[0].AddForce(way * GrabForceMultiplyer - Physics.Gravity, ForceMode.Acceleration);
        }
        return true;
    }

    public void GrabEnd(int id)
    {
        if (TryGetNpcContainer(id, out var container) && container.CurrentState == NPCState.Ragdoll) CatchWalls(container);
    }

    public Transform? GetTransformForGrab(int id) =>
        TryGetNpcContainer(id, out var container) ? container.Presenter.GetModelHelper().GetBoneTransform(HumanBone.Spine) : null;

    /// <summary>
    /// Makes the character limp and returns its limbs. Callers treat the first one as the leading
    /// limb.
    /// </summary>
    private Body[] TakeHold(INpcContainer container)
    {
        // ShatterOrFall also returns true for a character on a balloon, so the state decides
        // whether the points are cleared.
        if (ShatterOrFall(container) && container.CurrentState == NPCState.Ragdoll) container.Status.CurrentEqulibriumPoints = 0;
        // A dead body must not disappear in the air, so its time begins anew.
        if (container.Status.IsDead) container.Status.NPCDieTime = Time.Now;
        CatchWalls(container);
        return container.Presenter.GetModelHelper().Rigidbodies;
    }

    private static void CatchWalls(INpcContainer container)
    {
        // Continuous collision keeps a fast limb from slipping through a thin wall between two
        // physics steps.
        foreach (var limb in container.Presenter.GetModelHelper().Rigidbodies) limb.IsContinuous = true;
    }
}

public sealed class SmartNpcAerostatAttacherManager : SmartNpcForceModule, IAerostatAttacherManager
{
    /// <summary>
    /// Reused by each call to avoid a new list. It is a copy, so a limb can be taken out without
    /// changing the model's own array.
    /// </summary>
    private readonly List<Body> others = new(12);

    public void AttachAerostat(int targetID, Vector3 worldAttachPoint)
    {
        if (!TryGetNpcContainer(targetID, out var container) || container.CurrentState == NPCState.Aerostat || transformerManager.IsTransformer(targetID)
            || !ShatterOrFall(container)) return;
        others.Clear();
        others.AddRange(container.Presenter.GetModelHelper().Rigidbodies);
        if (others.Count == 0) return;
        var nearest = others[0];
        foreach (var limb in others)
            if (Vector3.DistanceSquared(limb.Transform.Position, worldAttachPoint) < Vector3.DistanceSquared(nearest.Transform.Position, worldAttachPoint))
                nearest = limb;
        others.Remove(nearest);
        var attach = nearest.Need<Collider>().ClosestPoint(worldAttachPoint);
        // The balloon's controller exists only in this state, so the change must come before the
        // controller is read.
        container.SetNextState(NPCState.Aerostat);
        if (container.AerostatController is not { } balloon) return;
        balloon.Attach(nearest, nearest.Transform.ToLocal(attach));
        // The height counts from the attach point: at a Y of 3 it is NPCHeight plus 3.
        balloon.SetHeight(AerostatHeights.NPCHeight + attach.Y);
        balloon.SetAdditionalFollowObjects(others);
    }
}

public sealed class SmartNpcAerostatMover : SmartNpcForceModule, IAerostatMover
{
    public void MoveAerostatToPoint(int attachedObjectId, Vector3 point) => BalloonOf(attachedObjectId)?.MoveToPoint(point);
    public void StopFollow(int attachedObjectId) => BalloonOf(attachedObjectId)?.StopFollow();
    public float GetBallonHeight() => AerostatHeights.NPCHeight;

    public void GetAttachPoint(int attachedObjectId, out Transform? transform, out Vector3 localPoint)
    {
        (transform, localPoint) = (null, Vector3.Zero);
        // Without a balloon this call is skipped, and the null and zero set before it are the
        // answer.
        BalloonOf(attachedObjectId)?.GetAttachPoint(out transform, out localPoint);
    }

    public void BlowBallon(int attachedObjectId)
    {
        if (!TryGetNpcContainer(attachedObjectId, out var container) || container.CurrentState != NPCState.Aerostat) return;
        // ShatterOrFall would leave a hanging character as it is, so the choice between breaking
        // and falling is made here.
        if (container.Status.IsFrozenThrough) container.Shatter(playerManager.GetPlayerID());
        else container.SetNextState(NPCState.Ragdoll);
    }

    private AerostatController? BalloonOf(int id) => TryGetNpcContainer(id, out var container) ? container.AerostatController : null;
}
