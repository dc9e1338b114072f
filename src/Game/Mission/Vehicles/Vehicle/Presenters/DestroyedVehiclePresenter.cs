/*
 * Puts a wreck's model on a presenter with its own body: the inherited Setup does nearly all the
 * work, and only the mass is added.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Shows the wreck of any kind of vehicle.</summary>
public sealed class DestroyedVehiclePresenter : VehiclePresenter, IDestroyedVehiclePresenter
{
    internal Body PresenterBody = null!;

    public override void Setup(WireboxContext context, Template model, VehiclePalette palette, float mass, int id, float freezeAmount)
    {
        base.Setup(context, model, palette, mass, id, freezeAmount);
        PresenterBody.Mass = mass;
    }

    /// <summary>
    /// A wreck may carry any kind of model, so its type is not narrowed and there is no typed
    /// vehicle to return.
    /// </summary>
    public override VehicleParent GetVehicleParent() => throw new InvalidOperationException("One Can not simply get Destoryed vehicle parent");
    public Body GetRigidBody() => PresenterBody;

    protected override void SetupGuns() => Shown.SetupGuns(PresenterBody);

    protected override void OnCheck()
    {
        base.OnCheck();
        Require(PresenterBody is not null);
    }
}
