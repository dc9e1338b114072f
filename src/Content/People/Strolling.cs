using static Ostrel.Zelkor.Content.Clips;
using static Ostrel.Zelkor.Content.Stances;

namespace Ostrel.Zelkor.Content;

/// <summary>The movements of a player whom the game controls: he walks to a point, or takes a picture of himself.</summary>
public static class Strolling
{
    /// <summary>The game plays this clip at half speed.</summary>
    public static readonly AnimatorController Controller = new("Walk to a point", c =>
        c.Layer("Base Layer").State("Walk", Blend.By(new FloatParameter("Forward"), (0, Idle), (1, Walk)), speed: 2));

    private static readonly Stance Smile = Ease with
    {
        Back = new(-3, 8, 6), Head = new(-3, -8, -7), Mood = new(0, 1, 0.25f, 0.5f), Right = new(0.190f, -0.110f, 0.420f, 24, 0, 0, 1),
        Left = new(0.225f, -0.360f, 0.060f, 62, 24, 76),
    };

    /// <summary>One arm holds the stick, the other makes a new gesture every few seconds.</summary>
    public static readonly AnimatorController Selfie = new("Selfie", c => c.Layer("Base Layer").State("Smile", Keys("selfie", true,
        (0, Smile), (2.6f, Smile with { Head = new(-4, -2, 4) }),
        (3.1f, Smile with { Head = new(-4, 4, 9), Mood = new(0, 1, 0.5f, 0.8f), Left = new(0.300f, 0.120f, 0.200f, 16, 0, 70) }),
        (5.4f, Smile with { Head = new(-6, 0, 6), Mood = new(0, 1, 0.5f, 0.8f), Left = new(0.300f, 0.140f, 0.200f, 16, 0, 70) }),
        (6.0f, Smile with { Head = new(-2, -6, -10), Mood = new(0, 0.2f, 0.5f, 0.9f) }),
        (8.2f, Smile with { Head = new(0, -10, -10), Mood = new(0, 0.2f, 0.5f, 0.9f) }), (8.8f, Smile))));
}
