using System.Diagnostics.CodeAnalysis;

namespace Ostrel.Zelkor.Mission;

/// <summary>
/// The base of the actors that hold a vehicle: while the player walks to its door, drives it or leaves it. Meanwhile no manager owns the vehicle. The
/// actor answers all calls for the vehicle's id, and shows its shadow and smoke. Then it gives the vehicle, with its whole record, to a manager or to
/// the next actor.
/// </summary>
[PostResolveDependency]
public abstract class VehiclePlayerActor : PlayerActor, IPlayerActorWithVehicle, IHitReceiverManager, IPostResolved
{
    private const float DeepFall = 12, RoomBesideWreck = 0.6f;

    [Inject] protected WireboxContext context = null!;
    [Inject] protected ICameraManager cameraManager = null!;
    [Inject] protected IPoolManager poolManager = null!;
    [Inject] protected ITrafficManager trafficManager = null!;
    [Inject] protected ISpecialVehicleManager specialVehicleManager = null!;
    [Inject] protected IDestroyedVehiclesManager destroyedVehiclesManager = null!;
    [Inject] protected IQuestManager questManager = null!;
    [Inject] private IFakeShadowManager fakeShadowManager = null!;
    [Inject] private IStatusEffectManager statusEffectManager = null!;

    private readonly List<Collider> playerColliders = [];
    private readonly ParentedVFXParameters damageVFXParameters = new();

    /// <summary>The vehicle's record; null while no vehicle is held.</summary>
    protected VehicleStatus? vehicleStatus;

    /// <summary>The vehicle in the scene; null while no vehicle is held.</summary>
    protected IPhysicsVehiclePresenter? vehiclePresenterInstance;

    /// <summary>The model of the last vehicle, even after it was given away.</summary>
    protected VehicleInfo? vehicleInfo;

    [MemberNotNullWhen(true, nameof(vehicleStatus), nameof(vehiclePresenterInstance), nameof(vehicleInfo))]
    protected bool HasVehicle => vehicleStatus is not null && vehiclePresenterInstance is not null && vehicleInfo is not null;

    protected Transform Body => playerManager.GetPlayerTransform();

    /// <summary>Whether a player who gets out here needs a parachute.</summary>
    protected bool IsHighUp => !Physics.Ray(Body.Position, -Vector3.UnitY, DeepFall, out _, playerManager.GetGroundedLayerMask()) && Body.Position.Y > DeepFall;

    protected VehicleStatusHelpers StatusHelpers { get; private set; } = null!;

    public virtual void PostResolved() => StatusHelpers = new(context);

    public override void ProcessUpdate()
    {
        if (HasVehicle)
            fakeShadowManager.DrawShadow(vehicleStatus.VehicleID, new(vehiclePresenterInstance.GetRootGameObject().Transform),
                vehiclePresenterInstance.GetFakeShadowSettings());
    }

    public override bool IsCarIDPlayer(int id) => IsContainsParentId(id);

    // ---- who asks for the vehicle ----

    public bool IsContainsParentId(int id) => !isStopped && HasVehicle && vehicleStatus.VehicleID == id;

    public virtual bool GetChildrensIds(int id, out List<int>? ids)
    {
        ids = null;
        return false;
    }

    public virtual bool IsContainsChildId(int id) => false;

    public void GetIDsInSphereNonAlloc(Vector3 center, float radius, List<int> withIDs)
    {
        withIDs.Clear();
        if (HasVehicle && Vector3.Distance(vehiclePresenterInstance.GetPosition(), center) <= radius) withIDs.Add(vehicleStatus.VehicleID);
    }

    public VehiclePrototype GetVehiclePrototype() => vehicleInfo!.Prototype;
    public bool IsVehicleInited() => vehicleInfo is not null && vehicleStatus is not null;
    public bool IsVehicleAlive() => vehicleStatus is { IsDead: false };
    public virtual float GetVehicleHP() => vehicleStatus?.CurrentHealth ?? 0;
    public virtual float GetVehicleMaxHP() => vehicleStatus?.MaxHealth() ?? 0;

    public bool TryGetVehicleId(out int id)
    {
        id = isStopped || vehicleStatus is null ? 0 : vehicleStatus.VehicleID;
        return !isStopped && vehicleStatus is not null;
    }

    // ---- what is done to it ----

    public abstract void LeaveVehicle();
    public abstract void Hit(HitParams hitParams);
    public bool IsHitTargetLivelyAndNotDead(int targetID, Vector3 hitPos, Vector3 hitDir) => false;

    public virtual void RepairVehicle(float amount)
    {
        if (vehicleStatus is null) return;
        vehicleStatus.CurrentHealth = Maths.Clamp(vehicleStatus.CurrentHealth + amount, 0, vehicleStatus.MaxHealth());
        ShowDamage();
    }

    public void ResetVelocity()
    {
        if (!isStopped && vehiclePresenterInstance?.GetRigidBody() is { } body) body.Velocity = default;
    }

    public virtual void UpdateStatusEffect(StatusEffectStuff stuff)
    {
        if (HasVehicle) StatusHelpers.Update(stuff, vehiclePresenterInstance, vehicleStatus);
    }

    public void RemoveStatusEffect(StatusEffectStuff stuff)
    {
        if (!HasVehicle || stuff.TargetID != vehicleStatus.VehicleID) return;
        StatusHelpers.Remove(stuff, vehiclePresenterInstance, vehicleStatus);
        ShowDamage();
    }

    public bool IsIgnoreStatusEffect(int id, string effectType) => !HasVehicle || vehicleStatus.VehicleID != id || vehicleInfo.IgnoreStatusEffect(effectType);

    // ---- holding, showing, handing on ----

    /// <summary>Takes over a vehicle that is shown already.</summary>
    [MemberNotNull(nameof(vehicleStatus), nameof(vehiclePresenterInstance), nameof(vehicleInfo))]
    protected void Hold(VehicleStatus status, IPhysicsVehiclePresenter presenter)
    {
        (vehicleStatus, vehicleInfo, vehiclePresenterInstance) = (status, status.Info, presenter);
        ShowDamage();
        statusEffectManager.ShowAgain(status.VehicleID);
    }

    /// <summary>Shows a vehicle as its last owner left it.</summary>
    protected T Show<T>(VehicleStatus status, Template presenterPrefab) where T : class, IPhysicsVehiclePresenter
    {
        var presenter = poolManager.GetFromPool<T>(presenterPrefab);
        presenter.Setup(context, status.Info.Model, status.CurrentVehiclePalette, status.Info.Mass, status.VehicleID, status.FreezeAmount);
        status.RestoreData(presenter);
        return presenter;
    }

    /// <summary>Gives the vehicle away with its presenter. The receiver has to show the damage again.</summary>
    protected (VehicleStatus Status, IPhysicsVehiclePresenter Presenter) LetGo()
    {
        VehicleUtils.StopDamageEffect(damageVFXParameters, vfxManager);
        var held = (vehicleStatus!, vehiclePresenterInstance!);
        (vehicleStatus, vehiclePresenterInstance) = (null, null);
        return held;
    }

    /// <summary>Removes the vehicle from the scene. The caller gets its record, which holds its whole state.</summary>
    protected VehicleStatus PutAway()
    {
        var (status, presenter) = LetGo();
        status.SaveData(presenter);
        poolManager.ReturnToPool(presenter.GetRootGameObject());
        return status;
    }

    /// <summary>The owner of a vehicle that stands without a driver.</summary>
    protected IVehicleManager OwnerOf(VehicleStatus status) =>
        status.Info.Prototype is VehiclePrototype.Car or VehiclePrototype.Moto or VehiclePrototype.Bicycle or VehiclePrototype.Transformer
        ? trafficManager : specialVehicleManager;

    /// <summary>Takes health from a vehicle that is hit while nobody drives it. True if that destroyed it.</summary>
    /// <param name="least">The health with which it is destroyed.</param>
    protected bool IsLastHit(HitParams hit, float least = 0)
    {
        if (!HasVehicle || hit.OwnerId != vehicleStatus.VehicleID) return false;
        vehicleStatus.CurrentHealth -= hit.Damage;
        ShowDamage();
        return vehicleStatus.CurrentHealth <= least && !vehicleStatus.IsDead;
    }

    /// <summary>Puts the player beside the wreck, even if he was still in the door, because the wreck would hold him fast.</summary>
    protected void LeaveWreck()
    {
        var (car, half) = (vehiclePresenterInstance!.GetRootGameObject().Transform, vehicleInfo!.VehicleDimensions / 2);
        var place = car.ToLocal(Body.Position);
        if (MathF.Abs(place.X) < half.X + RoomBesideWreck && MathF.Abs(place.Z) < half.Z)
            Body.Position = car.ToWorld(place with { X = Maths.Sign(place.X) * (half.X + RoomBesideWreck) });
        var status = PutAway();
        Stop();
        ragdollPlayerActor.Play();
        destroyedVehiclesManager.DestroyVehicle(status);
        questManager.GetActionReceiver().VehicleWasDestroy(status.VehicleID);
    }

    protected void ShowDamage()
    {
        if (HasVehicle) VehicleUtils.ProcessDamageEffect(vehicleStatus, damageVFXParameters, vfxManager, vehiclePresenterInstance.GetDamageParticlePoint());
    }

    // ---- the player's body inside ----

    /// <summary>Fixes the body to the vehicle. Nothing else moves or touches it from now on.</summary>
    protected void CarryBody(SceneObject? carrier = null)
    {
        var presenter = playerPresenter!;
        if (presenter.GetNavMeshAgent() is { } agent) agent.IsEnabled = false;
        presenter.GetAnimator().RootMotion = false;
        if (presenter.GetRigidbody() is { } body) body.IsKinematic = true;
        playerColliders.Clear();
        presenter.GetPlayerColliders(playerColliders, exceptSpecificColliders: true);
        foreach (var collider in playerColliders) collider.IsEnabled = false;
        presenter.GetTransform().Object.SetParent(carrier ?? vehiclePresenterInstance!.GetRootGameObject());
    }

    /// <summary>Frees the body where it is. On the ground it stands; in the air it flies on with the vehicle's speed.</summary>
    protected void PutDownBody()
    {
        var velocity = IsHighUp && HasVehicle ? vehiclePresenterInstance.GetRigidBody().Velocity : default;
        Body.Object.SetParent(null);
        if (playerPresenter?.GetRigidbody() is { } body) (body.IsKinematic, body.Velocity) = (false, velocity);
        foreach (var collider in playerColliders)
            if (collider.IsAlive) collider.IsEnabled = true;
        playerColliders.Clear();
    }
}
