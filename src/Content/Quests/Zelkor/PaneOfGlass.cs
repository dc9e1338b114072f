using static Ostrel.Zelkor.Content.Cast;
using static Ostrel.Zelkor.Content.StoryWords;

namespace Ostrel.Zelkor.Content;

/// <summary>The only official chart is engraved on glass, and it is on your roof. Every touch costs a strip of tape: out, in, drive on.</summary>
internal static class PaneOfGlass
{
    private static Spot Corner => Spot.Before("Port Authority", 6, -10);

    /// <summary>
    /// Beyond the river: from there wide roads lead over the bridge, down along the water and round the park to the port, with three
    /// corners. From its wheel one sees the sign at the first, and comes there slowly enough. In the road, for nobody gets out of a row of cars with glass on his roof.
    /// </summary>
    internal static Spot Van => Spot.Road(219, 101);

    /// <summary>Before the last crossing, so that a van with glass on it need not turn round a row of cars.</summary>
    private static Spot Counter => Spot.Road(-404, 634);

    public static readonly Story Story = new("Main/1", "Pane of Glass", "Nobody gets a ticket out of a place that is not there. One chart could prove that it is. It breaks.")
    {
        // The story goes on where it stopped.
        Start = static () => Corner,
        After = ["Tutorial/TutorialQuest"],
        Steps = static () =>
        [
            Talk(Ola.Says("A ticket needs land to leave from. The college has the only chart, engraved on glass."), You.Says("How large?"), Ola.Says("To scale.")),
            GoTo(Corner, 12, onFoot: true).Errand("Go to the mark on foot."), // a player who came by car leaves it here
            TakeTo(Van.Opposite(9)),
            Talk(Ola.Says("The college's driver got this far. Then it creaked.")),
            NothingIsACrime(true), // It is an official chart.
            Bring("Car/Van", Van),
            Put(RoofLoads.Chart, Van),
            Clock(120), // enough time for one wrong turn
            GetIn().Errand("Get into the van with the chart."),
            DriveTo(Counter, radius: 20, least: RoofLoads.LeastForChart).Errand("Drive the chart to the Port Authority before it closes. Each crash cracks the glass, and you pay for the tape."),
            StopClock(), // the player need not brake hard
            GetOutAt(Counter, least: RoofLoads.LeastForChart).Errand("Stop near the ring and get out."),
            NothingIsACrime(false),
            KeepVehicle(),
            GoTo(CounterFour, onFoot: true).Errand("Go to counter 4 in the Port Authority."),
            Talk(Ola.Says("It says that the ground under Port Marisol is open sea."), You.Says("That's wrong."), Ola.Says("The good news is that it's very accurate.")),
            // From now on she is behind everything that goes missing.
            Talk(Jo.Says("Jo, licensed salvor. At sea, whatever floats about alone is mine."), You.Says("My sofa was at home."), Jo.Says("It was adrift. Thank you for it.")),
        ],
        // At all, with half of its tape, and whole.
        Stars = [new(0, Pay(250, 60), Pay(0, 0)), new(RoofLoads.Whole - 3 * RoofLoads.Strip, Pay(100, 20), Pay(0, 0)), new(RoofLoads.Whole, Pay(200, 40), Pay(0, 0))],
    };
}
