namespace Ostrel.Zelkor.Mission;

/// <summary>One line of what a quest or an activity pays.</summary>
public sealed class QuestReward : Reward;

/// <summary>What one completion pays.</summary>
public sealed class RewardContainer
{
    public int RewardExp;
    public List<QuestReward> Rewards = [];
}

/// <summary>What the first completion pays, the second, and so on. Further ones pay the same as the last in the list.</summary>
public sealed class RewardContainers
{
    internal RewardContainer[]? array;

    public int Count => array?.Length ?? 0;

    public RewardContainer this[int index]
    {
        get => array![index];
        set => array![index] = value;
    }

    public static implicit operator RewardContainers(List<RewardContainer> list) => new() { array = [.. list] };
    public static implicit operator List<RewardContainer>(RewardContainers containers) => [.. containers.array ?? []];
}

/// <summary>A weapon for sale at a discount.</summary>
public sealed class WeaponOfferContainer
{
    [SelectiveString("Weapon")] internal string itemName = "";

    /// <summary>The share of the price that is taken off.</summary>
    internal float discount;

    public string ItemName => itemName;
    public float Discount => discount;
}
