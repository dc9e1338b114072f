/*
 * Props are found by id, and most calls from other systems first free the prop with SetUpRigidBody
 * and then push or hit it. The props report back through IPDOReceiver, which keeps dynamicPDOs and
 * the balloons in step with them. PropSectors shows and hides them as sectors change. OnStep
 * drives this, moves the balloons, puts back strays and passes on changes to traffic lights.
 * PostResolved has to come first, and the loaded scene then fills objectsById.
 */
namespace Ostrel.Zelkor.Mission;

[PostResolveDependency(typeof(ISectorManager), typeof(IPoolManager))]
public sealed class PDOManager : Behaviour, IPDOManager, IPostResolved, IExplodableManager, IHitReceiverManager, IAerostatAttacherManager, IAerostatMover,
    IKickableManager, IPDOReceiver, IMeleeHitReceiverManager, IRopeDraggableManager, IStatusEffectReceiverManager, ITelekinesisReactable
{
    private const float AerostatAccelerationMultiplier = 2, AerostatFollowAccelerationMultiplier = 2, HitKickForce = 300;

    /// <summary>Metres a second by which a bullet may speed up a prop. Without a limit, a traffic cone would reach the clouds.</summary>
    private const float MostHitSpeed = 5;

    /// <summary>The most props that lie about at a time. Beyond that the oldest is put back.</summary>
    internal int mostDynamic = 300;

    /// <summary>Has a <see cref="MeshView"/>, which takes the look of whatever has to move.</summary>
    internal Template subRendererTemplate = null!;

    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private ISectorManager sectorManager = null!;
    [Inject] private IRuntimeGeneratorID generatorId = null!;
    [Inject] private IUniversalDialer universalDialer = null!;
    [Inject] private IAerostatManager aerostatManager = null!;
    [Inject] private IVFXManager vfxManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IGameplayTrackingManager gameplayTrackingManager = null!;
    [Inject] private IExplosionManager explosionManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IPickupManager pickupManager = null!;
    [Inject] private IPoolManager poolManager = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IStreetIntersectionManager streetIntersectionManager = null!;

    private readonly List<AerostatController> aerostatControllers = [];
    /// <summary>
    /// Oldest first, since new ones are added at the end. The limit in OnPDOBecomeDynamic relies on
    /// this order.
    /// </summary>
    private readonly List<PseudoDynamicObject> dynamicPDOs = [];
    private readonly Dictionary<int, PseudoDynamicObject> objectsById = [];
    private PropSectors propSectors = null!;
    private SlowUpdateProc checkDynamicPDOProc = null!;
    /// <summary>
    /// Where the round of CheckDynamicPDOSectorProcess has got to. It may lie past the end after
    /// removals, and the remainder brings it back.
    /// </summary>
    private int checkedDynamicPDOIndex;

    /// <summary>
    /// Whether a prop fell or was put back in this step. If it was a post with traffic lights, their manager must know. It is told once in each step.
    /// </summary>
    private bool haveTrafficLightsChanged;

    public void PostResolved()
    {
        // Must exist before a scene is loaded, because the listener adds the props to it.
        propSectors = new PropSectors(sectorManager);
        loadSceneManager.AddListener<LoadSceneEvent>(UpdateObjectForManage, EventContextType.Scene);
        checkDynamicPDOProc = new SlowUpdateProc(CheckDynamicPDOSectorProcess, 0.1f);
        // They are made in advance, because a pool that grows by itself stops at a hundred copies.
        poolManager.InitPoolingPrefab(subRendererTemplate, mostDynamic + 1);
    }

    public bool ActivateQueryIsEmpty() => propSectors.IsSettled;

    /// <summary>
    /// Goes through the props of the whole location, hidden ones too. A hidden chest keeps the
    /// state it last had, as IsLootable is worked out anew only when it is shown.
    /// </summary>
    public bool IsFullChestNear(Vector3 place, float radius)
    {
        foreach (var (_, pdo) in objectsById)
            if (pdo is LootablePseudoDynamicObject { IsLootable: true } && Vector3.Distance(pdo.Transform.Position, place) < radius) return true;
        return false;
    }

    public bool IsContainsParentId(int id) => objectsById.ContainsKey(id);

    public void GetIDsInSphereNonAlloc(Vector3 center, float radius, List<int> withIDs)
    {
        // The caller's list is emptied first, so earlier results are lost. A prop exactly at the
        // radius counts.
        withIDs.Clear();
        foreach (var (id, pdo) in objectsById)
            if (Vector3.Distance(pdo.Transform.Position, center) <= radius) withIDs.Add(id);
    }

    public void ClearAreaFromObject(int idObject, Vector3 worldPos, float radius)
    {
        // A prop that still stands in its place is left alone.
        if (objectsById.TryGetValue(idObject, out var pdo) && pdo.IsAlreadyDynamic) pdo.TogglePDO(false);
    }

    public void Hit(HitParams hitParams)
    {
        // Damage comes first and the body is looked up afterwards, so a prop that this hit broke
        // and hid gets no push if its body is gone.
        HitMelee(hitParams);
        if (hitParams.DamageType != DamageType.Bullet || objectsById.GetValueOrDefault(hitParams.OwnerId)?.RigidbodyInstance is not { } body) return;
        // An impulse of 5 times the mass gives 5 metres a second. A prop of 10 gets 50, one of 60
        // reaches the limit of 300, and one of 100 also gets 300, which is 3 metres a second.
        body.AddForceAt(Maths.Normalise(hitParams.HitDir) * MathF.Min(HitKickForce, MostHitSpeed * body.Mass), hitParams.HitPos, ForceMode.Impulse);
    }

    public void HitMelee(HitParams hitParams)
    {
        if (!objectsById.TryGetValue(hitParams.OwnerId, out var pdo)) return;
        (pdo as HittablePseudoDynamicObject)?.Hit(hitParams);
    }

    /// <summary>
    /// Props do not count as living targets, whatever their health.
    /// </summary>
    public bool IsHitTargetLivelyAndNotDead(int targetID, Vector3 hitPos, Vector3 hitDir) => false;

    public void Explode(int id, int initiatorID, Vector3 closestPoint, Vector3 explosionDirection, float damage,
        DamageType damageType, float force, ForceMode applyForceMode)
    {
        if (!objectsById.TryGetValue(id, out var pdo)) return;
        // A standing prop has to be set free before the force can move it. The force goes before
        // the hit, because the hit may break the prop.
        pdo.SetUpRigidBody();
        pdo.RigidbodyInstance?.AddForce(explosionDirection * force, applyForceMode);
        Hit(new HitParams { OwnerId = id, OtherId = initiatorID, Damage = damage, DamageType = damageType,
            HitPos = closestPoint, HitDir = explosionDirection });
    }

    public void Kick(int id, KickParametrs parameters, Vector3 kickPos, Vector3 kickDir)
    {
        if (!objectsById.TryGetValue(id, out var pdo)) return;
        pdo.SetUpRigidBody();
        // The kick counts as the player's, so a barrel that blows up from it names him as the
        // initiator.
        Hit(new HitParams { OwnerId = id, OtherId = playerManager.GetPlayerID(), Damage = parameters.Damage,
            DamageType = DamageType.Blunt, HitPos = kickPos, HitDir = kickDir });
        // The hit may have broken it.
        if (pdo.RigidbodyInstance is { } body) body.AddForceAt(kickDir * parameters.GetForceByMass(body.Mass), kickPos, ForceMode.Impulse);
        // Counted even if the kick broke the prop, since only its name is needed. Being knocked
        // down is counted apart, in OnPDOBecomeDynamic.
        Count(pdo, GameStatisticsType.KickPillars, GameStatisticsType.KickTrashCans, GameStatisticsType.KickFences);
    }

    public EntityType GetTargetType() => EntityType.PDO;

    /// <summary>Pushes the prop and slows the car as if the prop had been free to move from the start.</summary>
    public void CollisionEnter(int ownerID, int otherID, Contact collision)
    {
        if (!objectsById.TryGetValue(ownerID, out var pdo)) return;
        pdo.SetUpRigidBody();
        gameplayTrackingManager.TrackEvent(TrackingId.PDOMoved, 1);
        // Without another body there are no masses to share the blow between, so the prop is only
        // set free and takes no damage.
        if (collision.OtherBody is not { } other) return;

        var middle = Vector3.Zero;
        // The mean of the contact points: with two points, each adds half. Pushing there lets an
        // off-centre blow turn the prop.
        foreach (var point in collision.Points) middle += point.Point / collision.Points.Length;
        var (mass, otherMass) = (pdo.RigidbodyInstance!.Mass, other.Mass);
        // The heavier the other body, the more of its speed the prop takes. At a speed of 10, with
        // a prop of 100 and a car of 900, the share is 0.9, which makes 9.
        pdo.RigidbodyInstance.AddForceAt(collision.Velocity * (otherMass / (mass + otherMass)) * pdo.BodyMass, middle, ForceMode.Impulse);
        // In the same example the car keeps 800 / 1000 of 10, which is 8. Against a heavier prop
        // the factor turns negative, and the other body bounces back.
        var otherVelocity = collision.Velocity * ((otherMass - mass) / (mass + otherMass));
        // A body that carries the player's own id keeps its velocity here.
        if (otherID != playerManager.GetPlayerID()) other.Velocity = otherVelocity;
        // Only the speed along the contact normal hurts. With a normal of (0, 0, 1), a Z of 4
        // gives a damage of 4, while minus 4 gives 0, since negative damage would heal the prop.
        Hit(new HitParams
        {
            OwnerId = ownerID, OtherId = otherID, Damage = MathF.Max(0, Vector3.Dot(otherVelocity, collision.Point.Normal)),
            DamageType = DamageType.Collision, HitPos = collision.Point.Point, HitDir = collision.Point.Normal,
        });
    }

    public bool Grab(int id, Vector3 velocity)
    {
        if (!objectsById.TryGetValue(id, out var pdo)) return false;
        pdo.SetUpRigidBody();
        // High precision stays on until GrabEnd is called for the same id.
        pdo.SetPhysicsHighPrecision(true);
        pdo.RigidbodyInstance!.Velocity = velocity;
        return true;
    }

    public void Push(int id, Vector3 velocity) => Grab(id, velocity);

    public void GrabEnd(int id)
    {
        if (objectsById.TryGetValue(id, out var pdo)) pdo.SetPhysicsHighPrecision(false);
    }

    public Transform? GetTransformForGrab(int id) => objectsById.GetValueOrDefault(id)?.Transform;

    public void Drag(int id, Vector3 atPosition, Vector3 velocity)
    {
        if (!objectsById.TryGetValue(id, out var pdo)) return;
        pdo.SetUpRigidBody();
        // A change of velocity does not depend on mass, so light and heavy props follow the rope
        // alike.
        pdo.RigidbodyInstance!.AddForceAt(velocity, atPosition, ForceMode.VelocityChange);
    }

    public void AttachAerostat(int targetID, Vector3 worldAttachPoint)
    {
        // One balloon for a prop: a second is refused until TakeBalloonFrom has cleared the first.
        if (!objectsById.TryGetValue(targetID, out var pdo) || pdo.AerostatController is not null) return;
        pdo.SetUpRigidBody();
        // If no balloon is given, the prop remains loose but gets no controller.
        if (aerostatManager.RegisterAerostat(targetID, this) is not { } ballon) return;
        var controller = pdo.AerostatController = new(AerostatAccelerationMultiplier, AerostatFollowAccelerationMultiplier);
        controller.Init(ballon);
        // The point is kept in the prop's own space, so that the string stays on the same spot as
        // the prop turns.
        controller.Attach(pdo.RigidbodyInstance!, pdo.Transform.ToLocal(worldAttachPoint));
        controller.SetHeight(worldAttachPoint.Y + GetBallonHeight());
        aerostatControllers.Add(controller);
    }

    public void MoveAerostatToPoint(int attachedObjectId, Vector3 point) => ControllerOf(attachedObjectId)?.MoveToPoint(point);
    public void StopFollow(int attachedObjectId) => ControllerOf(attachedObjectId)?.StopFollow();
    public float GetBallonHeight() => AerostatHeights.PDOHeight;

    public void GetAttachPoint(int attachedObjectId, out Transform? transform, out Vector3 localPoint)
    {
        (transform, localPoint) = (null, Vector3.Zero);
        // The results are set to null and zero beforehand, because without a controller this call
        // is skipped.
        ControllerOf(attachedObjectId)?.GetAttachPoint(out transform, out localPoint);
    }

    public void BlowBallon(int attachedObjectId)
    {
        if (objectsById.TryGetValue(attachedObjectId, out var pdo)) TakeBalloonFrom(pdo);
    }

    public void UpdateStatusEffect(StatusEffectStuff stuff)
    {
        // Parameters that are already set mean that the fire is shown, so repeated updates do not
        // start a second effect.
        if (stuff is not BurningStatusEffectStuff { StateEffectParameters: null } burning || !objectsById.TryGetValue(stuff.TargetID, out var pdo)) return;
        var info = databaseManager.GetInfo<BurningStatusEffectInfo>(stuff.StatusEffectType);
        // Takes the offset from the prop's position, so that the flames travel with it.
        burning.StateEffectParameters = new(info.BurningVXF, pdo.Transform, burning.EffectPos - pdo.Transform.Position);
        vfxManager.PlayEffect(burning.StateEffectParameters);
    }

    public void RemoveStatusEffect(StatusEffectStuff stuff)
    {
        if (stuff is BurningStatusEffectStuff { StateEffectParameters: { } parameters } && objectsById.ContainsKey(stuff.TargetID))
            vfxManager.StopEffect(parameters);
    }

    public bool IsIgnoreStatusEffect(int id, string effectType) => false;

    void IPDOReceiver.OnTogglePDO(PseudoDynamicObject pdo, bool status)
    {
        // Showing a prop changes nothing here. Hiding gives back its balloon, and takes it off the
        // list if it had been moving.
        if (status) return;
        TakeBalloonFrom(pdo);
        // This relies on being called while the prop still knows that it was dynamic. Otherwise it
        // would stay in dynamicPDOs.
        if (!pdo.IsAlreadyDynamic) return;
        dynamicPDOs.Remove(pdo);
        haveTrafficLightsChanged = true;
    }

    void IPDOReceiver.OnPDOBecomeDynamic(PseudoDynamicObject pdo)
    {
        haveTrafficLightsChanged = true;
        dynamicPDOs.Add(pdo);
        Count(pdo, GameStatisticsType.KnockDownPillars, GameStatisticsType.KnockDownTrashCans, GameStatisticsType.KnockDownFences);
        // With the limit of 300, the 301st prop puts back the first. That calls OnTogglePDO, which
        // takes it off the list. For a moment there are 301, hence the one extra copy made in
        // advance.
        if (dynamicPDOs.Count > mostDynamic) dynamicPDOs[0].TogglePDO(false);
    }

    void IPDOReceiver.OnPDOLooted() => gameStatisticsManager.SendSimpleEvent(GameStatisticsType.LootChest, 1);

    protected override void OnCheck() => Require(subRendererTemplate?.Sample.Get<MeshView>() is not null);

    protected override void OnStep()
    {
        // Showing and hiding goes first, so that balloons of props hidden here are not moved any
        // more and the change to traffic lights is reported in the same step.
        propSectors.ChangePdoStatus();
        for (var i = 0; i < aerostatControllers.Count; i++) aerostatControllers[i].ProceedFixedUpdate();
        checkDynamicPDOProc.ProceedOnFixedUpdate();
        if (!haveTrafficLightsChanged) return;
        // Cleared before the call, so that a change made during it is told in the next step.
        haveTrafficLightsChanged = false;
        streetIntersectionManager.ChangeTrafficLightPdoState();
    }

    private void UpdateObjectForManage(SceneEventParametrs loaded)
    {
        // Once props are known, a further scene event changes nothing, so they are not set up or
        // listened for twice.
        if (objectsById.Count > 0 || World.Scenes.Find<PDOHelper>() is not { } helper) return;
        var services = new PDOServices(universalDialer, generatorId, explosionManager, vfxManager, soundManager,
            pickupManager, subRendererTemplate, this, poolManager);
        Physics.Reserve(helper.PseudoDynObjects.Length);
        foreach (var pdo in helper.PseudoDynObjects)
        {
            if (!pdo.IsAlive) continue;
            propSectors.Add(pdo);
            // Comes before the ID is read, because the services passed here include the id
            // generator.
            pdo.SetUpPDO(services);
            objectsById.Add(pdo.ID, pdo);
            // Props start hidden, and PropSectors shows those in active sectors.
            pdo.TogglePDO(false);
        }
        sectorManager.AddListener<SectorActivateEvent>(change => propSectors.SetActiveStatus(change.ReadOnlySectors, true), EventContextType.Scene);
        sectorManager.AddListener<SectorDeactivateEvent>(change => propSectors.SetActiveStatus(change.ReadOnlySectors, false), EventContextType.Scene);
        // The listeners hear only of later changes, so the sectors that are active already are
        // applied by hand.
        var activeSectors = new List<int>();
        sectorManager.GetActiveSectors(activeSectors);
        propSectors.SetActiveStatus(activeSectors, true);
    }

    /// <summary>Looks at one prop at a time and puts it back if it has ended up far away.</summary>
    private void CheckDynamicPDOSectorProcess()
    {
        // Also keeps the remainder below from dividing by zero.
        if (dynamicPDOs.Count == 0) return;
        // Goes round the list: with 3 props, 2 is followed by 0. If the list has shrunk to 2 while
        // the index was 4, the next is 5 % 2 = 1.
        checkedDynamicPDOIndex = (checkedDynamicPDOIndex + 1) % dynamicPDOs.Count;
        var pdo = dynamicPDOs[checkedDynamicPDOIndex];
        if (!sectorManager.IsInActiveSector(pdo.Transform.Position)) pdo.TogglePDO(false);
    }

    private AerostatController? ControllerOf(int id) => objectsById.GetValueOrDefault(id)?.AerostatController;

    private void TakeBalloonFrom(PseudoDynamicObject pdo)
    {
        // Without a balloon nothing happens, so hiding a prop whose balloon has burst already does
        // no harm.
        if (pdo.AerostatController is not { } controller) return;
        aerostatControllers.Remove(controller);
        aerostatManager.RemoveBallon(controller.Ballon);
        // Clearing it lets the prop take a new balloon.
        pdo.AerostatController = null;
    }

    private void Count(PseudoDynamicObject pdo, GameStatisticsType pillars, GameStatisticsType trashCans, GameStatisticsType fences)
    {
        // Props with any other name are not counted.
        switch (pdo.NameForAchievements)
        {
            case "PDO/Pillar": gameStatisticsManager.SendSimpleEvent(pillars, 1); break;
            case "PDO/TrashCan": gameStatisticsManager.SendSimpleEvent(trashCans, 1); break;
            case "PDO/Fence": gameStatisticsManager.SendSimpleEvent(fences, 1); break;
        }
    }
}
