/*
 * Measures play time, in total and by way of moving, and sends it to analytics together with the
 * player's position and event counters. Nothing is measured until InitTimeTracking has accepted a
 * mission; from then on OnStep counts the seconds, sends the milestones and drives one timer that
 * saves and one that sends the status. Callers feed in the actor, the position and the counts in
 * between. Reports with parameters share tempParams, so each has to start with BeginParams.
 */
namespace Ostrel.Zelkor.Global;

/// <summary>Seconds spent in one way of moving, over all runs.</summary>
[Saved]
public sealed class ActorTrack
{
    /// <summary>
    /// The same text as the key in actorTracks; it names the parameter in the status report.
    /// </summary>
    public string ActorParam = "";
    public int Time;
}

[PostResolveDependency(typeof(IPreferenceManager), typeof(IAnalyticsManager), typeof(ILoadSceneManager), typeof(IRemoteConfigManager))]
public sealed class GameplayTrackingManager : Behaviour, IGameplayTrackingManager, ITimedAnalyticManager
{
    private const float FirstCheckDelay = 20;
    private const float SlowUpdateDeltaTime = 20;
    private const int MinimumTrackingUpdateTime = 20;
    private const string TimeParamName = "time", PosXParamName = "posX", PosZParamName = "posZ";
    private const string TotalPlayTimeKey = AnalyticsKeysContainer.TotalPlayTimeKey, ActorsTracksKey = AnalyticsKeysContainer.ActorsTracksKey;

    /// <summary>The names for the reports, by the name of the actor's class.</summary>
    private static readonly Dictionary<string, string> actorParamNames = new()
    {
        ["DefaultPlayerActor"] = "DefaultTime",
        ["CarPlayerActor"] = "CarTime",
        ["RagdollPlayerActor"] = "RagdollTime",
        ["SwimmingPlayerActor"] = "SwimTime",
        ["TankPlayerActor"] = "TankTime",
        ["FreeFallPlayerActor"] = "FreeFallTime",
        ["HelicopterPlayerActor"] = "HelicopterTime",
    };

    /// <summary>
    /// Must stay sorted by rising cutoff: OnStep tests only the entry at timeEventIndex, and
    /// InitTimeTracking takes the first one still ahead.
    /// </summary>
    private static readonly (AnalyticsEventType EventType, int TimeCutoff)[] timeCutoffs =
    [
        (AnalyticsEventType.TimeInGame1m, 60),
        (AnalyticsEventType.TimeInGame2m, 120),
        (AnalyticsEventType.TimeInGame3m, 180),
        (AnalyticsEventType.TimeInGame5m, 300),
        (AnalyticsEventType.TimeInGame10m, 600),
        (AnalyticsEventType.TimeInGame15m, 900),
        (AnalyticsEventType.TimeInGame30m, 1800),
        (AnalyticsEventType.TimeInGame1h, 3600),
        (AnalyticsEventType.TimeInGame2h, 7200),
        (AnalyticsEventType.TimeInGame8h, 28800),
        (AnalyticsEventType.TimeInGame24h, 86400),
        (AnalyticsEventType.TimeInGame48h, 172800),
    ];

    private static readonly (AnalyticsEventType Current, AnalyticsEventType Total, TrackingType Type)[] reports =
    [
        (AnalyticsEventType.TrackingCommon, AnalyticsEventType.TrackingCommonTotal, TrackingType.None),
        (AnalyticsEventType.TrackingKill, AnalyticsEventType.TrackingKillTotal, TrackingType.KillDestroy),
        (AnalyticsEventType.TrackingSpend, AnalyticsEventType.TrackingSpendTotal, TrackingType.ItemSpend),
        (AnalyticsEventType.TrackingAds, AnalyticsEventType.TrackingAdsTotal, TrackingType.Ads),
    ];

    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IAnalyticsManager analyticsManager = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private IGameModeManager gameModeManager = null!;
    [Inject] private IRemoteConfigManager remoteConfigManager = null!;

    private readonly TrackingEntityProcessor trackingEntityProcessor = new();
    private readonly Dictionary<string, object> tempParams = [];
    private Dictionary<string, ActorTrack> actorTracks = [];
    /// <summary>
    /// Null while the actor's class has no name for the reports; its seconds then go into the total
    /// only.
    /// </summary>
    private ActorTrack? currentActorTrack;
    private Type? currentActorType;
    private SlowUpdateProc storeTimer = null!, statusTimer = null!;
    private Vector3 lastPlayerPosition;
    /// <summary>
    /// timeEventIndex is the milestone to be sent next, and equals timeCutoffs.Length when none is
    /// left.
    /// </summary>
    private int totalPlayTime = -1, timeEventIndex;
    private float oneSecondTimer = 1, gameplayStartTimer = -1;
    private bool event20SecSent, isTimeTrackerInited;

    public void PostResolved()
    {
        loadSceneManager.AddListener<LoadSceneEvent>(InitTimeTracking, EventContextType.Global);
        // Loaded here and not with the tracks, because SendEvent saves and sends the total even
        // before measuring has begun. Without this it would write -1 over the saved time.
        totalPlayTime = preferenceManager.LoadValue(TotalPlayTimeKey, 0);
    }

    public void ActiveActor(IPlayerActor? actor)
    {
        // A call before measuring has begun is not remembered, so an actor gets its seconds only
        // from a call after InitTimeTracking.
        if (actor is null || !isTimeTrackerInited || actor.GetType() == currentActorType) return;
        currentActorType = actor.GetType();
        // Cleared first, or the seconds of an actor without a name would go on to the one before
        // it.
        currentActorTrack = null;
        if (!actorParamNames.TryGetValue(currentActorType.Name, out var name)) return;
        // Saved tracks may lack this name; its time then begins at 0.
        if (!actorTracks.TryGetValue(name, out currentActorTrack)) actorTracks[name] = currentActorTrack = new() { ActorParam = name };
    }

    public void PlayerPosition(Vector3 position) => lastPlayerPosition = position;
    public void TrackEvent(TrackingId id, int eventCount) => trackingEntityProcessor.Increment(id, eventCount);

    public void SendEvent(AnalyticsEventType analyticsEventType) => SendEvent(analyticsEventType, "");
    public void SendEvent(AnalyticsEventType analyticsEventType, string eventValue) => SendEvent(analyticsEventType, eventValue, []);

    public void SendEvent(AnalyticsEventType analyticsEventType, string eventValue, IReadOnlyList<KeyValuePair<string, object>> parameters)
    {
        preferenceManager.SaveValue(TotalPlayTimeKey, totalPlayTime);
        BeginParams();
        // Add throws on a name that is there already, so callers must not pass "time", which
        // BeginParams has set.
        foreach (var (name, value) in parameters) tempParams.Add(name, value);
        analyticsManager.SendEventParams(analyticsEventType, eventValue, tempParams);
    }

    protected override void OnStep()
    {
        // Also protects the two timers below, which are null until InitTimeTracking creates them.
        if (!isTimeTrackerInited) return;
        // Sends one milestone per step at most. The total has to be above the cutoff, so the one
        // for 60 goes out at 61 seconds.
        if (timeEventIndex < timeCutoffs.Length && totalPlayTime > timeCutoffs[timeEventIndex].TimeCutoff)
        {
            analyticsManager.SendEvent(timeCutoffs[timeEventIndex++].EventType);
            // Saved at once, so that the next run finds a total above this cutoff and does not
            // send the milestone again.
            StoreDataToPrefs();
        }
        if (gameplayStartTimer < 0 && !event20SecSent)
        {
            analyticsManager.SendEvent(AnalyticsEventType.TimeInGame20s);
            event20SecSent = true;
        }
        if (oneSecondTimer < 0)
        {
            // Adds 1 instead of setting 1, to keep the remainder: from -0.02 the next second
            // starts at 0.98, and the count does not drift.
            oneSecondTimer += 1;
            totalPlayTime += 1;
            if (currentActorTrack is not null) currentActorTrack.Time += 1;
        }
        storeTimer.ProceedOnFixedUpdate();
        statusTimer.ProceedOnFixedUpdate();
        gameplayStartTimer -= Time.Delta;
        oneSecondTimer -= Time.Delta;
    }

    /// <summary>Measuring begins with the first mission that is not the tutorial, and goes on to the end of the run.</summary>
    private void InitTimeTracking(SceneEventParametrs loaded)
    {
        // A second pass would load the tracks again and lose the seconds counted since the last
        // save.
        if (isTimeTrackerInited || loaded.SceneContainer is not { SceneType: SceneType.Mission }) return;
        if (gameModeManager.CurrentGameMode() == GameModeType.Tutorial) return;
        // Used only if no tracks are saved; every name then appears in the first status with 0 or
        // more seconds.
        var noTracks = actorParamNames.Values.ToDictionary(name => name, name => new ActorTrack { ActorParam = name });
        actorTracks = preferenceManager.LoadValue(ActorsTracksKey, noTracks);
        storeTimer = new(StoreDataToPrefs, SlowUpdateDeltaTime);
        var statusTime = (int)remoteConfigManager.GetLongValue(RemoteConfigParameterName.GameplayStatusUpdateTime);
        // A configured 5 becomes 20, while 90 stays 90.
        statusTimer = new(SendGamePlayStatus, Math.Max(statusTime, MinimumTrackingUpdateTime));
        gameplayStartTimer = FirstCheckDelay;
        // Skips milestones of earlier runs: with 400 saved seconds the next cutoff is 600, at
        // index 4. FindIndex gives -1 if none is ahead; the length then ends the test in OnStep.
        timeEventIndex = Array.FindIndex(timeCutoffs, one => one.TimeCutoff > totalPlayTime) is >= 0 and var next ? next : timeCutoffs.Length;
        trackingEntityProcessor.Init(preferenceManager);
        // Set last, because OnStep and ActiveActor use what is prepared above as soon as this is
        // true.
        isTimeTrackerInited = true;
    }

    private void StoreDataToPrefs()
    {
        preferenceManager.SaveValue(TotalPlayTimeKey, totalPlayTime);
        preferenceManager.SaveValue(ActorsTracksKey, actorTracks);
    }

    private void SendGamePlayStatus()
    {
        StoreDataToPrefs();
        BeginParams();
        tempParams.Add(PosXParamName, MathF.Round(lastPlayerPosition.X));
        tempParams.Add(PosZParamName, MathF.Round(lastPlayerPosition.Z));
        foreach (var track in actorTracks.Values) tempParams.Add(track.ActorParam, track.Time);
        analyticsManager.SendEventParams(AnalyticsEventType.GamePlayStatus, tempParams);
        if (totalPlayTime < 1) return;

        if (remoteConfigManager.GetBoolValue(RemoteConfigParameterName.EnableCurrentTracking))
            foreach (var report in reports) SendTrackingEvent(report.Current, report.Type, isTotal: false);
        if (remoteConfigManager.GetBoolValue(RemoteConfigParameterName.EnableTotalTracking))
            foreach (var report in reports) SendTrackingEvent(report.Total, report.Type, isTotal: true);
        // Must follow both groups of reports, which read the counters through Fill. It runs even
        // if both groups are switched off.
        trackingEntityProcessor.SaveAndRenew();
    }

    private void SendTrackingEvent(AnalyticsEventType eventType, TrackingType trackingType, bool isTotal)
    {
        BeginParams();
        trackingEntityProcessor.Fill(tempParams, trackingType, isTotal);
        // BeginParams has put in the time, so a count of 1 means that Fill added nothing and there
        // is nothing to report.
        if (tempParams.Count > 1) analyticsManager.SendEventParams(eventType, tempParams);
    }

    private void BeginParams()
    {
        // Removes what the last report left; otherwise adding the time again would throw.
        tempParams.Clear();
        tempParams.Add(TimeParamName, totalPlayTime);
    }
}
