using static Ostrel.Zelkor.Content.Clips;
using static Ostrel.Zelkor.Content.Stances;

namespace Ostrel.Zelkor.Content;

/// <summary>Clips for people who move under control of the game: running in all directions, the phases of a jump, and carrying a gun.</summary>
public static class FootClips
{
    // ---- running; people run sideways or backwards only while they turn or aim
    public static readonly AnimationClip RunBack = Gait("run back", new(0, 0, -2.8f), 0.62f,
        new(Planted: 0.42f, Lift: 0.12f, Bounce: 0.026f, Sink: 0.075f, Lean: -3, HeelOff: 30, Twist: 7, Sway: 0.014f, Flight: true),
        new(0.220f, -0.260f, 0.280f, 22, 0, 20), new(0.290f, -0.340f, 0.040f, 22, 0, 12), Closed);
    public static readonly AnimationClip RunLeft = Gait("run left", new(3.2f, 0, 0), 0.56f,
        new(Planted: 0.40f, Lift: 0.17f, Bounce: 0.030f, Sink: 0.075f, Lean: 6, HeelOff: 46, Twist: 6, Sway: 0, Flight: true, Face: 62),
        new(0.270f, -0.290f, 0.230f, 24, 0, 30), new(0.270f, -0.330f, 0.130f, 24, 0, 30), Closed);
    public static readonly AnimationClip RunRight = Gait("run right", new(-3.2f, 0, 0), 0.56f,
        new(Planted: 0.40f, Lift: 0.17f, Bounce: 0.030f, Sink: 0.075f, Lean: 6, HeelOff: 46, Twist: 6, Sway: 0, Flight: true, Face: -62),
        new(0.270f, -0.290f, 0.230f, 24, 0, 30), new(0.270f, -0.330f, 0.130f, 24, 0, 30), Closed);
    public static readonly AnimationClip RunTired = Gait("run tired", new(0, 0, 3.4f), 0.74f,
        new(Planted: 0.40f, Lift: 0.13f, Bounce: 0.050f, Sink: 0.085f, Lean: 15, HeelOff: 48, Twist: 14, Sway: 0.030f, Narrow: 0.02f, Flight: true),
        new(0.200f, -0.330f, 0.290f, 18, 0, 10), new(0.290f, -0.410f, -0.060f, 18, 0, 8));

    // ---- a jump: the vertical speed chooses the pose
    public static readonly AnimationClip JumpUp = Held("jump: up", new Stance
    {
        Hips = new(0, 0.03f, 0.02f), HipsTurn = new(2, 0, 0), Back = new(-7, 0, 0), Head = new(-10, 0, 0), Mood = new(0, 0.3f, 0.2f, 0.5f),
        Left = new(0.40f, 0.36f, 0.14f, 20, 0, 40), Right = new(0.46f, 0.22f, 0.16f, 20, 0, 40),
        LeftLeg = new(0.01f, 0.03f, -0.12f, 52, 4, 0, 1), RightLeg = new(0.01f, 0.07f, -0.02f, 48, 4, 0, 1),
    });
    public static readonly AnimationClip JumpTop = Held("jump: top", new Stance
    {
        Hips = new(0, 0.02f, -0.03f), HipsTurn = new(12, 0, 0), Back = new(10, 0, 0), Head = new(-12, 0, 0), Mood = new(0, 0.4f, 0.2f, 0.6f),
        Left = new(0.50f, 0.04f, -0.02f, 24, 2, 60), Right = new(0.46f, -0.08f, -0.10f, 24, 2, 60),
        LeftLeg = new(0.04f, 0.40f, 0.20f, 24, 6, 4, 1), RightLeg = new(0.04f, 0.26f, -0.06f, 40, 6, 4, 1),
    });
    public static readonly AnimationClip JumpDown = Held("jump: down", new Stance
    {
        Hips = new(0, 0.02f, -0.02f), HipsTurn = new(4, 0, 0), Back = new(6, 0, 0), Head = new(10, 0, 0), Mood = new(0, 0.2f, 0.3f, 0.8f),
        Left = new(0.57f, 0.12f, 0.02f, 14, 4, 50), Right = new(0.56f, 0.04f, -0.04f, 14, 4, 50),
        LeftLeg = new(0.05f, 0.08f, 0.13f, 4, 8, 4, 1), RightLeg = new(0.06f, 0.07f, -0.02f, 16, 8, 4, 1),
    });
    public static readonly AnimationClip LeapUp = Held("leap: up", new Stance
    {
        Hips = new(0, 0.04f, 0.04f), HipsTurn = new(8, 8, 0), Back = new(0, -14, 0), Head = new(-8, 6, 0), Mood = new(0, 0.3f, 0.3f, 0.5f),
        Left = new(0.18f, -0.02f, 0.40f, 22, 0, 10), Right = new(0.32f, -0.24f, -0.22f, 20, 0, 10),
        LeftLeg = new(0.01f, 0.06f, -0.40f, 62, 4, 0, 1), RightLeg = new(0.01f, 0.44f, 0.30f, 26, 2, 0, 1),
    }).Moving(new(0, 0, 6));
    public static readonly AnimationClip LeapTop = Held("leap: top", new Stance
    {
        Hips = new(0, 0.02f, 0), HipsTurn = new(14, 6, 0), Back = new(6, -12, 0), Head = new(-10, 6, 0), Mood = new(0, 0.4f, 0.3f, 0.6f),
        Left = new(0.34f, 0.04f, 0.26f, 26, 0, 30), Right = new(0.42f, -0.10f, -0.20f, 26, 0, 30),
        LeftLeg = new(0.03f, 0.34f, -0.44f, 62, 6, 4, 1), RightLeg = new(0.01f, 0.34f, 0.48f, 2, 2, 0, 1),
    }).Moving(new(0, 0, 6));
    public static readonly AnimationClip LeapDown = Held("leap: down", new Stance
    {
        Hips = new(0, 0.01f, -0.03f), HipsTurn = new(6, 4, 0), Back = new(8, -8, 0), Head = new(6, 4, 0), Mood = new(0, 0.2f, 0.3f, 0.7f),
        Left = new(0.52f, 0.10f, 0.16f, 14, 4, 50), Right = new(0.55f, 0.06f, -0.10f, 14, 4, 50),
        LeftLeg = new(0.03f, 0.22f, -0.26f, 50, 6, 2, 1), RightLeg = new(0.02f, 0.08f, 0.34f, -10, 4, 0, 1),
    }).Moving(new(0, 0, 6));

    private static readonly Stance Ball = new()
    {
        Back = new(88, 0, 0), Head = new(78, 0, 0), Mood = new(0.6f, -0.2f, 0.1f, -0.4f),
        Left = new(0.17f, -0.24f, 0.34f, 14, 0, 40), Right = new(0.17f, -0.24f, 0.34f, 14, 0, 40),
        LeftLeg = new(0.04f, 0.60f, 0.27f, 40, 4, 6, 1), RightLeg = new(0.04f, 0.66f, 0.24f, 40, 4, 6, 1),
    };

    /// <summary>Rolls over the back after a hard landing, and runs on.</summary>
    public static readonly AnimationClip Roll = Of("roll", 0.78f, false, time =>
    {
        var (down, up) = (Maths.SmoothStep(0, 1, time / 0.18f), Maths.SmoothStep(0, 1, (time - 0.46f) / 0.30f));
        var reaching = Low with { Left = new(0.24f, 0.10f, 0.44f, 20, -30, 60), Right = new(0.20f, 0.02f, 0.46f, 20, -30, 60) };
        var pose = Stance.Mix(Stance.Mix(reaching, Ball, down),
            Low with { HipsTurn = new(20, 0, 0), LeftLeg = new(0.02f, 0, 0.26f), RightLeg = new(0.02f, 0.08f, -0.30f, 60, 4, 0, 1) }, up);
        return pose with { Hips = pose.Hips with { Y = 0 } };
    }, (time, pose) =>
    {
        pose.Turn(Bone.Hips, Maths.Euler(360 * Maths.SmoothStep(0, 1, (time + 0.02f) / 0.66f), 0, 0) * pose.Turns[Bone.Hips]);
        pose.Move(Bone.Hips, new(0, -Lowest(pose), 0));
    }).With("Fists", Open).Moving(new(0, 0, 4.4f));

    /// <summary>The height of the lowest part of the body, if the hips are as high as those of a standing person.</summary>
    private static float Lowest(Pose pose)
    {
        var (skeleton, lowest) = (Human.Skeleton, float.MaxValue);
        Span<Vector3> at = stackalloc Vector3[skeleton.Count];
        Span<Quaternion> turned = stackalloc Quaternion[skeleton.Count];
        for (var bone = 0; bone < skeleton.Count; bone++)
        {
            var parent = skeleton.ParentOf(bone);
            at[bone] = parent < 0 ? skeleton.Joints[bone] : at[parent] + Vector3.Transform(skeleton.Joints[bone], turned[parent]);
            turned[bone] = parent < 0 ? pose.Turns[bone] : turned[parent] * pose.Turns[bone];
            var thick = (HumanBone)bone switch
            {
                HumanBone.LeftToes or HumanBone.RightToes => 0.035f,
                HumanBone.LeftFoot or HumanBone.RightFoot => 0.095f,
                <= HumanBone.UpperChest => 0.13f,
                HumanBone.Neck or HumanBone.Head => 0.10f,
                _ => 0.06f,
            };
            lowest = MathF.Min(lowest, at[bone].Y - thick);
        }
        var crown = at[(int)HumanBone.Head] + Vector3.Transform(new(0, 0.22f, -0.04f), turned[(int)HumanBone.Head]);
        return MathF.Min(lowest, crown.Y - 0.04f);
    }

    /// <summary>Jumps out of a car's way, as a fighter does.</summary>
    public static readonly AnimationClip JumpAside = Keys("jump aside", false, (0, Stand),
        (0.14f, Low with { Hips = new(-0.06f, -0.30f, 0), HipsTurn = new(14, 0, -12), Back = new(14, 0, -10), Right = new(0.34f, -0.30f, 0.20f, 14, 0, 30) }),
        (0.34f, Stand with
        {
            Hips = new(0, -0.28f, 0), HipsTurn = new(16, 0, -52), Back = new(6, 0, -16), Head = new(0, 0, 26), Mood = new(0.3f, -0.4f, 0.6f, 1),
            Left = new(0.44f, 0.12f, 0.16f, 10, 0, 40), Right = new(0.42f, 0.20f, 0.24f, 10, 0, 40),
            LeftLeg = new(0.20f, 0.52f, 0.04f, 40, 6, 4, 1), RightLeg = new(0.04f, 0.16f, -0.06f, 40, 6, 4, 1),
        }),
        (0.62f, Low with { Hips = new(0.02f, -0.56f, -0.06f), HipsTurn = new(34, 0, -20), Back = new(28, 0, -10),
            Head = new(-26, 0, 12), Right = new(0.40f, -0.44f, 0.14f, 10, -50, 40) }),
        (0.95f, Low with { Hips = new(0, -0.30f, 0) }), (1.25f, Stand))
        .Along(Curve.Ease((0, 0), (0.12f, 0.1f), (0.62f, 2.2f), (0.8f, 2.3f), (1.25f, 2.3f)), Curve.Constant(0), Curve.Constant(0));

    /// <summary>Stumbles out of a car's way with raised arms.</summary>
    public static readonly AnimationClip JumpAsideCivilian = Keys("jump aside: civilian", false, (0, Stand),
        (0.16f, Stand with { Hips = new(-0.05f, -0.10f, -0.02f), HipsTurn = new(-6, 0, -10), Back = new(-8, 0, -8),
            Head = new(6, 20, 0), Mood = new(0.2f, -0.8f, 0.9f, 1),
            Left = new(0.30f, 0.16f, 0.26f, 20, 0, 70), Right = new(0.30f, 0.12f, 0.26f, 20, 0, 70), RightLeg = new(0.26f, 0.10f, 0, 20, 12) }),
        (0.42f, Stand with { Hips = new(-0.02f, -0.18f, -0.04f), HipsTurn = new(4, 0, 12), Back = new(16, 0, 10),
            Head = new(-4, 24, 0), Mood = new(0.4f, -0.8f, 0.7f, 1),
            Left = new(0.36f, 0.02f, 0.26f, 20, 0, 60), Right = new(0.34f, 0.06f, 0.24f, 20, 0, 60),
            LeftLeg = new(-0.10f, 0.08f, 0, 20, 4), RightLeg = new(0.16f, 0, 0, 0, 14) }),
        (0.80f, Stand with { Hips = new(0, -0.08f, 0), Back = new(10, 0, 0), Mood = new(0, -0.6f, 0.3f, 0.6f) }), (1.15f, Stand))
        .Along(Curve.Ease((0, 0), (0.1f, 0.1f), (0.6f, 1.5f), (1.15f, 1.5f)), Curve.Constant(0), Curve.Constant(0));

    /// <summary>Raised fists, ready to fight.</summary>
    public static readonly AnimationClip FightGuard = Of("guard", 0.9f, true, time => Guard with
    {
        Hips = Guard.Hips + new Vector3(0, 0.012f * Wave(time, 0.45f), 0.012f * Wave(time, 0.9f)),
        Back = Guard.Back + new Vector3(1.5f * Wave(time, 0.45f), 3 * Wave(time, 0.9f), 0),
        Left = Guard.Left with { Up = Guard.Left.Up + 0.012f * Wave(time + 0.1f, 0.45f) },
        Right = Guard.Right with { Up = Guard.Right.Up + 0.012f * Wave(time, 0.45f) },
    }).With("Fists", Closed);

    // ---- arms
    /// <summary>A gun in both hands, pointing at the ground ahead.</summary>
    public static readonly AnimationClip GunReady = Of("gun ready", 3, true, time => PistolAim with
    {
        HipsTurn = default, Back = new(4 + 0.8f * Wave(time, 3), 6, 0), Head = new(-2, -4, 0), Mood = new(0, 0, 0, -0.2f),
        Left = new(0.030f, -0.300f, 0.270f, 12, 34, 8, 0.2f), Right = new(0.070f, -0.285f, 0.300f, 12, 6, -6, 0.4f),
    }).With("Fists", Closed);

    /// <summary>Clenches his fists and stares, to shoot with his eyes.</summary>
    public static readonly AnimationClip Stare = Of("stare", 0.6f, true, time => Stand with
    {
        HipsTurn = new(4, 0, 0), Back = new(8 + 0.5f * Wave(time, 0.1f), 0, 0), Head = new(2, 0, 0), Mood = new(0, -0.6f, 0.2f, -1),
        Left = new(0.400f, -0.380f, -0.060f, 10, 0, 10), Right = new(0.400f, -0.380f, -0.060f, 10, 0, 10),
    }).With("Fists", Closed);

    /// <summary>Brings something small from the belt to the mouth.</summary>
    public static readonly AnimationClip UseItem = Keys("use item", false, (0, Stand),
        (0.25f, Stand with { Right = new(0.200f, -0.400f, 0.160f, 14, 0, 30), Head = new(14, -8, 0) }),
        (0.60f, Stand with { Right = new(0.060f, 0.110f, 0.210f, 34, 30, 40), Head = new(-14, 0, 0), Mood = new(0, 0, 0.5f, 0) }),
        (0.95f, Stand with { Right = new(0.060f, 0.120f, 0.200f, 36, 30, 40), Head = new(-18, 0, 0), Mood = new(0.4f, 0, 0.4f, 0) }),
        (1.3f, Stand)).With("Fists", Closed);

    private static AnimationClip Held(string name, Stance pose) =>
        Of(name, 1, true, time => pose with { Back = pose.Back + new Vector3(1.5f * Wave(time, 1), 0, 0) });
}
