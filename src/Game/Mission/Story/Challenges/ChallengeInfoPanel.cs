/*
 * Keeps a panel in step with the challenge that runs, by listening to the start, change and finish
 * events of the challenge manager. A start goes through the change handler, so the text is already
 * the new one when the panel appears. A finish only hides the panel and leaves the old text in it.
 */
namespace Ostrel.Zelkor.Mission;

/// <summary>Shows what the player is dared to do, while a challenge runs.</summary>
[PostResolveDependency(typeof(IChallengeManager))]
public sealed class ChallengeInfoPanel : Behaviour, IBean, IPostResolved
{
    internal Text infoText = null!;

    /// <summary>Shown while a challenge runs.</summary>
    internal Element panel = null!;

    [Inject] private IChallengeManager challengeManager = null!;

    public void PostResolved()
    {
        challengeManager.AddListener<ChallengeStartEvent>(ChallengeStart, EventContextType.Scene);
        challengeManager.AddListener<ChallengeFinishEvent>(ChallengeFinish, EventContextType.Scene);
        challengeManager.AddListener<ChallengeChangeEvent>(ChallengeChange, EventContextType.Scene);
        // A challenge that began before the listeners were added is picked up here. Only the
        // returned bool decides, since the out value may also be a challenge that is over.
        if (challengeManager.HasActiveChallenge(out var challenge)) ChallengeStart(challenge.GetInfo());
        else panel.Show(false);
    }

    protected override void OnCheck() => Require(infoText is not null && panel is not null);

    private void ChallengeStart(ChallengeInfo info)
    {
        ChallengeChange(info);
        panel.Show();
    }

    private void ChallengeChange(ChallengeInfo info) => infoText.Value = info.InfoMessage;
    private void ChallengeFinish(ChallengeInfo info) => panel.Show(false);
}
