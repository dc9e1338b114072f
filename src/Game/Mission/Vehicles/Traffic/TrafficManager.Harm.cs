using static Ostrel.Zelkor.Mission.TrafficCar;

namespace Ostrel.Zelkor.Mission;

/// <summary>
/// What is done to the cars. A driving car that something happens to is handed over to where cars have minds of their own,
/// and the same is done to it there. A parked one becomes a body and takes it.
/// </summary>
public sealed partial class TrafficManager
{
    /// <summary>Newton seconds below which a car does not notice that the player leans on it.</summary>
    private const float PlayerIgnoreCollisionImpulseThreshold = 5;

    /// <summary>More at a time would only meet each other.</summary>
    private const int MostFleeing = 3;

    /// <summary>Cars of the streets that flee or come to themselves: they will be back, so nobody else comes for them.</summary>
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
            brawlScoreManager.OnBrawlAction(car.Info.Kindred == Kindred.None ? "Brawl/CivilCar" : "Brawl/PoliceCar");
            Destroy(car, isPlayer);
        }
        else if (isPlayer && hitParams.Damage > 0) policeManager.PlayerCreateCriminal(Criminal.RangeHitCar, car.Id, playerManager.GetPlayerPosition());
    }

    public override void CollisionEnter(int ownerID, int otherID, Contact collision)
    {
        if (Find(ownerID) is not { } car) return;
        // A led car touches the road all the time, and in narrow bends others that are led.
        if (car.CurrentState == State.Simple && collision.OtherBody is null or { IsKinematic: true }) return;
        var impulse = collision.Impulse.Length();
        if (otherID == playerManager.GetPlayerID() && impulse < PlayerIgnoreCollisionImpulseThreshold) return;
        // A felled tree against a wheel has not run into him: he would never drive on.
        if (car is { CurrentState: State.Simple, Velocity: < Rest } && collision.OtherBody!.Velocity.Length() < Rest && impulse < car.Info.Mass * Rest) return;
        if (VehicleUtils.NeedDropToRagdoll(collision, car.Info, car.Presenter))
            VehicleUtils.DropAllNPCToRagdollInVehicle(ref car.NPCSits, car.Status, car.Presenter, npcManager, poolManager);
        Hurt(car, VehicleUtils.GetBlow(collision, car.Info, car.Info.Mass));
        if (IsOver(car))
        {
            // It stood there as firm as a wall. Its wreck is no heavier than itself.
            var wasLed = car.CurrentState == State.Simple;
            Destroy(car, playerManager.IsCarIDPlayer(otherID));
            if (wasLed && collision.OtherBody is { IsKinematic: false } hitter) hitter.Velocity = collision.Velocity;
            return;
        }
        // Two that lean on each other touch all the time, and would wait for ever.
        if (car.CurrentState == State.Simple || impulse > car.Info.Mass * 0.2f) car.BumpWaitingTime = 0;
        if (car.CurrentState != State.Simple) return;
        // Having only just come back to the traffic it stands yet: at full speed it would shoot off into the next one.
        var (speed, ahead) = (car.LinearVelocity == default ? 0 : car.Velocity, car.Transform.Forward);
        if (IsTrifle(otherID, collision, car))
        {
            if (npcManager.IsContainsParentId(otherID)) return;
            var aside = car.Transform.Right * Maths.Sign(Vector3.Dot(collision.OtherBody!.Transform.Position - car.Transform.Position, car.Transform.Right));
            collision.OtherBody.Velocity = ahead * speed + (aside + Vector3.UnitY) * 3;
            return;
        }
        ConvertCarTo(State.Physics, car);
        if (collision.OtherBody is not { } other) return;
        car.Body!.Velocity = ahead * speed;
        other.Velocity = collision.Velocity;
    }

    /// <summary>
    /// Somebody's elbow, or a bin or a palm that lies in the road and is knocked aside. If everybody stopped for that, all who come after
    /// would end up in one heap.
    /// </summary>
    private bool IsTrifle(int otherId, Contact collision, TrafficCar car) => collision.OtherBody is { } other
        && other.Mass <= car.Info.Mass * (other.Object.Get<PseudoDynamicObject>() is null ? 0.1f : 0.2f)
        && collision.Impulse.Length() < car.Info.Mass * 0.3f && otherId != playerManager.GetPlayerID();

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
        // The hit may have destroyed it.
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

    /// <summary>Driving into a fight he begins to think for himself. One in a frame: the others are told of it again soon.</summary>
    public void IDInBattlefield(int objID, int bfID, bool idIsMemberBf, Vector3 bfCenter, float bfRadius)
    {
        if (lastAlarm == World.Clock.Frame || Find(objID) is not { Parking: false } car || car.Info.Kindred == Kindred.None && !HasRoomToFlee(car)) return;
        if (HandOver<ISmartCarManager>(objID) is not null) lastAlarm = World.Clock.Frame;
    }

    /// <summary>In a row or on a crossing he would flee into the next one, and that one into the next. So he stays where he is.</summary>
    private bool HasRoomToFlee(TrafficCar car) =>
        car is { CurrentState: State.Simple, HeldUp: 0, HasRightOfWay: false, Accelerate: true, Velocity: > 2, AfterNext.IsCrossing: false } && CountUpset() < MostFleeing;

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

    public bool IsMotorised => true;

    public void GetAlivePolicemansPositions(List<Policeman> positions)
    {
        positions.Clear();
        foreach (var car in Held) VehicleUtils.FillPolicemansPositionsFromVehicle(positions, car.Presenter, car.Status);
    }

    public bool MakePolicemanActive(int ID)
    {
        if (Find(ID) is not { Status: { IsDead: false, NpcStatus: { } people } } || !people.Exists(static one => one is { IsDead: false, NPCInfo.Fraction: FractionType.Police }))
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

    /// <summary>The one who takes the call instead, if the car drives. None for a parked car and for an id that is not held.</summary>
    private T? HandOver<T>(int id) where T : class
    {
        if (Find(id) is not { Parking: false } car) return null;
        if (car.Info.PreferedBehaviourType != CarBehaviourType.PoliceCar && !upset.Contains(id)) upset.Add(id);
        smartCarManager.AddVehicleControl(RemoveVehicleControl(id)!);
        return smartCarManager as T;
    }

    /// <summary>Makes it a body, and nobody gets in any more.</summary>
    private Body BodyOf(TrafficCar car)
    {
        if (car.CurrentState == State.Simple) ConvertCarTo(State.Physics, car);
        AbortBoarding(car);
        return car.Body!;
    }

    private void Destroy(TrafficCar car, bool byPlayer)
    {
        var fact = new TrafficManagerContainer(car.Id) { IsPlayerKill = byPlayer, IsCopVehicle = byPlayer && car.Info.PreferedBehaviourType == CarBehaviourType.PoliceCar };
        foreach (var person in car.Status.NpcStatus ?? [])
            if (person is { IsDead: false }) fact.PeopleInCar++;
        if (byPlayer) CreditPlayer(car);
        VehicleUtils.DropAllNPCToRagdollInVehicle(ref car.NPCSits, car.Status, car.Presenter, npcManager, poolManager);
        DestroyVehicle(car);
        factManager.SendEvent(fact);
    }
}
