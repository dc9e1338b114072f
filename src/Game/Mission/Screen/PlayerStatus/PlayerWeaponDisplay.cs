/*
 * Draws the current weapon's picture, its cartridge counts and a gauge of how full the clip is.
 * PostResolved draws the state once and then listens for a change of weapon or of cartridges. A
 * new weapon goes through ShowWeapon, which sets isRangeWeapon and then calls ShowAmmo; a change
 * of cartridges goes straight to ShowAmmo, which relies on that flag.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Shows the weapon in hand, and the cartridges that are loaded and carried.</summary>
[PostResolveDependency(typeof(IInventoryManager))]
public sealed class PlayerWeaponDisplay : Behaviour, IBean, IPostResolved
{
    /// <summary>
    /// Shares of a full clip above which a colour applies. Of 30 cartridges, 19 give the full
    /// colour, 18 (exactly 0.6) the medium one and 9 (exactly 0.3) the low one.
    /// </summary>
    private const float MediumAmmoValuePercent = 0.6f;
    private const float LowAmmoValuePercent = 0.3f;

    internal Pictogram weaponImage = null!;

    /// <summary>The loaded and the carried cartridges.</summary>
    internal Text loadedText = null!, carriedText = null!;
    internal Gauge fillAmmoSlider = null!;

    /// <summary>Shown only for a weapon with cartridges.</summary>
    internal Element[] ammoParts = [];

    /// <summary>Shown when nothing is loaded.</summary>
    internal Element Blinker = null!;
    internal Colour fullAmmoColor, mediumAmmoColor, lowAmmoColor;

    [Inject] private IInventoryManager inventoryManager = null!;

    private bool isRangeWeapon;

    public void PostResolved()
    {
        ShowWeapon(inventoryManager.GetCurrentWeapon());
        inventoryManager.AddListener<ChangeCurrentWeaponEvent>(OnWeaponChanged, EventContextType.Scene);
        inventoryManager.AddListener<ChangeAmmoCountEvent>(OnAmmoChanged, EventContextType.Scene);
    }

    protected override void OnCheck() => Require(weaponImage is not null && loadedText is not null && carriedText is not null
        && fillAmmoSlider is not null && Blinker is not null);

    private void OnWeaponChanged(InventoryEventParametrs parametrs) => ShowWeapon(parametrs.WeaponParametrs.NewCurrentWeapon);

    private void OnAmmoChanged(InventoryEventParametrs parametrs)
    {
        var ammo = parametrs.AmmoParametrs;
        ShowAmmo(ammo.CurrentAmmoCount, ammo.TotalAmmoCount, ammo.CartridgeClipSize);
    }

    private void ShowWeapon(IWeapon? weapon)
    {
        weaponImage.Element.Show(weapon?.Icon is not null);
        if (weapon?.Icon is { } icon) weaponImage.Icon = icon;
        // The pattern fails for null as well, so an empty hand counts as no range weapon.
        isRangeWeapon = weapon is { WeaponType: not (WeaponType.Melee or WeaponType.LaserVision) };
        foreach (var part in ammoParts) part.Show(isRangeWeapon);
        // The 0 makes ShowAmmo ask the manager for the clip size.
        ShowAmmo(inventoryManager.GetLoadedAmmo(), inventoryManager.GetTotalAmmo(), 0);
    }

    /// <summary><c>clipSize</c> is 0 if the size of the clip is unknown.</summary>
    private void ShowAmmo(int loaded, int carried, int clipSize)
    {
        // Set before the return below, so that a change to a melee weapon also puts out a blinker
        // left on by an empty clip.
        Blinker.Show(isRangeWeapon && loaded < 1);
        if (!isRangeWeapon) return;
        if (loaded == IInventoryManager.InfinityCount && carried == loaded)
        {
            (loadedText.Value, carriedText.Value) = ("∞", "");
        }
        else
        {
            loadedText.Write(loaded);
            carriedText.Write(carried);
        }
        if (clipSize <= 0) clipSize = inventoryManager.GetCartridgeClipSize();
        // The cast keeps the division from dropping the fraction; an unknown clip size gives 0,
        // and so the low colour.
        var share = clipSize > 0 ? (float)loaded / clipSize : 0;
        fillAmmoSlider.Share = share;
        fillAmmoSlider.Colour = share > MediumAmmoValuePercent ? fullAmmoColor : share > LowAmmoValuePercent ? mediumAmmoColor : lowAmmoColor;
    }
}
