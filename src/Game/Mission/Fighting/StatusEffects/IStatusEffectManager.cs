namespace Ostrel.Zelkor.Mission;

/// <summary>Runs burning, freezing and the like on everything that has a runtime id.</summary>
public interface IStatusEffectManager : IBean
{
    /// <summary>Starts the named effect, or starts it anew where it runs. "None" does nothing.</summary>
    /// <param name="effectPos">The point at which the effect struck the target.</param>
    void AddStatus(string statusEffectType, int targetID, int ownerID, Vector3 effectPos);

    void RemoveAllTargetStatusEffects(int targetID);

    /// <summary>Call it when another manager takes over the target: the effects are then shown there.</summary>
    void ShowAgain(int targetID);

    /// <summary>Fills the list with the names of the target's effects, the oldest first.</summary>
    void GetStatuses(int id, List<string> statuses);

    bool IsThisStatusActive(int id, string status);
}

/// <summary>Owns things that effects act on, and shows them there.</summary>
public interface IStatusEffectReceiverManager : IDialableManager
{
    /// <summary>Applies or refreshes what the record describes. Effects that mean nothing here are ignored.</summary>
    void UpdateStatusEffect(StatusEffectStuff stuff);

    void RemoveStatusEffect(StatusEffectStuff stuff);

    /// <summary>Whether the target must not get this effect at all.</summary>
    bool IsIgnoreStatusEffect(int id, string effectType);
}

/// <summary>The names of the effects.</summary>
public static class StatusEffectType
{
    public const string None = "None";
    public const string Flame = "Flame";
    public const string Freeze = "Freeze";
    public const string Telekinetic = "Telekinetic";
    public const string Dance = "Dance";
}
