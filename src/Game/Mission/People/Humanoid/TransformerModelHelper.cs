namespace Ostrel.Zelkor.Mission;

/// <summary>A model that can be a vehicle or a robot. The colliders of its present shape are on.</summary>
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
