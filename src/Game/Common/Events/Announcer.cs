namespace Ostrel.Zelkor.Common;

/// <summary>Tells others what happens, in the events of one family. They may listen before it is set up itself.</summary>
/// <param name="forgets">Whether the scene listeners go whenever a scene unloads. An announcer that lives in a scene goes with it anyway.</param>
public abstract class Announcer<TEvent, TFact>(bool forgets = true) : Behaviour, IEventController<TEvent, TFact>, ISubBean where TEvent : BaseEvent where TFact : struct
{
    [Inject] private ILoadSceneManager loadSceneManager = null!;

    protected EventController<TEvent, TFact> Events => field ??= new(loadSceneManager, forgets);

    public void AddListener<TA>(Action<TFact> action, EventContextType eventContextType) where TA : TEvent => Events.AddListener<TA>(action, eventContextType);
    public void RemoveListener<TR>(Action<TFact> action, EventContextType eventContextType) where TR : TEvent => Events.RemoveListener<TR>(action, eventContextType);
}
