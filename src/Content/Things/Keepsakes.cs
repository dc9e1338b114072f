/*
 * Sculpts the collectible pieces as static models and gathers them in All. Each one goes through
 * Make, which gives them the same far detail before its own sculpting code runs. Shapes are
 * written as plain coordinates or, for the rope and the star, computed from an angle per step.
 */
using static Ostrel.Zelkor.Content.Finish;
using static Ostrel.Zelkor.Content.Points;

namespace Ostrel.Zelkor.Content;

/// <summary>The pieces of collections, as large as a head, so that they can be recognised from afar.</summary>
public static class Keepsakes
{
    private static Model Make(string name, Action<Sculptor> sculpt) => Model.Make(name, s =>
    {
        s.FarDetail = 0.15f;
        sculpt(s);
    });

    public static readonly Model Hook = Make("crane hook", s =>
    {
        s.Lathe(V(0, 0.62f, 0), Vector3.UnitY, 8, Gloss(0xF2B134), (0, 0.03f), (0.03f, 0.12f), (0.13f, 0.12f), (0.16f, 0.05f));
        s.Tube(Steel, 0.05f, 6, V(0, 0.64f, 0), V(0, 0.5f, 0), V(0.1f, 0.42f, 0), V(0.19f, 0.3f, 0), V(0.17f, 0.15f, 0),
            V(0.05f, 0.06f, 0), V(-0.1f, 0.08f, 0), V(-0.18f, 0.2f, 0), V(-0.17f, 0.31f, 0));
    });

    public static readonly Model Dumbbell = Make("dumbbell", s =>
    {
        // The bar ends at x = 0.2, inside the big weight that covers 0.16 to 0.27, so no gap
        // shows. Both repeats the weights on the other side.
        s.Lathe(V(-0.2f, 0.25f, 0), Vector3.UnitX, 8, Chrome, (0, 0.035f), (0.4f, 0.035f));
        s.Both(_ =>
        {
            s.Lathe(V(0.16f, 0.25f, 0), Vector3.UnitX, 8, Gloss(0xE5342B), (0, 0.16f), (0.02f, 0.2f), (0.09f, 0.2f), (0.11f, 0.16f));
            s.Lathe(V(0.27f, 0.25f, 0), Vector3.UnitX, 8, Gloss(0x2A2B31), (0, 0.11f), (0.015f, 0.14f), (0.07f, 0.14f), (0.09f, 0.1f));
        });
    });

    public static readonly Model Coil = Make("coil of rope", s =>
    {
        const int Turns = 5, Steps = 14;
        // 5 turns of 14 steps need 71 points, because the last turn needs its end point too. The
        // rope climbs from 0.05 to 0.35, which is 0.06 a turn.
        Vector3[] way = [.. Enumerable.Range(0, Turns * Steps + 1)
            .Select(static i => V(MathF.Sin(i * MathF.Tau / Steps) * 0.22f, 0.05f + i * 0.3f / (Turns * Steps), MathF.Cos(i * MathF.Tau / Steps) * 0.22f))];
        s.Tube(0xD9A860, 0.04f, 5, way);
        s.Beam(V(0.22f, 0.0f, 0), V(0.22f, 0.44f, 0), 0.12f, 0.05f, 0xE5342B);
    });

    /// <summary>
    /// Even steps lie 0.28 from the centre and odd ones 0.12, which makes five tips. Step 0 gives
    /// (0, 0.58), so one tip points up.
    /// </summary>
    public static readonly Model Star = Make("sheriff's star", s => s.Slab(0, 0.07f, Gloss(0xF2B134), 0.02f,
        [.. Enumerable.Range(0, 10).Select(static i => P(MathF.Sin(i * MathF.Tau / 10) * (i % 2 == 0 ? 0.28f : 0.12f),
            0.3f + MathF.Cos(i * MathF.Tau / 10) * (i % 2 == 0 ? 0.28f : 0.12f)))]));

    public static readonly Model Badge = Make("police badge", s =>
    {
        s.Slab(0, 0.06f, Gloss(0x2F5F9C), 0.02f, P(-0.2f, 0.52f), P(0, 0.58f), P(0.2f, 0.52f), P(0.2f, 0.26f), P(0, 0.04f), P(-0.2f, 0.26f));
        s.Slab(0, 0.09f, Gloss(0xF2B134), 0.01f, P(-0.08f, 0.44f), P(0.08f, 0.44f), P(0.08f, 0.28f), P(0, 0.18f), P(-0.08f, 0.28f));
    });

    /// <summary>
    /// Must stay below the models: static fields are filled from top to bottom, and an earlier
    /// array would hold nulls.
    /// </summary>
    public static readonly Model[] All = [Hook, Dumbbell, Coil, Star, Badge];
}
