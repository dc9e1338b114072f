namespace Ostrel.Zelkor.Mission;

/// <summary>Where one bullet went.</summary>
public readonly record struct ShotResult
{
    public Hittable? ShootedHittable { get; init; }

    /// <summary>The runtime id of the thing that was hit; −1 if it has none.</summary>
    public int ShootedHittableID { get; init; }

    /// <summary>The end of the ray when it missed.</summary>
    public Vector3 HitPosition { get; init; }

    /// <summary>The whole length of the ray, even if it hit something before its end.</summary>
    public Vector3 ShootDirection { get; init; }

    public Vector3 SurfaceNormal { get; init; }
    public float RayLength { get; init; }
    public bool Missed { get; init; }
}
