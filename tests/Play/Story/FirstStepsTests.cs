/*
 * Plays the tutorial quest from a first start into the open city, obediently and in the ways in
 * which people stray: dying, quitting, giving up, driving into the sea. Begin waits for the quest,
 * PlayOn hands the current task to Do until the quest is over or a condition holds, and Arrive
 * checks that the city is open. Along the way Listen puts each new lesson text into hints, so the
 * length of that list tells how far the teaching has come. Tests that quit dispose the game and
 * start another on the same data folder, which carries over what was saved.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>From the very first start into the open city.</summary>
public sealed class FirstStepsTests : IDisposable
{
    private readonly string data = Directory.CreateTempSubdirectory("zelkor").FullName;
    /// <summary>
    /// The lesson texts in the order in which they were shown, each once. A test that wants to know
    /// whether something is taught again has to clear it first.
    /// </summary>
    private readonly List<string> hints = [];
    /// <summary>
    /// Not readonly, because tests that quit put a second game in its place.
    /// </summary>
    private Game game;

    public FirstStepsTests() => game = new(data, isFirstStart: true);

    /// <summary>
    /// Asked for anew at each use, so that it does not go on pointing into a game that has been
    /// closed.
    /// </summary>
    private static IGameModeManager Modes => GlobalContext.Instance.GetBean<IGameModeManager>();
    private static ITutorialManager Lessons => GlobalContext.Instance.GetBean<ITutorialManager>();
    private QuestManager Quests => (QuestManager)game.Ask<IQuestManager>();

    /// <summary>
    /// The game is closed before its folder is deleted.
    /// </summary>
    public void Dispose()
    {
        game.Dispose();
        Directory.Delete(data, recursive: true);
    }

    [Fact]
    public void Who_does_what_he_is_asked_learns_it_all_and_is_free_afterwards()
    {
        Begin();
        PlayOn(() => false);
        // The whole quest teaches seven lessons, which is also why the tests that quit go up to 7.
        Assert.Equal(7, hints.Count);
        Arrive();
        Assert.True(Quests.IsQuestFinished("Tutorial/TutorialQuest"));
    }

    /// <summary>Before each task the player does everything else that he can do.</summary>
    [Fact, Trait("Length", "Long")]
    public void Who_does_everything_else_first_gets_through_as_well()
    {
        Begin();
        var seen = new HashSet<IQuestTask>();
        PlayOn(() =>
        {
            // PlayOn asks this condition before it does the task, and that is how the diversion
            // comes first. The set lets each task through once, and its size picks the diversion:
            // 1 for the first task, 2 for the second. The answer is always false, so the quest is
            // played to its end.
            if (Time.Scale > 0 && Quests.CurrentQuest?.CurrentTask is { } task && seen.Add(task)) DoSomethingElse(seen.Count);
            return false;
        });
        Arrive();
        Assert.True(Quests.IsQuestFinished("Tutorial/TutorialQuest"));
    }

    [Fact]
    public void Who_quits_with_a_gun_on_loan_comes_back_to_an_open_city_and_can_end_what_he_began() => QuitAt(lesson: 4);

    /// <summary>
    /// Lesson 4 is missing here because it has its own test above, which does not bear the trait.
    /// </summary>
    [Theory, Trait("Length", "Long")]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(5)]
    [InlineData(6)]
    [InlineData(7)]
    public void So_does_who_quits_during_any_other_lesson(int lesson) => QuitAt(lesson);

    [Fact]
    public void Who_dies_while_he_learns_is_asked_to_try_again_and_taught_it_all_again()
    {
        Begin();
        // Stops with the fourth lesson learnt and three still to come.
        PlayOn(() => hints.Count == 4);
        var player = game.Ask<IPlayerManager>();
        player.CallDie();
        game.Until(() => !Quests.HasQuest() && player.IsAlive() && Time.Scale > 0, 30, "On his feet");
        game.Run(5);
        game.Show("asked to try again");
        Assert.Equal(GameModeType.Tutorial, Modes.CurrentGameMode());
        Assert.False(Lessons.IsTutorialShowing());
        // Without this the first four texts would stay in the list, and seven would come out even
        // if they were not taught again.
        hints.Clear();
        game.Tap(Keys.E);
        game.Until(Quests.HasQuest, 10, "The quest");
        PlayOn(() => false);
        Assert.Equal(7, hints.Count);
        Arrive();
    }

    /// <summary>The parachute is only lent, and he would come to the open city without it.</summary>
    [Fact]
    public void Who_gives_up_in_the_air_comes_down_first()
    {
        Begin();
        PlayOn(() => Quests.CurrentQuest?.CurrentTask is FlyToTask);
        var (player, actors) = (game.Ask<IPlayerManager>(), game.Ask<ICurrentActorProcessor>());
        player.TeleportPlayer(player.GetPlayerPosition() + new Vector3(0, 90, 0), Quaternion.Identity, isForceTeleport: true);
        game.Until(() =>
        {
            // Space is pressed at each poll, as he may not be falling yet when the first press
            // comes.
            game.Tap(Keys.Space);
            return actors.GetCurrentActor() is IParachutePlayerActor;
        }, 10, "The parachute");
        Quests.AbortCurrentQuest(needRestart: false);
        game.Run(2);
        // Two seconds after giving up he must still hang on the parachute. Only after the landing
        // may the city open, so the mode is checked once more on the ground.
        Assert.IsAssignableFrom<IParachutePlayerActor>(actors.GetCurrentActor());
        game.Until(() => actors.GetCurrentActor()!.IsOnGround(), 60, "The way down");
        Assert.Equal(GameModeType.Tutorial, Modes.CurrentGameMode());
        Arrive();
    }

    /// <summary>The motor never starts again there. Off the second of these shores nobody parks, and it stands in a lane.</summary>
    [Theory]
    [InlineData(-1080, 318)]
    [InlineData(-1060, -780)]
    public void Who_drives_his_car_into_the_sea_finds_it_ashore(float x, float z)
    {
        Begin();
        PlayOn(() => Quests.CurrentQuest?.CurrentTask is DriveToPointTask);
        var (player, water) = (game.Ask<IPlayerManager>(), game.Ask<IWaterManager>());
        player.TeleportPlayer(new(x, 0, z), Quaternion.Identity, isForceTeleport: true);
        game.Run(3);
        game.Show("in the sea");
        // Looks one metre above his position, so that wet feet alone do not count.
        Assert.True(water.IsInWater(player.GetPlayerPosition() + Vector3.UnitY), $"{player.GetPlayerPosition()} is dry.");
        game.Tap(Keys.F);
        // Getting out of the drowned car must send the quest back to the task of finding it.
        game.Until(() => Quests.CurrentQuest?.CurrentTask is GetIntoSpawnedCarTask, 10, "Looking for the car");
        game.Run(2);
        Assert.False(water.IsInWater(FindCar(player)!.Value));
        // He is set down a little way off and not at the door; PlayOn then finds the car and gets
        // in as on the first time.
        player.TeleportPlayer(FindCar(player)!.Value + new Vector3(-5, 0, -3), Quaternion.Identity, isForceTeleport: true);
        game.Run(1);
        game.Show("ashore");
        PlayOn(() => false);
        Assert.True(Quests.IsQuestFinished("Tutorial/TutorialQuest"));
    }

    [Fact]
    public void Whoever_drives_to_the_ferry_is_not_offered_to_skip_the_quest()
    {
        Begin();
        PlayOn(() => Quests.CurrentQuest?.CurrentTask is DriveToPointTask);
        Use(Keys.W, 1.5f);
        // As long as the idle player in the next test waits before he leaves the quest, but this
        // one has set off first, and so the button must stay hidden.
        game.Run(16);
        game.Show("on his way");
        Assert.False(game.World.Scenes.Find<TutorialView>()!.gameTutorialSkipButton.Element.Object.IsActiveInHierarchy);
    }

    [Fact]
    public void Who_knows_it_all_leaves_and_who_quits_is_not_taught_again()
    {
        Begin();
        game.Until(() =>
        {
            if (Time.Scale == 0) game.Tap(Keys.Enter);
            return Lessons.IsTutorialShowing();
        }, 10, "The first lesson");
        game.Run(16);
        game.Show("idle");
        game.Hold(Keys.Enter);
        game.Run(1.5f);
        game.LetGo(Keys.Enter);
        // Enter was held just as long as J is held next, so the difference lies in the key alone.
        Assert.True(Lessons.IsTutorialActive(), "The key that goes on in talks has thrown the quest away.");
        game.Hold(Keys.J);
        game.Run(1.5f);
        game.LetGo(Keys.J);
        Arrive();
        Assert.True(Quests.IsQuestFinished("Tutorial/TutorialQuest"), "It has to be played after all.");

        game.Dispose();
        // The new game is again told that it is a first start, so only what the folder holds can
        // keep the teaching away.
        game = new(data, isFirstStart: true);
        game.Until(() => game.World.Scenes.Find<IMainUIView>()?.IsActive() == true, 10, "The menu");
        Assert.False(Lessons.IsTutorialActive());
    }

    /// <summary>
    /// Plays up to the given lesson, closes the game and comes back with the same folder. The open
    /// city must be there at once, and the quest can still be played to its end from there.
    /// </summary>
    private void QuitAt(int lesson)
    {
        Begin();
        PlayOn(() => hints.Count == lesson);
        Assert.Equal(lesson, hints.Count);
        // Cleared so that the last check can show that the second time through no lesson came up.
        hints.Clear();
        game.Dispose();

        game = new(data, isFirstStart: true);
        game.Until(() => game.World.Scenes.Find<IMainUIView>()?.IsActive() == true, 10, "The menu");
        game.Run(0.5f);
        // A present for coming back may lie before the menu.
        for (var presses = 0; presses < 5 && Modes.CurrentGameMode() == GameModeType.None; presses++) game.Tap(Keys.Enter, 1);
        Arrive();
        // The pistol was only lent and must not be in his hand. With no weapon at all the name is
        // null, which passes too.
        Assert.NotEqual("Weapon/Pistol/P20", game.Ask<IInventoryManager>().GetCurrentWeaponInfo()?.GetName());
        Quests.PlayNow("Tutorial/TutorialQuest");
        PlayOn(() => false);
        Assert.True(Quests.IsQuestFinished("Tutorial/TutorialQuest"));
        Assert.Empty(hints);
    }

    private void Begin()
    {
        game.Arrive();
        Assert.Equal(GameModeType.Tutorial, Modes.CurrentGameMode());
        game.Until(() => Quests.HasQuest(), 30, "The first quest");
    }

    /// <summary>Nothing is locked any more.</summary>
    private void Arrive()
    {
        game.Until(() =>
        {
            if (Time.Scale == 0) game.Tap(Keys.Enter);
            return Modes.CurrentGameMode() == GameModeType.GlobalGame;
        }, 20, "The open city");
        // The mode changes before the city is there, so the scene and the end of the loading view
        // are waited for separately.
        game.Until(() => game.World.Scenes.Find(SceneNames.PortMarisol) is { IsLoaded: true } && !GlobalContext.Instance.GetBean<ILoadingView>().IsActive(), 60, "The open city");
        game.Run(1);
        game.Show("free");
        Assert.False(Lessons.IsTutorialActive() || Lessons.IsTutorialShowing());
        // The menu must open and close again, which shows that the keys are his once more.
        game.Tap(Keys.Escape);
        Assert.True(game.World.Scenes.Find<IMainUIView>()!.IsActive());
        game.Tap(Keys.Escape);
        Assert.True(game.Problems.Count == 0, string.Join("\n", game.Problems));
    }

    /// <summary>Whether he is taught something new.</summary>
    private bool Listen()
    {
        // True only for a text that is not in the list yet. Do relies on this: it stops when
        // something new was shown and acts on a later turn, so that no lesson is cut off by the
        // deed that it asks for.
        if (!Lessons.IsTutorialShowing()) return false;
        var text = game.World.Scenes.Find<TutorialView>()!.descriptionText.Value;
        if (hints.Contains(text)) return false;
        hints.Add(text);
        game.Run(0.3f);
        game.Show($"lesson {hints.Count}");
        return true;
    }

    /// <summary>Does what he is asked for, until the quest is over or he has had enough.</summary>
    private void PlayOn(Func<bool> hasEnough)
    {
        // Each turn takes 0.2 from the 100, however long the task itself runs, so he has about 500
        // turns before he counts as stuck. The condition is looked at before the task is done.
        for (var left = 100f; Quests.HasQuest() && !hasEnough(); left -= 0.2f)
        {
            Assert.True(left > 0, $"He is stuck at {Quests.CurrentQuest?.CurrentTask}.");
            // With time stopped something waits for Enter, and the task gets its turn when the
            // game runs again.
            if (Time.Scale == 0) game.Tap(Keys.Enter);
            else if (Quests.CurrentQuest?.CurrentTask is { } task) Do(task);
            game.Run(0.2f);
            Listen();
        }
    }

    private void DoSomethingElse(int what)
    {
        var player = game.Ask<IPlayerManager>();
        // Healed first, so that the diversions do not add up to his death.
        player.HealPlayer(1000);
        switch (what % 5)
        {
            // At the wheel he only backs up a little. The guard makes the second case 0 one for a
            // player on foot.
            case 0 when player.IsPlayerCarDrive():
                Use(Keys.S, 2);
                break;
            case 0: // somebody else's car
                var place = player.GetPlayerPosition() + new Vector3(0, 0.3f, 9);
                game.Ask<ISmartCarManager>().SpawnSmartCar("Vehicle/Car/Brisko", [], place, Quaternion.Identity, -1);
                player.TeleportPlayer(place + new Vector3(-2, 0, 0), Quaternion.Identity, isForceTeleport: true);
                game.Run(1);
                game.Tap(Keys.F);
                game.Run(3);
                Use(Keys.W, 2);
                // The same key gets in and out, so he must not press it if he never got in.
                if (!player.IsPlayerCarDrive()) break;
                game.Tap(Keys.F);
                game.Run(4);
                break;
            case 1: // a fight with nobody
                Use(Keys.MouseLeft, 1);
                Use(Keys.MouseRight, 1);
                game.Tap(Keys.R);
                break;
            case 2: // shopping
                game.Tap(Keys.I, 0.5f);
                game.Tap(Keys.Escape);
                game.Tap(Keys.P, 0.5f);
                break;
            case 3: // a walk
                Use(Keys.W, 3);
                game.Tap(Keys.Space);
                Use(Keys.S, 1);
                break;
            case 4: // sightseeing
                game.Tap(Keys.M, 0.5f);
                game.Tap(Keys.Escape);
                game.Tap(Keys.P, 0.5f);
                // In a car he stays on the ground; on foot he is dropped from a height of 30.
                if (player.IsPlayerCarDrive()) break;
                player.TeleportPlayer(player.GetPlayerPosition() + new Vector3(0, 30, 0), Quaternion.Identity, isForceTeleport: true);
                game.Run(4);
                break;
        }
    }

    private void Use(Keys key, float seconds)
    {
        game.Hold(key);
        game.Run(seconds);
        game.LetGo(key);
    }

    /// <summary>
    /// Takes one step towards the task and returns; PlayOn calls it again until the task changes. A
    /// task without a case here gets no action, and time alone has to carry it on.
    /// </summary>
    private void Do(IQuestTask task)
    {
        var player = game.Ask<IPlayerManager>();
        player.HealPlayer(1000);
        switch (task)
        {
            case GetIntoSpawnedCarTask:
                // Sitting in a car while the task still asks for one means that it is not the
                // right one, so he gets out before he looks further.
                if (player.IsPlayerCarDrive())
                {
                    // The wrong one: somebody stopped beside it.
                    game.Tap(Keys.F);
                    game.Run(3);
                }
                // No car in reach yet: nothing is done this time, and the next turn looks again.
                if (FindCar(player) is not { } door) break;
                player.TeleportPlayer(door, Quaternion.Identity, isForceTeleport: true);
                game.Run(1);
                if (Listen()) break;
                game.Tap(Keys.F);
                game.Run(3);
                break;
            case GetOutToPointTask when player.IsPlayerCarDrive():
                game.Tap(Keys.F);
                game.Run(3);
                break;
            // Within 1 of the goal he stays where he is and lets the task notice him.
            case GoalTask goal when Vector3.Distance(player.GetPlayerPosition(), goal.Transform.Position) > 1:
                game.Run(0.5f);
                if (Listen()) break;
                player.TeleportPlayer(goal.Transform.Position, Quaternion.Identity, isForceTeleport: true);
                break;
            case ReloadTask:
                game.Run(0.5f);
                if (Listen()) break;
                game.Tap(Keys.R);
                break;
            case KillQuestNPCTask:
                game.Run(0.5f);
                if (Listen()) break;
                Beat(player);
                break;
        }
    }

    /// <summary>
    /// Looks within 400 of the player, first among the smart cars and then in the traffic, and
    /// gives the place beside the quest's car, or null. The offset turns with the car: standing
    /// unturned at (10, 0, 5), it gives (8.1, 0, 5.3).
    /// </summary>
    private Vector3? FindCar(IPlayerManager player)
    {
        var ids = new List<int>();
        foreach (var cars in (IVehicleManager[])[game.Ask<ISmartCarManager>(), game.Ask<ITrafficManager>()])
        {
            cars.GetIDsInSphereNonAlloc(player.GetPlayerPosition(), 400, ids);
            foreach (var id in ids)
                if (Quests.IsIDQuestVehicle(id) && cars.GetVehiclePositionAndRotation(id, out var place, out var rotation)) return place + Vector3.Transform(new(-1.9f, 0, 0.3f), rotation);
        }
        return null;
    }

    /// <summary>
    /// Strikes down the quest's living enemies wherever they are, with the player named as the one
    /// who did it. The same map icon that marks them for the player picks them out here, so
    /// passers-by are spared.
    /// </summary>
    private void Beat(IPlayerManager player)
    {
        var (npcs, people) = (game.Ask<INPCManager>(), new Dictionary<int, IBaseNPCPresenter>());
        npcs.GetPresenters(people);
        foreach (var (id, foe) in people)
            if (npcs.GetMapIconTypeForNPC(id) == MapIconType.QuestSpawnedEnemyNPC && npcs.IsNPCAlive(id))
                game.Ask<IUniversalDialer>().Dial<IHitReceiverManager>(id).Hit(new()
                {
                    OwnerId = id, OtherId = player.GetPlayerID(), Damage = 1000, DamageType = DamageType.Blunt, HitPos = foe.GetTransform().Position, HitDir = Vector3.UnitX,
                });
    }
}
