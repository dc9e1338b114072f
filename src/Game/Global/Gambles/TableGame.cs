namespace Ostrel.Zelkor.Global;

/// <summary>What the games with stakes have in common: a ladder of bets, and a prize that a video doubles once.</summary>
public abstract class TableGame : Behaviour, IGamble
{
    [SelectiveString("Currency")] internal string currencyType = "";
    internal Icon? icon;

    /// <summary>The stakes, from the lowest to the highest.</summary>
    internal int[] bets = [];

    /// <summary>The source of luck. Without one, the world's own is used.</summary>
    internal RandomSource? random;

    [Inject] protected IBetManager BetManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IAdsManager adsManager = null!;
    [Inject] private IGameplayTrackingManager gameplayTrackingManager = null!;

    private int currentPrize;

    public string CurrencyType => currencyType;

    protected abstract ICurrentGambleView Table { get; }
    protected RandomSource Chance => random ?? World.Random;

    public Icon? GetIcon() => icon;
    public abstract GambleType GetGambleType();

    public void StartGambling()
    {
        BetManager.Init(this, bets, Table);
        BetManager.ResetBet();
        Table.Open();
    }

    public void DoubleRewardClick()
    {
        Table.ToggleAdsButton(false);
        var prize = currentPrize;
        currentPrize = 0;
        if (prize <= 0 || !adsManager.IsRewardReady()) return;
        gameplayTrackingManager.TrackEvent(TrackingId.AdsDoubleReward, 1);
        adsManager.RunRewardAds(result =>
        {
            if (result == AdsResult.Finished) storageManager.ChangeItemCount(currencyType, prize, true);
        });
    }

    /// <summary>Ends a round. A stake that only comes back is no prize.</summary>
    protected void Settle(int paid, bool isPrize)
    {
        currentPrize = isPrize ? paid : 0;
        BetManager.Settle(paid);
        if (currentPrize > 0) Table.ToggleAdsButton(adsManager.IsRewardReady());
    }

    protected override void OnCheck() => Require(currencyType != "" && bets.Length > 0);
}
