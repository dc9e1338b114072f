/*
 * Answers what the interface and other systems ask about quests, and passes hits and kicks on to
 * the running quest. The answers are read from state that the beginning and ending of quests
 * change, so they hold only for the moment of the call. Start points and actors are created in
 * PostResolved, and methods that use them must not be called earlier. Announce stores which quest
 * the player is led to. TakeWaitingQuest then hands that news out once, while GetNextQuest can be
 * asked again and again.
 */
namespace Ostrel.Zelkor.Mission;

// What others ask of the running quest, and what they tell it.
public sealed partial class QuestManager
{
    /// <summary>The quests that can be begun now, in the order of the story.</summary>
    internal IEnumerable<Quest> OpenQuests => startPoints.Quests;

    internal Quest? CurrentQuest => currentQuest;

    /// <summary>
    /// Skipped quests count too, because NoteDone adds their id to the same set.
    /// </summary>
    public bool IsQuestFinished(string questId) => finishedQuests.Contains(questId);
    public bool HasQuest() => currentQuest is not null;
    /// <summary>
    /// Stays true behind the black screen, where the lost quest is already forgotten but its
    /// restart is still pending.
    /// </summary>
    public bool MayBeginAgain() => lostQuest is not null || questUIController.IsRestarting;
    public IQuestAction GetActionReceiver() => questActionReceiver;
    public int GetMaximumAmountOfMarks() => maximumNumberOfMarks;
    public List<Vector3> GetQuestVehicleWayPoints(int id) => questVehicleHelper.GetQuestVehicleWayPoints(id) ?? [];
    public bool IsIDQuestVehicle(int id) => questVehicleHelper.IsIDQuestVehicle(id);
    public string? GetWantedVehicle() => (currentQuest?.CurrentTask as GetIntoCarTask)?.Wanted;

    /// <summary>
    /// Without a search for a car, the seat helper's place is the answer, even if no quest runs.
    /// </summary>
    public Vector3? GetPlaceToGetIn() => currentQuest?.CurrentTask is GetIntoCarTask search ? search.Nearest : questSeatHelper.Place;
    public bool IsIDQuestTransformer(int id) => questTransformerHelper.GetQuestTransformerIds().Contains(id);
    public bool GetQuestTimer(out float timeLeft) => questTimerHelper.GetQuestTimer(out timeLeft);
    public bool IsCarAccelerationAllowed() => questPlayerHelper.IsCarAccelerationAllowed;

    public IBaseMapInfo? GetQuestMapInfo(int questMapId) => startPoints.Find(questMapId) is { } quest ? GetMapInfo(quest) : null;
    public IBaseMapInfo? GetCurrentQuestInfo() => currentQuest is null ? null : GetMapInfo(currentQuest);

    public bool GetErrand(out string quest, out string errand)
    {
        (quest, errand) = ("", "");
        // A missing quest, a null key and an empty key all end here, with both texts left empty.
        if (currentQuest?.ErrandKey is not { Length: > 0 } key) return false;
        (quest, errand) = (localizationManager.Translate(currentQuest.TitleKey), localizationManager.Translate(key));
        // The task builds its text from the translated errand, so this has to follow the
        // translation.
        if (currentQuest.CurrentTask is GetIntoCarTask search) errand = search.Name(errand);
        return true;
    }

    public bool GetErrandCount(out int done, out int all)
    {
        (done, all) = currentQuest?.CurrentTask?.Count ?? default;
        return all > 0;
    }

    public bool TakeWaitingQuest(out string titleKey, out WaitingReason why)
    {
        (titleKey, why) = ("", waitingReason);
        // The end of the story is told first. The waiting quest stays untouched and is handed out
        // by a later call.
        if (lastQuest is { } last)
        {
            (titleKey, why, lastQuest) = (last.TitleKey, WaitingReason.Told, null);
            return true;
        }
        if (waitingQuest is not { } waiting) return false;
        // Cleared before the check, so news of a quest that can't be begun now is dropped and not
        // tried again.
        waitingQuest = null;
        if (currentQuest is not null || !OpenQuests.Contains(waiting)) return false;
        titleKey = waiting.TitleKey;
        questReferencesContainer.GpsManagerInstance.SetNewDestination(waiting.GetStartPointTransform().Position, GpsLineType.QuestMark);
        return true;
    }

    public IBaseMapInfo? GetNextQuest(out Vector3 place)
    {
        // Without a next quest the place is the zero vector, so callers must test the returned
        // info and not the place.
        place = default;
        if (currentQuest is not null || nextQuest is null || !OpenQuests.Contains(nextQuest)) return null;
        place = nextQuest.GetStartPointTransform().Position;
        return GetMapInfo(nextQuest);
    }

    public Vector3 GetQuestActorPosition(int index) => actors.GetPosition(index);
    public Quaternion GetQuestActorRotation(int index) => actors.GetRotation(index);
    public Animator? GetQuestActorBody(int index) => actors.FindBody(index);
    public Animator? FindPersonAt(Vector3 place) => questNpcHelper.FindAt(place);
    public bool IsQuestActor(int id) => actors.Contains(id);
    public bool IsQuestActorAllRight(int index) => actors.IsAllRight(index);

    public QuestWeaponInfo GetQuestInfo() => currentQuest is null
        ? new("", false, "")
        : new(currentQuest.GetQuestId(), currentQuest.LockChangeWeapon, questWeaponOfferController.GetWeaponName());

    public void ChangeTeammateHP(float value, float maxValue) => commonGameUIController.SetTeammateHP(value, maxValue);
    public void EnableTeammateHpPanel(bool value) => commonGameUIController.EnableTeammateHpPanel(value);
    public void UpdateQuestVehicleDistanceView(VehicleDistanceSliderConfig? value) => commonGameUIController.UpdateQuestVehicleDistanceView(value);

    public void ReceiveEvent(HitNPCContainer fact)
    {
        // A deadly hit is reported only as a kill, without a change of health.
        if (fact.NPCWasDie) questActionReceiver.NpcKilledAction(fact.OwnerID, fact.OtherID, fact.Position, fact.Fraction);
        else questActionReceiver.NPCChangeHPAction(fact.OwnerID, fact.OtherID, fact.Position, fact.Fraction, fact.CurrentHP, fact.MaximumHP);
    }

    public void ReceiveEvent(KickObjectContainer fact) => questActionReceiver.KickAction(fact.ObjectID);

    /// <summary>
    /// Passing the present nextQuest again renews the news about it; passing null clears both
    /// quests.
    /// </summary>
    private void Announce(Quest? quest, WaitingReason why) => (waitingQuest, nextQuest, waitingReason) = (quest, quest, why);

    /// <summary>The first quest of the story that is open, not done yet, and pays anything.</summary>
    /// <param name="but">A quest that is left out.</param>
    private Quest? FindNext(Quest? but = null) => OpenQuests.FirstOrDefault(open => open != but && open.PaysAnything && !IsQuestFinished(open.GetQuestId()));

    private QuestRewardMapInfo GetMapInfo(Quest quest)
    {
        var info = new QuestRewardMapInfo
        {
            Name = localizationManager.Translate(quest.TitleKey),
            Description = localizationManager.Translate(quest.DescritionKey),
            IconSprite = questLinesList.QuestLines.Find(line => line.ContainsQuest(quest))?.QuestLineImage ?? defaultQuestIcon,
            IsOld = IsQuestFinished(quest.GetQuestId()),
            IsForAllStars = quest.IsStarable,
        };
        // A quest with stars shows what its highest number of stars pays, not what the player last
        // reached.
        storageManager.GetUIRewardItems(quest.IsStarable ? quest.GetStarsRewards(quest.MaxStars) : quest.GetRewards(), info.Rewards);
        return info;
    }
}
