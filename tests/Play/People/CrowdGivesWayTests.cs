/*
 * Puts the player into a car on the nearest lane and people in its way, and checks that he still
 * gets ahead. GetInAlone must come first in each test, because it sets the direction by which the
 * people and the push are placed. One test starts from a standstill and asks only for distance,
 * the other starts at speed and asks how much of it is left.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>People who stand round a car do not hold it up.</summary>
public sealed class CrowdGivesWayTests : StickPlay
{
    private Quaternion along;

    [Fact]
    public void Who_drives_up_to_people_gets_through()
    {
        GetInAlone();
        var start = At;
        for (var i = 0; i < 8; i++)
        {
            // Two rows of four stand 2.9 m and 3.6 m ahead. Sideways they are at -0.9, -0.3, 0.3
            // and 0.9 m, so they fill the width in front of the car.
            var place = start + Vector3.Transform(new((i % 4 - 1.5f) * 0.6f, 0.05f, i < 4 ? 2.9f : 3.6f), along);
            if (i % 2 == 0) game.Ask<IPedestrianManager>().SpawnGuardNPCOnPoint("NPC/SimpleMan1", place, Quaternion.Identity);
            else game.Ask<INPCManager>().SpawnSmartNPC("NPC/SimpleWoman1", place, Quaternion.Identity);
        }
        game.Run(0.5f);
        game.Film("crowd", every: 0.5f);
        Press(InputType.VerticalMove);
        game.Until(() => Vector3.Distance(At, start) > 7, within: 20, "Getting through");
    }

    /// <summary>They stand shoulder to shoulder.</summary>
    [Fact]
    public void Who_drives_into_people_at_a_run_is_not_braked_by_them()
    {
        GetInAlone();
        Press(InputType.VerticalMove);
        game.Until(() => player.GetPlayerVelocity().Length() > 1, within: 4, "Driving off");
        var start = At;
        for (var i = 0; i < 4; i++)
            game.Ask<INPCManager>().SpawnSmartNPC("NPC/SimpleWoman1", start + Vector3.Transform(new((i - 1.5f) * 0.6f, 0.05f, 4), along), Quaternion.Identity);
        // The car nearest to him is his own. It gets its 5 m/s outright, so the row 4 m ahead is
        // reached in under a second, well within the two seconds of the check.
        game.World.Scenes.FindAll<ComplexCarPresenter>().MinBy(one => Vector3.Distance(one.Transform.Position, At))!.GetRigidBody().Velocity = Vector3.Transform(new(0, 0, 5), along);
        for (var time = 0f; time < 2; time += 0.1f)
        {
            game.Run(0.1f);
            Assert.True(player.GetPlayerVelocity().Length() > 4, $"{player.GetPlayerVelocity().Length():0.0} m/s are left after {time:0.0} s.");
        }
    }

    private void GetInAlone()
    {
        var lanes = TownGrowth.Town.Networks.Lanes;
        var road = lanes.MinBy(lane => Vector3.DistanceSquared(lane.Place, At))!;
        // The lane runs towards its first link, so this is the way the car will face.
        along = Maths.LookRotation(lanes[road.Links[0]].Place - road.Place);
        player.TeleportPlayer(road.Place + Vector3.Transform(new(-1.9f, 0.3f, 0), along), along, true);
        game.Run(1);
        game.SendEverybodyHome();
        var car = game.Ask<IDatabaseManager>().GetInfo<VehicleInfo>("Vehicle/Car/Brisko");
        game.Ask<ITrafficManager>().AddVehicleControl(VehicleStatus.Create(car, game.Ask<IRuntimeGeneratorID>().GetUniqueID(), road.Place + Vector3.UnitY * 0.1f, along, default));
        // Others stand here, too.
        Face(road.Place);
        game.Run(0.5f);
        game.Tap(Keys.F);
        game.Until(() => actors.GetCurrentActor() is ICarPlayerActor, within: 8, "Getting in");
        game.Run(0.5f);
    }
}
