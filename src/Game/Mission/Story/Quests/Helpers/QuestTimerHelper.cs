/*
 * Runs one countdown, which is active only while questTimer is above zero. Setting a new time
 * replaces the old one together with its message and consequences. UpdateProcess counts down and
 * carries out the ending.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>The clock of a quest.</summary>
public sealed class QuestTimerHelper : Helper
{
    private const float Off = -1;

    private float questTimer = Off;
    private bool failIfOver, wakesPolice;
    private string lateKey = "";

    /// <param name="late">Said when the time is over.</param>
    public void SetQuestTime(float value, string late, bool failQuestIfOver, bool police) =>
        (questTimer, lateKey, failIfOver, wakesPolice) = (value, late, failQuestIfOver, police);

    public void StopTimer() => questTimer = Off;
    public bool IsTimerActive() => questTimer > 0;

    /// <summary>False if no clock runs.</summary>
    public bool GetQuestTimer(out float timeLeft) => (timeLeft = questTimer) > 0;

    public override void UpdateProcess()
    {
        if (!IsTimerActive()) return;
        // Clamped at zero: with 0.01 seconds left and a frame of 0.02, the result is 0. The check
        // above then returns on later frames, so the ending runs once.
        questTimer = MathF.Max(0, questTimer - Time.Delta);
        if (questTimer > 0) return;
        if (wakesPolice) QuestReferences.PoliceHelper.ChangeFreezeCriminalPoints(false);
        if (failIfOver) Lose(lateKey);
        else QuestReferences.CommonGameUIControllerInstance.CreateInGameLocalisationMessage(lateKey, MessageType.Remark, null, 0);
    }

    public override void ResetHelper() => StopTimer();
}
