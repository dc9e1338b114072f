/*
 * Puts a car on the nearest lane with the player beside its door, places people in the way and
 * checks that they step aside, leap or are knocked down without holding him up. Each test begins
 * with PutCar, which also sets the direction and height that the tests use to place people
 * relative to the lane; GetIn then takes him to the wheel. Somebody in the street belongs to the
 * pedestrian manager until he acts on his own, and from then on INPCManager knows his id.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>People make way for the player, on foot and in his car.</summary>
public sealed class LeapingTests : StickPlay
{
    /// <summary>
    /// Direction of the lane, set by PutCar. Offsets turned by it have Z pointing ahead of the car
    /// and X across it.
    /// </summary>
    private Quaternion along;
    private float road;

    [Fact]
    public void Somebody_before_the_door_does_not_keep_him_waiting()
    {
        PutCar();
        // The player stands at (-1.9, -1.4) from the middle of the car, so she stands at (-1.8,
        // -0.7), close beside it and between him and the front.
        game.Ask<IPedestrianManager>().SpawnGuardNPCOnPoint("NPC/SimpleWoman1", At + Vector3.Transform(new(0.1f, 0, 0.7f), along), along);
        game.Run(0.2f);
        GetIn(within: 5);
    }

    /// <summary>Five who stand shoulder to shoulder and talk.</summary>
    [Fact]
    public void People_who_stand_in_his_way_make_room()
    {
        PutCar();
        var from = At;
        // The offsets run from -1 to 1 in steps of 0.5, which makes a row two metres wide, 1.3
        // behind him.
        for (var i = -2; i <= 2; i++)
            game.Ask<IPedestrianManager>().SpawnGuardNPCOnPoint("NPC/SimpleWoman1", from + Vector3.Transform(new(i * 0.5f, 0, -1.3f), along), along);
        game.Run(0.2f);
        game.Film("crowd", every: 0.3f);
        Press(InputType.VerticalMove);
        // The inverse turn brings his way back into lane axes. Below -3 he is well past the row at
        // -1.3.
        game.Until(() => Vector3.Transform(At - from, Quaternion.Inverse(along)).Z < -3, within: 4, "Getting through");
    }

    [Fact]
    public void People_leap_out_of_the_way_of_his_car()
    {
        PutCar();
        GetIn(within: 8);
        // Seated in the car, At need not be at street level, so the height comes from the lane.
        var ahead = (At + Vector3.Transform(new(0, 0, 12), along)) with { Y = road };
        var people = game.Ask<INPCManager>();
        var id = game.Ask<IPedestrianManager>().SpawnGuardNPCOnPoint("NPC/SimpleMan1", ahead, along);
        game.Film("leap", every: 0.2f);
        Press(InputType.VerticalMove);
        // Once INPCManager knows the id, he has left the pedestrians and acts on his own. The
        // distance is checked at that very moment, before the car can reach him.
        game.Until(() => people.IsContainsParentId(id), within: 6, "Seeing the car");
        Assert.True(Vector3.Distance(people.GetTargetTransform(id)!.Position, At) > 2.6f, "It has touched him.");
        game.Run(1.5f);
        Assert.True(people.IsNPCAllRight(id), "He was run over.");
    }

    /// <summary>The car comes too fast, for example round a corner.</summary>
    [Theory, InlineData("Moto/Sport", 18), InlineData("Car/SportCar2", 35)]
    public void Whoever_cannot_leap_any_more_is_knocked_down_and_stops_nobody(string name, float speed)
    {
        PutCar(name);
        GetIn(within: 8);
        Press(InputType.VerticalMove);
        game.Until(() => player.GetPlayerVelocity().Length() > 1, within: 4, "Driving off");
        var (people, car) = (game.Ask<INPCManager>(), (CarPlayerActor)actors.GetCurrentActor()!);
        var health = car.GetVehicleHP();
        var id = game.Ask<IPedestrianManager>().SpawnGuardNPCOnPoint("NPC/SimpleMan1", At + Vector3.Transform(new(0, 0, 4), along), along);
        // The nearest car is the player's own. At 18 m/s the four metres take about 0.22 s, at 35
        // m/s about 0.11 s, so the meeting falls well within the half second below.
        game.World.Scenes.FindAll<ComplexCarPresenter>().MinBy(one => Vector3.Distance(one.Transform.Position, At))!.GetRigidBody().Velocity = Vector3.Transform(new(0, 0, speed), along);
        game.Film($"knocked down {speed}", every: 0.1f);
        game.Run(0.5f);
        Assert.True(people.IsContainsParentId(id) && !people.IsNPCAllRight(id), "He still stands.");
        Assert.Same(car, actors.GetCurrentActor());
        // At least 60 percent of the speed must be left: 10.8 of 18, or 21 of 35.
        Assert.True(player.GetPlayerVelocity().Length() > speed * 0.6f, $"He has stopped the {name}: {player.GetPlayerVelocity().Length():0.0} m/s.");
        // The damage allowed grows with the speed: 54 points at 18 m/s and 105 at 35.
        Assert.True(car.GetVehicleHP() > health - 3 * speed, $"{car.GetVehicleHP():0} of {health:0} left.");
    }

    /// <summary>The player was last seen getting into a car at the other end of the town.</summary>
    [Fact]
    public void The_next_car_does_not_keep_him_waiting_either()
    {
        PutCar();
        GetIn(within: 8);
        game.Run(1);
        game.Tap(Keys.F);
        game.Until(() => actors.GetCurrentActor() is IDefaultPlayerActor, within: 8, "Getting out");
        // PutCar looks for the lane nearest to the player, so he has to be moved before it is
        // called again.
        player.TeleportPlayer(new(650, 0.3f, 802), along, true);
        game.Run(2);
        PutCar();
        GetIn(within: 5);
    }

    /// <summary>In the street, with the player at its door and nobody else.</summary>
    private void PutCar(string name = "Car/Brisko")
    {
        var lanes = TownGrowth.Town.Networks.Lanes;
        // The first link leads to the next lane point, and the line from here to there gives the
        // direction.
        var lane = lanes.MinBy(one => Vector3.DistanceSquared(one.Place, At))!;
        (along, road) = (Maths.LookRotation(lanes[lane.Links[0]].Place - lane.Place), lane.Place.Y);
        player.TeleportPlayer(lane.Place + Vector3.Transform(new(-1.9f, 0.3f, -1.4f), along), along, true);
        game.Run(1);
        game.SendEverybodyHome();
        game.Ask<ITrafficManager>().AreStreetsClosed = true;
        game.ClearGround(lane.Place, 40); // or he takes the taxi that stops there
        // The car comes after the clearing, which is centred on the very spot where it will stand.
        var car = game.Ask<IDatabaseManager>().GetInfo<VehicleInfo>($"Vehicle/{name}");
        game.Ask<ITrafficManager>().AddVehicleControl(VehicleStatus.Create(car, game.Ask<IRuntimeGeneratorID>().GetUniqueID(), lane.Place + Vector3.UnitY * 0.1f, along, default));
        game.Run(0.5f);
    }

    private void GetIn(float within)
    {
        // The tap only starts it. He is in when the current actor has become one that drives a
        // car.
        game.Tap(Keys.F);
        game.Until(() => actors.GetCurrentActor() is ICarPlayerActor, within, "Getting in");
    }
}
