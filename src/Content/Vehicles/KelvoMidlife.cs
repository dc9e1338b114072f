/*
 * Describes a car as a static model plus a few game values that override those of CarDesign. The
 * recipe given to Model.Make sets the paints, builds the shared saloon body with changed values,
 * and then puts lamps, bumpers and pipes on it. Positive z is the front of the car, and heights
 * are y. Look hands out the one static model.
 */
using static Ostrel.Zelkor.Content.CarTrim;
using static Ostrel.Zelkor.Content.Finish;
using static Ostrel.Zelkor.Content.Points;

namespace Ostrel.Zelkor.Content;

/// <summary>The tuned version of the saloon, with black windows, low springs and four exhaust pipes.</summary>
internal sealed class KelvoMidlife() : CarDesign("Vehicle/Car/Kelvo2")
{
    public static readonly Model Sculpture = Model.Make("Kelvo Midlife", s =>
    {
        s.Paints(0x262B38, 0x16171C, 0xB3202A);
        // The with expression copies the shared saloon shape, so the values changed here do not
        // reach the other saloons. Values not named here come from SaloonShape.
        CarBody.Build(s, SharedBodies.SaloonShape with
        {
            Ground = 0.17f, Width = 1.94f, Flare = 0.06f, Haunch = 0.05f, Wheel = 0.365f, Tyre = 0.28f, Rim = Rim.Star, RimFinish = Gun,
            Pillars = Black, RoofFinish = Second, Roof = 1.42f, RoofBack = 1.40f, Seats = 0x8E2A26, SeatRows = [0.06f, -0.82f],
            Deck = [P(-2.20f, 0.84f), P(-2.05f, 0.95f), P(-1.4f, 0.97f), P(0.95f, 0.92f), P(1.6f, 0.87f), P(2.08f, 0.77f), P(2.22f, 0.62f)],
        });
        Grille(s, 0.52f, 0.42f, 0.66f, Black);
        s.StickBoth(View.Front, HeadLamp, 0.32f, P(0.48f, 0.58f), P(0.80f, 0.63f), P(0.78f, 0.70f), P(0.46f, 0.65f));
        // The outline begins at x = 0, so it and its mirrored copy meet in the middle as one panel
        // from -0.80 to 0.80.
        s.StickBoth(View.Front, Black, 0.4f, P(0, 0.22f), P(0.80f, 0.22f), P(0.66f, 0.36f), P(0, 0.36f));
        s.Stick(View.Front, Third, 0.3f, Sculptor.Rectangle(-0.46f, 0.52f, 0.92f, 0.02f));
        s.Stick(View.Rear, TailLamp, 0.26f, Sculptor.Rectangle(-0.82f, 0.72f, 1.64f, 0.06f));
        TailLamps(s, 0.68f, 0.80f, 0.56f, 0.90f);
        Plates(s, 0.26f, 0.48f);
        Bumper(s, 2.26f, 0.20f, 0.93f, 0.10f, Second);
        Bumper(s, -2.25f, 0.22f, 0.93f, 0.16f, Second);
        DoorsAndMirrors(s, -1.12f, 0.80f, 0.94f, 0.94f, -0.16f);
        s.Slab(0, 1.5f, Second, 0.01f, P(-2.24f, 1.02f), P(-2.20f, 0.96f), P(-1.98f, 0.95f), P(-2.0f, 0.97f));
        // Two pipes on each side make four. The cast is needed because a collection expression has
        // no type of its own for foreach to go through.
        s.Both(_ => { foreach (var x in (float[])[0.50f, 0.64f]) s.Tube(Chrome, 0.045f, 8, new(x, 0.24f, -2.0f), new(x, 0.24f, -2.32f)); });
    });

    public override Model Look => Sculpture;
    protected override int Health => 420;
    protected override string Price => "6500";
    protected override int Level => 3;
    protected override string[] Colours => ["Wisdom", "Intense", "Secure"];
}
