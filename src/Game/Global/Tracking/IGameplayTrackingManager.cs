namespace Ostrel.Zelkor.Global;

/// <summary>Measures how the player plays: his time in each way of moving, and counts of what happens.</summary>
public interface IGameplayTrackingManager : IPostResolved
{
    /// <summary>Call it in every physics step.</summary>
    void ActiveActor(IPlayerActor? actor);

    /// <summary>Call it every frame.</summary>
    void PlayerPosition(Vector3 position);
    void TrackEvent(TrackingId id, int eventCount);
}

/// <summary>Sends analytics events stamped with the player's total play time.</summary>
public interface ITimedAnalyticManager : IBean
{
    void SendEvent(AnalyticsEventType analyticsEventType);
    void SendEvent(AnalyticsEventType analyticsEventType, string eventValue);
    void SendEvent(AnalyticsEventType analyticsEventType, string eventValue, IReadOnlyList<KeyValuePair<string, object>> parameters);
}
