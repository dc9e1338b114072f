namespace Ostrel.Zelkor.Play;

/// <summary>Whoever gives a quest up, at whichever task, finds the city as it was, and no pay.</summary>
public sealed class LeavingTests : CityPlay
{
    [Fact]
    [Trait("Length", "Long")]
    public void Every_quest_can_be_left_at_every_task()
    {
        var quests = (QuestManager)game.Ask<IQuestManager>();
        List<string> faults = [];
        foreach (var quest in quests.questLinesList.QuestLines.SelectMany(static line => line.questList))
        {
            Read();
            var before = Look();
            for (var task = 0; Reach(quest, task); task++)
            {
                var name = $"{quest.GetQuestId()} {task} {quest.CurrentTask!.GetType().Name}";
                game.Run(0.2f);
                var money = game.Ask<IStorageManager>().Money;
                quests.FailCurrentQuest();
                game.Run(0.2f);
                if (game.Ask<IDialogView>().IsActive()) faults.Add($"{name}: people talk on.");
                Read();
                if (game.Ask<IStorageManager>().Money != money) faults.Add($"{name} pays.");
                if (Look() is var after && after != before) faults.Add($"{name}: {before} -> {after}");
                faults.AddRange(game.Problems.Select(problem => $"{name}: {problem}"));
                game.Problems.Clear();
            }
        }
        Assert.True(faults.Count == 0, string.Join("\n", faults));

        // Tasks that come to nothing without a car begin again and again, so it gives up some time.
        bool Reach(Quest quest, int task)
        {
            quests.PlayNow(quest.GetQuestId());
            for (var tries = task * 3 + 10; tries > 0 && quests.HasQuest() && quest.TaskNumber < task && quest.TaskNumber < quest.TaskCount - 1; tries--)
            {
                game.Run(0.1f);
                player.HealPlayer(1000);
                if (Time.Scale == 0) Read();
                else quest.MoveToNextTask(moveToForward: true);
            }
            if (quest.TaskNumber >= task) return true;
            quests.FailCurrentQuest();
            return false;
        }
    }

    /// <summary>What no quest may leave changed.</summary>
    private string Look()
    {
        Dictionary<int, IBaseNPCPresenter> people = [];
        var (npcs, quests) = (game.Ask<INPCManager>(), game.Ask<IQuestManager>());
        npcs.GetPresenters(people);
        return $"quest {quests.HasQuest()}, enemies {people.Keys.Count(one => npcs.GetMapIconTypeForNPC(one) == MapIconType.QuestSpawnedEnemyNPC)}, "
            + $"{game.Ask<ICurrentActorProcessor>().GetCurrentActor()?.GetType().Name}, driving {player.IsPlayerCarDrive()}, speed {Time.Scale}, "
            + $"tasks {game.World.Scenes.FindAll<AbstractTask>().Count}, timer {quests.GetQuestTimer(out _)}, lock {quests.GetQuestInfo().LockChangeWeapon}";
    }

    /// <summary>Whatever wants to be read. A machine in the casino is left once it has come to rest.</summary>
    private void Read()
    {
        for (var i = 0; Time.Scale == 0 && i < 20; i++)
        {
            game.Run(0.6f);
            game.Tap(game.World.Scenes.Find<MenuToolbarView>()?.IsActive() == true ? Keys.Escape : Keys.Enter);
        }
    }
}
