/*
 * Builds the model of a sports car in two steps that other code in the assembly can use, too: Body
 * makes the shape and Trim adds lamps, bumpers, air inlet and doors. Sculpture sets the colours
 * first, then calls Body, lays its stripes on top and ends with Trim. The stripes are in neither
 * method, so another car built from these two does not get them.
 */
using static Ostrel.Zelkor.Content.CarTrim;
using static Ostrel.Zelkor.Content.Finish;
using static Ostrel.Zelkor.Content.Points;

namespace Ostrel.Zelkor.Content;

/// <summary>A sports car with a very long bonnet.</summary>
internal sealed class RuvelloDolcetto() : CarDesign("Vehicle/Car/Ruvello")
{
    public static readonly Model Sculpture = Model.Make("Ruvello Dolcetto", s =>
    {
        s.Paints(0x2E5FA8, 0xFBF3E4, 0x24252B);
        s.FarDetail = 0.74f;
        Body(s);
        // Close up there are two stripes, from -0.30 to -0.10 and from 0.10 to 0.30. From afar a
        // single one, from -0.16 to 0.16, takes their place.
        foreach (var x in s.IsFar ? (float[])[-0.16f] : [-0.30f, 0.10f])
            s.Stick(View.Top, Second, 0.75f, Sculptor.Rectangle(x, -2.3f, s.IsFar ? 0.32f : 0.20f, 4.72f));
        Trim(s);
    });

    public override Model Look => Sculpture;
    protected override int Health => 450;
    protected override string Price => "9000";
    protected override string Coat => "Secure";
    protected override int Level => 6;

    /// <summary>
    /// Sets no colours, so the caller has to call s.Paints before.
    /// </summary>
    internal static void Body(Sculptor s) =>
        CarBody.Build(s, new CarShape
        {
            Width = 1.96f, Rear = -2.32f, Front = 2.42f, FrontAxle = 1.58f, RearAxle = -1.42f, Wheel = 0.375f, Tyre = 0.28f, Ground = 0.24f,
            Deck = [P(-2.32f, 0.94f), P(-2.2f, 1.02f), P(-1.3f, 1.02f), P(0.62f, 0.97f), P(1.9f, 0.95f), P(2.34f, 0.90f), P(2.42f, 0.82f)],
            Plan = [P(-2.32f, 0.90f), P(-2.2f, 0.96f), P(-1.4f, 1), P(0, 0.965f), P(1.5f, 0.99f), P(2.25f, 0.95f), P(2.42f, 0.88f)],
            Haunch = 0.06f, Flare = 0.04f, Crease = 0.58f, Crown = 0.05f, Shoulder = 0.84f,
            Back = P(-1.95f, -0.72f), Bays = [new(-0.72f, -0.50f, Side.Panel), new(0.52f, 0.00f, Side.Door), new(0.80f, 0.05f, Side.Panel)],
            Roof = 1.40f, RoofBack = 1.39f, RoofWidth = 0.64f, SeatRows = [-0.14f], Seats = 0x2C2D34,
        });

    /// <summary>
    /// Its coordinates fit the shape in Body: the bumpers, for example, are 0.06 beyond Front and
    /// Rear. Use it only on that shape.
    /// </summary>
    internal static void Trim(Sculptor s)
    {
        s.Stick(View.Front, Black, 0.3f, Sculptor.Rectangle(-0.84f, 0.54f, 1.68f, 0.27f));
        s.Stick(View.Front, Chrome, 0.3f, Sculptor.Rectangle(-0.84f, 0.79f, 1.68f, 0.025f));
        foreach (var x in (float[])[0.70f, 0.46f]) RoundLamps(s, 2.44f, x, 0.665f, 0.10f);
        s.Stick(View.Rear, Black, 0.3f, Sculptor.Rectangle(-0.84f, 0.66f, 1.68f, 0.20f));
        // With a width of 0.15 the lamps leave gaps of 0.04, and the last ends at 0.81, inside the
        // black panel.
        foreach (var x in (float[])[0.28f, 0.47f, 0.66f]) s.StickBoth(View.Rear, TailLamp, 0.3f, Sculptor.Rectangle(x, 0.69f, 0.15f, 0.14f));
        Plates(s, 0.38f, 0.50f);
        Bumper(s, 2.48f, 0.44f, 0.94f, 0.11f, Chrome);
        Bumper(s, -2.38f, 0.50f, 0.94f, 0.11f, Chrome);
        // Side 0 joins the first two points of both rings. This is the front, which is black like
        // an opening.
        s.Loft([[new(-0.30f, 0.96f, 1.72f), new(0.30f, 0.96f, 1.72f), new(0.30f, 0.96f, 0.95f), new(-0.30f, 0.96f, 0.95f)],
            // the air inlet on the bonnet
            [new(-0.24f, 1.13f, 1.62f), new(0.24f, 1.13f, 1.62f), new(0.24f, 1.03f, 1.0f), new(-0.24f, 1.03f, 1.0f)]], (_, side) => side == 0 ? Black : Third);
        s.Slab(0, 1.66f, Paint, 0.02f, P(-2.36f, 1.13f), P(-2.36f, 1.08f), P(-2.05f, 1.02f), P(-2.05f, 1.06f));
        DoorsAndMirrors(s, -0.72f, 0.52f, 0.98f, 0.92f);
        // The pipe runs at half the car's width and ends before the wheels at both ends.
        if (!s.IsFar) s.Both(_ => s.Tube(Chrome, 0.045f, 8, new(0.98f, 0.24f, -0.9f), new(0.98f, 0.24f, 0.9f)));
    }
}
