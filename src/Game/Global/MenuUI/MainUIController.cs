/*
 * Gathers what the main menu has to show and carries out quitting, restarting and aborting. OnOpen
 * reads the managers and pushes the results into the view, so counts that change while the menu is
 * open appear at the next opening. Restart, abort and quit first go through a yes-no question, and
 * act only in the callback of its answer. A mission hands in its quest manager through
 * SetQuestManager; until then the field is null.
 */
namespace Ostrel.Zelkor.Global;

[PostResolveDependency(typeof(IDatabaseManager), typeof(IStorageManager), typeof(IPreferenceManager), typeof(IMainUIView), typeof(IMenuToolbarView),
    typeof(IShopUIController), typeof(IYesNoView), typeof(ILocalizationManager), typeof(IMapManager))]
public sealed class MainUIController : BaseUIController, IMainUIController
{
    private const string RestartQuestConfirmKey = "RestartQuest";
    private const string AbortQuestConfirmKey = "AbortQuest";
    private const string QuitQuestConfirmKey = "QuitQuest";

    [Inject] private IMainUIView mainUIView = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IMapManager mapManager = null!;
    [Inject] private IMenuToolbarView menuToolbarView = null!;
    [Inject] private IYesNoView yesNoView = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private IShopUIController shopUiController = null!;
    [Inject] private IPanelManager panelManager = null!;
    [Inject] private IDailyRewardView dailyRewardView = null!;
    [Inject] private IGameModeManager gameModeManager = null!;
    [Inject] private ITaskContainer[] taskContainers = [];

    /// <summary>
    /// Set once a pop-up is seen open after the daily reward view was called; nothing here resets
    /// it.
    /// </summary>
    private bool wasShowDailyReward;
    private IQuestManager? questManager;

    public override void OnOpen()
    {
        base.OnOpen();
        menuToolbarView.SetGoToMenuButtonStatus(false);
        mainUIView.EnableShopButton(!gameModeManager.IsTutorialDue());
        mainUIView.EnableMapButton(mapManager.IsHaveMap());
        // Points that cannot be spent count as 0, which hides the number: with 3 points and
        // nothing to learn, the button shows none.
        mainUIView.SetSkillPoints(storageManager.CanLearn(databaseManager) ? storageManager.SkillPoints : 0);
        mainUIView.SetDiscountedItems(shopUiController.GetDiscountedItems(true).Count);
        // Sums every container, the daily ones included. With 2 completed daily tasks and 3
        // others, this number is 5 and the next one 2.
        mainUIView.SetRewardsCount(taskContainers.Sum(static container => container.GetCompleteTaskCount()));
        mainUIView.SetDailyTaskCount(taskContainers.Where(static container => container is IDailyTaskUIController)
            .Sum(static container => container.GetCompleteTaskCount()));
        // IsAlive is asked first, because HasQuest may be called only on a quest manager that is
        // there.
        mainUIView.ViewQuestButtons(questManager.IsAlive && questManager.HasQuest());
        mainUIView.ShowNextQuest(questManager.IsAlive ? questManager.GetNextQuest(out _) : null);
    }

    public override void OnClose()
    {
        base.OnClose();
        menuToolbarView.SetGoToMenuButtonStatus(true);
    }

    public void Exit() => yesNoView.OpenWithSpecificConfig(ConfigCreator.CreateConfig("YES", SaveAndQuit, false, "NO", null, true,
        questManager.IsAlive && questManager.HasQuest() ? QuitQuestConfirmKey : "DO YOU WANT TO QUIT?"));

    public void SetQuestManager(IQuestManager manager) => questManager = manager;
    public void RestartCurrentQuest() => AskToEndQuest("RESTART", RestartQuestConfirmKey, needRestart: true);
    public void AbortCurrentQuest() => AskToEndQuest("ABORT", AbortQuestConfirmKey, needRestart: false);
    public void SetPropertyIconState(bool state) => mainUIView.SetPropertyIconState(state);

    protected override void OnFrame()
    {
        if (!IsOpened || wasShowDailyReward || panelManager.IsHaveOpenedPopup()) return;
        dailyRewardView.Open();
        // If the call above opened no pop-up, this stays false and the next frame tries again.
        wasShowDailyReward = panelManager.IsHaveOpenedPopup();
    }

    private void AskToEndQuest(string answerKey, string messageKey, bool needRestart) => yesNoView.OpenWithSpecificConfig(ConfigCreator.CreateConfig(
        localizationManager.Translate(answerKey), () => EndQuest(needRestart), false, localizationManager.Translate("NO"), null, true, messageKey));

    private void EndQuest(bool needRestart)
    {
        // The answer comes later than the question, so the quest manager may have gone meanwhile.
        if (!questManager.IsAlive) return;
        mainUIView.ContinueGameButtonClick();
        questManager.AbortCurrentQuest(needRestart);
    }

    private void SaveAndQuit()
    {
        // The save has to come before the quit, which ends the program.
        preferenceManager.EmergencySave();
        OstrelUtils.ApplicationQuit();
    }
}
