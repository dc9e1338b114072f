namespace Ostrel.Zelkor.Mission;

/// <summary>The clock of a quest.</summary>
public sealed class QuestTimerHelper : Helper
{
    private const float Off = -1;

    private float questTimer = Off;
    private bool failIfOver, wakesPolice;
    private string? lateKey;

    public void SetQuestTime(float value, bool failQuestIfOver, string? late = null, bool police = false) =>
        (questTimer, failIfOver, lateKey, wakesPolice) = (value, failQuestIfOver, late, police);

    public void StopTimer() => questTimer = Off;
    public bool IsTimerActive() => questTimer > 0;

    /// <summary>False if no clock runs.</summary>
    public bool GetQuestTimer(out float timeLeft) => (timeLeft = questTimer) > 0;

    public override void UpdateProcess()
    {
        if (!IsTimerActive()) return;
        questTimer = MathF.Max(0, questTimer - Time.Delta);
        if (questTimer > 0) return;
        if (wakesPolice) QuestReferences.PoliceHelper.ChangeFreezeCriminalPoints(false);
        if (failIfOver) QuestReferences.QuestManagerInstance.FailCurrentQuest();
        else if (lateKey is not null) QuestReferences.CommonGameUIControllerInstance.CreateInGameLocalisationMessage(lateKey, MessageType.Remark, null, 0);
    }

    public override void ResetHelper() => SetQuestTime(Off, failQuestIfOver: false);
}
