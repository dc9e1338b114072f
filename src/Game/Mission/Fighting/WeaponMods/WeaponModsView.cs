/*
 * Shows the upgrade screen of one weapon and passes clicks on to the controller. Open gives the
 * controller the weapon's name before the screen opens; the controller then calls CreateModsField,
 * SetSelectionFrame and the Update methods. The cells stand in existingHelpers in the shape of the
 * level grids, so arrays passed to the Update methods must match the grid of the last
 * CreateModsField. Cells come from a pool and go back to it when the next grid is built.
 */
namespace Ostrel.Zelkor.Mission;

[PostResolveDependency]
public sealed class WeaponModsView : BaseView, IWeaponModsView
{
    internal Button upgradeButton = null!, buyLevelButton = null!, buyPointButton = null!, resetModsButton = null!;
    internal Text buyLevelCost = null!, buyPointsCost = null!, resetCost = null!;

    /// <summary>One for each line of the largest grid.</summary>
    internal Element[]
        lineHolders = [], // holds the line
        lineLabels = []; // says when a locked line opens

    internal Template modViewHelperPrefab = null!;

    /// <summary>One for each line; the last one also serves the lines beyond.</summary>
    internal Colour[] availableColors = [];

    internal Colour unavailableColor, plain, lacking;
    internal Text modNameField = null!, modDescriptionField = null!, weaponNameField = null!;
    internal Slider levelSlider = null!;
    internal Text levelField = null!, freePointsField = null!, experienceField = null!;

    /// <summary>Says where experience comes from, as long as there is more to get.</summary>
    internal Element experienceHint = null!;

    [Inject] private IPoolManager poolManager = null!;
    [Inject] private IWeaponModsUIController controller = null!;
    [Inject] private IWeaponProgressionTracker weaponProgressionTracker = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;

    private ModViewHelper[][] existingHelpers = [];
    /// <summary>
    /// Outlives the grid: when another weapon is opened, it still points to the cell chosen before.
    /// </summary>
    private int currentlySelectedLine, currentlySelectedRow;

    /// <summary>The upgrade with the frame around it.</summary>
    internal (int Line, int Row) Chosen => (currentlySelectedLine, currentlySelectedRow);

    public override IUIController? GetCurrentController() => controller;
    public override ViewType GetViewType() => ViewType.PopUp;

    public override void PostResolved()
    {
        base.PostResolved();
        upgradeButton.Clicked += controller.OnUpgradeButtonPressed;
        buyLevelButton.Clicked += controller.OnBuyLevelButtonPressed;
        buyPointButton.Clicked += controller.OnBuyPointButtonPressed;
        resetModsButton.Clicked += controller.OnBuyResetButtonPressed;
    }

    public void Open(string weaponName)
    {
        // UpdateLinesStatuses stops at the first locked line and leaves later labels alone, so a
        // label from the weapon shown before could stay visible.
        foreach (var label in lineLabels) label.Show(false);
        controller.SetCurrentWeaponName(weaponName);
        weaponNameField.Value = localizationManager.Translate(databaseManager.GetInfo<WeaponInfo>(weaponName).TitleKey);
        levelSlider.Max = weaponProgressionTracker.MaxAchievableLevel(weaponName);
        Open();
    }

    public void CreateModsField(int[][] instaledModLevels, int[][] modsMaxLevels)
    {
        foreach (var line in existingHelpers)
            foreach (var cell in line) poolManager.ReturnToPool(cell);
        existingHelpers = new ModViewHelper[instaledModLevels.Length][];
        for (var line = 0; line < existingHelpers.Length; line++)
        {
            existingHelpers[line] = new ModViewHelper[instaledModLevels[line].Length];
            for (var row = 0; row < existingHelpers[line].Length; row++)
            {
                var cell = existingHelpers[line][row] = poolManager.GetFromPool<ModViewHelper>(modViewHelperPrefab);
                // Each line of the grid needs a holder of its own, so lineHolders must be at least
                // as long as the largest grid.
                cell.Object.SetParent(lineHolders[line].Object, keepWorldPose: false);
                cell.Init(line, row, controller.ChooseMode, availableColors[Math.Min(line, availableColors.Length - 1)], unavailableColor);
                // A cell from the pool may still have the frame from its last use.
                cell.SelectionFrameActive(false);
                cell.UpdateProgress(instaledModLevels[line][row], modsMaxLevels[line][row]);
            }
        }
        // With 5 holders and a grid of 3 lines, holders 3 and 4 are hidden; a larger grid later
        // shows them again.
        for (var line = 0; line < lineHolders.Length; line++) lineHolders[line].Show(line < existingHelpers.Length);
    }

    public void SetSelectionFrame(int line, int row)
    {
        if (currentlySelectedLine < existingHelpers.Length && currentlySelectedRow < existingHelpers[currentlySelectedLine].Length)
            existingHelpers[currentlySelectedLine][currentlySelectedRow].SelectionFrameActive(false);
        existingHelpers[line][row].SelectionFrameActive(true);
        existingHelpers[line][row].button.TakeFocus();
        (currentlySelectedLine, currentlySelectedRow) = (line, row);
        // Comes after the new choice is stored, so that a label reading Chosen as it redraws gets
        // the new cell.
        foreach (var label in lineLabels) label.Redraw();
    }

    public void UpdateModsProgress(int[][] instaledModLevels, int[][] modsMaxLevels)
    {
        for (var line = 0; line < existingHelpers.Length; line++)
            for (var row = 0; row < existingHelpers[line].Length; row++)
                existingHelpers[line][row].UpdateProgress(instaledModLevels[line][row], modsMaxLevels[line][row]);
    }

    public void UpdateModsIcons(Icon?[][] icons)
    {
        for (var line = 0; line < existingHelpers.Length; line++)
            for (var row = 0; row < existingHelpers[line].Length; row++) existingHelpers[line][row].UpdateIcon(icons[line][row]);
    }

    /// <summary>After the last point, arrow keys go on from the upgrade that was improved.</summary>
    public void UpdateUpgradeButton(bool state)
    {
        // The focus moves before the button is disabled, and only if the button has it, so a
        // refresh does not pull the focus from another control.
        if (!state && upgradeButton.IsFocused) existingHelpers[currentlySelectedLine][currentlySelectedRow].button.TakeFocus();
        upgradeButton.IsInteractable = state;
    }

    public void UpdateBuyLevelButton(bool interactable, int cost) => Offer(buyLevelButton, buyLevelCost, interactable, cost);
    public void UpdateBuyPointButton(bool interactable, int cost) => Offer(buyPointButton, buyPointsCost, interactable, cost);
    public void UpdateResetButton(bool interactable, int cost) => Offer(resetModsButton, resetCost, interactable, cost);

    public void UpdateWeaponProgress(int weponLevel, int freePoints, int currentExp, int expForUp)
    {
        levelSlider.Value = weponLevel;
        levelField.Write(weponLevel);
        freePointsField.Write(freePoints);
        // 0 stands for the highest level, where nothing more is needed; otherwise the text reads
        // like 30/150.
        experienceField.Value = expForUp == 0 ? localizationManager.Translate("MAX") : $"{currentExp}/{expForUp}";
        experienceHint.Show(expForUp > 0);
    }

    public void UpdateModDescription(string modName, string modDescription) => (modNameField.Value, modDescriptionField.Value) = (modName, modDescription);

    /// <summary>Of the locked lines, only the first one says when it opens.</summary>
    public void UpdateLinesStatuses(bool[] statuses)
    {
        for (var line = 0; line < existingHelpers.Length; line++)
            foreach (var cell in existingHelpers[line]) cell.SetAvailable(statuses[line]);
        for (var line = 0; line < Math.Min(statuses.Length, lineLabels.Length); line++)
        {
            lineLabels[line].Show(!statuses[line]);
            if (!statuses[line]) return;
        }
    }

    protected override void OnCheck() =>
        Require(upgradeButton is not null && modViewHelperPrefab is not null && lineHolders.Length > 0 && availableColors.Length > 0);

    private void Offer(Button button, Text price, bool isInteractable, int cost)
    {
        button.IsInteractable = isInteractable;
        price.Write(cost);
        // The colour depends on the gems alone: at the highest weapon level the button is
        // disabled, yet its price stays plain if the player could pay it.
        price.Colour = storageManager.Gems < cost ? lacking : plain;
    }
}
