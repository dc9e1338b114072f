namespace Ostrel.Zelkor.Mission;

/// <summary>Takes kerbs and stairs out of the height that the camera follows. It does not lag behind a climb or a fall.</summary>
internal sealed class HeightGlide
{
    /// <summary>How fast it catches up, per second.</summary>
    private const float Pace = 14;

    /// <summary>More than this, in metres, and the target would leave the view.</summary>
    private const float WidestGap = 0.35f;

    /// <summary>A change within one move, in metres, that is no movement but another place.</summary>
    private const float Leap = 3;

    private float lastTarget = float.PositiveInfinity;
    private float gap, rise;

    public void Reset() => lastTarget = float.PositiveInfinity;

    public float Follow(float target, float deltaTime)
    {
        if (!(MathF.Abs(target - lastTarget) < Leap)) (lastTarget, gap, rise) = (target, 0, 0);
        // Solved for a target that climbs evenly during the move, so the length of moves does not matter.
        var climb = (target - lastTarget) / deltaTime;
        var pull = climb - rise - Pace * gap;
        var decay = MathF.Exp(-Pace * deltaTime);
        var left = gap + pull * deltaTime;
        gap = Maths.Clamp(left * decay, -WidestGap, WidestGap);
        rise = climb - (pull + Pace * left) * decay;
        lastTarget = target;
        return target - gap;
    }
}
