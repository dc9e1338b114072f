/*
 * Runs at most one challenge at a time and is always in one of two states, told apart by
 * hasActiveChallenge. Reported facts are stored in the shared context until OnFrame uses them.
 * With a challenge running, Judge asks it for its status each frame and pays when it finishes;
 * with none, Choose looks for a new one every updateTime seconds. Either way the facts are dropped
 * afterwards, so each is seen by one check only.
 */
using System.Diagnostics.CodeAnalysis;

namespace Ostrel.Zelkor.Mission;

[PostResolveDependency(typeof(ILoadSceneManager), typeof(IPlayerManager), typeof(ILocalizationManager))]
public sealed class ChallengeManager : Announcer<ChallengeEvent, ChallengeInfo>, IChallengeManager, IPostResolved, IFactReceiver
{
    /// <summary>The challenges, in the order in which they are asked whether they can begin.</summary>
    internal Challenge[] challengeCollections = [];

    /// <summary>Seconds between two looks for a challenge that can begin.</summary>
    internal float updateTime = 0.1f;

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private IRewardManager rewardManager = null!;
    [Inject] private IQuestManager questManager = null!;

    private readonly RandomSource random = new(666);
    private readonly List<Challenge> canStartChallenges = [];
    private ChallengeContext challengeContext = null!;

    /// <summary>The challenge that runs, or the last one, which does not come twice in a row.</summary>
    private Challenge? activeChallenge;
    /// <summary>
    /// When this is true, activeChallenge is not null, because Choose sets both together. When it
    /// is false, activeChallenge may still hold the last challenge.
    /// </summary>
    private bool hasActiveChallenge;
    private float timer;

    public void PostResolved()
    {
        challengeContext = new(playerManager, localizationManager);
        foreach (var challenge in challengeCollections) challenge.Init(challengeContext);
        timer = updateTime;
    }

    public bool HasActiveChallenge([NotNullWhen(true)] out Challenge? challenge)
    {
        challenge = activeChallenge;
        return hasActiveChallenge;
    }

    /// <summary>
    /// Facts are only stored here and judged in OnFrame. The context is created in PostResolved, so
    /// no fact may arrive before that.
    /// </summary>
    public void ReceiveEvent(DeadNPCContainer fact) => challengeContext.Add(fact);
    public void ReceiveEvent(TrafficManagerContainer fact) => challengeContext.Add(fact);
    public void ReceiveEvent(VehicleDestroyedContainer fact) => challengeContext.Add(fact);
    public void ReceiveEvent(KillPassengerContainer fact) => challengeContext.Add(fact);
    public void ReceiveEvent(KickObjectContainer fact) => challengeContext.Add(fact);
    public void ReceiveEvent(RopeShootTargetContainer fact) => challengeContext.Add(fact);
    public void ReceiveEvent(KnockDownContainer fact) => challengeContext.Add(fact);

    /// <summary>
    /// A challenge listed twice would be asked twice in one look and could be entered twice for the
    /// draw.
    /// </summary>
    protected override void OnCheck() => Require(challengeCollections.Distinct().Count() == challengeCollections.Length);

    protected override void OnFrame()
    {
        if (hasActiveChallenge)
        {
            Judge(activeChallenge!);
            challengeContext.ClearAll();
            // With the timer at 0, the first frame after a finish looks for a new challenge
            // without waiting for updateTime.
            timer = 0;
            return;
        }
        if (timer <= 0)
        {
            // It could ask for the opposite of what the quest asks for.
            if (!questManager.HasQuest()) Choose();
            // Comes after Choose because a starting challenge may still read the facts:
            // RopeShootChallenge.Start takes the last rope shot. It also runs during a quest, so
            // what was done then cannot start a challenge later.
            challengeContext.ClearAll();
            timer = updateTime;
        }
        timer -= Time.Delta;
    }

    private void Judge(Challenge challenge)
    {
        switch (challenge.ProcessData())
        {
            case ChallengeStatus.Work:
                Events.RaiseEvent<ChallengeChangeEvent>(challenge.GetInfo());
                break;
            case ChallengeStatus.Finish:
                Events.RaiseEvent<ChallengeFinishEvent>(challenge.GetInfo());
                hasActiveChallenge = false;
                var (experience, rewards) = challenge.Finish();
                rewardManager.GiveInPassing(experience, rewards, challenge.GetInfo().Deed);
                break;
        }
    }

    /// <summary>
    /// The last challenge is left out of one look only. If nothing starts in that look,
    /// activeChallenge stays null and the next look asks all of them again. The random draw is made
    /// only for challenges that report CanStart.
    /// </summary>
    private void Choose()
    {
        var last = activeChallenge;
        activeChallenge = null;
        canStartChallenges.Clear();
        foreach (var challenge in challengeCollections)
            if (challenge != last && challenge.ProcessData() == ChallengeStatus.CanStart && random.Next() < challenge.StartProbability)
                canStartChallenges.Add(challenge);
        if (canStartChallenges.Count == 0) return;
        activeChallenge = random.Pick(canStartChallenges);
        hasActiveChallenge = true;
        activeChallenge.Start();
        Events.RaiseEvent<ChallengeStartEvent>(activeChallenge.GetInfo());
    }
}
