namespace Ostrel.Zelkor.Mission;

/// <summary>A racer and his course to the finish.</summary>
internal sealed class SpeedRacer(string driverName, RaceCourse course)
{
    public string DriverName => driverName;
    public RaceCourse Course => course;
    public float DistanceToFinish;
    public int SpawnedEnemyCarId = -1;

    /// <summary>In metres a second.</summary>
    public float
        Speed, // his usual speed
        Pace; // his present speed

    /// <summary>The share of the course for which he tries to stay ahead of the player.</summary>
    public float GivesIn;
    public bool IsBoat;
    public readonly Arrow RedArrow = new();

    /// <summary>The number of the point that he drives to.</summary>
    public int CurrentPointIndex;
    public bool IsFinished;
}
