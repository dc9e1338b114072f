/*
 * Holds the installed and the highest modification levels of each weapon as grids indexed by line
 * and row, in the shape of the weapon's ModsComposition. Installed levels are read from the
 * preferences on first request and then served from memory; SetInstaledModLevels stores a changed
 * grid in both places and raises ModsChangedEvent. GetModedVersion carries the levels over to a
 * weapon through BaseMod.Setup.
 */
namespace Ostrel.Zelkor.Mission;

[PostResolveDependency(typeof(IPreferenceManager), typeof(IDatabaseManager))]
public sealed class WeaponModsManager() : Announcer<ModsChangedEvent, ModsEventParametrs>(forgets: false), IWeaponModsManager
{
    /// <summary>
    /// Both maps hand out the arrays themselves, so a caller that writes into one changes the
    /// cached levels without saving them.
    /// </summary>
    private readonly Dictionary<string, int[][]> instaledLevelsMap = [], maxLevelsMap = [];

    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IWeaponProgressionTracker weaponProgressionTracker = null!;

    public void GetModedVersion(IModable source, int[][]? levelsToInstal = null)
    {
        var key = source.GetName();
        if (CompositionOf(key) is not { Empty: false } composition) return;
        // Levels passed in are applied as they are, neither cached nor saved; without them the
        // installed ones count.
        levelsToInstal ??= GetInstaledModLevels(key);
        for (var line = 0; line < levelsToInstal.Length; line++)
            for (var row = 0; row < levelsToInstal[line].Length; row++) ModAt(composition, line, row).Setup(source, levelsToInstal[line][row]);
    }

    public void UpgradeMode(string key, int line, int row)
    {
        var levels = GetInstaledModLevels(key);
        // This is the cached array, so the level rises in place. The caller has to check the
        // maximum and the free points beforehand.
        levels[line][row]++;
        SetInstaledModLevels(key, levels);
    }

    public bool ItemIsModdable(string key) => CompositionOf(key) is { Empty: false };

    public int[][] GetInstaledModLevels(string key)
    {
        if (instaledLevelsMap.TryGetValue(key, out var levels)) return levels;
        var composition = NeedComposition(key);
        levels = composition.GetDefaultLevels();
        // A level is saved under the weapon's key followed by the modification's name, so it stays
        // with the modification if that moves to another cell. A negative saved value counts as 0.
        for (var line = 0; line < levels.Length; line++)
            for (var row = 0; row < levels[line].Length; row++)
                levels[line][row] = Math.Max(0, preferenceManager.LoadValue(key + ModAt(composition, line, row).GetName(), 0));
        return instaledLevelsMap[key] = levels;
    }

    public void SetInstaledModLevels(string key, int[][] levels)
    {
        instaledLevelsMap[key] = levels;
        var composition = NeedComposition(key);
        for (var line = 0; line < composition.Length; line++)
            for (var row = 0; row < composition[line].Length; row++)
                preferenceManager.SaveValue(key + ModAt(composition, line, row).GetName(), levels[line][row]);
        // Raised once the whole grid is stored, so listeners that ask for the levels get the new
        // ones.
        Events.RaiseEvent<ModsChangedEvent>(new(key));
    }

    public int[][] GetModMaxLevels(string key)
    {
        if (maxLevelsMap.TryGetValue(key, out var levels)) return levels;
        var composition = NeedComposition(key);
        levels = composition.GetDefaultLevels();
        for (var line = 0; line < levels.Length; line++)
            for (var row = 0; row < levels[line].Length; row++) levels[line][row] = ModAt(composition, line, row).MaxLevel();
        return maxLevelsMap[key] = levels;
    }

    public Icon? GetModIcon(string key, int line, int row, int level) => ModAt(NeedComposition(key), line, row).Icon(level);
    public string GetModName(string key, int line, int row) => localizationManager.Translate(ModAt(NeedComposition(key), line, row).NameKey());

    public string GetModDescription(string key, int line, int row, int level)
    {
        var mod = ModAt(NeedComposition(key), line, row);
        return string.Format(localizationManager.NumbersOf(), localizationManager.Translate(mod.GetDescriptionFormatKey(level)),
            mod.DescriptionArguments(level));
    }

    /// <summary>
    /// A new array replaces the cached one; whoever holds the old array still sees the old levels
    /// and must fetch the grid again.
    /// </summary>
    public void ResetInstaledMods(string key) => SetInstaledModLevels(key, NeedComposition(key).GetDefaultLevels());

    /// <summary>
    /// Points that the grid can take beyond those from weapon levels. With highest levels 3, 3 and
    /// 2 it takes 8; 5 weapon levels at 1 point each leave 3.
    /// </summary>
    public int GetAdditionalPointsLimit(string key)
    {
        var all = 0;
        foreach (var line in GetModMaxLevels(key))
            foreach (var level in line) all += level;
        return all - weaponProgressionTracker.MaxAchievableLevel(key) * weaponProgressionTracker.PointsPerLevel();
    }

    /// <summary>Null if the key is not that of a weapon.</summary>
    private ModsComposition? CompositionOf(string key) =>
        databaseManager.GetInfo<IInfo>(key) is WeaponInfo weapon ? databaseManager.GetInfo<ModsComposition>(weapon.ModsComposition) : null;

    private ModsComposition NeedComposition(string key) => CompositionOf(key) ?? throw new ArgumentException($"{key} is no weapon.");
    private BaseMod ModAt(ModsComposition composition, int line, int row) => databaseManager.GetInfo<BaseMod>(composition[line][row]);
}
