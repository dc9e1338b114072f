namespace Ostrel.Zelkor.Mission;

/// <summary>Adapts shots to the vehicle that the shooter sits in.</summary>
public interface IWeaponModificator
{
    Vector3 ClampDirection(Transform muzzle, Vector3 direction);

    /// <summary>Where the ray leaves the shooter's own vehicle.</summary>
    Vector3 BoundsExitPoint(Vector3 rayStart, Vector3 rayDirection, float rayDistance);
}

/// <summary>Leaves shots as they are.</summary>
public class DefaultWeaponModificator : IWeaponModificator
{
    public virtual Vector3 ClampDirection(Transform muzzle, Vector3 direction) => direction;
    public virtual Vector3 BoundsExitPoint(Vector3 rayStart, Vector3 rayDirection, float rayDistance) => rayStart;
}
