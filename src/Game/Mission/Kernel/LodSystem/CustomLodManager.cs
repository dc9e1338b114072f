/*
 * Rebuilds its watches on every location load and every quality change. SetupLods drops the old
 * watches, switches all entities off and hangs one SphereWatch on the near camera and, if the
 * quality settings allow it, another on the far one. A watch reports an index, which is used as
 * the entity's place in the helper's array, so spheres and entities must keep the same order. The
 * callbacks set NearActive or FarActive and then call UpdateLodState to apply it.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Shows and hides the versions of large things as the two cameras begin and cease to see them.</summary>
[PostResolveDependency(typeof(ILoadSceneManager), typeof(IQualityManager))]
public sealed class CustomLodManager : Behaviour, IPostResolved
{
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IQualityManager qualityManager = null!;

    private CustomLodHelper? lodHelper;
    private SphereWatch? nearGroup, farGroup;

    public void PostResolved()
    {
        loadSceneManager.AddListener<LoadSceneEvent>(OnSceneLoaded, EventContextType.Scene);
        qualityManager.AddListener<QualityChangeEvent>(_ => SetupLods(), EventContextType.Scene);
    }

    protected override void OnDestroy() => Release();

    private void OnSceneLoaded(SceneEventParametrs loaded)
    {
        if (loaded.SceneContainer?.SceneType != SceneType.Location) return;
        // Replaced even when nothing is found; SetupLods then removes the old watches and stops.
        lodHelper = World.Scenes.Find<CustomLodHelper>();
        SetupLods();
    }

    /// <summary>Everything is off until the cameras report.</summary>
    private void SetupLods()
    {
        Release();
        // Fails for no helper, a dead one or an empty array, so a quality change before the first
        // location does nothing.
        if (lodHelper is not { IsAlive: true, Entities: { Length: > 0 } entities }) return;
        var spheres = new (Vector3, float)[entities.Length];
        for (var i = 0; i < entities.Length; i++)
        {
            var entity = entities[i];
            // Positions are read once here, so an entity that moves later keeps its old sphere
            // until the next setup.
            spheres[i] = (entity.Position, entity.Radius);
            (entity.InstancingAvailable, entity.NearActive, entity.FarActive) = (qualityManager.InstancingGPUSupport(), false, false);
            entity.UpdateLodState();
        }
        nearGroup = Watch(cameraManager.CurrentNearCamera(), (i, isSeen) =>
        {
            entities[i].NearActive = isSeen;
            entities[i].UpdateLodState();
        });
        if (qualityManager.IsFarCustomLodEnabled())
            farGroup = Watch(cameraManager.CurrentFarCamera(), (i, isSeen) =>
            {
                entities[i].FarActive = isSeen;
                entities[i].UpdateLodState();
            });

        SphereWatch? Watch(CameraView? camera, Action<int, bool> change)
        {
            // Without a living camera there is no watch, and the flag it would drive stays false.
            if (!camera.IsAlive) return null;
            var watch = new SphereWatch(spheres);
            watch.Changed += change;
            return camera!.Object.Add(watch);
        }
    }

    private void Release()
    {
        // A watch may already be gone, for instance with its camera, so only living ones are
        // removed, but both fields are cleared.
        if (nearGroup.IsAlive) nearGroup!.Remove();
        if (farGroup.IsAlive) farGroup!.Remove();
        (nearGroup, farGroup) = (null, null);
    }
}
