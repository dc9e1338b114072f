/*
 * An actor change only raises a flag; the next frame then reads the actor's vehicle and passes its
 * id to AddCollection, which reports it to the statistics. Booked deliveries enter the same id set
 * through AddIgnore.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Counts the vehicles that the player has taken from others. Each counts once; deliveries do not count.</summary>
[PostResolveDependency(typeof(ICurrentActorProcessor), typeof(IVehicleDeliveryManager))]
public sealed class TheftVehiclesCollector : Behaviour, IBean, IPostResolved
{
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private IVehicleDeliveryManager vehicleDeliveryManager = null!;

    /// <summary>Vehicles that are the player's own or have been counted.</summary>
    private readonly HashSet<int> knownVehicleIds = [];
    private bool actorHasBeenChanged;

    public void PostResolved()
    {
        currentActorProcessor.AddListener<PlayerActorChangeEvent>(_ => actorHasBeenChanged = true, EventContextType.Scene);
        vehicleDeliveryManager.AddListener<VehicleBookedEvent>(booked => AddIgnore(booked.VehicleId), EventContextType.Scene);
    }

    public void AddIgnore(int vehicleId) => knownVehicleIds.Add(vehicleId);

    public void AddCollection(int vehicleId)
    {
        // Add returns false for an id already in the set, so id 7 sends one event however often it
        // comes.
        if (knownVehicleIds.Add(vehicleId)) gameStatisticsManager.SendSimpleEvent(GameStatisticsType.TheftVehicle, 1);
    }

    protected override void OnFrame()
    {
        if (!actorHasBeenChanged) return;
        // Cleared before the check, so an actor who has no vehicle yet is not looked at again
        // until the next change event.
        actorHasBeenChanged = false;
        if (currentActorProcessor.IsCurrentActorHasVehicle(out var actor) && actor is not IGoToCarPlayerActor && actor.TryGetVehicleId(out var id))
            AddCollection(id);
    }
}
