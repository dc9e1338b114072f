using static Ostrel.Zelkor.Content.Clips;
using static Ostrel.Zelkor.Content.Stances;

namespace Ostrel.Zelkor.Content;

/// <summary>Blows with something in the hand. The weapon sticks out of the fist on the side of the thumb.</summary>
internal static class Blows
{
    // ---- light things in one hand
    private static readonly Stance Ready = Guard with
    {
        HipsTurn = new(4, -16, 0), Back = new(8, 2, 0), Head = new(-4, 12, 0),
        Left = new(0.16f, -0.12f, 0.30f, 10, 0, 60), Right = new(0.25f, -0.14f, 0.20f, 14, 0, -16),
    };

    public static readonly AnimationClip ArmedGuard = Waiting("armed guard", Ready);

    public static readonly AnimationClip Slash = Keys("slash", false, (0, Ready),
        (0.15f, Ready with { Hips = new(-0.02f, -0.07f, -0.03f), HipsTurn = new(2, -32, 0), Back = new(4, -26, -4), Head = new(0, 44, 0),
            Right = new(0.44f, 0.12f, 0.02f, 24, 0, -70), Left = new(0.12f, -0.10f, 0.32f, 10, 0, 60) }),
        (0.27f, Ready with { Hips = new(0.02f, -0.10f, 0.12f), HipsTurn = new(8, 10, 0), Back = new(14, 20, 4), Head = new(-4, -24, 0), Mood = Effort,
            Right = new(0.06f, -0.06f, 0.49f, 16, 0, -56), Left = new(0.30f, -0.24f, 0.10f, 10, 0, 40), RightLeg = Pushing }),
        (0.37f, Ready with { Hips = new(0.03f, -0.10f, 0.11f), HipsTurn = new(8, 22, 0), Back = new(16, 26, 4), Head = new(-4, -36, 0), Mood = Effort,
            Right = new(-0.20f, -0.22f, 0.34f, 8, 0, -30), Left = new(0.32f, -0.26f, 0.06f, 10, 0, 40), RightLeg = Pushing }),
        (0.62f, Ready)).With("Fists", Closed);

    public static readonly AnimationClip BackSlash = Keys("back slash", false, (0, Ready),
        (0.15f, Ready with { Hips = new(0.02f, -0.08f, 0), HipsTurn = new(4, 16, 0), Back = new(10, 26, 0), Head = new(-2, -34, 0),
            Right = new(-0.16f, 0.05f, 0.30f, 30, 0, 84), Left = new(0.24f, -0.26f, 0.16f, 10, 0, 40) }),
        (0.28f, Ready with { Hips = new(0, -0.10f, 0.12f), HipsTurn = new(8, -14, 0), Back = new(12, -8, 0), Head = new(-4, 20, 0), Mood = Effort,
            Right = new(0.17f, 0.00f, 0.50f, 26, 0, 84), Left = new(0.34f, -0.26f, -0.04f, 10, 0, 40), RightLeg = Pushing }),
        (0.38f, Ready with { Hips = new(0, -0.10f, 0.10f), HipsTurn = new(8, -30, 0), Back = new(10, -22, 0), Head = new(-4, 42, 0), Mood = Effort,
            Right = new(0.50f, -0.04f, 0.22f, 20, 0, 70), Left = new(0.36f, -0.26f, -0.06f, 10, 0, 40), RightLeg = Pushing }),
        (0.64f, Ready)).With("Fists", Closed);

    public static readonly AnimationClip Stab = Keys("stab", false, (0, Ready),
        (0.12f, Ready with { Hips = new(-0.02f, -0.08f, -0.05f), HipsTurn = new(4, -34, 0), Back = new(8, -12, 0),
            Head = new(-4, 38, 0), Right = new(0.26f, -0.20f, 0.00f, 10, 0, 10) }),
        (0.23f, Ready with { Hips = new(0.02f, -0.12f, 0.16f), HipsTurn = new(10, 14, 0), Back = new(14, 22, 0), Head = new(-6, -30, 0),
            Mood = Effort, Right = new(0.16f, -0.08f, 0.52f, 12, 0, 60), Left = new(0.26f, -0.24f, 0.06f, 10, 0, 40), RightLeg = Pushing }),
        (0.31f, Ready with { Hips = new(0.02f, -0.12f, 0.14f), HipsTurn = new(10, 12, 0), Back = new(14, 20, 0), Head = new(-6, -28, 0),
            Right = new(0.16f, -0.09f, 0.50f, 12, 0, 60), Left = new(0.26f, -0.24f, 0.06f, 10, 0, 40), RightLeg = Pushing }),
        (0.56f, Ready)).With("Fists", Closed);

    // ---- heavy things in both hands
    private static readonly Stance Shouldered = Guard with
    {
        HipsTurn = new(4, -30, 0), Back = new(8, 4, 0), Head = new(-4, 26, 0),
        Right = new(0.24f, -0.06f, 0.18f, 20, 0, -10), Left = new(-0.10f, -0.12f, 0.26f, 6, 0, 10),
    };

    public static readonly AnimationClip HeavyGuard = Waiting("heavy guard", Shouldered);

    public static readonly AnimationClip Swing = Keys("swing", false, (0, Shouldered),
        (0.22f, Shouldered with { Hips = new(-0.04f, -0.09f, -0.06f), HipsTurn = new(2, -44, 0), Back = new(4, -34, -6), Head = new(0, 62, 0),
            Right = new(0.40f, 0.10f, 0.04f, 20, 0, -50), Left = new(-0.22f, 0.02f, 0.22f, 6, 0, 20) }),
        (0.36f, Shouldered with { Hips = new(0.03f, -0.12f, 0.14f), HipsTurn = new(10, 8, 0), Back = new(16, 16, 4), Head = new(-6, -20, 0),
            Mood = Effort, Right = new(0.07f, -0.10f, 0.45f, 14, 0, -60), Left = new(0.02f, -0.15f, 0.42f, 10, 0, 60), RightLeg = Pushing }),
        (0.48f, Shouldered with { Hips = new(0.04f, -0.12f, 0.12f), HipsTurn = new(10, 30, 0), Back = new(18, 34, 4), Head = new(-6, -50, 0),
            Mood = Effort, Right = new(-0.18f, -0.04f, 0.34f, 10, 0, -50), Left = new(0.26f, -0.10f, 0.26f, 10, 0, 60), RightLeg = Pushing }),
        (0.84f, Shouldered)).With("Fists", Closed);

    public static readonly AnimationClip Smash = Keys("smash", false, (0, Shouldered),
        (0.26f, Shouldered with { Hips = new(0, -0.03f, -0.08f), HipsTurn = new(-6, -14, 0), Back = new(-14, 0, 0), Head = new(8, 12, 0),
            Right = new(0.12f, 0.36f, 0.02f, 10, 0, 0), Left = new(0.02f, 0.30f, 0.08f, 10, 0, 0) }),
        (0.42f, Shouldered with { Hips = new(0.02f, -0.16f, 0.16f), HipsTurn = new(18, 4, 0), Back = new(30, 4, 0), Head = new(-26, -6, 0),
            Mood = Effort, Right = new(0.07f, -0.12f, 0.46f, 10, 0, 0), Left = new(0.02f, -0.18f, 0.42f, 10, 0, 0), RightLeg = Pushing }),
        (0.52f, Shouldered with { Hips = new(0.02f, -0.20f, 0.15f), HipsTurn = new(22, 4, 0), Back = new(36, 4, 0), Head = new(-32, -6, 0),
            Mood = Effort, Right = new(0.07f, -0.30f, 0.38f, 10, 0, 0), Left = new(0.02f, -0.34f, 0.32f, 10, 0, 0), RightLeg = Pushing }),
        (0.96f, Shouldered)).With("Fists", Closed);

    private static Vector4 Effort => new(0.2f, -0.6f, 0.4f, -1);

    /// <summary>The rear leg pushes off with its toes.</summary>
    private static Leg Pushing => new(0.05f, 0, -0.17f, 46, 4);

    private static AnimationClip Waiting(string name, Stance stance) => Of(name, 0.9f, true, time => stance with
    {
        Hips = stance.Hips + new Vector3(0, 0.012f * Wave(time, 0.45f), 0.010f * Wave(time, 0.9f)),
        Back = stance.Back + new Vector3(1.5f * Wave(time, 0.45f), 2 * Wave(time, 0.9f), 0),
    }).With("Fists", Closed);
}
