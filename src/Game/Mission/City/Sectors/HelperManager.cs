/*
 * Joins two streams of events: the loading of a location, which brings the objects of each sector,
 * and the changes that say which sectors are active. PostResolved subscribes to both and asks for
 * the sectors that are active by then. Sector numbers are recorded even before a location has
 * loaded, and OnSceneLoaded then builds the active objects from them. Afterwards each sector
 * change updates that same list in place.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Knows which objects of one kind stand in active sectors. The location brings them in a <see cref="SectorHelper{T}"/>.</summary>
[PostResolveDependency(typeof(ISectorManager))]
public abstract class HelperManager<T> : Behaviour, IPostResolved where T : class
{
    [Inject] private protected ISectorManager sectorManager = null!;
    [Inject] private protected ILoadSceneManager loadSceneManager = null!;

    private readonly List<T> activeObjects = [];
    private readonly List<int> activeSectors = [];
    private Dictionary<int, T[]> sectorContainers = [];
    private List<T> allObjects = [];

    /// <summary>The same list every time. Its content is kept up to date.</summary>
    public IReadOnlyList<T> ActiveObjects => activeObjects;

    public IReadOnlyList<T> AllObjects => allObjects;

    public virtual void PostResolved()
    {
        sectorManager.AddListener<SectorActivateEvent>(OnSectorsActivated, EventContextType.Scene);
        sectorManager.AddListener<SectorDeactivateEvent>(OnSectorsDeactivated, EventContextType.Scene);
        sectorManager.GetActiveSectors(activeSectors);
        loadSceneManager.AddListener<LoadSceneEvent>(OnSceneLoaded, EventContextType.Scene);
    }

    /// <summary>
    /// The sector comes from where the object is now, but the containers keep the sector that the
    /// location gave it. An object that has moved into another sector therefore gives false, even
    /// if both sectors are active.
    /// </summary>
    public bool ObjectIsActivated(T obj)
    {
        var sector = sectorManager.GetSector(((Component)(object)obj).Transform.Position);
        return activeSectors.Contains(sector) && sectorContainers.TryGetValue(sector, out var objects) && Array.IndexOf(objects, obj) >= 0;
    }

    public void GetObjectsInSector(int sector, ref List<T> objects)
    {
        objects.Clear();
        if (sectorContainers.TryGetValue(sector, out var found)) objects.AddRange(found);
    }

    public void GetObjectsInSectors(IReadOnlyList<int> sectors, ref List<T> objects)
    {
        objects.Clear();
        AddObjectsOf(sectors, objects);
    }

    /// <summary>The location's objects have just been read.</summary>
    protected virtual void UpdateSectorContainersHandler() { }

    private void OnSceneLoaded(SceneEventParametrs loaded)
    {
        if (loaded is not { SceneContainer.SceneType: SceneType.Location, Scene: { } scene }) return;
        // Only the first location counts. If it has no helper, the lists stay empty and the
        // handler below is not called.
        loadSceneManager.RemoveListener<LoadSceneEvent>(OnSceneLoaded, EventContextType.Scene);
        if (scene.FindOnRoots<SectorHelper<T>>() is not { } helper) return;
        helper.GetSectorContainer(ref sectorContainers);
        helper.GetAllObjects(ref allObjects);
        activeObjects.Clear();
        AddObjectsOf(activeSectors, activeObjects);
        UpdateSectorContainersHandler();
    }

    private void OnSectorsActivated(SectorEventParametrs change)
    {
        activeSectors.AddRange(change.ReadOnlySectors);
        AddObjectsOf(change.ReadOnlySectors, activeObjects);
    }

    private void OnSectorsDeactivated(SectorEventParametrs change)
    {
        for (var i = 0; i < change.ReadOnlySectors.Count; i++) activeSectors.Remove(change.ReadOnlySectors[i]);
        // The list does not record which sector an object came from, so it is refilled: if 4
        // leaves 3, 4 and 5, the objects of 3 and 5 are added again.
        activeObjects.Clear();
        AddObjectsOf(activeSectors, activeObjects);
    }

    private void AddObjectsOf(IReadOnlyList<int> sectors, List<T> objects)
    {
        for (var i = 0; i < sectors.Count; i++)
            if (sectorContainers.TryGetValue(sectors[i], out var found)) objects.AddRange(found);
    }
}
