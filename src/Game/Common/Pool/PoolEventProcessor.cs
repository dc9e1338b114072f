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
        while (events.Count > 0)
        {
            var poolEvent = events[^1];
            events.RemoveAt(events.Count - 1);
            try { poolEvent(obj); }
            catch (Exception problem) { World.Current.Report(problem, obj); }
        }
    }
}
