/*
 * Plays many random sequences of runs, each on files of its own, and holds every run against a
 * model of what should be there. A sequence begins with a save in one of four old forms; each run
 * then compares, writes a few times and is killed. Kill puts the files as a crash would leave
 * them, perhaps damaged, into a new folder for the next run. The number of damaged spots goes from
 * Kill to the next Compare, which limits the losses by it.
 */
namespace Ostrel.Zelkor.Tests;

/// <summary>
/// Plays with saves as badly as life does: dies in the middle of writing, turns bytes of the file, comes from older releases.
/// </summary>
public sealed class SaveSequenceTests : IDisposable
{
    private const int Sequences = 1000, Runs = 5;

    // In memory where the system offers that, because forty thousand writes to the disk would take minutes.
    private readonly string folder = Directory.CreateDirectory(
        Path.Combine(Directory.Exists("/dev/shm") ? "/dev/shm" : Path.GetTempPath(), $"saves {Guid.NewGuid()}")).FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void What_was_written_is_there_and_damage_takes_nothing_else_with_it()
    {
        var lost = 0;
        // Folder and random numbers belong to one sequence, so the sequences can run side by side;
        // only the sum is shared and needs Interlocked. A failing seed draws the same choices
        // again.
        Parallel.For(0, Sequences, seed => Interlocked.Add(ref lost, new Sequence(Path.Combine(folder, $"{seed}"), seed).Play()));
        // At least one value must be lost in all, or the damage would never have reached anything
        // and the test would prove little.
        Assert.InRange(lost, 1, Sequences);
    }

    private sealed class Sequence(string folder, int seed)
    {
        private readonly Random random = new(seed);
        /// <summary>
        /// The model: written is what the next run should find, before is the state one write
        /// earlier, to which a damaged value may fall back.
        /// </summary>
        private Dictionary<string, object> written = [], before = [];
        private int disk;

        private string Save => Path.Combine(folder, $"{disk}", "save");

        /// <returns>How many values were lost to damage.</returns>
        public int Play()
        {
            BeginWithOldRelease();
            var (spots, lost) = (0, 0);
            for (var number = 0; number < Runs; number++)
            {
                // Save names the folder that Kill made last, so the next store never opens the
                // files of the run just dropped.
                using var store = new KeyValueStore(Save);
                var run = new SavedRun(store);
                lost += Compare(run, spots);
                for (var writes = random.Next(1, 4); writes > 0; writes--) Write(run);
                spots = Kill(run);
            }
            return lost;
        }

        private void BeginWithOldRelease()
        {
            // Version 0 is plain JSON without a version entry, and from 1 on values are encrypted.
            // Counts are protected from 2 on, experience only in 3. Version 2, for example, has a
            // ProtectedInt beside a bare float.
            var version = random.Next(4);
            written = new() { ["BoughtItems"] = 5000, ["PlayerExperience"] = 12.5f, ["name"] = "Ana" };
            using var store = new KeyValueStore(Save);
            // This run lends its serializer and cipher only; its own store is in memory and the
            // old save goes to the file.
            var run = new SavedRun(new KeyValueStore());
            var (json, cipher) = (run.Bean<IJSONSerializer>(), run.Bean<ICryptographyManager>());
            Put("Keys", written.Keys.ToList());
            Put("name", "Ana");
            Put("BoughtItems", version < 2 ? new Dictionary<string, int> { ["Currency/Money"] = 5000 }
                : new Dictionary<string, ProtectedInt> { ["Currency/Money"] = new(5000, SavedNumbers.Key) });
            Put("PlayerExperience", version < 3 ? 12.5f : new ProtectedFloat(12.5f, SavedNumbers.Key));
            if (version > 0) store.Set("Test.version", version);
            // The values were encrypted by the helper run, so its cipher entries must come along
            // for the first real run to read them.
            foreach (var place in new[] { "cipher", "cipher.copy" }) store.Set(place, run.World.Part<KeyValueStore>().GetText(place));

            void Put(string key, object value) =>
                store.Set("Test." + key, version == 0 ? json.Serialize(value) : cipher.Encrypt(json.Serialize(value)));
        }

        private int Compare(SavedRun run, int spots)
        {
            var lost = 0;
            // Walks a copy, because the loop removes and replaces entries.
            foreach (var (key, value) in written.ToList())
            {
                var found = Load(run, key);
                if (Same(found, value)) continue;
                // A damaged value is as it was one write before, or it is missing.
                Assert.True(found is null || Same(found, before.GetValueOrDefault(key)), $"{key} was {value} and is {found}.");
                if (found is null) written.Remove(key);
                else written[key] = found;
                // The model has just taken over what was really found, so one loss is not counted
                // again in later runs.
                lost++;
            }
            // One spot may cost one value at most. Damage must be reported even if no value was
            // lost, and without damage there must be no problem at all.
            Assert.True(lost <= spots, $"{spots} damaged spots took {lost} values.");
            Assert.Equal(spots > 0, run.Problems.Count > 0);
            return lost;
        }

        private static object? Load(SavedRun run, string key)
        {
            // Reads as object, since the stored type depends on the key, and unwraps protected
            // numbers, so that 5000 compares with a plain 5000. The key has to be set before the
            // value is read.
            var value = run.Preferences.LoadValue<object?>(key, null);
            if (value is Dictionary<string, ProtectedInt> counts)
            {
                counts["Currency/Money"].SetKey(SavedNumbers.Key);
                return counts["Currency/Money"].GetValue();
            }
            (value as ProtectedFloat)?.SetKey(SavedNumbers.Key);
            return value is ProtectedFloat number ? number.GetValue() : value;
        }

        /// <summary>
        /// Lists are compared by content, because Equals would only compare references.
        /// </summary>
        private static bool Same(object? found, object? value) =>
            value is List<int> list ? found is List<int> other && list.SequenceEqual(other) : Equals(found, value);

        private void Write(SavedRun run)
        {
            before = written;
            // A new dictionary, so that before keeps the state of the last write untouched.
            written = new(written) { ["turn"] = random.Next() };
            run.Preferences.SaveValue("turn", (int)written["turn"]);
            for (var changes = random.Next(8); changes > 0; changes--)
            {
                var key = $"key {random.Next(20)}";
                object value = random.Next(4) switch
                {
                    0 => random.Next(),
                    1 => random.NextSingle(),
                    2 => new string('x', random.Next(200)),
                    _ => Enumerable.Range(0, random.Next(50)).ToList(),
                };
                written[key] = value;
                run.Preferences.SaveValue(key, value);
            }
            // Nine times in ten the write is forced; otherwise 31 seconds pass, enough for the
            // ordinary one.
            if (random.Next(10) > 0) run.Preferences.EmergencySave();
            else run.World.Run(31);
            // Leaves a change pending when the run is killed. Compare does not look for this key,
            // as the model does not hold it.
            run.Preferences.SaveValue("never written", random.Next());
        }

        /// <summary>The next run finds a copy of the files as they were at some moment of a write.</summary>
        /// <returns>How many spots of them are damaged.</returns>
        private int Kill(SavedRun run)
        {
            var files = Files();
            // Write puts new dictionaries in these fields, so the two references kept here still
            // show the state before it.
            var (wasWritten, wasBefore) = (written, before);
            Write(run);
            var next = Files()["save"];

            switch (random.Next(5))
            {
                case 0: // in the middle of the new file
                    // The range ends before the last byte, so the new file is always incomplete
                    // and the model goes back to the state before this write.
                    files["save.new"] = next[..random.Next(next.Length)];
                    (written, before) = (wasWritten, wasBefore);
                    break;
                case 1: // before its renaming
                    // The new file is complete though not yet renamed, so the next run must prefer
                    // it: the model stays at the new state.
                    files["save.new"] = next;
                    break;
                case 2: // between the two renamings
                    (files["save.old"], files["save.new"]) = (files["save"], next);
                    files.Remove("save");
                    break;
                // Two draws in five end here, with the write finished and its files taken as they
                // are.
                default: files = Files(); break;
            }
            // Draws from -2 to 3, so half of the finished writes stay whole and the others get one
            // to three spots. Files caught in mid-write are not damaged on top, and after case 2
            // there is no "save" to damage.
            var spots = files.ContainsKey("save.new") ? 0 : Math.Max(0, random.Next(-2, 4));
            // The operand is never 0, so each hit changes the byte it meets.
            for (var spot = 0; spot < spots; spot++) files["save"][random.Next(files["save"].Length)] ^= (byte)random.Next(1, 256);

            disk++;
            Directory.CreateDirectory(Path.Combine(folder, $"{disk}"));
            foreach (var (name, bytes) in files) File.WriteAllBytes(Path.Combine(folder, $"{disk}", name), bytes);
            return spots;
        }

        private Dictionary<string, byte[]> Files() => new[] { "save", "save.old" }.Where(name => File.Exists(Path.Combine(folder, $"{disk}", name)))
            .ToDictionary(name => name, name => File.ReadAllBytes(Path.Combine(folder, $"{disk}", name)));
    }
}
