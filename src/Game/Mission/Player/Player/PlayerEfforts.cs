namespace Ostrel.Zelkor.Mission;

/// <summary>What costs the player stamina.</summary>
public enum StaminaActionType
{
    Sprint = 0,
    Jump = 10,
    FastSwimming = 30,
    Kick = 40,
    Rope = 50,
    FlySprint = 60,
    EyeLaser = 70,
    Telekinesis = 80,
}

/// <summary>What costs the player breath.</summary>
public enum BreathActionType
{
    Underwater = 10,
}

/// <summary>The stamina that an action costs. The stat, usually below zero, makes it cheaper.</summary>
public sealed class StaminaCost
{
    public StaminaActionType ActionType;
    public float Cost;
    public string Stat = StatTypes.None;

    /// <summary>The present value of the stat.</summary>
    public float StatValue { get; internal set; }
}

/// <summary>The breath that an action costs. No stat changes it.</summary>
public sealed class BreathCost
{
    public BreathActionType ActionType;
    public float Cost;
    public string Stat = StatTypes.None;
    public float StatValue { get; internal set; }
}

/// <summary>The share of some kinds of damage that a stat takes away.</summary>
public sealed class DamageReducer
{
    public string Stat = StatTypes.None;
    public List<DamageType> DamageTypes = [];

    /// <summary>The present value of the stat.</summary>
    public float StatValue { get; internal set; }
}
