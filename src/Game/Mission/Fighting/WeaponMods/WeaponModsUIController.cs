/*
 * Runs the screen on which the player upgrades one weapon. SetCurrentWeaponName must come before
 * OnOpen, which fetches the level grids for that name, has the view build its cells and chooses
 * the first one. A button handler tests its condition again, takes the payment, changes the state
 * in WeaponModsManager or WeaponProgressionTracker, and ends in UpdateView, which redraws the
 * screen from that state.
 */
namespace Ostrel.Zelkor.Mission;

[PostResolveDependency]
public sealed class WeaponModsUIController : BaseUIController, IWeaponModsUIController, IPostResolved
{
    /// <summary>Weapon levels from the opening of one line of the grid to that of the next.</summary>
    private const int WeightOfLine = 5;

    internal int gemsForLevel = 30, gemsForPoint = 30, gemsForReset = 30;

    [Inject] private IWeaponModsView weaponModsView = null!;
    [Inject] private IWeaponProgressionTracker weaponProgressionTracker = null!;
    [Inject] private IWeaponModsManager weaponModsManager = null!;
    [Inject] private IStorageManager storageManager = null!;

    private string currentWeaponName = "";
    private int chosenLine, chosenRow;
    /// <summary>
    /// These are the manager's own cached arrays, not copies. An upgrade changes the array in
    /// place, but a reset puts a new one in the cache, so the levels are fetched again after
    /// either.
    /// </summary>
    private int[][] instaledModLevels = [], modsMaxLevels = [];
    private Icon?[][] icons = [];
    private bool[] linesStatuses = [];

    private bool CanUpgrade => instaledModLevels[chosenLine][chosenRow] < modsMaxLevels[chosenLine][chosenRow]
        && weaponProgressionTracker.FreeProgressionPoints(currentWeaponName) > 0 && LineIsAvailable(chosenLine);

    private bool CanBuyLevel => Level < weaponProgressionTracker.MaxAchievableLevel(currentWeaponName) && HasGems(gemsForLevel);

    /// <summary>
    /// Stops the sale of points once the grid has no more use for them: with a limit of 3, the
    /// third point can be bought and a fourth cannot.
    /// </summary>
    private bool CanBuyPoint => Level > 0 && HasGems(gemsForPoint)
        && weaponProgressionTracker.AdditionalProgressionPoints(currentWeaponName) < weaponModsManager.GetAdditionalPointsLimit(currentWeaponName);

    /// <summary>
    /// Needs at least one installed level, or the gems would buy nothing.
    /// </summary>
    private bool CanReset => HasGems(gemsForReset) && Array.Exists(instaledModLevels, static line => Array.Exists(line, static level => level > 0));

    private int Level => weaponProgressionTracker.CurrentLevel(currentWeaponName);

    public void PostResolved() { }

    public override void OnOpen()
    {
        base.OnOpen();
        instaledModLevels = weaponModsManager.GetInstaledModLevels(currentWeaponName);
        modsMaxLevels = weaponModsManager.GetModMaxLevels(currentWeaponName);
        // Both arrays need the shape of the grid before ChooseMode, since UpdateView fills them
        // line by line.
        icons = Array.ConvertAll(instaledModLevels, static line => new Icon?[line.Length]);
        linesStatuses = new bool[instaledModLevels.Length];
        weaponModsView.CreateModsField(instaledModLevels, modsMaxLevels);
        ChooseMode(0, 0);
    }

    public override void OnClose()
    {
        base.OnClose();
        (icons, linesStatuses) = ([], []);
    }

    public void SetCurrentWeaponName(string weaponName) => currentWeaponName = weaponName;

    public void ChooseMode(int line, int row)
    {
        (chosenLine, chosenRow) = (line, row);
        weaponModsView.SetSelectionFrame(line, row);
        UpdateView();
    }

    public void OnUpgradeButtonPressed()
    {
        if (!CanUpgrade) return;
        // The point is already spent when UpgradeMode raises ModsChangedEvent.
        weaponProgressionTracker.SpendProgressionPoint(currentWeaponName);
        weaponModsManager.UpgradeMode(currentWeaponName, chosenLine, chosenRow);
        instaledModLevels = weaponModsManager.GetInstaledModLevels(currentWeaponName);
        UpdateView();
    }

    public void OnBuyResetButtonPressed()
    {
        if (!CanReset) return;
        Pay(gemsForReset);
        weaponModsManager.ResetInstaledMods(currentWeaponName);
        // Goes together with the emptied grid: the spent points become free again, and points
        // bought earlier remain.
        weaponProgressionTracker.ResetSpendProgressionPoints(currentWeaponName);
        instaledModLevels = weaponModsManager.GetInstaledModLevels(currentWeaponName);
        UpdateView();
    }

    public void OnBuyLevelButtonPressed()
    {
        if (!CanBuyLevel) return;
        Pay(gemsForLevel);
        weaponProgressionTracker.ForcedLevelUp(currentWeaponName);
        UpdateView();
    }

    public void OnBuyPointButtonPressed()
    {
        if (!CanBuyPoint) return;
        Pay(gemsForPoint);
        weaponProgressionTracker.AddProgressionPoint(currentWeaponName);
        UpdateView();
    }

    public bool LineIsAvailable(int lineIndex) => Level - WeightOfLine * lineIndex > 0;

    private bool HasGems(int cost) => storageManager.Gems >= cost;
    /// <summary>
    /// Does not check the balance itself; the handlers call it only after a condition that includes
    /// HasGems.
    /// </summary>
    private void Pay(int gems) => storageManager.SetItemCount(SelectiveStringTagsContainer.Gems, storageManager.Gems - gems, false);

    private void UpdateView()
    {
        var level = instaledModLevels[chosenLine][chosenRow];
        weaponModsView.UpdateModDescription(weaponModsManager.GetModName(currentWeaponName, chosenLine, chosenRow),
            weaponModsManager.GetModDescription(currentWeaponName, chosenLine, chosenRow, level));
        weaponModsView.UpdateUpgradeButton(CanUpgrade);
        for (var line = 0; line < icons.Length; line++)
        {
            linesStatuses[line] = LineIsAvailable(line);
            for (var row = 0; row < icons[line].Length; row++)
                icons[line][row] = weaponModsManager.GetModIcon(currentWeaponName, line, row, instaledModLevels[line][row]);
        }
        weaponModsView.UpdateModsIcons(icons);
        weaponModsView.UpdateLinesStatuses(linesStatuses);
        weaponModsView.UpdateModsProgress(instaledModLevels, modsMaxLevels);
        weaponModsView.UpdateBuyLevelButton(CanBuyLevel, gemsForLevel);
        weaponModsView.UpdateBuyPointButton(CanBuyPoint, gemsForPoint);
        weaponModsView.UpdateResetButton(CanReset, gemsForReset);
        weaponModsView.UpdateWeaponProgress(Level, weaponProgressionTracker.FreeProgressionPoints(currentWeaponName),
            weaponProgressionTracker.CurrentExp(currentWeaponName), weaponProgressionTracker.ExpForLevelUp(currentWeaponName));
    }
}
