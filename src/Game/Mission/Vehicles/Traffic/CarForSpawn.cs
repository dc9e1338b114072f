namespace Ostrel.Zelkor.Mission;

/// <summary>A kind of car, and the people who may sit in it.</summary>
public sealed class CarForSpawn(string name) : IInfo
{
    public string VehicleName = "DefaultVehicle";
    public string[] NPCName = ["DefaultNPC"];

    public string GetName() => name;
}

public sealed class CarSpawnDatabase : Database<CarForSpawn>;
