namespace Ostrel.Zelkor.Mission;

/// <summary>Something that modifications change.</summary>
public interface IModable
{
    /// <summary>The id of the weapon.</summary>
    string GetName();
}

/// <summary>The levels of each weapon's modifications, in the lines and rows of its grid. Keys are weapon ids.</summary>
public interface IWeaponModsManager : IBean, IEventController<ModsChangedEvent, ModsEventParametrs>
{
    /// <summary>Applies modifications to a newly calculated weapon: the given levels, or else those that the player has installed.</summary>
    void GetModedVersion(IModable source, int[][]? levelsToInstal = null);

    void UpgradeMode(string key, int line, int row);
    bool ItemIsModdable(string key);
    int[][] GetInstaledModLevels(string key);
    void SetInstaledModLevels(string key, int[][] levels);
    int[][] GetModMaxLevels(string key);
    Icon? GetModIcon(string key, int line, int row, int level);
    string GetModName(string key, int line, int row);
    string GetModDescription(string key, int line, int row, int level);
    void ResetInstaledMods(string key);

    /// <summary>How many upgrade points can be bought besides those that levels give.</summary>
    int GetAdditionalPointsLimit(string key);
}

public abstract class ModsEvent : BaseEvent;

public class ModsChangedEvent : ModsEvent;

public readonly record struct ModsEventParametrs(string ModedObjectName);
