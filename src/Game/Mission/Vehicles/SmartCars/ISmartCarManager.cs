namespace Ostrel.Zelkor.Mission;

/// <summary>Owns the cars that a mind drives: police, quest cars, and traffic that something has happened to.</summary>
public interface ISmartCarManager : IVehicleManager, IPolicemanHolder, IHitReceiverManager
{
    /// <summary>Makes a car with these people in it, the driver first, and returns its runtime id.</summary>
    /// <param name="overrideSpeedLimit">In metres per second; −1 keeps the usual one.</param>
    int SpawnSmartCar(string carName, string[] npcNames, Vector3 position, Quaternion rotation, float overrideSpeedLimit);

    /// <summary>Ids that are not held are ignored.</summary>
    void SetCarBehaviour(int idCar, CarBehaviourType behaviourType);

    /// <summary>In metres per second, from now on.</summary>
    void SetSpeedLimit(int idCar, float limit);

    /// <summary>Puts it there on the move, and it thinks about its way anew.</summary>
    void SetDown(int idCar, Vector3 place, Vector3 velocity);

    /// <summary>The same for a car that has fallen behind. Says no if the player would see it go or come, or if something stands there.</summary>
    /// <param name="place">On the road.</param>
    bool BringBack(int idCar, Vector3 place, Vector3 velocity);
}
