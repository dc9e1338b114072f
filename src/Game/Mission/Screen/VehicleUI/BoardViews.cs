/*
 * Holds the panels for the skateboard and for the selfie stick. The first shows or hides its
 * elements as its callers ask; the second has none of its own and turns the back button into an
 * input event. Each hands its own controller to the base view.
 */
namespace Ostrel.Zelkor.Mission;

[PostResolveDependency]
public sealed class SkateboardView : BaseView, ISkateboardView
{
    internal Button interactButton = null!;
    internal Element shootButton = null!, crossHair = null!;

    [Inject] private ISkateboardUIController controller = null!;

    public override IUIController? GetCurrentController() => controller;
    public override ViewType GetViewType() => ViewType.Content;

    public void CrossHairToggle(bool state) => crossHair.Show(state);
    public void MainShootButtonToggle(bool state) => shootButton.Show(state);

    public void ToggleInteractButton(bool status) => interactButton.Element.Show(status);

    public void SetInteractButtonSprite(Icon? sprite)
    {
        // Null keeps the present picture. The search covers inactive objects too, so the icon can
        // be set while the button is hidden; the button must contain a Pictogram.
        if (sprite is not null) interactButton.Object.Find<Pictogram>(inactive: true)!.Icon = sprite;
    }

    protected override void OnCheck() => Require(interactButton is not null && shootButton is not null && crossHair is not null);
}

/// <summary>What is seen while the player photographs himself.</summary>
[PostResolveDependency]
public sealed class SelfieStickView : BaseView, ISelfieStickView, IBackButtonListener
{
    [Inject] private ISelfieStickUIController controller = null!;
    [Inject] private IInputManager inputManager = null!;

    public override IUIController? GetCurrentController() => controller;
    public override ViewType GetViewType() => ViewType.Content;

    /// <summary>Puts the stick away.</summary>
    public void BackButtonClicked(bool isSceneContext)
    {
        // Raised and released at once, so that one click counts as one press.
        inputManager.RaiseLogicalInputEvent(InputType.SelfieStick, true);
        inputManager.RaiseLogicalInputEvent(InputType.SelfieStick, false);
    }
}
