namespace Ostrel.Zelkor.Common;

/// <summary>
/// The listeners of one event family, held and raised by its owner. The newest is called first, scene listeners before
/// global ones, and components that were destroyed no more. Listeners may change the lists while they are called.
/// </summary>
public sealed class EventController<T, TS> : IEventController<T, TS> where T : BaseEvent where TS : struct
{
    private readonly ILoadSceneManager? loadSceneManager;
    private readonly Dictionary<Type, List<Action<TS>>?[]> allEventsDictionary = [];

    /// <summary>How many events are being told right now, one within the other.</summary>
    private int raising;

    public EventController(ILoadSceneManager? loadSceneManager = null, bool autoUnloadSceneEvents = false)
    {
        this.loadSceneManager = loadSceneManager;
        if (autoUnloadSceneEvents) SubscribeOnSceneUnload();
    }

    /// <summary>From now on every unloaded scene takes the scene listeners with it.</summary>
    public void SubscribeOnSceneUnload() => _ = new Clearing(this, loadSceneManager!);

    public void AddListener<TA>(Action<TS> action, EventContextType eventContextType) where TA : T
    {
        var list = GetEventList(typeof(TA), eventContextType);
        // Global listeners may have been destroyed without saying so. While the list is walked, its order must not change.
        if (raising == 0) list.RemoveAll(IsGone);
        if (!list.Contains(action)) list.Add(action);
    }

    public void RemoveListener<TR>(Action<TS> action, EventContextType eventContextType) where TR : T =>
        GetEventList(typeof(TR), eventContextType).Remove(action);

    public void RaiseEvent<TR>(TS eventParametrs) where TR : T
    {
        if (!allEventsDictionary.TryGetValue(typeof(TR), out var lists)) return;
        raising++;
        try
        {
            foreach (ref var list in lists.AsSpan())
                if (list is not null) Tell(list, eventParametrs);
        }
        finally
        {
            raising--;
        }
    }

    internal List<Action<TS>> GetEventList(Type eventType, EventContextType eventContextType)
    {
        if (!allEventsDictionary.TryGetValue(eventType, out var lists)) allEventsDictionary[eventType] = lists = new List<Action<TS>>?[2];
        return lists[(int)eventContextType] ??= [];
    }

    internal void OnSceneUnload()
    {
        foreach (var lists in allEventsDictionary.Values) lists[(int)EventContextType.Scene]?.Clear();
    }

    private static void Tell(List<Action<TS>> listeners, in TS eventParametrs)
    {
        for (var index = listeners.Count - 1; index >= 0 && listeners.Count > 0; index--)
        {
            index = Math.Min(index, listeners.Count - 1);
            if (!IsGone(listeners[index])) listeners[index]?.Invoke(eventParametrs);
        }
    }

    private static bool IsGone(Action<TS>? listener) => listener?.Target is Component component && !component.IsAlive;

    /// <summary>The scene manager outlives most owners of events, so it must not keep them.</summary>
    private sealed class Clearing
    {
        private readonly WeakReference<EventController<T, TS>> events;
        private readonly ILoadSceneManager loadSceneManager;

        public Clearing(EventController<T, TS> events, ILoadSceneManager loadSceneManager)
        {
            (this.events, this.loadSceneManager) = (new(events), loadSceneManager);
            loadSceneManager.AddListener<UnloadSceneEvent>(OnSceneUnload, EventContextType.Global);
        }

        private void OnSceneUnload(SceneEventParametrs eventParametrs)
        {
            if (events.TryGetTarget(out var living)) living.OnSceneUnload();
            else loadSceneManager.RemoveListener<UnloadSceneEvent>(OnSceneUnload, EventContextType.Global);
        }
    }
}
