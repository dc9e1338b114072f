/*
 * Connects the controls of the shortcuts panel to ICheatManager. Teleporting takes two steps:
 * OpenTeleportPanelClicked shows the map and gives it the focus, then DoTeleportClicked moves the
 * player, or CacnelTeleportClicked hides the map again. The quest and teleport shortcuts also
 * leave the menu through ICanvasManager.
 */
namespace Ostrel.Zelkor.Global;

public sealed class CheatView : BaseView, ICheatView
{
    /// <summary>The map to choose a place on, which works only while it has the focus.</summary>
    internal IFocusHandler mapCanvas = null!;
    internal Element mapPanel = null!;

    internal Toggle hpToggle = null!, staminaToggle = null!, infinityAmmoToggle = null!, freezeCopStarsToggle = null!;
    internal Button questCompleteButton = null!, questFailButton = null!, teleportButton = null!, resetCopsButton = null!, addCopStarButton = null!;

    [Inject] private ICheatManager cheatManager = null!;
    [Inject] private IMapManager mapManager = null!;
    [Inject] private ICanvasManager canvasManager = null!;

    /// <summary>
    /// There is no controller, because the handlers call the managers directly.
    /// </summary>
    public override IUIController? GetCurrentController() => null;
    public override ViewType GetViewType() => ViewType.Content;

    public override void Open()
    {
        base.Open();
        // Read once per opening, so the controls do not follow a mission that is loaded or
        // unloaded while the panel is open.
        var isGameActive = cheatManager.IsGameActive();
        // The controls for money and gems are not in this list, as those shortcuts can work
        // without a mission.
        foreach (var control in (ReadOnlySpan<Control>)[hpToggle, staminaToggle, infinityAmmoToggle, questCompleteButton, questFailButton,
            teleportButton, resetCopsButton, addCopStarButton, freezeCopStarsToggle]) control.IsInteractable = isGameActive;
    }

    public override void Close()
    {
        base.Close();
        // Closing the panel while the map is shown must also take the focus from the map. This
        // runs even if the map was never opened, so OnFocusLost can come without an OnFocus before
        // it.
        CacnelTeleportClicked();
    }

    public void FreezeHPValueChanged(bool value) => cheatManager.FreezeHp(value);
    public void FreezeStaminaValueChanged(bool value) => cheatManager.FreezeStamina(value);
    public void InfinityAmmoValueChanged(bool value) => cheatManager.ToggleInfinityAmmo(value);
    public void FreezeCopStars(bool value) => cheatManager.FreezeCopStars(value);
    public void GiveMoneyClicked() => cheatManager.GiveMoney();
    public void GiveGemsClicked() => cheatManager.GiveGems();
    public void GiveSPClicked() => cheatManager.GiveSP();
    public void ResetCopsClicked() => cheatManager.ResetCriminalPoints();
    public void AddCopStarClicked() => cheatManager.AddCriminalPoints();
    public void SelectFpsDebugMode(int index) => cheatManager.SelectFpsDebugMode(index);
    public void KillPlayer() => cheatManager.KillPlayer();
    public void CompleteDailyTask(int index) => cheatManager.CompleteDailyTask(index);

    public void QuestCompleteClicked()
    {
        // Leaves the menu first, so that time is running again when the quest ends.
        canvasManager.OpenSceneView();
        cheatManager.CompleteQuest();
    }

    public void QuestFailClicked()
    {
        canvasManager.OpenSceneView();
        cheatManager.FailQuest();
    }

    public void OpenTeleportPanelClicked()
    {
        mapPanel.Show();
        mapCanvas.OnFocus();
    }

    /// <summary>Takes the player to the middle of the map.</summary>
    public void DoTeleportClicked()
    {
        // The position has to be read while the map still has the focus. OpenSceneView closes the
        // content view that is open, and closing this one takes the focus away, so it comes last.
        cheatManager.Teleport(mapManager.MapViewportToWorldXZ(new(0.5f)));
        canvasManager.OpenSceneView();
    }

    public void CacnelTeleportClicked()
    {
        mapCanvas.OnFocusLost();
        mapPanel.Show(false);
    }

    protected override void OnCheck() => Require(mapPanel is not null && mapCanvas is not null
        && hpToggle is not null && staminaToggle is not null && infinityAmmoToggle is not null && freezeCopStarsToggle is not null
        && questCompleteButton is not null && questFailButton is not null && teleportButton is not null
        && resetCopsButton is not null && addCopStarButton is not null);
}
