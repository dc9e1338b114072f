/*
 * Builds a controller with two states out of two poses. Fall loops a mix of two clips, chosen by
 * ImpactDistance, until Impact is set; Strike then plays once and ends upright. Both parameters
 * have to be driven from outside.
 */
using static Ostrel.Zelkor.Content.Clips;
using static Ostrel.Zelkor.Content.Stances;

namespace Ostrel.Zelkor.Content;

/// <summary>The landing of a power jump: the body crouches, and one fist and one knee hit the ground.</summary>
public static class Striking
{
    /// <summary>
    /// At 0 the high pose plays alone, at 1 the one near the ground, with a mix between.
    /// </summary>
    private static readonly FloatParameter near = new("ImpactDistance");
    private static readonly BoolParameter struck = new("Impact");

    private static readonly Stance Falling = new()
    {
        HipsTurn = new(20, 0, 0), Back = new(-10, 0, 0), Head = new(16, 0, 0), Mood = new(0, 0, 0.2f, -0.5f),
        Left = new(0.540f, 0.100f, -0.040f, 24, -10, 60), Right = new(0.240f, 0.420f, -0.060f, 40, 0, 60),
        LeftLeg = new(0.06f, 0.20f, 0.16f, 20, 8, 0, 1), RightLeg = new(0.06f, 0.36f, -0.16f, 50, 8, 0, 1),
    };

    private static readonly Stance Fist = new()
    {
        Hips = new(0, -0.56f, -0.04f), HipsTurn = new(34, 0, 0), Back = new(26, -14, 0), Head = new(-14, 14, 0), Mood = new(0, -0.2f, 0.3f, -0.6f),
        Left = new(0.480f, 0.060f, -0.260f, 40, -20, 60), Right = new(0.120f, -0.500f, 0.330f, 10, 0, 20),
        LeftLeg = new(0.12f, 0, 0.26f, 0, 14, 14), RightLeg = new(0.06f, 0, -0.32f, 70, 10, 8),
    };

    public static readonly AnimatorController Controller = new("Impact", c =>
    {
        var body = c.Layer("Base Layer");
        body.State("Fall", Blend.By(near, (0, Windy("impact: high", Falling)), (1, Windy("impact: near",
            Falling with { HipsTurn = new(40, 0, 0), Right = new(0.200f, 0.500f, 0.060f, 40, 0, 60) })))).To("Strike", struck, fade: 0.04f);
        // The hips start at -0.64 and rise to -0.56 within 0.10, so the body sinks deepest at the
        // hit and springs back a little.
        body.State("Strike", Keys("impact: strike", false, (0, Fist with { Hips = new(0, -0.64f, -0.04f) }), (0.10f, Fist),
            (0.42f, Fist with { Head = new(-30, 0, 0) }), (0.62f, Stance.Stand)).With("Fists", Closed));
    });

    /// <summary>
    /// Only the left hand moves. Its wave of 0.25 fits twice into the loop of 0.5, so the end meets
    /// the start.
    /// </summary>
    private static AnimationClip Windy(string name, Stance pose) =>
        Of(name, 0.5f, true, time => pose with { Left = pose.Left with { Up = pose.Left.Up + 0.02f * Wave(time, 0.25f) } }).With("Fists", Closed);
}
