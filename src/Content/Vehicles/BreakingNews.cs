/*
 * Sculpts the television van on the shared van body and gives CarDesign its data. The body comes
 * first, then stripes and lettering, then the shared trim, and last the equipment on the roof. The
 * dish is a separate part, so that it can turn while the van keeps still.
 */
using static Ostrel.Zelkor.Content.Finish;
using static Ostrel.Zelkor.Content.Points;

namespace Ostrel.Zelkor.Content;

/// <summary>A van of the television, with a dish on its roof.</summary>
internal sealed class BreakingNews() : CarDesign("Vehicle/Car/VanTV")
{
    public static readonly Model Sculpture = Model.Make("Breaking News", s =>
    {
        s.Paints(0xEDF2F4, 0x2C5F9E, 0xE2353D);
        s.FarDetail = 0.75f;
        SharedBodies.Van(s);
        s.StickBoth(View.Left, Second, 0.5f, P(-2.6f, 0.45f), P(2.2f, 0.45f), P(2.2f, 1.02f), P(-2.6f, 0.78f));
        s.StickBoth(View.Left, Third, 0.5f, P(-2.6f, 0.80f), P(2.2f, 1.04f), P(2.2f, 1.10f), P(-2.6f, 0.88f));
        s.Write(View.Left, "NEWS", -1.55f, 1.45f, 0.42f, Second);
        // The two side views count the length in opposite directions, so the sign changes to put
        // both words at the same place on the van.
        s.Write(View.Right, "NEWS", 1.55f, 1.45f, 0.42f, Second);
        s.StickBoth(View.Left, Third, 0.5f, Sculptor.Rectangle(-2.46f, 1.98f, 0.62f, 0.22f));
        // -2.15 is the middle of the red field, which starts at -2.46 and is 0.62 wide.
        s.Write(View.Left, "LIVE", -2.15f, 2.02f, 0.14f, White);
        s.Write(View.Right, "LIVE", 2.15f, 2.02f, 0.14f, White);
        SharedBodies.VanTrim(s);
        s.Lathe(V(0, 2.38f, -1.5f), Vector3.UnitY, 8, Grey, (0, 0.34f), (0.10f, 0.30f), (0.12f, 0.10f), (0.52f, 0.08f));
        // The dish is tilted around its own origin and then lifted onto the mount. Its pivot
        // stands upright above the mount, so the tilt goes round with it.
        s.Part("dish", V(0, 2.9f, -1.5f), Vector3.UnitY, () => s.At(Matrix4x4.CreateRotationX(-0.7f) * Matrix4x4.CreateTranslation(0, 2.98f, -1.5f), () =>
        {
            s.Lathe(default, Vector3.UnitZ, 14, band => band < 3 ? Grey : White, (0, 0.10f), (0.06f, 0.42f),
                (0.20f, 0.78f), (0.24f, 0.78f), (0.12f, 0.42f), (0.05f, 0.02f));
            s.Both(_ => s.Tube(Steel, 0.018f, 4, V(0.66f, 0, 0.2f), V(0, 0, 0.66f)));
            s.Lathe(V(0, 0, 0.60f), Vector3.UnitZ, 6, Third, (0, 0.05f), (0.12f, 0.07f));
        }), MathF.PI);
        s.Tube(Steel, 0.05f, 6, V(0.72f, 2.36f, -0.2f), V(0.72f, 3.35f, -0.2f));
        // The thinner upper mast starts 0.05 inside the lower one, so no gap shows.
        s.Tube(Steel, 0.032f, 6, V(0.72f, 3.3f, -0.2f), V(0.72f, 4.1f, -0.2f));
        s.Box(V(0.72f, 4.14f, -0.14f), V(0.18f, 0.16f, 0.30f), Black, 0.02f); // the camera on the mast
        // Left out of the far model, where such a small box would hardly be seen.
        if (!s.IsFar) s.Box(V(-0.55f, 2.44f, 0.2f), V(0.6f, 0.16f, 0.9f), Grey, 0.03f);
    });

    public override Model Look => Sculpture;
    protected override int Health => 550;
    protected override string Price => "6000";
    protected override int Level => 3;
    protected override string[] Colours => [];
}
