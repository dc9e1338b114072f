namespace Ostrel.Zelkor.Mission;

/// <summary>What the police may hold against the player.</summary>
public enum Criminal
{
    MeleeHitNPC = 0,
    MeleeHitCar = 10,
    RangeHitNPC = 20,
    RangeHitCar = 30,
    RangeHitEmpty = 31,
    KnockNPCOnCar = 40,
    KnockCarOnCar = 50,
    KillNPC = 60,
    KillCar = 70,
    EjectNPCFromVehicle = 80,
    ATMHacking = 90,
    TreesspassStrategicValueArea = 100,
    RopeDragCar = 110,
    StealPoliceCar = 120,
    Blast = 130,
    SendFlying = 140,
    StealVehicle = 150,
    Vandalise = 160,
}

/// <summary>What a crime weighs.</summary>
public sealed class CriminalAction : IInfo
{
    public Criminal CriminalType;
    public int CriminalPoints;

    /// <summary>Applied when the police are near.</summary>
    public int NearPolicemanMultiplier;

    /// <summary>Applied when the victim is a policeman.</summary>
    public int PolicemanMultiplier;

    /// <summary>What the player is told when it brings him a star.</summary>
    public string ChargeKey = "";

    public string GetName() => CriminalType.ToString();
}

public sealed class CriminalActionsDB : Database<CriminalAction>;
