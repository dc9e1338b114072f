/*
 * Sculpts a low, wedge-shaped sports car with a rear wing and supplies its look and game values to
 * CarDesign. The body comes first. Flat panels then colour its sides, front and rear, and the
 * solid parts follow: fins, wing, exhausts and front lip. Several of these parts touch each other
 * or the body by matching numbers only, so moving one means moving its neighbours. Look returns
 * the shared static model.
 */
using static Ostrel.Zelkor.Content.CarTrim;
using static Ostrel.Zelkor.Content.Finish;
using static Ostrel.Zelkor.Content.Points;

namespace Ostrel.Zelkor.Content;

/// <summary>The fastest sports car: a wedge with a large wing.</summary>
internal sealed class Ultimatum() : CarDesign("Vehicle/Car/SportCar4")
{
    public static readonly Model Sculpture = Model.Make("Ultimatum", s =>
    {
        s.Paints(0x5A3D9A, 0x16171C, 0xD8B24A);
        // Plan gives the car its waist: 1 around the rear wheels, 0.90 at z 0.6, 0.97 near the
        // front wheels, and 0.46 at the nose.
        CarBody.Build(s, new CarShape
        {
            Width = 2.08f, Rear = -2.14f, Front = 2.46f, FrontAxle = 1.50f, RearAxle = -1.32f, Wheel = 0.37f, Tyre = 0.31f, Ground = 0.13f,
            Deck = [P(-2.14f, 0.82f), P(-1.9f, 0.90f), P(-1.2f, 0.90f), P(-0.2f, 0.80f), P(1.0f, 0.66f), P(1.6f, 0.58f), P(2.2f, 0.38f), P(2.46f, 0.26f)],
            Plan = [P(-2.14f, 0.92f), P(-1.9f, 1), P(-1.2f, 1), P(-0.4f, 0.92f), P(0.6f, 0.90f), P(1.4f, 0.97f),
                P(2.0f, 0.92f), P(2.3f, 0.74f), P(2.46f, 0.46f)],
            Haunch = 0.17f, Flare = 0.04f, Crease = 0.48f, Shoulder = 0.78f, Crown = 0.02f,
            Back = P(-1.70f, -0.42f), Bays = [new(-0.30f, -0.16f, Side.Panel), new(0.92f, 0.22f, Side.Door), new(1.30f, 0.26f, Side.Panel)],
            Roof = 1.27f, RoofBack = 1.24f, RoofWidth = 0.64f, SeatRows = [0.14f], RoofFinish = Second,
            Pillars = Second, Seats = 0xD8B24A, Rim = Rim.Star, RimFinish = Third,
            Skirt = Second,
        });
        s.StickBoth(View.Left, Second, 0.6f, P(-2.1f, 0.30f), P(0.8f, 0.30f), P(0.1f, 0.74f), P(-1.1f, 0.86f), P(-2.1f, 0.62f)); // the rear half is dark
        // Follows the slanted front edge of the dark panel, 0.04 ahead of it at the bottom, so
        // both need the same slant.
        s.StickBoth(View.Left, Third, 0.6f, P(0.84f, 0.30f), P(0.90f, 0.30f), P(0.18f, 0.76f), P(0.12f, 0.76f));
        s.StickBoth(View.Front, HeadLamp, 0.9f, P(0.50f, 0.42f), P(0.92f, 0.50f), P(0.90f, 0.54f), P(0.52f, 0.47f));
        s.StickBoth(View.Front, Black, 0.5f, P(0.10f, 0.15f), P(0.80f, 0.16f), P(0.62f, 0.28f), P(0.10f, 0.24f));
        // The corners already cover both sides, so this is stuck on once. The tail lamps below lie
        // within its height.
        s.Stick(View.Rear, Black, 0.3f, P(-0.92f, 0.46f), P(0.92f, 0.46f), P(0.84f, 0.80f), P(-0.84f, 0.80f));
        s.StickBoth(View.Rear, new Finish(0xFF4A38, Stuff.TailLamp), 0.3f, P(0.20f, 0.66f), P(0.86f, 0.70f), P(0.84f, 0.74f), P(0.20f, 0.70f));
        DoorsAndMirrors(s, -0.30f, 0.92f, 0.72f, 0.90f);
        // Five upright fins from x -0.62 to 0.65. Each is 0.01 farther back than the last, and all
        // are behind Rear.
        for (var i = 0; i < 5 && !s.IsFar; i++) s.Shield(-2.16f - 0.01f * i, 0.20f, Second, 0, P(-0.62f + i * 0.31f, 0.12f),
            P(-0.59f + i * 0.31f, 0.12f), P(-0.59f + i * 0.31f, 0.36f), P(-0.62f + i * 0.31f, 0.36f));
        s.Both(_ =>
        {
            // The strut ends at height 1.38, just inside the wing, whose underside is near 1.37
            // there.
            s.Slab(0.58f, 0.05f, Second, 0, P(-2.02f, 0.86f), P(-1.74f, 0.86f), P(-1.98f, 1.38f), P(-2.20f, 1.38f));
            // The end plate covers x 0.96 to 1.00, and the wing, 1.94 wide, ends at 0.97 within
            // it.
            s.Slab(0.98f, 0.04f, Third, 0, P(-2.50f, 1.18f), P(-1.86f, 1.22f), P(-1.88f, 1.52f), P(-2.48f, 1.52f));
            s.Tube(Third, 0.06f, 8, V(0.14f, 0.42f, -1.95f), V(0.14f, 0.42f, -2.22f));
        });
        s.Slab(0, 1.94f, Second, 0.01f, P(-2.46f, 1.46f), P(-2.42f, 1.38f), P(-1.90f, 1.36f), P(-1.90f, 1.39f));
        // The lip lies at the height of Ground, 0.13, and reaches 0.12 beyond the nose.
        s.Plate(0.13f, 0.03f, Second, 0, P(-0.92f, 2.0f), P(0.92f, 2.0f), P(0.74f, 2.44f), P(0.42f, 2.58f), P(-0.42f, 2.58f), P(-0.74f, 2.44f));
    });

    public override Model Look => Sculpture;
    protected override int Health => 420;
    protected override string Price => "100g";
    protected override int Level => 10;
    protected override string[] Colours => ["VipVelmaroSport", "Royalty", "RedOdyssey"];
}
