/*
 * Draws the screen for choosing a body: the buttons, a title, a description and a mannequin in the
 * player's clothes. The controller calls CreateButton for each body and then UpdateView for the
 * selected one; a button calls back into the controller, which answers with UpdateView again.
 * ShowMannequin sets up the mannequin and equippedClothes, from OnFocus or UpdateView, whichever
 * comes first. OnFocusLost takes down mannequin and buttons, so CreateButton has to run again
 * before the next showing.
 */
namespace Ostrel.Zelkor.Global;

[PostResolveDependency]
public sealed class CustomizationUIView : BaseView, ICustomizationUIView, IBackButtonListener
{
    /// <summary>A template with a <see cref="TypeButtonView"/>.</summary>
    internal Template typeButton = null!;
    internal Template playerMannequin = null!;
    internal Element content = null!;

    /// <summary>The part of the screen in which the body is shown.</summary>
    internal Element playerviewRect = null!;
    internal Text typeTitle = null!, typeDescription = null!;

    [Inject] private ICustomizationUIController controller = null!;
    [Inject] private IPoolManager poolManager = null!;
    [Inject] private IShopPreviewManager shopPreviewManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IMenuToolbarView menuToolbarView = null!;
    [Inject] private ICanvasManager canvasManager = null!;

    private readonly Dictionary<PersType, TypeButtonView> buttons = [];
    private readonly List<ClothesInfo> equippedClothes = [];
    private ShopMannequin? mannequinInstance;

    public override IUIController? GetCurrentController() => controller;
    public override ViewType GetViewType() => ViewType.Content;

    public override void Open()
    {
        // When no choice is needed, the controller moves on to the scene view, and the rest of
        // Open, with the closing of the toolbar, is skipped.
        if (!controller.CustomizationNeeded())
        {
            controller.OpeningInterruption();
            return;
        }
        base.Open();
        menuToolbarView.Close();
    }

    public override void Close()
    {
        base.Close();
        if (this.IsAlive) shopPreviewManager.SetShopContainerActive(false);
    }

    /// <summary>The menu comes back with its toolbar.</summary>
    public void BackButtonClicked(bool isSceneContext) => canvasManager.OpenView(GlobalView.Menu);

    public void CreateButton(TypeInfo typeInfo, Action? action)
    {
        var made = typeButton.Create(parent: content.Object).Find<TypeButtonView>(inactive: true)!;
        made.Init(typeInfo, action);
        // The empty dictionary marks the first button, which gives the arrow keys a place to start
        // from.
        if (buttons.Count == 0) made.button.TakeFocus();
        // Each type may come only once: a second button would displace the first one here, and
        // OnFocusLost could then no longer destroy it.
        buttons[typeInfo.Type] = made;
    }

    public void OnSelectButtonClick() => controller.OnSelectButtonClick();

    public void UpdateView(TypeInfo typeInfo)
    {
        if (mannequinInstance is null) ShowMannequin();
        // First the defaults of the type, then the player's clothes from the list that
        // ShowMannequin has filled. Without a mannequin both steps are left out, but the texts and
        // buttons are still updated.
        mannequinInstance?.RedressToDefault(typeInfo.Type);
        mannequinInstance?.SetClothes(equippedClothes, typeInfo.Type);
        (typeTitle.Value, typeDescription.Value) = (typeInfo.Title, typeInfo.Description);
        foreach (var (type, button) in buttons) button.SetSelected(type == typeInfo.Type);
    }

    public override void OnFocus()
    {
        base.OnFocus();
        ShowMannequin();
    }

    public override void OnFocusLost()
    {
        base.OnFocusLost();
        if (mannequinInstance is not null)
        {
            // DeInit comes before StopShow, while the model is still on show. Clearing the field
            // afterwards lets the next ShowMannequin fetch a new one.
            mannequinInstance.DeInit();
            shopPreviewManager.StopShow();
            mannequinInstance = null;
        }
        foreach (var button in buttons.Values) button.Root.Destroy();
        buttons.Clear();
    }

    protected override void OnCheck() => Require(typeButton is not null && playerMannequin is not null && content is not null && playerviewRect is not null
        && typeTitle is not null && typeDescription is not null);

    private void ShowMannequin()
    {
        // OnFocus and UpdateView both come here, in either order; the second call must not start
        // another preview.
        if (mannequinInstance is not null) return;
        shopPreviewManager.ViewModel(playerMannequin, PreviewCategory.Customization, playerviewRect, false);
        mannequinInstance = shopPreviewManager.GetTargetModel()?.Find<ShopMannequin>();
        // The field stays null when there is no model, so the next call tries again.
        if (mannequinInstance is null) return;
        mannequinInstance.Init(poolManager, databaseManager, preferenceManager);
        // The list lives on between showings. It is emptied first so that clothes taken off in the
        // meantime do not linger.
        equippedClothes.Clear();
        slotsManager.GetAllEquippedClothes(equippedClothes);
        mannequinInstance.SetClothes(equippedClothes);
    }
}

/// <summary>A body that can be chosen.</summary>
public sealed class TypeButtonView : Behaviour, IPointerClick
{
    internal Button button = null!;
    internal Pictogram image = null!;

    private Action? action;

    public bool IsSelected { get; private set; }

    /// <summary>The object that was created for this body: the button and all around it.</summary>
    internal SceneObject Root { get; private set; } = null!;

    public void Init(TypeInfo type, Action? chosen)
    {
        (image.Icon, action) = (type.Icon, chosen);
        // This component has to sit directly below the top object of the template, because its
        // parent is taken for the whole tile that is destroyed later.
        Root = Object.Parent!;
    }

    public void SetSelected(bool isSelected)
    {
        IsSelected = isSelected;
        Need<Element>().Redraw();
    }

    void IPointerClick.OnPointerClick(Pointer pointer) => action?.Invoke();

    protected override void OnCheck() => Require(button is not null && image is not null);

    /// <summary>Arrow keys choose a body by moving to it. The pointer has to press it.</summary>
    protected override void OnCreate() => button.Reached += () => action?.Invoke();
}
