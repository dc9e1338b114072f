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

    private float failTimer;

    public AvoidingChaseCarTask() => carBehaviourType = CarBehaviourType.QuestChaseCar;

    public override void UpdateProcess()
    {
        if (FindCar() is not { } car) return;
        var distance = Vector3.Distance(QuestReferences.PlayerManagerInstance.GetPlayerPosition(), car);
        if (distance >= avoidDistance) Win();
        else if (QuestReferences.WaterManagerInstance.IsInWater(car + Vector3.UnitY))
        {
            // On the sea bed it would go on after the player, where he does not see it.
            Tell(SunkKey);
            Win();
        }
        else if (distance > minDistance || !HasDriver) failTimer = failTimer < maxFailTime ? failTimer + Time.Delta * timerResetCoef : failTimer;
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
        failTimer = maxFailTime;
    }
}
