/*
 * Holds the remotely set parameters, which are readable from the start through their built-in
 * values. PostResolved starts a load, whose result is handed to the main thread. Success copies
 * the fetched values into the parameters, informs analytics and raises the load event. Failure
 * sets a time after which OnFrame tries again. The public getters read these stored parameters and
 * do not ask the service.
 */
using System.Globalization;

namespace Ostrel.Zelkor.Global;

[PostResolveDependency(typeof(ICloudServicesManager), typeof(ILoadSceneManager))]
public sealed class RemoteConfigManager : Announcer<OnLoadRemoteConfigEvent, OnLoadRemoteConfigEventParametrs>, IRemoteConfigManager, IPostResolved
{
    /// <summary>
    /// The first and shortest wait, in seconds: max(0 + 10, 100) gives 100, and a second failure
    /// gives max(100 + 10, 100) = 110.
    /// </summary>
    private const float MaxRetryDelay = 100;
    private const float StepDelay = 10;
    private const long DefaultLongParameter = 1;
    private const double DefaultDoubleParameter = 1;
    private const string DefaultStringParameter = "";

    /// <summary>
    /// Must be set before PostResolved, which hands it to the loader. If it were replaced later,
    /// the loader would fetch from the old service while Read asked the new one.
    /// </summary>
    internal IRemoteConfigService service = null!;

    [Inject] private IAnalyticsManager analyticsManager = null!;
    [Inject] private IMainThreadExecutor mainThreadExecutor = null!;
    [Inject] private ICloudServicesManager cloudServicesManager = null!;

    private readonly Dictionary<RemoteConfigParameterName, RemoteConfigParameter> remoteConfigParameters =
        RemoteConfigParameter.All().ToDictionary(parameter => parameter.ParameterName);
    private Dictionary<string, object> defaultValues = null!;
    private RemoteConfigLoader loader = null!;
    private bool retryLoadConfig;
    private float retryDelay, nextRetryTime;

    public void PostResolved()
    {
        // A copy taken before fetched values overwrite the parameters, so a retry registers the
        // built-in values again.
        defaultValues = remoteConfigParameters.Values.ToDictionary(parameter => parameter.Key, parameter => parameter.Value);
        loader = new(cloudServicesManager, service);
        StartLoad();
    }

    /// <summary>
    /// The boxed type must match exactly. Asking for MediumQualityFPSThreshold as a long gives the
    /// fallback 1, not 35.
    /// </summary>
    public long GetLongValue(RemoteConfigParameterName parameterName) => Find(parameterName) is long value ? value : DefaultLongParameter;
    public double GetDoubleValue(RemoteConfigParameterName parameterName) => Find(parameterName) is double value ? value : DefaultDoubleParameter;
    public string GetStringValue(RemoteConfigParameterName parameterName) => Find(parameterName) as string ?? DefaultStringParameter;
    public bool GetBoolValue(RemoteConfigParameterName parameterName) => Find(parameterName) is true;

    protected override void OnCheck() => Require(service is not null);

    protected override void OnFrame()
    {
        if (!retryLoadConfig || Time.Real <= nextRetryTime) return;
        // Cleared before the load starts, so that later frames do not start another one while it
        // runs.
        retryLoadConfig = false;
        StartLoad();
    }

    private object? Find(RemoteConfigParameterName name) => remoteConfigParameters.GetValueOrDefault(name)?.Value;

    // The global queue: the follow-up must not be lost with a scene that unloads meanwhile.
    private void StartLoad() => loader.StartLoadRemoteConfig(defaultValues, success => mainThreadExecutor.RunGlobal(() => OnRemoteConfigLoaded(success)));

    private void OnRemoteConfigLoaded(bool success)
    {
        if (!success)
        {
            retryLoadConfig = true;
            // 100 seconds at first, then ten more each time.
            retryDelay = Math.Max(retryDelay + StepDelay, MaxRetryDelay);
            nextRetryTime = Time.Real + retryDelay;
            return;
        }
        ReadConfig();
        // Comes after ReadConfig, so that the switch and the audience number are the fetched ones.
        // The event goes out last, when listeners can read the new values.
        analyticsManager.SetAnalyticsEnabled(GetBoolValue(RemoteConfigParameterName.EnableAnalytics));
        var audience = GetLongValue(RemoteConfigParameterName.AudienceNumber).ToString(CultureInfo.InvariantCulture);
        analyticsManager.SendEvent(AnalyticsEventType.AudienceNumber, audience);
        analyticsManager.SetUserProperty("audience_number", audience);
        Events.RaiseEvent<OnLoadRemoteConfigEvent>(default);
    }

    private void ReadConfig()
    {
        foreach (var parameter in remoteConfigParameters.Values)
        {
            // A parameter that cannot be read keeps its value. The others are read all the same.
            try { parameter.Value = Read(parameter); }
            catch (Exception problem) when (problem is FormatException or OverflowException) { World.Report(problem, parameter.Key); }
        }
    }

    /// <summary>
    /// Unreadable long and Boolean texts throw, and ReadConfig reports them. An unreadable double
    /// quietly keeps the present value, while "35,5" is read as 35.5.
    /// </summary>
    private object Read(RemoteConfigParameter parameter) => parameter.ParameterType switch
    {
        RemoteConfigParameterType.Long => service.GetLong(parameter.Key),
        RemoteConfigParameterType.Boolean => service.GetBool(parameter.Key),
        RemoteConfigParameterType.Double => InvariantParseDouble(service.GetText(parameter.Key)) ?? parameter.Value,
        _ => service.GetText(parameter.Key),
    };

    /// <summary>Reads a number, also one with a decimal comma. Null if the text is no number.</summary>
    private static double? InvariantParseDouble(string text) =>
        double.TryParse(text.Replace(',', '.').Trim(), NumberStyles.Currency | NumberStyles.AllowExponent, CultureInfo.InvariantCulture, out var number)
            ? number
            : null;
}
