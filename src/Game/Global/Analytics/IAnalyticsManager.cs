namespace Ostrel.Zelkor.Global;

/// <summary>Reports what happens in the game. Parameters may be texts, whole numbers or fractions. The caller may reuse their map at once.</summary>
public interface IAnalyticsManager : IPostResolved
{
    void SendEvent(AnalyticsEventType type);
    void SendEvent(AnalyticsEventType type, string eventValue);
    void SendEventParams(AnalyticsEventType type, string eventValue, Dictionary<string, object> parameters);
    void SendEventParams(AnalyticsEventType type, Dictionary<string, object> parameters);
    void SendEventParams(AnalyticsEventType type, string paramName, object paramValue);
    void SetUserProperty(string propName, string value);
    void SetAnalyticsEnabled(bool isEnabled);
}
