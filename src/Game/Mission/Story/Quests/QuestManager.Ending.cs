namespace Ostrel.Zelkor.Mission;

// How quests end, and what they pay.
public sealed partial class QuestManager
{
    private const float MessageIconSize = 65;
    private const string QuestFailKey = "QuestFailKey";

    /// <summary>What a quest asks for. It ends with the quest.</summary>
    private static readonly MessageType[] requests = [MessageType.SitInCar, MessageType.QuestItem];

    public void FinishQuest(Quest quest, bool isCompleted)
    {
        if (quest != currentQuest) throw new InvalidOperationException("Another quest is actual");
        wasOutgunned = !isCompleted && questNpcHelper.HasGang && !questReferencesContainer.PlayerManagerInstance.IsAlive();
        try
        {
            if (isCompleted) Complete(quest);
            else
            {
                commonGameUIController.CreateInGameMessage(localizationManager.Translate(QuestFailKey), MessageType.QuestFailed, null, MessageIconSize);
                questReferencesContainer.SoundManager.Play(SoundType.QuestFail, 0);
            }
            OfferTestedWeapon(quest, isCompleted);
        }
        finally
        {
            GoOnAfter(quest, isLost: !isCompleted);
        }
    }

    public void SkipCurrentQuest()
    {
        if (currentQuest is not { } quest) return;
        quest.StopQuest();
        NoteDone(quest);
        GoOnAfter(quest, isLost: false);
    }

    public void CompleteCurrentQuest()
    {
        if (currentQuest is not { } quest) return;
        quest.StopQuest();
        FinishQuest(quest, isCompleted: true);
    }

    public void FailCurrentQuest()
    {
        if (currentQuest is null) return;
        copyCurrentQuest = null;
        currentQuest.QuestFail();
    }

    public void AbortCurrentQuest(bool needRestart)
    {
        if (currentQuest is not { } quest) return;
        quest.QuestFail();
        // A player who gives up a quest is led to another one.
        if (!needRestart && quest != defaultWeaponQuest && FindNext(but: quest) is { } other) Announce(other, WaitingReason.Next);
        ForgetLostQuest();
        // A player who only gives up goes on with what he does. Put on his feet, he would fall out of his helicopter.
        if (!needRestart) return;
        (copyCurrentQuest, restartTime) = (quest, Time.UnscaledNow);
        questUIController.BeginQuestRestart();
    }

    private void GoOnAfter(Quest quest, bool isLost)
    {
        ResetHelpers();
        foreach (var type in requests) commonGameUIController.TakeBackMessages(type);
        // Whoever has won hears the last jokes to their end, unless another quest begins.
        if (isLost) commonGameUIController.TakeBackMessages(MessageType.Remark);
        currentQuest = null;
        questActionReceiver.SetQuest(null);
        questReferencesContainer.TargetMarkManagerInstance.ClearDefaultTarget();
        startPoints.Show();
        preferenceManager.SaveValue(QuestsKeysContainer.RunningQuest, "");
        // A quest that came by phone changes nothing in the story: the same quest comes next as before.
        if (quest == defaultWeaponQuest) Announce(nextQuest, WaitingReason.Next);
        else Announce(isLost ? quest : FindNext(), isLost ? WaitingReason.Lost : WaitingReason.Next);
        if (!isLost && quest.IsLast) lastQuest = quest;
        (lostQuest, timeToDecide) = (isLost ? quest : null, TimeToDecide);
    }

    /// <summary>Saves that the quest is done. True if it is for the first time.</summary>
    private bool NoteDone(Quest quest)
    {
        var isNew = finishedQuests.Add(quest.GetQuestId());
        preferenceManager.SaveValue(FinishedQuestsKey, finishedQuests);
        return isNew;
    }

    private void Complete(Quest quest)
    {
        if (!NoteDone(quest) && !quest.IsRepeatable) throw new InvalidOperationException("This quest already completed");
        timedAnalyticManager.SendEvent(AnalyticsEventType.QuestDone, quest.AnalyticId);
        // No advertisement may follow right after the end of the story.
        if (quest.IsLast) station.Rest();
        if (quest.IsStarable) rewardManager.ShowAndGiveScoreReward(quest.LastStars, questScoreHelper.Score, quest.GetRewardExp(),
            quest.GetRewards(), localizationManager.Translate(quest.TitleKey));
        else GiveReward(quest);
        questReferencesContainer.SoundManager.Play(SoundType.QuestComplete, 0);
        gameStatisticsManager.SendSimpleEvent(GameStatisticsType.CompleteQuest, 1);
    }

    private void GiveReward(Quest quest)
    {
        if (quest.RepeatCount == 0 && quest.WeaponOfferContainer is { ItemName: not "" } weapon) OfferWeapon(weapon);
        rewardManager.ShowAndGiveReward(quest.GetRewardExp(), quest.GetRewards(), localizationManager.Translate(quest.TitleKey),
            quest.IsLast ? localizationManager.Translate(ErrandPanel.ToldKey) : "");
        if (quest.IsRepeatable) quest.RepeatCount++;
    }

    private void OfferTestedWeapon(Quest quest, bool isCompleted)
    {
        if (!questWeaponOfferController.CompleteQuest(quest.GetQuestId(), isCompleted)) return;
        if (questWeaponOfferController.GetOfferContainer() is { } weapon && isCompleted) OfferWeapon(weapon);
    }

    /// <summary>Offers a weapon that was lent for the quest.</summary>
    private void OfferWeapon(WeaponOfferContainer weapon)
    {
        if (!storageManager.IsItemBought(weapon.ItemName)) weaponTestOfferPanelView.Open(weapon);
    }
}
