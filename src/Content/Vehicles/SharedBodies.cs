/*
 * Gives cars a common body and the trim that fits it: a saloon and a van. A car sets its colours,
 * calls Saloon or Van, and then SaloonTrim or VanTrim, with its own decoration in between or
 * afterwards. The trim uses fixed coordinates taken from the shapes, so a change to a shape has to
 * be repeated in its trim.
 */
using static Ostrel.Zelkor.Content.CarTrim;
using static Ostrel.Zelkor.Content.Finish;
using static Ostrel.Zelkor.Content.Points;

namespace Ostrel.Zelkor.Content;

/// <summary>Bodies that several cars are built on.</summary>
internal static class SharedBodies
{
    /// <summary>
    /// The Bays run from back to front. Their first numbers, -1.12, -0.16 and 0.80, are also the
    /// door lines in SaloonTrim.
    /// </summary>
    public static readonly CarShape SaloonShape = new CarShape
    {
        Width = 1.88f, Rear = -2.20f, Front = 2.22f, FrontAxle = 1.42f, RearAxle = -1.36f, Wheel = 0.355f, Ground = 0.25f,
        Deck = [P(-2.20f, 0.90f), P(-2.05f, 1.00f), P(-1.4f, 1.03f), P(0.95f, 0.99f), P(1.6f, 0.94f), P(2.08f, 0.84f), P(2.22f, 0.72f)],
        Plan = [P(-2.20f, 0.80f), P(-2.03f, 0.94f), P(-1.5f, 1), P(1.4f, 1), P(1.85f, 0.95f), P(2.10f, 0.86f), P(2.22f, 0.72f)],
        Back = P(-1.60f, -0.95f),
        Bays = [new(-1.12f, -0.80f, Side.Panel), new(-0.16f, -0.18f, Side.Door), new(0.80f, 0.30f, Side.Door), new(1.06f, 0.35f, Side.Panel)],
        Roof = 1.50f, RoofBack = 1.48f, RoofWidth = 0.70f, SeatRows = [0.08f, -0.82f], Seats = 0x6A4B3A,
    };

    /// <summary>
    /// The copy made by "with" leaves SaloonShape unchanged for other cars. The default colour
    /// repeats the one in the shape, so change both.
    /// </summary>
    public static void Saloon(Sculptor s, uint seats = 0x6A4B3A) => CarBody.Build(s, SaloonShape with { Seats = seats });

    public static void SaloonTrim(Sculptor s)
    {
        Grille(s, 0.46f, 0.55f, 0.76f, Black);
        // Two chrome bars, at 0.60 and 0.67, lie across the grille.
        for (var i = 0; i < 2; i++) s.Stick(View.Front, Chrome, 0.3f, Sculptor.Rectangle(-0.46f, 0.60f + i * 0.07f, 0.92f, 0.02f));
        s.StickBoth(View.Front, HeadLamp, 0.32f, P(0.50f, 0.60f), P(0.76f, 0.63f), P(0.76f, 0.76f), P(0.50f, 0.73f));
        // The turn lamps begin at 0.77, next to the headlamps, which end at 0.76.
        s.StickBoth(View.Front, Turn, 0.32f, P(0.77f, 0.63f), P(0.84f, 0.64f), P(0.84f, 0.77f), P(0.77f, 0.76f));
        // The shape starts at x = 0, so it and its mirror image meet in the middle as one inlet.
        s.StickBoth(View.Front, Black, 0.4f, P(0, 0.36f), P(0.70f, 0.36f), P(0.62f, 0.45f), P(0, 0.45f));
        TailLamps(s, 0.70f, 0.86f, 0.42f, 0.90f);
        Plates(s, 0.40f, 0.70f);
        Bumper(s, 2.25f, 0.30f, 0.90f, 0.12f, Black);
        Bumper(s, -2.24f, 0.34f, 0.90f, 0.14f, Black);
        // The door lines are the Bays of SaloonShape; the last number is the one between the rear
        // and front doors.
        DoorsAndMirrors(s, -1.12f, 0.80f, 1.00f, 0.92f, -0.16f);
        Exhaust(s, -2.26f, 0.55f);
    }

    /// <summary>
    /// The deck stays almost level up to z 1.75 and the tail is nearly upright, from -2.58 to
    /// -2.50, which gives the shape of a box. The tail does not lift; VanTrim draws the seam of two
    /// doors there instead.
    /// </summary>
    public static void Van(Sculptor s) => CarBody.Build(s, new CarShape
    {
        Width = 2.08f, Rear = -2.62f, Front = 2.50f, FrontAxle = 1.72f, RearAxle = -1.55f, Wheel = 0.38f, Tyre = 0.25f, Ground = 0.30f,
        Deck = [P(-2.62f, 1.22f), P(1.75f, 1.20f), P(2.05f, 1.12f), P(2.38f, 1.00f), P(2.50f, 0.84f)],
        Plan = [P(-2.62f, 0.95f), P(-2.5f, 1), P(1.8f, 1), P(2.25f, 0.94f), P(2.50f, 0.78f)],
        Haunch = 0, Shoulder = 0.95f, Crease = 0.62f,
        Back = P(-2.58f, -2.50f),
        Bays = [new(-0.62f, -0.62f, Side.Panel), new(0.62f, 0.62f, Side.SlidingDoor, true), new(1.58f, 1.06f, Side.Door), new(1.86f, 1.12f, Side.Panel)],
        Roof = 2.34f, RoofBack = 2.34f, RoofWidth = 0.84f, SeatRows = [0.92f], Rim = Rim.Steel, LiftingTail = false,
    });

    public static void VanTrim(Sculptor s)
    {
        // The black panel is the ground for the headlamps and the chrome bar of the next two
        // lines, which lie inside its outline.
        s.StickBoth(View.Front, Black, 0.5f, P(0, 0.64f), P(0.90f, 0.66f), P(0.95f, 0.93f), P(0.54f, 0.86f), P(0, 0.84f));
        s.StickBoth(View.Front, HeadLamp, 0.5f, P(0.52f, 0.69f), P(0.87f, 0.71f), P(0.90f, 0.88f), P(0.54f, 0.82f));
        s.Stick(View.Front, Chrome, 0.4f, Sculptor.Rectangle(-0.42f, 0.735f, 0.84f, 0.025f));
        s.StickBoth(View.Rear, TailLamp, 0.4f, Sculptor.Rectangle(0.84f, 0.75f, 0.12f, 0.42f));
        s.Stick(View.Rear, PaintDark, 0.4f, Sculptor.Rectangle(-0.012f, 0.4f, 0.024f, 0.85f));
        s.StickBoth(View.Left, PaintDark, 0.6f, Sculptor.Rectangle(-2.4f, 1.28f, 1.8f, 0.03f)); // the rail of the sliding door
        // The seams are at the two edges of the sliding door in Van's Bays. Each is 0.016 wide,
        // and the 0.008 puts its middle on the edge.
        foreach (var z in (float[])[-0.62f, 0.62f]) s.StickBoth(View.Left, PaintDark, 0.6f, Sculptor.Rectangle(z - 0.008f, 1.25f, 0.016f, 0.98f));
        Plates(s, 0.42f, 0.50f);
        Bumper(s, 2.54f, 0.34f, 0.98f, 0.22f, Black);
        Bumper(s, -2.70f, 0.34f, 1.04f, 0.18f, Black, 0.06f);
        // -0.62, 1.58 and 0.62 are Bays of Van, too.
        DoorsAndMirrors(s, -0.62f, 1.58f, 1.22f, 1.04f, 0.62f);
    }
}
