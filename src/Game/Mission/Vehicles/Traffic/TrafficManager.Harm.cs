using static Ostrel.Zelkor.Mission.TrafficCar;

namespace Ostrel.Zelkor.Mission;

/// <summary>
/// What happens to the cars when they are hit. A driving car is handed over to the manager of cars with a mind, which deals with the hit. A parked car is
/// moved by physics from then on.
/// </summary>
public sealed partial class TrafficManager
{
    /// <summary>In newton seconds: the player can push a car less than this without any effect.</summary>
    private const float PlayerIgnoreCollisionImpulseThreshold = 5;

    /// <summary>The most drivers who flee at a time. More would only run into each other.</summary>
    private const int MostFleeing = 3;

    /// <summary>Cars of the traffic that flee or recover from a crash. They will come back, so no new cars appear for them.</summary>
    private readonly List<int> upset = [];

    private int lastAlarm = -1;

    public override void Hit(HitParams hitParams)
    {
        if (HandOver<IHitReceiverManager>(hitParams.OwnerId) is { } other)
        {
            other.Hit(hitParams);
            return;
        }
        if (Find(hitParams.OwnerId) is not { } car) return;
        AbortBoarding(car);
        ShowHit(hitParams);
        Hurt(car, hitParams.Damage);
        var isPlayer = hitParams.OtherId == playerManager.GetPlayerID();
        if (IsOver(car))
        {
            if (isPlayer) brawlScoreManager.OnBrawlAction(car.Info.Kindred == Kindred.None ? "Brawl/CivilCar" : "Brawl/PoliceCar");
            Destroy(car, isPlayer);
        }
        else if (isPlayer && hitParams.Damage > 0) policeManager.PlayerCreateCriminal(Criminal.RangeHitCar, car.Id, playerManager.GetPlayerPosition());
    }

    public override void CollisionEnter(int ownerID, int otherID, Contact collision)
    {
        if (Find(ownerID) is not { } car) return;
        // A led car touches the road all the time, and other led cars in narrow bends.
        if (car.CurrentState == State.Simple && collision.OtherBody is null or { IsKinematic: true }) return;
        var impulse = collision.Impulse.Length();
        if (otherID == playerManager.GetPlayerID() && impulse < PlayerIgnoreCollisionImpulseThreshold) return;
        // A thing that lies on a standing car has not run into it. If it counted, the driver would never go on.
        if (car is { CurrentState: State.Simple, Velocity: < Rest } && collision.ClosingSpeed < Rest
            && collision.OtherRoot.Get<IVehiclePresenter>() is null) return;
        if (VehicleUtils.NeedDropToRagdoll(collision, car.Info, car.Presenter))
            VehicleUtils.DropAllNPCToRagdollInVehicle(ref car.NPCSits, car.Status, car.Presenter, npcManager, poolManager);
        Hurt(car, VehicleUtils.GetBlow(collision, car.Info, car.Info.Mass));
        if (IsOver(car))
        {
            // A led car was as firm as a wall. Its wreck weighs no more than a car, so the other one drives on.
            var wasLed = car.CurrentState == State.Simple;
            Destroy(car, playerManager.IsCarIDPlayer(otherID) && VehicleUtils.HasRolled(collision.OtherBody));
            if (wasLed && collision.OtherBody is { IsKinematic: false } hitter) hitter.Velocity = hitter.VelocityBefore;
            return;
        }
        // Two cars that lean on each other touch all the time. Light touches do not count, or both would wait for ever.
        if (car.CurrentState == State.Simple || impulse > car.Info.Mass * 0.2f) car.BumpWaitingTime = 0;
        if (car.CurrentState != State.Simple) return;
        // A car that has only just come back to the traffic still stands, whatever its speed says.
        var (speed, ahead) = (car.LinearVelocity == default ? 0 : car.Velocity, car.Transform.Forward);
        ConvertCarTo(State.Physics, car);
        if (collision.OtherBody is not { } other) return;
        car.Body!.Velocity = ahead * speed;
        other.Velocity = other.VelocityBefore;
    }

    public override void Explode(
        int id, int initiatorID, Vector3 closestPoint, Vector3 explosionDirection, float damage, DamageType damageType, float force, ForceMode applyForceMode)
    {
        if (Find(id) is not { } car) return;
        if (car.Status.CurrentHealth - damage <= 0 && !car.Info.Invulnerable)
        {
            car.Status.CurrentHealth -= damage;
            Destroy(car, initiatorID == playerManager.GetPlayerID());
        }
        else if (HandOver<IExplodableManager>(id) is { } other)
            other.Explode(id, initiatorID, closestPoint, explosionDirection, damage, damageType, force, applyForceMode);
        else
        {
            Hurt(car, damage);
            BodyOf(car).AddForce(explosionDirection * force, applyForceMode);
        }
    }

    public override void Kick(int id, KickParametrs parameters, Vector3 kickPos, Vector3 kickDir)
    {
        if (HandOver<IKickableManager>(id) is { } other)
        {
            other.Kick(id, parameters, kickPos, kickDir);
            return;
        }
        if (Find(id) is not { } car) return;
        soundManager.Play(SoundType.HitCarHard, kickPos, 0);
        Hit(new()
        {
            OwnerId = id, OtherId = playerManager.GetPlayerID(), Damage = parameters.Damage, DamageType = DamageType.Blunt, HitPos = kickPos, HitDir = kickDir,
        });
        // The hit may have destroyed the car.
        if (Find(id) != car) return;
        var body = BodyOf(car);
        VehicleUtils.KickVehicle(body, parameters.GetForceByMass(body.Mass), kickPos, kickDir);
    }

    public override bool Grab(int id, Vector3 velocity)
    {
        if (Find(id) is not { } car) return false;
        car.Status.IsTelekinesisActive = true;
        if (HandOver<ITelekinesisReactable>(id) is { } other)
        {
            other.Grab(id, velocity);
            return true;
        }
        var body = BodyOf(car);
        (body.IsContinuous, body.Velocity) = (true, velocity);
        return true;
    }

    public override void Drag(int id, Vector3 atPosition, Vector3 velocity)
    {
        if (HandOver<IRopeDraggableManager>(id) is { } other)
        {
            other.Drag(id, atPosition, velocity);
            return;
        }
        if (Find(id) is not { } car) return;
        var body = BodyOf(car);
        (body.Velocity, body.AngularVelocity) = (default, default);
        body.AddForceAt(velocity, atPosition, ForceMode.VelocityChange);
    }

    public void ApplyJumperForce(int id, Vector3 force)
    {
        if (HandOver<IJumperReactableManager>(id) is { } other) other.ApplyJumperForce(id, force);
        else if (Find(id) is { } car) BodyOf(car).AddForce(force, ForceMode.VelocityChange);
    }

    /// <summary>A driver who gets into a fight is handed over, so that he can react to it. One in each frame; the others are told again soon.</summary>
    public void IDInBattlefield(int objID, int bfID, bool idIsMemberBf, Vector3 bfCenter, float bfRadius)
    {
        if (lastAlarm == World.Clock.Frame || Find(objID) is not { Parking: false } car || car.Info.Kindred == Kindred.None && !HasRoomToFlee(car)) return;
        if (HandOver<ISmartCarManager>(objID) is not null) lastAlarm = World.Clock.Frame;
    }

    /// <summary>Whether a driver can flee. In a row or on a crossing he would run into the next car, whose driver would flee as well, and so on.</summary>
    private bool HasRoomToFlee(TrafficCar car) =>
        car is { CurrentState: State.Simple, HeldUp: 0, HasRightOfWay: false, Accelerate: true, Velocity: > 2, AfterNext.IsCrossing: false }
        && CountUpset() < MostFleeing;

    public override void AttachAerostat(int targetID, Vector3 worldAttachPoint)
    {
        if (Find(targetID) is not { Status.AerostatController: null, Info.IgnoreAerostat: false } car || transformerManager.IsTransformer(targetID)) return;
        if (car.Parking || car.Status.NpcStatus is null)
        {
            BodyOf(car);
            base.AttachAerostat(targetID, worldAttachPoint);
        }
        else HandOver<IAerostatAttacherManager>(targetID)?.AttachAerostat(targetID, worldAttachPoint);
    }

    public override void UpdateStatusEffect(StatusEffectStuff stuff)
    {
        if (stuff is DanceStatusEffectStuff && Find(stuff.TargetID) is { CurrentState: State.Simple } car) ConvertCarTo(State.Physics, car);
        base.UpdateStatusEffect(stuff);
    }

    public override void RemoveStatusEffect(StatusEffectStuff stuff)
    {
        if (stuff is DanceStatusEffectStuff && Find(stuff.TargetID) is { CurrentState: State.Simple } car) ConvertCarTo(State.Physics, car);
        base.RemoveStatusEffect(stuff);
    }

    // ---- Police ----

    public bool MovesSearch => true;

    public void GetAlivePolicemansPositions(List<Policeman> positions)
    {
        positions.Clear();
        foreach (var car in Held) VehicleUtils.FillPolicemansPositionsFromVehicle(positions, car.Presenter, car.Status);
    }

    public bool MakePolicemanActive(int ID)
    {
        if (Find(ID) is not { Status: { IsDead: false, NpcStatus: { } people } }
            || !people.Exists(static one => one is { IsDead: false, NPCInfo.Fraction: FractionType.Police }))
            return false;
        smartCarManager.AddVehicleControl(RemoveVehicleControl(ID)!);
        return true;
    }

    public bool IsIDPoliceman(int ID) => Find(ID)?.Status.NpcStatus?.Exists(static one => one?.NPCInfo.Fraction == FractionType.Police) ?? false;

    // ---- Common steps ----

    private int CountUpset()
    {
        for (var i = upset.Count - 1; i >= 0; i--)
            if (!smartCarManager.IsContainsParentId(upset[i])) upset.RemoveAt(i);
        return upset.Count;
    }

    /// <summary>Hands a driving car over to the manager that takes the call instead. Null for a parked car, and for an id that is not held.</summary>
    private T? HandOver<T>(int id) where T : class
    {
        if (Find(id) is not { Parking: false } car) return null;
        if (car.Info.PreferedBehaviourType != CarBehaviourType.PoliceCar && !upset.Contains(id)) upset.Add(id);
        smartCarManager.AddVehicleControl(RemoveVehicleControl(id)!);
        return smartCarManager as T;
    }

    /// <summary>Lets physics move the car. Somebody who was about to get in gives up.</summary>
    private Body BodyOf(TrafficCar car)
    {
        if (car.CurrentState == State.Simple) ConvertCarTo(State.Physics, car);
        AbortBoarding(car);
        return car.Body!;
    }

    private void Destroy(TrafficCar car, bool byPlayer)
    {
        var wreck = WreckOf(car);
        var fact = new TrafficManagerContainer(car.Id)
        {
            IsPlayerKill = byPlayer, IsCopVehicle = byPlayer && wreck.IsPoliceVehicle,
        };
        if (byPlayer) CreditPlayer(car);
        VehicleUtils.DropAllNPCToRagdollInVehicle(ref car.NPCSits, car.Status, car.Presenter, npcManager, poolManager);
        DestroyVehicle(car);
        factManager.SendEvent(fact);
    }
}
