/*
 * Builds the model of a low sports car and gives its game values. A CarShape describes the round
 * body, and the lamps, stripe, louvres and exhaust are then set on it at fixed coordinates. Small
 * parts such as the louvres are left out of the model for afar.
 */
using static Ostrel.Zelkor.Content.CarTrim;
using static Ostrel.Zelkor.Content.Finish;
using static Ostrel.Zelkor.Content.Points;

namespace Ostrel.Zelkor.Content;

/// <summary>A very low, round sports car.</summary>
internal sealed class Scusi() : CarDesign("Vehicle/Car/SportCar1")
{
    public static readonly Model Sculpture = Model.Make("Scusi", s =>
    {
        s.Paints(0x5FB7C4, 0xF7F3E8, 0x24252B);
        // The roof is only 1.14 high, and the deck falls from 0.86 over the rear wheels to 0.40 at
        // the nose. Parts on the deck have to follow this slope.
        CarBody.Build(s, new CarShape
        {
            Width = 1.82f, Rear = -1.86f, Front = 2.02f, FrontAxle = 1.24f, RearAxle = -1.14f, Wheel = 0.335f, Tyre = 0.26f, Ground = 0.17f,
            Deck = [P(-1.86f, 0.66f), P(-1.72f, 0.80f), P(-1.2f, 0.86f), P(-0.4f, 0.80f), P(0.75f, 0.74f), P(1.3f, 0.70f), P(1.82f, 0.54f), P(2.02f, 0.40f)],
            Plan = [P(-1.86f, 0.66f), P(-1.7f, 0.86f), P(-1.2f, 1), P(-0.4f, 0.95f), P(0.5f, 0.94f), P(1.2f, 1), P(1.75f, 0.86f), P(2.02f, 0.54f)],
            Haunch = 0.14f, Flare = 0.03f, Crease = 0.54f, Shoulder = 0.82f, Crown = 0.07f,
            Back = P(-1.42f, -0.62f), Bays = [new(-0.46f, -0.34f, Side.Panel), new(0.60f, 0.08f, Side.Door), new(0.92f, 0.12f, Side.Panel)],
            Roof = 1.14f, RoofBack = 1.13f, RoofWidth = 0.56f, SeatRows = [-0.06f], Seats = 0xB0653A, Rim = Rim.Spokes, RimFinish = Steel, Skirt = Paint,
        });
        s.Both(_ => // lamps like the eyes of a frog
        {
            // The axis leans up a little, so the eyes look slightly upwards. Of the four bands
            // only the last, number 3, is glass.
            s.Lathe(V(0.60f, 0.70f, 1.42f), V(0, 0.12f, 1), 10, band => band >= 3 ? HeadLamp : Paint, (0, 0.05f),
                (0.10f, 0.14f), (0.22f, 0.15f), (0.25f, 0.12f), (0.28f, 0.04f));
        });
        s.Stick(View.Front, Black, 0.4f, P(-0.40f, 0.27f), P(0.40f, 0.27f), P(0.30f, 0.40f), P(-0.30f, 0.40f)); // an air inlet like a smile
        s.Stick(View.Top, Second, 0.7f, Sculptor.Rectangle(-0.16f, -1.8f, 0.32f, 3.8f));
        s.Both(_ =>
        {
            // The axis points backwards, so the lamps grow out of the tail, to z -1.90. Band 0 is
            // the chrome ring, band 1 the glass.
            s.Lathe(V(0.56f, 0.62f, -1.80f), -Vector3.UnitZ, 8, band => band == 1 ? TailLamp : Chrome, (0, 0.085f), (0.07f, 0.08f), (0.10f, 0.02f));
            s.Lathe(V(0.34f, 0.62f, -1.83f), -Vector3.UnitZ, 8, band => band == 1 ? TailLamp : Chrome, (0, 0.065f), (0.06f, 0.06f), (0.08f, 0.02f));
        });
        s.StickBoth(View.Left, Third, 0.4f, P(-0.86f, 0.44f), P(-0.58f, 0.48f), P(-0.62f, 0.70f), P(-0.80f, 0.66f));
        Plates(s, 0.44f, 0.36f);
        // -0.46 and 0.60 are the places of the first two Bays and have to change with them.
        DoorsAndMirrors(s, -0.46f, 0.60f, 0.76f, 0.82f);
        // Going back, each louvre is 0.10 further and 0.012 lower than the one before, which
        // follows the tail.
        for (var i = 0; i < 3 && !s.IsFar; i++) s.Box(V(0, 0.93f - i * 0.012f, -1.32f - i * 0.10f), V(0.62f, 0.02f, 0.05f), Black);
        s.Tube(Chrome, 0.06f, 8, V(0, 0.28f, -1.7f), V(0, 0.28f, -1.95f));
    });

    public override Model Look => Sculpture;
    protected override int Health => 400;
    protected override string Price => "12500";
    protected override string Coat => "Exciting";
    protected override int Level => 7;
}
