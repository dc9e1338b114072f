namespace Ostrel.Zelkor.Mission;

/// <summary>The crimes of the player.</summary>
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
}

/// <summary>The points for a crime.</summary>
public sealed class CriminalAction : IInfo
{
    public Criminal CriminalType;
    public int CriminalPoints;

    /// <summary>A factor on the points when the police are near.</summary>
    public int NearPolicemanMultiplier;

    /// <summary>A factor on the points when the victim is a police officer.</summary>
    public int PolicemanMultiplier;

    /// <summary>The message for the player when the crime brings him a star.</summary>
    public string ChargeKey = "";

    public string GetName() => CriminalType.ToString();
}

public sealed class CriminalActionsDB : Database<CriminalAction>;
