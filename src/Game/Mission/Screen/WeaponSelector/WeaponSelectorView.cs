/*
 * Stops time while the player picks a weapon, and lets it run again on closing. Open has the
 * controller fill the buttons, then colours them from that result and pauses. A click on a slot
 * switches the weapon through the controller and closes the view, while the shop button closes it
 * before the shop opens.
 */
namespace Ostrel.Zelkor.Mission;

[PostResolveDependency]
public sealed class WeaponSelectorView : BaseView, IWeaponSelectorView, ITimeScaleChanger
{
    internal Colour selectedWeaponIconColor, unselectedWeaponIconColor;
    internal WeaponItem[] items = [];
    internal Button shopButton = null!;

    [Inject] private IWeaponSelectorController weaponSelectorController = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private ICommonGameUIController commonGameUiController = null!;
    [Inject] private ITimeScaleManager timeScaleManager = null!;

    public override IUIController? GetCurrentController() => null;
    public override ViewType GetViewType() => ViewType.PopUp;

    public override void PostResolved()
    {
        base.PostResolved();
        // The handler keeps the copy of the struct made here, so a slot changed later would not
        // reach it.
        foreach (var item in items) item.Button.Clicked += () => ItemClick(item.slot);
        shopButton.Clicked += ShopButtonClick;
    }

    public override void Open()
    {
        base.Open();
        // Must come before the loop, which copies each struct and reads the selection and the
        // interactable state set here.
        weaponSelectorController.FillItems(items);
        foreach (var item in items)
        {
            item.Icon.Colour = item.isSelected ? selectedWeaponIconColor : unselectedWeaponIconColor;
            // Follows the colour assignment, which would otherwise overwrite the alpha. Slots
            // without a weapon get 0.
            SetImageAlpha(item.Icon, item.Button.IsInteractable ? 1 : 0);
            if (item.isSelected) item.Button.TakeFocus();
        }
        timeScaleManager.Pause(this);
    }

    public override void Close()
    {
        base.Close();
        if (this.IsAlive) timeScaleManager.Resume(this);
    }

    public void ItemClick(WeaponSlot slot)
    {
        weaponSelectorController.SelectItem(slot);
        Close();
    }

    public void ShopButtonClick()
    {
        Close();
        canvasManager.OpenGlobalView(GlobalView.Shop);
        commonGameUiController.OpenShopOnEquippedWeapon();
    }

    public static void SetImageAlpha(Pictogram image, float alpha) => image.Colour = image.Colour.Share(alpha);

    protected override void OnCheck() => Require(items.Length > 0 && shopButton is not null);
}
