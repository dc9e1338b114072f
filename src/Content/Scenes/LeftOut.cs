namespace Ostrel.Zelkor.Content;

/// <summary>
/// Managers that do not exist yet. Do-nothing objects answer for them, and the container reports each that has come
/// into being: then its line goes. One interface a line, sorted.
/// </summary>
public static class LeftOut
{
    internal static readonly Type[] InGlobal =
    [
        typeof(IAnalyticsManager),
        typeof(IGameStatisticsManager),
        typeof(IGameplayTrackingManager),
        typeof(INetworkResourcesManager),
        typeof(IQualityManager),
        typeof(ISoundManager),
        typeof(ITutorialManager),
    ];

    internal static readonly Type[] InMenu =
    [
    ];

    internal static readonly Type[] InMission =
    [
        typeof(IBattlefieldManager),
        typeof(ICameraBoundsManager),
        typeof(ICanvasManager),
        typeof(ICommonGameView),
        typeof(ICurrentActorProcessor),
        typeof(IMapManager),
        typeof(INPCManager),
        typeof(IPedestrianManager),
        typeof(IPlayerManager),
        typeof(ISoundManager),
        typeof(IPlayerWeaponManager),
        typeof(IShopUIController),
        typeof(IVFXManager),
        typeof(IWaterManager),
        typeof(IWeaponModsManager),
    ];

    /// <summary>What is still missing in which scene.</summary>
    public static void Print(TextWriter to)
    {
        foreach (var (scene, types) in ((string, Type[])[])[(SceneNames.Global, InGlobal), (SceneNames.Menu, InMenu), (SceneNames.Mission, InMission)])
            to.WriteLine($"{scene}: {(types.Length == 0 ? "nothing" : string.Join(", ", types.Select(type => type.Name)))}");
    }
}
