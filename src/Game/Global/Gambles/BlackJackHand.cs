namespace Ostrel.Zelkor.Global;

/// <summary>One hand against the dealer, and how its cards are drawn.</summary>
internal sealed class BlackJackHand
{
    private const int BlackJackTotal = 21, MinimumDealerTotal = 17;
    private const float BlackJackWonMultiplier = 1.5f;

    private readonly List<CardFace> shoe;
    private readonly float help;
    private RandomSource luck;
    private bool dealerIsStopped;

    /// <param name="deck">Shuffled.</param>
    /// <param name="help">The chance that a card is chosen to help the player.</param>
    public BlackJackHand(Deck deck, float help, RandomSource luck)
    {
        (shoe, this.help, this.luck) = (new(deck.Count), help, luck);
        for (var i = 0; i < deck.Count; i++) shoe.Add(deck[i]);
    }

    private BlackJackHand(BlackJackHand other, RandomSource luck)
    {
        (shoe, help, this.luck, dealerIsStopped, IsStanding, IsOver) = ([.. other.shoe], other.help, luck,
            other.dealerIsStopped, other.IsStanding, other.IsOver);
        Player.AddRange(other.Player);
        Dealer.AddRange(other.Dealer);
    }

    public List<CardFace> Player { get; } = [];
    public List<CardFace> Dealer { get; } = [];

    /// <summary>Whether the player takes no more cards.</summary>
    public bool IsStanding { get; private set; }
    public bool IsOver { get; private set; }

    /// <summary>Whether the round waits for the player's choice.</summary>
    public bool CanChoose => !IsOver && !IsStanding && Player.Count > 1 && Dealer.Count > 0;

    /// <summary>An ace counts 11 if the sum stays within 21 when it is dealt, and else 1. Later cards do not change that.</summary>
    public static int Sum(List<CardFace> hand)
    {
        var sum = 0;
        foreach (var card in hand) sum += card.Rank == CardFace.Ace && sum + card.Points > BlackJackTotal ? 1 : card.Points;
        return sum;
    }

    public void Stand() => IsStanding = true;

    /// <summary>A card for the player.</summary>
    public void Take()
    {
        var total = Sum(Player);
        var helps = luck.Next() >= 1 - help;
        Player.Add(Draw(helps ? shoe.FindIndex(card => card.Points + total <= BlackJackTotal) : -1));
        total = Sum(Player);
        IsOver = total > BlackJackTotal;
        IsStanding = total == BlackJackTotal && Player.Count > 2;
    }

    /// <summary>The next step that needs no choice of the player: a card, or the end.</summary>
    public void GoOn()
    {
        if (IsOver || CanChoose) return;
        if (!IsStanding && Player.Count < 2) Take();
        else if (IsStanding ? dealerIsStopped : Sum(Player) == BlackJackTotal) IsOver = true;
        else DealToDealer();
    }

    /// <summary>
    /// What the stake will bring if the player takes no more cards. The cards are fixed by now, so leaving the table and coming back does not change
    /// them.
    /// </summary>
    public int Foresee(int stake)
    {
        var fate = luck.Range(0, int.MaxValue);
        luck = new(fate);
        var ahead = new BlackJackHand(this, new RandomSource(fate));
        while (!ahead.IsOver)
        {
            if (ahead.CanChoose) ahead.Stand();
            ahead.GoOn();
        }
        return Paid(stake, ahead.Gain(stake));
    }

    /// <summary>What the player has won or lost in the end; 0 is a draw.</summary>
    public int Gain(int stake)
    {
        var (dealer, player) = (Sum(Dealer), Sum(Player));
        if (player == dealer) return 0;
        if (player > BlackJackTotal || player != BlackJackTotal && dealer >= player && dealer <= BlackJackTotal) return -stake;
        return player == BlackJackTotal && Player.Count == 2 ? (int)(BlackJackWonMultiplier * stake) : stake;
    }

    public static int Paid(int stake, int gain) => gain > 0 ? 2 * gain : gain == 0 ? stake : 0;

    private void DealToDealer()
    {
        var (mine, his) = (Sum(Dealer), Sum(Player));
        if (mine >= his || mine >= MinimumDealerTotal)
        {
            IsOver = true;
            return;
        }
        var pick = -1;
        if (Dealer.Count >= 2 && luck.Next() >= help)
        {
            pick = shoe.FindIndex(card => mine + card.Points >= his || mine + card.Points >= MinimumDealerTotal);
            dealerIsStopped = pick >= 0;
        }
        Dealer.Add(Draw(pick));
    }

    private CardFace Draw(int place)
    {
        if (place < 0) place = luck.Range(0, shoe.Count);
        var card = shoe[place];
        shoe.RemoveAt(place);
        return card;
    }
}
