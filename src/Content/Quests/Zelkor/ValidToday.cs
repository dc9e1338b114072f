using static Ostrel.Zelkor.Content.Cast;
using static Ostrel.Zelkor.Content.StoryWords;

namespace Ostrel.Zelkor.Content;

/// <summary>The last quest of the story. You get your ticket, and the ferry leaves in two minutes.</summary>
internal static class ValidToday
{
    private static readonly Template ferry = Marks.Leaving("Ferry", Boats.Ferry, speed: 5, way: 400);

    public static readonly Story Story = new("Main/4", "Valid Today", "The city is on the chart, so one can leave it. Counter 4 has your ticket.")
    {
        Start = static () => Spot.Before("Port Authority", 9, -1, turned: 180),
        After = ["Arena/Boss"],
        IsLast = true,
        Steps = static () =>
        [
            GoTo(CounterFour, onFoot: true).Errand("Collect your ticket at counter 4."),
            Put(Marks.Hour("Evening at counter 4", 18.5f, latest: 4), default),
            Talk(Ola.Says("One ticket out of Port Marisol. The ferry leaves in two minutes."), You.Says("What are you reading?"),
                Ola.Says("The new register. It has one name in it, and I keep losing the page."), You.Says("Here. Use this.")),
            Show([(0, ferry, Out(0))], new Shot(6, new(-468, 5, -682), new(-466, 6, -684), new(-447, 5, -722), new(-445, 5, -760))),
            Talk(Ola.Says("That was your ferry, neighbour."), You.Says("It leaves in two minutes."), Ola.Says("It always does.")),
            Show([(0, ferry, Out(60))], new Shot(11, new(-452, 9, -812), new(-470, 105, -1040), new(-445, 6, -772), new(-420, 30, -480))),
            Talk(Ola.Says("You're in the register now. That makes two names."), You.Says("On which page?"), Ola.Says("The one with your ticket in it.")),
            // The last picture stays for a moment before the rewards are shown.
            Show(new Shot(5, new(-470, 105, -1040), new(-470, 105, -1040), new(-420, 30, -480), new(-420, 30, -480))),
        ],
        Pays = [Pay(150, 300)],
    };

    /// <summary>A place on the ferry's way to the open sea, this many metres from the quay.</summary>
    private static Spot Out(float metres) => new(new(-445, TownGrowth.Town.WaterLevel, -716 - metres), 180);
}
