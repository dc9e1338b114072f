using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>A player who leaves a quest, at any task and in any way, gets no pay and finds the city as it was.</summary>
public sealed class LeavingTests : CityPlay
{
    private readonly QuestManager quests;
    private readonly Skipper skipper;
    private readonly List<string> faults = [];

    private readonly ITestOutputHelper output;

    public LeavingTests(ITestOutputHelper output) => (quests, skipper, this.output) = ((QuestManager)game.Ask<IQuestManager>(), new(game), output);

    [Fact]
    [Trait("Length", "Long")]
    public void Every_quest_can_be_left_at_every_task() => LeaveAll(All, static () => { });

    /// <summary>Except where he is meant to fall in the end.</summary>
    [Fact]
    [Trait("Length", "Long")]
    public void He_can_die_at_every_task() => LeaveAll(Outdoors, () =>
    {
        if (Time.Scale == 0 || quests.CurrentQuest!.CurrentTask is NpcWaveGeneratorTask) return;
        player.CallDie();
        game.Until(() => player.IsAlive() && Time.Scale == 1 && game.Ask<ICurrentActorProcessor>().GetCurrentActor() is IDefaultPlayerActor, within: 60, "Coming back");
    });

    [Fact]
    [Trait("Length", "Long")]
    public void It_can_begin_again_at_every_task() => LeaveAll(Outdoors, () =>
    {
        var quest = quests.CurrentQuest;
        quests.AbortCurrentQuest(needRestart: true);
        game.Run(2.5f);
        if (quest!.NeedPreparation) game.Tap(Keys.P);
        if (quests.CurrentQuest != quest) faults.Add($"{quest.GetQuestId()} does not begin again.");
    });

    /// <summary>The quest goes on if its task does not need the player where he was.</summary>
    [Fact]
    [Trait("Length", "Long")]
    public void The_metro_takes_him_away_from_every_task()
    {
        var (metro, station) = (game.Ask<IMetroManager>(), game.World.Scenes.Find<MetroStationsHelper>()!.MetroStations[0]);
        LeaveAll(Outdoors, () =>
        {
            // These tasks are left out: during talks the game stands still, and waiting is over when he comes back.
            if (Time.Scale == 0 || quests.CurrentQuest!.CurrentTask is EmptyWaitTask or ShowDialogTask) return;
            player.HealPlayer(1000);
            var (quest, isProtected) = (quests.CurrentQuest, player.Immortal());
            player.TeleportPlayer(station.AnimateToEnterPoint.Position, station.AnimateToEnterPoint.Rotation, isForceTeleport: true);
            // Down the stairs, and up again where he went down.
            for (var (left, wasBelow) = (40f, false); left > 0 && !(wasBelow && !metro.IsInMetro); left -= 0.2f)
            {
                wasBelow |= metro.IsInMetro;
                game.Run(0.2f);
                if (Time.Scale == 0) game.Tap(metro.IsInMetro ? Keys.B : Keys.Enter);
            }
            if (metro.IsInMetro) faults.Add($"{quests.CurrentQuest?.CurrentTask}: he stays below.");
            game.Run(0.2f);
            if (isProtected && quests.CurrentQuest == quest && !player.Immortal()) faults.Add($"{quest!.GetQuestId()} protects him no more.");
        });
    }

    /// <summary>A hundred restarts of a quest need no more memory than twenty.</summary>
    [Fact]
    [Trait("Length", "Long")]
    public void A_hundred_restarts_leave_nothing_behind()
    {
        Restart(20);
        var before = Count();
        Restart(100);
        var after = Count();
        output.WriteLine($"{before} -> {after}");
        Assert.True(after.Listeners == before.Listeners && after.Marks <= before.Marks && after.Objects < before.Objects + 100 && after.Megabytes < before.Megabytes + 20, $"{before} -> {after}");

        void Restart(int times)
        {
            for (var i = 0; i < times; i++)
            {
                quests.PlayNow("Main/2");
                skipper.Read();
                game.Run(0.3f);
                Assert.True(quests.HasQuest());
                quests.FailCurrentQuest();
                game.Run(0.2f);
            }
            // Until the last of the news has been read.
            game.Run(90);
        }
    }

    private IEnumerable<Quest> All => quests.questLinesList.QuestLines.SelectMany(static line => line.questList);

    /// <summary>The casino is no quest to come back from.</summary>
    private IEnumerable<Quest> Outdoors => All.Where(static quest => quest.GetQuestId() != "Casino/Enter");

    private void LeaveAll(IEnumerable<Quest> all, Action leave)
    {
        var (home, storage, isFind, found) = (player.GetPlayerPosition(), game.Ask<IStorageManager>(), false, 0);
        // Money that lies where he wakes up is no pay.
        game.Ask<IPickupManager>().AddListener<PickupCollectedEvent>(one => isFind = one.info is CurrencyPickup, EventContextType.Scene);
        storage.AddListener<StorageChangeCountEvent>(change =>
        {
            if (isFind && change.ItemId == SelectiveStringTagsContainer.DefaultCurrency) found += change.NewValue - change.OldValue;
            isFind = false;
        }, EventContextType.Scene);
        foreach (var quest in all)
        {
            skipper.Read();
            var before = Look();
            for (var task = 0; skipper.Reach(quest, task); task++)
            {
                var name = $"{quest.GetQuestId()} {task} {quest.CurrentTask!.GetType().Name}";
                game.Run(0.2f);
                var earned = storage.Money - found;
                leave();
                quests.FailCurrentQuest();
                game.Run(0.2f);
                if (game.Ask<IDialogView>().IsActive()) faults.Add($"{name}: people talk on.");
                skipper.Read();
                if (storage.Money - found != earned) faults.Add($"{name} pays.");
                // A regatta leaves him in the water, and he gets out of it by himself.
                if (game.Ask<ICurrentActorProcessor>().GetCurrentActor() is ISwimmingPlayerActor)
                {
                    player.TeleportPlayer(home, Quaternion.Identity, isForceTeleport: true);
                    game.Run(1);
                }
                if (Look() is var after && after != before) faults.Add($"{name}: {before} -> {after}");
                // The player agrees to everything, so he is also sent to the shop's page to rate the game.
                faults.AddRange(game.Problems.Where(static problem => !problem.StartsWith("https", StringComparison.Ordinal)).Select(problem => $"{name}: {problem}"));
                game.Problems.Clear();
            }
        }
        Assert.True(faults.Count == 0, string.Join("\n", faults));
    }

    /// <summary>The state of the city that no quest may leave changed.</summary>
    private string Look()
    {
        Dictionary<int, IBaseNPCPresenter> people = [];
        var npcs = game.Ask<INPCManager>();
        npcs.GetPresenters(people);
        return $"quest {quests.HasQuest()}, enemies {people.Keys.Count(one => npcs.GetMapIconTypeForNPC(one) == MapIconType.QuestSpawnedEnemyNPC)}, "
            + $"{game.Ask<ICurrentActorProcessor>().GetCurrentActor()?.GetType().Name}, driving {player.IsPlayerCarDrive()}, speed {Time.Scale}, "
            + $"tasks {game.World.Scenes.FindAll<AbstractTask>().Count}, timer {quests.GetQuestTimer(out _)}, lock {quests.GetQuestInfo().LockChangeWeapon}, streets closed {game.Ask<ITrafficManager>().AreStreetsClosed}";
    }

    /// <summary>Signs of quests, listeners of all managers, and everything that the scenes hold. People and cars come and go.</summary>
    private (int Marks, int Listeners, int Objects, long Megabytes) Count()
    {
        const System.Reflection.BindingFlags all = System.Reflection.BindingFlags.Instance | System.Reflection.BindingFlags.NonPublic | System.Reflection.BindingFlags.Public;
        var listeners = 0;
        foreach (var component in game.World.Scenes.FindAll<Component>(inactive: true))
            if (component is IBean)
                foreach (var field in component.GetType().GetFields(all))
                    if (field.FieldType.Name.Contains("EventController") && field.GetValue(component) is { } events
                        && events.GetType().GetField("allEventsDictionary", all)?.GetValue(events) is System.Collections.IDictionary lists)
                        listeners += lists.Values.Cast<System.Collections.IEnumerable?[]>().SelectMany(static list => list).Sum(static list => list?.Cast<object>().Count() ?? 0);
        var marks = game.World.Scenes.FindAll<AbstractTask>(inactive: true).Count + game.World.Scenes.FindAll<QuestStartPointMark>(inactive: true).Count;
        return (marks, listeners, game.World.Scenes.FindAll<Transform>(inactive: true).Count(static one => one.Object.Root.Get<PoolManager>() is null && one.Object.Root.Get<IWithID>() is null), GC.GetTotalMemory(true) >> 20);
    }
}
