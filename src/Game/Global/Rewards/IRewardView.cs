namespace Ostrel.Zelkor.Global;

/// <summary>Shows what the player has been given; the mission screen and the menu have one each.</summary>
public interface IRewardView : IBean
{
    void Open(List<RewardItem> rewards);
}
