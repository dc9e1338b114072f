namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Lets ordered vehicles come down on parachutes near the player. This manager owns a vehicle while it falls. After the landing, the manager for its kind
/// does, and a mark shows the vehicle until the player has driven it.
/// </summary>
[PostResolveDependency(typeof(ILoadSceneManager))]
public sealed class VehicleDeliveryManager : Announcer<VehicleBookedEvent, VehicleBookedParameters>,
    IVehicleDeliveryManager, IPostResolved, ICollisionEnterManager
{
    private const float DropDeliveryHeight = 20, MaxYHeight = 500;
    private const float EffectDimensionsMultipler = 1.3f, BoxDimensionsMultipler = 1.2f;

    /// <summary>An order removes old deliveries until there are fewer than this.</summary>
    private const int DeliveredVehiclesCount = 2;

    /// <summary>Metres above the ground from which on people below a vehicle leap aside.</summary>
    private const float LooksDownFrom = 5;

    internal Template vehiclePresenterPrefab = null!, boxPrefab = null!;

    [Inject] private WireboxContext context = null!;
    [Inject] private ITrafficManager trafficManager = null!;
    [Inject] private ISpecialVehicleManager specialVehicleManager = null!;
    [Inject] private IRuntimeGeneratorID generatorID = null!;
    [Inject] private IUniversalDialer universalDialer = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IPoolManager poolManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ITargetMarkManager targetMarkManager = null!;
    [Inject] private IMapManager mapManager = null!;
    [Inject] private IVFXManager vfxManager = null!;
    [Inject] private IShopUIController shopUIController = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private IWaterManager waterManager = null!;
    [Inject] private IQuestManager questManager = null!;

    private readonly List<DeliveredVehicleContainer> vehicleContainers = [];

    private QuestLocationType locationType = QuestLocationType.Tutorial;

    internal LandingPlaces Places { get; init; } = new();

    public void PostResolved()
    {
        shopUIController.SetVehicleDeliveryManager(this);
        context.InjectDependenciesTo(Places);
        loadSceneManager.AddListener<LoadSceneEvent>(OnSceneLoaded, EventContextType.Scene);
    }

    public bool IsCanOrderVehicle(string vehicleName) => GetObstacle(vehicleName) == DeliveryObstacle.None;

    /// <summary>Why a vehicle cannot be ordered now. Robot cars cannot at all.</summary>
    public DeliveryObstacle GetObstacle(string vehicleName)
    {
        if (locationType != QuestLocationType.Main || !databaseManager.TryGetInfo<VehicleInfo>(vehicleName, out var info)
            || info.Prototype > VehiclePrototype.Ship)
            return DeliveryObstacle.NoKerb;
        if (Find(vehicleName) is { } delivery && GetObstacle(delivery) is not DeliveryObstacle.None and var obstacle) return obstacle;
        return Places.HasRoomFor(info) ? DeliveryObstacle.None : DeliveryObstacle.NoLand;
    }

    public float GetDistance(string vehicleName) =>
        Find(vehicleName) is { } delivery ? ((Locate(delivery).Place - playerManager.GetPlayerPosition()) with { Y = 0 }).Length() : 0;

    public void OrderVehicle(string vehicleName)
    {
        var info = databaseManager.GetInfo<VehicleInfo>(vehicleName);
        if (info.Prototype > VehiclePrototype.Ship) throw new ArgumentOutOfRangeException(nameof(vehicleName), vehicleName, "There is no box for it.");
        var isLeftTaken = vehicleContainers.Exists(static one => one is { IsLanded: false, HoldedRoadPoint: null });
        var (place, turn) = Places.Find(info, isLeftTaken, out var roadPoint) ?? throw new InvalidOperationException("There is only water around the player.");
        if (Find(vehicleName) is { } lost) Remove(lost);
        MakeRoom();
        var colours = info.VehicleColors.Count > 0 ? databaseManager.GetInfo<VehicleColorsInfo>(info.VehicleColors[0]).Palette : default;
        place.Y = Maths.Clamp(place.Y + DropDeliveryHeight, 0, MaxYHeight);
        Drop(VehicleStatus.Create(info, generatorID.GetUniqueID(), place, turn, colours), roadPoint);
    }

    public bool IsDeliveredVehicle(int vehicleId) => Find(vehicleId) is not null;

    public void CollisionEnter(int ownerID, int otherID, Contact collision)
    {
        // On somebody's head it waits until he has walked on.
        var isOnHead = otherID == playerManager.GetPlayerID() || collision.OtherRoot.Get<IBaseNPCPresenter>() is not null;
        if (!isOnHead && ownerID != otherID && Find(ownerID) is { IsLanded: false } delivery) Land(delivery);
    }

    /// <summary>Only vehicles that still fall belong to this manager.</summary>
    public bool IsContainsParentId(int id) => Find(id) is { IsLanded: false };

    public void GetIDsInSphereNonAlloc(Vector3 center, float radius, List<int> withIDs)
    {
        withIDs.Clear();
        foreach (var delivery in vehicleContainers)
            if (delivery.PresenterInstance is { } falling && Vector3.Distance(falling.GetPosition(), center) <= radius) withIDs.Add(delivery.Id);
    }

    protected override void OnCheck() =>
        Require(vehiclePresenterPrefab is not null && boxPrefab is not null && Places is { moorings.Length: > 0, airstrips.Length: > 0 });

    protected override void OnStep()
    {
        for (var i = vehicleContainers.Count - 1; i >= 0; i--)
        {
            var delivery = vehicleContainers[i];
            if (delivery.PresenterInstance is { } falling) WarnBelow(delivery, falling);
            if (delivery.ControlledVehicleManager is { } owner && !owner.IsContainsParentId(delivery.Id))
            {
                if (!playerManager.IsCarIDPlayer(delivery.Id)) Forget(delivery);
                // It counts as used when the player drives, because on the way to its door he may still turn round.
                else if (playerManager.IsPlayerCarDrive()) delivery.HaveBeenUsed = true;
            }
            else if (!delivery.HaveBeenUsed) Mark(delivery);
        }
    }

    private void OnSceneLoaded(SceneEventParametrs loaded)
    {
        if (loaded.SceneContainer is { SceneType: SceneType.Location } location) locationType = location.QuestType;
    }

    private DeliveredVehicleContainer? Find(int id)
    {
        foreach (var delivery in vehicleContainers)
            if (delivery.Id == id) return delivery;
        return null;
    }

    private DeliveredVehicleContainer? Find(string vehicleName)
    {
        foreach (var delivery in vehicleContainers)
            if (delivery.Status.Info.GetName() == vehicleName) return delivery;
        return null;
    }

    /// <summary>
    /// Whether an earlier delivery keeps the player from a new one. It does not if it has sunk, or is farther away than the new one would be. Ships and
    /// planes wait at their own place until he has used them.
    /// </summary>
    private DeliveryObstacle GetObstacle(DeliveredVehicleContainer delivery)
    {
        if (playerManager.IsCarIDPlayer(delivery.Id)) return DeliveryObstacle.IsDriven;
        var (info, (place, _)) = (delivery.Status.Info, Locate(delivery));
        if (info.Prototype != VehiclePrototype.Ship && waterManager.IsInWater(place)) return DeliveryObstacle.None;
        if (LandingPlaces.WayTo(place, playerManager.GetPlayerPosition()) <= LandingPlaces.MaximumDeliveryCarRadius) return DeliveryObstacle.StandsNear;
        return !delivery.IsLanded || LandingPlaces.HasItsOwn(info) && !delivery.HaveBeenUsed ? DeliveryObstacle.StandsFar : DeliveryObstacle.None;
    }

    /// <summary>Removes the newest delivery in which the player does not sit, and more if there are too many.</summary>
    private void MakeRoom()
    {
        for (var i = vehicleContainers.Count - 1; i >= 0; i--)
        {
            if (playerManager.IsCarIDPlayer(vehicleContainers[i].Id)) continue;
            Remove(vehicleContainers[i]);
            if (vehicleContainers.Count < DeliveredVehiclesCount) return;
        }
    }

    private void Drop(VehicleStatus status, RoadPoint? roadPoint)
    {
        var (info, size) = (status.Info, status.Info.VehicleDimensions);
        var presenter = poolManager.GetFromPool<DeliveryVehiclePresenter>(vehiclePresenterPrefab, status.LastWorldPosition, status.LastWorldRotation);
        presenter.Setup(context, info.Model, status.CurrentVehiclePalette, info.Mass, status.VehicleID, status.FreezeAmount);
        status.RestoreData(presenter);
        (presenter.PresenterBody.Velocity, presenter.PresenterBody.AngularVelocity) = (default, default);

        var middle = new Vector3(0, size.Y * 0.5f - 0.2f, 0);
        var box = poolManager.GetFromPool<VehicleDeliveryBox>(boxPrefab, presenter.GetPosition() + middle, presenter.GetRotation());
        box.Init(size * BoxDimensionsMultipler);
        box.Object.SetParent(presenter.Object);
        var delivery = new DeliveredVehicleContainer(status, roadPoint) { PresenterInstance = presenter, BoxInstance = box };
        delivery.SizedBoxEffectParametrs.Set(VisualEffectType.BoxShield, presenter.Transform, middle, size * EffectDimensionsMultipler);
        vfxManager.PlayEffect(delivery.SizedBoxEffectParametrs);
        if (roadPoint is not null) Places.Hold(roadPoint);
        vehicleContainers.Add(delivery);
        Events.RaiseEvent<VehicleBookedEvent>(new(status.VehicleID));
    }

    /// <summary>Once a second, people below a falling vehicle leap aside.</summary>
    private void WarnBelow(DeliveredVehicleContainer delivery, DeliveryVehiclePresenter falling)
    {
        var place = delivery.Status.LastWorldPosition - new Vector3(0, DropDeliveryHeight, 0);
        var height = falling.GetPosition().Y - place.Y;
        if (height > LooksDownFrom || Time.Now < delivery.WarnsAgainAt) return;
        delivery.WarnsAgainAt = Time.Now + 1;
        foreach (var one in Places.LookBelow(place, falling.GetRotation(), delivery.Status.Info.VehicleDimensions, height))
            universalDialer.Dial<IEvadeCarCollision>(one.IdOf()).JumpAside(one.IdOf());
        falling.PresenterBody.Wake(); // a body that sleeps on somebody's head would stay there for good
    }

    private void Land(DeliveredVehicleContainer delivery)
    {
        var status = delivery.Status;
        IVehicleManager owner = status.Info.Prototype is VehiclePrototype.Car or VehiclePrototype.Moto or VehiclePrototype.Bicycle
            ? trafficManager : specialVehicleManager;
        vfxManager.StopEffect(delivery.SizedBoxEffectParametrs);
        if (delivery.BoxInstance is { } box)
        {
            box.Object.SetParent(null);
            box.Open(() =>
            {
                poolManager.ReturnToPool(box);
                delivery.BoxInstance = null;
            });
        }
        status.SaveData(delivery.PresenterInstance!);
        // With the speed of the fall a two-wheeler would tip over.
        (status.LastVelocity, status.LastAngularVelocity) = (default, default);
        poolManager.ReturnToPool(delivery.PresenterInstance);
        (delivery.PresenterInstance, delivery.IsLanded, delivery.ControlledVehicleManager) = (null, true, owner);
        owner.AddVehicleControl(status);
    }

    private static (Vector3 Place, Quaternion Turn) Locate(DeliveredVehicleContainer delivery)
    {
        if (delivery.PresenterInstance is { } falling) return (falling.GetPosition(), falling.GetRotation());
        delivery.ControlledVehicleManager!.GetVehiclePositionAndRotation(delivery.Id, out var place, out var turn);
        return (place, turn);
    }

    private void Mark(DeliveredVehicleContainer delivery)
    {
        var (place, turn) = Locate(delivery);
        // A boat or a plane waits at its own place, so its mark leads there from anywhere. During a quest the player has another goal.
        var isGoal = LandingPlaces.HasItsOwn(delivery.Status.Info) && !questManager.HasQuest();
        targetMarkManager.SetTarget(isGoal ? TargetMarkType.DistantVehicle : TargetMarkType.DeliveredVehicle, delivery.Id, place);
        mapManager.SetMapIcon(delivery.Id, MapIconType.DeliveredVehicle, place, turn);
    }

    private void Remove(DeliveredVehicleContainer delivery)
    {
        if (delivery.ControlledVehicleManager is { } owner) owner.ForcedRemoveObjectByID(delivery.Id);
        if (delivery.BoxInstance is { } box) poolManager.ReturnToPool(box);
        if (delivery.PresenterInstance is not null)
        {
            vfxManager.StopEffect(delivery.SizedBoxEffectParametrs);
            poolManager.ReturnToPool(delivery.PresenterInstance);
        }
        Forget(delivery);
    }

    private void Forget(DeliveredVehicleContainer delivery)
    {
        if (delivery.HoldedRoadPoint is { } point) Places.Free(point);
        vehicleContainers.Remove(delivery);
    }

    private sealed class DeliveredVehicleContainer(VehicleStatus status, RoadPoint? holdedRoadPoint)
    {
        public readonly SizedBoxEffectParametrs SizedBoxEffectParametrs = new();
        public readonly VehicleStatus Status = status;
        public readonly RoadPoint? HoldedRoadPoint = holdedRoadPoint;

        /// <summary>The falling vehicle and its box; null after the landing.</summary>
        public DeliveryVehiclePresenter? PresenterInstance;
        public VehicleDeliveryBox? BoxInstance;

        public bool IsLanded, HaveBeenUsed;

        /// <summary>When people below it leap aside the next time.</summary>
        public float WarnsAgainAt;

        public IVehicleManager? ControlledVehicleManager;

        public int Id => Status.VehicleID;
    }
}
