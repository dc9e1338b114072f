namespace Ostrel.Zelkor.Global;

/// <summary>
/// Remembers what the player has equipped, and saves every change. Listeners hear of a change after it is done.
/// </summary>
public interface ISlotsManager : IPostResolved,
    IEventController<SlotsEquipmentEvent, SlotsEquipmentEventParametrs>,
    IEventController<WeaponEquipmentEvent, WeaponEquipmentEventParametrs>,
    IEventController<ArchetypeEquipmentEvent, ArchetypeEquipmentEventParameters>
{
    /// <summary>Takes off what is in the way, then puts the item on.</summary>
    /// <param name="isGift">Whether the player got the item without asking for it. The weapon in his hand then stays there.</param>
    /// <exception cref="ArgumentException">It is equipped already, or cannot be equipped.</exception>
    void EquipItem(string itemID, bool isGift = false);

    /// <summary>Slots 0 to 2 are for active abilities, 3 to 5 for passive ones. An id that is no ability does nothing.</summary>
    void EquipAbilityInSlot(string abilityID, int slotIndex);

    /// <summary>Does nothing for what is not equipped. Skills stay.</summary>
    void UnequipItem(string itemID);

    bool IsItemEquipped(string itemID);

    /// <summary>
    /// Appends what counts as equipped; for an archetype only its weapons. An item to preview comes last, and the items that it would
    /// replace are left out.
    /// </summary>
    void GetAllEquippedItems(List<IInfo> allEquippedItems, string? itemIdForPreview = null);

    /// <summary>Appends all worn clothes, also under an archetype.</summary>
    void GetAllEquippedClothes(List<ClothesInfo> equipedClothes);

    ClothesInfo? GetClothInSlot(ClothesSlot slot);
    SupportItemInfo? GetSupportItemInSlot(SupportItemSlot slot);

    /// <summary>The ability in this slot. While the player is an archetype, it is one of the archetype's own.</summary>
    AbilityInfo? GetAbilityInSlot(int slotIndex);

    /// <summary>Adds each ability with its slot.</summary>
    void GetAllEqippedAbilities(Dictionary<AbilityInfo, int> abilitiesDict);
}
