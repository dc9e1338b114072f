/*
 * Times the frames of a long drive through the city and checks afterwards that the props survived
 * it. Print moves a Driver along the lanes with the camera following, while a listener on the
 * sector manager tells whether sectors changed during a frame; by that answer the time goes into
 * one of two lists. At the end the camera is sent far out, the world runs for a minute, and the
 * props are compared with the places noted before the drive.
 */
using System.Diagnostics;
using Ostrel.Zelkor.Common;
using Ostrel.Zelkor.Global;
using Ostrel.Zelkor.Mission;

namespace Ostrel.Zelkor.Benchmarks;

/// <summary>Somebody drives through the whole city at 60 m/s: what it costs that sectors come and go, and whether anything is lost.</summary>
internal static class DriveRun
{
    private const float Speed = 60;

    public static void Print(float minutes)
    {
        var folder = Directory.CreateTempSubdirectory().FullName;
        var folders = new UserFolders("Zelkor", folder);
        using var store = new KeyValueStore(Path.Combine(folders.Data, "saves"));
        var world = new World(new WorldOptions { Deterministic = true, Seed = 1 }).Equip(GameLayers.Rules);
        world.Add(folders);
        world.Add(store);
        world.DefineScenes();
        world.Scenes.Load(SceneNames.Mission);
        while (world.Scenes.Find(SceneNames.PortMarisol) is not { IsLoaded: true }) world.Frame();
        world.Run(2);

        var driver = new Driver(world.Scenes.Active.Add("Driver").Transform);
        SceneContext.Instance.GetBean<ICameraManager>().SetFollowTarget(driver.Place, false);
        var sectors = SceneContext.Instance.GetBean<ISectorManager>();
        var changed = 0;
        sectors.AddListener<SectorActivateEvent>(change => changed += change.ReadOnlySectors.Count, EventContextType.Global);
        var props = world.Scenes.Find<PDOHelper>()!.PseudoDynObjects;
        var places = Array.ConvertAll(props, prop => prop.Transform.Position);

        List<double> quiet = [], busy = [];
        for (var frame = 0; frame < minutes * 60 / Clock.Step; frame++)
        {
            driver.Advance(Speed * Clock.Step);
            // Reset right before the frame, so that it holds just the sectors named by this
            // frame's events. The driver has moved by now, outside the timed stretch.
            changed = 0;
            var start = Stopwatch.GetTimestamp();
            world.Frame();
            (changed > 0 ? busy : quiet).Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        quiet.Sort();
        busy.Sort();
        Console.WriteLine($"{minutes} minutes at {Speed} m/s. A frame takes {At(quiet, 0.5):F3} ms; with a change of sectors {At(busy, 0.5):F3} ms, nine of ten under {At(busy, 0.9):F3} ms.");

        SceneContext.Instance.GetBean<ICameraManager>().SetFollowTarget(world.Scenes.Active.Add("Far out").At(0, 0, 1600).Transform, false);
        sectors.UpdateActiveSectorsNow();
        world.Run(60);
        // The comparison of places is exact: a prop that was pushed even slightly and not put back
        // does not count.
        var standing = props.Where((prop, i) => prop.IsAlive && prop.Transform.Position == places[i] && !prop.Object.IsActive).Count();
        Console.WriteLine($"{standing} of {props.Length} props are in their place again; heap {GC.GetTotalMemory(true) >> 20} MB.");
        world.Close();
        Directory.Delete(folder, recursive: true);

        // The index is cut to a whole number: of 10 times, 0.5 takes the sixth and 0.9 the last.
        // An empty list, as when no sectors changed, gives 0. The share must stay below 1.
        static double At(List<double> times, double share) => times.Count == 0 ? 0 : times[(int)(times.Count * share)];
    }

    /// <summary>Goes along the lanes, now and then into another street.</summary>
    private sealed class Driver
    {
        private readonly Networks networks = TownGrowth.Town.Networks;
        private readonly RandomSource random = new(3);
        /// <summary>
        /// Index of the last lane point reached; it does not change while the driver is still on
        /// his way to the next.
        /// </summary>
        private int lane;

        public Driver(Transform place)
        {
            Place = place;
            lane = networks.NearestLane(default);
            place.Position = networks.Lanes[lane].Place;
        }

        public Transform Place { get; }

        public void Advance(float way)
        {
            // One step can pass several points. With 1 m to go and the next point 0.4 m off, the
            // driver arrives, the lane moves on and 0.6 m are left. If the following point is 5 m
            // away he covers those 0.6 m, the rest turns negative and the loop ends.
            while (way > 0)
            {
                // Chosen anew in each pass: one time in five at random among the links, otherwise
                // the first link. A lane point on the route therefore needs at least one link.
                var next = networks.Lanes[random.Chance(0.2f) ? random.Pick(networks.Lanes[lane].Links) : networks.Lanes[lane].Links[0]];
                var distance = Vector3.Distance(Place.Position, next.Place);
                Place.Position = Maths.MoveTowards(Place.Position, next.Place, way);
                if (distance <= way) lane = networks.Lanes.IndexOf(next);
                way -= distance;
            }
        }
    }
}
