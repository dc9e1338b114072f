/*
 * Plays the city with random keys and prints what frames cost, what they allocate and how large
 * the heap is. Print first measures ten seconds of standing still as a yardstick, then minute
 * after minute with a callback that Measure runs before each frame to work the keys. A last pass
 * of 1500 frames with a CostBook names the dearest entries; no key changes during it, but those
 * still held stay down.
 */
using System.Diagnostics;

namespace Ostrel.Zelkor.Benchmarks;

/// <summary>Somebody plays in the city: what a frame costs, whether memory grows, and who is to blame.</summary>
internal static class PlayRun
{
    /// <summary>
    /// W stands here twice, so it is drawn in two of nine cases. A draw turns a key over, so W
    /// changes more often but is not thereby held longer.
    /// </summary>
    private static readonly Keys[] keys = [Keys.W, Keys.W, Keys.A, Keys.D, Keys.LeftShift, Keys.Space, Keys.MouseLeft, Keys.MouseRight, Keys.X];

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
        world.Run(20);

        Say("standing", Measure(world, 10, () => { }));
        var (random, held, next, cleanUps) = (new RandomSource(3), new HashSet<Keys>(), 0f, new CleanUps());
        // A minute once begun is played in full: 2.5 gives three rounds.
        for (var minute = 0; minute < minutes; minute++)
        {
            Say($"minute {minute + 1}", Measure(world, 60, () =>
            {
                cleanUps.Look();
                // Between two changes lie 0.2 to 1.5 seconds of game time. The set remembers which
                // keys are down, so a key drawn again is let go.
                if (Time.Now < next) return;
                next = Time.Now + random.Range(0.2f, 1.5f);
                var key = keys[random.Range(0, keys.Length)];
                if (held.Remove(key)) world.Part<Input>().Release(key);
                else
                {
                    held.Add(key);
                    world.Part<Input>().Press(key);
                }
                world.Part<Input>().Look(new(random.Range(-200, 200), 0));
            }));
            // Say forces a collection to read the heap. Without this call the next Look would
            // count it among those of the game.
            cleanUps.Overlook();
        }

        Console.WriteLine(cleanUps);
        world.Costs = new CostBook();
        const int frames = 1500;
        for (var i = 0; i < frames; i++) world.Frame();
        Console.WriteLine("\nDearest, µs a frame:");
        foreach (var cost in world.Costs.Dearest(cost => cost.Milliseconds).Take(14))
            Console.WriteLine($"{cost.Name,-34}{cost.Milliseconds * 1000 / frames,8:F1}   longest {cost.Longest:F2} ms");
        Console.WriteLine("\nBytes a frame:");
        foreach (var cost in world.Costs.Dearest(cost => cost.Bytes).Take(14).Where(cost => cost.Bytes > 0))
            Console.WriteLine($"{cost.Name,-34}{(double)cost.Bytes / frames,8:F0}");
        world.Close();
        Directory.Delete(folder, recursive: true);

        static void Say(string what, (double Half, double Most, double Longest, long Bytes) cost) =>
            Console.WriteLine($"{what,-10} a frame {cost.Half:F2} ms, 99 of 100 under {cost.Most:F2}, longest {cost.Longest:F1}; "
                + $"{cost.Bytes} bytes a frame; heap {GC.GetTotalMemory(true) >> 20} MB");
    }

    private static (double Half, double Most, double Longest, long Bytes) Measure(World world, float seconds, Action before)
    {
        // Given enough room beforehand, because the list fills while bytes are being counted and
        // its growth would be counted with them.
        var times = new List<double>((int)(seconds / Clock.Step) + 1);
        var bytes = GC.GetAllocatedBytesForCurrentThread();
        for (var left = seconds; left > 0; left -= Clock.Step)
        {
            // Runs before the clock starts, so its time is left out, yet what it allocates is part
            // of the bytes.
            before();
            var start = Stopwatch.GetTimestamp();
            world.Frame();
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
        times.Sort();
        return (times[times.Count / 2], times[times.Count * 99 / 100], times[^1], bytes / times.Count);
    }
}
