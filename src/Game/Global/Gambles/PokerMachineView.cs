namespace Ostrel.Zelkor.Global;

[PostResolveDependency(typeof(IStorageManager), typeof(ILocalizationManager))]
public sealed class PokerMachineView : TableView, IPokerMachineView
{
    private const float TimeToStopWaiting = 1, SecondsBetweenCards = 0.1f;

    /// <summary>The five cards on the table.</summary>
    internal Card[] cards = [];

    internal Element dealControl = null!, drawControl = null!, holdHint = null!;
    internal Button drawButton = null!;

    [Inject] private IPokerMachine pokerMachine = null!;

    private readonly Deck deck = new();
    private Move move;
    private float waits;

    private enum Move { Betting, FirstDeal, Holding, SecondDeal }

    protected override IGamble Game => pokerMachine;
    protected override bool IsPlaying => move != Move.Betting;
    protected override bool CanDeal => move == Move.Holding || base.CanDeal;
    private CardFace[] Faces => Array.ConvertAll(cards, static card => card.Face);

    public override void Open()
    {
        base.Open();
        for (var i = 0; i < cards.Length; i++) cards[i].Deal(default, isFaceUp: false, i * SecondsBetweenCards);
        Go(Move.Betting);
    }

    internal void Deal()
    {
        if (!CanDeal || IsResting || Asks()) return;
        if (move == Move.Betting)
        {
            if (!pokerMachine.MakeABet()) return;
            deck.CardsShuffle(World.Random);
        }
        var (next, turn) = (move == Move.Betting ? 0 : cards.Length, 0);
        for (var i = 0; i < cards.Length; i++)
            if (move == Move.Betting || !cards[i].IsSelected) cards[i].Deal(deck[next + i], isFaceUp: true, turn++ * SecondsBetweenCards);
        pokerMachine.LayOut(Faces);
        SoundManager.PlayOneShotUI(SoundType.CasinoCardCardTouch);
        waits = TimeToStopWaiting;
        Go(move == Move.Betting ? Move.FirstDeal : Move.SecondDeal);
        ClearResult();
    }

    /// <summary>Marks a card to be kept, or takes the mark away.</summary>
    internal void Hold(Card card)
    {
        if (move != Move.Holding) return;
        card.SetSelected(!card.IsSelected);
        SoundManager.PlayOneShotUI(SoundType.CasinoCardBet);
    }

    /// <summary>Leaving pays out what is on the table.</summary>
    protected override void FinishAtOnce() => EndRound();

    protected override void OnFrame()
    {
        base.OnFrame();
        if (move is not (Move.FirstDeal or Move.SecondDeal)) return;
        waits -= Time.UnscaledDelta;
        if (waits > 0) return;
        if (move == Move.SecondDeal)
        {
            EndRound();
            return;
        }
        Go(Move.Holding);
        InteractButtons();
    }

    protected override void OnCheck()
    {
        base.OnCheck();
        Require(cards.Length == 5 && dealControl is not null && drawControl is not null && drawButton is not null && holdHint is not null);
    }

    private void EndRound()
    {
        Go(Move.Betting);
        pokerMachine.CheckCombination(Faces);
    }

    private void Go(Move next)
    {
        move = next;
        dealControl.Show(next == Move.Betting);
        drawControl.Show(next != Move.Betting);
        drawButton.IsInteractable = next == Move.Holding;
        holdHint.Opacity(next == Move.Holding ? 1 : 0);
    }
}
