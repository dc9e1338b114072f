namespace Ostrel.Zelkor.Mission;

/// <summary>Shows props with their sectors, one a step so that no step is long, and hides them at once.</summary>
internal sealed class PropSectors
{
    private const int MaxActivatedPdoInFrameCount = 1;

    private readonly Dictionary<int, List<PseudoDynamicObject>> objectsBySectors = [];
    private readonly Queue<PseudoDynamicObject> pdoToActivateQuery = new(256);

    public bool IsSettled => pdoToActivateQuery.Count == 0;

    public void Add(PseudoDynamicObject pdo, int sector)
    {
        if (!objectsBySectors.TryGetValue(sector, out var objects)) objectsBySectors[sector] = objects = [];
        objects.Add(pdo);
    }

    /// <summary>Props that have given way are left alone.</summary>
    public void SetActiveStatus(IReadOnlyList<int> sectors, bool status)
    {
        for (var i = 0; i < sectors.Count; i++)
        {
            if (!objectsBySectors.TryGetValue(sectors[i], out var objects)) continue;
            foreach (var pdo in objects)
            {
                if (pdo.IsAlreadyDynamic) continue;
                if (status)
                {
                    pdo.WishedActive = true;
                    pdoToActivateQuery.Enqueue(pdo);
                }
                else
                {
                    pdo.TogglePDO(false);
                }
            }
        }
    }

    /// <summary>Shows the next. Those that have changed their mind meanwhile do not count.</summary>
    public void ChangePdoStatus()
    {
        for (var changed = 0; changed < MaxActivatedPdoInFrameCount && pdoToActivateQuery.TryDequeue(out var pdo);)
            if (pdo.ApplyWishedActive()) changed++;
    }
}
