namespace Ostrel.Zelkor.Mission;

/// <summary>How many of one item the player carries.</summary>
[PostResolveDependency(typeof(IStorageManager))]
public sealed class PlayerEquipmentItemDisplay : Behaviour, IBean, IPostResolved
{
    [SelectiveString("Item")] internal string itemType = "";

    /// <summary>Missing if it only matters whether the player has any.</summary>
    internal Text? amountText;

    /// <summary>Shown only for an item that the player has.</summary>
    internal Element? line;

    [Inject] private IStorageManager storageManager = null!;

    public void PostResolved()
    {
        Show(storageManager.GetItemCount(itemType));
        storageManager.AddListener<StorageChangeCountEvent>(OnChanged, EventContextType.Scene);
    }

    protected override void OnCheck() => Require((amountText is not null || line is not null) && itemType != "");

    private void OnChanged(StorageEventParametrs change)
    {
        if (change.ItemId == itemType) Show(change.NewValue);
    }

    private void Show(int count)
    {
        amountText?.Write(count);
        line?.Show(count > 0);
    }
}

/// <summary>How many are left of what the player wears on his back.</summary>
[PostResolveDependency(typeof(IStorageManager), typeof(ISlotsManager), typeof(IDatabaseManager))]
public sealed class PlayerEquipmentSupportItemDisplay : Behaviour, IBean, IPostResolved
{
    [SelectiveString("Item")] internal string[] managedItemTypes = [];
    internal Text amountText = null!;

    /// <summary>The picture of the thing.</summary>
    internal Pictogram? sign;

    /// <summary>Shown only with something on the back.</summary>
    internal Element? line;

    [Inject] private IStorageManager storageManager = null!;
    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;

    private string itemType = "";
    private bool isInfinity;

    public void PostResolved()
    {
        FindItem();
        ShowCount();
        storageManager.AddListener<StorageChangeCountEvent>(OnCountChanged, EventContextType.Scene);
        slotsManager.AddListener<SlotsEquipmentEvent>(OnEquipped, EventContextType.Scene);
    }

    protected override void OnCheck() => Require(amountText is not null);

    private void OnCountChanged(StorageEventParametrs change)
    {
        FindItem();
        if (change.ItemId == itemType) ShowCount();
    }

    private void OnEquipped(SlotsEquipmentEventParametrs change)
    {
        if (change.EquipmentType != EquipmentType.Support) return;
        FindItem();
        ShowCount();
    }

    private void FindItem()
    {
        itemType = Array.Find(managedItemTypes, slotsManager.IsItemEquipped) ?? "";
        if (itemType == "") return;
        var item = databaseManager.GetInfo<SupportItemInfo>(itemType);
        isInfinity = item.IsInfinityItem;
        if (sign is not null && item.Icon is { } icon) sign.Icon = icon;
    }

    /// <summary>The line is hidden when nothing is left. A thing that is never used up has no number.</summary>
    private void ShowCount()
    {
        var count = itemType == "" ? 0 : storageManager.GetItemCount(itemType);
        line?.Show(count > 0);
        if (isInfinity) amountText.Value = "";
        else amountText.Write(count);
    }
}
