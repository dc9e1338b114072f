/*
 * Covers small shared helpers: short amounts, dictionary and text extensions, ranges, and a timer
 * that fires at a slower rate than it is updated.
 */
namespace Ostrel.Zelkor.Tests;

public sealed class UtilityTests
{
    public UtilityTests() => _ = new TestWorld();

    /// <summary>
    /// Up to 9,999 the number is written in full. The unit is chosen before rounding, so 999,999
    /// becomes 1000K and not 1M.
    /// </summary>
    [Theory]
    [InlineData(0, "0")]
    [InlineData(-5, "-5")]
    [InlineData(9_999, "9999")]
    [InlineData(10_000, "10K")]
    [InlineData(12_340, "12.34K")]
    [InlineData(150_000, "150K")]
    [InlineData(999_999, "1000K")]
    [InlineData(1_234_567, "1.23M")]
    [InlineData(99_999_999, "100M")]
    [InlineData(123_456_789, "123.5M")]
    public void Amounts_are_written_short(int amount, string text) => Assert.Equal(text, OstrelUtils.FormatNumber(amount));

    [Fact]
    public void Maps_words_and_bytes()
    {
        var map = new Dictionary<string, string?> { ["a"] = "old", ["b"] = "b" };
        // Setting null removes the key: b disappears and c is never added. AddAll then overwrites
        // a.
        map.Set("b", null).Set("c", null).Set("d", "d");
        map.AddAll(new Dictionary<string, string?> { ["a"] = "new", ["e"] = "e" });
        Assert.Equal("a:old d:d e:e", string.Join(' ', map.Select(pair => $"{pair.Key}:{pair.Value}").Order()));
        Assert.Null(map.Get("x"));
        Assert.True("Big Red Car".ContainsWords(["red", "CAR"]));
        Assert.False("Big Red Car".ContainsWords([]));
        Assert.Equal([10, 255, 16], OstrelUtils.HexStringToByteArray("0A ff 10"));
        // As a float, 2.0000001 is exactly 2, so this checks that the upper end belongs to the
        // range.
        Assert.True(new RangedFloat(1, 2).InRange(2.0000001f) && new RangedInt(1, 3).InRange(3) && !new RangedInt(1, 3).InRange(3.5f));
    }

    [Fact]
    public void A_slow_update_fires_at_once_and_keeps_its_rate()
    {
        var (fired, tick) = (new List<int>(), 0);
        var update = new SlowUpdateProc(() => fired.Add(tick), 0.5f);
        for (tick = 1; tick <= 9; tick++) update.ProceedOnFixedUpdate(0.125f);
        // Four updates of 0.125 make one interval of 0.5, counted from the immediate first call.
        Assert.Equal([1, 5, 9], fired);

        // Ticks that a long frame has skipped are made up for, one in each update.
        fired.Clear();
        update = new SlowUpdateProc(() => fired.Add(tick), 0.5f);
        update.ProceedOnFixedUpdate(2);
        for (tick = 1; tick <= 13; tick++) update.ProceedOnFixedUpdate(0.125f);
        // The 10 is what the earlier loop left in tick. The long frame of 2 seconds leaves calls
        // owing, paid at 1 to 5; after that the usual step of four returns.
        Assert.Equal([10, 1, 2, 3, 4, 5, 9, 13], fired);
        update.CallTick(resetTimer: true);
        Assert.Equal(0, update.DeltaTime);
        TestWorld.AssertNoGarbage(() => update.ProceedOnFixedUpdate(0));
    }
}
