namespace Ostrel.Zelkor.Mission;

/// <summary>Brings in the changes of a new configuration within half a second.</summary>
internal sealed class SmoothConfig
{
    /// <summary>In seconds.</summary>
    private const float
        Usual = 0.3f, // also for a player who is up again: he needs his crosshair
        Falls = 0.6f; // when he is knocked down, because the view may have to turn far

    private float timer = Usual;
    private float fromDistance, toDistance, fromLimp, toLimp;
    private Vector3 fromOffset, toOffset;

    public float Distance { get; private set; }
    public Vector3 Offset { get; private set; }

    /// <summary>How far the view is that of a limp body, from 0 to 1.</summary>
    public float Limp { get; private set; }

    public void Change(float distance, Vector3 offset, bool atOnce, bool isLimp = false)
    {
        (fromLimp, toLimp) = (Limp, isLimp ? 1 : 0);
        (fromDistance, toDistance, fromOffset, toOffset) = (Distance, distance, Offset, offset);
        timer = atOnce ? Falls : 0;
        Advance(0);
    }

    /// <summary>Makes all changes complete at once.</summary>
    public void Finish() => Advance(Falls);

    public void Advance(float deltaTime)
    {
        timer += deltaTime;
        // Quick under way, gentle at both ends.
        var left = 1 - Maths.Clamp01(timer / (toLimp > fromLimp ? Falls : Usual));
        var done = 1 - left * left * left * (4 - 3 * left);
        (Distance, Offset, Limp) = (Maths.Lerp(fromDistance, toDistance, done), Maths.Lerp(fromOffset, toOffset, done), Maths.Lerp(fromLimp, toLimp, done));
    }
}
