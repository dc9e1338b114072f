/*
 * Builds an open car from its own CarShape, with chrome trim, round lamps and a folded roof. The
 * body comes first, since the stickers, lamps and bumpers are placed to match its outline. Many
 * positions repeat numbers of the shape or of a neighbouring sticker, so look for the same value
 * further down before you change one.
 */
using static Ostrel.Zelkor.Content.CarTrim;
using static Ostrel.Zelkor.Content.Finish;
using static Ostrel.Zelkor.Content.Points;

namespace Ostrel.Zelkor.Content;

/// <summary>An old open car with fins.</summary>
internal sealed class PellandoNonna() : CarDesign("Vehicle/Car/Pellando")
{
    public static readonly Model Sculpture = Model.Make("Pellando Nonna", s =>
    {
        s.Paints(0x86C5B4, 0xFBF3E4, 0xB0453A);
        s.FarDetail = 0.71f;
        // Plan reaches 1 near the two axles and narrows to 0.955 between them. The bays go from
        // back to front, and the door lies between -0.46 and 0.56, the same numbers that
        // DoorsAndMirrors gets below.
        CarBody.Build(s, new CarShape
        {
            Width = 1.86f, Rear = -2.25f, Front = 2.30f, FrontAxle = 1.48f, RearAxle = -1.38f, Wheel = 0.36f, Tyre = 0.21f, Ground = 0.25f,
            Deck = [P(-2.25f, 0.70f), P(-2.12f, 0.84f), P(-1.5f, 0.93f), P(-0.9f, 0.95f), P(0.7f, 0.94f), P(1.7f, 0.92f), P(2.15f, 0.84f), P(2.30f, 0.70f)],
            Plan = [P(-2.25f, 0.66f), P(-2.1f, 0.84f), P(-1.4f, 1), P(-0.5f, 0.955f), P(0.6f, 0.955f), P(1.5f, 1), P(2.05f, 0.92f), P(2.30f, 0.72f)],
            Haunch = 0.10f, Flare = 0.02f, Crease = 0.56f, Shoulder = 0.84f, Crown = 0.07f,
            Back = P(-1.12f, -1.0f), Bays = [new(-0.46f, -0.4f, Side.Panel), new(0.56f, 0.30f, Side.Door), new(0.80f, 0.42f, Side.Panel)], Open = true,
            Roof = 1.40f, RoofWidth = 0.66f, SeatRows = [-0.12f, -0.80f], Seats = 0xB0453A, Rim = Rim.Classic, RimFinish = Chrome, Skirt = Paint,
        });
        // a curved stripe in another colour
        s.StickBoth(View.Left, Second, 0.4f, P(-0.98f, 0.50f), P(-0.1f, 0.58f), P(1.06f, 0.70f), P(1.06f, 0.74f), P(-0.98f, 0.74f));
        // The chrome strip starts at 0.74, exactly where the coloured stripe ends, and has the
        // same length.
        s.StickBoth(View.Left, Chrome, 0.4f, P(-0.98f, 0.74f), P(1.06f, 0.74f), P(1.06f, 0.765f), P(-0.98f, 0.765f));
        s.Stick(View.Front, Black, 0.4f, P(-0.50f, 0.42f), P(0.50f, 0.42f), P(0.40f, 0.62f), P(-0.40f, 0.62f));
        // The bars stay inside the black grille: the last one runs from x = 0.35 to 0.385, and
        // their heights go from 0.43 to 0.61 within 0.42 to 0.62.
        for (var i = 0; i < 7; i++) s.Stick(View.Front, Chrome, 0.3f, Sculptor.Rectangle(-0.40f + i * 0.125f, 0.43f, 0.035f, 0.18f));
        RoundLamps(s, 2.20f, 0.60f, 0.76f, 0.135f);
        // The axis points backwards, so the profile grows from z = -2.10 to -2.34. Band 1, the
        // cone from 0.14 to 0.24, is the lamp, and the ring before it is chrome.
        s.Both(side => s.Lathe(new(0.66f, 0.72f, -2.10f), -Vector3.UnitZ, 8, band => band == 1 ? TailLamp : Chrome, (0, 0.10f),
            (0.14f, 0.09f), (0.24f, 0.02f)));
        Plates(s, 0.30f, 0.52f);
        Bumper(s, 2.38f, 0.32f, 0.92f, 0.10f, Chrome);
        Bumper(s, -2.34f, 0.34f, 0.90f, 0.10f, Chrome);
        // Three rings of four corners are joined from bottom to top. Their corners go in the same
        // order, from front at negative x to front at positive x, then rear at positive x and rear
        // at negative x. A ring in another order would twist the sides.
        s.Loft([[new(-0.78f, 0.93f, -1.08f), new(0.78f, 0.93f, -1.08f), new(0.78f, 0.93f, -1.50f), new(-0.78f, 0.93f, -1.50f)],
            [new(-0.76f, 1.12f, -1.14f), new(0.76f, 1.12f, -1.14f),
            // the folded roof
            new(0.74f, 1.10f, -1.44f), new(-0.74f, 1.10f, -1.44f)],
                [new(-0.70f, 1.17f, -1.20f), new(0.70f, 1.17f, -1.20f), new(0.70f, 1.16f, -1.36f), new(-0.70f, 1.16f, -1.36f)]], 0xE9DCC0);
        // A thin ornament on the centre line, above the front of the bonnet: it is only 0.03 wide
        // and reaches from z = 1.9 to 2.26.
        s.Slab(0, 0.03f, Chrome, 0, P(1.9f, 0.98f), P(2.20f, 0.90f), P(2.26f, 0.98f), P(2.05f, 1.01f));
        DoorsAndMirrors(s, -0.46f, 0.56f, 0.96f, 0.86f);
    });

    public override Model Look => Sculpture;
    protected override int Health => 360;
    protected override string Price => "6000";
    protected override string Coat => "Tranquil";
    protected override int Level => 3;
}
