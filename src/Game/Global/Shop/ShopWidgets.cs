namespace Ostrel.Zelkor.Global;

/// <summary>Opens a shelf of the shop.</summary>
public sealed class ItemTypeButton : Behaviour, ICategoryButton
{
    internal ShopCategory category;
    internal Button button = null!;

    /// <summary>Shown while something on the shelf is cheaper.</summary>
    internal Element? discount;

    /// <summary>Called when another shelf is open, or the shelf is no longer there.</summary>
    internal Action changed = static () => { };

    public ShopCategory Category => category;
    public bool IsSelected { get; private set; }

    /// <summary>Without discounts there is no shelf for them.</summary>
    public bool IsOffered
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            changed();
        }
    } = true;

    public void Init(Action<ShopCategory> onClick)
    {
        button.ClearClicked();
        button.Clicked += () => onClick(category);
    }

    public void SetDiscount(bool isDiscounted) => discount?.Show(isDiscounted);

    public void SetSelected(bool isSelected)
    {
        IsSelected = isSelected;
        changed();
    }

    protected override void OnCheck() => Require(button is not null);
}

/// <summary>An item on its shelf. The mouse chooses it by a press, keys by going there, so that Enter is free to buy it.</summary>
public sealed class ItemViewButton : Behaviour, IPointerClick
{
    internal Image image = null!;

    /// <summary>Shown for an item without a picture.</summary>
    internal Pictogram icon = null!;
    internal Text captionText = null!, priceText = null!, ammoCount = null!, discountText = null!, noteText = null!;
    internal Pictogram currencyIcon = null!, noteIcon = null!;
    internal Element price = null!, note = null!, ammoPanel = null!, discount = null!;
    internal Button button = null!;

    /// <summary>Money, gems, a lock and a tick.</summary>
    internal Icon money = null!, gems = null!, locked = null!, owned = null!;
    internal Colour moneyColour, gemsColour, plain, faint, lacking;

    private string itemName = "";
    private Action<string>? onClick;

    public bool IsSelected { get; private set; }

    /// <summary>The whole tile, as it stands on the shelf.</summary>
    public Element Tile => Object.Parent!.Need<Element>();

    public string GetItemInfo() => itemName;
    public void TakeFocus() => button.TakeFocus();

    public void Init(ShopItemInfoView info, Action<string> onClick, Picture? picture, Vector4 part, ILocalizationManager words)
    {
        (itemName, this.onClick) = (info.Name, onClick);
        (image.Picture, image.Part) = (picture, part);
        icon.Element.Show(picture is null && info.Icon is not null);
        if (info.Icon is not null) icon.Icon = info.Icon;
        captionText.Value = info.Caption;
        ammoCount.Write($"{info.AmmoCount + info.AmmoInCartridge:##00}");
        ammoPanel.Show(info is { HasAmmo: true, IsPurchased: true, IsConsumableWeapon: false });
        discount.Show(info.HasDiscount());
        discountText.Value = words.Percent(-info.WrittenDiscount);

        var isClosed = !info.IsLevelReached || !info.IsUnlocked;
        var canBuy = info.CanBeBought;
        image.Tint = Colour.White.Share(isClosed ? 0.35f : 1);
        captionText.Colour = isClosed ? faint : plain;
        price.Show(canBuy);
        note.Show(!canBuy);
        priceText.Value = OstrelUtils.FormatNumber(info.UnitCost);
        priceText.Colour = info.ShortOf > 0 ? lacking : plain;
        var isInGems = info.CurrencyName == SelectiveStringTagsContainer.Gems;
        (currencyIcon.Icon, currencyIcon.Colour) = isInGems ? (gems, gemsColour) : (money, moneyColour);
        noteIcon.Icon = isClosed ? locked : owned;
        noteText.Value = info switch
        {
            { IsLevelReached: false } => string.Format(words.Translate("From level {0}"), info.LevelReq),
            { IsUnlocked: false } => words.Translate("Locked"),
            { HasCount: true } => $"{info.Count} / {info.MaxCount}",
            { IsEquiped: true, IsAutoEquipped: false } => words.Translate("In use"),
            _ => words.Translate("Yours"),
        };
    }

    public void Refresh(bool isSelected)
    {
        IsSelected = isSelected;
        Need<Element>().Redraw();
    }

    void IPointerClick.OnPointerClick(Pointer pointer) => onClick?.Invoke(itemName);

    protected override void OnCheck() => Require(image is not null && button is not null);

    /// <summary>The mouse moves the focus wherever it passes, but that chooses nothing.</summary>
    protected override void OnCreate() => button.Reached += () => onClick?.Invoke(itemName);
}
