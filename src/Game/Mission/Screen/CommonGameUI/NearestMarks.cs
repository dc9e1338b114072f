/*
 * Keeps pooled screen objects for target marks whose record has a prefab. Add and Remove take
 * these objects from the pool and give them back, while Show lets Choose pick the nearest marks
 * and then switches the objects on or off. Show has to run again before new distances and
 * positions are seen.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Orders marks by their distance, the nearest first.</summary>
internal sealed class TargetMarkComparer : IComparer<TargetMarkContainer>
{
    public int Compare(TargetMarkContainer? x, TargetMarkContainer? y) =>
        x is null || y is null ? 0 : x.DistanceToPlayer.CompareTo(y.DistanceToPlayer);
}

/// <summary>The typed marks on the screen. Only the nearest are shown.</summary>
internal sealed class NearestMarks(IPoolManager poolManager, IDatabaseManager databaseManager, ICommonGameView view)
{
    private readonly Dictionary<TargetMarkContainer, TargetMarkObject> targetMarkObjectsByID = [];
    private readonly List<TargetMarkContainer> markContainers = [], processingMarksList = [];

    /// <summary>Made once, because the marks are sorted in every frame.</summary>
    private readonly Comparison<TargetMarkContainer> order = new TargetMarkComparer().Compare;

    /// <summary>
    /// The list that Show refills, not a copy. A removed mark stays in it until then.
    /// </summary>
    internal IReadOnlyList<TargetMarkContainer> Shown => processingMarksList;

    public void Add(TargetMarkContainer mark)
    {
        markContainers.Add(mark);
        var record = databaseManager.GetInfo<TargetMarkInfo>(mark.MarkName);
        // Without a prefab the mark still stays in the list, so it counts in Choose and can appear
        // in Shown.
        if (record.TargetMarkObjectPrefab is null) return;
        var shown = poolManager.GetFromPool<TargetMarkObject>(record.TargetMarkObjectPrefab);
        targetMarkObjectsByID[mark] = shown;
        view.SetTargetMark(shown);
    }

    public void Remove(TargetMarkContainer mark)
    {
        if (!markContainers.Remove(mark)) return;
        if (targetMarkObjectsByID.Remove(mark, out var shown)) poolManager.ReturnToPool(shown);
    }

    /// <param name="unit">The unit of the distances, in the player's language.</param>
    public void Show(int most, string unit)
    {
        Choose(most);
        foreach (var mark in markContainers)
        {
            if (!targetMarkObjectsByID.TryGetValue(mark, out var shown)) continue;
            var isNear = processingMarksList.Contains(mark);
            shown.Object.IsActive = isNear;
            if (!isNear) continue;
            shown.Transform.Position = mark.ScreenPosition;
            shown.PointTo(mark.Turn);
            shown.SetDistanceText(mark.DistanceToPlayer, unit);
        }
    }

    private void Choose(int most)
    {
        processingMarksList.Clear();
        // Up to the limit all marks are chosen, so no sorting is needed. With five marks and a
        // limit of three, they are sorted and the first three taken.
        if (markContainers.Count > most) markContainers.Sort(order);
        for (var i = 0; i < Math.Min(most, markContainers.Count); i++) processingMarksList.Add(markContainers[i]);
    }
}
