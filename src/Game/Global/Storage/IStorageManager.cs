namespace Ostrel.Zelkor.Global;

/// <summary>
/// Counts what the player owns, money included, by content id. Every change is saved and raises
/// <see cref="StorageChangeCountEvent"/>; <c>forceSave</c> also writes it to the disk at once.
/// </summary>
public interface IStorageManager : IBean, IEventController<StorageEvent, StorageEventParametrs>
{
    bool IsItemBought(string itemID);
    bool IsItemUnlocked(string itemID);
    void UnlockItem(string itemID);

    /// <summary>0 for a thing that the player has never had.</summary>
    int GetItemCount(string itemID);

    void SetItemCount(string itemID, int newCount, bool forceSave);

    /// <summary>Appends what the reward screens show. Gives nothing.</summary>
    void GetUIRewardItems(IReadOnlyList<Reward> rewards, List<RewardItem> uiRewards);

    /// <summary>A weapon or clothes that the player has already are not given again.</summary>
    void GiveReward(Reward reward);

    /// <summary>Adds a signed amount. The count never falls below 0.</summary>
    void ChangeItemCount(string itemID, int amount, bool forceSave);

    /// <summary>Appends the record of everything that the player owns.</summary>
    void GetAllItems(List<IInfo> allItems);

    /// <summary>The id under which the cartridges in a weapon's clip are counted.</summary>
    string GetAmmoTypeCartridge(string weaponName);

    int Money { get; set; }
    int Gems { get; set; }
    int Lvl { get; set; }
    int SkillPoints { get; set; }
}
