/*
 * Defines the parameters that can be set remotely, each with a name, a value type and a built-in
 * value. All builds a new set through typed factory methods, which keep the declared type and the
 * type of the boxed value in step. The manager stores that set by name and later writes fetched
 * values into it.
 */
namespace Ostrel.Zelkor.Global;

public enum RemoteConfigParameterType
{
    String = 0,
    Long = 1,
    Double = 2,
    Boolean = 3,
}

/// <summary>One switch or figure. Its value is the built-in one until others are fetched.</summary>
public sealed class RemoteConfigParameter(RemoteConfigParameterName name, RemoteConfigParameterType type, object value)
{
    /// <summary>
    /// The enum member's name is also the key that the service is asked for, so renaming a member
    /// means renaming the key wherever it has been set.
    /// </summary>
    public string Key { get; } = name.ToString();
    /// <summary>
    /// The runtime type of this object matters, because the manager's getters test for it.
    /// </summary>
    public object Value { get; internal set; } = value;
    public RemoteConfigParameterName ParameterName => name;
    public RemoteConfigParameterType ParameterType => type;

    internal static RemoteConfigParameter[] All() =>
    [
        Long(RemoteConfigParameterName.AudienceNumber, -1),
        Long(RemoteConfigParameterName.RewardAdsTime, -1),
        Long(RemoteConfigParameterName.GameplayStatusUpdateTime, 180),
        Double(RemoteConfigParameterName.MediumQualityFPSThreshold, 35.5),
        Double(RemoteConfigParameterName.HighQualityFPSThreshold, 40.5),
        Double(RemoteConfigParameterName.UltraQualityFPSThreshold, 55.5),
        Boolean(RemoteConfigParameterName.ApplyResolutionScale, false),
        Boolean(RemoteConfigParameterName.EnableAnalytics, true),
        Boolean(RemoteConfigParameterName.EnableCurrentTracking, true),
        Boolean(RemoteConfigParameterName.EnableTotalTracking, false),
        Boolean(RemoteConfigParameterName.EnableFSAfterDeath, false),
        // Never built in: those who run a server set it there.
        String(RemoteConfigParameterName.BackendAccessToken, ""),
        String(RemoteConfigParameterName.BackendAccessTokenEditor, ""),
        Boolean(RemoteConfigParameterName.EnableDontDie, true),
    ];

    private static RemoteConfigParameter String(RemoteConfigParameterName name, string value) => new(name, RemoteConfigParameterType.String, value);
    /// <summary>
    /// The long parameter widens a literal such as -1 before it is boxed. Boxed as an int, it would
    /// fail the manager's test for long.
    /// </summary>
    private static RemoteConfigParameter Long(RemoteConfigParameterName name, long value) => new(name, RemoteConfigParameterType.Long, value);
    private static RemoteConfigParameter Double(RemoteConfigParameterName name, double value) => new(name, RemoteConfigParameterType.Double, value);
    private static RemoteConfigParameter Boolean(RemoteConfigParameterName name, bool value) => new(name, RemoteConfigParameterType.Boolean, value);
}
