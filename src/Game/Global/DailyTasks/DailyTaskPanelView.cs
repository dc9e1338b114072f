/*
 * Shows the day's tasks as rows, the chosen task with its rewards, and the week's day buttons.
 * Clicks on tasks and days go to the controller, which calls back with what to show. Rows are
 * created on first use and kept in a dictionary by statistic type, so one type has one row. A
 * row's click handler runs OnTaskItemClick, which lets the controller fill the detail panel and
 * then marks the row.
 */
namespace Ostrel.Zelkor.Global;

[PostResolveDependency]
public sealed class DailyTaskPanelView : BaseView, IDailyTaskView
{
    /// <summary>A template with a <see cref="RewardItemView"/>.</summary>
    internal Template rewardItemViewPrefab = null!;

    /// <summary>A template with a <see cref="DailyTaskItemView"/>.</summary>
    internal Template viewPanelPrefab = null!;
    internal Element rewardHeaderText = null!, contentHolder = null!, itemContentPanel = null!;
    internal Element rewardAdsButtonContainer = null!, acceptButton = null!;
    internal Text dailyTaskHeader = null!, dailyTaskDescription = null!, waitText = null!;

    /// <summary>Says when the next spot runs.</summary>
    internal Element waitNote = null!;

    /// <summary>The days of a week.</summary>
    internal DayRewardUIItem[] dayRewardUIItems = [];

    [Inject] private IDailyTaskUIController controller = null!;
    [Inject] private IPoolManager poolManager = null!;
    [Inject] private IAchievementsView achievementsView = null!;

    private readonly Dictionary<GameStatisticsType, DailyTaskItemView> itemsByType = [];
    private readonly List<RewardItemView> rewardItemViews = [];

    public override IUIController? GetCurrentController() => controller;
    public override ViewType GetViewType() => ViewType.Content;

    public override void PostResolved()
    {
        base.PostResolved();
        for (var i = 0; i < dayRewardUIItems.Length; i++)
        {
            // Each handler needs its own copy. The loop variable is shared, so with seven buttons
            // all of them would report day 7.
            var day = i;
            dayRewardUIItems[i].dayButton.Clicked += () => controller.SetUpButtonDyaCompletedCallback(day);
        }
    }

    public override void Open()
    {
        base.Open();
        // Chooses the topmost row, so that the reward and replace buttons have a task to act on.
        // With no rows nothing happens.
        if (Rows.FirstOrDefault() is { } first) first.Choose();
    }

    public void UpdateTaskItem(DailyTaskUIItemInfo info)
    {
        if (!itemsByType.TryGetValue(info.StatisticsType, out var row))
        {
            row = itemsByType[info.StatisticsType] = viewPanelPrefab.Create(parent: itemContentPanel.Object).Find<DailyTaskItemView>(inactive: true)!;
            // Only a new row gets its icon and handler; title and progress are set on each call.
            row.Init(info, () => OnTaskItemClick(info.StatisticsType));
        }
        row.SetTitle(info.Title);
        row.SetProgress(info.ProgressCount, info.RequiredCount, info.Status);
    }

    public void ReplaceTaskItem(GameStatisticsType oldType, DailyTaskUIItemInfo info)
    {
        // The old row leaves the dictionary first, so UpdateTaskItem builds a new one even if the
        // draw gave the same type again. Its place is read before it is destroyed, because the new
        // row has to be moved there.
        if (!itemsByType.Remove(oldType, out var old)) return;
        var place = old.Tile.Object.SiblingIndex;
        old.Tile.Object.Destroy();
        UpdateTaskItem(info);
        itemsByType[info.StatisticsType].Tile.Object.SiblingIndex = place;
        itemsByType[info.StatisticsType].Choose();
    }

    public void SetUpDayButtons(List<DayStatus> statuses, List<int> gems)
    {
        // Both lists need an entry for each day button, or the index throws.
        for (var day = 0; day < dayRewardUIItems.Length; day++) dayRewardUIItems[day].SetUpView(statuses[day], gems[day]);
    }

    public void UpdateTaskInfoPanel(DailyTaskUIItemInfo info) =>
        (dailyTaskHeader.Value, dailyTaskDescription.Value) = (info.Title, info.Description == "" ? info.Title : info.Description);

    public void UpdateTaskRewards(List<RewardItem>? rewards)
    {
        // Null and an empty list end alike: the old tiles go back to the pool, the header is
        // hidden and no tile is added.
        foreach (var tile in rewardItemViews) poolManager.ReturnToPool(tile);
        rewardItemViews.Clear();
        rewardHeaderText.Show(rewards is { Count: > 0 });
        foreach (var reward in rewards ?? [])
        {
            var tile = poolManager.GetFromPool<RewardItemView>(rewardItemViewPrefab);
            tile.Setup(reward.Icon, reward.Amount, isPlural: true);
            contentHolder.Add(tile.Need<Element>());
            rewardItemViews.Add(tile);
        }
    }

    public void EnableAcceptButton(bool isEnabled) => acceptButton.Show(isEnabled);

    public void SetAdButtonState(bool isVisible, bool isInteractable)
    {
        rewardAdsButtonContainer.Show(isVisible);
        rewardAdsButtonContainer.Object.Need<Button>().IsInteractable = isInteractable;
    }

    public void SetAdWait(string when)
    {
        waitText.Value = when;
        waitNote.Show(when != "");
    }

    internal void GetReward() => controller.GetTaskReward();
    internal void OnReplaceClick() => controller.ReplaceTask();
    internal void OnAchievementsClick() => achievementsView.Open();

    protected override void OnCheck() => Require(rewardItemViewPrefab is not null && viewPanelPrefab is not null && contentHolder is not null
        && itemContentPanel is not null && acceptButton is not null && rewardAdsButtonContainer is not null
        && waitText is not null && waitNote is not null);

    /// <summary>
    /// Sorted by place on the screen, since the dictionary gives no order to rely on, least of all
    /// after a replacement.
    /// </summary>
    private IEnumerable<DailyTaskItemView> Rows => itemsByType.Values.OrderBy(static row => row.Tile.Object.SiblingIndex);

    private void OnTaskItemClick(GameStatisticsType type)
    {
        // The controller comes first: it calls UpdateTaskItem, which may add a row, and the
        // dictionary must not gain one while the loop runs over it.
        controller.SelectTaskCallback(type);
        foreach (var (other, row) in itemsByType) row.SetSelected(other == type);
    }
}

/// <summary>A task in the list, with its progress.</summary>
public sealed class DailyTaskItemView : Behaviour, IPointerClick
{
    internal Pictogram icon = null!;
    internal Gauge rateSlider = null!;
    internal Text taskNameText = null!, rateText = null!;
    internal Element doneMark = null!;
    internal Colour baseColor, fullColor;
    internal Button button = null!;

    private Action? onSelect;

    /// <summary>
    /// The parent is what stands in the list, so moving or destroying a row has to go through it.
    /// </summary>
    public Element Tile => Object.Parent!.Need<Element>();
    public bool IsSelected { get; private set; }

    /// <summary>Whether its reward waits to be collected.</summary>
    public bool IsHighlighted { get; private set; }

    public void Init(DailyTaskUIItemInfo info, Action onSelect)
    {
        this.onSelect = onSelect;
        if (info.Icon is not null) icon.Icon = info.Icon;
    }

    public void SetTitle(string title) => taskNameText.Value = title.ToUpperInvariant();

    /// <summary>
    /// Colour follows the numbers, highlight and mark follow the status. A task at 10 of 10 is in
    /// fullColor and highlighted while Complete; with RewardTook it keeps the colour, but loses the
    /// highlight, gets the mark and fades to 0.6.
    /// </summary>
    public void SetProgress(int progress, int required, DailyTaskStatus status)
    {
        rateText.Value = $"{OstrelUtils.FormatNumber(progress)}/{OstrelUtils.FormatNumber(required)}";
        (rateSlider.Max, rateSlider.Value) = (required, progress);
        rateSlider.Colour = progress >= required ? fullColor : baseColor;
        IsHighlighted = status == DailyTaskStatus.Complete;
        doneMark.Show(status == DailyTaskStatus.RewardTook);
        Need<Element>().Opacity(status == DailyTaskStatus.RewardTook ? 0.6f : 1).Redraw();
    }

    public void SetSelected(bool isSelected)
    {
        IsSelected = isSelected;
        Need<Element>().Redraw();
    }

    /// <summary>Acts as if the task had been pressed.</summary>
    public void Choose()
    {
        button.TakeFocus();
        onSelect?.Invoke();
    }

    void IPointerClick.OnPointerClick(Pointer pointer) => onSelect?.Invoke();

    protected override void OnCheck() =>
        Require(icon is not null && rateSlider is not null && taskNameText is not null && rateText is not null && button is not null);

    /// <summary>
    /// The lambda reads onSelect when it runs, so it can be attached before Init sets it.
    /// </summary>
    protected override void OnCreate() => button.Reached += () => onSelect?.Invoke();
}

/// <summary>One day of the week, with its gems.</summary>
public sealed class DayRewardUIItem : Behaviour
{
    internal Button dayButton = null!;
    internal Element gemIcon = null!, tookMark = null!;
    internal Text amountText = null!;

    public DayStatus Status { get; private set; }

    /// <summary>
    /// A finished day with 50 gems shows the icon, the amount and a button that can be pressed.
    /// Once paid, the mark replaces the icon and the button is disabled, while the amount stays.
    /// With 0 gems neither icon nor amount appears.
    /// </summary>
    public void SetUpView(DayStatus status, int gems)
    {
        Status = status;
        gemIcon.Show(gems != 0 && status != DayStatus.RewardTook);
        tookMark.Show(status == DayStatus.RewardTook);
        amountText.Value = gems == 0 ? "" : $"{gems}";
        Need<Element>().Opacity(status == DayStatus.InProgress ? 0.5f : 1).Redraw();
        dayButton.IsInteractable = status == DayStatus.AllTasksCompleted;
    }

    protected override void OnCheck() => Require(dayButton is not null && gemIcon is not null && amountText is not null);
}
