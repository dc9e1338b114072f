namespace Ostrel.Zelkor.Mission;

[PostResolveDependency]
public sealed class GameRewardView : BaseRewardView, IGameRewardView
{
    /// <summary>Offers everything once more for a video.</summary>
    internal Button adsButton = null!;

    /// <summary>What it is for.</summary>
    internal Text deedText = null!;

    /// <summary>Where the player goes on.</summary>
    internal Button closeButton = null!;

    [Inject] private IGameRewardUIController gameRewardUiController = null!;
    [Inject] private ICommonGameView commonGameView = null!;

    public override IUIController GetCurrentController() => gameRewardUiController;
    public override ViewType GetViewType() => ViewType.PopUp;

    public override void PostResolved()
    {
        base.PostResolved();
        adsButton.Clicked += gameRewardUiController.DoubleRewardClick;
        closeButton.Clicked += Close;
    }

    public void Tell(string deed)
    {
        deedText.Value = deed;
        deedText.Element.Show(deed != "");
    }

    public void DoubleCurrentReward()
    {
        foreach (var tile in RewardItemViews) tile.DoubleAmount();
    }

    public void ToggleAdsButton(bool show) => adsButton.Element.Show(show);

    protected override void AddRewardItem(RewardItem item)
    {
        base.AddRewardItem(item);
        commonGameView.RewardVisualize(item.Icon, RewardItemViews[^1].Need<Element>(), item.IsWeaponReward);
    }

    protected override void OnCheck()
    {
        base.OnCheck();
        Require(adsButton is not null && closeButton is not null && deedText is not null);
    }
}
