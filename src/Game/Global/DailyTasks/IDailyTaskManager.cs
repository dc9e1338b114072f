namespace Ostrel.Zelkor.Global;

/// <summary>Sets five tasks a day. Each asks for a number of something that the game counts.</summary>
public interface IDailyTaskManager : IBean, IEventController<DailyTaskDoneEvent, DailyTaskDone>
{
    /// <summary>The list itself and not a copy, so it changes later.</summary>
    List<DailyTask> GetCurrentTasks();

    /// <summary><see cref="DailyTaskStatus.None"/> if there is no such task today.</summary>
    DailyTaskStatus GetTaskStatus(GameStatisticsType type);

    /// <summary>Replaces a task by another one of the same difficulty.</summary>
    DailyTask ReplaceTask(GameStatisticsType type);

    /// <summary>Tells the tasks how often the player has just done something.</summary>
    void OnStatisticsUpdate(GameStatisticsType type, int increment);

    /// <summary>Pays for a complete task, once.</summary>
    void GetReward(GameStatisticsType type);
    List<RewardItem>? GetRewardUIElements(GameStatisticsType type);

    /// <summary>The seven days of a week, and the gems for each.</summary>
    void GetDaysStatInfo(out List<DayStatus> statuses, out List<int> gems);

    /// <summary>Pays for a day on which every task was completed; false if there is nothing to pay.</summary>
    bool GetDayReward(int day);

    /// <summary>The statistic that the task with this index counts; <see cref="GameStatisticsType.None"/> if the task is done.</summary>
    GameStatisticsType GetTaskStatisticType(int index);
}

/// <summary>The player has done one of today's tasks.</summary>
public sealed class DailyTaskDoneEvent : BaseEvent;

public readonly record struct DailyTaskDone(Icon? Icon, string TitleKey);

public interface IDailyTaskView : IView
{
    void UpdateTaskItem(DailyTaskUIItemInfo info);
    void SetUpDayButtons(List<DayStatus> statuses, List<int> gems);
    void UpdateTaskInfoPanel(DailyTaskUIItemInfo info);
    void ReplaceTaskItem(GameStatisticsType oldType, DailyTaskUIItemInfo info);
    void UpdateTaskRewards(List<RewardItem>? rewards);
    void EnableAcceptButton(bool isEnabled);
    void SetAdButtonState(bool isVisible, bool isInteractable);

    /// <summary>Says when that button can be used again; empty if there is nothing to wait for.</summary>
    void SetAdWait(string when);
}

public interface IDailyTaskUIController : IUIController
{
    void SelectTaskCallback(GameStatisticsType type);
    void ReplaceTask();
    void SetUpButtonDyaCompletedCallback(int day);
    void GetTaskReward();
}
