namespace Ostrel.Zelkor.Mission;

/// <summary>Cars that turn into robots and back.</summary>
public interface ITransformerManager : IPolicemanHolder, IFactReceiver, IPostResolved
{
    void BeginTransformationToRobot(int id);
    void BeginTransformationToVehicle(int id);
    bool IsTransformer(int id);
    bool CanTransformationToRobot(int id);
    bool CanTransformationToVehicle(int id);

    /// <summary>Places a robot car in the shape of a robot, and returns its runtime id.</summary>
    int SpawnTransformRobot(string transformerName, Vector3 position, Quaternion rotation);

    /// <summary>Places a robot car in the shape of a car, and returns its runtime id. The given manager then owns the car.</summary>
    int SpawnTransformVehicle(string transformerName, Vector3 position, Quaternion rotation, IVehicleManager? vehicleManager);

    bool VehicleHasTransformerInfo(string vehicleName, out string transformerName);

    /// <summary>Wakes a robot car that drives along in the traffic.</summary>
    void MakeSmart(int id);

    bool ForcedRemoveObjectById(int id);
    bool TryGetPositionObjectById(int id, out Vector3 position);
}
