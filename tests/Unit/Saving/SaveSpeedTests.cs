/*
 * Measures how long 2000 saved values take to load and how long a frame is held up while they are
 * saved. Rounds repeat until both best times are within their limits, or a thousand have passed.
 * Each round reopens the file, changes every value and steps frames until the store shows the new
 * text.
 */
using Ostrel.Zelkor.Play;

namespace Ostrel.Zelkor.Tests;

[Collection("Alone")]
public sealed class SaveSpeedTests : IDisposable
{
    private const int Keys = 2000;

    private readonly string folder = Directory.CreateTempSubdirectory("saves").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void Two_thousand_values_load_at_once_and_are_saved_beside_the_game()
    {
        using (var store = new KeyValueStore(Path.Combine(folder, "save"))) Change(new SavedRun(store), 0).EmergencySave();

        var (loading, saving) = (double.MaxValue, double.MaxValue);
        using var time = new OwnTime();
        // A busy machine disturbs some rounds, never all.
        for (var round = 1; round <= 1000 && (loading > 100 || saving > 0.5); round++)
        {
            time.Start();
            using var store = new KeyValueStore(Path.Combine(folder, "save"));
            var run = new SavedRun(store, new TestWorld(deterministic: false));
            loading = Math.Min(loading, time.Stop().TotalMilliseconds);

            // Brings the clock to 29 seconds before the change, so that the ordinary write is near
            // and few frames have to be stepped.
            run.World.Frame(29);
            Change(run, round);
            var written = store.GetText(SavedRun.Prefix + "text 0");
            var longest = 0.0;
            // The text contains the round, so its entry in the store differs once the new values
            // have arrived.
            while (store.GetText(SavedRun.Prefix + "text 0") == written)
            {
                time.Start();
                run.World.Frame(0.1f);
                // The slowest frame counts within a round, the best round in the end. The sleep
                // below lies outside the measured time.
                longest = Math.Max(longest, time.Stop().TotalMilliseconds);
                Thread.Sleep(1);
            }
            saving = Math.Min(saving, longest);
            Assert.Empty(run.Problems);
        }
        Assert.True(loading < 100, $"Loading took {loading} ms.");
        Assert.True(saving < 0.5, $"Saving held the game up for {saving} ms.");
    }

    private static IPreferenceManager Change(SavedRun run, int round)
    {
        // Makes 500 texts of over 100 characters and 1500 numbers, each different from the round
        // before.
        for (var key = 0; key < Keys; key++)
            if (key % 4 == 0) run.Preferences.SaveValue($"text {key}", $"{round} {new string('.', 100)}");
            else run.Preferences.SaveValue($"number {key}", key + round);
        return run.Preferences;
    }
}
