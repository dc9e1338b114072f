namespace Ostrel.Zelkor.Mission;

/// <summary>Tells a driver in time that he comes too fast for a corner: if he brakes at once he gets round.</summary>
public sealed class CornerPace
{
    /// <summary>Metres before a corner in which he has to be slow enough.</summary>
    internal const float TurnsIn = 12;

    /// <summary>He needs so many seconds to find the brake, and slows down by so many m/s each second.</summary>
    private const float FindsBrake = 1.3f, Slows = 11;

    /// <summary>The share of the speed at which he was warned from which on he is slow enough.</summary>
    private const float SlowEnough = 0.94f;

    /// <summary>How fast a newcomer gets round a corner, in m/s, over the degrees by which it turns.</summary>
    private static readonly Curve speeds = Curve.Linear((40, 22), (65, 15), (120, 11));

    public bool IsTooFast { get; private set; }

    /// <param name="way">From him to the corner.</param>
    /// <param name="turn">In degrees.</param>
    public void Look(Vector3 velocity, Vector3 way, float turn)
    {
        (velocity, way) = (velocity with { Y = 0 }, way with { Y = 0 });
        var (speed, left, slowest) = (velocity.Length(), way.Length() - TurnsIn, speeds[turn]);
        var fastest = MathF.Sqrt(slowest * slowest + 2 * Slows * MathF.Max(0, left - speed * FindsBrake));
        IsTooFast = left > 0 && Vector3.Dot(velocity, way) > speed * way.Length() / 2 && speed > fastest * (IsTooFast ? SlowEnough : 1);
    }

    public void Forget() => IsTooFast = false;
}
