namespace Ostrel.Zelkor.Global;

[PostResolveDependency(typeof(IDatabaseManager), typeof(ISlotsManager), typeof(ILoadSceneManager))]
public sealed class StatsManager : Behaviour, IStatsManager, IPostResolved
{
    private readonly Dictionary<string, float> statSumArg = [];
    private readonly Dictionary<string, float> resultStatValue = [];
    private readonly List<IInfo> allEquippedItems = [];
    private List<StatTypeInfo> statTypes = [];
    private EventController<StatsRecalculateEvent, StatsRecalculateEventParametrs> eventController = null!;

    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;

    public void PostResolved()
    {
        eventController = new(loadSceneManager, autoUnloadSceneEvents: true);
        statTypes = databaseManager.GetAllInfoByType<StatTypeInfo>();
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

    public void AddListener<TA>(Action<StatsRecalculateEventParametrs> action, EventContextType eventContextType) where TA : StatsRecalculateEvent =>
        eventController.AddListener<TA>(action, eventContextType);

    public void RemoveListener<TR>(Action<StatsRecalculateEventParametrs> action, EventContextType eventContextType) where TR : StatsRecalculateEvent =>
        eventController.RemoveListener<TR>(action, eventContextType);

    private static float Find(Dictionary<string, float> values, string statType) =>
        values.TryGetValue(statType, out var value) ? value : throw new ArgumentException("No such StatType: " + statType);

    private void Recalculate(SlotsEquipmentEventParametrs change)
    {
        allEquippedItems.Clear();
        slotsManager.GetAllEquippedItems(allEquippedItems);
        if (statTypes.Count == 0) return;

        foreach (var stat in statTypes) statSumArg[stat.StatName] = stat.GetMinArg();
        foreach (var item in allEquippedItems)
        {
            if (item is ClothesInfo clothes)
                foreach (var (stat, modifier) in clothes.StatsUpgrade) Raise(stat, modifier);
            if (item is StatSkillInfo skill) Raise(skill.StatTypeName, skill.IncreaseArg);
        }
        foreach (var stat in statTypes) resultStatValue[stat.StatName] = stat.ValueCurve[statSumArg[stat.StatName]];
        eventController.RaiseEvent<StatsRecalculateEvent>(default);
    }

    private void Raise(string stat, float by)
    {
        if (statSumArg.TryGetValue(stat, out var argument)) statSumArg[stat] = argument + by;
    }
}
