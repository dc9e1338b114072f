/*
 * Builds the clips for people who are hit, from key poses or from formulas over time. The blows by
 * hand come from Driven, which moves the whole body and lets the feet step after it. A shot is
 * split in two: Wounds has clips for the upper body, mostly made by Hold, and Footwork has those
 * for the legs, and NpcOnFoot plays both for the same Pain. The small methods near the end, such
 * as Open and Doubled, give base poses that the clips change with "with".
 */
using static Ostrel.Zelkor.Content.Stances;

namespace Ostrel.Zelkor.Content;

/// <summary>The reactions of a body to hits. A blow pushes the body away; the feet follow, and the hands go to where it hurts.</summary>
internal static class Reactions
{
    /// <summary>
    /// The clips below copy these moods while the class is being initialised, which happens in the
    /// order of the text. If this line stood below them, they would get vectors of zeros.
    /// </summary>
    private static readonly Vector4 Struck = new(0.75f, -0.8f, 0.8f, 0.6f), InPain = new(0.6f, -0.9f, 0.4f, -0.6f), Startled = new(0.1f, -0.8f, 0.9f, 1);

    // ---- blows by hand

    public static readonly AnimationClip Front = Driven("struck from front", back: 0.42f, left: 0,
        (0, Stance.Stand),
        (0.08f, Open(-14, -20, 0) with { Hips = new(0, -0.05f, -0.08f), Head = new(-26, 12, 0), Mood = Struck }),
        (0.32f, Open(10, 6, 0) with { Hips = new(0, -0.09f, -0.02f), Head = new(4, 0, 0), Mood = Startled }),
        (0.62f, Guarded(16) with { Hips = new(0, -0.07f, 0) }), (0.95f, Stance.Stand));

    /// <summary>
    /// A blow from the left drives the body to the right, hence the negative distance. At 0.08 s
    /// the body has moved 0.24 * 0.40 m, about 0.10 m, and the hips are set back by the same
    /// amount, so they seem to stay while the rest begins to give way. Afterwards the left hand
    /// goes to the side that was hit.
    /// </summary>
    public static readonly AnimationClip FromLeft = Driven("struck from left", back: 0.10f, left: -0.40f,
        (0, Stance.Stand),
        (0.08f, Open(4, -26, -20) with { Hips = new(-0.10f, -0.06f, 0), Head = new(4, -34, -20), Mood = Struck }),
        (0.34f, Open(14, -14, 8) with { Hips = new(-0.03f, -0.11f, 0), Head = new(10, -8, 0), Mood = InPain, Left = new(0.10f, 0.10f, 0.20f, 20, 20, 10) }),
        (0.66f, Guarded(10) with { Hips = new(0, -0.07f, 0), Left = new(0.10f, 0.10f, 0.21f, 20, 20, 10) }), (1, Stance.Stand));

    /// <summary>
    /// The mirror image of FromLeft: sideways shifts, turns and tilts change their sign, and the
    /// right hand takes the part of the left. Change both together.
    /// </summary>
    public static readonly AnimationClip FromRight = Driven("struck from right", back: 0.10f, left: 0.40f,
        (0, Stance.Stand),
        (0.08f, Open(4, 26, 20) with { Hips = new(0.10f, -0.06f, 0), Head = new(4, 34, 20), Mood = Struck }),
        (0.34f, Open(14, 14, -8) with { Hips = new(0.03f, -0.11f, 0), Head = new(10, 8, 0), Mood = InPain, Right = new(0.10f, 0.10f, 0.20f, 20, 20, 10) }),
        (0.66f, Guarded(10) with { Hips = new(0, -0.07f, 0), Right = new(0.10f, 0.10f, 0.21f, 20, 20, 10) }), (1, Stance.Stand));

    /// <summary>
    /// The negative distance drives the body 0.55 m ahead. The back first arches at -24 degrees
    /// with the arms behind it, then folds to 28 degrees while the arms swing to the front as if to
    /// break a fall.
    /// </summary>
    public static readonly AnimationClip Behind = Driven("struck from behind", back: -0.55f, left: 0,
        (0, Stance.Stand),
        (0.08f, Open(-24, 0, 0) with { Hips = new(0, -0.04f, 0.12f), Head = new(-30, 0, 0), Mood = Struck,
            Left = new(0.42f, -0.20f, -0.14f, 14, 0, 30), Right = new(0.42f, -0.20f, -0.14f, 14, 0, 30) }),
        (0.34f, Open(28, 0, 0) with { Hips = new(0, -0.14f, 0.04f), Head = new(-14, 0, 0), Mood = Startled,
            Left = new(0.30f, -0.14f, 0.36f, 14, -30, 60), Right = new(0.30f, -0.14f, 0.36f, 14, -30, 60) }),
        (0.66f, Open(12, 0, 0) with { Hips = new(0, -0.08f, 0) }), (1, Stance.Stand));

    /// <summary>A blow into the belly: the body bends over it, and both arms hold it.</summary>
    public static readonly AnimationClip Winded = Driven("winded", back: 0.30f, left: 0,
        (0, Stance.Stand),
        (0.08f, Doubled(-0.06f, 34) with { Mood = new(0, -0.6f, 1, 1) }), (0.32f, Doubled(-0.17f, 50)), (0.80f, Doubled(-0.14f, 44)), (1.25f, Stance.Stand));

    /// <summary>A blow on the chin: the head flies back and the left hand goes to the face. The right one may hold a gun.</summary>
    public static readonly AnimationClip HeadBack = Driven("head back", back: 0.50f, left: 0,
        (0, Stance.Stand),
        (0.07f, Open(-22, 14, 4) with { Hips = new(0.02f, -0.03f, -0.07f), Head = new(-40, 22, 6), Mood = Struck }),
        (0.36f, Stance.Stand with { Hips = new(0, -0.08f, -0.02f), Back = new(10, 10, 0), Head = new(16, 10, 0), Mood = InPain,
            Right = new(0.36f, -0.26f, 0.16f, 14, 0, 30), Left = new(0.06f, 0.14f, 0.20f, 10, 20, 10) }),
        (0.76f, Stance.Stand with { Hips = new(0, -0.05f, 0), Back = new(6, 6, 0), Head = new(8, 4, 0), Mood = InPain,
            Left = new(0.08f, 0.10f, 0.21f, 10, 20, 10) }), (1.1f, Stance.Stand));

    /// <summary>He staggers two steps back.</summary>
    public static readonly AnimationClip Reeling = Driven("reeling", back: 0.85f, left: 0.12f,
        (0, Stance.Stand),
        (0.10f, Flailing(-18, 0.06f, -0.04f)), (0.30f, Flailing(-8, -0.06f, 0.16f)), (0.52f, Flailing(14, 0.14f, -0.06f)),
        (0.74f, Open(12, 0, 0) with { Hips = new(0, -0.08f, 0), Mood = Startled }), (1.1f, Stance.Stand));

    // ---- shots and the like

    /// <summary>The reactions of hands, back and face. The legs do whatever they did before.</summary>
    public static readonly (Pain Kind, AnimationClip Clip)[] Wounds =
    [
        (Pain.RightShoulder, Hold("shot: right shoulder", Open(-10, -26, -8) with { Head = new(6, 20, 8), Right = new(0.36f, -0.24f, -0.06f, 24, 0, 30) },
            Stance.Stand with { Back = new(18, -10, -8), Head = new(10, -12, 0), Left = new(-0.13f, -0.05f, 0.18f, 24, 14, 10),
                Right = new(0.24f, -0.42f, 0.10f, 14, 0, 30) })),
        (Pain.LeftShoulder, Hold("shot: left shoulder", Open(-10, 26, 8) with { Head = new(6, -20, -8), Left = new(0.36f, -0.24f, -0.06f, 24, 0, 30) },
            Stance.Stand with { Back = new(18, 10, 8), Head = new(10, 12, 0), Right = new(-0.13f, -0.05f, 0.18f, 24, 14, 10),
                Left = new(0.24f, -0.42f, 0.10f, 14, 0, 30) })),
        (Pain.Belly, Hold("shot: belly", Doubled(0, 26) with { Mood = Struck }, Doubled(0, 40))),
        (Pain.Head, Hold("shot: head", Open(-12, 18, 6) with { Head = new(-20, 34, 12) },
            Stance.Stand with { Back = new(16, 10, 0), Head = new(20, 14, 6), Left = new(0.11f, 0.20f, 0.12f, 40, 20, 10),
                Right = new(0.30f, -0.28f, 0.22f, 14, 0, 40) })),
        (Pain.Leg, Hold("shot: leg", Open(20, -10, -6) with { Head = new(-10, 6, 0) },
            Stance.Stand with { Back = new(44, -14, -10), Head = new(-26, 8, 0), Right = new(0.19f, -0.54f, 0.16f, 10, 10, 20),
                Left = new(0.44f, -0.16f, 0.22f, 14, 0, 50) })),
        (Pain.Back, Hold("shot: back",
            Open(-28, 10, 0) with { Head = new(-32, 0, 0), Left = new(0.44f, -0.16f, -0.16f, 14, 0, 30), Right = new(0.44f, -0.10f, -0.16f, 14, 0, 30) },
            Stance.Stand with { Back = new(-12, -16, -6), Head = new(-8, 8, 0), Left = new(0.36f, -0.30f, 0.20f, 14, 0, 40),
                Right = new(0.16f, -0.38f, -0.15f, 40, 20, -50) })),
        (Pain.Shock, Of("shocked", 0.9f, false, time =>
        {
            // The pose is at full strength after 1/16 s and fades from 0.65 s on, so that it is
            // back at Stand when the clip ends at 0.9 s. The 0.9 here has to match the length of
            // the clip. The sine trembles about 14 times a second.
            var (most, jerk) = (Maths.Clamp01((0.9f - time) * 4) * Maths.Clamp01(time * 16), MathF.Sin(time * 88));
            return Stance.Mix(Stance.Stand, Stance.Stand with
            {
                Back = new(-10 + 5 * jerk, 7 * jerk, 4 * jerk), Head = new(-18 + 8 * jerk, -10 * jerk, 0), Mood = new(0.9f, -1, 0.6f, 1),
                Left = new(0.36f + 0.04f * jerk, -0.18f - 0.05f * jerk, 0.22f, 40, 40, 60),
                Right = new(0.36f - 0.04f * jerk, -0.14f + 0.05f * jerk, 0.22f, 40, 40, 60),
            }, most);
        }).With("Fists", Clips.Open)),
        (Pain.Breath, Of("choking", 1.4f, false, time =>
        {
            // The power of 3 makes short coughs with rests between them: a sine of 0.5 gives just
            // 0.125. Peaks come at about 0.21, 0.62 and 1.03 s, where the back bends to 24 + 16 =
            // 40 degrees. The last one comes just before the fade, which begins at about 1.07 s.
            var (most, cough) = (Maths.Clamp01((1.4f - time) * 3) * Maths.Clamp01(time * 8), MathF.Pow(MathF.Abs(MathF.Sin(time * 7.6f)), 3));
            return Stance.Mix(Stance.Stand, Stance.Stand with
            {
                Back = new(24 + 16 * cough, 0, 0), Head = new(8 + 14 * cough, 8, 0), Mood = new(0.9f, -0.8f, cough, -0.4f),
                Left = new(0.02f, 0.12f, 0.19f, 20, 30, 10), Right = new(0.03f, -0.08f, 0.16f, 20, 30, 20),
            }, most);
        })),
        // The hands beat at the flames.
        (Pain.Fire, Of("alight", 1, false, time =>
        {
            // The hands take opposite signs of the beat: at 1 the left one is at -0.10 and the
            // right one at -0.30, and half a swing later they have changed places. The fade begins
            // at 0.75 s.
            var (most, beat) = (Maths.Clamp01((1 - time) * 4) * Maths.Clamp01(time * 8), MathF.Sin(time * 25));
            return Stance.Mix(Stance.Stand, Stance.Stand with
            {
                Back = new(18, 12 * beat, 0), Head = new(12, -14 * beat, 0), Mood = new(0.4f, -1, 0.8f, 0.6f),
                Left = new(0.02f, -0.20f + 0.10f * beat, 0.22f + 0.06f * beat, 20, 0, 30),
                Right = new(0.04f, -0.20f - 0.10f * beat, 0.22f - 0.06f * beat, 20, 0, 30),
            }, most);
        })),
    ];

    /// <summary>The reactions of the legs of a person who stands.</summary>
    public static readonly (Pain Kind, AnimationClip Clip)[] Footwork = Steps();

    /// <summary>
    /// Pairs each kind of pain with a movement of the legs. Breath and Fire have none, so the legs
    /// of somebody who chokes or burns go on with what they did.
    /// </summary>
    private static (Pain, AnimationClip)[] Steps()
    {
        // The slightly lowered pose from which the steps back and ahead are made. Each use changes
        // a copy of it.
        var sunk = Stance.Stand with { Hips = new(0, -0.09f, 0), Back = new(6, 0, 0) };
        // Four kinds of pain share this one clip. The hips first go back and hardly down, then
        // sink to -0.09 while the feet catch up.
        var away = Driven("shot: a step back", back: 0.30f, left: 0, (0, Stance.Stand),
            (0.12f, sunk with { Hips = new(0, -0.04f, -0.07f) }), (0.40f, sunk), (0.85f, Stance.Stand));
        return
        [
            (Pain.RightShoulder, away), (Pain.LeftShoulder, away), (Pain.Head, away), (Pain.Belly, away),
            // The knee gives way, and he hops to the other foot.
            (Pain.Leg, Driven("shot: a knee gives way", back: 0.16f, left: 0.14f, (0, Stance.Stand),
                (0.16f, Stance.Stand with { Hips = new(-0.06f, -0.24f, -0.02f), HipsTurn = new(10, 0, -10),
                    RightLeg = new(0.04f, 0, -0.10f, 46, 10, -10), LeftLeg = new(0.06f, 0, 0.08f, 0, 14, 10) }),
                (0.55f, Stance.Stand with { Hips = new(0.05f, -0.14f, 0), HipsTurn = new(8, 0, 4), RightLeg = new(0.04f, 0.03f, -0.04f, 30, 10),
                    LeftLeg = new(0.04f, 0, 0.04f, 0, 14, 8) }), (1.05f, Stance.Stand))),
            (Pain.Back, Driven("shot: a step ahead", back: -0.40f, left: 0, (0, Stance.Stand), (0.12f, sunk with { Hips = new(0, -0.04f, 0.10f) }),
                (0.40f, sunk with { Hips = new(0, -0.13f, 0.02f) }), (0.9f, Stance.Stand))),
            (Pain.Shock, Of("shocked legs", 0.9f, false, time => Stance.Stand with
            {
                Hips = new(0.012f * MathF.Sin(time * 88), -0.07f * Maths.Clamp01((0.9f - time) * 4) * Maths.Clamp01(time * 12), 0),
                LeftLeg = new(0.05f, 0, 0, 6, 4, -8), RightLeg = new(0.05f, 0, 0, 6, 4, -8),
            })),
        ];
    }

    /// <summary>A jerk when the shot hits; then a hand stays on the wound for a moment.</summary>
    private static AnimationClip Hold(string name, Stance jerk, Stance held) => Keys(name, false, (0, Stance.Stand), (0.07f, jerk with { Mood = Struck }),
        (0.28f, held with { Mood = InPain }), (0.85f, Stance.Mix(held, Stance.Stand, 0.2f) with { Mood = InPain }), (1.2f, Stance.Stand));

    /// <summary>Arms away from the body, for balance.</summary>
    private static Stance Open(float ahead, float turned, float aside) => Stance.Stand with
    {
        Back = new(ahead, turned, aside), Mood = Struck, Left = new(0.42f, -0.20f, 0.16f, 16, 0, 40), Right = new(0.44f, -0.16f, 0.12f, 16, 0, 40),
    };

    /// <summary>Raised hands that protect the face.</summary>
    private static Stance Guarded(float ahead) => Stance.Stand with
    {
        Back = new(ahead, 0, 0), Head = new(8, 0, 0), Mood = InPain, Left = new(0.14f, -0.02f, 0.30f, 10, 0, 60), Right = new(0.16f, -0.06f, 0.28f, 10, 0, 60),
    };

    /// <summary>
    /// The body folded over the belly with both hands on it. A negative sunk lowers the hips, and
    /// bent is the angle of the back in degrees. The hips also move 0.10 back as a counterweight.
    /// Winded lowers them; the shot to the belly passes 0, because its clip only shows on the upper
    /// body.
    /// </summary>
    private static Stance Doubled(float sunk, float bent) => Stance.Stand with
    {
        Hips = new(0, sunk, -0.10f), HipsTurn = new(12, 0, 0), Back = new(bent, 0, 0), Head = new(4, 0, 0), Mood = InPain,
        Left = new(-0.04f, -0.36f, 0.20f, 26, 20, 10), Right = new(-0.02f, -0.32f, 0.22f, 26, 20, 10),
    };

    /// <summary>
    /// The lean of the back carries over in part: -18 degrees tilt the hips by -7.2 and the head by
    /// 10.8 the other way, which keeps the gaze more level. The last two numbers are the heights of
    /// the hands. Reeling swaps the higher and the lower hand from key to key, so that the arms
    /// row.
    /// </summary>
    private static Stance Flailing(float lean, float left, float right) => Stance.Stand with
    {
        Hips = new(0, -0.09f, -0.04f), HipsTurn = new(lean * 0.4f, 0, 0), Back = new(lean, 10, 0), Head = new(-lean * 0.6f, -8, 0), Mood = Startled,
        Left = new(0.50f, left, 0.20f, 14, 0, 50), Right = new(0.50f, right, 0.16f, 14, 0, 50),
    };

    /// <summary>Moves the whole body back and to the left, in metres. The feet step there one after the other and do not slide.</summary>
    private static AnimationClip Driven(string name, float back, float left, params (float Time, Stance Stance)[] keys)
    {
        // For a longer distance each foot takes two steps.
        var (length, steps) = (keys[^1].Time, MathF.Abs(back) > 0.7f ? 2 : 1);
        // The share of the way that the body has covered, from 0 to 1. The steps compare the feet
        // with it, so it has to come from the same curve that moves the body.
        var way = Slowing(1);
        // The keys have to be in order of time, start at 0 and end after 0.63 s, because the last
        // foot may land as late as that.
        return Of(name, length, false, time =>
        {
            var pose = Between(keys, time, loops: false);
            // The right foot goes first. Out points away from the middle of the body, so a move to
            // the left counts as negative for the right leg and as positive for the left one.
            pose.RightLeg = Step(pose.RightLeg, time, first: true, outward: -1);
            pose.LeftLeg = Step(pose.LeftLeg, time, first: false, outward: 1);
            return pose;
        }).Along(Slowing(-left), Curve.Constant(0), Slowing(-back));

        // Fast at first, then slower: 30 % of the way is done after 0.1 s, 75 % after 0.3 s and
        // all of it at 0.6 s. The last point holds the body there until the clip ends, so the
        // length has to be more than 0.6.
        Curve Slowing(float to) =>
            Curve.Linear((0, 0), (0.1f, 0.30f * to), (0.2f, 0.55f * to), (0.3f, 0.75f * to), (0.4f, 0.89f * to), (0.5f, 0.97f * to), (0.6f, to), (length, to));

        // Shifts a leg against the movement of the body. The result is added to the leg of the
        // pose, so a bent knee from the keys is kept.
        Leg Step(Leg leg, float time, bool first, float outward)
        {
            var (done, lift) = (0f, 0f);
            // Adds up the steps of this foot. Reeling, with 0.85 m, is the one clip here that
            // takes two for each foot.
            for (var step = 0; step < steps; step++)
            {
                // With one step the first foot moves from 0.05 to 0.35 s and the second from 0.31
                // to 0.61 s. With two, the first moves at 0.05 to 0.22 and 0.33 to 0.50, the
                // second at 0.18 to 0.35 and 0.46 to 0.63. The feet overlap by 0.04 s at each
                // change.
                var begins = 0.05f + (first ? 0 : 0.26f / steps) + step * 0.28f;
                var share = Maths.Clamp01((time - begins) / (0.26f / steps + 0.04f));
                // Each step adds an equal part, so that the sum ends at 1 and the foot arrives
                // where the body does.
                done += Maths.SmoothStep(0, 1, share) / steps;
                // Zero before and after the step, so the foot is only off the ground while it
                // moves.
                lift += MathF.Sin(share * MathF.PI);
            }
            // How far the foot is ahead of the body, as a share of the way; negative while it
            // lags. In Front at 0.3 s the left foot has not started and the body has done 0.75 of
            // 0.42 m, so the foot is put 0.315 m ahead of the body and stays on its spot. At the
            // end the difference is 0.
            var off = done - way[time];
            // In the middle of a step the foot is 0.07 higher and the heel is turned up by 16
            // degrees.
            return leg with { Out = leg.Out + outward * left * off, Ahead = leg.Ahead - back * off, Up = leg.Up + 0.07f * lift, Heel = leg.Heel + 16 * lift };
        }
    }
}
