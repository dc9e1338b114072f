using static Ostrel.Zelkor.Content.Stances;

namespace Ostrel.Zelkor.Content;

/// <summary>How a body answers to what strikes it, beyond the four plain ways.</summary>
internal static class Reactions
{
    /// <summary>A blow into the belly: doubled up, both arms around it.</summary>
    public static readonly AnimationClip Winded = Keys("winded", false, (0, Stance.Stand),
        (0.08f, Stance.Stand with
        {
            Hips = new(0, -0.06f, -0.14f), HipsTurn = new(10, 0, 0), Back = new(34, 0, 0), Head = new(-14, 0, 0), Mood = new(0, -0.6f, 1, 1),
            Left = new(0.20f, -0.34f, 0.26f, 20, 20, 20), Right = new(0.20f, -0.32f, 0.28f, 20, 20, 20), RightLeg = new(0.05f, 0, -0.20f, 30, 14),
        }),
        (0.30f, Held(-0.16f, 48)), (0.72f, Held(-0.13f, 42)), (1.15f, Stance.Stand));

    /// <summary>The head flies back, a hand comes up to the face.</summary>
    public static readonly AnimationClip HeadBack = Keys("head back", false, (0, Stance.Stand),
        (0.07f, Stance.Stand with
        {
            Hips = new(0.02f, -0.03f, -0.07f), Back = new(-20, 14, 4), Head = new(-34, 22, 6), Mood = new(0.9f, -0.8f, 0.7f, 0.3f),
            Left = new(0.36f, -0.30f, 0.10f, 14, 0, 30), Right = new(0.40f, -0.26f, 0.06f, 14, 0, 30), RightLeg = new(0.04f, 0, -0.22f, 20, 16),
        }),
        (0.34f, Stance.Stand with
        {
            Hips = new(0, -0.05f, -0.05f), Back = new(8, 10, 0), Head = new(12, 10, 0), Mood = new(0.9f, -0.8f, 0.3f, -0.6f),
            Left = new(0.30f, -0.40f, 0.12f, 14, 0, 30), Right = new(0.07f, 0.14f, 0.20f, 10, 20, 10), RightLeg = new(0.04f, 0, -0.20f, 8, 16),
        }),
        (0.66f, Stance.Stand with { Back = new(6, 6, 0), Head = new(8, 4, 0), Mood = new(0.4f, -0.8f, 0.1f, -0.6f), Right = new(0.10f, 0.06f, 0.24f, 10, 20, 10) }), (0.95f, Stance.Stand));

    /// <summary>Two steps back with flying arms, before he has himself under control again.</summary>
    public static readonly AnimationClip Reeling = Keys("reeling", false, (0, Stance.Stand),
        (0.10f, Back(0.10f, -16, left: 0, right: -0.28f)), (0.32f, Back(0.12f, -8, left: -0.26f, right: 0.10f)), (0.56f, Back(0.10f, 12, left: 0.08f, right: -0.16f)), (0.95f, Stance.Stand))
        .Along(Curve.Constant(0), Curve.Constant(0), Curve.Ease((0, 0), (0.10f, -0.18f), (0.56f, -0.62f), (0.95f, -0.66f)));

    /// <summary>Over whatever the legs do: the shoulder jerks, a hand goes to the wound.</summary>
    public static readonly AnimationClip Shot = Keys("shot", false, (0, Stance.Stand),
        (0.06f, Stance.Stand with
        {
            Hips = default, Back = new(-10, -24, -8), Head = new(6, 20, 8), Mood = new(0.8f, -0.9f, 0.8f, 0.8f),
            Left = new(0.34f, -0.34f, 0.06f, 14, 0, 30), Right = new(0.34f, -0.20f, 0.10f, 24, 0, 30),
        }),
        (0.24f, Stance.Stand with
        {
            Hips = default, Back = new(20, -8, -4), Head = new(-4, 8, 0), Mood = new(0.6f, -0.9f, 0.4f, -0.4f),
            Left = new(-0.10f, -0.14f, 0.20f, 20, 10, 10), Right = new(0.26f, -0.36f, 0.12f, 14, 0, 30),
        }), (0.55f, Stance.Stand with { Hips = default }));

    /// <summary>Over whatever the legs do: bent low, both arms over the head.</summary>
    public static readonly AnimationClip Afraid = Of("afraid", 0.4f, true, time => Stance.Stand with
    {
        Hips = default, Back = new(24, 5 * Clips.Wave(time, 0.4f), 0), Head = new(14, 0, 0), Mood = new(0.8f, -1, 0.9f, 1),
        Left = new(-0.05f, 0.26f + 0.02f * Clips.Wave(time, 0.2f), 0.08f, 40, 0, 70), Right = new(-0.05f, 0.28f - 0.02f * Clips.Wave(time, 0.2f), 0.06f, 40, 0, 70),
    });

    private static Stance Held(float sunk, float bent) => Stance.Stand with
    {
        Hips = new(0, sunk, -0.12f), HipsTurn = new(14, 0, 0), Back = new(bent, 0, 0), Head = new(6, 0, 0), Mood = new(0.7f, -0.9f, 0.6f, -0.2f),
        Left = new(-0.04f, -0.36f, 0.20f, 26, 20, 10), Right = new(-0.02f, -0.32f, 0.22f, 26, 20, 10), LeftLeg = new(0.03f, 0, 0.02f), RightLeg = new(0.05f, 0, -0.22f, 26, 14),
    };

    private static Stance Back(float sunk, float lean, float left, float right) => Stance.Stand with
    {
        Hips = new(0, -sunk, -0.04f), HipsTurn = new(lean * 0.4f, 0, 0), Back = new(lean, 10, 0), Head = new(-lean * 0.6f, -8, 0), Mood = new(0.2f, -0.8f, 0.8f, 1),
        Left = new(0.52f, -0.04f + lean * 0.006f, 0.20f, 14, 0, 50), Right = new(0.50f, 0.06f - lean * 0.004f, 0.16f, 14, 0, 50),
        LeftLeg = new(0.04f, left < 0 ? 0.04f : 0, left, 14, 12), RightLeg = new(0.05f, right < 0 ? 0.04f : 0, right, 14, 14),
    };
}
