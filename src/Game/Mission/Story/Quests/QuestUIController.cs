namespace Ostrel.Zelkor.Mission;

/// <summary>Covers the screen while a quest is taken back to its beginning.</summary>
public interface IQuestUIController : IBean
{
    /// <summary>From the beginning of a restart to its end, the game stands still behind a black screen.</summary>
    bool IsRestarting { get; }

    void BeginQuestRestart();
    void CompleteQuestRestart();
}

public sealed class QuestUIController : Behaviour, IQuestUIController, ITimeScaleChanger
{
    [Inject] private ICommonGameView commonGameView = null!;
    [Inject] private IBlackScreenView blackScreenView = null!;
    [Inject] private ITimeScaleManager timeScaleManager = null!;

    public bool IsRestarting { get; private set; }

    public void BeginQuestRestart()
    {
        IsRestarting = true;
        commonGameView.Close();
        blackScreenView.Open();
        timeScaleManager.Pause(this);
    }

    public void CompleteQuestRestart()
    {
        IsRestarting = false;
        timeScaleManager.Resume(this);
        blackScreenView.Close();
        commonGameView.Open();
    }

    /// <summary>A hit behind the black screen would bring the controls back, so the screen is checked in every frame.</summary>
    protected override void OnFrame()
    {
        if (IsRestarting && !blackScreenView.IsActive()) blackScreenView.Open();
    }
}
