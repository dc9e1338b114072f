namespace Ostrel.Zelkor.Mission;

/// <summary>Decides which places of its kind are offered, and begins the activity when the player says yes.</summary>
public interface IActivityProcessor : IBean, IEventController<ActivityProcessorEvent, ActivityProcessorData>
{
    /// <summary>Shows or hides all places of this kind.</summary>
    void SetActiveProcessor(bool value);

    /// <summary>Adds the place if it is of this processor's kind.</summary>
    void Offer(IActivityObject activityObject);
}

public interface IActivityProcessor<in TObject> : IActivityProcessor where TObject : class, IActivityObject
{
    void AddObject(TObject activityObject);

    void IActivityProcessor.Offer(IActivityObject activityObject)
    {
        if (activityObject is TObject known) AddObject(known);
    }
}

public abstract class ActivityProcessorEvent : BaseEvent;

/// <summary>The player has begun the activity.</summary>
public class ActivityActivatedEvent : ActivityProcessorEvent;

public class ActivityDeactivatedEvent : ActivityProcessorEvent;

public readonly record struct ActivityProcessorData;
