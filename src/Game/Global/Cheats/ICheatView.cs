/*
 * Declares handlers for the controls of the shortcuts panel; CheatView implements them by calling
 * ICheatManager, and some also open or close the map or leave the menu.
 */
namespace Ostrel.Zelkor.Global;

/// <summary>The panel of the developers' shortcuts.</summary>
public interface ICheatView : IView
{
    void FreezeHPValueChanged(bool value);
    void FreezeStaminaValueChanged(bool value);
    void GiveMoneyClicked();
    void GiveGemsClicked();
    void QuestCompleteClicked();
    void QuestFailClicked();
    void OpenTeleportPanelClicked();
    void DoTeleportClicked();
    void CacnelTeleportClicked();
    void ResetCopsClicked();
    void SelectFpsDebugMode(int index);
    void KillPlayer();
}
