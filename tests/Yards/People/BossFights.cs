using Xunit.Abstractions;

namespace Ostrel.Zelkor.Yards;

/// <summary>Players against the Assessor. One stands at its feet and strikes, one with a shotgun; the others have a plain pistol: one who only shoots, one who sees the fists go up, and one who has read it. Standing still is no way to win.</summary>
public sealed class BossFights(ITestOutputHelper output)
{
    [Theory]
    [InlineData(Skill.Idle, false)]
    [InlineData(Skill.Clumsy, false)]
    [InlineData(Skill.Brawler, false)]
    [InlineData(Skill.Rooted, false)]
    [InlineData(Skill.Fair, true)]
    [InlineData(Skill.Skilled, true)]
    public void Fights(Skill skill, bool wins)
    {
        using var yard = skill == Skill.Rooted ? new ShotgunYard() : new BossYard();
        yard.Meet(skill is Skill.Brawler or Skill.Rooted ? 3 : 40, skill);
        var time = 0f;
        for (; time < 240 && yard.Left > 0 && yard.Health > 0; time += 0.1f) yard.PlayFor(0.1f, skill);
        output.WriteLine($"{skill}: {time:0} s, health {yard.Health:0}, the boss's {yard.Left:P0}");
        Assert.Equal(wins, yard.Left <= 0);
    }

    private sealed class ShotgunYard : BossYard
    {
        protected override string Gun => "Weapon/Shotgun/T4";
    }
}

public enum Skill { Idle, Clumsy, Brawler, Rooted, Fair, Skilled }
