namespace Ostrel.Zelkor.Content;

/// <summary>
/// Managers that do not exist yet. Do-nothing objects answer for them, and the container reports each that has come
/// into being: then its line goes. One interface a line, sorted.
/// </summary>
internal static class LeftOut
{
    internal static readonly Type[] InGlobal =
    [
        typeof(IAnalyticsManager),
        typeof(IDatabaseManager),
        typeof(IMainThreadExecutor),
        typeof(INetworkResourcesManager),
        typeof(IPoolManager),
        typeof(IPreferenceManager),
    ];

    internal static readonly Type[] InMenu =
    [
    ];

    internal static readonly Type[] InMission =
    [
        typeof(ICameraBoundsManager),
        typeof(ICanvasManager),
        typeof(IInputManager),
        typeof(ILoadSceneManager),
        typeof(IMapManager),
        typeof(INPCManager),
        typeof(IPedestrianManager),
        typeof(IPreferenceManager),
        typeof(IQualityManager),
        typeof(IWaterManager),
        typeof(ICameraManager),
        typeof(ILoadSceneManager),
    ];
}
