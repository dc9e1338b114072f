namespace Ostrel.Zelkor.Mission;

/// <summary>Tells when the player enters and leaves an area. He is in one at a time: the oldest wins where they overlap.</summary>
public interface IPlayerInAreaTracker : IBean, IEventController<TrackEvent, TrackData>
{
    /// <summary>Returns the id that the area is told by.</summary>
    int AddInteraction(ITopology area);

    /// <summary>If the player is in it, he is still told to leave it.</summary>
    void RemoveInteraction(int id);
}

public abstract class TrackEvent : BaseEvent;

public class PlayerEnterInArea : TrackEvent;

public class PlayerExitOutArea : TrackEvent;

public readonly record struct TrackData(int AreaId);
