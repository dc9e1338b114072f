/*
 * Switches street detail on and off with its sector. The first loaded location that has a helper
 * fills objectsMap, sets each object's starting state and only then subscribes to sector changes;
 * from there Toggle does the work.
 */
namespace Ostrel.Zelkor.Mission;

[PostResolveDependency(typeof(ISectorManager))]
public sealed class StashManager : Behaviour, IStashManager, IPostResolved
{
    [Inject] private ISectorManager sectorManager = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;

    /// <summary>
    /// Objects by sector number; a sector without street detail has no entry.
    /// </summary>
    private readonly Dictionary<int, List<SceneObject>> objectsMap = [];
    private bool isInited;

    public void PostResolved() => loadSceneManager.AddListener<LoadSceneEvent>(OnSceneLoaded, EventContextType.Scene);

    private void OnSceneLoaded(SceneEventParametrs loaded)
    {
        if (loaded is not { SceneContainer.SceneType: SceneType.Location, Scene: { } scene }) return;
        // A location without a helper leaves isInited false, so the next one is tried. A missing
        // PDOHelper only means that no props are left out.
        if (!isInited && scene.FindOnRoots<SemiStaticBatchingHelper>() is { } helper) StartStashing(helper, scene.FindOnRoots<PDOHelper>());
    }

    /// <summary>Props are left out: their own manager hides them.</summary>
    private void StartStashing(SemiStaticBatchingHelper helper, PDOHelper? props)
    {
        isInited = true;
        var propObjects = new HashSet<SceneObject>();
        foreach (var prop in props?.PseudoDynObjects ?? [])
            if (prop.IsAlive) propObjects.Add(prop.Object);
        var activeSectors = new List<int>();
        // The listeners are added only at the end, so sectors that are already active must be
        // asked for here.
        sectorManager.GetActiveSectors(activeSectors);
        foreach (var obj in helper.SectorStaticObjects)
        {
            if (!obj.IsAlive || propObjects.Contains(obj)) continue;
            // The sector is fixed now and not followed later. With sectors 3 and 4 active, an
            // object in 4 is shown and one in 7 stays hidden until 7 is activated.
            var sector = sectorManager.GetSector(obj.Transform.Position);
            if (!objectsMap.TryGetValue(sector, out var objects)) objectsMap[sector] = objects = [];
            objects.Add(obj);
            obj.IsActive = activeSectors.Contains(sector);
        }
        sectorManager.AddListener<SectorActivateEvent>(change => Toggle(change.ReadOnlySectors, true), EventContextType.Scene);
        sectorManager.AddListener<SectorDeactivateEvent>(change => Toggle(change.ReadOnlySectors, false), EventContextType.Scene);
    }

    private void Toggle(IReadOnlyList<int> sectors, bool status)
    {
        for (var i = 0; i < sectors.Count; i++)
        {
            if (!objectsMap.TryGetValue(sectors[i], out var objects)) continue;
            // Objects may have been destroyed since the map was filled, and they are not taken out
            // of it.
            foreach (var obj in objects)
                if (obj.IsAlive) obj.IsActive = status;
        }
    }
}
