/*
 * Fills the cards beside the map from records and keeps the state of the filter buttons. Each
 * derived card lets the base show the common parts, then casts the record to its own kind, so the
 * caller must pick the card that fits the record. The property card also lives between repaints:
 * ProcessUpdate counts its timer down and compares the price with the player's money.
 */
namespace Ostrel.Zelkor.Global;

/// <summary>A card beside the map. One kind for each kind of record.</summary>
public class BaseMapInfoPanel
{
    internal Element root = null!;
    internal Text nameText = null!, descriptionText = null!;
    internal Pictogram iconImage = null!;

    public virtual void RepaintPanel(IBaseMapInfo mapInfo)
    {
        root.Show();
        (nameText.Value, descriptionText.Value) = (mapInfo.Name, mapInfo.Description);
        if (mapInfo.IconSprite is { } icon) iconImage.Icon = icon;
    }

    public virtual void ClosePanel() => root.Show(false);
}

public sealed class QuestRewadInfoPanel : BaseMapInfoPanel
{
    /// <summary>Makes the tile of one reward.</summary>
    internal Func<RewardItem, Element> rewardTile = null!;
    internal Element contentHolder = null!, newNote = null!, oldNote = null!, starsNote = null!;

    public override void RepaintPanel(IBaseMapInfo mapInfo)
    {
        base.RepaintPanel(mapInfo);
        var quest = (QuestRewardMapInfo)mapInfo;
        newNote.Show(!quest.IsOld);
        oldNote.Show(quest.IsOld);
        starsNote.Show(quest.IsForAllStars);
        // Goes through a copy, since destroying tiles may change the list of children during the
        // loop.
        foreach (var tile in contentHolder.Object.Children.ToArray()) tile.Destroy();
        foreach (var reward in quest.Rewards) contentHolder.Add(rewardTile(reward));
    }
}

public sealed class PropertyMapInfoPanel : BaseMapInfoPanel
{
    internal Text incomeText = null!, periodText = null!, priceText = null!, timerText = null!, missingText = null!;
    internal Button buyButton = null!, collectButton = null!;
    internal Colour plain, lacking;
    internal Element missingPanel = null!, buySubPanel = null!, collectSubPanel = null!, adsHelpPanel = null!;

    private float timeLeft;
    /// <summary>
    /// The price is 0 for a bought house, so nothing is lacking there. RepaintPanel sets missing to
    /// -1, which no real lack can equal, so the next ProcessUpdate paints the amount again.
    /// </summary>
    private int price, missing;
    private bool isCounting, isHelpOpen;

    public override void RepaintPanel(IBaseMapInfo mapInfo)
    {
        base.RepaintPanel(mapInfo);
        var property = (PropertyMapInfo)mapInfo;
        (incomeText.Value, periodText.Value, priceText.Value) = ($"{property.Income}", $"{property.Period}", $"{property.Price}");
        buySubPanel.Show(!property.IsBought);
        collectSubPanel.Show(property.IsBought);
        (price, missing) = (property.IsBought ? 0 : property.Price, -1);
        (timeLeft, isCounting) = (MathF.Max(0, (float)property.TimeLeft.TotalSeconds), property.IsBought);
        // ProcessUpdate repaints the timer only when it changes, so a new card needs its first
        // painting here. For a house not yet bought this also disables the collect button.
        ShowTime();
    }

    public override void ClosePanel()
    {
        base.ClosePanel();
        // The flag is cleared along with the panel, so that the next ToggleHelp opens the help
        // again.
        adsHelpPanel.Show(isHelpOpen = false);
    }

    public void ToggleHelp() => adsHelpPanel.Show(isHelpOpen = !isHelpOpen);

    /// <summary>Call it once a frame while the map is open.</summary>
    /// <param name="exchangeable">The money that the player's gems would bring.</param>
    public void ProcessUpdate(float deltaTime, int money, long exchangeable)
    {
        // With a price of 500 and 350 in hand the lack is 150. The texts are set only when this
        // number changes, not in every frame.
        if (Math.Max(0, price - money) is var lack && lack != missing) ShowMissing(missing = lack);
        // The button also works when gems can cover the lack: 150 missing is fine if the gems
        // would bring 150 or more.
        buyButton.IsInteractable = lack <= exchangeable;
        if (!isCounting || timeLeft <= 0) return;
        var before = (int)timeLeft;
        timeLeft = MathF.Max(0, timeLeft - deltaTime);
        // Repaints once per whole second, and also on reaching 0. From 0.4 to 0 the whole second
        // stays 0, and without the second test the collect button would never be enabled.
        if ((int)timeLeft != before || timeLeft == 0) ShowTime();
    }

    private void ShowMissing(int amount)
    {
        missingPanel.Show(amount > 0);
        missingText.Value = $"{amount}";
        priceText.Colour = amount > 0 ? lacking : plain;
    }

    private void ShowTime()
    {
        var left = TimeSpan.FromSeconds(timeLeft);
        timerText.Value = $"{left.Hours}:{left.Minutes:d2}:{left.Seconds:d2}";
        // The exact comparison works because the time is clamped to 0 whenever it is set.
        collectButton.IsInteractable = isCounting && timeLeft == 0;
    }
}

/// <summary>Switches a filter of the map on and off. The filter hides the marks of other kinds.</summary>
public sealed class SortButton
{
    public required IconSortButtonType Type;
    public required Button Button;

    public bool IsActive
    {
        get;
        internal set
        {
            // Changed is called on every assignment, even if the value stays the same.
            field = value;
            Changed();
        }
    }

    internal Action Changed = static () => { };
}
