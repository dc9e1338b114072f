namespace Ostrel.Zelkor.Mission;

/// <summary>One kind of effect.</summary>
public abstract class StatusEffectInfo : IInfo
{
    [SelectiveString("StatusEffect")] internal string statusEffectName = "";
    internal bool applyToChildsIds;

    /// <summary>Also acts on whoever belongs to the target, such as the people in a car.</summary>
    public bool ApplyToChildsIds => applyToChildsIds;

    public virtual string GetName() => statusEffectName;
}

public sealed class BurningStatusEffectInfo : StatusEffectInfo
{
    internal OverrideController? npcFireAnimatorController;
    internal float durationTime, damagePerTic, ticDeltaTime;
    [SelectiveString("VisualEffect")] internal string burningVXF = "";

    public OverrideController? NPCFireAnimatorController => npcFireAnimatorController;
    public string BurningVXF => burningVXF;
}

/// <summary>One effect that runs on one target.</summary>
public abstract class StatusEffectStuff(int targetID, int ownerID)
{
    public int TargetID { get; } = targetID;

    /// <summary>Who caused it.</summary>
    public int OwnerID { get; } = ownerID;

    /// <summary>One of the names in <see cref="Mission.StatusEffectType"/>.</summary>
    public abstract string StatusEffectType { get; }
}

public sealed class BurningStatusEffectStuff(int targetID, int ownerID) : StatusEffectStuff(targetID, ownerID)
{
    /// <summary>None until a receiver shows the fire.</summary>
    public ParentedVFXParameters? StateEffectParameters { get; set; }

    public Vector3 EffectPos { get; init; }
    public string BurningVXF { get; init; } = "";
    public OverrideController? NPCFireAnimatorController { get; init; }

    public override string StatusEffectType => Mission.StatusEffectType.Flame;
}
