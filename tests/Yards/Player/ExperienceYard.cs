/*
 * Checks how experience turns into levels and what a deed earns. Build sets up one ExpManager
 * whose straight curve gives level 1 + points / 100, and the tests feed it points. One listens to
 * its events, so the listeners must be added before the first points; the other works the points
 * back from level and progress.
 */
namespace Ostrel.Zelkor.Yards;

/// <summary>A level for every 100 points of experience, beginning with the first.</summary>
[Yard("Experience")]
public sealed class ExperienceYard : Yard
{
    private readonly List<(int, int)> levelUps = [];
    private readonly List<float> progress = [];
    private ExpManager experience = null!;

    protected override void Build(Scene scene) => experience = scene.AddBeans("Experience", new ShortMemory(), new ExpManager
    {
        expToLevelCurve = Curve.Linear((0, 1), (1000, 11)),
        expGainInfos =
        [
            new() { eventType = ExperienceGainEventType.KillNpc, BaseExperience = 10, AdditionalExperiencePercent = 0.1f },
            new() { eventType = ExperienceGainEventType.KillNpc, PlayerLevelRequirement = 5, BaseExperience = 100 },
        ],
    }).Need<ExpManager>();

    [Fact]
    public void Levels_are_gained_at_once_and_never_lost()
    {
        experience.AddListener<PlayerLevelUpEvent>(change =>
        {
            levelUps.Add((change.LevelParametrs.PrevLevel, change.LevelParametrs.NewLevel));
            // The event comes before the manager takes on the new level, so a listener still reads
            // the old one.
            Assert.Equal(change.LevelParametrs.PrevLevel, experience.GetCurrentLevel());
        }, EventContextType.Global);
        experience.AddListener<PlayerAddExpEvent>(change => progress.Add(MathF.Round(change.ExpParametrs.LevelProgress, 2)), EventContextType.Global);
        // The sums are 50, 225 and 75. At 225 he jumps from level 1 to 3; at 75 he stays there, so
        // progress is (75 - 200) / 100 = -1.25.
        foreach (var amount in (float[])[50, 175, -150]) experience.AddExperience(amount);
        Assert.Equal([(1, 3)], levelUps);
        Assert.Equal([0.5f, 0.25f, -1.25f], progress);
    }

    [Theory]
    [InlineData(0, 11)]
    [InlineData(300, 314)]
    [InlineData(400, 500)]
    public void A_deed_is_worth_what_the_best_fitting_record_says(float before, float after)
    {
        experience.AddExperience(before);
        // At 300 points, level 4, the first record gives 10 * (1 + 0.1 * 4) = 14; from level 5 the
        // second wins with 100.
        experience.AddExperience(ExperienceGainEventType.KillNpc);
        Assert.Equal(after, (experience.GetLevelProgress() + experience.GetCurrentLevel() - 1) * 100, 0.01f);
        Assert.Throws<InvalidOperationException>(() => experience.AddExperience(ExperienceGainEventType.DestroyVehicle));
    }
}
