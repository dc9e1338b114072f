/*
 * Follows a single pointer from Press to Release. Update turns its sideways movement into an
 * offset of the strip and asks the controller for another weapon each time the offset passes half
 * an item. Release opens the selector if there was no pull, and Reset puts the strip back and ends
 * the press.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Lets the player change the weapon in hand by pulling a strip with all weapons sideways. A press without a pull opens the weapon selector
/// instead.
/// </summary>
internal sealed class WeaponStrip
{
    private const float MinDistanceToDrag = 10;

    private readonly CommonGameView view;
    private readonly ICommonGameUIController controller;
    private readonly IWeaponSelectorView weaponSelectorView;
    private readonly Vector2 startSelectorPos;
    private readonly float itemWidth, alphaPart;
    private readonly int centerImageIndex;

    private Pointer? downEventData;
    private int switchCount;

    public WeaponStrip(CommonGameView view, ICommonGameUIController controller, IWeaponSelectorView weaponSelectorView)
    {
        (this.view, this.controller, this.weaponSelectorView) = (view, controller, weaponSelectorView);
        startSelectorPos = view.scrollableSelector.AnchoredPosition;
        // The distance between the middles of two neighbouring images. At least one image must
        // exist.
        itemWidth = view.selectorImages[0].Element.Size.X + view.scrollableSelectorLayoutGroup.Gap;
        centerImageIndex = view.selectorImages.Length / 2;
        // The opacity lost with each step from the middle. Five images have their centre at 2 and
        // lose 0.5 a step: 0, 0.5, 1, 0.5, 0. Max prevents a division by zero when there is one
        // image.
        alphaPart = 1f / Math.Max(1, centerImageIndex);
        view.currentWeaponEvents.Down += Press;
        view.currentWeaponEvents.Up += Release;
    }

    public bool IsDragged { get; private set; }

    public void Press(Pointer pointer)
    {
        // A second finger is ignored until Reset clears the first.
        if (downEventData is null && controller.CanOpenWeaponSelectors()) downEventData = pointer;
    }

    public void Release(Pointer pointer)
    {
        // Also leaves here when no press is held, because null equals no pointer's id.
        if (downEventData?.Id != pointer.Id) return;
        if (!IsDragged || view.blockScrollableWeaponSelector) weaponSelectorView.Open();
        Reset();
    }

    public void Update()
    {
        if (downEventData is not { } pointer || view.blockScrollableWeaponSelector) return;
        if (!IsDragged && pointer.IsDragging && Vector2.Distance(pointer.Position, pointer.PressPosition) > MinDistanceToDrag)
        {
            IsDragged = true;
            Show(true);
            controller.RepaintScrollableSelector();
        }
        var scroll = ScrollOf(pointer);
        // With items 100 wide, a pull of 60 passes 50, so one weapon is switched and the scroll
        // becomes -40. The strip thus stays under the finger while its images stand for other
        // weapons. At most one switch happens per call; a longer pull catches up in the next ones.
        if (MathF.Abs(scroll) > itemWidth / 2)
        {
            switchCount += scroll > 0 ? 1 : -1;
            controller.ScrollableSelectorSwitch(scroll > 0);
            scroll = ScrollOf(pointer);
        }
        for (var i = 0; i < view.selectorImages.Length; i++) view.selectorImages[i].Element.Opacity(OpacityOf(i, scroll));
        view.scrollableSelector.AnchoredPosition = startSelectorPos + new Vector2(scroll, 0);
    }

    public void Reset()
    {
        (IsDragged, downEventData, switchCount) = (false, null, 0);
        view.scrollableSelector.AnchoredPosition = startSelectorPos;
        Show(false);
    }

    /// <summary>
    /// The pull in canvas units, less the items already switched past.
    /// </summary>
    private float ScrollOf(Pointer pointer) =>
        (pointer.Position.X - pointer.PressPosition.X) / view.currentWeaponImage.Canvas!.ScaleFactor - itemWidth * switchCount;

    /// <summary>Images near the middle are brighter.</summary>
    private float OpacityOf(int image, float scroll)
    {
        // With five images 100 wide and a scroll of 40, the change is 0.2: image 1 rises from 0.5
        // to 0.7 and the middle one falls from 1 to 0.8. At 50 both have 0.75, so the switch makes
        // no visible jump.
        var comesCloser = scroll > 0 && image < centerImageIndex || scroll < 0 && image > centerImageIndex;
        var change = alphaPart * MathF.Abs(scroll) / itemWidth;
        return Maths.Clamp01(1 - alphaPart * Math.Abs(image - centerImageIndex) + (comesCloser ? change : -change));
    }

    private void Show(bool isPulled)
    {
        view.scrollableSelector.Show(isPulled);
        view.currentWeaponImage.Opacity(isPulled ? 0 : 1);
    }
}
