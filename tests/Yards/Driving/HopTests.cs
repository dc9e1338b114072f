/*
 * Drives each car that has a jump in its tuning at town speed, throws it up and watches how it
 * flies and lands. The cars share one scene, so one is destroyed before the next is parked, and
 * what goes wrong is gathered so that a single run names all the cars that fail.
 */
namespace Ostrel.Zelkor.Yards;

public sealed class HopTests : Yard
{
    protected override CollisionRules Rules => GameLayers.Rules;

    protected override void Build(Scene scene) => Course.Build(scene);

    /// <summary>At 60 km/h, as people drive in town: buggies the highest, and all come down on their wheels with their noses ahead.</summary>
    [Fact]
    public void Cars_hop_for_all_to_see_and_drive_on()
    {
        List<string> wrong = [];
        foreach (var id in Garage.All.Where(static id => id.StartsWith("Vehicle/Car/") && Tunings.Of(id).Jump > 0))
        {
            // 60 km/h is about 16.7 m/s, the unit of the body's velocity.
            const float speed = 60 / 3.6f;
            var car = Garage.Park(Scene, id, new(0, 0.1f, -250));
            Run(1);
            car.Body.Velocity = Vector3.UnitZ * speed;
            car.Pedal = 1;
            Run(0.5f);
            var (road, heading, high, tilt, flies) = (car.Transform.Position.Y, car.Heading, 0f, 1f, false);
            // A change of velocity leaves mass out of it, and the hop grows with speed.
            car.Body.AddForce(Vector3.UnitY * (Tunings.Of(id).Jump * speed), ForceMode.VelocityChange);
            for (var i = 0; i < 150; i++)
            {
                World.Frame();
                (high, tilt) = (MathF.Max(high, car.Transform.Position.Y - road), MathF.Min(tilt, car.Transform.Up.Y));
                // One frame without a wheel on the ground is enough to count as flying.
                flies |= car.Car.groundedWheels == 0;
            }
            var turned = MathF.Abs(Maths.DeltaAngle(heading, car.Heading));
            // An up of 0.96 allows a tilt of about 16 degrees at the worst moment, while the turn
            // and the wheels are judged at the end.
            if (!flies || high is < 0.2f or > 2 || tilt < 0.96f || turned > 3 || car.Car.groundedWheels < 4)
                wrong.Add(FormattableString.Invariant($"{id}: {high:0.00} m high, up {tilt:0.00}, turned by {turned:0}, {car.Car.groundedWheels} wheels on the ground."));
            car.Object.Destroy();
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
    }
}
