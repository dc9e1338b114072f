/*
 * Measures what a frame costs in a crowded street, with the game loaded into a temporary user
 * folder and a fixed seed. Print picks the place, fills the road and hands over to Measure, which
 * times the rules without drawing; then follows the picture if there is a window, or the memory
 * figures if there is neither window nor fight. The local functions share Print's world, player
 * and flags. Shots, refills and the knot happen in the local Frame, whereas Go runs the world
 * directly, so none of them occur on the way to a street.
 */
using System.Runtime.InteropServices;
using Ostrel.Zelkor.Common;
using Ostrel.Zelkor.Global;
using Ostrel.Zelkor.Mission;

namespace Ostrel.Zelkor.Benchmarks;

/// <summary>
/// The busiest street with everybody in it, as richly as the game can: <c>dotnet run -c Release -- crowd</c>. With "window" behind it
/// the picture is drawn too, and compared to the same picture in which nobody moves. With "fight" somebody shoots on a
/// square without end: whoever drives by flees, on real wheels and into the others. With "knot" twenty people wait there in one
/// place, as they do when such cars block their way.
/// </summary>
internal static class CrowdRun
{
    private static readonly string[] models = ["Vehicle/Car/Brisko", "Vehicle/Car/Van", "Vehicle/Car/SportCar2"];

    private const int Cars = 42, Ultra = 3, Frames = 600, Pictures = 25, FightFrames = 3000, ShotEvery = 25, FillEvery = 250, Waiting = 20;

    /// <summary>Metres from which people flee.</summary>
    private const float AlarmRange = 60;

    /// <summary>Metres up to which people are more than dots.</summary>
    private const float Around = 80;

    private static readonly Vector3[] streets = [new(-230, 0, 175), new(-150, 0, 40), new(-300, 0, 60), new(-420, 0, 300), new(-655, 0, -405), new(440, 0, 60)];

    /// <summary>Where a fight leaves cars no way out.</summary>
    private static readonly Vector3 square = new(-414, 0, 326);

    public static void Print(bool inWindow, bool inFight, bool inKnot)
    {
        var folder = Directory.CreateTempSubdirectory().FullName;
        var folders = new UserFolders("Zelkor", folder);
        using var store = new KeyValueStore(Path.Combine(folders.Data, "saves"));
        using var window = inWindow ? new GameWindow("Crowd", verticalSync: false) : null;
        var world = new World(new WorldOptions { Deterministic = true, Seed = 1 }).Equip(GameLayers.Rules, window);
        // Drawing stays off until MeasurePicture turns it on, so that Measure sees the rules
        // alone, with a window as without one.
        if (inWindow) world.Part<DrawingPart>().IsOn = false;
        var troubles = new Dictionary<string, int>();
        // Problems are tallied by their text, so one that comes back again and again gives a
        // single line with its count at the end. Subscribing before the scenes load catches
        // trouble during loading too.
        world.Reported += (problem, _) => troubles[problem.Message] = troubles.GetValueOrDefault(problem.Message) + 1;
        world.Add(folders);
        world.Add(store);
        world.DefineScenes();
        world.Scenes.Load(SceneNames.Mission);
        while (world.Scenes.Find(SceneNames.PortMarisol) is not { IsLoaded: true }) world.Frame();
        foreach (var metric in world.Scenes.FindAll<FPSMetricManager>()) metric.IsEnabled = false;
        GlobalContext.Instance.GetBean<IQualityManager>().SetConfig(Ultra);
        Dictionary<int, IBaseNPCPresenter> waiting = [];
        var player = SceneContext.Instance.GetBean<IPlayerManager>();
        player.FreezeHp(true);

        // MaxBy calls the selector once per street, and the selector really goes there: 25 seconds
        // for people and traffic to gather, then a count. On equal sums the earlier street wins.
        // Afterwards the player stands in the last street of the list, hence the second Go to the
        // chosen one.
        var busiest = inFight || inKnot ? square : streets.MaxBy(street =>
        {
            Go(street, 25);
            var (people, cars) = Count();
            Console.WriteLine($"{people} people and {cars} cars within {Around} m of {player.GetPlayerPosition():0}");
            return people + cars;
        });
        Go(busiest, 10);
        // A fight has to build up, so it runs for 3000 frames, about 120 shots and 12 refills,
        // before anything is measured. Frame calls FillRoad by itself then; without a fight the
        // road is filled once, here.
        if (inFight)
            for (var i = 0; i < FightFrames; i++) Frame();
        else FillRoad();
        Measure();
        if (window is not null) MeasurePicture(window);
        else if (!inFight)
        {
            Memory.Print(world);
            Memory.PrintFalls(world, player.GetPlayerPosition());
        }
        foreach (var (trouble, times) in troubles) Console.WriteLine($"{times} times: {trouble}");
        world.Close();
        Directory.Delete(folder, recursive: true);

        void Go(Vector3 street, float seconds)
        {
            var ways = TownGrowth.Town.Networks;
            player.TeleportPlayer(ways.Foot[ways.NearestFoot(street)].Place + Vector3.UnitY * 0.2f, Quaternion.Identity, isForceTeleport: true);
            world.Run(seconds);
        }

        void Frame()
        {
            // The rhythm follows the world's own frame number, so it carries on unbroken from the
            // build-up into the measurement. The shot is registered before world.Frame, which lets
            // the same frame react to it.
            if (inFight && world.Clock.Frame % ShotEvery == 0)
                SceneContext.Instance.GetBean<IBattlefieldManager>().RegisterSource(player.GetPlayerID(), BfSourceType.PlayerShoot, player.GetPlayerPosition(), AlarmRange);
            if (inKnot) Knot();
            // Cars that flee leave room for others.
            if (inFight && world.Clock.Frame % FillEvery == 0) FillRoad();
            world.Frame();
        }

        // They tread from one foot to the other.
        void Knot()
        {
            waiting.Clear();
            ((PedestrianManager)SceneContext.Instance.GetBean<IPedestrianManager>()).GetPresenters(waiting);
            var i = 0;
            foreach (var one in waiting.Values)
            {
                if (i == Waiting) return;
                // Rows of five, 12 cm apart. Number 7 has column 2 and row 1, so it stands at
                // -2.76 m in X and -3.88 m in Z from the square, with up to 10 cm of sway in Z.
                // The place is set anew before each frame, so nobody walks off.
                one.GetTransform().Position = square + new Vector3(i % 5 * 0.12f - 3, 0.15f, i / 5 * 0.12f - 4 + MathF.Sin(Time.Now * 5) * 0.1f);
                i++;
            }
        }

        // More than the traffic would bring by itself, each with somebody at the wheel.
        void FillRoad()
        {
            var (traffic, ids, records, at) = (SceneContext.Instance.GetBean<ITrafficManager>(), SceneContext.Instance.GetBean<IRuntimeGeneratorID>(), SceneContext.Instance.GetBean<IDatabaseManager>(), player.GetPlayerPosition());
            List<Vector3> taken = [];
            foreach (var lane in TownGrowth.Town.Networks.Lanes.OrderBy(lane => Vector3.Distance(lane.Place, at)))
            {
                // Count looks at the world itself, so cars that the traffic brought count towards
                // the 42 as well.
                if (Count().Cars >= Cars) return;
                // The list knows the places of this call alone; what stood there before has to be
                // found by the sphere. That reaches from 0.3 to 2.7 m above the lane point, so a
                // road at the height of the point does not touch it.
                if (taken.Exists(place => Vector3.Distance(place, lane.Place) < 9) || !Physics.IsFree(Form.Sphere(lane.Place + Vector3.UnitY * 1.5f, 1.2f))) continue;
                taken.Add(lane.Place);
                // The place is already in the list, so the first car gets models[1], the second
                // models[2] and the third models[0]. Car and driver take their numbers from the
                // same generator.
                var status = VehicleStatus.Create(records.GetInfo<VehicleInfo>(models[taken.Count % models.Length]), ids.GetUniqueID(), lane.Place, Maths.LookRotation(new(lane.Direction.X, 0, lane.Direction.Y)), new(new(0x204060u), new(0xF0F0F0u)));
                status.NpcStatus = [NPCStatus.Of(records.GetInfo<NPCInfo>("NPC/DefaultNPC"), ids.GetUniqueID())];
                traffic.AddVehicleControl(status);
            }
        }

        (int People, int Cars) Count()
        {
            var (ids, at) = (new HashSet<int>(), player.GetPlayerPosition());
            var cars = 0;
            // The order of the tests matters: whoever is in range enters the set before the last
            // test, which lets vehicles alone raise the counter. The set also keeps an ID that
            // turns up twice from counting twice. With 50 IDs, 12 of them cars, the result is 38
            // people.
            foreach (var one in world.Scenes.FindAll<IWithID>())
                if (one is IVehiclePresenter or IBaseNPCPresenter && Vector3.Distance(((Component)one).Transform.Position, at) < Around && ids.Add(one.ID) && one is IVehiclePresenter) cars++;
            return (ids.Count - cars, cars);
        }

        void Measure()
        {
            // Room for all times from the start, so that a growing list adds nothing to the bytes
            // counted below. Those counters see the current thread alone.
            List<double> times = new(Frames);
            var (people, cars) = Count();
            var (before, began, quiet) = (GC.GetAllocatedBytesForCurrentThread(), CoreTime.Now(), 0);
            for (var i = 0; i < Frames; i++)
            {
                var (frame, bytes) = (CoreTime.Now(), GC.GetAllocatedBytesForCurrentThread());
                Frame();
                if (GC.GetAllocatedBytesForCurrentThread() == bytes) quiet++;
                times.Add((CoreTime.Now() - frame).TotalMilliseconds);
            }
            times.Sort();
            Console.WriteLine($"{people} people, {cars} cars: {times[Frames / 2]:F2} ms of C# a frame with physics, 99 of 100 under {times[Frames * 99 / 100]:F2}, longest {times[^1]:F1}; "
                + $"{Frames * Clock.Step / (CoreTime.Now() - began).TotalSeconds:F0} times as fast as real time; {(GC.GetAllocatedBytesForCurrentThread() - before) / Frames} bytes a frame, none in {quiet * 100 / Frames} of 100");
            // A second pass of the same length splits the cost by name. It is separate so that the
            // bookkeeping does not weigh on the times above, and Costs goes back to null before
            // anything else is measured.
            world.Costs = new(CoreTime.Now);
            for (var i = 0; i < Frames; i++) Frame();
            foreach (var cost in world.Costs.Dearest(static cost => cost.Milliseconds).Take(16))
                Console.WriteLine($"  {cost.Name,-30}{cost.Milliseconds / Frames,8:F3} ms, longest {cost.Longest,6:F2}, {(double)cost.Bytes / Frames,7:F0} bytes");
            foreach (var cost in world.Costs.Dearest(static cost => cost.Bytes).Take(8)) Console.WriteLine($"  {cost.Name,-30}{(double)cost.Bytes / Frames,7:F0} bytes");
            world.Costs = null;
            Console.WriteLine($"Everybody ended up at {Fingerprint():x}");
        }

        // The same number says that faster code has changed nothing in the street.
        ulong Fingerprint()
        {
            // This is FNV-1a over the raw bytes of place, direction and velocity. One changed bit
            // in one float, or bodies found in another order, gives another number, so compare
            // runs with the same flags.
            var print = 14695981039346656037;
            foreach (var body in world.Scenes.FindAll<Body>())
                foreach (var part in MemoryMarshal.AsBytes<Vector3>([body.Transform.Position, body.Transform.Forward, body.Velocity])) print = (print ^ part) * 1099511628211;
            return print;
        }

        void MeasurePicture(GameWindow there)
        {
            var drawing = world.Part<DrawingPart>();
            drawing.IsOn = true;
            do world.Frame();
            while (!drawing.Renderer!.IsWarm);
            List<double> living = [], still = [];
            // The two kinds of pictures take turns, so that other programs disturb both alike.
            for (var i = 0; i < Pictures; i++)
            {
                living.Add(Take(() => world.Frame()));
                // Draws without advancing the world, so what the living picture costs beyond this
                // is the share of the rules.
                still.Add(Take(() => ((IEnginePart)drawing).Draw()));
            }
            living.Sort();
            still.Sort();
            Console.WriteLine($"Picture: {living[Pictures / 2]:F1} ms, {still[Pictures / 2]:F1} without rules, {living[Pictures / 2] / still[Pictures / 2]:F2} times as much");

            double Take(Action work)
            {
                // Processor time of the whole process, its threads added up, not time on the
                // clock. Finish blocks until GL has carried out its commands; without it, leftover
                // work would be charged to the next picture.
                var busy = Environment.CpuUsage.TotalTime;
                work();
                there.Gl.Finish();
                return (Environment.CpuUsage.TotalTime - busy).TotalMilliseconds;
            }
        }
    }
}
