/*
 * Passes the view's choices to the task manager and sends back tasks as display data with
 * translated texts. The choice is held in selectedTask, on which reward and replacement act, so
 * SelectTaskCallback has to come first. It also serves as the refresh after a reward or a
 * replacement. While the panel is open, the ad button is checked again at intervals, as an ad can
 * become ready in the meantime.
 */
namespace Ostrel.Zelkor.Global;

[PostResolveDependency(typeof(IDailyTaskManager), typeof(ILocalizationManager))]
public sealed class DailyTaskUIController : BaseUIController, IDailyTaskUIController, ITaskContainer, IPostResolved
{
    private const float CheckInterval = 3;

    [Inject] private IDailyTaskView view = null!;
    [Inject] private IDailyTaskManager dailyTaskManager = null!;
    [Inject] private ILocalizationManager localization = null!;
    [Inject] private IAdsManager adsManager = null!;
    [Inject] private IStation station = null!;

    private GameStatisticsType selectedTask;
    private SlowUpdateProc slowUpdateProc = null!;

    public void PostResolved() => slowUpdateProc = new(CheckAds, CheckInterval);

    public int GetCompleteTaskCount() => dailyTaskManager.GetCurrentTasks().Count(static task => task.Status == DailyTaskStatus.Complete);

    public override void OnOpen()
    {
        base.OnOpen();
        foreach (var task in dailyTaskManager.GetCurrentTasks()) view.UpdateTaskItem(GetUIInfo(task));
        UpdateDaysProgress();
    }

    public void SelectTaskCallback(GameStatisticsType type)
    {
        selectedTask = type;
        var status = dailyTaskManager.GetTaskStatus(type);
        // For any other status the view gets null, which hides the rewards.
        var isOnOffer = status is DailyTaskStatus.Open or DailyTaskStatus.Complete;
        view.UpdateTaskRewards(isOnOffer ? dailyTaskManager.GetRewardUIElements(type) : null);
        ShowButtons(status);
        UpdateSelectedTaskInfo();
    }

    public void GetTaskReward()
    {
        dailyTaskManager.GetReward(selectedTask);
        SelectTaskCallback(selectedTask);
    }

    public void ReplaceTask() => adsManager.RunRewardAds(result =>
    {
        // The callback may run long after the press, so the state is checked here: the ad has to
        // be finished and the task still open.
        if (result != AdsResult.Finished || dailyTaskManager.GetTaskStatus(selectedTask) != DailyTaskStatus.Open) return;
        // Copied because ReplaceTaskItem chooses the new row, which already changes selectedTask.
        var old = selectedTask;
        var task = dailyTaskManager.ReplaceTask(old);
        view.ReplaceTaskItem(old, GetUIInfo(task));
        SelectTaskCallback(task.StatisticsType);
    });

    public void SetUpButtonDyaCompletedCallback(int day)
    {
        if (dailyTaskManager.GetDayReward(day)) UpdateDaysProgress();
    }

    protected override void OnFrame()
    {
        if (IsOpened) slowUpdateProc.ProceedOnFixedUpdate(Time.UnscaledDelta);
    }

    private void CheckAds() => ShowButtons(dailyTaskManager.GetTaskStatus(selectedTask));

    private void ShowButtons(DailyTaskStatus status)
    {
        var isReady = adsManager.IsRewardReady();
        // An open task shows a pressable button if an ad is ready, and a disabled one with the
        // wait text if not. If the station has no time to give either, the button is hidden, as it
        // is for each other status.
        var wait = status == DailyTaskStatus.Open && !isReady ? station.SayWhen() : "";
        view.SetAdButtonState(status == DailyTaskStatus.Open && (isReady || wait != ""), isReady);
        view.SetAdWait(wait);
        view.EnableAcceptButton(status == DailyTaskStatus.Complete);
    }

    private void UpdateDaysProgress()
    {
        dailyTaskManager.GetDaysStatInfo(out var statuses, out var gems);
        view.SetUpDayButtons(statuses, gems);
    }

    private void UpdateSelectedTaskInfo()
    {
        if (dailyTaskManager.GetCurrentTasks().Find(task => task.StatisticsType == selectedTask) is not { } task) return;
        var info = GetUIInfo(task);
        view.UpdateTaskInfoPanel(info);
        view.UpdateTaskItem(info);
    }

    private DailyTaskUIItemInfo GetUIInfo(DailyTask task) => new(task.StatisticsType, localization.Translate(task.Info.Title),
        localization.Translate(task.Info.Description), task.Info.Icon, task.RequiredCount, task.ProgressCount, task.Status);
}
