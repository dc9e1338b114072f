/*
 * Measures the harm and the stamina cost of two powers at 30, 60 and 144 frames a second and
 * compares them. For each rate a Range sets up its own game, shoots at a tank with the laser and
 * then with the drone for two seconds each, and returns the three numbers.
 */
using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>Powers are not stronger on a faster computer.</summary>
public sealed class PowerRateTests(ITestOutputHelper output)
{
    [Fact, Trait("Length", "Long")]
    public void Laser_and_drone_do_the_same_harm_at_the_same_price_however_many_frames_there_are()
    {
        var results = new List<(float Laser, float Stamina, float Drone)>();
        foreach (var rate in (int[])[30, 60, 144])
        {
            // The game of one rate is disposed of before that of the next begins.
            using var range = new Range(rate);
            results.Add(range.Shoot());
            output.WriteLine($"{rate} frames: laser {results[^1].Laser:0} for {results[^1].Stamina:0.0} stamina, drone {results[^1].Drone:0}, in 2 s each");
        }
        foreach (var one in results)
        {
            // The run at 30 frames is the measure for the others. If it did 200, the laser must do
            // between 180 and 220.
            Assert.InRange(one.Laser, results[0].Laser * 0.9f, results[0].Laser * 1.1f);
            Assert.InRange(one.Stamina, results[0].Stamina * 0.9f, results[0].Stamina * 1.1f);
            Assert.InRange(one.Drone, results[0].Drone * 0.85f, results[0].Drone * 1.15f);
        }
        // Without a least harm, three runs that hit nothing would agree perfectly.
        Assert.True(results[0] is { Laser: > 100, Drone: > 50 });
    }

    private sealed class Range(int rate) : PowerPlay(rate)
    {
        public (float Laser, float Stamina, float Drone) Shoot()
        {
            Equip("EyeLaser", 0);
            var tank = Special(0, 14, "Vehicle/Special/Tank");
            game.Run(0.5f);
            AimAt(tank, () => Field + new Vector3(0, 1.3f, 14));
            player.AddStamina(500);
            var status = game.Ask<ISpecialVehicleManager>().GetSpecialVehicleStatus(tank)!;
            var (health, stamina) = (status.CurrentHealth, player.GetPlayerStamina());
            Press(InputType.Ability1);
            game.Run(2);
            Press(InputType.Ability1, 0);
            var (laser, spent) = (health - status.CurrentHealth, stamina - player.GetPlayerStamina());
            Equip("Drone", 3);
            game.Run(2);
            // Health is read again after the pause, so that the laser's harm is not counted for
            // the drone.
            health = status.CurrentHealth;
            Press(InputType.Shoot);
            game.Run(2);
            Press(InputType.Shoot, 0);
            Assert.Empty(game.Problems);
            return (laser, spent, health - status.CurrentHealth);
        }
    }
}
