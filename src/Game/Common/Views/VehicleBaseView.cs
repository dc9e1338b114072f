/*
 * Turns calls about a vehicle's state into changes of the crosshair, the two weapon buttons, the
 * interact button and the beacon button. PostResolved stores the icons' starting colours, which
 * the cooldown calls later fade and restore, so it must run before them. OnCheck requires the
 * parts except the beacon button, whose calls do nothing when it is null. Both weapons share the
 * same private helpers for showing, fading and changing icons.
 */
namespace Ostrel.Zelkor.Common;

/// <summary>The common part of the heads-up displays of cars, tanks, mechs and aircraft: guns, the way out and the beacon lights.</summary>
public abstract class VehicleBaseView : BaseView, IVehicleView
{
    protected const float FadeCooldownAlpha = 0.5f;

    internal SceneObject crossHair = null!;

    /// <summary>The first icon on this button shows what a press would do.</summary>
    internal Button interactButton = null!;
    internal InputSwitchButton? beaconLightsButton;

    internal SceneObject mainShootButton = null!;
    internal Pictogram mainShootButtonIcon = null!;
    internal Image mainCooldownIcon = null!;
    private Colour mainShootButtonIconColor;

    internal SceneObject secondShootButton = null!;
    internal Pictogram secondButtonIcon = null!;
    internal Image secondCooldownIcon = null!;
    /// <summary>
    /// The full colour of secondButtonIcon, not of secondCooldownIcon.
    /// </summary>
    private Colour secondCooldownIconColor;

    public override void PostResolved()
    {
        // Collects the focus handlers and input callers; without it the components inside the view
        // would hear nothing of the focus.
        base.PostResolved();
        // Must be read before the first cooldown call, or a faded colour would be kept as the full
        // one.
        mainShootButtonIconColor = mainShootButtonIcon.Colour;
        secondCooldownIconColor = secondButtonIcon.Colour;
    }

    public virtual void CrossHairToggle(bool state) => Toggle(crossHair, state);
    public virtual void MainShootButtonToggle(bool state) => Toggle(mainShootButton, state);
    public virtual void SecondShootButtonToggle(bool state) => Toggle(secondShootButton, state);
    public virtual void MainShootCooldownToggle(float value) => Cool(mainShootButtonIcon, mainShootButtonIconColor, mainCooldownIcon, value);
    public virtual void SecondShootCooldownToggle(float value) => Cool(secondButtonIcon, secondCooldownIconColor, secondCooldownIcon, value);

    public virtual void SetMainShootButtonIcon(Icon? sprite) => SetIcon(mainShootButtonIcon, sprite);
    public virtual void SetSecondShootButtonIcon(Icon? sprite) => SetIcon(secondButtonIcon, sprite);

    public virtual void SetHaveBeaconLight(bool isHave)
    {
        if (beaconLightsButton is not null) Toggle(beaconLightsButton.Object, isHave);
    }

    public virtual void SetEnableBeaconLight(bool isEnable) => beaconLightsButton?.SetEnable(isEnable);

    public virtual void ToggleInteractButton(bool status) => Toggle(interactButton.Object, status);
    /// <summary>
    /// The search includes inactive objects because an earlier null icon may have hidden the
    /// pictogram. The button must contain one.
    /// </summary>
    public virtual void SetInteractButtonSprite(Icon? sprite) => SetIcon(interactButton.Object.Find<Pictogram>(inactive: true)!, sprite);

    protected override void OnCheck() => Require(crossHair is not null && interactButton is not null
        && mainShootButton is not null && mainShootButtonIcon is not null && mainCooldownIcon is not null
        && secondShootButton is not null && secondButtonIcon is not null && secondCooldownIcon is not null);

    private static void Toggle(SceneObject part, bool state) => part.Need<Element>().Show(state);

    /// <summary>A ready weapon has its full colour and nothing to wait for.</summary>
    private static void Cool(Pictogram icon, Colour colour, Image cooldown, float value)
    {
        // The comparison is exact, so 0.99 still fades the icon and a ready weapon must be
        // reported as 1.
        icon.Colour = value == 1 ? colour : colour.Share(FadeCooldownAlpha);
        // The remainder turns a full 1 into 0, so the cooldown image empties once the weapon is
        // ready: 0.75 stays 0.75, 1 gives 0.
        cooldown.Filled = Maths.Clamp01(value) % 1;
    }

    private static void SetIcon(Pictogram image, Icon? sprite)
    {
        image.Element.Show(sprite is not null);
        // Null only hides the image; the previous icon stays set underneath.
        if (sprite is not null) image.Icon = sprite;
    }
}
