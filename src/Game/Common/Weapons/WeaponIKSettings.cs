namespace Ostrel.Zelkor.Common;

/// <summary>How the hands hold a gun.</summary>
public sealed class WeaponIKSettings
{
    /// <summary>The bone that carries the points of <see cref="IKPointsPrefab"/>.</summary>
    public HumanBone IKParent;

    public RotateLimiter RotationLimiter = new();

    /// <summary>A template with <see cref="WeaponIKPoints"/>.</summary>
    public Template? IKPointsPrefab;

    /// <summary>Metres by which a shot pushes the hands back.</summary>
    public float IKRecoilShift = 0.1f;

    /// <summary>How much the left hand follows the gun in the course of a reload, from 0 to 1.</summary>
    public Curve? ReloadLeftHandIKWeightCurve;

    /// <summary>How much the hands follow their points, depending on the seconds since the last shot.</summary>
    public Curve? ScatterIKWeightCurve;

    public float GetScatterIKWeightCurveLength() => ScatterIKWeightCurve is { Keys.Length: > 0 } curve ? curve.Last.Time : 0;

    /// <summary>A copy whose limiter can be changed alone.</summary>
    public WeaponIKSettings Clone()
    {
        var copy = (WeaponIKSettings)MemberwiseClone();
        copy.RotationLimiter = RotationLimiter.Clone();
        return copy;
    }
}

/// <summary>Where the arms reach on a gun's model.</summary>
public sealed class WeaponIKPoints : Component
{
    public Transform RightHandPoint = null!;
    public Transform RightElbowPoint = null!;
    public Transform LeftHandPoint = null!;
    public Transform WeaponPivot = null!;

    protected override void OnCheck()
    {
        Require(RightHandPoint is not null);
        Require(RightElbowPoint is not null);
        Require(LeftHandPoint is not null);
        Require(WeaponPivot is not null);
    }
}

/// <summary>Marks the end of a barrel.</summary>
public sealed class WeaponMuzzlePseudoTag : Component;

/// <summary>Marks where a gun's second shot effect appears.</summary>
public sealed class WeaponSubShootVFXPseudoTag : Component;
