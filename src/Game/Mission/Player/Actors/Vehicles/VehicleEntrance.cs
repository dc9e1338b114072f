namespace Ostrel.Zelkor.Mission;

public sealed class VehicleEntrance : Behaviour, IVehicleEntrance
{
    /// <summary>Metres to the middle of the longest vehicle, and more. Whoever was taken elsewhere in between never left it by himself.</summary>
    private const float OutOfReach = 40;

    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private ISpecialVehicleManager specialVehicleManager = null!;
    [Inject] private ITransformerManager transformerManager = null!;
    [Inject] private IVehicleManager[] vehicleManagers = null!;
    [Inject] private IGoToCarPlayerActor goToCarPlayerActor = null!;
    [Inject] private ITankPlayerActor tankPlayerActor = null!;
    [Inject] private IHelicopterPlayerActor helicopterPlayerActor = null!;
    [Inject] private IAircraftPlayerActor aircraftPlayerActor = null!;
    [Inject] private IMechPlayerActor mechPlayerActor = null!;
    [Inject] private IShipPlayerActor shipPlayerActor = null!;

    /// <summary>Ids are asked when they are needed: a body may belong to another vehicle by then.</summary>
    private readonly List<(Collider Collider, ISourceWithID Source)> main = [], near = [];

    public void Touch(Collider collider, CollisionSensorType sensorType)
    {
        if (At(sensorType) is not { } list || collider.Object.Get<ISourceWithID>() is not { } source || source.GetSourceOwnerType() != SourceOwnerType.Vehicle) return;
        Leave(collider, sensorType);
        list.Add((collider, source));
    }

    public void Leave(Collider collider, CollisionSensorType sensorType)
    {
        if (At(sensorType) is not { } list) return;
        for (var i = list.Count - 1; i >= 0; i--)
            if (list[i].Collider == collider) list.RemoveAt(i);
    }

    public bool TryFindVehicle(out int id) => TryFind(main, out id) || TryFind(near, out id);

    public bool Wakes(int id)
    {
        if (specialVehicleManager.IsContainsParentId(id) || !transformerManager.IsTransformer(id)) return false;
        transformerManager.MakeSmart(id);
        return true;
    }

    public IVehicleIdPlayerActor GetActor(int id, bool isAtDoor) => !specialVehicleManager.IsContainsParentId(id) ? goToCarPlayerActor
        : specialVehicleManager.GetSpecialVehicleStatus(id) switch
        {
            TankStatus => tankPlayerActor,
            AircraftStatus => aircraftPlayerActor,
            MechStatus => mechPlayerActor,
            ShipStatus => shipPlayerActor,
            HelicopterStatus when isAtDoor => helicopterPlayerActor,
            _ => goToCarPlayerActor,
        };

    public bool IsShip(int id) => specialVehicleManager.IsContainsParentId(id) && specialVehicleManager.GetSpecialVehicleStatus(id) is ShipStatus;

    private bool TryFind(List<(Collider Collider, ISourceWithID Source)> list, out int id)
    {
        currentActorProcessor.GetPlayerPosition(out var player);
        for (var i = 0; i < list.Count; i++)
        {
            id = list[i].Source.GetID();
            if (list[i].Collider.IsAlive && Vector3.Distance(list[i].Collider.Transform.Position, player) < OutOfReach && vehicleManagers.LetPlayerIn(id)) return true;
        }
        id = -1;
        return false;
    }

    private List<(Collider Collider, ISourceWithID Source)>? At(CollisionSensorType sensor) => sensor switch
    {
        CollisionSensorType.Main => main,
        CollisionSensorType.Near => near,
        _ => null,
    };
}
