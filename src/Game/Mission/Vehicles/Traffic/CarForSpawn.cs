namespace Ostrel.Zelkor.Mission;

/// <summary>A car and who may ride in it.</summary>
public sealed class CarForSpawn(string name) : IInfo
{
    public string VehicleName = "DefaultVehicle";
    public string[] NPCName = ["DefaultNPC"];

    public string GetName() => name;
}

public sealed class CarSpawnDatabase : Database<CarForSpawn>;
