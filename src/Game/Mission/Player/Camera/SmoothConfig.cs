namespace Ostrel.Zelkor.Mission;

/// <summary>Brings in the changes of a new configuration within half a second.</summary>
internal sealed class SmoothConfig
{
    private const float SmoothChangeDistancePeriod = 0.3f;

    private float timer = SmoothChangeDistancePeriod;
    private float fromDistance, toDistance, fromTilt, toTilt;
    private Vector3 fromOffset, toOffset;

    public float Distance { get; private set; }
    public Vector3 Offset { get; private set; }

    /// <summary>In degrees, downwards.</summary>
    public float Tilt { get; private set; }

    public void Change(float distance, Vector3 offset, bool atOnce, float tilt = 0)
    {
        (fromTilt, toTilt) = (Tilt, tilt);
        (fromDistance, toDistance, fromOffset, toOffset) = (Distance, distance, Offset, offset);
        timer = atOnce ? SmoothChangeDistancePeriod : 0;
        Advance(0);
    }

    /// <summary>Makes all changes complete at once.</summary>
    public void Finish() => Advance(SmoothChangeDistancePeriod);

    public void Advance(float deltaTime)
    {
        timer += deltaTime;
        // Quick under way, gentle at both ends.
        var left = 1 - Maths.Clamp01(timer / SmoothChangeDistancePeriod);
        var done = 1 - left * left * left * (4 - 3 * left);
        (Distance, Offset, Tilt) = (Maths.Lerp(fromDistance, toDistance, done), Maths.Lerp(fromOffset, toOffset, done), Maths.Lerp(fromTilt, toTilt, done));
    }
}
