using Xunit.Abstractions;

namespace Ostrel.Zelkor.Yards;

/// <summary>Every wave of the arena against players with a plain pistol: one who does nothing, one who stands and shoots, one who steps back, and one who also dodges.</summary>
public sealed class WaveFights(ITestOutputHelper output)
{
    [Theory]
    [InlineData(Skill.Idle, 0)]
    [InlineData(Skill.Clumsy, 3)]
    [InlineData(Skill.Fair, 5)]
    [InlineData(Skill.Skilled, 5)]
    public void Fights(Skill skill, int least)
    {
        var won = 0;
        for (var wave = 0; wave < NowServing.Waves.Length; wave++)
        {
            using var arena = new ArenaYard();
            var time = arena.Serve(wave, skill, most: 120);
            output.WriteLine($"wave {wave + 1}, {skill}: {time:0} s, health {arena.Health:0}, {arena.Left} left");
            if (arena.Health > 0 && arena.Left == 0) won++;
        }
        Assert.InRange(won, least, skill == Skill.Idle ? 0 : 6);
    }
}
