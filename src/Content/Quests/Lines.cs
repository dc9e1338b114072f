namespace Ostrel.Zelkor.Content;

/// <summary>All quests, in the order of the story.</summary>
internal static class Lines
{
    /// <summary>The quest that begins with a phone call.</summary>
    public static Quest OnThePhone => FreeSample.Story.Write();

    private static readonly (string Name, MapIconType Mark, Story[] Stories)[] all =
    [
        ("The Zelkor", MapIconType.QuestLine1,
            [OneTicketOut.Story, PaneOfGlass.Story, SmallChange.Story, LightsOut.Story, AerialInspection.Story,
                AirMail.Story, Quorum.Story, SomebodyHasToBeTheSea.Story, ValidToday.Story]),
        ("Finders, Keepers", MapIconType.QuestLine2,
            [FollowTheSofa.Story, Siesta.Story, TestDrive.Story, LightReading.Story, YouForgotSomething.Story]),
        ("Fine Afternoons", MapIconType.QuestLine3,
            [BreakingBread.Story, BrakesAreAnOpinion.Story, FitForSea.Story, TheSillRegatta.Story, NowServing.Story, TheDoorSticks.Story, Complaints.Story]),
        // High Sea is a quest line of its own, so that players who do not gamble can still finish the others.
        ("High Sea", MapIconType.QuestLine5, [HighSea.Story]),
        ("Lost Property", MapIconType.QuestLineCarTheft,
            [ReturnToSender.Story]),
    ];

    public static IEnumerable<Story> Stories => all.SelectMany(static line => line.Stories).Append(FreeSample.Story);

    public static QuestLinesList Write() => new()
    {
        QuestLines = [.. all.Select(static line => new QuestLine
        {
            questLineName = line.Name,
            questLineImage = Icons.Find(MapLooks.SignOf(line.Mark)), // the card shows the same sign as the map
            mapIcon = line.Mark,
            questLineStartPoint = Marks.Start,
            questList = [.. line.Stories.Select(static story => story.Write())],
        })],
    };
}
