/*
 * Holds two finished clips: a kick that runs once through timed keys, and a looping gesture
 * computed from the time. Static fields are set in the order in which they are written, so the two
 * kick stances have to stay above the clip that reads them.
 */
using static Ostrel.Zelkor.Content.Clips;
using static Ostrel.Zelkor.Content.Stances;

namespace Ostrel.Zelkor.Content;

/// <summary>The movements of the player's special abilities.</summary>
internal static class PowerClips
{
    /// <summary>
    /// Winds up for the kick. From here to `Driven` the hips turn from -24 to 26 and move from
    /// -0.05 to 0.20, all within 0.12 seconds; that swing gives the kick its force.
    /// </summary>
    private static readonly Stance Drawn = Guard with
    {
        Hips = new(0.04f, -0.10f, -0.05f), HipsTurn = new(4, -24, 0), Back = new(18, -8, 0), Head = new(-6, 26, 0), Mood = new(0.2f, -0.6f, 0, -1),
        Left = new(0.26f, -0.06f, 0.28f, 16, 0, 45), Right = new(0.30f, -0.20f, 0.06f, 20, 0, 30),
        LeftLeg = new(0, 0, 0.12f, 0, 24), RightLeg = new(0.02f, 0.56f, 0.10f, 20, 0, 0, 1),
    };

    private static readonly Stance Driven = Guard with
    {
        Hips = new(0.03f, -0.03f, 0.20f), HipsTurn = new(-34, 26, 0), Back = new(10, -12, 0), Head = new(18, -12, 0), Mood = new(0.1f, -0.4f, 0.9f, -1),
        Left = new(0.46f, -0.02f, 0.02f, 20, 0, 50), Right = new(0.50f, -0.16f, -0.16f, 20, 0, 40),
        LeftLeg = new(-0.02f, 0, 0.10f, 26, 52), RightLeg = new(-0.03f, 0.80f, 0.98f, -16, 0, 0, 1),
    };

    /// <summary>A kick with the weight of the whole body. It hits after a quarter of a second.</summary>
    public static readonly AnimationClip ForceKick = Keys("force kick", false, (0, Guard), (0.13f, Drawn),
        (0.25f, Driven), (0.42f, Driven with { Hips = new(0.03f, -0.04f, 0.18f) }),
        (0.62f, Guard with { RightLeg = new(0.02f, 0.40f, 0.20f, 20, 0, 0, 1), LeftLeg = new(-0.03f, 0, 0.12f, 0, 20) }), (0.98f, Guard)).With("Fists", Closed);

    /// <summary>One hand directs the thing in the air, the other keeps the balance.</summary>
    public static readonly AnimationClip Telekinesis = Of("telekinesis", 1.6f, true, time =>
    {
        // `fast` fits four times into `slow`, whose period is the clip's length, so both close the
        // loop. The hands move against each other with `slow`, and only the right one trembles.
        var (slow, fast) = (Wave(time, 1.6f), Wave(time, 0.4f));
        return Stand with
        {
            HipsTurn = new(2, -14, 0), Back = new(6, 10 + slow, 0), Head = new(-2, 6, 0), Mood = new(0, -0.4f, 0.1f, -0.6f),
            Right = new(0.16f, 0.05f + 0.02f * slow, 0.52f + 0.006f * fast, 10, -52, 60), Left = new(0.42f, -0.24f - 0.02f * slow, -0.06f, 26, -20, 30),
        };
    }).With("Fists", Open);
}
