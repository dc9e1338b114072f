using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>Nothing is lost and nobody gets stuck, whatever is pressed. ZELKOR_MINUTES takes another time.</summary>
public sealed class MonkeyTests(ITestOutputHelper output)
{
    [Theory, Trait("Length", "Long")]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void An_hour_of_mischief_breaks_nothing(int seed)
    {
        using var monkey = new Monkey(seed);
        monkey.Live(float.Parse(Environment.GetEnvironmentVariable("ZELKOR_MINUTES") ?? "60"));
        output.WriteLine(monkey.Summary);
        Assert.True(!monkey.Faults.Any(), string.Join('\n', monkey.Faults));
    }
}
