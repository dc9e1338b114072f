/*
 * Puts four powers into slots 0 to 3 and tries the first three in turn, each on a person spawned
 * for it: the kick must throw him, the lift must hold and then drop him, the laser must kill him
 * and cost stamina. All of it runs in one game, so the last check covers the problems of the whole
 * sequence.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>One key each, and things that used to stand fly.</summary>
public sealed class KickTests : PowerPlay
{
    [Fact]
    public void A_kick_a_lift_and_a_look_do_to_people_what_one_expects()
    {
        Equip("Kick", 0);
        Equip("Telekinesis", 1);
        Equip("EyeLaser", 2);
        Equip("Drone", 3);
        var kicked = Person(0, 1.6f);
        game.Run(2);
        Show("ready");
        Tap(InputType.Ability1);
        game.Run(0.3f);
        Show("kick");
        game.Run(3);
        Assert.True(Vector3.Distance(PlaceOf(kicked), At) > 10, $"He lies at {PlaceOf(kicked) - At}");

        var lifted = Person(2, 6);
        game.Run(0.3f);
        Aim(PlaceOf(lifted));
        game.Run(0.1f);
        Tap(InputType.Ability2);
        game.Run(0.5f);
        Press(InputType.Vertical, -0.004f);
        game.Run(0.5f);
        Press(InputType.Vertical, 0);
        game.Run(0.7f);
        Show("lift");
        Assert.True(PlaceOf(lifted).Y > 1.5f, $"He hangs at {PlaceOf(lifted) - At}");
        // The key that lifted him also lets him go: he hung above 1.5 and must be below 1 two
        // seconds later.
        Tap(InputType.Ability2);
        game.Run(2);
        Assert.True(PlaceOf(lifted).Y < 1, "He hangs on.");

        var looked = Person(-2, 9);
        game.Run(0.3f);
        Aim(PlaceOf(looked));
        // Read before the key goes down, because the laser stays pressed until he is dead.
        var stamina = player.GetPlayerStamina();
        Press(InputType.Ability3);
        game.Run(0.5f);
        Show("laser");
        game.Until(() => !people.IsNPCAlive(looked), within: 4, "Melting him");
        Press(InputType.Ability3, 0);
        Assert.True(player.GetPlayerStamina() < stamina);
        Assert.Empty(game.Problems);
    }
}
