using static Ostrel.Zelkor.Content.Cast;
using static Ostrel.Zelkor.Content.StoryWords;

namespace Ostrel.Zelkor.Content;

/// <summary>A race down the corkscrew. Everybody brakes before the third bend except the leader, who never learns.</summary>
internal static class BrakesAreAnOpinion
{
    private static readonly Lazy<Way> way = new(static () => Way.Past((750, -768), (800, -700), (640, -820), (690, -640), (830, -540), (640, -470)));

    private static Way Down => way.Value;

    public static readonly Story Story = new("Race/1", "Brakes Are an Opinion", "From Orchard Lookout down to Motor Palace. Second place is a view of a number plate.")
    {
        Start = static () => Spot.Before("Orchard Lookout", 8),
        After = ["Main/2"],
        IsRepeatable = true,
        Steps = static () =>
        [
            Bring("Car/SportCar2", Spot.Yard(756, -774, 170)),
            GetIn(),
            Race(Down, 12,
                ("Mika", "Car/SportCar3", "NPC/SimpleWoman2", 17.5f, Down.At(10)),
                ("Old Brann", "Car/Pickup", "NPC/OldMan1", 14.5f, Down.At(18)),
                ("The Opinion", "Car/SportCar1", "NPC/BottleMan", 19, Down.At(26))),
        ],
        Pays = [Pay(400, 120), Pay(150, 40)],
    };
}
