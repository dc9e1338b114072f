using static Ostrel.Zelkor.Content.Clips;
using static Ostrel.Zelkor.Content.Stances;

namespace Ostrel.Zelkor.Content;

/// <summary>The movements of people who burn, and of people who are forced to dance.</summary>
internal static class Afflictions
{
    /// <summary>Running and beating at the flames.</summary>
    private static readonly AnimationClip alight = Gait("run alight", new(0, 0, 4.8f), 0.56f,
        new(Planted: 0.34f, Lift: 0.30f, Bounce: 0.05f, Sink: 0.07f, Lean: 6, HeelOff: 56, Twist: 16, Sway: 0.03f, Flight: true),
        new(0.34f, 0.34f, 0.24f, 20, -20, 60), new(0.44f, 0.06f, 0.10f, 24, 10, 30));

    private static readonly AnimationClip writhing = Of("stand alight", 0.5f, true, time => Stance.Stand with
    {
        Hips = new(0, -0.08f + 0.03f * Wave(time, 0.25f), 0), Back = new(14 + 12 * Wave(time, 0.5f), 22 * Wave(time, 0.5f), 0),
        Head = new(-20, -20 * Wave(time, 0.25f), 0), Mood = new(0.7f, -1, 1, 1),
        Left = new(0.20f, 0.10f * Wave(time, 0.25f), 0.26f, 20, 0, 40), Right = new(0.20f, -0.16f - 0.16f * Wave(time, 0.25f), 0.24f, 20, 0, 40),
    });

    /// <summary>Dancing with raised arms.</summary>
    private static readonly AnimationClip raving = Of("dance: hands up", 1, true, time =>
    {
        float beat = Wave(time, 1), jump = MathF.Abs(Wave(time, 1));
        return Stance.Stand with
        {
            Hips = new(0.05f * beat, -0.07f + 0.05f * jump, 0), HipsTurn = new(2, 0, -8 * beat), Back = new(2, 10 * beat, 10 * beat),
            Head = new(-16 + 14 * jump, 0, -6 * beat), Mood = new(0.4f * jump, 1, 0.7f, 0.9f),
            Left = new(0.24f + 0.10f * beat, 0.42f + 0.10f * jump, 0.12f, 10, 0, 40), Right = new(0.24f - 0.10f * beat, 0.42f + 0.10f * jump, 0.12f, 10, 0, 40),
            LeftLeg = new(0.08f, 0, 0.02f, 26 * MathF.Max(0, beat), 16, 6), RightLeg = new(0.08f, 0, 0.02f, 26 * MathF.Max(0, -beat), 16, 6),
        };
    });

    /// <summary>Dancing like a robot.</summary>
    private static readonly AnimationClip robot = Of("dance: robot", 2, true, time =>
    {
        // The body jerks from pose to pose.
        var (step, share) = ((int)(time * 4) % 8, Maths.SmoothStep(0, 1, time * 4 % 1 / 0.35f));
        float Side(int at) => at / 2 % 2 == 0 ? 1 : -1;
        float Up(int at) => at % 2;
        var (side, up) = (Maths.Lerp(Side(step + 7), Side(step), share), Maths.Lerp(Up(step + 7), Up(step), share));
        return Stance.Stand with
        {
            Hips = new(0.03f * side, -0.05f - 0.05f * up, 0), HipsTurn = new(0, 10 * side, 0), Back = new(2, 24 * side, 0),
            Head = new(0, -34 * side, 0), Mood = new(0, 0.2f, 0, 0.9f),
            Left = new(0.30f, -0.20f + 0.34f * MathF.Max(0, side) * up, 0.28f, 40, 0, 20, 1),
            Right = new(0.30f, -0.20f + 0.34f * MathF.Max(0, -side) * up, 0.28f, 40, 0, 20, 1),
            LeftLeg = new(0.06f, 0, 0, 0, 12), RightLeg = new(0.06f, 0, 0, 0, 12),
        };
    }).With("Fists", new(0, 1, 0, 0));

    public static readonly OverrideController Burning = InPlace(writhing, alight);
    public static readonly OverrideController[] Dances = [InPlace(Dance), InPlace(raving), InPlace(robot)];

    /// <summary>The usual controller, with other clips for standing and running.</summary>
    private static OverrideController InPlace(AnimationClip standing, AnimationClip? running = null)
    {
        var clips = new OverrideController(NpcOnFoot.Controller) { [Idle.Name] = standing, [AimPistol.Name] = standing };
        if (running is not null) (clips[Walk.Name], clips[Run.Name]) = (running, running);
        return clips;
    }
}
