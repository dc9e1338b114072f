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
