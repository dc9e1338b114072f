namespace Ostrel.Zelkor.Global;

/// <summary>The logic of the main menu.</summary>
public interface IMainUIController : IUIController
{
    /// <summary>Asks whether to quit, then saves and quits.</summary>
    void Exit();

    /// <summary>Called by the quest manager of each mission.</summary>
    void SetQuestManager(IQuestManager manager);
    void RestartCurrentQuest();
    void AbortCurrentQuest();

    /// <summary>Tells the menu whether any property has money to collect.</summary>
    void SetPropertyIconState(bool state);
}
