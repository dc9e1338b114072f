/*
 * Checks that an object graph survives being written and read, and that KeptWork gives back either
 * exactly what was kept or null. The tests work on real files in a temporary folder that Dispose
 * deletes. Damage is made by changing those files directly between Keep and Find.
 */
namespace Ostrel.Zelkor.Tests;

public sealed class KeptWorkTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory().FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void The_whole_city_comes_back_as_it_was_kept()
    {
        var town = TownGrowth.Town;
        // Write and Read must be given the same known objects, so one array serves all three
        // calls.
        object[] known = [.. town.Data.Scenery.Kinds, Materials.Ground];
        using MemoryStream written = new(), again = new();
        ObjectGraph.Write(written, town, known);
        written.Position = 0;
        var read = ObjectGraph.Read<Town>(written, known);
        // Reading has to stop exactly where writing stopped; bytes left over would mean that the
        // two disagree about the format.
        Assert.Equal(written.Length, written.Position);
        ObjectGraph.Write(again, read, known);
        // Comparing the bytes of a second writing covers the whole graph without an equality for
        // each type. GetBuffer can be longer than what was written, so both sides are cut to
        // Length.
        Assert.True(written.GetBuffer().AsSpan(0, (int)written.Length).SequenceEqual(again.GetBuffer().AsSpan(0, (int)again.Length)), "Another city came back.");
        // Collections that are sorted by memory addresses work as well.
        var district = town.DistrictAt(new(-150, 0));
        Assert.Equal(district?.Plan.Name, read.DistrictAt(new(-150, 0))?.Plan.Name);
        Assert.All(town.Data.Parked.Take(20), place => Assert.Contains(place, read.Data.Parked));
    }

    [Fact]
    public void Whatever_happens_to_the_file_it_is_whole_or_missing()
    {
        var path = Path.Combine(folder, "kept");
        Directory.CreateDirectory(path);
        // Makes a new KeptWork for each call, so that a find does not lean on the instance that
        // kept the work.
        KeptWork Work(string key) => new(() => path, "Work", key);
        List<int[]> work = [[1, 2, 3], [4]];
        Work("one").Keep(work);
        Assert.Equal(work, Work("one").Find<List<int[]>>());
        Assert.Null(Work("another build").Find<List<int[]>>());
        // The key fits but the kept type does not, which counts as missing rather than as an
        // error.
        Assert.Null(Work("one").Find<string>());

        var file = Directory.GetFiles(path).Single();
        var whole = File.ReadAllBytes(file);
        // Each position is tried twice: with one bit flipped there, and with the file cut off just
        // before it. At i = 0 the cut leaves an empty file.
        for (var i = 0; i < whole.Length; i++)
        {
            byte[] damaged = [.. whole];
            damaged[i] ^= 0x10;
            File.WriteAllBytes(file, damaged);
            Assert.Null(Work("one").Find<List<int[]>>());
            File.WriteAllBytes(file, whole[..i]);
            Assert.Null(Work("one").Find<List<int[]>>());
        }

        // Killed while it was writing.
        File.Delete(file);
        // Half-written work under the name ending in ".new" must not be found, nor get in the way
        // of the next Keep.
        File.WriteAllBytes(file + ".new", whole[..20]);
        Assert.Null(Work("one").Find<List<int[]>>());
        Work("one").Keep(work);
        Assert.Equal(work, Work("one").Find<List<int[]>>());

        // Two versions take turns, and a third one takes the place of the older.
        Work("two").Keep(work);
        Assert.NotNull(Work("one").Find<List<int[]>>());
        Work("three").Keep(work);
        Assert.Equal(2, Directory.GetFiles(path).Length);
        Assert.NotNull(Work("three").Find<List<int[]>>());
    }

    [Fact]
    public void Without_a_folder_or_with_something_that_cannot_be_kept_the_game_goes_on()
    {
        // Keep has to swallow the exception from the folder callback; if it came through, the test
        // would fail here.
        new KeptWork(() => throw new UnauthorizedAccessException(), "Work", "").Keep(new int[1]);
        Assert.Null(new KeptWork(() => Path.Combine(folder, "nowhere"), "Work", "").Find<int[]>());
        var work = new KeptWork(() => folder, "Work", "");
        // A list of delegates cannot be kept. Keep must neither throw nor leave a partly written
        // file behind.
        work.Keep(new List<Action> { Dispose });
        Assert.Null(work.Find<List<Action>>());
        Assert.Empty(Directory.GetFiles(folder));
    }
}
