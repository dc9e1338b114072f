using Ostrel.Zelkor.Tests;
using TaskStatus = Ostrel.Zelkor.Mission.TaskStatus;

namespace Ostrel.Zelkor.Yards;

/// <summary>A quest of three steps that do what the test says, between two signs that quests begin at.</summary>
[Yard("Quests")]
public sealed class QuestYard : Yard
{
    private const string Money = "Currency/Money";

    private static readonly List<string> seen = [];
    private readonly List<IncomingCall> calls = [];
    /// <summary>
    /// Caught when a listener is added to the offer panel; calling it plays the part of the player
    /// who accepts an offer.
    /// </summary>
    private Action<AcceptOfferData> accept = null!;
    private QuestManager quests = null!;
    private StorageManager storage = null!;
    private ShortMemory memory = null!;
    private List<int> shown = null!;
    /// <summary>
    /// The first follows the beginning and end of a quest restart. The second is set by tests and
    /// answers both whether he is an archetype and whether he is in the air.
    /// </summary>
    private bool isScreenBlack, isFlyingHero;

    protected override void Build(Scene scene)
    {
        AddFloor(scene);
        seen.Clear();
        var mark = new Template("Mark", static _ => { });
        memory = new();
        // Nobody has to stand there.
        StandIn.Of<IPlayerManager>(("IsAlive", static _ => true), ("TeleportPlayer", static _ => true), ("get_IsArchetype", _ => isFlyingHero));
        StandIn.Of<ICurrentActorProcessor>(("IsInTheAir", _ => isFlyingHero));
        StandIn.Of<IPlayerPhoneManager>(("AddIncomingCall", call => { calls.Add((IncomingCall)call[0]!); return null; }));
        StandIn.Of<IActivityOfferPanel>(("AddListener", call => { accept = (Action<AcceptOfferData>)call[0]!; return null; }));
        // Both lists are out parameters, so they are handed back through the array of arguments:
        // one weapon in the first, none in the second.
        StandIn.Of<IOffersManager>(("GetItems", static found =>
        {
            (found[0], found[1]) = (new List<ShopItemInfo> { new RangeWeaponInfo() }, new List<ShopItemInfo>());
            return null;
        }));
        StandIn.Of<ILocalizationManager>(("Translate", static call => call[0]));
        StandIn.Of<IQuestUIController>(("get_IsRestarting", _ => isScreenBlack), ("BeginQuestRestart", _ => isScreenBlack = true), ("CompleteQuestRestart", _ => isScreenBlack = false));
        shown = [];
        StandIn.Of<IGameRewardView>(("Open", call => { shown.AddRange(((List<RewardItem>)call[0]!).Select(static tile => tile.Amount)); return null; }));
        scene.AddBeans("Services", memory, new PoolManager(), new RuntimeGeneratorID(), storage = new StorageManager(), new SlotsManager(), new ArchetypeRulesManager(), new RewardManager(),
            new DatabaseManager { currencyDatabase = { entities = [new CurrencyInfo { currencyName = Money }] } });
        // The weapon quest stands outside the line. In the line only Main/2 names a quest it
        // depends on, and Repeatable/1 has two rewards, for the first time and for later ones.
        quests = scene.AddBeans("Quests", new QuestManager
        {
            greenArrow = mark, redArrow = mark, defaultWeaponQuest = Quest("Repeatable/Call", Pays(1)),
            questLinesList = new() { QuestLines = [new() { questLineStartPoint = mark, questList = [Quest("Main/1", Pays(100)), Quest("Main/2", Pays(10), "Main/1"), Quest("Repeatable/1", Pays(1, 2)), Quest("Main/3", Pays(5))] }] },
        }).Need<QuestManager>();
    }

    [Fact]
    public void A_task_that_fails_begins_the_one_before_again()
    {
        Begin("Main/1");
        Assert.Equal("A", Take());
        Say(TaskStatus.Finished);
        // B fails, so A begins again and both have to be done once more before C. Nothing is paid
        // until C is finished.
        Say(TaskStatus.Failed);
        Say(TaskStatus.Finished);
        Say(TaskStatus.Finished);
        Assert.Equal("B A B C", Take());
        Assert.Equal(0, storage.Money);
        Say(TaskStatus.Finished);
        Assert.Equal((100, false, true), (storage.Money, quests.HasQuest(), quests.IsQuestFinished("Main/1")));
        Assert.Equal("", Take());
    }

    [Fact]
    public void Without_a_task_before_it_the_quest_has_failed()
    {
        Begin("Main/1");
        Say(TaskStatus.Failed);
        Assert.Equal((0, false, false), (storage.Money, quests.HasQuest(), quests.IsQuestFinished("Main/1")));
        // A is the first task, so there is none to go back to; the quest ends and the task hears
        // of it.
        Assert.Equal("A -A", Take());
    }

    [Fact]
    public void Tasks_that_take_no_time_are_through_at_once_and_one_that_cannot_begin_is_tried_every_frame()
    {
        Asked.AtOnce["A"] = TaskStatus.Finished;
        Asked.AtOnce["B"] = TaskStatus.Failed;
        Begin("Main/1");
        // A finishes and B fails while they are being set up. Going back to A waits for the next
        // frame, otherwise the two would call each other without end; three frames therefore add
        // three pairs.
        Assert.Equal("A B", Take());
        Run(Clock.Step * 3);
        Assert.Equal("A B A B A B", Take());
        // This table is static and Build does not clear it, so entries left here would steer the
        // tasks of other tests.
        Asked.AtOnce.Clear();
    }

    [Fact]
    public void What_he_is_to_do_stays_until_another_task_says_something_else()
    {
        Assert.Null(quests.CurrentQuest?.ErrandKey);
        Begin("Main/1");
        var errands = new List<string?>();
        foreach (var status in (TaskStatus[])[TaskStatus.Finished, TaskStatus.Finished, TaskStatus.Failed, TaskStatus.Finished, TaskStatus.Finished])
        {
            errands.Add(quests.CurrentQuest!.ErrandKey);
            Say(status);
        }
        // B has no errand of its own and shows that of A. After C fails he is back at B, and there
        // it is "Do A" again, not the "Do C" he saw last.
        Assert.Equal(["Do A", "Do A", "Do C", "Do A", "Do C"], errands);
        Assert.False(quests.GetErrand(out _, out _));
    }

    [Fact]
    public void Whoever_speaks_twice_or_too_late_is_not_heard()
    {
        Begin("Main/1");
        var first = Asked.Current;
        Say(TaskStatus.Finished);
        // A has already given way to B, so its second word must not finish B; nor may it stir
        // anything after the quest has failed.
        first.Say(TaskStatus.Finished);
        quests.FailCurrentQuest();
        first.Say(TaskStatus.Finished);
        Assert.Equal("A B -B", Take());
        Assert.False(quests.HasQuest());
    }

    [Fact]
    public void Lines_offer_what_can_be_done_now_and_pay_by_how_often_it_was()
    {
        Assert.Equal("Main/1", GetOpen());
        Win("Main/1");
        Assert.Equal("Main/2", GetOpen());
        Win("Main/2");
        // Main/3 names no dependency, yet it opens only after Main/2: an unfinished main quest
        // holds back what follows it in the line. A repeatable one does not, so both are open
        // together.
        Assert.Equal("Repeatable/1 Main/3", GetOpen());
        Assert.Equal(110, storage.Money);
        Win("Repeatable/1");
        Win("Repeatable/1");
        Win("Repeatable/1");
        // The three wins pay 1, 2 and 2: once the rewards run out, the last one is paid again.
        // That makes 110 + 5.
        Assert.Equal(115, storage.Money);
        Assert.Equal("Repeatable/1 Main/3", GetOpen());
    }

    [Fact]
    public void Whoever_is_called_away_is_led_back_to_what_he_was_about_to_do()
    {
        Win("Main/1");
        Win("Main/2");
        Begin("Main/3");
        // A quest that failed stays the next one, ahead of Repeatable/1, which stands earlier in
        // the line. Neither winning nor giving up the weapon quest changes that.
        quests.FailCurrentQuest();
        Assert.Equal("Main/3", quests.GetNextQuest(out _)?.Name);
        Win("Repeatable/Call");
        Assert.Equal("Main/3", quests.GetNextQuest(out _)?.Name);
        Begin("Repeatable/Call");
        quests.AbortCurrentQuest(needRestart: false);
        Run(1);
        Assert.Equal("Main/3", quests.GetNextQuest(out _)?.Name);
    }

    [Fact]
    public void Whoever_gives_a_quest_up_is_shown_another()
    {
        Win("Main/1");
        Win("Main/2");
        Begin("Main/3");
        // Giving up, unlike failing, moves the arrow on to another open quest.
        quests.AbortCurrentQuest(needRestart: false);
        Run(1);
        Assert.Equal("Repeatable/1", quests.GetNextQuest(out _)?.Name);
        Assert.True(quests.TakeWaitingQuest(out _, out var why));
        Assert.Equal(WaitingReason.Next, why);
    }

    /// <summary>An archetype in the air is only told to land, and nobody else calls for a long time.</summary>
    [Fact]
    public void Whoever_has_to_land_before_he_can_help_is_called_again()
    {
        isFlyingHero = true;
        // Long enough for exactly one call to come by itself. After he has landed, the second must
        // follow within 2 seconds instead of after another such wait.
        Run(601);
        Assert.Single(calls).ConfirmAction!();
        Assert.False(quests.HasQuest());
        isFlyingHero = false;
        Run(2);
        Assert.Equal(2, calls.Count);
        calls[1].ConfirmAction!();
        Assert.True(quests.HasQuest());
    }

    /// <summary>He would be taken to its beginning, and told there to land.</summary>
    [Fact]
    public void Whoever_wants_a_lost_quest_back_lands_first()
    {
        Begin("Main/1");
        quests.FailCurrentQuest();
        Run(0.1f);
        isFlyingHero = true;
        // In the air the offer does not begin a restart; the same offer accepted on the ground
        // does.
        accept(default);
        Assert.False(isScreenBlack);
        isFlyingHero = false;
        accept(default);
        Assert.True(isScreenBlack);
    }

    /// <summary>Where he left another quest is known only to whoever goes back to it.</summary>
    [Fact]
    public void A_restart_that_is_broken_off_in_the_shop_shortens_no_other_quest()
    {
        Begin("Main/1");
        Say(TaskStatus.Finished);
        quests.FailCurrentQuest();
        Begin("Repeatable/1");
        // Repeatable/1 needs preparation, and its restart ends with neither a black screen nor a
        // quest. Main/1 was left at B before that; started afresh it must record plain "A B",
        // without "half done".
        quests.AbortCurrentQuest(needRestart: true);
        Run(4);
        Assert.Equal((false, false), (isScreenBlack, quests.HasQuest()));
        Take();
        Begin("Main/1");
        Say(TaskStatus.Finished);
        Assert.Equal("A B", Take());
    }

    /// <summary>Small change is only told in passing.</summary>
    [Fact]
    public void What_a_quest_pays_is_shown_at_once()
    {
        Win("Main/1");
        Assert.Equal([100], shown);
        Win("Main/2");
        // The 10 of the second quest reaches the storage but not the reward screen.
        Assert.Equal([100], shown);
        Assert.Equal(110, storage.Money);
    }

    [Fact]
    public void A_hundred_restarts_leave_nothing_behind()
    {
        var before = Scene.Roots.Count;
        for (var i = 0; i < 100; i++)
        {
            Begin("Main/1");
            Say(TaskStatus.Finished);
            quests.FailCurrentQuest();
            // The frame gives the scene time to drop what the failed quest left before the next
            // one begins.
            World.Frame();
        }
        Assert.Equal(before, Scene.Roots.Count);
        Assert.Equal(0, storage.Money);
    }

    private void Begin(string quest) => quests.PlayNow(quest);

    private void Win(string quest)
    {
        Begin(quest);
        // One for each task; finishing one sets up the next at once, so Say finds it as Current.
        for (var i = 0; i < 3; i++) Say(TaskStatus.Finished);
    }

    private static void Say(TaskStatus status) => Asked.Current.Say(status);

    private string GetOpen() => string.Join(' ', quests.OpenQuests.Select(static quest => quest.GetQuestId()));

    private static string Take()
    {
        var all = string.Join(' ', seen);
        seen.Clear();
        return all;
    }

    /// <summary>
    /// Makes one reward for each sum, in the order in which repeated wins are paid.
    /// </summary>
    private static RewardContainers Pays(params int[] money) =>
        new() { array = [.. money.Select(static sum => new RewardContainer { Rewards = [new() { RewardName = Money, Count = sum }] })] };

    private static Quest Quest(string id, RewardContainers pays, params string[] after) => new()
    {
        questId = id,
        titleKey = id,
        needPreparation = id == "Repeatable/1",
        isRepeatable = id.StartsWith("Repeatable", StringComparison.Ordinal),
        rewardContainers = pays,
        questDependency = [.. after.Select(static needed => new QuestDependency(needed))],
        tasksPrefab = new(id, static o =>
        {
            o.Add("Start").Add(new QuestStartPointMark());
            // The order of the names is the order of the tasks. B goes without an errand on
            // purpose of the errand test.
            foreach (var name in (string[])["A", "B", "C"]) o.Add(name).Add(new Asked { errandKey = name == "B" ? null : $"Do {name}" });
        }),
    };

    /// <summary>Ends when it is told to.</summary>
    private sealed class Asked : AbstractTask
    {
        public static readonly Dictionary<string, TaskStatus> AtOnce = [];

        /// <summary>
        /// The task set up last, whichever quest it belongs to. Tests that need an earlier one must
        /// keep it themselves.
        /// </summary>
        public static Asked Current { get; private set; } = null!;

        public void Say(TaskStatus status)
        {
            if (status == TaskStatus.Finished) FinishTask();
            else FailTask();
        }

        public override int Kept => 1;

        public override void QuestFail() => seen.Add($"-{Object.Name}");

        protected override void SetUpTask()
        {
            // Current and the record come before Say, because finishing here sets up the next task
            // inside this call: the names would otherwise be written in reverse and Current would
            // point back to this task.
            Current = this;
            seen.Add(HeadStart > 0 ? $"{Object.Name}, half done" : Object.Name);
            if (AtOnce.TryGetValue(Object.Name, out var status)) Say(status);
        }
    }
}
