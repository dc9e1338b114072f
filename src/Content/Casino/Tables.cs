namespace Ostrel.Zelkor.Content;

/// <summary>
/// What Casino Tramonto pays. A prize is a multiple of the stake and includes it. The house keeps about a twentieth of all stakes; a test checks that.
/// </summary>
internal static class Tables
{
    private static readonly int[] stakes = [10, 50, 200, 1000];

    private static readonly (int Times, SlotSymbol[] Slots)[] rows =
    [
        (40, [SlotSymbol.Seven, SlotSymbol.Seven, SlotSymbol.Seven]), (18, [SlotSymbol.Diamond, SlotSymbol.Diamond, SlotSymbol.Diamond]),
        (12, [SlotSymbol.Horseshoe, SlotSymbol.Horseshoe, SlotSymbol.Horseshoe]), (7, [SlotSymbol.Heart, SlotSymbol.Heart, SlotSymbol.Heart]),
        (5, [SlotSymbol.Cherry, SlotSymbol.Cherry, SlotSymbol.Cherry]), (4, [SlotSymbol.Lemon, SlotSymbol.Lemon, SlotSymbol.Lemon]),
        (8, [SlotSymbol.Seven, SlotSymbol.Seven, SlotSymbol.Diamond]), (4, [SlotSymbol.Horseshoe, SlotSymbol.Horseshoe, SlotSymbol.Heart]),
        (2, [SlotSymbol.Heart, SlotSymbol.Cherry, SlotSymbol.Lemon]),
    ];

    public static IReadOnlyList<int> Stakes => stakes;

    public static BlackJackMachine BlackJack => Table(new BlackJackMachine { chanceCurve = Curve.Linear((-5, 0.05f), (0, 0.03f), (5, 0)) }, "spade");

    public static PokerMachine Poker => Table(new PokerMachine
    {
        winCombinations = [.. ((int[])[250, 50, 25, 8, 5, 4, 3, 2, 1]).Select(static (times, i) => new WinCombination((PokerCombination)i, Times(times)))],
    }, "club");

    /// <summary>Rows of three equal symbols come first, because a row also pays for reels that only show some of its symbols.</summary>
    public static IReadOnlyList<SlotSymbol[]> SlotRows => [.. rows.Select(static row => row.Slots)];

    public static SlotMachine Slots =>
        Table(new SlotMachine { winSlotsCombinations = [.. rows.Select(static row => new WinSlotsCombination(row.Slots, Times(row.Times)))] }, "casino");

    private static int[] Times(int times) => Array.ConvertAll(stakes, stake => stake * times);

    private static T Table<T>(T game, string icon) where T : TableGame
    {
        (game.currencyType, game.bets, game.icon) = (SelectiveStringTagsContainer.DefaultCurrency, stakes, Icons.Find(icon));
        return game;
    }
}
