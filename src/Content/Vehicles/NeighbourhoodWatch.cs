/*
 * Turns the shared saloon into a police car. The white panels, stripe and text are stuck on after
 * the body and before the trim, then the light bar is added. The far version stops after the light
 * bar, so details behind the return cost it nothing.
 */
using static Ostrel.Zelkor.Content.CarTrim;
using static Ostrel.Zelkor.Content.Finish;
using static Ostrel.Zelkor.Content.Points;

namespace Ostrel.Zelkor.Content;

/// <summary>A saloon of the police, with a light bar and a bumper to push with.</summary>
internal sealed class NeighbourhoodWatch() : CarDesign("Vehicle/Car/Police/Police")
{
    public static readonly Model Sculpture = Model.Make("Neighbourhood Watch", s =>
    {
        s.Paints(0x23355C, 0xFBF6EC, 0xF2B134);
        s.FarDetail = 0.8f;
        SharedBodies.Saloon(s, 0x30323A);
        // The panel is 0.36 to 1.0 high, so it lies behind both the stripe at 0.765 and the text,
        // which starts at 0.47.
        s.StickBoth(View.Left, Second, 0.4f, P(-1.12f, 0.36f), P(0.95f, 0.36f), P(1.10f, 1.0f), P(-1.12f, 1.0f));
        if (!s.IsFar) s.StickBoth(View.Left, Third, 0.4f, P(-2.0f, 0.765f), P(1.0f, 0.765f), P(1.02f, 0.81f), P(-2.0f, 0.81f));
        s.Write(View.Left, "POLICE", 0.17f, 0.47f, 0.22f, new(0x23355C, Stuff.Gloss));
        s.Write(View.Right, "POLICE", -0.17f, 0.47f, 0.22f, new(0x23355C, Stuff.Gloss));
        s.Stick(View.Top, Second, 0.7f, Sculptor.Rectangle(-0.62f, -0.85f, 1.24f, 1.12f));
        SharedBodies.SaloonTrim(s);
        LightBar(s, new(0, 1.52f, -0.22f), 1.22f);
        if (s.IsFar) return;
        s.Tube(Black, 0.008f, 3, new(0.4f, 1.0f, -1.8f), new(0.4f, 1.7f, -2.0f));
        s.Both(_ => s.Beam(new(0.26f, 0.24f, 2.34f), new(0.26f, 0.84f, 2.36f), 0.06f, 0.05f, Black));
        // This bar and the next cross the posts at x = ±0.26 and extend 0.16 beyond them on each
        // side.
        s.Beam(new(-0.42f, 0.78f, 2.35f), new(0.42f, 0.78f, 2.35f), 0.05f, 0.07f, Black);
        s.Beam(new(-0.42f, 0.50f, 2.35f), new(0.42f, 0.50f, 2.35f), 0.05f, 0.07f, Black);
    });

    public override Model Look => Sculpture;
    protected override int Health => 550;
    protected override string[] Colours => [];
    protected override Kindred Kin => Kindred.Police;
}
