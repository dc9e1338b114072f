using System.Diagnostics.CodeAnalysis;

namespace Ostrel.Zelkor.Mission;

/// <summary>Owns the cars that drive through the city by themselves, and those that stand parked.</summary>
public interface ITrafficManager : IVehicleManager, IPolicemanHolder, IMovingObjectHolder
{
    /// <summary>While the streets are closed, no car sets off, and driving cars disappear as soon as nobody sees them. Parked cars stay.</summary>
    bool AreStreetsClosed { get; set; }

    /// <summary>Whether the player would see a car appear or disappear there. Its nose and its tail count as well.</summary>
    bool IsSeen(Vector3 place, Quaternion turn);

    /// <summary>A road point far from the player; null when the whole city is active.</summary>
    RoadPoint? GetRandomRoadPointInactiveSector();

    /// <summary>The nearest point that cars drive through.</summary>
    bool TryGetNearestRoadPoint(Vector3 position, [NotNullWhen(true)] out RoadPoint? roadPoint);

    /// <summary>Finds points ahead on the lane that a car is on. At forks they lead away from the given place. False if the car points along no lane.</summary>
    /// <param name="metres">The length of these points together, roughly.</param>
    bool TryGetWayAhead(Transform car, Vector3 awayFrom, float metres, List<Vector3> way);

    /// <summary>Adds the parking places around the player to the list.</summary>
    void GetActiveParkingRoadPoints(List<RoadPoint> points);

    /// <summary>The nearest place around the player where a car can appear without getting in anybody's way.</summary>
    RoadPoint? FindFreeRoadPoint(Vector3 position);

    /// <summary>Adds the points around the player whose squared distance from a position is at least <c>minSqrDistance</c>.</summary>
    void GetActivePointsByDistance(List<RoadPoint> points, Vector3 position, float minSqrDistance);

    /// <summary>Parked cars that somebody of this type may get into, by runtime id.</summary>
    List<int> GetParkedCarsForBoarding(string npcName);

    /// <summary>A car without a driver that stands in the road and has kept others waiting; -1 if there is none.</summary>
    int FindCarInTheWay();

    /// <summary>Call it when somebody begins to walk to a car. The animator shows how he sits in it.</summary>
    void PrepareCarForBoarding(int carID, string npcName, out AnimatorController? animator);

    /// <summary>Call it when that person has reached the car. From then on the player cannot get in.</summary>
    void BoardingInCar(int carID);

    /// <summary>Call it when that person gives up. The door shuts, and the player can take the car again.</summary>
    void FreeCarOfBoarding(int carID);

    bool GetCarDoorState(int carID, int doorIndex);
    void SetCarDoorState(int carID, int doorIndex, bool open);

    /// <summary>Where to stand beside a door.</summary>
    bool GetCarDoorOpenParameters(int carID, int doorIndex, out Vector3 position, out Quaternion rotation);

    /// <summary>Call it when that person sits in the car. The traffic takes over the car and his model, and he drives off.</summary>
    void SetNpcAsDriver(int carID, NPCStatus npcStatus, SceneObject npcModel);

    /// <summary>Keeps parked cars away from a place until it is freed.</summary>
    void HoldRoadPointForParking(RoadPoint roadPoint);

    void FreeRoadPointForParking(RoadPoint roadPoint);
}
