/*
 * Loads the shop's shelves once the dependencies are resolved, and runs the shop while it is open.
 * Opening rebuilds the recommended and discounted lists. Choosing a category turns its records
 * into item views and hands them to the shop view, and a drop in the storage count of an item
 * sends the current list through the same path again. Item views are cached for one visit and
 * dropped on closing, while the shelves stay loaded.
 */
namespace Ostrel.Zelkor.Global;

/// <summary>Fills the shelves. Buying, the items' looks and the day's discounts have files of their own.</summary>
[PostResolveDependency(typeof(IDatabaseManager), typeof(IStorageManager), typeof(ISlotsManager), typeof(IStatsManager), typeof(ITimeManager),
    typeof(ILocalizationManager), typeof(IShopView), typeof(IOffersManager))]
public sealed partial class ShopUIController : BaseUIController, IShopUIController, IPostResolved
{
    /// <summary>An item is recommended up to this many times the player's money, because he can nearly pay it.</summary>
    private const float PriceMultiplier = 1.1f;

    /// <summary>Statistics of how much each gun was used; the most used ones are recommended.</summary>
    internal GameStatisticsType[] favoriteGuns = [];

    [Inject] private IShopView shopView = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private ILocalizationManager localisationManager = null!;
    [Inject] private IStatsManager statsManager = null!;
    [Inject] private IAdsManager adsManager = null!;
    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private ITimedAnalyticManager timedAnalyticsManager = null!;
    [Inject] private IExchangeView exchangeView = null!;
    [Inject] private IWeaponModsView weaponModsView = null!;
    [Inject] private IWeaponModsManager weaponModsManager = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private IExchangeUIController exchangeUiController = null!;
    [Inject] private IShopPreviewManager shopPreviewManager = null!;
    [Inject] private ITimeManager timeManager = null!;
    [Inject] private ITutorialManager tutorialManager = null!;
    [Inject] private WireboxContext context = null!;
    [Inject] private IOffersManager offersManager = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IMessageView messageView = null!;

    /// <summary>
    /// Holds records and not views, so that prices and counts are worked out afresh each time the
    /// list is shown.
    /// </summary>
    private readonly List<ShopItemInfo> defaultRecommendedItems = [];
    private readonly Dictionary<ShopCategory, List<ShopItemInfo>> itemsByCategory = [];
    /// <summary>
    /// Kept when the shop closes; OnCategorySelect compares against it to tell the view whether the
    /// list is a new one.
    /// </summary>
    private ShopCategory currentCategory = ShopCategory.Recommend;
    private IReadOnlyList<ShopCategory> activeCategories = [];
    private string currentWeaponName = "";

    public void PostResolved()
    {
        // Shelves and active categories must both be filled before StartDiscounts, which may draw
        // from them at once. Each category gets an entry, even an empty one, so lookups by
        // category do not fail.
        foreach (var category in Enum.GetValues<ShopCategory>())
            itemsByCategory.TryAdd(category, databaseManager.GetAllInfoByShopCategory<ShopItemInfo>(category));
        activeCategories = shopView.GetActiveCategories();
        storageManager.AddListener<StorageChangeCountEvent>(OnCountChange, EventContextType.Global);
        StartDiscounts();
    }

    public override void OnOpen()
    {
        adsManager.ToggleBanner(false);
        base.OnOpen();
        FillRecommendedItems();
        if (adsManager.IsInterstitialReady()) adsManager.ShowInterstitial();
        timedAnalyticsManager.SendEvent(AnalyticsEventType.ShopOpen);
        // Taken as a snapshot on opening, so that the list itself does not depend on each later
        // change of what can be bought.
        ListDiscounts();
    }

    public override void OnClose()
    {
        adsManager.ToggleBanner(true);
        base.OnClose();
        if (weaponModsView.IsActive()) weaponModsView.Close();
        // Weapon bars, limits and requirements are worked out only when a view is created, so
        // emptying the cache is what lets the next visit show upgraded skills.
        itemViewsCache.Clear();
        abilityForEquip = null;
    }

    public void OnCategorySelect(ShopCategory category, bool scrollAndRefreshSelected)
    {
        var isNew = category != currentCategory;
        currentCategory = category;
        shopView.UpdateCategoryButtons(category);
        // If the first thing is a vehicle, the camera then goes on to where vehicles stand.
        shopPreviewManager.SetCameraByShopCategory(category, false);
        shopView.UpdateItemList(ViewsOf(category), isNew);
    }

    public void OnItemSelect(string itemName) => shopView.UpdateItem(GetItemInfoView(itemName));
    public ShopItemInfo GetItemInfo(string name) => databaseManager.GetInfo<ShopItemInfo>(name);
    public bool IsTutorialActive() => tutorialManager.IsTutorialActive();
    public void SetWeaponInPlayerHand(string weaponName) => currentWeaponName = weaponName;

    /// <summary>
    /// These two lists are put together by the controller; the other categories show a database
    /// shelf as it is.
    /// </summary>
    private bool IsBuiltList => currentCategory is ShopCategory.Discount or ShopCategory.Recommend;

    /// <summary>While the player is in the shop, only first aid takes things out of his bag.</summary>
    private void OnCountChange(StorageEventParametrs change)
    {
        // Ignores changes while the shop is closed, counts that rise or stay equal, and ids that
        // are not an ItemInfo. Support items are left out too, as their count can fall by ordinary
        // use, such as from 3 to 2 when one is taken.
        if (!IsOpened || change.NewValue >= change.OldValue
            || !databaseManager.TryGetInfo<ItemInfo>(change.ItemId, out var item) || item is SupportItemInfo) return;
        // The mark is set on the cached view, so it survives the refresh below and lasts until the
        // shop closes.
        GetItemInfoView(change.ItemId).IsUsedAtOnce = true;
        RefreshList();
    }

    private List<ShopItemInfoView> ViewsOf(ShopCategory category)
    {
        var items = category switch
        {
            ShopCategory.Discount => discountItemsForDisplay,
            ShopCategory.Recommend => defaultRecommendedItems,
            _ => itemsByCategory[category],
        };
        return items.ConvertAll(item => GetItemInfoView(item.GetName()));
    }

    private void RefreshList()
    {
        // Built lists take the whole selection path, which also updates the category buttons and
        // the camera. The category is unchanged, so the view is told in both branches that the
        // list is not new.
        if (IsBuiltList) OnCategorySelect(currentCategory, false);
        else shopView.UpdateItemList(ViewsOf(currentCategory), false);
    }

    /// <summary>The gun in the player's hand, those that he likes, armour, a medkit, and better guns that he can pay or nearly pay.</summary>
    private void FillRecommendedItems()
    {
        defaultRecommendedItems.Clear();
        // An empty hand or a weapon that is not a ranged one fails the lookup and is left out.
        if (databaseManager.TryGetInfo<RangeWeaponInfo>(currentWeaponName, out var gun)) defaultRecommendedItems.Add(gun);
        foreach (var type in favoriteGuns)
            if (FindFavorite(gameStatisticsManager.GetRates(type)) is { } favorite) defaultRecommendedItems.Set(GetItemInfo(favorite));
        defaultRecommendedItems.Add(GetItemInfo(UsableType.Armor));
        defaultRecommendedItems.Add(GetItemInfo(UsableType.SmallMedkit));
        // With 1000 money the multiplier sets the limit at 1100.
        offersManager.GetItems(out var offers, true, PriceMultiplier);
        foreach (var offer in offers) defaultRecommendedItems.Set(offer);
    }

    /// <summary>The gun that the player has used most without owning it.</summary>
    private string? FindFavorite(IReadOnlyDictionary<string, float>? rates)
    {
        var (best, most) = ((string?)null, 0f);
        // The gun must be equipped although it is not bought. As the search starts at 0 and
        // compares strictly, an unused gun is never chosen and the first of equals wins. Without
        // rates or a match the result is null, and the caller adds nothing.
        foreach (var (name, rate) in rates ?? new Dictionary<string, float>())
            if (rate > most && slotsManager.IsItemEquipped(name) && !storageManager.IsItemBought(name)) (best, most) = (name, rate);
        return best;
    }
}
