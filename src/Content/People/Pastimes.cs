/*
 * Describes what people do while they stay in one place, as a list of animation sets that each
 * pair an idle clip with a walk clip. Fixed stances serve as the base, and the clips change parts
 * of them with `with`, so whatever a clip doesn't mention keeps the value of its base. Some clips
 * run through timed keys, others compute the stance from the time. The two helpers at the end
 * decide whether a set gets real steps or repeats its idle clip when walking.
 */
using static Ostrel.Zelkor.Content.Clips;
using static Ostrel.Zelkor.Content.Stances;

namespace Ostrel.Zelkor.Content;

/// <summary>The movements of people at leisure: they talk, listen, sit, lie in the sun or float in the water.</summary>
internal static class Pastimes
{
    /// <summary>Sitting on a seat half a metre high. The hips are exactly above the body's object.</summary>
    private static readonly Stance onSeat = Seated with
    {
        Hips = new(0, -0.375f, 0), HipsTurn = new(-8, 0, 0), Back = new(8, 0, 0), Head = new(0, 0, 0), Mood = new(0, 0.6f, 0, 0.2f),
        Left = new(0.145f, -0.285f, 0.300f, 22, -4, 84, 0.8f), Right = new(0.145f, -0.285f, 0.300f, 22, -4, 84, 0.8f),
        LeftLeg = new(0.05f, 0, 0.44f, 0, 10, 6), RightLeg = new(0.05f, 0, 0.38f, 0, 10, 6),
    };

    /// <summary>Half sitting on a lounger, one hand behind the head, one knee up.</summary>
    private static readonly Stance onLounger = Stand with
    {
        Hips = new(0, -0.45f, 0), HipsTurn = new(-58, 0, 0), Back = new(8, 0, 0), Head = new(18, 0, 0), Mood = new(0.9f, 0.8f, 0, 0),
        Left = new(0.16f, 0.22f, -0.06f, 30, 20, 20), Right = new(0.10f, -0.36f, 0.16f, 24, 0, 60),
        LeftLeg = new(0.05f, 0.36f, 0.78f, 8, 16, 14, 1), RightLeg = new(0.06f, 0.36f, 0.46f, 0, 8, 4, 1),
    };

    /// <summary>
    /// Base for each key of the seller's clip. Since that clip starts and ends with this very
    /// stance, at 0 and at 7.5, it can repeat without a jump.
    /// </summary>
    private static readonly Stance behindCounter = Stand with { Back = new(5, 0, 0), Left = new(0.20f, -0.33f, 0.24f, 24, 0, 60),
        Right = new(0.20f, -0.33f, 0.24f, 24, 0, 60) };

    /// <summary>
    /// Each read builds the sets again, so keep the result if the same objects are needed later. In
    /// the computed clips the periods given to `Wave` fit a whole number of times into the clip:
    /// the guest's 8 seconds hold periods of 2, 4 and 8. A new period has to divide the length too,
    /// or the loop jumps where it restarts.
    /// </summary>
    public static IEnumerable<PedestrianAnimationSetInfo> Sets =>
    [
        Of("Talker", Talk),
        Of("Listener", Keys("listen", true, (0, Ease), (0.5f, Nod(14)), (0.8f, Nod(-2)), (1.1f, Nod(12)), (1.5f, Nod(0)),
            (3.6f, Ease with { Head = new(-4, 8, 10), Mood = new(0, 1, 0.3f, 0.8f) }),
            (4.6f, Ease with { Head = new(-8, 4, 6), Mood = new(0, 1, 0.6f, 0.8f) }), (5.4f, Ease), (7.4f, Ease.Mirrored()),
            (10.6f, Ease.Mirrored() with { Head = new(6, -6, 0) }), (12, Ease))),
        Staying("Guest", Stances.Of("sit with company", 8, true, time => onSeat with
        {
            Back = onSeat.Back + new Vector3(Wave(time, 4), 3 * Wave(time, 8), 0), Head = new(2 * Wave(time, 2), 14 * Wave(time, 8), 6 * Wave(time, 4)),
            Mood = new(Bump(time, 3, 3.2f), 0.8f, 0, 0.3f),
        })),
        Staying("Talker at table", Stances.Of("sit and talk", 4, true, time => onSeat with
        {
            Back = onSeat.Back + new Vector3(4, 5 * Wave(time, 4), 0), Head = new(3 * Wave(time, 1), 10 * Wave(time, 4), 0),
            Mood = new(0, 0.6f, 0.7f * MathF.Abs(MathF.Sin(time * 9)), 0.5f),
            Right = new(0.26f + 0.06f * Wave(time, 1), -0.16f + 0.05f * Wave(time + 0.2f, 1), 0.30f, 8, -8, -40 - 14 * Wave(time, 1)),
        })),
        Staying("Sunbather", Stances.Of("lie in the sun", 9, true, time => onLounger with
        {
            Back = onLounger.Back + new Vector3(1.5f * Wave(time, 3), 0, 0), Head = onLounger.Head + new Vector3(0, 12 * Wave(time, 9), 0),
            RightLeg = onLounger.RightLeg with { Out = 0.06f + 0.02f * Wave(time, 4.5f) },
        })),
        Staying("Seller", Keys("behind a counter", true, (0, behindCounter),
            (1.6f, behindCounter with { Head = new(14, -16, 0), Right = new(0.30f, -0.30f, 0.36f, 20, 0, 60) }), (3, behindCounter),
            (4.4f, behindCounter with { Head = new(-4, 24, 4), Mood = new(0, 1, 0.5f, 0.8f), Left = new(0.34f, -0.06f, 0.30f, 16, -20, 20) }),
            (5.4f, behindCounter with { Head = new(-4, 20, -4), Mood = new(0, 1, 0.2f, 0.8f) }),
            (7.5f, behindCounter))),
        Staying("Swimmer", Swimmer.Tread),
    ];

    /// <summary>
    /// Only the first head angle differs between nods. `Nod(0)` still sets the tilt of -4 and its
    /// own mood, so it is not a way back to `Ease`; the listener has separate keys for that.
    /// </summary>
    private static Stance Nod(float head) => Ease with { Head = new(head, 0, -4), Mood = new(0, 0.8f, 0, 0.3f) };
    /// <summary>
    /// For people who also walk: they share the common `Walk` clip. This method hides the imported
    /// method of the same name, which is why the computed clips above have to call `Stances.Of` in
    /// full.
    /// </summary>
    private static PedestrianAnimationSetInfo Of(string name, AnimationClip idle) => new() { animSetName = name, idleClip = idle, walkClip = Walk };

    /// <summary>A set of clips without steps, for people who stay at their place.</summary>
    private static PedestrianAnimationSetInfo Staying(string name, AnimationClip idle) => new() { animSetName = name, idleClip = idle, walkClip = idle };
}
