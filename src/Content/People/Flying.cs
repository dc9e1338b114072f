using static Ostrel.Zelkor.Content.Clips;
using static Ostrel.Zelkor.Content.Stances;

namespace Ostrel.Zelkor.Content;

/// <summary>
/// Flying by the player's own power. He hovers upright, leans in the direction of the flight, and is stretched out with one fist ahead at full speed.
/// </summary>
public static class Flying
{
    private static readonly FloatParameter Side = new("Side"), Ahead = new("Forward"), Bank = new("Bank");
    private static readonly BoolParameter HasWeapon = new("HasWeapon"), Aim = new("Aim");
    private static readonly TriggerParameter Brake = new("Brake"), Reset = new("Reset");

    private static readonly Stance Hover = new()
    {
        HipsTurn = new(4, 0, 0), Back = new(2, 0, 0), Head = new(-4, 0, 0), Mood = new(0, 0.6f, 0, 0.2f),
        Left = new(0.400f, -0.340f, 0.080f, 20, 0, 50), Right = new(0.400f, -0.340f, 0.080f, 20, 0, 50),
        LeftLeg = new(0.01f, 0.05f, 0.02f, 46, 6, 2, 1), RightLeg = new(0.01f, 0.24f, -0.02f, 52, 6, 2, 1),
    };

    private static readonly Stance Onward = Hover with
    {
        HipsTurn = new(48, 0, 0), Back = new(-10, 0, 0), Head = new(-30, 0, 0), Left = new(0.310f, -0.430f, -0.120f, 12, 0, 30),
        Right = new(0.310f, -0.430f, -0.120f, 12, 0, 30),
        LeftLeg = new(0.01f, 0.28f, -0.58f, 56, 4, 0, 1), RightLeg = new(0.01f, 0.40f, -0.62f, 60, 4, 0, 1),
    };

    private static readonly Stance Arrow = Hover with
    {
        HipsTurn = new(84, 0, 0), Back = new(-10, 8, 0), Head = new(-46, -6, 0), Mood = new(0.2f, 0.3f, 0, -0.5f),
        Left = new(0.250f, -0.460f, -0.080f, 10, 0, 30), Right = new(0.090f, 0.500f, 0.060f, 20, 0, 70),
        LeftLeg = new(0, 0.82f, -0.86f, 62, 2, 0, 1), RightLeg = new(0, 0.84f, -0.82f, 66, 2, 0, 1),
    };

    /// <summary>The pose between flying and full speed. The fist passes the shoulder on its way forward.</summary>
    private static readonly Stance Reach = Stance.Mix(Onward, Arrow, 0.5f) with { Right = new(0.340f, -0.020f, 0.380f, 20, 0, 50) };

    private static readonly AnimationClip Hovering = Floating("fly: hover", Hover);

    private static readonly AnimationClip Backwards = Floating("fly: back", Hover with
    {
        HipsTurn = new(-24, 0, 0), Back = new(14, 0, 0), Head = new(8, 0, 0), Left = new(0.420f, -0.200f, 0.240f, 20, 0, 50),
        Right = new(0.420f, -0.200f, 0.240f, 20, 0, 50),
        LeftLeg = new(0.03f, 0.16f, 0.36f, 20, 6, 2, 1), RightLeg = new(0.03f, 0.28f, 0.32f, 26, 6, 2, 1),
    });

    private static readonly AnimationClip Left = Floating("fly: left", Hover with
    {
        HipsTurn = new(8, 0, 30), Back = new(2, 0, -6), Head = new(-4, 12, -14), Left = new(0.460f, -0.160f, 0.080f, 20, 0, 50),
        Right = new(0.380f, -0.380f, 0.040f, 20, 0, 50),
        LeftLeg = new(-0.34f, 0.14f, 0, 40, 6, 2, 1), RightLeg = new(0.36f, 0.26f, -0.04f, 46, 6, 2, 1),
    });

    private static readonly AnimationClip Right = Left.Mirrored("fly: right");

    /// <summary>A sudden stop: the legs swing forward, and the body comes back to hovering.</summary>
    private static readonly AnimationClip Braking = Keys("fly: brake", false, (0, Onward),
        (0.16f, Hover with
        {
            HipsTurn = new(-38, 0, 0), Back = new(26, 0, 0), Head = new(12, 0, 0), Mood = new(0.3f, -0.2f, 0.2f, 0.2f),
            Left = new(0.500f, 0.060f, 0.220f, 24, -20, 70), Right = new(0.500f, 0.020f, 0.240f, 24, -20, 70),
            LeftLeg = new(0.06f, 0.26f, 0.54f, 4, 8, 4, 1), RightLeg = new(0.05f, 0.40f, 0.46f, 10, 8, 4, 1),
        }),
        (0.30f, Hover with
        {
            HipsTurn = new(-26, 0, 0), Back = new(20, 0, 0), Head = new(8, 0, 0), Left = new(0.500f, -0.020f, 0.200f, 24, -20, 70),
            Right = new(0.500f, -0.060f, 0.200f, 24, -20, 70),
            LeftLeg = new(0.05f, 0.20f, 0.42f, 10, 8, 4, 1), RightLeg = new(0.05f, 0.36f, 0.34f, 18, 8, 4, 1),
        }),
        (0.62f, Hover with { HipsTurn = new(14, 0, 0), Head = new(-12, 0, 0), LeftLeg = new(0.01f, 0.08f, -0.16f, 52, 6, 2, 1),
            RightLeg = new(0.01f, 0.28f, -0.20f, 56, 6, 2, 1) }),
        (0.95f, Hover)).With("Fists", Closed);

    private static readonly AnimationClip Armed =
        Of("fly: armed", 2, true, time => Hover with { Right = new(0.240f, -0.240f, 0.260f + 0.01f * Wave(time, 2), 16, 0, 0, 0.5f) }).With("Fists", Closed);

    /// <summary>With a gun in his hands he keeps his back straight.</summary>
    private static readonly Stance Steady = Hover with { LeftLeg = new(0.05f, 0.12f, 0.16f, 30, 8, 4, 1), RightLeg = new(0.05f, 0.18f, -0.16f, 52, 10, 4, 1) };

    public static readonly AnimatorController Controller = new("Flying", c =>
    {
        var body = c.Layer("Base Layer");
        body.State("Fly", Blend.By(Side, Ahead, (0, 0, Hovering), (0, 1, Turning("fly: ahead", Onward, 24)), (0, 1.5f, Turning("fly: reach", Reach, 38)),
            (0, 2, Turning("fly: arrow", Arrow, 52, 0.5f)), (0, -1, Backwards), (-1, 0, Left), (1, 0, Right)))
            .To("Brake", Brake, fade: 0.12f).To("Aim", Aim, fade: 0.2f);
        body.State("Brake", Braking).To("Aim", Aim, fade: 0.2f).To("Fly", Ahead > 0.3f, fade: 0.25f, after: 0.3f)
            .To("Fly", Ahead < -0.3f, fade: 0.25f, after: 0.3f)
            .To("Fly", Side > 0.3f, fade: 0.25f, after: 0.3f).To("Fly", Side < -0.3f, fade: 0.25f, after: 0.3f).To("Fly", fade: 0.25f);
        body.State("Aim", Blend.By(Side, Ahead, (0, 0, Floating("fly: steady", Steady)),
            (0, 1, Floating("fly: steady ahead", Steady with { HipsTurn = new(18, 0, 0) })),
            (0, -1, Floating("fly: steady back", Steady with { HipsTurn = new(-12, 0, 0) })),
            (-1, 0, Floating("fly: steady left", Steady with { HipsTurn = new(4, 0, 14) })),
            (1, 0, Floating("fly: steady right", Steady with { HipsTurn = new(4, 0, -14) })))).To("Fly", !Aim, fade: 0.3f);
        body.Any.To("Fly", Reset, fade: 0.2f);
        var arm = c.Layer("Arm Layer", Human.RightArm);
        arm.State("Free").To("Armed", HasWeapon, fade: 0.3f);
        arm.State("Armed", Armed).To("Free", !HasWeapon, fade: 0.3f);
        OnFoot.AddWeapon(c);
    });

    /// <summary>A pose for flying straight on, with two more for turns, in which one shoulder is lower.</summary>
    private static Engine.Motion Turning(string name, Stance pose, float lean, float width = 1) =>
        Blend.By(Bank, (-1, Floating($"{name}, left", pose, width, lean)), (0, Floating(name, pose, width)),
            (1, Floating($"{name}, right", pose, width, -lean)));

    private static AnimationClip Floating(string name, Stance pose, float width = 1, float lean = 0) => Of(name, 3, true, time =>
    {
        float slow = Wave(time, 3) * width, late = Wave(time + 0.6f, 3) * width;
        return pose with
        {
            Hips = pose.Hips + new Vector3(0, 0.030f * slow, 0), HipsTurn = pose.HipsTurn + new Vector3(2 * late, 0, 3 * slow),
            Left = pose.Left with { Up = pose.Left.Up + 0.025f * late }, Right = pose.Right with { Up = pose.Right.Up + 0.025f * slow },
            LeftLeg = pose.LeftLeg with { Up = pose.LeftLeg.Up + 0.040f * late }, RightLeg = pose.RightLeg with { Up = pose.RightLeg.Up + 0.040f * slow },
        };
    }, (_, solved) => solved.Turn(Bone.Hips, Maths.Euler(0, 0, lean) * solved.Turns[Bone.Hips])).With("Fists", Closed);
}
