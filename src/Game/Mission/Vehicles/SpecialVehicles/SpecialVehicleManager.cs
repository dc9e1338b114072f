/*
 * Fills parking places from a queue and clears away vehicles that are no longer needed. Prepare
 * sorts the places by sector, queues those in active sectors and then listens for sectors that
 * become active later. OnFrame takes one place from the queue, and besides that runs one state,
 * which after Prepare alternates between reading the sectors and removing a vehicle.
 * TrySpawnSpecialVehicle does the parking for the queue and for outside callers alike. OnStep
 * keeps the parked vehicles' moving parts going. The prefabs and spawnInfos must be set before
 * these states start.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Where a vehicle waits for the player.</summary>
public readonly record struct PreSpawnInfo(string NameVehicle, Transform? SpawnPoint);

/// <summary>
/// Parks a vehicle at its place when the sector there becomes active, unless something stands there.
/// </summary>
[PostResolveDependency(typeof(ISectorManager), typeof(IPoolManager), typeof(IDatabaseManager))]
public sealed class SpecialVehicleManager : VehicleOwner<HeldVehicle>, ISpecialVehicleManager
{
    /// <summary>
    /// Holds the position and rotation themselves, so the Transform of the place is no longer
    /// needed once Prepare has run.
    /// </summary>
    private readonly record struct SpawnInfo(string NameVehicle, Vector3 Position, Quaternion Rotation);

    /// <summary>
    /// To add a kind of vehicle, extend IsSpecial, TemplateFor and OnCheck together; these states
    /// do not depend on the kind. Inactive is the default and has no case in OnFrame, so only the
    /// queue is served until PostResolved chooses Prepare.
    /// </summary>
    internal enum SpecialManagerState { Inactive = 0, TimedTransition = 1, Prepare = 2, ReadSectors = 3, RemoveOldVehicle = 5 }

    /// <summary>
    /// How far a helmsman turns the wheel for each radian between the boat's direction and his goal. With more, the boat would swing to and
    /// fro.
    /// </summary>
    private const float Rudder = 0.8f;

    /// <summary>
    /// Speeds come in as metres a second, and Sail hands them on in kilometres an hour: 10 becomes
    /// 36.
    /// </summary>
    private const float MsecToKmh = 3.6f;

    /// <summary>Metres from the player within which nothing appears, because it would throw him off his roof.</summary>
    private const float RoomForPlayer = 6;

    private readonly RandomSource random = new(56);

    /// <summary>Things that must not stand where a vehicle is to appear.</summary>
    internal LayerMask checkSpawnLayer;

    internal float checkSpawnCollisionRadius = 2;

    internal Template physicsTankPresenterPrefab = null!, physicsHelicopterPresenterPrefab = null!, physicsAircraftPresenterPrefab = null!;
    internal Template physicsMechPresenterPrefab = null!, physicsShipPresenterPrefab = null!, npcPresenterPrefab = null!;
    internal PreSpawnInfo[] spawnInfos = [];

    [Inject] private IWaterManager waterManager = null!;
    [Inject] private IFactManager factManager = null!;

    /// <summary>
    /// Entries stay after their vehicle has appeared, so a place is queued again whenever its
    /// sector becomes active.
    /// </summary>
    private readonly Dictionary<int, List<SpawnInfo>> sectorToSpawns = [];
    private readonly List<int> currentActiveSectors = new(9);

    /// <summary>Vehicles that wait to appear. One does in each frame, so that no frame takes long.</summary>
    private readonly Queue<SpawnInfo> due = [];

    /// <summary>
    /// nextState and transitionTime count only during TimedTransition; SetTimedTransition sets all
    /// three together.
    /// </summary>
    private SpecialManagerState currentState, nextState;
    private float transitionTime;

    public override void PostResolved()
    {
        base.PostResolved();
        // TrySpawnSpecialVehicle hires through Crew, so it must not get that far before this has
        // run.
        Crew = new(context, npcPresenterPrefab);
        currentState = SpecialManagerState.Prepare;
    }

    /// <summary>Lets the manager wait for some seconds, and then go on with this state.</summary>
    internal void SetTimedTransition(SpecialManagerState next, float time) =>
        (currentState, nextState, transitionTime) = (SpecialManagerState.TimedTransition, next, time);

    /// <summary>
    /// False for a name that the database does not know as a vehicle, as well as for vehicles of
    /// other kinds.
    /// </summary>
    public bool IsSpecialVehicle(string vehicleName) => databaseManager.TryGetInfo<VehicleInfo>(vehicleName, out var info) && IsSpecial(info);

    public bool TrySpawnSpecialVehicle(string vehicleName, Transform spawnPoint, out int id) =>
        TrySpawnSpecialVehicle(vehicleName, spawnPoint.Position, spawnPoint.Rotation, out id);

    public bool TrySpawnSpecialVehicle(string vehicleName, Vector3 position, Quaternion rotation, out int id, params ReadOnlySpan<string> npcNames)
    {
        // Set first, so that each early return below leaves the caller with −1.
        id = -1;
        // The sphere has its centre at the place itself. A vehicle that still stands there on one
        // of these layers makes the try fail, which stops a second one from appearing inside it
        // when the sector becomes active again.
        if (!Physics.IsFree(Form.Sphere(position, checkSpawnCollisionRadius), checkSpawnLayer)) return false;
        if (!databaseManager.TryGetInfo<VehicleInfo>(vehicleName, out var info) || !IsSpecial(info)) return false;
        id = idGenerator.GetUniqueID();
        // Only tanks get a drawn palette; the other kinds keep the default.
        var status = VehicleStatus.Create(info, id, position, rotation, info is TankInfo ? DrawPalette(info, random) : default);
        // Without names the crew list is empty and the vehicle is parked all the same.
        status.NpcStatus = Crew!.Hire([.. npcNames]);
        AddVehicleControl(status);
        return true;
    }

    public void Sail(int id, Vector3 place, float speed)
    {
        // Does nothing for an unknown id or a vehicle that is not a ship.
        if (Find(id)?.Presenter is not IShipPresenter presenter) return;
        var (ship, way) = (presenter.GetShipVehicle(), presenter.GetRootGameObject().Transform.ToLocal(place));
        ship.SetMoveValues(speed * MsecToKmh);
        // In the boat's own axes X is aside and Z is ahead, so the angle is 0 for a goal straight
        // ahead. At 45 degrees to the right it is 0.785, and the wheel goes to 0.63. From about 72
        // degrees on, 1.25 radians, the wheel is hard over at 1.
        ship.SetInput(new(Maths.Clamp(MathF.Atan2(way.X, way.Z) * Rudder, -1, 1), 1));
    }

    public VehicleStatus? GetSpecialVehicleStatus(int id) => Find(id)?.Status;
    public override int GetNpcCount() => 0;
    public override bool IsIgnoreStatusEffect(int id, string effectType) => Find(id)?.Info.IgnoreStatusEffect(effectType) ?? false;

    public override bool Grab(int id, Vector3 velocity)
    {
        // Set before the base class acts here, and cleared only after it has acted in Push and
        // GrabEnd, so the base class finds the ship marked as grabbed in all three.
        SetGrabbed(id, true);
        return base.Grab(id, velocity);
    }

    public override void Push(int id, Vector3 velocity)
    {
        base.Push(id, velocity);
        SetGrabbed(id, false);
    }

    public override void GrabEnd(int id)
    {
        base.GrabEnd(id);
        SetGrabbed(id, false);
    }

    /// <summary>
    /// Chooses by the type of the status, while IsSpecial goes by the type of the info. The two
    /// lists must match, or a vehicle that passes IsSpecial ends in the exception.
    /// </summary>
    protected override Template TemplateFor(VehicleStatus status) => status switch
    {
        TankStatus => physicsTankPresenterPrefab,
        HelicopterStatus => physicsHelicopterPresenterPrefab,
        AircraftStatus => physicsAircraftPresenterPrefab,
        MechStatus => physicsMechPresenterPrefab,
        ShipStatus => physicsShipPresenterPrefab,
        _ => throw new ArgumentException($"{status.Info.GetName()} is no special vehicle."),
    };

    protected override HeldVehicle Hold(VehicleStatus status, IVehiclePresenter presenter) => new(status, presenter);

    protected override void OnAdded(HeldVehicle vehicle)
    {
        // Old sounds are stopped before the blade sound starts. The other way round, the new sound
        // would be stopped with them.
        StopSounds(vehicle.Status);
        // A tank is switched off when the player gets out.
        vehicle.Status.ResetSoundController();
        // A rotor that still turns can be heard until it stands.
        if (vehicle.Status is HelicopterStatus { EngineForce: > 0, Info: HelicopterInfo info })
            vehicle.Status.EngineSoundID = HelicopterUtils.PlayBladeSound(soundManager, info.BladeSound, vehicle.Transform);
    }

    protected override void CreditPlayer(HeldVehicle vehicle)
    {
        base.CreditPlayer(vehicle);
        factManager.SendEvent(WreckOf(vehicle));
    }

    protected override bool IsListedByName(HeldVehicle vehicle) => IsPlayerCanGetInVehicle(vehicle.Id);

    protected override void OnFrame()
    {
        // The entry leaves the queue even if its sector is no longer active. It is then dropped,
        // and comes back when the sector becomes active again.
        if (due.TryDequeue(out var next) && sectorManager.IsInActiveSector(next.Position))
        {
            // Too close to the player, the entry goes to the back of the queue and the others get
            // their turn first. At 5 metres it waits, at exactly 6 it may appear. If something
            // else blocks the place, the entry is not queued again here.
            if (Vector3.Distance(playerManager.GetPlayerPosition(), next.Position) < RoomForPlayer) due.Enqueue(next);
            else TrySpawnSpecialVehicle(next.NameVehicle, next.Position, next.Rotation, out _);
        }
        switch (currentState)
        {
            case SpecialManagerState.TimedTransition:
                // With a time of 1 and frames of 0.25 seconds, the fourth frame brings it to 0 and
                // the fifth runs nextState.
                transitionTime -= Time.Delta;
                if (transitionTime <= 0) currentState = nextState;
                break;
            case SpecialManagerState.Prepare:
                // Sets no state here, because SpawnVehicles, which Prepare calls, moves on to
                // ReadSectors.
                Prepare();
                break;
            case SpecialManagerState.ReadSectors:
                ReadActiveSectors();
                currentState = SpecialManagerState.RemoveOldVehicle;
                break;
            case SpecialManagerState.RemoveOldVehicle:
                RemoveOldVehicle();
                currentState = SpecialManagerState.ReadSectors;
                break;
        }
    }

    protected override void OnStep()
    {
        for (var i = Held.Count - 1; i >= 0; i--)
        {
            var vehicle = Held[i];
            DrawShadow(vehicle);
            Idle(vehicle);
            vehicle.Status.AerostatController?.ProceedFixedUpdate();
        }
    }

    protected override void OnCheck()
    {
        Require(physicsTankPresenterPrefab is not null && physicsHelicopterPresenterPrefab is not null && physicsAircraftPresenterPrefab is not null);
        Require(physicsMechPresenterPrefab is not null && physicsShipPresenterPrefab is not null && npcPresenterPrefab is not null);
        Require(checkSpawnCollisionRadius > 0);
    }

    private static bool IsSpecial(VehicleInfo info) => info is TankInfo or HelicopterInfo or AircraftInfo or MechInfo or ShipInfo;

    private void Prepare()
    {
        foreach (var (name, point) in spawnInfos)
        {
            // Skips places whose Transform is gone, since its position is read next.
            if (!point.IsAlive) continue;
            var sector = sectorManager.GetSector(point.Position);
            if (!sectorToSpawns.TryGetValue(sector, out var spawns)) sectorToSpawns[sector] = spawns = [];
            spawns.Add(new(name, point.Position, point.Rotation));
        }
        ReadActiveSectors();
        // Sectors that are active already are queued by hand; the listener below is for those that
        // become active afterwards. Both look places up in sectorToSpawns, so it has to be filled
        // first.
        SpawnVehicles(currentActiveSectors);
        sectorManager.AddListener<SectorActivateEvent>(activated => SpawnVehicles(activated.ReadOnlySectors), EventContextType.Scene);
    }

    private void ReadActiveSectors()
    {
        currentActiveSectors.Clear();
        sectorManager.GetActiveSectors(currentActiveSectors);
    }

    private void SpawnVehicles(IReadOnlyList<int>? sectors)
    {
        // If sectors is null the comparison is false, and nothing is queued.
        for (var i = 0; i < sectors?.Count; i++)
            if (sectorToSpawns.TryGetValue(sectors[i], out var spawns))
                foreach (var spawn in spawns) due.Enqueue(spawn);
        currentState = SpecialManagerState.ReadSectors;
    }

    /// <summary>Removes one vehicle at a time that is far away or destroyed, and that nobody needs.</summary>
    private void RemoveOldVehicle()
    {
        foreach (var vehicle in Held)
        {
            // Comes before the test for wrecks, so a vehicle of a quest or a delivery stays even
            // when it is destroyed.
            if (questManager.IsIDQuestVehicle(vehicle.Id) || deliveryManager.IsDeliveredVehicle(vehicle.Id)) continue;
            // A wreck goes even if its sector is active; an intact vehicle goes only once it is
            // outside the active sectors.
            if (!vehicle.Status.IsDead && sectorManager.IsInActiveSector(vehicle.Presenter.GetPosition())) continue;
            Discard(vehicle.Id);
            // Discard changes the collection that this loop walks, so the loop must end. The next
            // vehicle gets its turn two frames later, after ReadSectors.
            return;
        }
    }

    /// <summary>Updates the moving parts of a parked vehicle.</summary>
    private void Idle(HeldVehicle vehicle)
    {
        // The walking machine has no case, so nothing is updated for it here.
        switch (vehicle.Presenter)
        {
            case ITankPresenter tank:
                // The cast needs the tank's info to be a CarInfo as well, because the compression
                // comes from there.
                tank.GetCarVehicle().UpdateProcessFake(0, 0, ((CarInfo)vehicle.Info).Compression, Time.Delta);
                break;
            case IHelicopterPresenter helicopter:
                RunDown(vehicle, helicopter.GetHelicopterVehicle());
                break;
            case IAircraftPresenter aircraft:
                aircraft.GetAircraftVehicle().UpdateProcessFake(0, 0, 0, Time.Delta);
                break;
            case IShipPresenter ship:
                // Set to 0 before the step, so that the step starts without engine force.
                ship.GetShipVehicle().EngineForce = 0;
                ship.GetShipVehicle().FixedUpdateProcess(false);
                break;
        }
    }

    private void RunDown(HeldVehicle vehicle, HelicopterVehicleParent rotor)
    {
        // Runs even when there is no sound, so the rotor goes on moving after it has fallen
        // silent.
        rotor.FixedUpdateProcess();
        if (vehicle.Status.EngineSoundID == VehicleStatus.NoSound) return;
        // While the rotor has force and is out of the water, the sound follows that force. Once
        // the force is used up or the helicopter is in water, the code below sets the force to 0
        // and ends the sound.
        if (rotor.EngineForce > 0 && !waterManager.IsInWater(vehicle.Presenter.GetPosition()))
        {
            HelicopterUtils.SoundProcess(soundManager, vehicle.Status.EngineSoundID, rotor.EngineForce);
            return;
        }
        rotor.EngineForce = 0;
        StopSounds(vehicle.Status);
    }

    private void SetGrabbed(int id, bool value)
    {
        // Only ships have this mark; for other vehicles and unknown ids the call does nothing.
        if (Find(id)?.Presenter is IShipPresenter ship) ship.GetShipVehicle().Grabbed = value;
    }
}
