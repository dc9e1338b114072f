/*
 * Sculpts the sports car and gives CarDesign its health, price and level. CarBody makes the
 * painted body from the outlines in CarShape; lamps, vents, rear wing, front lip and doors are
 * then added at fixed coordinates. These do not follow the outlines by themselves, so a change to
 * the body means checking each of them.
 */
using static Ostrel.Zelkor.Content.CarTrim;
using static Ostrel.Zelkor.Content.Finish;
using static Ostrel.Zelkor.Content.Points;

namespace Ostrel.Zelkor.Content;

/// <summary>A sports car, low in front and wide at the back.</summary>
internal sealed class Basta() : CarDesign("Vehicle/Car/SportCar2")
{
    public static readonly Model Sculpture = Model.Make("Basta", s =>
    {
        s.Paints(0xF23B2F, 0x24252B, 0xF9B91E);
        // Deck gives the height along the car and Plan the share of the width. The deck falls from
        // 0.96 near the rear to 0.38 at the nose, while the plan is widest, at 1, over the rear
        // axle.
        CarBody.Build(s, new CarShape
        {
            Width = 2.00f, Rear = -2.08f, Front = 2.30f, FrontAxle = 1.42f, RearAxle = -1.30f, Wheel = 0.365f, Tyre = 0.29f, Ground = 0.17f,
            Deck = [P(-2.08f, 0.88f), P(-1.9f, 0.96f), P(-1.3f, 0.95f), P(-0.4f, 0.86f), P(0.95f, 0.76f), P(1.5f, 0.70f), P(2.05f, 0.52f), P(2.30f, 0.38f)],
            Plan = [P(-2.08f, 0.88f), P(-1.9f, 0.97f), P(-1.3f, 1), P(-0.6f, 0.965f), P(0.4f, 0.94f), P(1.3f, 0.98f), P(1.8f, 0.95f),
                P(2.12f, 0.80f), P(2.30f, 0.55f)],
            Haunch = 0.15f, Flare = 0.03f, Crease = 0.52f, Shoulder = 0.82f,
            Back = P(-1.62f, -0.52f), Bays = [new(-0.52f, -0.30f, Side.Panel), new(0.74f, 0.02f, Side.Door), new(1.12f, 0.06f, Side.Panel)],
            Roof = 1.20f, RoofBack = 1.19f, RoofWidth = 0.56f, SeatRows = [-0.02f], RoofFinish = Second, Pillars = Second,
            Seats = 0x2C2D34, Rim = Rim.Star, RimFinish = Brass,
        });
        s.StickBoth(View.Front, HeadLamp, 0.9f, P(0.52f, 0.53f), P(0.88f, 0.60f), P(0.84f, 0.68f), P(0.58f, 0.60f));
        s.StickBoth(View.Front, Black, 0.5f, P(0.16f, 0.22f), P(0.72f, 0.22f), P(0.58f, 0.34f), P(0.16f, 0.31f));
        s.StickBoth(View.Left, Black, 0.4f, P(-0.92f, 0.36f), P(-0.55f, 0.42f), P(-0.62f, 0.78f), P(-0.86f, 0.72f)); // air inlets for the engine
        s.StickBoth(View.Top, Second, 0.5f, P(0.14f, 1.30f), P(0.46f, 1.22f), P(0.40f, 1.66f), P(0.20f, 1.72f));
        // The strip of tail lamps lies inside this black field, so move the two together.
        s.Stick(View.Rear, Black, 0.3f, P(-0.84f, 0.58f), P(0.84f, 0.58f), P(0.80f, 0.84f), P(-0.80f, 0.84f));
        s.Stick(View.Rear, new(0xFF6A50, Stuff.TailLamp), 0.3f, Sculptor.Rectangle(-0.74f, 0.70f, 1.48f, 0.055f));
        s.Stick(View.Rear, Black, 0.3f, P(-0.70f, 0.19f), P(0.70f, 0.19f), P(0.55f, 0.40f), P(-0.55f, 0.40f));
        s.Stick(View.Rear, White, 0.3f, Sculptor.Rectangle(-0.2f, 0.46f, 0.4f, 0.1f));
        // Each slat lies 0.12 further back and 0.005 lower than the one before, to follow the
        // falling deck.
        for (var i = 0; i < 3; i++) s.Box(new(0, 0.99f + i * -0.005f, -1.72f - i * 0.12f), new(0.95f, 0.02f, 0.07f), Black); // slats over the engine
        s.Both(side =>
        {
            // The supports reach up to 1.20, into the wing at 1.17 to 1.23, so the two look
            // joined.
            s.Slab(0.62f, 0.05f, Second, 0, P(-2.02f, 0.92f), P(-1.80f, 0.92f), P(-1.92f, 1.20f), P(-2.12f, 1.20f));
            s.Tube(Chrome, 0.055f, 8, new(0.16f, 0.32f, -1.95f), new(0.16f, 0.32f, -2.16f));
        });
        s.Slab(0, 1.78f, Second, 0, P(-2.20f, 1.23f), P(-2.16f, 1.17f), P(-1.88f, 1.17f), P(-1.88f, 1.19f));
        // Here the points are x and z, seen from above. The lip lies at ground clearance and
        // reaches 0.08 beyond the front of the body.
        s.Plate(0.17f, 0.03f, Second, 0, P(-0.86f, 1.9f), P(0.86f, 1.9f), P(0.70f, 2.26f), P(0.5f, 2.38f), P(-0.5f, 2.38f), P(-0.70f, 2.26f));
        // The first two numbers repeat where the door bay starts and ends in Bays; change them
        // together.
        DoorsAndMirrors(s, -0.52f, 0.74f, 0.80f, 0.90f);
    });

    public override Model Look => Sculpture;
    protected override int Health => 420;
    protected override string Price => "17500";
    protected override int Level => 8;
}
