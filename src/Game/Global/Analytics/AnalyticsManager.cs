using System.Globalization;

namespace Ostrel.Zelkor.Global;

/// <summary>The names of an event in the reports: short codes of letters, digits and underscores.</summary>
public sealed record AnalyticsEvent(AnalyticsEventType Type, string EventName, string ValueName, string Value = "");

[PostResolveDependency(typeof(IPreferenceManager), typeof(ITimeManager), typeof(ICloudServicesManager))]
public sealed class AnalyticsManager : Behaviour, IAnalyticsManager
{
    private const int EventNameMaxLength = 2;
    private const int ValueNameMaxLength = 10;
    private const int ValueMaxLength = 10;
    private const string FirstOpenKey = AnalyticsKeysContainer.FirstOpenDateTimeKey;
    private const string RetentionKey = AnalyticsKeysContainer.RetentionDaySentKey;

    private static readonly Dictionary<int, AnalyticsEventType> retentions = new()
    {
        [0] = AnalyticsEventType.RetentionDay0,
        [1] = AnalyticsEventType.RetentionDay1,
        [7] = AnalyticsEventType.RetentionDay7,
        [30] = AnalyticsEventType.RetentionDay30,
    };

    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private ITimeManager timeManager = null!;
    [Inject] private ICloudServicesManager cloudServicesManager = null!;

    private readonly Dictionary<AnalyticsEventType, AnalyticsEvent> eventDictionary = [];
    private readonly Dictionary<string, object> tempParamDict = [];
    private bool isEnabled = true;

    /// <summary>One for each type.</summary>
    internal AnalyticsEvent[] analyticsEvents = [];
    internal IAnalyticsAdapter[] adapters = [];

    public void PostResolved()
    {
        foreach (var row in analyticsEvents)
            eventDictionary.Add(row.Type, row with
            {
                EventName = FixValue(row.EventName, EventNameMaxLength),
                ValueName = FixValue(row.ValueName, ValueNameMaxLength),
                Value = FixValue(row.Value, ValueMaxLength),
            });
        foreach (var adapter in adapters) adapter.Init(cloudServicesManager);
        SendEvent(AnalyticsEventType.SessionStart);
        ProceedRetentionEvents();
    }

    public void SendEvent(AnalyticsEventType type) => SendEvent(type, "");

    public void SendEvent(AnalyticsEventType type, string eventValue)
    {
        if (Find(type) is not { } row) return;
        foreach (var adapter in adapters)
        {
            if (row.ValueName.Length == 0) adapter.SendEvent(row.EventName);
            else adapter.SendEvent(row.EventName, row.ValueName, row.Value + eventValue);
        }
    }

    public void SendEventParams(AnalyticsEventType type, string eventValue, Dictionary<string, object> parameters)
    {
        if (Find(type) is not { } row) return;
        foreach (var adapter in adapters) adapter.SendEventParam(row.EventName, row.ValueName, row.Value + eventValue, parameters);
    }

    public void SendEventParams(AnalyticsEventType type, Dictionary<string, object> parameters) => SendEventParams(type, "", parameters);

    public void SendEventParams(AnalyticsEventType type, string paramName, object paramValue)
    {
        tempParamDict.Clear();
        tempParamDict.Add(paramName, paramValue);
        SendEventParams(type, tempParamDict);
    }

    public void SetUserProperty(string propName, string value)
    {
        if (!isEnabled || string.IsNullOrEmpty(propName) || string.IsNullOrEmpty(value)) return;
        foreach (var adapter in adapters) adapter.SetUserProperty(propName, value);
    }

    public void SetAnalyticsEnabled(bool isEnabled) => this.isEnabled = isEnabled;

    protected override void OnCheck()
    {
        var wanted = Enum.GetValues<AnalyticsEventType>().Where(static type => type != AnalyticsEventType.Disabled);
        Require(analyticsEvents.Select(row => row.Type).Order().SequenceEqual(wanted.Order()));
    }

    /// <summary>Keeps only letters, digits and underscores, and no more of them than there is room for.</summary>
    internal static string FixValue(string? value, int maxLength)
    {
        var kept = string.Concat((value ?? "").Where(one => char.IsAsciiLetterOrDigit(one) || one == '_'));
        return kept.Length > maxLength ? kept[..maxLength] : kept;
    }

    /// <summary>Null if nothing is to be sent. An event that is missing in the list must not stop the quest or shop that reports it.</summary>
    private AnalyticsEvent? Find(AnalyticsEventType type)
    {
        if (type == AnalyticsEventType.Disabled || !isEnabled) return null;
        if (eventDictionary.TryGetValue(type, out var row)) return row.EventName.Length > 0 ? row : null;
        World.Report(new KeyNotFoundException($"There is no analytics event for {type}."), this);
        return null;
    }

    /// <summary>Reports once for each day on which the game is started.</summary>
    private void ProceedRetentionEvents()
    {
        var now = timeManager.GetCurrentDateTime();
        var firstOpen = preferenceManager.LoadValue(FirstOpenKey, now);
        if (firstOpen == now) SetUserProperty("zelkor_open_time", ((long)timeManager.GetCurrentUTCUnixMilliseconds()).ToString(CultureInfo.InvariantCulture));
        var days = (int)(now - firstOpen).TotalDays;
        if (preferenceManager.LoadValue(RetentionKey, -1) >= days) return;
        if (retentions.TryGetValue(days, out var type)) SendEvent(type);
        if (days > 0) SendEvent(AnalyticsEventType.RetentionUserReturn);
        preferenceManager.SaveValue(RetentionKey, days);
    }
}
