/*
 * Lends a pooled model to a presenter from Setup until DeInit and answers questions about the
 * vehicle by asking that model. The order is Init, which checks that the presenter is empty, then
 * Setup, then DeInit. Subclasses extend Setup and DeInit, narrow the model through ModelAs and
 * supply SetupGuns, which the base Setup calls itself. Members that use Shown throw when no model
 * is held, while those that test VehicleModelInstance for null do nothing or return an empty
 * value. Contacts go through a filter together with the vehicle's ID.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>
/// A pooled object that shows any vehicle of its kind. The model comes from a pool of its own. A presenter stores nothing: all that lasts is in the
/// vehicle's record.
/// </summary>
public abstract class VehiclePresenter : Behaviour, IVehiclePresenter, IContactListener
{
    private const string NotCompatible = "Presenter not compatible for this VehicleModel";

    internal VehicleSource Source = null!;

    private readonly CollisionEnterFilter collisionEnterFilter = new();
    private IPoolManager? poolManager;
    private IUniversalDialer? universalDialer;
    private float beaconSpeedRatio = 1;
    private bool beaconLightEnable, beaconLightInWater;

    /// <summary>
    /// Keeps the last vehicle's value after DeInit, until the next Setup.
    /// </summary>
    public int ID { get; private set; }

    /// <summary>The model that is shown; null while the presenter waits in its pool.</summary>
    protected VehicleModelHelper? VehicleModelInstance { get; private set; }

    protected VehicleModelHelper Shown => VehicleModelInstance ?? throw new InvalidOperationException($"{Object.Name} shows no vehicle.");

    public virtual void Init()
    {
        if (VehicleModelInstance is not null) throw new InvalidOperationException("Presenter not clear after get from pool");
    }

    public virtual void Setup(WireboxContext context, Template model, VehiclePalette palette, float mass, int id, float freezeAmount)
    {
        ID = id;
        Source.Init(id, Transform);
        // The services are looked up in the first Setup only; DeInit relies on this same pool
        // manager to take the model back.
        poolManager ??= context.GetBean<IPoolManager>();
        universalDialer ??= context.GetBean<IUniversalDialer>();

        var shown = poolManager.GetFromPool(model);
        // The model hangs under the presenter with a zero local pose, so moving the presenter
        // moves the model.
        shown.SetParent(Object, keepWorldPose: false);
        (shown.Transform.LocalPosition, shown.Transform.LocalRotation) = (Vector3.Zero, Quaternion.Identity);
        var helper = VehicleModelInstance = shown.Need<VehicleModelHelper>();
        helper.ApplyColorToModel(palette);
        helper.SetFreezeAmount(freezeAmount);
        helper.InitDetachParts();
        Source.SetCollider(helper.SourceSize, helper.SourceOffset);
        foreach (var router in helper.CollisionEnterRouters) router.СollisionEnterReciever = this;
        collisionEnterFilter.SetIgnoreColliders(helper.IgnoreCollisionEnterColliders);
        helper.ResetGuns();
        // Runs the override before the subclass has stored its typed model, so overrides may use
        // only Shown and what was ready before base.Setup.
        SetupGuns();
        foreach (var seat in helper.Seats) seat.ToggleDamageCollider(false);
        CloseDoors();
        helper.BeaconLights?.ResetToDefault();
        (beaconSpeedRatio, beaconLightEnable, beaconLightInWater) = (1, false, false);
        // Both flags are false by now, so this switches the beacon off, whatever state the pooled
        // model came in.
        ShowBeacon();
    }

    public virtual void DeInit()
    {
        // Makes a second DeInit, or one without a Setup, do nothing here.
        if (VehicleModelInstance is not { } helper) return;
        helper.BeaconLights?.ResetToDefault();
        helper.SetupGuns(null);
        // Undoes the tie made in Setup; otherwise a pooled model would go on pointing at this
        // presenter.
        foreach (var router in helper.CollisionEnterRouters) router.СollisionEnterReciever = null;
        VehicleModelInstance = null;
        helper.ResetDetachParts();
        poolManager!.ReturnToPool(helper);
    }

    public abstract VehicleParent GetVehicleParent();

    public void SetPosition(Vector3 position) => Transform.Position = position;
    public void SetRotation(Quaternion rotation) => Transform.Rotation = rotation;
    public Vector3 GetPosition() => Transform.Position;
    public Vector3 ForwardDir() => Transform.Forward;
    public Quaternion GetRotation() => Transform.Rotation;
    public VehicleSit[] GetSeats() => Shown.Seats;
    public SceneObject GetRootGameObject() => Object;
    public Transform GetDamageParticlePoint() => Shown.DamageParticlePoint;
    public bool IsDropRagdollCollider(Collider collider) => Shown.IsDropRagdollCollider(collider);
    public Collider[] GetAllColliders() => Shown.AllColliders;
    public Turret[] GetMainGuns() => Shown.MainGuns;
    public Turret[] GetSecondGuns() => Shown.SecondGuns;
    public virtual void MainGunsAimProcess(Vector3 aimPoint, float delta) => VehicleModelInstance?.MainGunsAimProcess(aimPoint, delta);
    public virtual void SecondGunsAimProcess(Vector3 aimPoint, float delta) => VehicleModelInstance?.SecondGunsAimProcess(aimPoint, delta);
    public List<Transform> GetMainGunsFireTransforms() => VehicleModelInstance?.GetMainGunsFireTransforms() ?? [];
    public List<Transform> GetSecondGunsFireTransforms() => VehicleModelInstance?.GetSecondGunsFireTransforms() ?? [];
    public BeaconLights? GetVehicleBeaconLights() => VehicleModelInstance?.BeaconLights;
    public FakeShadowSettings GetFakeShadowSettings() => VehicleModelInstance?.ShadowSettings ?? default;
    public void SetFrozen(float freezeAmount) => VehicleModelInstance?.SetFreezeAmount(freezeAmount);
    public void DetachVehicleParts() => VehicleModelInstance?.DetachParts();

    public void CloseDoors()
    {
        foreach (var seat in Shown.Seats) seat.Close(withAnimation: false);
    }

    public bool IsHaveBeaconLight() => GetVehicleBeaconLights() is not null;
    /// <summary>
    /// Reads the beacon object and not the flag: a beacon that is enabled but in water has been
    /// made inactive and gives false.
    /// </summary>
    public bool IsBeaconLightEnable() => GetVehicleBeaconLights() is { Object.IsActive: true };

    public void SetEnableBeaconLight(bool value)
    {
        beaconLightEnable = value;
        ShowBeacon();
    }

    public void SetBeaconLightInWater(bool value)
    {
        beaconLightInWater = value;
        ShowBeacon();
    }

    public bool IsBeaconLightInWater() => beaconLightInWater;
    public void SetBeaconSpeedRatio(float ratio) => beaconSpeedRatio = ratio;

    /// <summary>
    /// Contacts that come through IContactListener end here too, so both ways share one filter. The
    /// dialer is filled by the first Setup, hence no contact may arrive earlier.
    /// </summary>
    public void OnCollisionEnter(Contact collision) => collisionEnterFilter.Send(ID, collision.OtherRoot.IdOf(), collision, universalDialer!);
    void IContactListener.OnContactEnter(Contact contact) => OnCollisionEnter(contact);

    /// <summary>Ties the model's guns to the vehicle's body, if there is one. They shake it when they fire.</summary>
    protected abstract void SetupGuns();

    /// <summary>The model, as the type that this kind of presenter can show.</summary>
    /// <exception cref="InvalidOperationException">It is the model of another kind of vehicle.</exception>
    protected T ModelAs<T>() where T : VehicleModelHelper =>
        VehicleModelInstance as T ?? throw new InvalidOperationException(NotCompatible);

    protected override void OnCheck() => Require(Source is not null);

    protected override void OnStep()
    {
        if (VehicleModelInstance is not { } shown) return;
        foreach (var seat in shown.Seats) seat.AnimationProcess(Time.Delta);
        // The ratio scales the time that the beacon is told has passed: a step of 0.02 s with a
        // ratio of 2 counts as 0.04 s.
        if (shown.BeaconLights is { IsRunning: true } beacon) beacon.ProcessFixedUpdate(Time.Delta * beaconSpeedRatio);
    }

    private void ShowBeacon()
    {
        // The two flags are kept apart so that the beacon comes back by itself: enabling it lights
        // it, entering water darkens it, and leaving the water lights it again with no new call to
        // SetEnableBeaconLight.
        if (GetVehicleBeaconLights() is { } beacon) beacon.Object.IsActive = beaconLightEnable && !beaconLightInWater;
    }
}
