namespace Ostrel.Zelkor.Play;

/// <summary>Jumps from task to task, and closes everything that has to be read.</summary>
internal sealed class Skipper(Game game)
{
    private readonly QuestManager quests = (QuestManager)game.Ask<IQuestManager>();

    /// <summary>False if the quest has no such task. Tasks that come to nothing without a car begin again and again, so it gives up some time.</summary>
    /// <param name="driver">Somebody who gets into the car where one is needed, or hangs it on a balloon. Then it comes to all tasks.</param>
    public bool Reach(Quest quest, int task, Neighbour? driver = null)
    {
        // This quest ends when he enters the casino.
        if (quest.GetQuestId() == "Casino/Enter" && task > 0) return false;
        quests.PlayNow(quest.GetQuestId());
        for (var tries = task * 3 + 10; tries > 0 && quests.HasQuest() && quest.TaskNumber < task && quest.TaskNumber < quest.TaskCount - 1; tries--)
        {
            game.Run(0.1f);
            game.Ask<IPlayerManager>().HealPlayer(1000);
            if (Time.Scale == 0) Read();
            else if (driver?.Prepare() != true)
            {
                // It takes away what it has put into the city.
                quest.CurrentTask?.QuestFail();
                quest.MoveToNextTask(moveToForward: true);
            }
        }
        if (quests.HasQuest() && quest.TaskNumber >= task) return true;
        quests.FailCurrentQuest();
        return false;
    }

    /// <summary>A machine in the casino is left once it has come to rest.</summary>
    public void Read()
    {
        for (var i = 0; Time.Scale == 0 && i < 20; i++)
        {
            game.Run(0.6f);
            game.Tap(game.World.Scenes.Find<MenuToolbarView>()?.IsActive() == true ? Keys.Escape : Keys.Enter);
        }
    }
}
