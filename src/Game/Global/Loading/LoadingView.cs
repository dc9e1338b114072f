/*
 * Shows the loading screen by switching its own canvas on and off, and writes what the controller
 * hands it into the texts, pictures and slider. Open empties the screen, marks it as open and then
 * calls the controller's OnOpen, which fills it through SetHint, SetContent and SetLoadingPercent.
 * Close hides the canvas before it calls OnClose.
 */
namespace Ostrel.Zelkor.Global;

/// <summary>Lies above everything, so it shows and hides its own canvas instead of asking a panel manager.</summary>
[PostResolveDependency]
public sealed class LoadingView : Behaviour, ILoadingView
{
    private const string PercentagePostfix = "%";

    internal Canvas rootCanvas = null!;
    internal Image backgroundImage = null!, itemImage = null!;
    internal Element backgroundItemImage = null!;
    internal Slider loadingSlder = null!;
    internal Text loadingPercentText = null!, hintText = null!, itemNameText = null!, itemDescriptionText = null!;

    [Inject] private ILoadingUIController controller = null!;

    private bool isOpened;

    public void Open()
    {
        if (isOpened) return;
        // Emptying must come before OnOpen, or it would wipe out what the controller has just set.
        SetLoadingPercent(0);
        SetHint(null);
        SetContent(null, null, null, null);
        rootCanvas.IsEnabled = isOpened = true;
        GetCurrentController()?.OnOpen();
    }

    public void Close()
    {
        if (!isOpened) return;
        rootCanvas.IsEnabled = isOpened = false;
        GetCurrentController()?.OnClose();
    }

    public void SetHint(string? hint) => Show(hintText, hint);

    public void SetLoadingPercent(float percent)
    {
        // The slider gets the number unchanged, so its range from SetupSlider must be on the same
        // scale: with 0 to 100, a value of 42 fills 42 % and reads "42%".
        loadingSlder.Value = percent;
        loadingPercentText.Write($"{percent}{PercentagePostfix}");
    }

    public void SetContent(Picture? background, Picture? itemPicture, string? itemName, string? itemDescription)
    {
        backgroundImage.Picture = background;
        itemImage.Picture = itemPicture;
        // Without an item picture both the image and its backing disappear, which leaves the
        // background free.
        itemImage.Element.Show(itemPicture is not null);
        backgroundItemImage.Show(itemPicture is not null);
        Show(itemNameText, itemName);
        Show(itemDescriptionText, itemDescription);
    }

    /// <summary>
    /// The canvas setting has the opposite sense: drawing the scene means not hiding it.
    /// </summary>
    public void DrawBehind(bool isDrawn) => rootCanvas.HidesScene = !isDrawn;
    public void SetupSlider(float min, float max) => (loadingSlder.Min, loadingSlder.Max) = (min, max);

    /// <summary>
    /// Gives null if the controller is not an IUIController; Open and Close then skip their calls.
    /// </summary>
    public IUIController? GetCurrentController() => controller as IUIController;
    public SceneObject? GetGameObject() => Object;
    public ViewType GetViewType() => ViewType.Content;
    public bool IsOverlapFocus() => true;
    public bool IsActive() => isOpened;
    public void OnFocus() { }
    public void OnFocusLost() { }
    public void ResetInputCallers() { }

    protected override void OnCheck()
    {
        Require(rootCanvas is not null && backgroundImage is not null && itemImage is not null && backgroundItemImage is not null);
        Require(loadingSlder is not null && loadingPercentText is not null);
        Require(hintText is not null && itemNameText is not null && itemDescriptionText is not null);
    }

    /// <summary>
    /// Null and empty text both hide the whole element, so no blank line stays on the screen.
    /// </summary>
    private static void Show(Text line, string? text)
    {
        line.Value = text ?? "";
        line.Element.Show(!string.IsNullOrEmpty(text));
    }
}
