/*
 * Works once, on the first location to load. Street detail is grouped by sector and look, global
 * things by look alone, and AddVolume gives each group a BatchView in the scene. Alike filters
 * both lists first, and config supplies the sector numbers and centres.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Joins things that look alike after a location has loaded, so that they are drawn at once. The things of each sector are joined, and
/// those that are visible at any distance.
/// </summary>
[PostResolveDependency(typeof(ILoadSceneManager))]
public sealed class SemiStaticBatchingManager : Behaviour, IPostResolved, IBean
{
    internal SectorManagerConfig config = null!;

    [Inject] private ILoadSceneManager loadSceneManager = null!;

    public void PostResolved() => loadSceneManager.AddListener<LoadSceneEvent>(OnSceneLoaded, EventContextType.Scene);

    protected override void OnCheck() => Require(config is not null);

    private void OnSceneLoaded(SceneEventParametrs loaded)
    {
        if (loaded is not { SceneContainer.SceneType: SceneType.Location, Scene: { } scene }) return;
        // Removed before the helper is looked for, so a location without one also ends the
        // waiting.
        loadSceneManager.RemoveListener<LoadSceneEvent>(OnSceneLoaded, EventContextType.Scene);
        if (scene.FindOnRoots<SemiStaticBatchingHelper>() is not { } helper) return;
        // Of three lamps with one look, two in sector 4 and one in sector 5, the first two become
        // Volume_4 and the third stays as it is.
        foreach (var group in Alike(helper.SectorStaticObjects).GroupBy(one => (Sector: SectorOf(one.View), one.Look)))
            AddVolume(scene, $"Volume_{group.Key.Sector}", config.GetSectorCenter(group.Key.Sector), [.. group.Select(one => one.View)]);
        foreach (var group in Alike(helper.StaticGlobal).GroupBy(one => one.Look))
            AddVolume(scene, "GlobalStaticVolume", Vector3.Zero, [.. group.Select(one => one.View)]);
    }

    /// <summary>
    /// Drops dead objects, those without a MeshView and those whose view has no look to compare.
    /// </summary>
    private static IEnumerable<(MeshView View, object Look)> Alike(SceneObject[] objects) =>
        from obj in objects
        where obj.IsAlive
        let view = obj.Get<MeshView>()
        where view is not null
        let look = BatchView.LookOf(view)
        where look is not null
        select (view, look);

    private static void AddVolume(Scene scene, string name, Vector3 center, MeshView[] views)
    {
        // A single view gains nothing from joining, so no volume is made for it.
        if (views.Length > 1) scene.Add(name, o => o.At(center).Add(new BatchView(views)));
    }

    private int SectorOf(MeshView view) => config.GetSector(view.Transform.Position, out _, out _, out _);
}
