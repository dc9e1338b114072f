/*
 * Runs the player over or past jump pads in the city and measures how high he gets and where he
 * lands. Each test puts him near a pad facing his goal, gives him a second to settle, and then
 * moves him by stick or key until height or distance tells that the throw has happened. Landing
 * places and health show whether the throw was of use.
 */
namespace Ostrel.Zelkor.Play;

public sealed class JumpPadTests : StickPlay
{
    private static readonly Vector3 start = new(-836.4f, 0.2f, -327.7f);

    /// <summary>The player runs from his door across the street: one step beside the pad, and along the other pavement.</summary>
    [Theory]
    [InlineData(-854, -318.5f, true)]
    [InlineData(-856.5f, -322.5f, false)]
    public void It_throws_whoever_runs_past_it_by_a_step(float x, float z, bool throws)
    {
        game.Desert();
        var (goal, highest) = (new Vector3(x, 0, z), 0f);
        player.TeleportPlayer(start, Maths.LookRotation((goal - start) with { Y = 0 }), isForceTeleport: true);
        game.Run(1);
        Press(InputType.Sprint);
        // The condition also records the greatest height, so that part must stay on the left,
        // where it is evaluated at every check. The run ends at a height above 6 or within a metre
        // of the goal, measured flat.
        Go(goal, until: () => (highest = MathF.Max(highest, At.Y)) > 6 || ((At - goal) with { Y = 0 }).Length() < 1, within: 6, "Running past the pad");
        game.Run(0.5f);
        // The height is read once more after half a second, in case the throw began just as he
        // reached the goal.
        Assert.Equal(throws, MathF.Max(highest, At.Y) > 6);
    }

    /// <summary>Nobody finds another way up there on foot.</summary>
    [Fact]
    public void From_the_square_one_flies_up_to_the_helicopter_on_the_tower()
    {
        game.Desert();
        var roof = new Vector3(-209.5f, 145.4f, 63);
        player.TeleportPlayer(new(-209, 0.2f, 125), Maths.LookRotation(-Vector3.UnitZ), isForceTeleport: true);
        game.Run(1);
        Face(roof);
        game.Hold(Keys.W);
        // W is let go above the roof and within 8 metres of its middle point, so that he comes
        // down on it instead of flying past.
        game.Until(() => At.Y > roof.Y && ((At - roof) with { Y = 0 }).Length() < 8, within: 12, "The roof below him");
        game.LetGo(Keys.W);
        game.Run(3);
        game.Show("On the tower");
        Assert.InRange(At.Y, roof.Y - 1, roof.Y + 2);
        // One point of health may be missing, as the last argument is a tolerance.
        Assert.Equal(player.GetPlayerMaxHP(), player.GetPlayerHP(), 1f);
    }

    /// <summary>The houses around this yard leave no gap, so the pad must help in any case.</summary>
    [Fact]
    public void Out_of_the_closed_yard_one_flies_whatever_one_does_in_the_air()
    {
        game.Desert();
        Vector3 pad = new(-330, 0.2f, 785), street = new(-330, 0, 712);
        foreach (var holds in (bool[])[true, false])
        {
            // He starts 6 metres behind the pad and looks along negative Z, so that running
            // towards the street takes him over it.
            player.TeleportPlayer(pad + Vector3.UnitZ * 6, Maths.LookRotation(-Vector3.UnitZ), isForceTeleport: true);
            game.Run(1);
            Face(street);
            game.Hold(Keys.W);
            game.Until(() => At.Y > 4, within: 5, "The jump");
            // Height 4 shows that the pad has thrown him; from here one round steers on and the
            // other leaves the flight to the pad.
            if (!holds) game.LetGo(Keys.W);
            game.Run(1);
            game.Until(() => actors.GetCurrentActor() is IDefaultPlayerActor walker && walker.IsOnGround(), within: 12, "The landing");
            game.LetGo(Keys.W);
            game.Show($"Out of the yard {holds}");
            // Steering must bring him within 12 metres of the street. Without it he need not get
            // so far, but must land higher than 10, and so not back in the yard.
            Assert.True(holds ? Vector3.Distance(At, street) < 12 : At.Y > 10, $"With W held {holds} he lands at {At}.");
            Assert.Equal(player.GetPlayerMaxHP(), player.GetPlayerHP(), 1f);
        }
    }
}
