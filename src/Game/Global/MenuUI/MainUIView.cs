/*
 * Draws the main menu and passes its clicks on. The controller pushes states and counts in through
 * the setters, mostly while the menu opens; the view itself decides only about the cheats button.
 * Clicks that lead to another menu open that view directly, while quitting, restarting and
 * aborting go back to the controller, which asks the player first. ContinueGameButtonClick serves
 * both the back key and the controller, which calls it before it ends a quest.
 */
namespace Ostrel.Zelkor.Global;

[PostResolveDependency]
public sealed class MainUIView : BaseView, IMainUIView, IBackButtonListener
{
    /// <summary>Each of these may be missing in a menu.</summary>
    internal Element? saleImage, mapButton, shopButton, skillsButton, dailyTasksButton, achievementsButton, casinoButton, infoButton;
    internal Element? cheatsButton, abortQuestButton, restartQuestButton, propertyIncomeIcon;
    internal CounterDisplay? achievementsCounter, shopCounter, skillsCounter, dailyTasksCounter;

    /// <summary>Shows the next quest of the story, and what speaks for playing it.</summary>
    internal Element? nextQuest;
    /// <summary>
    /// Needed only where nextQuest is set, since ShowNextQuest returns before it touches them
    /// otherwise.
    /// </summary>
    internal Text nextQuestName = null!, nextQuestReason = null!;

    [Inject] private IMapView mapView = null!;
    [Inject] private IInfoView infoView = null!;
    [Inject] private IShopView shopView = null!;
    [Inject] private ISkillView skillView = null!;
    [Inject] private IOptionsUIView optionsView = null!;
    [Inject] private IDailyTaskView dailyTaskView = null!;
    [Inject] private IAchievementsView achievementsView = null!;
    [Inject] private IGameStatisticsView statisticsView = null!;
    /// <summary>
    /// Stays null where no cheat view exists; Open then hides the cheats button, and CheatsClick
    /// does nothing.
    /// </summary>
    [InjectIfPresent] private ICheatView? cheatView = null;
    [Inject] private IGamblesView gamblesView = null!;
    [Inject] private ICustomizationUIView customizationView = null!;
    [Inject] private ICheatManager cheatManager = null!;
    [Inject] private IMainUIController controller = null!;
    [Inject] private ICanvasManager canvasManager = null!;

    public override IUIController? GetCurrentController() => controller;
    public override ViewType GetViewType() => ViewType.Content;

    public override void Open()
    {
        base.Open();
        cheatsButton?.Show(cheatView is not null && cheatManager.IsCheatActive());
    }

    /// <summary>
    /// In a menu without the element, this and the setters below do nothing.
    /// </summary>
    public void ActivateSaleImage(bool state) => saleImage?.Show(state);
    public void EnableShopButton(bool state) => shopButton?.Show(state);
    public void EnableMapButton(bool state) => mapButton?.Show(state);
    /// <summary>
    /// A count of 3 is written and shown. A count of 0 hides the counter and leaves the old number
    /// in its text, unseen.
    /// </summary>
    public void SetRewardsCount(int count) => achievementsCounter?.Setup(count);
    public void SetDiscountedItems(int count) => shopCounter?.Setup(count);
    public void SetSkillPoints(int count) => skillsCounter?.Setup(count);
    public void SetDailyTaskCount(int count) => dailyTasksCounter?.Setup(count);

    public void ViewQuestButtons(bool hasQuest)
    {
        restartQuestButton?.Show(hasQuest);
        abortQuestButton?.Show(hasQuest);
    }

    public void ShowNextQuest(IBaseMapInfo? quest)
    {
        if (nextQuest is null) return;
        // Null hides the panel, and the line below then empties both texts, so no earlier quest is
        // left in them.
        nextQuest.Show(quest is not null);
        (nextQuestName.Value, nextQuestReason.Value) = (quest?.Name ?? "", quest?.Description ?? "");
    }

    public void ContinueGameButtonClick() => canvasManager.OpenSceneView();
    public void SetPropertyIconState(bool state) => propertyIncomeIcon?.Show(state);

    /// <summary>
    /// Over a running scene the back key returns to the game. Elsewhere there is no game to return
    /// to, so it asks whether to quit.
    /// </summary>
    public void BackButtonClicked(bool isSceneContext)
    {
        if (isSceneContext) ContinueGameButtonClick();
        else Exit();
    }

    /// <summary>
    /// This and the clicks below open their view without closing this one here.
    /// </summary>
    internal void ShopClick() => shopView.Open();
    internal void SkillsClick() => skillView.Open();
    internal void DailyTasksClick() => dailyTaskView.Open();
    internal void OptionsClick() => optionsView.Open();
    internal void AchievementsClick() => achievementsView.Open();
    internal void StatisticsClick() => statisticsView.Open();
    internal void InfoClick() => infoView.Open();
    internal void MapClick() => mapView.Open();
    internal void CustomizationClick() => customizationView.Open();
    internal void CasinoClick() => gamblesView.Open();
    internal void CheatsClick() => cheatView?.Open();
    /// <summary>
    /// Quits only after a yes, because the controller opens the question first.
    /// </summary>
    internal void Exit() => controller.Exit();
    internal void AbortQuest() => controller.AbortCurrentQuest();
    internal void RestartQuest() => controller.RestartCurrentQuest();
}
