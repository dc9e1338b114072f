/*
 * Shows the achievements page: a panel for each achievement, buttons for the categories, and the
 * details of the selected achievement with its reward tiles. The controller creates panels and
 * category buttons first and then sends changes through UpdatePanel and SetCategoryButtons.
 * Selection runs the other way: a press on a panel, or ViewByCategory choosing one, leads to
 * ViewAchievement, which asks the controller for fresh data and so tells it whose reward to pay.
 * The shared activeCategory decides which panels are visible and which button is marked.
 */
namespace Ostrel.Zelkor.Global;

[PostResolveDependency]
public sealed class AchievementsView : BaseView, IAchievementsView
{
    /// <summary>A template with a <see cref="RewardItemView"/>.</summary>
    internal Template itemViewPrefab = null!;

    /// <summary>A template with an <see cref="AchievementPanel"/>.</summary>
    internal Template panelPrefab = null!;
    internal Element contentHolder = null!, rewardTitle = null!, nextTitle = null!, acceptButton = null!, acceptAllButton = null!, itemContentPanel = null!;
    internal Text infoTitle = null!, infoDescription = null!;
    internal AchievementCategoryButton[] categoryButtons = [];

    [Inject] private IAchievementUIController controller = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private IPoolManager poolManager = null!;

    /// <summary>
    /// Tiles borrowed from the pool for the selected achievement. They belong to this view until
    /// the next selection returns them.
    /// </summary>
    private readonly List<RewardItemView> rewardItemViews = [];
    private readonly Dictionary<GameStatisticsType, AchievementPanel> panelsByType = [];
    private AchievementCategory activeCategory = AchievementCategory.Other;

    public override IUIController? GetCurrentController() => controller;
    public override ViewType GetViewType() => ViewType.Content;

    public override void PostResolved()
    {
        base.PostResolved();
        foreach (var category in categoryButtons)
        {
            category.button.Clicked += () => ViewByCategory(category.category);
            // Hidden until CreateCategoryButton shows it, so a category without achievements has
            // no button. This has to run before the controller creates its categories, or it would
            // hide them again.
            category.Need<Element>().Show(false);
        }
        acceptButton.Show(false);
    }

    public void CreatePanel(AchievementItemInfo info)
    {
        // A second call for the same type is ignored, so each achievement keeps one panel and one
        // handler.
        if (panelsByType.ContainsKey(info.Type)) return;
        var panel = panelsByType[info.Type] = panelPrefab.Create(parent: itemContentPanel.Object).Find<AchievementPanel>(inactive: true)!;
        panel.Init(info, () => ViewAchievement(info.Type));
    }

    public void CreateCategoryButton(AchievementCategory category) => ButtonOf(category)?.Need<Element>().Show();

    public void UpdatePanel(AchievementItemInfo info)
    {
        if (panelsByType.TryGetValue(info.Type, out var panel)) panel.Show(info);
    }

    public void RefreshView() => ViewByCategory(activeCategory);

    public void SetCategoryButtons(Dictionary<AchievementCategory, int> completedAchievements)
    {
        // The button for collecting everything appears from two achievements on; for a single one,
        // the accept button of its details is enough. Counts of 2 and 0 show it, 1 and 0 do not.
        acceptAllButton.Show(completedAchievements.Values.Sum() > 1);
        // Categories that are missing from the dictionary count as 0.
        foreach (var category in categoryButtons) category.SetCount(completedAchievements.GetValueOrDefault(category.category));
    }

    public void ViewAchievement(GameStatisticsType type)
    {
        if (!panelsByType.ContainsKey(type)) return;
        // More than a query: the controller remembers this type as the current one, and the accept
        // button then pays it.
        var info = controller.GetInfoByType(type);
        if (info is not null && info.Category != activeCategory)
        {
            activeCategory = info.Category;
            // Only switches the visible panels and the marked button. ViewByCategory would select
            // a panel of its own choice and replace the achievement that was asked for.
            ShowCategory();
        }
        // Decides whether the details show the waiting rewards with the accept button, or a
        // preview of the next level. In the texts below, an achievement without a description
        // shows its title in the place of the description.
        var isCollectable = info is not null && info.RewardLevel < info.CurrentLevel;
        (infoTitle.Value, infoDescription.Value) = info is null ? ("", "") : info.Description == "" ? ("", info.Title) : (info.Title, info.Description);
        // The old tiles go back before new ones are taken, so the pool can hand out the same ones
        // again.
        foreach (var tile in rewardItemViews) poolManager.ReturnToPool(tile);
        rewardItemViews.Clear();
        // Empty when all levels are reached and paid; then neither of the two titles is shown.
        var rewards = controller.GetUIRewardItems(type, isCollectable);
        foreach (var reward in rewards)
        {
            var tile = poolManager.GetFromPool<RewardItemView>(itemViewPrefab);
            tile.Setup(reward.Icon, reward.Amount, isPlural: false);
            contentHolder.Add(tile.Need<Element>());
            rewardItemViews.Add(tile);
        }
        rewardTitle.Show(isCollectable);
        nextTitle.Show(!isCollectable && rewards.Count > 0);
        acceptButton.Show(isCollectable);
        // Goes through all panels, so that the one selected before loses its mark.
        foreach (var (other, panel) in panelsByType) panel.SetSelected(other == type);
    }

    public void ViewByCategory(AchievementCategory category)
    {
        // Set before the selection below, so that ViewAchievement finds the category already
        // active and does not switch it again.
        activeCategory = category;
        ShowCategory();
        // Achievements with a reward to collect come first.
        var shown = panelsByType.Values.Where(panel => panel.Info.Category == category).ToList();
        // Choose leads back to ViewAchievement through the panel's action. In a category without
        // panels nothing is chosen, and the details stay as they were.
        if ((shown.Find(static panel => panel.HasReward) ?? shown.FirstOrDefault()) is { } first) first.Choose();
    }

    internal void AcceptReward() => controller.GetReward();
    internal void AcceptAllRewards() => controller.GetAllRewards();
    internal void DailyTasksButtonClick() => controller.OpenDailyTasks();
    internal void PlayButtonClick() => canvasManager.OpenSceneView();

    /// <summary>Changes to the next category (1) or to the previous one (−1).</summary>
    internal void Turn(int way)
    {
        var shown = Array.FindAll(categoryButtons, static button => button.Object.IsActive);
        var at = Array.FindIndex(shown, button => button.category == activeCategory);
        // Adding the length keeps the index from becoming negative: with four buttons, going back
        // from the first gives (0 − 1 + 4) % 4 = 3, the last. Only visible buttons take part, so
        // empty categories are skipped.
        ViewByCategory(shown[(at + way + shown.Length) % shown.Length].category);
    }

    protected override void OnCheck() => Require(itemViewPrefab is not null && panelPrefab is not null && contentHolder is not null
        && itemContentPanel is not null && acceptButton is not null && acceptAllButton is not null && infoTitle is not null);

    private void ShowCategory()
    {
        // Hides the whole tile around a panel, not just the panel's own object.
        foreach (var panel in panelsByType.Values) panel.Tile.Show(panel.Info.Category == activeCategory);
        foreach (var button in categoryButtons) button.SetSelected(button.category == activeCategory);
    }

    private AchievementCategoryButton? ButtonOf(AchievementCategory category) => Array.Find(categoryButtons, button => button.category == category);
}

/// <summary>One achievement: a star for each level, and the way to the next.</summary>
public sealed class AchievementPanel : Behaviour, IPointerClick
{
    internal Pictogram icon = null!;
    internal Pictogram[] stars = [];
    internal Gauge rateSlider = null!;
    internal Text achievementNameText = null!, rateText = null!;
    internal Colour levelStar, emptyStar, baseColor, fullColor;
    internal Button button = null!;

    private Action? onSelect;

    public AchievementItemInfo Info { get; private set; } = null!;
    /// <summary>
    /// The parent of the panel's object, so the template must keep the panel directly below the
    /// element that is shown and hidden.
    /// </summary>
    public Element Tile => Object.Parent!.Need<Element>();
    public bool IsSelected { get; private set; }
    /// <summary>
    /// Reads the info object shared with the controller, so it follows the controller's last load
    /// even before the panel is drawn again.
    /// </summary>
    public bool HasReward => Info.RewardLevel < Info.CurrentLevel;

    public void Init(AchievementItemInfo info, Action onSelect)
    {
        this.onSelect = onSelect;
        if (info.Icon is not null) icon.Icon = info.Icon;
        Show(info);
    }

    public void Show(AchievementItemInfo info)
    {
        Info = info;
        achievementNameText.Value = info.Title.ToUpperInvariant();
        // With five stars, three levels and CurrentLevel 1, three stars are visible and the first
        // has the colour of a reached level.
        for (var i = 0; i < stars.Length; i++)
        {
            stars[i].Element.Show(i < info.Levels.Length);
            stars[i].Colour = i < info.CurrentLevel ? levelStar : emptyStar;
        }
        // Capped at the goal, so a rate of 120 towards 100 reads as 100/100 with a full bar. The
        // bar's maximum is at least 1, so that a goal of 0 does not give it an empty range.
        var rate = Math.Min(info.Rate, info.NextLevelRate);
        rateText.Value = $"{OstrelUtils.FormatNumber(rate)}/{OstrelUtils.FormatNumber(info.NextLevelRate)}";
        (rateSlider.Max, rateSlider.Value) = (Math.Max(1, info.NextLevelRate), rate);
        rateSlider.Colour = rate >= info.NextLevelRate ? fullColor : baseColor;
        Need<Element>().Redraw();
    }

    public void SetSelected(bool isSelected)
    {
        IsSelected = isSelected;
        Need<Element>().Redraw();
    }

    /// <summary>Acts as if the panel had been pressed.</summary>
    public void Choose()
    {
        button.TakeFocus();
        onSelect?.Invoke();
    }

    void IPointerClick.OnPointerClick(Pointer pointer) => onSelect?.Invoke();

    protected override void OnCheck() => Require(icon is not null && rateSlider is not null && achievementNameText is not null && button is not null);

    /// <summary>
    /// A pointer press, the button's Reached event and Choose all run the same action, so an
    /// achievement is selected in the same way by each of them.
    /// </summary>
    protected override void OnCreate() => button.Reached += () => onSelect?.Invoke();
}

/// <summary>Opens a category, and tells how many rewards wait in it.</summary>
public sealed class AchievementCategoryButton : Behaviour
{
    internal AchievementCategory category;
    internal Button button = null!;
    internal CounterDisplay completed = null!;
    /// <summary>
    /// Does nothing by default, so SetSelected can call it without a check for null.
    /// </summary>
    internal Action changed = static () => { };

    public bool IsSelected { get; private set; }

    public void SetCount(int count) => completed.Setup(count);

    public void SetSelected(bool isSelected)
    {
        // Stored before the call below, so that the handler reads the new state.
        IsSelected = isSelected;
        changed();
    }

    protected override void OnCheck() => Require(button is not null && completed is not null);
}
