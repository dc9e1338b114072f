/*
 * Shows ships, whose vehicle is given the body in both the complex and the simple variant. Setup
 * readies and stops the body, fetches the model, sets its colliders and then passes the vehicle
 * its body, the water manager and fresh inputs, in that order. Subclasses choose the colliders and
 * what the guns are tied to, and PhysicsShipPresenter adds a depenetration limit that callers can
 * change and reset.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Shows a ship. Its hull keeps it afloat, whoever owns it.</summary>
public abstract class ShipPresenter : VehiclePresenter, IShipPresenter
{
    internal Body PresenterBody = null!;

    private IWaterManager? waterManager;

    protected ShipModelHelper? ShipModelHelperInstance { get; private set; }

    public override void Setup(WireboxContext context, Template model, VehiclePalette palette, float mass, int id, float freezeAmount)
    {
        (PresenterBody.IsContinuous, PresenterBody.Mass, PresenterBody.HasGravity, PresenterBody.Velocity) = (false, mass, true, default);
        // The body outlives each ship shown on it, so its velocity was zeroed above; a reused
        // presenter would otherwise start with the last ship's speed.
        base.Setup(context, model, palette, mass, id, freezeAmount);
        var ship = ShipModelHelperInstance = ModelAs<ShipModelHelper>();
        SetupModelColliders(ship);
        // Looked up once and kept, so later calls of Setup use the manager from the first context.
        waterManager ??= context.GetBean<IWaterManager>();
        ship.Vehicle.SetupVehicle(PresenterBody);
        ship.Vehicle.SetWaterManager(waterManager);
        ship.Vehicle.ResetInputs();
    }

    public override void DeInit()
    {
        // Cuts the vehicle off from the body while the model is still held, because base.DeInit
        // returns it to the pool.
        ShipModelHelperInstance?.Vehicle.SetupVehicle(null);
        base.DeInit();
        ShipModelHelperInstance = null;
    }

    public override VehicleParent GetVehicleParent() => GetShipVehicle();
    public ShipVehicleParent GetShipVehicle() => ShipModelHelperInstance!.Vehicle;
    public Body GetRigidBody() => PresenterBody;

    protected abstract void SetupModelColliders(ShipModelHelper model);

    protected override void OnCheck()
    {
        base.OnCheck();
        Require(PresenterBody is not null);
    }
}

public abstract class PhysicsShipPresenter : ShipPresenter, IPhysicsShipPresenter
{
    internal float maxDepenetrationVelocityForRigidBody = 0.2f;

    public void SetMaxDepenetrationVelocity(float value) => PresenterBody.MaxDepenetrationSpeed = value;
    public void ResetMaxDepenetrationVelocity() => PresenterBody.MaxDepenetrationSpeed = maxDepenetrationVelocityForRigidBody;
}

public sealed class ComplexShipPresenter : PhysicsShipPresenter, IComplexShipPresenter
{
    protected override void SetupGuns() { }
    protected override void SetupModelColliders(ShipModelHelper model) => model.SetCollidersToComplexBody();
}

public sealed class DummyPhysicsShipPresenter : ShipPresenter, IDummyPhysicsShipPresenter
{
    protected override void SetupGuns() => Shown.SetupGuns(PresenterBody);
    protected override void SetupModelColliders(ShipModelHelper model) => model.SetCollidersToSimpleBody();
}
