namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Runs one quest at a time: its helpers and its current task every frame, what it pays, and how it begins again. Between
/// quests it shows where the next can be begun.
/// </summary>
[PostResolveDependency(typeof(IPreferenceManager), typeof(ISectorManager), typeof(IPoolManager), typeof(IStorageManager), typeof(IDatabaseManager),
    typeof(ILocalizationManager), typeof(IActivityOfferPanel))]
public sealed partial class QuestManager : Behaviour, IQuestManager, IPostResolved, IFactReceiver
{
    private const string FinishedQuestsKey = QuestsKeysContainer.FinishedQuests;

    internal QuestLinesList questLinesList = new();

    /// <summary>Metres from a start point within which its quest can begin.</summary>
    internal float activateQwestDistance = 2;
    internal int maximumNumberOfMarks = 3;
    internal Template greenArrow = null!, redArrow = null!;
    internal QuestActorSpawn[] questActorSpawns = [];

    /// <summary>The layers of what is removed where a quest places something.</summary>
    internal LayerMask clearAreaMask;
    internal Colour questZoneMapColor = new(0x00FFFF);
    internal Icon? iconForOffer, defaultQuestIcon;

    /// <summary>How long the screen stays black before a quest begins again, in real seconds.</summary>
    internal float pauseForRestartTime = 2;

    /// <summary>Begins when the player answers the phone. It can be repeated.</summary>
    internal Quest? defaultWeaponQuest;

    /// <summary>Seconds between the offer and the ringing of the phone.</summary>
    internal float delayRandomWeaponQuest = 5;
    internal float hoursBetweenOffers = 24;
    internal RangedFloat offer;

    [Inject] private WireboxContext context = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IRewardManager rewardManager = null!;
    [Inject] private ITimedAnalyticManager timedAnalyticManager = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IArchetypeRulesManager archetypeRulesManager = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;
    [Inject] private IQuestUIController questUIController = null!;
    [Inject] private IDefaultView defaultView = null!;
    [Inject] private IDialogView dialogView = null!;
    [Inject] private IActivityOfferPanel activityOfferPanel = null!;
    [Inject] private IWeaponTestOfferPanelView weaponTestOfferPanelView = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private IMenuToolbarView menuToolbarView = null!;
    [Inject] private IStation station = null!;
    [Inject] private IMainUIController mainUIController = null!;
    [Inject] private IMapUIController mapUIController = null!;
    [Inject] private IPlayerPhoneManager playerPhoneManager = null!;
    [Inject] private ITimeManager timeManager = null!;
    [Inject] private IOffersManager offersManager = null!;

    private readonly QuestAreaCleaner questAreaCleaner = new();
    private readonly QuestNpcHelper questNpcHelper = new();
    private readonly QuestTransformerHelper questTransformerHelper = new();
    private readonly QuestVehicleHelper questVehicleHelper = new();
    private readonly QuestCustomPrefabHelper questCustomPrefabHelper = new();
    private readonly QuestPlayerHelper questPlayerHelper = new();
    private readonly QuestPoliceHelper questPoliceHelper = new();
    private readonly QuestTrafficHelper questTrafficHelper = new();
    private readonly QuestScoreHelper questScoreHelper = new();
    private readonly QuestTimerHelper questTimerHelper = new();
    private readonly QuestZoneHelper questZoneHelper = new();
    private readonly QuestAdsHelper questAdsHelper = new();
    private readonly QuestBossHelper questBossHelper = new();
    private readonly QuestSpatialObjectHelper questSpatialObjectHelper = new();
    private readonly QuestJumperHelper questJumperHelper = new();
    private readonly QuestSeatHelper questSeatHelper = new();
    private readonly QuestActionReceiver questActionReceiver = new();
    private readonly List<int> activeSectors = [];

    /// <summary>In the order in which they receive events, are updated and are reset.</summary>
    private readonly Helper[] helpers;

    private QuestReferencesContainer questReferencesContainer = null!;
    private QuestWeaponOfferController questWeaponOfferController = null!;
    private QuestStartPoints startPoints = null!;
    private QuestActors actors = null!;
    private bool hasArrived;
    private HashSet<string> finishedQuests = [];
    private Quest? currentQuest, preparedQuest;

    /// <summary>Whether the player has already begun the prepared quest before. He then need not hear again what it is about.</summary>
    private bool isPreparedAgain;

    /// <summary>A quest that was broken off. It may begin again when the screen is no longer black.</summary>
    private Quest? copyCurrentQuest;

    /// <summary>A quest that waits at its mark; null as soon as the player has been told of it.</summary>
    private Quest? waitingQuest;
    private WaitingReason waitingReason;

    /// <summary>The last quest of the story, after it has ended; null as soon as the player has been told that the story is over.</summary>
    private Quest? lastQuest;

    /// <summary>The quest to which the player is led while no other runs.</summary>
    private Quest? nextQuest;
    private bool startPreparedQuest;
    private float restartTime;

    /// <summary>Where the player will be taken when he is ready.</summary>
    private Transform? teleportPoint;

    public QuestManager() => helpers =
    [
        questAreaCleaner, questNpcHelper, questTransformerHelper, questVehicleHelper, questCustomPrefabHelper, questPlayerHelper, questPoliceHelper,
        questScoreHelper, questTimerHelper, questZoneHelper, questAdsHelper, questBossHelper, questSpatialObjectHelper, questJumperHelper, questTrafficHelper,
        questSeatHelper,
    ];

    public void PostResolved()
    {
        questAreaCleaner.SetLayerMask(clearAreaMask);
        questZoneHelper.SetZoneColor(questZoneMapColor);
        questReferencesContainer = context.InjectDependenciesTo(new QuestReferencesContainer
        {
            SpawnCleaner = questAreaCleaner,
            NpcHelper = questNpcHelper,
            TransformerHelper = questTransformerHelper,
            BossHelper = questBossHelper,
            VehicleHelper = questVehicleHelper,
            CustomPrefabHelper = questCustomPrefabHelper,
            PlayerHelper = questPlayerHelper,
            PoliceHelper = questPoliceHelper,
            TrafficHelper = questTrafficHelper,
            ScoreHelper = questScoreHelper,
            TimerHelper = questTimerHelper,
            ZoneHelper = questZoneHelper,
            SpatialObjectHelper = questSpatialObjectHelper,
            JumperHelper = questJumperHelper,
            GreenArrowPrefab = greenArrow,
            RedArrowPrefab = redArrow,
        });
        questWeaponOfferController = new(questReferencesContainer, playerPhoneManager, timeManager, offersManager, hoursBetweenOffers, offer,
            defaultWeaponQuest is null ? null : StartDefaultWeaponQuest, delayRandomWeaponQuest);
        foreach (var helper in helpers) helper.MakeGlobalReference(questReferencesContainer);
        questActionReceiver.SetHelpers(helpers);
        mainUIController.SetQuestManager(this);
        mapUIController.SetQuestManager(this);
        menuToolbarView.SetQuestManager(this);

        finishedQuests = preferenceManager.LoadValue(FinishedQuestsKey, new HashSet<string>());
        defaultWeaponQuest?.MakeGlobalReference(questReferencesContainer);
        foreach (var line in questLinesList.QuestLines) line.InitQuestLine(questReferencesContainer);
        actors = new(questReferencesContainer, questActorSpawns);
        startPoints = new(questReferencesContainer, activityOfferPanel, questLinesList.QuestLines)
        {
            ActivateDistance = activateQwestDistance,
            IconForOffer = iconForOffer,
        };
        startPoints.Show();
        var left = preferenceManager.LoadValue(QuestsKeysContainer.RunningQuest, "");
        // A quest that came by phone has no mark to wait at, so the phone rings again.
        if (left == defaultWeaponQuest?.GetQuestId()) questWeaponOfferController.CallAgain();
        if (OpenQuests.FirstOrDefault(open => open.GetQuestId() == left) is { } begun) Announce(begun, WaitingReason.Left);
        else Announce(FindNext(), WaitingReason.Next);
        activityOfferPanel.AddListener<AcceptOfferEvent>(AcceptOfferEventHandler, EventContextType.Scene);
    }

    protected override void OnCheck() => Require(greenArrow is not null && redArrow is not null && defaultWeaponQuest is not { IsRepeatable: false });

    protected override void OnFrame()
    {
        if (dialogView.IsActive()) return;
        if (questUIController.IsRestarting)
        {
            if (startPreparedQuest) BringPlayerOnFoot();
            else WaitForRestart();
            return;
        }
        questReferencesContainer.SectorManagerInstance.GetActiveSectors(activeSectors);
        var playerPosition = questReferencesContainer.PlayerManagerInstance.GetPlayerPosition();
        // If the player arrives in the city right beside a person's place, that person must be there at once.
        actors.Spawn(playerPosition, isHidden: !hasArrived);
        hasArrived = hasArrived || questReferencesContainer.SectorManagerInstance.IsInActiveSector(playerPosition);
        if (currentQuest is not null)
        {
            UpdateHelpers();
            currentQuest?.UpdateProcess();
            questSeatHelper.Mark(currentQuest?.CurrentTask);
        }
        else
        {
            questPlayerHelper.TakeBackLoans();
            // The player has left the preparation through the menu, without beginning the quest.
            if (preparedQuest is not null && Time.Scale > 0) ResetPreparedQuest();
            if (preparedQuest is null && startPoints.Meet(activeSectors, playerPosition) is { } quest) StartQuest(quest);
            questWeaponOfferController.UpdateProcess();
            OfferAgain();
        }
        startPoints.ShowOnMap();
    }

    // ---- beginning

    /// <param name="isAgain">Whether the player has just lost the quest or broken it off.</param>
    private void StartQuest(Quest quest, bool prepares = true, bool isAgain = false)
    {
        if (!archetypeRulesManager.AllowedStartQuest(() => StartQuest(quest, prepares, isAgain))) return;
        startPoints.TakeBackOffer();
        if (currentQuest is not null) throw new InvalidOperationException("Some quest already activated");
        questAdsHelper.ShowInterstitial(force: true);
        if (!quest.NeedPreparation || !prepares)
        {
            StartQuestImmediately(quest, isAgain);
            return;
        }
        (preparedQuest, isPreparedAgain) = (quest, isAgain);
        canvasManager.OpenGlobalView(GlobalView.Shop);
        menuToolbarView.Open(ToolbarType.QuestPreparation);
    }

    private void StartQuestImmediately(Quest quest, bool isAgain)
    {
        ForgetLostQuest();
        // The player need not read any more why he lost the last try, or what was said in another quest.
        commonGameUIController.TakeBackMessages(MessageType.Chase);
        commonGameUIController.TakeBackMessages(MessageType.QuestFailed);
        commonGameUIController.TakeBackMessages(MessageType.Remark);
        startPoints.Hide();
        ResetHelpers();
        currentQuest = quest;
        questReferencesContainer.GpsManagerInstance.DeleteDestination(GpsLineType.QuestMark);
        preferenceManager.SaveValue(QuestsKeysContainer.RunningQuest, quest.GetQuestId());
        questActionReceiver.SetQuest(quest);
        quest.MakeGlobalReference(questReferencesContainer);
        timedAnalyticManager.SendEvent(AnalyticsEventType.QuestStart, quest.AnalyticId);
        quest.StartQuest(isKnown: isAgain);
    }

    public bool StartQuestFromMap(int questMapId)
    {
        if (currentQuest is not null || !archetypeRulesManager.AllowedStartQuestFromMap() || startPoints.Find(questMapId) is not { } quest) return false;
        if (quest.IsNeedTeleportToStartPoint)
        {
            teleportPoint = quest.GetStartPointTransform();
            if (!quest.NeedPreparation && questReferencesContainer.PlayerManagerInstance.IsPlayerCarDrive())
            {
                // The player gets out of his vehicle first, behind a black screen.
                canvasManager.OpenSceneView();
                (preparedQuest, isPreparedAgain) = (quest, false);
                StartPreparedQuest();
                return true;
            }
            if (!quest.NeedPreparation && !TakePlayerThere()) return false;
        }
        canvasManager.OpenSceneView();
        StartQuest(quest);
        return true;
    }

    public void StartPreparedQuest()
    {
        if (preparedQuest is not { } quest) return;
        if (teleportPoint is not null)
        {
            if (questReferencesContainer.PlayerManagerInstance.IsPlayerCarDrive())
            {
                startPreparedQuest = true;
                questUIController.BeginQuestRestart();
                return;
            }
            TakePlayerThere();
        }
        var isAgain = isPreparedAgain;
        ResetPreparedQuest();
        StartQuestImmediately(quest, isAgain);
    }

    public void ResetPreparedQuest() => (preparedQuest, isPreparedAgain, teleportPoint, startPreparedQuest) = (null, false, null, false);

    public bool PlayNow(string questId)
    {
        var quest = questLinesList.QuestLines.SelectMany(static line => line.questList).Append(defaultWeaponQuest)
            .First(quest => quest?.GetQuestId() == questId)!;
        teleportPoint = quest.GetStartPointTransform();
        if (quest == defaultWeaponQuest) questWeaponOfferController.TryToChangeWeaponOffer();
        if (!questReferencesContainer.PlayerManagerInstance.IsAlive() || !TakePlayerThere(withVehicle: true)) return false;
        StartQuest(quest, prepares: false);
        return true;
    }

    private void StartDefaultWeaponQuest()
    {
        if (currentQuest is not null || defaultWeaponQuest is null) return;
        questWeaponOfferController.SetQuestID(defaultWeaponQuest.GetQuestId());
        StartQuest(defaultWeaponQuest);
        // An archetype in the air is only told to land. Afterwards he can help.
        if (currentQuest is null && !archetypeRulesManager.AllowedChange()) questWeaponOfferController.CallAgain();
    }

    private void AcceptOfferEventHandler(AcceptOfferData data)
    {
        if (startPoints.GetAccepted(data.AcceptedOfferId) is { } quest) StartQuest(quest);
        else if (data.AcceptedOfferId == againOfferId) BeginAgain();
    }

    private bool TakePlayerThere(bool withVehicle = false)
    {
        var place = teleportPoint!;
        teleportPoint = null;
        // A player who lies on the ground can't get up by himself while the map is open, because the world stands still.
        if (questReferencesContainer.CurrentActorProcessorInstance.GetCurrentActor() is IRagdollPlayerActor { IsLying: true }) TellActorToRestart();
        if (!questPlayerHelper.TeleportPlayer(place.Position, place.Rotation, withVehicle)) return false;
        // The people who wait there must be there at once, and not appear before the player's eyes.
        questReferencesContainer.SectorManagerInstance.UpdateActiveSectorsNow();
        actors.Spawn(place.Position, isHidden: true);
        return true;
    }

    // ---- beginning anew, behind a black screen

    /// <summary>Lets the player get out of his vehicle, and then begins the prepared quest.</summary>
    private void BringPlayerOnFoot()
    {
        TellActorToRestart();
        if (questReferencesContainer.PlayerManagerInstance.IsPlayerCarDrive()
            || questReferencesContainer.CurrentActorProcessorInstance.GetCurrentActor() is not IDefaultPlayerActor) return;
        ShowGameAgain();
        StartPreparedQuest();
    }

    private void WaitForRestart()
    {
        if (Time.UnscaledNow - restartTime < pauseForRestartTime)
        {
            TellActorToRestart();
            UpdateHelpers();
            return;
        }
        ShowGameAgain();
        var (quest, isReady) = (copyCurrentQuest, isReadyAgain);
        (copyCurrentQuest, isReadyAgain) = (null, false);
        // A player who has died meanwhile wakes up in the hospital. The quest waits for him at its mark.
        if (quest is null || !questReferencesContainer.PlayerManagerInstance.IsAlive()) return;
        if (quest.IsNeedTeleportToStartPoint)
        {
            // Something may have knocked the player down a moment ago.
            TellActorToRestart();
            teleportPoint = quest.GetStartPointTransform();
            if (!TakePlayerThere()) return;
        }
        if (quest == defaultWeaponQuest) questWeaponOfferController.TryToChangeWeaponOffer();
        StartQuest(quest, prepares: !isReady, isAgain: true);
    }

    private void TellActorToRestart() => questReferencesContainer.CurrentActorProcessorInstance.GetCurrentActor()?.OnQuestRestart();

    private void ShowGameAgain()
    {
        questUIController.CompleteQuestRestart();
        if (!defaultView.IsActive()) defaultView.Open();
    }

    private void UpdateHelpers()
    {
        foreach (var helper in helpers) helper.UpdateProcess();
    }

    private void ResetHelpers()
    {
        foreach (var helper in helpers)
        {
            // A helper that fails must not keep the others from giving back what they hold.
            try { helper.ResetHelper(); }
            catch (Exception problem) { World.Report(problem, this); }
        }
    }
}
