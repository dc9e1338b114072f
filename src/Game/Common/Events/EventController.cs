namespace Ostrel.Zelkor.Common;

/// <summary>
/// The listeners of one event family. Scene listeners are called before global ones, the newest first, and destroyed components are
/// skipped. Listeners may be added and removed during a call.
/// </summary>
public sealed class EventController<T, TS> : IEventController<T, TS> where T : BaseEvent where TS : struct
{
    private readonly ILoadSceneManager? loadSceneManager;
    private readonly Dictionary<Type, List<Action<TS>>?[]> allEventsDictionary = [];

    /// <summary>How many events are being raised now. A listener may raise another event.</summary>
    private int raising;

    public EventController(ILoadSceneManager? loadSceneManager = null, bool autoUnloadSceneEvents = false)
    {
        this.loadSceneManager = loadSceneManager;
        if (autoUnloadSceneEvents) SubscribeOnSceneUnload();
    }

    /// <summary>From now on all scene listeners are removed whenever a scene unloads.</summary>
    public void SubscribeOnSceneUnload() => _ = new Clearing(this, loadSceneManager!);

    public void AddListener<TA>(Action<TS> action, EventContextType eventContextType) where TA : T
    {
        var list = GetEventList(typeof(TA), eventContextType);
        // Removes listeners that were destroyed, but not while an event is being raised, because that needs the order of the list.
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

    /// <summary>Holds the listeners only weakly, because the scene manager outlives most owners of events.</summary>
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
