namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Notices that a limp body cannot get up, because it is wedged in or never quite at rest, and finds the nearest ground with room to stand.
/// </summary>
internal sealed class StuckBody(LayerMask ground)
{
    private const float
        Patience = 5, // seconds in one place after which the body is stuck
        FarEnough = 1.5f; // metres to another place

    /// <summary>Ground is looked for on rings around the body, in metres.</summary>
    private const float
        Ring = 0.8f, // from one ring to the next
        FarthestRing = 12,
        Above = 1.5f, Below = 40, // from the hips up and down
        SteepestGround = 0.8f; // the height of the ground's normal, which is 1 on level ground

    /// <summary>The places on a ring.</summary>
    private const int Ways = 8;

    /// <summary>The room that somebody needs to stand, in metres.</summary>
    private const float Radius = 0.3f, Height = 1.8f, Lift = 0.25f;

    private readonly QueryFilter filter = new(ground);
    private Vector3 lastPlace;
    private float since = Time.Now;

    public void Forget() => since = Time.Now;

    /// <summary>Call it in every frame in which the body lies but could get up.</summary>
    public bool IsStuck(Vector3 hips, out Vector3 place)
    {
        place = default;
        if (Vector3.DistanceSquared(hips, lastPlace) > FarEnough * FarEnough) (lastPlace, since) = (hips, Time.Now);
        if (Time.Now - since < Patience) return false;
        since = Time.Now;
        return FindRoom(hips, out place);
    }

    /// <summary>The nearest ground with room to stand. A place behind a wall is taken only if there is no other.</summary>
    public bool FindRoom(Vector3 hips, out Vector3 place) => FindRoom(hips, inSight: true, out place) || FindRoom(hips, inSight: false, out place);

    private bool FindRoom(Vector3 hips, bool inSight, out Vector3 place)
    {
        var from = hips + Vector3.UnitY * Lift;
        for (var ring = 0f; ring <= FarthestRing; ring += Ring)
            for (var i = 0; i < Ways; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / Ways);
                var above = hips + new Vector3(sin * ring, Above, cos * ring);
                place = default;
                if (!Physics.Ray(above, -Vector3.UnitY, Above + Below, out var hit, filter) || hit.Normal.Y < SteepestGround) continue;
                place = hit.Point;
                if (inSight && Physics.Line(from, place + Vector3.UnitY * Height / 2, out _, filter)) continue;
                if (Physics.IsFree(Form.Capsule(place + Vector3.UnitY * (Radius + Lift), place + Vector3.UnitY * (Height - Radius), Radius), filter))
                    return true;
            }
        place = default;
        return false;
    }
}
