namespace Ostrel.Zelkor.Global;

/// <summary>Fills the shelves. Buying, the items' looks and the day's discounts have files of their own.</summary>
[PostResolveDependency(typeof(IDatabaseManager), typeof(IStorageManager), typeof(ISlotsManager), typeof(IStatsManager), typeof(ITimeManager),
    typeof(ILocalizationManager), typeof(IShopView), typeof(IOffersManager))]
public sealed partial class ShopUIController : BaseUIController, IShopUIController, IPostResolved
{
    /// <summary>An item is recommended up to this many times the player's money, because he can nearly pay it.</summary>
    private const float PriceMultiplier = 1.1f;

    /// <summary>How many times the player's money an item may cost to be within reach.</summary>
    private const float Reach = 1.5f;

    /// <summary>Expensive things that the player may dream of.</summary>
    private const int
        DreamCount = 2, // how many are shown
        DreamLevels = 5; // from how many of the next levels they come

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

    private readonly List<ShopItemInfo> defaultRecommendedItems = [];
    private readonly Dictionary<ShopCategory, List<ShopItemInfo>> itemsByCategory = [];
    private ShopCategory currentCategory = ShopCategory.Recommend;
    private IReadOnlyList<ShopCategory> activeCategories = [];
    private string currentWeaponName = "";

    public void PostResolved()
    {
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
        ListDiscounts();
    }

    public override void OnClose()
    {
        adsManager.ToggleBanner(true);
        base.OnClose();
        if (weaponModsView.IsActive()) weaponModsView.Close();
        itemViewsCache.Clear();
        abilityForEquip = null;
    }

    public void OnCategorySelect(ShopCategory category, bool scrollAndRefreshSelected)
    {
        var isNew = category != currentCategory;
        currentCategory = category;
        shopView.UpdateCategoryButtons(category);
        shopView.UpdateItemList(ViewsOf(category), isNew);
        shopPreviewManager.SetCameraByShopCategory(category, false);
    }

    public void OnItemSelect(string itemName) => shopView.UpdateItem(GetItemInfoView(itemName));
    public ShopItemInfo GetItemInfo(string name) => databaseManager.GetInfo<ShopItemInfo>(name);
    public bool IsTutorialActive() => tutorialManager.IsTutorialActive();
    public void SetWeaponInPlayerHand(string weaponName) => currentWeaponName = weaponName;

    private bool IsBuiltList => currentCategory is ShopCategory.Discount or ShopCategory.Recommend;

    /// <summary>While the player is in the shop, only first aid takes things out of his bag.</summary>
    private void OnCountChange(StorageEventParametrs change)
    {
        if (!IsOpened || change.NewValue >= change.OldValue
            || !databaseManager.TryGetInfo<ItemInfo>(change.ItemId, out var item) || item is SupportItemInfo) return;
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
        if (IsBuiltList) OnCategorySelect(currentCategory, false);
        else shopView.UpdateItemList(ViewsOf(currentCategory), false);
    }

    /// <summary>Things for the weapon in the player's hand, then things that he can pay now or nearly, and one or two expensive ones.</summary>
    private void FillRecommendedItems()
    {
        var inHand = currentWeaponName != "" && databaseManager.TryGetInfo<RangeWeaponInfo>(currentWeaponName, out var gun) ? gun : null;
        ShopItemInfo[] aids = [GetItemInfo(UsableType.SmallMedkit), GetItemInfo(UsableType.Armor)];
        // Things keep their places, so that the player finds them without reading.
        List<ShopItemInfo?> places = [inHand, .. aids, .. defaultRecommendedItems.Skip(1 + aids.Length)];
        defaultRecommendedItems.Clear();
        if (inHand is not null) defaultRecommendedItems.Add(inHand);
        foreach (var aid in aids)
            if (IsForSale(aid) && IsNearlyHis(aid)) defaultRecommendedItems.Set(aid);
        var wares = activeCategories.SelectMany(category => itemsByCategory[category]).Where(IsForSale).ToList();
        var offers = wares.Where(IsNearlyHis).GroupBy(static item => item.ShopCategory)
            .Select(static shelf => shelf.MaxBy(static item => item.CurrencyPrice)!).ToHashSet();
        foreach (var type in favoriteGuns)
            if (FindFavorite(gameStatisticsManager.GetRates(type)) is { } favorite) offers.Add(GetItemInfo(favorite));
        offersManager.GetItems(out var guns, true, PriceMultiplier);
        offers.UnionWith(guns);
        foreach (var offer in offers.Where(IsForSale).Where(IsNearlyHis).OrderBy(Worth)) defaultRecommendedItems.Set(offer);
        PutInPlace(defaultRecommendedItems, places);
        foreach (var dream in wares.Where(IsDream).OrderByDescending(Worth).Take(DreamCount)) defaultRecommendedItems.Set(dream);

        bool IsForSale(ShopItemInfo item) => item.CurrencyPrice > 0 && CanBuyMore(item)
            && (item.SpecialRequirements.Count == 0 || storageManager.IsItemUnlocked(item.GetName()));
        bool IsNearlyHis(ShopItemInfo item) => item.LvlRequier <= storageManager.Lvl
            && item.CurrencyPrice <= storageManager.GetItemCount(item.CurrencyName) * Reach;
        bool IsDream(ShopItemInfo item) => item.LvlRequier > storageManager.Lvl && item.LvlRequier <= storageManager.Lvl + DreamLevels;
        int Worth(ShopItemInfo item) =>
            item.CurrencyPrice * (item.CurrencyName == SelectiveStringTagsContainer.Gems ? exchangeUiController.GetExchangeValue() : 1);
    }

    /// <summary>Things that had a place lie there again; the others fill the gaps.</summary>
    private static void PutInPlace(List<ShopItemInfo> items, List<ShopItemInfo?> places)
    {
        var shelf = new ShopItemInfo?[items.Count];
        var others = new Queue<ShopItemInfo>();
        foreach (var item in items)
        {
            var place = places.IndexOf(item);
            if (place >= 0 && place < shelf.Length) shelf[place] = item;
            else others.Enqueue(item);
        }
        for (var i = 0; i < shelf.Length; i++) items[i] = shelf[i] ?? others.Dequeue();
    }

    /// <summary>The gun that the player has used most without owning it.</summary>
    private string? FindFavorite(IReadOnlyDictionary<string, float>? rates)
    {
        var (best, most) = ((string?)null, 0f);
        foreach (var (name, rate) in rates ?? new Dictionary<string, float>())
            if (rate > most && slotsManager.IsItemEquipped(name) && !storageManager.IsItemBought(name)) (best, most) = (name, rate);
        return best;
    }
}
