namespace Ostrel.Zelkor.Mission;

/// <summary>Shows the props of active sectors and hides all others. It shows only a few in each step, so that no step takes long.</summary>
internal sealed class PropSectors(ISectorManager sectorManager)
{
    /// <summary>With fewer, whoever drives fast or has just arrived would go through things that he sees.</summary>
    private const int MaxActivatedPdoInFrameCount = 5;

    private readonly Dictionary<int, List<PseudoDynamicObject>> objectsBySectors = [];
    private readonly Queue<PseudoDynamicObject> pdoToActivateQuery = new(256);

    public bool IsSettled => pdoToActivateQuery.Count == 0;

    public void Add(PseudoDynamicObject pdo)
    {
        var sector = sectorManager.GetSector(pdo.Transform.Position);
        if (!objectsBySectors.TryGetValue(sector, out var objects)) objectsBySectors[sector] = objects = [];
        objects.Add(pdo);
    }

    /// <summary>Props that have given way stay as they lie, here and when their sector falls asleep.</summary>
    public void SetActiveStatus(IReadOnlyList<int> sectors, bool status)
    {
        for (var i = 0; i < sectors.Count; i++)
            if (objectsBySectors.TryGetValue(sectors[i], out var objects))
                foreach (var pdo in objects)
                {
                    if (pdo.IsAlreadyDynamic) continue;
                    pdo.WishedActive = status;
                    if (status) pdoToActivateQuery.Enqueue(pdo);
                    else pdo.ApplyWishedActive();
                }
    }

    /// <summary>Shows the next props that still have to be shown.</summary>
    public void ChangePdoStatus()
    {
        for (var changed = 0; changed < MaxActivatedPdoInFrameCount && pdoToActivateQuery.TryDequeue(out var pdo);)
            if (pdo.ApplyWishedActive()) changed++;
    }
}
