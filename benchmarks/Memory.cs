using Ostrel.Zelkor.Mission;

namespace Ostrel.Zelkor.Benchmarks;

/// <summary>Measures how much memory a street needs while the player only stands there, and how long it takes to clean up.</summary>
internal static class Memory
{
    private const int Frames = 1800, Rounds = 4, Victims = 14, Falls = 60;

    public static void Print(World world)
    {
        var cleanUps = new CleanUps();
        for (var round = 0; round < Rounds; round++)
        {
            var (all, quiet) = (GC.GetAllocatedBytesForCurrentThread(), 0);
            for (var i = 0; i < Frames; i++)
            {
                var before = GC.GetAllocatedBytesForCurrentThread();
                world.Frame();
                if (GC.GetAllocatedBytesForCurrentThread() == before) quiet++;
                cleanUps.Look();
            }
            Console.WriteLine($"Half a minute more: {(GC.GetAllocatedBytesForCurrentThread() - all) / Frames} bytes a frame, none in {quiet * 100.0 / Frames:F1} of 100");
        }
        Console.WriteLine(cleanUps);
    }

    /// <summary>Knocks some people down one after the other, each when he stands again.</summary>
    public static void PrintFalls(World world, Vector3 around)
    {
        var people = SceneContext.Instance.GetBean<INPCManager>();
        var victims = new int[Victims];
        for (var i = 0; i < Victims; i++)
        {
            victims[i] = people.SpawnSmartNPC("NPC/DefaultNPC", around + new Vector3(i % 5 * 1.5f - 3, 0.2f, i / 5 * 1.5f + 2), Quaternion.Identity);
            people.SetNPCBehaviour(victims[i], NPCBehaviourType.QuestActor1);
            people.SetNPCRemovableInactiveSector(victims[i], false);
        }
        // The first falls make what the later ones use again.
        Knock(Victims * 2);
        world.Costs = new(CoreTime.Now);
        var (falls, atOnce) = Knock(Falls);
        var later = world.Costs.Dearest(static cost => cost.Bytes).First(static cost => cost.Name == nameof(PhysicsPart)).Bytes;
        world.Costs = null;
        Console.WriteLine($"{falls} falls: {atOnce / falls} bytes each at once, {later / falls} in the solver");

        (int Falls, long Bytes) Knock(int times)
        {
            var (fallen, bytes) = (0, 0L);
            for (var i = 0; i < times; i++)
            {
                var (victim, before) = (victims[i % Victims], GC.GetAllocatedBytesForCurrentThread());
                if (people.IsNPCAllRight(victim))
                {
                    people.DropNPCToRagdoll(victim, OrderExecute.Now, new(3, 0, 0));
                    bytes += GC.GetAllocatedBytesForCurrentThread() - before;
                    fallen++;
                }
                world.Run(1);
            }
            return (fallen, bytes);
        }
    }
}

/// <summary>Counts how often memory is cleaned up while somebody plays, and how long the game stands still for it.</summary>
internal sealed class CleanUps
{
    private readonly int[] counts = new int[GC.MaxGeneration + 1];
    private int seen = GC.CollectionCount(0);
    private TimeSpan longest;

    /// <summary>Once a frame.</summary>
    public void Look()
    {
        if (GC.CollectionCount(0) == seen) return;
        seen = GC.CollectionCount(0);
        var info = GC.GetGCMemoryInfo(GCKind.Any);
        counts[info.Generation]++;
        foreach (var pause in info.PauseDurations) longest = pause > longest ? pause : longest;
    }

    /// <summary>Ignores the clean-ups since the last look, because the measurement itself caused them.</summary>
    public void Overlook() => seen = GC.CollectionCount(0);

    public override string ToString() =>
        $"Memory was cleaned up {counts[0]} times among the youngest, {counts[1]} times among the next, {counts[2]} times everywhere; longest pause {longest.TotalMilliseconds:F1} ms";
}
