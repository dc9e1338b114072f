namespace Ostrel.Zelkor.Mission;

/// <summary>Tells the player what he has achieved, and which weapon has made room for a new one.</summary>
internal sealed class DeedNews : IPostInject
{
    private const float MessageIconSize = 65;
    private const string ReplacedKey = "Takes the place of: {0}";

    /// <summary>The words for one deed and for several.</summary>
    private static readonly (string One, string Many) achievement = ("AchievementLevelUp", "AchievementLevelsUp"), bet = ("DailyTaskDone", "DailyTasksDone");

    [Inject] private ICommonGameView view = null!;
    [Inject] private IShopView shopView = null!;
    [Inject] private IAchievementManager achievementManager = null!;
    [Inject] private IDailyTaskManager dailyTaskManager = null!;
    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;

    private readonly List<(string Title, Icon? Icon)> achievements = [], bets = [];

    public void PostInject()
    {
        achievementManager.AddListener<AchievementUpgradeEvent>(deed => achievements.Add((deed.TitleKey, deed.Icon)), EventContextType.Scene);
        dailyTaskManager.AddListener<DailyTaskDoneEvent>(task => bets.Add((task.TitleKey, task.Icon)), EventContextType.Scene);
        slotsManager.AddListener<WeaponEquipmentEvent>(OnWeaponEquipped, EventContextType.Scene);
    }

    /// <summary>Tells of the player's deeds when he has time to read. Those of a whole hunt are one message.</summary>
    public void Update()
    {
        if (view.IsPlayerBusy || !view.IsActive()) return;
        Tell(achievement, achievements);
        Tell(bet, bets);
    }

    private void Tell((string One, string Many) words, List<(string Title, Icon? Icon)> deeds)
    {
        if (deeds.Count == 0) return;
        var text = deeds.Count > 1 ? string.Format(localizationManager.Translate(words.Many), deeds.Count)
            : string.Format(localizationManager.Translate(words.One), localizationManager.Translate(deeds[0].Title));
        view.CreateInGameMessage(text, MessageType.Undefined, deeds[^1].Icon, MessageIconSize);
        deeds.Clear();
    }

    /// <summary>Tells which weapon a gift has replaced. In the shop the player has read it before he bought.</summary>
    private void OnWeaponEquipped(WeaponEquipmentEventParametrs change)
    {
        if (change.Replaced is not { } replaced || shopView.IsActive()) return;
        var given = databaseManager.GetInfo<WeaponInfo>(change.WeaponName);
        var place = string.Format(localizationManager.Translate(ReplacedKey), localizationManager.Translate(replaced.TitleKey));
        view.CreateInGameMessage($"{localizationManager.Translate(given.TitleKey)}. {place}", MessageType.Weapon, given.Icon, MessageIconSize);
    }
}
