namespace Ostrel.Zelkor.Global;

[PostResolveDependency]
public sealed class MenuToolbarView : BaseView, IMenuToolbarView, IBackButtonListener
{
    internal Element continueButton = null!, goToMenuButton = null!, readyButton = null!, cancelButton = null!;
    internal Element? watchButton;

    [Inject] private IAdsManager adsManager = null!;
    [Inject] private IStation station = null!;
    [Inject] private IFreeCurrencyView freeCurrencyView = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private IMainUIView menuUIView = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IMenuToolbarController menuToolbarController = null!;

    private int musicID;
    private ToolbarType currentType;

    public override IUIController? GetCurrentController() => menuToolbarController;
    public override ViewType GetViewType() => ViewType.Toolbar;

    public override void Open() => Open(ToolbarType.Default);

    public void Open(ToolbarType type)
    {
        if (!IsOpened)
        {
            base.Open();
            musicID = soundManager.Play(SoundType.MenuMusic, 0);
        }
        else if (type == currentType)
        {
            return;
        }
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
        musicID = 0;
    }

    public void SetGoToMenuButtonStatus(bool status) => goToMenuButton.Show(status);
    public void SetQuestManager(IQuestManager questManager) => menuToolbarController.SetQuestManager(questManager);

    public void BackButtonClicked(bool isSceneContext) => GoToMenu();

    internal void Continue() => canvasManager.OpenSceneView();
    internal void GoToMenu() => menuUIView.Open();
    internal void WatchAdvertisement() => freeCurrencyView.Open(FreeCurrencyTab.Gems);

    internal void Ready()
    {
        canvasManager.OpenSceneView();
        menuToolbarController.OnReadyButtonClicked();
    }

    internal void Cancel()
    {
        menuToolbarController.OnCancelButtonClicked();
        canvasManager.OpenSceneView();
    }

    protected override void OnFrame()
    {
        if (IsOpened) watchButton?.Show(adsManager.IsRewardReady() && station.PaysViewers);
    }

    protected override void OnCheck() =>
        Require(continueButton is not null && goToMenuButton is not null && readyButton is not null && cancelButton is not null);
}
