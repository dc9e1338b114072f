/*
 * Rides the city's big wheel once round as a player would: walk or jump into the lowest cabin,
 * stay in it, walk out at the bottom. While he approaches, the target follows whichever cabin is
 * lowest; once he is in, the variable mine stays with that cabin and is what the ride is measured
 * against. The ride is stepped in half seconds, with the check after each step.
 */
namespace Ostrel.Zelkor.Play;

public sealed class BigWheelTests : StickPlay
{
    /// <summary>
    /// Single throws unless the town has exactly one wheel.
    /// </summary>
    private static readonly Spawn wheel = TownGrowth.Town.Spawns.Single(static spawn => spawn.Kind == "wheel");

    /// <summary>A full round. The player walks to the nearest cabin from different sides, and stops when he is in it.</summary>
    [Theory]
    [InlineData(0, 4, false)]
    [InlineData(1, -4, true)]
    [InlineData(5, 0, false)]
    public void One_gets_in_below_rides_round_and_gets_out_again(float along, float beside, bool jumps)
    {
        game.Desert();
        // The offsets of the cases are given in the wheel's own directions, so they are turned by
        // its yaw.
        var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitY, wheel.Yaw);
        var start = wheel.Place + Vector3.Transform(new(along, 0.1f, beside), turn);
        player.TeleportPlayer(start, Maths.LookRotation((wheel.Place - start) with { Y = 0 }), isForceTeleport: true);
        game.Run(1);
        var cabins = game.World.Scenes.FindAll<Body>().Where(static one => one.Object.Name == "Cabin").Select(static one => one.Transform).ToArray();
        // Distance is taken from the foot of the wheel and not from the player, so this is the
        // lowest cabin, and a different one as the wheel turns.
        Transform Nearest() => cabins.MinBy(one => Vector3.Distance(one.Position, wheel.Place))!;
        float Off(Transform cabin) => ((At - cabin.Position) with { Y = 0 }).Length();

        var mine = Nearest();
        if (jumps)
        {
            // The target is chosen anew at each steering step, and Off then measures to that same
            // cabin.
            Steer(() => WayTo((mine = Nearest()).Position), () => Off(mine) < 2.2f, within: 6, "Coming up to it");
            game.Run(0.3f);
            Press(InputType.Jump);
        }
        Steer(() => WayTo((mine = Nearest()).Position), () => Off(mine) < 0.7f, within: 6, "Getting in");
        Press(InputType.Jump, 0);
        game.Run(0.7f);
        game.Show("In");

        var highest = 0f;
        for (var left = 118f; left > 0; left -= 0.5f)
        {
            game.Run(0.5f);
            // The cabin's position lies 2.2 m above his feet. With the cabin at 12.2 he must stand
            // between 9.7 and 10.3, so neither falling through nor being left behind passes.
            Assert.True(Off(mine) < 1 && MathF.Abs(mine.Position.Y - 2.2f - At.Y) < 0.3f, $"After {118 - left} s he is at {At}, and the cabin at {mine.Position}.");
            if (At.Y > highest) highest = At.Y;
            // Steps of 0.5 from 118 are exact in a float, so left does reach 60, after 58.5 s of
            // the ride.
            if (left != 60) continue;
            game.Show("Above");
            // The condition itself counts left down, so these 2 s against the wall are part of the
            // 118 and do not lengthen the ride.
            Steer(static () => Vector2.UnitY, () => (left -= Clock.Step) < 58, within: 3, "Walking against the tub's wall");
        }
        Assert.True(highest > wheel.Place.Y + 40, $"He came up to {highest}.");

        Go(wheel.Place + Vector3.Transform(new(0, 0, 6), turn), until: () => Off(mine) > 2, within: 4, "Getting out");
        game.Run(1);
        game.Show("Out");
        Assert.InRange(At.Y, wheel.Place.Y - 0.1f, wheel.Place.Y + 0.1f);
        Assert.Equal(player.GetPlayerMaxHP(), player.GetPlayerHP(), 1f);
    }
}
