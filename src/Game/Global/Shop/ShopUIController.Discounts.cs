/*
 * Draws the day's discounted items from the active shop categories, each with the share that is
 * taken off its price. The draw needs the server's time: if that is known at the start the set is
 * made at once, otherwise a listener waits for the sync, then makes the set and updates the view.
 * The set replaces discountItems as a whole, and the display list and the discounted categories
 * are filtered from it by what the player can still buy.
 */
namespace Ostrel.Zelkor.Global;

/// <summary>Chooses what is cheaper today. It is the same for all who play that day.</summary>
public sealed partial class ShopUIController
{
    private const long SecInDay = 86400;
    private const int MinDiscountCount = 3, MaxDiscountCount = 5;
    private const float MinDiscount = 0.1f, MaxDiscount = 0.6f;

    private IReadOnlyDictionary<ShopItemInfo, float> discountItems = new Dictionary<ShopItemInfo, float>();
    private List<ShopItemInfo> discountItemsForDisplay = [];
    private string specialDiscountItem = "";

    public void SetFreePrice(string itemName) => specialDiscountItem = itemName;

    public IReadOnlyDictionary<ShopItemInfo, float> GetDiscountedItems(bool onlyCanBuyMore) => !onlyCanBuyMore ? discountItems
        : discountItems.Where(pair => pair.Key.CurrencyPrice >= 1 && CanBuyMore(pair.Key)).ToDictionary();

    public IEnumerable<ShopCategory> GetDiscountedCategory() =>
        discountItems.Keys.Where(CanBuyMore).Select(static info => info.ShopCategory).ToHashSet();

    private void StartDiscounts()
    {
        if (timeManager.GetServerTime()) discountItems = DiscountSelect(MinDiscountCount, MaxDiscountCount, MinDiscount, MaxDiscount);
        else timeManager.AddListener<ServerTimeSyncEvent>(OnDelayedServerTimeSync, EventContextType.Global);
    }

    private void OnDelayedServerTimeSync(TimeManagerEventParams eventParams)
    {
        // The listener goes first, so that a later sync does not draw again.
        timeManager.RemoveListener<ServerTimeSyncEvent>(OnDelayedServerTimeSync, EventContextType.Global);
        discountItems = DiscountSelect(MinDiscountCount, MaxDiscountCount, MinDiscount, MaxDiscount);
        shopView.UpdateCategoryDiscounts(GetDiscountedCategory());
        ListDiscounts();
        shopView.UpdateCategories();
    }

    private void ListDiscounts() => discountItemsForDisplay = [.. GetDiscountedItems(true).Keys];

    private Dictionary<ShopItemInfo, float> DiscountSelect(int countFrom, int countTo, float probabilityFrom, float probabilityTo)
    {
        var chosen = new Dictionary<ShopItemInfo, float>();
        if (!timeManager.GetServerTime(out var now)) return chosen;
        // The seed is the number of whole days since the epoch: 1,000,000 seconds give 11, as does
        // any second up to 1,036,799. All draws below share one sequence, so changing their order
        // or number, or the order of the shelves, changes the day's set.
        var random = new RandomSource((int)((long)(now - DateTime.UnixEpoch).TotalSeconds / SecInDay));
        var count = OstrelUtils.Range(random, countFrom, countTo + 1);
        // There may be fewer to choose from.
        count = Math.Min(count, activeCategories.SelectMany(category => itemsByCategory[category]).Where(IsEligible).Distinct().Count());
        // Repeats and empty shelves are simply drawn again. The loop still ends, because count was
        // capped at the number of different eligible items on these same shelves.
        while (chosen.Count < count)
        {
            var shelf = itemsByCategory[activeCategories[OstrelUtils.Range(random, 0, activeCategories.Count)]];
            if (shelf.Count == 0) continue;
            var item = shelf[OstrelUtils.Range(random, 0, shelf.Count)];
            if (IsEligible(item) && !chosen.ContainsKey(item)) chosen[item] = OstrelUtils.Range(random, probabilityFrom, probabilityTo);
        }
        return chosen;

        static bool IsEligible(ShopItemInfo item) => item.SpecialRequirements.Count == 0;
    }
}
