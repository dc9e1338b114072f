namespace Ostrel.Zelkor.Mission;

/// <summary>The latest hit that an entity took. To forget it, replace the whole record.</summary>
public sealed class LastHit
{
    /// <summary>Metres from a limb. A hit farther away did not touch the body, which has moved since.</summary>
    private const float OnTheBody = 0.6f;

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

    /// <summary>Throws the limb that was hit, and the limp body with it.</summary>
    /// <param name="asWhole">Pushes the hips instead, because the push would drive the head of somebody who flew into a wall into that wall.</param>
    public void Throw(Body[] limbs, float force, bool asWhole = false)
    {
        var nearest = limbs[0];
        foreach (var limb in limbs)
        {
            if (DistanceTo(limb) < DistanceTo(nearest)) nearest = limb;
            limb.Velocity = Vector3.Zero;
        }
        var push = Maths.Normalise(HitDirection) * force;
        // A push far beside the body would whirl it to pieces.
        if (!asWhole && DistanceTo(nearest) < OnTheBody) nearest.AddForceAt(push, HitPosition, ForceMode.Impulse);
        else limbs[0].AddForce(push, ForceMode.Impulse);
    }

    private float DistanceTo(Body limb) => Vector3.Distance(limb.Transform.Position, HitPosition);
}
