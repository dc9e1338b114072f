namespace Ostrel.Zelkor.Common;

/// <summary>Raises the events of one family. Others may add listeners before it is set up.</summary>
/// <param name="forgets">
/// Whether its scene listeners are removed whenever a scene unloads. An announcer that is part of a scene disappears with it anyway.
/// </param>
public abstract class Announcer<TEvent, TFact>(bool forgets = true) : Behaviour, IEventController<TEvent, TFact>, ISubBean
    where TEvent : BaseEvent where TFact : struct
{
    [Inject] private ILoadSceneManager loadSceneManager = null!;

    protected EventController<TEvent, TFact> Events => field ??= new(loadSceneManager, forgets);

    public void AddListener<TA>(Action<TFact> action, EventContextType eventContextType) where TA : TEvent => Events.AddListener<TA>(action, eventContextType);
    public void RemoveListener<TR>(Action<TFact> action, EventContextType eventContextType)
        where TR : TEvent => Events.RemoveListener<TR>(action, eventContextType);
}
