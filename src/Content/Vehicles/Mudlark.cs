/*
 * Builds a pickup from its own CarShape instead of a shared one. The body comes first, then the
 * stickers on its faces, the bumpers and doors, and last the roll bar with its lamps and the load
 * in the bed. Several later numbers repeat edges of the shape, so a change to the shape must be
 * carried on to them.
 */
using static Ostrel.Zelkor.Content.CarTrim;
using static Ostrel.Zelkor.Content.Finish;
using static Ostrel.Zelkor.Content.Points;

namespace Ostrel.Zelkor.Content;

/// <summary>A farmer's pickup with large wheels.</summary>
internal sealed class Mudlark() : CarDesign("Vehicle/Car/Pickup")
{
    public static readonly Model Sculpture = Model.Make("Mudlark", s =>
    {
        s.Paints(0xC9782C, 0xFBF3E4, 0x24252B);
        // The door bay runs from the back of the cab at z = -0.72 to 0.84. DoorsAndMirrors below
        // gets the same two numbers.
        CarBody.Build(s, new CarShape
        {
            Width = 2.02f, Rear = -2.62f, Front = 2.42f, FrontAxle = 1.58f, RearAxle = -1.62f, Wheel = 0.44f, Tyre = 0.29f, Ground = 0.44f,
            Deck = [P(-2.62f, 1.20f), P(-0.72f, 1.20f), P(0.95f, 1.20f), P(1.75f, 1.18f), P(2.30f, 1.10f), P(2.42f, 1.00f)],
            Plan = [P(-2.62f, 0.97f), P(1.8f, 1), P(2.25f, 0.96f), P(2.42f, 0.86f)],
            Haunch = 0.05f, Flare = 0.07f, Shoulder = 0.90f,
            Back = P(-0.72f, -0.56f), Bays = [new(0.84f, 0.42f, Side.Door), new(1.12f, 0.47f, Side.Panel)], Bed = true,
            Roof = 1.92f, RoofBack = 1.90f, RoofWidth = 0.76f, SeatRows = [0.02f], Rim = Rim.Steel,
        });
        s.Stick(View.Front, Black, 0.3f, Sculptor.Rectangle(-0.56f, 0.74f, 1.12f, 0.28f));
        s.Stick(View.Front, Chrome, 0.3f, Sculptor.Rectangle(-0.56f, 0.86f, 1.12f, 0.05f));
        s.StickBoth(View.Front, HeadLamp, 0.4f, Sculptor.Rectangle(0.60f, 0.82f, 0.27f, 0.18f));
        s.StickBoth(View.Front, Turn, 0.5f, Sculptor.Rectangle(0.60f, 0.74f, 0.27f, 0.06f));
        s.StickBoth(View.Rear, TailLamp, 0.3f, Sculptor.Rectangle(0.78f, 0.80f, 0.13f, 0.30f));
        s.StickBoth(View.Left, Second, 0.3f, P(-2.5f, 0.98f), P(2.3f, 0.98f), P(2.2f, 1.05f), P(-2.5f, 1.05f));
        Plates(s, 0.52f, 0.58f);
        // The bumpers are placed 0.10 beyond the ends of the body: 2.52 for a front at 2.42, and
        // -2.72 for a rear at -2.62.
        Bumper(s, 2.52f, 0.50f, 0.98f, 0.20f, Black);
        Bumper(s, -2.72f, 0.50f, 1.03f, 0.16f, Chrome, 0.06f);
        DoorsAndMirrors(s, -0.72f, 0.84f, 1.22f, 0.98f);
        s.Both(_ =>
        {
            s.Beam(new(0.74f, 1.22f, -0.90f), new(0.70f, 1.98f, -0.82f), 0.07f, 0.07f, Black);
            // The finish is chosen for each band between two neighbouring points of the profile.
            // Band 1 runs from 0.08 to 0.10, so the front face shines and the housing is black.
            s.Lathe(new(0.42f, 1.98f, -0.80f), Vector3.UnitZ, 8, band => band == 1 ? HeadLamp : Black, (0, 0.07f), (0.08f, 0.10f), (0.10f, 0.08f));
        });
        s.Beam(new(-0.74f, 1.95f, -0.82f), new(0.74f, 1.95f, -0.82f), 0.07f, 0.07f, Black);
        // Inside At, positions count from the given point. The box is 0.4 high with its centre at
        // 0.2, so it stands at y = 0.77, the height where the barrel below also starts.
        s.At(new Vector3(0.35f, 0.77f, -1.9f), () => s.Box(new(0, 0.2f, 0), new(0.5f, 0.4f, 0.5f), Wood, 0.02f));
        s.Lathe(new(-0.45f, 0.77f, -1.15f), Vector3.UnitY, 10, band => band == 1 ? Steel : 0x3E7A5A, (0, 0.2f), (0.26f, 0.2f), (0.30f, 0.2f), (0.56f, 0.2f));
    });

    public override Model Look => Sculpture;
    protected override int Health => 500;
    protected override string Price => "5000";
    protected override int Level => 3;
}
