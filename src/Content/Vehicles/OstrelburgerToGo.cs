/*
 * Builds a delivery van from the shared van body and trim, with a painted awning and text between
 * these two steps. The burger on the roof is one turned profile whose layers differ only in
 * finish. The grains, the pole and the flag are placed separately around the same axis or close to
 * it, so moving the burger means moving them too.
 */
using static Ostrel.Zelkor.Content.Finish;
using static Ostrel.Zelkor.Content.Points;

namespace Ostrel.Zelkor.Content;

/// <summary>A van of a burger restaurant, with a burger on its roof.</summary>
internal sealed class OstrelburgerToGo() : CarDesign("Vehicle/Car/VanOstrelburger")
{
    public static readonly Model Sculpture = Model.Make("Ostrelburger To Go", s =>
    {
        s.Paints(0xE2353D, 0xF9B91E, 0xFBF3E4);
        s.FarDetail = 0.75f;
        SharedBodies.Van(s);
        s.StickBoth(View.Left, Second, 0.5f, P(-2.6f, 0.45f), P(2.2f, 0.45f), P(2.2f, 0.80f), P(-2.6f, 0.80f));
        // An awning, painted.
        for (var i = 0; i < 9; i++) s.StickBoth(View.Left, i % 2 == 0 ? Third : Second, 0.5f, Sculptor.Rectangle(-2.56f + i * 0.215f, 1.92f, 0.215f, 0.26f));
        // The text is near the middle of the awning, which runs from z = -2.56 to -0.625.
        s.Write(View.Left, "BURGER", -1.58f, 1.42f, 0.32f, Third);
        s.Write(View.Right, "BURGER", 1.58f, 1.42f, 0.32f, Third);
        SharedBodies.VanTrim(s);
        Finish bun = Gloss(0xD98A3A), meat = 0x5A3020, salad = Gloss(0x7DBB3E), cheese = Gloss(0xF9C52E);
        // Each pair is a distance along the axis and a radius. Band n lies between points n and n
        // + 1, so a new point shifts the numbers in the switch. For example, band 5 is the cheese,
        // from 0.44 to 0.49.
        s.Lathe(V(0, 2.36f, -0.7f), Vector3.UnitY, 14, band => band switch { 0 => bun, 1 or 2 => salad, 3 or 4 => meat, 5 => cheese, _ => bun },
            (0, 0.72f), (0.16f, 0.80f), (0.19f, 0.92f), (0.26f, 0.88f), (0.28f, 0.82f), (0.44f, 0.82f), (0.49f, 0.86f),
            (0.52f, 0.80f), (0.72f, 0.74f), (0.90f, 0.46f), (0.97f, 0.02f));
        for (var i = 0; i < 12 && !s.IsFar; i++)
        {
            // A turn of 2.4 radians, about 137.5 degrees, keeps the grains from lining up in rows
            // while r grows from 0.18 to 0.565.
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            var r = 0.18f + 0.035f * i;
            s.Box(V(cos * r, 3.30f - r * r * 0.75f, -0.7f + sin * r), V(0.05f, 0.03f, 0.07f), White);
        }
        s.Tube(Steel, 0.02f, 5, V(0.1f, 3.2f, -0.7f), V(0.1f, 3.62f, -0.7f));
        s.Slab(0.1f, 0.02f, Third, 0, P(-0.7f, 3.42f), P(-0.7f, 3.62f), P(-0.36f, 3.52f)); // the little flag
    });

    public override Model Look => Sculpture;
    protected override int Health => 550;
    protected override string Price => "6000";
    protected override int Level => 3;
    protected override string[] Colours => [];
}
