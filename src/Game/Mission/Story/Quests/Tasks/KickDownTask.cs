/*
 * Finishes when a kick is reported while the player is within the goal's radius; set-up has shown
 * the place and started a tutorial scenario.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Kick the thing that stands at a place. A lesson shows the key.</summary>
public sealed class KickDownTask : GoalTask
{
    [SelectiveString("CustomTutorialScenario")] internal string lesson = "";

    public override void UpdateProcess() => MarkGoal();

    public override void KickAction(int id)
    {
        if (GetDistance() > radiusPointDetect) return;
        // Used here as the clean-up: it hides the goal and ends a running lesson before the task
        // finishes.
        QuestFail();
        FinishTask();
    }

    public override void QuestFail()
    {
        base.QuestFail();
        if (QuestReferences.TutorialManagerInstance.IsTutorialActive()) QuestReferences.TutorialManagerInstance.SkipTutorial();
    }

    protected override void SetUpTask()
    {
        ShowGoal();
        QuestReferences.TutorialManagerInstance.RunCustomScenario(lesson);
    }
}
