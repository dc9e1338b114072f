/*
 * Hangs balloons on held vehicles and passes lasting effects to a vehicle or to somebody sitting
 * in it. The balloon's controller is kept in the vehicle's status, not here, so it goes along when
 * another manager takes the vehicle over and AddVehicleControl attaches it to the new body.
 * Effects need StatusHelpers, which PostResolved creates.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>How balloons and lasting effects act on the vehicles.</summary>
public abstract partial class VehicleOwner<T>
{
    protected VehicleStatusHelpers StatusHelpers { get; private set; } = null!;

    public virtual void AttachAerostat(int targetID, Vector3 worldAttachPoint)
    {
        if (Find(targetID) is not { } vehicle || vehicle.Status.AerostatController is not null || vehicle.Info.IgnoreAerostat) return;
        // The body is checked first, so that no balloon is registered for a vehicle moved without
        // physics.
        if (vehicle.Body is not { } body || aerostatManager.RegisterAerostat(targetID, this) is not { } ballon) return;
        var controller = vehicle.Status.AerostatController = new AerostatController();
        controller.Init(ballon);
        controller.Attach(body, vehicle.Transform.ToLocal(worldAttachPoint));
        // The height is counted from the attach point as it is now: a point at Y = 2 gives
        // CarHeight + 2.
        controller.SetHeight(GetBallonHeight() + worldAttachPoint.Y);
        questManager.GetActionReceiver().VehicleWasAttachAerostat(targetID);
    }

    public virtual void BlowBallon(int attachedObjectId)
    {
        if (Find(attachedObjectId) is not { Status.AerostatController: { } controller } vehicle) return;
        aerostatManager.RemoveBallon(controller.Ballon);
        vehicle.Status.AerostatController = null;
        questManager.GetActionReceiver().VehicleWasDetachAerostat(attachedObjectId);
    }

    public void MoveAerostatToPoint(int attachedObjectId, Vector3 point) => Find(attachedObjectId)?.Status.AerostatController?.MoveToPoint(point);
    public void StopFollow(int attachedObjectId) => Find(attachedObjectId)?.Status.AerostatController?.StopFollow();
    public float GetBallonHeight() => AerostatHeights.CarHeight;

    public void GetAttachPoint(int attachedObjectId, out Transform? transform, out Vector3 localPoint)
    {
        (transform, localPoint) = (null, Vector3.Zero);
        Find(attachedObjectId)?.Status.AerostatController?.GetAttachPoint(out transform, out localPoint);
    }

    public virtual void UpdateStatusEffect(StatusEffectStuff stuff)
    {
        if (Find(stuff.TargetID) is { } vehicle) StatusHelpers.Update(stuff, vehicle.Presenter, vehicle.Status);
        else if (FindOccupant(stuff.TargetID, out var seat) is { } around) StatusHelpers.Update(stuff, FigureOf(around, seat), around.Status.NpcStatus![seat]!);
    }

    public virtual void RemoveStatusEffect(StatusEffectStuff stuff)
    {
        if (Find(stuff.TargetID) is { } vehicle)
        {
            StatusHelpers.Remove(stuff, vehicle.Presenter, vehicle.Status);
            RefreshDamageEffect(vehicle);
        }
        else if (FindOccupant(stuff.TargetID, out var seat) is { } around) StatusHelpers.Remove(stuff, FigureOf(around, seat), around.Status.NpcStatus![seat]!);
    }

    /// <summary>
    /// An id that is not a held vehicle, even an occupant's, counts as ignoring the effect.
    /// </summary>
    public virtual bool IsIgnoreStatusEffect(int id, string effectType) => Find(id)?.Info.IgnoreStatusEffect(effectType) ?? true;

    /// <summary>
    /// Null if nobody is shown there. Restore fills only as many places as there are seats, so with
    /// five people and four seats, seat 4 has no figure.
    /// </summary>
    private static INPCPresenter? FigureOf(T vehicle, int seat) => seat < vehicle.NPCSits?.Length ? vehicle.NPCSits[seat]?.TransportNpcPresenter : null;
}
