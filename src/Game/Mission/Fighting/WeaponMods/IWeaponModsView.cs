namespace Ostrel.Zelkor.Mission;

/// <summary>Where a weapon is upgraded: its grid of modifications, its level and its points.</summary>
public interface IWeaponModsView : IView
{
    void Open(string weaponName);
    void CreateModsField(int[][] instaledModLevels, int[][] modsMaxLevels);
    void SetSelectionFrame(int line, int row);
    void UpdateModsProgress(int[][] instaledModLevels, int[][] modsMaxLevels);
    void UpdateModsIcons(Icon?[][] icons);
    void UpdateUpgradeButton(bool state);
    void UpdateBuyLevelButton(bool interactable, int cost);
    void UpdateBuyPointButton(bool interactable, int cost);
    void UpdateResetButton(bool interactable, int cost);

    /// <param name="expForUp">The experience between this level and the next one; 0 at the last level.</param>
    void UpdateWeaponProgress(int weponLevel, int freePoints, int currentExp, int expForUp);

    void UpdateModDescription(string modName, string modDescription);
    void UpdateLinesStatuses(bool[] statuses);
}

public interface IWeaponModsUIController : IUIController
{
    void SetCurrentWeaponName(string weaponName);
    void ChooseMode(int line, int row);
    void OnUpgradeButtonPressed();
    void OnBuyResetButtonPressed();
    void OnBuyLevelButtonPressed();
    void OnBuyPointButtonPressed();
    bool LineIsAvailable(int lineIndex);
}
