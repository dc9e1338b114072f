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

    private Thread? externalThread;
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
    }

    public void StopAll()
    {
        lock (tasks)
            foreach (var queue in tasks.Values) queue.Clear();
    }

    public void PostResolved()
    {
        loadSceneManager.AddListener<UnloadSceneEvent>(OnSceneUnload, EventContextType.Global);
        externalThread = new Thread(Work) { IsBackground = true, Name = "External tasks" };
        externalThread.Start();
    }

    public bool IsSceneChanged() => sceneChanged;

    protected override void OnDestroy()
    {
        StopAll();
        lock (tasks)
        {
            isStopped = true;
            Monitor.PulseAll(tasks);
        }
    }

    private void Work()
    {
        while (Take() is { } task)
        {
            try { task(this); }
            catch (Exception problem) { firebaseManager.CrashLogException(problem); }
        }
    }

    /// <summary>Waits for the next task; none when the game is over.</summary>
    private Action<ExecuteInfo>? Take()
    {
        lock (tasks)
        {
            while (!isStopped)
            {
                if (tasks[EventContextType.Global].TryDequeue(out var task) || tasks[EventContextType.Scene].TryDequeue(out task))
                {
                    sceneChanged = false;
                    return task;
                }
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
