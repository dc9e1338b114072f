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
        typeof(IDailyRewardView),
        typeof(IDailyTaskManager),
        typeof(IDailyTaskView),
        typeof(IFreeCurrencyView),
        typeof(IGamblesView),
        typeof(IInfoView),
        typeof(IMapManager),
        typeof(IMapView),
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
        typeof(IAchievementManager),
        typeof(IAdditionalActivityActorManager),
        typeof(IAerostatManager),
        typeof(IAircraftPlayerActor),
        typeof(IBossManager),
        typeof(IBrawlScoreManager),
        typeof(IDontDieManager),
        typeof(IGoToCarPlayerActor),
        typeof(IHelicopterPlayerActor),
        typeof(IImpactLandingPlayerActor),
        typeof(IMapManager),
        typeof(IMechPlayerActor),
        typeof(INPCManager),
        typeof(IPedestrianManager),
        typeof(IPlayerPhoneManager),
        typeof(IPoliceManager),
        typeof(IPropertyManager),
        typeof(IQuestManager),
        typeof(IRopeFlyActor),
        typeof(IShipPlayerActor),
        typeof(IShopUIController),
        typeof(ISpecialVehicleManager),
        typeof(IStatusEffectManager),
        typeof(ITankPlayerActor),
        typeof(ITransformerManager),
        typeof(IWallClimbPlayerActor),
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
