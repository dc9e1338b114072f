/*
 * Passes harm from outside on to the character it is meant for. Each module looks the victim up by
 * its runtime id and leaves the effect to the container, which applies it in a later frame. An id
 * that is not held here is ignored without an error.
 */
namespace Ostrel.Zelkor.Mission;

public sealed class SmartNpcHitReceiverManager : SmartNpcModule, IHitReceiverManager
{
    public void Hit(HitParams hitParams)
    {
        // OwnerId is the one who gets hurt, and OtherId the one who did it.
        if (TryGetNpcContainer(hitParams.OwnerId, out var container)) container.Hit(hitParams);
    }

    public bool IsHitTargetLivelyAndNotDead(int targetID, Vector3 hitPos, Vector3 hitDir) =>
        TryGetNpcContainer(targetID, out var container) && !container.Status.IsDead;
}

public sealed class SmartNpcMeleeHitReceiverManager : SmartNpcModule, IMeleeHitReceiverManager
{
    public void HitMelee(HitParams hitParams)
    {
        if (TryGetNpcContainer(hitParams.OwnerId, out var container)) container.HitMelee(hitParams);
    }
}

public sealed class SmartNpcExplodableManager : SmartNpcModule, IExplodableManager
{
    public void Explode(int id, int initiatorID, Vector3 closestPoint, Vector3 explosionDirection, float damage,
        DamageType damageType, float force, ForceMode applyForceMode)
    {
        if (TryGetNpcContainer(id, out var container))
            container.Explode(initiatorID, closestPoint, explosionDirection, damage, damageType, force, applyForceMode);
    }
}

public sealed class SmartNpcVoidZoneReactable : SmartNpcModule, IVoidZoneReactable
{
    public void HitByVoidZone(int targetID, int zoneOwnerID, float damage, DamageType damageType, Vector3 closestPoint)
    {
        // A zone gives no direction, so the hit points straight up.
        if (TryGetNpcContainer(targetID, out var container))
            container.Hit(new() { OwnerId = targetID, OtherId = zoneOwnerID, Damage = damage, DamageType = damageType,
                HitPos = closestPoint, HitDir = Vector3.UnitY });
    }
}
