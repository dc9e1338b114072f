/*
 * Turns a ShopItemInfoView into what the shop's item panel displays: stat bars, requirement rows,
 * prices, change lines and buttons. ShopItemInfoPanel.Init is the way in: it stores the view,
 * writes the texts, and lets the view's flags decide which elements are visible and which buttons
 * can be pressed. ShowPrice and ShowQualities fill their own areas, and Offer and Write do the
 * same work for each button or price that has a currency. Nothing is bought here, so the panel is
 * only as current as the view of the last Init.
 */
namespace Ostrel.Zelkor.Global;

/// <summary>An amount with the sign of its currency.</summary>
public sealed record PriceTag(Element Root, Pictogram Coin, Text Amount);

/// <summary>A button with what it costs, and how much one gets for it.</summary>
public sealed record OfferButton(Element Root, PriceTag Price, Text? Gain = null)
{
    public bool IsInteractable { set => Root.Object.Need<Button>().IsInteractable = value; }
}

/// <summary>Shows a quality of an item as a bar: its value now, its value with every upgrade, and that of the item that the player carries instead.</summary>
public sealed class ShopItemStatView : Behaviour
{
    internal Text statName = null!, number = null!;

    /// <summary>
    /// ShowQualities looks up the item's values by this key, so a bar's place in the array does not
    /// matter.
    /// </summary>
    internal ShopItemStatType type;

    /// <summary>Draws the bar.</summary>
    internal Element shown = null!;

    /// <summary>
    /// Share, Upgraded and Carried are parts of the maximum, held between 0 and 1. With a maximum
    /// of 50, a value of 20 gives 0.4 and one of 60 gives 1.
    /// </summary>
    public float Share { get; private set; }
    public float Upgraded { get; private set; }
    public float? Carried { get; private set; }

    /// <summary>
    /// The maximum is a divisor and has to be above zero. The shares are set before Redraw, so that
    /// the bar is drawn from the new ones.
    /// </summary>
    public void Init(float baseValue, float upgradedValue, float? carried, float maxValue, IFormatProvider numbers)
    {
        (Share, Upgraded) = (Maths.Clamp01(baseValue / maxValue), Maths.Clamp01(upgradedValue / maxValue));
        // Null means that there is nothing to compare with, which is not the same as a carried
        // value of 0.
        Carried = carried is { } other ? Maths.Clamp01(other / maxValue) : null;
        // The text shows the unclamped value, with one decimal only below 10: 2.46 becomes 2.5,
        // and 24.6 becomes 25.
        number.Value = baseValue.ToString(baseValue < 10 ? "0.#" : "0", numbers);
        shown.Redraw();
    }

    protected override void OnCheck() => Require(statName is not null && number is not null && shown is not null);
}

/// <summary>One thing that must be done before an item can be bought, and how far it is.</summary>
public sealed class RequirementInfo : Behaviour
{
    internal Pictogram checkBoxImage = null!;
    internal Text shortDescription = null!, fullDescription = null!;
    internal Gauge progressionSlider = null!;
    internal Colour checkedColor, uncheckedColor;

    /// <summary>
    /// Max is assigned before Value, so the progress is set against its own maximum and not against
    /// that of the item shown before.
    /// </summary>
    public void InitInfo(RequirementRepresentation requirement)
    {
        checkBoxImage.Colour = requirement.IsFulfilled ? checkedColor : uncheckedColor;
        (shortDescription.Value, fullDescription.Value) = (requirement.ShortDescription, requirement.FullDescription);
        (progressionSlider.Max, progressionSlider.Value) = (requirement.MaxProgression, requirement.CurrentProgression);
    }

    protected override void OnCheck() => Require(checkBoxImage is not null && shortDescription is not null && progressionSlider is not null);
}

/// <summary>A stat of the character, and by how much it would change.</summary>
public sealed record ChangeLine(Element Root, Pictogram Icon, Text Name, Text Difference);

/// <summary>Shows the chosen item, with buttons for everything that can be done with it.</summary>
public sealed class ShopItemInfoPanel : Behaviour
{
    internal Text captionText = null!, mainDescriptionText = null!, countText = null!, requiredLevelText = null!, ammoTotalCountText = null!;

    /// <summary>Each is shown only in one case.</summary>
    internal Element
        requirementPanel = null!, // the player's level is too low
        shortPanel = null!, // money is short
        gemsPanel = null!, // gems can make up for that
        countPanel = null!, ammoCountPanel = null!; // there is something to count
    internal Element pricePanel = null!, discountPanel = null!;
    internal PriceTag price = null!, shortPrice = null!, gemsPrice = null!;
    internal Text priceBefore = null!, discountText = null!;
    /// <summary>
    /// Matched to the item's stats by type, while changes and requirementsPanel are filled by
    /// position. The length of those two arrays limits how many entries can be seen.
    /// </summary>
    internal ShopItemStatView[] statsPanel = [];
    internal Element carriedNote = null!;

    /// <summary>Says where the player's vehicle is, when it can't be brought.</summary>
    internal Element whereNote = null!;
    internal Text whereText = null!;

    /// <summary>Says why there is one piece fewer in the bag than the player has just bought.</summary>
    internal Text usedText = null!;

    /// <summary>Names the weapon that the chosen one would replace.</summary>
    internal Text replacedText = null!;
    internal ChangeLine[] changes = [];
    internal RequirementInfo[] requirementsPanel = [];

    internal Element buyButton = null!, unlockButton = null!, equipButton = null!, unequipButton = null!, upgradeButton = null!;
    internal OfferButton orderButton = null!, buyAmmoButton = null!, buyMaxAmmoButton = null!, buyOneItemButton = null!, buyMaxCountButton = null!;

    /// <summary>Money and gems.</summary>
    internal Icon money = null!, gems = null!;
    internal Colour moneyColour, gemsColour, gainColour, lossColour, plain, lacking;

    /// <summary>
    /// The view passed to the last Init, held by reference. It starts as an empty view, so it is
    /// not null before the first Init.
    /// </summary>
    public ShopItemInfoView Info { get; private set; } = new();

    public void Init(ShopItemInfoView item, ILocalizationManager words)
    {
        // Has to come before the calls of Offer, which asks Info what the player can pay.
        Info = item;
        (captionText.Value, mainDescriptionText.Value) = (item.Caption, item.Descr);
        ShowPrice(item, words);
        ShowQualities(item, words);
        for (var i = 0; i < requirementsPanel.Length; i++)
        {
            // Rows beyond the item's list are hidden, and all rows are once the item is unlocked.
            requirementsPanel[i].Need<Element>().Show(!item.IsUnlocked && i < item.Requirements.Count);
            if (i < item.Requirements.Count) requirementsPanel[i].InitInfo(item.Requirements[i]);
        }
        requirementPanel.Show(!item.IsLevelReached);
        requiredLevelText.Value = string.Format(words.Translate("From level {0}"), item.LevelReq);
        countPanel.Show(item.HasCount);
        countText.Value = $"{item.Count} / {item.MaxCount}";
        usedText.Element.Show(item.IsUsedAtOnce);
        // Items with a count are left out, because the count panel and the buttons for one or all
        // missing pieces serve them.
        var hasAmmo = item is { IsPurchased: true, HasAmmo: true, HasCount: false };
        ammoCountPanel.Show(hasAmmo);
        ammoTotalCountText.Value = $"{item.AmmoCount} / {item.MaxAmmo}";

        unlockButton.Show(!item.IsUnlocked);
        unlockButton.Object.Need<Button>().IsInteractable = item.MeetsRequirements;
        // Once a support item is owned, further pieces are sold by buyOneItemButton, so the large
        // button gives way.
        buyButton.Show(item.CanBeBought && !(item.IsSupportItem && item.IsOwned));
        // For a price in money, CanPay also counts what the gems would bring. The button therefore
        // stays alive when an exchange could close the gap.
        buyButton.Object.Need<Button>().IsInteractable = item.CanPay(item.UnitCost, item.CurrencyName);
        equipButton.Show(item is { IsOwned: true, IsEquiped: false });
        unequipButton.Show(item is { IsOwned: true, IsEquiped: true, IsAutoEquipped: false });
        upgradeButton.Show(item is { IsPurchased: true, IsModable: true });

        whereNote.Show(item is { IsPurchased: true, Orderable: true, CanOrder: false });
        // Only the text for a distant vehicle has a place for the metres; the others ignore the
        // argument.
        whereText.Value = string.Format(words.Translate(WhereIs(item)), item.MetresAway);
        Offer(orderButton, item is { IsPurchased: true, CanOrder: true }, true, item.OrderPrice, item.OrderCurrencyName, 0);
        // A whole clip must fit. With clips of 30 and room for 20, this button is dead, while the
        // next one still sells 20.
        Offer(buyAmmoButton, hasAmmo, item.AmmoToFull >= item.AmmoClipSize, item.AmmoClipCost, item.AmmoCurrencyName, item.AmmoClipSize);
        Offer(buyMaxAmmoButton, hasAmmo, item.AmmoToFull > 0, item.AmmoMaxCost, item.AmmoCurrencyName, item.AmmoToFull);
        var hasRoom = item.HasCount && item.Count < item.MaxCount && item is { IsLevelReached: true, IsUnlocked: true };
        // The first one is bought by the large button.
        var isOneMore = hasRoom && item.IsOwned && (item.IsSupportItem || item.IsConsumableWeapon);
        // A further piece of a weapon that is its own ammunition is sold as a clip, so price and
        // gain are those of a clip.
        Offer(buyOneItemButton, isOneMore, true, item.IsConsumableWeapon ? item.AmmoClipCost : item.UnitCost, item.CurrencyName,
            item.IsConsumableWeapon ? item.AmmoClipSize : 1);
        // With one piece missing, this would do the same as a single purchase, so it appears from
        // two upwards: 3 of 5 offers +2.
        Offer(buyMaxCountButton, hasRoom && item.MissingCount > 1, true, item.MaxCountCost, item.CurrencyName, item.MissingCount);
    }

    protected override void OnCheck() => Require(captionText is not null && buyButton is not null && price is not null);

    private void ShowPrice(ShopItemInfoView item, ILocalizationManager words)
    {
        // An item without a count keeps its price while it is locked or above the player's level,
        // until he owns it. One with a count shows it only while it can be bought.
        var isForSale = item.CanBeBought || !item.IsPurchased && !item.HasCount;
        pricePanel.Show(isForSale);
        Write(price, item.UnitCost, item.CurrencyName);
        // Marks a lack of money even if gems could make up for it. Offer is milder and marks a
        // price only when gems do not help either.
        price.Amount.Colour = item.ShortOf > 0 ? lacking : plain;
        discountPanel.Show(item.HasDiscount());
        priceBefore.Value = OstrelUtils.FormatNumber(item.Price);
        discountText.Value = words.Percent(-item.WrittenDiscount);
        var isForDelivery = item is { IsPurchased: true, CanOrder: true };
        // ShortOf means the item or, for an owned vehicle, its delivery. It is shown only if one
        // of the two is possible, and its currency is chosen by the same case.
        var isShort = (item.CanBeBought || isForDelivery) && item.ShortOf > 0;
        shortPanel.Show(isShort);
        Write(shortPrice, item.ShortOf, isForDelivery ? item.OrderCurrencyName : item.CurrencyName);
        gemsPanel.Show(isShort && item.GemsForRest > 0);
        Write(gemsPrice, item.GemsForRest, SelectiveStringTagsContainer.Gems);
    }

    /// <summary>
    /// The last case also catches None, but then whereNote is hidden and the text is not seen.
    /// </summary>
    private static string WhereIs(ShopItemInfoView item) => item.Obstacle switch
    {
        DeliveryObstacle.IsDriven => "You came in it",
        DeliveryObstacle.StandsNear => "It stands close by",
        DeliveryObstacle.StandsFar => "It waits {0} m away",
        DeliveryObstacle.NoLand => "It waits on land",
        _ => "There is no kerb in here",
    };

    private void ShowQualities(ShopItemInfoView item, ILocalizationManager words)
    {
        foreach (var bar in statsPanel)
        {
            // For clothes the panel shows what they change, and not these bars.
            var isKnown = item.Stats.TryGetValue(bar.type, out var stat) && item.ItemType == ShopItemType.Weapon;
            // A bar without a value is hidden and not initialised, so it keeps its old numbers
            // unseen.
            bar.Need<Element>().Show(isKnown);
            if (isKnown)
                bar.Init(stat.Current, stat.Upgraded, item.Carried.TryGetValue(bar.type, out var other) ? other : null,
                    ShopUIController.GetStatMaxValue(bar.type), words.NumbersOf());
        }
        carriedNote.Show(item.Carried.Count > 0);
        replacedText.Element.Show(item is { IsEquiped: false, Replaced: not "" });
        replacedText.Value = string.Format(words.Translate("Takes the place of: {0}"), item.Replaced);
        for (var i = 0; i < changes.Length; i++)
        {
            changes[i].Root.Show(i < item.Changes.Count);
            if (i >= item.Changes.Count) continue;
            var (icon, name, before, after, isBetter) = item.Changes[i];
            if (icon is not null) changes[i].Icon.Icon = icon;
            // Shares are shown in percent.
            var isShare = MathF.Abs(before) <= 1.5f && MathF.Abs(after) <= 1.5f;
            changes[i].Name.Value = name;
            // From 1 to 1.2 is a change of 0.2 and goes to Percent; from 100 to 125 is written as
            // +25. Both formats force the sign.
            changes[i].Difference.Value = isShare ? words.Percent(after - before, "+0;-0") : (after - before).ToString("+0.#;-0.#", words.NumbersOf());
            // The colour follows IsBetter and not the sign, since a lower value can be the better
            // one.
            changes[i].Difference.Colour = isBetter ? gainColour : lossColour;
        }
    }

    /// <summary>
    /// Needs Info to be set. A hidden button is left as it was. The price colour depends on the
    /// money alone, so a button that is dead for lack of room still has a plain price.
    /// </summary>
    private void Offer(OfferButton button, bool isShown, bool isInteractable, int cost, string currency, int gain)
    {
        button.Root.Show(isShown);
        if (!isShown) return;
        var canPay = Info.CanPay(cost, currency);
        button.IsInteractable = isInteractable && canPay;
        Write(button.Price, cost, currency);
        button.Price.Amount.Colour = canPay ? plain : lacking;
        if (button.Gain is not null) button.Gain.Value = $"+{gain}";
    }

    /// <summary>
    /// Any currency other than gems gets the sign of money.
    /// </summary>
    private void Write(PriceTag tag, int amount, string currency)
    {
        tag.Amount.Value = OstrelUtils.FormatNumber(amount);
        (tag.Coin.Icon, tag.Coin.Colour) = currency == SelectiveStringTagsContainer.Gems ? (gems, gemsColour) : (money, moneyColour);
    }
}
