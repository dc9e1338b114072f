using static Ostrel.Zelkor.Content.Clips;
using static Ostrel.Zelkor.Content.Stances;

namespace Ostrel.Zelkor.Content;

/// <summary>Free in the air: he hangs upright, lies into the way he goes, and at full speed is an arrow with a fist ahead.</summary>
public static class Flying
{
    private static readonly FloatParameter Side = new("Side"), Ahead = new("Forward");
    private static readonly BoolParameter HasWeapon = new("HasWeapon"), Aim = new("Aim");

    private static readonly Stance Hover = new()
    {
        HipsTurn = new(4, 0, 0), Back = new(2, 0, 0), Head = new(-4, 0, 0), Mood = new(0, 0.6f, 0, 0.2f),
        Left = new(0.400f, -0.340f, 0.080f, 20, 0, 50), Right = new(0.400f, -0.340f, 0.080f, 20, 0, 50),
        LeftLeg = new(0.01f, 0.05f, 0.02f, 46, 6, 2, 1), RightLeg = new(0.01f, 0.24f, -0.02f, 52, 6, 2, 1),
    };

    private static readonly AnimationClip Onward = Floating("fly: ahead", Hover with
    {
        HipsTurn = new(48, 0, 0), Back = new(-10, 0, 0), Head = new(-30, 0, 0), Left = new(0.310f, -0.430f, -0.120f, 12, 0, 30), Right = new(0.310f, -0.430f, -0.120f, 12, 0, 30),
        LeftLeg = new(0.01f, 0.28f, -0.58f, 56, 4, 0, 1), RightLeg = new(0.01f, 0.40f, -0.62f, 60, 4, 0, 1),
    });

    private static readonly AnimationClip Arrow = Floating("fly: arrow", Hover with
    {
        HipsTurn = new(84, 0, 0), Back = new(-10, 8, 0), Head = new(-46, -6, 0), Mood = new(0.2f, 0.3f, 0, -0.5f), Left = new(0.250f, -0.460f, -0.080f, 10, 0, 30), Right = new(0.090f, 0.500f, 0.060f, 20, 0, 70),
        LeftLeg = new(0, 0.82f, -0.86f, 62, 2, 0, 1), RightLeg = new(0, 0.84f, -0.82f, 66, 2, 0, 1),
    }, 0.5f);

    private static readonly AnimationClip Backwards = Floating("fly: back", Hover with
    {
        HipsTurn = new(-24, 0, 0), Back = new(14, 0, 0), Head = new(8, 0, 0), Left = new(0.420f, -0.200f, 0.240f, 20, 0, 50), Right = new(0.420f, -0.200f, 0.240f, 20, 0, 50),
        LeftLeg = new(0.03f, 0.16f, 0.36f, 20, 6, 2, 1), RightLeg = new(0.03f, 0.28f, 0.32f, 26, 6, 2, 1),
    });

    private static readonly AnimationClip Left = Floating("fly: left", Hover with
    {
        HipsTurn = new(8, 0, 30), Back = new(2, 0, -6), Head = new(-4, 12, -14), Left = new(0.460f, -0.160f, 0.080f, 20, 0, 50), Right = new(0.380f, -0.380f, 0.040f, 20, 0, 50),
        LeftLeg = new(-0.34f, 0.14f, 0, 40, 6, 2, 1), RightLeg = new(0.36f, 0.26f, -0.04f, 46, 6, 2, 1),
    });

    private static readonly AnimationClip Armed = Of("fly: armed", 2, true, time => Hover with { Right = new(0.240f, -0.240f, 0.260f + 0.01f * Wave(time, 2), 16, 0, 0, 0.5f) }).With("Fists", Closed);

    /// <summary>One arm, straight at whatever it is.</summary>
    private static readonly AnimationClip Pointing = Of("fly: aim", 1, true, static _ => Hover with { Head = default, Right = new(0.080f, -0.010f, 0.480f, 18, 0, 0, 1) }).With("Fists", Closed);

    public static readonly AnimatorController Controller = new("Flying", c =>
    {
        var body = c.Layer("Base Layer");
        body.State("Fly", Blend.By(Side, Ahead, (0, 0, Floating("fly: hover", Hover)), (0, 1, Onward), (0, 2, Arrow), (0, -1, Backwards), (-1, 0, Left), (1, 0, Left.Mirrored("fly: right"))));
        var arm = c.Layer("Arm Layer", Human.RightArm);
        arm.State("Free").To("Armed", HasWeapon, fade: 0.3f);
        arm.State("Armed", Armed).To("Aim", Aim, fade: 0.12f).To("Free", !HasWeapon, fade: 0.3f);
        arm.State("Aim", Pointing).To("Armed", !Aim, fade: 0.25f);
        OnFoot.AddWeapon(c);
    });

    private static AnimationClip Floating(string name, Stance pose, float width = 1) => Of(name, 3, true, time =>
    {
        float slow = Wave(time, 3) * width, late = Wave(time + 0.6f, 3) * width;
        return pose with
        {
            Hips = pose.Hips + new Vector3(0, 0.030f * slow, 0), HipsTurn = pose.HipsTurn + new Vector3(2 * late, 0, 3 * slow),
            Left = pose.Left with { Up = pose.Left.Up + 0.025f * late }, Right = pose.Right with { Up = pose.Right.Up + 0.025f * slow },
            LeftLeg = pose.LeftLeg with { Up = pose.LeftLeg.Up + 0.040f * late }, RightLeg = pose.RightLeg with { Up = pose.RightLeg.Up + 0.040f * slow },
        };
    }).With("Fists", Closed);
}
