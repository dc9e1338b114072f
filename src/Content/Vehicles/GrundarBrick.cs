/*
 * Builds a box-shaped off-road car in two steps: Body makes the shell and its fittings, and Rack
 * adds the luggage on the roof. BrickBlueEdition calls Body too, so a change there alters both
 * cars, while Rack belongs to this one. Each caller sets its own paints before Body, which then
 * uses them through finishes such as Second.
 */
using static Ostrel.Zelkor.Content.CarTrim;
using static Ostrel.Zelkor.Content.Finish;
using static Ostrel.Zelkor.Content.Points;

namespace Ostrel.Zelkor.Content;

/// <summary>An off-road car, shaped like a box.</summary>
internal sealed class GrundarBrick() : CarDesign("Vehicle/Car/Grundar")
{
    public static readonly Model Sculpture = Model.Make("Grundar Brick", s =>
    {
        s.Paints(0x6E8A4A, 0xF1E9D2, 0x24252B);
        Body(s);
        Rack(s);
    });

    public override Model Look => Sculpture;
    protected override int Health => 600;
    protected override string Price => "8000";
    protected override string Coat => "Warm";
    protected override int Level => 5;

    /// <summary>The body, which the police car shares.</summary>
    internal static void Body(Sculptor s)
    {
        // The detail setting is made here, so both cars get it along with the body.
        s.FarDetail = 0.7f;
        CarBody.Build(s, new CarShape
        {
            Width = 1.96f, Rear = -2.16f, Front = 2.20f, FrontAxle = 1.42f, RearAxle = -1.36f, Wheel = 0.43f, Tyre = 0.29f, Ground = 0.42f,
            Deck = [P(-2.16f, 1.24f), P(0.95f, 1.24f), P(2.02f, 1.20f), P(2.20f, 1.16f)],
            Plan = [P(-2.16f, 0.98f), P(2.0f, 1), P(2.20f, 0.96f)],
            Haunch = 0, Flare = 0.09f, Shoulder = 0.93f, Crease = 0.55f, Crown = 0.015f,
            Back = P(-2.12f, -2.04f),
            Bays = [new(-1.10f, -1.10f, Side.Window), new(-0.12f, -0.12f, Side.Door), new(0.88f, 0.70f, Side.Door), new(1.10f, 0.76f, Side.Panel)],
            Roof = 1.98f, RoofBack = 1.98f, RoofWidth = 0.84f, RoofFinish = Second, SeatRows = [0.16f, -0.78f],
            Seats = 0x6A4B3A, Rim = Rim.Steel, LiftingTail = false,
        });
        s.Stick(View.Front, Black, 0.3f, Sculptor.Rectangle(-0.84f, 0.80f, 1.68f, 0.30f));
        // Six bars, 0.12 apart, fill -0.33 to 0.32 and keep 0.03 clear of the black panel's upper
        // and lower edges. The far model goes without them.
        for (var i = 0; i < 6 && !s.IsFar; i++) s.Stick(View.Front, Second, 0.3f, Sculptor.Rectangle(-0.33f + i * 0.12f, 0.83f, 0.05f, 0.24f));
        RoundLamps(s, 2.26f, 0.66f, 0.95f, 0.125f);
        s.Both(side => s.Box(V(0.88f, 1.20f, 2.04f), V(0.10f, 0.08f, 0.16f), Turn(side), 0.015f));
        s.StickBoth(View.Rear, TailLamp, 0.3f, Sculptor.Rectangle(0.80f, 0.72f, 0.13f, 0.28f));
        Plates(s, 0.50f, 0.56f);
        Bumper(s, 2.34f, 0.50f, 0.98f, 0.17f, Black, 0.06f);
        Bumper(s, -2.28f, 0.50f, 0.98f, 0.17f, Black, 0.06f);
        // With two doors on a side, the last number is where they meet, the end of the second bay
        // at -0.12.
        DoorsAndMirrors(s, -1.10f, 0.88f, 1.27f, 0.98f, -0.12f);
        // The spare wheel at the back.
        s.Lathe(V(0.22f, 1.04f, -2.22f), -Vector3.UnitZ, 12, band => band == 2 ? Second : Rubber, (0, 0.36f), (0.22f, 0.36f), (0.24f, 0.28f), (0.24f, 0.01f));
        // The step leaves the body at 0.97, just within the half width of 0.98, and bends out to
        // 1.04 between the wheels.
        s.Both(_ => s.Tube(Black, 0.045f, 5, V(0.97f, 0.46f, -0.95f), V(1.04f, 0.44f, -0.85f), V(1.04f, 0.44f, 0.85f), V(0.97f, 0.46f, 0.95f)));
    }

    /// <summary>
    /// Kept apart from Body because the police car has its light bar and beacons at this height
    /// above the same roof.
    /// </summary>
    private static void Rack(Sculptor s)
    {
        s.Both(_ => s.Beam(V(0.70f, 2.10f, -1.9f), V(0.70f, 2.10f, 0.55f), 0.05f, 0.05f, Black));
        // Five bars from -1.8 to 0.4 stay within the rails, which run from -1.9 to 0.55.
        for (var i = 0; i < 5 && !s.IsFar; i++) s.Beam(V(-0.72f, 2.10f, -1.8f + i * 0.55f), V(0.72f, 2.10f, -1.8f + i * 0.55f), 0.04f, 0.04f, Black);
        // The underside is at 2.24 - 0.12 = 2.12, level with the top of the bars, so the case
        // rests on them.
        s.Box(V(0.25f, 2.24f, -1.1f), V(0.62f, 0.24f, 0.80f), 0xB0743F, 0.03f);
        s.Lathe(V(-0.45f, 2.20f, -1.6f), Vector3.UnitZ, 8, 0xD9663F, (0, 0.10f), (1.3f, 0.10f)); // a rolled tent
        // a snorkel, for driving through water
        if (!s.IsFar) s.Tube(Black, 0.035f, 6, V(-0.98f, 1.05f, 1.30f), V(-1.02f, 1.6f, 1.15f), V(-0.90f, 2.25f, 0.80f));
    }
}
