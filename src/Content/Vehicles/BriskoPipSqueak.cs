/*
 * Describes the tuned small car, with the same length, axles and bays as BriskoPip but a wider,
 * lower shell. CarBody.Build makes the shell, then stripes, extra lamps, exhausts and a roof wing
 * are placed on it by fixed coordinates. No values are shared with BriskoPip in code, so a change
 * to one car does not reach the other.
 */
using static Ostrel.Zelkor.Content.CarTrim;
using static Ostrel.Zelkor.Content.Finish;
using static Ostrel.Zelkor.Content.Points;

namespace Ostrel.Zelkor.Content;

/// <summary>The tuned version of the small car.</summary>
internal sealed class BriskoPipSqueak() : CarDesign("Vehicle/Car/Brisko2")
{
    public static readonly Model Sculpture = Model.Make("Brisko Pip Squeak", s =>
    {
        s.Paints(0xF4EDE1, 0x24252B, 0xE2353D);
        // Against BriskoPip, each Deck point is 0.04 lower and the roof 0.12 lower, and there is
        // one row of seats instead of two.
        CarBody.Build(s, new CarShape
        {
            Width = 1.84f, Rear = -1.72f, Front = 1.90f, FrontAxle = 1.22f, RearAxle = -1.14f, Wheel = 0.345f, Tyre = 0.27f, Ground = 0.19f,
            Deck = [P(-1.72f, 0.86f), P(-1.5f, 0.94f), P(0.9f, 0.93f), P(1.5f, 0.88f), P(1.80f, 0.78f), P(1.90f, 0.64f)],
            Plan = [P(-1.72f, 0.82f), P(-1.55f, 0.96f), P(-1.1f, 1), P(1.1f, 1), P(1.6f, 0.97f), P(1.80f, 0.88f), P(1.90f, 0.72f)],
            Haunch = 0.07f, Flare = 0.07f,
            Back = P(-1.60f, -1.28f), Bays = [new(-0.95f, -0.98f, Side.Panel), new(0.72f, 0.28f, Side.Door), new(1.00f, 0.32f, Side.Panel)],
            Roof = 1.52f, RoofBack = 1.48f, RoofWidth = 0.72f, SeatRows = [0.02f], RoofFinish = Second, Seats = 0xC8342B, Rim = Rim.Star, RimFinish = White,
        });
        // Rectangle takes a corner and a size, so the stripes cover -0.30 to -0.10 and 0.10 to
        // 0.30, evenly about the middle.
        foreach (var x in (float[])[-0.30f, 0.10f]) s.Stick(View.Top, Third, 0.9f, Sculptor.Rectangle(x, -1.7f, 0.20f, 3.6f)); // over roof and bonnet
        s.StickBoth(View.Left, Third, 0.4f, P(-1.5f, 0.34f), P(1.5f, 0.34f), P(1.5f, 0.42f), P(-1.5f, 0.42f));
        s.Stick(View.Front, Black, 0.3f, P(-0.62f, 0.28f), P(0.62f, 0.28f), P(0.50f, 0.52f), P(-0.50f, 0.52f));
        RoundLamps(s, 1.90f, 0.58f, 0.65f, 0.125f);
        RoundLamps(s, 1.97f, 0.22f, 0.62f, 0.085f); // two more lamps, as for a rally at night
        Plates(s, 0.20f, 0.42f);
        TailLamps(s, 0.58f, 0.72f, 0.58f, 0.78f);
        Bumper(s, 1.94f, 0.22f, 0.86f, 0.08f, Black);
        Bumper(s, -1.80f, 0.26f, 0.92f, 0.12f, Black);
        DoorsAndMirrors(s, -0.95f, 0.72f, 0.94f, 0.88f);
        s.Both(_ =>
        {
            s.Tube(Chrome, 0.05f, 8, new(0.22f, 0.24f, -1.5f), new(0.22f, 0.24f, -1.86f));
            // These plates carry the wing. They start near the roof's rear height of 1.48 and rise
            // into the wing, and at 0.66 they stand just inside its half width of 0.71.
            s.Slab(0.66f, 0.04f, Second, 0, P(-1.62f, 1.44f), P(-1.30f, 1.50f), P(-1.34f, 1.62f), P(-1.72f, 1.58f));
        });
        s.Slab(0, 1.42f, Second, 0.01f, P(-1.78f, 1.60f), P(-1.76f, 1.56f), P(-1.34f, 1.60f), P(-1.34f, 1.635f)); // a wing on the roof
    });

    public override Model Look => Sculpture;
    protected override int Health => 350;
    protected override string Price => "4000";
    protected override int Level => 2;
    /// <summary>
    /// This list replaces the one that CarDesign builds from Coat, so Coat plays no part in these
    /// paints.
    /// </summary>
    protected override string[] Colours => ["Exciting", "Impulse", "Love", "Secure"];
}
