namespace Ostrel.Zelkor.Common;

/// <summary>The callbacks that wait for an object's return. Each runs once, the newest first.</summary>
internal sealed class PoolEventProcessor
{
    private readonly Dictionary<SceneObject, List<Action<SceneObject>>> beforeReturnToPoolEvent = [];

    public void Add(SceneObject obj, Action<SceneObject> poolEvent)
    {
        if (!beforeReturnToPoolEvent.TryGetValue(obj, out var events)) beforeReturnToPoolEvent[obj] = events = [];
        if (!events.Contains(poolEvent)) events.Add(poolEvent);
    }

    public void Invoke(SceneObject obj)
    {
        if (!beforeReturnToPoolEvent.TryGetValue(obj, out var events)) return;
        // Callbacks that are added meanwhile do not run, and one of them may return the object itself.
        for (var i = events.Count - 1; i >= 0 && i < events.Count; i--)
        {
            var poolEvent = events[i];
            events.RemoveAt(i);
            try { poolEvent(obj); }
            catch (Exception problem) { World.Current.Report(problem, obj); }
        }
        events.Clear();
    }
}
