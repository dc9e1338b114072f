/*
 * Keeps what the player has equipped as item ids and saves each part as soon as it changes.
 * EquipItem and UnequipItem look up the record, hand it to the helper for its kind, and raise the
 * general event with the type that the helper returns; None means that nothing changed. Gadgets
 * and their weapons, and support items and their clothes, pull each other on or off, so one call
 * can run into another. An archetype only hides the player's own abilities and weapons from some
 * queries; they stay stored. PostResolved must run before items change or listeners are added.
 */
namespace Ostrel.Zelkor.Global;

[PostResolveDependency(typeof(IDatabaseManager), typeof(IPreferenceManager), typeof(ILoadSceneManager))]
public sealed class SlotsManager : Behaviour, ISlotsManager
{
    internal const int ActiveAbilitySlotsCount = 3;
    private const int PassiveAbilitySlotsCount = 3;

    private readonly Worn<ClothesInfo, ClothesSlot> clothes = new(StorageKeysContainer.EquippedClothes, static item => item.OccupiedSlots);
    private readonly Worn<WeaponInfo, WeaponSlot> weapons = new(StorageKeysContainer.EquippedWeapons, static item => [item.WeaponSlot]);
    private readonly Worn<SupportItemInfo, SupportItemSlot> supportItems = new(StorageKeysContainer.EquippedSupportItems, static item => item.ItemSlots);
    private HashSet<string> equippedSkills = [];
    /// <summary>
    /// Null and an empty string both mean a free slot: null in a new or lengthened array, an empty
    /// string after UnequipItem.
    /// </summary>
    private string?[] equippedAbilities = new string?[ActiveAbilitySlotsCount + PassiveAbilitySlotsCount];
    private string equippedArchetype = "";

    /// <summary>
    /// The three controllers are null until PostResolved makes them.
    /// </summary>
    private EventController<SlotsEquipmentEvent, SlotsEquipmentEventParametrs> eventController = null!;
    private EventController<WeaponEquipmentEvent, WeaponEquipmentEventParametrs> weaponEventController = null!;
    private EventController<ArchetypeEquipmentEvent, ArchetypeEquipmentEventParameters> archetypeEventController = null!;

    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;

    public void PostResolved()
    {
        eventController = new(loadSceneManager, autoUnloadSceneEvents: true);
        weaponEventController = new(loadSceneManager, autoUnloadSceneEvents: true);
        archetypeEventController = new(loadSceneManager, autoUnloadSceneEvents: true);

        clothes.Load(preferenceManager, databaseManager);
        supportItems.Load(preferenceManager, databaseManager);
        weapons.Load(preferenceManager, databaseManager);
        equippedSkills = preferenceManager.LoadValue(StorageKeysContainer.EquippedSkills, equippedSkills);
        var slots = equippedAbilities.Length;
        equippedAbilities = preferenceManager.LoadValue(StorageKeysContainer.EquippedAbilities, equippedAbilities);
        // A saved array of another length is cut or filled with null to six places, because Place
        // and EquipAbilityInSlot count on both halves being there.
        Array.Resize(ref equippedAbilities, slots);
        equippedArchetype = preferenceManager.LoadValue(StorageKeysContainer.EquippedArchetype, equippedArchetype);
    }

    public void EquipItem(string itemID, bool isGift = false)
    {
        var info = databaseManager.GetInfo<IInfo>(itemID);
        var isEquipped = IsItemEquipped(itemID);
        // An equipped item is turned away before a helper runs. Worn would find it in its own way
        // and report it as taken off, and PutOn would then drop the weapon of a gadget that is
        // still worn.
        var type = isEquipped ? EquipmentType.None : info switch
        {
            ClothesInfo item => PutOn(item),
            WeaponInfo weapon => Arm(weapon, isGift),
            StatSkillInfo => Learn(itemID),
            AbilityInfo ability => Place(ability),
            SupportItemInfo item => Strap(item),
            ArchetypeInfo => Become(itemID),
            _ => EquipmentType.None,
        };
        if (type == EquipmentType.None)
            throw new ArgumentException("Tried to equip unequippable", $"ItemId:{itemID}, NullInfo {info is null} AlreadyEquip {isEquipped}");
        Tell(type);
    }

    public void UnequipItem(string itemID)
    {
        // For clothes, weapons and support items the guard does the work as well as the test: Take
        // removes the item, saves, and returns false if it was not there. A failed guard falls
        // through to None.
        var type = databaseManager.GetInfo<IInfo>(itemID) switch
        {
            ClothesInfo item when clothes.Take(item, preferenceManager) => EquipmentType.Cloth,
            WeaponInfo weapon when weapons.Take(weapon, preferenceManager) => Disarm(weapon),
            AbilityInfo when Array.IndexOf(equippedAbilities, itemID) is >= 0 and var slot => SetAbility(slot, ""),
            SupportItemInfo item when supportItems.Take(item, preferenceManager) => Unstrap(item),
            ArchetypeInfo when equippedArchetype == itemID => Become(""),
            _ => EquipmentType.None,
        };
        if (type != EquipmentType.None) Tell(type);
    }

    public void EquipAbilityInSlot(string abilityID, int slotIndex)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(slotIndex);
        ArgumentOutOfRangeException.ThrowIfGreaterThanOrEqual(slotIndex, equippedAbilities.Length);
        if (databaseManager.GetInfo<IInfo>(abilityID) is not AbilityInfo) return;
        // Clears the slot where the ability sat, so that it does not fill two. A move from slot 0
        // to slot 2 therefore saves twice and raises two events.
        if (IsItemEquipped(abilityID)) UnequipItem(abilityID);
        Tell(SetAbility(slotIndex, abilityID));
    }

    /// <summary>
    /// No archetype is stored as an empty name, which an empty id must not match. What belongs to
    /// the archetype itself is not looked up here.
    /// </summary>
    public bool IsItemEquipped(string itemID) =>
        clothes.Has(itemID) || weapons.Has(itemID) || equippedSkills.Contains(itemID) || equippedAbilities.Contains(itemID)
        || supportItems.Has(itemID) || itemID.Length > 0 && equippedArchetype == itemID;

    public void GetAllEquippedItems(List<IInfo> allEquippedItems, string? itemIdForPreview = null)
    {
        var preview = string.IsNullOrEmpty(itemIdForPreview) ? null : databaseManager.GetInfo<IInfo>(itemIdForPreview);
        // A worn item that is previewed is in its own way, so the loop leaves it out and it
        // appears once, at the end.
        HashSet<IInfo> replaced = preview switch
        {
            ClothesInfo item => [.. clothes.InTheWayOf(item)],
            WeaponInfo weapon => [.. weapons.InTheWayOf(weapon)],
            SupportItemInfo item => [.. supportItems.InTheWayOf(item)],
            _ => [],
        };
        var archetype = Archetype;
        // Goes through the records and not the saved ids, so the order is the database's and an id
        // without a record is left out.
        foreach (var info in databaseManager.GetAllInfoByType<IInfo>())
            if ((archetype is null ? IsItemEquipped(info.GetName()) : archetype.Weapons.Contains(info.GetName())) && !replaced.Contains(info))
                allEquippedItems.Add(info);
        if (preview is not null) allEquippedItems.Add(preview);
    }

    public void GetAllEquippedClothes(List<ClothesInfo> equipedClothes)
    {
        foreach (var info in databaseManager.GetAllInfoByType<ClothesInfo>())
            if (clothes.Has(info.GetName())) equipedClothes.Add(info);
    }

    public ClothesInfo? GetClothInSlot(ClothesSlot slot) => clothes.In(slot);
    public SupportItemInfo? GetSupportItemInSlot(SupportItemSlot slot) => supportItems.In(slot);

    /// <summary>
    /// Null for a slot past the end of the list, for a free slot and for an id without a record.
    /// The index must not be negative.
    /// </summary>
    public AbilityInfo? GetAbilityInSlot(int slotIndex) =>
        Abilities is var abilities && slotIndex < abilities.Count && abilities[slotIndex] is { Length: > 0 } id
        && databaseManager.TryGetInfo<AbilityInfo>(id, out var ability) ? ability : null;

    /// <summary>
    /// The dictionary must not hold these abilities yet, because Add throws on a key that is there.
    /// </summary>
    public void GetAllEqippedAbilities(Dictionary<AbilityInfo, int> abilitiesDict)
    {
        for (var slot = 0; slot < Abilities.Count; slot++)
            if (GetAbilityInSlot(slot) is { } ability) abilitiesDict.Add(ability, slot);
    }

    public void AddListener<TA>(Action<SlotsEquipmentEventParametrs> action, EventContextType eventContextType) where TA : SlotsEquipmentEvent =>
        eventController.AddListener<TA>(action, eventContextType);
    public void RemoveListener<TR>(Action<SlotsEquipmentEventParametrs> action, EventContextType eventContextType) where TR : SlotsEquipmentEvent =>
        eventController.RemoveListener<TR>(action, eventContextType);
    public void AddListener<TA>(Action<WeaponEquipmentEventParametrs> action, EventContextType eventContextType) where TA : WeaponEquipmentEvent =>
        weaponEventController.AddListener<TA>(action, eventContextType);
    public void RemoveListener<TR>(Action<WeaponEquipmentEventParametrs> action, EventContextType eventContextType) where TR : WeaponEquipmentEvent =>
        weaponEventController.RemoveListener<TR>(action, eventContextType);
    public void AddListener<TA>(Action<ArchetypeEquipmentEventParameters> action, EventContextType eventContextType) where TA : ArchetypeEquipmentEvent =>
        archetypeEventController.AddListener<TA>(action, eventContextType);
    public void RemoveListener<TR>(Action<ArchetypeEquipmentEventParameters> action, EventContextType eventContextType) where TR : ArchetypeEquipmentEvent =>
        archetypeEventController.RemoveListener<TR>(action, eventContextType);

    private IReadOnlyList<string?> Abilities => Archetype?.Abilities ?? (IReadOnlyList<string?>)equippedAbilities;
    private ArchetypeInfo? Archetype => databaseManager.TryGetInfo<ArchetypeInfo>(equippedArchetype, out var info) ? info : null;

    private void Tell(EquipmentType type) => eventController.RaiseEvent<SlotsEquipmentEvent>(new(type));

    /// <summary>
    /// Put has removed the old pieces before the loop runs, so Disarm finds the gadget gone and
    /// does not take it off again.
    /// </summary>
    private EquipmentType PutOn(ClothesInfo item)
    {
        // A gadget's weapon goes with it.
        foreach (var gone in clothes.Put(item, preferenceManager))
            if (gone is GadgetClothesInfo { WeaponName: { Length: > 0 } weapon } && IsItemEquipped(weapon)) UnequipItem(weapon);
        return EquipmentType.Cloth;
    }

    private EquipmentType Arm(WeaponInfo weapon, bool isGift)
    {
        var gone = weapons.Put(weapon, preferenceManager);
        // A weapon has one slot, so at most one other gives way and the first entry is the whole
        // answer.
        weaponEventController.RaiseEvent<WeaponEquipmentEvent>(new(weapon.GetName(), gone.FirstOrDefault(), isGift));
        // EquipItem throws for a gadget that is already on, hence the check. Its Cloth event comes
        // before the general event for the weapon.
        if (GadgetOf(weapon) is { } gadget && !IsItemEquipped(gadget)) EquipItem(gadget);
        return EquipmentType.Weapon;
    }

    private EquipmentType Disarm(WeaponInfo weapon)
    {
        if (GadgetOf(weapon) is { } gadget && IsItemEquipped(gadget)) UnequipItem(gadget);
        return EquipmentType.Weapon;
    }

    private static string? GadgetOf(WeaponInfo weapon) => weapon is LaserVisionWeaponInfo { ClothesName: { Length: > 0 } gadget } ? gadget : null;

    private EquipmentType Learn(string skill)
    {
        equippedSkills.Add(skill);
        preferenceManager.SaveValue(StorageKeysContainer.EquippedSkills, equippedSkills);
        return EquipmentType.Skill;
    }

    /// <summary>The first free slot for abilities of this kind. If all are full, the first ability falls out and the others move up.</summary>
    private EquipmentType Place(AbilityInfo ability)
    {
        var start = ability.IsActiveAbility ? 0 : ActiveAbilitySlotsCount;
        // The span is a view of the stored array, so the shift below changes it in place and
        // SetAbility saves it together with the new id.
        var half = equippedAbilities.AsSpan(start, ability.IsActiveAbility ? ActiveAbilitySlotsCount : PassiveAbilitySlotsCount);
        for (var slot = 0; slot < half.Length; slot++)
            if (string.IsNullOrEmpty(half[slot])) return SetAbility(start + slot, ability.GetName());
        // With passive abilities a, b, c in slots 3 to 5, the copy leaves b, c, c. The new d then
        // goes to slot 3 + 3 - 1 = 5, which gives b, c, d.
        half[1..].CopyTo(half);
        return SetAbility(start + half.Length - 1, ability.GetName());
    }

    private EquipmentType SetAbility(int slot, string ability)
    {
        equippedAbilities[slot] = ability;
        preferenceManager.SaveValue(StorageKeysContainer.EquippedAbilities, equippedAbilities);
        return EquipmentType.Ability;
    }

    private EquipmentType Strap(SupportItemInfo item)
    {
        supportItems.Put(item, preferenceManager);
        var worn = databaseManager.GetInfo<ClothesInfo>(item.GetClothName());
        // PutOn is called directly, so the clothes that come with the item raise no Cloth event of
        // their own.
        if (!clothes.Has(worn.GetName())) PutOn(worn);
        return EquipmentType.Support;
    }

    private EquipmentType Unstrap(SupportItemInfo item)
    {
        // The result of Take is not needed: the clothes may have been taken off or replaced
        // before.
        clothes.Take(databaseManager.GetInfo<ClothesInfo>(item.GetClothName()), preferenceManager);
        return EquipmentType.Support;
    }

    /// <summary>
    /// An empty name ends the archetype. The archetype event comes before the general one, which
    /// the caller raises after the return.
    /// </summary>
    private EquipmentType Become(string archetype)
    {
        equippedArchetype = archetype;
        preferenceManager.SaveValue(StorageKeysContainer.EquippedArchetype, archetype);
        archetypeEventController.RaiseEvent<ArchetypeEquipmentEvent>(new(archetype));
        return EquipmentType.Archetype;
    }
}
