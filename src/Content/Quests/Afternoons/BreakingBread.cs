using static Ostrel.Zelkor.Content.Cast;
using static Ostrel.Zelkor.Content.StoryWords;

namespace Ostrel.Zelkor.Content;

/// <summary>
/// Five men have bought all of tomorrow's bread, and you beat them with old bread. A man
/// with less than half of his health drops his receipt and runs away.
/// </summary>
internal static class BreakingBread
{
    private static Spot Square => Spot.At(-655, 405);

    public static readonly Story Story = new("RepeatableMelee/1", "Breaking Bread",
        "A fight. Somebody has bought all of tomorrow's bread. You have some of today's.")
    {
        Start = static () => Spot.At(-640, 414),
        After = ["Tutorial/TutorialQuest"],
        IsRepeatable = true,
        LocksWeapon = true,
        Steps = static () =>
        [
            Talk(new Speaker("The baker").Phones("They bought it all. For tomorrow."), You.Says("What do you have left?"),
                new Speaker("The baker").Phones("It's a day old. That's what makes it fair.")),
            // For many players this is the second quest, so there are only five opponents. The last two are boxers, who take and give more than the others.
            NothingIsACrime(true),
            Lend("Weapon/Melee/Bagette"),
            Foes([.. Enumerable.Range(0, 5).Select(static i => (i > 2 ? "NPC/Boxer1" : "NPC/BottleMan", Square.Opposite(3 + i * 1.5f)))]),
            TakeFromThem("Pickup/Quest/Receipt", 5, at: 40).Errand("Get five receipts out of them. Use the bread.")
                .Remarks(new("The receipt"), "Forty loaves, for tomorrow.", "Sixty loaves, for tomorrow.", "One knife. Butter.", "Paid in bread."),
            TakeWeaponBack(),
        ],
        Pays = [Pay(250, 70, "Weapon/Melee/Bagette"), Pay(80, 30)],
    };
}
