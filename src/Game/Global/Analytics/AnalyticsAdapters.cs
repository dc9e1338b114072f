using System.Globalization;

namespace Ostrel.Zelkor.Global;

/// <summary>Hands reports on to one service.</summary>
public interface IAnalyticsAdapter
{
    void Init(ICloudServicesManager cloudServicesManager);
    void SetUserProperty(string propName, string value);
    void SendEvent(string eventName, string valueName, string value);
    void SendEvent(string eventName, string valueName, int value);
    void SendEventParam(string eventName, string valueName, string value, IReadOnlyDictionary<string, object> eventParameters);
    void SendEvent(string eventName);
}

/// <summary>Keeps the reports. Called from any thread.</summary>
public interface IAnalyticsService
{
    /// <param name="userId">A random id of this installation. It says nothing about the player or his machine.</param>
    void Start(string userId);
    void SetUserProperty(string propName, string value);
    void LogEvent(string eventName, IReadOnlyList<KeyValuePair<string, object>>? parameters = null);
}

public abstract class BaseAnalyticsAdapter : IAnalyticsAdapter
{
    private const string Separator = "_";

    public abstract void Init(ICloudServicesManager cloudServicesManager);
    public abstract void SendEvent(string eventName);
    public abstract void SendEvent(string eventName, string valueName, string value);
    public virtual void SendEvent(string eventName, string valueName, int value) =>
        SendEvent(eventName, valueName, value.ToString(CultureInfo.InvariantCulture));

    public virtual void SendEventParam(string eventName, string valueName, string value, IReadOnlyDictionary<string, object> eventParameters) { }
    public virtual void SetUserProperty(string propName, string value) { }

    protected static string ConcatEventName(string eventName, string valueName, string value)
    {
        if (valueName.Length > 0) eventName += Separator + valueName;
        return value.Length > 0 ? eventName + Separator + value : eventName;
    }
}

/// <summary>Sends reports as soon as the services are ready. Earlier reports wait, and are then sent in their order.</summary>
public sealed class CloudAnalyticsAdapter(IAnalyticsService service, string userId) : BaseAnalyticsAdapter
{
    private ICloudServicesManager cloudServicesManager = null!;

    public override void Init(ICloudServicesManager cloudServicesManager)
    {
        this.cloudServicesManager = cloudServicesManager;
        cloudServicesManager.WhenReady(() => service.Start(userId));
    }

    public override void SendEvent(string eventName) => cloudServicesManager.WhenReady(() => service.LogEvent(eventName));
    public override void SendEvent(string eventName, string valueName, string value) => SendEvent(ConcatEventName(eventName, valueName, value));
    public override void SetUserProperty(string propName, string value) => cloudServicesManager.WhenReady(() => service.SetUserProperty(propName, value));

    public override void SendEventParam(string eventName, string valueName, string value, IReadOnlyDictionary<string, object> eventParameters)
    {
        var name = ConcatEventName(eventName, valueName, value);
        var parameters = new List<KeyValuePair<string, object>>(eventParameters.Count); // the caller reuses its map
        foreach (var (key, one) in eventParameters)
        {
            object? known = one switch
            {
                int whole => (long)whole,
                float number => (double)number,
                string or long or double => one,
                _ => null,
            };
            if (known is not null) parameters.Add(new(key, known));
        }
        cloudServicesManager.WhenReady(() => service.LogEvent(name, parameters));
    }
}

/// <summary>Sends only the names of events, and without waiting.</summary>
public sealed class EngineAnalyticsAdapter(IAnalyticsService service) : BaseAnalyticsAdapter
{
    public override void Init(ICloudServicesManager cloudServicesManager) { }
    public override void SendEvent(string eventName) => service.LogEvent(eventName);
    public override void SendEvent(string eventName, string valueName, string value) => service.LogEvent(ConcatEventName(eventName, valueName, value));
}

/// <summary>Takes the place of an analytics server: a text file that the player can read.</summary>
public sealed class LocalAnalyticsLog(string? folder) : IAnalyticsService
{
    private readonly ReadableLog log = new(folder, "statistics.txt");

    public void Start(string userId) => log.Begin();
    public void SetUserProperty(string propName, string value) => log.Write($"{propName} = {value}");

    public void LogEvent(string eventName, IReadOnlyList<KeyValuePair<string, object>>? parameters = null)
    {
        var details = parameters?.Select(one => string.Create(CultureInfo.InvariantCulture, $"{one.Key} {one.Value}")) ?? [];
        log.Write($"{eventName}  {string.Join(", ", details)}".TrimEnd());
    }
}
