/*
 * Counts experience, levels and upgrade points for each weapon and saves them after each change.
 * PostResolved must run first: it loads the saved progress and the threshold curves on which the
 * other methods rely. A curve's index is the level and its value the total experience that the
 * level needs; levels follow from that total, and free points from levels, bought points and spent
 * points.
 */
namespace Ostrel.Zelkor.Mission;

[PostResolveDependency(typeof(IPreferenceManager), typeof(IDatabaseManager))]
public sealed class WeaponProgressionTracker : Behaviour, IWeaponProgressionTracker, IPostResolved
{
    private const int PointsPerLevelGain = 1;
    private const string SaveKey = WeaponProgressionKeyContainer.Progression;

    private readonly Dictionary<string, Curve> thresholdsMap = [];
    private readonly Dictionary<string, string> thresholdsKeysCache = [];

    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;

    private Dictionary<string, WeaponProgressionInfo> progressionInfoCache = [];

    public void PostResolved()
    {
        progressionInfoCache = preferenceManager.LoadValue(SaveKey, progressionInfoCache);
        foreach (var info in databaseManager.GetAllInfoByType<WeaponProgressionCurveInfo>()) thresholdsMap.TryAdd(info.GetName(), info.Thresholds);
    }

    public void AddExp(string key, int value)
    {
        var curve = CurveOf(key);
        var info = Ensure(key);
        info.TotalExp += value;
        // Worked out from the total, so one gain can pass several levels: with thresholds 0, 100
        // and 250, 90 + 200 = 290 gives level 2.
        info.AchievedLevel = LevelAt(curve, info.TotalExp);
        Save();
    }

    /// <summary>
    /// Adds the whole distance between two thresholds, so surplus experience carries over: with 0,
    /// 100 and 250, a total of 130 becomes 280, which is level 2 and 30 over. At the highest level
    /// it adds 0.
    /// </summary>
    public void ForcedLevelUp(string key) => AddExp(key, ExpForLevelUp(key));

    public void AddProgressionPoint(string key)
    {
        Ensure(key).AdditionalPoints++;
        Save();
    }

    public void SpendProgressionPoint(string key)
    {
        Ensure(key).SpendPoints++;
        Save();
    }

    public void ResetSpendProgressionPoints(string key)
    {
        Ensure(key).SpendPoints = 0;
        Save();
    }

    public int CurrentExp(string key) => Ensure(key).TotalExp - (int)CurveOf(key)[CurrentLevel(key)];
    public int CurrentLevel(string key) => Ensure(key).AchievedLevel;

    public int ExpForLevelUp(string key)
    {
        var (curve, level) = (CurveOf(key), CurrentLevel(key));
        return level >= curve.Keys.Length - 1 ? 0 : (int)(curve[level + 1] - curve[level]);
    }

    public int FreeProgressionPoints(string key)
    {
        var info = Ensure(key);
        // Level 4 with 2 bought and 5 spent points leaves 4 × 1 + 2 − 5 = 1.
        return info.AchievedLevel * PointsPerLevelGain + info.AdditionalPoints - info.SpendPoints;
    }

    public int AdditionalProgressionPoints(string key) => Ensure(key).AdditionalPoints;
    /// <summary>
    /// Level 0 has a key too, so 6 keys make 5 the highest level.
    /// </summary>
    public int MaxAchievableLevel(string key) => CurveOf(key).Keys.Length - 1;
    public int PointsPerLevel() => PointsPerLevelGain;

    /// <summary>A level counts only when all before it are reached.</summary>
    private static int LevelAt(Curve curve, float exp)
    {
        var level = 0;
        while (level + 1 < curve.Keys.Length && curve[level + 1] <= exp) level++;
        return level;
    }

    private WeaponProgressionInfo Ensure(string key)
    {
        // Even a mere question about a new weapon creates its entry, which is written out with the
        // next Save.
        if (!progressionInfoCache.TryGetValue(key, out var info)) progressionInfoCache[key] = info = new();
        return info;
    }

    private Curve CurveOf(string key)
    {
        if (!thresholdsKeysCache.TryGetValue(key, out var name)) thresholdsKeysCache[key] = name = databaseManager.GetInfo<WeaponInfo>(key).ProgressionCurve;
        return thresholdsMap[name];
    }

    private void Save() => preferenceManager.SaveValue(SaveKey, progressionInfoCache);
}
