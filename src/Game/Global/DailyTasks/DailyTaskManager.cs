/*
 * Keeps the day's tasks as a live list in memory, and the week and the history of draws in
 * preferences, where they are read anew at each use. PostResolved must run first: it fills the map
 * of difficulties, then draws new tasks or restores the saved ones, depending on the saved date.
 * After that, OnStatisticsUpdate raises progress until a task leaves Open, GetReward pays for it,
 * and the last completed task marks a slot of the week for GetDayReward.
 */
namespace Ostrel.Zelkor.Global;

/// <summary>A task as it is saved.</summary>
[Saved]
public struct DailyTaskSaveData
{
    /// <summary>
    /// Type and difficulty are enough to find the task in the database again; its required count
    /// and texts come from there and are not saved.
    /// </summary>
    public GameStatisticsType StatisticsType;
    public DailyTaskDifficulty Difficulty;
    public int Progress;
    public DailyTaskStatus Status;
}

/// <summary>The gems for one day of a week, counted from 0.</summary>
public readonly record struct FullDayReward(int DayNumber, Reward Reward);

/// <summary>
/// Sets five tasks for each day of the player's own calendar, and fills a slot of the week when all of them are done. What he has not fetched is gone with
/// the next day's tasks, and the gems of a week with the next Saturday.
/// </summary>
[PostResolveDependency(typeof(IPreferenceManager), typeof(IDatabaseManager), typeof(IStorageManager))]
public sealed class DailyTaskManager : Announcer<DailyTaskDoneEvent, DailyTaskDone>, IDailyTaskManager, IPostResolved
{
    private const int DaysForRemember = 3, DayCountInWeek = 7, DayTaskCount = 5;
    private const DayOfWeek NewWeekDay = DayOfWeek.Saturday;

    /// <summary>Steps are counted all the time and saved now and then.</summary>
    private const float SecondsBetweenSaves = 2;

    /// <summary>
    /// The counts must add up to DayTaskCount, here 1 + 2 + 2 = 5: LoadTaskProgress draws anew if
    /// fewer are saved, and IsAllTasksComplete never holds for a shorter list.
    /// </summary>
    private static readonly (DailyTaskDifficulty Difficulty, string Key, int Count)[] taskSets =
    [
        (DailyTaskDifficulty.Easy, "DailyTaskDificulty/Easy", 1), (DailyTaskDifficulty.Medium, "DailyTaskDificulty/Medium", 2),
        (DailyTaskDifficulty.Hard, "DailyTaskDificulty/Hard", 2),
    ];

    /// <summary>
    /// DayNumber indexes a list of seven in GetDaysStatInfo, so it has to lie between 0 and 6. A
    /// day without an entry shows 0 gems and pays nothing.
    /// </summary>
    internal List<FullDayReward> rewardForFullDay = [];

    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private ITimeManager timeManager = null!;
    [Inject] private IRewardView rewardView = null!;

    private readonly Dictionary<DailyTaskDifficulty, IDailyTaskDifficultyInfo> taskSetMap = [];
    private List<DailyTask> currentDayTasks = [];
    private bool isUnsaved;
    private float lastSave;

    public void PostResolved()
    {
        foreach (var (difficulty, key, _) in taskSets) taskSetMap[difficulty] = databaseManager.GetInfo<IDailyTaskDifficultyInfo>(key);
        var today = timeManager.GetCurrentDateTime().Date;
        // Without a saved date the default is yesterday, so a first start counts as a new day.
        var isNew = preferenceManager.LoadValue(DailyTaskKeysContainer.DailyTasksLastSaveDate, today.AddDays(-1)) != today;
        if (isNew) GetNewTaskList();
        else LoadTaskProgress();
        // The test for a new day keeps a second start on the same Saturday from wiping the slots
        // that were filled since.
        if (isNew && today.DayOfWeek == NewWeekDay) preferenceManager.SaveValue(DailyTaskKeysContainer.DayStatuses, NewWeek);
        SaveCurrentTaskProgress();
        preferenceManager.SaveValue(DailyTaskKeysContainer.DailyTasksLastSaveDate, today);
    }

    public List<DailyTask> GetCurrentTasks() => currentDayTasks;
    public DailyTaskStatus GetTaskStatus(GameStatisticsType type) => Find(type)?.Status ?? DailyTaskStatus.None;

    public GameStatisticsType GetTaskStatisticType(int index) =>
        index < currentDayTasks.Count && currentDayTasks[index] is { Status: DailyTaskStatus.Open } task ? task.StatisticsType : GameStatisticsType.None;

    public void OnStatisticsUpdate(GameStatisticsType type, int increment)
    {
        foreach (var task in currentDayTasks)
        {
            if (task.StatisticsType != type || task.Status != DailyTaskStatus.Open) continue;
            // The sum is made in long, so that a huge increment cannot overflow, and is capped at
            // the goal: 8 of 10 plus 5 gives 10, not 13.
            task.ProgressCount = (int)Math.Min(task.RequiredCount, (long)task.ProgressCount + increment);
            isUnsaved = true;
            // Status is read again because setting the progress is what takes a finished task out
            // of Open. A task still open waits for the timed save in OnFrame; a finished one is
            // saved at once.
            if (task.Status == DailyTaskStatus.Open) continue;
            SaveCurrentTaskProgress();
            if (IsAllTasksComplete()) SetCurrentDayAsCompleted();
            // The event is raised while the list is being enumerated, so a listener must not add
            // or remove tasks, or the loop throws.
            Events.RaiseEvent<DailyTaskDoneEvent>(new(task.Info.Icon, task.Info.Title));
        }
    }

    public void GetReward(GameStatisticsType type)
    {
        if (Find(type) is not { Status: DailyTaskStatus.Complete } task) return;
        var tiles = GetRewardUIElements(type);
        foreach (var reward in taskSetMap[task.Difficulty].GetRewards()) storageManager.GiveReward(reward);
        task.Status = DailyTaskStatus.RewardTook;
        SaveCurrentTaskProgress();
        if (tiles is { Count: > 0 }) rewardView.Open(tiles);
    }

    public List<RewardItem>? GetRewardUIElements(GameStatisticsType type)
    {
        if (Find(type) is not { } task) return null;
        var tiles = new List<RewardItem>();
        storageManager.GetUIRewardItems(taskSetMap[task.Difficulty].GetRewards(), tiles);
        return tiles;
    }

    public void GetDaysStatInfo(out List<DayStatus> statuses, out List<int> gems)
    {
        statuses = DayStatuses;
        gems = OstrelUtils.GetListWithDefaultValues(0, DayCountInWeek);
        foreach (var (day, reward) in rewardForFullDay) gems[day] = reward.Count;
    }

    public bool GetDayReward(int day)
    {
        var statuses = DayStatuses;
        if (statuses[day] != DayStatus.AllTasksCompleted) return false;
        var reward = rewardForFullDay.Find(one => one.DayNumber == day).Reward;
        if (reward is not { RewardName: SelectiveStringTagsContainer.Gems }) return false;
        storageManager.GiveReward(reward);
        statuses[day] = DayStatus.RewardTook;
        preferenceManager.SaveValue(DailyTaskKeysContainer.DayStatuses, statuses);
        var tiles = new List<RewardItem>();
        storageManager.GetUIRewardItems([reward], tiles);
        rewardView.Open(tiles);
        return true;
    }

    public DailyTask ReplaceTask(GameStatisticsType type)
    {
        var task = Find(type) ?? throw new ArgumentException($"There is no task for {type} today.", nameof(type));
        if (task.Status != DailyTaskStatus.Open) return task;
        task.Status = DailyTaskStatus.Replaced;
        // The old type goes into the newest draw, age 0, and is saved before GetRandomTask reads
        // the history again.
        var previous = PreviousTasks;
        if (!previous.TryGetValue(0, out var latest)) previous[0] = latest = [];
        latest.Add(type);
        preferenceManager.SaveValue(DailyTaskKeysContainer.PreviousDailyTasks, previous);
        currentDayTasks.Remove(task);

        var fresh = GetRandomTask(task.Difficulty, type);
        currentDayTasks.Add(fresh);
        SaveCurrentTaskProgress();
        return fresh;
    }

    protected override void OnFrame()
    {
        if (isUnsaved && Time.UnscaledNow - lastSave > SecondsBetweenSaves) SaveCurrentTaskProgress();
    }

    private static List<DayStatus> NewWeek => OstrelUtils.GetListWithDefaultValues(DayStatus.InProgress, DayCountInWeek);

    private List<DayStatus> DayStatuses => preferenceManager.LoadValue(DailyTaskKeysContainer.DayStatuses, NewWeek);
    /// <summary>
    /// The key is the age of a draw: 0 for the latest, up to DaysForRemember - 1.
    /// </summary>
    private Dictionary<int, List<GameStatisticsType>> PreviousTasks =>
        preferenceManager.LoadValue(DailyTaskKeysContainer.PreviousDailyTasks, new Dictionary<int, List<GameStatisticsType>>());

    private DailyTask? Find(GameStatisticsType type) => currentDayTasks.Find(task => task.StatisticsType == type);

    private void LoadTaskProgress()
    {
        var saved = preferenceManager.LoadValue(DailyTaskKeysContainer.DailyTasks, new List<DailyTaskSaveData>());
        if (saved.Count < DayTaskCount)
        {
            GetNewTaskList();
            return;
        }
        foreach (var data in saved)
        {
            // Entries that the database does not know are skipped. The status is assigned after
            // the progress, so the saved one stands, whatever setting the progress did to it.
            if (!taskSetMap.TryGetValue(data.Difficulty, out var set) || set.GetTask(data.StatisticsType) is not { } task) continue;
            (task.ProgressCount, task.Status) = (data.Progress, data.Status);
            currentDayTasks.Add(task);
        }
    }

    private void SaveCurrentTaskProgress()
    {
        (isUnsaved, lastSave) = (false, Time.UnscaledNow);
        preferenceManager.SaveValue(DailyTaskKeysContainer.DailyTasks, currentDayTasks.ConvertAll(static task => new DailyTaskSaveData
        {
            StatisticsType = task.StatisticsType, Difficulty = task.Difficulty, Progress = task.ProgressCount, Status = task.Status,
        }));
    }

    private void GetNewTaskList()
    {
        var previous = PreviousTasks;
        var drawn = previous.OrderBy(static draw => draw.Key).SelectMany(static draw => draw.Value).ToList();
        // Emptied before the draws, because FillTaskList asks Find which types the day already
        // has. This keeps a type from appearing twice, even across difficulties.
        currentDayTasks = [];
        foreach (var (difficulty, _, count) in taskSets) FillTaskList(drawn, difficulty, count);

        var latest = new Dictionary<int, List<GameStatisticsType>> { [0] = currentDayTasks.ConvertAll(static task => task.StatisticsType) };
        // Each older draw moves up by one age and the oldest falls out: if 0, 1 and 2 held A, B
        // and C, they now hold the new draw, A and B.
        for (var age = 1; age < DaysForRemember; age++)
            if (previous.TryGetValue(age - 1, out var older)) latest[age] = older;
        preferenceManager.SaveValue(DailyTaskKeysContainer.PreviousDailyTasks, latest);
    }

    /// <summary>Draws tasks. Statistics that were asked for lately are drawn only if there are no others.</summary>
    private void FillTaskList(List<GameStatisticsType> drawnBefore, DailyTaskDifficulty difficulty, int needed)
    {
        var set = taskSetMap[difficulty];
        var fresh = set.GetTypeList().FindAll(type => !drawnBefore.Contains(type) && Find(type) is null);
        for (var stale = false; needed > 0; needed--)
        {
            // When the unused types run out, the set is refilled once with everything not yet in
            // today's list. With two needed and one unused type, the first round takes that one
            // and the second picks from the refill. If this is empty too, the day gets fewer
            // tasks.
            if (fresh.Count == 0 && !stale) (fresh, stale) = (set.GetTypeList().FindAll(type => Find(type) is null), true);
            if (fresh.Count == 0) return;
            var type = World.Random.Pick(fresh);
            fresh.Remove(type);
            currentDayTasks.Add(set.GetTask(type)!);
        }
    }

    private DailyTask GetRandomTask(DailyTaskDifficulty difficulty, GameStatisticsType replaced)
    {
        var set = taskSetMap[difficulty];
        var others = set.GetTypeList().FindAll(type => type != replaced && Find(type) is null);
        var recent = PreviousTasks.Values.SelectMany(static types => types).ToHashSet();
        var fresh = others.FindAll(type => !recent.Contains(type));
        // Prefers a type that no remembered draw has, then any other type not in today's list, and
        // gives back the replaced one only if the set has nothing else.
        return set.GetTask(fresh.Count > 0 ? World.Random.Pick(fresh) : others.Count > 0 ? World.Random.Pick(others) : replaced)!;
    }

    /// <summary>
    /// The count matters because TrueForAll is true for an empty list, and a short list must not
    /// fill a slot.
    /// </summary>
    private bool IsAllTasksComplete() =>
        currentDayTasks.Count >= DayTaskCount
        && currentDayTasks.TrueForAll(static task => task.Status is DailyTaskStatus.Complete or DailyTaskStatus.RewardTook);

    private void SetCurrentDayAsCompleted()
    {
        var statuses = DayStatuses;
        // Takes the first open slot and not the one of the weekday: after two finished days the
        // third fills index 2. With all seven filled, nothing is stored and the weekly count stays
        // the same.
        var slot = statuses.IndexOf(DayStatus.InProgress);
        if (slot < 0) return;
        statuses[slot] = DayStatus.AllTasksCompleted;
        preferenceManager.SaveValue(DailyTaskKeysContainer.DayStatuses, statuses);
        preferenceManager.SaveValue(DailyTaskKeysContainer.WeeklyProgress, preferenceManager.LoadValue(DailyTaskKeysContainer.WeeklyProgress, 0) + 1);
    }
}
