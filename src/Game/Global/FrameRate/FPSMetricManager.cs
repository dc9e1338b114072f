/*
 * Waits startTime seconds, lets FPSCounter measure, reports the average if asked to, and may
 * change the quality preset by it. OnFrame drives this: a finished test goes to EndMetric, or to
 * Prove once chosen holds a preset on trial. EndMetric has Choose pick a preset and Try apply it.
 * A higher preset is only scheduled, and its trial is kept in the preferences, where PostResolved
 * can find it at a later start. When nothing is left to measure, SwitchOff disables this object
 * and the counter.
 */
namespace Ostrel.Zelkor.Global;

[PostResolveDependency]
public sealed class FPSMetricManager : Behaviour, IFPSMetricManager, IPostResolved
{
    private const string MetricSentKey = "FPSMetricPerformed", TrialKey = "QualityOnTrial";
    /// <summary>
    /// Preset indexes begin at 0, so 0 could not mean that there is no trial.
    /// </summary>
    private const int NoTrial = -1;
    private const int LowFPSTreshold = 20;
    private const string AverageFpsParamName = "average_fps", QualityParamName = "quality";

    internal bool sendFPSAnalytics = true, changeQualityOnFinish, stopAfterTutorialScenario, dontStartIfActiveTutorial;

    /// <summary>Seconds of play before the measurement begins.</summary>
    internal float startTime = 10;

    /// <summary>The number of windows of 60 frames that it measures.</summary>
    internal int testTimeInterval = 30;

    /// <summary>The preset of a new installation. A player who has another one chose it himself, and keeps it.</summary>
    internal int firstPreset = 1;

    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IAnalyticsManager analyticsManager = null!;
    [Inject] private IQualityManager qualityManager = null!;
    [Inject] private ITutorialManager tutorialManager = null!;
    [Inject] private IRemoteConfigManager remoteConfigManager = null!;

    private FPSCounter counter = null!;
    private bool metricPerformed;
    private int? chosen;
    private float timer;

    public void PostResolved()
    {
        counter = Need<FPSCounter>();
        metricPerformed = preferenceManager.LoadValue(MetricSentKey, false);
        var trial = preferenceManager.LoadValue(TrialKey, NoTrial);
        // A trial saved by Try goes on only if its preset is the one in use now. Otherwise a
        // metric already performed leaves nothing to do.
        if (metricPerformed && trial != NoTrial && trial == qualityManager.GetCurrentConfigIndex()) chosen = trial;
        else if (metricPerformed) SwitchOff();
        else if (stopAfterTutorialScenario) tutorialManager.AddListener<TutorialScenarioEndEvent>(OnTutorialScenarioEnd, EventContextType.Scene);
    }

    protected override void OnCheck() => Require(Get<FPSCounter>() is not null);

    protected override void OnFrame()
    {
        timer += Time.Delta;
        if (timer <= startTime) return;
        // A trial must not be reported as a new metric, so it is tested first. An active tutorial
        // only delays the start, because the last condition is checked again on the next frame.
        if (counter.IsTestFinished && chosen is { } preset) Prove(preset);
        else if (counter.IsTestFinished) EndMetric();
        else if (!counter.IsTestStarted && !(dontStartIfActiveTutorial && tutorialManager.IsTutorialActive())) StartCounter();
    }

    private void OnTutorialScenarioEnd(TutorialEventParametrs parametrs)
    {
        tutorialManager.RemoveListener<TutorialScenarioEndEvent>(OnTutorialScenarioEnd, EventContextType.Scene);
        if (!metricPerformed) EndMetric();
    }

    /// <summary>Tries a preset and measures it, because its cost cannot be known beforehand. If it runs badly, the next lower one follows.</summary>
    private void Prove(int preset)
    {
        // Cleared first, so that a finished trial is not repeated at the next start. Try saves the
        // key again if a lower preset needs a trial too.
        preferenceManager.SaveValue(TrialKey, NoTrial);
        // An average equal to the threshold counts as slow. If another preset is in use by now,
        // the trial ends and that one stays.
        var isSlow = !(counter.GetAverageFPS() > remoteConfigManager.GetDoubleValue(RemoteConfigParameterName.MediumQualityFPSThreshold));
        if (isSlow && qualityManager.GetCurrentConfigIndex() == preset) Try(preset - 1);
        else SwitchOff();
    }

    /// <summary>
    /// With firstPreset at 1, a slow preset 3 leads to Try(2), which is set and measured at once.
    /// If 2 is slow as well, Try(1) sets 1 and stops without a trial.
    /// </summary>
    private void Try(int preset)
    {
        if (preset > firstPreset) preferenceManager.SaveValue(TrialKey, preset);
        if (preset > qualityManager.GetCurrentConfigIndex())
        {
            // Preparing this preset takes long and would interrupt the player.
            qualityManager.SetConfigLater(preset);
            SwitchOff();
            return;
        }
        qualityManager.SetConfig(preset);
        chosen = preset;
        if (preset > firstPreset) StartCounter();
        else SwitchOff();
    }

    /// <summary>
    /// With 30 windows of 60 frames this takes 1800 frames: 30 seconds at 60 frames per second, 60
    /// seconds at 30.
    /// </summary>
    private void StartCounter() => counter.StartCounter(testTimeInterval, minAvgFPS: 45, minMinFPS: 5, drawdownMin: 30);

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
        metricPerformed = true;
        // Without a single complete window, nothing is known about this machine.
        if (changeQualityOnFinish && isMeasured && qualityManager.GetCurrentConfigIndex() == firstPreset) Try(Choose(avg));
        else SwitchOff();
    }

    private int Choose(int avg)
    {
        // The highest preset is tested first. If the thresholds were 50 for preset 3 and 40 for
        // preset 2, an average of 45 would give 2, or go on to preset 1 if 2 is not available.
        if (Suits(3, RemoteConfigParameterName.UltraQualityFPSThreshold)) return 3;
        if (Suits(2, RemoteConfigParameterName.HighQualityFPSThreshold)) return 2;
        return Suits(1, RemoteConfigParameterName.MediumQualityFPSThreshold) ? 1 : 0;

        bool Suits(int preset, RemoteConfigParameterName threshold) =>
            qualityManager.IsConfigAvailable(preset) && avg > remoteConfigManager.GetDoubleValue(threshold);
    }

    private void SwitchOff() => IsEnabled = counter.IsEnabled = false;
}
