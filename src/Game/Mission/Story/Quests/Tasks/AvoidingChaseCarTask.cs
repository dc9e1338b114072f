namespace Ostrel.Zelkor.Mission;

/// <summary>Escape from a car.</summary>
public sealed class AvoidingChaseCarTask : PursuitTask
{
    /// <summary>How many times faster the player's time comes back than it runs out.</summary>
    private const float timerResetCoef = 5;

    private const string CaughtKey = "You couldn't shake it off.", WreckedKey = "Shake it off, not to pieces.", SunkKey = "His car can't swim.";

    internal float
        avoidDistance = 1, // metres from the pursuer at which the player has escaped
        minDistance = 15, // metres within which the player's time runs out
        maxFailTime = 10; // seconds of that time

    /// <summary>Metres between two points of the player's trail.</summary>
    private const float Stride = 5;

    /// <summary>The number of points behind the player at which the pursuer is put back on the trail.</summary>
    private const int PointsBehind = 7;

    /// <summary>Metres. A pursuer who is farther away is put back.</summary>
    private const float Shaken = 60;

    /// <summary>The least speed that he has then, in metres a second.</summary>
    private const float Slowest = 8;

    /// <summary>The most times that a pursuer is put back before he has been near the player.</summary>
    private const int Returns = 2;

    /// <summary>Metres. A pursuer who has been as near as this is not put back any more, so that the player can shake him off.</summary>
    private const float Near = 20;

    private readonly List<Vector3> trail = [];
    private int returns;
    private float failTimer;

    public AvoidingChaseCarTask() => carBehaviourType = CarBehaviourType.QuestChaseCar;

    public override void UpdateProcess()
    {
        if (FindCar() is not { } car) return;
        var distance = Vector3.Distance(QuestReferences.PlayerManagerInstance.GetPlayerPosition(), car);
        var isChased = HasDriver;
        if (isChased) FollowTrail(distance);
        if (distance >= avoidDistance) Win();
        else if (QuestReferences.WaterManagerInstance.IsInWater(car + Vector3.UnitY))
        {
            // On the sea bed it would go on after the player, where he does not see it.
            Tell(SunkKey);
            Win();
        }
        else if (distance > minDistance || !isChased) failTimer = failTimer < maxFailTime ? failTimer + Time.Delta * timerResetCoef : failTimer;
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

    /// <summary>Puts a pursuer who was held up by the traffic back behind the player, as long as he has not been near.</summary>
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
