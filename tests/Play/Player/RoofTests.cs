/*
 * Lets the player sprint off thirty random roofs and fails if he gets stuck in the air on any of
 * them. Each try picks a spot near a footpath, looks for a low, flat roof there, puts him on it
 * facing a random way and steers him at a far goal for up to seven seconds. Every frame the test
 * adds up how long his height has stayed the same while nothing carries him.
 */
using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>Off the roofs of the city, against whatever stands beside them.</summary>
public sealed class RoofTests(ITestOutputHelper output) : StickPlay
{
    /// <summary>Seconds in which somebody may get nowhere in the air: a ledge, a rail, a wire.</summary>
    private const float Longest = 0.6f;

    [Fact, Trait("Length", "Long")]
    public void Nobody_hangs_in_the_air_who_runs_off_a_roof()
    {
        // The fixed seed makes the sequence of random picks repeat from run to run.
        var (random, tries, hangs) = (new RandomSource(5), 0, 0);
        var feet = TownGrowth.Town.Networks.Foot;
        player.FreezeHp(true);
        while (tries < 30)
        {
            var place = random.Pick(feet).Place + new Vector3(random.Range(-14f, 14f), 0, random.Range(-14f, 14f));
            // Looks straight down from 80 m. A roof must lie between 5 and 16 m and be nearly
            // level, as a normal of 0.9 is a slope of about 26 degrees. Rejected spots do not
            // count as tries.
            if (!Physics.Ray(place with { Y = 80 }, -Vector3.UnitY, 79, out var roof, GameLayers.City) || roof.Point.Y is < 5 or > 16 || roof.Normal.Y < 0.9f) continue;
            tries++;
            var yaw = random.Range(0f, 360f);
            player.TeleportPlayer(roof.Point + Vector3.UnitY * 0.1f, Maths.Euler(0, yaw, 0), isForceTeleport: true);
            game.Run(1);
            // The goal lies 200 m ahead, so he does not reach it and turn round within the seven
            // seconds.
            var goal = roof.Point + Vector3.Transform(Vector3.UnitZ * 200, Maths.Euler(0, yaw, 0));
            Press(InputType.Sprint);
            var (height, hung) = (At.Y, 0f);
            for (var time = 0f; time < 7; time += Clock.Step)
            {
                var way = WayTo(goal);
                Press(InputType.HorizontalMove, way.X);
                Press(InputType.VerticalMove, way.Y);
                game.Frame();
                // Ragdolls and swimmers are left out, because they may keep their height off the
                // ground without hanging.
                var isHeld = actors.GetCurrentActor() is { } actor && !actor.IsOnGround() && actor is not IRagdollPlayerActor and not ISwimmingPlayerActor;
                // One frame with 2 cm or more of rise or fall starts the count again.
                hung = isHeld && MathF.Abs(At.Y - height) < 0.02f ? hung + Clock.Step : 0;
                height = At.Y;
                if (hung < Longest) continue;
                output.WriteLine($"Hangs at {At}, from {roof.Point} to {yaw:0}, as {actors.GetCurrentActor()}");
                Show("hangs");
                hangs++;
                break;
            }
            Press(InputType.Sprint, 0);
            Press(InputType.HorizontalMove, 0);
            Press(InputType.VerticalMove, 0);
        }
        Assert.Equal(0, hangs);
        Assert.Empty(game.Problems);
    }
}
