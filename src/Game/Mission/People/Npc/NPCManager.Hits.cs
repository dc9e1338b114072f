/*
 * Turns the queued hits of a character into lost health, lost balance, death, trouble with the
 * police, score and effects. CheckHits hands the shots to ApplyHit and the blows by hand to
 * ApplyMeleeHit. Both lower the health, store the hit in LastHit, and then go to NPCDie or
 * LoseBalance, which use ChangeNPCState to make a standing character fall. LastHit has to be
 * filled before that, because the choice of the limp body and its kick read it. A fact gathers the
 * outcome on the way and is sent last.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>The effects of blows and shots: pain, loss of balance, death, and the messages about them.</summary>
public sealed partial class NPCManager
{
    private const float HitVocalizeChance = 0.1f, ReviveShare = 0.5f;

    /// <summary>
    /// One object serves the effects of all hits: ShowHit overwrites its name, position and
    /// direction before each play.
    /// </summary>
    private readonly SimpleDirectedVFXParameters hitVFXParams = new();

    [Inject] private IInventoryManager inventoryManager = null!;
    [Inject] private IPickupManager pickupManager = null!;
    [Inject] private IGameplayTrackingManager gameplayTrackingManager = null!;
    [Inject] private IExpManager expManager = null!;
    [Inject] private IBrawlScoreManager brawlScoreManager = null!;
    [Inject] private IFactManager factManager = null!;

    /// <summary>Deals with all hits since the last frame, in their order. Blows by hand come last.</summary>
    private void CheckHits(NPCContainer container)
    {
        while (!container.IsReleased && container.HitsOrders.TryDequeue(out var hit)) ApplyHit(container, hit);
        while (!container.IsReleased && container.HitsMeleeOrders.TryDequeue(out var blow)) ApplyMeleeHit(container, blow);
    }

    /// <summary>
    /// A body that is already dead still loses health, gets kicked and shows particles, but it
    /// cannot die twice, and hitting it is no crime here.
    /// </summary>
    private void ApplyHit(NPCContainer container, in HitParams hit)
    {
        var (status, info) = (container.Status, container.Status.NPCInfo);
        if (hit.OtherId == playerManager.GetPlayerID()) playerStruckAt = Time.Now;
        status.AttackedByID(hit.OtherId);
        if (!status.IsDead && World.Random.Chance(HitVocalizeChance)) soundManager.Play(info.VocalizeHit, container.Presenter.GetTransform(), 0);
        status.CurrentHP -= hit.Damage;
        var fact = FactOf(container, hit);
        OnTeammateHit(container, fact);
        status.LastHit.SetHit(hit.Damage, hit.OtherId, Time.Now, hit.HitPos, hit.HitDir, hit.DamageType);

        AbortPutInCar(container);

        var byTelekinesis = false;
        if (status.CurrentHP <= 0 && !status.IsDead)
        {
            fact.NPCWasDie = true;
            // The effect on either the attacker or the victim is enough. The kill then counts as
            // the player's, even if OtherId names somebody else.
            byTelekinesis = statusEffectManager.IsThisStatusActive(hit.OtherId, StatusEffectType.Telekinetic)
                || statusEffectManager.IsThisStatusActive(status.NPCID, StatusEffectType.Telekinetic);
            NPCDie(container);
        }
        else LoseBalance(container, hit.EquilibriumDamage);
        if (hit.Damage > 0) container.Controller.Flinch(hit);
        // A body that lay already gets its kick here, because ChangeNPCState kicks only at the
        // moment of the fall.
        if (container.Presenter.IsRagdoll && hit.DamageType == DamageType.Blunt) KickRagdoll(container);
        EmitHitParticle(hit.DamageType, hit.Damage, hit.HitPos, hit.HitDir, info.HitableType);

        var byPlayersCar = playerManager.IsCarIDPlayer(hit.OtherId);
        if (byTelekinesis || byPlayersCar || hit.OtherId == playerManager.GetPlayerID())
        {
            (var weapon, fact.WeaponName) = inventoryManager.WeaponOf(hit);
            (fact.IsPlayerKill, fact.PlayerVehicleKill) = (true, byPlayersCar);
            // NPCWasDie is set only by the hit that kills, so later hits on the body bring no more
            // experience or score.
            if (fact.NPCWasDie)
            {
                fact.NPCisCop = policeManager.IsIDCop(status.NPCID);
                fact.WeaponType = weapon;
                policeManager.PlayerCreateCriminal(Criminal.KillNPC, status.NPCID, playerManager.GetPlayerPosition());
                expManager.AddExperience(ExperienceGainEventType.KillNpc);
                OnBrawlAction(container);
            }
            else if (!status.IsDead) policeManager.PlayerCreateCriminal(Criminal.RangeHitNPC, status.NPCID, playerManager.GetPlayerPosition());
        }
        fact.DamageType = hit.DamageType;
        factManager.SendEvent(fact);
    }

    /// <summary>
    /// A push is a blow with zero damage: it can still upset the balance, but it brings no
    /// particles, no MeleeHitted and no crime. A character that lies already keeps its balance
    /// points, whatever the blow.
    /// </summary>
    private void ApplyMeleeHit(NPCContainer container, in HitParams hit)
    {
        var status = container.Status;
        if (hit.OtherId == playerManager.GetPlayerID()) playerStruckAt = Time.Now;
        status.AttackedByID(hit.OtherId);
        AbortPutInCar(container);
        // The controller is null unless the character lies limp, since Leave clears it at each
        // change of state.
        container.RagdollController?.SetStandUpState(false);
        status.CurrentHP -= hit.Damage;
        if (hit.Damage > 0) EmitMeleeHitParticle(hit.HitPos, hit.DamageType, container);
        var fact = FactOf(container, hit);
        OnTeammateHit(container, fact);
        fact.WeaponName = inventoryManager.GetCurrentWeaponInfo()?.GetName() ?? "";

        // The hit is stored first, because the character may die of it. It does not count as a shot, so that the character may forgive a mere push.
        if (status.LastHit.IsHit) status.LastHit = new();
        // Read after the swap above, so that the blow is written into the object that stays in the
        // status.
        var last = status.LastHit;
        (last.DamagerId, last.Time, last.DamageType, last.HitDirection, last.HitPosition) = (hit.OtherId, Time.Now, hit.DamageType, hit.HitDir, hit.HitPos);
        if (status.CurrentHP <= 0 && !status.IsDead)
        {
            fact.NPCWasDie = true;
            NPCDie(container);
            if (hit.OtherId == playerManager.GetPlayerID()) OnBrawlAction(container);
        }
        else if (container.CurrentState != NPCState.Ragdoll)
        {
            if (hit.Damage != 0) container.Controller.MeleeHitted(hit);
            LoseBalance(container, hit.EquilibriumDamage);
        }
        // Filled in for every blow by hand, while ApplyHit does so only for kills that count as
        // the player's.
        fact.NPCisCop = policeManager.IsIDCop(status.NPCID);
        if (hit.Damage > 0 && hit.OtherId == playerManager.GetPlayerID())
        {
            policeManager.PlayerCreateCriminal(fact.NPCWasDie ? Criminal.KillNPC : Criminal.MeleeHitNPC, status.NPCID, playerManager.GetPlayerPosition());
            if (fact.NPCWasDie) expManager.AddExperience(ExperienceGainEventType.KillNpc);
        }
        factManager.SendEvent(fact);
    }

    /// <summary>
    /// Captures the health as it stands at the call, so the callers take the damage off first. With
    /// 100 points and a hit of 30, the fact says 70.
    /// </summary>
    private HitNPCContainer FactOf(NPCContainer container, in HitParams hit)
    {
        var (status, info) = (container.Status, container.Status.NPCInfo);
        return new(status.NPCID, hit.OtherId, status.CurrentHP, status.MaxHP, info.Fraction,
            container.GetInstancePosition(), hit.OtherId == playerManager.GetPlayerID());
    }

    /// <summary>
    /// Takes balance points and fells the character when none are left. Resistance is a share: a
    /// hit of 50 against a resistance of 0.2 costs 50 * 0.8 = 40 points, so anyone with 40 or fewer
    /// falls. A hit without balance damage fells nobody, even at 0 points.
    /// </summary>
    private void LoseBalance(NPCContainer container, float damage)
    {
        var status = container.Status;
        status.CurrentEqulibriumPoints -= damage * (1 - status.NPCInfo.EquilibriumResistance);
        if (damage <= 0 || status.CurrentEqulibriumPoints > 0) return;
        // The pose is saved while the standing body is still there, because ChangeNPCState
        // replaces it. For a character that lies already, that call changes nothing.
        container.Presenter.GetModelHelper().SaveBonesCache();
        ChangeNPCState(container, NPCState.Ragdoll);
    }

    /// <summary>
    /// Both callers check IsDead first, so loot and kill counts come once per death. IsDead is set
    /// before the body changes, because RequiredRagdoll picks the body by it, and LieDown gives the
    /// dazed effect only to the living.
    /// </summary>
    private void NPCDie(NPCContainer container)
    {
        var (status, info) = (container.Status, container.Status.NPCInfo);
        container.Controller.CurrentMapIcon = MapIconType.None;
        (status.IsDead, status.NPCDieTime) = (true, Time.Now);
        // Ice replaces the real damage type before the limp body is chosen, so a character frozen
        // through gets the body meant for ice.
        if (status.IsFrozenThrough) status.LastHit.DamageType = DamageType.Ice;
        gameplayTrackingManager.TrackEvent(TrackingId.NPCKilled, 1);
        if (TrackingOf(info.Fraction) is { } id) gameplayTrackingManager.TrackEvent(id, 1);
        DropPickupOnDie(container);
        if (container.CurrentState == NPCState.Ragdoll)
        {
            container.RagdollController!.SetStandUpState(false);
            // A lying body is swapped only if this kind of death has a special one that differs
            // from the usual limp body. Otherwise it stays as it is.
            if (info.GetSpecialRagdoll(status.LastHit.DamageType, true) is { } special && special != info.GetSpecialRagdoll(default, false))
                ChangeLimpBody(container, special);
        }
        else
        {
            container.Presenter.GetModelHelper().SaveBonesCache();
            ChangeNPCState(container, NPCState.Ragdoll);
        }
        // ChangeNPCState has already done this for a character that was standing, but one that lay
        // dazed still has the effect.
        RemoveUnconscious(container);
        factManager.SendEvent(new DeadNPCContainer(status.NPCID, status.LastHit.DamagerId, info.GetName(), info.Fraction));
        pathController.RemoveRequest(container.Controller);
    }

    /// <summary>
    /// Null means that the death is counted only under NPCKilled.
    /// </summary>
    private static TrackingId? TrackingOf(FractionType fraction) => fraction switch
    {
        FractionType.Army => TrackingId.ArmyNPCKilled,
        FractionType.Police => TrackingId.PoliceNPCKilled,
        FractionType.Civilian => TrackingId.CivilianNPCKilled,
        FractionType.Gangster => TrackingId.GangsterNPCKilled,
        _ => null,
    };

    /// <summary>
    /// Runs before the body changes, so the pickups appear where the character was when it died.
    /// Without LootInfo nothing drops.
    /// </summary>
    private void DropPickupOnDie(NPCContainer container)
    {
        if (container.Status.NPCInfo.LootInfo is not { } loot) return;
        foreach (var drop in loot.GetDropLoot())
            pickupManager.CreatePickupNonConsumable(drop.LootType, drop.Amount, container.Presenter.GetSourcePosition(), Quaternion.Identity, true, true);
    }

    /// <summary>
    /// The order of the cases matters: police count as police even with fewer than two weapons.
    /// </summary>
    private void OnBrawlAction(NPCContainer container) => brawlScoreManager.OnBrawlAction(container.Status.NPCInfo switch
    {
        { Fraction: FractionType.Police } => "Brawl/PoliceNPC",
        { UsedWeapons.Count: < 2 } => "Brawl/PeacefulNPC",
        _ => "Brawl/ArmedNPC",
    });

    /// <summary>
    /// Null stands for no effect or no sound. Blunt gives both, Slice only the effect, Fire
    /// neither. Types without a case of their own, such as Ice and Fall, give only a thud, and its
    /// volume follows the damage.
    /// </summary>
    private void EmitHitParticle(DamageType damageType, float damage, Vector3 hitPos, Vector3 hitDir, HitableType hitableType)
    {
        var (effect, sound) = damageType switch
        {
            DamageType.Simple or DamageType.Fire or DamageType.Water or DamageType.Energy => (null, null),
            DamageType.Blunt => (GetVisualEffect(hitableType), "Hit/Melee/Body"),
            DamageType.Slice => (GetVisualEffect(hitableType), null),
            DamageType.Bullet => (GetVisualEffect(hitableType), "Hit/Bullet/Body"),
            DamageType.Dance => ("Hit/Dance", null),
            _ => (null, "Hit/BodyToBody"),
        };
        ShowHit(effect, hitPos, -hitDir);
        if (sound is null) return;
        var heard = soundManager.Play(sound, hitPos, 0);
        if (sound == "Hit/BodyToBody") soundManager.SetVolume(heard, ModelUtils.LoudnessOf(damage));
    }

    /// <summary>
    /// The effect points out of the character's back, whatever the direction of the blow, while
    /// ApplyHit turns it against the hit.
    /// </summary>
    private void EmitMeleeHitParticle(Vector3 hitPos, DamageType damageType, NPCContainer container)
    {
        if (damageType is DamageType.Blunt or DamageType.Slice)
            ShowHit(GetVisualEffect(container.Status.NPCInfo.HitableType), hitPos, -container.Presenter.GetModel().Transform.Forward);
        if (damageType == DamageType.Blunt) soundManager.Play("Hit/Melee/Body", hitPos, 0);
        else if (damageType == DamageType.Collision) soundManager.Play("Hit/BodyToBody", container.Presenter.GetTransform(), 0);
    }

    private void ShowHit(string? effect, Vector3 position, Vector3 direction)
    {
        if (effect is null) return;
        hitVFXParams.Set(effect);
        hitVFXParams.Set(position, direction);
        vfxManager.PlayEffect(hitVFXParams);
    }

    /// <summary>
    /// The first entry that matches wins, and a type without an entry bleeds.
    /// </summary>
    private string GetVisualEffect(HitableType hitableType)
    {
        foreach (var entry in hitVisualEffects)
            if (entry.HitableType == hitableType) return entry.VisualEffect;
        return "Hit/Blood";
    }
}
