namespace Ostrel.Zelkor.Content;

/// <summary>
/// Managers that do not exist yet. Do-nothing objects answer for them, and the container reports each that has come
/// into being: then its line goes. One interface a line, sorted.
/// </summary>
public static class LeftOut
{
    internal static readonly Type[] InGlobal =
    [
        typeof(IAchievementManager),
        typeof(IAchievementsView),
        typeof(IAdsManager),
        typeof(IAnalyticsManager),
        typeof(IDailyRewardView),
        typeof(IDailyTaskManager),
        typeof(IDailyTaskView),
        typeof(IFreeCurrencyView),
        typeof(IGamblesView),
        typeof(IGameStatisticsView),
        typeof(IGameplayTrackingManager),
        typeof(IInfoView),
        typeof(IMapManager),
        typeof(IMapView),
        typeof(INetworkResourcesManager),
        typeof(ITutorialManager),
        typeof(IShopPreviewManager),
        typeof(IShopUIController),
        typeof(IShopView),
        typeof(ISkillView),
        typeof(ITutorialManager),
        typeof(IVehicleGlobalControlManager),
    ];

    internal static readonly Type[] InMenu =
    [
    ];

    internal static readonly Type[] InMission =
    [
        typeof(IAbilityManager),
        typeof(IAchievementManager),
        typeof(IAdsManager),
        typeof(IAerostatManager),
        typeof(IBrawlScoreManager),
        typeof(ICameraBoundsManager),
        typeof(ICurrentActorProcessor),
        typeof(IDontDieManager),
        typeof(IGameplayTrackingManager),
        typeof(IMapManager),
        typeof(INPCManager),
        typeof(IPedestrianManager),
        typeof(IPickupManager),
        typeof(IPlayerPhoneManager),
        typeof(IPlayerWeaponManager),
        typeof(IPoliceManager),
        typeof(IPropertyManager),
        typeof(IQuestManager),
        typeof(IShopUIController),
        typeof(IStreetIntersectionManager),
        typeof(IWaterManager),
        typeof(IWeaponModsManager),
        typeof(IWeaponSelectorView),
    ];

    /// <summary>What is still missing in which scene.</summary>
    public static void Print(TextWriter to)
    {
        foreach (var (scene, types) in ((string, Type[])[])[(SceneNames.Global, InGlobal), (SceneNames.Menu, InMenu), (SceneNames.Mission, InMission)])
            to.WriteLine($"{scene}: {(types.Length == 0 ? "nothing" : string.Join(", ", types.Select(type => type.Name)))}");
    }
}
