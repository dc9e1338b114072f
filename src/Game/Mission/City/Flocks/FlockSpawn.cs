namespace Ostrel.Zelkor.Mission;

public enum FlockPrototype
{
    Bird = 0,
    Fish = 1,
}

/// <summary>A place that a flock visits.</summary>
/// <param name="LimitBound">As the object sees it.</param>
public readonly record struct Anchor(Bounds LimitBound, Transform LimitAnchor)
{
    public Vector3 GetWorldCenter() => LimitAnchor.ToWorld(LimitBound.Center);
    public bool InBounds(Vector3 point) => LimitBound.Has(LimitAnchor.ToLocal(point));
}

/// <summary>Where a flock rests until the player comes near.</summary>
public sealed class FlockSpawn : Component
{
    internal FlockPrototype flockPrototype;

    /// <summary>The player scares the flock away in here. In the object's own axes.</summary>
    internal Bounds scareBound;

    /// <summary>One member on each.</summary>
    internal Transform[] spawnPositions = [];

    internal Anchor[] anchors = [];

    /// <summary>The flock may appear before the player's eyes, such as fish out of the deep.</summary>
    internal bool spawnInFrustrum;

    public FlockPrototype FlockPrototype => flockPrototype;
    public IReadOnlyList<Transform> SpawnPositions => spawnPositions;
    public IReadOnlyList<Anchor> Anchors => anchors;
    public bool SpawnInFrustrum => spawnInFrustrum;
    public Vector3 SpawnWorldCenter => Transform.ToWorld(scareBound.Center);

    /// <summary>Some flock is using it.</summary>
    public bool Occupied { get; internal set; }

    public bool InScareBound(Vector3 point) => scareBound.Has(Transform.ToLocal(point));

    protected override void OnCheck() => Require(spawnPositions.Length > 0 && anchors.Length > 0);
}

/// <summary>Knows where flocks rest in a location.</summary>
public sealed class SpawnFlockHelper : SectorHelper<FlockSpawn>;
