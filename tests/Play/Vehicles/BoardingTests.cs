/*
 * Sends four walkers, one after another, to parked cars, with the player placed beside each car.
 * The first is hit half a second into his errand and must stay well, leaving the car free; the
 * other three get up to 14 s each to be gone from the NPC manager, which counts as having driven
 * off. Each car that leaves is then followed by its id in StaysInSight, which fails if it
 * disappears close to the player and in view.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>People who get into a parked car and drive off.</summary>
public sealed class BoardingTests : CityPlay
{
    [Fact]
    public void Somebody_walks_to_a_parked_car_gets_in_and_drives_off_unless_he_is_hit()
    {
        var (people, traffic) = (game.Ask<INPCManager>(), game.Ask<ITrafficManager>());
        var random = new RandomSource(3);
        List<int> near = [];
        var (gone, tries) = (0, 0);
        while (tries < 4)
        {
            var car = random.Pick(game.World.Scenes.Find<StandingCarHelper>()!.cars);
            var beside = car.Position + Vector3.Transform(new(-3.5f, 0.1f, 0), car.Rotation);
            player.TeleportPlayer(beside, Maths.LookRotation(car.Position - beside), isForceTeleport: true);
            game.Run(2.5f);
            traffic.GetIDsInSphereNonAlloc(car.Position, 1, near);
            // A round counts only if a traffic vehicle is within 1 m of the chosen spot and there
            // is walkable ground within 4 m of a point 5 m behind the player. Otherwise another
            // car is picked and tries stays as it is.
            if (near.Count == 0 || !Navigation.Nearest(CityScene.Walker, beside + Vector3.Transform(new(0, 0, -5), car.Rotation), 4, out var start)) continue;
            tries++;
            var id = people.SpawnSmartNPC("NPC/DefaultNPC", start, Quaternion.Identity);
            people.PutNpcInCar(id, near[0]);
            if (tries == 1)
            {
                game.Run(0.5f);
                game.Ask<IUniversalDialer>().Dial<IHitReceiverManager>(id).Hit(new() { OwnerId = id, OtherId = -1, Damage = 1 });
                game.Run(0.1f);
                Assert.True(people.IsNPCAllRight(id));
                Assert.True(traffic.IsPlayerCanGetInVehicle(near[0]));
                people.ForcedRemoveObjectByID(id);
                continue;
            }
            for (var time = 0f; time < 14 && people.IsContainsParentId(id); time += 0.25f)
            {
                game.Run(0.25f);
                if (tries == 2 && time > 1) game.Show($"boarding {time:00.00}");
            }
            if (!people.IsContainsParentId(id))
            {
                gone++;
                StaysInSight(near[0]);
            }
            // From the first departure on, a man still here after his 14 s must not have left a
            // car behind that the player cannot enter.
            Assert.False(gone > 0 && people.IsContainsParentId(id) && traffic.IsContainsParentId(near[0]) && !traffic.IsPlayerCanGetInVehicle(near[0]));
        }
        Assert.True(gone >= 2, $"{gone} of 3 drove off.");
        Assert.True(game.Problems.Count == 0, string.Join("\n", game.Problems.Distinct().Take(3)));
    }

    /// <summary>He drives away; his car does not just vanish.</summary>
    private void StaysInSight(int car)
    {
        // The id is looked up in both managers, so a car that passes from one to the other does
        // not count as vanished.
        IVehicleManager[] owners = [game.Ask<ITrafficManager>(), game.Ask<ISmartCarManager>()];
        var camera = game.Ask<ICameraManager>();
        var last = Vector3.Zero;
        for (var time = 0f; time < 15; time += 0.1f)
        {
            game.Run(0.1f);
            var owner = Array.Find(owners, owner => owner.IsContainsParentId(car));
            if (owner is not null) owner.GetVehiclePositionAndRotation(car, out last, out _);
            else
            {
                // The position is that of the last step on which a manager still had the car, and
                // the view is tested 1 m above it. At 60 m or more, or out of view, it may go.
                Assert.False(Vector3.Distance(last, player.GetPlayerPosition()) < 60 && camera.IsInCameraFrustrum(last + Vector3.UnitY), $"The car vanished at {last} after {time:0.0} s.");
                return;
            }
        }
    }
}
