/*
 * Builds the animator of a rider on a board, with one layer for the body and one for an armed
 * right arm. Nearly all riding poses derive from `Ride`, so a change there spreads to cruising,
 * leaning, pushing, jumping and landing. Clips that follow each other share or nearly share the
 * pose where they meet, which keeps the fades smooth. Static fields are set in written order, so
 * basic stances come first, then clips, then the controller.
 */
using static Ostrel.Zelkor.Content.Clips;
using static Ostrel.Zelkor.Content.Stances;

namespace Ostrel.Zelkor.Content;

/// <summary>The movements on a board. The body stands sideways, with the left foot in front.</summary>
public static class Skating
{
    /// <summary>
    /// Height of the feet on the board. Hips are written relative to it, so another value lifts the
    /// whole body: in `Ride` they are at 0.11 - 0.11 = 0. A foot at height 0 stands on the ground
    /// beside the board.
    /// </summary>
    private const float Deck = 0.11f;

    /// <summary>
    /// Runs from -1 for a lean to the left, over 0 for straight on, to 1 for the right. Values in
    /// between mix the clips.
    /// </summary>
    private static readonly FloatParameter Lean = new("Side");
    /// <summary>
    /// `OnGround` is given true to begin with, because a false value sends `Ride` straight to "In
    /// the air".
    /// </summary>
    private static readonly BoolParameter OnGround = new("OnGround", true), HasWeapon = new("HasWeapon");
    private static readonly TriggerParameter Push = new("IsPushing"), Jump = new("Jump"), StepOff = new("UnEquip");

    /// <summary>
    /// The hips turn the body sideways, and back and head turn it back: -62 + 22 + 42 = 2, so the
    /// face looks almost straight ahead. Keep this sum small when changing one of the three.
    /// </summary>
    private static readonly Stance Ride = new()
    {
        Hips = new(0.02f, Deck - 0.11f, -0.02f), HipsTurn = new(10, -62, 0), Back = new(12, 22, 0), Head = new(-8, 42, 0), Mood = new(0, 0.6f, 0, 0.2f),
        Left = new(0.40f, -0.34f, 0.12f, 16, 0, 40), Right = new(0.42f, -0.30f, 0.02f, 16, 0, 40),
        LeftLeg = new(-0.100f, Deck, 0.235f, 0, -42, 0), RightLeg = new(-0.100f, Deck, -0.215f, 0, 74, 0),
    };

    /// <summary>
    /// Lowers the hips by 0.40 but keeps the legs of `Ride`, so the feet stay on the board and the
    /// knees have to bend.
    /// </summary>
    private static readonly Stance Tucked = Ride with
    {
        Hips = new(0.03f, Deck - 0.40f, -0.03f), HipsTurn = new(26, -62, 0), Back = new(26, 22, 0), Head = new(-28, 42, 0),
        Left = new(0.38f, -0.40f, 0.10f, 16, 0, 40), Right = new(0.42f, -0.38f, -0.04f, 16, 0, 40),
    };

    /// <summary>The rear foot beside the board, before it pushes.</summary>
    private static readonly Stance Reach = Ride with
    {
        Hips = new(0.05f, Deck - 0.19f, 0.08f), HipsTurn = new(20, -22, 0), Back = new(16, 4, 0), Head = new(-20, 14, 0),
        Left = new(0.36f, -0.32f, -0.16f, 16, 0, 30), Right = new(0.30f, -0.30f, 0.26f, 16, 0, 30),
        LeftLeg = new(-0.090f, Deck, 0.16f, 0, -8, 0), RightLeg = new(0.060f, 0, 0.20f, -14, 8, 0),
    };

    private static readonly AnimationClip Cruise = Balancing("ride: straight", Ride);

    /// <summary>
    /// Shifts the hips to 0.17, and `Toes` shifts them to the other side, -0.13, while the feet
    /// keep the place they have in `Ride`. These two and `Cruise` all come from `Balancing` and
    /// last equally long, so their movements stay in step when mixed.
    /// </summary>
    private static readonly AnimationClip Heels = Balancing("ride: left", Ride with
    {
        Hips = new(0.17f, Deck - 0.20f, -0.02f), HipsTurn = new(-18, -58, 0), Back = new(20, 30, 0), Head = new(6, 46, 0),
        Left = new(0.46f, -0.16f, 0.20f, 16, 0, 40), Right = new(0.48f, -0.14f, 0.10f, 16, 0, 40),
    });

    private static readonly AnimationClip Toes = Balancing("ride: right", Ride with
    {
        Hips = new(-0.13f, Deck - 0.20f, -0.02f), HipsTurn = new(38, -66, 0), Back = new(18, 14, 0), Head = new(-34, 40, 0),
        Left = new(0.46f, -0.26f, -0.06f, 16, 0, 40), Right = new(0.46f, -0.24f, -0.12f, 16, 0, 40),
    });

    /// <summary>
    /// The left foot stays on the board throughout. The right one touches the ground at 0.16 and
    /// sweeps back from 0.20 to -0.42 by 0.42 seconds, then lifts and passes 0.06 above the deck,
    /// so that it comes down on the board from above.
    /// </summary>
    private static readonly AnimationClip Pushing = Keys("ride: push", false, (0, Ride), (0.16f, Reach),
        (0.42f, Reach with { Hips = new(0.04f, Deck - 0.15f, 0.12f), HipsTurn = new(24, -6, 0), Back = new(14, -12, 0),
            Left = new(0.30f, -0.30f, 0.24f, 16, 0, 30), Right = new(0.34f, -0.34f, -0.20f, 16, 0, 30), RightLeg = new(0.050f, 0, -0.42f, 48, 8, 0) }),
        (0.58f, Reach with { Hips = new(0.03f, Deck - 0.11f, 0.08f), HipsTurn = new(20, -24, 0), RightLeg = new(0.020f, 0.24f, -0.46f, 60, 10, 0, 1) }),
        (0.82f, Ride with { RightLeg = Ride.RightLeg with { Up = Deck + 0.06f } }), (0.95f, Ride));

    /// <summary>He puts the board down and jumps on.</summary>
    private static readonly AnimationClip Mount = Keys("ride: get on", false,
        (0, Stand with { HipsTurn = new(14, 0, 0), Back = new(14, -14, 0), Right = new(0.26f, -0.34f, 0.26f, 16, 0, 30) }),
        (0.20f, Low with { Hips = new(0.04f, -0.20f, 0), HipsTurn = new(26, -10, 0), Right = new(0.20f, -0.46f, 0.24f, 16, 0, 30),
            LeftLeg = new(0.02f, 0, 0.04f), RightLeg = new(0.05f, 0, -0.10f, 20) }),
        (0.36f, Ride with { Hips = new(0.02f, Deck + 0.06f, 0), HipsTurn = new(8, -36, 0),
            Left = new(0.46f, -0.10f, 0.10f, 16, 0, 40), Right = new(0.46f, -0.06f, 0.06f, 16, 0, 40),
            LeftLeg = Ride.LeftLeg with { Up = Deck + 0.16f, Free = 1, Heel = 20 }, RightLeg = Ride.RightLeg with { Up = Deck + 0.20f, Free = 1, Heel = 20 } }),
        (0.48f, Tucked with { Hips = new(0.03f, Deck - 0.28f, -0.03f) }), (0.66f, Ride));

    /// <summary>
    /// The rear foot reaches the ground first, at 0.14, while the front one is still on the board;
    /// by 0.34 both are down. It ends in `Stand`, ready for the fade to walking idle.
    /// </summary>
    private static readonly AnimationClip GetOff = Keys("ride: get off", false, (0, Ride),
        (0.14f, Reach with { RightLeg = new(0.060f, 0, 0.06f, 0, 8, 0) }),
        (0.34f, Low with { Hips = new(0.02f, -0.22f, 0), HipsTurn = new(24, -8, 0), Right = new(0.18f, -0.46f, 0.22f, 16, 0, 30),
            LeftLeg = new(0.02f, 0, 0.10f), RightLeg = new(0.05f, 0, -0.06f, 10) }),
        (0.58f, Stand with { Right = new(0.30f, 0.06f, -0.10f, 30, 0, 30) }), (0.78f, Stand));

    /// <summary>
    /// The hips shoot up from -0.29 to 0.13 in 0.12 seconds and sink again into a tuck. The feet
    /// keep their height above the body's origin, so this clip does not raise the board itself.
    /// </summary>
    private static readonly AnimationClip Ollie = Keys("ride: jump", false, (0, Tucked),
        (0.12f, Ride with { Hips = new(0.02f, Deck + 0.02f, -0.04f), HipsTurn = new(0, -62, 0), Back = new(0, 22, 0), Head = new(-16, 42, 0),
            Left = new(0.46f, 0.10f, 0.14f, 20, 0, 50), Right = new(0.44f, 0.04f, 0.04f, 20, 0, 50) }),
        (0.34f, Tucked with { Left = new(0.52f, -0.04f, 0.10f, 16, 0, 50), Right = new(0.54f, -0.02f, 0.02f, 16, 0, 50) }));

    /// <summary>
    /// Loops, because a flight can last any time, and stays close to the last pose of the jump.
    /// </summary>
    private static readonly AnimationClip Airborne = Balancing("ride: in the air",
        Tucked with { Hips = new(0.03f, Deck - 0.30f, -0.03f), Left = new(0.52f, -0.02f, 0.10f, 16, 0, 50), Right = new(0.54f, 0, 0.02f, 16, 0, 50) });

    /// <summary>
    /// The hips sink from -0.13 to -0.35 within a tenth of a second to take up the landing, then
    /// rise to `Ride`.
    /// </summary>
    private static readonly AnimationClip Down = Keys("ride: land", false, (0, Tucked with { Hips = new(0.03f, Deck - 0.24f, -0.03f) }),
        (0.10f, Tucked with { Hips = new(0.03f, Deck - 0.46f, -0.04f) }), (0.40f, Ride));

    /// <summary>
    /// Describes a whole body, but plays on the layer for the right arm, so only that arm matters.
    /// The legs and hips of the ride go on beneath it.
    /// </summary>
    private static readonly AnimationClip Armed =
        Of("ride: armed", 2, true, time => Ride with { Right = new(0.200f, -0.240f, 0.270f + 0.008f * Wave(time, 2), 16, 0, 0, 0.5f) }).With("Fists", Closed);

    /// <summary>
    /// The usual path is getting on, riding, and from there pushing or flying and landing, always
    /// back to riding. Jumping and stepping off can begin in any state.
    /// </summary>
    public static readonly AnimatorController Controller = new("Skateboard", c =>
    {
        var body = c.Layer("Base Layer");
        body.State("Get on", Mount, "Start").To("Ride", fade: 0.15f);
        body.State("Ride", Blend.By(Lean, (-1, Heels), (0, Cruise), (1, Toes))).To("Push", Push, fade: 0.12f).To("In the air", !OnGround, fade: 0.25f);
        // Losing the ground interrupts the push; otherwise it plays out and returns to the ride.
        body.State("Push", Pushing, "IsPushing").To("In the air", !OnGround).To("Ride", fade: 0.2f);
        // Needs no check of `OnGround`: the jump passes on to the flight anyway, and the flight
        // waits for the ground.
        body.State("Jump", Ollie).To("In the air", fade: 0.15f);
        body.State("In the air", Airborne).To("Land", OnGround, fade: 0.06f);
        // A push asked for during the landing waits until the deepest bend, at 0.10 seconds, is
        // over. Without a push the ride follows.
        body.State("Land", Down).To("Push", Push, fade: 0.2f, after: 0.6f).To("Ride", fade: 0.2f);
        body.State("Get off", GetOff).To("On foot", fade: 0.1f);
        body.State("On foot", Idle, "Stop");
        body.Any.To("Jump", Jump, fade: 0.09f);
        body.Any.To("Get off", StepOff, fade: 0.12f);
        var arm = c.Layer("Arm Layer", Human.RightArm);
        // Has no clip, so an unarmed rider's arm is left to the base layer.
        arm.State("Free").To("Armed", HasWeapon, fade: 0.3f);
        arm.State("Armed", Armed).To("Free", !HasWeapon, fade: 0.3f);
        OnFoot.AddWeapon(c);
    });

    /// <summary>A pose with small movements of arms and knees, for balance.</summary>
    private static AnimationClip Balancing(string name, Stance pose) => Of(name, 1.9f, true, time =>
    {
        // `quick` fits twice into `slow`, and `slow` once into the clip, so the loop closes. The
        // arms rise and sink in turn, and the legs are not changed: the feet stay on the board
        // while the hips move above them.
        float slow = Wave(time, 1.9f), quick = Wave(time, 0.95f);
        return pose with
        {
            Hips = pose.Hips + new Vector3(0.008f * slow, 0.010f * quick, 0), Back = pose.Back + new Vector3(2 * quick, 3 * slow, 0),
            Left = pose.Left with { Up = pose.Left.Up + 0.030f * slow }, Right = pose.Right with { Up = pose.Right.Up - 0.030f * slow },
        };
    });
}
