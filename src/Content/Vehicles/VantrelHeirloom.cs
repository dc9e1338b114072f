/*
 * Sculpts an old two-tone coupé with chrome trim and supplies its look and health to CarDesign.
 * The callback builds the body from a CarShape and then adds side stripes, grille, lamps, fins,
 * bumpers and doors around it. Parts inside Both are described for positive x only, while parts on
 * the centre line stay outside. Look returns the shared static model.
 */
using static Ostrel.Zelkor.Content.CarTrim;
using static Ostrel.Zelkor.Content.Finish;
using static Ostrel.Zelkor.Content.Points;

namespace Ostrel.Zelkor.Content;

/// <summary>The player's own car, an old coupé.</summary>
internal sealed class VantrelHeirloom() : CarDesign("Vehicle/Tutorial/Car/QuestCarVantrel")
{
    public static readonly Model Sculpture = Model.Make("Vantrel Heirloom", s =>
    {
        s.Paints(0x1F6E63, 0xFBF3E4, 0xE8B24A);
        s.FarDetail = 0.74f;
        CarBody.Build(s, new CarShape
        {
            Width = 1.94f, Rear = -2.42f, Front = 2.38f, FrontAxle = 1.56f, RearAxle = -1.44f, Wheel = 0.37f, Tyre = 0.25f, Ground = 0.25f,
            Deck = [P(-2.42f, 0.78f), P(-2.2f, 0.94f), P(-1.3f, 1.00f), P(0.62f, 0.98f), P(1.9f, 0.95f), P(2.28f, 0.88f), P(2.38f, 0.76f)],
            Plan = [P(-2.42f, 0.78f), P(-2.2f, 0.92f), P(-1.4f, 1), P(0, 0.97f), P(1.5f, 1), P(2.15f, 0.94f), P(2.38f, 0.80f)],
            Haunch = 0.09f, Flare = 0.02f, Crease = 0.58f, Crown = 0.07f, Shoulder = 0.84f,
            Back = P(-2.05f, -0.74f), Bays = [new(-0.70f, -0.48f, Side.Panel), new(0.54f, 0.06f, Side.Door), new(0.84f, 0.11f, Side.Panel)],
            Roof = 1.38f, RoofBack = 1.36f, RoofWidth = 0.62f, RoofFinish = Second, SeatRows = [-0.12f],
            Seats = 0xA65A32, Rim = Rim.Classic, RimFinish = Chrome, Skirt = Paint,
        });
        // The stripe is 0.20 high at the rear, 0.06 at z 1.0, and runs to a point at 2.2.
        s.StickBoth(View.Left, Second, 0.4f, P(-2.3f, 0.46f), P(1.0f, 0.56f), P(2.2f, 0.70f), P(1.0f, 0.62f), P(-2.3f, 0.66f));
        // Keeps 0.01 above the upper edge of the stripe, so the two must be changed together.
        s.StickBoth(View.Left, Chrome, 0.4f, P(-2.3f, 0.67f), P(1.0f, 0.63f), P(2.2f, 0.71f), P(1.0f, 0.65f), P(-2.3f, 0.69f));
        s.Stick(View.Front, Black, 0.4f, P(-0.58f, 0.46f), P(0.58f, 0.46f), P(0.50f, 0.66f), P(-0.50f, 0.66f));
        // The bars start at heights 0.48 to 0.615, so the top one ends at 0.633, below the
        // grille's edge at 0.66.
        for (var i = 0; i < 4; i++) s.Stick(View.Front, Chrome, 0.4f, Sculptor.Rectangle(-0.52f, 0.48f + i * 0.045f, 1.04f, 0.018f));
        RoundLamps(s, 2.36f, 0.70f, 0.68f, 0.125f);
        s.Both(_ =>
        {
            // Two lamps on each side. They reach back to z -2.48, so they stand out behind the
            // body, which ends at -2.42.
            foreach (var x in (float[])[0.40f, 0.62f])
                s.Lathe(V(x, 0.66f, -2.32f), -Vector3.UnitZ, 8, band => band == 1 ? TailLamp : Chrome, (0, 0.09f), (0.10f, 0.085f), (0.16f, 0.02f));
            s.Slab(0.86f, 0.05f, Paint, 0.01f, P(-2.44f, 0.92f), P(-1.5f, 0.98f), P(-2.36f, 1.12f)); // a small pair of fins
        });
        Plates(s, 0.32f, 0.40f);
        Bumper(s, 2.48f, 0.34f, 0.94f, 0.11f, Chrome);
        Bumper(s, -2.50f, 0.36f, 0.94f, 0.11f, Chrome);
        s.Slab(0, 0.03f, Third, 0, P(2.0f, 0.98f), P(2.28f, 0.90f), P(2.34f, 1.00f), P(2.10f, 1.02f));
        // The door starts where the rear panel ends, at -0.70, and ends at 0.54, as in Bays.
        DoorsAndMirrors(s, -0.70f, 0.54f, 1.0f, 0.90f);
        Exhaust(s, -2.5f, 0.55f);
    });

    public override Model Look => Sculpture;
    protected override int Health => 1800;
    /// <summary>
    /// There are no colour names here, and Price and Level are not overridden, so those two keep
    /// what CarDesign gives them.
    /// </summary>
    protected override string[] Colours => [];
}
