/*
 * Lays out the blackjack table: the bank's cards above, the stakes in the middle, the player's
 * cards below, and the buttons under them. The rules are played by BlackJackMachineView, which
 * gets the cards, texts and buttons through its fields and is called back by the buttons.
 */
using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>The table for blackjack.</summary>
[Screen(SceneNames.Global)]
internal static class BlackJackPage
{
    private const int Places = 6;

    public static Element Make()
    {
        // Both hands must exist before Side lays them out. Cards are not added later: each hand
        // has its six from the start.
        var view = new BlackJackMachineView { playerCards = Hand(), enemyCards = Hand() };
        // The rows for betting and playing lie in the same place and both use Enter, so the view
        // holds each one as a whole to show them in turn.
        return Felt.Table("Black jack", view,
            Column(10,
                Side("The bank", view.enemyCards, out view.enemyTotalText),
                Column(0, Fit.Middle, Room(), Felt.Stakes(view), Room()).Grow(),
                Side("You", view.playerCards, out view.playerTotalText)),
            Layers(
                Row(16, [Room(), Button("Deal", "Enter", view.Deal).Out(out view.dealButton).Width(300), .. Felt.BetButtons(view), Room()])
                    .Out(out view.betControls),
                Row(16, Room(), Button("Card", "Enter", view.PlayerTakeOneCard).Out(out view.takeButton).Width(300),
                    Button("Enough", "S", view.LockPlayerTakeCard).Out(out view.stopPlayerTakingButton).Width(260), Room()).Out(out view.playControls)),
            Note("An ace counts 11 if it fits when it is dealt, and else 1. The bank stands on 17, or when it has as much as you. "
                + "If both have the same, your stake comes back."));
    }

    private static Card[] Hand() => [.. Enumerable.Range(0, Places).Select(static _ => new Card())];

    /// <summary>
    /// The column with Width(0) and the Room share what is left equally, which keeps the cards in
    /// the middle.
    /// </summary>
    private static Element Side(string name, Card[] cards, out Text total) => Row(24,
        Column(0, Fit.End, Text(name, Letters.Label, Colours.Quiet), Text("", Letters.Title, Colours.Cream).Out(out total).Height(70)).Width(0).Grow(),
        // The first two cards lie in the middle. Further cards lie beside them.
        Row(14, [.. cards.Select(static (card, i) => Felt.Card(card, i * 180))]).Width(350),
        Room()).Height(238);
}
