namespace Ostrel.Zelkor.Mission;

/// <summary>The level of each weapon, and the points that its modifications cost. Keys are weapon ids.</summary>
public interface IWeaponProgressionTracker : IBean
{
    void AddExp(string key, int value);

    /// <summary>Adds the experience of one whole level. At the last level it does nothing.</summary>
    void ForcedLevelUp(string key);

    void AddProgressionPoint(string key);
    void SpendProgressionPoint(string key);
    void ResetSpendProgressionPoints(string key);

    /// <summary>The experience gathered since the present level began.</summary>
    int CurrentExp(string key);

    int CurrentLevel(string key);

    /// <summary>The experience between the present level and the next one; 0 at the last level.</summary>
    int ExpForLevelUp(string key);

    int FreeProgressionPoints(string key);

    /// <summary>The points that were bought.</summary>
    int AdditionalProgressionPoints(string key);

    int MaxAchievableLevel(string key);
    int PointsPerLevel();
}

/// <summary>What is saved of one weapon.</summary>
[Saved]
public sealed class WeaponProgressionInfo
{
    public int TotalExp, AchievedLevel, AdditionalPoints, SpendPoints;
}

/// <summary>The experience that is needed for each level, counted from the beginning. There are as many levels as keys.</summary>
public sealed class WeaponProgressionCurve
{
    public static readonly CurveKey[] DefaultKeyframes = [.. Enumerable.Range(0, 16).Select(static level => new CurveKey(level, 100 * level, 100, 100))];

    internal Curve thresholds = new(DefaultKeyframes);

    public Curve Thresholds => thresholds;
}

public sealed class WeaponProgressionCurveInfo : IInfo
{
    [SelectiveString("WeaponProgressionCurves")] internal string curveName = "";
    internal WeaponProgressionCurve progressionCurve = new();

    public string GetName() => curveName;
    public Curve Thresholds => progressionCurve.Thresholds;
}

public sealed class WeaponProgressionCurveDatabase : Database<WeaponProgressionCurveInfo>;
