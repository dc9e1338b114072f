/*
 * Joins the player's vitals, whereabouts, respawn choice and current actor behind one manager.
 * PostResolved builds these helpers, pauses the game and subscribes; OnLoadScene then places the
 * player in the location and resumes it. From frame to frame OnFrame moves the map icon, ends a
 * death when its time is up and lets the vitals regenerate, while OnStep drives the checks of the
 * world's limits. Many queries go straight to currentActorProcessor or to vitals, so those on
 * vitals need PostResolved to have run.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Owns the player as a whole. Everything that is done to the player's id arrives here, costs armour and health, and is passed on to the
/// current actor, which shows it.
/// </summary>
[PostResolveDependency(typeof(IPreferenceManager), typeof(ISlotsManager), typeof(IStatsManager), typeof(IInventoryManager), typeof(IExpManager),
    typeof(IMapManager), typeof(ISectorManager), typeof(IPoolManager), typeof(ISoundManager))]
public sealed partial class PlayerManager : Announcer<PlayerEvent, PlayerEventParametrs>, IPlayerManager, IPostResolved, ITimeScaleChanger, ISoundPauseChanger
{
    /// <summary>Where a vehicle stands in the player's place, free ground is looked for on rings around it, in metres.</summary>
    private const float Ring = 0.5f, FarthestRing = 6;

    internal PlaceType defaultSpawnPlace = PlaceType.Home;
    /// <summary>
    /// PostResolved hands maxArmor and lowestGround to the helpers by value, so a later change here
    /// does not reach them. resurrectTime is read at each use.
    /// </summary>
    internal float resurrectTime, maxArmor, lowestGround;
    internal NavKind walkerKind = null!;
    internal List<StaminaCost> staminaConfigs = [];
    internal List<BreathCost> breathConfigs = [];
    internal List<DamageReducer> damageReducers = [];
    internal LayerMask groundedLayerMask, wallLayerMask, vehicleLayerMask;
    internal string deadMessageKey = "", bustedMessageKey = "";

    private readonly ParentedVFXParameters levelUpVFXParams = new();
    private readonly LastHit lastHit = new();

    [Inject] private WireboxContext container = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private ILoadingUIController loadingUIController = null!;
    [Inject] private ITimeScaleManager timeScaleManager = null!;
    [Inject] private IGameModeManager gameModeManager = null!;
    [Inject] private IGameplayTrackingManager gameplayTrackingManager = null!;
    [Inject] private IRuntimeGeneratorID runtimeGeneratorID = null!;
    [Inject] private IVFXManager vfxManager = null!;
    [Inject] private ISectorManager sectorManager = null!;
    [Inject] private IWaterManager waterManager = null!;
    [Inject] private IMapManager mapManager = null!;
    [Inject] private IPropertyManager propertyManager = null!;
    [Inject] private IExpManager expManager = null!;
    [Inject] private IDontDieManager dontDieManager = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;
    [Inject] private IStatsManager statsManager = null!;
    [Inject] private INPCManager npcManager = null!;
    [Inject] private IPlayerTeleportEventReceiver[] playerTeleportsReceivers = null!;

    private PlayerVitals vitals = null!;
    private PlayerWhereabouts whereabouts = null!;
    private int playerID;

    // Others may add listeners before this manager is set up.

    public void PostResolved()
    {
        foreach (var model in models) poolManager.InitPoolingPrefab(model.Prefab, 1);
        SetArchetype(preferenceManager.LoadValue(StorageKeysContainer.EquippedArchetype, ""));
        // Has to exist before a scene is loaded, because OnLoadScene fills it with the places of
        // the location.
        respawnContext = new PlayerRespawnContext(policeManager, this);
        // SafePoint is a function and not a fixed place: each call chooses again, by the latest
        // hit and the present position, and gives null until the context has been initialised.
        whereabouts = container.InjectDependenciesTo(new PlayerWhereabouts { SafePoint = () => respawnContext.ActualRespawnPoint,
            LowestGround = lowestGround, Walker = walkerKind });
        vitals = container.InjectDependenciesTo(new PlayerVitals(Events)
        {
            MaxArmor = maxArmor, StaminaConfigs = staminaConfigs, BreathConfigs = breathConfigs, DamageReducers = damageReducers, HealthEnded = OnHealthEnded,
        });
        // Only after injection, since it reads the stats and the saved armour.
        vitals.Begin();
        playerID = runtimeGeneratorID.GetUniqueID();

        // Presenters that are switched off are found too; the first one found becomes the current
        // one.
        presenters = Object.FindAll<IPlayerPresenter>(inactive: true);
        if (presenters.Count == 0) throw new InvalidOperationException("Not found any player presenters.");
        SpawnPlayerOnTransform(Transform);
        ChangePresenter(presenters[0]);
        // The game stands still until OnLoadScene resumes it with the same owner.
        timeScaleManager.Pause(this);
        // Comes after the helpers are built, because the handlers use vitals, whereabouts and
        // respawnContext without a null check.
        Subscribe();

        var place = currentPresenter.GetTransform();
        mapManager.SetMapIcon(playerID, MapIconType.PlayerIcon, place.Position, place.Rotation);
        mapManager.SetCenterTarget(playerID);
        DressPlayerModel();
        gameplayTrackingManager.PlayerPosition(currentPlayerObject.Transform.Position);
    }

    protected override void OnCheck()
    {
        Require(resurrectTime > 0 && maxArmor > 0 && walkerKind is not null);
        Require(models.Exists(model => model.Type == PlayerModelType.Simple) && models.Exists(model => model.Type == PlayerModelType.Ragdoll));
        Require(animatorAvatar is not null);
        // CostOf throws for an action without a config. A new value in either enum therefore needs
        // its own entry, and its absence shows here and not in the middle of play.
        Require(Enum.GetValues<StaminaActionType>().All(type => staminaConfigs.Exists(cost => cost.ActionType == type)));
        Require(Enum.GetValues<BreathActionType>().All(type => breathConfigs.Exists(cost => cost.ActionType == type)));
    }

    protected override void OnFrame()
    {
        currentActorProcessor.GetPlayerPosition(out var position);
        mapManager.SetMapIcon(playerID, MapIconType.PlayerIcon, position, currentActorProcessor.GetPlayerRotation());
        // With resurrectTime 5 and a death at 100, the first frame later than 105 brings him back.
        // Resurrect clears isDead, so this happens once for each death.
        if (isDead && Time.Now - dieTime > resurrectTime) Resurrect();
        vitals.Regenerate();
        gameplayTrackingManager.PlayerPosition(GetPlayerPosition());
    }

    protected override void OnStep() => whereabouts.Step();

    // ---- where the player is, and what he does

    public Vector3 GetPlayerPosition() =>
        currentActorProcessor.GetPlayerPosition(out var position) ? position : currentPresenter.GetTransform().Position;

    public Vector3 GetPlayerVelocity() => currentActorProcessor.GetPlayerVelocity();
    public Vector3 GetAimPoint() => GetPlayerTransform().Position + currentActorProcessor.GetNPCTargetOffset();
    public int GetPlayerID() => playerID;
    public bool IsCarIDPlayer(int id) => currentActorProcessor.IsCarIDPlayer(id);
    /// <summary>
    /// False for an actor that is not a ragdoll.
    /// </summary>
    public bool IsHelpless => currentActorProcessor.GetCurrentActor() is IRagdollPlayerActor { IsHelpless: true };
    public bool IsPlayerCarDrive() => currentActorProcessor.IsPlayerCarDrive();
    public LayerMask GetGroundedLayerMask() => groundedLayerMask;
    public LayerMask GetWallLayerMask() => wallLayerMask;
    public string GetCurrentWeaponName() => inventoryManager.GetCurrentWeaponInfo()?.GetName() ?? "";
    public bool IsUnderWater() => waterManager.GetWaterInteractionType(GetPlayerPosition()) == WaterInteractionType.Underwater;

    /// <summary>
    /// He drowns when he is under water and has less breath than one underwater action costs.
    /// Breath is compared first, so the water is asked only when breath is short.
    /// </summary>
    public bool IsDrowning => !IsEnoughBreathForAction(BreathActionType.Underwater) && IsUnderWater();

    public bool IsAttacking() =>
        playerWeaponManager.IsShooting() || currentActorProcessor.GetCurrentActor() is DefaultPlayerActor onFoot && onFoot.IsAttacking;

    public bool TeleportPlayer(Vector3 position, Quaternion rotation, bool isForceTeleport = false, float delay = 0)
    {
        // The position is first brought inside the world and then moved off vehicles, so the
        // search for free ground starts from a point within the limit.
        if (sectorManager.OutOfWorldLimit(position)) position = sectorManager.ClampPosByWorldLimit(position);
        // A driver is not moved aside, as the search is for a person on foot.
        if (!IsPlayerCarDrive()) position = BesideVehicles(position);
        if (!currentActorProcessor.TeleportPlayer(position, rotation, isForceTeleport)) return false;
        // Receivers hear of a teleport only if the actor accepted it, and get the adjusted
        // position, not the one that was asked for.
        foreach (var receiver in playerTeleportsReceivers) receiver.OnPlayerTeleport(position);
        return true;
    }

    public void PresenterEnterInTrigger(Collider collider, CollisionSensorType sensorType) => currentActorProcessor.PlayerTriggerEnter(collider, sensorType);
    public void PresenterExitFromTrigger(Collider collider, CollisionSensorType sensorType) => currentActorProcessor.PlayerTriggerExit(collider, sensorType);

    public void PlayersVehicleHPChange(float currentHP, float maxHP, bool isInCar) =>
        Events.RaiseEvent<PlayerInteractVehicleEvent>(new() { VehicleInteractionParameters = new(currentHP, maxHP, isInCar) });

    public void ApplyGodModeEffect()
    {
        levelUpVFXParams.Set(VisualEffectType.LevelUpPlayer, currentPresenter.GetTransformForEffects());
        vfxManager.PlayEffect(levelUpVFXParams);
    }

    /// <summary>The place itself, or the nearest free ground if a vehicle stands there. A player who appeared inside it would be flung away.</summary>
    private Vector3 BesideVehicles(Vector3 place)
    {
        if (IsFree(place)) return place;
        // Tries 12 rings, from 0.5 to 6 metres, with 8 directions 45 degrees apart on each, so at
        // most 96 points. Going outwards makes the first hit a near one. If none is free, the
        // place is returned unchanged.
        for (var ring = Ring; ring <= FarthestRing; ring += Ring)
            for (var way = 0; way < 8; way++)
            {
                var (sin, cos) = MathF.SinCos(way * MathF.Tau / 8);
                // The ground found may lie away from the point that was tried, so it is tested for
                // vehicles itself.
                if (Navigation.Nearest(walkerKind, place + new Vector3(sin, 0, cos) * ring, Ring, out var ground) && IsFree(ground)) return ground;
            }
        return place;

        // Stands for an upright person. Only vehicleLayerMask is given, so walls and other people
        // do not make a place count as taken.
        bool IsFree(Vector3 feet) => Physics.IsFree(Form.Capsule(feet + Vector3.UnitY * 0.5f, feet + Vector3.UnitY * 1.5f, 0.25f), vehicleLayerMask);
    }

    // ---- vital values

    public void HealPlayer(float amount) => vitals.ChangeHP(amount);
    public bool IsEnoughStaminaForAction(StaminaActionType actionType) => vitals.Stamina >= vitals.CostOf(actionType);
    /// <summary>
    /// Exhaustion outlasts the shortage: with a maximum of 150 he may not sprint again until
    /// stamina is above 30, even if the cost is only 5.
    /// </summary>
    public bool CanSprint(StaminaActionType actionType) => !vitals.IsExhausted && IsEnoughStaminaForAction(actionType);
    public bool IsEnoughBreathForAction(BreathActionType actionType) => vitals.Breath >= vitals.CostOf(actionType);
    /// <summary>
    /// Does not ask whether there is enough. The cost is taken as far as 0, so callers that care
    /// must first use IsEnoughStaminaForAction.
    /// </summary>
    public void ConfirmStaminaAction(StaminaActionType actionType) => vitals.Spend(actionType);
    public void ConfirmBreathAction(BreathActionType actionType) => vitals.Spend(actionType);
    public float GetPlayerHP() => vitals.HP;
    public float GetPlayerMaxHP() => vitals.MaxHP;
    public float GetPlayerArmor() => vitals.Armor;
    public float GetPlayerMaxArmor() => maxArmor;
    public float GetPlayerStamina() => vitals.Stamina;
    public float GetPlayerBreath() => vitals.Breath;
    public float GetPlayerMaxStamina() => vitals.MaxStamina;
    public void AddArmor(float amount) => vitals.ChangeArmor(amount);
    public void AddStamina(float amount) => vitals.ChangeStamina(amount);
    /// <summary>
    /// Freezing works both ways: neither damage nor healing changes health, except through Revive.
    /// </summary>
    public void FreezeHp(bool isFreeze) => vitals.IsHPFrozen = isFreeze;
    public void FreezeStamina(bool isFreeze) => vitals.IsStaminaFrozen = isFreeze;
    public bool Immortal() => vitals.IsHPFrozen;

    // ---- listeners, and listening

    private void Subscribe()
    {
        loadSceneManager.AddListener<LoadSceneEvent>(OnLoadScene, EventContextType.Scene);
        inventoryManager.AddListener<ChangeCurrentWeaponEvent>(OnChangeCurrentWeapon, EventContextType.Scene);
        inventoryManager.AddListener<ChangeClothEvent>(OnChangeCloth, EventContextType.Scene);
        inventoryManager.AddListener<StartReloadEvent>(OnStartReload, EventContextType.Scene);
        inventoryManager.AddListener<EndReloadEvent>(OnEndReload, EventContextType.Scene);
        slotsManager.AddListener<ArchetypeEquipmentEvent>(OnArchetypeEquipment, EventContextType.Scene);
        statsManager.AddListener<StatsRecalculateEvent>(OnStatsRecalculate, EventContextType.Scene);
        expManager.AddListener<PlayerLevelUpEvent>(OnLevelUp, EventContextType.Scene);
        canvasManager.AddListener<PauseDeactivateEvent>(OnResume, EventContextType.Scene);
    }

    private void OnStatsRecalculate(StatsRecalculateEventParametrs parametrs) => vitals.TakeStats();

    private void OnLevelUp(PlayerEventParametrs parametrs)
    {
        ApplyGodModeEffect();
        // Adding the whole maximum fills health from any level, because ChangeHP clamps the sum.
        vitals.ChangeHP(vitals.MaxHP);
    }

    /// <summary>A location was loaded: puts the player into it and starts the game.</summary>
    private void OnLoadScene(SceneEventParametrs parametrs)
    {
        // This local container is the loaded scene and hides the injected field of the same name.
        // Scenes that are not locations are ignored.
        if (parametrs.SceneContainer is not { SceneType: SceneType.Location } container) return;
        var placesHelper = parametrs.Scene?.Find<MapPlacesHelper>()
            ?? throw new InvalidOperationException($"Not found places helper for location scene '{container.SceneName}'");
        // Must precede SpawnPoint, which may need ActualRespawnPoint. Init also resets the
        // circumstances to None, which no listed point has, so the default point is what comes
        // back then.
        respawnContext.Init(placesHelper, placesHelper.GetMapPlacePoint(defaultSpawnPlace));
        // Read before whereabouts.Begin, after which the saved sector is overwritten as the player
        // moves.
        var lastSeen = whereabouts.LastSeenIn(container.SceneName);
        // SpawnPoint reads the house entrances from this manager, so the update comes first.
        propertyManager.ForceUpdatePropertyForManage();

        var (position, rotation) = SpawnPoint(lastSeen);
        currentPresenter.GetTransform().Place(position, rotation);
        loadingUIController.CloseLoading();
        timeScaleManager.Resume(this);
        sectorManager.UpdateActiveSectorsNow();
        // Last, so that the sector is saved and warnings are given only once he stands in his
        // place.
        whereabouts.Begin();
    }

    /// <summary>The place that a quest wants, or else the player's own house that is nearest to where he was, or else the default place.</summary>
    private (Vector3, Quaternion) SpawnPoint(Vector3 lastSeen)
    {
        if (gameModeManager.PeekOverrideSpawnPosition())
        {
            // Peek only looks; Pop takes the wish away, so it applies to one spawn.
            gameModeManager.PopOverrideSpawnPosition(out var position, out var rotation);
            return (position, rotation);
        }
        var entrances = propertyManager.PropertyEntrancesCoords;
        if (entrances.Count == 0) return (respawnContext.ActualRespawnPoint!.Position, respawnContext.ActualRespawnPoint.Rotation);
        var nearest = entrances[0];
        // Squared distances give the same order without a root: entrances 30 and 20 metres away
        // compare as 900 and 400, and the second wins. On a tie the earlier entrance stays.
        foreach (var entrance in entrances)
            if (Vector3.DistanceSquared(entrance, lastSeen) < Vector3.DistanceSquared(nearest, lastSeen)) nearest = entrance;
        // Entrances are bare positions, so the manager's own transform is moved there and lends
        // its rotation.
        Transform.Position = nearest;
        return (nearest, Transform.Rotation);
    }
}
