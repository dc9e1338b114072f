namespace Ostrel.Zelkor.Mission;

/// <summary>Shows a vehicle that comes down in its box.</summary>
public sealed class DeliveryVehiclePresenter : VehiclePresenter, IRigidBody
{
    internal Body PresenterBody = null!;

    public override void Setup(WireboxContext context, Template model, VehiclePalette palette, float mass, int id, float freezeAmount)
    {
        PresenterBody.Mass = mass;
        base.Setup(context, model, palette, mass, id, freezeAmount);
    }

    public Body GetRigidBody() => PresenterBody;

    /// <exception cref="InvalidOperationException">Always, because a vehicle in the air cannot drive.</exception>
    public override VehicleParent GetVehicleParent() => throw new InvalidOperationException("One Can not simply get delivery vehicle parent");

    protected override void SetupGuns() => Shown.SetupGuns(null);

    protected override void OnCheck()
    {
        base.OnCheck();
        Require(PresenterBody is not null);
    }
}
