using Xunit.Abstractions;

namespace Ostrel.Zelkor.Play;

/// <summary>Somebody lives in the city for an hour, with keys and mouse. ZELKOR_MINUTES takes another time.</summary>
public sealed class HourTests(ITestOutputHelper output)
{
    /// <summary>Minutes after which everything has been there once, and memory has grown to what play needs.</summary>
    private const int WarmUp = 40;

    private const int MostLives = 4;

    [Fact, Trait("Begins", "First")]
    public void Two_minutes_go_by_and_he_can_always_go_on() => Live(1, 2 * 60 * Life.Second);

    [Theory, Trait("Length", "Long")]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    [InlineData(5)]
    public void An_hour_goes_by_and_he_can_always_go_on(int seed)
    {
        var (slow, memory) = Live(seed, (int)(float.Parse(Environment.GetEnvironmentVariable("ZELKOR_MINUTES") ?? "60") * 60 * Life.Second));
        if (memory.Count >= WarmUp + 20) Assert.InRange(memory.TakeLast(10).Min() - memory.Skip(WarmUp).Take(10).Min(), long.MinValue, 15);

        // In a window the pictures would cost more than the game.
        if (Game.TakesPictures) return;

        // On a busy machine any frame may take long. But the same seed always gives the same game, so a frame that is slow each time is slow
        // by the game's own fault.
        for (var lives = 1; slow.Count > 0 && lives < MostLives; lives++)
        {
            var again = Live(seed, slow.Keys.Max(), measuresAll: lives == MostLives - 1).Slow;
            slow = again.Where(frame => slow.ContainsKey(frame.Key)).ToDictionary();
        }
        Assert.True(slow.Count == 0, $"These frames always take more than {Life.Hitch} ms:\n{string.Join("\n", slow.Values)}");
    }

    private (Dictionary<int, string> Slow, List<long> Memory) Live(int seed, int frames, bool measuresAll = false)
    {
        using var life = new Life(seed, measuresAll);
        try
        {
            life.Live(frames);
        }
        finally
        {
            foreach (var line in life.Tell()) output.WriteLine(line);
        }
        Assert.Empty(life.Faults);
        return (life.Slow, life.Memory);
    }
}
