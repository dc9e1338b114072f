/*
 * Turns a dead vehicle's record into an exploding wreck from the pool and looks after that wreck
 * until it goes back. DestroyVehicle builds and throws the wreck and adds it with its
 * VehicleStatus to the containers list, which the other calls search by vehicle id. OnStep walks
 * this list and puts away wrecks whose time is up. A balloon keeps its wreck by renewing DeadTime
 * each step, until it is removed or the wreck leaves the active sectors. Calls for an id that is
 * not in the list do nothing or return empty values.
 */
namespace Ostrel.Zelkor.Mission;

public sealed class DestroyedVehiclesManager : Behaviour, IDestroyedVehiclesManager, IAerostatAttacherManager,
    IAerostatMover, IRopeDraggableManager, IKickableManager
{
    /// <summary>Seconds that a wreck stays. A balloon holds it longer.</summary>
    private const float DestroyedVehicleLifeTime = 5;

    /// <summary>
    /// Upper limit of the upward force. It is reached at a mass of 1000, where BodyForce /
    /// HighestJump takes over from the limit by mass.
    /// </summary>
    private const float BodyForce = 250000;

    /// <summary>In m/s²: a wreck that is lighter than a car jumps no higher than a car.</summary>
    private const float HighestJump = 250;

    private const int KickForceMultipler = 2, Nobody = -1;

    internal Template destroyedVehiclePresenter = null!;

    [Inject] private WireboxContext context = null!;
    [Inject] private IPoolManager poolManager = null!;
    [Inject] private IExplosionManager explosionManager = null!;
    [Inject] private IAerostatManager aerostatManager = null!;
    [Inject] private ISectorManager sectorManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IGameplayTrackingManager gameplayTrackingManager = null!;
    [Inject] private IFactManager factManager = null!;

    /// <summary>
    /// Holds the wrecks that are out of the pool. A wreck enters in DestroyVehicle and leaves only
    /// through PutAway.
    /// </summary>
    private readonly List<VehicleContainer> containers = new(10);

    public Transform DestroyVehicle(VehicleStatus vehicleStatus)
    {
        (vehicleStatus.IsDead, vehicleStatus.DeadTime) = (true, Time.Now);
        Silence(vehicleStatus);
        var info = vehicleStatus.Info;
        // The pose comes from the record, not from a live vehicle, so the record must be up to
        // date before the call.
        var wreck = poolManager.GetFromPool<IDestroyedVehiclePresenter>(destroyedVehiclePresenter,
            vehicleStatus.LastWorldPosition, vehicleStatus.LastWorldRotation);
        wreck.Setup(context, info.DestroyedModel, vehicleStatus.CurrentVehiclePalette, info.Mass, vehicleStatus.VehicleID, vehicleStatus.FreezeAmount);
        vehicleStatus.RestoreData(wreck);

        var (body, random) = (wreck.GetRigidBody(), World.Random);
        // A mass of 200 gives 50000, a mass of 2000 stays at 250000. The same number also bounds
        // each random torque component below.
        var force = MathF.Min(BodyForce, body.Mass * HighestJump);
        body.AddForce(Vector3.UnitY * force);
        body.AddTorque(new(Any(), Any(), Any()));
        wreck.DetachVehicleParts();
        // Needs the wreck's body, because the balloon is moved over to it before it is removed.
        LetBalloonGo(vehicleStatus, body);
        // A bicycle has nothing that could explode.
        if (info.Prototype != VehiclePrototype.Bicycle) explosionManager.InitExplosion(Nobody, ExplosionType.Car, wreck.GetPosition(), wreck.GetAllColliders());
        // Find knows the wreck only from here on, so calls by id that arrive during the explosion
        // above do not reach it.
        containers.Add(new(vehicleStatus, wreck));

        gameplayTrackingManager.TrackEvent(TrackingId.VehicleDestroyed, 1);
        // A police vehicle counts in both events.
        if (info.Kindred == Kindred.Police) gameplayTrackingManager.TrackEvent(TrackingId.PoliceVehicleDestroyed, 1);
        factManager.SendEvent(new DestroyedVehiclesManagerContainer(info.Prototype, info.Kindred));
        // Pushes the loose parts a second time, after the blast.
        wreck.DetachVehicleParts();
        return wreck.GetRootGameObject().Transform;

        float Any() => random.Range(-force, force);
    }

    public bool IsContainsParentId(int id) => Find(id) is not null;

    /// <summary>
    /// The search reports Presenter.ID, while Find compares Status.VehicleID. Setup hands the
    /// vehicle's id to the presenter, and the two must stay equal for the ids found here to work in
    /// Kick or Drag.
    /// </summary>
    public void GetIDsInSphereNonAlloc(Vector3 center, float radius, List<int> withIDs) =>
        RuntimeIDUtils.GetIDsInSphereNonAlloc(containers, center, radius, withIDs);
    public EntityType GetTargetType() => EntityType.Vehicle;

    public void Kick(int id, KickParametrs parameters, Vector3 kickPos, Vector3 kickDir)
    {
        if (BodyOf(id) is { } body) body.AddForceAt(kickDir * (parameters.GetForceByMass(body.Mass) * KickForceMultipler), kickPos, ForceMode.Impulse);
    }

    /// <summary>
    /// The velocity is applied as a change of speed, so a heavy wreck follows as readily as a light
    /// one.
    /// </summary>
    public void Drag(int id, Vector3 atPosition, Vector3 velocity) => BodyOf(id)?.AddForceAt(velocity, atPosition, ForceMode.VelocityChange);

    public void AttachAerostat(int targetID, Vector3 worldAttachPoint)
    {
        // The order matters: a balloon is registered only once the wreck is found and has none
        // yet, so a second attach leaves the first balloon alone.
        if (Find(targetID) is not { Status.AerostatController: null } found || aerostatManager.RegisterAerostat(targetID, this) is not { } ballon) return;
        var controller = found.Status.AerostatController = new AerostatController();
        controller.Init(ballon);
        // The point is stored relative to the wreck, so it moves and turns with it.
        controller.Attach(found.Presenter.GetRigidBody(), found.Presenter.GetRootGameObject().Transform.ToLocal(worldAttachPoint));
        controller.SetHeight(GetBallonHeight() + worldAttachPoint.Y);
    }

    public void MoveAerostatToPoint(int attachedObjectId, Vector3 point) => Find(attachedObjectId)?.Status.AerostatController?.MoveToPoint(point);
    public void StopFollow(int attachedObjectId) => Find(attachedObjectId)?.Status.AerostatController?.StopFollow();
    public float GetBallonHeight() => AerostatHeights.CarHeight;

    /// <summary>
    /// Without a wreck or a balloon, the transform stays null and the point zero, so callers must
    /// test the transform.
    /// </summary>
    public void GetAttachPoint(int attachedObjectId, out Transform? transform, out Vector3 localPoint)
    {
        (transform, localPoint) = (null, Vector3.Zero);
        Find(attachedObjectId)?.Status.AerostatController?.GetAttachPoint(out transform, out localPoint);
    }

    public void BlowBallon(int attachedObjectId)
    {
        if (Find(attachedObjectId) is { } found) RemoveBallon(found.Status);
    }

    protected override void OnStep()
    {
        // Runs backwards because PutAway removes the entry at i; the entries that shift have
        // already been visited.
        for (var i = containers.Count - 1; i >= 0; i--)
        {
            var (status, presenter) = containers[i];
            if (Time.Now - status.DeadTime >= DestroyedVehicleLifeTime)
            {
                PutAway(i);
                continue;
            }
            if (status.AerostatController is not { } controller) continue;
            controller.ProceedFixedUpdate();
            // Restarts the lifetime while a balloon holds the wreck. If the balloon goes at second
            // 20, the wreck stays until about second 25.
            status.DeadTime = Time.Now;
            // With the lifetime always renewed, leaving the active sectors is what ends a wreck
            // that still has its balloon.
            if (!sectorManager.IsInActiveSector(presenter.GetPosition())) PutAway(i);
        }
    }

    /// <summary>
    /// A missing template fails this check too, as the null carries through to the comparison.
    /// </summary>
    protected override void OnCheck() => Require(destroyedVehiclePresenter?.Sample.Get<IDestroyedVehiclePresenter>() is not null);

    /// <summary>
    /// The balloon is removed before the wreck returns to the pool, so that it does not stay tied
    /// to a body that may serve another vehicle.
    /// </summary>
    private void PutAway(int index)
    {
        var (status, presenter) = containers[index];
        containers.RemoveAt(index);
        RemoveBallon(status);
        poolManager.ReturnToPool(presenter.GetRootGameObject());
    }

    private void Silence(VehicleStatus status)
    {
        if (status.EngineSoundID != VehicleStatus.NoSound) soundManager.Stop(status.EngineSoundID);
        if (status.SpecificProcessSoundID != VehicleStatus.NoSound) soundManager.Stop(status.SpecificProcessSoundID);
        // Clears the ids so that the record no longer names sounds that have been stopped.
        status.EngineSoundID = status.SpecificProcessSoundID = VehicleStatus.NoSound;
        status.ResetSoundController();
    }

    /// <summary>The balloon that held the vehicle pops above the wreck.</summary>
    private void LetBalloonGo(VehicleStatus status, Body wreck)
    {
        if (status.AerostatController is not { } controller) return;
        // Registers the balloon anew under this manager. If that yields nothing, the controller
        // goes on with the balloon it had.
        if (aerostatManager.RegisterAerostat(status.VehicleID, this) is { } ballon) controller.Init(ballon);
        controller.Attach(wreck, controller.GetAttachPoint());
        RemoveBallon(status);
    }

    private void RemoveBallon(VehicleStatus status)
    {
        if (status.AerostatController is not { } controller) return;
        aerostatManager.RemoveBallon(controller.Ballon);
        // An empty controller lets OnStep count the lifetime down and AttachAerostat accept a new
        // balloon. It also makes a second call harmless.
        status.AerostatController = null;
    }

    private VehicleContainer? Find(int id)
    {
        foreach (var container in containers)
            if (container.Status.VehicleID == id) return container;
        return null;
    }

    private Body? BodyOf(int id) => Find(id)?.Presenter.GetRigidBody();

    private sealed record VehicleContainer(VehicleStatus Status, IDestroyedVehiclePresenter Presenter) : IInstancedID
    {
        public int GetInstanceID() => Presenter.ID;
        public Vector3 GetInstancePosition() => Presenter.GetPosition();
    }
}
