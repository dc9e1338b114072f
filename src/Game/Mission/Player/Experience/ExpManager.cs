/*
 * Turns the player's experience into a level by a curve: the whole part of the curve's value is
 * the level, the fraction is the progress within it. Both ways to add experience end in the one
 * that takes an amount, which saves the new total, lets CheckLevel pay and store a higher level,
 * and then announces the progress. The level is stored apart from the experience, so PostResolved
 * has to load both before experience is added.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Derives the player's level from his experience, and pays skill points for every level.</summary>
[PostResolveDependency(typeof(IStorageManager), typeof(IPreferenceManager))]
public sealed class ExpManager : Announcer<PlayerEvent, PlayerEventParametrs>, IExpManager, IPostResolved
{
    internal Curve expToLevelCurve = null!;
    internal int skillPointsPerLevel = 5;
    internal List<ExperienceGainEventInfo> expGainInfos = [];

    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private IAchievementManager achievementManager = null!;

    private ProtectedInt currentLevel = new();
    private ProtectedFloat currentExp = new();

    public void PostResolved()
    {
        currentLevel = new ProtectedInt(storageManager.Lvl, SavedNumbers.Key);
        currentExp = preferenceManager.LoadValue(ExpKeysContainter.PlayerExperienceKey, new ProtectedFloat(0, SavedNumbers.Key));
        currentExp.SetKey(SavedNumbers.Key);
        // With neither level nor experience saved, the level comes straight from the curve.
        // CheckLevel is bypassed, so this first level pays no skill points and raises no event.
        if (currentLevel == 0 && currentExp == 0) SetLevel(LevelAt(0));
        achievementManager.SetExpManager(this);
    }

    public void AddExperience(ExperienceGainEventType eventType)
    {
        var level = GetCurrentLevel();
        ExperienceGainEventInfo? best = null;
        foreach (var info in expGainInfos)
        {
            if (info.eventType != eventType || info.PlayerLevelRequirement > level) continue;
            // The highest requirement that the player meets wins. With entries for levels 1, 5 and
            // 10, a player of level 7 gets the one for 5.
            if (best is null || info.PlayerLevelRequirement > best.PlayerLevelRequirement) best = info;
        }
        if (best is null) throw new InvalidOperationException($"Can not find experience gain info: '{eventType}' for player level: '{level}'.");
        // The bonus grows with the level: base 100 and percent 0.1 give 150 at level 5.
        AddExperience(best.BaseExperience + best.BaseExperience * (best.AdditionalExperiencePercent * level));
    }

    public void AddExperience(float amount)
    {
        currentExp += amount;
        preferenceManager.SaveValue(ExpKeysContainter.PlayerExperienceKey, currentExp);
        // This must come before the event, because progress is the curve's value minus the stored
        // level. At 4.2 with level 3 still stored, listeners would get 1.2 and not 0.2.
        CheckLevel();
        Events.RaiseEvent<PlayerAddExpEvent>(new() { ExpParametrs = new(GetLevelProgress()) });
    }

    public float GetLevelProgress() => expToLevelCurve[currentExp.GetValue()] - GetCurrentLevel();
    public int GetCurrentLevel() => currentLevel.GetValue();

    protected override void OnCheck() => Require(expToLevelCurve is not null);

    private void CheckLevel()
    {
        var (level, newLevel) = (GetCurrentLevel(), LevelAt(currentExp.GetValue()));
        var gained = newLevel - level;
        // If the curve gives less than the stored level, the level stays.
        if (gained < 1) return;
        storageManager.SkillPoints += gained * skillPointsPerLevel;
        // Listeners may still ask for the old level.
        Events.RaiseEvent<PlayerLevelUpEvent>(new() { LevelParametrs = new(level, newLevel) });
        SetLevel(newLevel);
        gameStatisticsManager.SendSimpleEvent(GameStatisticsType.LevelUp, gained);
    }

    private int LevelAt(float experience) => (int)expToLevelCurve[experience];

    private void SetLevel(int level)
    {
        currentLevel = new ProtectedInt(level, SavedNumbers.Key);
        storageManager.Lvl = level;
    }
}

/// <summary>The experience for one kind of deed, by the player's level.</summary>
public sealed class ExperienceGainEventInfo
{
    public int PlayerLevelRequirement;
    internal ExperienceGainEventType eventType;
    public float BaseExperience;
    public float AdditionalExperiencePercent;
}
