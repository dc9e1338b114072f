/*
 * Builds the parts that casino tables share and ties them to a TableView. The view must exist
 * first: these methods store lamps, buttons, text and particles in it, and clicks call back into
 * it. What is drawn comes from callbacks that read the lamp, button or card each time they run, so
 * a change of state needs no new element. Cards go through Paint, which picks the face or the back
 * from how far the card has turned.
 */
using SkiaSharp;
using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>The parts that all tables of the casino share: the green cloth with its wooden edge, cards, chips and the text with the result.</summary>
internal static class Felt
{
    private const int Width = 1600, Height = 900;
    private const float CardWidth = 168, CardHeight = 238;

    private static readonly Colour red = new(0xD8432B), back = new(0x262D52);
    /// <summary>
    /// Names of icons, looked up by the number of the suit. The order must match the values of
    /// Suits, or cards show the wrong sign.
    /// </summary>
    private static readonly string[] suits = ["hearts", "diamond", "club", "spade"];
    private static readonly Picture cloth = Picture.Draw(Width, Height, PaintCloth);
    private static readonly Lettering rankLetters = Letters.Large(52);

    public static Element Ground() => Element.New("Felt").Block().On(static (pen, place) => pen.Picture(cloth, place, towards: new(0.5f, 1)));

    /// <summary>The frame of each table. The stakes and the buttons are below the game.</summary>
    public static Element Table(string name, TableView view, Element game, Element controls, params ReadOnlySpan<Element?> hints) => Layers(
        Ground(),
        Page(name, Row(24, Note("Casino Tramonto"), Room(), Owned.Purse(outlivesScenes: true)), Column(20, game.Grow(), controls.Height(64)), hints),
        Element.New("Luck", new Sparks(Icons.Find("coin"), Colours.Sun, Colours.Cream) { Size = 40, Speed = 900 }).At(0.5f, 0.55f).Out(out view.winParticles))
        .Named(name).With(view);

    /// <summary>The stakes, each a chip that can be pressed. The result of the round stands above them.</summary>
    public static Element Stakes(TableView view)
    {
        // Chip writes each lamp into this array while the row is built, so the view gets the array
        // only after the loop has filled it.
        var lamps = new BetHighlighter[Tables.Stakes.Count];
        var row = Row(12);
        for (var i = 0; i < lamps.Length; i++) row.Add(Chip(i));
        view.betHighlighters = lamps;
        return Column(14, Fit.Middle, Result(view), row);

        // The index is a parameter, so each chip's click handler keeps its own copy. A handler
        // that captured the loop's own variable would see its final value, 4 with four stakes,
        // whichever chip was pressed.
        Element Chip(int index)
        {
            var (lamp, button) = (lamps[index] = new BetHighlighter { index = index }, new Button { TakesFocus = false });
            button.Clicked += () => view.MakeBet(index);
            return Row(10, Icon("chip", 30, Colours.Sun), Text(OstrelUtils.FormatNumber(Tables.Stakes[index]), Letters.Label, Colours.Cream))
                .Pad(16, 0, 20, 0).Height(50)
                .With(button).With(lamp).On((pen, place) =>
                {
                    // Being lit comes before hovering, so the chosen stake looks the same under
                    // the pointer. Half the height as the radius gives round ends.
                    pen.Plate(place, Colours.Ink.Share(lamp.IsLit ? 0.75f : button.IsHovered ? 0.4f : 0.22f), place.Height / 2);
                    if (lamp.IsLit) pen.Outline(place, Colours.Sun, 3, place.Height / 2);
                });
        }
    }

    /// <summary>The buttons that every table has before a round.</summary>
    public static Element[] BetButtons(TableView view) =>
    [
        Button("Next stake", "B", view.MakeStepBet).Out(out view.stepBetButton).Width(260),
        Button("Highest stake", "M", view.MakeMaxBet).Out(out view.maxBetButton).Width(280),
        Button("Marisol TV doubles it", "V", view.DoubleRewardClick, Icon("screen", 22, Colours.Quiet)).Out(out view.adsButton).Width(400),
    ];

    /// <summary>A line of the prize table. It glows when the player has won that prize.</summary>
    public static Element Prize(TableView view, int index, Element what)
    {
        // The lamp goes into a collection that the view must already hold, with room for this
        // index. Stakes differs here, as it makes its own array. The text starts empty and is
        // handed to the lamp, which can fill it later.
        var lamp = new CombinationHighlighter { index = index };
        view.combinationHighlighters[index] = lamp;
        return Row(12, what, Room(), Text("", Letters.Label, Colours.Sun).Out(out lamp.prizeText)).Pad(16, 0).Height(46).With(lamp).On((pen, place) =>
            pen.Plate(place, lamp.IsLit ? Colours.Sun.Share(0.25f + 0.3f * lamp.Glow) : Colours.Cream.Share(index % 2 == 0 ? 0.06f : 0)));
    }

    public static Element Card(Card card, float away = 0)
    {
        // A larger distance moves the shoe left by the same amount: 0 gives 900, and 200 gives
        // 700. Cards laid out further right can so share one starting point.
        card.shoe = new(900 - away, 320);
        return Element.New("Card").Width(CardWidth).Height(CardHeight).With(card).On((pen, place) => Paint(pen, place, card));
    }

    private static Element Result(TableView view)
    {
        var result = new TextViewGambleResult { winColor = Colours.Sun, loseColor = Colours.Cream, drawColor = Colours.Cream };
        view.resultText = result;
        // The fixed height keeps the place of the line while its text is empty, so the chips do
        // not jump when a result appears.
        return Text("", Letters.Heading, Colours.Cream, Fit.Middle).Out(out result.text).With(result).Height(46);
    }

    private static void Paint(Pen pen, Area place, Card card)
    {
        // The sign of Side tells which side is up, and its size tells how much of the width is
        // seen. At 0.5 a card 168 wide is drawn 84 wide; at 0 it keeps a width of 4, so it never
        // vanishes.
        var side = card.Side;
        place = Area.Around(place.Middle, MathF.Max(4, place.Width * MathF.Abs(side)), place.Height);
        pen.Shadow(place, Colours.Ink.Share(0.4f), 14);
        pen.Plate(place, Colours.Cream, 14);
        // Below three quarters of the width the card stays blank, because the signs keep their
        // size and would not fit. The switch between back and face, at 0, is therefore hidden. The
        // outline of a selected card is left out too.
        if (MathF.Abs(side) < 0.75f) return;
        if (side < 0) PaintBack(pen, place);
        else PaintFace(pen, place, card.Face);
        if (card.IsSelected) pen.Outline(place, Colours.Sun, 8, 14);
    }

    private static void PaintFace(Pen pen, Area place, CardFace face)
    {
        var colour = face.Suit is Suits.Hearts or Suits.Diamonds ? red : Colours.Ink;
        var icon = Icons.Find(suits[(int)face.Suit]);
        pen.Facet(place, Colours.Ink.Share(0.05f), 14);
        // Ranks without a letter are written as their number.
        pen.Text(face.Rank switch { 11 => "J", 12 => "Q", 13 => "K", CardFace.Ace => "A", var rank => $"{rank}" },
            new(place.Left + 16, place.Top + 12), rankLetters, colour);
        pen.Icon(icon, new(place.Left + 31, place.Top + 88), 32, colour);
        pen.Icon(icon, new(place.Right - 62, place.Bottom - 70), 84, colour);
    }

    private static void PaintBack(Pen pen, Area place)
    {
        const int Columns = 5, Rows = 7;
        var inner = new Area(place.Left + 9, place.Top + 9, place.Right - 9, place.Bottom - 9);
        pen.Plate(inner, back, 8);
        var (width, height) = (inner.Width / Columns, inner.Height / Rows);
        // The limit is 151.2, so a turning card of full size shows its blue panel from 0.75 and
        // its signs only from 0.9.
        if (place.Width < CardWidth * 0.9f) return; // a card that is turning over shows no signs
        var diamond = Icons.Find("diamond");
        // Counts through the grid row by row. Sign 17 of 35 lies in column 2 and row 3, the exact
        // middle, and is the golden one. The number of columns is odd, so even and odd signs
        // alternate downwards as well as across.
        for (var i = 0; i < Columns * Rows; i++)
            pen.Icon(diamond, new(inner.Left + (i % Columns + 0.5f) * width, inner.Top + (i / Columns + 0.5f) * height), width * 0.86f,
                i == Columns * Rows / 2 ? Colours.Sun : Colours.Cream.Share(i % 2 == 0 ? 0.16f : 0.07f));
    }

    private static void PaintCloth(SKCanvas canvas)
    {
        using var paint = new SKPaint { IsAntialias = true, IsDither = true };
        using (paint.Shader = SKShader.CreateRadialGradient(new(Width / 2, Height * 0.48f), Width * 0.62f,
            [new(0xFF1F5A64), new(0xFF153A49)], SKShaderTileMode.Clamp))
            canvas.DrawPaint(paint);
        // A shader takes the place of the paint's colour, so it must go before the rims are drawn
        // in plain colours. It has also been disposed of by now.
        paint.Shader = null;
        // The order matters: each filled band reaches down to the bottom edge, and the next one, a
        // little lower, covers all but a strip of it.
        Rim(new(0x3074CDF7), 0.885f, 3);
        Rim(new(0xFF9A5A3C), 0.905f, 0);
        Rim(new(0xFF151A2D), 0.922f, 0);

        void Rim(SKColor colour, float height, float line)
        {
            using var path = new SKPathBuilder();
            path.MoveTo(-20, Height * (height - 0.02f));
            // The curve passes halfway to its control point, so its middle is 0.04 of the height
            // below its ends. For 0.905 that is 832.5 in the middle and 796.5 at the ends, which
            // lie 20 outside the picture.
            path.QuadTo(Width / 2, Height * (height + 0.06f), Width + 20, Height * (height - 0.02f));
            (paint.Color, paint.Style, paint.StrokeWidth) = (colour, line > 0 ? SKPaintStyle.Stroke : SKPaintStyle.Fill, line);
            // Only a filled band is closed along the bottom. A thin line stays open, or its sides
            // and bottom would be drawn too.
            if (line == 0)
            {
                path.LineTo(Width + 20, Height);
                path.LineTo(-20, Height);
                path.Close();
            }
            using var rim = path.Detach();
            canvas.DrawPath(rim, paint);
        }
    }
}
