/*
 * Offers a fixed amount of credits or gems for watching a video. The chosen tab sets the picture
 * and the amount, while a slow timer has AdsStatusUpdate ask whether a video is ready and
 * ShowReady adjust the button. A click runs the video, and if it is finished, Pay adds the reward
 * to storage, shows it in the reward view and tracks it.
 */
namespace Ostrel.Zelkor.Global;

[PostResolveDependency]
public sealed class FreeCurrencyPanel : BaseView, IFreeCurrencyView
{
    private const int MoneyForAds = 500, GemsForAds = 10;
    private const float CheckInterval = 10;
    private const string NothingKey = "Nothing on at the moment";

    internal Pictogram IconImage = null!;
    internal Text CurrencyText = null!, WaitText = null!;
    internal Button Button = null!;

    internal Element
        SandWatch = null!, // shown while no video is ready
        LinesAnimation = null!; // shown while one is
    internal Icon moneySprite = null!, gemSprite = null!;
    internal Colour moneyColour, gemColour;
    internal Selection tabs = null!;

    [Inject] private IAdsManager adsManager = null!;
    [Inject] private IStation station = null!;
    [Inject] private IGameplayTrackingManager gameplayTrackingManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IRewardView rewardView = null!;
    [Inject] private ILocalizationManager localizationManager = null!;

    private FreeCurrencyTab currentTab;
    private SlowUpdateProc slowUpdateProc = null!;

    public override IUIController? GetCurrentController() => null;
    public override ViewType GetViewType() => ViewType.Content;

    public override void PostResolved()
    {
        base.PostResolved();
        slowUpdateProc = new(AdsStatusUpdate, CheckInterval);
        tabs.Changed += chosen => ShowTab(chosen == 0 ? FreeCurrencyTab.Credits : FreeCurrencyTab.Gems);
    }

    public override void Open() => Open(FreeCurrencyTab.Credits);

    public void Open(FreeCurrencyTab tab)
    {
        if (!IsOpened)
        {
            base.Open();
            slowUpdateProc.CallTick(resetTimer: true);
        }
        // The enum value of Gems is 100, so the tab's index is chosen here and not cast.
        tabs.Chosen = tab == FreeCurrencyTab.Gems ? 1 : 0;
        // Shows the tab whether or not setting Chosen raises Changed. A second run merely assigns
        // the same values.
        ShowTab(tab);
    }

    internal void AdsClicked()
    {
        // Asked again at the click, because the button shows the result of the last check, which
        // may be out of date.
        if (!adsManager.IsRewardReady()) return;
        // Disables the button before the video starts, so that a second click cannot start
        // another. The callback's status update sets it anew.
        ShowReady(false);
        // Kept in a local because currentTab can change before the callback comes. The player is
        // paid in the currency that was clicked.
        var tab = currentTab;
        adsManager.RunRewardAds(result =>
        {
            if (result == AdsResult.Finished) Pay(tab);
            AdsStatusUpdate();
        });
    }

    protected override void OnCheck() =>
        Require(IconImage is not null && CurrencyText is not null && WaitText is not null && Button is not null && tabs is not null);

    protected override void OnFrame() => slowUpdateProc.ProceedOnFixedUpdate(Time.UnscaledDelta);

    /// <summary>
    /// Both the label and the payment take their figure from here, so the amount shown is the
    /// amount paid.
    /// </summary>
    private static int AmountOf(FreeCurrencyTab tab) => tab == FreeCurrencyTab.Gems ? GemsForAds : MoneyForAds;

    private void Pay(FreeCurrencyTab tab)
    {
        var reward = new Reward
        {
            RewardName = tab == FreeCurrencyTab.Gems ? SelectiveStringTagsContainer.Gems : SelectiveStringTagsContainer.DefaultCurrency, Count = AmountOf(tab),
        };
        storageManager.ChangeItemCount(reward.RewardName, reward.Count, true);
        var tiles = new List<RewardItem>();
        storageManager.GetUIRewardItems([reward], tiles);
        rewardView.Open(tiles);
        gameplayTrackingManager.TrackEvent(TrackingId.FreeGemsMoney, 1);
    }

    private void ShowTab(FreeCurrencyTab tab)
    {
        currentTab = tab;
        (IconImage.Icon, IconImage.Colour) = tab == FreeCurrencyTab.Gems ? (gemSprite, gemColour) : (moneySprite, moneyColour);
        CurrencyText.Write(AmountOf(tab));
    }

    private void AdsStatusUpdate() => ShowReady(adsManager.IsRewardReady());

    private void ShowReady(bool isReady)
    {
        Button.IsInteractable = isReady;
        SandWatch.Show(!isReady);
        LinesAnimation.Show(isReady);
        // An empty or null answer from the station gives way to the translated fallback. The text
        // is left alone while a video is ready.
        if (!isReady) WaitText.Value = station.SayWhen() is { Length: > 0 } when ? when : localizationManager.Translate(NothingKey);
    }
}
