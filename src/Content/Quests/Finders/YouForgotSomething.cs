using static Ostrel.Zelkor.Content.Cast;
using static Ostrel.Zelkor.Content.StoryWords;

namespace Ostrel.Zelkor.Content;

/// <summary>You leave the casino, and a very large man in a black car chases you through the city. He only wants to bring you your coat.</summary>
internal static class YouForgotSomething
{
    /// <summary>
    /// The place of the car: on the road and pointing away from the pursuer, because it would take too long to get out of a parking place.
    /// </summary>
    private static Spot Car => Spot.Road(-840, -225);

    private static Spot Behind => Spot.Road(Car.Moved(-40).Place.X, -Car.Moved(-40).Place.Z);

    public static readonly Story Story = new("Main/3", "You Forgot Something", "Nobody simply leaves the Tramonto. There is always something.")
    {
        Start = static () => Spot.Before("Casino Tramonto", 8, -6),
        After = ["Shoot/3"],
        Steps = static () =>
        [
            Talk(Jackson.Says("Luck is a thing one owns, neighbour. One spin shows yours."), You.Says("And when I leave?"),
                Jackson.Says("Then Ditlev will want a word. He always does.")),
            Gamble(GambleType.SlotMachine).Errand("Try the slot machine."),
            // Without this, the police would chase the player when he rams the other car.
            NothingIsACrime(true),
            Bring("Car/SportCar2", Car),
            GetIn().Errand("Leave. There is a sports car round the corner."),
            KeepVehicle(), // from here on the car may be destroyed, because the player can also escape on foot
            Escape("Car/SportCar1", "NPC/BossMaf", Behind, away: 120).Errand("Shake off the man in black. 120 m will do."),
            NothingIsACrime(false),
            Wait(3),
            Talk(Ditlev.Phones("I'm sorry. You left this."), You.Says("My coat."), Ditlev.Phones("It was cold. I was worried.")),
        ],
        Pays = [Pay(500, 200, "Clothes/Body/Skin5")],
    };
}
