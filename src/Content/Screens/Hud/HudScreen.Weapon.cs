/*
 * Builds the lower part of the game screen: powers, supplies and the weapon in hand. Visible tiles
 * and working keys are often separate elements, because the key of a hidden element does not work
 * and the tiles come and go. The builders fill the fields of HandsFull, which then hides or dims
 * whole groups in each frame, so they have to run before its first frame. IdlePower and WeaponKeys
 * handle the finer states within the groups.
 */
using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

internal static partial class HudScreen
{
    /// <summary>
    /// The index ties everything together: input, button, idle plate and slot with the same number
    /// belong to one power. Reordering one of these arrays alone would show the wrong key or
    /// picture.
    /// </summary>
    private static Element Abilities(CommonGameView view)
    {
        view.abilityButtons = Array.ConvertAll(AbilityManager.UsedInputs, static input =>
        {
            var tile = ActionTile("bolt", input).Width(84).Show(false);
            var touch = tile.Object.Need<InputButton>();
            // The tile keeps its button for clicks but loses its key. The permanent row of keys
            // below listens for the same key, and one press would otherwise count twice.
            touch.Key = Keys.None;
            // The tile is already hidden here, so the search has to include inactive objects to
            // find its picture.
            return new AbilityButton(tile, touch, tile.Object.Find<Pictogram>(inactive: true)!);
        });
        // As wide as the ready tile, 84, so the row keeps its width when one takes the place of
        // the other.
        var idle = Array.ConvertAll(view.abilityButtons, static ability => Column(6, Fit.Middle,
            Icon("bolt", 44, Colours.Cream), Key(Controls.CapOf(ability.InputButton.Type))).Pad(6, 12, 6, 8)
                .Width(84).Height(96).On(Colours.Plate).Opacity(0.5f).Show(false));
        // Puts each idle plate beside its button: two powers give button 0, idle 0, button 1, idle
        // 1. As at most one of a pair is to be seen, each power keeps its place.
        var row = Row(12, [.. view.abilityButtons.Zip(idle).SelectMany(static (pair, _) => (Element[])[pair.First.Button, pair.Second])]);
        // The behaviours are attached to the row, which stays shown, and not to the plates that
        // they hide. Slot takes the value of i at once, so the loop does not change it later.
        for (var i = 0; i < idle.Length; i++) row.With(new IdlePower { Slot = i, Ready = view.abilityButtons[i].Button, Idle = idle[i] });
        // The buttons come and go with their targets. The keys always work: a quick player aims and presses at once, or presses while he still gets up.
        var keys = Row(0, [.. AbilityManager.UsedInputs.Select(static input => Gap(1).Named($"Key of {input}")
            .With(new InputButton { Type = input, RaiseOnUp = true, Key = Controls.KeyOf(input) }))]);
        return Layers(Lessons.Kicks(row, view.abilityButtons), keys.At(0, 0));
    }

    /// <summary>Dims the key of a power while it has no target.</summary>
    private sealed class IdlePower : Behaviour, IBean
    {
        internal required int Slot;
        internal required Element Ready, Idle;

        [Inject] private ISlotsManager slotsManager = null!;
        [Inject] private ICurrentActorProcessor currentActorProcessor = null!;

        /// <summary>
        /// Kept between changes of equipment, so that OnFrame does not have to ask for the slot
        /// again.
        /// </summary>
        private bool isOwned;

        protected override void OnStart()
        {
            slotsManager.AddListener<SlotsEquipmentEvent>(_ => Look(), EventContextType.Scene);
            // The listener reports only later changes. This call covers what is already equipped
            // at the start.
            Look();
        }

        /// <summary>
        /// Idle and ready plates exclude each other: when a target activates the ready tile, this
        /// one goes. In a vehicle it is hidden even if the power is owned.
        /// </summary>
        protected override void OnFrame() => Idle.Show(isOwned && !Ready.Object.IsActive && !currentActorProcessor.IsCurrentActorHasVehicle(out _));

        private void Look()
        {
            var power = slotsManager.GetAbilityInSlot(Slot);
            // The jetpack's key is shown only when the player has one.
            isOwned = power is { IsActiveAbility: true, NeedsGear: false };
            // An empty slot fails the pattern above, so power is not null once isOwned is true. A
            // power without a sprite leaves the picture as it was, at first the bolt.
            if (isOwned && power!.AbilityButtonSprite is { } sign) Idle.Object.Find<Pictogram>(inactive: true)!.Icon = sign;
        }
    }

    /// <summary>Medicine and other things that the player can use at once.</summary>
    private static Element Supplies(HandsFull calm)
    {
        // The gap lies inside the part that is hidden, so an absent pack leaves no hole. That is
        // why the row below has a spacing of 0.
        var pack = Row(0, Gap(12),
            Row(10, Icon("parachute", 30, Colours.Cream).Out(out Pictogram worn), Text("", Letters.Label, Colours.Cream).Out(out Text left))
                .Pad(14, 10).Height(50).On(Colours.Plate));
        // Parachutes, Tools and Energy are the outer elements, which HandsFull switches, while
        // each display is given the inner line. An item is seen only if both allow it, and neither
        // overwrites the other.
        return Row(0,
            Watched(pack, new PlayerEquipmentSupportItemDisplay
            {
                managedItemTypes = ["Item/Parachute/Infantry", "Item/Parachute/Controllable", "Item/Parachute/Glider", "Item/Parachute/Jetpack"],
                amountText = left,
                sign = worn,
                line = pack,
            }).Out(out calm.Parachutes),
            Supply("repair", "Item/RepairKit", InputType.UseRepaitKit).Out(out calm.Tools),
            Supply("healing", "Item/SmallMedkit", InputType.UseMedKit),
            Supply("vest", "Item/Armor", InputType.UseArmor),
            Supply("bolt", "Item/StaminaKit", InputType.UseStaminaKit).Out(out calm.Energy)).Named("Supplies");

        // The key is outside the watched part but inside the returned row. Running out of an item
        // therefore leaves the key working, while HandsFull switches off tile and key together, as
        // with the repair kit on foot.
        static Element Supply(string icon, string item, InputType input)
        {
            var tile = Row(10, Icon(icon, 30, Colours.Cream), Text("0", Letters.Label, Colours.Cream).Out(out Text count), Key(Controls.CapOf(input)))
                .Pad(14, 10).On(Colours.Plate).Named(item).Plays(input);
            // Leaves the key to the separate button below, so that one press is not raised twice.
            tile.Object.Need<InputButton>().Key = Keys.None;
            var place = Row(0, Gap(12), tile);
            // The key works without the tile, too: whoever has none left comes to the shop.
            var key = Gap(1).Named($"Key of {input}").With(new InputButton { Type = input, RaiseOnUp = true, Key = Controls.KeyOf(input) });
            return Row(0, key, Watched(place, new PlayerEquipmentItemDisplay { itemType = item, amountText = count, line = place }));
        }
    }

    private static Element Weapon(CommonGameView view, Action reload, HandsFull calm)
    {
        // Both exist before the layout, since the out arguments write into fields of display.
        var (display, events) = (new PlayerWeaponDisplay(), new PointerEvents());
        view.selectorImages = new Pictogram[5];
        // The pictures are made ahead of the plate, because the layout below spreads this array
        // into the selector's row.
        for (var i = 0; i < view.selectorImages.Length; i++) view.selectorImages[i] = Icon("fist", 78, Colours.Cream).Object.Need<Pictogram>();
        var next = new InputButton { Type = InputType.ChangeWeapon, Sensitivity = 1, RaiseOnUp = true, Key = Controls.KeyOf(InputType.ChangeWeapon) };

        // The coral "Reload" lies exactly over the plain one, so display.Blinker can colour the
        // word without moving anything. HandsFull gets the whole plate and lowers its opacity to
        // Unseen instead of hiding it, which keeps the weapon keys inside it working.
        var plate = Plate(Row(24,
            Column(8, Fit.Start,
                Row(6, Key(Controls.AllWeapons).With(Press(Controls.AllWeapons, view.ChooseWeapon)),
                    Hint(Controls.CapOf(InputType.ChangeWeapon), "Weapons").With(new Button { TakesFocus = false }).With(next)).Out(out var weapons),
                Note("The only one for now").Show(false).Out(out var only),
                Row(12, Key(Controls.Reload), Layers(Note("Reload"), Text("Reload", Letters.Small, Colours.Coral).Out(out display.Blinker)))
                    .With(Press(Controls.Reload, reload)).Named("Reload").Out(out var reloading)),
            Layers(
                Icon("fist", 96, Colours.Cream).Height(78).Out(out view.currentWeaponImage).Out(out display.weaponImage),
                Row(16, [.. view.selectorImages.Select(static image => image.Element)])
                    .Free().Out(out view.scrollableSelector).Out(out view.scrollableSelectorLayoutGroup).Show(false))
                .With(events).Named("Weapon"),
            Column(2,
                Row(8, Fit.End, Text("", Letters.Large(64), Colours.Cream).Out(out display.loadedText),
                    Text("", Letters.Number, Colours.Quiet).Out(out display.carriedText)),
                Bar(1, Colours.Cream, 6).Out(out Bar clip)).Out(out var ammunition)),
                Ends.Left).Named("In hand").Out(out view.changeWeaponButtonTransform).Out(out calm.Weapon);
        (view.currentWeaponEvents, display.fillAmmoSlider, display.ammoParts) = (events, clip, [reloading, ammunition]);
        (display.fullAmmoColor, display.mediumAmmoColor, display.lowAmmoColor) = (Colours.Cream, Colours.Cream, Colours.Coral);

        // The offer is a neighbour of the plate and not a part of it, so it stays visible when
        // HandsFull dims the weapon. The behaviours are attached last, when their fields are
        // filled.
        return Column(12, Fit.End,
            Plate(Row(12, Icon("bullets", 28, Colours.Sun), Text("Buy ammunition", Letters.Label, Colours.Cream),
                Icon("cash", 28, Colours.Sun).Out(out view.offerAmmoCurrency), Text("", Letters.Label, Colours.Sun).Out(out view.offerAmmoPrice),
                Key(Controls.BuyAmmunition, Cap.Loud)), Ends.Left)
                .With(Press(Controls.BuyAmmunition, view.BuyMaxRelevantAmmo)).Named("Buy ammunition").Enter(0).Out(out view.offerAmmoButton)
                .Show(false),
            plate.With(display).With(new WeaponKeys { Weapons = weapons, Only = only, Reload = reloading }));
    }

    /// <summary>Dims keys that would do nothing at the moment.</summary>
    private sealed class WeaponKeys : Behaviour, IBean
    {
        /// <summary>
        /// Above 0 on purpose: at opacity 0 the keys would stop working, while here they only look
        /// dim.
        /// </summary>
        private const float NotNow = 0.4f;

        internal required Element Weapons, Only, Reload;

        [Inject] private IInventoryManager inventoryManager = null!;

        protected override void OnFrame()
        {
            var isFree = inventoryManager.CanChangeWeapon();
            // With one weapon the hint is shown at 0.4, with two or more at full strength. While
            // changing is not allowed it is hidden, its keys with it, and the note takes its
            // place.
            Weapons.Show(isFree).Opacity(isFree && inventoryManager.GetEquippedWeapons().Count > 1 ? 1 : NotNow);
            Only.Show(!isFree);
            // Touches only the opacity. The same row is also in display.ammoParts, so whether it
            // is shown at all is left to the display.
            Reload.Opacity(inventoryManager.CanReload() && !inventoryManager.WeaponIsReloading() ? 1 : NotNow);
        }
    }
}
