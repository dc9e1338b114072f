namespace Ostrel.Zelkor.Common;

/// <summary>The root of every event class. Event classes only name events; what an event carries travels in its family's record.</summary>
public abstract class BaseEvent;

/// <summary>How long a listener stays.</summary>
public enum EventContextType
{
    /// <summary>Until any scene unloads.</summary>
    Scene = 0,

    /// <summary>Until it is removed.</summary>
    Global = 1,
}

/// <summary>Where others register for the events of one family. Only the owner raises them.</summary>
public interface IEventController<T, TS> where T : BaseEvent where TS : struct
{
    /// <summary>Hears exactly this event class. Use a method, not a lambda, if the listener is removed later.</summary>
    void AddListener<TA>(Action<TS> action, EventContextType eventContextType) where TA : T;

    void RemoveListener<TR>(Action<TS> action, EventContextType eventContextType) where TR : T;
}
