namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Fills the streets around the player with people who cost next to nothing: they walk along the pavements and have neither mind nor weight. At the
/// first touch one becomes a full character.
/// </summary>
[PostResolveDependency(typeof(ILoadSceneManager), typeof(IPlayerManager))]
public sealed partial class PedestrianManager : Behaviour, IPedestrianManager, IJumperReactableManager, IPostResolved, IWithDebugInfo
{
    private const float ShadowDistance = 45;

    internal LayerMask groundLayerMask, obstacleLayerMask, checkSpawnLayer;

    /// <summary>Instead of <see cref="checkSpawnLayer"/>, for posts: people sit on what walkers have to go around.</summary>
    internal LayerMask checkGuardLayer;
    internal float checkGuardRadius = 0.3f;

    /// <summary>Of the obstacles, those before which one waits instead of looking for a way round.</summary>
    internal LayerMask redLightLayer;

    /// <summary>The player and everybody else: one walks round them without waiting.</summary>
    internal LayerMask peopleLayer;

    /// <summary>What hides somebody who appears.</summary>
    internal LayerMask sightLayer;
    internal RangedFloat spawnNPCRange = new(30, 150);
    internal float minDistanceBetweenNPCSpawn = 15, checkSpawnCollisionRadius = 2, prioritySpawnTimeout = 30, guardCheckTime = 1;
    internal int maxTrySpawnCount = 5;

    /// <summary>Seconds between two rounds, each of which brings one more.</summary>
    internal float roundPause = 1;

    /// <summary>From here on nobody sees somebody appear. 0: they may appear anywhere.</summary>
    internal float farEnough;

    internal int stepsPerFrame = 1;

    /// <summary>People are there for who looks that way: the middle of all is so many metres before the player.</summary>
    internal float lookAhead;

    /// <summary>Seconds of the player's way ahead for which there are people.</summary>
    internal float foresight;

    /// <summary>How many of all may stand at posts, so that others walk.</summary>
    internal float shareOfGuards = 1;

    /// <summary>Seconds after he came to a place by no road. So long people may appear anywhere, as he has not seen it without them.</summary>
    internal float arrivalTime;

    /// <summary>Passers-by run away, whoever they are: none of them strikes back.</summary>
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

    /// <summary>What those had who have left. The next ones take it over.</summary>
    private readonly Stack<PedestrianContainer> spare = new();
    private readonly Stack<NPCStatus> spareStatuses = new();

    public LayerMask GroundLayerMask => groundLayerMask;
    public LayerMask ObstacleLayerMask => obstacleLayerMask;

    /// <summary>Goes on from one mission to the next, so that not every one begins with the same people.</summary>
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
            targets.Add(new(pedestrian.Status.NPCID, pedestrian.Presenter.GetTransform(), pedestrian.Info.NpcShootOffset, pedestrian.Info.Fraction, NPCTargetState.Passive));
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
        SpreadWord();
        KeepSiesta();
        RiseFromLostSeats();
        ClearAway();
        SpawnGuardUpdate(force: false);
        for (var i = 0; i < stepsPerFrame; i++) HandleStateMachine();
        LookForTrouble();
        var player = playerManager.GetPlayerPosition();
        foreach (var pedestrian in managedPedestrians)
        {
            // There are only so many shadows, and nobody misses those far away.
            if (Vector3.DistanceSquared(pedestrian.GetInstancePosition(), player) < ShadowDistance * ShadowDistance)
                fakeShadowManager.DrawShadow(pedestrian.Status.NPCID, new(pedestrian.Presenter.GetTransform()), pedestrian.Presenter.GetModelHelper().ShadowSettings);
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

    /// <summary>From wherever he is to the nearest way.</summary>
    private void SetOut(PedestrianContainer pedestrian)
    {
        var place = pedestrian.Presenter.GetSourcePosition();
        if (sectorsToMovePoints.TryGetValue(sectorManager.GetSector(place), out var points)) pedestrian.Controller.NextRoadPoint = Nearest(points, place, isFree: true) ?? Nearest(points, place, isFree: false);
    }

    private PedestrianContainer Create(NPCInfo type, Vector3 position, Quaternion rotation, string? animationSet = null) =>
        CreatePedestrian(NPCStatus.Of(type, runtimeGeneratorID.GetUniqueID(), spareStatuses), poolManager.GetFromPool(type.ModelPrefab, position, rotation), animationSet);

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
        (made.Status, made.Presenter, made.NPCModelInstance, made.IsGuard, made.IsPassingTime, made.IsSeated, made.Post) = (status, presenter, model, false, false, false, null);
        made.Controller = new(type.SensorHalfExtends, presenter.GetTransform(), sensor, presenter.GetAnimator(), roadManager, this, made.Clips, sets, presenter.GetModelHelper(), poolManager, hasEmptyHands, redLightLayer, peopleLayer);
        managedPedestrians.Add(made);
        return made;
    }

    private void AddOwnSets(NPCInfo type, List<PedestrianAnimationSetInfo> sets)
    {
        for (var i = 0; i < type.AnimationSetIdList.Count; i++) sets.Add(databaseManager.GetInfo<PedestrianAnimationSetInfo>(type.AnimationSetIdList[i]));
    }

    /// <param name="isFree">Only one to which he can go straight: he may have got out of a car that stands between.</param>
    private RoadPoint? Nearest(List<RoadPoint> points, Vector3 place, bool isFree)
    {
        var (best, nearest) = ((RoadPoint?)null, float.MaxValue);
        foreach (var point in points)
        {
            var distance = Vector3.DistanceSquared(point.Point, place);
            if (distance < nearest && !(isFree && Physics.Line(place + Vector3.UnitY, point.Point + Vector3.UnitY, out _, new(obstacleLayerMask | groundLayerMask)))) (best, nearest) = (point, distance);
        }
        return best;
    }

    private sealed class PedestrianContainer(AnimatorController animations) : IInstancedID
    {
        public PedestrianController Controller;

        /// <summary>The clips that he plays at the moment, and his ways to stand and to walk.</summary>
        public OverrideController Clips { get; } = new(animations);
        public List<PedestrianAnimationSetInfo> Sets { get; } = [];

        public NPCStatus Status { get; set; } = null!;
        public DummyNPCPresenter Presenter { get; set; } = null!;
        public SceneObject NPCModelInstance { get; set; } = null!;

        /// <summary>Stands where it was put, and stays.</summary>
        public bool IsGuard { get; set; }

        /// <summary>Stands there only because somebody should.</summary>
        public bool IsPassingTime { get; set; }

        public bool IsSeated { get; set; }

        /// <summary>Where he goes back to when he has made room. None: he sits, or is to be found just there.</summary>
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
        public override string ToString() => $"<color=#fada5eff>Pedestrian(TN|Guard|NonGuard) \n{PedestrianNpcCount} {PedestrianNpcGuardCount} {PedestrianNpcNonGuardCount} \n</color>";
        public string GetCsvHeader() => "PedestrianNpcCount;PedestrianNpcGuardCount;PedestrianNpcNonGuardCount;";
        public string GetCsvValues() => $"{PedestrianNpcCount};{PedestrianNpcGuardCount};{PedestrianNpcNonGuardCount};";
    }
}
