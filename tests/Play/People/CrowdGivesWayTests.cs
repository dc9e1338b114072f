namespace Ostrel.Zelkor.Play;

/// <summary>People who stand round a car do not hold it up.</summary>
public sealed class CrowdGivesWayTests : StickPlay
{
    [Fact]
    public void Who_drives_up_to_people_gets_through()
    {
        var lanes = TownGrowth.Town.Networks.Lanes;
        var road = lanes.MinBy(lane => Vector3.DistanceSquared(lane.Place, At))!;
        var along = Maths.LookRotation(lanes[road.Links[0]].Place - road.Place);
        player.TeleportPlayer(road.Place + Vector3.Transform(new(-1.9f, 0.3f, 0), along), along, true);
        game.Run(1);
        game.SendEverybodyHome();
        var car = game.Ask<IDatabaseManager>().GetInfo<VehicleInfo>("Vehicle/Car/Brisko");
        game.Ask<ITrafficManager>().AddVehicleControl(VehicleStatus.Create(car, game.Ask<IRuntimeGeneratorID>().GetUniqueID(), road.Place + Vector3.UnitY * 0.1f, along, default));
        game.Run(0.5f);
        game.Tap(Keys.F);
        game.Until(() => actors.GetCurrentActor() is ICarPlayerActor, within: 8, "Getting in");
        game.Run(0.5f);
        var start = At;
        for (var i = 0; i < 8; i++)
        {
            var place = start + Vector3.Transform(new((i % 4 - 1.5f) * 0.6f, 0.05f, i < 4 ? 2.9f : 3.6f), along);
            if (i % 2 == 0) game.Ask<IPedestrianManager>().SpawnGuardNPCOnPoint("NPC/SimpleMan1", place, Quaternion.Identity);
            else game.Ask<INPCManager>().SpawnSmartNPC("NPC/SimpleWoman1", place, Quaternion.Identity);
        }
        game.Run(0.5f);
        game.Film("crowd", every: 0.5f);
        Press(InputType.VerticalMove);
        game.Until(() => Vector3.Distance(At, start) > 7, within: 20, "Getting through");
    }
}
