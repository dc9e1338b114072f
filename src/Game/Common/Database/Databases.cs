/*
 * Gives each kind of record its own database class, so that DatabaseManager can hold them as
 * separate fields and name the class when two ids collide. Storage and search come from Database;
 * the classes only fix the record type and, in a few cases, add a value that belongs to the whole
 * kind.
 */
namespace Ostrel.Zelkor.Common;

/// <summary>
/// A record type must implement IInfo to be used here. It must also be a class: a struct would
/// satisfy Database, but could not be listed as IDatabase&lt;IInfo&gt; in
/// DatabaseManager.Databases.
/// </summary>
public sealed class AbilityDatabase : Database<AbilityInfo>;
public sealed class AmbientDatabase : Database<LocationAmbient>;
public sealed class AmmoDatabase : Database<AmmoInfo>;
public sealed class ArchetypeDatabase : Database<ArchetypeInfo>;
public sealed class BossDatabase : Database<BossInfo>;
public sealed class BuffDatabase : Database<BuffInfo>;
public sealed class CarSoundDatabase : Database<CarSound>;
public sealed class CarSpawnDatabase : Database<CarForSpawn>;
public sealed class ClothesDatabase : Database<ClothesInfo>;
public sealed class CollectionDatabase : Database<CollectionInfo>;
public sealed class CollectionSetDatabase : Database<CollectionSetInfo>;
public sealed class CriminalActionsDB : Database<CriminalAction>;
public sealed class CurrencyDatabase : Database<CurrencyInfo>;
public sealed class HitAnimationDataBase : Database<HitAnimationInfo>;
public sealed class ItemDatabase : Database<ItemInfo>;
public sealed class NPCWeaponDatabase : Database<NPCWeaponInfo>;
public sealed class PickupDatabase : Database<PickupInfo>;
public sealed class RadioStationDatabase : Database<RadioStationInfo>;
public sealed class ShopPreviewAnimationsDatabase : Database<ShopPreviewAnimationInfo>;
public sealed class SoundDatabase : Database<SoundInfo>;
public sealed class StatSkillDatabase : Database<StatSkillInfo>;
public sealed class StatTypeDatabase : Database<StatTypeInfo>;
public sealed class StatusEffectDataBase : Database<StatusEffectInfo>;
public sealed class TransformerDatabase : Database<TransformerInfo>;
public sealed class VehicleColorsDatabase : Database<VehicleColorsInfo>;
public sealed class VehicleDatabase : Database<VehicleInfo>;
public sealed class VoidZoneDatabase : Database<VoidZoneInfo>;
public sealed class ModsCompositionsDatabase : Database<ModsComposition>;
public sealed class ModsDatabase : Database<BaseMod>;
public sealed class WeaponDatabase : Database<WeaponInfo>;
public sealed class WeaponProgressionCurveDatabase : Database<WeaponProgressionCurveInfo>;

public sealed class NPCDatabase : Database<NPCInfo>
{
    /// <summary>
    /// One value for the whole database, not a record, so the id index does not contain it. It is 0
    /// until assigned.
    /// </summary>
    internal int NPCLayer;
}

public sealed class DistrictDatabase : Database<LocationDistricts>
{
    /// <summary>
    /// As a constant it is compiled into the assemblies that use it, so they must be rebuilt when
    /// it changes.
    /// </summary>
    public const string DistrictNamePrefix = "District";
}
public sealed class TargetMarkDataBase : Database<TargetMarkInfo>;
