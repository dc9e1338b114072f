namespace Ostrel.Zelkor.Global;

/// <summary>Switches and figures that can be changed without a new build. There is always a value.</summary>
public interface IRemoteConfigManager : IBean, IEventController<OnLoadRemoteConfigEvent, OnLoadRemoteConfigEventParametrs>
{
    /// <summary>1 if the parameter is unknown or of another type.</summary>
    long GetLongValue(RemoteConfigParameterName parameterName);

    /// <summary>1 if the parameter is unknown or of another type.</summary>
    double GetDoubleValue(RemoteConfigParameterName parameterName);

    /// <summary>Empty if the parameter is unknown or of another type.</summary>
    string GetStringValue(RemoteConfigParameterName parameterName);

    /// <summary>False if the parameter is unknown or of another type.</summary>
    bool GetBoolValue(RemoteConfigParameterName parameterName);
}

/// <summary>Fresh values have arrived.</summary>
public class OnLoadRemoteConfigEvent : BaseEvent;

public readonly record struct OnLoadRemoteConfigEventParametrs;

public enum RemoteConfigParameterName
{
    MobHealth = 0,
    MobDamage = 1,
    MobQuantity = 2,
    CameraAcceleration = 3,
    CameraFlinch = 4,
    AudienceNumber = 5,
    IsSystemLanguage = 6,
    IsAutoAttack = 7,
    RewardAdsTime = 8,
    GameplayStatusUpdateTime = 20,
    MediumQualityFPSThreshold = 30,
    HighQualityFPSThreshold = 40,
    UltraQualityFPSThreshold = 50,
    ApplyResolutionScale = 60,
    EnableAnalytics = 80,
    EnableCurrentTracking = 90,
    EnableTotalTracking = 100,
    EnableFSAfterDeath = 120,
    BackendAccessToken = 130,
    BackendAccessTokenEditor = 131,
    EnableDontDie = 140,
}
