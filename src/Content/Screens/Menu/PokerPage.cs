using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>The table for poker. The player gets five cards and can change some of them once.</summary>
[Screen(SceneNames.Global)]
internal static class PokerPage
{
    private static readonly string[] hands =
    [
        "Royal flush", "Straight flush", "Four of a kind", "Full house", "Flush", "Straight", "Three of a kind", "Two pairs", "Jacks or better",
    ];

    public static Element Make()
    {
        var view = new PokerMachineView { cards = [.. Enumerable.Range(0, 5).Select(static _ => new Card())],
            combinationHighlighters = new CombinationHighlighter[hands.Length] };
        return Felt.Table("Video poker", view,
            Row(48,
                Column(28,
                    Room(),
                    Row(18, [Room(), .. view.cards.Select((card, i) => Place(view, card, i)), Room()]),
                    Text("Choose what you keep.", Letters.Label, Colours.Cream, Fit.Middle).Out(out view.holdHint),
                    Felt.Stakes(view),
                    Room()).Grow(),
                Column(0, [.. hands.Select((name, i) => Felt.Prize(view, i, Text(name, Letters.Label, Colours.Cream)))])
                    .Pad(12).On(Colours.Ink.Share(0.5f), Space.PanelCorner).Width(440)),
            Row(48, Layers(
                Row(16, [Room(), Button("Deal", "Enter", view.Deal).Out(out view.dealButton).Width(300), .. Felt.BetButtons(view), Room()])
                    .Out(out view.dealControl),
                Row(16, Room(), Button("Change the others", "Enter", view.Deal).Out(out view.drawButton).Width(420), Room())
                    .Out(out view.drawControl)).Grow(), Gap(440)),
            Hint("1+2+3+4+5", "Keep a card"));
    }

    private static Element Place(PokerMachineView view, Card card, int index)
    {
        var button = new Button { Key = $"{index + 1}", TakesFocus = false };
        button.Clicked += () => view.Hold(card);
        return Column(12, Fit.Middle, Felt.Card(card, index * 180), Key($"{index + 1}")).With(button);
    }
}
