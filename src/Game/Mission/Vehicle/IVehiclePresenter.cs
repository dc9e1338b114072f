namespace Ostrel.Zelkor.Mission;

/// <summary>Shows a vehicle while it is near the player.</summary>
public interface IVehiclePresenter
{
    void SetPosition(Vector3 position);
    void SetRotation(Quaternion rotation);
}
