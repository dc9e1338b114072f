namespace Ostrel.Zelkor.Tests;

/// <summary>
/// Video poker without a mistake. For each set of one to five cards it knows what all hands that hold it pay together; what a
/// choice brings follows from that exactly, with the cards that were thrown away taken out again.
/// </summary>
internal sealed class BestPoker
{
    private const int Cards = 52, Hand = 5;

    private static readonly long[,] over = Pascal();

    private readonly double[][] sums = [.. Enumerable.Range(0, Hand + 1).Select(static size => new double[over[Cards, size]])];

    public BestPoker(Func<PokerCombination, double> pays)
    {
        Span<int> hand = stackalloc int[Hand];
        var faces = new CardFace[Hand];
        for (hand[4] = 4; hand[4] < Cards; hand[4]++)
        for (hand[3] = 3; hand[3] < hand[4]; hand[3]++)
        for (hand[2] = 2; hand[2] < hand[3]; hand[2]++)
        for (hand[1] = 1; hand[1] < hand[2]; hand[1]++)
        for (hand[0] = 0; hand[0] < hand[1]; hand[0]++)
        {
            for (var i = 0; i < Hand; i++) faces[i] = new((Suits)(hand[i] % 4), hand[i] / 4 + 2);
            if (pays(PokerMachine.Evaluate(faces)) is not (not 0 and var prize)) continue;
            for (var kept = 0; kept < 32; kept++) Sum(hand, kept) += prize;
        }
    }

    /// <summary>What he keeps, a bit for each card, and what that brings on average.</summary>
    public (int Kept, double Brings) Choose(ReadOnlySpan<CardFace> faces)
    {
        Span<int> hand = stackalloc int[Hand], places = stackalloc int[Hand];
        for (var i = 0; i < Hand; i++) (hand[i], places[i]) = ((faces[i].Rank - 2) * 4 + (int)faces[i].Suit, i);
        hand.Sort(places);
        var best = (Kept: 0, Brings: -1d);
        for (var kept = 0; kept < 32; kept++)
        {
            var (thrown, sum) = (31 ^ kept, 0d);
            for (var some = thrown; ; some = (some - 1) & thrown)
            {
                sum += int.PopCount(some) % 2 == 0 ? Sum(hand, kept | some) : -Sum(hand, kept | some);
                if (some == 0) break;
            }
            sum /= over[Cards - Hand, int.PopCount(thrown)];
            if (sum > best.Brings) best = (kept, sum);
        }
        var bits = 0;
        for (var i = 0; i < Hand; i++)
            if ((best.Kept >> i & 1) == 1) bits |= 1 << places[i];
        return (bits, best.Brings);
    }

    private ref double Sum(ReadOnlySpan<int> hand, int kept)
    {
        var (place, size) = (0L, 0);
        for (var i = 0; i < Hand; i++)
            if ((kept >> i & 1) == 1) place += over[hand[i], ++size];
        return ref sums[size][place];
    }

    private static long[,] Pascal()
    {
        var table = new long[Cards + 1, Hand + 1];
        for (var n = 0; n <= Cards; n++)
            for (var k = 0; k <= Hand; k++) table[n, k] = k == 0 ? 1 : n == 0 ? 0 : table[n - 1, k - 1] + table[n - 1, k];
        return table;
    }
}

/// <summary>Learns by playing when to stop: for each sum and each first card of the bank.</summary>
internal sealed class BestBlackJack
{
    private readonly double[] sums = new double[1024];
    private readonly int[] counts = new int[1024];
    private readonly RandomSource random = new(1);

    public BestBlackJack(Func<Deck> deck, float help, int hands)
    {
        var (cards, choices) = (deck(), new List<int>());
        for (var i = 0; i < hands; i++)
        {
            choices.Clear();
            cards.CardsShuffle(random);
            var hand = new BlackJackHand(cards, help, random);
            while (!hand.IsOver)
            {
                if (!hand.CanChoose)
                {
                    hand.GoOn();
                    continue;
                }
                var stands = random.Chance(0.15f) ? random.Chance(0.5f) : Stands(hand.Player, hand.Dealer[0]);
                choices.Add(Place(hand.Player, hand.Dealer[0]) * 2 + (stands ? 1 : 0));
                if (stands) hand.Stand();
                else hand.Take();
            }
            // An early choice is judged only by hands that went on well.
            foreach (var choice in choices)
            {
                sums[choice] += hand.Gain(10);
                counts[choice]++;
            }
            if (i != hands / 4) continue;
            Array.Clear(sums);
            Array.Clear(counts);
        }
    }

    public bool Stands(List<CardFace> hand, CardFace dealer)
    {
        var place = Place(hand, dealer) * 2;
        return counts[place] < 20 || counts[place + 1] < 20 ? BlackJackHand.Sum(hand) >= 15 : sums[place + 1] / counts[place + 1] > sums[place] / counts[place];
    }

    private static int Place(List<CardFace> hand, CardFace dealer) => BlackJackHand.Sum(hand) * 12 + dealer.Points;
}
