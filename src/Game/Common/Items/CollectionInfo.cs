namespace Ostrel.Zelkor.Common;

/// <summary>Things scattered over the city. The player is rewarded when he has found them all.</summary>
public class CollectionInfo : IInfo
{
    [SelectiveString("Collection")] internal string collectionName = "";
    internal string titleKey = "";
    internal Icon? icon;
    internal CollectionRewardContainer rewardContainer = new();

    /// <summary>Keys of things that the shop sells only after that.</summary>
    [SelectiveString("UnlockableItems")] internal string[] opens = [];

    public string TitleKey => titleKey;
    public Icon? Icon => icon;
    public IReadOnlyList<string> Opens => opens;

    public string GetName() => collectionName;
    public int GetRewardExp() => rewardContainer.rewardExp;

    /// <summary>If there are no rewards, it returns a new list, which the caller may change.</summary>
    public List<CollectionReward> GetRewards() => rewardContainer.rewards.Count > 0 ? rewardContainer.rewards : [];
}

public sealed class CollectionDatabase : Database<CollectionInfo>;

/// <summary>A collection whose pieces are dropped by others instead of lying in the city.</summary>
public sealed class DroppableCollectionInfo : CollectionInfo
{
    internal int collectionCount;

    /// <summary>How many pieces complete it.</summary>
    public int CollectionCount => collectionCount;
}

/// <summary>Collections that reward the player once more when all of them are complete.</summary>
public sealed class CollectionSetInfo : IInfo
{
    [SelectiveString("CollectionSet")] internal string collectionSetName = "";
    [SelectiveString("Collection")] internal List<string> collectionSetNames = [];
    internal CollectionRewardContainer collectionRewardContainer = new();

    public IReadOnlyList<string> CollectionSetNames => collectionSetNames;
    public CollectionRewardContainer CollectionRewardContainer => collectionRewardContainer;

    public string GetName() => collectionSetName;
}

public sealed class CollectionSetDatabase : Database<CollectionSetInfo>;

public sealed class CollectionRewardContainer
{
    internal int rewardExp;
    internal List<CollectionReward> rewards = [];
}

public sealed class CollectionReward : Reward;
