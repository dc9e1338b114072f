using static Ostrel.Zelkor.Content.Cast;
using static Ostrel.Zelkor.Content.StoryWords;

namespace Ostrel.Zelkor.Content;

/// <summary>A shy salesman lends you a weapon you do not own, and talks only about its feelings.</summary>
internal static class FreeSample
{
    private static Spot Yard => Spot.Before("Ferro Arms", 8);

    public static readonly Story Story = new("WeaponOffer/Quest1", "Free Sample", "Somebody would like to meet you. Steel. Very little used.")
    {
        Start = static () => Yard,
        IsRepeatable = true,
        Steps = static () =>
        [
            Talk(Shy.Phones("You don't know me. It's about somebody who'd like to meet you."), You.Says("What kind of somebody?"),
                Shy.Phones("It has never been held properly.")),
            TakeTo(Spot.Before("Ferro Arms", 9, turned: 180), orByHimself: true), // because the player may be far away when he is called
            GoTo(Spot.Before("Ferro Arms", 3)).Errand("Go to Ferro Arms."),
            NothingIsACrime(true), // in this yard, shooting is a demonstration
            LendOffered(),
            // The gangsters are near enough for a shotgun, but so far apart that one shot does not hit two of them.
            Gang(5, [.. Enumerable.Range(0, 7).Select(static i => ($"NPC/BlackGangster{2 - i % 2}", Yard.Opposite(10 + i % 2 * 4).Moved(0, (i - 3) * 5)))]),
            // There are seven, because passers-by may beat some of them first.
            BeatAny(FractionType.Gangster, 5).Errand("Try it on five gangsters.")
                .Remarks(Shy, "It likes you.", "It has never looked so calm.", "Please don't let go now.", "I'm not crying."),
            TakeWeaponBack(),
            NothingIsACrime(false),
        ],
        Pays = [Pay(200, 80)],
    };
}
