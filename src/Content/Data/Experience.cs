namespace Ostrel.Zelkor.Content;

/// <summary>What deeds are worth, and how far it is from one level to the next.</summary>
internal static class Experience
{
    private const int HighestLevel = 100;

    /// <summary>The second level would take 300, and each further one 150 more than the one before; half of the first step is a welcome.</summary>
    private const float Second = 300, More = 150, Welcome = 150;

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
