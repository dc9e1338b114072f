/*
 * Builds the panel with the wheel and its buttons, and paints the wheel from the state of a
 * WheelOfFortuneView. The buttons call methods of the view, while Paint reads Angle, Items and
 * WonCell from it and changes nothing. The view also receives the wheel, the timer and most
 * controls through Out, so it has to exist before the tree is built.
 */
using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>The wheel of fortune, which the player can turn once a day.</summary>
[Screen(SceneNames.Global, Order = 60)]
internal static class WheelPage
{
    /// <summary>
    /// The part of a full turn that one field takes.
    /// </summary>
    private const float Share = 1f / WheelOfFortuneView.CellsCount;

    private static readonly Colour[] fields = [new(0x2B6C86), new(0x1D4C66)];

    /// <summary>
    /// Four of the buttons use the key Enter. The view holds the panel or control around each of
    /// them, so it can decide which is on show.
    /// </summary>
    public static Element Make()
    {
        var view = new WheelOfFortuneView();
        return Layers(
            QuestionDialog.Veil(),
            Panel(Column(22, Fit.Middle,
                Heading("Wheel of fortune"),
                Element.New("Wheel").Width(510).Height(530).On((pen, place) => Paint(pen, place, view)).Out(out view.wheel),
                Text("", Letters.Label, Colours.Quiet, Fit.Middle).Out(out view.timer).Height(34),
                Column(12, Fit.Middle, Text("The first turn was on the house. The next ones wait in the casino.", Letters.Plain, Colours.Cream, Fit.Middle),
                    Button("To the casino", "Enter", view.GoToCasinoButtonClick).Width(420)).Width(800).Out(out view.onlyOneGamePanel),
                Row(14,
                    Button("Turn it", "Enter", view.StartWheel).Out(out view.startWheelButton).Out(out view.startControl).Width(300),
                    Button("Stop", "Enter", view.StopWheel).Out(out view.stopWheelButton).Out(out view.stopControl).Width(300),
                    Button("Take it", "Enter", view.ClaimReward).Out(out view.claimRewardButton).Out(out view.claimControl).Width(260),
                    Button("Marisol TV doubles it", "V", view.DoubleReward, Icon("screen", 22, Colours.Quiet)).Out(out view.doubleControl).Width(400),
                    Button("Later", "Esc", view.Close).Width(216)))).Width(970).At(0.5f, 0.5f).Enter(0)).Named("Wheel of fortune").With(view);
    }

    /// <summary>Paints the wheel. Field 0 is on the left of the top, and the others follow anticlockwise.</summary>
    private static void Paint(Pen pen, Area place, WheelOfFortuneView view)
    {
        // The circle sits 10 units below the middle, which leaves space at the top for the pin.
        var round = Area.Around(place.Middle + new Vector2(0, 10), 500, 500);
        pen.Plate(round, Colours.Sun, 250);
        var inner = Area.Around(round.Middle, 474, 474);
        var turned = view.Angle / 360;
        for (var i = 0; i < WheelOfFortuneView.CellsCount; i++)
        {
            // Turns are counted clockwise from the top. At an Angle of 90, turned is 0.25, so
            // field 0 ends at the right and starts one Share before it.
            pen.Arc(inner, view.WonCell == i ? new(0x3E9CC4) : fields[i % 2], turned - (i + 1) * Share, Share);
            // With fewer items than fields, the remaining fields are painted without a picture.
            if (i >= view.Items.Length) continue;
            // Half a field further gives its middle, in radians. As y grows downwards, angle 0
            // becomes (0, -1), straight up.
            var angle = (turned - (i + 0.5f) * Share) * MathF.Tau;
            var outwards = new Vector2(MathF.Sin(angle), -MathF.Cos(angle));
            pen.Icon(view.Items[i].Icon, round.Middle + outwards * 184, 52, Colours.Cream);
            if (view.Items[i].Count > 1) pen.TextAround($"{view.Items[i].Count}", round.Middle + outwards * 126, Letters.Label, Colours.Sun);
        }
        // The hub and the pin come last, so they cover the fields and do not turn with them.
        pen.Plate(Area.Around(round.Middle, 108, 108), Colours.Sun, 54);
        pen.Icon(Icons.Find("star"), round.Middle, 62, Colours.Ink);
        pen.Icon(Icons.Find("pin"), new(round.Middle.X, place.Top + 22), 66, Colours.Cream);
    }
}
