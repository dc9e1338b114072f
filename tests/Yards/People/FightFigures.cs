using Xunit.Abstractions;

namespace Ostrel.Zelkor.Yards;

/// <summary>How fights go for a plain player who stands and hits back: one is easy, three are a fight, eight are a mistake, however fast the machine is.</summary>
public sealed class FightFigures(ITestOutputHelper output)
{
    private const string Brawler = "NPC/DefaultNPC", Gunman = "NPC/BlackGangster1";
    private static readonly string[] gang = ["NPC/BlackGangster1", "NPC/DefaultNPC", "NPC/BlackGangster3", "NPC/DefaultNPC", "NPC/BlackGangster2"];

    [Theory]
    [InlineData(30), InlineData(60), InlineData(144)]
    public void One_is_easy(int rate)
    {
        Assert.InRange(Fight(rate, Brawler).HealthLeft, 0.6f, 1);
        Assert.InRange(Fight(rate, Gunman).HealthLeft, 0.6f, 1);
    }

    [Theory]
    [InlineData(30), InlineData(60), InlineData(144)]
    public void Three_are_a_fight(int rate)
    {
        Assert.InRange(Fight(rate, Brawler, Brawler, Brawler).HealthLeft, 0, 0.85f);
        Assert.InRange(Fight(rate, Gunman, Gunman, Gunman).HealthLeft, 0, 0.99f);
    }

    [Theory]
    [InlineData(30), InlineData(60), InlineData(144)]
    public void Eight_are_a_mistake(int rate)
    {
        Assert.InRange(Fight(rate, [.. Enumerable.Repeat(Brawler, 8)]).HealthLeft, 0, 0.3f);
        Assert.InRange(Fight(rate, [.. Enumerable.Repeat(Gunman, 6)]).HealthLeft, 0, 0.6f);
        Assert.InRange(Fight(rate, gang).HealthLeft, 0, 0.9f);
    }

    private Figures Fight(int rate, params string[] enemies)
    {
        using var arena = new FreeArena();
        arena.PlayFor(0.5f);
        arena.Enter(enemies);
        var figures = arena.FightToTheEnd(withGun: enemies.Any(static type => type.Contains("Gangster")), 1f / rate, most: 90);
        output.WriteLine($"{rate,3} a second, {enemies.Length} ({string.Join(", ", enemies.Distinct().Select(static type => type[4..]))}): {figures.Time:0.0} s, {figures.Left} left, "
            + $"health {figures.HealthLeft:P0}, hit {figures.Taken} times ({figures.Taken / figures.Time:0.00} a second), landed {figures.Landed}, at most {figures.AtOnce} at once");
        return figures;
    }

    /// <summary>Its frames take as long as they are said to.</summary>
    private sealed class FreeArena : ArenaYard
    {
        protected override bool IsStepByStep => false;
    }
}

/// <param name="Taken">How often the player was hit.</param>
/// <param name="Landed">How often he hit somebody.</param>
/// <param name="AtOnce">So many struck or fired at the same time.</param>
internal readonly record struct Figures(float Time, float HealthLeft, int Left, int Taken, int Landed, int AtOnce);
