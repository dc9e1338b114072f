namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Fills the streets around the player with people who cost little time: they only walk along the pavements, without a mind or a body. As soon as
/// something touches one, he becomes a character who acts on his own.
/// </summary>
[PostResolveDependency(typeof(ILoadSceneManager), typeof(IPlayerManager))]
public sealed partial class PedestrianManager : Behaviour, IPedestrianManager, IJumperReactableManager, IPostResolved, IWithDebugInfo
{
    private const float ShadowDistance = 45;

    internal LayerMask groundLayerMask, obstacleLayerMask, checkSpawnLayer;

    /// <summary>Replaces <see cref="checkSpawnLayer"/> for posts, because people may sit on things that walkers have to go round.</summary>
    internal LayerMask checkGuardLayer;
    internal float checkGuardRadius = 0.3f;

    /// <summary>The obstacles before which people wait. They go round all others.</summary>
    internal LayerMask redLightLayer;

    /// <summary>The layers of people and of the player. Walkers go round them without waiting.</summary>
    internal LayerMask peopleLayer;

    /// <summary>Things that hide people from view.</summary>
    internal LayerMask sightLayer;
    internal RangedFloat spawnNPCRange = new(30, 150);
    internal float minDistanceBetweenNPCSpawn = 15, checkSpawnCollisionRadius = 2, prioritySpawnTimeout = 30, guardCheckTime = 1;
    internal int maxTrySpawnCount = 5;

    /// <summary>Seconds between two rounds. In each round one more person can appear.</summary>
    internal float roundPause = 1;

    /// <summary>Metres from which on nobody notices when people appear. At 0 they may appear anywhere.</summary>
    internal float farEnough;

    internal int stepsPerFrame = 1;

    /// <summary>Metres from the player forward to the middle of the area of people, because most of them should be where he looks.</summary>
    internal float lookAhead;

    /// <summary>Seconds. The middle is also moved ahead by the distance that the player covers in this time.</summary>
    internal float foresight;

    /// <summary>The share of all people who may stand at posts. The others walk.</summary>
    internal float shareOfGuards = 1;

    /// <summary>
    /// Seconds after the player was put somewhere else, in which people may appear before his eyes. This looks right, because he has never seen the
    /// place without them.
    /// </summary>
    internal float arrivalTime;

    /// <summary>Passers-by always run away and never fight back.</summary>
    internal bool arePeaceful;
    internal Template dummyNPCPresenterPrefab = null!;
    internal AnimatorController pedestrianAnimator = null!;

    [Inject] private WireboxContext context = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IPoolManager poolManager = null!;
    [Inject] private IRuntimeGeneratorID runtimeGeneratorID = null!;
    [Inject] private ISectorManager sectorManager = null!;
    [Inject] private IRoadManager roadManager = null!;
    [Inject] private ITrafficManager trafficManager = null!;
    [Inject] private INPCManager npcManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private IBattlefieldManager battlefieldManager = null!;
    [Inject] private IDangerAreaManager dangerAreaManager = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private IDistrictManager districtManager = null!;
    [Inject] private IFakeShadowManager fakeShadowManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private INpcGeneratorManager npcGeneratorManager = null!;
    [Inject] private IQualityManager qualityManager = null!;

    private readonly List<PedestrianContainer> managedPedestrians = new(100);

    /// <summary>The objects of people who have disappeared. They are used again.</summary>
    private readonly Stack<PedestrianContainer> spare = new();
    private readonly Stack<NPCStatus> spareStatuses = new();

    public LayerMask GroundLayerMask => groundLayerMask;
    public LayerMask ObstacleLayerMask => obstacleLayerMask;

    /// <summary>All missions share this source. If each had a new one, all would begin with the same people.</summary>
    private RandomSource Chance => World.Single<Draws>().Random;

    public void PostResolved()
    {
        if (loadSceneManager.IsAnyLocationSceneLoaded()) currentState = PedestrianManagerState.Prepare;
        else loadSceneManager.AddListener<LoadSceneEvent>(OnSceneLoad, EventContextType.Global);
        playerManager.AddListener<PlayerRessurectEvent>(OnPlayerResurrect, EventContextType.Scene);
    }

    public int SpawnGuardNPCOnPoint(string npcName, Vector3 position, Quaternion rotation)
    {
        var pedestrian = Create(databaseManager.GetInfo<NPCInfo>(npcName), position, rotation);
        pedestrian.IsGuard = true;
        pedestrian.Status.CurrentEqulibriumPoints = 0;
        return pedestrian.Status.NPCID;
    }

    public NPCStatus? RemovePedestrianControl(int id, out SceneObject? npcModel)
    {
        npcModel = null;
        if (Find(id) is not { } pedestrian) return null;
        managedPedestrians.Remove(pedestrian);
        pedestrian.Controller.Deinit();
        npcModel = pedestrian.NPCModelInstance;
        npcModel.SetParent(null);
        pedestrian.Presenter.DeInit();
        poolManager.ReturnToPool(pedestrian.Presenter.GetRootGameObject());
        spare.Push(pedestrian);
        return pedestrian.Status;
    }

    public void AddPedestrianControl(NPCStatus status, SceneObject npcModel) => SetOut(CreatePedestrian(status, npcModel, null, hasEmptyHands: true));

    public void GetPresenters(Dictionary<int, IBaseNPCPresenter> presenters)
    {
        presenters.Clear();
        foreach (var pedestrian in managedPedestrians)
            if (!pedestrian.Status.IsDead) presenters[pedestrian.Status.NPCID] = pedestrian.Presenter;
    }

    public void FillNPCTargetsList(List<NPCTarget> targets)
    {
        foreach (var pedestrian in managedPedestrians)
            targets.Add(new(pedestrian.Status.NPCID, pedestrian.Presenter.GetTransform(), pedestrian.Info.NpcShootOffset,
                pedestrian.Info.Fraction, NPCTargetState.Passive));
    }

    public Transform? GetTargetTransform(int id) => Find(id)?.Presenter.GetTransform();
    public int GetNpcCount() => managedPedestrians.Count;

    public int GetNpcCount(out int pedestriansCount, out int guardCount)
    {
        guardCount = 0;
        foreach (var pedestrian in managedPedestrians)
            if (pedestrian.IsGuard) guardCount++;
        pedestriansCount = managedPedestrians.Count - guardCount;
        return managedPedestrians.Count;
    }

    IDebugInfo IWithDebugInfo.GetDebugInfo() => new PedestrianDebugInfo(GetNpcCount(out var walking, out var guards), guards, walking);

    protected override void OnCheck()
    {
        Require(dummyNPCPresenterPrefab is not null);
        Require(pedestrianAnimator is not null);
        Require(maxTrySpawnCount > 0 && stepsPerFrame > 0);
    }

    protected override void OnFrame()
    {
        NoticeArrival();
        WakeAlarmed();
        KeepSiesta();
        RiseFromLostSeats();
        ClearAway();
        SpawnGuardUpdate(force: false);
        for (var i = 0; i < stepsPerFrame; i++) HandleStateMachine();
        var player = playerManager.GetPlayerPosition();
        foreach (var pedestrian in managedPedestrians)
        {
            // The number of shadows is limited, and far away nobody misses them.
            if (Vector3.DistanceSquared(pedestrian.GetInstancePosition(), player) < ShadowDistance * ShadowDistance)
                fakeShadowManager.DrawShadow(pedestrian.Status.NPCID, new(pedestrian.Presenter.GetTransform()),
                    pedestrian.Presenter.GetModelHelper().ShadowSettings);
            pedestrian.Controller.UpdateProcess();
            if (pedestrian.Controller.UpdateStepTimer(Time.Delta, out var step)) soundManager.Play(SoundType.MoveHuman, step, 0);
        }
        KeepApart(player);
    }

    internal bool IsGuard(int id) => Find(id) is { IsGuard: true };

    private PedestrianContainer? Find(int id)
    {
        foreach (var pedestrian in managedPedestrians)
            if (pedestrian.Status.NPCID == id) return pedestrian;
        return null;
    }

    /// <summary>Sends a person from his present place to the nearest point of a pavement.</summary>
    private void SetOut(PedestrianContainer pedestrian)
    {
        var place = pedestrian.Presenter.GetSourcePosition();
        if (sectorsToMovePoints.TryGetValue(sectorManager.GetSector(place), out var points))
            pedestrian.Controller.NextRoadPoint = Nearest(points, place, isFree: true) ?? Nearest(points, place, isFree: false);
    }

    private PedestrianContainer Create(NPCInfo type, Vector3 position, Quaternion rotation, string? animationSet = null)
    {
        var status = NPCStatus.Of(type, runtimeGeneratorID.GetUniqueID(), spareStatuses);
        status.CurrentEqulibriumPoints = type.MaxEquilibrium;
        return CreatePedestrian(status, poolManager.GetFromPool(type.ModelPrefab, position, rotation), animationSet);
    }

    private PedestrianContainer CreatePedestrian(NPCStatus status, SceneObject model, string? animationSet, bool hasEmptyHands = false)
    {
        var type = status.NPCInfo;
        var presenter = poolManager.GetFromPool<DummyNPCPresenter>(dummyNPCPresenterPrefab);
        presenter.Setup(context, model, type.AnimatorAvatar, status.NPCID, status.FreezeAmount);
        var sensor = presenter.GetForwardTrafficSensor();
        sensor.LocalPosition = type.ForwardSensorOffset;
        foreach (var collider in presenter.GetModelHelper().Colliders) collider.IsEnabled = true;
        presenter.GetAnimator().Controller = pedestrianAnimator;

        var made = spare.TryPop(out var left) ? left : new PedestrianContainer(pedestrianAnimator);
        var sets = made.Sets;
        sets.Clear();
        if (animationSet is not null) sets.Add(databaseManager.GetInfo<PedestrianAnimationSetInfo>(animationSet));
        else AddOwnSets(type, sets);
        (made.Status, made.Presenter, made.NPCModelInstance, made.IsGuard, made.IsPassingTime, made.IsSeated, made.Post) = (status,
            presenter, model, false, false, false, null);
        made.Controller = new(type.SensorHalfExtends, presenter.GetTransform(), sensor, presenter.GetAnimator(), roadManager, this,
            made.Clips, sets, presenter.GetModelHelper(), poolManager, hasEmptyHands, redLightLayer, peopleLayer);
        managedPedestrians.Add(made);
        return made;
    }

    private void AddOwnSets(NPCInfo type, List<PedestrianAnimationSetInfo> sets)
    {
        for (var i = 0; i < type.AnimationSetIdList.Count; i++) sets.Add(databaseManager.GetInfo<PedestrianAnimationSetInfo>(type.AnimationSetIdList[i]));
    }

    /// <param name="isFree">Whether he may only go to points that he can reach in a straight line. The car that he has just left may be in between.</param>
    private RoadPoint? Nearest(List<RoadPoint> points, Vector3 place, bool isFree)
    {
        var (best, nearest) = ((RoadPoint?)null, float.MaxValue);
        foreach (var point in points)
        {
            var distance = Vector3.DistanceSquared(point.Point, place);
            if (distance < nearest && !(isFree && Physics.Line(place + Vector3.UnitY, point.Point + Vector3.UnitY, out _,
                new(obstacleLayerMask | groundLayerMask)))) (best, nearest) = (point, distance);
        }
        return best;
    }

    private sealed class PedestrianContainer(AnimatorController animations) : IInstancedID
    {
        public PedestrianController Controller;

        /// <summary>The animations that he uses at the moment.</summary>
        public OverrideController Clips { get; } = new(animations);
        public List<PedestrianAnimationSetInfo> Sets { get; } = [];

        public NPCStatus Status { get; set; } = null!;
        public DummyNPCPresenter Presenter { get; set; } = null!;
        public SceneObject NPCModelInstance { get; set; } = null!;

        /// <summary>He stays where he was placed.</summary>
        public bool IsGuard { get; set; }

        /// <summary>He only passes the time there, and nobody needs him.</summary>
        public bool IsPassingTime { get; set; }

        public bool IsSeated { get; set; }

        /// <summary>The place to which he returns after he has made way. Null if he sits, or must not leave his place.</summary>
        public Vector3? Post { get; set; }
        public NPCInfo Info => Status.NPCInfo;

        public int GetInstanceID() => Presenter.ID;
        public Vector3 GetInstancePosition() => Presenter.GetTransform().Position;
    }

    private sealed class Draws
    {
        public RandomSource Random { get; } = new(1002);
    }

    private sealed record PedestrianDebugInfo(int PedestrianNpcCount, int PedestrianNpcGuardCount, int PedestrianNpcNonGuardCount) : IDebugInfo
    {
        public override string ToString() =>
            $"<color=#fada5eff>Pedestrian(TN|Guard|NonGuard) \n{PedestrianNpcCount} {PedestrianNpcGuardCount} {PedestrianNpcNonGuardCount} \n</color>";
        public string GetCsvHeader() => "PedestrianNpcCount;PedestrianNpcGuardCount;PedestrianNpcNonGuardCount;";
        public string GetCsvValues() => $"{PedestrianNpcCount};{PedestrianNpcGuardCount};{PedestrianNpcNonGuardCount};";
    }
}
