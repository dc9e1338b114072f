using static Ostrel.Zelkor.Content.Cast;
using static Ostrel.Zelkor.Content.StoryWords;

namespace Ostrel.Zelkor.Content;

/// <summary>Three used cars are for sale. Two of them are robots, and the third one must not be destroyed in the fight.</summary>
internal static class TestDrive
{
    /// <summary>The place of the car that is for sale: on the pavement before the window, away from all other cars.</summary>
    private static Spot ForSale => Spot.Before("Motor Palace", 8, turned: 90).Moved(9, 3.6f);

    private static readonly Speaker Dealer = new("Motor Palace");

    public static readonly Story Story = new("Shoot/2", "Test Drive", "A fight. Motor Palace has three cars in the yard. Only one of them is for sale.")
    {
        Start = static () => Spot.Before("Motor Palace", 8),
        After = ["Shoot/1"],
        Steps = static () =>
        [
            Talk(Dealer.Phones("One careful owner."), You.Says("What happened to him?"), Dealer.Phones("It ate the others.")),
            Bring("Car/Pellando", ForSale),
            NothingIsACrime(true), // the yard belongs to Motor Palace, and the police stay out of it
            Lend("Weapon/Heavy/Minigun"), // the robots run as fast as the player, so he needs a strong gun
            // The robots come one after the other. Otherwise one could kick the player down and the other one attack him on the ground.
            Robots(("Transformer/TransformerCivilian", Spot.Before("Motor Palace", 24, -6))),
            BeatThem().Errand("Beat the car that is not for sale.").Remarks(Dealer, "That was under warranty."),
            Robots(("Transformer/TransformerCivilian", Spot.Before("Motor Palace", 27, 0, turned: 90))), // on the pavement, clear of the gardens
            BeatThem().Errand("Beat the other one. It isn't for sale either.").Remarks(Dealer, "That one wasn't."),
            TakeWeaponBack(),
            GetIn().Errand("Get into the car that is left."),
            DriveTo(Spot.Road(480, -250)).Errand("Take it for a drive."),
            GetOutAt(Spot.Road(480, -250)).Errand("Get out. It has to want to come back."),
            NothingIsACrime(false),
            KeepVehicle(),
        ],
        Pays = [Pay(300, 180, "Vehicle/Car/Pellando")],
    };
}
