namespace Ostrel.Zelkor.Mission;

/// <summary>Counts the vehicles that the player has taken. Each counts once, and deliveries do not count.</summary>
[PostResolveDependency(typeof(ICurrentActorProcessor), typeof(IVehicleDeliveryManager))]
public sealed class TheftVehiclesCollector : Behaviour, IBean, IPostResolved
{
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private IVehicleDeliveryManager vehicleDeliveryManager = null!;

    private readonly HashSet<int> ignoreVehicleIds = [], collectionVehicleIds = [];
    private bool actorHasBeenChanged;

    public void PostResolved()
    {
        currentActorProcessor.AddListener<PlayerActorChangeEvent>(_ => actorHasBeenChanged = true, EventContextType.Scene);
        vehicleDeliveryManager.AddListener<VehicleBookedEvent>(booked => AddIgnore(booked.VehicleId), EventContextType.Scene);
    }

    public void AddIgnore(int vehicleId) => ignoreVehicleIds.Add(vehicleId);

    public void AddCollection(int vehicleId)
    {
        if (!ignoreVehicleIds.Contains(vehicleId) && collectionVehicleIds.Add(vehicleId))
            gameStatisticsManager.SendSimpleEvent(GameStatisticsType.TheftVehicle, 1);
    }

    protected override void OnFrame()
    {
        if (!actorHasBeenChanged) return;
        actorHasBeenChanged = false;
        if (currentActorProcessor.IsCurrentActorHasVehicle(out var actor) && actor is not IGoToCarPlayerActor && actor.TryGetVehicleId(out var id)) AddCollection(id);
    }
}
