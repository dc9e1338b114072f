namespace Ostrel.Zelkor.Global;

/// <summary>Something was equipped or taken off.</summary>
public class SlotsEquipmentEvent : BaseEvent;

public readonly record struct SlotsEquipmentEventParametrs(EquipmentType EquipmentType);

/// <summary>A weapon was equipped. It comes before the <see cref="SlotsEquipmentEvent"/> of the same change.</summary>
public class WeaponEquipmentEvent : BaseEvent;

/// <param name="Replaced">The weapon that was in the slot before.</param>
/// <param name="IsGift">Whether the player got the weapon without asking for it.</param>
public readonly record struct WeaponEquipmentEventParametrs(string WeaponName, WeaponInfo? Replaced = null, bool IsGift = false);

/// <summary>The player became an archetype, or, with an empty name, is none any more.</summary>
public class ArchetypeEquipmentEvent : BaseEvent;

public readonly record struct ArchetypeEquipmentEventParameters(string ArchetypeName);

public enum EquipmentType { None = 0, Cloth = 1, Weapon = 2, Skill = 3, Ability = 4, Support = 5, Archetype = 6 }
