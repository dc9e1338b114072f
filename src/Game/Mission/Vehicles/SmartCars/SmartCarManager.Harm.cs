/*
 * Turns hits, collisions, kicks, ropes and balloons into harm for a car and its crew. People
 * inside lose health in HitCrew and die in Kill, while a car ends in DestroyVehicle, which empties
 * it first. DropCrew is the common way out of the seats for wrecks, deaths and riders thrown off
 * motorbikes. Hit sets isHit around the base handling, and CreditPlayer reads it to give a brawl
 * score for hits but not for ramming.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>What happens to the cars, and to those inside, when they are hit.</summary>
public sealed partial class SmartCarManager
{
    private const float HuntersBumper = 25;

    /// <summary>In m/s: a push by the hunter counts at least as if it had changed the car's speed by this much. Few can do more than lean on it.</summary>
    private const float LeastPush = 1;

    /// <summary>Seconds between two of these least pushes. A car that leans on another touches it many times a second.</summary>
    private const float OnePush = 0.5f;

    /// <summary>
    /// Shared by all cars of this manager, so a least push on one holds back the next on another.
    /// Negative infinity lets the first one count.
    /// </summary>
    private float pushedAt = float.NegativeInfinity;

    /// <summary>A hit is being dealt with.</summary>
    private bool isHit;

    public override void Hit(HitParams hitParams)
    {
        isHit = true;
        base.Hit(hitParams);
        isHit = false;
    }

    public override void CollisionEnter(int ownerID, int otherID, Contact collision)
    {
        if (Find(ownerID) is not { } vehicle) return;
        if (VehicleUtils.NeedDropToRagdoll(collision, vehicle.Info, vehicle.Presenter)) DropCrew(vehicle);
        var change = VehicleUtils.GetBlow(collision, vehicle.Info, vehicle.Body!.Mass);
        // If the player touches a hunted car with a change of 0.2, it counts as 1 × 25 = 25, and a
        // second such touch 0.1 seconds later as 0.2 × 25 = 5. A change of 3 gives 75 at any time.
        // In other collisions the change is passed on as it is.
        Hurt(vehicle, vehicle.Status.IsHunted && playerManager.IsCarIDPlayer(otherID) ? GetPush(change) * HuntersBumper : change);
        // The sound gets the plain change, without the hunter's factor.
        if (!vehicle.Info.Invulnerable) vehicle.Crash.Sound(soundManager, change, vehicle.Presenter.GetPosition());
        // A car that was wrecked by others drives on and smokes. Only a crash with the player's car destroys it.
        if (!IsOver(vehicle) || !playerManager.IsCarIDPlayer(otherID)) return;
        if (VehicleUtils.HasRolled(collision.OtherBody)) CreditPlayer(vehicle);
        DestroyVehicle(vehicle);
    }

    private float GetPush(float change)
    {
        if (change >= LeastPush || Time.Now - pushedAt < OnePush) return change;
        pushedAt = Time.Now;
        return LeastPush;
    }

    public override void Kick(int id, KickParametrs parameters, Vector3 kickPos, Vector3 kickDir)
    {
        if (Find(id) is not { } vehicle) return;
        soundManager.Play(SoundType.HitCarHard, kickPos, 0);
        DropRiders(vehicle);
        base.Kick(id, parameters, kickPos, kickDir);
    }

    public override void Drag(int id, Vector3 atPosition, Vector3 velocity)
    {
        if (Find(id) is not { Body: { } body } vehicle) return;
        DropRiders(vehicle);
        (body.Velocity, body.AngularVelocity) = (default, default);
        base.Drag(id, atPosition, velocity);
        policeManager.PlayerCreateCriminal(Criminal.RopeDragCar, id, atPosition);
    }

    /// <summary>
    /// VelocityChange leaves the mass out, so the force is a change of speed in m/s, the same for
    /// light and heavy cars.
    /// </summary>
    public void ApplyJumperForce(int id, Vector3 force) => Find(id)?.Body?.AddForce(force, ForceMode.VelocityChange);

    public override bool Grab(int id, Vector3 velocity)
    {
        if (!base.Grab(id, velocity)) return false;
        var vehicle = Find(id)!;
        // Cars with InvulnerableNPC keep their behaviour when they are grabbed. OnAdded makes the
        // same exception.
        if (!vehicle.Info.InvulnerableNPC) SetBehaviourToController(vehicle.BehaviourController, CarBehaviourType.Aerostat);
        return true;
    }

    public override void AttachAerostat(int targetID, Vector3 worldAttachPoint)
    {
        if (Find(targetID) is not { Status.AerostatController: null } vehicle) return;
        base.AttachAerostat(targetID, worldAttachPoint);
        // The base method decides whether a balloon is attached. Without one, the car's physics
        // and behaviour stay as they were.
        if (vehicle.Status.AerostatController is null) return;
        // Limits how fast the physics pushes the car out of things that it overlaps, until
        // BlowBallon resets it.
        vehicle.Presenter.SetMaxDepenetrationVelocity(0.2f);
        SetBehaviourToController(vehicle.BehaviourController, CarBehaviourType.Aerostat);
    }

    public override void BlowBallon(int attachedObjectId)
    {
        Find(attachedObjectId)?.Presenter.ResetMaxDepenetrationVelocity();
        base.BlowBallon(attachedObjectId);
    }

    // ---- For the police ----

    public bool MovesSearch => true;

    public void GetAlivePolicemansPositions(List<Policeman> positions)
    {
        positions.Clear();
        foreach (var vehicle in Held) VehicleUtils.FillPolicemansPositionsFromVehicle(positions, vehicle.Presenter, vehicle.Status);
    }

    public bool MakePolicemanActive(int ID) => false;

    /// <summary>
    /// Takes the id of a car, not of a person. One police officer in any seat is enough, even a
    /// dead one; a car without a crew list gives false.
    /// </summary>
    public bool IsIDPoliceman(int ID)
    {
        foreach (var person in Find(ID)?.Status.NpcStatus ?? [])
            if (person is { NPCInfo.Fraction: FractionType.Police }) return true;
        return false;
    }

    // ---- Those inside ----

    protected override bool HitCrew(CarContainer vehicle, in HitParams hit)
    {
        // A negative seat means that the hit met nobody, and the answer is then false.
        var seat = VehicleCrew.FindHit(vehicle, hit);
        if (seat < 0) return false;
        var person = vehicle.Status.NpcStatus![seat]!;
        person.LastHit.DamageType = hit.DamageType;
        person.CurrentHP -= hit.Damage;
        if (person.CurrentHP <= 0) Kill(vehicle, seat, hit.OtherId);
        if (hit.DamageType == DamageType.Bullet)
        {
            bloodVFXParams.Set(hit.HitPos, -hit.HitDir);
            vfxManager.EmitEffect(bloodVFXParams);
        }
        return true;
    }

    /// <summary>
    /// One object that is filled anew for each bullet, so its values hold only until the next one.
    /// </summary>
    private readonly SimpleDirectedVFXParameters bloodVFXParams = new(VisualEffectType.HitBlood);

    /// <summary>A blast throws a car with people in it as far as an empty one.</summary>
    protected override void Blow(CarContainer vehicle, Vector3 force, ForceMode mode) =>
        vehicle.Body?.AddForce(force * vehicle.Info.ExplosionForceMultiplier, mode);

    protected override void CreditPlayer(CarContainer vehicle)
    {
        base.CreditPlayer(vehicle);
        if (isHit) brawlScoreManager.OnBrawlAction(vehicle.Info.Kindred == Kindred.None ? "Brawl/CivilCar" : "Brawl/PoliceCar");
        factManager.SendEvent(WreckOf(vehicle));
    }

    protected override void DestroyVehicle(CarContainer vehicle)
    {
        // Balloon and crew are let go before the base method destroys the car, since both steps
        // still work with its status.
        LetGoOfBalloon(vehicle.Status);
        DropCrew(vehicle);
        base.DestroyVehicle(vehicle);
    }

    private void Kill(CarContainer vehicle, int seat, int attacker)
    {
        var person = vehicle.Status.NpcStatus![seat]!;
        (person.IsDead, person.NPCDieTime) = (true, Time.Now);
        var isPlayerKill = playerManager.IsPlayer(attacker);
        if (isPlayerKill) brawlScoreManager.OnBrawlAction("Brawl/PeacefulNPC");
        // The fact is sent for any attacker, the score above only for the player.
        factManager.SendEvent(new KillPassengerContainer(person.NPCID, person.NPCInfo.GetName(), IsPoliceCar(vehicle),
            attacker, person.NPCInfo.Fraction) { IsPlayerKill = isPlayerKill });
        // With DropRagdollNPCIfDie one death empties the whole car, the living included. Otherwise
        // only this seat is dealt with.
        if (vehicle.Info.DropRagdollNPCIfDie) DropCrew(vehicle);
        else VehicleCrew.Die(vehicle.NPCSits![seat]!, person);
        gameplayTrackingManager.TrackEvent(TrackingId.NPCKilledInVehicle, 1);
    }

    /// <summary>Throws the riders off a motorbike.</summary>
    private void DropRiders(CarContainer vehicle)
    {
        if (vehicle.Info.Prototype == VehiclePrototype.Moto) DropCrew(vehicle);
    }

    /// <summary>
    /// The seats are passed by reference, so the helper can replace the array or set it to null.
    /// Read NPCSits anew after this call.
    /// </summary>
    private void DropCrew(CarContainer vehicle) =>
        VehicleUtils.DropAllNPCToRagdollInVehicle(ref vehicle.NPCSits, vehicle.Status, vehicle.Presenter, npcManager, poolManager);
}
