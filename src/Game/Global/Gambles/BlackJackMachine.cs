namespace Ostrel.Zelkor.Global;

public interface IBlackJackMachine : IGamble
{
    bool IsPlaying { get; }
    void MakeABet();
    void StopPlayerTaking();
    void PlayerTakeOneCard();

    /// <summary>Plays the hand to its end at once, for a player who leaves the table.</summary>
    void FinishAtOnce();
}

public interface IBlackJackMachineView : ICurrentGambleView
{
    void SetCardsForPlayer(List<CardFace> cards, bool isDealer, int total);
    void DisablePlayerButtons();
    void SetPlayerButtons(bool isEnabled);
}

/// <summary>
/// One hand against the dealer, a card a second. Who has lost lately gets a little help with his cards, who has won gets none.
/// </summary>
public sealed class BlackJackMachine : TableGame, IBlackJackMachine
{
    private const int BlackJackTotal = 21, MinimumDealerTotal = 17;
    private const float WaitingTime = 1, BlackJackWonMultiplier = 1.5f, BalanceMultiplier = 0.001f;

    /// <summary>The chance of help over what the player has won so far, in thousands.</summary>
    internal Curve chanceCurve = null!;

    [Inject] private IBlackJackMachineView blackJackMachineView = null!;

    private readonly Deck deck = new();
    private readonly List<CardFace> shoe = [], playerCards = [], enemyCards = [];
    private long balance;
    private int lastBetValue;
    private float dealerLoseChance, timer;
    private bool isWaiting, playerIsStopped, dealerIsStopped;

    public bool IsPlaying { get; private set; }

    protected override ICurrentGambleView Table => blackJackMachineView;

    public override GambleType GetGambleType() => GambleType.BlackJack;

    public void MakeABet()
    {
        if (IsPlaying || !BetManager.TakeStake()) return;
        IsPlaying = true;
        lastBetValue = BetManager.GetCurrentBetValue();
        dealerLoseChance = chanceCurve[Maths.Clamp(balance * BalanceMultiplier, chanceCurve.First.Time, chanceCurve.Last.Time)];
        (playerIsStopped, dealerIsStopped, isWaiting) = (false, false, false);
        playerCards.Clear();
        enemyCards.Clear();
        deck.CardsShuffle(Chance);
        shoe.Clear();
        for (var i = 0; i < deck.Count; i++) shoe.Add(deck[i]);
        DealToPlayer();
    }

    public void PlayerTakeOneCard()
    {
        if (IsPlaying && !playerIsStopped && playerCards.Count > 1 && enemyCards.Count > 0) DealToPlayer();
    }

    public void StopPlayerTaking()
    {
        if (!IsPlaying || playerIsStopped) return;
        blackJackMachineView.DisablePlayerButtons();
        (playerIsStopped, dealerIsStopped) = (true, false);
        DealToDealer();
    }

    public void FinishAtOnce()
    {
        while (IsPlaying)
        {
            if (playerCards.Count > 1 && enemyCards.Count > 0) StopPlayerTaking();
            Advance(WaitingTime);
        }
    }

    /// <summary>An ace counts 11 as long as that is not too much.</summary>
    internal static int CountCardsSum(List<CardFace> hand)
    {
        var (sum, aces) = (0, 0);
        foreach (var card in hand)
        {
            sum += card.Points;
            if (card.Rank == CardFace.Ace) aces++;
        }
        for (; sum > BlackJackTotal && aces > 0; aces--) sum -= 10;
        return sum;
    }

    internal void Advance(float seconds)
    {
        if (!isWaiting) return;
        timer += seconds;
        if (timer < WaitingTime) return;
        (isWaiting, timer) = (false, 0);
        if (playerIsStopped)
        {
            if (dealerIsStopped) EndRound();
            else DealToDealer();
        }
        else if (playerCards.Count < 2)
        {
            DealToPlayer();
        }
        else if (playerCards.Count == 2 && CountCardsSum(playerCards) == BlackJackTotal)
        {
            EndRound();
        }
        else if (enemyCards.Count == 0)
        {
            DealToDealer();
            if (IsPlaying) blackJackMachineView.SetPlayerButtons(true);
        }
    }

    protected override void OnCheck()
    {
        base.OnCheck();
        Require(chanceCurve is not null);
    }

    protected override void OnFrame() => Advance(Time.UnscaledDelta);

    private void DealToPlayer()
    {
        var total = CountCardsSum(playerCards);
        var helps = Chance.Next() >= 1 - dealerLoseChance;
        playerCards.Add(Take(helps ? shoe.FindIndex(card => card.Points + total <= BlackJackTotal) : -1));
        total = Show(playerCards, isDealer: false);
        if (total > BlackJackTotal)
        {
            EndRound();
            return;
        }
        if (total == BlackJackTotal && playerCards.Count > 2)
        {
            playerIsStopped = true;
            blackJackMachineView.DisablePlayerButtons();
        }
        Wait();
    }

    private void DealToDealer()
    {
        var (mine, his) = (CountCardsSum(enemyCards), CountCardsSum(playerCards));
        if (mine >= his || mine >= MinimumDealerTotal)
        {
            EndRound();
            return;
        }
        var pick = -1;
        if (enemyCards.Count >= 2 && Chance.Next() >= dealerLoseChance)
        {
            pick = shoe.FindIndex(card => mine + card.Points >= his || mine + card.Points >= MinimumDealerTotal);
            dealerIsStopped = pick >= 0;
        }
        enemyCards.Add(Take(pick));
        Show(enemyCards, isDealer: true);
        Wait();
    }

    private CardFace Take(int place)
    {
        if (place < 0) place = Chance.Range(0, shoe.Count);
        var card = shoe[place];
        shoe.RemoveAt(place);
        return card;
    }

    private int Show(List<CardFace> hand, bool isDealer)
    {
        var total = CountCardsSum(hand);
        blackJackMachineView.SetCardsForPlayer(hand, isDealer, total);
        return total;
    }

    private void Wait() => (isWaiting, timer) = (true, 0);

    private void EndRound()
    {
        // Nothing that was still to come may settle it again.
        if (!IsPlaying) return;
        (IsPlaying, isWaiting) = (false, false);
        blackJackMachineView.DisablePlayerButtons();
        var (dealer, player) = (CountCardsSum(enemyCards), CountCardsSum(playerCards));
        if (player == dealer)
        {
            Settle(lastBetValue, isPrize: false);
            blackJackMachineView.ShowResult(0);
            return;
        }
        if (player > BlackJackTotal || player != BlackJackTotal && dealer >= player && dealer <= BlackJackTotal)
        {
            balance -= lastBetValue;
            Settle(0, isPrize: false);
            blackJackMachineView.ShowResult(-lastBetValue);
            return;
        }
        if (player == BlackJackTotal && playerCards.Count == 2) lastBetValue = (int)(BlackJackWonMultiplier * lastBetValue);
        balance += lastBetValue;
        Settle(2 * lastBetValue, isPrize: true);
        blackJackMachineView.ShowResult(2 * lastBetValue);
    }
}
