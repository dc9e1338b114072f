/*
 * Fills a container with pooled tiles, one for each reward. Open returns the tiles of the last
 * showing to the pool, has AddRewardItem fetch and fill new ones, and then opens the view itself.
 * RewardItemViews records the tiles in use, so whatever adds a tile must enter it there or it will
 * not be returned.
 */
namespace Ostrel.Zelkor.Global;

/// <summary>Lists what the player has got.</summary>
public abstract class BaseRewardView : BaseView, IRewardView
{
    /// <summary>A template with a <see cref="RewardItemView"/>.</summary>
    internal Template itemViewPrefab = null!;
    internal Element contentHolder = null!;

    /// <summary>Shown when there is more than fits.</summary>
    internal Element[] arrows = [];
    internal ScrollArea? scrollRect;
    internal int itemCountToShowArrows = 2;

    [Inject] protected IPoolManager poolManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;

    protected List<RewardItemView> RewardItemViews { get; } = [];

    /// <summary>Stays closed if there is nothing to show.</summary>
    public virtual void Open(List<RewardItem> rewards)
    {
        // Leaves before anything is cleared, so a null or empty list keeps the earlier tiles.
        if (rewards is null or []) return;
        foreach (var tile in RewardItemViews) poolManager.ReturnToPool(tile);
        RewardItemViews.Clear();
        foreach (var arrow in arrows) arrow.Show(rewards.Count > itemCountToShowArrows);
        foreach (var reward in rewards) AddRewardItem(reward);
        Open();
        scrollRect?.Position = 0;
    }

    protected virtual void AddRewardItem(RewardItem item)
    {
        var tile = poolManager.GetFromPool<RewardItemView>(itemViewPrefab);
        tile.Setup(item.Icon, item.Amount, item.IsPlural);
        // Written even without a key, because a pooled tile may still carry its last name.
        tile.Name(item.TitleKey is "" ? "" : localizationManager.Translate(item.TitleKey));
        contentHolder.Add(tile.Need<Element>());
        RewardItemViews.Add(tile);
    }

    protected override void OnCheck() => Require(itemViewPrefab is not null && contentHolder is not null);
}
