/*
 * Builds the grid of weapon slots, with a row of key hints below it. The table places drives
 * everything: the position of a row gives its tile, its number key and its index in view.items.
 * Make creates the array of items first, then Place makes each tile and stores its parts in the
 * array, from which the tile later reads whether its weapon is selected.
 */
using System.Globalization;
using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>Shows all of the player's weapons, while time stands still.</summary>
[Screen(SceneNames.Mission, Order = 60)]
internal static class WeaponSelector
{
    /// <summary>
    /// The order matters: the first row gets key 1 and the ninth key 9, which the hints in Make
    /// name as fixed text. A change in the number of rows needs a change there, too.
    /// </summary>
    private static readonly (WeaponSlot Slot, string Icon, string Name)[] places =
    [
        (WeaponSlot.Fist, "fist", "Bare hands"), (WeaponSlot.Melee, "bat", "To strike with"), (WeaponSlot.Pistol, "pistol", "Pistol"),
        (WeaponSlot.SubMachineGun, "machine", "Machine pistol"), (WeaponSlot.Shotgun, "shotgun", "Shotgun"), (WeaponSlot.Rifle, "rifle", "Rifle"),
        (WeaponSlot.MachineGun, "machine", "Machine gun"), (WeaponSlot.Launcher, "launcher", "Heavy"), (WeaponSlot.LaserVision, "eye", "Eyes"),
    ];

    public static Element Make()
    {
        var view = new WeaponSelectorView { selectedWeaponIconColor = Colours.Sun, unselectedWeaponIconColor = Colours.Cream,
            items = new WeaponItem[places.Length] };
        // The grid's width is three tiles of 316 and two gaps of 10, together 968.
        return Layers(
            Evening.Ground(),
            Column(16, Fit.Middle,
                Grid(3, 10, [.. places.Select((place, i) => Place(view, i, place.Icon, place.Name))]).Width(3 * 316 + 20),
                Plate(Row(32, Hint("1", "to"), Hint("9", "Choose"), Hint(Controls.AllWeapons, "Back to the fight").With(Press(Controls.AllWeapons, view.Close)),
                    Row(12, Key(Controls.Shop), Note("Shop")).With(Shop(view))))).At(0.5f, 0.5f).Enter(0)).Named("Weapon selector").With(view);
    }

    /// <summary>
    /// Assigns and returns the same button, so the view knows the one that is attached to the hint.
    /// </summary>
    private static Button Shop(WeaponSelectorView view) => view.shopButton = new Button { Key = Controls.Shop, TakesFocus = false };

    private static Element Place(WeaponSelectorView view, int index, string icon, string name)
    {
        var number = (index + 1).ToString(CultureInfo.InvariantCulture);
        var button = new Button { Key = number };
        var tile = Layers(
            Icon(icon, 92, Colours.Cream).Out(out Pictogram sign).At(0.5f, 0.42f),
            Row(10, Key(number), Note(name).Out(out Text title), Room(), Text("", Letters.Label, Colours.Cream, Fit.End).Out(out Text ammo))
                .Pad(14, 0, 16, 10).At(0, 1))
            .Width(316).Height(172).Named(name).With(button).On((pen, place) =>
            {
                // Read when the tile is drawn, not when it is built, because the item is stored
                // only at the end of Place.
                var isInHand = view.items[index].isSelected;
                pen.Plate(place, Colours.Plate, Space.PanelCorner);
                pen.Facet(place, Colours.Cream.Share(0.03f), Space.PanelCorner);
                // The weapon in hand gets a tint and the focused tile an outline, so one tile can
                // show both.
                if (isInHand) pen.Plate(place, Colours.Sun.Share(0.16f), Space.PanelCorner);
                if (button.IsFocused) pen.Outline(place, Colours.Sun, 4);
            });
        button.Look(() =>
        {
            tile.Opacity(button.IsInteractable ? 1 : 0.6f);
            title.Colour = button.IsFocused ? Colours.Cream : Colours.Quiet;
        });
        view.items[index] = new() { slot = places[index].Slot, Background = tile, Icon = sign, AmmoText = ammo, Button = button };
        return tile;
    }
}
