namespace Ostrel.Zelkor.Global;

/// <summary>The strip above every menu. The menu music plays as long as it is open.</summary>
public interface IMenuToolbarView : IView
{
    void Open(ToolbarType type);
    void SetGoToMenuButtonStatus(bool status);

    /// <summary>The quest manager of a mission makes itself known.</summary>
    void SetQuestManager(IQuestManager questManager);
}

public enum ToolbarType
{
    Default = 0,

    /// <summary>The player is getting ready for a quest.</summary>
    QuestPreparation = 1,
}

public interface IMenuToolbarController : IUIController
{
    void SetQuestManager(IQuestManager questManager);
    void OnReadyButtonClicked();
    void OnCancelButtonClicked();
}
