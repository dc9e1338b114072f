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

    /// <summary>The player has sat at its wheel, and since when there has been no way out for it.</summary>
    internal bool WasDriven;
    internal float HemmedSince;

    /// <summary>Where that was, and how many metres he has shunted there.</summary>
    internal Vector3 HeldAt, LastPosition;
    internal float Shunted;
    internal Icon? Icon;

    /// <summary>Where it was seen last, if it is gone.</summary>
    public Vector3 CurrentPosition;
    public Quaternion CurrentRotation = Quaternion.Identity;
    public List<Vector3>? QuestWayPoints => wayPoints;

    /// <summary>Pushed off his way and asking for it again, he need not turn back for points that were as near to him as this.</summary>
    internal void PassWayPoints(float within)
    {
        while (wayPoints is { Count: > 1 } && Vector3.Distance(wayPoints[0], CurrentPosition) <= within) wayPoints.RemoveAt(0);
    }
}
