/*
 * Turns the equipment into stat values. Each change of equipment starts the sums again at the
 * least argument of each stat, adds what clothes and skills give, and reads the values off the
 * stats' curves. Both dictionaries are filled before StatsRecalculateEvent goes out, so listeners
 * read finished values.
 */
namespace Ostrel.Zelkor.Global;

[PostResolveDependency(typeof(IDatabaseManager), typeof(ISlotsManager), typeof(ILoadSceneManager))]
public sealed class StatsManager : Announcer<StatsRecalculateEvent, StatsRecalculateEventParametrs>, IStatsManager, IPostResolved
{
    private readonly Dictionary<string, float> statSumArg = [];
    private readonly Dictionary<string, float> resultStatValue = [];
    private readonly List<IInfo> allEquippedItems = [];
    private List<StatTypeInfo> statTypes = [];

    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private ISlotsManager slotsManager = null!;

    public void PostResolved()
    {
        statTypes = databaseManager.GetAllInfoByType<StatTypeInfo>();
        // Runs once before the listener is added, so the getters have values even if the equipment
        // does not change.
        Recalculate(default);
        slotsManager.AddListener<SlotsEquipmentEvent>(Recalculate, EventContextType.Global);
    }

    public float GetStatValue(string statType) => Find(resultStatValue, statType);
    public float GetStatModifiers(string statType) => Find(statSumArg, statType);

    public float GetStatMaxValue(string statType)
    {
        foreach (var stat in statTypes)
            if (stat.StatName == statType) return stat.GetMaxValue();
        return 0;
    }

    private static float Find(Dictionary<string, float> values, string statType) =>
        values.TryGetValue(statType, out var value) ? value : throw new ArgumentException("No such StatType: " + statType);

    private void Recalculate(SlotsEquipmentEventParametrs change)
    {
        allEquippedItems.Clear();
        slotsManager.GetAllEquippedItems(allEquippedItems);
        // Without stat records there is nothing to work out, and no event is raised.
        if (statTypes.Count == 0) return;

        // The sums start anew in each run; otherwise an item that stays on would be added again at
        // every change.
        foreach (var stat in statTypes) statSumArg[stat.StatName] = stat.GetMinArg();
        foreach (var item in allEquippedItems)
        {
            if (item is ClothesInfo clothes)
                foreach (var (stat, modifier) in clothes.StatsUpgrade) Raise(stat, modifier);
            if (item is StatSkillInfo skill) Raise(skill.StatTypeName, skill.IncreaseArg);
        }
        foreach (var stat in statTypes) resultStatValue[stat.StatName] = stat.ValueCurve[statSumArg[stat.StatName]];
        Events.RaiseEvent<StatsRecalculateEvent>(default);
    }

    private void Raise(string stat, float by)
    {
        // A modifier for a stat without a record has no sum to go to and is dropped.
        if (statSumArg.TryGetValue(stat, out var argument)) statSumArg[stat] = argument + by;
    }
}
