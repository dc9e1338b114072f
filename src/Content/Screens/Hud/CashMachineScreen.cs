/*
 * Builds the hacking game's screen, in which a ring is dragged along a line to the money. Make
 * creates the elements and hands the handle, track and clock to ATMHackingView, which owns the
 * line's points and width. PaintTrack reads these from the view at each painting, and EchoEffect
 * draws the handle from the current time alone.
 */
using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>The screen of a cash machine that is being hacked.</summary>
[Screen(SceneNames.Mission, Order = 1)]
internal static class CashMachineScreen
{
    private static readonly Colour casing = new(0x2F9C95), bezel = new(0x1B1E27), glass = new(0x10233B), lane = new(0x24507A), wire = new(0x8FE0FF);

    public static Element Make()
    {
        var view = new ATMHackingView();
        // The handle is free of the layout, and its anchors are both set to zero, so that the view
        // can move it from a fixed corner of the track.
        var handle = Element.New("Handle", new EchoEffect { Colour = Colours.Sun }).Width(56).Height(56).Free();
        (handle.AnchorMin, handle.AnchorMax) = (default, default);
        var track = Element.New("Track").Width(1400).Height(660).On((pen, place) => PaintTrack(pen, place, view)).Add(handle);
        (view.movableHandle, view.schemeContainer) = (handle, track);
        return Layers(
            Column(24, Fit.Fill,
                Row(24, Text("CASH", Letters.Title, Colours.Cream), Note("We are looking into your account. Please do not move."), Room(),
                    Icon("clock", 44, Colours.Sun), Text("00:00", Letters.Title, Colours.Sun).Out(out view.timeText)),
                track,
                Row(32, Text("Drag the ring along the line to the money. The quicker, the more.", Letters.Label, Colours.Cream),
                    Room(), Offer("Give up", InputType.MiniGameEnd)).Height(48))
                .Pad(56, 32, 56, 28).On(PaintMachine).At(0.5f, 0.5f))
            .Block().On(static (pen, place) => pen.Gradient(place, new(0x26304A), new(0x0D1018))).Named("Cash machine").With(view);
    }

    /// <summary>
    /// The negative inset enlarges the casing by 26 on each side, and the bezel painted last leaves
    /// just that rim visible.
    /// </summary>
    private static void PaintMachine(Pen pen, Area place)
    {
        pen.Shadow(place.Inset(-26), Colours.Ink.Share(0.8f), 34, 50);
        pen.Plate(place.Inset(-26), casing, 34);
        pen.Facet(place.Inset(-26), Colours.Cream.Share(0.09f), 34);
        pen.Plate(place, bezel, 18);
    }

    private static void PaintTrack(Pen pen, Area place, ATMHackingView view)
    {
        pen.Plate(place, glass, 10);
        for (var y = place.Top + 6; y < place.Bottom; y += 8) pen.Plate(Area.Of(place.Left, y, place.Width, 2), Colours.Ink.Share(0.25f), 0);
        var track = view.Track;
        // Without points there is no first or last one, and the marks below would fail.
        if (track.Length == 0) return;
        // All wide lanes are painted before the thin wire. In a single loop, the lane of each
        // segment would cover the end of the wire before it.
        for (var i = 0; i + 1 < track.Length; i++) pen.Line(At(track[i]), At(track[i + 1]), lane, view.TrackWidth);
        for (var i = 0; i + 1 < track.Length; i++) pen.Line(At(track[i]), At(track[i + 1]), wire, 3);
        // The ring marks the start of the line and the cash its end.
        pen.Ring(Area.Around(At(track[0]), view.TrackWidth * 1.5f, view.TrackWidth * 1.5f), wire, 4);
        pen.Icon(Icons.Find("cash"), At(track[^1]), view.TrackWidth * 1.3f, Colours.Cream);

        // The points count upwards from the bottom left, but painting counts downwards. In an area
        // 660 high, the point (100, 50) lies 100 from the left and 610 below the top.
        Vector2 At(Vector2 point) => new(place.Left + point.X, place.Bottom - point.Y);
    }
}

/// <summary>Rings that spread from a knob.</summary>
internal sealed class EchoEffect : Visual
{
    /// <summary>The times of the rings, in seconds.</summary>
    private const float
        EchoTime = 1.2f, // how long a ring is seen
        CreateTime = 0.4f; // the time between two rings

    public required Colour Colour { get; init; }

    /// <summary>
    /// The picture depends on the time, so it has to be painted anew each frame.
    /// </summary>
    protected override void OnFrame() => Change();

    protected override void Paint(Pen pen, Area place)
    {
        // Unscaled time keeps the rings moving even when the game's time is slowed or stopped.
        var now = Motion.IsOff ? 0 : Time.UnscaledNow;
        // The rings follow from the time, so none are stored. At 1 second the ages are 0.2, 0.6
        // and 1.0, which gives three rings.
        for (var age = now % CreateTime; age < EchoTime && !Motion.IsOff; age += CreateTime)
        {
            var share = age / EchoTime;
            // A ring grows from 0.8 to 2.2 times the knob's width, so it spreads beyond the
            // element's own area while it fades out.
            var size = place.Width * (0.8f + share * 1.4f);
            pen.Ring(Area.Around(place.Middle, size, size), Colour.Share(0.6f * (1 - share)), 3);
        }
        // The knob swells between 0.67 and 0.77 of the width, and rests at 0.72 when motion is
        // off.
        var breath = place.Width * (0.72f + 0.05f * MathF.Sin(now * 5));
        pen.Plate(Area.Around(place.Middle, breath, breath), Colour, breath / 2);
        pen.Plate(Area.Around(place.Middle, breath * 0.4f, breath * 0.4f), Colours.Ink, breath / 2);
    }
}
