/*
 * Starts the game on a new data directory and takes both ways through the tutorial: doing each
 * task until no quest is left, or holding Enter to leave. Both tests go through Begin and end the
 * first game with Arrive, which waits for the open city and checks that nothing went wrong. Do
 * works on the current task, and Listen gathers the different lesson texts in hints. The second
 * test then starts another game on the same directory.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>From the very first start into the open city.</summary>
public sealed class FirstStepsTests : IDisposable
{
    private readonly string data = Directory.CreateTempSubdirectory("zelkor").FullName;
    private readonly List<string> hints = [];
    /// <summary>
    /// Not readonly, since a test may put a second game in its place; Dispose ends whichever is
    /// current.
    /// </summary>
    private Game game;

    public FirstStepsTests() => game = new(data, isFirstStart: true);

    private static IGameModeManager Modes => GlobalContext.Instance.GetBean<IGameModeManager>();
    private static ITutorialManager Lessons => GlobalContext.Instance.GetBean<ITutorialManager>();
    private QuestManager Quests => (QuestManager)game.Ask<IQuestManager>();

    public void Dispose()
    {
        // The game goes first, because it works on the directory that is deleted next.
        game.Dispose();
        Directory.Delete(data, recursive: true);
    }

    [Fact]
    public void Who_does_what_he_is_asked_learns_it_all_and_is_free_afterwards()
    {
        Begin();
        // This allows about 600 rounds of 0.2, not 120 seconds: Do and Listen run the game further
        // without taking anything from left.
        for (var left = 120f; Quests.HasQuest() && left > 0; left -= 0.2f)
        {
            // While time stands still only Enter is tapped, and the task has to wait.
            if (Time.Scale == 0) game.Tap(Keys.Enter);
            else if (Quests.CurrentQuest?.CurrentTask is { } task) Do(task);
            game.Run(0.2f);
            Listen();
        }
        Assert.Equal(5, hints.Count);
        Arrive();
        // The loop also ends when its rounds are used up, so the finished quest needs a check of
        // its own.
        Assert.True(Quests.IsQuestFinished("Tutorial/TutorialQuest"));
    }

    [Fact]
    public void Who_knows_it_all_leaves_and_who_quits_is_not_taught_again()
    {
        Begin();
        // The condition acts as well: it taps Enter whenever time stands still, or the first
        // lesson might not be reached.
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
        Arrive();

        // The first game must be gone before another opens the same directory. The arguments are
        // the same again, but now the directory holds what the first game left there.
        game.Dispose();
        game = new(data, isFirstStart: true);
        game.Until(() => game.World.Scenes.Find<IMainUIView>()?.IsActive() == true, 10, "The menu");
        Assert.False(Lessons.IsTutorialActive());
    }

    private void Begin()
    {
        game.Run(0.5f);
        game.Tap(Keys.Enter);
        game.Until(() => game.World.Scenes.Find(SceneNames.PortMarisol) is { IsLoaded: true }, 60, "The city");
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
        // The mode alone is not enough: the city may still be loading, so this gets a wait of its
        // own.
        game.Until(() => game.World.Scenes.Find(SceneNames.PortMarisol) is { IsLoaded: true } && !GlobalContext.Instance.GetBean<ILoadingView>().IsActive(), 60, "The open city");
        game.Run(1);
        game.Show("free");
        Assert.False(Lessons.IsTutorialActive() || Lessons.IsTutorialShowing());
        game.Tap(Keys.Escape);
        Assert.True(game.World.Scenes.Find<IMainUIView>()!.IsActive());
        // The problems are read only after both taps, so what the menu causes counts too.
        game.Tap(Keys.Escape);
        Assert.True(game.Problems.Count == 0, string.Join("\n", game.Problems));
    }

    private void Listen()
    {
        if (!Lessons.IsTutorialShowing()) return;
        var text = game.World.Scenes.Find<TutorialView>()!.descriptionText.Value;
        // A lesson that stays for several rounds has the same text and counts once.
        if (hints.Contains(text)) return;
        hints.Add(text);
        game.Run(0.3f);
        game.Show($"lesson {hints.Count}");
    }

    private void Do(IQuestTask task)
    {
        var player = game.Ask<IPlayerManager>();
        // He is healed on each call, so damage does not add up from round to round.
        player.HealPlayer(1000);
        switch (task)
        {
            case GetIntoSpawnedCarTask:
                // If he already drives, or no quest car is within 100, nothing happens and the
                // next round looks again.
                if (player.IsPlayerCarDrive() || FindCar(player) is not { } door) break;
                player.TeleportPlayer(door, Quaternion.Identity, isForceTeleport: true);
                game.Run(1);
                // Listening comes before F, as a lesson shown beside the car may be gone once he
                // sits in it.
                Listen();
                game.Tap(Keys.F);
                game.Run(3);
                break;
            case GetOutToPointTask when player.IsPlayerCarDrive():
                game.Tap(Keys.F);
                game.Run(3);
                break;
            // Within a distance of 1 he is left standing, so he is not teleported again in each
            // round.
            case GoalTask goal when Vector3.Distance(player.GetPlayerPosition(), goal.Transform.Position) > 1:
                game.Run(0.5f);
                Listen();
                player.TeleportPlayer(goal.Transform.Position, Quaternion.Identity, isForceTeleport: true);
                break;
            case ReloadTask:
                // The shot comes first, so that there is something to reload.
                game.Tap(Keys.MouseLeft);
                game.Tap(Keys.R);
                break;
            case KillQuestNPCTask:
                game.Run(0.5f);
                Listen();
                Beat(player);
                break;
        }
    }

    /// <summary>
    /// Gives the place beside the first quest car in the list, not the nearest, or null if there is
    /// none. The offset is in the car's own axes: for a car turned by 180 degrees about the
    /// vertical, (-1.9, 0, 0.3) becomes (1.9, 0, -0.3).
    /// </summary>
    private Vector3? FindCar(IPlayerManager player)
    {
        var (cars, ids) = (game.Ask<ISmartCarManager>(), new List<int>());
        cars.GetIDsInSphereNonAlloc(player.GetPlayerPosition(), 100, ids);
        foreach (var id in ids)
            if (Quests.IsIDQuestVehicle(id) && cars.GetVehiclePositionAndRotation(id, out var place, out var rotation)) return place + Vector3.Transform(new(-1.9f, 0, 0.3f), rotation);
        return null;
    }

    /// <summary>
    /// Deals 1000 damage to each living quest enemy straight through its hit receiver, without
    /// aiming. OwnerId is the one who is hit, OtherId the player.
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
