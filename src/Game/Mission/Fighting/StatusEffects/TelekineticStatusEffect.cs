/*
 * Runs the telekinetic mark as a purely timed effect, whose behaviour comes from
 * TickingStatusEffectController: it resends the stuff, with the holder as OwnerID, until time is
 * up.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Marks somebody who is held or thrown from afar, so that the holder is to blame for his death.</summary>
public sealed class TelekineticStatusEffectInfo : StatusEffectInfo
{
    /// <summary>
    /// The duration counts from the latest strike. The interval only sets how often the receiver is
    /// refreshed, since a tick does nothing else here.
    /// </summary>
    internal float durationTime, ticDeltaTime;

    public override IStatusEffectController GetController(int targetId, int ownerId, IUniversalDialer universalDialer, Vector3 effectPos) =>
        new TelekineticStatusEffectController(this, new(targetId, ownerId), universalDialer);

    private sealed class TelekineticStatusEffectController(TelekineticStatusEffectInfo info,
        TelekineticStatusEffectStuff stuff, IUniversalDialer universalDialer)
        : TickingStatusEffectController<TelekineticStatusEffectInfo, TelekineticStatusEffectStuff>(info,
            stuff, universalDialer, info.durationTime, info.ticDeltaTime);
}

public sealed class TelekineticStatusEffectStuff(int targetID, int ownerID) : StatusEffectStuff(targetID, ownerID)
{
    public override string StatusEffectType => Mission.StatusEffectType.Telekinetic;
}
