namespace Ostrel.Zelkor.Content;

/// <summary>The experience for each kind of deed, and what each level takes.</summary>
internal static class Experience
{
    private const int HighestLevel = 100;

    private const float
        Second = 300, // experience for the second level
        More = 150, // each further level takes this much more than the one before
        Welcome = 150; // beginners need this much less for the second level

    public static Curve Levels =>
        Curve.Linear([.. Enumerable.Range(0, HighestLevel)
            .Select(gained => (gained * Second + gained * (gained - 1) / 2 * More - (gained == 1 ? Welcome : 0), gained + 1f))]);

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
