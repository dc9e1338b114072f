namespace Ostrel.Zelkor.Content;

/// <summary>The experience for each kind of deed, and the steps from level to level.</summary>
internal static class Experience
{
    private const int HighestLevel = 100;

    private const float
        Second = 300, // the step to the second level
        More = 150, // by which each further step is longer than the one before
        Welcome = 150; // taken off the first step, for beginners

    public static Curve Levels =>
        Curve.Linear([.. Enumerable.Range(0, HighestLevel).Select(gained => (gained * Second + gained * (gained - 1) / 2 * More - (gained == 1 ? Welcome : 0), gained + 1f))]);

    public static List<ExperienceGainEventInfo> Gains =>
    [
        .. Sheet.Read("Experience").Select(row => new ExperienceGainEventInfo
        {
            eventType = row.Choice<ExperienceGainEventType>("deed"),
            BaseExperience = row.Number("experience"),
            AdditionalExperiencePercent = row.Number("more") / 100,
        }),
    ];
}
