namespace Ostrel.Zelkor.Mission;

/// <summary>Tells when the player enters and leaves an area. Where areas overlap, only the oldest one counts.</summary>
public interface IPlayerInAreaTracker : IBean, IEventController<TrackEvent, TrackData>
{
    /// <summary>Returns the id of the area, which events name.</summary>
    int AddInteraction(ITopology area);

    /// <summary>If the player is in the area, the event for leaving it still comes.</summary>
    void RemoveInteraction(int id);
}

public abstract class TrackEvent : BaseEvent;

public class PlayerEnterInArea : TrackEvent;

public class PlayerExitOutArea : TrackEvent;

public readonly record struct TrackData(int AreaId);
