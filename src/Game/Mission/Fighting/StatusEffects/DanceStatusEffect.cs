namespace Ostrel.Zelkor.Mission;

public sealed class DanceStatusEffectInfo : StatusEffectInfo
{
    internal OverrideController[] npcDanceAnimatorControllers = [];
    internal float durationTime, ticDeltaTime, vehicleForce;

    /// <summary>What vehicles hop with.</summary>
    public float VehicleForce => vehicleForce;

    public OverrideController GetRandomAnimatorController() => World.Current.Random.Pick(npcDanceAnimatorControllers);

    public override IStatusEffectController GetController(int targetId, int ownerId, IUniversalDialer universalDialer, Vector3 effectPos) =>
        new DanceStatusEffectController(this, new(targetId, ownerId)
        {
            CurrentAnimatorOverrideController = GetRandomAnimatorController(), ForceForVehicle = vehicleForce,
        }, universalDialer);

    private sealed class DanceStatusEffectController(DanceStatusEffectInfo info, DanceStatusEffectStuff stuff, IUniversalDialer universalDialer)
        : TickingStatusEffectController<DanceStatusEffectInfo, DanceStatusEffectStuff>(info, stuff, universalDialer, info.durationTime, info.ticDeltaTime);
}

public sealed class DanceStatusEffectStuff(int targetID, int ownerID) : StatusEffectStuff(targetID, ownerID)
{
    /// <summary>One dance for as long as it lasts.</summary>
    public required OverrideController CurrentAnimatorOverrideController { get; init; }

    public float ForceForVehicle { get; init; }

    public override string StatusEffectType => Mission.StatusEffectType.Dance;
}
