namespace Ostrel.Zelkor.Mission;

/// <summary>A model that is now a vehicle, now a robot, and solid in the shape it has.</summary>
public sealed class TransformerModelHelper : ModelHelper
{
    internal Collider[] vehicleColliders = [], robotColliders = [];

    public Collider[] VehicleColliders => vehicleColliders;
    public Collider[] RobotColliders => robotColliders;

    public void VehicleColliderOn() => SwitchColliders(true, false);
    public void RobotColliderOn() => SwitchColliders(false, true);

    public void SwitchColliders(bool vehicleActive, bool robotActive)
    {
        foreach (var collider in vehicleColliders) collider.IsEnabled = vehicleActive;
        foreach (var collider in robotColliders) collider.IsEnabled = robotActive;
    }
}
