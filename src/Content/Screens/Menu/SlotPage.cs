/*
 * Builds the table of a slot machine from one SlotMachineView, its three reels and the winning
 * rows in Tables.SlotRows. Reel paints a reel from its Position and Blur whenever it is drawn, and
 * Small shows the same symbols in the list of prizes; both look them up in symbols.
 */
using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>A slot machine with three reels.</summary>
[Screen(SceneNames.Global)]
internal static class SlotPage
{
    private const float Step = 190;

    /// <summary>
    /// Small looks up by the number of a SlotSymbol and Reel by position, so the order here must
    /// match the numbers of the enum.
    /// </summary>
    private static readonly (string Icon, Colour Colour)[] symbols =
    [
        ("pearl", new(0x2F9BD3)), ("cherry", new(0xD8432B)), ("seven", new(0xE58A00)), ("lemon", new(0xF0B400)),
        ("horseshoe", new(0x5A6184)), ("hearts", new(0xF0655B)),
    ];

    public static Element Make()
    {
        var prizes = Tables.SlotRows;
        var view = new SlotMachineView { reels = [new(), new(), new()], combinationHighlighters = new CombinationHighlighter[prizes.Count] };
        return Felt.Table("Slot machine", view,
            Row(48,
                Column(36,
                    Room(),
                    Row(0, Room(), Row(20, [.. view.reels.Select(Reel)]).Pad(28).On(static (pen, place) =>
                    {
                        pen.Shadow(place, Colours.Ink.Share(0.5f), 26, 30);
                        pen.Plate(place, new(0x8A3B2E), 26);
                        pen.Facet(place, Colours.Cream.Share(0.08f), 26);
                        pen.Outline(place, Colours.Sun, 5, 26);
                    }), Room()),
                    Felt.Stakes(view),
                    Room()).Grow(),
                Column(0, [.. prizes.Select((row, i) => Felt.Prize(view, i, Row(10, [.. row.Select(Small)])))])
                    .Pad(12).On(Colours.Ink.Share(0.5f), Space.PanelCorner).Width(440)),
            Row(16, [Room(),
                Button("Spin", "Enter", view.Spin).Out(out view.dealButton).Out(out view.spinControl).Width(300),
                Button("Stop", "Enter", view.Stop).Out(out view.stopControl).Width(300), .. Felt.BetButtons(view), Room()]),
            Note("Three symbols of one line win, however mixed."));
    }

    private static Element Small(SlotSymbol symbol) =>
        Icon(symbols[(int)symbol].Icon, 32, symbol == SlotSymbol.Horseshoe ? Colours.Quiet : symbols[(int)symbol].Colour);

    private static Element Reel(UiReelRotation reel) => Element.New("Reel").Width(210).Height(330).With(reel).On((pen, place) =>
    {
        pen.Plate(place, Colours.Cream, 12);
        pen.Cut(place, 12);
        var first = (int)MathF.Floor(reel.Position);
        // Four symbols are enough at any position, as they stand 190 apart in a window 330 high.
        // At Position 2.25, i runs from 1 to 4 with offsets of 237.5, 47.5, -142.5 and -332.5, so
        // symbols move down as Position grows.
        for (var i = first - 1; i <= first + 2; i++)
        {
            // Adding the length first keeps the index from going below zero: at Position 0 the
            // first i is -1, which gives 5, the last symbol.
            var (icon, colour) = symbols[(i + symbols.Length) % symbols.Length];
            pen.Icon(Icons.Find(icon), place.Middle + new Vector2(0, (reel.Position - i) * Step), 132, colour.Share(1 - 0.45f * reel.Blur));
        }
        pen.EndCut();
        pen.Gradient(place with { Bottom = place.Top + 90 }, Colours.Ink.Share(0.55f), Colours.Ink.Share(0), corner: 12);
        pen.Gradient(place with { Top = place.Bottom - 90 }, Colours.Ink.Share(0), Colours.Ink.Share(0.55f), corner: 12);
    });
}
