/*
 * Drives cars and a motorbike with the player's own keys along the runway and measures how they
 * slide, turn, back out and crash. Each test takes the wheel at the same start, facing along +X,
 * and then sets the body's velocity directly, so there is no run-up. Speeds given in km/h are
 * divided by 3.6. Slide is the angle between where the vehicle points and where it moves, with
 * height left out.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>What a car and a motorbike do when their driver is in a hurry, by his own keys on the runway.</summary>
public sealed class HandlingTests : CityPlay
{
    private static readonly Vector3 start = new(-560, 0.2f, -1214);
    private static readonly Quaternion ahead = Maths.Euler(0, 90, 0);

    [Theory, InlineData("Taxi", 130, 0.3f), InlineData("Ruvello", 130, 0.3f), InlineData("Taxi", 130, 0)]
    public void Whoever_brakes_gets_round_the_corner(string name, float speed, float brakesFor)
    {
        var own = TakeWheel($"Vehicle/Car/{name}", start, ahead);
        own.Velocity = new(speed / 3.6f, 0, 0);
        game.Hold(Keys.S);
        // At 0 both keys go down together. The brake stays held through the corner in each case.
        game.Run(brakesFor);
        game.Hold(Keys.D);
        var slide = 0f;
        // Stops after 5 s or below 4 m/s, where the direction of travel says little about a slide.
        for (var left = 5f; left > 0 && own.Velocity.Length() > 4; left -= Clock.Step)
        {
            game.Frame();
            slide = MathF.Max(slide, MathF.Abs(Maths.SignedAngle(own.Transform.Forward with { Y = 0 }, own.Velocity with { Y = 0 }, Vector3.UnitY)));
        }
        Assert.InRange(slide, 0, 35);
        // The angle is taken from +X, the heading at the start. More than 45 degrees to the side
        // he steers to counts as round the corner.
        Assert.True(Maths.SignedAngle(Vector3.UnitX, own.Transform.Forward with { Y = 0 }, Vector3.UnitY) > 45, "It does not turn.");
        Assert.Empty(game.Problems);
    }

    /// <summary>A driver who has missed a corner stops, and backs out in the direction in which he steers.</summary>
    [Fact]
    public void Who_is_slow_stops_with_the_same_keys_and_goes_back()
    {
        var own = TakeWheel("Vehicle/Car/Taxi", start, ahead);
        own.Velocity = new(35 / 3.6f, 0, 0);
        game.Hold(Keys.S);
        game.Hold(Keys.D);
        // Speed along its own nose, so below -1 means more than 1 m/s backwards. It starts at 9.7
        // m/s forwards with both keys held, and has 2.5 s for stopping and reversing.
        game.Until(() => Vector3.Dot(own.Velocity, own.Transform.Forward) < -1, within: 2.5f, "Backing out");
        Assert.Empty(game.Problems);
    }

    /// <summary>Back first, aside first (below 0), or both at once.</summary>
    [Theory, InlineData("Van", 60, 0.25f), InlineData("Van", 60, -0.3f), InlineData("Taxi", 60, 0), InlineData("Taxi", 80, 0)]
    public void Whoever_brakes_into_a_bend_keeps_his_tail_behind_him(string name, float speed, float between)
    {
        var own = TakeWheel($"Vehicle/Car/{name}", start, ahead);
        own.Velocity = new(speed / 3.6f, 0, 0);
        // The sign tells which key comes first, the amount how long it is held alone: -0.3 means
        // 0.3 s of steering before the brake.
        game.Hold(between < 0 ? Keys.D : Keys.S);
        game.Run(MathF.Abs(between));
        game.Hold(between < 0 ? Keys.S : Keys.D);
        for (var left = 1.2f; left > 0; left -= Clock.Step)
        {
            game.Frame();
            // Checked in each frame, so a tail that swings out and comes back fails as well.
            Assert.InRange(MathF.Abs(Maths.SignedAngle(own.Transform.Forward with { Y = 0 }, own.Velocity with { Y = 0 }, Vector3.UnitY)), 0, 15);
        }
        Assert.True(Maths.SignedAngle(Vector3.UnitX, own.Transform.Forward with { Y = 0 }, Vector3.UnitY) > 45, "It does not turn.");
    }

    [Theory]
    [InlineData("kerb", 30, 15, true), InlineData("wall", 20, 14, true), InlineData("wall", 90, 20, false), InlineData("Moto/Bicycle", 20, 14, false), InlineData("Moto/Bicycle", 90, 14, true), InlineData("Car/Taxi", 10, 8, true)]
    public void Only_a_crash_throws_a_rider_off(string what, float turned, float speed, bool staysOn)
    {
        player.FreezeHp(true);
        var own = TakeWheel("Vehicle/Moto/Sport", start, ahead);
        var (place, turn) = (start + new Vector3(30, 0, 0), Maths.Euler(0, 90 + turned, 0));
        // The box is 40 m long. Turned by 20 degrees it is scraped at a shallow angle, by 90 it
        // stands square across his way.
        if (what is "kerb" or "wall") game.World.Scenes.Active.Add(what, o => o.At(place with { Y = 0 }).Turned(0, 90 + turned, 0).Add(new BoxCollider { Size = new(0.6f, what == "kerb" ? 0.3f : 6, 40) }));
        else AddVehicle($"Vehicle/{what}", place, turn);
        game.Run(0.5f);
        // Half a second's ride plus 3 m before the obstacle: 10 m at 14 m/s. The two seconds that
        // follow thus cover the crash and what comes after it.
        own.Transform.Place(place - new Vector3(speed * 0.5f + 3, 0, 0), ahead);
        own.Velocity = new(speed, 0, 0);
        game.Run(2);
        Assert.Equal(staysOn, game.Ask<ICurrentActorProcessor>().GetCurrentActor() is ICarPlayerActor);
        if (staysOn) Assert.True(own.Transform.Up.Y > 0.5f, "It lies on its side.");
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void Whoever_is_knocked_off_his_seat_does_not_fly_at_the_car()
    {
        player.FreezeHp(true);
        var own = TakeWheel("Vehicle/Moto/Sport", start, ahead);
        var from = own.Transform.Position;
        AddVehicle("Vehicle/Car/Taxi", from + new Vector3(9, 0, 0), Maths.Euler(0, -90, 0));
        // The taxi comes towards him at 24 m/s. Its body is found as the one nearest to where it
        // was put.
        game.World.Scenes.FindAll<DummyPhysicsCarPresenter>().MinBy(one => Vector3.Distance(one.Transform.Position, from + new Vector3(9, 0, 0)))!.GetRigidBody().Velocity = new(-24, 0, 0);
        game.Until(() => game.Ask<ICurrentActorProcessor>().GetCurrentActor() is not ICarPlayerActor, within: 2, "The fall");
        from = player.GetPlayerPosition();
        for (var left = 1f; left > 0; left -= Clock.Step)
        {
            game.Frame();
            // Measured from where he is once off the seat. He may be thrown up to 30 m the way the
            // taxi is going, but no more than 0.1 m against it.
            Assert.InRange(player.GetPlayerPosition().X, from.X - 30, from.X + 0.1f);
        }
        Assert.Empty(game.Problems);
    }
}
