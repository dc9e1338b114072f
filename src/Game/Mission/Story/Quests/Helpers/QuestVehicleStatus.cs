namespace Ostrel.Zelkor.Mission;

/// <summary>The owner of a vehicle in the quest.</summary>
public enum VehicleGroup
{
    None = 0,
    Player = 1,
    Enemy = 2,
}

/// <summary>What a quest knows of one of its vehicles.</summary>
public sealed class QuestVehicleStatus(int id, VehicleGroup group, List<Vector3>? wayPoints)
{
    public int Id => id;

    /// <summary>A balloon lifts it.</summary>
    public bool IsAttachToAerostat;

    /// <summary>The player tows its balloon.</summary>
    public bool IsBindOnAerostat;
    public VehicleGroup Group => group;
    public bool FailQuestIfDestroyed;

    /// <summary>The last known place, if the vehicle is gone.</summary>
    public Vector3 CurrentPosition;
    public Quaternion CurrentRotation = Quaternion.Identity;
    public List<Vector3>? QuestWayPoints => wayPoints;

    /// <summary>Forgets the points of its route that the vehicle has been near, so that it need not turn back for them after a push.</summary>
    internal void PassWayPoints(float within)
    {
        while (wayPoints is { Count: > 1 } && Vector3.Distance(wayPoints[0], CurrentPosition) <= within) wayPoints.RemoveAt(0);
    }
}
