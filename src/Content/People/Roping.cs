/*
 * Builds the animator for travelling on a rope, from three main stances: ready, arm thrown
 * forward, and hanging. A shot leads from the throw through a short change of pose into the flying
 * loop, which can switch to a trick and back. Parameter names, and some state names, come from
 * `PlayerAnimationsContainer`, so they have to match what is used there. Stances stand above the
 * clips made from them because static fields are set in written order.
 */
using static Ostrel.Zelkor.Content.Clips;
using static Ostrel.Zelkor.Content.Stances;

namespace Ostrel.Zelkor.Content;

/// <summary>The movements on the rope: one arm shoots it, then the body hangs on it, sometimes with a trick.</summary>
public static class Roping
{
    /// <summary>
    /// The names behind `shoot` and `fly` are also the names of states in the controller, so
    /// changing one of them changes a trigger and a state at once.
    /// </summary>
    private static readonly TriggerParameter start = new(PlayerAnimationsContainer.StartRopeFlyAnimation),
        shoot = new(PlayerAnimationsContainer.ShootRopeAnimationStateNameAndTag),
        fly = new(PlayerAnimationsContainer.StartFlyAnimation), end = new(PlayerAnimationsContainer.EndRopeFlyAnimation),
        jump = new(PlayerAnimationsContainer.JumpRopeFlyAnimation);
    /// <summary>
    /// Not a trigger but a lasting value: the trick goes on while it is true, and the plain flight
    /// returns when it turns false.
    /// </summary>
    private static readonly BoolParameter showsOff = new(PlayerAnimationsContainer.AdditionalRopeFlyStatusAnimation);
    private static readonly FloatParameter which = new(PlayerAnimationsContainer.AdditionalRopeFlyAnimation);

    private static readonly Stance Ready = new()
    {
        Hips = new(0, -0.06f, -0.04f), HipsTurn = new(2, -14, 0), Back = new(2, -10, 0), Head = new(-6, 14, 0), Mood = new(0, 0.5f, 0, -0.3f),
        Left = new(0.300f, -0.380f, -0.080f, 30, 0, 30), Right = new(0.160f, -0.080f, 0.200f, 30, 0, 40),
        LeftLeg = new(0.06f, 0, 0.12f, 0, 12), RightLeg = new(0.05f, 0, -0.18f, 30, 10),
    };

    /// <summary>
    /// Takes hips position and legs from `Ready`, so the feet stay put while the trunk swings
    /// round: the hips turn from -14 to 14 and the back from -10 to 16, and the right hand shoots
    /// forward from 0.20 to 0.47.
    /// </summary>
    private static readonly Stance Thrown = Ready with
    {
        HipsTurn = new(8, 14, 0), Back = new(8, 16, 0), Head = new(-16, -10, 0), Left = new(0.340f, -0.300f, -0.220f, 40, 0, 40),
        Right = new(0.100f, 0.200f, 0.470f, 20, 0, 60),
    };

    /// <summary>Climbs along the rope with both hands. The game turns the body in the direction of the rope.</summary>
    private static readonly Stance Pulled = new()
    {
        HipsTurn = new(-4, 0, 0), Back = new(-6, 4, 0), Head = new(-18, 0, 0), Mood = new(0, 0.8f, 0.2f, 0.4f),
        Left = new(0.300f, -0.300f, -0.120f, 24, 0, 40), Right = new(0.060f, 0.560f, 0.090f, 12, 0, 70),
        LeftLeg = new(0.01f, 0.06f, -0.10f, 60, 4, 0, 1), RightLeg = new(0.01f, 0.26f, -0.02f, 54, 6, 4, 1),
    };

    /// <summary>
    /// The tricks change hips, left arm and legs, and `rider` also the back. None of them touches
    /// the right arm, so that hand stays on the rope in each one; keep this in a new trick.
    /// </summary>
    private static readonly AnimationClip flying = Windy("rope: fly", Pulled),
        tucked = Windy("rope: tucked", Pulled with { HipsTurn = new(24, 0, 0), Left = new(0.200f, -0.240f, 0.260f, 30, 0, 40),
            LeftLeg = new(0.03f, 0.46f, 0.26f, 40, 8, 6, 1), RightLeg = new(0.03f, 0.52f, 0.22f, 44, 8, 6, 1) }),
        spread = Windy("rope: spread", Pulled with { HipsTurn = new(-16, 10, 0), Left = new(0.560f, 0.040f, -0.060f, 24, -10, 70),
            LeftLeg = new(0.24f, 0.12f, -0.26f, 50, 10, 4, 1), RightLeg = new(0.16f, 0.10f, 0.24f, 20, 10, 4, 1) }),
        rider = Windy("rope: rider", Pulled with { HipsTurn = new(10, -24, 14), Back = new(-4, 20, -10), Left = new(0.420f, 0.260f, 0.160f, 30, -10, 60),
            LeftLeg = new(0.02f, 0.50f, 0.12f, 30, 8, 6, 1), RightLeg = new(0.02f, 0.04f, -0.12f, 62, 4, 0, 1) });

    public static readonly AnimatorController Controller = new("Rope", c =>
    {
        var body = c.Layer("Base Layer");
        body.State("Ready", Held("rope: ready", Ready)).To(PlayerAnimationsContainer.ShootRopeAnimationStateNameAndTag, shoot, fade: 0.08f);
        // The arm is out after 0.12 seconds and then stays there, as the way on waits for the
        // `fly` trigger. The next clip begins with `Thrown` again, so the change shows no jump.
        body.State(PlayerAnimationsContainer.ShootRopeAnimationStateNameAndTag, Keys("rope: shoot", false, (0, Ready), (0.12f, Thrown), (0.6f, Thrown)))
            .To(PlayerAnimationsContainer.StartFlyAnimation, fly, fade: 0.15f);
        body.State(PlayerAnimationsContainer.StartFlyAnimation, Keys("rope: off", false, (0, Thrown), (0.25f, Pulled))).To("Fly", fade: 0.1f);
        body.State("Fly", flying).To("Show off", showsOff, fade: 0.25f);
        // `which` picks the trick: 0 is tucked, 1 is spread, 2 is rider. Values in between mix two
        // neighbours, so set whole numbers for a clear pose.
        body.State("Show off", Blend.By(which, (0, tucked), (1, spread), (2, rider)), PlayerAnimationsContainer.AdditionalRopeFlyAnimation)
            .To("Fly", !showsOff, fade: 0.3f);
        // Has no way out of its own. It is left through the transitions from any state below, when
        // a new rope is started or shot.
        body.State("Leap", FootClips.JumpUp);
        body.Any.To("Ready", start, fade: 0.12f);
        body.Any.To(PlayerAnimationsContainer.ShootRopeAnimationStateNameAndTag, shoot, fade: 0.08f);
        body.Any.To("Leap", jump, fade: 0.15f);
        body.Any.To("Leap", end, fade: 0.15f);
    });

    private static AnimationClip Held(string name, Stance pose) => Of(name, 1, true, _ => pose).With("Fists", Closed);

    /// <summary>
    /// Adds sway to a pose instead of replacing it. With `sway` at 1 and `fast` at 0 the left foot
    /// is 0.03 higher and the right one 0.03 lower, while `fast` shakes both the same way. The
    /// period 0.3 fits four times into 1.2, so the loop closes.
    /// </summary>
    private static AnimationClip Windy(string name, Stance pose) => Of(name, 1.2f, true, time =>
    {
        float sway = Wave(time, 1.2f), fast = Wave(time, 0.3f);
        return pose with
        {
            HipsTurn = pose.HipsTurn + new Vector3(2 * sway, 0, 3 * sway), LeftLeg = pose.LeftLeg with { Up = pose.LeftLeg.Up + 0.03f * sway + 0.008f * fast },
            RightLeg = pose.RightLeg with { Up = pose.RightLeg.Up - 0.03f * sway + 0.008f * fast },
        };
    }).With("Fists", Closed);
}
