namespace Ostrel.Zelkor.Mission;

/// <summary>One kind of effect.</summary>
public abstract class StatusEffectInfo : IInfo
{
    [SelectiveString("StatusEffect")] internal string statusEffectName = "";
    internal bool applyToChildsIds;

    /// <summary>Also acts on those who belong to the target, such as the people in a car.</summary>
    public bool ApplyToChildsIds => applyToChildsIds;

    public virtual string GetName() => statusEffectName;

    /// <summary>Starts the effect on a target.</summary>
    /// <param name="effectPos">Where it struck.</param>
    public abstract IStatusEffectController GetController(int targetId, int ownerId, IUniversalDialer universalDialer, Vector3 effectPos);
}

public sealed class StatusEffectDataBase : Database<StatusEffectInfo>;

/// <summary>One effect that runs on one target, as the target's owner sees it.</summary>
public abstract class StatusEffectStuff(int targetID, int ownerID)
{
    public int TargetID { get; } = targetID;

    /// <summary>The one who caused it.</summary>
    public int OwnerID { get; } = ownerID;

    /// <summary>One of the names in <see cref="Mission.StatusEffectType"/>.</summary>
    public abstract string StatusEffectType { get; }
}
