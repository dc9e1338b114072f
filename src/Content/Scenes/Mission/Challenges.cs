namespace Ostrel.Zelkor.Content;

/// <summary>Small challenges during play. Each begins when the player has just done the same thing once.</summary>
[Share(SceneNames.Mission)]
internal sealed class Challenges : IShare
{
    public void AddTo(Scene scene) => scene.AddBeans("Challenges", new ChallengeManager
    {
        // During the first quest there are no challenges.
        challengeCollections = scene.Name == SceneNames.TutorialMission ? [] :
        [
            Dare(new DestroyVehicleChallenge(), 2, 7, seconds: (50, 120), pays: 250),
            Dare(new KillCertainNpcChallenge { targetNpcType = "NPC/SimpleMan1", lookalikes = NpcRecords.LookalikesOf("NPC/SimpleMan1") },
                2, 5, seconds: (60, 120), pays: 150),
            Dare(new KillNpcFactionChallenge { targetNpcFactionType = FractionType.Police }, 2, 6, seconds: (60, 150), pays: 300),
            Dare(new KnockDownNpcChallenge(), 3, 8, seconds: (45, 90), pays: 200),
            Dare(new KickObjectChallenge(), 3, 8, seconds: (40, 80), pays: 150),
            Swings(),
        ],
    });

    /// <summary>A swing must be at least three metres long to count.</summary>
    internal static Challenge Swings() => Dare(new RopeShootChallenge { distanceThreshold = 3 }, 4, 10, seconds: (30, 60), pays: 200);

    /// <param name="seconds">The time for the easiest challenge and for the hardest.</param>
    /// <param name="pays">The money for the best result.</param>
    private static CountablePeriodicChallenge Dare(CountablePeriodicChallenge dare, int least, int most, (float Least, float Most) seconds, int pays)
    {
        (dare.startProbability, dare.occurrencePeriod) = (0.35f, 180);
        (dare.minTargetCount, dare.maxTargetCount) = (least, most);
        dare.durationForTargetCurve = Curve.Linear((0, seconds.Least), (1, seconds.Most));
        dare.rewardFactorCurve = Curve.Linear((0, 0.2f), (2, 1));
        dare.rewardGenerator = new()
        {
            ExperienceCurve = Curve.Linear((0, 10), (1, 60)),
            RewardCurves = [new(StoryWords.Money, Curve.Linear((0, 0), (1, pays)))],
        };
        return dare;
    }
}
