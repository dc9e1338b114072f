using static Ostrel.Zelkor.Content.Clips;
using static Ostrel.Zelkor.Content.Stances;

namespace Ostrel.Zelkor.Content;

/// <summary>
/// The movements in the water. While he treads water, his feet are at the body's object. While he swims, he lies higher, at the surface.
/// </summary>
public static class Swimmer
{
    private const float ToSurface = 0.24f;

    private static readonly FloatParameter Speed = new(PlayerAnimationsContainer.SpeedAnimationStateName),
        Pace = new(PlayerAnimationsContainer.SwimAnimSpeedStateName, 1), Rising = new("Jump");
    private static readonly BoolParameter IsDeep = new(PlayerAnimationsContainer.IsDeepAnimationStateName);

    /// <summary>Stays upright at one spot, with small movements of hands and legs.</summary>
    internal static readonly AnimationClip Tread = Of("tread water", 1.6f, true, time =>
    {
        float scull = Wave(time, 1.6f), kick = time / 0.8f * MathF.Tau;
        Leg Mix(float at) =>
            new(0.12f + 0.06f * MathF.Cos(at), 0.20f + 0.08f * MathF.Sin(at), 0.10f + 0.10f * MathF.Cos(at), 20 + 16 * MathF.Sin(at), 20, 14, 1);
        return new Stance
        {
            Hips = new(0, -0.02f + 0.015f * scull, 0), HipsTurn = new(14, 0, 3 * scull), Back = new(2, 4 * scull, 0),
            Head = new(-8, 0, 0), Mood = new(0, 0.2f, 0.3f, 0.2f),
            Left = new(0.46f + 0.10f * scull, -0.16f, 0.24f - 0.04f * scull, 20, -10, 80),
            Right = new(0.46f + 0.10f * scull, -0.16f, 0.24f - 0.04f * scull, 20, -10, 80),
            LeftLeg = Mix(kick), RightLeg = Mix(kick + MathF.PI),
        };
    }).With("Fists", Open);

    /// <summary>The crawl, at normal speed and fast.</summary>
    private static readonly AnimationClip Crawl = Stroke("crawl", 1.3f, 0.09f), Race = Stroke("crawl: fast", 0.85f, 0.12f);

    /// <summary>Stays at one spot under water, with spread arms.</summary>
    private static readonly AnimationClip Hover = Of("hover", 3, true, time =>
    {
        var slow = Wave(time, 3);
        return new Stance
        {
            HipsTurn = new(38 + 3 * slow, 0, 2 * slow), Back = new(-6, 0, 0), Head = new(-26, 0, 0), Mood = new(0, -0.2f, -0.3f, 0.5f),
            Left = new(0.50f, -0.06f + 0.06f * slow, 0.20f, 20, -10, 70), Right = new(0.50f, -0.06f + 0.06f * slow, 0.20f, 20, -10, 70),
            LeftLeg = new(0.06f, 0.34f + 0.06f * slow, -0.34f, 44, 6, 4, 1), RightLeg = new(0.06f, 0.30f - 0.06f * slow, -0.24f, 44, 6, 4, 1),
        };
    }).With("Fists", Open);

    private static readonly AnimationClip Level = Frog("under water", 82), Down = Frog("under water: down", 128), Up = Frog("under water: up", 36);

    /// <summary>
    /// Climbs out over an edge. The game moves his object in a straight line to where he will stand. The clip
    /// keeps the body back until it is above the edge, so that it does not go through.
    /// </summary>
    private static readonly AnimationClip ClimbOut = Keys("climb out", false,
        (0, Stand with { HipsTurn = new(8, 0, 0), Head = new(-20, 0, 0), Left = new(0.24f, 0.16f, 0.38f, 30, 0, 80),
            Right = new(0.24f, 0.16f, 0.38f, 30, 0, 80),
            LeftLeg = new(0.06f, 0.12f, -0.16f, 40, 6, 0, 1), RightLeg = new(0.06f, 0.20f, -0.20f, 40, 6, 0, 1) }),
        (0.09f, Stand with { Hips = new(0, -0.08f, -0.04f), HipsTurn = new(4, 0, 0), Head = new(-26, 0, 0),
            Left = new(0.26f, 0.22f, 0.32f, 40, 0, 80), Right = new(0.26f, 0.22f, 0.32f, 40, 0, 80),
            LeftLeg = new(0.06f, 0.10f, -0.04f, 40, 6, 0, 1), RightLeg = new(0.06f, 0.24f, -0.06f, 40, 6, 0, 1) }),
        (0.27f, Stand with { Hips = new(0, 0.04f, -0.44f), HipsTurn = new(34, 0, 0), Back = new(16, 0, 0),
            Head = new(-40, 0, 0), Mood = new(0.4f, -0.6f, 0.4f, -0.6f),
            Left = new(0.24f, -0.36f, 0.30f, 40, -60, 80), Right = new(0.24f, -0.36f, 0.30f, 40, -60, 80),
            LeftLeg = new(0.04f, 0.16f, -0.80f, 56, 6, 0, 1), RightLeg = new(0.08f, 0.26f, -0.66f, 40, 12, 8, 1) }),
        (0.40f, Low with { Hips = new(-0.03f, -0.12f, -0.42f), HipsTurn = new(54, 0, 6), Back = new(24, 0, 0),
            Head = new(-46, 0, 0), Mood = new(0.3f, -0.6f, 0.4f, -0.6f),
            Left = new(0.22f, -0.30f, 0.40f, 20, -60, 60), Right = new(0.24f, -0.28f, 0.40f, 20, -60, 60),
            LeftLeg = new(0.04f, 0.22f, -0.92f, 60, 6, 0, 1), RightLeg = new(0.12f, 0.50f, -0.10f, 10, 16, 16, 1) }),
        (0.53f, Low with { Hips = new(0, -0.42f, -0.12f), HipsTurn = new(44, 0, 0), Back = new(26, 0, 0), Head = new(-40, 0, 0),
            Left = new(0.22f, -0.22f, 0.44f, 20, -50, 60), Right = new(0.22f, -0.30f, 0.30f, 20, -20, 60),
            LeftLeg = new(0.05f, 0.12f, -0.50f, 66, 8, 6, 1), RightLeg = new(0.06f, 0, 0.12f, 0, 10, 10) }),
        (0.68f, Low with { Hips = new(0, -0.20f, 0), HipsTurn = new(16, 0, 0), Back = new(14, 0, 0), Head = new(-14, 0, 0),
            LeftLeg = new(0.04f, 0, -0.10f, 20), RightLeg = new(0.04f, 0, 0.10f) }),
        (0.85f, Stand));

    public const float ClimbTime = 0.85f;

    public static readonly AnimatorController Controller = new("Swimming", c =>
    {
        var body = c.Layer("Base Layer");
        body.State("Afloat", Blend.By(Speed, (0, Tread), (1, Crawl), (1.5f, Race)), speedBy: Pace).To("Deep", IsDeep, fade: 0.5f);
        body.State("Deep", Blend.By(Speed, (0, Hover), (1, Blend.By(Rising, (-1, Down), (0, Level), (1, Up)))), speedBy: Pace)
            .To("Afloat", !IsDeep, fade: 0.5f);
        body.State("Jump", ClimbOut, speedBy: Pace);
    });

    /// <summary>One arm pulls below while the other comes over the water. The body rolls from side to side, and he breathes on the left.</summary>
    private static AnimationClip Stroke(string name, float seconds, float kicks) => Of(name, seconds, true, time =>
    {
        float phase = time / seconds * MathF.Tau, kick = MathF.Sin(phase * 3), air = MathF.Max(0, -MathF.Sin(phase + 0.3f));
        static Arm Pull(float at)
        {
            var (sin, cos) = MathF.SinCos(at);
            float below = sin > 0 ? sin * sin : 0, above = sin < 0 ? sin * sin : 0;
            return new(0.16f + 0.04f * below + 0.27f * above, 0.05f + 0.43f * cos, 0.08f + 0.32f * below - 0.22f * above, 30 + 30 * above, 0, 60);
        }
        return new Stance
        {
            Hips = new(0, ToSurface + 0.02f * kick, 0), HipsTurn = new(82, 0, 0), Back = new(-8, -16 * MathF.Sin(phase), 0),
            Head = new(-30 + 16 * air, 46 * air, 0), Mood = new(0, 0, air * 0.7f, 0),
            Left = Pull(phase), Right = Pull(phase + MathF.PI),
            LeftLeg = new(0, 0.78f + ToSurface + kicks * kick, -0.80f, 62, 2, 0, 1), RightLeg = new(0, 0.78f + ToSurface - kicks * kick, -0.80f, 62, 2, 0, 1),
        };
    }, (time, solved) => solved.Turn(Bone.Hips, Maths.Euler(0, 0, 18 * MathF.Sin(time / seconds * MathF.Tau)) * solved.Turns[Bone.Hips])).With("Fists", Open);

    /// <summary>Breaststroke: the arms push the water aside and the legs bend, then the body glides forward.</summary>
    private static AnimationClip Frog(string name, float pitch) => Of(name, 1.7f, true, time =>
    {
        float at = time / 1.7f, pull = Rise(at, 0.05f, 0.42f) - Rise(at, 0.46f, 0.72f), draw = Rise(at, 0.22f, 0.50f) - Rise(at, 0.52f, 0.74f);
        var arm = new Arm(0.10f + 0.46f * MathF.Sin(pull * MathF.PI * 0.7f), 0.50f - 0.74f * pull, 0.10f + 0.10f * pull, 30, 0, 70);
        // A stance places the feet independent of the hips, so they have to be turned with them.
        var (sin, cos) = MathF.SinCos(pitch * Maths.ToRadians);
        float length = 0.80f - 0.34f * draw;
        var leg = new Leg(0.02f + 0.16f * draw, 0.82f - length * cos, -length * sin, 60 - 50 * draw, 4 + 24 * draw, 20 * draw, 1);
        return new Stance
        {
            HipsTurn = new(pitch + 5 * draw, 0, 0), Back = new(-8 - 8 * pull, 0, 0), Head = new(-34, 0, 0), Mood = new(0, -0.1f, -0.3f, 0.3f),
            Left = arm, Right = arm, LeftLeg = leg, RightLeg = leg,
        };
    }).With("Fists", Open);

    private static float Rise(float x, float from, float to) => Maths.SmoothStep(0, 1, Maths.InverseLerp(from, to, x));
}
