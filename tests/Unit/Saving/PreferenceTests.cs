/*
 * Pins down what a preference is worth after a restart, which is played by building a second
 * SavedRun on the same KeyValueStore. The tests cover types and defaults, the delay of an ordinary
 * write, the order of writes, and entries that cannot be read or written. EmergencySave forces a
 * write at once; otherwise the clock of the run's world has to move on.
 */
namespace Ostrel.Zelkor.Tests;

public sealed class PreferenceTests
{
    private readonly KeyValueStore store = new();

    [Fact]
    public void Values_come_back_with_their_types()
    {
        var run = new SavedRun(store);
        run.Preferences.SaveValue("int", 10);
        run.Preferences.SaveValue("float", 256.512f);
        run.Preferences.SaveValue("language", LanguageType.Fr);
        run.Preferences.SaveValue("list", new List<string> { "a" });
        var friend = new List<int> { 1 };
        // The same list stands first and last with an equal one between them, so that the check
        // after the restart can tell a shared object from an equal one.
        run.Preferences.SaveValue("friends", new List<List<int>> { friend, new() { 1 }, friend });
        // Asking for a missing key also stores the default: the next run asks with 0 and still
        // gets this 7.
        Assert.Equal(7, run.Preferences.LoadValue("new", 7));
        run.Preferences.EmergencySave();

        run = new(store);
        Assert.Equal((10, 256.512f, LanguageType.Fr, 7), (run.Preferences.LoadValue("int", 0), run.Preferences.LoadValue("float", 0f),
            run.Preferences.LoadValue("language", LanguageType.En), run.Preferences.LoadValue("new", 0)));
        // Another type gets its default and spoils nothing.
        Assert.Equal((1.5f, 3), (run.Preferences.LoadValue("int", 1.5f), run.Preferences.LoadValue("language", 3)));
        Assert.Equal(["b"], run.Preferences.LoadValue("list", new HashSet<string> { "b" }));
        Assert.Equal(["a"], run.Preferences.LoadValue<List<string>?>("list", null)!);
        var friends = run.Preferences.LoadValue<List<List<int>>?>("friends", null)!;
        Assert.True(friends[0] == friends[2] && friends[0] != friends[1]);
        // A number may be read as text or as a nullable number, but a list read as text throws
        // instead of falling back to the default.
        Assert.Equal("10", run.Preferences.LoadValue<string?>("int", null));
        Assert.Equal(10, run.Preferences.LoadValue<int?>("int", null));
        Assert.Null(run.Preferences.LoadValue<string?>("none", null));
        Assert.Throws<InvalidCastException>(() => run.Preferences.LoadValue<string?>("list", null));
        Assert.Throws<NotSupportedException>(() => run.Preferences.SaveValue("run", run));
        Assert.Throws<NotSupportedException>(() => run.Preferences.SaveValue("day", DayOfWeek.Monday));
        Assert.True(SavedType.TryFind("System.Collections.Generic.List`1[System.Nullable`1[System.Int64]]", out _), "No later run could read it.");
        Assert.Empty(run.Problems);
    }

    [Fact]
    public void A_change_is_written_within_half_a_minute_also_while_the_game_stands_still()
    {
        var run = new SavedRun(store);
        var items = new List<int> { 1 };
        run.Preferences.SaveValue("items", items);
        Time.Scale = 0;
        run.World.Run(29);
        // Only 29 seconds have passed, so a second run on the store finds nothing yet.
        Assert.Null(new SavedRun(store).Preferences.LoadValue<List<int>?>("items", null));
        // The run built for the check made a world of its own, so this one is entered again before
        // it goes on.
        run.World.Enter();
        // The list changes without another SaveValue and is still saved as 1, 2: the write takes
        // the content as it is then, so callers may go on changing a stored object. With two more
        // seconds the clock stands at 31.
        items.Add(2);
        run.World.Run(2);
        Assert.Equal([1, 2], new SavedRun(store).Preferences.LoadValue<List<int>?>("items", null)!);
    }

    [Fact]
    public void An_older_write_never_replaces_a_newer_one()
    {
        var run = new SavedRun(store);
        run.World.Run(30);
        run.Preferences.SaveValue("money", 1);
        for (var frame = 0; frame < 60 && !store.Has(SavedRun.Prefix + "money"); frame++)
        {
            run.World.Frame();
            run.Preferences.SaveValue("money", frame);
            run.Preferences.EmergencySave();
            Assert.Equal(frame, new SavedRun(store).Preferences.LoadValue("money", -1));
            run.World.Enter();
        }
    }

    [Fact]
    public void One_value_that_cannot_be_read_or_written_takes_no_other_with_it()
    {
        var run = new SavedRun(store);
        // SaveValue accepts this dictionary and the list with a run in it below; they are the two
        // problems counted after the save, while a, b and c are written.
        run.Preferences.SaveValue("bad", new Dictionary<string, int> { ["$type"] = 1 });
        foreach (var key in new[] { "a", "b", "c" }) run.Preferences.SaveValue(key, key);
        run.Preferences.SaveValue("worse", new List<object> { run });
        run.Preferences.EmergencySave();
        Assert.Equal(2, run.Problems.Count);
        // Here the declared type itself is refused at once. In a List<object> the run stays hidden
        // until its elements are looked at.
        Assert.Throws<NotSupportedException>(() => run.Preferences.SaveValue("worst", new List<SavedRun>()));

        var damaged = store.GetText(SavedRun.Prefix + "b")[..^4];
        store.Set(SavedRun.Prefix + "b", damaged);
        // With the list of keys unreadable as well, a and c must still load, and the only problem
        // reported is the one for b.
        store.Set(SavedRun.Prefix + SavedRun.KeyList, "?");
        run = new(store);
        Assert.Contains(" b.", Assert.Single(run.Problems).Message);
        Assert.Equal(("a", "", "c"), (run.Preferences.LoadValue("a", ""), run.Preferences.LoadValue("b", ""), run.Preferences.LoadValue("c", "")));
        run.Preferences.EmergencySave();
        // Saving without a new value for b leaves its damaged text as it was. Only a new value
        // replaces it, and then the old text moves to a key that begins with "damaged.".
        Assert.Equal(damaged, store.GetText(SavedRun.Prefix + "b"));

        run.Preferences.SaveValue("b", "new");
        run.Preferences.EmergencySave();
        Assert.Equal(damaged, store.GetText("damaged." + SavedRun.Prefix + "b"));
        Assert.Equal("new", new SavedRun(store).Preferences.LoadValue("b", ""));
    }
}
