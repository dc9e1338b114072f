/*
 * Checks how the streets look with people and cars in them: whether enough of both are in sight,
 * and whether the walkers have ground under their feet. The tests move the player from place to
 * place, set the hour where it matters, let the game run and then take samples. People, Cars and
 * IsSeen supply these samples, while the walks through the districts are only filmed and checked
 * for problems.
 */
using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>What a player sees who looks along a street: ten places at three hours, with everybody there.</summary>
public sealed class CrowdedTests(ITestOutputHelper output) : CityPlay
{
    private const int Glances = 15; // Whether a car has just driven by is luck.

    private static readonly string[] places = ["old-town", "market-square", "sunset-hotels", "promenade", "beach", "centre", "liberty-square", "lofts", "harbour", "heights"];

    [Fact, Trait("Length", "Long")]
    public void There_is_life_wherever_one_looks()
    {
        var ways = TownGrowth.Town.Networks;
        var (people, cars, looks) = (0, 0, 0);
        player.FreezeHp(true);
        foreach (var name in places)
        {
            var view = CityView.All.First(one => one.Name.StartsWith(name)).InStreet(ways);
            var foot = ways.Foot[ways.NearestFoot(view.Eye)].Place;
            foreach (var hour in (float[])[9.5f, 18.9f, 22.5f])
            {
                game.World.Scenes.Find<SkyView>()!.Hour = hour;
                player.TeleportPlayer(foot + Vector3.UnitY * 0.3f, Maths.LookRotation((view.Target - view.Eye) with { Y = 0 }), true);
                // The game runs on after the jump and the change of hour, so the first glance does
                // not fall on the moment of arrival.
                game.Run(7);
                var (near, driving) = (0, 0);
                for (var i = 0; i < Glances; i++)
                {
                    game.Run(2);
                    (near, driving) = (near + People().Count(place => IsSeen(place, 35)), driving + Cars().Count(place => IsSeen(place, 100)));
                }
                // These are whole-number averages for reading only: 74 people in 15 glances are
                // printed as 4.
                output.WriteLine($"{name} at {hour}: {near / Glances} people within 35 m, {driving / Glances} cars within 100 m");
                (people, cars, looks) = (people + near, cars + driving, looks + Glances);
                game.Show($"{name}-{hour}");
            }
        }
        // Ten places, three hours and 15 glances make 450 looks, so he must see more than 1800
        // people and 900 cars in all. The totals decide, and a busy place can make up for a quiet
        // one.
        Assert.True(people > 4 * looks && cars > 2 * looks, $"In {looks} glances he saw {people} people and {cars} cars.");
    }

    /// <summary>The pavement lies up to a metre above the grass there, and people step down and up all the time.</summary>
    [Fact]
    public void Beside_the_road_up_the_hill_nobody_walks_on_air_or_faints()
    {
        var (streets, people) = (game.Ask<IPedestrianManager>(), new Dictionary<int, IBaseNPCPresenter>());
        player.TeleportPlayer(new(862, 36, 693), Quaternion.Identity, true);
        game.Run(2);
        streets.GetPresenters(people);
        // The IDs are copied, because the dictionary is filled again later. Only those who were
        // there at the start can count as fainted.
        HashSet<int> known = [.. people.Keys];
        var (looks, off) = (0, 0);
        for (var i = 0; i < 200; i++)
        {
            game.Run(0.1f);
            streets.GetPresenters(people);
            foreach (var place in people.Values.Select(static one => one.GetTransform().Position))
            {
                // The ray starts 1.4 m above the feet and ends 2.6 m below them. Where it finds no
                // ground the sample is dropped, and it counts neither as a look nor as a fault.
                if (!Physics.Ray(place + Vector3.UnitY * 1.4f, -Vector3.UnitY, 4, out var ground, GameLayers.City)) continue;
                looks++;
                if (MathF.Abs(place.Y - ground.Point.Y) > 0.25f) off++;
            }
        }
        game.Ask<INPCManager>().GetPresenters(people);
        var fainted = people.Count(one => known.Contains(one.Key) && one.Value.IsRagdoll);
        // More than 2000 looks in 200 rounds mean over ten people a round, so an empty road cannot
        // pass. With 3000 looks, fewer than 90 may be off the ground.
        Assert.True(looks > 2000 && off < looks * 0.03f && fainted < 3, $"In {looks} glances {off} were not on the ground, and {fainted} lay there.");
    }

    [Fact, Trait("Length", "Long")]
    public void On_fifty_pavements_by_lot_nobody_walks_on_air()
    {
        var (town, luck, sky) = (TownGrowth.Town, new RandomSource(7), game.World.Scenes.Find<SkyView>()!);
        float[] hours = [8.5f, 12.5f, 18.9f, 22.5f];
        var (met, faults) = (0, new List<string>());
        player.FreezeHp(true);
        for (var i = 0; i < 50; i++)
        {
            var foot = luck.Pick(town.Networks.Foot);
            var ahead = (town.Networks.Foot[foot.Links[0]].Place - foot.Place) with { Y = 0 };
            foreach (var hour in hours)
            {
                sky.Hour = hour;
                player.TeleportPlayer(foot.Place + Vector3.UnitY * 0.3f, Maths.LookRotation(ahead), true);
                game.Run(2);
                // The list holds the positions of this moment. People reads them only when it is
                // walked through, so without the list the count and the check could see different
                // moments.
                var near = People().Where(place => Vector3.Distance(place, foot.Place) < 60).ToList();
                met += near.Count;
                // The first look only raises the suspicion. The second one decides, and it takes
                // in everybody who is near by then, not just those seen before.
                if (near.Exists(IsOnAir))
                {
                    // Whoever has just stepped off a high kerb is down by now.
                    game.Run(0.6f);
                    faults.AddRange(People().Where(place => Vector3.Distance(place, foot.Place) < 60 && IsOnAir(place)).Select(place => $"{place:F1} at {hour}"));
                }
                // One picture is taken for each pavement, and the hours take turns: pavement 5 is
                // shown at hours[1], which is 12.5. Both numbers come from the same array, so
                // comparing them for equality is exact.
                if (hour == hours[i % hours.Length]) game.Show($"pavement {i:00} {foot.Place.X:0} {foot.Place.Z:0} at {hour}");
            }
        }
        output.WriteLine($"{met} people met.");
        // Fifty pavements at four hours are 200 stops, so on average more than five people must be
        // met at each.
        Assert.True(met > 1000 && faults.Count == 0, $"Of {met} people {faults.Count} were on air: {string.Join(", ", faults.Take(8))}");

        // Swimmers have no ground under their feet.
        bool IsOnAir(Vector3 place) => place.Y > town.WaterLevel && !Physics.Ray(place + Vector3.UnitY * 0.5f, -Vector3.UnitY, 0.9f, out _, GameLayers.City | GameLayers.Props);
    }

    /// <summary>Two minutes on foot at each hour, filmed every five seconds.</summary>
    [Fact, Trait("Length", "Long")]
    public void A_walk_through_six_districts()
    {
        var stroller = new Stroller(game);
        player.FreezeHp(true);
        foreach (var hour in (float[])[9.5f, 18.9f, 22.5f])
            foreach (var (district, x, z) in ((string, float, float)[])[("old town", -655, -405), ("sunset", -740, 130), ("centre", -230, 175), ("mill side", 520, 130), ("harbour", -545, -760), ("beach", -985, -60)])
            {
                game.World.Scenes.Find<SkyView>()!.Hour = hour;
                stroller.Begin(new(x, 0, z));
                game.Run(3);
                game.Film($"{district} at {hour}", every: 5);
                // Twenty seconds in each of six districts make up the two minutes.
                for (var left = 20f; left > 0; left -= Clock.Step)
                {
                    stroller.Go();
                    game.Frame();
                }
                game.Film("", every: float.MaxValue);
            }
        Assert.Empty(game.Problems);
    }

    /// <summary>
    /// The dictionary is filled at the call, but the positions are read when the result is walked
    /// through.
    /// </summary>
    private IEnumerable<Vector3> People()
    {
        Dictionary<int, IBaseNPCPresenter> people = [];
        ((PedestrianManager)game.Ask<IPedestrianManager>()).GetPresenters(people);
        return people.Values.Select(one => one.GetTransform().Position);
    }

    private IEnumerable<Vector3> Cars() => ((TrafficManager)game.Ask<ITrafficManager>()).Cars.Where(car => !car.Parking).Select(car => car.Transform.Position);

    /// <summary>
    /// The distance counts from the player, but the view from the camera. The line goes to a point
    /// 1.7 m above the place, for cars as well, and only the City layer can block it. It is tested
    /// last, when the two other conditions hold.
    /// </summary>
    private bool IsSeen(Vector3 place, float within)
    {
        var (camera, head) = (game.Ask<ICameraManager>(), place + Vector3.UnitY * 1.7f);
        return Vector3.Distance(place, player.GetPlayerPosition()) < within && camera.IsInCameraFrustrum(head) && !Physics.Line(camera.GetGameCameraPosition(), head, out _, GameLayers.City);
    }
}
