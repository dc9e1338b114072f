namespace Ostrel.Zelkor.Mission;

/// <summary>Owns the cars that have a mind: police, quest cars, and cars from the traffic after something has happened to them.</summary>
public interface ISmartCarManager : IVehicleManager, IPolicemanHolder, IHitReceiverManager
{
    /// <summary>Makes a car with these people in it, the driver first, and returns its runtime id.</summary>
    /// <param name="overrideSpeedLimit">In metres per second; −1 keeps the usual one.</param>
    int SpawnSmartCar(string carName, string[] npcNames, Vector3 position, Quaternion rotation, float overrideSpeedLimit);

    /// <summary>Ignores ids that it does not hold.</summary>
    void SetCarBehaviour(int idCar, CarBehaviourType behaviourType);
}
