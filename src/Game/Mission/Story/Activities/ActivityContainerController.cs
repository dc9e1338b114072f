/*
 * Listens for scenes being loaded and unloaded, and passes the places found in a location on to
 * the processors. Each place is offered to each processor, and Offer itself drops the kinds it
 * does not handle, so no sorting is needed here.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Tells the processor of each kind of activity which places a loaded location has for it.</summary>
[PostResolveDependency(typeof(ILoadSceneManager), typeof(IActivityProcessor))]
public sealed class ActivityContainerController : Behaviour, IBean, IPostResolved
{
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private IActivityProcessor[] processors = null!;

    private readonly HashSet<IActivityContainer> containers = [];

    public void PostResolved()
    {
        loadSceneManager.AddListener<LoadSceneEvent>(OnLoad, EventContextType.Scene);
        loadSceneManager.AddListener<UnloadSceneEvent>(OnUnload, EventContextType.Scene);
    }

    private void OnLoad(SceneEventParametrs loaded)
    {
        if (loaded.SceneContainer?.SceneType != SceneType.Location || loaded.Scene is not { } scene) return;
        foreach (var container in scene.FindAll<IActivityContainer<IActivityObject>>())
        {
            // Add returns false for a known container. Offering its places again would break
            // processors that store them under unique keys, as AtmProcessor does.
            if (!containers.Add(container)) continue;
            foreach (var processor in processors)
                foreach (var activityObject in container.GetObjects) processor.Offer(activityObject);
        }
    }

    private void OnUnload(SceneEventParametrs unloaded)
    {
        // Forgetting them lets containers be offered again after the next load.
        if (unloaded.SceneContainer?.SceneType == SceneType.Location) containers.Clear();
    }
}
