namespace Ostrel.Zelkor.Mission;

/// <summary>The vehicles within the player's reach, and the way into each. Every actor that lets him get in asks here.</summary>
public interface IVehicleEntrance : IBean
{
    /// <summary>Called when a sensor of the body touches something, whichever actor moves the body, so that no vehicle in reach is missed.</summary>
    void Touch(Collider collider, CollisionSensorType sensorType);
    void Leave(Collider collider, CollisionSensorType sensorType);

    /// <summary>
    /// Chooses among the vehicles in reach that let the player in now: the one that his quest wants, or else the one that he
    /// looks at. Burning ones come last.
    /// </summary>
    /// <param name="except">A vehicle that the player does not want.</param>
    bool TryFindVehicle(out int id, int except = -1);

    /// <summary>Some cars are robots in disguise. This wakes such a robot, and returns false for all others.</summary>
    bool Wakes(int id);

    /// <summary>The actor that takes the player into this vehicle. Start it with the id, through a hand-over.</summary>
    /// <param name="isAtDoor">Whether the player already stands beside the vehicle and need not walk there.</param>
    IVehicleIdPlayerActor GetActor(int id, bool isAtDoor);

    bool IsShip(int id);

    /// <summary>Whether this is the vehicle in which the player sat last.</summary>
    bool IsOwn(int id);
}
