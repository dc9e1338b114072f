/*
 * Collects actions from any thread in two queues under one lock and runs them in OnFrame, those of
 * the scene first. Unloading a scene empties its queue, while the global queue is kept.
 */
namespace Ostrel.Zelkor.Global;

public sealed class MainThreadExecutor : Behaviour, IMainThreadExecutor, IPostResolved
{
    private const int RunsPerFrame = 5;

    private readonly Queue<Action?> globalRunnables = new();
    private readonly Queue<Action?> sceneRunnables = new();
    private readonly Lock gate = new();

    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private ICloudServicesManager firebaseManager = null!;

    private bool isResolved;

    public void Run(Action? runnable)
    {
        lock (gate) sceneRunnables.Enqueue(runnable);
    }

    public void RunGlobal(Action? runnable)
    {
        lock (gate) globalRunnables.Enqueue(runnable);
    }

    public void PostResolved()
    {
        loadSceneManager.AddListener<UnloadSceneEvent>(OnSceneUnload, EventContextType.Global);
        isResolved = true;
    }

    protected override void OnFrame()
    {
        // Actions may be queued earlier than this, but they wait until PostResolved has run.
        if (!isResolved) return;
        // Only real actions count towards the limit, and null entries are thrown away. With 7
        // scene and 2 global actions, one frame runs 5 and the next runs the other 4.
        for (var runs = 0; runs < RunsPerFrame;)
        {
            if (!TryTake(out var runnable)) return;
            if (runnable is null) continue;
            runs++;
            // An action that throws is logged, and the ones after it still run.
            try { runnable(); }
            catch (Exception problem) { firebaseManager.CrashLogException(problem); }
        }
    }

    private bool TryTake(out Action? runnable)
    {
        // Not held while an action runs, so that actions may queue more.
        lock (gate) return sceneRunnables.TryDequeue(out runnable) || globalRunnables.TryDequeue(out runnable);
    }

    private void OnSceneUnload(SceneEventParametrs eventParametrs)
    {
        lock (gate) sceneRunnables.Clear();
    }
}
