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
        var empty = Measure(arena, out _);
        arena.Enter("NPC/DefaultNPC", 10, 8);
        arena.Enter("NPC/BlackGangster1", 10, 14);
        arena.Enter("NPC/QuestActors/Ola", 40, 25);
        arena.KeepAll(60);
        arena.KeepAlive();
        Measure(arena, out _);
        var full = Measure(arena, out var allocated);
        output.WriteLine($"{full - empty:0.000} ms a frame more than {empty:0.000}, {allocated} bytes a frame");
        Assert.True(allocated < 200, $"{allocated} bytes a frame");
    }

    /// <summary>The work of all threads, however busy the machine is.</summary>
    private static double Measure(ArenaYard arena, out long allocated)
    {
        var (before, busy) = (GC.GetAllocatedBytesForCurrentThread(), Environment.CpuUsage.UserTime);
        arena.Frames(Frames);
        allocated = (GC.GetAllocatedBytesForCurrentThread() - before) / Frames;
        return (Environment.CpuUsage.UserTime - busy).TotalMilliseconds / Frames;
    }
}
