namespace Ostrel.Zelkor.Mission;

/// <summary>A hit on its way to the manager that owns <see cref="OwnerId"/>. Values that are not set stay 0.</summary>
public record struct HitParams
{
    /// <summary>The one who is hit.</summary>
    public int OwnerId { get; set; }

    /// <summary>The one who dealt it; -1 for falls and the like.</summary>
    public int OtherId { get; set; }

    public float Damage { get; set; }

    /// <summary>What it takes from the target's balance.</summary>
    public float EquilibriumDamage { get; set; }

    public DamageType DamageType { get; set; }

    public Vector3 HitPos { get; set; }

    /// <summary>The direction of the hit: that of the shot, or straight down for a fall.</summary>
    public Vector3 HitDir { get; set; }

    /// <summary>Whether something struck that had been thrown or launched.</summary>
    public bool IsMissile { get; set; }
}

/// <summary>The numbers are stored; never change them.</summary>
public enum DamageType
{
    Simple = 0,
    Blunt = 100,
    Slice = 200,
    Fire = 300,
    Water = 400,
    Collision = 500,
    Energy = 600,
    Bullet = 700,
    Fall = 800,
    EyeLaser = 601,
    Acid = 900,
    Dance = 1000,
    Ice = 1100,
}

/// <summary>What flies off a character that is hit.</summary>
public enum HitableType
{
    Blood = 0,
    Mechanism = 1,
}
