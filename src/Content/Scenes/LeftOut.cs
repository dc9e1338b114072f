namespace Ostrel.Zelkor.Content;

/// <summary>
/// Managers that do not exist yet. Do-nothing objects answer for them, and the container reports each that has come
/// into being: then its line goes. One interface a line, sorted.
/// </summary>
public static class LeftOut
{
    internal static readonly Type[] InGlobal =
    [
        typeof(IAchievementsView),
        typeof(IAdsManager),
        typeof(IAnalyticsManager),
        typeof(IDailyRewardView),
        typeof(IDailyTaskView),
        typeof(IDatabaseManager),
        typeof(IFreeCurrencyView),
        typeof(IGamblesView),
        typeof(IGameStatisticsView),
        typeof(IInfoView),
        typeof(IMapManager),
        typeof(IMapView),
        typeof(INetworkResourcesManager),
        typeof(IPreferenceManager),
        typeof(IQualityManager),
        typeof(IShopPreviewManager),
        typeof(IShopUIController),
        typeof(IShopView),
        typeof(ISkillView),
        typeof(ISlotsManager),
        typeof(ISoundManager),
        typeof(IStorageManager),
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
        typeof(IBrawlScoreManager),
        typeof(ICameraBoundsManager),
        typeof(IExpManager),
        typeof(IGameStatisticsManager),
        typeof(IGameplayTrackingManager),
        typeof(IInventoryManager),
        typeof(INPCManager),
        typeof(IPedestrianManager),
        typeof(IPlayerManager),
        typeof(IPlayerPhoneManager),
        typeof(IPoliceManager),
        typeof(IQuestManager),
        typeof(IWaterManager),
        typeof(IWeaponSelectorView),
    ];

    /// <summary>What is still missing in which scene.</summary>
    public static void Print(TextWriter to)
    {
        foreach (var (scene, types) in ((string, Type[])[])[(SceneNames.Global, InGlobal), (SceneNames.Menu, InMenu), (SceneNames.Mission, InMission)])
            to.WriteLine($"{scene}: {(types.Length == 0 ? "nothing" : string.Join(", ", types.Select(type => type.Name)))}");
    }
}
