namespace Ostrel.Zelkor.Global;

/// <summary>The main menu.</summary>
public interface IMainUIView : IView
{
    void ActivateSaleImage(bool state);
    void EnableShopButton(bool state);
    void EnableMapButton(bool state);

    /// <summary>Sets the number on a button, which is hidden at 0. The calls below do the same for other buttons.</summary>
    void SetRewardsCount(int count);
    void SetDiscountedItems(int count);
    void SetSkillPoints(int count);
    void SetDailyTaskCount(int count);

    void ViewQuestButtons(bool hasQuest);

    /// <summary>Shows the quest with which the story goes on. Null hides it.</summary>
    void ShowNextQuest(IBaseMapInfo? quest);

    /// <summary>Leaves the menu for the game.</summary>
    void ContinueGameButtonClick();
    void SetPropertyIconState(bool state);
}
