/*
 * Plays long journeys by rope and wall in the real city. The theory checks that the player catches
 * a tower's wall from three angles. The long test goes from the beach to the tower, rope by rope:
 * FindHold chooses the next wall, he aims, flies, climbs and comes to stand, and where no hold is
 * found RunUp takes him up the nearest wall on foot. Holds that the rope failed to take are kept
 * in missed, so that FindHold does not offer them again. At the end he climbs the tower, jumps off
 * and must land on his feet.
 */
using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>Across the town without touching the street.</summary>
public sealed class RopeWayTests : StickPlay
{
    /// <summary>
    /// RopeLength is how far FindHold looks for a wall. Anybody who comes to stand lower than
    /// Street counts as being on the street.
    /// </summary>
    private const float RopeLength = 112, Street = 2.5f;

    /// <summary>
    /// The tower lies within the 45 m around goal at which the journey by rope ends, so the last
    /// climb starts close to it.
    /// </summary>
    private static readonly Vector3 beach = new(-965, 1.5f, 60), goal = new(-180, 0, 60), tower = new(-208, 0, 64);

    private readonly ITestOutputHelper output;
    private readonly List<Vector3> missed = [];

    public RopeWayTests(ITestOutputHelper output)
    {
        this.output = output;
        Equip("Rope", 0);
        Equip("WallClimbing", 3);
        Equip("ImpactLanding", 4);
    }

    /// <summary>He hits a wall in the middle, straight and along it, and climbs on from there.</summary>
    [Theory]
    [InlineData(-203, 34, 30)]
    [InlineData(-235, 37, 12)]
    [InlineData(-235, 37, 45)]
    public void However_aslant_he_comes_he_catches_the_wall(float x, float z, float high)
    {
        game.Desert();
        player.TeleportPlayer(new(x, 0.3f, z), Quaternion.Identity, isForceTeleport: true);
        game.Run(1.5f);
        for (var frame = 0; frame < 80; frame++)
        {
            // He aims at a point 44 or 48 along Z, depending on the height: 44 for a hold at 12,
            // 48 for those at 30 and 45.
            LeadTo(new(-207, high, high < 17 ? 44 : 48), 8);
            game.Frame();
        }
        Press(InputType.Horizontal, 0);
        Press(InputType.Vertical, 0);
        Tap(InputType.Ability1);
        Until<IRopeFlyActor>(within: 1, "The rope");
        Until<IWallClimbPlayerActor>(within: 4, "The wall");
        // He may catch the wall up to 8 m below the point he aimed at, but not above it. For a
        // hold at 12 that is 4 to 12.
        Assert.InRange(At.Y, high - 8, high);
    }

    [Fact, Trait("Length", "Long")]
    public void From_the_beach_to_the_top_of_the_tower_and_down_again()
    {
        player.TeleportPlayer(beach, Maths.Euler(0, 90, 0), isForceTeleport: true);
        game.Run(2);
        Show("beach");
        var (ropes, steps) = (0, 0);
        // The distance is measured level, so his height on a roof does not count.
        while (((At - goal) with { Y = 0 }).Length() > 45)
        {
            // Turns on foot and failed shots count too, so a player who makes no headway ends the
            // test after 59 turns.
            Assert.True(++ropes < 60, $"He does not get there: {At}");
            if (FindHold() is not { } hold)
            {
                // He stands right below the next wall.
                RunUp(goal);
                output.WriteLine($"{ropes}: on foot → {At}");
                continue;
            }
            // Flying and climbing start with nearly full stamina, so a climb does not fail because
            // of the one before.
            game.Until(() => player.GetPlayerStamina() > 95, within: 40, "Catching his breath");
            for (var frame = 0; frame < 80; frame++)
            {
                LeadTo(hold, 6);
                game.Frame();
            }
            Press(InputType.Horizontal, 0);
            Press(InputType.Vertical, 0);
            Press(InputType.Ability1);
            // The button is held until the rope has him, for 1 s at most, and then let go in
            // either case.
            for (var left = 1f; left > 0 && actors.GetCurrentActor() is not IRopeFlyActor; left -= Clock.Step) game.Frame();
            Press(InputType.Ability1, 0);
            if (actors.GetCurrentActor() is not IRopeFlyActor)
            {
                // Something was in the way, or he aimed past it.
                missed.Add(hold);
                // Back to FindHold, which now skips points within 4 m of the failed one.
                continue;
            }
            // Waits until he is within 5 m of the hold or the rope has let go, for 4 s at most.
            // Pressing forward then takes him up the wall.
            for (var left = 4f; left > 0 && actors.GetCurrentActor() is IRopeFlyActor && Vector3.Distance(At, hold) > 5; left -= Clock.Step) game.Frame();
            if (ropes % 4 == 1) Show("rope");
            Press(InputType.VerticalMove);
            Press(InputType.Sprint);
            game.Run(0.6f);
            var stands = 0f;
            for (var time = 0f; stands < 0.3f; time += Clock.Step)
            {
                Assert.True(time < 60, $"He hangs at {At}");
                game.Frame();
                // Somebody asks him what he thinks of the game.
                if (game.World.Clock.Scale == 0) game.Tap(Keys.Escape);
                // He must stand for 0.3 s on end; a single frame off the ground starts the count
                // again.
                stands = actors.GetCurrentActor() is IDefaultPlayerActor one && one.IsOnGround() ? stands + Clock.Step : 0;
                // Once he is up he stops, or he would run off the roof again.
                Press(InputType.VerticalMove, stands > 0 ? 0 : 1);
                if (time is > 2 and < 2 + Clock.Step && ropes % 4 == 2) Show("wall");
            }
            Press(InputType.VerticalMove, 0);
            Press(InputType.Sprint, 0);
            game.Run(0.3f);
            // Only where a rope has brought him is looked at. Turns on foot leave the loop earlier
            // and are not counted.
            if (At.Y < Street) steps++;
            output.WriteLine($"{ropes}: {hold} → {At}");
            if (ropes % 4 == 3) Show("roof");
        }
        // The last of it he runs up, from ledge to ledge.
        Assert.True(Physics.Ray(tower with { Y = 400 }, -Vector3.UnitY, 400, out var top, GameLayers.City));
        // Eight runs are enough or the check on his height below fails. 12 m under the top already
        // counts as up.
        for (var run = 0; run < 8 && At.Y < top.Point.Y - 12; run++)
        {
            RunUp(tower);
            output.WriteLine($"ledge at {At}, the top is at {top.Point.Y}");
        }
        Show("top");
        output.WriteLine($"{ropes} ropes, {steps} times on the street");
        Assert.True(steps <= 1, $"He came down to the street {steps} times.");

        Assert.True(At.Y > top.Point.Y - 12, $"The top is at {top.Point.Y}, he is at {At}");
        Face(At + Vector3.UnitX * 30);
        Press(InputType.VerticalMove);
        Press(InputType.Sprint);
        // Each pass taps jump while he is on his feet, because a parapet stops someone who only
        // runs. The wait ends as soon as he falls freely.
        game.Until(() =>
        {
            // Over the parapet.
            if (actors.GetCurrentActor() is IDefaultPlayerActor) Tap(InputType.Jump);
            return actors.GetCurrentActor() is IFreeFallPlayerActor;
        }, within: 20, "The fall");
        game.Run(0.5f);
        Press(InputType.VerticalMove, 0);
        Press(InputType.Sprint, 0);
        Show("fall");
        Until<IImpactLandingPlayerActor>(within: 30, "The last metres");
        game.Run(0.3f);
        Show("landing");
        Until<IDefaultPlayerActor>(within: 3, "Getting up");
        game.Run(0.5f);
        Show("and on");
        Assert.Empty(game.Problems);
    }

    /// <summary>Up the wall that is in the way there, to the next ledge.</summary>
    private void RunUp(Vector3 goal)
    {
        game.Until(() => player.GetPlayerStamina() > 95, within: 40, "Catching his breath");
        Face(goal);
        Press(InputType.VerticalMove);
        Press(InputType.Sprint);
        // Jumps at the wall up to twelve times, until he clings to it. Forward and sprint stay
        // pressed meanwhile.
        for (var time = 0f; time < 6 && actors.GetCurrentActor() is not IWallClimbPlayerActor; time += 0.5f)
        {
            Tap(InputType.Jump);
            game.Run(0.4f);
        }
        // Gives him a second to get away from the ground, since the wait below takes any ground he
        // stands on for the next ledge.
        game.Run(1);
        Show("up the wall");
        game.Until(() =>
        {
            if (game.World.Clock.Scale == 0) game.Tap(Keys.Escape);
            return actors.GetCurrentActor() is IDefaultPlayerActor one && one.IsOnGround();
        }, within: 60, "The next ledge");
        Press(InputType.VerticalMove, 0);
        Press(InputType.Sprint, 0);
        game.Run(0.3f);
    }

    /// <summary>The wall in sight that leads furthest, counting what is left to climb above it.</summary>
    private Vector3? FindHold()
    {
        // The look starts 2.4 m above his position and is centred on the level direction to the
        // goal.
        var (eyes, ahead) = (At + Vector3.UnitY * 2.4f, Maths.Normalise((goal - At) with { Y = 0 }));
        var (best, found) = (float.MaxValue, (Vector3?)null);
        // A fan of 31 directions sideways by 19 up and down, 589 rays in all.
        for (var turn = -75f; turn <= 75; turn += 5)
            for (var pitch = -12f; pitch <= 60; pitch += 4)
            {
                // Turns the level direction sideways, then tilts it. At a pitch of 30 degrees it
                // is 0.87 of the level part and 0.5 upwards, so the length stays 1.
                var way = Vector3.Transform(ahead, Maths.AngleAxis(turn, Vector3.UnitY)) * MathF.Cos(pitch * Maths.ToRadians) + Vector3.UnitY * MathF.Sin(pitch * Maths.ToRadians);
                // Leaves out what is too near to be worth a rope, too low, already missed, or not
                // upright enough to climb.
                if (!Physics.Ray(eyes, way, RopeLength, out var hit, GameLayers.City) || hit.Distance < 12 || hit.Point.Y < 4 || missed.Exists(other => Vector3.Distance(other, hit.Point) < 4) || MathF.Abs(hit.Normal.Y) > 0.2f) continue;
                // The roof above the hold, one step into the house.
                var inside = hit.Point - hit.Normal * 1.5f;
                if (!Physics.Ray(inside with { Y = 320 }, -Vector3.UnitY, 320, out var roof, GameLayers.City) || roof.Point.Y < hit.Point.Y || roof.Point.Y < 5) continue;
                // Walls within 34 m of the goal are taken to be the tower, where height is the aim
                // and not a cost.
                var isTower = ((hit.Point - goal) with { Y = 0 }).Length() < 34;
                // A hold 100 m from the goal, 10 m under its roof, costs 100 + 0.6 * 10 = 106. One
                // on the tower, 30 m away and 40 m up, costs 30 - 20 = 10, so higher holds win
                // there.
                var cost = ((hit.Point - goal) with { Y = 0 }).Length() + (isTower ? -0.5f * hit.Point.Y : 0.6f * (roof.Point.Y - hit.Point.Y));
                if (cost < best) (best, found) = (cost, hit.Point);
            }
        return found;
    }
}
