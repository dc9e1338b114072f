/*
 * Prepares cars and tanks for display: driven and idle ones own a physics body, while traffic cars
 * have none. CarPresenter.Setup gets the model through the base class, narrows it to
 * CarModelHelper and then lets the subclass choose the colliders and decide whether the vehicle is
 * handed a body. PhysicsCarPresenter readies that body before this happens. DeInit cuts the
 * vehicle off first and leaves the return of the model to the base class.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Shows a vehicle on wheels or tracks.</summary>
public abstract class CarPresenter : VehiclePresenter, ICarPresenter
{
    /// <summary>
    /// Set only after the base Setup has shown the model. SetupGuns runs before that, so its
    /// overrides must go through Shown.
    /// </summary>
    protected CarModelHelper? CarVehicleModelInstance { get; private set; }

    private CarModelHelper ShownCar => CarVehicleModelInstance ?? throw new InvalidOperationException($"{Object.Name} shows no car.");

    public override void Setup(WireboxContext context, Template model, VehiclePalette palette, float mass, int id, float freezeAmount)
    {
        base.Setup(context, model, palette, mass, id, freezeAmount);
        CarVehicleModelInstance = ModelAs<CarModelHelper>();
        ShownCar.BackLights.SetActivePart(false);
        SetupModelColliders(ShownCar);
        SetupVehicleParent(ShownCar.Vehicle);
    }

    public override void DeInit()
    {
        // Must come before base.DeInit, which gives the model back to the pool; otherwise the
        // pooled vehicle could keep its tie to this presenter's body.
        CarVehicleModelInstance?.Vehicle.SetupVehicle(null);
        CarVehicleModelInstance = null;
        base.DeInit();
    }

    public override VehicleParent GetVehicleParent() => ShownCar.Vehicle;
    public CarVehicleParent GetCarVehicle() => ShownCar.Vehicle;
    public VehiclePart GetBackLights() => ShownCar.BackLights;
    public Transform GetWayPointSensorTransform() => ShownCar.WayPointDetector;

    protected abstract void SetupVehicleParent(CarVehicleParent vehicle);
    protected abstract void SetupModelColliders(CarModelHelper model);
}

public abstract class PhysicsCarPresenter : CarPresenter, IPhysicsCarPresenter
{
    internal Body PresenterBody = null!;
    /// <summary>
    /// The limit that each Setup restores, so a value given to SetMaxDepenetrationVelocity is not
    /// carried over to the next vehicle.
    /// </summary>
    internal float maxDepenetrationVelocityForRigidBody = 0.2f;

    public override void Setup(WireboxContext context, Template model, VehiclePalette palette, float mass, int id, float freezeAmount)
    {
        // The body is made ready before base.Setup, because that call already hands it to the guns
        // and, in subclasses, to the vehicle.
        PresenterBody.IsContinuous = false;
        PresenterBody.Mass = mass;
        ResetMaxDepenetrationVelocity();
        base.Setup(context, model, palette, mass, id, freezeAmount);
    }

    public void SetMaxDepenetrationVelocity(float value) => PresenterBody.MaxDepenetrationSpeed = value;
    public void ResetMaxDepenetrationVelocity() => PresenterBody.MaxDepenetrationSpeed = maxDepenetrationVelocityForRigidBody;
    public Body GetRigidBody() => PresenterBody;

    protected override void SetupGuns() => Shown.SetupGuns(PresenterBody);

    protected override void OnCheck()
    {
        base.OnCheck();
        Require(PresenterBody is not null);
    }
}

/// <summary>A car that somebody drives.</summary>
public class ComplexCarPresenter : PhysicsCarPresenter, IComplexCarPresenter
{
    internal VehicleSensor frontSensor = null!, leftSensor = null!, leftSideSensor = null!, rightSensor = null!, rightSideSensor = null!;

    private ICameraManager? cameraManager;

    public override void Setup(WireboxContext context, Template model, VehiclePalette palette, float mass, int id, float freezeAmount)
    {
        base.Setup(context, model, palette, mass, id, freezeAmount);
        // Sensors stay off until a caller turns them on; the presenter is reused, so it cannot
        // rely on how the last use left them.
        SetActiveAllSensors(false);
        CarVehicleModelInstance!.BackLights.Init();
        cameraManager = context.GetBean<ICameraManager>();
    }

    public override void DeInit()
    {
        base.DeInit();
        // The sensors belong to the presenter and not to the model, so they can still be switched
        // after base.DeInit has given the model away.
        SetActiveAllSensors(false);
    }

    public VehicleSensor GetFrontSensor() => frontSensor;
    public VehicleSensor GetLeftSensor() => leftSensor;
    public VehicleSensor GetLeftSideSensor() => leftSideSensor;
    public VehicleSensor GetRightSensor() => rightSensor;
    public VehicleSensor GetRightSideSensor() => rightSideSensor;

    public void SetActiveAllSensors(bool value)
    {
        frontSensor.SetActiveSensor(value);
        leftSensor.SetActiveSensor(value);
        leftSideSensor.SetActiveSensor(value);
        rightSensor.SetActiveSensor(value);
        rightSideSensor.SetActiveSensor(value);
    }

    protected override void SetupVehicleParent(CarVehicleParent vehicle) => vehicle.SetupVehicle(PresenterBody);
    protected override void SetupModelColliders(CarModelHelper model) => model.SetCollidersToComplexBody();

    protected override void OnCheck()
    {
        base.OnCheck();
        Require(frontSensor is not null && leftSensor is not null && leftSideSensor is not null && rightSensor is not null && rightSideSensor is not null);
    }

    protected override void OnLateFrame()
    {
        // Lamps that are off cost no camera lookup, and without a model nothing runs, so
        // cameraManager is not read before the first Setup.
        if (CarVehicleModelInstance?.BackLights is { } lights && lights.IsActivePart()) lights.UpdateLights(cameraManager!.GetGameCameraPosition());
    }
}

/// <summary>A car that stands parked or is knocked about.</summary>
public class DummyPhysicsCarPresenter : PhysicsCarPresenter, IDummyPhysicsCarPresenter
{
    protected override void SetupVehicleParent(CarVehicleParent vehicle)
    {
        // The body goes to WeighDown and not to SetupVehicle, unlike in a driven car. The guns are
        // tied to it all the same, through the inherited SetupGuns.
        vehicle.SetupVehicle(null);
        vehicle.WeighDown(PresenterBody);
    }

    protected override void SetupModelColliders(CarModelHelper model) => model.SetCollidersToSimpleBody();
}

/// <summary>A car that the traffic leads along the road.</summary>
public sealed class SimpleCarPresenter : CarPresenter, ISimpleCarPresenter
{
    internal Transform fullStopForwardSensor = null!, fullStopLeftSensor = null!, fullStopRightSensor = null!, decelerationForwardSensor = null!;

    public Transform GetFullStopForwardSensor() => fullStopForwardSensor;
    public Transform GetFullStopLeftSensor() => fullStopLeftSensor;
    public Transform GetFullStopRightSensor() => fullStopRightSensor;
    public Transform GetDecelerationForwardSensor() => decelerationForwardSensor;

    protected override void SetupGuns() => Shown.SetupGuns(null);
    protected override void SetupVehicleParent(CarVehicleParent vehicle) => vehicle.SetupVehicle(null);
    protected override void SetupModelColliders(CarModelHelper model) => model.SetCollidersToSimpleBody();

    protected override void OnCheck()
    {
        base.OnCheck();
        Require(fullStopForwardSensor is not null && fullStopLeftSensor is not null && fullStopRightSensor is not null
            && decelerationForwardSensor is not null);
    }
}

public sealed class ComplexTankPresenter : ComplexCarPresenter, IComplexTankPresenter;

public sealed class DummyPhysicsTankPresenter : DummyPhysicsCarPresenter, IDummyPhysicsTankPresenter
{
    public override void Setup(WireboxContext context, Template model, VehiclePalette palette, float mass, int id, float freezeAmount)
    {
        base.Setup(context, model, palette, mass, id, freezeAmount);
        // Called only for its check: a model that is not a TankModelHelper throws here. The model
        // is already shown by then, so DeInit is still needed to return it to the pool.
        ModelAs<TankModelHelper>();
    }
}
