namespace Ostrel.Zelkor.Content;

/// <summary>The steps that quests are made of.</summary>
internal static partial class StoryWords
{
    /// <summary>
    /// Metres at the beginning of a race on which the cars line up. There are no marks there, because a car with a mark behind it would turn round.
    /// </summary>
    private const float Grid = 56;

    public const string Money = "Currency/Money", Gems = "Currency/Gems";

    /// <summary>A talk, which the player reads line by line.</summary>
    public static Step Talk(params DialogReplica[] lines) => o =>
        o.Add(new ShowDialogTask { dialog = new() { UseLocalizasion = true, Replics = [.. lines] } });

    /// <summary>A cut scene of several shots. Cues make things appear in it after some seconds.</summary>
    public static Step Show(params Shot[] shots) => Show([], shots);

    public static Step Show((float After, Template Thing, Spot At)[] cues, params Shot[] shots) => Show(null, cues, shots);

    /// <summary>A cut scene after which it is night.</summary>
    public static Step ShowByNight((float After, Template Thing, Spot At)[] cues, params Shot[] shots) => Show(21.5f, cues, shots);

    /// <summary>Shows a vehicle in the air through a telescope, which can turn but not tilt.</summary>
    public static Step ShowHanging(string vehicle, Spot eye, float seconds) => o =>
    {
        Show([], [new(seconds, eye.Place, eye.Place, eye.Moved(30).Place, eye.Moved(30).Place)])(o);
        var scene = o.Find<CutScene>(inactive: true)!;
        scene.view.Object.Add("Eyepiece", static piece => piece.At(0, 0, 1).Scaled(0.55f).Add(new MeshView { Shape = Marks.Eyepiece.Shape }));
        scene.view.FieldOfView = 26;
        scene.subject = () =>
        {
            Vector3? highest = null;
            foreach (var owner in (IVehicleManager[])[SceneContext.Instance.GetBean<ISmartCarManager>(), SceneContext.Instance.GetBean<ITrafficManager>()])
            {
                owner.GetVehiclesPositionByName(Known($"Vehicle/{vehicle}", SelectiveStringTagsContainer.Vehicle), out var places);
                foreach (var place in places)
                    if (Vector3.Distance(place, eye.Place) < 90 && place.Y > (highest?.Y ?? 2)) highest = place;
            }
            return highest;
        };
    };

    private static Step Show(float? hour, (float After, Template Thing, Spot At)[] cues, Shot[] shots) => o =>
    {
        var scene = new CutScene { shots = shots, hour = hour };
        var stage = o.Add("Cut scene", stage =>
        {
            stage.IsActive = false;
            scene.view = stage.Add("Camera").Add(new CameraView { Order = 2, Near = 0.3f, Layers = ~(GameLayers.Map | GameLayers.Preview) });
            stage.Add(scene);
        });
        scene.cues = [.. cues.Select(cue => (cue.After, cue.At.Put(stage.Add(cue.Thing))))];
        o.Add(new TimelineTask { playableDirector = scene, needPause = true });
    };

    /// <summary>Shows what the player has to do, until another step shows something else.</summary>
    public static Step Errand(this Step step, string text) => o =>
    {
        step(o);
        o.Find<AbstractTask>(inactive: true)!.errandKey = text;
    };

    /// <summary>Lines that a speaker says during a step: one for each beaten opponent or collected thing, or from time to time on the way.</summary>
    public static Step Remarks(this Step step, Speaker speaker, params string[] lines) => o =>
    {
        step(o);
        var task = o.Find<AbstractTask>(inactive: true)!;
        (task.speakerKey, task.remarkKeys) = (speaker.Name, lines);
    };

    /// <summary>With true, only players who have used a borrowed parachute hear this talk. With false, only the others do.</summary>
    public static Step ToBorrower(this Step talk, bool isSo) => o =>
    {
        talk(o);
        o.Find<ShowDialogTask>(inactive: true)!.toBorrower = isSo;
    };

    public static Step Wait(float seconds) => o => o.Add(new EmptyWaitTask { waitTime = seconds });

    // ---- ways

    /// <summary>The player has to go to a place.</summary>
    /// <param name="together">If set, the companion has to come, too. A player who comes alone reads this text.</param>
    public static Step GoTo(Spot spot, float radius = 4, bool onFoot = false, string? together = null) => o =>
        spot.Put(o).Add(new MoveToTask { reachPointPrefab = Marks.Goal, radiusPointDetect = radius,
            onlyAsPedestrian = onFoot, icon = Icons.Find("person"), waitForMate = together });

    /// <summary>Moves the player to another place at once.</summary>
    /// <param name="orByHimself">If he cannot be moved there, he has to go there himself.</param>
    public static Step TakeTo(Spot spot, bool orByHimself = false) => o =>
        spot.Put(o).Add(new TeleportPlayerToPositionTask { orByHimself = orByHimself });

    /// <summary>The player falls on a parachute and catches things in the air, until he is lower than the last one.</summary>
    public static Step CatchOnTheWayDown(Template thing, int points, float radius, Spot ground, string then, params Vector3[] places) =>
        o => o.Add(new PickingPointsOnParachute
    {
        landingErrandKey = then,
        pointPrefab = thing, scoreForItem = points, radiusPointDetect = radius, pickingSound = SoundType.PickupQuest,
        itemsPositions = [.. places.Select((place, i) => o.Add($"Thing {i}").At(place).Transform)],
        finishPoint = o.Add("Ground").At(ground.Place + new Vector3(0, 4, 0)).Transform,
    });

    /// <summary>The player flies to a place: a jump pad throws him up, and hoops lead down to the landing. He can also walk.</summary>
    public static Step FlyTo(Spot spot, float radius, Vector3 pad, Vector3 top, Vector3 landing) => o =>
    {
        spot.Put(o).Add(new FlyToTask
        {
            reachPointPrefab = Marks.Goal, radiusPointDetect = radius, hoopPrefab = Marks.Hoop,
            hoopSound = SoundType.PickupQuest, parachute = "Item/Parachute/Controllable",
            pad = Stand("Pad", pad), top = Stand("Top", top), landing = Stand("Landing", landing),
        });

        // These objects are children of the task, so their positions are set in the world's space.
        Transform Stand(string name, Vector3 at)
        {
            var place = o.Add(name).Transform;
            place.Position = at;
            return place;
        }
    };

    // ---- vehicles

    /// <summary>Puts a vehicle into the city. If it is destroyed, the quest fails, unless it may be lost.</summary>
    /// <param name="room">Metres around the vehicle from which others are removed.</param>
    public static Step Bring(string vehicle, Spot spot, bool mayBeLost = false, float room = 3) => o => spot.Put(o).Add(new SpawnQwestCarTask
    {
        vehicleName = Known($"Vehicle/{vehicle}", SelectiveStringTagsContainer.Vehicle), failQuestIfDestroy = !mayBeLost,
        carBehaviourType = CarBehaviourType.None, clearAreaRadius = room,
    });

    /// <param name="isLesson">Whether the lesson about getting in is shown. If the player gets out
    /// again, he returns to this step, so the drive must be the next step.</param>
    public static Step GetIn(bool isLesson = false) => o => o.Add(new GetIntoSpawnedCarTask { isLesson = isLesson });

    /// <summary>
    /// The player has to get into one of these vehicles. Marks show where they are. If he wrecks it or gets out on the way, he returns to this step, so the
    /// drive must be the next step.
    /// </summary>
    /// <param name="vehicles">The models, and what somebody calls them who does not know their names.</param>
    public static Step Find(params (string Name, string Kind)[] vehicles) => o =>
        o.Add(new GetIntoCarTask { targetMarkName = TargetMarkType.Aerostat,
            VehiclesToChoseList = [.. vehicles.Select(static one => Known($"Vehicle/{one.Name}", SelectiveStringTagsContainer.Vehicle))],
            kinds = [.. vehicles.Select(static one => one.Kind)] });

    /// <summary>The player has to drive to a place. The quest fails if the vehicle has less than this percentage of its health left.</summary>
    public static Step DriveTo(Spot spot, float radius = 7, int least = 1, bool stops = false) => o =>
        spot.Put(o).Add(new DriveToPointTask { reachPointPrefab = Marks.Goal, radiusPointDetect = radius,
            percentHPCarFail = least, hardStop = stops });

    /// <summary>The player has to get out of the vehicle. The radius is large, because he may have rolled past the mark by then.</summary>
    public static Step GetOutAt(Spot spot, float radius = 100, int least = 1) => o =>
        spot.Put(o).Add(new GetOutToPointTask { reachPointPrefab = Marks.Goal, radiusPointDetect = radius, percentHPCarFail = least });

    /// <summary>The quest's vehicles stay in the city, and the quest does not fail any more if they are destroyed.</summary>
    public static Step KeepVehicle() => o => o.Add(new ReleaseSpawnedCarTask());

    /// <summary>The player has to escape from a pursuer, until he is this many metres away.</summary>
    public static Step Escape(string vehicle, string driver, Spot spot, float away) => o =>
        Pursue(o, new AvoidingChaseCarTask { avoidDistance = away, minDistance = 15 }, vehicle, driver, spot);

    /// <summary>
    /// The player has to destroy a vehicle before it arrives. Its driver makes two remarks on the way: after two thirds, and near the end.
    /// </summary>
    /// <param name="halfway">The errand after two thirds of the way.</param>
    /// <param name="nearlyThere">The errand near the end.</param>
    /// <param name="late">Shown when the vehicle has arrived.</param>
    public static Step Destroy(string vehicle, string driver, Way way, string halfway, string nearlyThere, string late, float speed = 14) => o =>
        Pursue(o, new DestroyMoveCarTask { reachLastPointDistance = 12, soundness = 0.55f, halfwayErrandKey = halfway,
            lateErrandKey = nearlyThere, arrivedKey = late }, vehicle, driver, way, speed);

    public static Step Follow(string vehicle, string driver, Way way, float near, float far, float speed = 11) => o =>
        Pursue(o, new SpyingCarTask { targetDistance = new(near, far), reachLastPointDistance = 5 }, vehicle, driver, way, speed);

    /// <summary>The player has to win a race. All cars line up at the beginning of the way.</summary>
    public static Step Race(Way way, float reach, params (string Name, string Vehicle, string Driver, float Speed, Spot At)[] rivals) =>
        Race(way, [], reach, rivals);

    /// <summary>A race in which the player takes a way of his own on the water, from buoy to buoy.</summary>
    public static Step Race(Way way, (float X, float Z)[] buoys, float reach,
        params (string Name, string Vehicle, string Driver, float Speed, Spot At)[] rivals) => o => o.Add(new RaceTask
    {
        reachPointPrefab = Marks.Goal, finishPrefab = Marks.FinishLine, reachPointDistance = reach,
        wayPoints = way.After(Grid).Put(o), carBehaviourType = CarBehaviourType.None,
        pointAfterPrefab = buoys.Length > 0 ? Marks.GoalAfter : null, turnPrefab = buoys.Length > 0 ? Marks.Turn : Marks.Corner,
        brakePrefab = buoys.Length > 0 ? null : Marks.CornerTooFast,
        playerWayPoints = [.. buoys.Select((buoy, i) => o.Add($"Buoy {i}").At(buoy.X, TownGrowth.Town.WaterLevel, -buoy.Z).Transform)],
        racers = [.. rivals.Select(rival => rival.At.Put(o.Add(rival.Name)).Add(new Racer
        {
            driverName = rival.Name, vehicleName = Known($"Vehicle/{rival.Vehicle}", SelectiveStringTagsContainer.Vehicle),
            npcNames = [Known(rival.Driver, SelectiveStringTagsContainer.NPC)], speedLimit = rival.Speed,
        }))],
    });

    public static Step LiftIt() => o => o.Add(new WaitAttachAerostatCar());

    /// <summary>The player has to tow a vehicle that hangs on a balloon to a place. There the balloon bursts, if it is not needed any more.</summary>
    /// <param name="isOnTheWay">Whether he tows it farther afterwards.</param>
    public static Step TowTo(Spot spot, float radius = 12, bool bursts = true, bool isOnTheWay = false) => o =>
        spot.Put(o).Add(new BringAerostatCarTo { reachPointPrefab = Marks.Goal, radiusPointDetect = radius,
            isForceBlowAerostatAfterBring = bursts, isOnTheWay = isOnTheWay });

    // ---- people

    /// <summary>Enemies appear. They replace those who appeared before.</summary>
    public static Step Foes(params (string Who, Spot At)[] people) => People(QuestNpcRelation.Enemy, NPCBehaviourType.ChaseAndAttackPlayer, false, people);

    /// <summary>Enemies with guns. At most this many fight at a time.</summary>
    public static Step Gang(int atOnce, params (string Who, Spot At)[] people) => o =>
    {
        Foes(people)(o);
        o.Find<SpawnQuestNPCTask>(inactive: true)!.atOnce = atOnce;
    };

    /// <summary>Enemies who attack the companion as well as the player.</summary>
    public static Step FoesOfBoth(params (string Who, Spot At)[] people) =>
        People(QuestNpcRelation.Enemy, NPCBehaviourType.ChaseAndAttackPlayerAndTeammate, false, people);

    public static Step People(QuestNpcRelation relation, NPCBehaviourType behaviour, bool mustLive, params (string Who, Spot At)[] people) =>
        o => o.Add(new SpawnQuestNPCTask
    {
        spawnNpcsRelation = relation,
        spawnsNPC = [.. people.Select(one => new QwestNPCSpawn
        {
            NPCName = Known(one.Who, SelectiveStringTagsContainer.NPC), SpawnPosition = one.At.Put(o.Add(one.Who)).Transform,
            BehaviourType = behaviour, IsVIP = mustLive,
        })],
    });

    public static Step BeatThem() => o => o.Add(new KillQuestNPCTask());
    public static Step SendAllHome() => o => o.Add(new ReleaseAllSpawnedNPCTask());

    /// <summary>The player has to beat this many people of a faction, anywhere. Those nearby are marked.</summary>
    public static Step BeatAny(FractionType faction, int count) => o =>
        o.Add(new KillNPCFactionTask { npcFraction = faction, targetKillCount = count, showTargets = true, showRadius = 60 });

    /// <summary>
    /// The player has to take things from the quest's people. They drop them when they die, or when only this percentage of their health is left.
    /// </summary>
    public static Step TakeFromThem(string thing, int count, int? at = null) => o => o.Add(new CollectItemFromCustomNPCTask
    {
        pickupName = Known(thing, SelectiveStringTagsContainer.PickupName), targetPickupCount = count, dropItemIfDie = at is null, percentHPDrop = at ?? 1,
    });

    public static Step TakeFromAny(FractionType faction, string thing, int count) => o =>
        o.Add(new CollectItemFromNPCFactionTask { npcFraction = faction, pickupName = Known(thing, SelectiveStringTagsContainer.PickupName),
            targetPickupCount = count });

    public static Step Robots(params (string Who, Spot At)[] robots) => o => o.Add(new SpawnQuestTransformerTask
    {
        spawnsTransformers = [.. robots.Select(one => new SpawnQuestTransformerTask.QuestTransformerSpawn
        {
            TransformerName = Known(one.Who, SelectiveStringTagsContainer.Transformer),
            SpawnPosition = one.At.Put(o.Add(one.Who)).Transform,
        })],
    });

    public static Step Boss(string boss, Spot spot) => o => o.Add(new SpawnBossTask { spawnBosses = [
        new() { BossName = Known(boss, SelectiveStringTagsContainer.Boss), SpawnPosition = spot.Put(o.Add(boss)).Transform }] });
    public static Step BeatBoss() => o => o.Add(new KillBossTask());

    /// <summary>Waves of enemies come from these places, until the player is beaten.</summary>
    public static Step ServeNumbers(Spot[] sides, params SpawnData[] waves) => o => o.Add(new NpcWaveGeneratorTask
    {
        waves = waves, maxNpcCount = 14, spawnPoints = [.. sides.Select((side, i) => side.Put(o.Add($"Side {i}")).Transform)],
    });

    /// <summary>A wave of several kinds of zombies. They are stronger in later waves.</summary>
    public static SpawnData Late(params (string Who, int Count)[] people) => new()
    {
        blocks = [new(true, [.. people.Select(static one => new SimpleBlock(Known(one.Who, SelectiveStringTagsContainer.NPC),
            one.Count, Hunting(NpcRecords.BehaviourOf(one.Who)),
            new WaveNpcModifier { defaultHp = 60, multiplierByWave = Curve.Linear((0, 1), (10, 2.5f)) }))])],
    };

    /// <summary>The behaviour of people who attack the player without being provoked.</summary>
    private static NPCBehaviourType Hunting(NPCBehaviourType own) => own switch
    {
        NPCBehaviourType.ChaseAndAttackClosestEnemy or NPCBehaviourType.ChaseAndAttackWithoutRunaway => NPCBehaviourType.ChaseAndAttackPlayerAndTeammate,
        NPCBehaviourType.ChaseAndDistanceAttack => NPCBehaviourType.ChaseAndDistanceAttackPlayerAndTeammate,
        _ => own,
    };

    public static Step Gamble(GambleType game) => o => o.Add(new RunMiniGameTask { gameType = game });

    /// <summary>The player has to hack a cash machine. <see cref="CashMachines.Near"/> finds its place.</summary>
    public static Step Hack(Spot machine) => o => machine.Put(o).Add(new ATMHackingTask { reachPointPrefab = Marks.Goal, radiusPointDetect = 1.5f });

    /// <summary>The player has to finish a run on a treadmill. <see cref="Treadmills.Near"/> finds its place.</summary>
    public static Step RunOn(Spot treadmill) => o => treadmill.Put(o).Add(new TrainerTreadmillTask { reachPointPrefab = Marks.Goal, radiusPointDetect = 2 });

    // ---- rules

    public static Step Lend(string weapon) => o => o.Add(new AddQuestWeaponTask { questWeaponName = Known(weapon, SelectiveStringTagsContainer.Weapon) });
    public static Step LendOffered() => o => o.Add(new GetQuestWeaponTask());
    public static Step TakeWeaponBack() => o => o.Add(new RemoveQuestWeaponTask());
    public static Step Pack(string parachute, string unfit) => o => o.Add(new PackParachuteTask { parachute = parachute, unfit = unfit });
    public static Step Reload() => o => o.Add(new ReloadTask());
    public static Step NothingIsACrime(bool isSo) => o => o.Add(new ChangeFreezeCriminalPoints { isFreeze = isSo });

    /// <summary>Keeps all cars off the streets but those of the quest, until it opens the streets again or ends.</summary>
    public static Step CloseStreets() => o => o.Add(new CloseStreetsTask());
    public static Step OpenStreets() => o => o.Add(new CloseStreetsTask { isClosed = false });
    public static Step ClearArea(Spot spot, float radius) => o => spot.Put(o).Add(new ClearAreaTask { radius = radius });

    /// <summary>The police hear of a crime, and the player has to escape. A vehicle that helps him stands at the marked place.</summary>
    public static Step ShakeOffPolice(Criminal crime, int stars, Spot getaway) => o =>
        getaway.Put(o).Add(new ShakeOffPoliceTask { crime = crime, stars = stars });

    public static Step PoliceForget() => o => o.Add(new ClearCriminalTask());
    public static Step JumpPads(bool areOn) => o => o.Add(new EnableAllJumpersTask { status = areOn });
    public static Step StayNear(Spot spot, float radius) => o => spot.Put(o).Add(new SetQuestZoneTask { zoneRadius = radius });
    public static Step GoWhereYouLike() => o => o.Add(new RemoveQuestZoneTask());
    /// <param name="late">Shown when the time is over.</param>
    /// <param name="isLost">Whether the quest fails then.</param>
    /// <param name="wakesPolice">Whether crimes count again when the time is over.</param>
    public static Step Clock(float seconds, string late, bool isLost = true, bool wakesPolice = false) => o =>
        o.Add(new StartQuestTimerTask { questTimeLimit = seconds, failQuestIfTimeOver = isLost, lateKey = late, wakesPolice = wakesPolice });
    public static Step StopClock() => o => o.Add(new StopQuestTimerTask());
    public static Step Put(Template thing, Spot spot) => o => spot.Put(o).Add(new SpawnCustomPrefabTask { spawnedPrefab = thing });
    public static Step ClearAway() => o => o.Add(new RemoveCustomPrefabTask());
    public static Step Hide(params int[] things) => o =>
        o.Add(new HideGameObjectTask { spatialObjects = [.. things.Select(static id => new SpatialObjectData { SpatialObjectId = id })] });

    /// <summary>Takes the player to another mode of the game and ends the quest.</summary>
    public static Step Enter(string mode) => o => o.Add(new RunGameModeTask { modeType = Known(mode, SelectiveStringTagsContainer.GameModeName) });

    // ---- lessons

    /// <summary>Fails the quest if the player does not have an ability, and tells him why.</summary>
    public static Step OnlyWith(string ability, string orElse) => o => o.Add(new CustomScenarioCheckAbilityTask { AbilityName = ability, missingKey = orElse });

    /// <summary>The player gets a thing in the shop for free. One lesson shows him how to buy it, the other how to put it on.</summary>
    public static Step LearnInShop(string thing, string buying, string puttingOn) => o =>
        o.Add(new GuidedShopTask { itemName = thing, buyCustomScenarioType = buying, equipCustomScenarioType = puttingOn });

    /// <summary>The player has to kick something down, as the lesson shows.</summary>
    public static Step KickDown(Spot spot, string lesson) => o =>
        spot.Put(o).Add(new KickDownTask { reachPointPrefab = Marks.Goal, radiusPointDetect = 3, lesson = lesson });

    /// <summary>Starts a lesson. If there are people of the quest, the player has to kick all of them.</summary>
    public static Step Lesson(string name) => o => o.Add(new CustomScenarioTask { CustomScenarioType = name });

    public static Step LessonGoesOn() => o => o.Add(new TutorialManagerReleaseTask());

    /// <summary>A reward: money, experience and things. An id that is repeated counts several times.</summary>
    public static RewardContainer Pay(int money, int exp, params string[] things) => new()
    {
        RewardExp = exp,
        Rewards =
        [
            .. money > 0 ? [new QuestReward { RewardName = Money, Count = money }] : Array.Empty<QuestReward>(),
            .. things.GroupBy(static thing => thing).Select(static same => new QuestReward { RewardName = same.Key, Count = same.Count() }),
        ],
    };

    /// <summary>Checks an id while the game loads, so that a typing mistake is not only found when somebody plays the quest.</summary>
    public static string Known(string id, IReadOnlyList<string> ids) => ids.Contains(id) ? id : throw new AuthoringException($"nothing is called \"{id}\"");

    private static void Pursue(SceneObject o, PursuitTask task, string vehicle, string driver, Spot spot)
    {
        (task.vehicleName, task.npcNames) = (Known($"Vehicle/{vehicle}", SelectiveStringTagsContainer.Vehicle),
            [Known(driver, SelectiveStringTagsContainer.NPC)]);
        // The points of the way are children of the task, so the task itself must not be moved.
        task.spawnPosition = spot.Put(o.Add("Car")).Transform;
        o.Add(task);
    }

    private static void Pursue(SceneObject o, PursuitTask task, string vehicle, string driver, Way way, float speed)
    {
        (task.wayPoints, task.speedLimit) = (way.Put(o), speed);
        Pursue(o, task, vehicle, driver, way.Start);
    }
}
