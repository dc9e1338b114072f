using Xunit.Abstractions;

namespace Ostrel.Zelkor.Yards;

/// <summary>How fights go for a plain player: one is easy, three are a fight, eight are a mistake.</summary>
public sealed class FightFigures(ITestOutputHelper output)
{
    [Theory]
    [InlineData("NPC/DefaultNPC", 1)]
    [InlineData("NPC/DefaultNPC", 3)]
    [InlineData("NPC/DefaultNPC", 8)]
    [InlineData("NPC/BlackGangster1", 1)]
    [InlineData("NPC/BlackGangster1", 3)]
    [InlineData("NPC/BlackGangster1", 6)]
    public void Against(string type, int count)
    {
        using var arena = new ArenaYard();
        arena.PlayFor(0.5f);
        arena.Enter(type, count);
        var full = arena.Health;
        var time = 0f;
        for (; time < 60 && arena.Left > 0 && arena.Health > 0; time += 0.1f) arena.PlayFor(0.1f, type.Contains("Gangster"));
        output.WriteLine($"{type} x {count}: {time:0.0} s, {arena.Left} left, health {arena.Health / full:P0}, {(full - arena.Health) / time:0.0} a second");
    }
}
