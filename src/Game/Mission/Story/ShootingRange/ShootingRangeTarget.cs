namespace Ostrel.Zelkor.Mission;

public sealed class ShootingRangeTarget : Component, IWithID
{
    internal int id = 1;

    public int ID => id;
}

/// <summary>How far a stat is raised on the range.</summary>
public sealed class LeveledStat
{
    public string StatName = "";
    public int Value;
}

public enum OwnerWeaponType { Player = 0, Vehicle = 1, NPC = 2 }
