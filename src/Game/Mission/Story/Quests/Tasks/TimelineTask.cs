/*
 * Plays a cut scene as a step of a quest. SetUpTask takes over the camera, the sector tracking,
 * the UI and, if needPause is set, the time scale, and Stop gives them back. OnFrame watches the
 * playing time and ends the task through TaskComplete, which the skip button calls too. QuestFail
 * only stops the scene and does not finish the task.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Shows the player a scene in which he does not act.</summary>
public sealed class TimelineTask : AbstractTask, ITimeScaleChanger
{
    private const float TimeForSkip = 2;
    private const float TimeAreaRadius = 100;

    internal CutScene playableDirector = null!;

    /// <summary>Whether the game is paused during the scene.</summary>
    internal bool needPause;

    private bool isActive;

    public override void QuestFail()
    {
        if (isActive) Stop();
    }

    protected override void SetUpTask()
    {
        QuestReferences.CameraManagerInstance.SetCameraState(false);
        playableDirector.Play();
        QuestReferences.SectorManagerInstance.AddAdditionalTrackTransform(playableDirector.Camera, TimeAreaRadius);
        isActive = true;
        if (needPause) QuestReferences.TimeScaleManagerInstance.Pause(this);
        QuestReferences.CutsceneUiControllerInstance.HideUi();
    }

    protected override void OnCheck() => Require(playableDirector is not null);

    /// <summary>Runs in every frame, because the quest may be paused as well.</summary>
    protected override void OnFrame()
    {
        if (!isActive) return;
        var time = playableDirector.Played;
        // The end is checked first, so a scene of 2 seconds or less never offers the button. In
        // one of 10 seconds it is offered from second 2.
        if (time >= playableDirector.Duration) TaskComplete();
        else if (time >= TimeForSkip) QuestReferences.CutsceneUiControllerInstance.ActivateSkipButton(TaskComplete);
    }

    private void TaskComplete()
    {
        // Both the button and OnFrame lead here, and only the first call may finish the task.
        if (!isActive) return;
        Stop();
        FinishTask();
    }

    private void Stop()
    {
        isActive = false;
        QuestReferences.CameraManagerInstance.SetCameraState(true);
        playableDirector.Stop();
        if (needPause) QuestReferences.TimeScaleManagerInstance.Resume(this);
        QuestReferences.CutsceneUiControllerInstance.UnHideUi();
        QuestReferences.SectorManagerInstance.RemoveAdditionalTrackTransform(playableDirector.Camera, TimeAreaRadius);
    }
}
