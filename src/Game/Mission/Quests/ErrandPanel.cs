namespace Ostrel.Zelkor.Mission;

/// <summary>Always says what the running quest wants of the player, and for a while where a lost one waits.</summary>
public sealed class ErrandPanel : Behaviour, IBean
{
    /// <summary>Seconds that count only while the screen can be read: who has died wakes up somewhere else first.</summary>
    private const float TimeForLoss = 9;

    private const string LostKey = "Lost for now. It waits at its mark.";

    internal Text questText = null!, errandText = null!;

    /// <summary>Shown while there is something to do.</summary>
    internal Element panel = null!;

    [Inject] private IQuestManager questManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;

    private float timeForLoss;

    protected override void OnCheck() => Require(questText is not null && errandText is not null && panel is not null);

    protected override void OnFrame()
    {
        var hasErrand = questManager.GetErrand(out var quest, out var errand);
        timeForLoss = questManager.HasQuest() ? 0 : timeForLoss - Time.Delta;
        if (questManager.TakeLostQuest(out var lost)) (quest, errand, timeForLoss) = (lost, localizationManager.Translate(LostKey), TimeForLoss);
        if (quest.Length > 0) (questText.Value, errandText.Value) = (quest, errand);
        panel.Show(hasErrand || timeForLoss > 0);
    }
}
