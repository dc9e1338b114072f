namespace Ostrel.Zelkor.Mission;

/// <summary>One ability as it is sold and equipped.</summary>
public sealed class AbilityInfo : ShopItemInfo
{
    [SelectiveString("AbilityName")] internal string abilityName = "";
    internal Icon? abilityButtonSprite;
    internal BaseAbilityParametrs? abilityParametrs;
    internal bool isActiveAbility, needsGear;
    internal ClassTypeReference? controllerType;
    internal ClassTypeReference[] affectedActors = [];

    public Icon? AbilityButtonSprite => abilityButtonSprite;
    public BaseAbilityParametrs? AbilityParametrs => abilityParametrs;

    /// <summary>Whether the ability has a button. A passive one works by itself.</summary>
    public bool IsActiveAbility => isActiveAbility;

    /// <summary>Works only with something on the player's back.</summary>
    public bool NeedsGear => needsGear;

    public ClassTypeReference? ControllerType => controllerType;
    public ClassTypeReference[] AffectedActors => affectedActors;

    public override string GetName() => abilityName;
    public override ShopItemType GetShopItemType() => ShopItemType.Ability;
}

public sealed class AbilityDatabase : Database<AbilityInfo>;

public static class AbilityNames
{
    public const string KickAbility = "Kick";
    public const string RopeAbility = "Rope";
    public const string ImpactLanding = "ImpactLanding";
    public const string DroneAbility = "Drone";
    public const string FlyAbility = "Fly";
    public const string WallClimbAbility = "WallClimbing";
    public const string Telekinesis = "Telekinesis";
    public const string EyeLaserAbility = "EyeLaser";
    public const string JetpackAbility = "Jetpack";
}

/// <summary>The settings of one kind of ability.</summary>
public abstract class BaseAbilityParametrs;

public sealed class WallClimbAbilityParameters : BaseAbilityParametrs
{
    public LayerMask LayerMask { get; init; }

    /// <summary>Metres from the player within which a wall is found.</summary>
    public float StartClimbDistance { get; init; }

    public float ClimbDistance { get; init; }
    public float ClimbDistanceForRunning { get; init; }
    public float HorizontalSpeed { get; init; }
    public float VerticalSpeed { get; init; }
    public float VerticalSprintSpeed { get; init; }
    public float RotateSpeed { get; init; }
    public float BreakClimbOnJumpTime { get; init; }
    public Curve HorizontalSpeedCurve { get; init; } = null!;
    public Curve VerticalSpeedCurve { get; init; } = null!;
}

public sealed class RopeAbilityParametrs : BaseAbilityParametrs
{
    public float MaxRopeDistance { get; init; } = 400;
    public float DefaultStopDistance { get; init; } = 1;
    public float GroundStopDistance { get; init; } = 1.5f;
    public float MaxVelocityMagnitude { get; init; } = 20;
    public float FlyAcceleration { get; init; } = 25;

    /// <summary>The square of the greatest speed.</summary>
    public float MaxSpeed { get; init; } = 3000;

    public RopeParameter[] RopeParameters { get; init; } = [];
    public Template? RopeVisualControllerPrefab { get; init; }
    public string? RopeShootSound { get; init; }
}

/// <summary>How the rope throws one kind of thing.</summary>
public readonly record struct RopeParameter(EntityType TargetType, float RangeFactor, float HeightOffsetFactor);

public sealed class KickAbilityParametrs : BaseAbilityParametrs
{
    public LayerMask LayerMaskForKick { get; init; }

    /// <summary>One for every kind of thing.</summary>
    public KickParametrs[] KickParametrs { get; init; } = [];
}

public sealed class TelekinesisAbilityParametrs : BaseAbilityParametrs;

public sealed class EyeLaserAbilityParametrs : BaseAbilityParametrs
{
    [SelectiveString("Weapons")] internal string weaponName = "";

    public string WeaponName => weaponName;
}

/// <summary>The settings of the drone. Its periods are averages: each one is drawn anew.</summary>
public sealed class DroneAbilityParametrs : BaseAbilityParametrs
{
    [SelectiveString("Weapons")] public string WeaponName = "Weapon/Vehicle/VortanMiniGun";
    public required Template DronePresenter;

    /// <summary>Where the drone can be, relative to the player: metres to his right, up and ahead. It shoots from the first of these places.</summary>
    public required Vector3[] FollowOffsets;

    public float MoveSpeed, RotateSpeed, ChangePositionPeriod, FlipPeriod, AppearanceDelay, ShootAnimationLength, ShootStateTime;
}

/// <summary>How hard a kick is against one kind of thing.</summary>
public sealed class KickParametrs
{
    internal Curve forceByMass = null!;

    public EntityType TargetType { get; init; }
    public float Damage { get; init; }

    public float GetForceByMass(float mass) => forceByMass[mass];
}
