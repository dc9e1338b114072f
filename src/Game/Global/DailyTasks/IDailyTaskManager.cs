namespace Ostrel.Zelkor.Global;

public interface IDailyTaskView : IView;

/// <summary>Sets the tasks of the day.</summary>
public interface IDailyTaskManager : IBean
{
    /// <summary>The player did something so many times more.</summary>
    void OnStatisticsUpdate(GameStatisticsType type, int increment);

    /// <summary>What the task at this place counts; −1 if it is full.</summary>
    GameStatisticsType GetTaskStatisticType(int index);
}
