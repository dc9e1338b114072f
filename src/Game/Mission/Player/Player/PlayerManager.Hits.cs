/*
 * Takes in what strikes the player and turns it into lost health. Hits, void zones and explosions
 * share one path: reject other targets, scale the damage by the player's defence, name the culprit
 * through Blame, and give LoseHP what AbsorbByArmor returns. The current actor and the interface
 * are told as well. Blame has to come before LoseHP, because the loss may kill and the culprit
 * must be known by then. Hit and HitMelee also fill lastHit, from which KickRagdoll throws the
 * limp body.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Hits, explosions and other effects on the player.</summary>
public sealed partial class PlayerManager
{
    public bool IsContainsParentId(int id) => id == playerID;

    /// <summary>
    /// Empties the caller's list first. The player counts as a single point, the presenter's
    /// position, and the border is included: at distance 5 a radius of 5 finds him.
    /// </summary>
    public void GetIDsInSphereNonAlloc(Vector3 center, float radius, List<int> withIDs)
    {
        withIDs.Clear();
        if (Vector3.Distance(center, currentPresenter.GetTransform().Position) <= radius) withIDs.Add(playerID);
    }

    public bool IsHitTargetLivelyAndNotDead(int targetID, Vector3 hitPos, Vector3 hitDir) => true;

    public void Hit(HitParams hitParams)
    {
        // Ignores hits on others and the player's own.
        if (hitParams.OwnerId != playerID || hitParams.OtherId == playerID) return;
        // Shots of the companion do not hit the player.
        if (npcManager.GetTeammateTransform() is { } mate && mate.Object.IdOf() == hitParams.OtherId) return;
        // Scaled before everything else, so lastHit, the armour and the actor get the same number.
        // With 100 and a factor of 0.8 the actor hears of 80, even if the armour lets only 50
        // through to health.
        hitParams.Damage *= vitals.DamageFactor(hitParams.DamageType);
        // Has to precede LoseHP: if the loss makes the body limp, KickRagdoll reads this hit.
        Remember(hitParams);
        Blame(hitParams.OtherId, hitParams.DamageType);
        LoseHP(vitals.AbsorbByArmor(hitParams.Damage, hitParams.DamageType));
        currentActorProcessor.PlayerHit(hitParams.Damage, hitParams.DamageType, hitParams.HitPos, hitParams.HitDir);
        commonGameUIController.EmitUIBlood();
        // The direction is reversed to point back to where the hit came from.
        if (hitParams.OtherId != -1) commonGameUIController.PointToHarm(-hitParams.HitDir);
        npcManager.AddTargetForTeammate(hitParams.OtherId);
    }

    public void HitMelee(HitParams hitParams)
    {
        if (hitParams.OwnerId != playerID || hitParams.OtherId == playerID) return;
        hitParams.Damage *= vitals.DamageFactor(hitParams.DamageType);
        Remember(hitParams);
        Blame(hitParams.OtherId, hitParams.DamageType);
        LoseHP(vitals.AbsorbByArmor(hitParams.Damage, hitParams.DamageType));
        commonGameUIController.EmitUIBlood();
        // The actor gets no direction for a melee hit, while lastHit keeps the real one.
        currentActorProcessor.PlayerHit(hitParams.Damage, hitParams.DamageType, hitParams.HitPos, Vector3.Zero);
    }

    public void HitByVoidZone(int targetID, int zoneOwnerID, float damage, DamageType damageType, Vector3 closestPoint)
    {
        if (targetID != playerID) return;
        damage *= vitals.DamageFactor(damageType);
        Blame(zoneOwnerID, damageType);
        LoseHP(vitals.AbsorbByArmor(damage, damageType));
        currentActorProcessor.PlayerHit(damage, damageType, closestPoint, Vector3.UnitY);
        commonGameUIController.EmitUIBlood();
    }

    public void Explode(int id, int initiatorID, Vector3 closestPoint, Vector3 explosionDirection, float damage, DamageType damageType, float force,
        ForceMode applyForceMode)
    {
        if (id != playerID) return;
        // The factor comes from the explosion stat and not from the damage type, which still
        // decides what the armour does.
        damage *= vitals.DamageFactor(StatTypes.ExplosionDefence);
        // Here the actor is told before health is taken, unlike in the other methods.
        currentActorProcessor.PlayerExplode(explosionDirection, damageType, force, applyForceMode);
        Blame(initiatorID, damageType);
        LoseHP(vitals.AbsorbByArmor(damage, damageType));
        commonGameUIController.PointToHarm(-explosionDirection);
    }

    public void CollisionEnter(int ownerID, int otherID, Contact collision)
    {
        // Passes on only the player's contacts with something other than himself.
        if (ownerID == playerID && otherID != playerID) currentActorProcessor.PlayerEnterInCollision(ownerID, otherID, collision);
    }

    public void ApplyJumperForce(int id, Vector3 force) => currentActorProcessor.PlayerStepOnJumper(force);

    private void Remember(in HitParams hit) => lastHit.SetHit(hit.Damage, hit.OtherId, Time.Now, hit.HitPos, hit.HitDir, hit.DamageType);

    /// <summary>
    /// Remembers who caused the damage, before it is done. If the player dies of it, he is told. What strikes him afterwards changes nothing.
    /// </summary>
    private void Blame(int damagerId, DamageType damageType)
    {
        // Updated even when he is already dead, unlike the record of the culprit.
        vitals.LastHitTime = Time.Now;
        if (!isDead) respawnContext.RecordPlayerHit(damagerId, damageType);
    }

    private void LoseHP(float amount)
    {
        // At zero health nothing more is taken, so a dead player is not offered life again.
        if (vitals.HP <= 0 || dontDieManager.IsGodMode()) return;
        // Reaching exactly 0 is fatal: 30 health and a loss of 30. Frozen health is never in
        // danger, so no offer is made for it.
        var isFatal = !vitals.IsHPFrozen && !isDead && vitals.HP - amount <= 0;
        // The offer is made only for a fatal loss. If it is accepted for asking, the loss is left
        // to the callback; otherwise it happens at once.
        if (!isFatal || !IsOfferedLife(amount)) vitals.ChangeHP(-amount);
    }

    /// <summary>Whether the player is offered to live on. The damage is held back until he has answered; if he declines, it is done.</summary>
    private bool IsOfferedLife(float damage) => dontDieManager.TrySavePlayer(() => vitals.ChangeHP(-damage));
}
