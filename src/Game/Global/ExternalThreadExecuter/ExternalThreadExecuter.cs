/*
 * Runs queued tasks one at a time, those of the global queue first. Run adds a task and wakes the
 * worker thread that PostResolved started, and Work goes on until Take returns null after
 * OnDestroy. With the Deterministic option there is no thread, and each Run schedules one
 * WorkInTurn instead. The lock on tasks guards the queues and isStopped, but a task runs outside
 * it, so Run and a scene unload need not wait for a long one.
 */
namespace Ostrel.Zelkor.Global;

[PostResolveDependency(typeof(IMainThreadExecutor), typeof(ILoadSceneManager))]
public sealed class ExternalThreadExecuter : Behaviour, IExternalThreadExecuter, IPostResolved, ExecuteInfo
{
    private readonly Dictionary<EventContextType, Queue<Action<ExecuteInfo>>> tasks = new()
    {
        [EventContextType.Global] = new(),
        [EventContextType.Scene] = new(),
    };

    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private ICloudServicesManager firebaseManager = null!;

    /// <summary>
    /// Volatile because a running task reads it without the lock.
    /// </summary>
    private volatile bool sceneChanged;
    private bool isStopped;

    public void Run(Action<ExecuteInfo>? runnable, EventContextType contextType)
    {
        if (runnable is null) return;
        lock (tasks)
        {
            tasks[contextType].Enqueue(runnable);
            Monitor.PulseAll(tasks);
        }
        // A run that must be repeatable does this work at the end of each frame, not on another thread.
        if (World.Options.Deterministic) World.Background.Run(WorkInTurn);
    }

    public void StopAll()
    {
        lock (tasks)
            foreach (var queue in tasks.Values) queue.Clear();
    }

    public void PostResolved()
    {
        loadSceneManager.AddListener<UnloadSceneEvent>(OnSceneUnload, EventContextType.Global);
        if (World.Options.Deterministic) return;
        new Thread(Work) { IsBackground = true, Name = "External tasks" }.Start();
    }

    public bool IsSceneChanged() => sceneChanged;

    protected override void OnDestroy()
    {
        StopAll();
        lock (tasks)
        {
            // Set and pulsed under the lock, so a waiting worker wakes, sees it and ends. A task
            // that already runs is not interrupted.
            isStopped = true;
            Monitor.PulseAll(tasks);
        }
    }

    private void Work()
    {
        while (Take(waits: true) is { } task) Do(task);
    }

    private void WorkInTurn()
    {
        if (Take(waits: false) is { } task) Do(task);
    }

    private void Do(Action<ExecuteInfo> task)
    {
        // An exception that left the worker thread would end the process.
        try { task(this); }
        catch (Exception problem) { firebaseManager.CrashLogException(problem); }
    }

    /// <summary>The next task; null when the game is over.</summary>
    private Action<ExecuteInfo>? Take(bool waits)
    {
        lock (tasks)
        {
            while (!isStopped)
            {
                if (tasks[EventContextType.Global].TryDequeue(out var task) || tasks[EventContextType.Scene].TryDequeue(out task))
                {
                    // Reset under the lock that OnSceneUnload takes too, so the task learns of
                    // unloads after this moment and not of earlier ones.
                    sceneChanged = false;
                    return task;
                }
                if (!waits) return null;
                Monitor.Wait(tasks);
            }
            return null;
        }
    }

    private void OnSceneUnload(SceneEventParametrs eventParametrs)
    {
        lock (tasks)
        {
            tasks[EventContextType.Scene].Clear();
            sceneChanged = true;
        }
    }
}
