namespace Ostrel.Zelkor.Mission;

/// <summary>Brings distance and offset of a new configuration in within half a second.</summary>
internal sealed class SmoothConfig
{
    private const float SmoothChangeDistancePeriod = 0.5f;

    private float timer = SmoothChangeDistancePeriod;
    private float fromDistance, toDistance;
    private Vector3 fromOffset, toOffset;

    public float Distance { get; private set; }
    public Vector3 Offset { get; private set; }

    public void Change(float distance, Vector3 offset, bool atOnce)
    {
        (fromDistance, toDistance, fromOffset, toOffset) = (Distance, distance, Offset, offset);
        timer = atOnce ? SmoothChangeDistancePeriod : 0;
        Advance(0);
    }

    public void Advance(float deltaTime)
    {
        timer += deltaTime;
        // Quick under way, gentle at both ends.
        var left = 1 - Maths.Clamp01(timer / SmoothChangeDistancePeriod);
        var done = 1 - left * left * left * (4 - 3 * left);
        (Distance, Offset) = (Maths.Lerp(fromDistance, toDistance, done), Maths.Lerp(fromOffset, toOffset, done));
    }
}
