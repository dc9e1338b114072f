using Ostrel.Zelkor.Tests;

namespace Ostrel.Zelkor.Yards;

/// <summary>A wall ends the ride, but only at full speed. Loose things at the kerb never do.</summary>
public sealed class WallTests : RideYard
{
    private static bool isLoose;

    protected override void Build(Scene scene)
    {
        StandIn.Of<IPDOManager>(("IsContainsParentId", _ => isLoose));
        base.Build(scene);
    }

    [Theory]
    [InlineData(12, false, 0.9f, 1, false), InlineData(24, false, 0.5f, 0.9f, false), InlineData(38, false, 0, 0.45f, true), InlineData(38, true, 0.98f, 1, false), InlineData(24, false, 0.75f, 0.9f, false, 20)]
    public void Costs_the_more_the_faster_he_was_and_not_the_more_blocks_it_is_built_of(float speed, bool loose, float least, float most, bool isOver, int blocks = 1)
    {
        isLoose = false;
        var car = Start(Car);
        GetIn();
        isLoose = loose;
        for (var i = 0; i < blocks; i++)
        {
            var width = 20f / blocks;
            Scene.Add("Wall", o => o.At((i + 0.5f) * width - 10, 2, 30).Add(new BoxCollider { Size = new(width, 6, 2) }));
        }
        Scene.Find<ComplexCarPresenter>()!.GetRigidBody().Velocity = new(0, 0, speed);
        Run(3);
        var left = car.Status.CurrentHealth / car.Info.DefaultHealth;
        Assert.InRange(left, least, most);
        Assert.Equal(isOver, Actor is not ICarPlayerActor);
    }

    /// <summary>Nose first against a house in an alley as wide as those of the old town.</summary>
    [Theory, InlineData(Car, 1), InlineData("Vehicle/Car/SportCar2", -1), InlineData("Vehicle/Car/Van", 1)]
    public void Whoever_backs_off_a_house_front_with_the_wheels_turned_drives_away_at_the_first_try(string id, int side)
    {
        isLoose = false;
        var car = Start(id);
        GetIn();
        foreach (var z in (float[])[car.Info.VehicleDimensions.Z / 2 + 1.2f, car.Info.VehicleDimensions.Z / 2 - 9.6f])
            Scene.Add("House", o => o.At(0, 2, z).Add(new BoxCollider { Size = new(200, 6, 2) }));
        var body = Scene.Find<ComplexCarPresenter>()!.GetRigidBody();
        Press(InputType.VerticalMove, -1);
        Press(InputType.HorizontalMove, side);
        Run(2);
        Press(InputType.VerticalMove);
        Press(InputType.HorizontalMove, 0);
        Run(2);
        Assert.True(body.Velocity.X * -side > 3, $"It is at {body.Transform.Position:0.0}, turned by {Maths.DeltaAngle(0, body.Transform.Euler.Y):0}, and goes {body.Velocity:0.0}.");
    }

    /// <summary>As when a car goes up in flames under it.</summary>
    [Theory, InlineData(Car, 8, 16), InlineData("Vehicle/Special/Tank", 0.5f, 3)]
    public void A_blast_throws_a_car_and_hardly_lifts_a_tank(string id, float least, float most)
    {
        isLoose = false;
        Start(id);
        GetIn();
        var body = Scene.Find<ComplexCarPresenter>()!.GetRigidBody();
        ((IExplodableManager)Actor).Explode(-1, -1, body.Transform.Position, Vector3.UnitY, 1, DamageType.Fire, 15, ForceMode.VelocityChange);
        Run(Clock.Step);
        Assert.InRange(body.Velocity.Y, least, most);
    }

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
