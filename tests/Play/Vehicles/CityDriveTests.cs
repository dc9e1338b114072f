/*
 * Drives four kinds of vehicle through the streets with simulated keys, for three minutes of game
 * time each. The test puts the player beside a parked car, or beside the named vehicle spawned in
 * the nearest lane, and gets him in with F. From then on a StreetDriver sets the keys before each
 * frame, while the loop adds up distance, top speed and standing time. It fails at once when the
 * player is out of the seat or has stood for eight seconds.
 */
using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>A drive through the streets with the player's own keys, as fast as the corners and the traffic allow.</summary>
public sealed class CityDriveTests(ITestOutputHelper output) : CityPlay
{
    /// <summary>One full crossing says little of a drive.</summary>
    private const int Minutes = 3;

    [Theory, Trait("Length", "Long")]
    [InlineData("Car/Brisko", 16), InlineData("Car/Van", 16), InlineData("Car/SportCar2", 16), InlineData("Moto/Sport", 12)]
    public void It_is_driven_through_the_old_town(string name, float fast)
    {
        var home = player.GetPlayerPosition();
        // This car also fixes the place for the other vehicles, which are put into the lane
        // nearest to it.
        var spot = game.World.Scenes.Find<StandingCarHelper>()!.cars.Where(static car => car.VehicleName == "Vehicle/Car/Brisko").MinBy(car => Vector3.DistanceSquared(car.Position, home))!;
        var (place, turn) = (spot.Position, spot.Rotation);
        if (name != "Car/Brisko")
        {
            // In the lane beside that car.
            var lanes = TownGrowth.Town.Networks;
            // A lane point has no heading of its own here, so it is taken from the direction to
            // its first linked point. A point without links would throw.
            var lane = lanes.NearestLane(place);
            (place, turn) = (lanes.Lanes[lane].Place, Maths.LookRotation(lanes.Lanes[lanes.Lanes[lane].Links[0]].Place - lanes.Lanes[lane].Place));
        }
        // 1.9 m to the left of the vehicle, turned with it, so that F finds the door within reach.
        player.TeleportPlayer(place + Vector3.Transform(new(-1.9f, 0.1f, 0), turn), turn, isForceTeleport: true);
        game.Run(2);
        // He may brush somebody on the way, and a hunt is no drive.
        game.Ask<IPoliceManager>().ToggleFreezeCriminalPoints(true);
        if (name != "Car/Brisko")
        {
            game.Ask<ITrafficManager>().AddVehicleControl(VehicleStatus.Create(game.Ask<IDatabaseManager>().GetInfo<VehicleInfo>($"Vehicle/{name}"),
                game.Ask<IRuntimeGeneratorID>().GetUniqueID(), place + Vector3.UnitY * 0.1f, turn, new(new(0xE2503Au), new(0xF4EDE1u))));
            game.Run(0.3f);
        }
        game.Tap(Keys.F);
        game.Until(() => game.Ask<ICurrentActorProcessor>().GetCurrentActor() is ICarPlayerActor, within: 12, "The driver's seat");
        var driver = new StreetDriver(game, 4) { Top = fast, GivesWay = true };
        driver.Begin();
        var (driven, fastest, stood, last) = (0f, 0f, 0f, player.GetPlayerPosition());
        for (var frame = 0; frame < Minutes * 60 / Clock.Step; frame++)
        {
            driver.Steer();
            game.Frame();
            var now = player.GetPlayerPosition();
            // Speed comes from the change of position, so a vehicle that pushes against a wall
            // counts as standing, whatever its wheels do.
            var speed = Vector3.Distance(now, last) / Clock.Step;
            (driven, fastest, stood, last) = (driven + speed * Clock.Step, MathF.Max(fastest, player.GetPlayerVelocity().Length()), speed < 0.3f ? stood + Clock.Step : 0, now);
            Assert.True(game.Ask<ICurrentActorProcessor>().GetCurrentActor() is ICarPlayerActor, $"Thrown off at {now:0} after {driven:0} m, at {speed:0.0} m/s, {driver.Room:0} m behind the next one.");
            Assert.True(stood < 8, $"Stuck at {now} after {driven:0} m.");
            // Every 250th frame gives a picture, named by seconds at 50 frames each: frame 249
            // gives 249 / 50 + 1 = 5.
            if (frame % 250 == 249) game.Show($"{name[(name.IndexOf('/') + 1)..]} drive {frame / 50 + 1}");
        }
        output.WriteLine($"{driven / Minutes:0} m in a minute, {fastest * 3.6f:0} km/h at most.");
        // 250 m in a minute is an average of 15 km/h, stops at crossings included.
        Assert.True(driven / Minutes > 250);
        Assert.Empty(game.Problems);
    }
}
