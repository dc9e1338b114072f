/*
 * Passes the toolbar's ready and cancel clicks to the quest manager last handed to
 * SetQuestManager, and only while that manager is alive.
 */
namespace Ostrel.Zelkor.Global;

public sealed class MenuToolbarController : BaseUIController, IMenuToolbarController
{
    private IQuestManager? questManager;

    public void SetQuestManager(IQuestManager questManager) => this.questManager = questManager;

    public void OnReadyButtonClicked()
    {
        if (questManager.IsAlive) questManager.StartPreparedQuest();
    }

    public void OnCancelButtonClicked()
    {
        if (questManager.IsAlive) questManager.ResetPreparedQuest();
    }
}
