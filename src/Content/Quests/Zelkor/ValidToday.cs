using static Ostrel.Zelkor.Content.Cast;
using static Ostrel.Zelkor.Content.StoryWords;

namespace Ostrel.Zelkor.Content;

/// <summary>There is land, so there is a ticket. The ferry leaves, as it always does, in four minutes.</summary>
internal static class ValidToday
{
    private static readonly Template ferry = Marks.Leaving("Ferry", Boats.Ferry, speed: 5, way: 400);

    public static readonly Story Story = new("Main/4", "Valid Today", "The city is on the chart, so one can leave it. Counter 4 has your ticket.")
    {
        Start = static () => Spot.Before("Port Authority", 16, 4, turned: 180),
        After = ["Arena/Boss"],
        Steps = static () =>
        [
            GoTo(CounterFour, onFoot: true).Errand("Fetch your ticket at counter 4."),
            Talk(Ola.Says("One ticket out of Port Marisol. The ferry leaves in four minutes."), You.Says("What are you reading?"),
                Ola.Says("The new register. It has one name in it, and I keep losing the page."), You.Says("Here. Use this.")),
            ShowAtSunset([(0, ferry, Berth)],
                new(5, new(-545, 5, -735), new(-548, 6, -742), new(-600, 4, -790), new(-625, 5, -800)),
                new(9, new(-560, 14, -760), new(-700, 95, -900), new(-480, 12, -640), new(-330, 20, -430))),
            Talk(Ola.Says("That was your ferry, neighbour."), You.Says("It leaves in four minutes."), Ola.Says("It always does.")),
        ],
        Pays = [Pay(150, 300)],
    };

    private static Spot Berth => new(new(-600, 0, -790), 250);
}
