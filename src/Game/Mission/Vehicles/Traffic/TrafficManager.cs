using System.Diagnostics.CodeAnalysis;
using static Ostrel.Zelkor.Mission.TrafficCar;

namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Keeps the streets around the player alive. Its cars are led along the road as long as nothing touches them. A car that is hit is moved by physics, or
/// gets a mind of its own elsewhere.
/// </summary>
[PostResolveDependency(typeof(ISectorManager), typeof(IRoadManager), typeof(IPoolManager), typeof(IDatabaseManager), typeof(IQualityManager))]
public sealed partial class TrafficManager : VehicleOwner<TrafficCar>, ITrafficManager, IBattlefieldReact, IJumperReactableManager, IWithDebugInfo
{
    /// <summary>The number of people in all cars: of the traffic, of the police and of those who fight.</summary>
    private const int MostPeople = 400;

    /// <summary>In m/s. A slower player is on foot, and some of the new cars turn his way.</summary>
    private const float MaxRunSpeed = 9;

    /// <summary>A factor on the speed that a car keeps when another manager takes it over.</summary>
    private const float OnChangeVelocityModifier = 1.2f;

    private const float FarthestShadow = 60;

    internal Template
        simpleCarPresenterPrefab = null!, // shows a car that is led
        physicsCarPresenterPrefab = null!, // shows a car that physics moves
        npcPresenterPrefab = null!; // shows somebody who sits inside

    internal LayerMask
        checkSpawnLayer, // things that must not be where a car appears
        checkCollisionLayer, // things that cars stop for
        barrierLayer, // those of them that stand for a red light
        sightLayer, // things that hide a car from view
        peopleLayer,
        solidLayer; // other things that no car can drive through

    internal float checkSpawnCollisionRadius = 5;
    internal int maxTrySpawnCount = 5, triesPerFrame = 1;
    internal RangedFloat spawnCarRange = new(30, 150);
    internal float minDistanceBetweenCarSpawn = 15;

    /// <summary>The number of places that are compared, before a car appears at the nearest of them. 0: any place will do.</summary>
    internal int preferenceForNear;

    /// <summary>Metres from the player. When there are enough cars, those farther away disappear if nobody sees them. 0: they stay.</summary>
    internal float leavingDistance;

    /// <summary>
    /// The number of cars that the player should see. New cars appear where they will drive past him. With 0, they appear anywhere.
    /// </summary>
    internal int carsInView;
    internal float distanceUpdateCarFakePhysics = 15;

    internal RangedFloat afterStopWaitingTime = new(1, 4);
    internal float thresholdDistanceRestoreMove = 1, thresholdAngleRestoreMove = 1;

    /// <summary>The health that each excess parked car loses in a second.</summary>
    internal float excessCarDps;

    internal RangedInt maxNpcInCar = new(1, 2);

    /// <summary>The sound of a car's horn; null for none.</summary>
    internal Func<CarInfo, string?> horn = static _ => null;

    [Inject] private IRoadManager roadManager = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private ISmartCarManager smartCarManager = null!;
    [Inject] private INPCManager npcManager = null!;
    [Inject] private IPedestrianManager pedestrianManager = null!;
    [Inject] private IDistrictManager districtManager = null!;
    [Inject] private IQualityManager qualityManager = null!;
    [Inject] private IBrawlScoreManager brawlScoreManager = null!;
    [Inject] private IFactManager factManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private INpcGeneratorManager npcGeneratorManager = null!;
    [Inject] private ITransformerManager transformerManager = null!;
    [Inject] private IWaterManager waterManager = null!;
    [Inject] private IVehicleEntrance vehicleEntrance = null!;

    private TrafficRoads roads = null!;
    private TrafficDriver driver = null!;
    private WaysOut waysOut = null!;

    /// <summary>How the next new car is shown.</summary>
    private State showAs;

    /// <summary>All missions share this source. If each had a new one, all would begin with the same cars.</summary>
    private RandomSource Chance => World.Single<Draws>().Random;

    public override void PostResolved()
    {
        base.PostResolved();
        Crew = new VehicleCrew(context, npcPresenterPrefab);
        Crew.Prepare(MostPeople);
        roads = new TrafficRoads(roadManager, sectorManager);
        driver = new TrafficDriver(roads, Chance, Held, checkCollisionLayer, barrierLayer, peopleLayer, playerManager.IsCarIDPlayer);
        waysOut = new WaysOut(roads, Held, sightLayer | solidLayer | new LayerMask(checkCollisionLayer.Bits & ~barrierLayer.Bits));
        foreach (var record in databaseManager.GetAllInfoByType<CarForSpawn>()) carsForNPC[record.VehicleName] = [.. record.NPCName];
        BeginPopulation();
    }

    // ---- Roads ----

    public RoadPoint? GetRandomRoadPointInactiveSector() => roads.DrawFarAway(Chance);
    public bool TryGetNearestRoadPoint(Vector3 position, [NotNullWhen(true)] out RoadPoint? roadPoint) => roads.TryGetNearest(position, out roadPoint);
    public bool TryGetWayAhead(Transform car, Vector3 awayFrom, float metres, List<Vector3> way) => roads.TryFollow(car, awayFrom, metres, way);
    public void GetActiveParkingRoadPoints(List<RoadPoint> points) => roads.AddActiveParking(points);
    public RoadPoint? FindFreeRoadPoint(Vector3 position) => roads.FindFree(position, point => AvailableSpawn(point));
    public void GetActivePointsByDistance(List<RoadPoint> points, Vector3 position, float minSqrDistance) => roads.AddActive(points, position, minSqrDistance);
    public void HoldRoadPointForParking(RoadPoint roadPoint) => roads.Hold(roadPoint);
    public void FreeRoadPointForParking(RoadPoint roadPoint) => roads.Free(roadPoint);

    // ---- Owning ----

    public override bool IsPlayerCanGetInVehicle(int id) => Find(id) is { Boarding: false } && base.IsPlayerCanGetInVehicle(id);

    /// <summary>A car with a living driver drives on; all others stand where they are left.</summary>
    public override void AddVehicleControl(VehicleStatus vehStatus)
    {
        var isWanted = questManager.IsIDQuestVehicle(vehStatus.VehicleID) || deliveryManager.IsDeliveredVehicle(vehStatus.VehicleID);
        if (!isWanted && !sectorManager.IsInActiveSector(vehStatus.LastWorldPosition))
        {
            Forget(vehStatus);
            return;
        }
        var isDriven = vehStatus.NpcStatus is [{ IsDead: false }, ..] || transformerManager.IsTransformer(vehStatus.VehicleID);
        var car = CreateCar((CarStatus)vehStatus, isDriven || IsParkedWell(vehStatus) ? State.Simple : State.Physics);
        car.Parking = !isDriven;
        GoOnWithSiren(car, isDriven);
        if (!isDriven)
        {
            car.Status.CarSoundController?.EngineStop();
            return;
        }
        SetDown(car.Transform);
        LookForLane(car);
        if (car.IsAt(vehStatus.HeldUp.Place)) car.HeldUpBefore = vehStatus.HeldUp.Seconds;
        car.Status.CarSoundController?.EngineStartup(fast: true);
        car.Status.CarSoundController?.SetPlayerMod(false, fast: true);
    }

    public override Vector3 GetPointVelocity(int idObject, Vector3 worldPos) => Find(idObject) switch
    {
        null => Vector3.Zero,
        { CurrentState: State.Simple } car => car.LinearVelocity + Vector3.Cross(car.AngularVelocity, worldPos - car.Transform.Position),
        { } car => car.Body!.VelocityAt(worldPos),
    };

    IDebugInfo IWithDebugInfo.GetDebugInfo()
    {
        var led = Held.Count(static car => car.CurrentState == State.Simple);
        return new TrafficDebugInfo(Held.Count, CountMoveCar, CountParkingCar, led, Held.Count - led, GetNpcCount());
    }

    protected override Template TemplateFor(VehicleStatus status) => showAs == State.Simple ? simpleCarPresenterPrefab : physicsCarPresenterPrefab;

    protected override TrafficCar Hold(VehicleStatus status, IVehiclePresenter presenter)
    {
        var car = new TrafficCar((CarStatus)status, (ICarPresenter)presenter, showAs);
        car.Velocity = car.VelocityMax = car.Info.VelocityTrafficMax;
        car.MaxStopWaitingTime = afterStopWaitingTime.Random(Chance);
        car.MaxBumpWaitingTime = car.Info.AfterBumpWaitingTime.Random(Chance);
        return car;
    }

    protected override void OnRemoving(TrafficCar car)
    {
        car.Status.LastVelocity = car.Transform.Forward * (car.Velocity * OnChangeVelocityModifier);
        if (car.NextNode is { } next) car.Status.LastTrafficNodePosition = next.Point;
        car.PreparedForBoarding = false;
    }

    protected override void OnStep()
    {
        // Backwards, because some cars leave the list in this loop.
        for (var i = Held.Count - 1; i >= 0; i--) Update(Held[i], Time.Delta);
    }

    protected override void OnCheck()
    {
        Require(simpleCarPresenterPrefab is not null && physicsCarPresenterPrefab is not null && npcPresenterPrefab is not null);
        Require(maxTrySpawnCount > 0 && spawnCarRange.minValue < spawnCarRange.maxValue);
    }

    private TrafficCar CreateCar(CarStatus status, State state)
    {
        showAs = state;
        base.AddVehicleControl(status);
        var car = Held[^1];
        car.SetupSensors();
        if (status.CarSoundController is { } voice)
        {
            voice.SetPlayerMod(false, fast: true);
            voice.SetTarget(car.Transform);
        }
        else if (databaseManager.TryGetInfo<CarSound>(car.Info.CarSound, out var sounds))
            status.CarSoundController = new(car.Transform, soundManager, false, sounds);
        return car;
    }

    /// <summary>
    /// Whether it is a two-wheeler that was parked properly. It stays as it is until something heavy runs into it, and no passer-by's elbow can move it.
    /// </summary>
    private static bool IsParkedWell(VehicleStatus status) =>
        status.Info.Prototype is VehiclePrototype.Moto or VehiclePrototype.Bicycle
        && status is { IsDead: false, AerostatController: null, IsTelekinesisActive: false }
        && status.LastVelocity.Length() < 0.5f && Vector3.Transform(Vector3.UnitY, status.LastWorldRotation).Y > 0.96f;

    /// <summary>The point to which a car drives when it comes back to the traffic.</summary>
    private RoadPoint? WayBack(TrafficCar car)
    {
        if (car.Status.RoadPointForReturnToTraffic is { } left)
        {
            car.Status.RoadPointForReturnToTraffic = null;
            return driver.GetNextPoint(left);
        }
        if (!TryGetNearestRoadPoint(car.Transform.Position, out var nearest)) return null;
        return Maths.AreClose(Vector3.Distance(nearest.Point, car.Transform.Position), 0) ? driver.GetNextPoint(nearest) : nearest;
    }

    /// <summary>Ends everything that belongs to a vehicle without an owner.</summary>
    private void Forget(VehicleStatus status)
    {
        statusEffectManager.RemoveAllTargetStatusEffects(status.VehicleID);
        LetGoOfBalloon(status);
        StopSounds(status);
        status.ResetSoundController();
    }

    private sealed class Draws
    {
        public RandomSource Random { get; } = new(100502);
    }
}
