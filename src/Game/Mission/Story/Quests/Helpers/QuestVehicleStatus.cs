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

    /// <summary>Whether the player has sat at its wheel, and below it the time since which it has been stuck.</summary>
    internal bool WasDriven;
    internal float HemmedSince;

    /// <summary>Where it got stuck, and the metres that it has been driven to and fro there.</summary>
    internal Vector3 HeldAt, LastPosition;
    internal float Shunted;
    internal Icon? Icon;

    /// <summary>The last known place, if the vehicle is gone.</summary>
    public Vector3 CurrentPosition;
    public Quaternion CurrentRotation = Quaternion.Identity;
    public List<Vector3>? QuestWayPoints => wayPoints;

    /// <summary>Drops the points of its way that it has been near to, so that after a push it need not turn back for them.</summary>
    internal void PassWayPoints(float within)
    {
        while (wayPoints is { Count: > 1 } && Vector3.Distance(wayPoints[0], CurrentPosition) <= within) wayPoints.RemoveAt(0);
    }
}
