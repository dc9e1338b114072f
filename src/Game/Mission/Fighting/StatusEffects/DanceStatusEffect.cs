/*
 * Makes a target dance for a limited time, with an animator controller picked at random when the
 * effect starts. The nested controller adds no behaviour of its own: TickingStatusEffectController
 * resends the same stuff at each tick and completes the effect once durationTime has passed since
 * the latest strike.
 */
namespace Ostrel.Zelkor.Mission;

public sealed class DanceStatusEffectInfo : StatusEffectInfo
{
    internal OverrideController[] npcDanceAnimatorControllers = [];
    internal float durationTime, ticDeltaTime;

    /// <summary>Metres a second. The speed upwards with which vehicles hop.</summary>
    internal float hopSpeed;

    /// <summary>
    /// Each call draws anew, so a caller that needs a steady dance has to keep the result, as
    /// GetController does in the stuff.
    /// </summary>
    public OverrideController GetRandomAnimatorController() => World.Current.Random.Pick(npcDanceAnimatorControllers);

    public override IStatusEffectController GetController(int targetId, int ownerId, IUniversalDialer universalDialer, Vector3 effectPos) =>
        new DanceStatusEffectController(this, new(targetId, ownerId)
        {
            CurrentAnimatorOverrideController = GetRandomAnimatorController(), HopSpeed = hopSpeed,
        }, universalDialer);

    private sealed class DanceStatusEffectController(DanceStatusEffectInfo info, DanceStatusEffectStuff stuff, IUniversalDialer universalDialer)
        : TickingStatusEffectController<DanceStatusEffectInfo, DanceStatusEffectStuff>(info, stuff, universalDialer, info.durationTime, info.ticDeltaTime);
}

public sealed class DanceStatusEffectStuff(int targetID, int ownerID) : StatusEffectStuff(targetID, ownerID)
{
    /// <summary>Picked once, so that the target does not change its dance.</summary>
    public required OverrideController CurrentAnimatorOverrideController { get; init; }

    public float HopSpeed { get; init; }

    public override string StatusEffectType => Mission.StatusEffectType.Dance;
}
