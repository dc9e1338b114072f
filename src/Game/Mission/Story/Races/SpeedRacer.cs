namespace Ostrel.Zelkor.Mission;

/// <summary>Somebody on his way to the finish.</summary>
internal sealed class SpeedRacer(string driverName, RaceCourse course)
{
    public string DriverName => driverName;
    public RaceCourse Course => course;
    public float DistanceToFinish;
    public int SpawnedEnemyCarId = -1;

    /// <summary>How fast he usually drives, and how fast now; in metres a second.</summary>
    public float Speed, Pace;

    /// <summary>The share of the way on which he tries to stay ahead of the player.</summary>
    public float GivesIn;
    public bool IsBoat;
    public readonly Arrow RedArrow = new();

    /// <summary>Where he drives next.</summary>
    public int CurrentPointIndex;
    public bool IsFinished;
}
