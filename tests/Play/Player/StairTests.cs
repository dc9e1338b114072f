namespace Ostrel.Zelkor.Play;

public sealed class StairTests : CityPlay
{
    private readonly ICameraManager camera;
    private readonly IInputManager inputs;

    public StairTests()
    {
        (camera, inputs) = (game.Ask<ICameraManager>(), game.Ask<IInputManager>());
    }

    /// <summary>Helicopters wait on these roofs. The player keeps to the open side and runs against each railing.</summary>
    [Theory, InlineData("Skyport 7", 6, 10.7f, 7, 2.5f, 20), InlineData("hospital", 0.2f, 5.6f, 5, 2.5f, 13.5f)]
    public void One_walks_up_to_a_roof(string name, float x, float z, int flights, float eachRises, float top)
    {
        foreach (var house in TownGrowth.Town.Places.Where(place => place.Name == name || place.Kind == name))
        {
            var lot = Compass.Turn(house.Lot);
            var foot = Compass.Turn(lot.Point(x, z));
            player.TeleportPlayer(new(foot.X, 0.3f, foot.Y), Quaternion.Identity, isForceTeleport: true);
            game.Run(1);
            for (var flight = 0; flight < flights; flight++)
            {
                var low = player.GetPlayerPosition().Y;
                Walk((flight % 2 == 0 ? lot.Right : -lot.Right) + lot.Front * 0.3f, 3);
                game.Show($"{name}, flight {flight}");
                Assert.True(player.GetPlayerPosition().Y > low + eachRises, $"Flight {flight} leads from {low} to {player.GetPlayerPosition()}.");
                Walk(flight % 2 == 0 && flight < flights - 1 ? lot.Front : -lot.Front, 0.8f);
            }
            Walk(-lot.Front, 1);
            Assert.True(player.GetPlayerPosition().Y > top, $"The stairs end at {player.GetPlayerPosition()}.");
        }
        Assert.True(game.Problems.Count == 0, string.Join("\n", game.Problems));
    }

    /// <summary>Metres from the middle of the lighthouse to that of its steps.</summary>
    private const float Middle = 3.8f;

    [Fact]
    public void One_walks_round_the_lighthouse_up_to_its_lantern()
    {
        var lot = Compass.Turn(TownGrowth.Town.Places.Find(place => place.Name == "Cape Light")!.Lot);
        var (sin, cos) = MathF.SinCos(0.4f);
        var foot = Compass.Turn(lot.Point(sin * Middle, cos * Middle));
        player.TeleportPlayer(new(foot.X, 0.3f, foot.Y), Quaternion.Identity, isForceTeleport: true);
        game.Run(1);
        for (var left = 90f; left > 0 && player.GetPlayerPosition().Y < 25.2f; left -= 0.1f)
        {
            var around = Compass.OnPlan(player.GetPlayerPosition()) - lot.Centre;
            Walk(new Vector2(around.Y, -around.X) / around.Length() - around / around.Length() * (around.Length() - Middle), 0.1f);
        }
        game.Show("Lighthouse");
        Assert.True(player.GetPlayerPosition().Y >= 25.2f, $"The steps end at {player.GetPlayerPosition()}.");
    }

    /// <summary>Pushes the stick that way on the plan, wherever the camera looks.</summary>
    private void Walk(Vector2 way, float seconds)
    {
        var ahead = Compass.Turn(way);
        for (var left = seconds; left > 0; left -= Clock.Step)
        {
            var stick = Maths.Normalise(camera.GetGameCameraTransform().DirectionToLocal(new(ahead.X, 0, ahead.Y)) with { Y = 0 });
            inputs.RaiseInputEvent(InputType.VerticalMove, stick.Z);
            inputs.RaiseInputEvent(InputType.HorizontalMove, stick.X);
            game.Frame();
        }
        inputs.RaiseInputEvent(InputType.VerticalMove, 0);
        inputs.RaiseInputEvent(InputType.HorizontalMove, 0);
    }
}
