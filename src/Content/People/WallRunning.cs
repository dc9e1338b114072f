/*
 * Builds the animator controller for a player on a wall, out of clips that code poses. The clips
 * come first, as functions of time or as keyed stances, and Controller then arranges them in three
 * states. While he climbs, two direction values and his stamina mix the clips. Once he is no
 * longer on the ground, the sign of one number picks the way he leaves the wall, and a trigger
 * brings him back to climbing from any state.
 */
using static Ostrel.Zelkor.Content.Clips;
using static Ostrel.Zelkor.Content.Stances;

namespace Ostrel.Zelkor.Content;

/// <summary>The movements on walls: climbing, running straight up, and the jumps at the end.</summary>
public static class WallRunning
{
    /// <summary>
    /// The sign of leap carries the choice at the end of a climb: above 0 he jumps off, below 0 he
    /// goes over the edge, and at exactly 0 he goes on climbing.
    /// </summary>
    private static readonly FloatParameter ahead = new("Forward"), side = new("Side"), stamina = new("Stamina"),
        leap = new(PlayerAnimationsContainer.JumpLegWallClimbAnimationStateName);
    private static readonly BoolParameter onGround = new("OnGround", true);
    private static readonly TriggerParameter start = new(PlayerAnimationsContainer.StartWallClimbAnimation);

    /// <summary>
    /// The waves have the same 2.4 second period as the clip, so its end meets its beginning.
    /// Change both together, or the loop jumps.
    /// </summary>
    private static readonly AnimationClip cling = Still("climb: cling", Of("climb: hold", 2.4f, true, time => new Stance
    {
        Hips = new(0.01f * Wave(time, 2.4f), -0.02f, -0.10f), HipsTurn = new(8, 0, 0), Back = new(1 + Wave(time, 2.4f), 0, 0),
        Head = new(-20, 12 * Wave(time, 2.4f), 0),
        Left = new(0.230f, 0.250f, 0.220f, 26, 0, 60), Right = new(0.230f, 0.360f, 0.210f, 26, 0, 60),
        LeftLeg = new(0.10f, 0.22f, 0.09f, 24, 26, 30), RightLeg = new(0.09f, 0.06f, 0.09f, 24, 26, 30),
    }));

    /// <summary>Runs straight up the wall.</summary>
    private static readonly AnimationClip run = Of("climb: run", 0.5f, true, time =>
    {
        // The two values always add up to 1, so one side reaches up exactly as far as the other
        // comes down.
        float step = 0.5f + 0.5f * Wave(time, 0.5f), other = 1 - step;
        // At 0 the hand is low and close (-0.30 high, 0.08 forward), at 1 it is high and further
        // out (0.16 and 0.28).
        Arm Pump(float at) => new(0.24f, -0.30f + 0.46f * at, 0.08f + 0.20f * at, 30, 0, 30);
        Leg Push(float at) => new(0.05f, 0.06f + 0.44f * at, 0.16f, 30, 10, 8, 1);
        // Left arm and right leg share step, right arm and left leg share other, which gives the
        // crossed gait of a runner. The hips bob at 0.25 seconds, once for each of the two steps
        // in a cycle.
        return new Stance
        {
            Hips = new(0, 0.03f * Wave(time, 0.25f), -0.16f), HipsTurn = new(14, 8 * Wave(time, 0.5f), 0),
            Back = new(8, -12 * Wave(time, 0.5f), 0), Head = new(-30, 0, 0), Mood = new(0, 0.2f, 0.2f, -0.3f),
            Left = Pump(step), Right = Pump(other), LeftLeg = Push(other), RightLeg = Push(step),
        };
    }).With("Fists", Closed);

    private static readonly AnimationClip aside = Of("climb: right", 0.9f, true, time =>
    {
        // Used with its sign, unlike in the run. Sideways distances count outwards on both sides
        // of the body, so adding on the left and subtracting on the right moves both hands the
        // same way: at 1 they are at 0.330 and 0.110.
        float step = Wave(time, 0.9f);
        return new Stance
        {
            Hips = new(0.04f * step, 0, -0.10f), HipsTurn = new(8, 0, -5 * step), Back = new(1, 0, 6 * step), Head = new(-14, -24, 0),
            Left = new(0.230f + 0.10f * step, 0.260f, 0.220f, 26, 0, 60), Right = new(0.230f - 0.12f * step, 0.300f, 0.220f, 26, 0, 60),
            LeftLeg = new(0.10f + 0.10f * step, 0.14f, 0.09f, 24, 26, 30), RightLeg = new(0.10f - 0.12f * step, 0.08f, 0.09f, 24, 26, 30),
        };
    }).With("Fists", Closed);

    /// <summary>Pushes himself off the wall with both feet, turns round and flies two metres back.</summary>
    private static readonly AnimationClip off = Keys("climb: leap off", false, (0, new Stance { HipsTurn = new(10, 0, 0),
        Left = new(0.23f, 0.25f, 0.22f, 26, 0, 60), Right = new(0.23f, 0.25f, 0.22f, 26, 0, 60),
        LeftLeg = new(0.09f, 0.20f, 0.09f, 24, 20, 20), RightLeg = new(0.09f, 0.20f, 0.09f, 24, 20, 20) }),
        (0.25f, new Stance { HipsTurn = new(-28, 0, 0), Back = new(-10, 0, 0), Head = new(16, 0, 0), Left = new(0.48f, 0.20f, 0.16f, 20, -10, 60),
            Right = new(0.48f, 0.20f, 0.16f, 20, -10, 60), LeftLeg = new(0.06f, 0.20f, 0.34f, 10, 8, 0, 1), RightLeg = new(0.06f, 0.28f, 0.28f, 14, 8, 0, 1) }),
        (1.2f, Stance.Stand with { Left = new(0.46f, -0.10f, 0.10f, 20, 0, 50), Right = new(0.46f, -0.10f, 0.10f, 20, 0, 50),
            LeftLeg = new(0.04f, 0.12f, 0.06f, 30, 6, 0, 1), RightLeg = new(0.04f, 0.20f, -0.06f, 36, 6, 0, 1) })).Moving(new(0, 0, -3.2f));

    /// <summary>
    /// Stays below the clips, because static fields are initialised from top to bottom and the
    /// states need finished clips.
    /// </summary>
    public static readonly AnimatorController Controller = new("Wall climbing", c =>
    {
        var body = c.Layer("Base Layer");
        var up = Still("climb: up", Climb);
        // Sideways 0 and forward 1 selects the upward pair, where stamina 0 climbs and 1 runs.
        // Down and left are mirrored clips, so a change to up or aside changes them too.
        body.State("Climb", Blend.By(side, ahead, (0, 0, cling), (0, 1, Blend.By(stamina, (0, up), (1, run))),
            (0, -1, up.Mirrored("climb: down")), (1, 0, aside), (-1, 0, aside.Mirrored("climb: left"))))
            .To("Leap off", !onGround & leap > 0, fade: 0.08f).To("On the roof", !onGround & leap < 0, fade: 0.12f);
        body.State("Leap off", off);
        // The hands go from 0.42 above to -0.34 below as he presses himself up, and he ends in a
        // low stand with the hips 0.20 down.
        body.State("On the roof", Keys("climb: over the edge", false,
            (0, new Stance { Hips = new(0, 0, -0.05f), HipsTurn = new(10, 0, 0), Left = new(0.22f, 0.42f, 0.20f, 26, 0, 60),
                Right = new(0.22f, 0.42f, 0.20f, 26, 0, 60), LeftLeg = new(0.08f, 0.26f, 0.09f, 24, 20, 20), RightLeg = new(0.08f, 0.10f, 0.09f, 24, 20, 20) }),
            (0.26f, new Stance { HipsTurn = new(36, 0, 0), Back = new(20, 0, 0), Head = new(-20, 0, 0),
                Left = new(0.22f, -0.34f, 0.26f, 20, 0, 20), Right = new(0.22f, -0.34f, 0.26f, 20, 0, 20),
                LeftLeg = new(0.05f, 0.50f, 0.26f, 20, 10, 10, 1), RightLeg = new(0.04f, 0.30f, -0.20f, 50, 6, 0, 1) }),
            (0.5f, Stance.Stand with { Hips = new(0, -0.20f, 0), LeftLeg = new(0.05f, 0, 0.20f), RightLeg = new(0.05f, 0, -0.20f, 40) })));
        // Neither end state has a transition of its own, so this trigger is the only way back to
        // climbing.
        body.Any.To("Climb", start, fade: 0.15f);
    });

    /// <summary>A clip that does not move the body, because the game does.</summary>
    private static AnimationClip Still(string name, AnimationClip clip) => clip.As(name).Moving(default).With("Fists", Closed);
}
