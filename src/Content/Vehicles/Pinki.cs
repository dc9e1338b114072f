/*
 * Builds the model of a tank and gives its game values. Sculpture comes from a recipe that adds
 * shapes from the tracks upwards: hull, face, then a turret that carries barrel, hatch, bow and
 * guns. The names of parts and marks tie the model to TankDesign.Build, which asks for "turret",
 * "barrel", "muzzle" and "muzzle small", so renaming one here breaks the guns there. The overrides
 * only hand over Sculpture and plain figures.
 */
using static Ostrel.Zelkor.Content.Finish;
using static Ostrel.Zelkor.Content.Points;

namespace Ostrel.Zelkor.Content;

/// <summary>A small, round, pink tank with eyelashes and a bow.</summary>
internal sealed class Pinki() : TankDesign("Vehicle/Special/PinkiTank")
{
    /// <summary>
    /// Goes into the matrix around the tracks and into War.Tracks itself, so both stay in step. The
    /// hull is written in final sizes outside that matrix and does not follow a change.
    /// </summary>
    private const float Scale = 0.74f;

    public static readonly Model Sculpture = Model.Make("Pinki", s =>
    {
        s.Paints(0xF28CB1, 0xFBF3E4, 0xE2353D);
        s.FarDetail = 1.2f;
        s.At(Matrix4x4.CreateScale(Scale), () => War.Tracks(s, Scale));
        s.Loft([Ring(0.32f, 0.72f, 1.55f), Ring(0.62f, 0.86f, 2.15f), Ring(1.00f, 0.84f, 2.0f), Ring(1.16f, 0.66f, 1.6f)],
            (band, _) => band == 0 ? Second : Paint);
        s.Both(side => // large eyes that look up
        {
            s.Lathe(V(0.46f, 0.88f, 1.88f), Vector3.UnitZ, 10, band => band >= 2 ? HeadLamp : Second,
                (0, 0.20f), (0.16f, 0.23f), (0.20f, 0.20f), (0.24f, 0.06f));
            // The lashes fan out: their roots are at x 0.36, 0.48 and 0.60, their tips at 0.32,
            // 0.52 and 0.72. The two minus signs make the middle tip higher, 1.27 instead of 1.24.
            // From afar the loop ends at once.
            for (var i = 0; i < 3 && !s.IsFar; i++)
                s.Tube(Black, 0.014f, 3, V(0.36f + i * 0.12f, 1.09f, 2.0f), V(0.32f + i * 0.20f, 1.24f - i % 2 * -0.03f, 2.10f));
        });
        s.StickBoth(View.Front, Third, 0.8f, P(0, 0.50f), P(0.16f, 0.55f), P(0.28f, 0.66f), P(0.14f, 0.60f), P(0, 0.58f)); // a smile
        s.Part("turret", V(0, 1.16f, -0.1f), Vector3.UnitY, () =>
        {
            s.Lathe(V(0, 1.12f, -0.1f), Vector3.UnitY, 14, band => band == 1 ? Second : Paint, (0, 0.72f), (0.10f, 0.86f),
                (0.20f, 0.86f), (0.46f, 0.72f), (0.62f, 0.40f), (0.66f, 0.02f));
            s.Part("barrel", V(0, 1.42f, 0.55f), -Vector3.UnitX, () =>
            {
                s.Lathe(V(0, 1.42f, 0.50f), Vector3.UnitZ, 10, band => band switch { 1 => Second, 3 => Third, _ => Paint },
                    (0, 0.20f), (0.35f, 0.16f), (0.45f, 0.15f), (0.95f, 0.14f), (1.0f, 0.20f), (1.22f, 0.22f));
                s.Lathe(V(0, 1.42f, 1.72f), Vector3.UnitZ, 8, Black, (0, 0.15f), (0.01f, 0.14f));
                // The barrel ends at z 0.50 + 1.22 = 1.72, so shots start 0.08 in front of its
                // opening.
                s.Mark("muzzle", V(0, 1.42f, 1.8f));
            }, 0.35f);
            // The hinge lies at the rear edge of the hatch: the disc reaches from z -0.36 back to
            // -0.63.
            s.Part("door left 0", V(0.30f, 1.72f, -0.62f), -Vector3.UnitX,
                () => s.Lathe(V(0.26f, 1.70f, -0.36f), Vector3.UnitY, 10, Second, (0, 0.27f), (0.06f, 0.22f)), 1.7f);
            s.Mark("seat 0", V(0.26f, 1.25f, -0.36f));
            s.At(Matrix4x4.CreateTranslation(-0.34f, 1.78f, 0.05f), () => // the bow
            {
                s.Both(_ => s.Loft([[V(0.03f, -0.05f, -0.04f), V(0.03f, 0.05f, -0.04f), V(0.03f, 0.05f, 0.04f), V(0.03f, -0.05f, 0.04f)],
                    [V(0.30f, -0.16f, -0.07f), V(0.32f, 0.18f, -0.07f), V(0.32f, 0.18f, 0.07f), V(0.30f, -0.16f, 0.07f)]], Third));
                s.Box(default, V(0.10f, 0.13f, 0.13f), Third, 0.02f);
            });
            foreach (var side in (View[])[View.Left, View.Right]) // a heart on each side
                s.Stick(side, Third, 1.0f, P(-0.10f, 1.24f), P(0.08f, 1.42f), P(0.04f, 1.50f), P(-0.04f, 1.50f),
                    P(-0.10f, 1.44f), P(-0.16f, 1.50f), P(-0.24f, 1.50f), P(-0.28f, 1.42f));
            s.Tube(Gun, 0.03f, 5, V(0.62f, 1.30f, 0.3f), V(0.62f, 1.30f, 0.95f));
            s.Mark("muzzle small", V(0.62f, 1.30f, 1.0f));
            s.Tube(Black, 0.010f, 3, V(0.4f, 1.6f, -0.5f), V(0.44f, 2.5f, -0.6f));
            s.Slab(0.44f, 0.02f, Third, 0, P(-0.60f, 2.30f), P(-0.60f, 2.50f), P(-0.94f, 2.40f));
        }, MathF.PI);
        s.Mark("stand left 0", V(1.8f, 0, -0.3f), -Vector3.UnitX);
        s.Mark("smoke", V(0, 1.3f, -1.6f), Vector3.UnitY);
        s.Mark("size", default, V(2.5f, 1.9f, 4.6f));
    });

    public override Model Look => Sculpture;
    protected override int Health => 9000;
    protected override string Price => "105g";
    protected override int Level => 10;
    protected override string MainGun => "Weapon/Vehicle/VehicleGrenadeLauncher";

    /// <summary>
    /// Gives eight points at one height, in the same order for any size, so that Loft can join ring
    /// to ring. Ring(0.32, 0.72, 1.55) is 0.72 wide to each side between z 1.16 and -1.24, and
    /// narrows to 0.43 at the nose.
    /// </summary>
    private static Vector3[] Ring(float y, float half, float length) =>
        [V(half * 0.6f, y, length), V(half, y, length * 0.75f), V(half, y, -length * 0.80f), V(half * 0.7f, y, -length),
            V(-half * 0.7f, y, -length), V(-half, y, -length * 0.80f),
            V(-half, y, length * 0.75f), V(-half * 0.6f, y, length)];
}
