namespace Ostrel.Zelkor.Mission;

/// <summary>
/// A task around one car that drives by itself. It belongs to the quest for as long as the task lasts, and stays in the
/// city after it.
/// </summary>
public abstract class PursuitTask : AbstractTask
{
    protected const int NoCar = -1;

    /// <summary>Metres from a point of its route within which the car has passed it.</summary>
    private const float Passing = 14;

    private const float TimeBetweenMassages = 2.5f;
    private const string TooFarStringTag = "Too Far!", TooCloseStringTag = "Too Close!";
    private const string NotYoursKey = "That is not your car.";
    protected const string OnFootKey = "You got out. It drove on.";

    [SelectiveString("Vehicle")] internal string vehicleName = "";
    [SelectiveString("NPC")] internal string[] npcNames = ["DefaultNPC"];
    internal CarBehaviourType carBehaviourType;

    /// <summary>Where the car appears, if it is not the task's own place.</summary>
    internal Transform? spawnPosition;
    internal float clearAreaRadius = 2;

    /// <summary>The points that the car drives along, if it has a fixed route.</summary>
    internal Transform[] wayPoints = [];

    /// <summary>Metres a second; −1 for the usual speed.</summary>
    internal float speedLimit = -1;

    private readonly Arrow arrow = new();
    private float warningTimerCounter = TimeBetweenMassages;

    protected int SpawnedEnemyCarID { get; private set; } = NoCar;
    internal int CarId => SpawnedEnemyCarID;
    internal Vector3? Car => FindCar();

    public override void QuestFail() => ClearTask();

    public override void PlayerGetInVehicleQuestAction(int idCar, string carName)
    {
        if (idCar == SpawnedEnemyCarID) Lose(NotYoursKey);
    }

    protected override void OnCheck() => Require(vehicleName != "");

    protected void SpawnCar(bool withArrow, VehicleDistanceSliderConfig? slider = null)
    {
        ClearTask();
        var place = spawnPosition ?? Transform;
        QuestReferences.SpawnCleaner.Clear(place.Position, clearAreaRadius);
        SpawnedEnemyCarID = QuestReferences.VehicleHelper.SpawnQuestCarAtPosition(vehicleName, npcNames, carBehaviourType, place.Position, place.Rotation,
            VehicleGroup.Enemy, wayPoints.Length > 0 ? [.. wayPoints.Select(static point => point.Position)] : null, speedLimit, slider);
        if (withArrow) arrow.Show(QuestReferences, QuestReferences.RedArrowPrefab, place.Position);
    }

    /// <summary>False if the driver was shot, or has jumped out of a car that hangs on a balloon.</summary>
    protected bool HasDriver => QuestReferences.SmartCarManagerInstance.GetVehicleStatus(SpawnedEnemyCarID)?.NpcStatus is [{ IsDead: false }, ..];

    /// <summary>The place of the car; null if the quest has lost it.</summary>
    protected Vector3? FindCar()
    {
        if (QuestReferences.VehicleHelper.GetQuestVehicleStatusById(SpawnedEnemyCarID) is not { } status) return null;
        if (arrow.IsShown)
        {
            arrow.Follow(status.CurrentPosition);
            QuestReferences.TargetMarkManagerInstance.SetTarget(TargetMarkType.EnemyTarget, SpawnedEnemyCarID,
                status.CurrentPosition, TargetMarkType.OverGiant);
            QuestReferences.MapManagerInstance.SetMapIcon(SpawnedEnemyCarID, MapIconType.QuestSpawnedEnemyCar, status.CurrentPosition, Quaternion.Identity);
        }
        status.PassWayPoints(Passing);
        return status.CurrentPosition;
    }

    protected bool HasArrived(Vector3 car, float within) => wayPoints.Length > 0 && Vector3.Distance(wayPoints[^1].Position, car) <= within;

    protected void Warn(bool isTooFar, bool isTooClose)
    {
        if (!isTooFar && !isTooClose) return;
        if (warningTimerCounter < TimeBetweenMassages)
        {
            warningTimerCounter += Time.Delta;
            return;
        }
        warningTimerCounter = 0;
        Tell(isTooFar ? TooFarStringTag : TooCloseStringTag);
    }

    protected virtual void ClearTask()
    {
        if (SpawnedEnemyCarID != NoCar) QuestReferences.VehicleHelper.RemoveVehicleFromQuest(SpawnedEnemyCarID);
        SpawnedEnemyCarID = NoCar;
        arrow.Hide(QuestReferences);
    }

    protected void Win()
    {
        ClearTask();
        FinishTask();
    }

    /// <param name="why">The reason, which the player is told.</param>
    protected void Lose(string why)
    {
        ClearTask();
        Tell(why);
        QuestReferences.QuestManagerInstance.FailCurrentQuest();
    }
}
