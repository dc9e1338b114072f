/*
 * Runs the menu's toolbar: it swaps between two pairs of buttons by toolbar type, opens other
 * views from them and picks the music. Open only sets up the buttons; the music starts in OnFrame,
 * which compares the piece wanted for the current page with the one playing. Close stops the music
 * and clears that record, so the next opening starts afresh.
 */
namespace Ostrel.Zelkor.Global;

[PostResolveDependency]
public sealed class MenuToolbarView : BaseView, IMenuToolbarView, IBackButtonListener
{
    internal Element continueButton = null!, goToMenuButton = null!, readyButton = null!, cancelButton = null!;
    internal Element? watchButton;

    /// <summary>Chooses the music for a page.</summary>
    internal Func<IView?, string> musicOf = static _ => SoundType.MenuMusic;

    private const float MusicFade = 1.2f;

    [Inject] private IAdsManager adsManager = null!;
    [Inject] private IStation station = null!;
    [Inject] private IFreeCurrencyView freeCurrencyView = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private IMainUIView menuUIView = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IMenuToolbarController menuToolbarController = null!;
    [Inject] private IPanelManager panelManager = null!;

    private int musicID;
    /// <summary>
    /// Empty means that nothing was started since the last Close; otherwise it names the piece
    /// behind musicID.
    /// </summary>
    private string music = "";
    private ToolbarType currentType;

    public override IUIController? GetCurrentController() => menuToolbarController;
    public override ViewType GetViewType() => ViewType.Toolbar;

    public override void Open() => Open(ToolbarType.Default);

    public void Open(ToolbarType type)
    {
        // A closed toolbar is set up whatever its type, because currentType keeps its value after
        // Close.
        if (!IsOpened) base.Open();
        else if (type == currentType) return;
        currentType = type;
        var isDefault = type == ToolbarType.Default;
        continueButton.Show(isDefault);
        goToMenuButton.Show(isDefault);
        readyButton.Show(!isDefault);
        cancelButton.Show(!isDefault);
    }

    public override void Close()
    {
        base.Close();
        if (!this.IsAlive) return;
        soundManager.Stop(musicID);
        (musicID, music) = (0, "");
    }

    protected override void OnFrame()
    {
        if (!IsOpened) return;
        // Asked in every frame, so the button comes and goes with the reward while the toolbar is
        // open.
        watchButton?.Show(station.IsKnown && adsManager.IsRewardReady());
        var wanted = musicOf(panelManager.GetCurrentOpenedContentView());
        if (wanted == music) return;
        // The page opens after its toolbar, so the first piece waits until here.
        musicID = music == "" ? soundManager.Play(wanted, 0) : soundManager.CrossfadeTo(musicID, wanted, MusicFade);
        // Without this record, a piece would be started again in every frame.
        music = wanted;
    }

    /// <summary>
    /// Overrides what Open chose, until the type changes or the toolbar is opened anew.
    /// </summary>
    public void SetGoToMenuButtonStatus(bool status) => goToMenuButton.Show(status);
    public void SetQuestManager(IQuestManager questManager) => menuToolbarController.SetQuestManager(questManager);

    public void BackButtonClicked(bool isSceneContext) => GoToMenu();

    internal void Continue() => canvasManager.OpenSceneView();
    internal void GoToMenu() => menuUIView.Open();
    internal void WatchAdvertisement() => freeCurrencyView.Open(FreeCurrencyTab.Gems);

    internal void Ready()
    {
        // The scene view opens before the quest starts; Cancel resets the quest first.
        canvasManager.OpenSceneView();
        menuToolbarController.OnReadyButtonClicked();
    }

    internal void Cancel()
    {
        menuToolbarController.OnCancelButtonClicked();
        canvasManager.OpenSceneView();
    }

    protected override void OnCheck() =>
        Require(continueButton is not null && goToMenuButton is not null && readyButton is not null && cancelButton is not null);
}
