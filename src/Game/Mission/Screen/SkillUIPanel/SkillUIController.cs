/*
 * Builds the list of skills from the database and carries out their purchase. PostResolved gathers
 * the single-level records into one SkillInfo per skill, sorted within its category, and OnOpen
 * adds the translated texts. The view then reports the chosen category, skill or purchase, and the
 * controller answers through the view's Update methods. Both work on the same SkillInfo objects,
 * so CurrentUpgrade has to be refreshed here after a purchase before the skill is shown again.
 */
using System.Globalization;

namespace Ostrel.Zelkor.Mission;

[PostResolveDependency(typeof(IDatabaseManager), typeof(IStorageManager), typeof(ILocalizationManager))]
public sealed class SkillUIController : BaseUIController, ISkillUIController, IPostResolved
{
    private const char SkillNamePartsSeparator = '/';
    private const string SkillNameLvlPrefix = "lvl";

    private static readonly ShopCategory[] skillCategories =
    [
        ShopCategory.SkillCommon, ShopCategory.SkillPower, ShopCategory.SkillDefence, ShopCategory.SkillStamina, ShopCategory.SkillCarControl,
        ShopCategory.SkillMeleeWeapon, ShopCategory.SkillPistols, ShopCategory.SkillRifles, ShopCategory.SkillSubMachineGuns,
        ShopCategory.SkillMachineGuns, ShopCategory.SkillLaunchers, ShopCategory.SkillShotguns, ShopCategory.SkillUniqeGuns,
    ];

    [Inject] private ISkillView skillShopView = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private ILocalizationManager localisationManager = null!;
    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private IAdsManager adsManager = null!;

    private readonly Dictionary<ShopCategory, List<SkillInfo>> itemsByCategory = [];
    private ShopCategory selectedCategory;

    public void PostResolved()
    {
        var types = databaseManager.GetAllInfoByType<StatTypeInfo>();
        foreach (var category in skillCategories)
        {
            // Each category gets a list, even an empty one, so choosing it clears the view's list
            // instead of leaving the old skills.
            var skills = itemsByCategory[category] = [];
            foreach (var level in databaseManager.GetAllInfoByShopCategory<StatSkillInfo>(category)) Add(level, skills, types);
            foreach (var skill in skills)
            {
                // The order of these two steps matters: CheckSkillCurrentLevel lets the last
                // bought level win, and CurrentUpgrade is used as an index into the sorted list.
                skill.UpgradeInfos.Sort(static (one, other) => one.Level.CompareTo(other.Level));
                CheckSkillCurrentLevel(skill);
            }
            skills.Sort(static (one, other) => one.SkillType.SortWeight.CompareTo(other.SkillType.SortWeight));
        }
    }

    public override void OnOpen()
    {
        adsManager.ToggleBanner(false);
        foreach (var skill in itemsByCategory.Values.SelectMany(static skills => skills))
            (skill.Caption, skill.Descr) = (localisationManager.Translate(skill.CaptionKey), localisationManager.Translate(skill.DescrKey));
        base.OnOpen();
        adsManager.ShowInterstitial();
    }

    public override void OnClose()
    {
        adsManager.ToggleBanner(true);
        base.OnClose();
    }

    public void OnSkillCategorySelect(ShopCategory category)
    {
        // Set before the view is called: UpdateSkillList selects the first skill at once, and
        // OnSkillSelect looks it up in selectedCategory.
        selectedCategory = category;
        skillShopView.UpdateCategoryButtons(category);
        if (itemsByCategory.TryGetValue(category, out var skills)) skillShopView.UpdateSkillList(skills);
    }

    public void OnSkillSelect(string skillName)
    {
        if (itemsByCategory.TryGetValue(selectedCategory, out var skills) && skills.Find(skill => skill.Name == skillName) is { } found) Show(found);
    }

    public void OnSkillUpgrade(SkillInfo skillInfo)
    {
        // Also keeps a full skill from reaching the index below, which would lie past the end of
        // the list.
        if (!CanPay(skillInfo)) return;
        // Kept in a variable because CheckSkillCurrentLevel moves CurrentUpgrade on, while the
        // price is still needed for the statistics.
        var next = skillInfo.UpgradeInfos[skillInfo.CurrentUpgrade];
        storageManager.SkillPoints -= next.Price;
        var item = GetSkillUpgradeNameByLevel(skillInfo.Name, next.Level);
        storageManager.SetItemCount(item, 1, false);
        if (!slotsManager.IsItemEquipped(item)) slotsManager.EquipItem(item);
        CheckSkillCurrentLevel(skillInfo);
        Show(skillInfo);
        // Reached only by the purchase that completes the skill, as CanPay turns away one that is
        // already full.
        if (skillInfo.IsFull) gameStatisticsManager.SendSimpleEvent(GameStatisticsType.FullSkill, 1);
        gameStatisticsManager.SendSimpleEvent(GameStatisticsType.SpendSP, next.Price);
    }

    /// <summary>3 for "Stat/MaxHP/lvl3"; −1 for an id without a level.</summary>
    internal static int GetSkillUpgradeLevelByName(string name)
    {
        var last = name[(name.LastIndexOf(SkillNamePartsSeparator) + 1)..];
        return last.Contains(SkillNameLvlPrefix)
            && int.TryParse(last.Replace(SkillNameLvlPrefix, ""), CultureInfo.InvariantCulture, out var level) ? level : -1;
    }

    private void Add(StatSkillInfo record, List<SkillInfo> skills, List<StatTypeInfo> types)
    {
        var level = GetSkillUpgradeLevelByName(record.GetName());
        if (level < 0 || types.Find(type => type.StatName == record.StatTypeName) is not { } type) return;
        var skill = skills.Find(skill => skill.SkillType == type);
        if (skill is null)
        {
            skills.Add(skill = new SkillInfo
            {
                Name = record.StatTypeName,
                SkillType = type,
                ShopPreviewAnim = record.ShopPreviewAnim is "" or "None" ? null : databaseManager.GetInfo<ShopPreviewAnimationInfo>(record.ShopPreviewAnim),
                CaptionKey = record.TitleKey,
                DescrKey = record.DescriptionKey,
                Icon = record.Icon,
            });
        }
        skill.UpgradeInfos.Add(new(level, record.IncreaseArg, record.CurrencyPrice));
    }

    private void CheckSkillCurrentLevel(SkillInfo skill)
    {
        // Levels must be numbered 1, 2, 3 without gaps, because the level number becomes the index
        // of the next one: with lvl1 and lvl2 bought, CurrentUpgrade is 2, and UpgradeInfos[2] is
        // level 3. With none bought it stays 0.
        skill.CurrentUpgrade = 0;
        foreach (var upgrade in skill.UpgradeInfos)
            if (storageManager.IsItemBought(GetSkillUpgradeNameByLevel(skill.Name, upgrade.Level))) skill.CurrentUpgrade = upgrade.Level;
    }

    private void Show(SkillInfo skill)
    {
        skillShopView.UpdateSkill(skill);
        skillShopView.UpdatePlayerInfo(new(storageManager.Lvl, storageManager.SkillPoints, CanPay(skill), skill.IsFull));
    }

    private bool CanPay(SkillInfo skill) => !skill.IsFull && storageManager.SkillPoints >= skill.UpgradeInfos[skill.CurrentUpgrade].Price;
    /// <summary>
    /// Must give the id under which the level is stored: "Stat/MaxHP" and 3 become
    /// "Stat/MaxHP/lvl3".
    /// </summary>
    private static string GetSkillUpgradeNameByLevel(string skill, int level) => $"{skill}{SkillNamePartsSeparator}{SkillNameLvlPrefix}{level}";
}
