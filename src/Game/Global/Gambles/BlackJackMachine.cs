/*
 * Runs a blackjack round step by step: BlackJackHand decides the cards, BetManager holds the money
 * and the view shows both. MakeABet takes the stake, creates the hand and makes the first step.
 * Each card passes through Show, which starts a wait, and Advance then calls GoOn unless the
 * player has a choice. In that case the round rests until he takes a card or stops. EndRound pays,
 * adds the gain to the balance and shows the result.
 */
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
/// One hand against the dealer, a card a second. After losses the player gets a little help with his cards, after wins he gets none.
/// </summary>
public sealed class BlackJackMachine : TableGame, IBlackJackMachine
{
    private const float WaitingTime = 1, BalanceMultiplier = 0.001f;

    /// <summary>The chance of help, depending on how many thousands the player has won so far.</summary>
    internal Curve chanceCurve = null!;
    internal Deck deck = new();

    [Inject] private IBlackJackMachineView blackJackMachineView = null!;

    private long balance;
    private int lastBetValue;
    private float timer;
    private bool isWaiting;

    public bool IsPlaying { get; private set; }
    internal BlackJackHand Hand { get; private set; } = null!;

    protected override ICurrentGambleView Table => blackJackMachineView;

    public override GambleType GetGambleType() => GambleType.BlackJack;

    public void MakeABet()
    {
        // TakeStake already takes the money, so it must not be reached while a round is running.
        if (IsPlaying || !BetManager.TakeStake()) return;
        IsPlaying = true;
        // Kept for the whole round, so that choosing another bet meanwhile does not change what is
        // paid.
        lastBetValue = BetManager.GetCurrentBetValue();
        deck.CardsShuffle(Chance);
        // A balance of -2500 reads the curve at -2.5. Values beyond its first or last key are held
        // at that key.
        Hand = new(deck, chanceCurve[Maths.Clamp(balance * BalanceMultiplier, chanceCurve.First.Time, chanceCurve.Last.Time)], Chance);
        BetManager.Promise(Hand.Foresee(lastBetValue));
        GoOn();
    }

    public void PlayerTakeOneCard()
    {
        if (!IsPlaying || !Hand.CanChoose) return;
        Hand.Take();
        // Each new card changes the result of standing, so it is promised again before the card is
        // shown. A hand over 21 needs no promise, because Show settles it at once.
        if (!Hand.IsOver) BetManager.Promise(Hand.Foresee(lastBetValue));
        if (Hand.IsStanding) blackJackMachineView.DisablePlayerButtons();
        Show(Hand.Player, isDealer: false);
    }

    public void StopPlayerTaking()
    {
        if (!IsPlaying || !Hand.CanChoose) return;
        blackJackMachineView.DisablePlayerButtons();
        Hand.Stand();
        GoOn();
    }

    public void FinishAtOnce()
    {
        // Each pass stands if there is a choice, then skips one full wait. That deals a card or
        // ends the round, so the loop comes to an end.
        while (IsPlaying)
        {
            StopPlayerTaking();
            Advance(WaitingTime);
        }
    }

    internal void Advance(float seconds)
    {
        if (!isWaiting) return;
        timer += seconds;
        if (timer < WaitingTime) return;
        // Cleared before GoOn, because the next card sets it again in Show.
        isWaiting = false;
        if (!Hand.CanChoose) GoOn();
    }

    protected override void OnCheck()
    {
        base.OnCheck();
        Require(chanceCurve is not null);
    }

    protected override void OnFrame() => Advance(Time.UnscaledDelta);

    private void GoOn()
    {
        // The counts tell who got a card; if neither grew, the hand is over. A round opens with
        // two cards for the player and one for the dealer, and then the buttons come on. With 21
        // in two cards it ends before the dealer draws.
        var (his, mine) = (Hand.Player.Count, Hand.Dealer.Count);
        Hand.GoOn();
        if (Hand.Player.Count > his) Show(Hand.Player, isDealer: false);
        else if (Hand.Dealer.Count > mine) Show(Hand.Dealer, isDealer: true);
        else EndRound();
        if (IsPlaying && Hand.CanChoose) blackJackMachineView.SetPlayerButtons(true);
    }

    private void Show(List<CardFace> cards, bool isDealer)
    {
        blackJackMachineView.SetCardsForPlayer(cards, isDealer, BlackJackHand.Sum(cards));
        if (Hand.IsOver) EndRound();
        else (isWaiting, timer) = (true, 0);
    }

    private void EndRound()
    {
        (IsPlaying, isWaiting) = (false, false);
        blackJackMachineView.DisablePlayerButtons();
        // The stake has already been taken, so a win pays it back as well. For a stake of 100, a
        // plain win pays and shows 200, and 21 in two cards 300. A draw pays 100 but shows 0, and
        // a loss pays 0 and shows -100.
        var gain = Hand.Gain(lastBetValue);
        balance += gain;
        Settle(BlackJackHand.Paid(lastBetValue, gain), isPrize: gain > 0);
        blackJackMachineView.ShowResult(gain > 0 ? 2 * gain : gain);
    }
}
