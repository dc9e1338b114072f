namespace Ostrel.Zelkor.Mission;

/// <summary>Lists the colliders of everything in a location that never moves. It stands on one of the location's topmost objects.</summary>
public sealed class StaticCollidersHelper : Component
{
    internal List<Collider> colliders = [];

    private HashSet<Collider>? hashColliders;

    public bool Has(Collider collider) => (hashColliders ??= [.. colliders]).Contains(collider);
}

public sealed class StaticColliderManager : Behaviour, IStaticColliderManager, IPostResolved
{
    [Inject] private ILoadSceneManager loadSceneManager = null!;

    private StaticCollidersHelper? staticCollidersHelper;

    public void PostResolved() => loadSceneManager.AddListener<LoadSceneEvent>(OnSceneLoaded, EventContextType.Scene);

    /// <summary>Nothing is static before a location has loaded.</summary>
    public bool ColliderIsStatic(Collider collider) => staticCollidersHelper?.Has(collider) ?? false;

    private void OnSceneLoaded(SceneEventParametrs loaded)
    {
        if (loaded is not { SceneContainer.SceneType: SceneType.Location, Scene: { } scene }) return;
        loadSceneManager.RemoveListener<LoadSceneEvent>(OnSceneLoaded, EventContextType.Scene);
        staticCollidersHelper = scene.FindOnRoots<StaticCollidersHelper>();
    }
}
