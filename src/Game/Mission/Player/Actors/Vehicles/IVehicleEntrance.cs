namespace Ostrel.Zelkor.Mission;

/// <summary>The vehicles within the player's reach, and the way into each. Every actor that lets him get in asks here.</summary>
public interface IVehicleEntrance : IBean
{
    /// <summary>A sensor of the body touches something. Heard whatever moves the body, so that nothing in reach is forgotten.</summary>
    void Touch(Collider collider, CollisionSensorType sensorType);
    void Leave(Collider collider, CollisionSensorType sensorType);

    /// <summary>Of those in reach that let the player in at this moment: the one that his quest wants, or else the one that he looks at. What burns comes last.</summary>
    /// <param name="except">One that he does not mean.</param>
    bool TryFindVehicle(out int id, int except = -1);

    /// <summary>He has jumped out of it before it blows up: for some seconds the same key does not take him back.</summary>
    void Shun(int id);

    /// <summary>Some cars are robots: they come to life instead of letting anybody in.</summary>
    bool Wakes(int id);

    /// <summary>The actor that takes the player into this vehicle. Start it with the id, by a hand-over.</summary>
    /// <param name="isAtDoor">He begins beside it and need not walk there.</param>
    IVehicleIdPlayerActor GetActor(int id, bool isAtDoor);

    bool IsShip(int id);
}
