/*
 * Tells whether the player meets the conditions for a purchase, how far he has come and which text
 * describes them. Questions about the player take a context, from which the managers are fetched,
 * so the requirements themselves hold only settings. CountRequirement derives fulfilment from two
 * numbers that its subclasses supply, while UnlockByKey goes the other way and derives its
 * progress from fulfilment.
 */
namespace Ostrel.Zelkor.Global;

/// <summary>A condition that the player must meet before he can buy something.</summary>
public abstract class SpecialRequirement : IInfo
{
    public abstract string GetName();
    public abstract bool IsFulfilled(WireboxContext context);
    public abstract float GetCurrentProgression(WireboxContext context);
    public abstract float GetMaxProgression(WireboxContext context);
    public abstract string GetShortDescription(WireboxContext context);
    public abstract string GetFullDescription(WireboxContext context);
}

/// <summary>What requirements have in common. By itself it is never fulfilled.</summary>
public class BaseRequirement : SpecialRequirement
{
    internal string ShortDescriptionKey = "", FullDescriptionKey = "";
    [SelectiveString("SpecialRequirement")] internal string name = "";

    public override string GetName() => name;
    /// <summary>
    /// A subclass that overrides only the progress stays unfulfilled; it must override this too, as
    /// CountRequirement does.
    /// </summary>
    public override bool IsFulfilled(WireboxContext context) => false;
    public override float GetCurrentProgression(WireboxContext context) => 0;
    public override float GetMaxProgression(WireboxContext context) => 100;
    public override string GetShortDescription(WireboxContext context) => GetDescription(context, ShortDescriptionKey);
    public override string GetFullDescription(WireboxContext context) => GetDescription(context, FullDescriptionKey);

    /// <summary>
    /// Both descriptions pass through here, so one override changes the short and the full text
    /// alike.
    /// </summary>
    protected virtual string GetDescription(WireboxContext context, string key) => context.GetBean<ILocalizationManager>().Translate(key);
}

/// <summary>A number of something. Its texts name the number as {0}.</summary>
public abstract class CountRequirement : BaseRequirement
{
    /// <summary>
    /// Reaching the number is enough: with a required level of 5, level 5 fulfils it and level 4
    /// does not.
    /// </summary>
    public override bool IsFulfilled(WireboxContext context) => GetCurrentProgression(context) >= GetMaxProgression(context);
    /// <summary>
    /// The number is put in after translation, so each translated text must keep its {0}. Text
    /// without it is shown unchanged, and a stray brace makes string.Format throw.
    /// </summary>
    protected override string GetDescription(WireboxContext context, string key) =>
        string.Format(base.GetDescription(context, key), GetMaxProgression(context));
}

public sealed class PlayerLevelRequirement : CountRequirement
{
    internal int requiredLevel = 1;

    /// <summary>The wallet knows the level outside of missions, too.</summary>
    public override float GetCurrentProgression(WireboxContext context) => context.GetBean<IStorageManager>().Lvl;
    public override float GetMaxProgression(WireboxContext context) => requiredLevel;
}

public sealed class ArenaWavesRequirement : CountRequirement
{
    internal int requiredWavesCount = 3;

    /// <summary>
    /// Without a saved record the progress is 0.
    /// </summary>
    public override float GetCurrentProgression(WireboxContext context) =>
        context.GetBean<IPreferenceManager>().LoadValue(QuestsKeysContainer.ArenaRecord, 0);
    public override float GetMaxProgression(WireboxContext context) => requiredWavesCount;
}

/// <summary>Something that was earned elsewhere in the game.</summary>
public sealed class UnlockByKey : BaseRequirement
{
    [SelectiveString("UnlockableItems")] internal string neededKey = "";

    /// <summary>
    /// A key that was never saved counts as not yet earned.
    /// </summary>
    public override bool IsFulfilled(WireboxContext context) => context.GetBean<IPreferenceManager>().LoadValue(neededKey, false);
    /// <summary>
    /// Progress is all or nothing, 0 or 1 out of 1.
    /// </summary>
    public override float GetCurrentProgression(WireboxContext context) => IsFulfilled(context) ? 1 : 0;
    public override float GetMaxProgression(WireboxContext context) => 1;
}

public sealed class SpecialRequirementsDatabase : Database<SpecialRequirement>;
