/*
 * Counts a quest's seconds down and fails the quest at zero if that was asked for. SetQuestTime
 * starts the clock, UpdateProcess takes off the time of a frame, and a value of zero or less means
 * that no clock runs.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>The clock of a quest.</summary>
public sealed class QuestTimerHelper : Helper
{
    private const float Off = -1;

    private float questTimer = Off;
    private bool failIfOver;

    public void SetQuestTime(float value, bool failQuestIfOver) => (questTimer, failIfOver) = (value, failQuestIfOver);
    public void StopTimer() => questTimer = Off;
    public bool IsTimerActive() => questTimer > 0;

    /// <summary>False if no clock runs.</summary>
    public bool GetQuestTimer(out float timeLeft) => (timeLeft = questTimer) > 0;

    public override void UpdateProcess()
    {
        if (!IsTimerActive()) return;
        // Stopping at exactly 0 lets the next line see the end once: 0.01 left and a frame of 0.02
        // give 0, and the next update returns early.
        questTimer = MathF.Max(0, questTimer - Time.Delta);
        if (questTimer == 0 && failIfOver) QuestReferences.QuestManagerInstance.FailCurrentQuest();
    }

    public override void ResetHelper() => SetQuestTime(Off, failQuestIfOver: false);
}
