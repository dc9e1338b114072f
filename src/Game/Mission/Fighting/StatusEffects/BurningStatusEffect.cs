/*
 * Describes burning and runs it on one target for a limited time. GetController packs the visuals
 * and the point of impact into one BurningStatusEffectStuff; on each tick the controller sends a
 * fire hit to the target and then passes that same stuff to the receiver to show.
 * TickingStatusEffectController keeps the interval and the end time.
 */
namespace Ostrel.Zelkor.Mission;

public sealed class BurningStatusEffectInfo : StatusEffectInfo
{
    internal OverrideController? npcFireAnimatorController;
    internal float durationTime, damagePerTic, ticDeltaTime;
    [SelectiveString("VisualEffect")] internal string burningVXF = "";

    /// <summary>How burning people run.</summary>
    public OverrideController? NPCFireAnimatorController => npcFireAnimatorController;

    public string BurningVXF => burningVXF;

    public override IStatusEffectController GetController(int targetId, int ownerId, IUniversalDialer universalDialer, Vector3 effectPos) =>
        new BurningStatusEffectController(this, new(targetId, ownerId)
        {
            EffectPos = effectPos, BurningVXF = burningVXF, NPCFireAnimatorController = npcFireAnimatorController,
        }, universalDialer);

    /// <summary>Deals the damage of a fire at intervals.</summary>
    private sealed class BurningStatusEffectController(BurningStatusEffectInfo info, BurningStatusEffectStuff stuff, IUniversalDialer universalDialer)
        : TickingStatusEffectController<BurningStatusEffectInfo, BurningStatusEffectStuff>(info, stuff, universalDialer, info.durationTime, info.ticDeltaTime)
    {
        private readonly IUniversalDialer dialer = universalDialer;

        protected override void Tick()
        {
            // In the hit, OwnerId is the victim and OtherId the one who caused the fire. A new
            // strike only prolongs the running effect and keeps its stuff, so damage stays
            // credited to the first owner and HitPos stays at the first point.
            dialer.Dial<IHitReceiverManager>(TargetID).Hit(new()
            {
                OwnerId = TargetID, OtherId = OwnerID, Damage = Info.damagePerTic, DamageType = DamageType.Fire, HitPos = Stuff.EffectPos,
            });
            // The base shows the fire at the receiver; without this call the target would take
            // damage with no refresh of the effect.
            base.Tick();
        }
    }
}

public sealed class BurningStatusEffectStuff(int targetID, int ownerID) : StatusEffectStuff(targetID, ownerID)
{
    /// <summary>Null until a receiver shows the fire.</summary>
    public ParentedVFXParameters? StateEffectParameters { get; set; }

    public Vector3 EffectPos { get; init; }
    public string BurningVXF { get; init; } = "";
    public OverrideController? NPCFireAnimatorController { get; init; }

    public override string StatusEffectType => Mission.StatusEffectType.Flame;
}
