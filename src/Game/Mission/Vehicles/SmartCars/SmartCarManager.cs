/*
 * Takes cars in through Hold and OnAdded, which give each a container, a behaviour controller, a
 * sound and a first behaviour, and lets them go through OnRemoving. While a car is in Held,
 * OnFrame updates its sound, shadow and graph, and OnStep its driving, wheels, gun and balloon.
 * SetBehaviourToController is the one place here that changes the graph of a car. RemoveOldCar
 * passes cars that are no longer needed to the traffic, one at a time. PostResolved must have made
 * Crew before a car is spawned or somebody is put on his feet.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Owns the cars that have a mind: police, quest cars, and cars from the traffic after something has happened to them. Their graphs decide where to go,
/// and their autopilots drive there with real wheels on real ground.
/// </summary>
[PostResolveDependency(typeof(IPoolManager), typeof(IDatabaseManager), typeof(ISectorManager))]
public sealed partial class SmartCarManager : VehicleOwner<CarContainer>, ISmartCarManager, IHitReceiverManager, IMeleeHitReceiverManager, IExplodableManager,
    IStatusEffectReceiverManager, INPCHolder, IPolicemanHolder, IJumperReactableManager, IEntityProcessor, IWithDebugInfo
{
    /// <summary>
    /// Seconds, counted from when RemoveOldCar first finds that a police car may go. They also
    /// count for one that has lost its crew in an active sector.
    /// </summary>
    private const float PoliceCarLifeTimeInDeactivatedSector = 5;

    internal Template complexCarPresenterPrefab = null!, npcPresenterPrefab = null!;
    internal CarBehaviour[] carBehaviours = [];

    /// <summary>The kind of paths that are wide enough for a car.</summary>
    internal NavKind car = null!;

    [Inject] private INPCManager npcManager = null!;
    [Inject] private IPedestrianManager pedestrianManager = null!;
    [Inject] private INPCShootManager npcShootManager = null!;
    [Inject] private IMapManager mapManager = null!;
    [Inject] private IPathfindManager pathfindManager = null!;
    [Inject] private IWaterManager waterManager = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private IGameplayTrackingManager gameplayTrackingManager = null!;
    [Inject] private IBrawlScoreManager brawlScoreManager = null!;
    [Inject] private IFactManager factManager = null!;
    [Inject] private IQualityManager qualityManager = null!;
    [Inject] private ITransformerManager transformerManager = null!;
    [Inject] private IVehicleEffectManager vehicleEffectManager = null!;

    /// <summary>Where a car's mind puts a path together.</summary>
    internal List<Vector3> Points { get; } = new(60);

    private readonly RandomSource random = new(56);
    /// <summary>
    /// By car id, the time until which a police car is kept. RemoveOldCar makes the entry and
    /// OnRemoving deletes it.
    /// </summary>
    private readonly Dictionary<int, float> policeCarLifeTime = [];

    // The graphs use these.
    internal IPlayerManager PlayerMng => playerManager;
    internal ICurrentActorProcessor ActorMng => currentActorProcessor;
    internal IPoliceManager PoliceMng => policeManager;
    internal IMapManager MapMng => mapManager;
    internal IPathfindManager PathfindMng => pathfindManager;
    internal ITrafficManager TrafficMng => trafficManager;
    internal IWaterManager WaterMng => waterManager;
    internal IQuestManager QuestMng => questManager;
    internal ISoundManager SoundMng => soundManager;
    internal ITransformerManager TransformerMng => transformerManager;

    public override void PostResolved()
    {
        base.PostResolved();
        Crew = new VehicleCrew(context, npcPresenterPrefab);
    }

    public int SpawnSmartCar(string carName, string[] npcNames, Vector3 position, Quaternion rotation, float overrideSpeedLimit)
    {
        // No car is made without a name, and −1 stands for the missing id.
        if (string.IsNullOrEmpty(carName)) return -1;
        var info = databaseManager.GetInfo<CarInfo>(carName);
        var status = VehicleStatus.Create(info, idGenerator.GetUniqueID(), position, rotation, DrawPalette(info, random));
        status.OverrideSpeedLimit = overrideSpeedLimit;
        // The crew must be in the status before the car is added, because OnAdded reads it to
        // choose siren, engine and behaviour.
        status.NpcStatus = Crew!.Hire(npcNames);
        AddVehicleControl(status);
        return status.VehicleID;
    }

    public void SetCarBehaviour(int idCar, CarBehaviourType behaviourType)
    {
        if (Find(idCar) is { } found) SetBehaviourToController(found.BehaviourController, behaviourType);
    }

    /// <summary>
    /// Leaves out the people in tanks. The debug info takes the base count instead.
    /// </summary>
    public override int GetNpcCount()
    {
        var count = 0;
        foreach (var held in Held)
            if (held.Info.Prototype != VehiclePrototype.Tank) count += CountFigures(held);
        return count;
    }

    /// <summary>The container of a car; null for ids that are not held.</summary>
    internal CarContainer? GetCarById(int id) => Find(id);

    IDebugInfo IWithDebugInfo.GetDebugInfo() =>
        new SmartCarDebugInfo(Held.Count, Held.Count(static held => held.Info.Prototype == VehiclePrototype.Tank), base.GetNpcCount());

    /// <summary>
    /// Takes the first graph of the given type and throws if there is none. OnCheck therefore asks
    /// for a graph for every type.
    /// </summary>
    internal void SetBehaviourToController(CarBehaviourController controller, CarBehaviourType type)
    {
        foreach (var behaviour in carBehaviours)
        {
            if (behaviour.Type != type) continue;
            controller.SetBehaviourGraph(behaviour);
            return;
        }
        throw new InvalidOperationException($"Not found behaviour graph with type '{type}'");
    }

    /// <summary>Puts somebody who has left his seat on his feet beside the car.</summary>
    /// <param name="kick">How hard he is thrown out; with 0 he does not fall.</param>
    internal void PutOnFeet(CarContainer vehicle, int seat, float kick)
    {
        var person = vehicle.Status.NpcStatus![seat]!;
        var figure = vehicle.NPCSits![seat]!.TransportNpcPresenter;
        var model = figure.GetModel();
        // Seat, figure and model are fetched before Vacate empties the place, since they are
        // needed after it.
        var sit = vehicle.Presenter.GetSeats()[seat];
        // With the hips at (4, 1.1, 7) and the model at height 0.2, the model goes to (4, 0.2, 7).
        // Only the turn about the vertical axis is taken over, so he stands upright.
        if (kick <= 0 && figure.GetModelHelper().GetBoneTransform(HumanBone.Hips) is { } hips)
        {
            // The animation has moved the hips out of the car. The model is placed under them.
            model.Transform.Place(hips.Position with { Y = model.Transform.Position.Y }, Maths.Euler(0, hips.Euler.Y, 0));
        }
        figure.GetModelHelper().SaveBonesCache();
        Crew!.Vacate(vehicle, seat);
        // Without a parent the model no longer moves with the car.
        model.SetParent(null);
        model.IsActive = true;
        (person.EjectType, person.EjectProgress) = (NpcEjectFromCarType.None, -1);
        // Must come before the fall, which finds the person by his id in npcManager.
        npcManager.TakeControllAboveNPC(model, person);
        // Throws him from the seat towards its open position. If these are 1.2 m apart, a kick of
        // 3 gives a vector of length 3.6.
        if (kick > 0) npcManager.DropNPCToRagdoll(person.NPCID, OrderExecute.Now, (sit.GetOpenPosition().Position - sit.GetSitPosition().Position) * kick);
    }

    protected override Template TemplateFor(VehicleStatus status) => complexCarPresenterPrefab;

    protected override CarContainer Hold(VehicleStatus status, IVehiclePresenter presenter)
    {
        // The casts throw if the status is not a CarStatus or the presenter is not an
        // IComplexCarPresenter.
        var made = new CarContainer((CarStatus)status, (IComplexCarPresenter)presenter);
        made.BehaviourController = new(made, this);
        // Cars without a main gun keep a null WeaponController, which OnStep allows for.
        if (!made.Info.MainGunAvailable) return made;
        made.WeaponController = new(made.Presenter, playerManager, npcShootManager, made.Status,
            new() { Weapon = databaseManager.GetInfo<WeaponInfo>(made.Info.MainGunWeaponName) }, made.Id);
        made.WeaponController.Init();
        return made;
    }

    protected override void OnAdded(CarContainer vehicle)
    {
        var (status, controller) = (vehicle.Status, vehicle.BehaviourController);
        // A car may arrive with a sound controller of its own. That one is kept and pointed at the
        // new transform; otherwise one is made if the car's sounds are known.
        if (status.CarSoundController is { } voice)
        {
            voice.SetPlayerMod(false, fast: true);
            voice.SetTarget(vehicle.Transform);
        }
        else if (databaseManager.TryGetInfo<CarSound>(vehicle.Info.CarSound, out var sounds))
            status.CarSoundController = new(vehicle.Transform, soundManager, false, sounds);
        var isTransformer = transformerManager.IsTransformer(vehicle.Id);
        // The driver is the first in the list. An empty or missing list does not match, and
        // neither does a dead driver.
        GoOnWithSiren(vehicle, status.NpcStatus is [{ IsDead: false }, ..]);
        // Anybody in the list is enough to start the engine, even if the driver is dead. A
        // transformer needs nobody.
        if (isTransformer || status.NpcStatus is { Count: > 0 }) status.CarSoundController?.EngineStartup(fast: true);

        // The last behaviour wins: a car that hangs on a balloon cannot drive.
        if (isTransformer || vehicle.NPCSits is [not null, ..]) SetBehaviourToController(controller, vehicle.Info.PreferedBehaviourType);
        // The && binds first: a balloon is enough by itself, while telekinesis counts only without
        // InvulnerableNPC.
        if (status.AerostatController is not null || status.IsTelekinesisActive && !vehicle.Info.InvulnerableNPC)
            SetBehaviourToController(controller, CarBehaviourType.Aerostat);
        // A car that got no behaviour above, such as an empty one, still gets the graph for None.
        if (controller.CurrentBehaviourType == CarBehaviourType.None) SetBehaviourToController(controller, CarBehaviourType.None);
        vehicleEffectManager.AddEffectCreator(vehicle.Presenter, EffectPriority.NPC);
    }

    protected override void OnRemoving(CarContainer vehicle)
    {
        vehicle.IsHeld = false;
        policeCarLifeTime.Remove(vehicle.Id);
        vehicleEffectManager.RemoveEffectCreator(vehicle.Presenter);
        // Ends a search that still runs for this car, so that its NavPath can serve another.
        pathfindManager.RemovePathRequest(vehicle.Id);
        vehicle.Presenter.SetActiveAllSensors(false);
    }

    protected override void OnFrame()
    {
        // In every other frame one of them may disappear.
        if (World.Clock.Frame % 2 == 0) RemoveOldCar();
        // Goes by index and reads the count each time, because a graph may change the list while
        // it runs.
        for (var i = 0; i < Held.Count; i++)
        {
            var vehicle = Held[i];
            vehicle.Status.CarSoundController?.Update(Time.Delta);
            DrawShadow(vehicle);
            // A wreck keeps its sound and shadow, but its mind stands still.
            if (!vehicle.Status.IsDead) vehicle.BehaviourController.UpdateProcess();
        }
    }

    protected override void OnStep()
    {
        // Comes first because it sets FreeWay, Passing and Most on the autopilots, and the
        // behaviours below run with these in the same step.
        LookOutForPeople();
        var lowQuality = qualityManager.UseLowWheelUpdateEnabled();
        for (var i = Held.Count - 1; i >= 0; i--)
        {
            // The shell of a tank may have destroyed several cars in this loop.
            if (i >= Held.Count) continue;
            var vehicle = Held[i];
            // With a minimum of 3, a car with three wheels on the ground can drive and one with
            // two cannot.
            var canDrive = vehicle.VehicleParent.groundedWheels >= vehicle.Status.MinWheelsToDrive;
            vehicle.BehaviourController.FixedUpdateProcess(canDrive, statusEffectManager.IsThisStatusActive(vehicle.Id, StatusEffectType.Freeze));
            vehicle.VehicleParent.FixedUpdateProcess(lowQuality);
            vehicle.WeaponController?.FixedUpdateProcess();
            vehicle.Status.AerostatController?.ProceedFixedUpdate();
        }
    }

    protected override void OnCheck()
    {
        Require(complexCarPresenterPrefab is not null && npcPresenterPrefab is not null && car is not null);
        foreach (var type in Enum.GetValues<CarBehaviourType>()) Require(Array.Exists(carBehaviours, behaviour => behaviour.Type == type));
    }

    /// <summary>Gives the first car that nobody needs here back to the traffic.</summary>
    private void RemoveOldCar()
    {
        foreach (var vehicle in Held)
        {
            if (!CanGo(vehicle)) continue;
            if (policeManager.IsIDCop(vehicle.Id))
            {
                // A missing entry leaves until at 0, so the first visit only sets the time. A car
                // found at second 100 gets 105, stays at 103, and goes at the first visit after
                // 105.
                if (!policeCarLifeTime.TryGetValue(vehicle.Id, out var until)) policeCarLifeTime[vehicle.Id] = Time.Now + PoliceCarLifeTimeInDeactivatedSector;
                if (until == 0 || until >= Time.Now) continue;
            }
            var id = vehicle.Id;
            // Returning after the removal keeps the foreach from going on over a changed list. The
            // id was copied beforehand, so the quests can still be told which car went.
            if (RemoveVehicleControl(id) is { } status) trafficManager.AddVehicleControl(status);
            questManager.GetActionReceiver().VehicleRemoveFromInactiveSector(id);
            return;
        }
    }

    /// <summary>
    /// Quest and delivery vehicles stay in any case. Others may go once they are outside the active
    /// sectors. Inside them, only a car that is neither wrecked nor a transformer, and has nobody
    /// in it who counts, may go.
    /// </summary>
    private bool CanGo(CarContainer vehicle) =>
        !questManager.IsIDQuestVehicle(vehicle.Id) && !questManager.IsIDQuestTransformer(vehicle.Id) && !deliveryManager.IsDeliveredVehicle(vehicle.Id)
        && (!sectorManager.IsInActiveSector(vehicle.Presenter.GetPosition())
            || !transformerManager.IsTransformer(vehicle.Id) && !vehicle.Status.IsDead && !CarHaveNPC(vehicle));

    private static bool CarHaveNPC(CarContainer vehicle)
    {
        if (vehicle.NPCSits is null || vehicle.Status.NpcStatus is not { Count: > 0 } people) return false;
        // Somebody in any seat but the driver's counts, alive or dead.
        foreach (var sitting in vehicle.NPCSits)
            if (sitting is not null && sitting.SitPosition != SitPosition.Driver) return true;
        // With no one else inside, only a living driver counts, so a car with just a dead driver
        // is taken as empty.
        return people[0] is { IsDead: false };
    }
}
