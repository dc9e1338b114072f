namespace Ostrel.Zelkor.Global;

/// <summary>Levels for one of the things that the game counts.</summary>
public sealed class AchievementInfo : IInfo
{
    internal GameStatisticsType type;
    internal AchievementCategory category;

    /// <summary>Also the key of its title.</summary>
    internal string achievementName = "";
    internal string descriptionKey = "";
    internal AchievementLevel[] levels = [];
    internal Icon? icon;
    internal CollectionInfo? collection;

    public GameStatisticsType Type => type;
    public AchievementCategory Category => category;
    public string Description => descriptionKey;
    public AchievementLevel[] Levels => levels;
    public CollectionInfo? Collection => collection;
    public Icon? Icon => collection is null ? icon : collection.Icon;

    public string GetName() => achievementName;
}

/// <summary>A level is reached at a total of Rate, and collecting its reward gives Experience.</summary>
public readonly record struct AchievementLevel(int Rate, int Experience);

public enum AchievementCategory
{
    Moving = 0,
    Kills = 10,
    Vehicles = 20,
    FavoriteGuns = 30,
    Purchases = 40,
    Collections = 50,
    UseItems = 60,
    DestroyPDO = 70,
    Other = 80,
}

public sealed class AchievementDatabase : Database<AchievementInfo>;
