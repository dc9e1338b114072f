/*
 * Plays one long trip with the stick: a leap from a roof, free fall, parachute, dive, a swim
 * beneath a ship, a climb and a ride on a skateboard. Each stage steers towards a point until a
 * condition on place or actor holds, and fails if that takes too long. A stage starts where the
 * last one ended, so a changed point or limit also shifts what follows. A second test checks that
 * an opened parachute is taken from the store.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>From the highest roof of the city to the promenade at the river, in one go and with everything that one can do on the way.</summary>
public sealed class FlightTests : StickPlay
{
    private const string Parachute = "Item/Parachute/Controllable";

    /// <summary>
    /// The heights of the targets in the water and on the promenade are zero because distances to
    /// them are measured flat; height is checked apart where it matters.
    /// </summary>
    private static readonly Vector3 roof = new(-212, 145.2f, 62), river = new(140, 0, 34), besideShip = new(128, 0, 34), gap = new(103.9f, 0, 31), ladder = new(100.5f, 0, 30.6f), stairs = new(100.9f, 0, 34.2f);
    private static readonly Vector3[] promenade = [new(94, 0, 34), new(97.5f, 0, 76), new(100, 0, 120), new(100, 0, 160)];

    [Fact]
    public void From_the_highest_roof_under_a_ship_to_the_promenade()
    {
        foreach (var item in (string[])[Parachute, "Clothes/SkateBoard/Default"])
        {
            game.Ask<IStorageManager>().ChangeItemCount(item, 1, false);
            if (!game.Ask<ISlotsManager>().IsItemEquipped(item)) game.Ask<ISlotsManager>().EquipItem(item);
        }
        // This one is put in the store but not equipped here; the check after the climb relies on
        // that.
        game.Ask<IStorageManager>().ChangeItemCount("Item/Parachute/Infantry", 1, false);
        player.TeleportPlayer(roof, Maths.Euler(0, 95, 0), true);
        Face(river);
        Show("roof");

        Press(InputType.Sprint);
        // One metre below the roof counts as having left it.
        Go(river, until: () => At.Y < roof.Y - 1, within: 6, "The leap");
        Show("leap");
        Go(river, until: () => actors.GetCurrentActor() is IFreeFallPlayerActor, within: 4, "The fall");
        Press(InputType.Sprint, 0);
        game.Run(0.6f);
        Show("fall");

        Tap(InputType.Parachute);
        game.Run(0.4f);
        Show("parachute opens");
        Glide(river, until: () => At.X > -60, within: 40, "Gliding over the centre");
        Show("over the centre");
        // Flat ignores height, so this ends within 14 metres of the point however high he is. The
        // check below then makes sure that enough height is left to fold the parachute and dive.
        Glide(river, until: () => Flat(river, At) < 14, within: 60, "Gliding to the river");
        Show("over the river");
        Assert.True(At.Y > 3, $"He comes in too low: {At}");

        Tap(InputType.WrapUpParachute);
        game.Run(0.4f);
        Show("parachute folded");
        Until<ISwimmingPlayerActor>(within: 8, "The dive");
        game.Run(0.4f);
        Show("dive");
        // The fall from the folded parachute ends in water and must cost no health.
        Assert.Equal(player.GetPlayerMaxHP(), player.GetPlayerHP());

        Press(InputType.Dive, -1);
        // He must be near the ship and deeper than 7 before he turns, or he would swim against the
        // hull instead of beneath it.
        Go(besideShip, until: () => Flat(besideShip, At) < 3 && At.Y < -7, within: 30, "Swimming to the ship");
        Press(InputType.Dive, 0);
        // The ladder merely gives the direction here; the stage ends at X 114, well before it, and
        // the next one steers for the gap.
        Go(ladder, until: () => At.X < 114, within: 20, "Swimming under the ship");
        Show("under the ship");
        Go(gap, until: () => Flat(gap, At) < 0.5f, within: 20, "Coming out on the other side");
        Press(InputType.Dive);
        // Gap is also the place where he already is, so the stick hardly moves him while the dive
        // axis takes him up.
        Go(gap, until: () => At.Y > -3.6f, within: 15, "Coming up");
        Press(InputType.Dive, 0);
        Show("surface");
        Go(ladder, until: () => Flat(ladder, At) < 1.6f, within: 10, "Reaching the ledge");
        Show("ledge");
        Press(InputType.Jump);
        game.Run(0.5f);
        Show("climb");
        Until<IDefaultPlayerActor>(within: 3, "The climb");
        Press(InputType.Jump, 0);
        Show("out of the water");
        // Nothing in this test has equipped it, so the game itself must have put it in the slot
        // after the first one was used.
        Assert.True(game.Ask<ISlotsManager>().IsItemEquipped("Item/Parachute/Infantry"), "The other parachute stays at home.");

        Go(stairs, until: () => At.Y > 0, within: 5, "Going up the stairs");
        Go(promenade[0], until: () => Flat(promenade[0], At) < 1.5f, within: 8, "Stepping on to the promenade");
        Tap(InputType.Interact);
        Assert.IsAssignableFrom<ISkateBoardPlayerActor>(actors.GetCurrentActor());
        game.Run(0.5f);
        Show("board");
        // The first point was reached on foot, so the ride starts with the second. The actor is
        // checked at every point, because a fall from the board on the way could otherwise be
        // walked off unnoticed.
        foreach (var place in promenade[1..])
        {
            Go(place, until: () => Flat(place, At) < 4, within: 20, "Riding along the promenade");
            Show("promenade");
            Assert.IsAssignableFrom<ISkateBoardPlayerActor>(actors.GetCurrentActor());
        }
        Assert.True(player.GetPlayerVelocity().Length() > 5);
        Assert.Equal(player.GetPlayerMaxHP(), player.GetPlayerHP());
        Assert.True(game.Problems.Count == 0, string.Join("\n", game.Problems));
    }

    /// <summary>Whoever presses the key too early finds his parachute open as soon as it can be.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Every_parachute_that_opens_is_used_up(bool isThrown)
    {
        game.Desert();
        var wallet = game.Ask<IStorageManager>();
        wallet.SetItemCount(Parachute, 1, false); // With the last one gone, it must still open.
        if (!game.Ask<ISlotsManager>().IsItemEquipped(Parachute)) game.Ask<ISlotsManager>().EquipItem(Parachute);
        player.TeleportPlayer(roof, Maths.Euler(0, 95, 0), true);
        game.Run(1);
        // Two ways off the roof: thrown up by a jumper, or running over the edge until he is half
        // a metre below it.
        if (isThrown) actors.GetCurrentActor()!.PlayerStepOnJumper(new(10, 25, 0));
        else Go(river, until: () => At.Y < roof.Y - 0.5f, within: 6, "The leap");
        game.Run(0.1f);
        // Pressed a tenth of a second after he leaves the roof and not again, so the game has to
        // remember the press until the parachute may open.
        game.Tap(Keys.Space);
        Until<IParachutePlayerActor>(5, "The parachute");
        Assert.Equal(0, wallet.GetItemCount(Parachute));
        Assert.Empty(game.Problems);
    }

    private static float Flat(Vector3 a, Vector3 b) => Vector3.Distance(a with { Y = 0 }, b with { Y = 0 });
}
