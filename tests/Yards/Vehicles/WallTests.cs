/*
 * Tests what crashes, tight manoeuvres and explosions do to a car with the player at the wheel.
 * Each test starts a vehicle, has GetIn seat the player, and then sets the body's velocity,
 * presses keys or sets off a blast. The outcome is read from the vehicle's health or from the
 * speed of its body.
 */
namespace Ostrel.Zelkor.Yards;

public sealed class WallTests : RideYard
{
    [Theory, InlineData(12), InlineData(24), InlineData(38)]
    public void A_crash_costs_a_little_health_and_leaves_him_in_his_seat(float speed)
    {
        var car = Start(Car);
        GetIn();
        Scene.Add("Wall", static o => o.At(0, 2, 10).Add(new BoxCollider { Size = new(20, 6, 2) }));
        Scene.Find<ComplexCarPresenter>()!.GetRigidBody().Velocity = new(0, 0, speed);
        Run(3);
        // Health lost is about the speed in m/s: at 24 it must lie between 16.8 and 26.4.
        Assert.InRange(car.Info.DefaultHealth - car.Status.CurrentHealth, speed * 0.7f, speed * 1.1f);
        Assert.IsAssignableFrom<ICarPlayerActor>(Actor);
    }

    /// <summary>He falls on the bonnet limb by limb, but it is one crash.</summary>
    [Fact]
    public void Whoever_is_run_over_costs_the_car_no_more_than_one_crash()
    {
        const float speed = 20;
        var car = Start(Car);
        GetIn();
        var person = People.SpawnSmartNPC("NPC/DefaultNPC", new(0, 0.05f, 6), Quaternion.Identity);
        Run(0.3f);
        Scene.Find<ComplexCarPresenter>()!.GetRigidBody().Velocity = new(0, 0, speed);
        RunUntil(() => car.Status.CurrentHealth < car.Info.DefaultHealth, within: 1);
        // He goes limp only after the first loss of health, so his limbs strike a car that has
        // already paid. The loss must stay between 14 and 22; a second full crash would bring it
        // to about 40.
        People.DropNPCToRagdoll(person, OrderExecute.Now, Vector3.Zero);
        Run(0.5f);
        Assert.InRange(car.Info.DefaultHealth - car.Status.CurrentHealth, speed * 0.7f, speed * 1.1f);
    }

    /// <summary>Nose first against a house in an alley as wide as those of the old town.</summary>
    [Theory, InlineData(Car, 1), InlineData("Vehicle/Car/SportCar2", -1), InlineData("Vehicle/Car/Van", 1)]
    public void Whoever_backs_off_a_house_front_with_the_wheels_turned_drives_away_at_the_first_try(string id, int side)
    {
        var car = Start(id);
        GetIn();
        // The houses are 2 m thick, so their fronts are 0.2 m beyond the nose and 8.6 m behind it,
        // an alley of 8.8 m. This counts from the origin, with the nose towards +Z. A car 4.6 m
        // long has 4 m to back into.
        foreach (var z in (float[])[car.Info.VehicleDimensions.Z / 2 + 1.2f, car.Info.VehicleDimensions.Z / 2 - 9.6f])
            Scene.Add("House", o => o.At(0, 2, z).Add(new BoxCollider { Size = new(200, 6, 2) }));
        var body = Scene.Find<ComplexCarPresenter>()!.GetRigidBody();
        Press(InputType.VerticalMove, -1);
        Press(InputType.HorizontalMove, side);
        Run(2);
        Press(InputType.VerticalMove);
        Press(InputType.HorizontalMove, 0);
        Run(2);
        // Backing with the wheels to the right swings the nose to the left, so side 1 must end
        // with more than 3 m/s towards -X, and side -1 towards +X.
        Assert.True(body.Velocity.X * -side > 3, $"It is at {body.Transform.Position:0.0}, turned by {Maths.DeltaAngle(0, body.Transform.Euler.Y):0}, and goes {body.Velocity:0.0}.");
    }

    /// <summary>As when a car goes up in flames under it.</summary>
    [Theory, InlineData(Car, 8, 16), InlineData("Vehicle/Special/Tank", 0.5f, 3)]
    public void A_blast_throws_a_car_and_hardly_lifts_a_tank(string id, float least, float most)
    {
        Start(id);
        GetIn();
        var body = Scene.Find<ComplexCarPresenter>()!.GetRigidBody();
        ((IExplodableManager)Actor).Explode(-1, -1, body.Transform.Position, Vector3.UnitY, 1, DamageType.Fire, 15, ForceMode.VelocityChange);
        // One step only, so that the upward speed is read before the fall or the ground can change
        // it much.
        Run(Clock.Step);
        Assert.InRange(body.Velocity.Y, least, most);
    }

    /// <summary>
    /// Returns with the player as DriverPlayerActor. The key is held for 0.1 s and let go, then he
    /// has up to 12 s to get in. The blast test needs this too, because it strikes through Actor.
    /// </summary>
    private void GetIn()
    {
        Run(0.5f);
        Press(InputType.Interact);
        Run(0.1f);
        Press(InputType.Interact, 0);
        RunUntil(() => Actor is DriverPlayerActor, 12);
        Run(0.5f);
    }
}
