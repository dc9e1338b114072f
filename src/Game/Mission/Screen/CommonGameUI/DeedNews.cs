namespace Ostrel.Zelkor.Mission;

/// <summary>Tells the player what he has achieved, and which weapon has made room for a new one.</summary>
internal sealed class DeedNews : IPostInject
{
    private const float MessageIconSize = 65;
    private const string AchievementLevelKey = "AchievementLevelUp", TaskDoneKey = "DailyTaskDone", ReplacedKey = "Takes the place of: {0}";

    [Inject] private ICommonGameView view = null!;
    [Inject] private IShopView shopView = null!;
    [Inject] private IAchievementManager achievementManager = null!;
    [Inject] private IDailyTaskManager dailyTaskManager = null!;
    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;

    public void PostInject()
    {
        achievementManager.AddListener<AchievementUpgradeEvent>(deed => Tell(AchievementLevelKey, deed.TitleKey, deed.Icon), EventContextType.Scene);
        dailyTaskManager.AddListener<DailyTaskDoneEvent>(task => Tell(TaskDoneKey, task.TitleKey, task.Icon), EventContextType.Scene);
        slotsManager.AddListener<WeaponEquipmentEvent>(OnWeaponEquipped, EventContextType.Scene);
    }

    private void Tell(string key, string title, Icon? icon) =>
        view.CreateInGameMessage(string.Format(localizationManager.Translate(key), localizationManager.Translate(title)),
            MessageType.Ammo, icon, MessageIconSize);

    /// <summary>Tells which weapon a gift has replaced. In the shop the player has read it before he bought.</summary>
    private void OnWeaponEquipped(WeaponEquipmentEventParametrs change)
    {
        if (change.Replaced is not { } replaced || shopView.IsActive()) return;
        var given = databaseManager.GetInfo<WeaponInfo>(change.WeaponName);
        var place = string.Format(localizationManager.Translate(ReplacedKey), localizationManager.Translate(replaced.TitleKey));
        view.CreateInGameMessage($"{localizationManager.Translate(given.TitleKey)}. {place}", MessageType.Weapon, given.Icon, MessageIconSize);
    }
}
