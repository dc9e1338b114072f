/*
 * Gathers the game's services and the quest helpers in one object, so that a task reaches them
 * through a single reference. A task receives it by MakeGlobalReference, which must come before
 * StartTask because SetUpTask may already use it. Tasks keep the container and read its fields at
 * the moment of use, so a field has to be filled by then.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Everything that tasks and helpers of quests may need of the game. There is one for each quest manager.</summary>
public sealed class QuestReferencesContainer : ISubBean
{
    /// <summary>
    /// The weapon offers subscribe to the player's death through this field in their constructor,
    /// so it must be set before they are created.
    /// </summary>
    [Inject] public IPlayerManager PlayerManagerInstance = null!;
    [Inject] public IPoolManager PoolManagerInstance = null!;
    /// <summary>
    /// Collectable things are created with destroyIfOutVisibleRange off, so their task keeps the
    /// ids and removes them itself when it finishes, starts again or fails.
    /// </summary>
    [Inject] public IPickupManager PickupManagerInstance = null!;
    [Inject] public IQuestManager QuestManagerInstance = null!;
    [Inject] public IDialogView DialogViewInstance = null!;
    [Inject] public ISmartCarManager SmartCarManagerInstance = null!;
    [Inject] public ISpecialVehicleManager SpecialVehicleManagerInstance = null!;
    [Inject] public IGameModeManager GameModeManagerInstance = null!;
    [Inject] public ITutorialManager TutorialManagerInstance = null!;
    [Inject] public ITimeScaleManager TimeScaleManagerInstance = null!;
    [Inject] public IPreferenceManager PreferenceManagerInstance = null!;
    [Inject] public ISectorManager SectorManagerInstance = null!;
    [Inject] public IGpsManager GpsManagerInstance = null!;
    [Inject] public ITargetMarkManager TargetMarkManagerInstance = null!;
    [Inject] public IAerostatManager AerostatManagerInstance = null!;
    [Inject] public IUniversalDialer UniversalDialerInstance = null!;
    [Inject] public INPCManager NpcManagerInstance = null!;
    [Inject] public ITrafficManager TrafficManagerInstance = null!;
    [Inject] public IPedestrianManager PedestrianManagerInstance = null!;
    [Inject] public ITransformerManager TransformerManagerInstance = null!;
    [Inject] public IVehicleManager[] VehicleManagerInstances = null!;
    [Inject] public IInventoryManager InventoryManagerInstance = null!;
    [Inject] public IPoliceManager PoliceManagerInstance = null!;
    /// <summary>
    /// Start points draw new ids at every Show, so a map id must not be kept across that call.
    /// </summary>
    [Inject] public IRuntimeGeneratorID GeneratorIdInstance = null!;
    [Inject] public ICommonGameUIController CommonGameUIControllerInstance = null!;
    [Inject] public IMapManager MapManagerInstance = null!;
    [Inject] public ICurrentActorProcessor CurrentActorProcessorInstance = null!;
    [Inject] public ICutsceneUIController CutsceneUiControllerInstance = null!;
    [Inject] public ISlotsManager SlotsManagerInstance = null!;
    /// <summary>
    /// The weapon offers weigh prices against Gems or Money: with a balance of 1000 and a discount
    /// factor of 0.8, a price of 1300 passes, since 1040 is within 1000 * 1.05.
    /// </summary>
    [Inject] public IStorageManager StorageManagerInstance = null!;
    [Inject] public ILoanManager LoanManagerInstance = null!;
    [Inject] public IAdsManager AdsManagerInstance = null!;
    [Inject] public IBossManager BossManagerInstance = null!;
    [Inject] public IShopUIController ShopUiController = null!;
    [Inject] public INpcGeneratorManager NpcGeneratorManagerInstance = null!;
    [Inject] public ISoundManager SoundManager = null!;
    [Inject] public ISpatialObjectManager SpatialObjectManagerInstance = null!;
    [Inject] public IJumperManager JumperManagerInstance = null!;
    [Inject] public IRaceResultsUIController RaceResultsUiControllerInstance = null!;
    [Inject] public ILocalizationManager LocalizationManager = null!;
    [Inject] public IDatabaseManager Database = null!;
    [Inject] public ICameraManager CameraManagerInstance = null!;
    [Inject] public IAtmHackingActor AtmHackingActorInstance = null!;
    [Inject] public ITreadmillActor TreadmillActorInstance = null!;
    [Inject] public IWaterManager WaterManagerInstance = null!;

    /// <summary>
    /// From here on the fields have no Inject attribute, so they must be assigned by hand before a
    /// task that uses them starts.
    /// </summary>
    public QuestAreaCleaner SpawnCleaner = null!;
    public QuestNpcHelper NpcHelper = null!;
    public QuestTransformerHelper TransformerHelper = null!;
    public QuestBossHelper BossHelper = null!;
    /// <summary>
    /// GetQuestVehicleStatusById may return null, and the balloon tasks then skip that vehicle for
    /// the frame instead of failing.
    /// </summary>
    public QuestVehicleHelper VehicleHelper = null!;
    public QuestCustomPrefabHelper CustomPrefabHelper = null!;
    public QuestPlayerHelper PlayerHelper = null!;
    public QuestPoliceHelper PoliceHelper = null!;
    public QuestTrafficHelper TrafficHelper = null!;
    public QuestScoreHelper ScoreHelper = null!;
    public QuestTimerHelper TimerHelper = null!;
    public QuestZoneHelper ZoneHelper = null!;
    public QuestSpatialObjectHelper SpatialObjectHelper = null!;
    public QuestJumperHelper JumperHelper = null!;

    /// <summary>Hangs over a car that the player is to take.</summary>
    public Template GreenArrowPrefab = null!;

    /// <summary>Hangs over the car of an enemy.</summary>
    public Template RedArrowPrefab = null!;
}
