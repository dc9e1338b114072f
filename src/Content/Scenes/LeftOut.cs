namespace Ostrel.Zelkor.Content;

/// <summary>
/// Managers that do not exist yet. Do-nothing objects answer for them, and the container reports each that has come
/// into being: then its line goes. One interface a line, sorted.
/// </summary>
public static class LeftOut
{
    internal static readonly Type[] InGlobal =
    [
        typeof(ICloudServicesManager),
        typeof(ILoadSceneManager),
        typeof(IQualityManager),
        typeof(ITutorialManager),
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

    /// <summary>What is still missing in which scene.</summary>
    public static void Print(TextWriter to)
    {
        foreach (var (scene, types) in ((string, Type[])[])[(SceneNames.Global, InGlobal), (SceneNames.Menu, InMenu), (SceneNames.Mission, InMission)])
            to.WriteLine($"{scene}: {(types.Length == 0 ? "nothing" : string.Join(", ", types.Select(type => type.Name)))}");
    }
}
