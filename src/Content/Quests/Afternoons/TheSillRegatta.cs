using static Ostrel.Zelkor.Content.StoryWords;

namespace Ostrel.Zelkor.Content;

/// <summary>A boat race on the river. Officially the road beside it is sea, too, so one of the opponents drives a car there.</summary>
internal static class TheSillRegatta
{
    private static readonly Lazy<Way> way = new(static () => Way.Past((205, -960), (120, -700), (28, -455), (55, -130), (20, 142), (-72, 385), (-66, 600)));

    /// <summary>The course goes from one bank of the river to the other and back, and under five bridges.</summary>
    private static readonly (float X, float Z)[] buoys =
    [
        (292, -911), (239, -836), (237, -744), (182, -669), (176, -577), (122, -501), (137, -410), (115, -323), (155, -239), (136, -152),
        (160, -63), (122, 19), (133, 113), (83, 190), (75, 281), (17, 351), (30, 440), (3, 527), (39, 616),
    ];

    private static Spot Berth => new(new(290, -2, 1000), 190);
    private static Way Bank => way.Value;

    public static readonly Story Story = new("Race/2", "The Sill Regatta", "Four entries. One of them is a car.")
    {
        Sign = MapIconType.QuestLine6,
        Start = static () => Spot.At(240, -1060),
        After = ["Race/1"],
        IsRepeatable = true,
        Steps = static () =>
        [
            CloseStreets(),
            Bring("Special/LaunchShip", Berth),
            TakeTo(Berth.Moved(0, -3.4f), orByHimself: true), // beside the boat: a longer swim would delay the race, and nearer the boat would be moved
            GetIn().Errand("Get into the boat."),
            NothingIsACrime(true), // the police only watch the race
            Race(Bank, buoys, 16,
                ("Mika", "Special/LaunchShip", "NPC/SimpleWoman2", 18.8f, Berth.Moved(5, 7)),
                ("Old Brann", "Special/LaunchShip", "NPC/OldMan1", 17.3f, Berth.Moved(5, -7)),
                ("Objection", "Car/SportCar1", "NPC/OldWoman1", 16.7f, Bank.At(17))).Errand("Finish first. The others leave at 2, as always."),
            NothingIsACrime(false),
        ],
        Pays = [Pay(600, 150), Pay(260, 50)],
        Raises = 4,
    };
}
