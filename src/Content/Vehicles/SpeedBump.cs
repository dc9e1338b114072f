/*
 * Sculpts a raised pickup and supplies its look, health, price, level and colour names to
 * CarDesign. Sculpture holds a single model and Look hands out that same instance, so Outline,
 * which stores its measurements by model, can find them again. The callback builds the body first,
 * then puts flat details on it, and last adds axles, frame and roll bar. The front is at positive
 * z, and y points up.
 */
using static Ostrel.Zelkor.Content.CarTrim;
using static Ostrel.Zelkor.Content.Finish;
using static Ostrel.Zelkor.Content.Points;

namespace Ostrel.Zelkor.Content;

/// <summary>A pickup with huge wheels.</summary>
internal sealed class SpeedBump() : CarDesign("Vehicle/Car/MonsterTruck")
{
    public static readonly Model Sculpture = Model.Make("Speed Bump", s =>
    {
        s.Paints(0x8E1F2F, 0xF9B91E, 0x24252B);
        s.FarDetail = 0.9f;
        // Deck and Plan start at Rear and end at Front, here -2.42 and 2.36, so a change of length
        // has to change all three places.
        CarBody.Build(s, new CarShape
        {
            Width = 2.02f, Rear = -2.42f, Front = 2.36f, FrontAxle = 1.62f, RearAxle = -1.62f, Wheel = 0.86f, Tyre = 0.62f, Ground = 1.46f,
            Deck = [P(-2.42f, 2.14f), P(-0.72f, 2.14f), P(0.95f, 2.14f), P(1.75f, 2.12f), P(2.26f, 2.04f), P(2.36f, 1.94f)],
            Plan = [P(-2.42f, 0.97f), P(1.8f, 1), P(2.2f, 0.96f), P(2.36f, 0.86f)],
            Haunch = 0.03f, Flare = 0.02f, Shoulder = 0.90f,
            Back = P(-0.72f, -0.56f), Bays = [new(0.84f, 0.42f, Side.Door), new(1.12f, 0.47f, Side.Panel)], Bed = true,
            Roof = 2.78f, RoofBack = 2.76f, RoofWidth = 0.76f, SeatRows = [0.02f], Rim = Rim.Truck, RimFinish = Second, Seats = 0x2C2D34,
        });
        s.Stick(View.Front, Black, 0.3f, Sculptor.Rectangle(-0.62f, 1.68f, 1.24f, 0.26f));
        s.StickBoth(View.Front, White, 0.3f, P(0.04f, 1.70f), P(0.20f, 1.70f), P(0.12f, 1.84f)); // teeth
        // The same tooth 0.22 farther out. With the mirrored pair this makes four teeth inside the
        // black mouth, which ends at 0.62.
        s.StickBoth(View.Front, White, 0.3f, P(0.26f, 1.70f), P(0.42f, 1.70f), P(0.34f, 1.84f));
        s.StickBoth(View.Front, HeadLamp, 0.4f, P(0.64f, 1.76f), P(0.88f, 1.82f), P(0.86f, 1.94f), P(0.64f, 1.86f));
        s.StickBoth(View.Rear, TailLamp, 0.3f, Sculptor.Rectangle(0.78f, 1.76f, 0.13f, 0.28f));
        // Each flame is 1.0 long but starts only 0.52 behind the one before, so they overlap. The
        // first covers z 1.2 to 2.2, the last -0.88 to 0.12.
        for (var i = 0; i < 5; i++) // flames along the sides
            s.StickBoth(View.Left, Second, 0.3f, P(2.2f - i * 0.52f, 1.62f), P(1.2f - i * 0.52f, 1.80f),
                P(1.7f - i * 0.52f, 1.74f), P(1.3f - i * 0.52f, 1.98f), P(2.2f - i * 0.52f, 1.84f));
        // The first two numbers repeat the ends of the door bay above: it starts at Back, -0.72,
        // and ends at 0.84.
        DoorsAndMirrors(s, -0.72f, 0.84f, 2.16f, 0.98f);
        s.Both(_ =>
        {
            s.Tube(Second, 0.05f, 6, V(0.62f, 1.50f, 1.2f), V(0.72f, 0.92f, 1.62f), V(0.62f, 1.50f, 2.0f));
            s.Tube(Second, 0.05f, 6, V(0.62f, 1.50f, -1.2f), V(0.72f, 0.92f, -1.62f), V(0.62f, 1.50f, -2.0f));
            s.Tube(Chrome, 0.07f, 8, V(0.86f, 2.0f, -0.92f), V(0.86f, 3.12f, -0.96f));
            s.Beam(V(0.74f, 2.16f, -0.90f), V(0.70f, 2.88f, -0.82f), 0.08f, 0.08f, Black);
        });
        foreach (var z in (float[])[1.62f, -1.62f])
        {
            // The axle starts at x -0.8 and is 1.6 long, so its thick part, from 0.64 to 0.96,
            // lies around the middle.
            s.Lathe(V(-0.8f, 0.86f, z), Vector3.UnitX, 8, Gun, (0, 0.12f), (0.6f, 0.12f), (0.64f, 0.26f), (0.96f, 0.26f), (1.0f, 0.12f), (1.6f, 0.12f));
            s.Beam(V(0, 0.95f, z), V(0, 1.5f, z * 0.6f), 0.14f, 0.14f, Gun);
        }
        s.Box(V(0, 1.40f, 0), V(0.9f, 0.16f, 3.9f), Gun);
        // Joins the two posts made above. It crosses the middle itself, so it stays outside Both.
        s.Beam(V(-0.74f, 2.86f, -0.82f), V(0.74f, 2.86f, -0.82f), 0.08f, 0.08f, Black);
        for (var i = 0; i < 4 && !s.IsFar; i++)
            s.Lathe(V(-0.54f + i * 0.36f, 2.98f, -0.80f), Vector3.UnitZ, 8, band => band == 1 ? HeadLamp : Black, (0, 0.09f), (0.08f, 0.12f), (0.11f, 0.08f));
    });

    public override Model Look => Sculpture;
    protected override int Health => 1400;
    protected override string Price => "90g";
    protected override int Level => 9;
    protected override string[] Colours => ["Exciting", "Impulse", "Nature"];
}
