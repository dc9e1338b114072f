namespace Ostrel.Zelkor.Global;

public enum DailyTaskDifficulty { Easy = 0, Medium = 1, Hard = 2 }

public enum DailyTaskStatus { None = 0, Open = 1, Complete = 2, RewardTook = 3, Replaced = 4 }

public enum DayStatus { InProgress = 0, AllTasksCompleted = 1, RewardTook = 2 }

/// <summary>What a task asks for.</summary>
public interface IDailyTaskItemInfo
{
    GameStatisticsType StatisticsType { get; }
    string Title { get; }
    string Description { get; }
    Icon? Icon { get; }
    int RequiredCount { get; }
}

/// <summary>One task of the day.</summary>
public sealed class DailyTask(IDailyTaskItemInfo info, DailyTaskDifficulty difficulty)
{
    private DailyTaskStatus status = DailyTaskStatus.Open;

    public IDailyTaskItemInfo Info => info;
    public DailyTaskDifficulty Difficulty => difficulty;
    public GameStatisticsType StatisticsType => info.StatisticsType;
    public int RequiredCount => info.RequiredCount;

    public int ProgressCount { get; set => field = Math.Min(RequiredCount, value); }

    /// <summary>An open task becomes complete as soon as its number is reached.</summary>
    public DailyTaskStatus Status
    {
        get => status == DailyTaskStatus.Open && ProgressCount >= RequiredCount ? DailyTaskStatus.Complete : status;
        set => status = value;
    }
}

/// <summary>A task as its screen shows it, translated.</summary>
public sealed record DailyTaskUIItemInfo(
    GameStatisticsType StatisticsType, string Title, string Description, Icon? Icon, int RequiredCount, int ProgressCount, DailyTaskStatus Status);
