/*
 * Builds one info object for each visible statistic and keeps it for the life of the controller.
 * Opening the screen refills these objects in place through Reload and hands them to the view
 * again. The numbers come from the preferences and not from the manager's memory, so a total whose
 * save is deferred shows its last saved value.
 */
namespace Ostrel.Zelkor.Global;

[PostResolveDependency(typeof(IGameStatisticsManager), typeof(ILocalizationManager), typeof(IGameStatisticsView))]
public sealed class GameStatisticsUIController : BaseUIController, IGameStatisticsUIController, IPostResolved
{
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private IGameStatisticsView gameStatisticsView = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;

    private readonly List<GameStatisticsItemInfo> infos = [];

    public void PostResolved()
    {
        foreach (var data in gameStatisticsManager.GetInfos().statistics)
        {
            // The first entry of a type wins, which lets GetInfoByType find just one.
            if (data.Hide || infos.Exists(info => info.Type == data.Type)) continue;
            var info = new GameStatisticsItemInfo
            {
                Name = data.StatisticsName, Type = data.Type, Icon = data.Icon, MultiValue = data.MultiValue,
                DescriptionKey = data.Description,
                Total = data.Collection is DroppableCollectionInfo collection ? collection.CollectionCount : data.MaxCount,
            };
            // Must come before CreatePanel, so that the view gets texts and counts already filled
            // in.
            Reload(info);
            infos.Add(info);
            gameStatisticsView.CreatePanel(info);
        }
    }

    /// <summary>
    /// Returns the shared object, freshly reloaded, or null for a hidden or unlisted type.
    /// </summary>
    public GameStatisticsItemInfo? GetInfoByType(GameStatisticsType type)
    {
        var info = infos.Find(info => info.Type == type);
        if (info is not null) Reload(info);
        return info;
    }

    public void UpdateView()
    {
        foreach (var info in infos)
        {
            Reload(info);
            gameStatisticsView.UpdatePanel(info);
        }
        gameStatisticsView.RefreshView();
    }

    public override void OnOpen()
    {
        base.OnOpen();
        UpdateView();
    }

    private void Reload(GameStatisticsItemInfo info)
    {
        (info.Title, info.Description) = (localizationManager.Translate(info.Name), localizationManager.Translate(info.DescriptionKey));
        info.Rate = preferenceManager.LoadValue(GameStatisticsKeysContainer.RateKey + info.Type, 0f);
        info.Rates = preferenceManager.LoadValue(GameStatisticsKeysContainer.ListRatesKey + info.Type, new Dictionary<string, float>());
        // Clearing drops names of ids that are no longer counted. An id without a shop item is
        // itself used as the translation key.
        info.Descriptions.Clear();
        foreach (var id in info.Rates.Keys)
            info.Descriptions[id] = localizationManager.Translate(databaseManager.TryGetInfo<ShopItemInfo>(id, out var item) ? item.TitleKey : id);
    }
}
