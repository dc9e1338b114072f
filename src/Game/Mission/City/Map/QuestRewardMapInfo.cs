namespace Ostrel.Zelkor.Mission;

/// <summary>The map's card for a quest, with what it pays.</summary>
public sealed class QuestRewardMapInfo : IBaseMapInfo
{
    public string Name { get; set; } = "";
    public Icon? IconSprite { get; set; }
    public string Description { get; set; } = "";
    public List<RewardItem> Rewards { get; set; } = [];
}
