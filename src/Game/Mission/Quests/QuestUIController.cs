/*
 * Hides a quest restart behind a black screen with the game paused. CompleteQuestRestart has to
 * follow BeginQuestRestart and undoes its steps in reverse order, so the game view comes back
 * last. The controller pauses and resumes in its own name, so both calls must come from the same
 * instance.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Covers the screen while a quest is taken back to its beginning.</summary>
public interface IQuestUIController : IBean
{
    void BeginQuestRestart();
    void CompleteQuestRestart();
}

public sealed class QuestUIController : Behaviour, IQuestUIController, ITimeScaleChanger
{
    [Inject] private ICommonGameView commonGameView = null!;
    [Inject] private IBlackScreenView blackScreenView = null!;
    [Inject] private ITimeScaleManager timeScaleManager = null!;

    public void BeginQuestRestart()
    {
        commonGameView.Close();
        blackScreenView.Open();
        timeScaleManager.Pause(this);
    }

    public void CompleteQuestRestart()
    {
        timeScaleManager.Resume(this);
        blackScreenView.Close();
        commonGameView.Open();
    }
}
