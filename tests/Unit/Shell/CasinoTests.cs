/*
 * Plays the gambling tables through their own methods and measures how much of the stakes comes
 * back. For the long runs, Start puts one table with a fixed seed into a run with an in-memory
 * purse, and Play repeats a round and compares the money before and after. Simple players must
 * land near a known share, and the strong ones from BestPoker and BestBlackJack must stay below
 * what they stake. Other tests use the real bet and storage managers on a shared store and open a
 * second run in the middle of a round, to show that both runs end with the same money.
 */
using Xunit.Abstractions;

namespace Ostrel.Zelkor.Tests;

/// <summary>Hundreds of thousands of rounds without a screen: the house keeps its share, and money comes from nowhere.</summary>
public sealed class CasinoTests(ITestOutputHelper output)
{
    private const int Rounds = 1_000_000, Stake = 10;

    private readonly KeyValueStore store = new();
    private readonly List<int> results = [];
    private int shownTotal, dealerTotal, cardsShown;

    [Fact]
    public void The_slot_machine_keeps_its_share()
    {
        var run = Start(Tables.Slots, out var purse);
        var machine = run.Bean<ISlotMachine>();
        var slots = new SlotSymbol[3];
        Play(purse, () =>
        {
            Assert.True(machine.GenerateCombination(slots));
            Assert.False(machine.GenerateCombination(slots)); // a second press
            machine.CheckCombination(slots);
            // The repeated call must neither pay nor show a second result; Stakes and the count in
            // Play would both notice.
            machine.CheckCombination(slots);
        }, 0.954);
    }

    [Fact]
    public void Video_poker_keeps_its_share()
    {
        var run = Start(Tables.Poker, out var purse);
        var (machine, deck, chance) = (run.Bean<IPokerMachine>(), new Deck(), new RandomSource(5));
        var hand = new CardFace[5];
        Play(purse, () =>
        {
            deck.CardsShuffle(chance);
            Assert.True(machine.MakeABet());
            Assert.False(machine.MakeABet());
            for (var i = 0; i < 5; i++) hand[i] = deck[i];
            // All five decisions are made before any card is replaced, because IsWorthKeeping
            // looks at the whole hand. The card for place i comes from place i + 5 of the deck, so
            // no dealt card can come back.
            var kept = Array.ConvertAll((int[])[0, 1, 2, 3, 4], i => IsWorthKeeping(hand, i));
            for (var i = 0; i < 5; i++)
                if (!kept[i]) hand[i] = deck[i + 5];
            machine.CheckCombination(hand);
            machine.CheckCombination(hand);
        }, 0.96);
    }

    [Fact]
    public void Black_jack_keeps_its_share()
    {
        var run = Start(Tables.BlackJack, out var purse);
        var machine = (BlackJackMachine)run.Bean<IBlackJackMachine>();
        var presses = 0;
        Play(purse, () =>
        {
            (shownTotal, dealerTotal, cardsShown) = (0, 0, 0);
            machine.MakeABet();
            machine.MakeABet();
            // The limit of 40 seconds keeps a hand that never ends from hanging the test; the
            // assertion after the loop then fails.
            for (var second = 0; machine.IsPlaying && second < 40; second++)
            {
                machine.Advance(1);
                // A dealer's total of 0 means that his card has not been shown yet in this round,
                // so there is nothing to decide by.
                if (!machine.IsPlaying || dealerTotal == 0) continue;
                // Both buttons are pressed whenever it is possible, and once more.
                if (shownTotal < (dealerTotal >= 7 ? 17 : 13) && cardsShown < 6) machine.PlayerTakeOneCard();
                else machine.StopPlayerTaking();
                // Counted across rounds, each third press is followed by another stop, which may
                // come after the hand has already moved on.
                if (++presses % 3 == 0) machine.StopPlayerTaking();
            }
            Assert.False(machine.IsPlaying);
            machine.FinishAtOnce();
        }, 0.93);
    }

    [Fact]
    public void Nobody_beats_video_poker()
    {
        var run = Start(Tables.Poker, out var purse);
        var (machine, deck, chance) = (run.Bean<IPokerMachine>(), new Deck(), new RandomSource(6));
        // The player works out his choices from the prizes of this very machine, so a changed
        // prize table changes his play as well.
        var best = new BestPoker(combination => machine.GetPrize((int)combination));
        var hand = new CardFace[5];
        Assert.InRange(Play(purse, () =>
        {
            deck.CardsShuffle(chance);
            machine.MakeABet();
            for (var i = 0; i < 5; i++) hand[i] = deck[i];
            var kept = best.Choose(hand).Kept;
            for (var i = 0; i < 5; i++)
                if ((kept >> i & 1) == 0) hand[i] = deck[i + 5];
            machine.CheckCombination(hand);
        }), 0.9, 0.99);
    }

    /// <summary>That includes players who restart the game after each gain, so that the table only remembers their losses.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Nobody_beats_black_jack(bool startsAnew)
    {
        var table = Tables.BlackJack;
        // The player learns with the help that the first point of the curve gives, on the table's
        // own kind of deck.
        var best = new BestBlackJack(() => table.deck, table.chanceCurve.First.Value, hands: 4_000_000);
        var run = Start(table, out var purse);
        // The same value at both ends makes the curve flat, so past gains and losses no longer
        // change the help, and it stays at the value the player learned with.
        if (startsAnew) table.chanceCurve = Curve.Linear((-5, table.chanceCurve.First.Value), (5, table.chanceCurve.First.Value));
        Assert.InRange(Play(purse, () =>
        {
            table.MakeABet();
            while (table.IsPlaying)
            {
                if (!table.Hand.CanChoose) table.Advance(1);
                else if (best.Stands(table.Hand.Player, table.Hand.Dealer[0])) table.StopPlayerTaking();
                else table.PlayerTakeOneCard();
            }
        }), 0.9, 0.99);
    }

    /// <summary>
    /// Cards are added in order, and an ace counts 11 if that fits at its turn, else 1; it is not
    /// counted anew later. So 14 9 5 is 11 + 9 + 5 = 25, while 9 5 14 is 9 + 5 + 1 = 15, and of two
    /// aces the second counts 1.
    /// </summary>
    [Theory]
    [InlineData("14 9", 20)]
    [InlineData("9 14", 20)]
    [InlineData("14 14", 12)]
    [InlineData("14 9 5", 25)]
    [InlineData("9 5 14", 15)]
    [InlineData("13 12 2", 22)]
    public void Aces_help_as_long_as_they_can(string ranks, int sum) =>
        Assert.Equal(sum, BlackJackHand.Sum([.. ranks.Split(' ').Select(rank => new CardFace(Suits.Clubs, int.Parse(rank)))]));

    /// <summary>
    /// Ranks run from 2 to 14, with the ace only at the top: 14 2 3 4 5 is no straight. A pair of
    /// jacks counts, a pair of tens does not. The last character is the suit and the rest the rank,
    /// so ranks of two digits work.
    /// </summary>
    [Theory]
    [InlineData("10h 11h 12h 13h 14h", PokerCombination.RoyalFlush)]
    [InlineData("9h 10h 11h 12h 13h", PokerCombination.StraightFlush)]
    [InlineData("14h 2c 3h 4h 5h", PokerCombination.None)]
    [InlineData("3h 9c 3c 9h 3d", PokerCombination.FullHouse)]
    [InlineData("7h 7c 13h 7d 7s", PokerCombination.FourOfAKind)]
    [InlineData("2h 9h 5h 11h 13h", PokerCombination.Flush)]
    [InlineData("6h 3c 4h 7d 5s", PokerCombination.Straight)]
    [InlineData("11h 4c 11c 6h 9d", PokerCombination.JacksOrBetter)]
    [InlineData("10h 4c 10c 6h 9d", PokerCombination.None)]
    [InlineData("10h 4c 10c 4h 9d", PokerCombination.TwoPairs)]
    public void Hands_are_read_as_players_read_them(string cards, PokerCombination combination) =>
        Assert.Equal(combination, PokerMachine.Evaluate([.. cards.Split(' ').Select(card => new CardFace((Suits)"hdcs".IndexOf(card[^1]), int.Parse(card[..^1])))]));

    [Fact]
    public void Who_tears_the_program_away_has_what_the_reels_had_decided()
    {
        var run = Saved();
        var wallet = run.Bean<IStorageManager>();
        wallet.Money = 60;
        run.Bean<ISlotMachine>().StartGambling();
        var bets = run.Bean<IBetManager>();
        Assert.Equal((10, 50), (bets.GetNextBetValue(), bets.GetMaxBetValue()));
        // 200 is more than the 60 in the wallet, so the bet stays at 0. With 50 chosen, the
        // highest he can pay, the next bet begins again at 10.
        bets.SetCurrentBetByValue(200);
        Assert.Equal(0, bets.GetCurrentBetValue());
        bets.SetCurrentBetByValue(50);
        Assert.Equal(10, bets.GetNextBetValue());
        var reels = new SlotSymbol[3];
        Assert.True(run.Bean<ISlotMachine>().GenerateCombination(reels));
        Assert.Equal(10, wallet.Money);

        // A new run on the same store must already hold the prize of the unfinished round. Yet
        // another run must find the same sum, so the prize isn't paid again at each start. Only
        // then does the first run finish its round and reach that sum too.
        var later = Saved().Bean<IStorageManager>().Money;
        Assert.Equal(later, Saved().Bean<IStorageManager>().Money);
        run.Bean<ISlotMachine>().CheckCombination(reels);
        Assert.Equal(wallet.Money, later);

        SavedRun Saved()
        {
            StandIn();
            return new(store, test, Databases.Filled, new SlotsManager(), new StorageManager(), new BetManager(), Tables.Slots);
        }
    }

    [Fact]
    public void Bad_cards_are_not_got_rid_of_by_tearing_the_program_away()
    {
        for (var seed = 0; seed < 60; seed++)
        {
            var (run, poker) = (Saved(seed), seed % 3 == 0);
            var wallet = run.Bean<IStorageManager>();
            wallet.Money = 1000;
            if (poker)
            {
                var (table, deck) = (run.Bean<IPokerMachine>(), new Deck());
                deck.CardsShuffle(new RandomSource(seed));
                CardFace[] cards = [deck[0], deck[1], deck[2], deck[3], deck[4]];
                Sit(run, table);
                table.MakeABet();
                // The table has to know the dealt cards before the program is torn away. The later
                // run then pays for them as they lie, which is what checking them without a change
                // pays here.
                table.LayOut(cards);
                var later = Saved(0).Bean<IStorageManager>().Money;
                table.CheckCombination(cards);
                Assert.Equal(wallet.Money, later);
            }
            else
            {
                var table = (BlackJackMachine)run.Bean<IBlackJackMachine>();
                Sit(run, table);
                table.MakeABet();
                // Depending on the seed, the round is cut off after 0 to 4 seconds, with or
                // without a card asked for, so the second run starts from different stages of the
                // hand.
                for (var second = 0; second < seed % 5; second++) table.Advance(1);
                if (seed % 2 == 0) table.PlayerTakeOneCard();
                // Seed 0 plays poker, so the new black jack table gets another seed than the
                // first. Equal money can't come from drawing the same cards again; it has to come
                // from the store.
                var later = Saved(0).Bean<IStorageManager>().Money;
                table.FinishAtOnce();
                Assert.Equal(wallet.Money, later);
            }
        }

        static void Sit(SavedRun run, IGamble table)
        {
            table.StartGambling();
            run.Bean<IBetManager>().SetCurrentBetByValue(200);
        }

        SavedRun Saved(int seed)
        {
            StandIn();
            var (jack, poker) = (Tables.BlackJack, Tables.Poker);
            jack.random = new RandomSource(seed);
            return new(store, test, Databases.Filled, new SlotsManager(), new StorageManager(), new BetManager(), jack, poker);
        }
    }

    private TestWorld test = null!;

    private void StandIn()
    {
        test = new TestWorld();
        // Inside this class the plain name StandIn means the method, so the class has to be
        // written with its namespace.
        Tests.StandIn.Of<ISlotMachineView>(("ShowResult", Note));
        Tests.StandIn.Of<IPokerMachineView>(("ShowResult", Note));
        Tests.StandIn.Of<IBlackJackMachineView>(("ShowResult", Note), ("SetCardsForPlayer", shown =>
        {
            // The second argument tells whose cards are shown, the dealer's if it is true, and the
            // third is their total.
            if ((bool)shown[1]!) dealerTotal = (int)shown[2]!;
            else (shownTotal, cardsShown) = ((int)shown[2]!, ((List<CardFace>)shown[0]!).Count);
            return null;
        }));

        object? Note(object?[] prize)
        {
            results.Add((int)prize[0]!);
            return null;
        }
    }

    private SavedRun Start(TableGame game, out Purse purse)
    {
        StandIn();
        game.random = new RandomSource(3);
        // Half the range leaves room in both directions: a million stakes of 10 take at most 10
        // million, and gains have about a billion before the number overflows.
        purse = new Purse { Money = int.MaxValue / 2 };
        var run = new SavedRun(store, test, purse, new Stakes(purse), game);
        Assert.Empty(run.Problems);
        run.Bean<IGamble>().StartGambling();
        return run;
    }

    private void Play(Purse purse, Action round, double share) => Assert.InRange(Play(purse, round), share - 0.025, share + 0.025);

    private double Play(Purse purse, Action round)
    {
        long before = purse.Money;
        results.Clear();
        for (var i = 0; i < Rounds; i++) round();
        Assert.Equal(Rounds, results.Count);
        // The change in money is divided by all stakes, 10 million. A loss of 460,000 gives 1 -
        // 0.046 = 0.954.
        var back = 1 + (purse.Money - before) / ((double)Rounds * Stake);
        output.WriteLine($"{back:P2} come back");
        return back;
    }

    /// <summary>Pairs and better, four of a suit, and else the high cards.</summary>
    private static bool IsWorthKeeping(CardFace[] hand, int card)
    {
        var suited = 0;
        var (same, pairs) = (0, false);
        for (var i = 0; i < 5; i++)
        {
            if (hand[i].Suit == hand[card].Suit) suited++;
            if (hand[i].Rank == hand[card].Rank) same++;
            for (var j = 0; j < i; j++) pairs |= hand[i].Rank == hand[j].Rank;
        }
        // This relies on the order of the enum: a hand with a value from 0 up to Straight is kept
        // whole.
        if (PokerMachine.Evaluate(hand) is >= 0 and <= PokerCombination.Straight) return true;
        // With a pair in the hand only cards of equal rank stay. Without one, four of a suit stay
        // and the fifth goes, even if it is high: with 2h 5h 9h 11h 13c the king is thrown away.
        // Jacks and better stay only if there are no four of a suit.
        return pairs ? same > 1 : suited >= 4 || MostSuited(hand) < 4 && hand[card].Rank >= 11;
    }

    private static int MostSuited(CardFace[] hand)
    {
        Span<int> suits = stackalloc int[4];
        var most = 0;
        foreach (var card in hand) most = Math.Max(most, ++suits[(int)card.Suit]);
        return most;
    }

    /// <summary>Stakes without the disk, which a million rounds would wear out.</summary>
    private sealed class Stakes(Purse purse) : Behaviour, IBetManager
    {
        /// <summary>
        /// True from the stake until the prize is settled. The assertions on it let a table take
        /// one stake for a round, promise only in between and settle once.
        /// </summary>
        private bool isOpen;

        public int Promised { get; private set; }

        public void Init(IGamble gamble, int[] bets, ICurrentGambleView currentGambleView) => Ladder = bets;
        public int[] Ladder { get; private set; } = [];
        public int[] GetBets() => Ladder;
        public void ResetBet() { }
        public void SetCurrentBetByValue(int value) { }
        public int GetCurrentBetValue() => Stake;
        public int GetMaxBetValue() => Stake;
        public int GetNextBetValue() => Stake;

        public bool TakeStake()
        {
            Assert.False(isOpen);
            isOpen = true;
            purse.Money -= Stake;
            return true;
        }

        /// <summary>
        /// A promise moves no money; only Settle pays.
        /// </summary>
        public void Promise(int prize)
        {
            Assert.True(isOpen);
            Promised = prize;
        }

        public void Settle(int prize)
        {
            Assert.True(isOpen);
            isOpen = false;
            purse.Money += prize;
        }
    }

    private sealed class Purse : Behaviour, IBean
    {
        public int Money { get; set; }
    }
}
