namespace Ostrel.Zelkor.Mission;

/// <summary>Smooths kerbs and stairs out of the height that the camera follows. In a steady climb or fall it does not lag behind.</summary>
/// <param name="pace">How fast it catches up, per second.</param>
/// <param name="widestGap">Metres by which it may lag behind at most, so that the target stays in view.</param>
internal sealed class HeightGlide(float pace = 14, float widestGap = 0.35f)
{
    /// <summary>Metres. A greater change in one move means that the target was put elsewhere.</summary>
    private const float Leap = 3;

    private float lastTarget = float.PositiveInfinity;
    private float gap, rise;

    public void Reset() => lastTarget = float.PositiveInfinity;

    public float Follow(float target, float deltaTime)
    {
        if (!(MathF.Abs(target - lastTarget) < Leap)) (lastTarget, gap, rise) = (target, 0, 0);
        // Solved for a target that climbs evenly during the move, so that the result does not depend on its length.
        var climb = (target - lastTarget) / deltaTime;
        var pull = climb - rise - pace * gap;
        var decay = MathF.Exp(-pace * deltaTime);
        var left = gap + pull * deltaTime;
        gap = Maths.Clamp(left * decay, -widestGap, widestGap);
        rise = climb - (pull + pace * left) * decay;
        lastTarget = target;
        return target - gap;
    }
}

/// <summary>Follows a limp body calmly, although its feet swing about.</summary>
internal sealed class CalmGlide
{
    private const float Pace = 5, WidestGap = 1;

    /// <summary>Metres below the target at most. When the player lies on the ground, the view must not fall on through it.</summary>
    private const float Below = 0.1f;

    private readonly HeightGlide x = new(Pace, WidestGap), y = new(Pace, WidestGap), z = new(Pace, WidestGap);

    public void Reset()
    {
        x.Reset();
        y.Reset();
        z.Reset();
    }

    public Vector3 Follow(Vector3 target, float deltaTime) =>
        new(x.Follow(target.X, deltaTime), MathF.Max(y.Follow(target.Y, deltaTime), target.Y - Below), z.Follow(target.Z, deltaTime));
}
