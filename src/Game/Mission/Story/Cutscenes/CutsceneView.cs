namespace Ostrel.Zelkor.Mission;

/// <summary>The only view that stays on the screen during a cut scene.</summary>
[PostResolveDependency]
public sealed class CutsceneView : BaseView, ICutsceneView
{
    internal Button skipButton = null!;

    [Inject] private ICutsceneUIController cutsceneUiController = null!;

    public override IUIController GetCurrentController() => cutsceneUiController;

    /// <summary>Banners stay when the rest of the screen is hidden.</summary>
    public override ViewType GetViewType() => ViewType.Banner;

    public override void Open()
    {
        base.Open();
        skipButton.ClearClicked();
        skipButton.Element.Show(false);
    }

    public void ActivateSkipButton(Action onButtonClick)
    {
        if (skipButton.Object.IsActive) return;
        skipButton.Clicked += onButtonClick;
        skipButton.Element.Show();
    }

    protected override void OnCheck() => Require(skipButton is not null);
}

public sealed class CutsceneUIController : BaseUIController, ICutsceneUIController, IUIHider
{
    [Inject] private ICutsceneView cutsceneView = null!;
    [Inject] private IPanelManager panelManager = null!;

    private int hides;

    public void HideUi()
    {
        // The view has to open first, because no view can appear while the screen is hidden.
        if (hides++ == 0) cutsceneView.Open();
        panelManager.HideUI(this);
    }

    public void UnHideUi()
    {
        panelManager.UnhideUI(this);
        if (--hides == 0) cutsceneView.Close();
    }

    public void ActivateSkipButton(Action onButtonClick) => cutsceneView.ActivateSkipButton(onButtonClick);
}
