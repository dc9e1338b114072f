namespace Ostrel.Zelkor.Global;

/// <summary>An amount of a thing, to be given to the player through <see cref="IStorageManager.GiveReward"/>.</summary>
public class Reward
{
    public string RewardName = "None";
    public int Count;
}

/// <summary>How a reward is shown.</summary>
public sealed class RewardItem
{
    public Icon? Icon;
    public string TitleKey = "";
    public int Amount;
    public bool IsWeaponReward;

    /// <summary>Whether the amount is shown.</summary>
    public bool IsPlural;

    /// <summary>A plain tile with the sign and the amount of one reward.</summary>
    public static RewardItem ConvertToRewardItem(IDatabaseManager databaseManager, Reward reward) => new()
    {
        Icon = databaseManager.GetInfo<IInfo>(reward.RewardName) switch
        {
            ShopItemInfo item => item.Icon,
            CurrencyInfo currency => currency.RewardIcon,
            _ => null,
        },
        Amount = reward.Count,
        IsPlural = true,
    };
}
