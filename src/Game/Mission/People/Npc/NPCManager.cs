/*
 * Controls the characters near the player, each held as a container with its status, controller,
 * body and state. TakeControllAboveNPC adds a container, and from then on other systems reach the
 * character by ID through Find. OnFrame works through hits, behaviour, boarding and removal,
 * OnStep drives movement, slow updates and the water check, and OnLateFrame finishes ragdolls and
 * visibility. A released container can stay in the list until the end of OnFrame, so code that
 * walks the list has to test IsReleased. PostResolved must run before the first OnStep, because it
 * creates the slow updates used there.
 */
using System.Diagnostics.CodeAnalysis;

namespace Ostrel.Zelkor.Mission;

public sealed partial class NPCManager : Announcer<ModularEntityManagerEvent, ModularEntityManagerEventInfo<INpcContainer>>, INPCManager,
    IModularEntityManager<INpcContainer>, IBattlefieldReact, IEvadeCarCollision, ITimeScaleChanger, IPostResolved, IWithDebugInfo
{
    private const float ProcessNpcTime = 1, EquilibriumRegenerationPeriod = 1, RefreshTargetsListPeriod = 1.5f;
    /// <summary>
    /// Seconds compared with Time.Now, except TimeReturnToPedestrian, which is compared with the
    /// running behaviour's own TotalLeadTime.
    /// </summary>
    private const float DeadRagdollLifeTime = 5, TauntDeltaTime = 5, TimeReturnToPedestrian = 5, ShotsRingOn = 2;

    /// <summary>Seconds after any blow of the player's in which nobody forgives him.</summary>
    private const float Resentment = 4;

    /// <summary>
    /// Negative infinity makes the time since the last blow infinite, so MayForgivePlayer is not
    /// held back before a first blow has been stored.
    /// </summary>
    private float playerStruckAt = float.NegativeInfinity;

    internal Template dummyPresenterPrefab = null!, smartPresenterPrefab = null!, ragdollNPCPresenter = null!;

    /// <summary>The animations of characters who have none of their own.</summary>
    internal AnimatorController defaultSmartAnimatorController = null!;

    /// <summary>
    /// Searched by Type in SetBehaviourToController, which throws if a type is missing. There must
    /// be a graph for whatever type is assigned, including Running, which ChangeReaction sets by
    /// itself.
    /// </summary>
    internal NPCBehaviour[] behaviours = [];
    internal NPCWaitingAnimators[] waitingAnimators = [];
    internal HitVisualEffect[] hitVisualEffects = [];
    internal Surface highFrictionMaterial = Surface.Default, zeroFrictionMaterial = Surface.Default;
    internal LayerMask groundLayerMask, ragdollWakeUpGroundLayerMask;

    /// <summary>The kind of paths for people, and the number of paths that are searched at once.</summary>
    internal NavKind walkerKind = null!;

    /// <summary>
    /// PostResolved passes this by value to the path controller, so it has to be set before then.
    /// </summary>
    internal int navMeshAgents = 4;
    internal bool useSwitchMeleeAnimation = true;

    [Inject] private IPoolManager poolManager = null!;
    [Inject] private WireboxContext context = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IRuntimeGeneratorID runtimeGeneratorID = null!;
    [Inject] private IMapManager mapManager = null!;
    [Inject] private ISectorManager sectorManager = null!;
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IWaterManager waterManager = null!;
    [Inject] private IQuestManager questManager = null!;
    [Inject] private IVFXManager vfxManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IPedestrianManager pedestrianManager = null!;
    [Inject] private IAerostatManager aerostatManager = null!;
    [Inject] private IBattlefieldManager battlefieldManager = null!;
    [Inject] private IStatusEffectManager statusEffectManager = null!;
    [Inject] private IFakeShadowManager fakeShadowManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private INpcMaintainer npcMaintainer = null!;

    /// <summary>
    /// The second list is the copy that OnFrame walks, so that characters may be added to the first
    /// one meanwhile.
    /// </summary>
    private readonly List<NPCContainer> containers = new(20), updateContainers = new(20);
    private readonly PathController pathController = new();
    private readonly AntiStretchRagdollController antiStretchRagdollController = new();
    /// <summary>
    /// A buffer that is refilled for each query in ReturnCrazyNpcToPedestrian. Its contents mean
    /// nothing afterwards.
    /// </summary>
    private readonly List<string> npcStatuses = [];
    private readonly List<BattlefieldMemberInfo> battlefieldMemberInfos = [];
    private SlowUpdateProc npcStatesSlowUpdate = null!, refreshTargetsSlowUpdate = null!, equilibriumRegenerationUpdate = null!;
    /// <summary>
    /// Created when the first character is taken over, then shared by the containers that follow.
    /// </summary>
    private NpcWorld world = null!;
    private int waterCheckIndex;
    /// <summary>
    /// One time for all characters, not one for each, so a shout by one silences the others for
    /// TauntDeltaTime.
    /// </summary>
    private float lastTauntTime = float.NegativeInfinity;

    /// <summary>
    /// Counts the whole list, with the dead and those released but not yet swept. Spawning does not
    /// consult it, so a caller who must keep to the limit has to ask first.
    /// </summary>
    public bool IsMaxActiveNpcReached => containers.Count >= npcMaintainer.MaxActiveNpc;

    public void PostResolved()
    {
        npcStatesSlowUpdate = new SlowUpdateProc(ProcessNPCStates, ProcessNpcTime);
        refreshTargetsSlowUpdate = new SlowUpdateProc(RefreshNPCTargetsList, RefreshTargetsListPeriod);
        equilibriumRegenerationUpdate = new SlowUpdateProc(ProcessEquilibrium, EquilibriumRegenerationPeriod);
        pathController.Init(walkerKind, navMeshAgents);
    }

    /// <summary>
    /// The character may stand slightly to the side of the requested position, because BesideOthers
    /// moves it away from a body already there. The returned ID is the handle for the other
    /// methods.
    /// </summary>
    public int SpawnSmartNPC(string npcName, Vector3 position, Quaternion rotation)
    {
        var id = runtimeGeneratorID.GetUniqueID();
        var info = databaseManager.GetInfo<NPCInfo>(npcName);
        TakeControllAboveNPC(poolManager.GetFromPool(info.ModelPrefab, BesideOthers(position), rotation), NPCStatus.Of(info, id));
        return id;
    }

    /// <summary>
    /// Takes a body and a status that already exist, whether fresh from the pool or handed over by
    /// another manager. The status keeps its ID, health and history.
    /// </summary>
    public void TakeControllAboveNPC(SceneObject npcModel, NPCStatus status)
    {
        var controller = context.InjectDependenciesTo<NPCController>();
        controller.SetNPCWeaponConfig(npcMaintainer.GetPrepareWeapons(status.NPCInfo));
        controller.SetUseSwitchMeleeAnimation(useSwitchMeleeAnimation);
        controller.StandsFirm = status.NPCInfo.PreferedBehaviour == NPCBehaviourType.QuestActor1;
        world ??= context.InjectDependenciesTo<NpcWorld>();
        var container = new NPCContainer(this, status, controller, new(world, controller, status.NPCID)) { FreshTime = FreshTime };
        // Done before the container joins the list: if the behaviour has no graph, the exception
        // leaves no half-made character behind in it.
        SetBehaviourToController(container.BehaviourController, container.AssignedBehaviour);
        containers.Add(container);
        // ChangeNPCState has no parameter for the body, so the model is left in this field, which
        // must be set before the call.
        arrivingModel = npcModel;
        ChangeNPCState(container, NPCState.Smart);
        // Raised last, so that listeners who look the character up by ID find it in the list and
        // in its first state.
        Events.RaiseEvent<EntityControlAddedEvent>(new(container));
    }

    /// <summary>
    /// Gives up control without destroying the character: the caller receives status and body and
    /// has to pass them on, as ReturnCrazyNpcToPedestrian does. Both are null when the result is
    /// false.
    /// </summary>
    public bool TryRemoveNPCControl(int id, [NotNullWhen(true)] out NPCStatus? status, [NotNullWhen(true)] out SceneObject? npcModel)
    {
        (status, npcModel) = (null, null);
        if (Find(id) is not { } container) return false;
        (status, npcModel) = (container.Status, Release(container));
        return true;
    }

    public void RemoveAllNotQuestActorNPC()
    {
        // Goes by the preferred behaviour in the character's info, not by the current one. A quest
        // actor who was given another behaviour for a while therefore stays.
        for (var i = containers.Count - 1; i >= 0; i--)
            if (containers[i] is { IsReleased: false, Status.NPCInfo.PreferedBehaviour: not NPCBehaviourType.QuestActor1 }) RemoveNPC(containers[i]);
    }

    public bool ForcedRemoveObjectByID(int id)
    {
        if (Find(id) is not { } container) return false;
        RemoveNPC(container);
        return true;
    }

    /// <summary>
    /// Pushes a living character away from the point by the full radius, on top of the distance he
    /// already has. With the point at (0, 0, 0), a radius of 5 and a character at (3, 0, 4), the
    /// way is (3, 0, 4) and he ends at (6, 0, 8). A dead one is removed instead.
    /// </summary>
    public void ClearAreaFromObject(int idObject, Vector3 worldPos, float radius)
    {
        if (Find(idObject) is not { } container) return;
        if (container.Status.IsDead)
        {
            RemoveNPC(container);
            return;
        }
        if (container.CurrentState == NPCState.Waiting) ChangeNPCState(container, NPCState.Smart);
        var way = Maths.Normalise(container.GetInstancePosition() - worldPos) * radius;
        // A standing body moves as a whole and keeps its height. A ragdoll consists of separate
        // bodies, so each is moved by the same way, height included, which preserves the pose.
        if (!container.Presenter.IsRagdoll) container.Presenter.GetTransform().Position += way with { Y = 0 };
        else
            foreach (var body in container.Presenter.GetModelHelper().Rigidbodies) body.Transform.Position += way;
    }

    public int GetNpcCount() => containers.Count;

    IDebugInfo IWithDebugInfo.GetDebugInfo() =>
        new NpcDebugInfo(containers.Count, In(NPCState.Smart), In(NPCState.Waiting), In(NPCState.Ragdoll), In(NPCState.Aerostat), In(NPCState.SitsInCar));

    public Surface GetHighFrictionMaterial() => highFrictionMaterial;
    public Surface GetZeroFrictionMaterial() => zeroFrictionMaterial;
    public LayerMask GetGroundLayerMask() => groundLayerMask;
    /// <summary>
    /// Only hands the request over. OnFrame works on the requests through ProcessPathRequests.
    /// </summary>
    public void AsyncGetPathToTarget(NPCController controller, Vector3 targetPoint) => pathController.AsyncGetPathToTarget(controller, targetPoint);

    /// <summary>
    /// The sensor knows its presenter but no ID, so the owner is found by comparing presenters.
    /// </summary>
    public void PresenterSensorBlocked(SmartNPCPresenter presenter, CollisionSensorType sensorType)
    {
        foreach (var container in containers)
            if (container.Presenter == presenter && !container.IsReleased)
            {
                container.Controller.SensorBlocked(sensorType);
                return;
            }
    }

    /// <summary>
    /// Empties the caller's dictionary first, then leaves out the dead and the released.
    /// </summary>
    public void GetPresenters(Dictionary<int, IBaseNPCPresenter> presenters)
    {
        presenters.Clear();
        foreach (var container in containers)
            if (!container.IsReleased && !container.Status.IsDead) presenters[container.GetInstanceID()] = container.Presenter;
    }

    public void SetNPCBehaviour(int idNPC, NPCBehaviourType behaviourType)
    {
        if (Find(idNPC) is not { } container) return;
        container.AssignedBehaviour = behaviourType;
        SetBehaviourToController(container.BehaviourController, behaviourType);
    }

    public void SetNPCCurrentHP(int idNPC, int hp)
    {
        // Values below 1 and dead characters are ignored, so this can neither kill nor revive
        // anyone.
        if (hp >= 1 && Find(idNPC) is { Status: { IsDead: false } status }) status.CurrentHP = hp;
    }

    /// <summary>
    /// The flag has a second effect: ChangeReaction lets a civilian run away only while it is true.
    /// </summary>
    public void SetNPCRemovableInactiveSector(int idNPC, bool value)
    {
        if (Find(idNPC) is { } container) container.RemovableInactiveSector = value;
    }

    /// <summary>
    /// Stricter than being alive: a character who lies as a ragdoll, sits in a car or hangs in the
    /// Aerostat state does not count.
    /// </summary>
    public bool IsNPCAllRight(int idNPC) => Find(idNPC) is { Status.IsDead: false, CurrentState: NPCState.Waiting or NPCState.Smart };
    /// <summary>
    /// Reads health, not IsDead, so a character at 0 already counts as not alive. An unknown ID
    /// gives false too.
    /// </summary>
    public bool IsNPCAlive(int idNPC) => Find(idNPC) is { Status.CurrentHP: > 0 };

    /// <summary>
    /// With a maximum of 200 and a share of 0.25, a civilian has had enough below 50, but not at
    /// exactly 50. Other fractions never have.
    /// </summary>
    public bool HasHadEnough(int idNPC, float share) =>
        Find(idNPC) is { Status: { NPCInfo: { Fraction: FractionType.Civilian } info } status } && status.CurrentHP < info.MaxHealth * share;

    /// <summary>
    /// The time is shared by all characters: a blow struck at second 10 rules out forgiveness up to
    /// and including second 14, even for someone who was not hit.
    /// </summary>
    public bool MayForgivePlayer(int idNPC) =>
        Find(idNPC) is { Status.NPCInfo.Fraction: FractionType.Civilian } && Time.Now - playerStruckAt > Resentment
        && GetBestTargetForNPC(idNPC).ID == playerManager.GetPlayerID();

    public void ForgivePlayer(int idNPC)
    {
        Find(idNPC)?.Forgive(playerManager.GetPlayerID());
        // The target found earlier is kept by character ID, so it is dropped as well. Otherwise
        // the player could linger there after being forgiven.
        lastFoundTargets.Remove(idNPC);
    }

    /// <summary>
    /// A civilian whose present target has never attacked him. MeansPlayer uses this to tell mere
    /// attention from a fight.
    /// </summary>
    public bool IsBystander(int idNPC) =>
        Find(idNPC) is { Status: { NPCInfo.Fraction: FractionType.Civilian } status } && !status.IsWasAttackedByID(GetBestTargetForNPC(idNPC).ID);

    public bool HasHeardShots(int idNPC) => Find(idNPC) is { } container && Time.Now - container.LastShotHeardTime < ShotsRingOn;

    public bool IsPolicemanAfterPlayer(int idNPC) =>
        Find(idNPC) is { Status.NPCInfo.Fraction: FractionType.Police } && GetBestTargetForNPC(idNPC).Fraction == FractionType.Player;

    public bool IsFightingPlayer(int idNPC) => Find(idNPC) is { CurrentState: NPCState.Smart } container && MeansPlayer(container);

    /// <summary>
    /// The counterpart of IsFightingPlayer for someone who has been knocked down but lives.
    /// </summary>
    public bool WillFightPlayerAgain(int idNPC) => Find(idNPC) is { CurrentState: NPCState.Ragdoll, Status.IsDead: false } container && MeansPlayer(container);

    public bool IsPlayersFriend(int idNPC) => Find(idNPC) is { } container
        && (container.Status.NPCInfo.PreferedBehaviour == NPCBehaviourType.QuestActor1
            || container.BehaviourController.CurrentBehaviourType is NPCBehaviourType.QuestActor1 or NPCBehaviourType.Teammate);

    /// <summary>
    /// Some behaviours settle the answer by themselves; for the rest the best target decides. A
    /// civilian whose target is the player, but whom the player never attacked, gives false as a
    /// bystander, while an officer with the same target gives true.
    /// </summary>
    private bool MeansPlayer(NPCContainer container) => container.BehaviourController.CurrentBehaviourType switch
    {
        NPCBehaviourType.ChaseAndAttackPlayer or NPCBehaviourType.ChaseAndAttackPlayerAndTeammate or NPCBehaviourType.ChaseAndDistanceAttackPlayerAndTeammate
            or NPCBehaviourType.TransformerChaseAndAttackPlayer or NPCBehaviourType.QwestNPC1 => true,
        NPCBehaviourType.Running or NPCBehaviourType.QuestActor1 or NPCBehaviourType.Teammate or NPCBehaviourType.Dance or NPCBehaviourType.Frozen => false,
        _ => GetBestTargetForNPC(container.GetInstanceID()) is { Transform: not null } target
            && target.ID == playerManager.GetPlayerID() && !IsBystander(container.GetInstanceID()),
    };

    public void SetMapIconForNPC(int idNPC, MapIconType iconType)
    {
        // Stored twice: ProcessNpc draws the controller's icon on the map, while
        // GetMapIconTypeForNPC answers from the container.
        if (Find(idNPC) is { } container) container.IconType = container.Controller.CurrentMapIcon = iconType;
    }

    public MapIconType GetMapIconTypeForNPC(int idNPC) => Find(idNPC)?.IconType ?? MapIconType.None;

    public void JumpAside(int id)
    {
        if (Find(id) is not { } container
            || container.Status.NPCInfo.PreferedBehaviour == NPCBehaviourType.QuestActor1
            || container.BehaviourController.CurrentBehaviourType == NPCBehaviourType.QuestActor1) return;
        // OnStep does not move waiting characters, so he has to become Smart before he can jump.
        if (container.CurrentState == NPCState.Waiting) ChangeNPCState(container, NPCState.Smart);
        if (!container.Controller.IsSetuped) return;
        container.Controller.SetMovementPoint(playerManager.GetPlayerPosition());
        // Officers also make way for a vehicle that he has ordered, and when they bump into one that stands. He has done nothing to them.
        var isThreatened = playerManager.IsPlayerCarDrive() && playerManager.GetPlayerVelocity().Length() > VehicleUtils.Rolling;
        // The reaction comes through a callback, while isThreatened was settled above. The
        // vehicle's speed at this moment counts, not its speed when the callback runs.
        container.Controller.JumpAside(container.Status.NPCInfo.Fraction, () => ChangeReaction(container, isThreatened));
    }

    public void IDInBattlefield(int objID, int bfID, bool idIsMemberBf, Vector3 bfCenter, float bfRadius)
    {
        if (Find(objID) is not { } container) return;
        battlefieldMemberInfos.Clear();
        battlefieldManager.GetBattlefieldMembers(bfID, battlefieldMemberInfos);
        foreach (var member in battlefieldMemberInfos)
        {
            container.MeetInBattlefield(member.MemberID);
            // Only shots and explosions renew the time that HasHeardShots reads. Other kinds of
            // members are still met, but make no noise here.
            if (member.SourceType is BfSourceType.PlayerShoot or BfSourceType.NPCShoot or BfSourceType.Explosion) container.LastShotHeardTime = Time.Now;
        }
    }

    public bool IsContainsParentId(int id) => Find(id) is not null;

    /// <summary>
    /// The radius is inclusive, and dead characters who have not been released are listed too.
    /// </summary>
    public void GetIDsInSphereNonAlloc(Vector3 center, float radius, List<int> withIDs)
    {
        withIDs.Clear();
        foreach (var container in containers)
            if (!container.IsReleased && Vector3.Distance(container.GetInstancePosition(), center) <= radius) withIDs.Add(container.GetInstanceID());
    }

    /// <summary>A place that is not exactly another body's. Otherwise the two would throw each other into the air or through the ground.</summary>
    private Vector3 BesideOthers(Vector3 position)
    {
        // After each shift the whole list is checked again. With bodies at x = 0 and x = 0.05, a
        // newcomer at 0 moves to 0.05, then to 0.10.
        foreach (var container in containers)
            if (!container.IsReleased && Vector3.Distance(container.GetInstancePosition(), position) < 0.02f)
                return BesideOthers(position + new Vector3(0.05f, 0, 0));
        return position;
    }

    /// <summary>
    /// Demands the settings that have no default of their own.
    /// </summary>
    protected override void OnCheck() =>
        Require(dummyPresenterPrefab is not null && smartPresenterPrefab is not null && ragdollNPCPresenter is not null
            && defaultSmartAnimatorController is not null && walkerKind is not null);

    protected override void OnFrame()
    {
        CheckRagdollOrder();
        CheckExplodeOrders();
        pathController.ProcessPathRequests();
        updateContainers.Clear();
        // Behaviours may add or release characters while they run. Walking a copy keeps the loop
        // intact, and newcomers get their first turn in the next frame.
        updateContainers.AddRange(containers);
        for (var i = updateContainers.Count - 1; i >= 0; i--) ProcessNpc(updateContainers[i]);
        // Runs backwards, because RemoveAt moves the later entries down.
        for (var i = containers.Count - 1; i >= 0; i--)
            if (containers[i].IsReleased) containers.RemoveAt(i);
    }

    protected override void OnStep()
    {
        for (var i = containers.Count - 1; i >= 0; i--)
            switch (containers[i])
            {
                case { IsReleased: true }: break;
                case { CurrentState: NPCState.Aerostat } flying: flying.AerostatController?.ProceedFixedUpdate(); break;
                case { CurrentState: NPCState.Smart or NPCState.SitsInCar } acting: acting.Controller.ProcessFixedUpdate(); break;
            }
        npcStatesSlowUpdate.ProceedOnFixedUpdate();
        refreshTargetsSlowUpdate.ProceedOnFixedUpdate();
        equilibriumRegenerationUpdate.ProceedOnFixedUpdate();
        CheckWater();
    }

    protected override void OnLateFrame()
    {
        CheckStretchRagdolls();
        for (var i = containers.Count - 1; i >= 0; i--)
        {
            var container = containers[i];
            if (container.IsReleased) continue;
            if (container.CurrentState == NPCState.Ragdoll) container.RagdollController!.ProcessLateUpdate();
            container.IsInView = cameraManager.IsInCameraFrustrum(container.GetInstancePosition());
            // Runs down only while the camera sees him: 2 seconds in view and 10 out of view take
            // off 2.
            if (container.IsInView) container.FreshTime -= Time.Delta;
        }
        // Comes after the loop, when visibility and FreshTime are up to date for this frame.
        RemoveExcessNpc();
    }

    private int In(NPCState state)
    {
        var count = 0;
        foreach (var container in containers)
            if (container.CurrentState == state) count++;
        return count;
    }

    /// <summary>
    /// Skipping released containers matters beyond removal: a status can return with the same ID
    /// before its old container has been swept, and then the new one must be found.
    /// </summary>
    internal NPCContainer? Find(int id)
    {
        foreach (var container in containers)
            if (container.GetInstanceID() == id && !container.IsReleased) return container;
        return null;
    }

    private void ProcessNpc(NPCContainer container)
    {
        if (container.IsReleased) return;
        CheckHits(container);
        // CheckHits may have released him, and a released container must not be drawn or updated.
        if (container.IsReleased) return;
        var (status, presenter) = (container.Status, container.Presenter);
        // A dead character who is frozen through and has no ragdoll goes at once, without the time
        // that a dead ragdoll is left lying.
        if (status is { IsDead: true, IsFrozenThrough: true } && container.CurrentState != NPCState.Ragdoll)
        {
            RemoveNPC(container);
            return;
        }
        if (container.CurrentState is NPCState.Waiting or NPCState.Smart or NPCState.SitsInCar)
            fakeShadowManager.DrawShadow(status.NPCID, new(presenter.GetTransform()), presenter.GetModelHelper().ShadowSettings);
        if (container.Controller.CurrentMapIcon is not MapIconType.None and var icon)
            mapManager.SetMapIcon(status.NPCID, icon, presenter.GetSourcePosition(), presenter.GetSourceRotation());

        switch (container.CurrentState)
        {
            case NPCState.Ragdoll:
                container.RagdollController!.ProcessUpdate();
                // Someone who died at second 100 is removed from second 105 on. Until then the
                // checks below still apply, so he can go earlier if his sector becomes inactive.
                if (!status.IsDead || Time.Now - status.NPCDieTime < DeadRagdollLifeTime) break;
                RemoveNPC(container);
                return;
            case NPCState.SitsInCar:
                ProcessBoarding(container);
                break;
            case NPCState.Smart:
                container.BehaviourController.ProcessUpdate();
                Taunt(container);
                break;
        }
        // The update above may have released him. If he has just been returned to the passers-by,
        // his body belongs to the pedestrian manager and must not be removed here.
        if (container.IsReleased || ReturnCrazyNpcToPedestrian(container)) return;
        // A quest's robot that has just stood up out of the player's sight must stay, or the quest could not go on.
        if (container.RemovableInactiveSector && !sectorManager.IsInActiveSector(container.GetInstancePosition())
            && !questManager.IsIDQuestTransformer(status.NPCID)) RemoveNPC(container);
    }

    /// <summary>Lets a character shout, unless another one has just done so.</summary>
    private void Taunt(NPCContainer container)
    {
        if (container.IsReleased || container.Status.NPCInfo.VocalizeTaunt == "None" || Time.Now - lastTauntTime <= TauntDeltaTime) return;
        soundManager.Play(container.Status.NPCInfo.VocalizeTaunt, container.Presenter.GetTransform(), 0);
        lastTauntTime = Time.Now;
    }

    /// <summary>Gives a character who has run long enough back to the passers-by.</summary>
    private bool ReturnCrazyNpcToPedestrian(NPCContainer container)
    {
        if (container.CurrentState is not (NPCState.Smart or NPCState.Waiting) || container.Status.IsDead
            || container.BehaviourController is not { CurrentBehaviourType: NPCBehaviourType.Running, TotalLeadTime: >= TimeReturnToPedestrian }) return false;
        // A character with any status effect left stays here until it has ended, even if he has
        // run long enough.
        statusEffectManager.GetStatuses(container.GetInstanceID(), npcStatuses);
        if (npcStatuses.Count > 0 || !TryRemoveNPCControl(container.GetInstanceID(), out var status, out var model)) return false;
        pedestrianManager.AddPedestrianControl(status, model);
        return true;
    }

    /// <summary>Checks one character in each step. Those under water drown.</summary>
    private void CheckWater()
    {
        if (containers.Count == 0) return;
        // The index passes the end after a full round, or when the list has shrunk since the last
        // step. With 20 characters, each is looked at once in 20 steps.
        if (waterCheckIndex >= containers.Count) waterCheckIndex = 0;
        var container = containers[waterCheckIndex++];
        if (container.IsReleased || container.Status.IsDead) return;
        var position = container.GetInstancePosition();
        // ClimbsOut is only tried for someone under water. It moves a team-mate ashore, and its
        // true result spares him the death below.
        if (waterManager.GetWaterInteractionType(position) != WaterInteractionType.Underwater || ClimbsOut(container, position)) return;
        container.Status.CurrentHP = 0;
        NPCDie(container);
        questManager.GetActionReceiver().NpcKilledAction(container.GetInstanceID(), -1, position, container.Status.NPCInfo.Fraction);
    }

    private void ChangeReaction(NPCContainer container, bool isThreatened)
    {
        // Time can pass between the jump and this callback, and he may be gone by then.
        if (container.IsReleased) return;
        switch (container.Status.NPCInfo.Fraction)
        {
            case FractionType.Civilian:
                // Characters who are needed at their place go on as before.
                if (!container.Status.LastHit.IsHit && container.RemovableInactiveSector)
                    SetBehaviourToController(container.BehaviourController, NPCBehaviourType.Running);
                break;
            case FractionType.Police when !isThreatened: break;
            // Reached by threatened officers and by the remaining fractions, for whom isThreatened
            // makes no difference. The player is recorded as their attacker, and in the case of an
            // officer also as a criminal.
            case var fraction:
                if (fraction == FractionType.Police)
                    policeManager.PlayerCreateCriminal(Criminal.RangeHitNPC, container.GetInstanceID(), playerManager.GetPlayerPosition());
                container.Status.AttackedByID(playerManager.GetPlayerID());
                break;
        }
    }

    /// <summary>Sets a character's behaviour, with special animations or its usual ones.</summary>
    internal void Behave(NPCContainer container, NPCBehaviourType type, OverrideController? clips)
    {
        // Unlike SetNPCBehaviour, this leaves AssignedBehaviour as it was. Outside the Smart state
        // the clips are ignored and only the behaviour changes.
        if (container.IsReleased) return;
        if (container.CurrentState == NPCState.Smart)
        {
            var animator = container.Presenter.GetAnimator();
            if (clips is null) SetSmartAnimator(container);
            else if (animator.Controller != clips) animator.Controller = clips;
        }
        SetBehaviourToController(container.BehaviourController, type);
    }

    /// <summary>
    /// If two graphs share a type, the first in the array is used.
    /// </summary>
    private void SetBehaviourToController(NPCBehaviourController controller, NPCBehaviourType type)
    {
        foreach (var behaviour in behaviours)
            if (behaviour.Type == type)
            {
                controller.SetBehaviourGraph(behaviour);
                return;
            }
        throw new InvalidOperationException($"Not found behaviour graph with type '{type}'");
    }
}

/// <summary>The animations of characters who wait.</summary>
public readonly record struct NPCWaitingAnimators(NPCWaitingType Type, AnimatorController Animator);

/// <summary>The effect that is shown when such a body is hit.</summary>
public readonly record struct HitVisualEffect(HitableType HitableType, string VisualEffect);
