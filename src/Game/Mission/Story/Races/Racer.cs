namespace Ostrel.Zelkor.Mission;

/// <summary>One rival of a race.</summary>
public sealed class Racer : Component
{
    [SelectiveString("Vehicle")] internal string vehicleName = "";
    [SelectiveString("NPC")] internal string[] npcNames = ["DefaultNPC"];

    /// <summary>His name in the table of results.</summary>
    internal string driverName = "";

    /// <summary>Where he starts, if it is not the racer's own place.</summary>
    internal Transform? spawnPosition;

    /// <summary>His speed in metres a second.</summary>
    internal float speedLimit;

    public string VehicleName => vehicleName;
    public string[] NpcNames => npcNames;
    public string DriverName => driverName;
    public Transform SpawnPosition => spawnPosition ?? Transform;
    public float SpeedLimit => speedLimit;

    protected override void OnCheck() => Require(vehicleName != "" && driverName != "" && speedLimit > 0);
}
