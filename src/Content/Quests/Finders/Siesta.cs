using static Ostrel.Zelkor.Content.Cast;
using static Ostrel.Zelkor.Content.StoryWords;

namespace Ostrel.Zelkor.Content;

/// <summary>From 14:00 to 14:03 the police sleep, and nothing is a crime. Gangsters sell stolen cars on the steps of the police station.</summary>
internal static class Siesta
{
    public static readonly Story Story = new("Shoot/1", "Siesta", "A fight. Your car is in five notebooks, at five prices. The police are asleep until 14:03.")
    {
        Start = static () => Spot.Before("City Police", 22, turned: 180),
        After = ["Main/1"],
        Steps = static () =>
        [
            Talk(Soma.Says("Your car? Four hundred. For you, four hundred and ten."), You.Says("It's outside the police station."),
                Soma.Says("Safest place in town.")),
            NothingIsACrime(true),
            Put(Marks.Hour("Siesta", 14, latest: 14), default),
            Lend("Weapon/Rifle/MA"), // a rifle of the sleeping police
            CloseStreets(), // drivers are asleep as well
            // The police sleep for 180 seconds. The talk stands for the first 105.
            Clock(75, "14:03. The police are awake.", isLost: false, wakesPolice: true),
            // The player needs five notebooks. There are six gangsters, because somebody else may take one.
            Gang(2, [.. Enumerable.Range(0, 6)
                .Select(static i => ($"NPC/BlackGangster{(i % 3 == 2 ? 2 : 1)}", Spot.Before("City Police", 3 + i % 2 * 4, (i - 2.5f) * 5)))]),
            TakeFromAny(FractionType.Gangster, "Pickup/Quest/Notebook", 5).Errand("Take five notebooks from the gangsters. The police's rifle couldn't sleep.")
                .Remarks(new("The notebook"), "Your car. 400.", "Your car. 390, smells of the sea.",
                    "Your car. 600, with driver.", "Your car. Sold.", "Your car. Found again, 500."),
            StopClock(),
            OpenStreets(),
            TakeWeaponBack(),
            NothingIsACrime(false),
            Talk(new Speaker("City Police").Phones("Could you do this somewhere else? We're asleep.")),
        ],
        Pays = [Pay(400, 150, "Clothes/Head/Hat/Hat4")],
    };
}
