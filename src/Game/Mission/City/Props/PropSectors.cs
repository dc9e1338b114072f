namespace Ostrel.Zelkor.Mission;

/// <summary>Shows the props of active sectors and hides all others. It changes only a few in each step, so that no step takes long.</summary>
internal sealed class PropSectors(ISectorManager sectorManager)
{
    private const int MaxActivatedPdoInFrameCount = 1, MaxInHaste = 3, MaxHidden = 5;

    /// <summary>When more props than this wait to be shown, the player drives fast.</summary>
    private const int LongQuery = 40;

    /// <summary>
    /// Metres. Props nearer than this are shown at once. Otherwise the player would see them appear after a sharp turn or a jump through
    /// the city.
    /// </summary>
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
                if (pdo.IsAlreadyDynamic) continue; // has given way, and stays as it lies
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
                    // Some have never been shown, because their turn had not come.
                    if (pdo.Object.IsActive) pdoToHide.Enqueue(pdo);
                }
    }

    /// <summary>Shows the next prop that still has to be shown.</summary>
    public void ChangePdoStatus()
    {
        var most = nearQuery.Count + pdoToActivateQuery.Count > LongQuery ? MaxInHaste : MaxActivatedPdoInFrameCount;
        for (var changed = 0; changed < most && (nearQuery.TryDequeue(out var pdo) || pdoToActivateQuery.TryDequeue(out pdo));)
            if (pdo.ApplyWishedActive()) changed++;
        for (var hidden = 0; hidden < MaxHidden && pdoToHide.TryDequeue(out var pdo); hidden++)
            // The prop may be wanted again, or may just have been knocked over.
            if (!pdo.WishedActive && !pdo.IsAlreadyDynamic) pdo.ApplyWishedActive();
    }
}
