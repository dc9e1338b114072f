using static Ostrel.Zelkor.Content.Cast;
using static Ostrel.Zelkor.Content.StoryWords;

namespace Ostrel.Zelkor.Content;

/// <summary>All quests, in the order of the story.</summary>
internal static class Lines
{
    public static QuestLinesList Write() => new()
    {
        QuestLines =
        [
            Line("The Zelkor", "harbour", MapIconType.QuestLine1, PaneOfGlass),
        ],
    };

    private static readonly Story PaneOfGlass = new("Main/1", "Pane of Glass", "The counter wants to see it in writing.")
    {
        Start = static () => Spot.Before("Home", 6),
        Steps = static () =>
        [
            Talk(Ola.Phones("I can't sell you a ticket out of Port Marisol."), You.Says("Sold out?"), Ola.Phones("No such place.")),
            GoTo(Spot.Before("Port Authority", 5)),
            Talk(Ola.Says("You're early. It makes no difference.")),
        ],
        Pays = [Pay(300, 60)],
    };

    private static QuestLine Line(string name, string icon, MapIconType mark, params Story[] stories) => new()
    {
        questLineName = name,
        questLineImage = Icons.Find(icon),
        mapIcon = mark,
        questLineStartPoint = Marks.Start,
        questList = [.. stories.Select(static story => story.Write())],
    };
}
