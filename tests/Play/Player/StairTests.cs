namespace Ostrel.Zelkor.Play;

public sealed class StairTests : CityPlay
{
    private readonly ICameraManager camera;
    private readonly IInputManager inputs;

    public StairTests()
    {
        (camera, inputs) = (game.Ask<ICameraManager>(), game.Ask<IInputManager>());
    }

    [Fact]
    public void One_walks_up_to_the_roof_of_the_skyport()
    {
        var lot = Compass.Turn(TownGrowth.Town.Places.Find(place => place.Name == "Skyport 7")!.Lot);
        var foot = Compass.Turn(lot.Point(6, 10.7f));
        player.TeleportPlayer(new(foot.X, 0.3f, foot.Y), Quaternion.Identity, isForceTeleport: true);
        game.Run(1);
        for (var flight = 0; flight < 7; flight++)
        {
            var low = player.GetPlayerPosition().Y;
            Walk(flight % 2 == 0 ? lot.Right : -lot.Right, 3);
            game.Show($"Flight {flight}");
            Assert.True(player.GetPlayerPosition().Y > low + 2.5f, $"Flight {flight} leads from {low} to {player.GetPlayerPosition()}.");
            Walk(flight % 2 == 0 && flight < 6 ? lot.Front : -lot.Front, 0.8f);
        }
        Walk(-lot.Front, 1);
        Assert.True(player.GetPlayerPosition().Y > 20, $"The stairs end at {player.GetPlayerPosition()}.");
        Assert.True(game.Problems.Count == 0, string.Join("\n", game.Problems));
    }

    [Fact]
    public void One_walks_round_the_lighthouse_up_to_its_lantern()
    {
        var lot = Compass.Turn(TownGrowth.Town.Places.Find(place => place.Name == "Cape Light")!.Lot);
        var (sin, cos) = MathF.SinCos(0.4f);
        var foot = Compass.Turn(lot.Point(sin * 4.4f, cos * 4.4f));
        player.TeleportPlayer(new(foot.X, 0.3f, foot.Y), Quaternion.Identity, isForceTeleport: true);
        game.Run(1);
        for (var left = 90f; left > 0 && player.GetPlayerPosition().Y < 25.2f; left -= 0.1f)
        {
            var around = Compass.OnPlan(player.GetPlayerPosition()) - lot.Centre;
            var middle = 4.45f - 0.06f * player.GetPlayerPosition().Y; // of the steps; the tower grows thinner
            Walk(new Vector2(around.Y, -around.X) / around.Length() - around / around.Length() * (around.Length() - middle), 0.1f);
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
