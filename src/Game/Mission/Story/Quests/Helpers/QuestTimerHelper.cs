namespace Ostrel.Zelkor.Mission;

/// <summary>The clock of a quest.</summary>
public sealed class QuestTimerHelper : Helper
{
    private const float Off = -1;

    private float questTimer = Off;
    private bool failIfOver;
    private string? lateKey;

    public void SetQuestTime(float value, bool failQuestIfOver, string? late = null) => (questTimer, failIfOver, lateKey) = (value, failQuestIfOver, late);
    public void StopTimer() => questTimer = Off;
    public bool IsTimerActive() => questTimer > 0;

    /// <summary>False if no clock runs.</summary>
    public bool GetQuestTimer(out float timeLeft) => (timeLeft = questTimer) > 0;

    public override void UpdateProcess()
    {
        if (!IsTimerActive()) return;
        questTimer = MathF.Max(0, questTimer - Time.Delta);
        if (questTimer > 0) return;
        if (failIfOver) QuestReferences.QuestManagerInstance.FailCurrentQuest();
        else if (lateKey is not null) QuestReferences.CommonGameUIControllerInstance.CreateInGameLocalisationMessage(lateKey, MessageType.Undefined, null, 0);
    }

    public override void ResetHelper() => SetQuestTime(Off, failQuestIfOver: false);
}
