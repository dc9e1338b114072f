/*
 * Builds a van from the shared body and trim, with slanted side stripes stuck on between the two
 * steps and a roof rack added last.
 */
using static Ostrel.Zelkor.Content.Finish;
using static Ostrel.Zelkor.Content.Points;

namespace Ostrel.Zelkor.Content;

/// <summary>An ordinary van.</summary>
internal sealed class MovingTarget() : CarDesign("Vehicle/Car/Van")
{
    public static readonly Model Sculpture = Model.Make("Moving Target", s =>
    {
        s.Paints(0xFBF3E4, 0x2F9C95, 0xF2683C);
        s.FarDetail = 0.75f;
        SharedBodies.Van(s);
        s.StickBoth(View.Left, Second, 0.5f, P(-2.6f, 0.45f), P(-0.4f, 0.45f), P(1.0f, 1.22f), P(-2.6f, 1.22f));
        // The edges of the stripe lean forwards by 1.40, as does the front edge of the panel
        // above, so they stay parallel with a gap of 0.04.
        s.StickBoth(View.Left, Third, 0.5f, P(-0.36f, 0.45f), P(-0.16f, 0.45f), P(1.24f, 1.22f), P(1.04f, 1.22f));
        SharedBodies.VanTrim(s);
        s.Both(_ => s.Beam(new(0.72f, 2.44f, -2.3f), new(0.72f, 2.44f, 0.8f), 0.05f, 0.05f, Black));
        // The cross bars are at z = -2.1, -1.2, -0.3 and 0.6, within the length of the rails. The
        // far version keeps the rails but drops these bars.
        for (var i = 0; i < 4 && !s.IsFar; i++) s.Beam(new(-0.74f, 2.45f, -2.1f + i * 0.9f), new(0.74f, 2.45f, -2.1f + i * 0.9f), 0.05f, 0.05f, Black);
    });

    public override Model Look => Sculpture;
    protected override int Health => 550;
    protected override string Price => "4000";
    protected override string Coat => "Nature";
    protected override int Level => 2;
}
