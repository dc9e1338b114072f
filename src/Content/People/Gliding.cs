/*
 * Builds the animator controller for a person below a canopy, from stances and clips made here in
 * code. Each pose is a variation of one base stance, Hanging, and Swaying turns a still pose into
 * a loop. The controller plays the opening of the canopy, then mixes the loops by two steering
 * numbers, while a layer for the right arm switches between the line and a gun. Static fields are
 * initialised from top to bottom, so a stance must stand above the clips that read it, and the
 * clips above Controller.
 */
using static Ostrel.Zelkor.Content.Clips;
using static Ostrel.Zelkor.Content.Stances;

namespace Ostrel.Zelkor.Content;

/// <summary>The poses below a canopy. Both hands hold the lines, and pull them to steer.</summary>
public static class Gliding
{
    /// <summary>
    /// The strings are the names in the controller, and they can differ from the field names: Ahead
    /// is the parameter "Forward". The blend in Glide places its clips between -1 and 1 on both.
    /// </summary>
    private static readonly FloatParameter Side = new("Side"), Ahead = new("Forward");
    private static readonly BoolParameter HasWeapon = new("HasWeapon");

    /// <summary>
    /// The first number of an arm counts outward from its own side, so equal values for Left and
    /// Right give a symmetric grip.
    /// </summary>
    private static readonly Stance Hanging = new()
    {
        HipsTurn = new(-10, 0, 0), Back = new(4, 0, 0), Head = new(4, 0, 0), Mood = new(0, 0.7f, 0.1f, 0.4f),
        Left = new(0.235f, 0.420f, 0.040f, 20, 0, 70), Right = new(0.235f, 0.420f, 0.040f, 20, 0, 70),
        LeftLeg = new(0.02f, 0.08f, 0.10f, 20, 6, 2, 1), RightLeg = new(0.03f, 0.14f, 0.02f, 30, 6, 2, 1),
    };

    /// <summary>The canopy opens and pulls the shoulders up, while the legs swing forward.</summary>
    private static readonly AnimationClip Caught = Keys("canopy opens", false,
        (0, Hanging with { HipsTurn = new(56, 0, 0), Back = new(-16, 0, 0), Head = new(-30, 0, 0), Mood = new(0.3f, -0.2f, 0.6f, 1),
            Left = new(0.46f, 0.10f, 0.10f, 30, 0, 60), Right = new(0.16f, -0.10f, 0.26f, 20, 0, 20),
            LeftLeg = new(0.16f, 0.60f, -0.56f, 44, 8, 4, 1), RightLeg = new(0.16f, 0.60f, -0.56f, 44, 8, 4, 1) }),
        (0.22f, Hanging with { Hips = new(0, -0.06f, 0), HipsTurn = new(-34, 0, 0), Back = new(24, 0, 0), Head = new(26, 0, 0),
            Mood = new(1, -0.4f, 0.6f, 0.4f), Left = new(0.30f, 0.470f, 0.10f, 20, 0, 70), Right = new(0.30f, 0.470f, 0.10f, 20, 0, 70),
            LeftLeg = new(0.10f, 0.44f, 0.52f, 10, 10, 6, 1), RightLeg = new(0.12f, 0.34f, 0.58f, 10, 10, 6, 1) }),
        (0.62f, Hanging with { HipsTurn = new(8, 0, 0), Head = new(-14, 0, 0), LeftLeg = new(0.03f, 0.14f, -0.26f, 50, 6, 2, 1),
            RightLeg = new(0.04f, 0.22f, -0.32f, 56, 6, 2, 1) }),
        (1.1f, Hanging)).With("Fists", Closed);

    private static readonly AnimationClip Cruise = Swaying("glide: cruise", Hanging);

    /// <summary>One hand pulls its line down to the shoulder, and the body leans into the turn.</summary>
    private static readonly AnimationClip ToTheLeft = Swaying("glide: left", Hanging with
    {
        HipsTurn = new(-12, 14, 10), Back = new(6, 10, 8), Head = new(2, 24, 4), Left = new(0.250f, 0.020f, 0.160f, 30, 0, 60),
        Right = new(0.215f, 0.470f, 0.060f, 20, 0, 70),
        LeftLeg = new(0.04f, 0.22f, 0.16f, 24, 8, 6, 1), RightLeg = new(0.14f, 0.12f, -0.10f, 34, 6, 2, 1),
    });

    /// <summary>A steep descent, with the legs behind.</summary>
    private static readonly AnimationClip Dive = Swaying("glide: dive", Hanging with
    {
        HipsTurn = new(26, 0, 0), Back = new(-8, 0, 0), Head = new(-16, 0, 0), Mood = new(0.2f, 0.3f, 0.2f, 0.2f),
        Left = new(0.215f, 0.470f, 0.100f, 20, 0, 70), Right = new(0.215f, 0.470f, 0.100f, 20, 0, 70),
        LeftLeg = new(0.01f, 0.22f, -0.44f, 56, 4, 0, 1), RightLeg = new(0.02f, 0.26f, -0.48f, 58, 4, 0, 1),
    }, 0.6f);

    /// <summary>Both hands pull their lines, as before a landing.</summary>
    private static readonly AnimationClip Flare = Swaying("glide: flare", Hanging with
    {
        HipsTurn = new(-22, 0, 0), Back = new(10, 0, 0), Head = new(8, 0, 0), Left = new(0.280f, -0.020f, 0.200f, 30, 0, 60),
        Right = new(0.280f, -0.020f, 0.200f, 30, 0, 60),
        LeftLeg = new(0.05f, 0.22f, 0.42f, 4, 8, 4, 1), RightLeg = new(0.06f, 0.30f, 0.36f, 8, 8, 4, 1),
    });

    /// <summary>The right hand has let go of its line and holds a gun.</summary>
    private static readonly AnimationClip Armed = Of("glide: armed", 2, true,
        time => Hanging with { Right = new(0.240f, -0.260f, 0.250f + 0.01f * Wave(time, 2), 16, 0, 0, 0.5f) }).With("Fists", Closed);

    public static readonly AnimatorController Controller = new("Parachute", c =>
    {
        var body = c.Layer("Base Layer");
        // Without a condition the state is left when its clip has run. Caught ends in Hanging, the
        // stance about which Cruise sways, so the fade has little to cover.
        body.State("Caught", Caught).To("Glide", fade: 0.35f);
        // Side = -0.5 with Ahead = 0 lies midway between Cruise and ToTheLeft. The right turn is
        // the mirrored left one, so a change to ToTheLeft alters both.
        body.State("Glide",
            Blend.By(Side, Ahead, (0, 0, Cruise), (-1, 0, ToTheLeft), (1, 0, ToTheLeft.Mirrored("glide: right")), (0, 1, Dive), (0, -1, Flare)));
        // Armed describes a whole body, but the mask lets only the right arm through, so the rest
        // goes on swaying and the left hand stays on its line. "On the lines" has no clip and
        // leaves the arm to the base layer.
        var arm = c.Layer("Arm Layer", Human.RightArm);
        arm.State("On the lines").To("Armed", HasWeapon, fade: 0.3f);
        arm.State("Armed", Armed).To("On the lines", !HasWeapon, fade: 0.3f);
        OnFoot.AddWeapon(c);
    });

    private static AnimationClip Swaying(string name, Stance pose, float width = 1) => Of(name, 2.6f, true, time =>
    {
        // Every period must fit into the 2.6 seconds a whole number of times, or the loop jumps
        // where it starts again: 0.65 fits four times, 5.2 / 2 once.
        float sway = Wave(time, 2.6f) * width, wind = Wave(time, 0.65f) * width;
        // The shifts of 0.4 and 0.5 seconds keep hips and right leg out of step with the left leg.
        // With the width 0.6 of Dive the left leg swings by 0.042 instead of 0.07; the turn of the
        // head ignores width.
        return pose with
        {
            HipsTurn = pose.HipsTurn + new Vector3(3 * Wave(time + 0.4f, 2.6f) * width, 3 * sway, 2 * sway),
            Head = pose.Head + new Vector3(0, 6 * Wave(time, 5.2f / 2), 0),
            LeftLeg = pose.LeftLeg with { Ahead = pose.LeftLeg.Ahead + 0.07f * sway, Up = pose.LeftLeg.Up + 0.010f * wind },
            RightLeg = pose.RightLeg with { Ahead = pose.RightLeg.Ahead - 0.06f * Wave(time + 0.5f, 2.6f) * width, Up = pose.RightLeg.Up - 0.010f * wind },
        };
    }).With("Fists", Closed);
}
