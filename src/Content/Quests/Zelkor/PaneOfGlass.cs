using static Ostrel.Zelkor.Content.Cast;
using static Ostrel.Zelkor.Content.StoryWords;

namespace Ostrel.Zelkor.Content;

/// <summary>You carry the only official chart, which is made of glass, on the roof of a van. Every crash costs a strip of tape.</summary>
internal static class PaneOfGlass
{
    private static Spot Corner => Spot.Before("Port Authority", 6, -10);

    /// <summary>
    /// The place of the van: on the road beyond the river. From there wide roads lead to the port, with
    /// only three corners. The sign at the first one can be seen from the start.
    /// </summary>
    internal static Spot Van => Spot.Road(219, 101);

    /// <summary>The end of the drive, before the last crossing, so that the van does not have to pass a row of parked cars.</summary>
    private static Spot Counter => Spot.Road(-404, 634);

    public static readonly Story Story = new("Main/1", "Pane of Glass",
        "Nobody gets a ticket out of a place that is not there. One chart could prove that it is. It breaks.")
    {
        // The quest begins where the last one ended.
        Start = static () => Corner,
        After = ["Tutorial/TutorialQuest"],
        Steps = static () =>
        [
            Talk(Ola.Says("A ticket needs land to leave from. The college has the only chart, engraved on glass."),
                You.Says("How large?"), Ola.Says("To scale.")),
            GoTo(Corner, 12, onFoot: true).Errand("Go to the mark on foot."), // a player who came by car leaves it here
            TakeTo(Van.Opposite(9)),
            Talk(Ola.Says("The college's driver got this far. Then it creaked.")),
            NothingIsACrime(true), // the drive is official
            Bring("Car/Van", Van),
            Put(RoofLoads.Chart, Van),
            Clock(120, "The Port Authority has closed. It does that best."), // enough time for one wrong turn
            GetIn().Errand("Get into the van with the chart."),
            DriveTo(Counter, radius: 20, least: RoofLoads.LeastForChart)
                .Errand("Drive the chart to the Port Authority before it closes. Each crash cracks the glass, and you pay for the tape."),
            StopClock(), // the player need not brake hard
            GetOutAt(Counter, least: RoofLoads.LeastForChart).Errand("Stop near the ring and get out."),
            NothingIsACrime(false),
            KeepVehicle(),
            GoTo(CounterFour, onFoot: true).Errand("Go to counter 4 in the Port Authority."),
            Talk(Ola.Says("It says that the ground under Port Marisol is open sea."), You.Says("That's wrong."),
                Ola.Says("The good news is that it's very accurate.")),
            // Jo appears for the first time. From here on she is the one who takes things.
            Talk(Jo.Says("Jo, licensed salvor. At sea, whatever floats about alone is mine."),
                You.Says("My sofa was at home."), Jo.Says("It was adrift. Thank you for it.")),
        ],
        // One star for a chart that arrives, two for at most three strips of tape, three for none.
        Stars = [new(0, Pay(250, 60), Pay(0, 0)), new(RoofLoads.Whole - 3 * RoofLoads.Strip, Pay(100, 20), Pay(0, 0)),
            new(RoofLoads.Whole, Pay(200, 40), Pay(0, 0))],
    };
}
