using System.Diagnostics.CodeAnalysis;

namespace Ostrel.Zelkor.Mission;

/// <summary>Owns the cars that drive through the city by themselves, and those that stand parked.</summary>
public interface ITrafficManager : IVehicleManager, IPolicemanHolder, IMovingObjectHolder
{
    /// <summary>While they are, nobody sets off, and whoever drives there is gone as soon as nobody looks. Parked cars stay.</summary>
    bool AreStreetsClosed { get; set; }

    /// <summary>Whether the player would see a car come or go there, from its nose to its tail.</summary>
    bool IsSeen(Vector3 place, Quaternion turn);

    /// <summary>Somewhere far from the player; none when the whole city is active.</summary>
    RoadPoint? GetRandomRoadPointInactiveSector();

    /// <summary>Somewhere in the streets of a circle; none where the whole circle lies far from the player.</summary>
    RoadPoint? GetRandomRoadPointAround(Vector3 place, float radius);

    /// <summary>The nearest point that cars drive through.</summary>
    bool TryGetNearestRoadPoint(Vector3 position, [NotNullWhen(true)] out RoadPoint? roadPoint);

    /// <summary>Where this car drives on along its street, or back to it from the kerb. None where it looks along no street.</summary>
    /// <param name="ownSide">Only to lanes that lead its way.</param>
    Vector3? GetStreet(Transform car, bool ownSide);

    /// <summary>The way on along the lane that a car is on, at forks away from a place. False where it looks along none.</summary>
    /// <param name="metres">About how long.</param>
    bool TryGetWayAhead(Transform car, Vector3 awayFrom, float metres, List<Vector3> way);

    /// <summary>Adds the parking places around the player to the list.</summary>
    void GetActiveParkingRoadPoints(List<RoadPoint> points);

    /// <summary>The nearest place around the player where a car can be put unseen by others.</summary>
    RoadPoint? FindFreeRoadPoint(Vector3 position);

    /// <summary>Adds the points around the player that are at least so far from a position.</summary>
    void GetActivePointsByDistance(List<RoadPoint> points, Vector3 position, float minSqrDistance);

    /// <summary>Parked cars that somebody of this type may get into, by runtime id.</summary>
    List<int> GetParkedCarsForBoarding(string npcName);

    /// <summary>A car without a driver for which others have been waiting in the road; -1 if there is none.</summary>
    int FindCarInTheWay();

    /// <summary>Somebody walks to the car. Tells how he sits in it.</summary>
    void PrepareCarForBoarding(int carID, string npcName, out AnimatorController? animator);

    /// <summary>He has reached it: from now on the player cannot get in.</summary>
    void BoardingInCar(int carID);

    /// <summary>The one who wanted the car has given up by himself: its door shuts, and the player may have it.</summary>
    void FreeCarOfBoarding(int carID);

    bool GetCarDoorState(int carID, int doorIndex);
    void SetCarDoorState(int carID, int doorIndex, bool open);

    /// <summary>Where to stand beside a door.</summary>
    bool GetCarDoorOpenParameters(int carID, int doorIndex, out Vector3 position, out Quaternion rotation);

    /// <summary>He drives off. The car and his model are taken over.</summary>
    void SetNpcAsDriver(int carID, NPCStatus npcStatus, SceneObject npcModel);

    /// <summary>Keeps parked cars away from a place until it is freed.</summary>
    void HoldRoadPointForParking(RoadPoint roadPoint);

    void FreeRoadPointForParking(RoadPoint roadPoint);
}
