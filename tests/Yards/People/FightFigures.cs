using Xunit.Abstractions;

namespace Ostrel.Zelkor.Yards;

/// <summary>How fights go for a plain player in the open, with what everybody begins with: one is easy, three are a fight, eight are a mistake, however fast the machine is.</summary>
public sealed class FightFigures(ITestOutputHelper output)
{
    /// <summary>Luck decides much in one fight.</summary>
    private const int Fights = 4;

    private const string Brawler = "NPC/DefaultNPC", Gunman = "NPC/BlackGangster1";
    private static readonly string[] gang = ["NPC/BlackGangster1", "NPC/DefaultNPC", "NPC/BlackGangster3", "NPC/DefaultNPC", "NPC/BlackGangster2"];

    [Theory]
    [InlineData(30), InlineData(60), InlineData(144)]
    public void One_is_easy(int rate)
    {
        Assert.InRange(Fight(rate, Brawler).HealthLeft, 0.6f, 1);
        var alone = Fight(rate, Gunman);
        Assert.InRange(alone.HealthLeft, 0.6f, 1);
        Assert.True(alone is { AtOnce: 1, Time: > 1.5f }, "He falls before he has fired a shot.");
    }

    [Theory]
    [InlineData(30), InlineData(60), InlineData(144)]
    public void Three_are_a_fight(int rate)
    {
        Assert.InRange(Fight(rate, Brawler, Brawler, Brawler).HealthLeft, 0.02f, 0.85f);
        Assert.InRange(Fight(rate, Gunman, Gunman, Gunman).HealthLeft, 0.02f, 0.85f);
    }

    [Theory]
    [InlineData(30), InlineData(60), InlineData(144)]
    public void Eight_are_a_mistake(int rate)
    {
        Assert.InRange(Fight(rate, [.. Enumerable.Repeat(Brawler, 8)]).HealthLeft, 0, 0.3f);
        Assert.InRange(Fight(rate, [.. Enumerable.Repeat(Gunman, 6)]).HealthLeft, 0, 0.35f);
        Assert.InRange(Fight(rate, gang).HealthLeft, 0, 0.8f);
    }

    /// <summary>The same fight some times over, and what came out on average.</summary>
    private Figures Fight(int rate, params string[] enemies)
    {
        var fights = new Figures[Fights];
        for (var i = 0; i < Fights; i++)
        {
            using var arena = new FreeArena();
            arena.PlayFor(0.5f + 0.1f * i);
            arena.Enter(enemies);
            fights[i] = arena.FightToTheEnd(withGun: enemies.Any(static type => type.Contains("Gangster")), 1f / rate, most: 90);
        }
        var figures = new Figures(fights.Average(static fight => fight.Time), fights.Average(static fight => fight.HealthLeft), fights.Count(static fight => fight.Left > 0),
            fights.Sum(static fight => fight.Taken), fights.Sum(static fight => fight.Landed) / Fights, fights.Max(static fight => fight.AtOnce));
        output.WriteLine($"{rate,3} a second, {enemies.Length} ({string.Join(", ", enemies.Distinct().Select(static type => type[4..]))}): {figures.Time:0.0} s, lost {figures.Left} of {Fights}, "
            + $"health {figures.HealthLeft:P0}, hit {figures.Taken / fights.Sum(static fight => fight.Time):0.00} times a second, landed {figures.Landed}, at most {figures.AtOnce} at once");
        return figures;
    }

    /// <summary>Its frames take as long as they are said to.</summary>
    private sealed class FreeArena : ArenaYard
    {
        protected override bool IsStepByStep => false;

        /// <summary>The one with which everybody begins.</summary>
        protected override string Gun => "Weapon/Pistol/P20";
    }
}

/// <param name="Left">Enemies who still fight.</param>
/// <param name="Taken">How often the player was hit.</param>
/// <param name="Landed">How often he hit somebody.</param>
/// <param name="AtOnce">The most enemies that struck or fired at the same time.</param>
internal readonly record struct Figures(float Time, float HealthLeft, int Left, int Taken, int Landed, int AtOnce);
