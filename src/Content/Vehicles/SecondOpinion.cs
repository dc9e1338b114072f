/*
 * Builds the ambulance on the van body from SharedBodies. Van makes the shape, then come the
 * stripes, crosses and words, and VanTrim adds the parts common to vans; the light bar and beacons
 * go on the roof last.
 */
using static Ostrel.Zelkor.Content.CarTrim;
using static Ostrel.Zelkor.Content.Finish;
using static Ostrel.Zelkor.Content.Points;

namespace Ostrel.Zelkor.Content;

/// <summary>The ambulance, with room for a stretcher.</summary>
internal sealed class SecondOpinion() : CarDesign("Vehicle/Car/Ambulance")
{
    public static readonly Model Sculpture = Model.Make("Second Opinion", s =>
    {
        s.Paints(0xFBF6EC, 0xE5342B, 0x2F7FB8);
        s.FarDetail = 0.75f;
        SharedBodies.Van(s);
        s.StickBoth(View.Left, Second, 0.5f, P(-2.6f, 0.80f), P(2.3f, 0.80f), P(2.3f, 0.98f), P(-2.6f, 0.98f));
        s.StickBoth(View.Left, Third, 0.5f, P(-2.6f, 0.72f), P(2.3f, 0.72f), P(2.3f, 0.77f), P(-2.6f, 0.77f));
        // Both bars have their middle at (-1.52, 1.69), so they form a cross. Move them together.
        foreach (var (x, y, w, h) in ((float, float, float, float)[])[(-1.80f, 1.60f, 0.56f, 0.18f), (-1.61f, 1.41f, 0.18f, 0.56f)])
            s.StickBoth(View.Left, Second, 0.5f, Sculptor.Rectangle(x, y, w, h));
        // Written for each side on its own, because a mirrored word could not be read.
        s.Write(View.Left, "RESCUE", 0, 1.50f, 0.24f, Second);
        s.Write(View.Right, "RESCUE", 0, 1.50f, 0.24f, Second);
        s.Stick(View.Top, Second, 0.3f, Sculptor.Rectangle(-0.12f, -1.7f, 0.24f, 0.9f));
        s.Stick(View.Top, Second, 0.3f, Sculptor.Rectangle(-0.45f, -1.37f, 0.90f, 0.24f));
        SharedBodies.VanTrim(s);
        LightBar(s, new(0, 2.37f, 0.80f), 1.4f);
        // The callback runs for both sides; the positive one gets red, the other blue.
        if (!s.IsFar) s.Both(side => s.Box(new(0.80f, 2.36f, -2.35f), new(0.16f, 0.12f, 0.16f), side > 0 ? RedBeacon : BlueBeacon, 0.02f));
    });

    public override Model Look => Sculpture;
    protected override int Health => 700;
    protected override string[] Colours => [];
}
