/*
 * Shows and hides the interact button through the view that a subclass supplies. One flag holds
 * what callers want, another what is on screen, and the frame step brings the second in line with
 * the first. A press hides the button at once and stamps the time, which holds back only its
 * return.
 */
namespace Ostrel.Zelkor.Common;

/// <summary>What the interact button shows for one kind of thing.</summary>
public readonly record struct InteractSprite(InteractButtonType InteractButtonType, Icon Sprite);

/// <summary>Keeps the interact button from being pressed twice: it disappears at the press and comes back a second later, if it is still wanted.</summary>
public abstract class VehicleInteractUIController : BaseUIController, IVehicleInteractUIController
{
    private const float Cooldown = 1;

    internal InteractSprite[] interactButtonSprites = [];

    private bool wishedInteractButtonStatus = true;
    private bool currentInteractButtonStatus = true;
    private float lastInteractButtonChange;
    private InteractButtonType currentInteractButtonType;

    public virtual void InteractButtonCooldown()
    {
        lastInteractButtonChange = Time.Now;
        GetView().ToggleInteractButton(false);
        currentInteractButtonStatus = false;
    }

    protected override void OnFrame()
    {
        if (currentInteractButtonStatus == wishedInteractButtonStatus) return;
        // Only showing waits; a wish to hide goes through in the next frame. After a press at 10.0
        // a still wanted button returns in the first frame at 11.0 or later.
        if (wishedInteractButtonStatus && MathF.Abs(Time.Now - lastInteractButtonChange) < Cooldown) return;
        currentInteractButtonStatus = wishedInteractButtonStatus;
        GetView().ToggleInteractButton(currentInteractButtonStatus);
    }

    public virtual void ToggleInteractButton(bool status) => wishedInteractButtonStatus = status;

    public virtual void ChangeInteractButtonType(InteractButtonType newType)
    {
        if (currentInteractButtonType == newType) return;
        // The lookup throws for a type without a sprite before the type is stored, so a failed
        // change is not remembered and the next call tries again.
        GetView().SetInteractButtonSprite(SpriteOf(newType));
        currentInteractButtonType = newType;
    }

    protected abstract IVehicleInteractView GetView();

    private Icon SpriteOf(InteractButtonType type)
    {
        foreach (var (known, sprite) in interactButtonSprites)
            if (known == type) return sprite;
        throw new InvalidOperationException($"Sprite for interact button with type '{type}' not assigned.");
    }
}
