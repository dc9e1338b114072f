/*
 * Shows the blackjack table and passes the player's choices on to the machine. Deal starts a
 * round, and the machine answers with SetCardsForPlayer for each card and ShowResult at the end.
 * Totals and result would give a card away while it still turns, so they wait in turning and
 * ending. OnFrame releases them once the card's Side is above 0, through Count for the total and
 * End for the result.
 */
namespace Ostrel.Zelkor.Global;

[PostResolveDependency(typeof(IStorageManager), typeof(ILocalizationManager))]
public sealed class BlackJackMachineView : TableView, IBlackJackMachineView
{
    internal Element betControls = null!, playControls = null!;
    internal Button takeButton = null!, stopPlayerTakingButton = null!;
    internal Text enemyTotalText = null!, playerTotalText = null!;

    /// <summary>Places for the cards of a hand. Cards beyond them are not shown, but count.</summary>
    internal Card[] playerCards = [], enemyCards = [];

    [Inject] private IBlackJackMachine blackJackMachine = null!;

    /// <summary>The new total of a hand, and below it the result of the round. Both are shown only when the last card lies open.</summary>
    private (Card Card, Text Place, int Total)? turning;
    /// <summary>
    /// Null while there is no result to show, as 0 already stands for a draw.
    /// </summary>
    private int? ending;

    protected override IGamble Game => blackJackMachine;
    protected override bool IsPlaying => blackJackMachine.IsPlaying;

    public override void Open()
    {
        base.Open();
        ClearTable();
        ShowControls(playing: false);
    }

    /// <summary>0 is a draw here.</summary>
    public override void ShowResult(int prize)
    {
        ending = prize;
        // Without a turning card no later frame would release the result, so it is shown now.
        if (turning is null) End();
    }

    public void SetCardsForPlayer(List<CardFace> cards, bool isDealer, int total)
    {
        var (places, sum) = isDealer ? (enemyCards, enemyTotalText) : (playerCards, playerTotalText);
        // Writes the total of the card before, which would be lost when turning is overwritten. It
        // also leaves turning empty for a card that has no place, so a result need not wait for
        // it.
        Count();
        if (cards.Count > places.Length)
        {
            sum.Value = $"{total}";
            return;
        }
        // Only the newest card is placed, so the machine must call this once for each card, in
        // order.
        var place = places[cards.Count - 1];
        turning = (place, sum, total);
        // The dealer's second place already holds a card that was dealt face down with a default
        // face. It gets its real face here and is turned instead of dealt.
        if (isDealer && cards.Count == 2) place.Open(cards[^1]);
        else place.Deal(cards[^1], isFaceUp: true);
        // The dealer's second card lies face down until he draws.
        if (isDealer && cards.Count == 1) places[1].Deal(default, isFaceUp: false, 0.15f);
        if (IsOpened) SoundManager.PlayOneShotUI(SoundType.CasinoCardCardTouch);
    }

    public void DisablePlayerButtons() => SetPlayerButtons(false);
    public void SetPlayerButtons(bool isEnabled) => takeButton.IsInteractable = stopPlayerTakingButton.IsInteractable = isEnabled;

    internal void Deal()
    {
        // Asks is called last, only when the other conditions allow a deal.
        if (!CanDeal || IsResting || Asks()) return;
        // Must come before MakeABet, which shows the first card at once; clearing later would
        // remove it.
        ClearTable();
        blackJackMachine.MakeABet();
        SetPlayerButtons(false);
        ShowControls(playing: true);
        ClearResult();
    }

    internal void PlayerTakeOneCard() => blackJackMachine.PlayerTakeOneCard();
    internal void LockPlayerTakeCard() => blackJackMachine.StopPlayerTaking();

    protected override void FinishAtOnce() => blackJackMachine.FinishAtOnce();

    protected override void OnFrame()
    {
        base.OnFrame();
        // Also returns when no card is turning, because null does not match the pattern.
        if (turning is not { Card.Side: > 0 }) return;
        Count();
        End();
    }

    protected override void OnCheck()
    {
        base.OnCheck();
        // The dealer's first card also fills the place at index 1, so his hand needs at least two
        // places.
        Require(betControls is not null && playControls is not null && takeButton is not null && stopPlayerTakingButton is not null
            && enemyTotalText is not null && playerTotalText is not null && playerCards.Length > 1 && enemyCards.Length > 1);
    }

    private void Count()
    {
        if (turning is { } last) last.Place.Value = $"{last.Total}";
        turning = null;
    }

    private void End()
    {
        if (ending is not { } prize) return;
        // Emptied first, so that a result is shown only once.
        ending = null;
        ShowControls(playing: false);
        ShowResult(prize, isDraw: prize == 0);
    }

    private void ShowControls(bool playing)
    {
        betControls.Show(!playing);
        playControls.Show(playing);
    }

    /// <summary>
    /// Also forgets a total or result that still waits, or it would appear in the next round.
    /// </summary>
    private void ClearTable()
    {
        foreach (var place in playerCards) place.TakeAway();
        foreach (var place in enemyCards) place.TakeAway();
        enemyTotalText.Value = playerTotalText.Value = "";
        (turning, ending) = (null, null);
    }
}
