namespace Ostrel.Zelkor.Mission;

/// <summary>Marks the places where something can be begun, and offers it to the player when he stands there.</summary>
public interface IPlayerActivityManager : IBean, IEventController<PlayerActivityActivate, PlayerActivityData>
{
    /// <exception cref="ArgumentException">The object is there already.</exception>
    void AddObject(IActivityObject activityObject);

    /// <summary>Ignores an unknown object.</summary>
    void RemoveObject(IActivityObject activityObject);
}

/// <summary>The player wants to begin an activity.</summary>
public class PlayerActivityActivate : BaseEvent;

public readonly record struct PlayerActivityData(IActivityObject ActivityObject);
