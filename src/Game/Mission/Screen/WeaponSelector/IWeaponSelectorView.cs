namespace Ostrel.Zelkor.Mission;

/// <summary>The weapons at hand, to choose from while time stands still.</summary>
public interface IWeaponSelectorView : IView;

public interface IWeaponSelectorController : IBean
{
    /// <summary>Shows the equipped weapons and returns their number.</summary>
    int FillItems(WeaponItem[] items);

    WeaponSlot GetSelectedSlot();

    /// <summary>Whether the weapon of this slot has cartridges to count.</summary>
    bool GetWeaponAmmo(WeaponSlot slot, out PlayerWeaponAmmo weaponAmmo);

    void SelectItem(WeaponSlot slot);
}

/// <summary>The button of one slot.</summary>
public struct WeaponItem
{
    /// <summary>Whether this slot holds the weapon in hand.</summary>
    public bool isSelected;

    public WeaponSlot slot;
    public Element Background;
    public Pictogram Icon;
    public Text AmmoText;
    public Button Button;

    public void ToggleSelectedState(bool selected)
    {
        isSelected = selected;
        Background.Redraw();
    }
}
