namespace Ostrel.Zelkor.Mission;

/// <summary>A racer and his course to the finish.</summary>
internal sealed class SpeedRacer(string driverName, RaceCourse course)
{
    public string DriverName => driverName;
    public RaceCourse Course => course;
    public float DistanceToFinish;
    public int SpawnedEnemyCarId = -1;

    /// <summary>The speed of a boat, in metres a second.</summary>
    public float Speed;
    public bool IsBoat;
    public readonly Arrow RedArrow = new();

    /// <summary>The number of the point that he drives to.</summary>
    public int CurrentPointIndex;
    public bool IsFinished;
}
