namespace Ostrel.Zelkor.Mission;

/// <summary>What a car with a mind wants to do.</summary>
public enum CarBehaviourType
{
    None = -1,
    CowardCar = 0,
    PoliceCar = 1,
    QuestCar = 2,
    QuestChaseCar = 3,

    /// <summary>Drives along the points that the quest manager has for it.</summary>
    QuestWayPointsCar = 4,
    Aerostat = 5,
    PoliceTank = 6,
    TrafficVehicle = 7,
    ReturnToTraffic = 8,
    PoliceTransformer = 20,
    Transformer = 21,
}
