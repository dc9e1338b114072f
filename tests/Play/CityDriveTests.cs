/*
 * Drives the nearest standing car of one kind through the streets for a minute of game time and
 * checks that it gets on. StreetDriver presses the keys before each frame, and the test then reads
 * place and velocity to add up the way and notice a standstill.
 */
using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>A drive through the streets with the player's own keys, as fast as the corners and the traffic allow.</summary>
public sealed class CityDriveTests(ITestOutputHelper output) : CityPlay
{
    [Fact, Trait("Length", "Long")]
    public void A_first_car_is_driven_through_the_old_town()
    {
        var home = player.GetPlayerPosition();
        var car = game.World.Scenes.Find<StandingCarHelper>()!.cars.Where(static car => car.VehicleName == "Vehicle/Car/Brisko").MinBy(car => Vector3.DistanceSquared(car.Position, home))!;
        player.TeleportPlayer(car.Position + Vector3.Transform(new(-1.9f, 0.1f, 0), car.Rotation), car.Rotation, isForceTeleport: true);
        game.Run(2);
        game.Tap(Keys.F);
        game.Until(() => game.Ask<ICurrentActorProcessor>().GetCurrentActor() is ICarPlayerActor, within: 6, "The driver's seat");
        var driver = new StreetDriver(game, 4);
        driver.Begin();
        var (driven, fastest, stood, last) = (0f, 0f, 0f, player.GetPlayerPosition());
        for (var frame = 0; frame < 60 / Clock.Step; frame++)
        {
            driver.Steer();
            game.Frame();
            var place = player.GetPlayerPosition();
            // Taken from the way covered in this frame. A single frame at 0.3 m/s or more sets the
            // standstill back to 0, so only 8 unbroken seconds fail.
            var speed = Vector3.Distance(place, last) / Clock.Step;
            (driven, fastest, stood, last) = (driven + speed * Clock.Step, MathF.Max(fastest, player.GetPlayerVelocity().Length()), speed < 0.3f ? stood + Clock.Step : 0, place);
            Assert.True(stood < 8, $"Stuck at {place} after {driven:0} m.");
            // Frame 249 gives 249 / 50 + 1, the picture "drive 5", and frame 499 gives "drive 10".
            if (frame % 250 == 249) game.Show($"drive {frame / 50 + 1}");
        }
        output.WriteLine($"{driven:0} m in a minute, {fastest * 3.6f:0} km/h at most.");
        // This is a mean of about 5.8 m/s, or 21 km/h, stops included.
        Assert.True(driven > 350);
        Assert.Empty(game.Problems);
    }
}
