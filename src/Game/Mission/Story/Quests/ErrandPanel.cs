namespace Ostrel.Zelkor.Mission;

/// <summary>Always says what the running quest wants of the player, and between quests for a while which one waits for him.</summary>
public sealed class ErrandPanel : Behaviour, IBean
{
    /// <summary>Seconds that count only while the screen can be read: who has died wakes up somewhere else first.</summary>
    private const float TimeToRead = 9;

    private const string LostKey = "Lost for now. It waits at its mark.", NextKey = "Waits for you at its mark.";

    internal Text questText = null!, errandText = null!;

    /// <summary>Shown while there is something to do.</summary>
    internal Element panel = null!;

    [Inject] private IQuestManager questManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;

    private float timeToRead;

    protected override void OnCheck() => Require(questText is not null && errandText is not null && panel is not null);

    protected override void OnFrame()
    {
        var hasErrand = questManager.GetErrand(out var quest, out var errand);
        timeToRead = questManager.HasQuest() ? 0 : timeToRead - Time.Delta;
        if (questManager.TakeWaitingQuest(out var waiting, out var isLost))
            (quest, errand, timeToRead) = (waiting, localizationManager.Translate(isLost ? LostKey : NextKey), TimeToRead);
        if (quest.Length > 0) (questText.Value, errandText.Value) = (quest, errand);
        panel.Show(hasErrand || timeToRead > 0);
    }
}
