namespace Ostrel.Zelkor.Common;

/// <summary>Marks on a weapon's model where shots and empty shells come out, and where the left hand holds it.</summary>
public sealed class WeaponModelHelper : Component
{
    public Transform? WeaponMuzzle;
    public Transform? SleevesThrowPoint;
    public Transform? IKLeftHandTarget;

    /// <summary>A shot has left the muzzle: the moving parts of the model move now.</summary>
    public event Action? Fired;

    public void Fire() => Fired?.Invoke();
}
