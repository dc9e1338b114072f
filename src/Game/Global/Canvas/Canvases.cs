namespace Ostrel.Zelkor.Global;

/// <summary>The menu's canvas. Open and close it through <see cref="ICanvasManager"/>.</summary>
public interface IGlobalCanvas : IBean
{
    void OpenGlobalView(GlobalView type);
    void CloseGlobalView();

    /// <summary>Makes room for a banner at the lower edge.</summary>
    void CalculateSizeForBanner(bool showBanner);

    /// <summary>In canvas units.</summary>
    Vector2 GetBannerPanelSize(bool showBanner);
}

/// <summary>The canvas of a mission, with the heads-up display and the panel of controls. After the menu the panel is as it was before.</summary>
public interface ISceneCanvas : IBean
{
    void OpenSceneView();
    void CloseSceneView();
    void OnOpenContentPanel();
}
