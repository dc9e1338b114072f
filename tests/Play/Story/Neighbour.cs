namespace Ostrel.Zelkor.Play;

/// <summary>Plays quests in a hurry: stands wherever he has to go, and nobody takes more than one blow from him.</summary>
internal sealed class Neighbour(Game game)
{
    private readonly IPlayerManager player = game.Ask<IPlayerManager>();
    private readonly INPCManager npcs = game.Ask<INPCManager>();
    private readonly QuestManager quests = (QuestManager)game.Ask<IQuestManager>();
    private readonly Dictionary<int, IBaseNPCPresenter> people = [];
    private Vector3 wanted;
    private int reads;

    /// <summary>Every task that he met, in order.</summary>
    public List<string> Done { get; } = [];

    /// <summary>Plays until the quest has ended, with a picture of each task if anyone wants to see them. True if he has won.</summary>
    public bool Play(string quest, float minutes)
    {
        Done.Clear();
        quests.PlayNow(quest);
        IQuestTask? shown = null;
        for (var left = minutes * 60; left > 0; left -= 0.1f)
        {
            if (Read()) continue;
            if (quests.CurrentQuest?.CurrentTask is not { } task) break;
            if (task != shown)
            {
                shown = task;
                Done.Add(task.GetType().Name);
                game.Run(0.5f);
                game.Show($"{quest.Replace('/', '-')} {Done.Count:00} {Done[^1]}");
            }
            Do(task);
            game.Run(0.1f);
        }
        var won = quests.IsQuestFinished(quest);
        quests.FailCurrentQuest();
        while (Read()) { }
        return won;
    }

    /// <summary>Plays the present quest as far as this.</summary>
    public void PlayUntil(Func<bool> holds, float minutes)
    {
        for (var left = minutes * 60; !holds(); left -= 0.1f)
        {
            Assert.True(left > 0, $"It did not happen during {quests.CurrentQuest?.CurrentTask}.");
            if (Read()) continue;
            if (quests.CurrentQuest?.CurrentTask is { } task) Do(task);
            game.Run(0.1f);
        }
    }

    /// <summary>Dies, wakes up and hears what there is to say about it.</summary>
    public void Fall()
    {
        player.CallDie();
        game.Until(player.IsAlive, within: 20, "Coming back");
        game.Run(0.5f);
        for (var left = 20; quests.HasQuest() && left > 0; left--)
            if (!Read()) game.Run(0.5f);
    }

    /// <summary>How many of the arena's crowd stand.</summary>
    public int CountLate()
    {
        npcs.GetPresenters(people);
        return people.Keys.Count(IsLate);
    }

    /// <summary>Reads everything that has to be read, and takes pictures of it.</summary>
    private bool Read()
    {
        if (Time.Scale > 0)
        {
            reads = 0;
            return false;
        }
        Assert.True(++reads < 16, $"Nothing goes on after {string.Join(' ', Done)}: {string.Join(", ", game.World.Scenes.FindAll<BaseView>().Where(static view => view.IsActive()))}");
        game.Run(0.7f);
        game.Show($"{quests.CurrentQuest?.GetQuestId().Replace('/', '-') ?? "After"} {Done.Count:00} read {Time.UnscaledNow:0000}");
        game.Tap(Keys.Enter);
        return true;
    }

    private void Do(IQuestTask task)
    {
        player.HealPlayer(1000);
        switch (task)
        {
            case KickDownTask door when Vector3.Distance(player.GetPlayerPosition(), door.Transform.Position) < 2.5f:
                game.Tap(Keys.Digit1);
                break;
            case GoalTask goal:
                GoTo(goal.Transform.Position);
                break;
            case ReloadTask:
                game.Tap(Keys.R);
                break;
            case KillQuestNPCTask or KillNPCFactionTask or CollectItemTask:
                Fight();
                break;
            case KillBossTask:
                game.Ask<IBossManager>().GetPresenters(people);
                foreach (var boss in people.Keys) Strike(boss, 100);
                break;
            case NpcWaveGeneratorTask:
                npcs.GetPresenters(people);
                foreach (var id in people.Keys)
                    if (IsLate(id))
                    {
                        Strike(id, 1000);
                        break;
                    }
                break;
            case PickingPointsOnParachute letters:
                GoTo((letters.itemsPositions.FirstOrDefault(static letter => letter.Object.IsActive) ?? letters.finishPoint).Position - Vector3.UnitY);
                break;
        }
    }

    /// <summary>Beats one enemy at a time, and picks up the things that they drop.</summary>
    private void Fight()
    {
        foreach (var thing in game.World.Scenes.FindAll<PickupObject>())
            if (thing.Object.Name.Contains("Quest"))
            {
                GoTo(thing.Transform.Position);
                return;
            }
        people.Clear();
        npcs.GetPresenters(people);
        foreach (var (id, foe) in people)
        {
            if (npcs.GetMapIconTypeForNPC(id) != MapIconType.QuestSpawnedEnemyNPC || !npcs.IsNPCAlive(id)) continue;
            Strike(id, 1000);
            return;
        }
    }

    private bool IsLate(int id) => npcs.IsNPCAlive(id) && npcs.GetModule<IFractionEntityContainer>()!.TryGetEntityFraction(id, out var fraction) && fraction == FractionType.Undead;

    private void Strike(int id, float damage) => game.Ask<IUniversalDialer>().Dial<IHitReceiverManager>(id).Hit(new()
    {
        OwnerId = id, OtherId = player.GetPlayerID(), Damage = damage, DamageType = DamageType.Blunt, HitPos = people[id].GetTransform().Position, HitDir = Vector3.UnitX,
    });

    /// <summary>Gives him time to arrive before he tries again.</summary>
    private void GoTo(Vector3 goal)
    {
        if (Vector3.Distance(player.GetPlayerPosition(), goal) < 1 && wanted == goal) return;
        player.TeleportPlayer(wanted = goal, Quaternion.Identity, isForceTeleport: true);
    }
}
