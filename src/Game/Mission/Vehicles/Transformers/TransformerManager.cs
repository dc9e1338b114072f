/*
 * Moves robot cars between their two shapes and keeps one id and one health value through each
 * change. Requests wait in two lists until OnFrame, which takes the robot or car from its owner
 * and puts a container with a model and a presenter in its place. Later frames poll the presenter,
 * and when it reports Robot or Vehicle, the container is dissolved and a new character or car is
 * handed to its manager. The table of all robot cars holds an id through all of this, until death
 * or removal. Spawning, removal, position queries and the police list work from the same tables.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Knows all robot cars by their ids, which stay the same in both shapes. The robot belongs to the manager of characters, and the car to a manager of
/// vehicles. A robot car belongs to this manager only while it changes its shape.
/// </summary>
[PostResolveDependency(typeof(IDatabaseManager))]
public sealed class TransformerManager : Behaviour, ITransformerManager
{
    internal Template transformerPresenterPrefab = null!;

    /// <summary>Things that must not be where the new shape will stand.</summary>
    internal LayerMask transformationCheckMask;

    [Inject] private WireboxContext context = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IPoolManager poolManager = null!;
    [Inject] private IRuntimeGeneratorID runtimeGeneratorId = null!;
    [Inject] private INPCManager npcManager = null!;
    [Inject] private ITrafficManager trafficManager = null!;
    [Inject] private ISmartCarManager smartCarManager = null!;
    [Inject] private IVehicleManager[] vehicleManagers = null!;

    /// <summary>
    /// The first two hold requests for the next frame. The last is only a working copy of ids for
    /// the loop in OnFrame.
    /// </summary>
    private readonly List<int> beginTransformatrionToRobotList = [], beginTransformatrionToVehicleList = [], changing = [];
    private readonly Dictionary<string, string> vehicleToTransformer = [];
    /// <summary>
    /// An id is entered before its first shape is made and stays through each change, so
    /// IsTransformer is also true between the shapes.
    /// </summary>
    private readonly Dictionary<int, TransformerInfo> allTransformers = [];
    /// <summary>
    /// Holds just the ids that are between two shapes. While an id is here, new requests to change
    /// it are dropped.
    /// </summary>
    private readonly Dictionary<int, Container> controlledContainers = [];
    /// <summary>
    /// Ids whose removal was asked for during a change. OnFrame carries it out, because no other
    /// manager holds them then.
    /// </summary>
    private readonly HashSet<int> transformersToRemoveHash = [];
    private readonly List<Policeman> tempPositions = [];
    private readonly RandomSource random = new(107);
    private readonly Collider[] around = new Collider[24];

    public void PostResolved()
    {
        // Add throws on a key that is already there, so no two kinds may share a vehicle name, and
        // this must run only once.
        foreach (var info in databaseManager.GetAllInfoByType<TransformerInfo>()) vehicleToTransformer.Add(info.VehicleName, info.GetName());
    }

    // ---- Coming ----

    public int SpawnTransformRobot(string transformerName, Vector3 position, Quaternion rotation)
    {
        // The robot starts at full health, whereas one that comes out of a change gets the health
        // that it had before.
        var (id, info) = GenerateTransformerEssence(transformerName);
        CreateNpc(id, info, info.MaxHealth, position, rotation);
        return id;
    }

    public int SpawnTransformVehicle(string transformerName, Vector3 position, Quaternion rotation, IVehicleManager? vehicleManager)
    {
        var (id, info) = GenerateTransformerEssence(transformerName);
        // Without a given manager the car goes to the smart cars.
        CreateVehicle(id, info, info.MaxHealth, position, rotation, vehicleManager ?? smartCarManager);
        return id;
    }

    public void MakeSmart(int id)
    {
        // The status is moved as it is, so id and health stay the same. If the traffic does not
        // give up a car for this id, nothing happens.
        if (IsTransformer(id) && trafficManager.RemoveVehicleControl(id) is { } status) smartCarManager.AddVehicleControl(status);
    }

    // ---- Asking ----

    public bool IsTransformer(int id) => allTransformers.ContainsKey(id);

    public bool VehicleHasTransformerInfo(string vehicleName, out string transformerName)
    {
        var isKnown = vehicleToTransformer.TryGetValue(vehicleName, out var found);
        transformerName = found ?? "";
        return isKnown;
    }

    /// <summary>
    /// Tests the robot's colliders at the car's place in the same upright pose that the change will
    /// use. It only asks: a Begin call does not repeat this test, so callers must ask first if
    /// space matters.
    /// </summary>
    public bool CanTransformationToRobot(int id) =>
        allTransformers.TryGetValue(id, out var info) && TryGetVehicleManager(id) is { } owner
        && owner.GetVehiclePositionAndRotation(id, out var position, out var rotation)
        && CheckSpaceForTransformation(id, Helper(info).RobotColliders, position, Upright(rotation));

    public bool CanTransformationToVehicle(int id) =>
        allTransformers.TryGetValue(id, out var info) && npcManager.GetTargetTransform(id) is { } robot
        && CheckSpaceForTransformation(id, Helper(info).VehicleColliders, robot.Position, Upright(robot.Rotation));

    public bool TryGetPositionObjectById(int id, out Vector3 position)
    {
        position = default;
        if (!IsTransformer(id)) return false;
        // The robot is looked for first, then the car with both managers, and last the model of a
        // running change. An id that none of them knows gives false.
        if (npcManager.IsContainsParentId(id))
        {
            var target = npcManager.GetTargetTransform(id);
            position = target?.Position ?? default;
            return target is not null;
        }
        if (smartCarManager.GetVehiclePositionAndRotation(id, out position, out _) || trafficManager.GetVehiclePositionAndRotation(id, out position, out _))
            return true;
        if (!controlledContainers.TryGetValue(id, out var container)) return false;
        position = container.Presenter.GetRootGameObject().Transform.Position;
        return true;
    }

    // ---- Changing ----

    public void BeginTransformationToRobot(int id)
    {
        // Only notes the wish, once per id. Whether the change is possible is decided in OnFrame,
        // and a wish that cannot be met then is forgotten, not kept for later.
        if (!beginTransformatrionToRobotList.Contains(id)) beginTransformatrionToRobotList.Add(id);
    }

    public void BeginTransformationToVehicle(int id)
    {
        if (!beginTransformatrionToVehicleList.Contains(id)) beginTransformatrionToVehicleList.Add(id);
    }

    protected override void OnFrame()
    {
        // Changes to a car begin first. If one id is in both lists and its robot starts to change
        // here, the second loop finds its container and drops the other wish. Nothing called from
        // these loops may add to the list being walked, as foreach would throw.
        foreach (var id in beginTransformatrionToVehicleList) BeginTransformationToVehicleProcess(id);
        beginTransformatrionToVehicleList.Clear();
        foreach (var id in beginTransformatrionToRobotList) BeginTransformationToRobotProcess(id);
        beginTransformatrionToRobotList.Clear();
        if (controlledContainers.Count == 0) return;
        changing.Clear();
        // The ids are copied because the loop below takes entries out of the table.
        changing.AddRange(controlledContainers.Keys);
        foreach (var id in changing)
        {
            var container = controlledContainers[id];
            // Removal is checked before the state, so a robot car that finishes its change in this
            // same frame is still removed and gets no new shape.
            if (transformersToRemoveHash.Remove(id))
            {
                RemoveControlledContainer(id, container);
                allTransformers.Remove(id);
                continue;
            }
            if (container.Presenter.State is not (TransformerState.Robot or TransformerState.Vehicle)) continue;
            var isRobot = container.Presenter.State == TransformerState.Robot;
            // The data must be read before the container is removed, because the place comes from
            // the model, which then goes back to the pool.
            var (info, health, position, rotation) = container.GetData();
            RemoveControlledContainer(id, container);
            // A changed car goes to the smart cars, even if it drove in the traffic before it
            // became a robot.
            if (isRobot) CreateNpc(id, info, health, position, rotation);
            else CreateVehicle(id, info, health, position, rotation, smartCarManager);
        }
    }

    protected override void OnCheck() => Require(transformerPresenterPrefab is not null && transformationCheckMask != default);

    private void BeginTransformationToRobotProcess(int id)
    {
        // RemoveVehicleControl stands last because it takes the car from its owner. The cheaper
        // checks must have passed by then, or the car would be lost to both sides.
        if (controlledContainers.ContainsKey(id) || !IsTransformer(id) || TryGetVehicleManager(id)?.RemoveVehicleControl(id) is not { } status) return;
        // The robot stands up straight, however the car was parked.
        var container = CreateTransformation(id, status.LastWorldPosition, Upright(status.LastWorldRotation));
        container.VehicleStatus = status;
        status.ResetSoundController();
        container.Model.RobotColliderOn();
        container.Presenter.State = TransformerState.TransformationToRobot;
    }

    private void BeginTransformationToVehicleProcess(int id)
    {
        // As with cars, the robot is taken from its manager only after the other checks have
        // passed.
        if (controlledContainers.ContainsKey(id) || !IsTransformer(id) || !npcManager.TryRemoveNPCControl(id, out var status, out var robot)) return;
        var container = CreateTransformation(id, robot.Transform.Position, Upright(robot.Transform.Rotation));
        container.NpcStatus = status;
        container.Model.VehicleColliderOn();
        // The pose is copied after Setup has given the presenter its model, and before the robot
        // goes back to the pool. The change then starts from the pose in which the robot stood.
        container.Presenter.CopyRobotModel(robot.Need<ModelHelper>());
        container.Presenter.State = TransformerState.TransformationToVehicle;
        poolManager.ReturnToPool(robot);
    }

    private Container CreateTransformation(int id, Vector3 position, Quaternion rotation)
    {
        var info = allTransformers[id];
        var model = poolManager.GetFromPool<TransformerModelHelper>(info.TransformationPrefab, position, rotation);
        var presenter = poolManager.GetFromPool<ITransformationPresenter>(transformerPresenterPrefab);
        presenter.Setup(context, model, info.AnimatorAvatar, id);
        // From here on the id counts as changing. The caller still has to store the old status,
        // from which the health is read at the end.
        return controlledContainers[id] = new(info, model, presenter);
    }

    private void RemoveControlledContainer(int id, Container container)
    {
        controlledContainers.Remove(id);
        // DeInit comes first, while the presenter still knows the model and can unhook its
        // routers. The model is then detached from the presenter, so that each goes back to the
        // pool by itself.
        container.Presenter.DeInit();
        container.Model.Object.SetParent(null);
        poolManager.ReturnToPool(container.Model);
        poolManager.ReturnToPool(container.Presenter.GetRootGameObject());
    }

    // ---- Leaving ----

    public bool ForcedRemoveObjectById(int id)
    {
        if (!IsTransformer(id)) return false;
        IForcedRemove? holder = npcManager.IsContainsParentId(id) ? npcManager : smartCarManager.IsContainsParentId(id) ? smartCarManager
            : trafficManager.IsContainsParentId(id) ? trafficManager : null;
        // During a change no manager holds the id, so it is only marked, and the next OnFrame
        // clears it away. The id stays known until then, and the answer is already true.
        if (holder is null && controlledContainers.ContainsKey(id))
        {
            transformersToRemoveHash.Add(id);
            return true;
        }
        allTransformers.Remove(id);
        // An id that is known but has neither a holder nor a container is forgotten, and the
        // answer is false.
        return holder?.ForcedRemoveObjectByID(id) ?? false;
    }

    /// <summary>
    /// The fact may name any character. Removing an id that is not in the table does nothing.
    /// </summary>
    void IFactReceiver.ReceiveEvent(DeadNPCContainer fact) => allTransformers.Remove(fact.OwnerID);

    void IFactReceiver.ReceiveEvent(TrafficManagerContainer fact)
    {
        // Other facts about a vehicle leave the id known.
        if (fact.IsPlayerKill) allTransformers.Remove(fact.VehicleID);
    }

    // ---- For the police ----

    public void GetAlivePolicemansPositions(List<Policeman> positions)
    {
        positions.Clear();
        // Robot cars in the middle of a change are added from here, since their old manager has
        // given them up.
        foreach (var (id, container) in controlledContainers)
            if (IsPolice(container.Info))
                positions.Add(new(new(id, container.Model.Transform.Position, container.Model.Transform.Rotation), PolicemanType.Transformer));
        CopyTransformers(npcManager.GetModule<IPolicemanHolder>(), positions);
        CopyTransformers(smartCarManager, positions);
        // The owner of a police car without a crew does not count it as a policeman. But a robot car is on duty by itself.
        foreach (var (id, info) in allTransformers)
            if (IsPolice(info) && smartCarManager.IsHitTargetLivelyAndNotDead(id, default, default)
                && smartCarManager.GetVehiclePositionAndRotation(id, out var place, out var turn)) positions.Add(new(new(id, place, turn),
                    PolicemanType.Transformer));
    }

    /// <summary>
    /// Robot cars are reported to the police only through the list above, so both questions are
    /// answered with false for any id.
    /// </summary>
    public bool MakePolicemanActive(int ID) => false;
    public bool IsIDPoliceman(int ID) => false;

    /// <summary>
    /// The side is read from the character even while the robot car is a car, so it does not depend
    /// on the present shape.
    /// </summary>
    private bool IsPolice(TransformerInfo info) => databaseManager.GetInfo<NPCInfo>(info.NpcName).Fraction == FractionType.Police;

    private void CopyTransformers(IPolicemanHolder? holder, List<Policeman> positions)
    {
        if (holder is null) return;
        // This relies on the holder clearing the list before it fills it, as this class does in
        // its own version. Otherwise entries from the first holder would be added again with the
        // second.
        holder.GetAlivePolicemansPositions(tempPositions);
        foreach (var policeman in tempPositions)
            if (policeman.Entity == PolicemanType.Transformer) positions.Add(policeman);
    }

    // ---- The two shapes ----

    private (int Id, TransformerInfo Info) GenerateTransformerEssence(string transformerName)
    {
        var (id, info) = (runtimeGeneratorId.GetUniqueID(), databaseManager.GetInfo<TransformerInfo>(transformerName));
        // Entered before the shape is made, so that IsTransformer is already true when a manager
        // takes it over.
        allTransformers.Add(id, info);
        return (id, info);
    }

    private void CreateNpc(int id, TransformerInfo info, float health, Vector3 position, Quaternion rotation)
    {
        var type = databaseManager.GetInfo<NPCInfo>(info.NpcName);
        // The health values of the robot car replace those of the character's type. A car that
        // began its change with 250 of 1000 becomes a robot with 250 of 1000.
        var status = NPCStatus.Of(type, id);
        (status.CurrentHP, status.MaxHP) = (health, info.MaxHealth);
        npcManager.TakeControllAboveNPC(poolManager.GetFromPool(type.ModelPrefab, position, rotation), status);
    }

    private void CreateVehicle(int id, TransformerInfo info, float health, Vector3 position, Quaternion rotation, IVehicleManager owner)
    {
        var car = databaseManager.GetInfo<CarInfo>(info.VehicleName);
        // The colours are drawn anew each time, so a car may come back from robot shape in another
        // palette. A car without colours gets the default one.
        owner.AddVehicleControl(new TransformerVehicleStatus(info)
        {
            VehicleID = id, Info = car, LastWorldPosition = position, LastWorldRotation = rotation, CurrentHealth = health, NpcStatus = [],
            CurrentVehiclePalette = car.VehicleColors.Count == 0 ? default : databaseManager.GetInfo<VehicleColorsInfo>(random.Pick(car.VehicleColors)).Palette,
        });
    }

    private IVehicleManager? TryGetVehicleManager(int id)
    {
        // Gives the first manager that holds the id, or null, for example while the robot car is a
        // robot.
        foreach (var manager in vehicleManagers)
            if (manager.IsContainsParentId(id)) return manager;
        return null;
    }

    /// <summary>Whether the other shape has room here. The robot car itself does not count.</summary>
    private bool CheckSpaceForTransformation(int id, Collider[] shape, Vector3 position, Quaternion rotation)
    {
        foreach (var part in shape)
        {
            var bounds = part.Bounds;
            // The centre of each part is turned with the new pose and then moved to the place.
            // With a centre at (0, 1, 2) and a quarter turn to +X, the box lies at (2, 1, 0) from
            // the position.
            var count = Physics.Overlap(Form.Box(position + Vector3.Transform(bounds.Center, rotation), bounds.Size, rotation), around, transformationCheckMask);
            // Only the first count entries belong to this query, as the array is reused and later
            // ones may be left from an earlier part. One foreign object is enough to refuse.
            for (var i = 0; i < count; i++)
                if (around[i].Object.Root.IdOf() != id) return false;
        }
        return true;
    }

    /// <summary>
    /// Reads the colliders from the template's sample, so asking for space takes no model from the
    /// pool.
    /// </summary>
    private static TransformerModelHelper Helper(TransformerInfo info) => info.TransformationPrefab.Sample.Need<TransformerModelHelper>();

    /// <summary>
    /// Keeps only the heading: a car that points along (0, 0.6, 0.8) gives (0, 0, 0.8), so its new
    /// shape stands level and faces the same way.
    /// </summary>
    private static Quaternion Upright(Quaternion rotation) =>
        Maths.LookRotation(Vector3.Transform(Vector3.UnitZ, rotation) with { Y = 0 }, Vector3.UnitY, Quaternion.Identity);

    /// <summary>A robot car while it changes.</summary>
    private sealed class Container(TransformerInfo info, TransformerModelHelper model, ITransformationPresenter presenter)
    {
        public TransformerInfo Info => info;
        public TransformerModelHelper Model => model;
        public ITransformationPresenter Presenter => presenter;

        /// <summary>The record of the robot or of the car that it was before.</summary>
        public NPCStatus? NpcStatus { get; set; }

        /// <summary>
        /// Just one of the two records is set, by the method that begins the change.
        /// </summary>
        public VehicleStatus? VehicleStatus { get; set; }

        /// <summary>
        /// Takes the health from whichever record is set, and 0 if there is none. The place is that
        /// of the model now, not the one where the change began.
        /// </summary>
        public (TransformerInfo Info, float Health, Vector3 Position, Quaternion Rotation) GetData() =>
            (info, NpcStatus?.CurrentHP ?? VehicleStatus?.CurrentHealth ?? 0, model.Transform.Position, model.Transform.Rotation);
    }
}
