namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Shows a vehicle while it is near the player. The manager or actor that owns the vehicle takes a presenter from the pool, and calls <see
/// cref="Setup"/> and then <see cref="VehicleStatus.RestoreData"/>. Before the presenter goes back, the owner calls <see
/// cref="VehicleStatus.SaveData"/>.
/// </summary>
public interface IVehiclePresenter : IInitable, IWithID, ICollisionEnter
{
    /// <param name="mass">The vehicle's mass in kilograms.</param>
    /// <param name="id">The vehicle's runtime id.</param>
    void Setup(WireboxContext context, Template model, VehiclePalette palette, float mass, int id, float freezeAmount);

    void SetPosition(Vector3 position);
    void SetRotation(Quaternion rotation);

    /// <summary>The part that makes the vehicle drive, fly, float or walk.</summary>
    VehicleParent GetVehicleParent();

    Vector3 GetPosition();
    Vector3 ForwardDir();
    Quaternion GetRotation();
    VehicleSit[] GetSeats();

    /// <summary>The pooled object. The model is a child of it.</summary>
    SceneObject GetRootGameObject();

    /// <summary>Where smoke and fire come out.</summary>
    Transform GetDamageParticlePoint();

    bool IsDropRagdollCollider(Collider collider);
    Collider[] GetAllColliders();
    Turret[] GetMainGuns();
    Turret[] GetSecondGuns();
    void MainGunsAimProcess(Vector3 aimPoint, float delta);
    void SecondGunsAimProcess(Vector3 aimPoint, float delta);

    /// <summary>A new list of muzzles.</summary>
    List<Transform> GetMainGunsFireTransforms();

    List<Transform> GetSecondGunsFireTransforms();
    BeaconLights? GetVehicleBeaconLights();
    FakeShadowSettings GetFakeShadowSettings();
    void SetFrozen(float freezeAmount);

    /// <summary>Lets the loose parts fly off.</summary>
    void DetachVehicleParts();

    /// <summary>Shuts all doors at once, without an animation.</summary>
    void CloseDoors();

    bool IsHaveBeaconLight();

    /// <summary>Whether the vehicle has a beacon that is lit.</summary>
    bool IsBeaconLightEnable();

    void SetEnableBeaconLight(bool value);

    /// <summary>Under water the beacon is dark, even if it is switched on.</summary>
    void SetBeaconLightInWater(bool value);

    bool IsBeaconLightInWater();

    /// <summary>How fast the beacon turns, as a share of its usual speed. Frost slows it down.</summary>
    void SetBeaconSpeedRatio(float ratio);
}

public interface IRigidBody
{
    Body GetRigidBody();
}

/// <summary>A vehicle that physics moves.</summary>
public interface IPhysicsVehiclePresenter : IVehiclePresenter, IRigidBody;

// ---- Cars, motorbikes, bicycles and tanks ----

public interface ICarPresenter : IVehiclePresenter
{
    CarVehicleParent GetCarVehicle();
    VehiclePart GetBackLights();

    /// <summary>The point of the car that has to follow its path when it drives by itself.</summary>
    Transform GetWayPointSensorTransform();
}

public interface IPhysicsCarPresenter : ICarPresenter, IPhysicsVehiclePresenter
{
    /// <summary>The greatest speed at which physics may push the car out of something that it is stuck in.</summary>
    void SetMaxDepenetrationVelocity(float value);

    void ResetMaxDepenetrationVelocity();
}

/// <summary>A car that somebody drives, the player or its own mind.</summary>
public interface IComplexCarPresenter : IPhysicsCarPresenter
{
    VehicleSensor GetFrontSensor();
    VehicleSensor GetLeftSensor();
    VehicleSensor GetLeftSideSensor();
    VehicleSensor GetRightSensor();
    VehicleSensor GetRightSideSensor();
    void SetActiveAllSensors(bool value);
}

/// <summary>A car that stands parked or is knocked about.</summary>
public interface IDummyPhysicsCarPresenter : IPhysicsCarPresenter;

/// <summary>A car that is led along the road without physics. The sensor points say where to look for obstacles.</summary>
public interface ISimpleCarPresenter : ICarPresenter
{
    Transform GetFullStopForwardSensor();
    Transform GetFullStopLeftSensor();
    Transform GetFullStopRightSensor();
    Transform GetDecelerationForwardSensor();
}

public interface ITankPresenter : ICarPresenter;
public interface IComplexTankPresenter : IComplexCarPresenter, ITankPresenter;
public interface IDummyPhysicsTankPresenter : IDummyPhysicsCarPresenter, ITankPresenter;

// ---- Helicopters, planes, ships and walking machines: one kind that is driven, one that stands about ----

public interface IHelicopterPresenter : IPhysicsVehiclePresenter
{
    HelicopterVehicleParent GetHelicopterVehicle();
    Transform[] GetSmallBlades();
    Transform[] GetBigBlades();
}

public interface IComplexHelicopterPresenter : IHelicopterPresenter;
public interface IDummyPhysicsHelicopterPresenter : IHelicopterPresenter;

public interface IAircraftPresenter : IPhysicsVehiclePresenter
{
    AircraftVehicleParent GetAircraftVehicle();
}

public interface IComplexAircraftPresenter : IAircraftPresenter;
public interface IDummyPhysicsAircraftPresenter : IAircraftPresenter;

public interface IShipPresenter : IPhysicsVehiclePresenter
{
    ShipVehicleParent GetShipVehicle();
}

public interface IPhysicsShipPresenter : IShipPresenter
{
    void SetMaxDepenetrationVelocity(float value);
    void ResetMaxDepenetrationVelocity();
}

public interface IComplexShipPresenter : IPhysicsShipPresenter;
public interface IDummyPhysicsShipPresenter : IShipPresenter;

public interface IMechPresenter : IPhysicsVehiclePresenter
{
    MechVehicleParent GetMechVehicle();
}

public interface IComplexMechPresenter : IMechPresenter;
public interface IDummyPhysicsMechPresenter : IMechPresenter;

/// <summary>Shows a wreck.</summary>
public interface IDestroyedVehiclePresenter : IPhysicsVehiclePresenter;
