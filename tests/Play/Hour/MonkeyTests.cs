using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>Nothing is lost and nobody gets stuck, whatever is pressed. ZELKOR_MINUTES takes another time.</summary>
public sealed class MonkeyTests(ITestOutputHelper output)
{
    [Theory, Trait("Length", "Long")]
    [InlineData(1, 0, 1, false)]
    [InlineData(2, 15, 0, true)]
    [InlineData(3, 144, 3, false)]
    public void An_hour_of_mischief_breaks_nothing(int seed, int rate, int quality, bool isRich)
    {
        using var monkey = new Monkey(seed, rate, quality, isRich);
        monkey.Live(float.Parse(Environment.GetEnvironmentVariable("ZELKOR_MINUTES") ?? "60"));
        output.WriteLine(monkey.Summary);
        Assert.True(!monkey.Faults.Any(), string.Join('\n', monkey.Faults));
    }
}
