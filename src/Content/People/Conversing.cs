using static Ostrel.Zelkor.Content.Clips;
using static Ostrel.Zelkor.Content.Stances;

namespace Ostrel.Zelkor.Content;

/// <summary>How people talk to each other in the story.</summary>
internal static class Conversing
{
    private static readonly Arm atEar = new(0.178f, 0.075f, 0.105f, -22, -8, 0), openHand = new(0.300f, -0.190f, 0.270f, 10, -10, -62),
        akimbo = new(0.235f, -0.360f, 0.060f, 62, 24, 76);

    public static readonly AnimatorController Controller = new("Conversation", c =>
    {
        var body = c.Layer("Base Layer");
        body.State("Listen", Of("listen closely", 9, true, time => Ease with
        {
            Back = Ease.Back + new Vector3(1.2f * Wave(time, 3), 0, 0),
            Head = new(9 * Bump(time, 1.6f, 2.0f) + 7 * Bump(time, 2.1f, 2.5f) + 6 * Bump(time, 6.2f, 6.7f), 0, 5 * Bump(time, 4, 7)),
            Mood = new(Bump(time, 1.0f, 1.15f) + Bump(time, 5.3f, 5.45f), 0.4f, 0, 0.25f * Bump(time, 4, 7)),
        }));
        body.State("Talk", Talk);
        body.State("Ask", Of("ask", 3.2f, true, time => Ease with
        {
            Back = new(5, 2 * Wave(time, 3.2f), 0), Head = new(-3 + 2 * Wave(time, 0.8f), 0, 9),
            Mood = new(Bump(time, 2.4f, 2.55f), 0.35f, 0.7f * Speech(time), 1),
            Left = openHand with { Up = openHand.Up + 0.03f * Wave(time, 1.6f) }, Right = openHand with { Up = openHand.Up + 0.03f * Wave(time + 0.2f, 1.6f) },
        }).With("Fists", Open));
        body.State("Shout", Of("shout", 1.6f, true, time => Ease with
        {
            Back = new(9 + 3 * Wave(time, 0.8f), 0, 0), Head = new(-9, 0, 0), Mood = new(0.15f, 0.2f, 0.35f + 0.65f * Speech(time), 0.7f),
            Left = akimbo, Right = new(0.175f, 0.050f, 0.230f, 24, 4, -10),
        }).With("Fists", Open));
        body.State("Phone", Of("speak into a phone", 4, true, time => Ease with
        {
            Back = Ease.Back + new Vector3(0, 4 * Wave(time, 4), 0), Head = new(3 * Wave(time, 2), 7 * Wave(time, 4), -10),
            Mood = new(Bump(time, 2, 2.15f), 0.5f, 0.7f * Speech(time), 0.5f),
            Right = atEar, Left = openHand with { Up = openHand.Up - 0.05f + 0.05f * Wave(time, 1.3f) },
        }).With("Fists", Closed));
        body.State("Listen to the phone", Of("listen to a phone", 6, true, time => Ease with
        {
            Head = new(5 * Bump(time, 2, 2.5f), 6 * Wave(time, 6), -11),
            Mood = new(Bump(time, 3.2f, 3.35f), 0.3f, 0, 0.2f + 0.5f * Bump(time, 3.8f, 5.2f)), Right = atEar, Left = akimbo,
        }).With("Fists", Closed));
    });

    /// <summary>How far the mouth is open: it opens with every syllable and pauses now and then.</summary>
    private static float Speech(float time) => MathF.Abs(MathF.Sin(time * 9)) * (0.55f + 0.45f * MathF.Abs(MathF.Sin(time * 2.3f)));
}
