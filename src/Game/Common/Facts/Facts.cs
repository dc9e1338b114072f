namespace Ostrel.Zelkor.Common;

/// <summary>A character was hit, perhaps killed. The ids are runtime ids.</summary>
public struct HitNPCContainer(int ownerId, int otherId, float currentHp, float maximumHp, FractionType fraction, Vector3 position, bool isPlayerKill)
{
    /// <summary>The one who was hit.</summary>
    public int OwnerID = ownerId;

    /// <summary>The one who dealt the hit.</summary>
    public int OtherID = otherId;
    public bool NPCWasDie;

    /// <summary>Whether the player dealt the hit.</summary>
    public bool IsPlayerKill = isPlayerKill;
    public Vector3 Position = position;
    public FractionType Fraction = fraction;

    /// <summary>The health after the hit.</summary>
    public float CurrentHP = currentHp;
    public float MaximumHP = maximumHp;

    /// <summary>The player's weapon, when the player killed the character.</summary>
    public WeaponType WeaponType = WeaponType.Melee;

    /// <summary>Whether the player's vehicle dealt the hit.</summary>
    public bool PlayerVehicleKill;
    public bool NPCisCop;

    /// <summary>Empty without a weapon, or if only its type is known.</summary>
    public string WeaponName = "";
    public DamageType DamageType = DamageType.Simple;
}

/// <summary>A character died.</summary>
public struct DeadNPCContainer(int ownerId, int otherId, string npcType, FractionType fraction)
{
    public int OwnerID = ownerId;

    /// <summary>The one who dealt the last hit.</summary>
    public int OtherID = otherId;

    /// <summary>The name of the character's record.</summary>
    public string NpcType = npcType;
    public FractionType Fraction = fraction;
}

/// <summary>A traffic car was destroyed.</summary>
public struct TrafficManagerContainer(int vehicleId)
{
    public int VehicleID = vehicleId;
    public bool IsPlayerKill;
    public bool IsCopVehicle;
}

/// <summary>The player has destroyed a vehicle that was not in the traffic.</summary>
public struct VehicleDestroyedContainer(bool isPoliceVehicle)
{
    public bool IsPoliceVehicle = isPoliceVehicle;

    /// <summary>The number of people who were still in the car.</summary>
    public int PeopleInCar;
}

/// <summary>A passenger of a car was killed.</summary>
public struct KillPassengerContainer(int passengerId, string npcType, bool isCop, int otherId, FractionType fraction)
{
    public int PassengerID = passengerId;

    /// <summary>The name of the passenger's record.</summary>
    public string NpcType = npcType;

    /// <summary>Whether it was a police car.</summary>
    public bool IsCop = isCop;
    public int OtherID = otherId;
    public bool IsPlayerKill;
    public FractionType Fraction = fraction;
}

/// <summary>An object was kicked.</summary>
public struct KickObjectContainer(int objectId)
{
    public int ObjectID = objectId;
}

/// <summary>The rope hit something.</summary>
public struct RopeShootTargetContainer(int targetId, Vector3 targetPosition)
{
    public int TargetId = targetId;
    public Vector3 TargetPosition = targetPosition;
}

/// <summary>A vehicle became a wreck.</summary>
public readonly struct DestroyedVehiclesManagerContainer(VehiclePrototype prototype, Kindred fraction)
{
    public readonly VehiclePrototype Prototype = prototype;
    public readonly Kindred Fraction = fraction;
}

/// <summary>A character was knocked down.</summary>
public struct KnockDownContainer(int targetId)
{
    public int TargetId = targetId;
}
