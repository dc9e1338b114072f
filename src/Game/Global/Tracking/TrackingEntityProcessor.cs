/*
 * Keeps two counts per TrackingId: one since the last report, and a running total held in the
 * preferences. Init loads the totals and must come first, since the other calls return at once
 * without it. Increment feeds both counts, Fill copies one report's share of either into a map,
 * and SaveAndRenew stores the totals and empties the short count. TrackingHelper turns a vehicle
 * kind into an event for the tracking manager.
 */
namespace Ostrel.Zelkor.Global;

/// <summary>Which report a counter goes into.</summary>
public enum TrackingType
{
    /// <summary>
    /// What TypeOf gives an id it does not list, such as GotCar: it is still counted and saved, but
    /// stays out of the three named reports.
    /// </summary>
    None = 0,
    KillDestroy = 10,
    ItemSpend = 20,
    Ads = 30,
}

public interface ITrackingEntityProcessor
{
    void Init(IPreferenceManager preferenceManager);
    void Increment(TrackingId id, int valueToAdd);

    /// <summary>Adds the counters of one report to the map.</summary>
    void Fill(Dictionary<string, object> toFill, TrackingType trackingType, bool isTotal);

    /// <summary>Saves the totals and begins a new report.</summary>
    void SaveAndRenew();
}

/// <summary>Counts what happens, both since the last report and in total. It counts nothing before it is set up.</summary>
public sealed class TrackingEntityProcessor : ITrackingEntityProcessor
{
    private const string TotalPrefix = "total_";
    private const string StoredKey = AnalyticsKeysContainer.TrackingEntitiesKey;

    private IPreferenceManager? preferenceManager;
    private readonly Dictionary<TrackingId, int> currentCounter = [];
    /// <summary>
    /// With 5 loaded for an id, Increment by 2 leaves 2 in the current counter and 7 here. After
    /// SaveAndRenew the id is gone from the current counter, not zero, while this one still says 7.
    /// </summary>
    private Dictionary<TrackingId, int> permanentCounter = [];

    public void Init(IPreferenceManager preferenceManager)
    {
        this.preferenceManager = preferenceManager;
        permanentCounter = preferenceManager.LoadValue(StoredKey, new Dictionary<TrackingId, int>());
    }

    public void Increment(TrackingId id, int valueToAdd)
    {
        if (preferenceManager is null) return;
        currentCounter[id] = currentCounter.GetValueOrDefault(id) + valueToAdd;
        permanentCounter[id] = permanentCounter.GetValueOrDefault(id) + valueToAdd;
    }

    public void Fill(Dictionary<string, object> toFill, TrackingType trackingType, bool isTotal)
    {
        if (preferenceManager is null) return;
        // Add throws on a key already in the map. The prefix lets one map take both the current
        // counts and the totals, but filling the same set twice fails.
        foreach (var (id, count) in isTotal ? permanentCounter : currentCounter)
            if (TypeOf(id) == trackingType) toFill.Add(isTotal ? TotalPrefix + KeyOf(id) : KeyOf(id), count);
    }

    public void SaveAndRenew()
    {
        if (preferenceManager is null) return;
        // Totals are written only here, so what was counted since the last call is lost if the
        // game ends first.
        preferenceManager.SaveValue(StoredKey, permanentCounter);
        currentCounter.Clear();
    }

    // The bracket at the end is a slip, but the reports are read by this name.
    private static string KeyOf(TrackingId id) => id == TrackingId.PoliceVehicleDestroyed ? "PoliceVehicleDestroyed)" : id.ToString();

    /// <summary>
    /// A new TrackingId must be listed here to reach a named report.
    /// </summary>
    private static TrackingType TypeOf(TrackingId id) => id switch
    {
        TrackingId.PlayerDied or TrackingId.NPCKilled or TrackingId.NPCKilledInVehicle
            or TrackingId.PoliceNPCKilled or TrackingId.CivilianNPCKilled or TrackingId.ArmyNPCKilled or TrackingId.GangsterNPCKilled
            or TrackingId.VehicleDestroyed or TrackingId.PoliceVehicleDestroyed => TrackingType.KillDestroy,
        TrackingId.MoneyEarned or TrackingId.MoneySpent or TrackingId.GemsEarned or TrackingId.GemsSpent or TrackingId.LvlEarned
            or TrackingId.SpSpent or TrackingId.HealUsed or TrackingId.ArmorUsed or TrackingId.RepairKitUsed => TrackingType.ItemSpend,
        TrackingId.FreeGemsMoney or TrackingId.AdsBribe or TrackingId.AdsDontDie or TrackingId.AdsDoubleReward => TrackingType.Ads,
        _ => TrackingType.None,
    };
}

public static class TrackingHelper
{
    private static readonly Dictionary<VehiclePrototype, TrackingId> vehicleGotTrackingIds = new()
    {
        [VehiclePrototype.Car] = TrackingId.GotCar,
        [VehiclePrototype.Moto] = TrackingId.GotMoto,
        [VehiclePrototype.Bicycle] = TrackingId.GotBicycle,
        [VehiclePrototype.Heli] = TrackingId.GotHeli,
        [VehiclePrototype.Tank] = TrackingId.GotTank,
        [VehiclePrototype.Aircraft] = TrackingId.GotAir,
    };

    /// <summary>
    /// A prototype without an entry in the map is passed over silently.
    /// </summary>
    public static void TrackGotVehicle(IGameplayTrackingManager gameplayTrackingManager, VehiclePrototype vehiclePrototype)
    {
        if (vehicleGotTrackingIds.TryGetValue(vehiclePrototype, out var id)) gameplayTrackingManager.TrackEvent(id, 1);
    }
}
