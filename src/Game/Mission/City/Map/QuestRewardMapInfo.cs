namespace Ostrel.Zelkor.Mission;

/// <summary>The map's card for a quest, with what it pays.</summary>
public sealed class QuestRewardMapInfo : IBaseMapInfo
{
    public string Name { get; set; } = "";
    public Icon? IconSprite { get; set; }
    public string Description { get; set; } = "";

    /// <summary>The player has won it already, and may do it again.</summary>
    public bool IsOld { get; set; }

    /// <summary>The reward shown is for all stars; with fewer stars it is less.</summary>
    public bool IsForAllStars { get; set; }
    public List<RewardItem> Rewards { get; set; } = [];
}
