namespace Ostrel.Zelkor.Mission;

/// <summary>Begins a quest as soon as the player stands in the city. However it ends, the whole city is open after it.</summary>
public sealed class OnlyQuest : Behaviour, IBean
{
    /// <summary>Seconds of play.</summary>
    private const float
        LookAround = 0.5f, // before the quest begins
        Afterwards = 0.1f; // after it, until the city opens

    [SelectiveString("QuestName")] internal string questId = "";

    [Inject] private IQuestManager questManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private ITutorialManager tutorialManager = null!;
    [Inject] private IGameModeManager gameModeManager = null!;

    private bool hasBegun, hasLost, hasLeft;
    private float played;

    protected override void OnCheck() => Require(questId.Length > 0);

    protected override void OnStart() => tutorialManager.GameTutorialSkipped += Skip;
    protected override void OnDestroy() => tutorialManager.GameTutorialSkipped -= Skip;

    protected override void OnFrame()
    {
        if (hasLeft || IsAtIt() || !playerManager.IsAlive()) return;
        // In the open city he begins on his feet and without a lent parachute.
        if (hasBegun && currentActorProcessor.IsInTheAir()) return;
        // Game time stands still while the player is being placed, and while rewards are on the screen.
        played += Time.Delta;
        if (played < (hasBegun ? Afterwards : LookAround)) return;
        played = 0;
        if (hasBegun) Leave();
        else hasBegun = questManager.PlayNow(questId);
    }

    /// <summary>Whether the quest runs or may begin again. If the player has lost it, its lessons begin anew as well.</summary>
    private bool IsAtIt()
    {
        var (isOn, mayBeginAgain) = (questManager.HasQuest(), questManager.MayBeginAgain());
        if (hasLost && questManager.GetQuestInfo().QuestId == questId)
        {
            hasLost = false;
            tutorialManager.SideRelease();
        }
        else if (!hasLost && !isOn && mayBeginAgain)
        {
            hasLost = true;
            tutorialManager.BackToStart();
        }
        return isOn || mayBeginAgain;
    }

    private void Leave()
    {
        hasLeft = true;
        tutorialManager.SkipTutorial();
        StayHere();
        gameModeManager.RunGameMode(GameModeType.GlobalGame);
    }

    /// <summary>Counts the quest as done when the player skips the first lesson, so that he need not play it again.</summary>
    private void Skip()
    {
        hasLeft = true;
        questManager.SkipCurrentQuest();
        StayHere();
    }

    private void StayHere() =>
        gameModeManager.PushOverrideSpawnPosition(playerManager.GetPlayerPosition(), Maths.Euler(0, playerManager.GetPlayerTransform().Euler.Y, 0));
}
