/*
 * Puts a car on the lane nearest to the player, seats him in it and drives at a pedestrian 12
 * ahead. The person must react before the car is upon him and still be all right 1.5 seconds
 * later, while the car keeps driving.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>Nobody waits for the player's car to run him over.</summary>
public sealed class LeapingTests : StickPlay
{
    [Fact]
    public void People_leap_out_of_the_way_of_his_car()
    {
        var lanes = TownGrowth.Town.Networks.Lanes;
        var road = lanes.MinBy(lane => Vector3.DistanceSquared(lane.Place, At))!;
        // The lane's heading is the direction to its first link, so the lane needs at least one.
        var along = Maths.LookRotation(lanes[road.Links[0]].Place - road.Place);
        player.TeleportPlayer(road.Place + Vector3.Transform(new(-1.9f, 0.3f, 0), along), along, true);
        game.Run(1);
        game.SendEverybodyHome();
        var car = game.Ask<IDatabaseManager>().GetInfo<VehicleInfo>("Vehicle/Car/Brisko");
        game.Ask<ITrafficManager>().AddVehicleControl(VehicleStatus.Create(car, game.Ask<IRuntimeGeneratorID>().GetUniqueID(), road.Place + Vector3.UnitY * 0.1f, along, default));
        game.Run(0.5f);
        game.Tap(Keys.F);
        game.Until(() => actors.GetCurrentActor() is ICarPlayerActor, within: 8, "Getting in");
        // Measured only now, because getting in has moved the player.
        var ahead = At + Vector3.Transform(new(0, 0, 12), along);
        var people = game.Ask<INPCManager>();
        var id = game.Ask<IPedestrianManager>().SpawnGuardNPCOnPoint("NPC/SimpleMan1", ahead, along);
        game.Film("leap", every: 0.2f);
        Press(InputType.VerticalMove);
        // He was spawned through the pedestrian manager, so his turning up in the NPC manager is
        // taken as the sign that he has noticed the car.
        game.Until(() => people.IsContainsParentId(id), within: 6, "Seeing the car");
        Assert.True(Vector3.Distance(people.GetTargetTransform(id)!.Position, At) > 2.6f, "It has touched him.");
        game.Run(1.5f);
        Assert.True(people.IsNPCAllRight(id), "He was run over.");
    }
}
