namespace Ostrel.Zelkor.Global;

public enum PokerCombination
{
    None = -1,
    RoyalFlush = 0,
    StraightFlush = 1,
    FourOfAKind = 2,
    FullHouse = 3,
    Flush = 4,
    Straight = 5,
    ThreeOfAKind = 6,
    TwoPairs = 7,
    JacksOrBetter = 8,
}

/// <summary>What a hand pays.</summary>
public sealed record WinCombination(PokerCombination CardCombination, int[] Prizes) : PrizeLine(Prizes);

public interface IPokerMachine : IPrizeTable
{
    bool MakeABet();

    /// <summary>Tells which five cards lie on the table. The player is paid for them even if he leaves before he has changed any.</summary>
    void LayOut(ReadOnlySpan<CardFace> cards);

    /// <summary>Pays the five cards that are left in the end.</summary>
    void CheckCombination(ReadOnlySpan<CardFace> cards);
}

public interface IPokerMachineView : ICurrentGambleView;

/// <summary>Five cards, one chance to change some of them, and a table of prizes.</summary>
public sealed class PokerMachine : TableGame, IPokerMachine
{
    internal WinCombination[] winCombinations = [];

    [Inject] private IPokerMachineView pokerMachineView = null!;

    private bool isPlaying;

    protected override ICurrentGambleView Table => pokerMachineView;

    public override GambleType GetGambleType() => GambleType.Poker;

    public int GetPrize(int line) =>
        Array.Find(winCombinations, row => (int)row.CardCombination == line)?.GetPrize(BetManager.GetCurrentBetValue(), BetManager.GetBets()) ?? 0;

    public bool MakeABet()
    {
        if (isPlaying) return false;
        return isPlaying = BetManager.TakeStake();
    }

    public void LayOut(ReadOnlySpan<CardFace> cards)
    {
        if (isPlaying) BetManager.Promise(GetPrize((int)Evaluate(cards)));
    }

    public void CheckCombination(ReadOnlySpan<CardFace> cards)
    {
        if (!isPlaying) return;
        isPlaying = false;
        var combination = Evaluate(cards);
        var prize = GetPrize((int)combination);
        Settle(prize, isPrize: true);
        pokerMachineView.ShowResult(prize);
        if (combination != PokerCombination.None) pokerMachineView.HighlightCombination((int)combination);
    }

    /// <summary>The best combination that the five cards make. An ace counts only as higher than the king, never as a 1.</summary>
    internal static PokerCombination Evaluate(ReadOnlySpan<CardFace> cards)
    {
        Span<int> counts = stackalloc int[15];
        var (low, high, isFlush) = (15, 0, true);
        foreach (var card in cards)
        {
            counts[card.Rank]++;
            (low, high) = (Math.Min(low, card.Rank), Math.Max(high, card.Rank));
            isFlush &= card.Suit == cards[0].Suit;
        }
        var (pairs, threes, fours, highPair) = (0, 0, 0, false);
        for (var rank = 2; rank < counts.Length; rank++)
        {
            if (counts[rank] == 2) pairs++;
            if (counts[rank] == 3) threes++;
            if (counts[rank] == 4) fours++;
            highPair |= rank >= 11 && counts[rank] == 2;
        }
        var isStraight = pairs + threes + fours == 0 && high - low == 4;
        return isFlush && isStraight ? low == 10 ? PokerCombination.RoyalFlush : PokerCombination.StraightFlush
            : fours > 0 ? PokerCombination.FourOfAKind
            : threes > 0 && pairs > 0 ? PokerCombination.FullHouse
            : isFlush ? PokerCombination.Flush
            : isStraight ? PokerCombination.Straight
            : threes > 0 ? PokerCombination.ThreeOfAKind
            : pairs == 2 ? PokerCombination.TwoPairs
            : highPair ? PokerCombination.JacksOrBetter : PokerCombination.None;
    }

    protected override void OnCheck()
    {
        base.OnCheck();
        Require(winCombinations.Length > 0);
    }
}
