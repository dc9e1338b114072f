/*
 * Sculpts one model for each ability, as simple signs that can be read at a glance: an arrow into
 * broken ground, a gecko on bricks, a crate inside rings. Each model stands alone and is built
 * when the class is initialised or when its shape is needed, sharing just the three finishes at
 * the top. Details face towards negative z, so parts that must be seen are pushed that way.
 */
using static Ostrel.Zelkor.Content.Finish;
using static Ostrel.Zelkor.Content.Points;

namespace Ostrel.Zelkor.Content;

/// <summary>What the shop shows of the player's abilities.</summary>
public static class Powers
{
    /// <summary>
    /// Keep these above the models: static fields are filled from top to bottom, and sculpting code
    /// that ran earlier would find them empty.
    /// </summary>
    private static readonly Finish red = Gloss(0xE2503A), gold = Gloss(0xF2B134), teal = Gloss(0x2F9C95);

    public static readonly Model Licence = Model.Make("jetpack licence", s =>
    {
        s.Box(V(0, 0.3f, 0), V(0.62f, 0.4f, 0.03f), White);
        // As deep as the card but moved by 0.012, so it stands out in front and its face does not
        // flicker against the card's.
        s.Box(V(0, 0.46f, -0.012f), V(0.62f, 0.08f, 0.03f), red);
        s.Box(V(0.18f, 0.27f, -0.012f), V(0.16f, 0.22f, 0.03f), teal);
        // Subtracting half the width lines the rows up at x = 0.04: the long ones run from -0.24
        // to 0.04, the short one from -0.14 to 0.04.
        foreach (var (y, wide) in (ReadOnlySpan<(float, float)>)[(0.35f, 0.28f), (0.28f, 0.28f), (0.21f, 0.18f)])
            s.Box(V(0.04f - wide / 2, y, -0.012f), V(wide, 0.025f, 0.03f), Grey);
        s.Lathe(V(-0.24f, 0.17f, 0), -Vector3.UnitZ, 10, gold, (0, 0.06f), (0.04f, 0.05f));
    });

    public static readonly Model Boot = Model.Make("boot", s =>
    {
        // Sole, leg and cuff have different thicknesses, 0.20, 0.17 and 0.19, so that the sole and
        // cuff stand out from the leg.
        s.Slab(0, 0.20f, White, 0.01f, P(-0.16f, 0), P(0.28f, 0), P(0.30f, 0.07f), P(-0.16f, 0.07f));
        s.Slab(0, 0.17f, red, 0.03f, P(-0.15f, 0.07f), P(0.28f, 0.07f), P(0.26f, 0.17f), P(0.06f, 0.26f), P(0.04f, 0.50f), P(-0.15f, 0.50f));
        s.Slab(0, 0.19f, gold, 0.02f, P(-0.16f, 0.48f), P(0.05f, 0.48f), P(0.05f, 0.56f), P(-0.16f, 0.56f));
    });

    public static readonly Model Grapnel = Model.Make("grapnel", s =>
    {
        s.Tube(Steel, 0.03f, 6, V(0, 0.12f, 0), V(0, 0.46f, 0));
        // Three equal hooks, 120 degrees apart, each starting on the shaft at height 0.14.
        for (var i = 0; i < 3; i++)
            s.At(Matrix4x4.CreateRotationY(i * MathF.Tau / 3),
                () => s.Tube(Steel, 0.028f, 6, V(0, 0.14f, 0), V(0.1f, 0.08f, 0), V(0.2f, 0.14f, 0), V(0.24f, 0.28f, 0)));
        // The loop starts and ends inside the top of the shaft, which hides its open ends. The
        // loose rope begins at the top of the loop, at 0.58.
        s.Tube(0xD9A860, 0.022f, 5, V(0, 0.44f, 0), V(0.06f, 0.52f, 0), V(0, 0.58f, 0), V(-0.06f, 0.52f, 0), V(0, 0.46f, 0));
        s.Tube(0xD9A860, 0.022f, 5, V(0, 0.58f, 0), V(0.05f, 0.68f, 0.03f), V(-0.04f, 0.78f, 0), V(0.03f, 0.90f, -0.03f));
    });

    public static readonly Model Crater = Model.Make("crater", s =>
    {
        s.Lathe(default, Vector3.UnitY, 12, Cloth, (0, 0.36f), (0.03f, 0.34f));
        // The order of the matrices matters: a slab is tilted, moved out to the rim and then
        // turned around the centre in steps of 45 degrees. Turned before the move, all eight would
        // lie in one place. The two tilts alternate to make the rim look broken.
        for (var i = 0; i < 8; i++)
            s.At(Matrix4x4.CreateRotationX(i % 2 == 0 ? -0.6f : -0.9f) * Matrix4x4.CreateTranslation(0, 0.10f, 0.34f)
                    * Matrix4x4.CreateRotationY(i * MathF.Tau / 8),
                () => s.Box(default, V(0.22f, 0.05f, 0.24f), Grey, 0.01f, 0.8f));
        // The outline is an arrow whose tip, at height 0.12, points down into the hole.
        s.Shield(0, 0.12f, gold, 0.02f, P(0, 0.12f), P(0.16f, 0.32f), P(0.07f, 0.32f), P(0.07f, 0.58f), P(-0.07f, 0.58f), P(-0.07f, 0.32f), P(-0.16f, 0.32f));
    });

    public static readonly Model Gecko = Model.Make("gecko on a wall", s =>
    {
        // Rows are 0.13 apart and bricks 0.12 high, which leaves a joint of 0.01. Odd and even
        // rows shift in opposite directions, so the upright joints do not line up.
        for (var row = 0; row < 5; row++)
            for (var i = 0; i < 3; i++)
                s.Box(V((i - 1) * 0.2f + (row % 2 == 0 ? 0.03f : -0.03f), 0.06f + row * 0.13f, 0), V(0.19f, 0.12f, 0.08f), 0xB5573C, 0.01f);
        s.Lathe(V(0, 0.02f, -0.07f), Vector3.UnitY, 8, teal,
            (0, 0.004f), (0.16f, 0.024f), (0.23f, 0.05f), (0.36f, 0.055f), (0.42f, 0.035f), (0.49f, 0.055f), (0.57f, 0.015f));
        s.Both(_ =>
        {
            // Each pair holds the height of a leg at the body and at the foot; the knee is
            // halfway. The first leg goes down from 0.26 to 0.17, the second up from 0.38 to 0.48.
            foreach (var (from, to) in (ReadOnlySpan<(float, float)>)[(0.26f, 0.17f), (0.38f, 0.48f)])
            {
                s.Tube(teal, 0.018f, 5, V(0.03f, from, -0.07f), V(0.12f, (from + to) / 2, -0.08f), V(0.17f, to, -0.055f));
                s.Lathe(V(0.17f, to, -0.04f), -Vector3.UnitZ, 7, gold, (0, 0.04f), (0.02f, 0.035f));
            }
            s.Lathe(V(0.03f, 0.52f, -0.11f), -Vector3.UnitZ, 6, Black, (0, 0.014f), (0.01f, 0.01f));
        });
    });

    public static readonly Model Lifted = Model.Make("crate in the air", s =>
    {
        // The crate is turned around its own centre first and lifted to 0.36 afterwards; the other
        // way round it would swing sideways.
        s.At(Matrix4x4.CreateFromYawPitchRoll(0.5f, 0.35f, 0.3f) * Matrix4x4.CreateTranslation(0, 0.36f, 0), () =>
        {
            s.Box(default, V(0.26f, 0.26f, 0.26f), Wood);
            foreach (var y in (ReadOnlySpan<float>)[-0.11f, 0.11f]) s.Box(V(0, y, 0), V(0.28f, 0.05f, 0.28f), 0x8A5430);
        });
        // 25 points for 24 steps, so the last point falls on the first and closes the ring.
        foreach (var (tilt, radius) in (ReadOnlySpan<(float, float)>)[(0.25f, 0.32f), (-0.3f, 0.27f)])
            s.At(Matrix4x4.CreateRotationZ(tilt) * Matrix4x4.CreateTranslation(0, 0.36f, 0), () => s.Tube(Glow(0x7FF3FF), 0.012f, 5,
                [.. Enumerable.Range(0, 25).Select(i => V(MathF.Sin(i * MathF.Tau / 24) * radius, 0, MathF.Cos(i * MathF.Tau / 24) * radius))]));
    });

    public static readonly Model Stare = Model.Make("laser eyes", s => s.Both(_ =>
    {
        // Six pairs give bands 0 to 4: three white ones, the red iris and the black pupil. The
        // pupil ends at z = -0.115, so the beam, which starts at -0.11, has its end hidden inside.
        s.Lathe(V(0.13f, 0.3f, 0.05f), -Vector3.UnitZ, 12, band => band < 3 ? White : band == 3 ? red : Black,
            (0, 0.04f), (0.03f, 0.09f), (0.08f, 0.11f), (0.13f, 0.095f), (0.16f, 0.06f), (0.165f, 0.03f));
        s.Tube(Glow(0xFF3B30), 0.022f, 6, V(0.13f, 0.3f, -0.11f), V(0.13f, 0.3f, -0.6f));
    }));

    public static readonly Model Wings = Model.Make("wings", s =>
    {
        s.Both(_ => s.Shield(0, 0.05f, White, 0.015f, P(0.03f, 0.22f), P(0.20f, 0.44f), P(0.48f, 0.56f), P(0.45f, 0.42f), P(0.38f, 0.36f), P(0.37f, 0.28f),
            P(0.29f, 0.24f), P(0.27f, 0.16f), P(0.18f, 0.14f), P(0.03f, 0.10f)));
        // The round gem has a radius of 0.09 and covers the roots of both wings, which start at x
        // = 0.03.
        s.Lathe(V(0, 0.18f, 0.06f), -Vector3.UnitZ, 10, band => band == 1 ? red : gold, (0, 0.09f), (0.08f, 0.09f), (0.12f, 0.05f));
    });
}
