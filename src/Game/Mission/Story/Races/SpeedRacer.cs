namespace Ostrel.Zelkor.Mission;

/// <summary>A racer and his way to the finish.</summary>
internal sealed class SpeedRacer(string driverName, RaceCourse course)
{
    public string DriverName => driverName;
    public RaceCourse Course => course;
    public float DistanceToFinish;
    public int SpawnedEnemyCarId = -1;

    /// <summary>His usual and his present speed, in metres a second.</summary>
    public float Speed, Pace;

    /// <summary>The share of the way for which he tries to stay ahead of the player.</summary>
    public float GivesIn;
    public bool IsBoat;
    public readonly Arrow RedArrow = new();

    /// <summary>The number of the point that he drives to.</summary>
    public int CurrentPointIndex;
    public bool IsFinished;
}
