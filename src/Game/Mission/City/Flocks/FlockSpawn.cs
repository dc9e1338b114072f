namespace Ostrel.Zelkor.Mission;

public enum FlockPrototype
{
    Bird = 0,
    Fish = 1,
}

/// <summary>A place that a flock visits.</summary>
/// <param name="LimitBound">The size of the place, in the space of <paramref name="LimitAnchor"/>.</param>
public readonly record struct Anchor(Bounds LimitBound, Transform LimitAnchor)
{
    public Vector3 GetWorldCenter() => LimitAnchor.ToWorld(LimitBound.Center);
    public bool InBounds(Vector3 point) => LimitBound.Has(LimitAnchor.ToLocal(point));
}

/// <summary>Where a flock rests until the player comes near.</summary>
public sealed class FlockSpawn : Component
{
    internal FlockPrototype flockPrototype;

    /// <summary>The area in which the player scares the flock away, in the object's own space.</summary>
    internal Bounds scareBound;

    /// <summary>One member of the flock rests on each.</summary>
    internal Transform[] spawnPositions = [];

    internal Anchor[] anchors = [];

    /// <summary>Whether the flock may appear where the player sees it, such as fish that come up from the deep.</summary>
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
