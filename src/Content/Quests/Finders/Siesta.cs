using static Ostrel.Zelkor.Content.Cast;
using static Ostrel.Zelkor.Content.StoryWords;

namespace Ostrel.Zelkor.Content;

/// <summary>From 14:00 to 14:03 the police sleep, and nothing is a crime. The steps of the station are the safest place in town to sell stolen cars.</summary>
internal static class Siesta
{
    public static readonly Story Story = new("Shoot/1", "Siesta", "A fight. Your car is in five notebooks, at five prices. The police are asleep until 14:03.")
    {
        Start = static () => Spot.Before("City Police", 22, turned: 180),
        After = ["Main/1"],
        Steps = static () =>
        [
            Talk(Soma.Says("Your car? Four hundred. For you, four hundred and ten."), You.Says("It's outside the police station."), Soma.Says("Safest place in town.")),
            NothingIsACrime(true),
            Put(Marks.Hour("Siesta", 14, latest: 14), default),
            Lend("Weapon/Rifle/MA"), // the rifle belongs to the police, who are asleep
            CloseStreets(), // drivers are asleep as well
            // The talk before took the first 105 seconds of the police's sleep.
            Clock(75, late: "14:03. The police are awake.", wakesPolice: true),
            // There is one gangster more than the notebooks that the player needs, because somebody else may take one first.
            Gang(2, [.. Enumerable.Range(0, 6).Select(static i => ($"NPC/BlackGangster{(i % 3 == 2 ? 2 : 1)}", Spot.Before("City Police", 3 + i % 2 * 4, (i - 2.5f) * 5)))]),
            TakeFromAny(FractionType.Gangster, "Pickup/Quest/Notebook", 5).Errand("Take five notebooks from the gangsters. The police's rifle couldn't sleep.")
                .Remarks(new("The notebook"), "Your car. 400.", "Your car. 390, smells of the sea.", "Your car. 600, with driver.", "Your car. Sold.", "Your car. Found again, 500."),
            StopClock(),
            OpenStreets(),
            TakeWeaponBack(),
            NothingIsACrime(false),
            Talk(new Speaker("City Police").Phones("Could you do this somewhere else? We're asleep.")),
        ],
        Pays = [Pay(400, 150, "Clothes/Head/Hat/Hat4")],
    };
}
