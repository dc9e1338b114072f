/*
 * Switches the player between the flying actor and his other ways of moving. No flag for the
 * flight is kept: OnActorChange records the current actor, and the next press is judged by it, so
 * a flight that ended by other means is noticed too. The jetpack version adds a condition on a
 * stat.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Lets the player fly: the first press starts the flight, the next one ends it.</summary>
public class FlyAbilityController : IAbility
{
    [Inject] private IFlyPlayerActor flyPlayerActor = null!;

    private IPlayerActor? currentActor;
    private bool isActiveAlready;

    private bool IsFlying => currentActor == flyPlayerActor;

    public bool IsActivated() => isActiveAlready;
    public void Activate() => isActiveAlready = true;

    public void Deactivate()
    {
        isActiveAlready = false;
        if (IsFlying) flyPlayerActor.SetupDefaultActor();
    }

    /// <summary>
    /// Before any actor is reported, this is false.
    /// </summary>
    public bool IsCanUseAbility() => EnoughStatValue() && (IsFlying || currentActor is IAvailableToFlyActor actor && actor.IsCanStartFly());
    public virtual bool EnoughStatValue() => true;

    public void SetInput(float value)
    {
        // Past this check, an actor that is not flying is known to implement IAvailableToFlyActor,
        // which the cast below relies on.
        if (value < 1 || !IsCanUseAbility()) return;
        if (IsFlying) flyPlayerActor.SetupDefaultActor();
        else ((IAvailableToFlyActor)currentActor!).StartFly();
    }

    public void OnActorChange(IPlayerActor currentActor) => this.currentActor = currentActor;
    public virtual void OnStatsRecalculate() { }
}

/// <summary>Lets the player fly with a jetpack, for as long as he wears it.</summary>
public sealed class JetpackAbilityController : FlyAbilityController
{
    [Inject] private IStatsManager statsManager = null!;

    /// <summary>
    /// Kept from the last recalculation of stats, and false until the first one.
    /// </summary>
    private bool enoughStatValue;

    public override bool EnoughStatValue() => enoughStatValue;
    public override void OnStatsRecalculate() => enoughStatValue = statsManager.GetStatValue(StatTypes.AbilityJetpack) > 0;
}
