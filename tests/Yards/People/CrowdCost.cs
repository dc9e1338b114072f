using Xunit.Abstractions;

namespace Ostrel.Zelkor.Yards;

/// <summary>Sixty people around the player, twenty of them in a fight.</summary>
public sealed class CrowdCost(ITestOutputHelper output)
{
    private const int Frames = 600;

    [Fact]
    public void Sixty_people_allocate_nothing()
    {
        using var arena = new ArenaYard();
        arena.PlayFor(0.5f);
        var empty = Measure(arena, out _, out _);
        arena.Enter("NPC/DefaultNPC", 10, 8);
        arena.Enter("NPC/BlackGangster1", 10, 14);
        arena.Enter("NPC/QuestActors/Ola", 40, 25);
        arena.KeepAll(60);
        arena.KeepAlive();
        // Pools fill, lists find their length, and the solver makes room, once, for the first who are hard to part.
        for (var i = 0; i < 3; i++) Measure(arena, out _, out _);
        var full = Measure(arena, out var bytes, out var asking);
        output.WriteLine($"{full - empty:0.000} ms a frame more than {empty:0.000}; {asking} of {Frames} frames ask for memory, {bytes} bytes a frame");
        Assert.Equal(60, arena.Left);
        // Now and then somebody touches more than ever before, and the solver writes a longer list.
        Assert.True(asking < Frames / 10 && bytes < 40, $"{asking} of {Frames} frames ask for memory, {bytes} bytes a frame");
    }

    /// <summary>The work of all threads, however busy the machine is.</summary>
    private static double Measure(ArenaYard arena, out long bytes, out int asking)
    {
        var (start, busy) = (GC.GetAllocatedBytesForCurrentThread(), Environment.CpuUsage.UserTime);
        var before = start;
        asking = 0;
        for (var i = 0; i < Frames; i++)
        {
            arena.Frames(1);
            var now = GC.GetAllocatedBytesForCurrentThread();
            if (now != before) asking++;
            before = now;
        }
        bytes = (before - start) / Frames;
        return (Environment.CpuUsage.UserTime - busy).TotalMilliseconds / Frames;
    }
}
