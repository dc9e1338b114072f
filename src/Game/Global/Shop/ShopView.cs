/*
 * Runs the shop screen: category buttons, a shelf of item tiles, an information panel, the
 * question for an ability slot and a live preview. Most player input goes on to the controller,
 * while the public Update methods bring the results back onto the screen. UpdateCategoryButtons
 * has to run before UpdateItemList, because the list is sorted and remembered under the category
 * set there. UpdateItem then fills the panel, changes the preview and remembers the item, which
 * later refreshes and a return of focus rely on. The preview either shows a model by itself or
 * dresses the player's double, which is kept between items and released before anything else takes
 * the stage.
 */
namespace Ostrel.Zelkor.Global;

/// <summary>A slot for an ability, on the screen that asks for one.</summary>
public sealed record AbilityEquipButton(Button Button, Pictogram AbilityIcon, int SlotIndex, bool ForActiveAbility);

[PostResolveDependency]
public sealed class ShopView : BaseView, IShopView, IBackButtonListener
{
    /// <summary>
    /// The handlers for buying, equipping, upgrading and ammunition take their item from this
    /// panel's Info, not from lastUpdatedItem.
    /// </summary>
    internal ShopItemInfoPanel itemInfoPanel = null!;
    internal Element itemContentPanel = null!;
    internal ScrollArea itemScroll = null!;

    /// <summary>A template with an <see cref="ItemViewButton"/>.</summary>
    internal Template itemViewButtonPrefab = null!;

    /// <summary>The player's double, with <see cref="ShopMannequin"/>.</summary>
    internal Template playerMannequin = null!;

    /// <summary>The part of the screen in which the chosen item is shown.</summary>
    internal Element playerviewRect = null!;
    /// <summary>
    /// Whether this panel is active also tells BackButtonClicked if the question for a slot is
    /// open, so no separate flag is kept.
    /// </summary>
    internal Element equipAbilitiesPanel = null!;
    internal AbilityEquipButton[] equipAbilitiesButtons = [];

    /// <summary>In the order in which keys lead through them.</summary>
    internal ItemTypeButton[] itemTypeButtons = [];

    [Inject] private IShopUIController controller = null!;
    [Inject] private IPoolManager poolManager = null!;
    [Inject] private IShopPreviewManager shopPreviewManager = null!;
    [Inject] private IModelPreviewManager modelPreviewManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private ITutorialManager tutorialManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private IMainUIView mainUIView = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private ShopShelf shopShelf = null!;

    /// <summary>
    /// Tiles are reused: the list grows when a shelf needs more and does not shrink. Tile i shows
    /// item i of the ordered list, and the tiles beyond the last item are hidden.
    /// </summary>
    private readonly List<ItemViewButton> itemButtons = [];

    /// <summary>The order of the items on each shelf. It stays the same until the shop is opened again.</summary>
    private readonly Dictionary<ShopCategory, List<string>> orders = [];
    /// <summary>
    /// Null while the double is not on the stage. PreviewActualModel then puts it up and
    /// initialises it again.
    /// </summary>
    private ShopMannequin? manneqiun;
    /// <summary>
    /// Outlives a loss of focus, so that OnFocus can restore the preview, but Close clears it.
    /// </summary>
    private ShopItemInfoView? lastUpdatedItem;
    /// <summary>
    /// The key into orders and the place from which Turn counts. UpdateCategoryButtons sets it.
    /// </summary>
    private ShopCategory shownCategory;
    /// <summary>
    /// Starts at negative infinity, so that before the first purchase the time since it is infinite
    /// and no click counts as a second one.
    /// </summary>
    private float buyTime = float.NegativeInfinity;

    public override IUIController? GetCurrentController() => controller;
    public override ViewType GetViewType() => ViewType.Content;

    /// <summary>
    /// The slot handlers are added without clearing earlier ones, so a second run would send each
    /// slot click twice. The category buttons clear theirs in Init.
    /// </summary>
    public override void PostResolved()
    {
        base.PostResolved();
        foreach (var slot in equipAbilitiesButtons) slot.Button.Clicked += () => controller.EquipAbilityInSlot(slot.SlotIndex);
        foreach (var button in itemTypeButtons) button.Init(OnItemTypeButtonClick);
    }

    public override void Open()
    {
        base.Open();
        UpdateCategories();
        controller.OnCategorySelect(tutorialManager.IsTutorialActive() ? ShopCategory.SubMachineGun : ShopCategory.Recommend, true);
    }

    public override void Close()
    {
        base.Close();
        // The steps below touch parts of the screen, so they are left out if the view is no longer
        // alive after the base has closed it.
        if (!this.IsAlive) return;
        equipAbilitiesPanel.Show(false);
        lastUpdatedItem = null;
        // Forgetting the orders lets the next opening sort the shelves by their current discounts.
        orders.Clear();
        shopShelf.Clear();
        shopPreviewManager.SetShopContainerActive(false);
    }

    public override void OnFocus()
    {
        base.OnFocus();
        PreviewActualModel(lastUpdatedItem);
    }

    public override void OnFocusLost()
    {
        // The double must be released while it still stands on the stage, because DeInit returns
        // its borrowed weapon and item to the pool and restores its animator.
        LetMannequinGo();
        shopPreviewManager.StopShow();
        modelPreviewManager.StopShow();
        base.OnFocusLost();
    }

    internal void Play() => canvasManager.OpenSceneView();

    /// <summary>If the shop asks for a slot, the back key only ends that question.</summary>
    public void BackButtonClicked(bool isSceneContext)
    {
        if (equipAbilitiesPanel.Object.IsActive) CloseAbilityEquipPanelClick();
        else mainUIView.Open();
    }

    /// <summary>
    /// Lists the category of each button in key order, whether or not its shelf is offered at the
    /// moment.
    /// </summary>
    public IReadOnlyList<ShopCategory> GetActiveCategories() => Array.ConvertAll(itemTypeButtons, static button => button.Category);

    public void UpdateCategories()
    {
        var discounted = controller.GetDiscountedCategory().ToHashSet();
        UpdateCategoryDiscounts(discounted);
        // The discount shelf is offered while at least one category has a discount. Turn passes
        // over it otherwise.
        foreach (var button in itemTypeButtons)
            if (button.Category == ShopCategory.Discount) button.IsOffered = discounted.Count > 0;
    }

    /// <summary>
    /// A button whose category is missing from the argument loses its mark, so callers must pass
    /// the full set and not just the changes.
    /// </summary>
    public void UpdateCategoryDiscounts(IEnumerable<ShopCategory> discountedCategories)
    {
        var discounted = discountedCategories.ToHashSet();
        foreach (var button in itemTypeButtons) button.SetDiscount(discounted.Contains(button.Category));
    }

    public void UpdateCategoryButtons(ShopCategory category)
    {
        shownCategory = category;
        foreach (var button in itemTypeButtons) button.SetSelected(button.Category == category);
    }

    public void UpdateItemList(List<ShopItemInfoView> items, bool scrollAndRefreshSelected)
    {
        // An item that was cheaper stays in its place when it is bought, or the next click would hit another one.
        if (!orders.TryGetValue(shownCategory, out var order) || !items.TrueForAll(item => order.Contains(item.Name)))
        {
            // The recommended items have an order of their own.
            IEnumerable<ShopItemInfoView> sorted = controller.IsTutorialActive() || shownCategory == ShopCategory.Recommend
                ? items : items.OrderByDescending(static item => item.Discount);
            // The sort is stable, so equal discounts keep their incoming order: 0, 20, 0, 50
            // becomes 50, 20, 0, 0, with the earlier zero first. Only names are stored, so each
            // call still shows fresh prices and counts.
            orders[shownCategory] = order = [.. sorted.Select(static item => item.Name)];
        }
        // By now each name is in the saved order, so IndexOf does not give −1. With A, B, C saved,
        // an incoming C, A has the places 2 and 0 and is shown as A, C.
        List<ShopItemInfoView> ordered = [.. items.OrderBy(item => order.IndexOf(item.Name))];
        // The shelf must have this same ordered list before the loop below asks it for pictures by
        // index.
        shopShelf.Show(ordered);
        // With five tiles and eight items, three tiles are created. A later shelf of three items
        // hides five of the eight.
        while (itemButtons.Count < ordered.Count)
            itemButtons.Add(itemViewButtonPrefab.Create(parent: itemContentPanel.Object).Find<ItemViewButton>(inactive: true)!);
        for (var i = 0; i < itemButtons.Count; i++)
        {
            itemButtons[i].Tile.Show(i < ordered.Count);
            if (i < ordered.Count) itemButtons[i].Init(ordered[i], controller.OnItemSelect,
                shopShelf.HasPicture(i) ? shopShelf.Picture : null, shopShelf.PartOf(i), localizationManager);
        }
        // An empty shelf makes the panel transparent and stops here, which leaves the remembered
        // item as it was.
        itemInfoPanel.Need<Element>().Opacity(ordered.Count > 0 ? 1 : 0);
        if (ordered.Count == 0) return;
        // The first item is chosen if the caller asks for it, if nothing was chosen yet, or if the
        // remembered item is not on this shelf.
        if (scrollAndRefreshSelected || lastUpdatedItem is null || ordered.TrueForAll(item => item.Name != lastUpdatedItem.Name))
        {
            itemScroll.Position = 0;
            itemButtons[0].TakeFocus();
            controller.OnItemSelect(ordered[0].Name);
        }
        else
        {
            // After a purchase the player goes on looking at the same item.
            controller.OnItemSelect(lastUpdatedItem.Name);
        }
    }

    public void UpdateItem(ShopItemInfoView item)
    {
        foreach (var button in itemButtons) button.Refresh(button.GetItemInfo() == item.Name);
        shopShelf.TakeInHand(item.Name);
        itemInfoPanel.Init(item, localizationManager);
        PreviewActualModel(item);
        lastUpdatedItem = item;
        // This must follow PreviewActualModel, since the model to be painted is the one which that
        // call has just put on the stage.
        if (item.ItemType == ShopItemType.Vehicle && shopPreviewManager.GetTargetModel() is { } model)
            shopShelf.Paint(model, databaseManager.GetInfo<VehicleInfo>(item.Name));
    }

    public void OpenAbilityEquipPanel(Dictionary<AbilityInfo, int> equippedAbilities, bool forActiveAbility)
    {
        equipAbilitiesPanel.Show();
        foreach (var slot in equipAbilitiesButtons)
        {
            // Wipes the icons of the previous question, since the loop below fills only the slots
            // that are in use.
            slot.AbilityIcon.Element.Opacity(0);
            slot.Button.IsInteractable = slot.ForActiveAbility == forActiveAbility;
        }
        foreach (var (ability, index) in equippedAbilities)
        {
            // An ability without an icon, or with an index that no button has, is passed over and
            // its slot stays blank.
            if (Array.Find(equipAbilitiesButtons, slot => slot.SlotIndex == index) is not { } slot || ability.Icon is not { } icon) continue;
            slot.AbilityIcon.Icon = icon;
            slot.AbilityIcon.Element.Opacity(1);
        }
        // Only slots of the asked kind can take the focus. If slots 1 and 2 are open and 1 holds
        // another ability, 2 gets it; if both hold others, 1 does; if none is open, the focus
        // stays where it is.
        var open = Array.FindAll(equipAbilitiesButtons, static slot => slot.Button.IsInteractable);
        // The slot in which the ability is already, or else the first free one.
        (Array.Find(open, slot => equippedAbilities.Any(one => one.Value == slot.SlotIndex && one.Key.GetName() == lastUpdatedItem?.Name))
            ?? Array.Find(open, slot => !equippedAbilities.ContainsValue(slot.SlotIndex)) ?? open.FirstOrDefault())?.Button.TakeFocus();
    }

    internal void CloseAbilityEquipPanelClick() => equipAbilitiesPanel.Show(false);

    /// <summary>Changes to the next shelf (1) or to the previous one (−1). After the last comes the first.</summary>
    internal void Turn(int way)
    {
        var offered = Array.FindAll(itemTypeButtons, static button => button.IsOffered);
        var at = Array.FindIndex(offered, button => button.Category == shownCategory);
        // Adding the length keeps the remainder from being negative. With four shelves, a step
        // back from 0 gives (0 − 1 + 4) % 4 = 3, and a step on from 3 gives 8 % 4 = 0.
        OnItemTypeButtonClick(offered[(at + way + offered.Length) % offered.Length].Category);
    }

    internal void Look(string item) => controller.OnItemSelect(item);
    internal void OnItemTypeButtonClick(ShopCategory category) => controller.OnCategorySelect(category, true);

    internal void OnBuyItem()
    {
        // Noted before the controller acts, so that IsSecondClick measures from the press itself.
        // The unscaled clock is also the one it compares with.
        buyTime = Time.UnscaledNow;
        controller.OnBuyItem(itemInfoPanel.Info, false, true);
    }

    internal void OnUnlockItem() => controller.OnUnlockItem(itemInfoPanel.Info);
    internal void OnEquipItem() => controller.OnEquipItem(itemInfoPanel.Info);
    internal void OnUnequipItem() => controller.OnUnequipItem(itemInfoPanel.Info);

    internal void OnItemUpgradeButtonClick()
    {
        if (!IsSecondClick(itemInfoPanel.upgradeButton)) controller.OnItemUpgradeButtonClick(itemInfoPanel.Info);
    }

    internal void OnBuyAmmo()
    {
        if (!IsSecondClick(itemInfoPanel.buyAmmoButton.Root)) controller.OnBuyAmmoForItem(itemInfoPanel.Info, false);
    }

    internal void OnBuyMaxAmmo()
    {
        if (!IsSecondClick(itemInfoPanel.buyMaxAmmoButton.Root)) controller.OnBuyAmmoForItem(itemInfoPanel.Info, true);
    }

    internal void OnBuyMaxCount() => controller.OnBuyMaxCount(itemInfoPanel.Info);
    internal void OnBuyOneItemCount() => controller.OnBuyOneItemCount(itemInfoPanel.Info);

    internal void OnOrder()
    {
        if (!IsSecondClick(itemInfoPanel.orderButton.Root)) controller.OnOrderItem(itemInfoPanel.Info);
    }

    /// <summary>
    /// The button arrays are not checked here; they start empty rather than null.
    /// </summary>
    protected override void OnCheck() => Require(itemInfoPanel is not null && itemContentPanel is not null && itemScroll is not null
        && itemViewButtonPrefab is not null && playerMannequin is not null && playerviewRect is not null && equipAbilitiesPanel is not null);

    /// <summary>
    /// The second click of an impatient hand still means the purchase, although another button lies below the pointer by now. Keys always mean that button.
    /// </summary>
    private bool IsSecondClick(Element button) =>
        Time.UnscaledNow - buyTime < ShopUIController.SecondPressTime && button.Object.Need<Button>().IsHovered;

    /// <summary>Shows a vehicle or an ability by itself, and things that are worn or held on the player's double.</summary>
    private void PreviewActualModel(ShopItemInfoView? item)
    {
        // Ends an ability's preview whatever comes next, as the other kinds are shown by
        // shopPreviewManager.
        modelPreviewManager.StopShow();
        if (item is { ItemType: ShopItemType.Ability, ShopModel: { } power })
        {
            // An ability is drawn by the other manager, so both the double and the stage's own
            // model have to go first. The stage's container and camera are still set for the
            // category.
            LetMannequinGo();
            shopPreviewManager.StopShow();
            shopPreviewManager.SetShopContainerActive(true);
            shopPreviewManager.SetCameraByShopCategory(item.Category, false);
            modelPreviewManager.StartShow(power, playerviewRect);
            return;
        }
        // Without a model, such an item does not match here and the double is shown instead.
        if (item is { ItemType: ShopItemType.Vehicle or ShopItemType.Archetype, ShopModel: { } model })
        {
            LetMannequinGo();
            shopPreviewManager.ViewModel(model, item.Category, playerviewRect, false);
            return;
        }
        // A double that is already on the stage is only dressed anew, not put up again.
        if (manneqiun is null)
        {
            if (item is null) shopPreviewManager.ViewModel(playerMannequin, PreviewCategory.Default, playerviewRect, false);
            else shopPreviewManager.ViewModel(playerMannequin, item.Category, playerviewRect, false);
            // If the stage has no model, or one without a ShopMannequin, this stays null and
            // RedressMannequin does nothing.
            manneqiun = shopPreviewManager.GetTargetModel()?.Find<ShopMannequin>();
            manneqiun?.Init(poolManager, databaseManager, preferenceManager);
        }
        RedressMannequin(controller.GetEquipedItems(item?.Name ?? ""), item);
    }

    private void RedressMannequin(List<ShopItemInfoView> items, ShopItemInfoView? chosen)
    {
        if (manneqiun is null) return;
        // Takes off whatever the previous item left on the double. None stands for the player's
        // saved variant.
        manneqiun.RedressToDefault(PersType.None);
        foreach (var item in items)
        {
            switch (databaseManager.GetInfo<ShopItemInfo>(item.Name))
            {
                // Several may be carried, but only one can be in the hand. The chosen one comes last.
                case WeaponInfo: manneqiun.SetWeaponModel(item.ShopModel); break;
                // This narrower pattern has to stand before the general ClothesInfo case, which
                // treats the rest as accessories.
                case ClothesInfo { ClothesType: ClothesType.Clothes } clothes: manneqiun.PutCloth(clothes); break;
                case ClothesInfo accessory: manneqiun.PutAccessory(accessory); break;
                // A support item that names a piece of clothing is shown by wearing that piece. If
                // it names none, the guard fails and the cases below are tried.
                case SupportItemInfo support when support.GetClothName() != "":
                    manneqiun.PutAccessory(databaseManager.GetInfo<ClothesInfo>(support.GetClothName()));
                    break;
                case ItemInfo supply:
                    manneqiun.PutItem(supply);
                    // A weapon earlier in the list may have given the left hand a grip to reach
                    // for, and this cancels it. A weapon later in the list sets it again.
                    manneqiun.TurnIkOff();
                    break;
            }
        }
        // An item without a pose leaves the animator as it is.
        if (chosen?.ShopPreviewAnim is { } pose) manneqiun.Animate(pose.AnimationClip, pose.AnimationType);
    }

    /// <summary>
    /// May be called when there is no double. Clearing the field makes the next preview create and
    /// initialise one.
    /// </summary>
    private void LetMannequinGo()
    {
        manneqiun?.DeInit();
        manneqiun = null;
    }
}
