namespace Ostrel.Zelkor.Mission;

/// <summary>One vehicle in its owner's care. Owners derive from it what they keep besides.</summary>
public class HeldVehicle(VehicleStatus status, IVehiclePresenter presenter) : IInstancedID
{
    public VehicleStatus Status { get; } = status;

    /// <summary>What shows it now. Owners may exchange it for one of another kind.</summary>
    public IVehiclePresenter Presenter { get; set; } = presenter;

    /// <summary>The people seen inside, by seat.</summary>
    public SitNPC?[]? NPCSits;

    /// <summary>The smoke or fire that it shows.</summary>
    public ParentedVFXParameters DamageVFXParameters { get; } = new();

    public int Id => Status.VehicleID;
    public VehicleInfo Info => Status.Info;
    public Transform Transform => Presenter.GetRootGameObject().Transform;

    /// <summary>None while the vehicle is only moved.</summary>
    public Body? Body => (Presenter as IRigidBody)?.GetRigidBody();

    int IInstancedID.GetInstanceID() => Id;
    Vector3 IInstancedID.GetInstancePosition() => Presenter.GetPosition();
}
