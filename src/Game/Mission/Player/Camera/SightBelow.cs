namespace Ostrel.Zelkor.Mission;

/// <summary>Turns a view down to what somebody falls towards, for as long as no hand turns it.</summary>
internal struct SightBelow
{
    /// <summary>Seconds after which a hand is at rest, and how fast the view turns then, per second.</summary>
    private const float HandRests = 0.7f, TurnSpeed = 4;

    /// <summary>Degrees down between which he sees what lies below and what lies ahead.</summary>
    private const float Flattest = 25, Steepest = 65;

    /// <summary>Metres above it from which on he may look so steeply. Once he has landed he looks ahead again.</summary>
    private const float High = 20;

    /// <summary>Metres within which it has no direction.</summary>
    private const float Near = 6;

    /// <summary>What is further from the last place, in metres, is another one, and seconds in which the turn to it begins.</summary>
    private const float Elsewhere = 5, Begins = 1.5f;

    private Vector3? place;
    private Vector3 last;
    private float rested, led;

    /// <summary>Every frame.</summary>
    public void Set(Vector3 below) => place = below;

    /// <returns>Whether it holds the view.</returns>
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
        var down = Math.Clamp(MathF.Atan2(drop, flat.Length()) * Maths.ToDegrees, Flattest, Maths.Lerp(Flattest, Steepest, Maths.Clamp01(drop / High))) * Maths.ToRadians;
        CameraUtils.TurnTowards(ref stats, Maths.LookRotation(ahead * MathF.Cos(down) - Vector3.UnitY * MathF.Sin(down)), Maths.PerFrame(TurnSpeed * Maths.Clamp01(led / Begins) / 60, deltaTime));
        return true;
    }
}
