/*
 * Lets a police car hunt the player through the lanes for 120 s. The point hare runs along the
 * links and the player is set down on it again and again, while the car starts behind him on the
 * same way. After each second the car's place is taken, and the counts made from it decide at the
 * end.
 */
using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>Cars with minds of their own in the real streets.</summary>
public sealed class SmartCarTests(ITestOutputHelper output) : CityPlay
{
    /// <summary>The player is rushed along the lanes; a car hunts him.</summary>
    /// <summary>Still open: now and then the chaser is gone after a minute.</summary>
    [Fact, Trait("Length", "Long")]
    public void A_chaser_follows_through_the_town_and_never_gives_up()
    {
        var cars = game.Ask<ISmartCarManager>();
        var networks = TownGrowth.Town.Networks;
        var random = new RandomSource(5);
        var lane = networks.NearestLane(player.GetPlayerPosition());
        var hare = networks.Lanes[lane].Place;
        player.TeleportPlayer(hare + Vector3.UnitY * 0.2f, Quaternion.Identity, isForceTeleport: true);
        var start = networks.Lanes[lane];
        // Three links ahead along the first choices give the player a head start over the car,
        // which appears at start.
        for (var i = 0; i < 3; i++) lane = networks.Lanes[lane].Links[0];
        hare = networks.Lanes[lane].Place;
        player.TeleportPlayer(hare, Quaternion.Identity, isForceTeleport: true);
        game.Run(1);
        var id = cars.SpawnSmartCar("Vehicle/Car/Police/Police", ["NPC/Police1Weak"], start.Place + Vector3.UnitY * 0.1f,
            Maths.LookRotation(networks.Lanes[start.Links[0]].Place - start.Place), -1);
        cars.SetCarBehaviour(id, CarBehaviourType.QuestChaseCar);
        var (near, stuck, longest, frames, last) = (0, 0f, 0f, 0, start.Place);
        for (var second = 0; second < 120; second++)
        {
            for (var i = 0; i < 50; i++)
            {
                // Along the street, and round the next corner he waits a little to be found.
                var next = networks.Lanes[lane].Links[0];
                // Within 0.5 m of the next lane only the lane changes, and hare moves on a frame
                // later. Otherwise it goes 9 m a second, or stands while the car's last known
                // place is 80 m away or more.
                if (Vector3.Distance(hare, networks.Lanes[next].Place) < 0.5f) lane = random.Chance(0.3f) ? random.Pick(networks.Lanes[next].Links) : next;
                else hare = Maths.MoveTowards(hare, networks.Lanes[next].Place, Vector3.Distance(hare, last) < 80 ? 9 * Clock.Step : 0);
                // Twice in 50 frames, at 0 and 25, so he jumps up to about 4.5 m at a time.
                if (i % 25 == 0) player.TeleportPlayer(hare + Vector3.UnitY * 0.1f, Quaternion.Identity, isForceTeleport: true);
                game.Frame();
            }
            Assert.True(cars.GetVehiclePositionAndRotation(id, out var place, out _), $"It is gone after {second} s, {Vector3.Distance(last, hare):0} m from the player. In the traffic: {game.Ask<ITrafficManager>().IsContainsParentId(id)}. Active sector there: {game.Ask<ISectorManager>().IsInActiveSector(last)}. {string.Join(' ', game.Problems.Take(2))}");
            // Counts seconds, one for each pass of the outer loop.
            frames++;
            if (Vector3.Distance(place, hare) < 100) near++;
            // Compares with the place a second ago, so last may only be overwritten afterwards.
            // One second with 0.5 m of movement starts the count anew.
            stuck = Vector3.Distance(place, last) < 0.5f ? stuck + 1 : 0;
            longest = MathF.Max(longest, stuck);
            last = place;
            if (second % 10 == 9)
            {
                output.WriteLine($"{second + 1} s: {Vector3.Distance(place, hare):0} m away at {place}, {game.Problems.Count} problems");
                game.Show($"chase {second + 1}");
            }
        }
        output.WriteLine($"Near for {near} of {frames} s, stood at most {longest} s. {string.Join('\n', game.Problems.Distinct().Take(3))}");
        // Of 120 s, at least 97 must be spent within 100 m.
        Assert.True(near > frames * 0.8f);
        Assert.True(longest < 12);
    }
}
