/*
 * Builds the model of a rally car and gives its game values. CarBody.Build makes the body from a
 * CarShape, and the calls after it put stripes, lamps, bumpers, wing and exhaust on that body.
 * These use fixed coordinates, so a change of the shape has to be carried over to them by hand.
 */
using static Ostrel.Zelkor.Content.CarTrim;
using static Ostrel.Zelkor.Content.Finish;
using static Ostrel.Zelkor.Content.Points;

namespace Ostrel.Zelkor.Content;

/// <summary>A wide rally car with a wing and mud flaps.</summary>
internal sealed class PrestoSubito() : CarDesign("Vehicle/Car/SportCar3")
{
    public static readonly Model Sculpture = Model.Make("Presto Subito", s =>
    {
        s.Paints(0x2C5F9E, 0xF9B91E, 0xFBF3E4);
        // Deck and Plan both run from Rear, -2.12, to Front, 2.24. Whoever changes the length has
        // to move their end points, too.
        CarBody.Build(s, new CarShape
        {
            Width = 2.00f, Rear = -2.12f, Front = 2.24f, FrontAxle = 1.44f, RearAxle = -1.36f, Wheel = 0.37f, Tyre = 0.29f, Ground = 0.22f,
            Deck = [P(-2.12f, 0.88f), P(-1.98f, 0.98f), P(-1.2f, 1.00f), P(0.7f, 0.93f), P(1.6f, 0.88f), P(2.1f, 0.76f), P(2.24f, 0.60f)],
            Plan = [P(-2.12f, 0.88f), P(-1.95f, 0.98f), P(-1.4f, 1), P(-0.5f, 0.93f), P(0.5f, 0.93f), P(1.4f, 1), P(2.0f, 0.95f), P(2.24f, 0.80f)],
            Haunch = 0.09f, Flare = 0.08f, Crease = 0.56f, Shoulder = 0.84f,
            Back = P(-1.72f, -0.92f), Bays = [new(-0.78f, -0.62f, Side.Panel), new(0.62f, 0.12f, Side.Door), new(0.92f, 0.17f, Side.Panel)],
            Roof = 1.36f, RoofBack = 1.36f, RoofWidth = 0.62f, SeatRows = [-0.06f], Seats = 0x2C2D34, Pillars = Black, Rim = Rim.Star, RimFinish = Brass,
        });
        s.StickBoth(View.Left, Second, 0.4f, P(-2.0f, 0.36f), P(-0.4f, 0.36f), P(1.1f, 0.88f), P(0.7f, 0.88f), P(-2.0f, 0.52f));
        s.StickBoth(View.Left, Third, 0.4f, P(-2.0f, 0.56f), P(0.5f, 0.88f), P(0.3f, 0.88f), P(-2.0f, 0.62f));
        // The panel reaches from -0.52 to -0.08, so its middle is -0.30, where the number is
        // written.
        s.StickBoth(View.Left, Third, 0.4f, Sculptor.Rectangle(-0.52f, 0.50f, 0.44f, 0.36f));
        s.Write(View.Left, "9", -0.30f, 0.55f, 0.26f, Black);
        // The number is written once for each side, with the sign of its position turned round. A
        // mirrored copy could not be read.
        s.Write(View.Right, "9", 0.30f, 0.55f, 0.26f, Black);
        s.Stick(View.Front, Black, 0.4f, P(-0.66f, 0.30f), P(0.66f, 0.30f), P(0.56f, 0.52f), P(-0.56f, 0.52f));
        s.StickBoth(View.Front, HeadLamp, 0.4f, P(0.50f, 0.60f), P(0.84f, 0.64f), P(0.84f, 0.76f), P(0.54f, 0.71f));
        s.Box(V(0, 0.955f, 1.34f), V(0.52f, 0.08f, 0.34f), Black, 0.02f, 0.9f); // the air inlet on the bonnet
        // Four profile points give three bands. Only band 2, which closes the front, is glass; the
        // rest is the housing.
        s.Both(_ => s.Lathe(V(0.28f, 0.66f, 2.18f), Vector3.UnitZ, 10, band => band == 2 ? HeadLamp : Second,
            (0, 0.11f), (0.10f, 0.125f), (0.13f, 0.12f), (0.15f, 0.03f)));
        TailLamps(s, 0.66f, 0.82f, 0.56f, 0.92f);
        Plates(s, 0.22f, 0.48f);
        Bumper(s, 2.26f, 0.22f, 0.96f, 0.10f, Black);
        Bumper(s, -2.18f, 0.26f, 0.96f, 0.18f, Black);
        // The first two numbers repeat the places of the first two Bays, -0.78 and 0.62. Otherwise
        // the doors would not meet the pillars.
        DoorsAndMirrors(s, -0.78f, 0.62f, 0.95f, 0.92f);
        s.Both(_ =>
        {
            s.Slab(0.70f, 0.05f, Second, 0, P(-2.12f, 0.94f), P(-1.84f, 0.94f), P(-1.92f, 1.36f), P(-2.22f, 1.36f));
            // The rear wheel ends at -1.36 - 0.37 = -1.73, so the flap hangs just behind it.
            s.Shield(-1.74f, 0.02f, Third, 0, P(0.74f, 0.06f), P(0.98f, 0.06f), P(0.98f, 0.34f), P(0.74f, 0.34f)); // mud flaps
        });
        // The blade of the wing lies on the two supports, which end at 1.36. It is 1.72 wide and
        // so stands out beyond them.
        s.Slab(0, 1.72f, Second, 0.01f, P(-2.30f, 1.42f), P(-2.28f, 1.36f), P(-1.90f, 1.34f), P(-1.90f, 1.37f));
        s.Tube(Chrome, 0.07f, 8, V(0.46f, 0.28f, -1.9f), V(0.46f, 0.28f, -2.24f));
    });

    public override Model Look => Sculpture;
    protected override int Health => 450;
    protected override string Price => "23000";
    protected override int Level => 20;
    protected override string[] Colours => ["Secure", "Exciting", "Nature"];
}
