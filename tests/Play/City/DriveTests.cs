/*
 * Moves a bare object, which the camera follows, along the city's lanes and checks that sectors
 * bring props in ahead of it and put them back behind it. Each test builds its own Drive, whose
 * constructor loads the city and notes where the props stand. Advance then goes one frame further,
 * with or without destruction, and leaves that frame's sector cost in SectorCost. NearestMissing
 * and CheckAllIsInPlace compare the props with the noted places. Call Measure before reading
 * costs.
 */
using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>Somebody is rushed through the whole city at 60 m/s: what stands there comes and goes with him.</summary>
public sealed class DriveTests(ITestOutputHelper output)
{
    private const float Speed = 60;

    [Fact]
    public void What_can_be_reached_is_there_and_what_was_knocked_over_stands_again()
    {
        using var drive = new Drive();
        var nearest = float.PositiveInfinity;
        for (var frame = 0; frame < 3000; frame++)
        {
            // Speed grows by 0.3 m/s a frame, so 60 m/s is reached at frame 200 and held from
            // there.
            drive.Advance(MathF.Min(Speed, frame * 0.3f));
            if (frame % 5 == 0) nearest = MathF.Min(nearest, drive.NearestMissing());
        }
        output.WriteLine($"The nearest prop that was not there yet: {nearest:F0} m away.");
        Assert.True(nearest > 20, $"A prop was missing {nearest:F0} m away.");
        // Without the blows the check below would only show that untouched props stay where they
        // are.
        for (var frame = 0; frame < 1000; frame++) drive.Advance(Speed, destroys: true);
        drive.CheckAllIsInPlace();
    }

    /// <summary>Frame by frame the shortest of several equal runs, since other programs get in between.</summary>
    [Fact, Trait("Length", "Long")]
    public void Sectors_that_come_and_go_are_not_felt()
    {
        // One entry for each frame number, not for each run. Runs can be compared because the seed
        // and the speeds are the same, so frame 500 is at the same spot in each of them.
        var costs = new double[30_000];
        Array.Fill(costs, double.PositiveInfinity);
        // Three runs in any case, then up to ten while some frame still costs more than 1 ms in
        // its best run.
        for (var run = 0; run < 3 || run < 10 && costs.Max() > 1; run++)
        {
            using var drive = new Drive();
            drive.Measure();
            for (var frame = 0; frame < costs.Length; frame++)
            {
                drive.Advance(MathF.Min(Speed, frame * 0.3f));
                costs[frame] = Math.Min(costs[frame], drive.SectorCost);
            }
        }
        // Sorting gives up the frame order, so that an index is a rank: 15,000 is the middle,
        // 29,700 the 99th percentile and the last one the worst.
        Array.Sort(costs);
        output.WriteLine($"Sectors take {costs[costs.Length / 2]:F3} ms of a frame, 99 of 100 times under {costs[costs.Length * 99 / 100]:F3}, at most {costs[^1]:F3}.");
        Assert.True(costs[^1] < 1, $"A change of sectors took {costs[^1]:F2} ms.");
    }

    [Fact, Trait("Length", "Long")]
    public void After_an_hour_nothing_is_lost_or_doubled()
    {
        using var drive = new Drive();
        for (var frame = 0; frame < 10 * 60 / Clock.Step; frame++) drive.Advance(Speed, destroys: true);
        drive.CheckAllIsInPlace();
        // Counted after the check both times, so that both counts come from the same settled
        // state.
        var before = drive.CountObjects();
        for (var frame = 0; frame < 50 * 60 / Clock.Step; frame++) drive.Advance(Speed, destroys: true);
        drive.CheckAllIsInPlace();
        var after = drive.CountObjects();
        // A name that was not there before counts from zero. Names that lost objects are left out
        // of this list, but not out of the totals below.
        var more = after.Select(one => (one.Key, More: one.Value - before.GetValueOrDefault(one.Key))).Where(static one => one.More > 0).OrderByDescending(static one => one.More);
        output.WriteLine($"{before.Values.Sum()} objects after ten minutes, {after.Values.Sum()} after an hour; heap {GC.GetTotalMemory(true) >> 20} MB. More: {string.Join(", ", more.Take(10))}");
        // Rare vehicles and people are made when they are first needed, and kept. A leak would add an object for each of ten thousand blows.
        Assert.InRange(after.Values.Sum() - before.Values.Sum(), -300, 6000);
    }

    private sealed class Drive : IDisposable
    {
        private readonly string data = Directory.CreateTempSubdirectory("zelkor").FullName;
        private readonly Game game;
        private readonly PseudoDynamicObject[] props;
        /// <summary>
        /// Same index as props. Taken once, before anything can be knocked over, and never updated.
        /// </summary>
        private readonly Vector3[] places;
        private readonly Transform driver;
        private readonly Networks networks = TownGrowth.Town.Networks;
        /// <summary>
        /// The fixed seed makes every Drive take the same route. Destroy draws from it too, so a
        /// run with blows goes another way than one without.
        /// </summary>
        private readonly RandomSource random = new(3);
        private readonly List<int> near = [];
        /// <summary>
        /// The lane point reached last; the driver is on it or on the way to one of its links.
        /// </summary>
        private int lane;

        public Drive()
        {
            game = new Game(data, SceneNames.Mission);
            // Props and their places may be read only once the city is loaded and has had two
            // seconds to settle.
            game.Until(() => game.World.Scenes.Find(SceneNames.PortMarisol) is { IsLoaded: true }, within: 60, "The city");
            game.Run(2);
            props = game.World.Scenes.Find<PDOHelper>()!.PseudoDynObjects;
            places = Array.ConvertAll(props, prop => prop.Transform.Position);
            lane = networks.NearestLane(default);
            driver = game.World.Scenes.Active.Add("Driver").At(networks.Lanes[lane].Place).Transform;
            game.Ask<ICameraManager>().SetFollowTarget(driver, false);
            // The camera has just jumped to the driver, so sectors are updated at once and get
            // eight seconds to fill his surroundings before a test begins.
            game.Ask<ISectorManager>().UpdateActiveSectorsNow();
            game.Run(8);
        }

        /// <summary>
        /// Until this is called Costs is null, and Advance leaves SectorCost at zero.
        /// </summary>
        public void Measure() => game.World.Costs = new CostBook(CoreTime.Now);

        /// <summary>Milliseconds that the last frame spent on sectors and everything that follows them.</summary>
        public double SectorCost { get; private set; }

        /// <summary>Along the lanes, now and then into another street.</summary>
        /// <param name="destroys">Throws a grenade every second and knocks over what is near.</param>
        public void Advance(float speed, bool destroys = false)
        {
            // One frame may pass several lane points. With 1.2 m to go and the next point 0.5 m
            // away, he moves 0.5 m, takes that point as his lane and has 0.7 m left. If the point
            // is farther than the rest, way drops below zero and the loop ends.
            for (var way = speed * Clock.Step; way > 0;)
            {
                var links = networks.Lanes[lane].Links;
                var next = random.Chance(0.2f) ? random.Pick(links) : links[0];
                var distance = Vector3.Distance(driver.Position, networks.Lanes[next].Place);
                driver.Position = Maths.MoveTowards(driver.Position, networks.Lanes[next].Place, way);
                if (distance <= way) lane = next;
                way -= distance;
            }
            if (destroys) Destroy();
            // Cleared after the blows and before the frame, so that only the frame itself is
            // measured.
            game.World.Costs?.Clear();
            game.Frame();
            SectorCost = 0;
            if (game.World.Costs is null) return;
            foreach (var cost in game.World.Costs.Dearest(cost => cost.Milliseconds))
                if (cost.Name is nameof(SectorManager) or nameof(PDOManager)) SectorCost += cost.Milliseconds;
        }

        /// <summary>With nobody near, every prop is hidden, whole and where it was placed.</summary>
        public void CheckAllIsInPlace()
        {
            var back = driver.Position;
            // Far from every prop, so that all sectors have to let go of theirs. The 45 seconds
            // give them time to do it.
            driver.Position = new(0, 0, 1650);
            game.Run(45);
            for (var i = 0; i < props.Length; i++)
                Assert.True(props[i].IsAlive && !props[i].Object.IsActive && !props[i].IsAlreadyDynamic && props[i].Transform.Position == places[i], $"{props[i].Object.Name} is at {props[i].Transform.Position} instead of {places[i]}.");
            Assert.Empty(game.Problems);
            // Back to where he was, with time for the surroundings to return, so that the caller
            // can drive on. The lane has not changed.
            driver.Position = back;
            game.Run(8);
        }

        /// <summary>Counts all objects, by the name of the topmost one that they belong to.</summary>
        public Dictionary<string, int> CountObjects()
        {
            var counts = new Dictionary<string, int>();
            foreach (var name in (string[])[SceneNames.Mission, SceneNames.PortMarisol])
                foreach (var root in game.World.Scenes.Find(name)!.Roots) counts[root.Name] = counts.GetValueOrDefault(root.Name) + CountIn(root);
            return counts;
        }

        /// <summary>How far away the nearest prop is that one would drive through.</summary>
        public float NearestMissing()
        {
            // Measured to the noted place, since a hidden prop may have been moved. Infinite if
            // none is hidden.
            var nearest = float.PositiveInfinity;
            for (var i = 0; i < props.Length; i++)
                if (!props[i].Object.IsActive) nearest = MathF.Min(nearest, Vector3.Distance(places[i], driver.Position));
            return nearest;
        }

        private void Destroy()
        {
            // Both rhythms follow the world's frame counter: a blast each 50th frame, and each
            // 20th a tug in a random direction at what lies within 12 m.
            if (game.World.Clock.Frame % 50 == 0) game.Ask<IExplosionManager>().InitExplosion(-1, ExplosionType.Grenade, driver.Position + Vector3.UnitY);
            if (game.World.Clock.Frame % 20 != 0) return;
            game.Ask<IPDOManager>().GetIDsInSphereNonAlloc(driver.Position, 12, near);
            foreach (var id in near) game.Ask<IUniversalDialer>().Dial<IRopeDraggableManager>(id).Drag(id, driver.Position, new(random.Range(-6f, 6f), 4, random.Range(-6f, 6f)));
        }

        private static int CountIn(SceneObject o)
        {
            var count = 1;
            foreach (var child in o.Children) count += CountIn(child);
            return count;
        }

        public void Dispose()
        {
            // The game goes first, because it works in the folder that is deleted next.
            game.Dispose();
            Directory.Delete(data, recursive: true);
        }
    }
}
