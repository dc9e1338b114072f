namespace Ostrel.Zelkor.Global;

public interface IDailyTaskDifficultyInfo : IInfo
{
    /// <summary>Makes a new task for this statistic; null if the difficulty has no such task.</summary>
    DailyTask? GetTask(GameStatisticsType type);
    List<GameStatisticsType> GetTypeList();
    List<Reward> GetRewards();
}

/// <summary>All tasks of one difficulty, with their rewards.</summary>
public sealed class DailyTaskDifficultyInfo : IDailyTaskDifficultyInfo
{
    [SelectiveString("DailyTaskDifficultyContainers")] internal string difficultyName = "";
    internal DailyTaskDifficulty difficulty;
    internal List<Reward> rewardInfo = [];

    /// <summary>The tasks to choose from, at most one for each statistic.</summary>
    internal List<DailyTaskData> tasks = [];

    public string GetName() => difficultyName;
    public DailyTask? GetTask(GameStatisticsType type) => tasks.Find(task => task.StatisticsType == type) is { } found ? new(found, difficulty) : null;
    public List<GameStatisticsType> GetTypeList() => tasks.ConvertAll(static task => task.StatisticsType);
    public List<Reward> GetRewards() => rewardInfo;
}

public sealed record DailyTaskData(GameStatisticsType StatisticsType, string Title, string Description, Icon? Icon, int RequiredCount) : IDailyTaskItemInfo;

public sealed class DailyTaskDatabase : Database<DailyTaskDifficultyInfo>;
