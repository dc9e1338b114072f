namespace Ostrel.Zelkor.Mission;

[PostResolveDependency]
public sealed class GameRewardView : BaseRewardView, IGameRewardView
{
    /// <summary>Doubles the reward for a video.</summary>
    internal Button adsButton = null!;

    /// <summary>Says what the reward is for.</summary>
    internal Text deedText = null!;

    internal Element
        yours = null!, // the line that says that the reward is the player's
        ending = null!; // shown in its place at the end of the story
    internal Text endingTitle = null!, lastWordText = null!;

    /// <summary>Closes the page and goes on with the game.</summary>
    internal Button closeButton = null!;

    [Inject] private IGameRewardUIController gameRewardUiController = null!;
    [Inject] private ICommonGameView commonGameView = null!;

    private readonly List<RewardItem> items = [];

    public override IUIController GetCurrentController() => gameRewardUiController;
    public override ViewType GetViewType() => ViewType.PopUp;

    public override void PostResolved()
    {
        base.PostResolved();
        adsButton.Clicked += gameRewardUiController.DoubleRewardClick;
        closeButton.Clicked += Close;
        Tell("", "");
    }

    /// <summary>The icons fly from their tiles to where the player finds the things later. Only now do the tiles have their final places.</summary>
    public override void Close()
    {
        for (var i = 0; i < items.Count; i++) commonGameView.RewardVisualize(items[i].Icon, RewardItemViews[i].Need<Element>(), items[i].IsWeaponReward);
        items.Clear();
        base.Close();
        Tell("", "");
    }

    public void Tell(string deed, string lastWord)
    {
        (deedText.Value, endingTitle.Value, lastWordText.Value) = (deed, deed, lastWord);
        var isEnding = lastWord != "";
        deedText.Element.Show(deed != "" && !isEnding);
        yours.Show(!isEnding);
        ending.Show(isEnding);
    }

    public void DoubleCurrentReward()
    {
        foreach (var tile in RewardItemViews) tile.DoubleAmount();
    }

    public void ToggleAdsButton(bool show) => adsButton.Element.Show(show);

    protected override void AddRewardItem(RewardItem item)
    {
        base.AddRewardItem(item);
        if (RewardItemViews.Count == 1) items.Clear();
        items.Add(item);
    }

    protected override void OnCheck()
    {
        base.OnCheck();
        Require(adsButton is not null && closeButton is not null && deedText is not null && yours is not null && ending is not null);
    }
}
