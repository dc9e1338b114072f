/*
 * Checks the game's records against the lists of ids in code, and against rules of sound, price,
 * shelf order, texts and models. The tests share one filled DatabaseManager and one table of id
 * lists, read by reflection when the class is first used. Some walk the raw entities of the
 * databases; those that use the manager's typed lookups call PostResolved first, each for itself,
 * so no test depends on another having run. Most gather the names of wrong records and hand them
 * to AssertNone, which prints them.
 */
using System.Reflection;

namespace Ostrel.Zelkor.Tests;

public sealed class RecordTests
{
    private static readonly DatabaseManager records = Databases.Filled;

    /// <summary>
    /// Maps the name of each public static field that is no constant to its list of ids. The names
    /// in Complete and in the InlineData must match these fields exactly, or the lookup throws. A
    /// field of another type would break the cast, and with it the set-up of the class.
    /// </summary>
    private static readonly IReadOnlyDictionary<string, IReadOnlyList<string>> categories = typeof(SelectiveStringTagsContainer)
        .GetFields(BindingFlags.Public | BindingFlags.Static).Where(field => !field.IsLiteral)
        .ToDictionary(field => field.Name, field => (IReadOnlyList<string>)field.GetValue(null)!);

    /// <summary>Categories whose ids all have a record.</summary>
    public static TheoryData<string, Type> Complete => new()
    {
        { "AbilityName", typeof(AbilityInfo) },
        { "Ammo", typeof(AmmoInfo) },
        { "Archetype", typeof(ArchetypeInfo) },
        { "Buff", typeof(BuffInfo) },
        { "Clothes", typeof(ClothesInfo) },
        { "Collection", typeof(CollectionInfo) },
        { "CollectionSet", typeof(CollectionSetInfo) },
        { "Currency", typeof(CurrencyInfo) },
        { "DailyTaskDifficultyContainers", typeof(DailyTaskDifficultyInfo) },
        { "Item", typeof(ItemInfo) },
        { "ModsCompositions", typeof(ModsComposition) },
        { "NPC", typeof(NPCInfo) },
        { "NPCWeapon", typeof(NPCWeaponInfo) },
        { "PedestrianAnimationSet", typeof(PedestrianAnimationSetInfo) },
        { "PickupName", typeof(PickupInfo) },
        { "ShopPreviewAnim", typeof(ShopPreviewAnimationInfo) },
        { "RewardWeekNames", typeof(RewardWeek) },
        { "SoundTypes", typeof(SoundInfo) },
        { "SpecialRequirement", typeof(SpecialRequirement) },
        { "StatSkill", typeof(StatSkillInfo) },
        { "StatType", typeof(StatTypeInfo) },
        { "StatusEffect", typeof(StatusEffectInfo) },
        { "TargetMarkNames", typeof(TargetMarkInfo) },
        { "Transformer", typeof(TransformerInfo) },
        { "Vehicle", typeof(VehicleInfo) },
        { "VehicleColorsName", typeof(VehicleColorsInfo) },
        { "VoidZoneNames", typeof(VoidZoneInfo) },
        { "Weapon", typeof(WeaponInfo) },
        { "WeaponProgressionCurves", typeof(WeaponProgressionCurveInfo) },
    };

    /// <summary>
    /// Has no assertion of its own: it fails only if PostResolved throws.
    /// </summary>
    [Fact]
    public void No_two_records_have_the_same_id() => records.PostResolved();

    /// <summary>
    /// Looks from the list to the records; Whatever_a_quest_may_want_is_in_the_lists looks the
    /// other way. Any id with "None" somewhere in it is passed over, not just an id that is exactly
    /// that.
    /// </summary>
    [Theory, MemberData(nameof(Complete))]
    public void Every_id_has_its_record(string category, Type type) =>
        AssertNone(categories[category].Where(id => !id.Contains("None")).Except(NamesOf(type)));

    /// <summary>Otherwise a quest that uses one of these ids would be refused.</summary>
    [Theory]
    [InlineData("NPC", typeof(NPCInfo))]
    [InlineData("PickupName", typeof(PickupInfo))]
    [InlineData("Transformer", typeof(TransformerInfo))]
    [InlineData("Vehicle", typeof(VehicleInfo))]
    [InlineData("Weapon", typeof(WeaponInfo))]
    public void Whatever_a_quest_may_want_is_in_the_lists(string category, Type type) => AssertNone(NamesOf(type).Except(categories[category]));

    /// <summary>
    /// IsInstanceOfType also accepts derived types, so a record counts for its base type as well.
    /// </summary>
    private static IEnumerable<string> NamesOf(Type type) =>
        records.Databases.SelectMany(database => database.GetEntities()).Where(type.IsInstanceOfType).Select(info => info.GetName());

    [Fact]
    public void Every_sound_that_code_names_exists()
    {
        var named = Constants(typeof(SoundType)).Except([SoundType.None]);
        AssertNone(named.Except(SoundRecords.All.entities.Select(info => info.GetName())));

        // Goes down through nested classes to any depth. GetRawConstantValue throws on a field
        // that is no constant, so SoundType and its public nested types may hold only string
        // constants as public fields.
        static IEnumerable<string> Constants(Type type) =>
            type.GetFields().Select(field => (string)field.GetRawConstantValue()!).Concat(type.GetNestedTypes().SelectMany(Constants));
    }

    [Fact]
    public void Sounds_that_nobody_stops_end_by_themselves()
    {
        // The sounds named one by one are kept by hand: another sound that is started and left
        // alone has to be added here. Those of blasts, void zones and ranged NPC weapons come in
        // with their records.
        HashSet<string> forgotten =
        [
            SoundType.WaterStream, SoundType.ElectricSpark, SoundType.PlasticHit, SoundType.MetalHit, SoundType.HitMetalBarrel,
            SoundType.Jumper, SoundType.LootableDrop,
            .. Explosions.All.Select(blast => blast.SoundType), .. VoidZoneRecords.All.entities.Select(zone => zone.SoundType),
            .. NpcWeaponRecords.All.entities.OfType<RangeNPCWeaponInfo>().Select(gun => gun.ShootSound),
        ];
        AssertNone(SoundRecords.All.entities.Where(info => forgotten.Contains(info.GetName())).Where(GoesOn).Select(info => info.GetName()));
    }

    /// <summary>Otherwise a car that honks once would honk for ever.</summary>
    [Fact]
    public void Only_loops_are_looped() => AssertNone(SoundRecords.All.entities
        .Where(info => info.source.Sample.Need<SoundSource>().Style.Loops)
        .Where(info => info.clips.Any(clip => Audio.Effects.Patches.TryGetValue(clip.Name, out var patch) && patch.LoopSeconds == 0))
        .Select(info => info.GetName()));

    /// <summary>
    /// Patch and source must agree in both directions. A patch with LoopSeconds 0.5 on a source
    /// that does not loop is listed, and so is one with 0 on a source that does. Clips without a
    /// patch are not judged.
    /// </summary>
    [Fact]
    public void Sounds_go_on_if_they_are_made_to_come_round() => AssertNone(
        from info in SoundRecords.All.entities
        where info.clips.Any(clip => Audio.Effects.Patches.TryGetValue(clip.Name, out var patch) && patch.LoopSeconds > 0 != GoesOn(info))
        select info.GetName());

    [Fact]
    public void Records_name_only_ids_that_exist()
    {
        var wrong = new List<string>();
        var known = records.Databases.SelectMany(database => database.GetEntities()).Select(info => info.GetName()).ToHashSet();
        // Each class up the chain is asked for its own fields only, because reflection does not
        // hand out the private fields of a base class, and inherited ones would otherwise be
        // reported twice. A marked field must hold a string or a sequence of strings; null ends
        // the test with an exception. An id passes if any record bears it, or if a category named
        // by the attribute lists it.
        foreach (var info in records.Databases.SelectMany(database => database.GetEntities()))
            for (var type = info.GetType(); type is not null; type = type.BaseType)
                foreach (var field in type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                    if (field.GetCustomAttribute<SelectiveStringAttribute>() is { } attribute)
                        foreach (var id in field.GetValue(info) is string one ? [one] : (IEnumerable<string>)field.GetValue(info)!)
                            if (!known.Contains(id) && !attribute.ValidTagsContainerName.Any(category => categories[category].Contains(id)))
                                wrong.Add($"{info.GetName()}: {field.Name} is \"{id}\"");
        AssertNone(wrong);
    }

    /// <summary>Whoever is missing here is missing in Districts.txt, or in this list of those whom one meets elsewhere: in quests, as police or guards, for sale.</summary>
    [Fact]
    public void People_and_vehicles_for_the_streets_are_in_some_district()
    {
        // These are beginnings of ids, not whole ids: "Zombie/" excuses all that starts with it,
        // and "NPC/BlackGangster3" would excuse an "NPC/BlackGangster30" too.
        string[] elsewhere =
        [
            "NPC/Police", "NPC/Soldier", "NPC/Tutorial/", "NPC/QuestActors/", "NPC/BlackGangster1Teammate", "NPC/BlackGangster3", "NPC/BossMaf",
            "NPC/SimpleMan3WithGun", "Zombie/", "Transformer/", "Vehicle/Special/", "Vehicle/Tutorial/", "Vehicle/Car/Police/", "Vehicle/Car/Ambulance",
            "Vehicle/Car/MonsterTruck", "Vehicle/Moto/Bicycle",
        ];
        var met = DistrictRecords.All.entities.SelectMany(static place => place.districts).SelectMany(static district =>
            district.NpcProbabilities.Select(static one => one.NpcName)
                .Concat(district.CarProbabilities.Select(static one => one.SpawnCar.VehicleName)));
        AssertNone(categories["NPC"].Concat(categories["Vehicle"]).Except(met).Where(id => !elsewhere.Any(id.StartsWith))
            .Select(static id => $"{id} is in no street: Districts.txt does not name it."));
    }

    /// <summary>
    /// Both ids are looked up in the lists only. That a listed sound has a record is the work of
    /// Every_id_has_its_record, whose table has no line for VisualEffect.
    /// </summary>
    [Fact]
    public void Every_blast_can_be_seen_and_heard() => AssertNone(Explosions.All
        .Where(blast => !categories["VisualEffect"].Contains(blast.EffectType) || !categories["SoundTypes"].Contains(blast.SoundType))
        .Select(blast => $"{blast.Type}"));

    [Fact]
    public void Every_reward_and_gift_can_be_given()
    {
        records.PostResolved();
        // The kit marks some ammunition with a prefix that is no part of the record's id, and
        // Level is a gift without a record.
        var given = records.GetAllInfoByType<CollectionInfo>().SelectMany(collection => collection.GetRewards()).Select(reward => reward.RewardName)
            .Concat(StartKit.All.Select(equip => equip.Name.Replace("CartridgedAmmo:", "")).Where(id => id != SelectiveStringTagsContainer.Level));
        // The lookup is the check: an id fails if GetInfo throws.
        Assert.All(given, id => records.GetInfo<IInfo>(id));
    }

    [Fact]
    public void Shelves_begin_with_what_beginners_can_buy()
    {
        records.PostResolved();
        foreach (var shelf in Enum.GetValues<ShopCategory>())
        {
            // Equal levels may follow each other: 1 1 3 passes, 1 3 2 fails. An empty shelf
            // passes.
            var levels = records.GetAllInfoByShopCategory<ShopItemInfo>(shelf).Select(item => item.LvlRequier).ToArray();
            Assert.True(levels.SequenceEqual(levels.Order()), $"{shelf}: {string.Join(' ', levels)}");
        }
    }

    [Fact]
    public void Filling_a_gun_costs_less_than_buying_it()
    {
        records.PostResolved();
        // Only guns with a price in the default currency can be compared with their ammunition
        // this way. With 30 rounds at 10 each, a gun for 300 is listed and one for 301 is not.
        AssertNone(records.GetAllInfoByType<RangeWeaponInfo>()
            .Where(gun => gun is { CurrencyPrice: > 0, CurrencyName: SelectiveStringTagsContainer.DefaultCurrency, IsConsumableWeapon: false })
            .Where(gun => gun.MaxAmmo * records.GetInfo<AmmoInfo>(gun.AmmoType).CurrencyPrice >= gun.CurrencyPrice)
            .Select(gun => gun.GetName()));
    }

    /// <summary>What can be carried is counted in whole things.</summary>
    [Fact]
    public void Every_level_of_a_larger_bag_makes_room_for_something()
    {
        records.PostResolved();
        foreach (var stat in records.GetAllInfoByType<ItemInfo>().Select(item => item.MaxCountStat).Where(stat => stat != StatTypes.None).Distinct())
        {
            var curve = records.GetInfo<StatTypeInfo>(stat).ValueCurve;
            // The cast cuts off fractions, so a step from 2.4 to 2.9 fails, while one from 2.9 to
            // 3.0 passes. Index 0 is the bag before its first level.
            for (var level = 1; level <= 5; level++) Assert.True((int)curve[level] > (int)curve[level - 1], $"{stat}, level {level}");
        }
    }

    [Fact]
    public void Every_thing_for_sale_has_a_title_and_a_description()
    {
        // The key is what stands before the first semicolon of a line.
        var texts = GameTexts.Find("EnLocalizationFile")!.Split('\n').Select(line => line.Split(';')[0]).ToHashSet();
        AssertNone(records.Databases.SelectMany(database => database.GetEntities()).OfType<ShopItemInfo>()
            .Where(item => item.ShopCategory != ShopCategory.DefaultCloth)
            .SelectMany(item => new[] { item.TitleKey, item.DescriptionKey }).Distinct().Except(texts));
    }

    [Fact]
    public void Every_model_can_be_made()
    {
        records.PostResolved();
        // Reading Sample is the whole test, and whatever it throws is the failure. Shop items and
        // NPC weapons may lack a model; for clothes and pickups null throws, and a pickup's model
        // needs a PickupObject besides.
        foreach (var item in records.GetAllInfoByType<ShopItemInfo>()) _ = item.ShopModel?.Sample;
        foreach (var clothes in records.GetAllInfoByType<ClothesInfo>()) _ = clothes.RiggedModelPrefab!.Sample;
        foreach (var pickup in records.GetAllInfoByType<PickupInfo>()) _ = pickup.ModelPrefab!.Sample.Need<PickupObject>();
        foreach (var weapon in records.GetAllInfoByType<NPCWeaponInfo>()) _ = weapon.GameplayModelPrefab?.Sample;
    }

    private static bool GoesOn(SoundInfo info) => info.source.Sample.Need<SoundSource>().Style.Loops;
    /// <summary>
    /// Runs through the sequence twice, for Any and for the message, so it must give the same items
    /// each time.
    /// </summary>
    private static void AssertNone(IEnumerable<string> wrong) => Assert.True(!wrong.Any(), string.Join("\n", wrong));
}
