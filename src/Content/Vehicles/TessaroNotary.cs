/*
 * Sculpts a long saloon with two rows of seats and supplies its look and its game values to
 * CarDesign. The callback builds the body from a CarShape, then adds grille, lamps, trim, bumpers
 * and doors at positions that have to agree with that shape. Small parts are left out when the
 * sculptor says the view is far. Look returns the shared static model.
 */
using static Ostrel.Zelkor.Content.CarTrim;
using static Ostrel.Zelkor.Content.Finish;
using static Ostrel.Zelkor.Content.Points;

namespace Ostrel.Zelkor.Content;

/// <summary>A luxury saloon, six metres long.</summary>
internal sealed class TessaroNotary() : CarDesign("Vehicle/Car/Tessaro")
{
    public static readonly Model Sculpture = Model.Make("Tessaro Notary", s =>
    {
        s.Paints(0x4A2432, 0xE9DCC0, 0xC9A13B);
        s.FarDetail = 0.7f;
        // Each seat row has a door bay of its own: 0.18 lies between -0.28 and 0.94, and -0.98
        // between -1.42 and -0.28.
        CarBody.Build(s, new CarShape
        {
            Width = 1.98f, Rear = -2.62f, Front = 2.62f, FrontAxle = 1.70f, RearAxle = -1.62f, Wheel = 0.37f, Tyre = 0.22f, Ground = 0.25f,
            Deck = [P(-2.62f, 0.86f), P(-2.48f, 0.99f), P(-1.5f, 1.02f), P(1.05f, 1.02f), P(2.2f, 1.00f), P(2.54f, 0.94f), P(2.62f, 0.84f)],
            Plan = [P(-2.62f, 0.84f), P(-2.45f, 0.96f), P(-1.6f, 1), P(1.7f, 1), P(2.35f, 0.96f), P(2.62f, 0.88f)],
            Haunch = 0.03f, Flare = 0.02f, Crease = 0.66f, Shoulder = 0.88f, Crown = 0.05f,
            Back = P(-1.72f, -1.32f),
            Bays = [new(-1.42f, -1.18f, Side.Panel), new(-0.28f, -0.28f, Side.Door), new(0.94f, 0.44f, Side.Door), new(1.22f, 0.50f, Side.Panel)],
            Roof = 1.53f, RoofBack = 1.53f, RoofWidth = 0.72f, RoofFinish = Second, SeatRows = [0.18f, -0.98f],
            Seats = 0xC9B48C, Rim = Rim.Classic, RimFinish = Chrome,
        });
        // A large grille with a small brass figure on top.
        s.Box(V(0, 0.68f, 2.60f), V(0.74f, 0.56f, 0.16f), Chrome, 0.02f);
        // The chrome block ends at z 2.68 and the bars reach 2.695, so they stand out from it.
        // Their centres run from x -0.30 to 0.30.
        for (var i = 0; i < 7 && !s.IsFar; i++) s.Box(V(-0.30f + i * 0.10f, 0.67f, 2.685f), V(0.055f, 0.46f, 0.02f), Black);
        // The figure stands exactly on the grille, whose top is at 0.68 + 0.56 / 2 = 0.96.
        s.Lathe(V(0, 0.96f, 2.60f), Vector3.UnitY, 5, Brass, (0, 0.035f), (0.05f, 0.015f), (0.12f, 0.03f), (0.15f, 0.005f));
        foreach (var x in (float[])[0.74f, 0.52f]) RoundLamps(s, 2.62f, x, 0.74f, 0.10f);
        s.StickBoth(View.Rear, TailLamp, 0.3f, P(0.72f, 0.58f), P(0.86f, 0.58f), P(0.82f, 0.90f), P(0.74f, 0.90f));
        s.StickBoth(View.Left, Chrome, 0.4f, P(-2.5f, 0.60f), P(2.5f, 0.60f), P(2.5f, 0.635f), P(-2.5f, 0.635f));
        s.StickBoth(View.Left, Third, 0.4f, P(-2.5f, 0.655f), P(2.5f, 0.655f), P(2.5f, 0.67f), P(-2.5f, 0.67f));
        Plates(s, 0.30f, 0.58f);
        Bumper(s, 2.76f, 0.32f, 0.98f, 0.13f, Chrome);
        Bumper(s, -2.72f, 0.34f, 0.98f, 0.13f, Chrome);
        // The last number is the border between the rear and the front door. It must match the bay
        // that ends at -0.28.
        DoorsAndMirrors(s, -1.42f, 0.94f, 1.04f, 0.96f, -0.28f);
        Exhaust(s, -2.7f, 0.6f);
        if (!s.IsFar) s.Tube(Black, 0.008f, 3, new(-0.6f, 1.0f, -2.2f), new(-0.6f, 1.62f, -2.32f));
    });

    public override Model Look => Sculpture;
    protected override int Health => 480;
    protected override string Price => "7000";
    protected override int Level => 4;
    protected override string[] Colours => ["Intense", "Wisdom", "Wealth", "Royalty"];
}
