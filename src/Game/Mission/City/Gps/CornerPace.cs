namespace Ostrel.Zelkor.Mission;

/// <summary>Notices when a driver is too fast for the next corner, early enough to warn him before he has to brake.</summary>
public sealed class CornerPace
{
    /// <summary>Metres before a corner at which the car has to be slow enough.</summary>
    internal const float TurnsIn = 12;

    private const float
        FindsBrake = 1.3f, // seconds until the driver brakes
        Slows = 11; // metres a second by which the car slows down in each second

    /// <summary>A warning ends only when the car is slower than this share of the speed above which warnings begin. Otherwise it would flicker.</summary>
    private const float SlowEnough = 0.94f;

    /// <summary>How fast a beginner gets round a corner, in m/s, depending on the degrees of the turn.</summary>
    private static readonly Curve speeds = Curve.Linear((40, 22), (65, 15), (120, 11));

    public bool IsTooFast { get; private set; }

    /// <param name="way">From the driver to the corner.</param>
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
