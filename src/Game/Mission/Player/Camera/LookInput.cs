namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Collects the look input until the camera moves, so that the same movement of the hand turns the view by the same angle at any frame rate.
/// </summary>
internal sealed class LookInput
{
    private Vector2 turn;
    private float time;

    /// <summary>The look channels as they stand, sensitivity applied.</summary>
    public Vector2 Rate;

    /// <summary>Call it once a frame, after the channels were written. Their values mean a speed over this time.</summary>
    public void Collect(float frameTime)
    {
        turn += Rate * frameTime;
        // Input that waits longer than until the next move would make the view lag behind the hand for good.
        time = MathF.Min(time, Clock.Step) + frameTime;
    }

    /// <summary>Drops the input of a time in which the camera did not move.</summary>
    public void Forget() => (turn, time) = (default, 0);

    /// <summary>The input for a camera move of this length. A short move leaves the rest to the next one.</summary>
    public Vector2 Take(float deltaTime)
    {
        var share = time > deltaTime ? deltaTime / time : 1;
        var taken = turn * share;
        turn -= taken;
        time -= time * share;
        return taken / deltaTime;
    }
}
