namespace Ostrel.Zelkor.Mission;

/// <summary>Harm to the driver: shots that pass the car's body, and crashes that throw him out.</summary>
public sealed partial class CarPlayerActor
{
    /// <summary>The chance that a shot through the seat hits the driver, for vehicles that leave it to chance.</summary>
    internal float damageProbability = 0.5f;

    /// <summary>Shots through the driver hit him and not the car. On a bicycle both are hit.</summary>
    public override void Hit(HitParams hitParams)
    {
        if (!IsContainsParentId(hitParams.OwnerId) || playerManager.Immortal()) return;
        if (GetVehiclePrototype() == VehiclePrototype.Bicycle)
        {
            if (IsHitByChance()) HitDriver(hitParams, Seat.GetDamageCheckSitPosition()?.Position ?? hitParams.HitPos);
        }
        else if (hitParams.DamageType is not (DamageType.Simple or DamageType.Collision) && Seat.GetDamageCheckSitPosition() is { } place
            && ShotUtils.CheckBodyAtPositionHitted(hitParams.HitPos, hitParams.HitDir, place, Seat.GetDamageCheckCylinderRadius(),
                Seat.GetDamageCheckCylinderHeight(), out var hitPosition)
            && IsHitByChance())
        {
            HitDriver(hitParams, hitPosition);
            return;
        }
        base.Hit(hitParams);
    }

    public override void CollisionEnter(int ownerID, int otherID, Contact collision)
    {
        if (!IsContainsParentId(ownerID) || collision.Points.Length == 0) return;
        // Loose things at the kerb do not turn a car.
        if (pdoManager.IsContainsParentId(otherID)) VehicleBody.AngularVelocity = default;
        var isThrown = VehicleUtils.NeedDropToRagdoll(collision, vehicleInfo!, vehiclePresenterInstance!);
        base.CollisionEnter(ownerID, otherID, collision);
        if (!isThrown || isStopped || !HasVehicle) return;
        // The driver, dead or alive, flies on with the speed that the car had.
        var velocity = VehicleBody.VelocityBefore;
        PutDownBody();
        GiveBack();
        ragdollPlayerActor.Play(defaultActor, velocity);
    }

    public override void Explode(int id, int initiatorID, Vector3 closestPoint, Vector3 explosionDirection, float damage,
        DamageType damageType, float force, ForceMode applyForceMode)
    {
        Hit(new HitParams { OwnerId = id, OtherId = initiatorID, Damage = damage, DamageType = damageType,
            HitPos = vehicleTransform.Position, HitDir = explosionDirection });
        if (HasVehicle) VehicleBody.AddForceAt(explosionDirection * force * vehicleInfo.ExplosionForceMultiplier, closestPoint, applyForceMode);
    }

    private bool IsHitByChance() => !vehicleInfo!.DamagePlayerByProbability || World.Random.Range(0f, 1f) <= damageProbability;

    private void HitDriver(HitParams hit, Vector3 at) => playerManager.Hit(new HitParams
    {
        OwnerId = playerManager.GetPlayerID(),
        OtherId = hit.OtherId,
        Damage = hit.Damage,
        DamageType = hit.DamageType,
        HitPos = at,
        HitDir = hit.HitDir,
    });
}
