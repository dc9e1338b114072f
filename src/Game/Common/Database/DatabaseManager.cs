/*
 * Gathers the records of its databases into one dictionary keyed by content id, so that a record
 * can be found without knowing which database holds it. PostResolved fills the dictionary from
 * Databases and must run before the lookups, which read only the dictionary. The single-record
 * methods fetch one key and then check the type, while the list methods scan all values. A record
 * added to a database later stays invisible here until PostResolved runs again.
 */
using System.Diagnostics.CodeAnalysis;

namespace Ostrel.Zelkor.Common;

public sealed class DatabaseManager : Behaviour, IDatabaseManager, IPostResolved
{
    /// <summary>
    /// A new database needs both a field here and an entry in Databases; with the field alone its
    /// records are never indexed.
    /// </summary>
    internal AmmoDatabase ammoDatabase = new();
    internal BuffDatabase buffDatabase = new();
    internal ClothesDatabase clothesDatabase = new();
    internal CurrencyDatabase currencyDatabase = new();
    internal ItemDatabase itemDatabase = new();
    internal NPCDatabase npcDatabase = new();
    internal StatSkillDatabase statSkillDatabase = new();
    internal VehicleDatabase vehicleDatabase = new();
    internal WeaponDatabase weaponDatabase = new();
    internal StatTypeDatabase statTypeDatabase = new();
    internal NPCWeaponDatabase npcWeaponDatabase = new();
    internal PedestrianAnimationSetDatabase pedestrianAnimationSetDatabase = new();
    internal PickupDatabase pickupDatabase = new();
    internal RadioStationDatabase radioStationDatabase = new();
    internal HitAnimationDataBase hitAnimationDataBase = new();
    internal ShopPreviewAnimationsDatabase shopPreviewAnimationsDatabase = new();
    internal VehicleColorsDatabase vehicleColorsDatabase = new();
    internal AmbientDatabase ambientDatabase = new();
    internal DistrictDatabase districtDatabase = new();
    internal SoundDatabase soundDatabase = new();
    internal AbilityDatabase abilityDatabase = new();
    internal CollectionDatabase collectionDatabase = new();
    internal CriminalActionsDB criminalActionDatabase = new();
    internal CopSpawnDatabase copSpawnDatabase = new();
    internal StatusEffectDataBase statusEffectDataBase = new();
    internal BossDatabase bossDatabase = new();
    internal CollectionSetDatabase collectionSetDatabase = new();
    internal VoidZoneDatabase voidZoneDatabase = new();
    internal CarSpawnDatabase carSpawnDatabase = new();
    internal TransformerDatabase transformerDatabase = new();
    internal CarSoundDatabase carSoundDatabase = new();
    internal ArchetypeDatabase archetypeDatabase = new();
    internal SpecialRequirementsDatabase specialRequirementsDatabase = new();
    internal DailyTaskDatabase dailyTaskDatabase = new();
    internal AchievementDatabase achievementDatabase = new();
    internal DailyRewardsDatabase dailyRewardsDatabase = new();
    internal TargetMarkDataBase targetMarkDataBase = new();
    internal ModsDatabase modsDatabase = new();
    internal ModsCompositionsDatabase modsCompositionsDatabase = new();
    internal WeaponProgressionCurveDatabase weaponProgressionCurveDatabase = new();

    /// <summary>
    /// Ids are compared case-sensitively, and all kinds share the same keys, so an ammo record and
    /// a weapon record cannot have the same id.
    /// </summary>
    private readonly Dictionary<string, IInfo> indexedDatabase = [];

    /// <summary>In the order in which their records are listed.</summary>
    internal IReadOnlyList<IDatabase<IInfo>> Databases =>
    [
        ammoDatabase, buffDatabase, clothesDatabase, currencyDatabase, itemDatabase, npcDatabase, statSkillDatabase,
        vehicleDatabase, weaponDatabase, statTypeDatabase, npcWeaponDatabase, pickupDatabase, radioStationDatabase, hitAnimationDataBase,
        shopPreviewAnimationsDatabase, vehicleColorsDatabase, ambientDatabase, pedestrianAnimationSetDatabase, copSpawnDatabase, districtDatabase,
        targetMarkDataBase, soundDatabase, abilityDatabase, collectionDatabase, achievementDatabase, criminalActionDatabase, modsCompositionsDatabase,
        weaponProgressionCurveDatabase, modsDatabase, statusEffectDataBase, bossDatabase, collectionSetDatabase, dailyRewardsDatabase,
        specialRequirementsDatabase, voidZoneDatabase, dailyTaskDatabase, carSpawnDatabase, transformerDatabase, carSoundDatabase, archetypeDatabase,
    ];

    /// <exception cref="ArgumentException">Two records have the same id.</exception>
    public void PostResolved()
    {
        // Lets the method run again; otherwise each record would collide with its own entry from
        // the previous run and throw.
        indexedDatabase.Clear();
        // Records go in by the order of Databases, then of each list, and the list methods return
        // them in that order. A duplicate stops the loop, with the records before it already
        // indexed.
        foreach (var database in Databases)
            foreach (var info in database.GetEntities())
                if (!indexedDatabase.TryAdd(info.GetName(), info))
                    throw new ArgumentException($"Two records have the id \"{info.GetName()}\", the second is in {database.GetType().Name}.");
    }

    public T GetInfo<T>(string infoName) where T : class, IInfo
    {
        if (!indexedDatabase.TryGetValue(infoName, out var info)) throw new KeyNotFoundException($"No record has the id \"{infoName}\".");
        // The cast also accepts base types and interfaces: asking for IInfo succeeds for any
        // record found, while an unrelated class throws.
        return info as T ?? throw new InvalidCastException($"\"{infoName}\" is a {info.GetType().Name}, no {typeof(T).Name}.");
    }

    /// <summary>
    /// An unknown id gives null from the dictionary and a wrong kind gives null from the cast, so
    /// both return false. A null id still throws, because a dictionary takes no null key.
    /// </summary>
    public bool TryGetInfo<T>(string infoName, [NotNullWhen(true)] out T? info) where T : class, IInfo =>
        (info = indexedDatabase.GetValueOrDefault(infoName) as T) is not null;

    public List<T> GetAllInfoByType<T>() where T : class, IInfo
    {
        var found = new List<T>();
        // Walks the whole index on every call. The result follows insertion order because entries
        // are only added after a clear, never removed singly.
        foreach (var info in indexedDatabase.Values)
            if (info is T wanted) found.Add(wanted);
        return found;
    }

    public List<T> GetAllInfoByShopCategory<T>(ShopCategory category) where T : ShopItemInfo
    {
        var found = new List<T>();
        // The type is tested first, so the category is read only from shop records. With
        // ShopItemInfo as T, every kind of shop record in the category is returned; without a
        // match the list is empty.
        foreach (var info in indexedDatabase.Values)
            if (info is T wanted && wanted.ShopCategory == category) found.Add(wanted);
        return found;
    }
}
