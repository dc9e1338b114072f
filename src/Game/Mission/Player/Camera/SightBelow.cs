namespace Ostrel.Zelkor.Mission;

/// <summary>Turns the view down to the place towards which the player falls, while he does not turn it himself.</summary>
internal struct SightBelow
{
    private const float
        HandRests = 0.7f, // seconds without look input after which the view turns
        TurnSpeed = 4; // how fast it turns, per second

    /// <summary>The least and the greatest angle down, in degrees.</summary>
    private const float Flattest = 25, Steepest = 65;

    /// <summary>Metres above the place at which the view may be steepest. After landing it is level again.</summary>
    private const float High = 20;

    /// <summary>Metres from the place, seen from above, within which the view keeps its direction.</summary>
    private const float Near = 6;

    private const float
        Elsewhere = 5, // metres: a place farther from the last one is a new one
        Begins = 1.5f; // seconds in which the turn to a new place begins gently

    private Vector3? place;
    private Vector3 last;
    private float rested, led;

    /// <summary>Call it every frame.</summary>
    public void Set(Vector3 below) => place = below;

    /// <returns>Whether it turns the view now.</returns>
    public bool Turn(ref DummyStats stats, Vector3 from, bool isTurnedByHand, float deltaTime)
    {
        rested = isTurnedByHand ? 0 : rested + deltaTime;
        var seen = place;
        place = null;
        if (seen is not { } below || rested < HandRests)
        {
            led = 0;
            return false;
        }
        led = Vector3.Distance(last, below) > Elsewhere ? 0 : led + deltaTime;
        last = below;
        var flat = (below - from) with { Y = 0 };
        var ahead = Maths.Normalise(flat.Length() > Near ? flat : Vector3.Transform(Vector3.UnitZ, stats.ReqRotation) with { Y = 0 });
        var drop = from.Y - below.Y;
        var down = Math.Clamp(MathF.Atan2(drop, flat.Length()) * Maths.ToDegrees, Flattest, Maths.Lerp(Flattest, Steepest, Maths.Clamp01(drop / High)))
            * Maths.ToRadians;
        CameraUtils.TurnTowards(ref stats, Maths.LookRotation(ahead * MathF.Cos(down) - Vector3.UnitY * MathF.Sin(down)),
            Maths.PerFrame(TurnSpeed * Maths.Clamp01(led / Begins) / 60, deltaTime));
        return true;
    }
}
