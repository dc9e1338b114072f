/*
 * Describes a small car as a model and a few values for CarDesign. CarBody.Build makes the shell
 * from a CarShape, and the CarTrim helpers then add lamps, plates, bumpers and doors. The helpers
 * get plain positions rather than the shape, so both sets of numbers have to be kept in step by
 * hand.
 */
using static Ostrel.Zelkor.Content.CarTrim;
using static Ostrel.Zelkor.Content.Finish;
using static Ostrel.Zelkor.Content.Points;

namespace Ostrel.Zelkor.Content;

/// <summary>A small round car, the most common one in the city.</summary>
internal sealed class BriskoPip() : CarDesign("Vehicle/Car/Brisko")
{
    public static readonly Model Sculpture = Model.Make("Brisko Pip", s =>
    {
        s.Paints(0xF2683C, 0xFBF3E4, 0x2F9C95);
        // Deck and Plan both run from Rear to Front, from -1.72 to 1.90. A new length has to move
        // their end points as well.
        CarBody.Build(s, new CarShape
        {
            Width = 1.76f, Rear = -1.72f, Front = 1.90f, FrontAxle = 1.22f, RearAxle = -1.14f, Wheel = 0.34f,
            Deck = [P(-1.72f, 0.90f), P(-1.5f, 0.98f), P(0.9f, 0.97f), P(1.5f, 0.92f), P(1.80f, 0.82f), P(1.90f, 0.68f)],
            Plan = [P(-1.72f, 0.80f), P(-1.55f, 0.95f), P(-1.1f, 1), P(1.1f, 1), P(1.6f, 0.95f), P(1.80f, 0.86f), P(1.90f, 0.70f)],
            Back = P(-1.60f, -1.28f), Bays = [new(-0.95f, -0.98f, Side.Panel), new(0.72f, 0.28f, Side.Door), new(1.00f, 0.32f, Side.Panel)],
            Roof = 1.64f, RoofBack = 1.60f, RoofWidth = 0.74f, SeatRows = [0.02f, -0.72f], RoofFinish = Second, Seats = 0xD9A13F, Rim = Rim.Star,
        });
        Grille(s, 0.50f, 0.40f, 0.56f, Black);
        s.StickBoth(View.Front, Chrome, 0.3f, P(0, 0.47f), P(0.50f, 0.47f), P(0.50f, 0.49f), P(0, 0.49f));
        RoundLamps(s, 1.90f, 0.54f, 0.67f, 0.125f);
        Plates(s, 0.29f, 0.44f);
        TailLamps(s, 0.60f, 0.74f, 0.56f, 0.76f);
        Bumper(s, 1.93f, 0.30f, 0.82f, 0.09f, Chrome);
        Bumper(s, -1.78f, 0.32f, 0.90f, 0.09f, Chrome);
        // The door lies between the ends of the first two bays, -0.95 and 0.72, so these two
        // numbers repeat those in Bays.
        DoorsAndMirrors(s, -0.95f, 0.72f, 0.98f, 0.86f);
        Exhaust(s, -1.78f, 0.45f);
    });

    public override Model Look => Sculpture;
    protected override int Health => 350;
    protected override string Price => "1500";
    /// <summary>
    /// CarDesign.Colours puts this paint first and drops it from the rest of its list, so there are
    /// still seven paints.
    /// </summary>
    protected override string Coat => "Warm";
}
