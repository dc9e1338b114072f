/*
 * Plays the cash machine and the treadmill from the first key to the result, with simulated mouse
 * and keys. Build puts together the scene, and the constructor then listens for finished
 * activities and offers both places to the processors. Begin starts a game at a place, Note puts
 * its outcome into `results`, and Hack and RunAt play until something is there. The tests compare
 * scores of different skill, or break games off and check that player, camera and screens are as
 * before.
 */
using Ostrel.Zelkor.Tests;
using TaskStatus = Ostrel.Zelkor.Mission.TaskStatus;

namespace Ostrel.Zelkor.Yards;

/// <summary>A cash machine on the left and a treadmill on the right, to be begun with E.</summary>
[Yard("Activities")]
public sealed class ActivitiesYard : Yard
{
    /// <summary>
    /// Begin empties it and Note fills it, so its first entry is the outcome of the game begun
    /// last.
    /// </summary>
    private readonly List<(bool Success, int Score)> results = [];
    private readonly List<Criminal> crimes = [];
    /// <summary>
    /// Build sets these fields while the base constructor runs. Field initialisers come before
    /// that, so they do not wipe out what it has set.
    /// </summary>
    private PlayerManager player = null!;
    private ICurrentActorProcessor processor = null!;
    private ICameraManager camera = null!;
    private AtmObject machine = null!;
    private TreadmillObject treadmill = null!;
    private Canvas canvas = null!;

    protected override CollisionRules Rules => GameLayers.Rules;

    protected override void Build(Scene scene)
    {
        AddFloor(scene);
        scene.Add("Ground to walk on", o => o.Add(new WalkArea { Size = new(60, 60) }));
        scene.Add("Machine", o =>
        {
            o.At(-4, 0, 6).Turned(0, 180, 0).Draw(Props.Atm);
            o.Add(new PDOSource());
            o.Add(new PseudoDynamicObject());
            CashMachines.PutBefore(o);
            machine = o.Find<AtmObject>(inactive: true)!;
        });
        scene.Add("Treadmill", o => Treadmills.Put(o.At(4, 0, 4), out treadmill));
        StandIn.Of<IPoliceManager>(("PlayerCreateCriminal", call => { crimes.Add((Criminal)call[0]!); return null; }));
        scene.AddBeans("World", new PoolManager(), new RuntimeGeneratorID { Id = 1000 }, new UniversalDialer(), new SkinnedMeshCombiner(), new ShortMemory(), new TimeScaleManager());
        scene.AddBeans("Belongings", Databases.Filled, new SlotsManager(), new StorageManager(), new StatsManager(), new InventoryManager
        {
            defaultWeapons = ["Weapon/Melee/Fist"], usableMedKit = new(), usableArmor = new(), usableRepairKit = new(), usableStaminaKit = new(),
            usableInfantryParachute = new(), usableControllableParachute = new() { itemType = "Item/Parachute/Controllable" }, usableGlider = new(),
        });
        scene.AddBeans("Input", new InputManager(), Controls.Hands, new BackButtonManager(), new LocalizationManager { files = GameTexts.Find, standardFont = Letters.Plain.Font });
        camera = scene.AddBeans("Camera", CameraRig.Build).Need<CameraManager>();
        player = scene.AddBeans("Player", PlayerRig.Add).Need<PlayerManager>();
        processor = scene.AddBeans("Actors", ActorRig.Add).Need<CurrentActorProcessor>();
        scene.AddBeans("Weapons", GunRig.Make());
        scene.AddBeans("Screen", o =>
        {
            canvas = o.Add(new Canvas());
            o.Add(new PanelManager());
            // FootPanel has to be made first, because the HUD takes its reload element.
            foreach (var screen in (Element[])[FootPanel.Make(out var onFoot), HudScreen.Make(onFoot.Reload), OfferScreen.Make(), CashMachineScreen.Make(), TreadmillScreen.Make()]) canvas.Add(screen);
            // All screens begin closed. A search without `inactive: true` therefore finds a view
            // just when it is open, which the tests use as a check.
            foreach (var view in o.FindAll<BaseView>(inactive: true)) view.Object.IsActive = false;
        });
        scene.AddBeans("Screen controllers", new CommonGameUIController { type = "Currency/Money" }, new DefaultUIController { interactButtonSprites = VehiclePanels.InteractSigns });
        scene.AddBeans("Activities", ActivityRig.Add);
    }

    /// <summary>
    /// Runs after Build, as it needs the beans and both places.
    /// </summary>
    public ActivitiesYard()
    {
        var context = SceneContext.Instance;
        context.GetBean<IAtmHackingActor>().AddListener<ActivityActorFinishEvent>(Note, EventContextType.Scene);
        context.GetBean<ITreadmillActor>().AddListener<ActivityActorFinishEvent>(Note, EventContextType.Scene);
        context.GetBean<ICommonGameView>().Open();
        context.GetBean<ITimeScaleManager>().Resume(player); // he has been placed
        foreach (var kind in context.GetBeans<IActivityProcessor>())
        {
            kind.Offer(machine);
            kind.Offer(treadmill);
        }
    }

    private Input Devices => World.Part<Input>();
    /// <summary>
    /// Found even while closed, so that it can be asked whether it is open.
    /// </summary>
    private ATMHackingView Panel => canvas.Object.Find<ATMHackingView>(inactive: true)!;

    [Fact]
    public void The_steadier_and_quicker_the_hand_the_more_the_machine_pays()
    {
        var (clumsy, fair, skilled) = (Hack(330, 9), Hack(550, 4), Hack(900, 3));
        // The gaps must be clear ones: if the fair hand earns 100, the clumsy one has to stay
        // below 70 and the skilled one above 125.
        Assert.True(clumsy < fair * 0.7f && fair < skilled * 0.8f, $"{clumsy} {fair} {skilled}");
    }

    [Fact]
    public void The_quicker_the_legs_the_better_the_run_and_whoever_stands_falls()
    {
        var (clumsy, fair, skilled) = (RunAt(2.4f), RunAt(4), RunAt(6.6f));
        Assert.True(clumsy > 0 && clumsy < fair * 0.6f && fair < skilled * 0.6f, $"{clumsy} {fair} {skilled}");
        var health = player.GetPlayerHP();
        // He never taps here, so the game has to end by itself, and a failure returns 0.
        Assert.Equal(0, RunAt(0));
        Assert.IsType<RagdollPlayerActor>(processor.GetCurrentActor());
        // Rearranged, this says that the fall costs a third of his full health: with 100 at most,
        // HP + 100 - health = 67 means a loss of 33, give or take 1.
        Assert.Equal(player.GetPlayerMaxHP() * 0.67f, player.GetPlayerHP() + player.GetPlayerMaxHP() - health, 1f);
    }

    [Theory]
    [InlineData(true, "won")]
    [InlineData(false, "failed")]
    public void A_quest_waits_for_the_game_at_its_place_and_for_the_player_to_come_back(bool runs, string expected)
    {
        var news = "";
        var task = Scene.Add("Task", o => o.At(treadmill.Transform.Position).Add(new TrainerTreadmillTask { reachPointPrefab = Marks.Goal, radiusPointDetect = 2 })).Need<TrainerTreadmillTask>();
        // Passes the end of the game on to the task, as the quest's receiver; without it the task
        // would not hear of it.
        var receiver = StandIn.Of<IQuestAction>(("FinishMiniGame", call => { task.FinishMiniGame((bool)call[0]!, (int)call[1]!); return null; }));
        var quests = StandIn.Of<IQuestManager>(("GetActionReceiver", _ => receiver), ("FailCurrentQuest", _ => { news = "failed"; return null; }));
        var references = SceneContext.Instance.InjectDependenciesTo<QuestReferencesContainer>();
        (references.QuestManagerInstance, references.SpawnCleaner) = (quests, new QuestAreaCleaner());
        task.MakeGlobalReference(references);
        // "lost" is expected by neither case, so a task that ends unfinished fails the test.
        task.StartTask(end => news = end == TaskStatus.Finished ? "won" : "lost");
        Begin(treadmill);
        task.UpdateProcess();
        // The game is already running; beginning again would send him away and clear the results.
        if (runs) RunAt(4, hasBegun: true);
        else
        {
            Run(1.5f); // until he has stepped on
            Tap(Keys.Escape);
        }
        // The task is driven by hand, in turn with the frames, and gets five rounds to notice the
        // end and the player's return.
        for (var i = 0; i < 5; i++) { task.UpdateProcess(); World.Frame(); }
        Assert.Equal(expected, news);
    }

    [Fact]
    public void A_machine_that_a_quest_waits_for_can_be_tried_again_at_once()
    {
        Begin(machine);
        Run(2);
        Tap(Keys.Escape);
        RunUntil(() => processor.GetCurrentActor() is DefaultPlayerActor, within: 12);
        // The order matters: the refused attempt comes first, since the second one starts the
        // game. Both fall into the time in which the machine is out of order after the first game.
        foreach (var isAwaited in (bool[])[false, true])
        {
            machine.IsAwaited = isAwaited;
            Run(1);
            Tap(Keys.E);
            Assert.Equal(isAwaited, processor.GetCurrentActor() is IAdditionalActivityActor);
        }
    }

    [Fact]
    public void No_hand_is_quick_enough_to_jump_across_a_bend()
    {
        var judge = SceneContext.Instance.GetBean<IATMHackingUIController>();
        judge.SetCriticalDistance(20);
        judge.SetScheme([new(100, 100), new(600, 100), new(600, 400), new(100, 400)]);
        // The line runs right, up and back left, and 20 is the greatest distance allowed. (300,
        // 119) is 19 off and passes. (300, 390) is just 10 from the last stretch, but the hand has
        // skipped the bend to get there. (100, 85) is 15 from the start and passes again.
        Assert.Equal("on on off on", string.Join(' ', Move(119, 100), Move(300, 119), Move(300, 390), Move(100, 85)));
        Assert.False(judge.CheckDestination());
        // Now it goes round by the corners, and stops 20.5 short of the end, which is not enough.
        Assert.Equal("on on on", string.Join(' ', Move(600, 100), Move(600, 400), Move(120.5f, 400)));
        Assert.False(judge.CheckDestination());
        // 19 from the end is near enough.
        Move(119, 400);
        Assert.True(judge.CheckDestination());
        // A movement past the end counts as reaching it.
        Assert.Equal("on", Move(85, 400));
        Assert.True(judge.CheckDestination());

        string Move(float x, float y)
        {
            Panel.movableHandle.AnchoredPosition = new(x, y);
            return judge.CheckDistance() ? "on" : "off";
        }
    }

    [Fact]
    public void Where_two_areas_overlap_the_older_is_left_before_the_other_is_entered()
    {
        var (tracker, news) = (SceneContext.Instance.GetBean<IPlayerInAreaTracker>(), "");
        var names = new Dictionary<int, string>();
        tracker.AddListener<PlayerEnterInArea>(data => news += $"into {names[data.AreaId]}, ", EventContextType.Scene);
        tracker.AddListener<PlayerExitOutArea>(data => news += $"out of {names[data.AreaId]}, ", EventContextType.Scene);
        // The listeners look names up by the id that is returned here, so the player has to stand
        // outside while the areas are added.
        names[tracker.AddInteraction(new Sphere(new(20, 0, 0), 3))] = "the first";
        names[tracker.AddInteraction(new Sphere(new(24, 0, 0), 3))] = "the second";
        // The areas reach from 17 to 23 and from 21 to 27, so at 22 he is in both.
        foreach (var x in (float[])[10, 17, 22, 26, 40])
        {
            player.TeleportPlayer(new(x, 0, 0), Quaternion.Identity, true);
            Run(0.2f);
        }
        Assert.Equal("into the first, out of the first, into the second, out of the second, ", news);
    }

    [Theory]
    [InlineData("Escape")]
    [InlineData("a journey")]
    [InlineData("a quest")]
    [InlineData("a blow")]
    [InlineData("an explosion")]
    [InlineData("death")]
    public void Whatever_breaks_it_off_the_city_is_as_before(string reason)
    {
        foreach (var place in (ActivityObject[])[machine, treadmill])
            foreach (var moment in (float[])[0, 0.02f, 0.4f, 1.5f, 4])
            {
                Begin(place);
                Run(moment);
                Break(reason);
                if (!player.IsAlive()) player.Resurrect();
                RunUntil(() => processor.GetCurrentActor() is DefaultPlayerActor, within: 12);
                Run(0.1f);
                var body = player.GetPlayerTransform();
                Assert.Equal(1, Time.Scale);
                Assert.Equal((body, true), (camera.GetFollowTarget(), ((CameraManager)camera).GameCamera.Object.IsActive));
                Assert.Equal(CameraBehaviourNames.ThirdPersonCameraName, camera.GetCurrentMode().GetName());
                Assert.True(canvas.Object.Find<CommonGameView>() is not null && canvas.Object.Find<DefaultView>() is not null);
                Assert.False(player.GetCurrentPlayerPresenter().GetRigidbody()!.IsKinematic || Panel.IsActive() || canvas.Object.Find<TreadmillView>() is not null);
                // Death reports no result, a quest's restart may report one, and all other reasons
                // must report exactly one failure.
                Assert.True(reason switch { "death" => results.Count == 0, "a quest" => results.Count <= 1, _ => results is [{ Success: false }] }, $"{reason} after {moment}: {string.Join(" ", results)}");
                // Ten games are played in a row, and without this the harm from blows and
                // explosions would add up.
                player.HealPlayer(1000);
            }
    }

    private void Break(string reason)
    {
        switch (reason)
        {
            case "Escape": Tap(Keys.Escape); break;
            case "a journey": player.TeleportPlayer(new(0, 0, -5), Quaternion.Identity, true); break;
            case "a quest": processor.GetCurrentActor()!.OnQuestRestart(); break;
            case "a blow": processor.PlayerHit(5, DamageType.Blunt, default, Vector3.UnitX); break;
            case "an explosion": processor.PlayerExplode(Vector3.UnitY, DamageType.Simple, 300, ForceMode.Impulse); break;
            case "death": player.CallDie(); break;
        }
    }

    /// <summary>
    /// Returns the average score of eight games, rounded down, because luck moves the hand. Failed
    /// games count with the score they report.
    /// </summary>
    private int Hack(float speed, float tremor)
    {
        const int Attempts = 8;
        var sum = 0;
        for (var i = 0; i < Attempts; i++)
        {
            Begin(machine);
            var hand = new Hand(Panel, Devices, World.Random, speed, tremor);
            // The hand moves before the frame, so that the frame already sees the new mouse
            // position.
            while (results.Count == 0) { hand.Draw(); World.Frame(); }
            sum += results[0].Score;
        }
        return sum / Attempts;
    }

    /// <summary>
    /// Taps W at the given rate until the game is over, and returns the score, or 0 for a failure.
    /// </summary>
    private int RunAt(float taps, bool hasBegun = false)
    {
        if (!hasBegun) Begin(treadmill);
        // Parts of a tap are saved up. At 4 taps and a step of 0.02 s, `due` grows by 0.08 a
        // round, passes 1 after thirteen rounds and keeps 0.04 for the next tap. A round with a
        // tap takes two frames, but adds one step.
        for (var due = 0f; results.Count == 0; due += taps * Clock.Step)
        {
            if (due >= 1)
            {
                due--;
                Devices.Press(Keys.W);
                World.Frame();
                Devices.Release(Keys.W);
            }
            World.Frame();
        }
        return results[0].Success ? results[0].Score : 0;
    }

    private void Begin(ActivityObject place)
    {
        player.TeleportPlayer(new(0, 0, -5), Quaternion.Identity, true);
        Run(16); // it is out of order for so long
        // Cleared after the wait, so that a late result of the game before does not count for this
        // one.
        results.Clear();
        player.TeleportPlayer(place.Transform.Position, place.Transform.Rotation, true);
        Run(0.3f);
        Tap(Keys.E);
        // Hack and RunAt wait for a result without a limit, so a game that has not started must be
        // noticed here.
        Assert.IsType<IAdditionalActivityActor>(processor.GetCurrentActor(), exactMatch: false);
    }

    private void Note(ActivityActorFinishData data) => results.Add((data.Success, data.Score));

    /// <summary>Follows the line, and begins again where it must.</summary>
    private sealed class Hand(ATMHackingView view, Input mouse, RandomSource random, float speed, float tremor)
    {
        private float way;
        /// <summary>
        /// Whether the last try to take hold left the mouse button down.
        /// </summary>
        private bool holds;
        private Vector2 shake;

        public void Draw()
        {
            if (view.IsDrag)
            {
                way += speed * Clock.Step;
                // Nine tenths of the old shake stay, so the hand drifts instead of jumping, and
                // the sum stays below ten times the largest single push.
                shake = shake * 0.9f + random.InCircle() * tremor;
                mouse.MoveMouse(ToPixel(Along(way) + shake));
                return;
            }
            // Without a drag, the button goes down in one frame and up in the next, until the
            // handle is caught. If a drag was cut short, the button is still down and has to be
            // let go first.
            if (holds) mouse.Release(Keys.MouseLeft);
            else mouse.Press(Keys.MouseLeft);
            mouse.MoveMouse(ToPixel(view.Track[0]));
            (way, shake, holds) = (0, default, !holds);
        }

        /// <summary>
        /// The parameter hides the field, so the subtraction leaves the hand's own progress alone.
        /// On stretches of 500 and 300, 620 is 120 / 300 = 0.4 along the second; past the end it is
        /// the last point.
        /// </summary>
        private Vector2 Along(float way)
        {
            var track = view.Track;
            for (var i = 0; i + 1 < track.Length; i++)
            {
                var length = Vector2.Distance(track[i], track[i + 1]);
                if (way < length) return Vector2.Lerp(track[i], track[i + 1], way / length);
                way -= length;
            }
            return track[^1];
        }

        /// <summary>
        /// Turns the height round: a point at 100 in a view 400 high becomes 300.
        /// </summary>
        private Vector2 ToPixel(Vector2 point) => view.schemeContainer.ToPixel(new(point.X, view.Height - point.Y));
    }
}
