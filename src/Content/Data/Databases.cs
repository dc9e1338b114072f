/*
 * Gathers the record tables of the game into one DatabaseManager. Filled reads a property of each
 * record class, and those properties parse sheets and build their objects on the way, so a mistake
 * in a sheet can surface here as an exception. Some tables are not handed over here, such as the
 * wheel, the stars and the full-day rewards of DeedRecords.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>All records of the game. Each kind comes from a file of its own beside this one.</summary>
internal static class Databases
{
    /// <summary>
    /// Each access runs the whole build again and returns another manager, so keep the result
    /// instead of reading this repeatedly. A new kind of record needs a line here to reach the
    /// manager.
    /// </summary>
    public static DatabaseManager Filled => new()
    {
        abilityDatabase = AbilityRecords.All,
        achievementDatabase = DeedRecords.Achievements,
        ambientDatabase = AmbientRecords.All,
        ammoDatabase = WeaponRecords.Ammo,
        buffDatabase = SmallRecords.Buffs,
        bossDatabase = BossRecords.All,
        archetypeDatabase = ArchetypeRecords.All,
        carSoundDatabase = EngineVoices.All,
        carSpawnDatabase = DistrictRecords.Cars,
        clothesDatabase = ClothesRecords.All,
        collectionDatabase = SmallRecords.Collections,
        collectionSetDatabase = SmallRecords.CollectionSets,
        copSpawnDatabase = PoliceRecords.Pursuits,
        criminalActionDatabase = PoliceRecords.Crimes,
        currencyDatabase = SmallRecords.Currencies,
        dailyRewardsDatabase = DeedRecords.Weeks,
        dailyTaskDatabase = DeedRecords.Tasks,
        districtDatabase = DistrictRecords.All,
        hitAnimationDataBase = AnimationRecords.Flinches,
        itemDatabase = ItemRecords.All,
        modsDatabase = ModRecords.Mods,
        modsCompositionsDatabase = ModRecords.Grids,
        npcDatabase = NpcRecords.All,
        npcWeaponDatabase = NpcWeaponRecords.All,
        pedestrianAnimationSetDatabase = Passersby.Sets,
        pickupDatabase = PickupRecords.All,
        radioStationDatabase = RadioStations.All,
        shopPreviewAnimationsDatabase = AnimationRecords.Poses,
        soundDatabase = SoundRecords.All,
        specialRequirementsDatabase = RequirementRecords.All,
        statSkillDatabase = StatRecords.Skills,
        statTypeDatabase = StatRecords.Types,
        statusEffectDataBase = SmallRecords.StatusEffects,
        targetMarkDataBase = TargetMarks.All,
        transformerDatabase = Transformers.All,
        vehicleDatabase = VehicleRecords.All,
        vehicleColorsDatabase = SmallRecords.VehicleColours,
        voidZoneDatabase = VoidZoneRecords.All,
        weaponDatabase = WeaponRecords.Weapons,
        weaponProgressionCurveDatabase = ModRecords.Curves,
    };
}
