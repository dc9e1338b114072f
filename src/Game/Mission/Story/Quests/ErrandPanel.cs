namespace Ostrel.Zelkor.Mission;

/// <summary>Always says what the running quest wants of the player, and between quests for a while which one waits for him and where.</summary>
public sealed class ErrandPanel : Behaviour, IBean
{
    /// <summary>Seconds that count only while the screen can be read: who has died wakes up somewhere else first.</summary>
    private const float TimeToRead = 14;

    private const string LostKey = "Lost for now. It waits at its mark.", NextKey = "Waits for you at its mark.", LeftKey = "You left in the middle of it. It waits at its mark.";

    internal Text questText = null!, errandText = null!, countText = null!;

    /// <summary>Shown while there is something to do.</summary>
    internal Element panel = null!;

    [Inject] private IQuestManager questManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private ITargetMarkManager targetMarkManager = null!;
    [Inject] private IPoliceManager policeManager = null!;

    private float timeToRead;
    private (int Done, int All) shown;
    private Vector3? place;
    private bool wasHunted;

    protected override void OnCheck() => Require(questText is not null && errandText is not null && countText is not null && panel is not null);

    protected override void OnFrame()
    {
        var hasErrand = questManager.GetErrand(out var quest, out var errand);
        timeToRead = questManager.HasQuest() ? 0 : timeToRead - Time.Delta;
        if (questManager.TakeWaitingQuest(out var waiting, out var why))
        {
            (quest, errand, timeToRead) = (waiting, localizationManager.Translate(why switch { WaitingReason.Lost => LostKey, WaitingReason.Left => LeftKey, _ => NextKey }), TimeToRead);
            place = questManager.GetNextQuest(out var there) is null ? null : there;
        }
        // After a chase nobody knows any more where he was going.
        var isHunted = policeManager.CurrentCriminalStars() > 0;
        if (wasHunted && !isHunted && timeToRead <= 0 && questManager.GetNextQuest(out var next) is { } known)
            (quest, errand, timeToRead, place) = (known.Name, localizationManager.Translate(NextKey), TimeToRead, next);
        wasHunted = isHunted;
        if (quest.Length > 0) (questText.Value, errandText.Value) = (quest, errand);
        if (timeToRead > 0 && place is { } mark) targetMarkManager.UpdateSetDefaultTargetPoint(mark + Vector3.UnitY);
        ShowCount();
        panel.Show(hasErrand || timeToRead > 0);
    }

    private void ShowCount()
    {
        questManager.GetErrandCount(out var done, out var all);
        if ((done, all) == shown) return;
        shown = (done, all);
        countText.Value = all > 0 ? $"{done}/{all}" : "";
        countText.Element.Show(all > 0);
    }
}
