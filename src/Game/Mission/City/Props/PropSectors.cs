namespace Ostrel.Zelkor.Mission;

/// <summary>Shows and hides props with their sectors, a few a step so that no step is long.</summary>
internal sealed class PropSectors(ISectorManager sectorManager)
{
    private const int MaxActivatedPdoInFrameCount = 1, MaxInHaste = 3, MaxHidden = 5;

    /// <summary>More things than this wait only during a fast drive.</summary>
    private const int LongQuery = 40;

    /// <summary>What wakes up so near has to be there at once: after a sharp turn, or a jump through the city.</summary>
    private const float Near = 90;

    private readonly Dictionary<int, List<PseudoDynamicObject>> objectsBySectors = [];
    private readonly List<(float Distance, int Sector)> nearestFirst = new(64);
    private readonly Queue<PseudoDynamicObject> pdoToActivateQuery = new(256), nearQuery = new(64), pdoToHide = new(256);

    public bool IsSettled => pdoToActivateQuery.Count + nearQuery.Count + pdoToHide.Count == 0;

    public void Add(PseudoDynamicObject pdo)
    {
        var sector = sectorManager.GetSector(pdo.Transform.Position);
        if (!objectsBySectors.TryGetValue(sector, out var objects)) objectsBySectors[sector] = objects = [];
        objects.Add(pdo);
    }

    public void Show(IReadOnlyList<int> sectors)
    {
        var target = sectorManager.TargetPosition();
        nearestFirst.Clear();
        for (var i = 0; i < sectors.Count; i++) nearestFirst.Add((Vector3.Distance(sectorManager.GetSectorCenter(sectors[i]), target), sectors[i]));
        nearestFirst.Sort();
        foreach (var (distance, sector) in nearestFirst)
        {
            if (!objectsBySectors.TryGetValue(sector, out var objects)) continue;
            var query = distance < Near ? nearQuery : pdoToActivateQuery;
            foreach (var pdo in objects)
            {
                if (pdo.IsAlreadyDynamic) continue; // has given way, and is left alone
                pdo.WishedActive = true;
                query.Enqueue(pdo);
            }
        }
    }

    public void Hide(IReadOnlyList<int> sectors)
    {
        for (var i = 0; i < sectors.Count; i++)
            if (objectsBySectors.TryGetValue(sectors[i], out var objects))
                foreach (var pdo in objects)
                {
                    if (pdo.IsAlreadyDynamic) continue;
                    pdo.WishedActive = false;
                    // Many have waited in vain.
                    if (pdo.Object.IsActive) pdoToHide.Enqueue(pdo);
                }
    }

    /// <summary>Shows the next. Those that have changed their mind meanwhile do not count.</summary>
    public void ChangePdoStatus()
    {
        var most = nearQuery.Count + pdoToActivateQuery.Count > LongQuery ? MaxInHaste : MaxActivatedPdoInFrameCount;
        for (var changed = 0; changed < most && (nearQuery.TryDequeue(out var pdo) || pdoToActivateQuery.TryDequeue(out pdo));)
            if (pdo.ApplyWishedActive()) changed++;
        for (var hidden = 0; hidden < MaxHidden && pdoToHide.TryDequeue(out var pdo); hidden++)
            // Somebody may have come back, or knocked it over at the last moment.
            if (!pdo.WishedActive && !pdo.IsAlreadyDynamic) pdo.ApplyWishedActive();
    }
}
