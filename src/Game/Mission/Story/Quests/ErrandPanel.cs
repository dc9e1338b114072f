namespace Ostrel.Zelkor.Mission;

/// <summary>Says what the running quest asks of the player, and between quests which one comes next. A mark shows where.</summary>
public sealed class ErrandPanel : Behaviour, IBean, IPostResolved
{
    /// <summary>
    /// Seconds for which more than the name of a waiting quest is shown. They run only while the player can see the screen,
    /// for example not while he is dead.
    /// </summary>
    private const float TimeToRead = 14;

    /// <summary>Metres. For a longer way the player is told of the map, which takes him there.</summary>
    private const float LongWay = 600;

    private const string FarKey = "A long way off. The map takes you there.";
    private const string LostKey = "Lost for now. It waits at its mark.", NextKey = "The next quest begins at the yellow mark.",
        LeftKey = "You left in the middle of it. It waits at its mark.";
    internal const string DrownedKey = "Cars don't swim. You do.";
    internal const string ToldKey = "That was the story. Races, quests and the shop stay open.";

    internal Text questText = null!, errandText = null!, countText = null!;

    /// <summary>Shown while there is something to do.</summary>
    internal Element panel = null!;

    [Inject] private IQuestManager questManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private ITargetMarkManager targetMarkManager = null!;
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;

    private float timeToRead;
    private (int Done, int All) shown;
    private Vector3? place;

    /// <summary>The quest that waits and what is said about it: first the keys, then the texts in the player's language.</summary>
    private string waitingKey = "", adviceKey = "", waiting = "", advice = "";
    private bool wasHunted, isWaiting, isTold;

    public void PostResolved() => localizationManager.AddListener<LanguageChangedEvent>(_ => Say(waitingKey, adviceKey), EventContextType.Scene);

    protected override void OnCheck() => Require(questText is not null && errandText is not null && countText is not null && panel is not null);

    protected override void OnFrame()
    {
        var hasErrand = questManager.GetErrand(out var quest, out var errand);
        if (questManager.HasQuest()) (isWaiting, timeToRead) = (false, 0);
        else timeToRead -= Time.Delta;
        // The player must have time to read that the story is over. Only then are other quests shown.
        if (!(isTold && timeToRead > 0) && questManager.TakeWaitingQuest(out var title, out var why))
        {
            place = questManager.GetNextQuest(out var there) is null ? null : there;
            Say(title, why switch { WaitingReason.Lost => LostKey, WaitingReason.Left => LeftKey, WaitingReason.Told => ToldKey, _ => SayWhere() });
            timeToRead = TimeToRead;
            isTold = why == WaitingReason.Told;
            isWaiting = !isTold;
        }
        // After a chase the player is told again where the quest waits.
        var isHunted = policeManager.CurrentCriminalStars() > 0;
        if (isWaiting && wasHunted && !isHunted && timeToRead <= 0)
        {
            Say(waitingKey, SayWhere());
            timeToRead = TimeToRead;
        }
        wasHunted = isHunted;
        // The player must not be told to drive on while his car is under water.
        var hasDrowned = currentActorProcessor.GetCurrentActor() is ICarPlayerActor { IsEngineDrowned: true };
        if (!hasErrand && (isWaiting || timeToRead > 0)) (quest, errand) = (waiting, advice);
        if (quest.Length > 0) (questText.Value, errandText.Value) = (quest, hasErrand && hasDrowned ? localizationManager.Translate(DrownedKey) : errand);
        if (isWaiting && place is { } mark) targetMarkManager.UpdateSetDefaultTargetPoint(mark + Vector3.UnitY, isOnMap: false);
        ShowCount();
        errandText.Element.Show(hasErrand || timeToRead > 0 && !hasDrowned);
        panel.Show(hasErrand || isWaiting || timeToRead > 0);
    }

    private void Say(string title, string what) =>
        (waitingKey, adviceKey, waiting, advice) = (title, what, localizationManager.Translate(title), localizationManager.Translate(what));

    private string SayWhere() => place is { } mark && Vector3.Distance(mark, playerManager.GetPlayerPosition()) > LongWay ? FarKey : NextKey;

    private void ShowCount()
    {
        questManager.GetErrandCount(out var done, out var all);
        if ((done, all) == shown) return;
        shown = (done, all);
        countText.Value = all > 0 ? $"{done}/{all}" : "";
        countText.Element.Show(all > 0);
    }
}
