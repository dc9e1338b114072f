namespace Ostrel.Zelkor.Mission;

/// <summary>A vehicle, and what its manager has to remember about it. Managers derive classes from this one when they need more.</summary>
public class HeldVehicle(VehicleStatus status, IVehiclePresenter presenter) : IInstancedID
{
    public VehicleStatus Status { get; } = status;

    /// <summary>The presenter that shows the vehicle. The manager may replace it by one of another kind.</summary>
    public IVehiclePresenter Presenter { get; set; } = presenter;

    /// <summary>The people seen inside, by seat.</summary>
    public SitNPC?[]? NPCSits;

    /// <summary>The smoke or fire that it shows.</summary>
    public ParentedVFXParameters DamageVFXParameters { get; } = new();

    public int Id => Status.VehicleID;
    public VehicleInfo Info => Status.Info;
    public Transform Transform => Presenter.GetRootGameObject().Transform;

    /// <summary>Null while the vehicle is moved without physics.</summary>
    public Body? Body => (Presenter as IRigidBody)?.GetRigidBody();

    int IInstancedID.GetInstanceID() => Id;
    Vector3 IInstancedID.GetInstancePosition() => Presenter.GetPosition();
}
