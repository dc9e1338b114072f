namespace Ostrel.Zelkor.Mission;

/// <summary>Tells the player that he has money to spend, needs ammunition or can learn a skill.</summary>
/// <param name="currency">The currency that the player needs for the shop.</param>
/// <param name="plenty">The amount of this currency from which on a look into the shop is worthwhile.</param>
/// <param name="animationTime">Seconds for which the button of the shop then moves.</param>
internal sealed class ShopOffers(string currency, int plenty, float animationTime) : IPostInject
{
    /// <summary>Seconds after a new level in which the button for skills is shown.</summary>
    private const float LvlUpTimeShowing = 60;

    [Inject] private ICommonGameView view = null!;
    [Inject] private IShopUIController shopUIController = null!;
    [Inject] private IExpManager expManager = null!;
    [Inject] private IInventoryManager inventoryManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private ITutorialManager tutorialManager = null!;

    private AmmoOfferPopUp ammoOfferController = null!;
    private bool isOpen, isEnoughCurrency, canLearn;
    private float timeFromStartAnimation, lastLvlUpShownTime = -1;

    /// <summary>Whether the gun in hand has no cartridges left and gets none by itself.</summary>
    public bool IsOutOfAmmo => inventoryManager.GetCurrentWeapon() is { WeaponType: not (WeaponType.Melee or WeaponType.LaserVision) }
        && inventoryManager.GetLoadedAmmo() <= 0 && inventoryManager.GetTotalAmmo() <= 0;

    public void PostInject()
    {
        ammoOfferController = new(storageManager, databaseManager, playerManager, gameStatisticsManager);
        isEnoughCurrency = storageManager.GetItemCount(currency) >= plenty;
        expManager.AddListener<PlayerLevelUpEvent>(_ => lastLvlUpShownTime = Time.Now, EventContextType.Scene);
        inventoryManager.AddListener<ChangeAmmoCountEvent>(_ => OfferAmmo(), EventContextType.Scene);
        inventoryManager.AddListener<ChangeCurrentWeaponEvent>(_ => OfferAmmo(), EventContextType.Scene);
        storageManager.AddListener<StorageChangeCountEvent>(OnAmountChange, EventContextType.Scene);
    }

    public void Open()
    {
        (isOpen, canLearn) = (true, storageManager.CanLearn(databaseManager));
        // Skill points that were left from before count as well.
        if (storageManager.SkillPoints > 0 && lastLvlUpShownTime < 0) lastLvlUpShownTime = Time.Now;
        view.SetDiscountItems(shopUIController.GetDiscountedItems(true).Count);
        OfferAmmo();
    }

    public void Close() => isOpen = false;

    public void Update()
    {
        timeFromStartAnimation += Time.Delta;
        view.SetShopButtonAnimationState(isEnoughCurrency && timeFromStartAnimation < animationTime || IsOutOfAmmo);
        view.ShowLevelUpButton(canLearn && lastLvlUpShownTime >= 0 && Time.Now - lastLvlUpShownTime < LvlUpTimeShowing);
    }

    public void BuyMaxNeededAmmo() => ammoOfferController.BuyMaxNeededAmmo();

    private void OnAmountChange(StorageEventParametrs change)
    {
        // With more money the player can buy more cartridges.
        OfferAmmo();
        if (change.ItemId == SelectiveStringTagsContainer.SkillPoints) canLearn = storageManager.CanLearn(databaseManager);
        if (change.ItemId != currency) return;
        var isEnough = change.NewValue >= plenty;
        if (isEnough && !isEnoughCurrency) timeFromStartAnimation = 0;
        isEnoughCurrency = isEnough;
    }

    private void OfferAmmo()
    {
        if (!isOpen || tutorialManager.IsTutorialActive()) return;
        var isOffered = IsOutOfAmmo && ammoOfferController.IsEnoughMoneyForAmmoBuy(inventoryManager.GetCurrentWeapon());
        if (isOffered && ammoOfferController.TryGetPrice(out var price, out var currencyName))
            view.SetAmmoOfferPrice(price, databaseManager.GetInfo<CurrencyInfo>(currencyName).Icon);
        view.SetAmmoOfferButtonState(isOffered);
    }
}
