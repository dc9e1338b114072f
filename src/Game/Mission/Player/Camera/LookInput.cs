namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Collects what the hand asks for until the camera moves, so that the same movement turns the view by the same angle
/// however long frames and camera moves are.
/// </summary>
internal sealed class LookInput
{
    private Vector2 turn;
    private float time;

    /// <summary>The look channels as they stand, sensitivity applied.</summary>
    public Vector2 Rate;

    /// <summary>Once a frame, after the channels were written: they mean a speed over this time.</summary>
    public void Collect(float frameTime)
    {
        turn += Rate * frameTime;
        // What waits longer than until the next move would make the view trail behind the hand for good.
        time = MathF.Min(time, Clock.Step) + frameTime;
    }

    /// <summary>While the camera stands still, nobody's hand means it.</summary>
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
