/*
 * Passes facts on to the global fact manager and registers the injected receivers there, keeping
 * no facts itself.
 */
namespace Ostrel.Zelkor.Common;

/// <summary>
/// PostResolved calls the global manager, hence the declared dependency on it.
/// </summary>
[PostResolveDependency(typeof(IGlobalFactManager))]
public sealed class FactManager : Behaviour, IFactManager, IPostResolved
{
    [Inject] private IGlobalFactManager globalFactManager = null!;
    [Inject] private IFactReceiver[] receivers = null!;

    /// <summary>
    /// Hands itself over along with the receivers, so the global manager knows which manager they
    /// came with.
    /// </summary>
    public void PostResolved() => globalFactManager.AddReceivers(this, receivers);

    /// <summary>
    /// The overload is chosen by the fact's compile-time type, so a new kind of fact needs its own
    /// method here.
    /// </summary>
    public void SendEvent(HitNPCContainer fact) => globalFactManager.SendEvent(fact);
    public void SendEvent(DeadNPCContainer fact) => globalFactManager.SendEvent(fact);
    public void SendEvent(TrafficManagerContainer fact) => globalFactManager.SendEvent(fact);
    public void SendEvent(VehicleDestroyedContainer fact) => globalFactManager.SendEvent(fact);
    public void SendEvent(KillPassengerContainer fact) => globalFactManager.SendEvent(fact);
    public void SendEvent(KickObjectContainer fact) => globalFactManager.SendEvent(fact);
    public void SendEvent(RopeShootTargetContainer fact) => globalFactManager.SendEvent(fact);
    public void SendEvent(DestroyedVehiclesManagerContainer fact) => globalFactManager.SendEvent(fact);
    public void SendEvent(KnockDownContainer fact) => globalFactManager.SendEvent(fact);
}
