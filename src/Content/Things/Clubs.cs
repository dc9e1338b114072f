/*
 * Models the makeshift weapons in one common pose: the length runs along Z, the hand is near the
 * origin, and the striking side looks towards -Y. Each model is a static field built through Make,
 * which adds the marks for the second hand and the muzzle to what the weapon's own action sculpts.
 * All gathers them for code that needs the whole set. In the outlines of slabs, the first number
 * is z and the second is y.
 */
using static Ostrel.Zelkor.Content.Finish;
using static Ostrel.Zelkor.Content.Points;

namespace Ostrel.Zelkor.Content;

/// <summary>Things that are used as weapons but were made for something else. They strike with their lower side.</summary>
public static class Clubs
{
    /// <summary>
    /// This Rubber hides the one that comes with the static usings, so the clubs have their own
    /// shade.
    /// </summary>
    private static readonly Finish Rubber = 0x34363E, Tape = 0xF1E8D8, Crust = 0xB06A28, Crumb = 0xE9C283, Varnish = 0x7A3F22;

    /// <summary>
    /// A default vector means that there is no such mark, as for the left hand on the machete. A
    /// mark exactly at the origin is therefore impossible.
    /// </summary>
    internal static Model Make(string name, Vector3 muzzle, Vector3 left, Action<Sculptor> sculpt) => Model.Make(name, s =>
    {
        s.FarDetail = 0.14f;
        sculpt(s);
        if (left != default) s.Mark("grip left", left);
        if (muzzle != default) s.Mark("muzzle", muzzle);
    });

    /// <summary>An old baguette, as hard as wood.</summary>
    public static readonly Model Baguette = Make("baguette", V(0, 0, 0.56f), V(0, 0, 0.09f), s =>
    {
        s.Lathe(V(0, 0, -0.13f), Vector3.UnitZ, 9, Crust, (0, 0.010f), (0.02f, 0.025f), (0.10f, 0.033f), (0.24f, 0.037f), (0.50f, 0.038f),
            (0.66f, 0.033f), (0.75f, 0.022f), (0.78f, 0.008f));
        // Five cuts lie along the top and five along the bottom. Each is turned first and then
        // moved; in the other order the turn would swing it away from the loaf. They reach 0.0385
        // from the axis, just out of the crust.
        for (var i = 0; i < 5; i++)
            foreach (var side in (ReadOnlySpan<float>)[-1, 1])
                s.At(Matrix4x4.CreateRotationY(0.5f) * Matrix4x4.CreateTranslation(0, side * 0.0335f, 0.02f + i * 0.115f),
                    () => s.Box(default, V(0.017f, 0.010f, 0.085f), Crumb));
    });

    public static readonly Model Cane = Make("cane", V(0, 0, 0.72f), V(0, 0, 0.10f), s =>
    {
        s.Lathe(V(0, 0, -0.12f), Vector3.UnitZ, 7, band => band == 0 ? Rubber : Varnish, (0, 0.016f), (0.04f, 0.014f), (0.042f, 0.012f), (0.78f, 0.014f));
        s.Lathe(V(0, 0, 0.62f), Vector3.UnitZ, 8, Brass, (0, 0.018f), (0.03f, 0.018f));
        // The crook starts inside the shaft, which ends at 0.66, so no gap shows, and it bends
        // down to the striking side.
        s.Tube(Varnish, 0.015f, 7, V(0, 0, 0.64f), V(0, -0.004f, 0.71f), V(0, -0.034f, 0.757f),
            V(0, -0.078f, 0.762f), V(0, -0.112f, 0.73f), V(0, -0.118f, 0.68f));
    });

    public static readonly Model HockeyStick = Make("hockey stick", V(0, -0.08f, 0.90f), V(0, 0, 0.24f), s =>
    {
        s.Paints(0xE5342B);
        s.Beam(V(0, 0, -0.15f), V(0, 0, 0.86f), 0.020f, 0.030f, Wood);
        // The tape is thicker than the shaft, 0.027 against 0.020, so that it encloses the wood
        // instead of sharing its surface.
        s.Beam(V(0, 0, -0.16f), V(0, 0, 0.08f), 0.027f, 0.037f, Tape);
        s.Beam(V(0, 0, 0.40f), V(0, 0, 0.62f), 0.022f, 0.032f, Paint);
        s.Slab(0, 0.016f, Rubber, 0, P(0.83f, 0.017f), P(0.83f, -0.02f), P(0.87f, -0.26f), P(0.94f, -0.27f), P(0.93f, -0.03f), P(0.90f, 0.015f));
    });

    public static readonly Model Machete = Make("machete", V(0, -0.01f, 0.50f), default, s =>
    {
        s.Paints(0xE0702C);
        s.Slab(0, 0.026f, Paint, 0.006f, P(-0.085f, -0.026f), P(-0.060f, -0.016f), P(0.055f, -0.016f),
            P(0.060f, 0.018f), P(-0.075f, 0.020f), P(-0.090f, 0.006f));
        for (var i = 0; i < 3; i++) s.Box(V(0, 0.002f, -0.045f + i * 0.042f), V(0.029f, 0.009f, 0.009f), Brass);
        s.Slab(0, 0.006f, Steel, 0, P(0.058f, -0.014f), P(0.30f, -0.030f), P(0.46f, -0.040f), P(0.53f, -0.022f),
            P(0.555f, 0.016f), P(0.50f, 0.022f), P(0.058f, 0.016f));
        // The ground edge is 0.001 thicker than the blade, so it shows on both faces.
        s.Slab(0, 0.007f, Chrome, 0, P(0.075f, -0.015f), P(0.30f, -0.0305f), P(0.46f, -0.0405f), P(0.525f, -0.024f), P(0.46f, -0.029f), P(0.30f, -0.020f));
    });

    public static readonly Model Pickaxe = Make("pickaxe", V(0, -0.22f, 0.68f), V(0, 0, 0.28f), s =>
    {
        s.Paints(0x2F9C95);
        // Only band 1 is rubber: the grip from z = -0.12 to 0.10.
        s.Lathe(V(0, 0, -0.14f), Vector3.UnitZ, 7, band => band is 1 ? Rubber : Wood, (0, 0.018f), (0.02f, 0.022f),
            (0.24f, 0.019f), (0.25f, 0.017f), (0.80f, 0.020f));
        s.Box(V(0, 0, 0.64f), V(0.052f, 0.080f, 0.060f), Paint, 0.008f);
        // The two ends of a pickaxe: one is pointed, the other one is flat.
        s.Beam(V(0, -0.03f, 0.645f), V(0, -0.17f, 0.630f), 0.030f, 0.040f, Steel, 0.8f);
        // It begins where the beam before it ends, and at that size: 0.8 of 0.030 and 0.040 is
        // 0.024 and 0.032. Change the two together.
        s.Beam(V(0, -0.17f, 0.630f), V(0, -0.31f, 0.575f), 0.024f, 0.032f, Chrome, 0.1f);
        s.Beam(V(0, 0.03f, 0.645f), V(0, 0.15f, 0.632f), 0.030f, 0.040f, Steel, 0.9f);
        s.Beam(V(0, 0.15f, 0.632f), V(0, 0.24f, 0.600f), 0.050f, 0.030f, Chrome, 0.5f);
    });

    /// <summary>
    /// This must stay below the models: static fields are set in the order of the text, and higher
    /// up it would collect nulls.
    /// </summary>
    public static readonly Model[] All = [Baguette, Cane, HockeyStick, Machete, Pickaxe];
}
