/*
 * Keeps the weapons that the player can switch between, the one in hand with its stats, ammunition
 * and reload, and passes key presses on to the usable items. Rebuild refills the list after each
 * change of stats and finds the held weapon again by its name; Take then recalculates it and tells
 * the listeners. A quest weapon or a vehicle's gun blocks switching and makes ammunition endless
 * until it is removed. A reload is only a point in time, which OnFrame or IsReloading completes
 * once it has passed. PostResolved has to run first, because it creates the calculator and the
 * first list.
 */
namespace Ostrel.Zelkor.Mission;

[PostResolveDependency(typeof(IDatabaseManager), typeof(ISlotsManager), typeof(IStorageManager), typeof(IStatsManager))]
public sealed class InventoryManager : Announcer<InventoryEvent, InventoryEventParametrs>, IInventoryManager, IPostResolved
{
    private const float UpdateFavoriteGunTime = 1, NoReload = -1;

    /// <summary>Seconds for which a reload is remembered that the player wanted while he lay on the ground or staggered.</summary>
    private const float EarlyReload = 4;

    private static readonly Dictionary<WeaponSlot, GameStatisticsType> favoriteWeaponType = new()
    {
        [WeaponSlot.Melee] = GameStatisticsType.FavoriteMelee,
        [WeaponSlot.Pistol] = GameStatisticsType.FavoritePistol,
        [WeaponSlot.SubMachineGun] = GameStatisticsType.FavoriteSMG,
        [WeaponSlot.Shotgun] = GameStatisticsType.FavoriteShotgun,
        [WeaponSlot.Launcher] = GameStatisticsType.FavoriteHeavy,
        [WeaponSlot.Rifle] = GameStatisticsType.FavoriteRifle,
    };

    /// <summary>Weapons that the player always has. They come before the equipped ones.</summary>
    internal List<string> defaultWeapons = [];

    internal UsableRepairKit usableRepairKit = null!;
    internal UsableArmor usableArmor = null!;
    internal UsableMedKit usableMedKit = null!;
    internal UsableStaminaKit usableStaminaKit = null!;
    internal UsableParachute usableInfantryParachute = null!, usableControllableParachute = null!, usableGlider = null!;

    /// <summary>
    /// The default weapons come first, so index 0 is one of them. Code that needs a weapon to fall
    /// back on relies on this.
    /// </summary>
    private readonly List<WeaponInfo> equippedWeapons = [];
    private readonly List<IInfo> allEquippedItems = [];

    /// <summary>What he last held himself and as each archetype.</summary>
    private readonly Dictionary<string, string> heldBy = [];

    private readonly SlowUpdateProc favoriteGunUpdateProc;
    private (InputType Type, Action<float> Action)[] inputs = [];
    private BaseUsableItem[] usables = [];
    private WeaponCalculator calculator = null!;

    /// <summary>
    /// An index into equippedWeapons, or -1 while a quest weapon is in hand that is not part of
    /// that list.
    /// </summary>
    private int currentWeaponIndex;
    /// <summary>
    /// The name outlives a rebuild of the list, while the index may then point to another weapon.
    /// Setting the name alone is enough to choose what the next Rebuild puts in hand.
    /// </summary>
    private string currentWeaponName = "", archetype = "";
    private WeaponInfo? currentWeapon;
    private ResultingWeapon? calculatedWeapon;
    /// <summary>
    /// Null for a weapon without cartridges. It holds no counts itself but reads and writes the
    /// storage, so copies of it do not go stale.
    /// </summary>
    private AmmoStock? ammo;
    /// <summary>
    /// The first is the time at which the running reload ends, or NoReload. The second is the time
    /// until which OnFrame tries to start a reload that was asked for too early.
    /// </summary>
    private float reloadStopTime = NoReload, reloadsUntil;
    private bool questWeaponEquiped, vehicleWeapon, infinityAmmo;

    [Inject] private WireboxContext context = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private IStatsManager statsManager = null!;
    [Inject] private IWeaponModsManager weaponModsManager = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private IInputManager inputManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private IPlayerWeaponManager playerWeaponManager = null!;
    [Inject] private INPCManager npcManager = null!;
    [Inject] private IShopUIController shopUIController = null!;
    [Inject] private ICommonGameView commonGameView = null!;

    public InventoryManager() : base(forgets: false) => favoriteGunUpdateProc = new(CountFavoriteWeapon, UpdateFavoriteGunTime);

    private bool IsInfinite => infinityAmmo || questWeaponEquiped || vehicleWeapon;

    public void PostResolved()
    {
        calculator = new(statsManager, weaponModsManager);
        usables = [usableRepairKit, usableArmor, usableMedKit, usableStaminaKit, usableInfantryParachute, usableControllableParachute, usableGlider];
        // The items get their dependencies here, before any input or frame can reach them.
        foreach (var item in usables) context.InjectDependenciesTo(item);
        Rebuild(default);

        // The three parachute items share one input, so a press reaches all of their handlers, and
        // each item's own CanUse decides whether it is used. The array is kept because OnDestroy
        // needs the same delegates to unsubscribe.
        inputs =
        [
            (InputType.ChangeWeapon, OnChangeWeapon), (InputType.HealTeamMate, OnHealTeammate),
            Use(InputType.UseRepaitKit, usableRepairKit), Use(InputType.UseArmor, usableArmor), Use(InputType.UseMedKit, usableMedKit),
            Use(InputType.UseStaminaKit, usableStaminaKit), Use(InputType.Parachute, usableInfantryParachute),
            Use(InputType.Parachute, usableControllableParachute), Use(InputType.Parachute, usableGlider),
        ];
        foreach (var (type, action) in inputs) inputManager.SubscribeToInputEvent(type, action, false);

        // The stats follow every change of equipment, and the weapons need them.
        statsManager.AddListener<StatsRecalculateEvent>(Rebuild, EventContextType.Scene);
        slotsManager.AddListener<WeaponEquipmentEvent>(OnWeaponEquipped, EventContextType.Scene);
        slotsManager.AddListener<ArchetypeEquipmentEvent>(OnArchetypeChange, EventContextType.Scene);
        storageManager.AddListener<StorageChangeCountEvent>(OnCountChange, EventContextType.Scene);
        currentActorProcessor.AddListener<PlayerActorChangeEvent>(OnActorChange, EventContextType.Scene);
        weaponModsManager.AddListener<ModsChangedEvent>(OnModsChange, EventContextType.Scene);
    }

    public IWeapon? GetCurrentWeapon() => calculatedWeapon;
    public WeaponInfo? GetCurrentWeaponInfo() => currentWeapon;
    public bool CanChangeWeapon() => !questWeaponEquiped && !vehicleWeapon;
    public bool WeaponIsReloading() => reloadStopTime > 0;
    /// <summary>
    /// While weapons can be changed this is the live list, which Rebuild clears and refills, so a
    /// caller must not alter it or count on it to stay the same.
    /// </summary>
    public List<WeaponInfo> GetEquippedWeapons() => CanChangeWeapon() || currentWeapon is null ? equippedWeapons : [currentWeapon];

    public WeaponInfo? GetEquippedWeapon() =>
        CanChangeWeapon() && currentWeaponIndex >= 0 && currentWeaponIndex < equippedWeapons.Count ? equippedWeapons[currentWeaponIndex] : currentWeapon;

    public void ReplaceWeapon(int weaponIndex)
    {
        if (weaponIndex == currentWeaponIndex || !CanChangeWeapon()) return;
        currentWeaponIndex = weaponIndex;
        Take(equippedWeapons[weaponIndex]);
    }

    /// <summary>
    /// Adding the count keeps the sum from going negative: with three weapons, left from index 0
    /// gives (0 - 1 + 3) % 3 = 2.
    /// </summary>
    public void SwitchWeapon(bool toRight) =>
        ReplaceWeapon((currentWeaponIndex + (toRight ? 1 : -1) + equippedWeapons.Count) % equippedWeapons.Count);

    public bool GetWeaponAmmo(int index, out PlayerWeaponAmmo weaponAmmo)
    {
        weaponAmmo = default;
        if (index < 0 || index >= equippedWeapons.Count || equippedWeapons[index] is not RangeWeaponInfo gun) return false;
        // For the gun in hand the loaded count comes from the storage through GetLoadedAmmo, for
        // the others from their own records, which Rebuild has synchronised.
        weaponAmmo = IsInfinite ? new(IInventoryManager.InfinityCount, IInventoryManager.InfinityCount)
            : new(storageManager.GetItemCount(gun.AmmoType), gun == currentWeapon ? GetLoadedAmmo() : gun.CartridgeAmmo);
        return true;
    }

    public void EquipQuestWeapon(string nameWeapon)
    {
        var weapon = databaseManager.GetInfo<WeaponInfo>(nameWeapon);
        questWeaponEquiped = true;
        // No index in the list equals -1, so ReplaceWeapon(0) does not take the weapon for
        // unchanged when the quest weapon is removed.
        currentWeaponIndex = -1;
        Take(weapon);
    }

    public void UnequipQuestWeapon()
    {
        if (!questWeaponEquiped) return;
        // The flag has to fall first, because ReplaceWeapon does nothing while CanChangeWeapon is
        // false.
        questWeaponEquiped = false;
        // In an armed vehicle the weapon is put into the player's hand when he gets out.
        if (vehicleWeapon) currentWeaponIndex = 0;
        else ReplaceWeapon(0);
    }

    public void EquipVehicleWeapon(string nameWeapon, List<Transform> muzzles, ShotSlot slot, bool isAimed)
    {
        ArgumentException.ThrowIfNullOrEmpty(nameWeapon);
        var weapon = databaseManager.GetInfo<WeaponInfo>(nameWeapon);
        // This is checked before the flag is set, so a wrong name leaves the player's weapon and
        // ammunition as they were.
        if (weapon.ShopCategory != ShopCategory.VehicleWeapon) throw new InvalidOperationException("Non Vehicle weapon!!!");
        vehicleWeapon = true;
        playerWeaponManager.EquipWeapon(calculator.CalculateWeapon(weapon), muzzles, slot, isAimed);
    }

    public void UnequipVehicleWeapon()
    {
        var wasArmed = vehicleWeapon;
        // Cleared before Take, so that CanChangeWeapon allows it and the event carries the real
        // counts and not the endless one. If a quest weapon is still equipped, it stays the
        // current weapon.
        vehicleWeapon = false;
        // The weapon in hand may have been taken off or improved meanwhile.
        if (wasArmed && CanChangeWeapon()) Take(equippedWeapons[currentWeaponIndex]);
        playerWeaponManager.UnequipWeapons();
    }

    public void ToggleInfinityAmmo(bool status) => infinityAmmo = status;

    public bool UseExtraUsable(string usableId)
    {
        foreach (var item in usables)
            if (item.ItemType == usableId || item == usableGlider && usableId == UsableType.Jetpack) return item.UseItself();
        return false;
    }

    /// <summary>
    /// Endless ammunition goes first. The laser vision has no clip: it counts as full while there
    /// is stamina for a shot and as empty otherwise. A weapon without cartridges gives 0.
    /// </summary>
    public int GetLoadedAmmo() => IsInfinite ? IInventoryManager.InfinityCount
        : calculatedWeapon is LaserVisionResultingWeapon ? playerManager.IsEnoughStaminaForAction(StaminaActionType.EyeLaser) ? IInventoryManager.InfinityCount
        : 0
        : ammo?.Loaded ?? 0;

    public int GetTotalAmmo() => IsInfinite ? IInventoryManager.InfinityCount : ammo?.Carried ?? 0;
    public int GetCartridgeClipSize() => !IsInfinite && calculatedWeapon is IRangeWeapon gun ? gun.CartridgeClipSize : IInventoryManager.InfinityCount;
    /// <summary>
    /// A reload blocks shooting until FinishReload has run, even if its time has already passed.
    /// </summary>
    public bool IsAvailableToShoot() => IsInfinite || ammo is not null && GetLoadedAmmo() > 0 && reloadStopTime == NoReload;

    public bool DecreaseAmmo(int value)
    {
        if (IsInfinite) return true;
        // It is all or nothing: with 2 loaded and 3 wanted, the clip keeps its 2.
        if (ammo is not { } stock || stock.Loaded < value) return false;
        SetLoaded(stock, stock.Loaded - value);
        Raise<ChangeAmmoCountEvent>(currentWeapon, new(stock.Loaded, stock.Carried, GetCartridgeClipSize()));
        // Both counts must be zero. A grenade with none loaded but one still carried is not used
        // up.
        if (stock.Gun.IsConsumableWeapon && stock.Loaded + stock.Carried == 0) UseUp(stock.Gun);
        return true;
    }

    /// <summary>
    /// With endless ammunition the loaded count and the clip size are both 999, so there is nothing
    /// to reload.
    /// </summary>
    public bool CanReload() =>
        calculatedWeapon is IRangeWeapon && GetTotalAmmo() > 0 && GetLoadedAmmo() != GetCartridgeClipSize() && currentActorProcessor.CurrentActorCanShoot();

    public bool StartReloading()
    {
        if (!CanReload() || calculatedWeapon is not IRangeWeapon gun)
        {
            // The wish is remembered only if the player's state prevents shooting. With a full
            // clip or nothing to load it is dropped, as waiting would not help.
            reloadsUntil = currentActorProcessor.CurrentActorCanShoot() ? 0 : Time.Now + EarlyReload;
            return WeaponIsReloading();
        }
        reloadsUntil = 0;
        // The speed is in reloads per second: 0.5 takes two seconds.
        reloadStopTime = Time.Now + 1 / gun.ReloadSpeed;
        Raise<StartReloadEvent>();
        return true;
    }

    public bool IsReloading()
    {
        if (WeaponIsReloading() && Time.Now <= reloadStopTime) return true;
        // A caller that asks between the end of the reload and the next frame finds the clip
        // already filled.
        if (reloadStopTime != NoReload) FinishReload();
        return false;
    }

    protected override void OnCheck()
    {
        // Rebuild clamps the index to the last weapon, and Math.Clamp throws if the list is empty.
        Require(defaultWeapons.Count > 0);
        Require(usableRepairKit is not null);
        Require(usableArmor is not null);
        Require(usableMedKit is not null);
        Require(usableStaminaKit is not null);
        Require(usableInfantryParachute is not null);
        Require(usableControllableParachute is not null);
        Require(usableGlider is not null);
    }

    protected override void OnStep() => favoriteGunUpdateProc.ProceedOnFixedUpdate();

    protected override void OnFrame()
    {
        if (WeaponIsReloading() && Time.Now >= reloadStopTime) FinishReload();
        // The wish is tried again each frame until it is fulfilled or its time is up.
        // StartReloading clears it.
        if (Time.Now < reloadsUntil && !WeaponIsReloading() && CanReload()) StartReloading();
        foreach (var item in usables) item.ProcessUpdate();
    }

    protected override void OnDestroy()
    {
        foreach (var (type, action) in inputs) inputManager.UnsubscribeFromInputEvent(type, action);
        weaponModsManager.RemoveListener<ModsChangedEvent>(OnModsChange, EventContextType.Scene);
    }

    private void Rebuild(StatsRecalculateEventParametrs change)
    {
        equippedWeapons.Clear();
        allEquippedItems.Clear();
        foreach (var name in defaultWeapons) equippedWeapons.Add(databaseManager.GetInfo<WeaponInfo>(name));
        slotsManager.GetAllEquippedItems(allEquippedItems);
        // A weapon that is both default and equipped is listed once, at its default place.
        foreach (var item in allEquippedItems)
            if (item is WeaponInfo weapon && !equippedWeapons.Contains(weapon)) equippedWeapons.Add(weapon);
        foreach (var weapon in equippedWeapons)
            if (weapon is RangeWeaponInfo gun) new AmmoStock(storageManager, gun).Synchronise();

        if (!questWeaponEquiped)
        {
            // If the held weapon is gone, the index stays but is clamped: index 4 in a list of
            // three becomes 2. With a vehicle's gun in use only the index is updated here, and
            // UnequipVehicleWeapon takes the weapon later.
            var same = equippedWeapons.FindIndex(weapon => weapon.GetName() == currentWeaponName);
            currentWeaponIndex = same >= 0 ? same : Math.Clamp(currentWeaponIndex, 0, equippedWeapons.Count - 1);
        }
        if (CanChangeWeapon()) Take(equippedWeapons[currentWeaponIndex]);
        Raise<ChangeClothEvent>();
    }

    /// <summary>
    /// Also runs for the weapon already in hand when its stats or modifications change; a running
    /// reload then goes on. The calculated weapon and the stock must both be set before SetLoaded,
    /// which writes to them.
    /// </summary>
    private void Take(WeaponInfo weapon)
    {
        if (weapon != currentWeapon) reloadsUntil = 0;
        // A reload ends when the player changes the gun.
        if (weapon != currentWeapon && reloadStopTime != NoReload)
        {
            AbortReloading();
            Raise<EndReloadEvent>();
        }
        currentWeapon = weapon;
        currentWeaponName = weapon.GetName();
        calculatedWeapon = calculator.CalculateWeapon(weapon);
        ammo = weapon is RangeWeaponInfo gun ? new(storageManager, gun) : null;
        // Copies the saved count into the newly calculated weapon. With endless ammunition this is
        // skipped, so the saved counts stay untouched.
        if (ammo is { } stock && !IsInfinite) SetLoaded(stock, stock.Loaded);
        shopUIController.SetWeaponInPlayerHand(CanChangeWeapon() ? currentWeaponName : "");
        Raise<ChangeCurrentWeaponEvent>(calculatedWeapon, new(GetLoadedAmmo(), GetTotalAmmo()));
    }

    /// <summary>
    /// The stock writes the count to the storage and to the gun's record. The calculated weapon has
    /// its own count, so any change of the clip must go through here to keep all three equal.
    /// </summary>
    private void SetLoaded(AmmoStock stock, int count)
    {
        stock.Loaded = count;
        if (calculatedWeapon is IRangeWeapon gun) gun.CartridgeAmmo = count;
    }

    private void AbortReloading() => reloadStopTime = NoReload;

    private void FinishReload()
    {
        // Ended before the events are raised, so a listener that calls IsReloading does not finish
        // the same reload again.
        AbortReloading();
        if (!IsInfinite && ammo is { } stock)
        {
            // With a clip of 30, 10 loaded and 15 carried, this leaves 25 loaded and none carried.
            stock.Fill(GetCartridgeClipSize());
            SetLoaded(stock, stock.Loaded);
        }
        Raise<ChangeAmmoCountEvent>(null, new(GetLoadedAmmo(), GetTotalAmmo()));
        Raise<EndReloadEvent>();
    }

    /// <summary>Removes a weapon with its last cartridge, such as the last grenade.</summary>
    private void UseUp(WeaponInfo weapon)
    {
        storageManager.SetItemCount(weapon.GetName(), 0, true);
        if (slotsManager.IsItemEquipped(weapon.GetName())) slotsManager.UnequipItem(weapon.GetName());
        ReplaceWeapon(0);
    }

    private (InputType, Action<float>) Use(InputType type, BaseUsableItem item) => (type, value =>
    {
        if (value != 1) return;
        // The shop is considered before the item is used, so using the last one does not open it.
        GoToShopWithout(item);
        item.UseItem();
    });

    private void GoToShopWithout(BaseUsableItem item)
    {
        if (item.ItemCount == 0 && item.GoToShopIfCountZero) commonGameView.OpenShopOnCurrentItem(item.ItemType);
    }

    private void OnChangeWeapon(float value)
    {
        if (value is 1 or -1) SwitchWeapon(toRight: value == 1);
    }

    private void OnHealTeammate(float value)
    {
        if (value != 1) return;
        GoToShopWithout(usableMedKit);
        // TakeOut does not check the count itself, so it must not be reached with none left.
        // UseItem is not called, because the kit heals the teammate and not the player.
        if (usableMedKit.ItemCount == 0) return;
        npcManager.RefreshTeammateHealth(usableMedKit.GetTeammateMedKitPower());
        usableMedKit.TakeOut();
    }

    /// <summary>
    /// If the player has chosen a weapon himself, puts it into his hand. A gift comes there only if it has replaced the weapon that he
    /// held.
    /// </summary>
    private void OnWeaponEquipped(WeaponEquipmentEventParametrs change)
    {
        if (!change.IsGift || change.Replaced?.GetName() == currentWeaponName) currentWeaponName = change.WeaponName;
    }

    private void OnArchetypeChange(ArchetypeEquipmentEventParameters change)
    {
        // The held weapon is stored under the old archetype before the name is replaced. Only the
        // name changes here; the next Rebuild puts the weapon in hand.
        heldBy[archetype] = currentWeaponName;
        archetype = change.ArchetypeName;
        currentWeaponName = heldBy.GetValueOrDefault(archetype, "");
    }

    private void OnCountChange(StorageEventParametrs change)
    {
        // Keeps the shown counts right when cartridges for the held gun come or go by other ways,
        // such as a purchase.
        if (ammo is { } stock && change.ItemId == stock.Gun.AmmoType) Raise<ChangeAmmoCountEvent>(null, new(GetLoadedAmmo(), GetTotalAmmo()));
    }

    private void OnActorChange(PlayerActorEventParametrs change)
    {
        // A gun that is used up, such as a grenade, keeps its reload when the player's actor
        // changes. For other weapons it is broken off and no cartridges move.
        if (calculatedWeapon is not IRangeWeapon { IsConsumableWeapon: true }) AbortReloading();
    }

    private void OnModsChange(ModsEventParametrs change)
    {
        // The calculated weapon is a snapshot, so the one in hand has to be calculated anew.
        // Others get their modifications when they are taken.
        if (change.ModedObjectName == currentWeaponName && CanChangeWeapon() && currentWeapon is not null) Take(currentWeapon);
    }

    private void CountFavoriteWeapon()
    {
        // Each run adds one for the weapon in hand, so the figure grows with the time it is held.
        // Slots without an entry in the table are not counted.
        if (currentWeapon is null || !favoriteWeaponType.TryGetValue(currentWeapon.WeaponSlot, out var statistic)) return;
        gameStatisticsManager.SendEventWithID(statistic, currentWeapon.TitleKey is "" ? currentWeapon.GetName() : currentWeapon.TitleKey, 1);
    }

    private void Raise<T>(IWeapon? weapon = null, AmmoEventParametrs count = default) where T : InventoryEvent =>
        Events.RaiseEvent<T>(new(new(weapon), count));
}
