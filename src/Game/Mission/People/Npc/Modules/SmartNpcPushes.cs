/*
 * Turns pushes on self-acting characters into motion, falls and queued damage. Jumpers, kicks and
 * collisions have one module each, and each module first looks the character up by id and does
 * nothing when there is none. Kicks and collisions report damage through container.Hit, which only
 * queues it, so that damage is still pending when these methods return. The collision module also
 * remembers when it last showed blood, and its characters share that one time.
 */
namespace Ostrel.Zelkor.Mission;

public sealed class SmartNpcJumperReactableManager : SmartNpcModule, IJumperReactableManager
{
    [Inject] private INpcMaintainer npcMaintainer = null!;

    public void ApplyJumperForce(int id, Vector3 force)
    {
        if (!TryGetNpcContainer(id, out var container)) return;
        if (container.CurrentState == NPCState.Waiting) container.SetNextState(NPCState.Smart);
        // The state is read afresh here, so a character who was waiting and has just been woken is
        // pushed in the same call.
        if (container.CurrentState == NPCState.Smart) container.Controller.NPCStepOnJumper(force);
        else if (container.CurrentState == NPCState.Ragdoll)
        {
            var limbs = container.Presenter.GetModelHelper().Rigidbodies;
            // Giving all limbs one velocity replaces their old motion and throws the body as a
            // whole, whatever each limb weighs.
            foreach (var limb in limbs) limb.Velocity = force;
            limbs[0].AddTorque(-limbs[0].Transform.Up * npcMaintainer.JumperRagdollTorque, ForceMode.VelocityChange);
        }
    }
}

public sealed class SmartNpcKickableManager : SmartNpcForceModule, IKickableManager
{
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;

    public EntityType GetTargetType() => EntityType.NPC;

    public void Kick(int id, KickParametrs parameters, Vector3 kickPos, Vector3 kickDir)
    {
        // ShatterOrFall acts on the character, so it stands last: it is reached only for a known
        // character who is not a transformer.
        if (!TryGetNpcContainer(id, out var container) || transformerManager.IsTransformer(id) || !ShatterOrFall(container)) return;
        container.Hit(new() { OwnerId = id, OtherId = playerManager.GetPlayerID(), Damage = parameters.Damage,
            DamageType = DamageType.Blunt, HitPos = kickPos, HitDir = kickDir });
        foreach (var limb in container.Presenter.GetModelHelper().Rigidbodies)
            limb.AddForceAt(kickDir * parameters.GetForceByMass(limb.Mass), kickPos, ForceMode.Impulse);
        gameStatisticsManager.SendSimpleEvent(GameStatisticsType.KickNPC, 1);
    }
}

public sealed class SmartNpcCollisionEnterManager : SmartNpcForceModule, ICollisionEnterManager
{
    private const float MinMassForParticleOnCollision = 500;

    /// <summary>Which impacts are shown.</summary>
    private const float
        StrongImpact = 60, // all impacts of at least this strength are shown
        BetweenWeakOnes = 0.6f; // seconds between two weaker ones

    private static readonly ForceCheckParametrs forceCheck = new(BigMassForceMultipler: 4, MinVelocityMagForBigMassMultipler: 0.2f);

    [Inject] private INPCManager npcManager = null!;
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private IGameplayTrackingManager gameplayTrackingManager = null!;
    [Inject] private IFactManager factManager = null!;
    [Inject] private IVFXManager vfxManager = null!;

    private readonly SimpleDirectedVFXParameters hitVFXParams = new("Hit/Blood");
    /// <summary>
    /// Negative infinity lets the very first impact through, however early it comes.
    /// </summary>
    private float shownAt = float.NegativeInfinity;

    public void CollisionEnter(int ownerID, int otherID, Contact collision)
    {
        if (ownerID == otherID || !TryGetNpcContainer(ownerID, out var container)) return;
        if (container.RagdollController?.GetStandUpState() == true) return;
        // People touch each other all the time. That has no effect.
        if (otherID >= 0 && TryGetNpcContainer(otherID, out var other) && other.CurrentState != NPCState.Ragdoll) return;
        var (body, isPlayersCar) = (collision.OtherBody, playerManager.IsCarIDPlayer(otherID));
        if (!ModelUtils.IsEnoughForceForRagdoll(collision, container.Presenter.GetTransform().Forward, forceCheck, out var force)) return;
        // Must precede the uses of isPlayersCar below: without HasRolled the player's car counts
        // as nobody's, so there is no crime, no knock-down event, and the hit carries -1.
        if (isPlayersCar && !VehicleUtils.HasRolled(body)) (isPlayersCar, otherID) = (false, -1);
        // A character that waits is as firm as a wall. The car that hits it must not stop there.
        if (container.CurrentState == NPCState.Waiting && body is not null) body.Velocity = collision.Velocity;
        // A limp body that strikes something without a body of its own skips this block and only
        // takes damage; struck by a moving body, it goes through it again.
        if (container.CurrentState != NPCState.Aerostat && (container.CurrentState != NPCState.Ragdoll || body is null))
        {
            container.Presenter.GetModelHelper().SaveBonesCache();
            if (container.Status.IsFrozenThrough)
            {
                // The player is named here whoever caused the impact, and the return means that no
                // hit is queued for a shattered body.
                container.Shatter(playerManager.GetPlayerID());
                return;
            }
            if (!transformerManager.IsTransformer(ownerID)) npcManager.DropNPCToRagdoll(ownerID, OrderExecute.Delay, Vector3.Zero);
            if (isPlayersCar) policeManager.PlayerCreateCriminal(Criminal.KnockNPCOnCar, ownerID, playerManager.GetPlayerPosition());
            gameplayTrackingManager.TrackEvent(TrackingId.KnockNPC, 1);
        }
        // The hit is queued only afterwards, so CurrentHP does not yet include it. With 40 points
        // left, a force of 40 sends the event and 39 does not.
        if (isPlayersCar && !container.Status.IsDead && force >= container.Status.CurrentHP) factManager.SendEvent(new KnockDownContainer(ownerID));
        // A projectile's hit is charged to its owner. If that is the struck character himself,
        // NPCContainer.Hit drops it, because both ids are equal.
        var (point, missile) = (collision.Point.Point, body?.Object.Get<Projectile>());
        container.Hit(new()
        {
            OwnerId = ownerID, OtherId = missile?.OwnerID ?? otherID, Damage = force, DamageType = DamageType.Collision, IsMissile = missile is not null,
            HitPos = point, HitDir = Maths.Normalise(collision.Velocity),
        });
        // The pattern also fails for a null body, so scenery draws no blood; a mass of exactly 500
        // does.
        if (body is { Mass: >= MinMassForParticleOnCollision }) ShowImpact(container, point, force);
    }

    private void ShowImpact(INpcContainer container, Vector3 point, float force)
    {
        // Only a force above 60 skips the wait; exactly 60 is still held back for 0.6 seconds
        // after the last effect, even if that was on another character.
        if (force <= StrongImpact && Time.Now < shownAt + BetweenWeakOnes) return;
        shownAt = Time.Now;
        hitVFXParams.Set(point, -container.Presenter.GetModel().Transform.Forward);
        vfxManager.PlayEffect(hitVFXParams);
    }
}
