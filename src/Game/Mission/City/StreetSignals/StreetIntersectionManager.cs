/*
 * Switches the crossings in active sectors to their next line at a fixed interval, and has them
 * check their posts when asked or when sectors become active. Prepare sorts a loaded location's
 * crossings by sector number. OnFrame and ChangeTrafficLightPdoState then both go through Active,
 * which picks the lists of the sectors active at that moment.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>The clock of all traffic lights. Lights far from the player do not change.</summary>
[PostResolveDependency]
public sealed class StreetIntersectionManager : Behaviour, IStreetIntersectionManager, IPostResolved
{
    internal float changeLineInterval = 35;

    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private ISectorManager sectorManager = null!;

    private readonly List<int> fillListForSectors = [];
    private readonly List<StreetIntersection> active = [];
    private readonly Dictionary<int, List<StreetIntersection>> objectsBySectors = [];
    private bool objectsLoaded;
    private float nexTime = float.MinValue;

    public void PostResolved()
    {
        loadSceneManager.AddListener<LoadSceneEvent>(Prepare, EventContextType.Scene);
        // A post that fell stands again when the player comes back.
        sectorManager.AddListener<SectorActivateEvent>(_ => ChangeTrafficLightPdoState(), EventContextType.Scene);
    }

    /// <summary>
    /// SectorManager swaps in the new sectors before it raises SectorActivateEvent, so Active
    /// already includes them when that event leads here.
    /// </summary>
    public void ChangeTrafficLightPdoState()
    {
        foreach (var intersection in Active()) intersection.ChangeTrafficLightPdoState();
    }

    protected override void OnCheck() => Require(changeLineInterval > 0);

    protected override void OnFrame()
    {
        if (!objectsLoaded || Time.Now <= nexTime) return;
        nexTime = Time.Now + changeLineInterval;
        foreach (var intersection in Active()) intersection.ChangeLine();
    }

    private void Prepare(SceneEventParametrs loaded)
    {
        // Other kinds of scene leave the present crossings as they are.
        if (loaded is not { SceneContainer.SceneType: SceneType.Location, Scene: { } scene }) return;
        var container = scene.FindOnRoots<StreetIntersectionContainer>();
        objectsLoaded = container is not null;
        objectsBySectors.Clear();
        if (container is null) return;
        foreach (var intersection in container.Intersections)
        {
            var sector = sectorManager.GetSector(intersection.Transform.Position);
            if (!objectsBySectors.TryGetValue(sector, out var list)) objectsBySectors[sector] = list = [];
            list.Add(intersection);
            intersection.ChangeLine();
        }
        nexTime = Time.Now + changeLineInterval;
    }

    /// <summary>
    /// Refills and returns one shared list, so a result holds only until the next call.
    /// </summary>
    private List<StreetIntersection> Active()
    {
        active.Clear();
        sectorManager.GetActiveSectors(fillListForSectors);
        foreach (var sector in fillListForSectors)
            if (objectsBySectors.TryGetValue(sector, out var list)) active.AddRange(list);
        return active;
    }
}
