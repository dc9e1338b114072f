namespace Ostrel.Zelkor.Mission;

/// <summary>Shake a car off.</summary>
public sealed class AvoidingChaseCarTask : PursuitTask
{
    /// <summary>How much faster the player's time comes back than it runs out.</summary>
    private const float timerResetCoef = 5;

    private const string CaughtKey = "You couldn't shake it off.", WreckedKey = "Shake it off, not to pieces.";

    /// <summary>So far away he has escaped, and so near his time runs out; metres and seconds.</summary>
    internal float avoidDistance = 1, minDistance = 15, maxFailTime = 10;

    /// <summary>Metres between two points of the player's trail.</summary>
    private const float Stride = 5;

    /// <summary>So many of them back his pursuer comes again.</summary>
    private const int PointsBehind = 7;

    /// <summary>From so many metres off he does.</summary>
    private const float Shaken = 60;

    /// <summary>Metres a second at which he comes at least.</summary>
    private const float Slowest = 8;

    /// <summary>So often he does, until he has been near.</summary>
    private const int Returns = 2;

    /// <summary>Metres from the player. From then on it is the player who has shaken him off.</summary>
    private const float Near = 20;

    private readonly List<Vector3> trail = [];
    private int returns;
    private float failTimer;

    public AvoidingChaseCarTask() => carBehaviourType = CarBehaviourType.QuestChaseCar;

    public override void UpdateProcess()
    {
        if (FindCar() is not { } car) return;
        var distance = Vector3.Distance(QuestReferences.PlayerManagerInstance.GetPlayerPosition(), car);
        FollowTrail(distance);
        if (distance >= avoidDistance) Win();
        else if (distance > minDistance) failTimer = failTimer < maxFailTime ? failTimer + Time.Delta * timerResetCoef : failTimer;
        else
        {
            Warn(isTooFar: false, isTooClose: true);
            if ((failTimer -= Time.Delta) < 0) Lose(CaughtKey);
        }
    }

    public override void VehicleWasDestroy(int vehicleID)
    {
        if (vehicleID == SpawnedEnemyCarID) Lose(WreckedKey);
    }

    protected override void SetUpTask()
    {
        SpawnCar(withArrow: true);
        (failTimer, returns) = (maxFailTime, 0);
        trail.Clear();
    }

    /// <summary>A pursuer who is stopped by the traffic before he has been near is soon behind the player again.</summary>
    private void FollowTrail(float distance)
    {
        var player = QuestReferences.PlayerManagerInstance;
        if (!player.IsPlayerCarDrive())
        {
            trail.Clear();
            return;
        }
        var place = player.GetPlayerPosition();
        if (trail.Count == 0 || Vector3.Distance(trail[^1], place) > Stride) trail.Add(place);
        if (distance < Near) returns = Returns;
        if (trail.Count <= PointsBehind) return;
        if (trail.Count > PointsBehind + 1) trail.RemoveAt(0);
        if (returns == Returns || distance < Shaken || distance >= avoidDistance) return;
        var velocity = Maths.Normalise((trail[1] - trail[0]) with { Y = 0 }) * MathF.Max(Slowest, player.GetPlayerVelocity().Length());
        if (QuestReferences.SmartCarManagerInstance.BringBack(SpawnedEnemyCarID, trail[0], velocity)) returns++;
    }
}
