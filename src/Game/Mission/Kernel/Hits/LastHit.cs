namespace Ostrel.Zelkor.Mission;

/// <summary>The latest hit that an entity took. To forget it, replace the whole record.</summary>
public sealed class LastHit
{
    private bool isHit;

    public float Damage;
    public int DamagerId;
    public float Time = float.MinValue;
    public Vector3 HitPosition;
    public Vector3 HitDirection;
    public DamageType DamageType;

    /// <summary>Whether <see cref="SetHit"/> was ever called.</summary>
    public bool IsHit => isHit;

    public void SetHit(float damage, int damagerId, float time, Vector3 hitPosition, Vector3 hitDirection, DamageType damageType)
    {
        isHit = true;
        (Damage, DamagerId, Time) = (damage, damagerId, time);
        (HitPosition, HitDirection, DamageType) = (hitPosition, hitDirection, damageType);
    }
}
