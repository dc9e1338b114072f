namespace Ostrel.Zelkor.Global;

/// <summary>Items that each cover one or more slots, at most one item in a slot.</summary>
internal sealed class Worn<TInfo, TSlot>(string savedKey, Func<TInfo, IReadOnlyList<TSlot>> slotsOf)
    where TInfo : class, IInfo where TSlot : struct, Enum
{
    private readonly Dictionary<TSlot, TInfo> bySlot = [];
    private HashSet<string> ids = [];

    public bool Has(string id) => ids.Contains(id);
    public TInfo? In(TSlot slot) => bySlot.GetValueOrDefault(slot);

    /// <summary>The items that would be taken off if this item were put on.</summary>
    public IEnumerable<TInfo> InTheWayOf(TInfo item) => slotsOf(item).Select(In).OfType<TInfo>().Distinct();

    /// <summary>An id without a record stays saved, in case a release brings it back.</summary>
    public void Load(IPreferenceManager preferences, IDatabaseManager database)
    {
        ids = preferences.LoadValue(savedKey, ids);
        foreach (var id in ids)
            if (database.TryGetInfo<TInfo>(id, out var item)) Cover(item);
            else World.Current.Report(new KeyNotFoundException($"\"{id}\" is equipped, but there is no such {typeof(TInfo).Name}."), savedKey);
    }

    /// <returns>The items that were taken off for the new one.</returns>
    public List<TInfo> Put(TInfo item, IPreferenceManager preferences)
    {
        var gone = InTheWayOf(item).ToList();
        foreach (var other in gone) Free(other);
        ids.Add(item.GetName());
        Cover(item);
        preferences.SaveValue(savedKey, ids);
        return gone;
    }

    public bool Take(TInfo item, IPreferenceManager preferences)
    {
        if (!Has(item.GetName())) return false;
        Free(item);
        preferences.SaveValue(savedKey, ids);
        return true;
    }

    private void Cover(TInfo item)
    {
        foreach (var slot in slotsOf(item)) bySlot[slot] = item;
    }

    private void Free(TInfo item)
    {
        ids.Remove(item.GetName());
        foreach (var slot in slotsOf(item)) bySlot.Remove(slot);
    }
}
