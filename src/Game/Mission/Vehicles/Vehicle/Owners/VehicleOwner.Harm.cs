namespace Ostrel.Zelkor.Mission;

/// <summary>How hits, blasts and kicks act on the vehicles.</summary>
public abstract partial class VehicleOwner<T>
{
    private readonly SimpleDirectedVFXParameters hitVFXParams = new(VisualEffectType.HitSparks);

    public bool IsHitTargetLivelyAndNotDead(int targetID, Vector3 hitPos, Vector3 hitDir) => Find(targetID) is { Status.IsDead: false };

    public virtual void Hit(HitParams hitParams)
    {
        if (Find(hitParams.OwnerId) is not { } vehicle) return;
        if (!HitCrew(vehicle, hitParams))
        {
            ShowHit(hitParams);
            Hurt(vehicle, hitParams.Damage);
        }
        foreach (var occupant in vehicle.Status.NpcStatus ?? []) occupant?.AttackedByID(hitParams.OtherId);
        var isOver = IsOver(vehicle);
        if (hitParams.OtherId == playerManager.GetPlayerID() && hitParams.Damage > 0)
        {
            if (isOver) CreditPlayer(vehicle);
            else policeManager.PlayerCreateCriminal(Criminal.RangeHitCar, vehicle.Id, playerManager.GetPlayerPosition());
        }
        if (isOver) DestroyVehicle(vehicle);
    }

    public void HitMelee(HitParams hitParams) => Hit(hitParams);

    public void HitByVoidZone(int targetID, int zoneOwnerID, float damage, DamageType damageType, Vector3 closestPoint) => Hit(new()
    {
        OwnerId = targetID, OtherId = zoneOwnerID, Damage = damage, DamageType = damageType, HitPos = closestPoint, HitDir = Vector3.UnitY,
    });

    public virtual void CollisionEnter(int ownerID, int otherID, Contact collision)
    {
        if (Find(ownerID) is not { } vehicle) return;
        Hurt(vehicle, VehicleUtils.GetBlow(collision, vehicle.Info, vehicle.Info.Mass));
        if (!IsOver(vehicle)) return;
        if (playerManager.IsCarIDPlayer(otherID) && VehicleUtils.HasRolled(collision.OtherBody)) CreditPlayer(vehicle);
        DestroyVehicle(vehicle);
    }

    public virtual void Explode(
        int id, int initiatorID, Vector3 closestPoint, Vector3 explosionDirection, float damage, DamageType damageType, float force, ForceMode applyForceMode)
    {
        if (Find(id) is not { } vehicle) return;
        Hurt(vehicle, damage);
        if (!IsOver(vehicle))
        {
            Blow(vehicle, explosionDirection * force, applyForceMode);
            return;
        }
        if (initiatorID == playerManager.GetPlayerID()) CreditPlayer(vehicle);
        DestroyVehicle(vehicle);
    }

    /// <summary>The blast of an explosion moves a vehicle that has outlived it. Heavy ones hardly move.</summary>
    protected virtual void Blow(T vehicle, Vector3 force, ForceMode mode) => vehicle.Body?.AddForce(force, ForceMode.Impulse);

    public virtual void Kick(int id, KickParametrs parameters, Vector3 kickPos, Vector3 kickDir)
    {
        if (Find(id) is not { } vehicle) return;
        Hit(new()
        {
            OwnerId = id, OtherId = playerManager.GetPlayerID(), Damage = parameters.Damage, DamageType = DamageType.Blunt, HitPos = kickPos, HitDir = kickDir,
        });
        // The hit may have destroyed the vehicle.
        if (Find(id) == vehicle && vehicle.Body is { } body) VehicleUtils.KickVehicle(body, parameters.GetForceByMass(body.Mass), kickPos, kickDir);
    }

    public virtual void Drag(int id, Vector3 atPosition, Vector3 velocity) => Find(id)?.Body?.AddForceAt(velocity, atPosition, ForceMode.VelocityChange);

    public virtual void Push(int id, Vector3 velocity) => Grab(id, velocity);

    public virtual bool Grab(int id, Vector3 velocity)
    {
        if (Find(id) is not { } vehicle) return false;
        vehicle.Status.IsTelekinesisActive = true;
        if (vehicle.Body is { } body) (body.IsContinuous, body.Velocity) = (true, velocity);
        return true;
    }

    public virtual void GrabEnd(int id)
    {
        if (Find(id) is not { } vehicle) return;
        vehicle.Status.IsTelekinesisActive = false;
        if (vehicle.Body is { } body) body.IsContinuous = false;
    }

    public Transform? GetTransformForGrab(int id) => Find(id)?.Transform;

    /// <summary>Whether the hit struck somebody inside, and not the vehicle.</summary>
    protected virtual bool HitCrew(T vehicle, in HitParams hit) => false;

    /// <summary>Takes health, unless the vehicle is invulnerable.</summary>
    protected void Hurt(T vehicle, float damage)
    {
        if (!vehicle.Info.Invulnerable) vehicle.Status.CurrentHealth -= damage;
        RefreshDamageEffect(vehicle);
    }

    /// <summary>Whether the vehicle's health has run out, and it is not a wreck yet.</summary>
    protected static bool IsOver(T vehicle) => vehicle.Status is { CurrentHealth: <= 0, IsDead: false };

    /// <summary>Counts the vehicle as destroyed by the player.</summary>
    protected virtual void CreditPlayer(T vehicle)
    {
        policeManager.PlayerCreateCriminal(Criminal.KillCar, vehicle.Id, playerManager.GetPlayerPosition());
        expManager.AddExperience(ExperienceGainEventType.DestroyVehicle);
    }

    /// <summary>What is reported about a vehicle that is about to become a wreck.</summary>
    protected VehicleDestroyedContainer WreckOf(T vehicle)
    {
        var wreck = new VehicleDestroyedContainer(IsPoliceCar(vehicle));
        // A bicycle does not explode, so its riders get up again.
        if (vehicle.Info.Prototype == VehiclePrototype.Bicycle) return wreck;
        foreach (var occupant in vehicle.Status.NpcStatus ?? [])
            if (occupant is { IsDead: false }) wreck.PeopleInCar++;
        return wreck;
    }

    /// <summary>Whether the vehicle counts as one of the police.</summary>
    protected virtual bool IsPoliceCar(T vehicle) => vehicle.Info is CarInfo { PreferedBehaviourType: CarBehaviourType.PoliceCar };

    /// <summary>Replaces the vehicle by a wreck, and tells the quest, which may need the vehicle.</summary>
    protected virtual void DestroyVehicle(T vehicle)
    {
        var id = vehicle.Id;
        // Otherwise the flames would stay on the presenter, and burn on the next vehicle that it shows.
        statusEffectManager.RemoveAllTargetStatusEffects(id);
        if (RemoveVehicleControl(id) is { } status) destroyedVehiclesManager.DestroyVehicle(status);
        questManager.GetActionReceiver().VehicleWasDestroy(id);
    }

    protected virtual void ShowHit(in HitParams hit)
    {
        if (hit.DamageType is DamageType.Blunt or DamageType.Slice) soundManager.Play(SoundType.HitCarLight, hit.HitPos, 0);
        if (hit.DamageType != DamageType.Bullet) return;
        hitVFXParams.Set(hit.HitPos, -hit.HitDir);
        vfxManager.EmitEffect(hitVFXParams);
    }
}
