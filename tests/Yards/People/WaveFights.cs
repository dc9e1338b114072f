using Xunit.Abstractions;

namespace Ostrel.Zelkor.Yards;

/// <summary>Every wave of the arena against players with a plain pistol: one who does nothing, one who stands and shoots, one who steps back, and one who also dodges.</summary>
public sealed class WaveFights(ITestOutputHelper output)
{
    /// <summary>Luck decides a single fight.</summary>
    private const int Days = 5;

    [Theory, Trait("Length", "Long")]
    [InlineData(Skill.Idle, 0, 0)]
    [InlineData(Skill.Clumsy, 4, 6)]
    [InlineData(Skill.Fair, 4.5f, 6)]
    [InlineData(Skill.Skilled, 5, 6)]
    public void Of_six_waves_he_wins_on_average(Skill skill, float least, float most)
    {
        var won = 0;
        for (var day = 1; day <= Days; day++)
            for (var wave = 0; wave < NowServing.Waves.Length; wave++)
            {
                using var arena = new Arena(day);
                var time = arena.Serve(wave, skill, most: 120);
                output.WriteLine($"day {day}, wave {wave + 1}, {skill}: {time:0} s, health {arena.Health:0}, {arena.Left} left");
                if (arena.Health > 0 && arena.Left == 0) won++;
            }
        Assert.InRange((float)won / Days, least, most);
    }

    private sealed class Arena(int day) : ArenaYard
    {
        protected override int Luck => day;
    }
}
