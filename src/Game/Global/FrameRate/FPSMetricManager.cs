namespace Ostrel.Zelkor.Global;

[PostResolveDependency]
public sealed class FPSMetricManager : Behaviour, IFPSMetricManager, IPostResolved
{
    private const string MetricSentKey = "FPSMetricPerformed";
    private const int LowFPSTreshold = 20;
    private const string AverageFpsParamName = "average_fps", QualityParamName = "quality";

    internal bool sendFPSAnalytics = true, changeQualityOnFinish, stopAfterTutorialScenario, dontStartIfActiveTutorial;

    /// <summary>Seconds of play before it begins, and the windows of 60 frames that it measures.</summary>
    internal float startTime = 10;
    internal int testTimeInterval = 30;

    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IAnalyticsManager analyticsManager = null!;
    [Inject] private IQualityManager qualityManager = null!;
    [Inject] private ITutorialManager tutorialManager = null!;
    [Inject] private IRemoteConfigManager remoteConfigManager = null!;

    private FPSCounter counter = null!;
    private bool metricPerformed;
    private float timer;

    public void PostResolved()
    {
        counter = Need<FPSCounter>();
        metricPerformed = preferenceManager.LoadValue(MetricSentKey, false);
        if (metricPerformed) SwitchOff();
        else if (stopAfterTutorialScenario) tutorialManager.AddListener<TutorialScenarioEndEvent>(OnTutorialScenarioEnd, EventContextType.Scene);
    }

    protected override void OnCheck() => Require(Get<FPSCounter>() is not null);

    protected override void OnFrame()
    {
        timer += Time.Delta;
        if (timer <= startTime) return;
        if (counter.IsTestFinished) EndMetric();
        else if (!counter.IsTestStarted && !(dontStartIfActiveTutorial && tutorialManager.IsTutorialActive())) counter.StartCounter(testTimeInterval, 45, 5, 30);
    }

    private void OnTutorialScenarioEnd(TutorialEventParametrs parametrs)
    {
        tutorialManager.RemoveListener<TutorialScenarioEndEvent>(OnTutorialScenarioEnd, EventContextType.Scene);
        if (!metricPerformed) EndMetric();
    }

    private void EndMetric()
    {
        var avg = counter.GetAverageFPS();
        var isMeasured = counter.GetTestFps.Count > 0;
        if (sendFPSAnalytics)
        {
            analyticsManager.SendEvent(avg >= LowFPSTreshold ? AnalyticsEventType.FNormal20p : AnalyticsEventType.FNormal020);
            analyticsManager.SendEventParams(AnalyticsEventType.FPS, new Dictionary<string, object>
            {
                [AverageFpsParamName] = avg, [QualityParamName] = qualityManager.GetCurrentQualityAnalyticId(),
            });
            preferenceManager.SaveValue(MetricSentKey, true);
        }
        // Without a single window nothing is known of this machine.
        if (changeQualityOnFinish && isMeasured) qualityManager.SetConfig(Choose(avg));
        metricPerformed = true;
        SwitchOff();
    }

    private int Choose(int avg)
    {
        if (Suits(3, RemoteConfigParameterName.UltraQualityFPSThreshold)) return 3;
        if (Suits(2, RemoteConfigParameterName.HighQualityFPSThreshold)) return 2;
        return Suits(1, RemoteConfigParameterName.MediumQualityFPSThreshold) ? 1 : 0;

        bool Suits(int preset, RemoteConfigParameterName threshold) => qualityManager.IsConfigAvailable(preset) && avg > remoteConfigManager.GetDoubleValue(threshold);
    }

    private void SwitchOff() => IsEnabled = counter.IsEnabled = false;
}
