/*
 * Shows helicopters and aircraft, each through an abstract presenter with one variant for complex
 * and one for simple colliders. Setup readies the body, lets the base class fetch the model,
 * narrows it with ModelAs and then sets the colliders and the vehicle's body. A helicopter's
 * vehicle is given the body in both variants, an aircraft's only in the complex one. DeInit takes
 * the body away from the vehicle before the model goes back to its pool.
 */
namespace Ostrel.Zelkor.Mission;

public abstract class HelicopterPresenter : VehiclePresenter, IHelicopterPresenter
{
    internal Body PresenterBody = null!;

    /// <summary>
    /// Null before Setup and after DeInit. GetHelicopterVehicle and the blade getters then fail
    /// with a NullReferenceException, since the ! checks nothing at run time.
    /// </summary>
    protected HelicopterModelHelper? HelicopterModelHelperInstance { get; private set; }

    public override void Setup(WireboxContext context, Template model, VehiclePalette palette, float mass, int id, float freezeAmount)
    {
        (PresenterBody.IsContinuous, PresenterBody.Mass, PresenterBody.HasGravity) = (false, mass, true);
        // Already hands the body to the guns through SetupGuns, which runs while
        // HelicopterModelHelperInstance is still unset and therefore uses Shown.
        base.Setup(context, model, palette, mass, id, freezeAmount);
        var helicopter = HelicopterModelHelperInstance = ModelAs<HelicopterModelHelper>();
        SetupModelColliders(helicopter);
        // A parked helicopter needs this too, because its rotor goes on turning for a while.
        helicopter.Vehicle.SetupVehicle(PresenterBody);
    }

    public override void DeInit()
    {
        // Runs while the model is still held: once it is back in the pool, another presenter may
        // take it, and it must not keep this body.
        HelicopterModelHelperInstance?.Vehicle.SetupVehicle(null);
        base.DeInit();
        HelicopterModelHelperInstance = null;
    }

    public override VehicleParent GetVehicleParent() => GetHelicopterVehicle();
    public HelicopterVehicleParent GetHelicopterVehicle() => HelicopterModelHelperInstance!.Vehicle;
    public Transform[] GetSmallBlades() => GetHelicopterVehicle().BladesSmall;
    public Transform[] GetBigBlades() => GetHelicopterVehicle().BladesBig;
    public Body GetRigidBody() => PresenterBody;

    protected override void SetupGuns() => Shown.SetupGuns(PresenterBody);
    protected abstract void SetupModelColliders(HelicopterModelHelper model);

    protected override void OnCheck()
    {
        base.OnCheck();
        Require(PresenterBody is not null);
    }
}

public sealed class ComplexHelicopterPresenter : HelicopterPresenter, IComplexHelicopterPresenter
{
    protected override void SetupModelColliders(HelicopterModelHelper model) => model.SetCollidersToComplexBody();
}

public sealed class DummyPhysicsHelicopterPresenter : HelicopterPresenter, IDummyPhysicsHelicopterPresenter
{
    protected override void SetupModelColliders(HelicopterModelHelper model) => model.SetCollidersToSimpleBody();
}

public abstract class AircraftPresenter : VehiclePresenter, IAircraftPresenter
{
    internal Body PresenterBody = null!;

    protected AircraftModelHelper? AircraftModelHelperInstance { get; private set; }

    public override void Setup(WireboxContext context, Template model, VehiclePalette palette, float mass, int id, float freezeAmount)
    {
        (PresenterBody.IsContinuous, PresenterBody.Mass, PresenterBody.HasGravity) = (false, mass, true);
        base.Setup(context, model, palette, mass, id, freezeAmount);
        // Throws if the model is of another kind. The property then stays null, so DeInit skips
        // the vehicle but still returns the model.
        var aircraft = AircraftModelHelperInstance = ModelAs<AircraftModelHelper>();
        SetupModelColliders(aircraft);
        SetupVehicleParent(aircraft.Vehicle);
    }

    public override void DeInit()
    {
        AircraftModelHelperInstance?.Vehicle.SetupVehicle(null);
        base.DeInit();
        AircraftModelHelperInstance = null;
    }

    public override VehicleParent GetVehicleParent() => GetAircraftVehicle();
    public AircraftVehicleParent GetAircraftVehicle() => AircraftModelHelperInstance!.Vehicle;
    public Body GetRigidBody() => PresenterBody;

    protected override void SetupGuns() => Shown.SetupGuns(PresenterBody);
    /// <summary>
    /// Decides whether the vehicle gets PresenterBody or null. Setup calls it last, with the
    /// model's type checked and its colliders set.
    /// </summary>
    protected abstract void SetupVehicleParent(AircraftVehicleParent vehicle);
    protected abstract void SetupModelColliders(AircraftModelHelper model);

    protected override void OnCheck()
    {
        base.OnCheck();
        Require(PresenterBody is not null);
    }
}

public sealed class ComplexAircraftPresenter : AircraftPresenter, IComplexAircraftPresenter
{
    protected override void SetupVehicleParent(AircraftVehicleParent vehicle) => vehicle.SetupVehicle(PresenterBody);
    protected override void SetupModelColliders(AircraftModelHelper model) => model.SetCollidersToComplexBody();
}

public sealed class DummyPhysicsAircraftPresenter : AircraftPresenter, IDummyPhysicsAircraftPresenter
{
    /// <summary>
    /// The vehicle gets no body to act on, though PresenterBody keeps its mass and gravity and the
    /// guns are still tied to it.
    /// </summary>
    protected override void SetupVehicleParent(AircraftVehicleParent vehicle) => vehicle.SetupVehicle(null);
    protected override void SetupModelColliders(AircraftModelHelper model) => model.SetCollidersToSimpleBody();
}
