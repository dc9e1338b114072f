/*
 * Checks what a SavedRun makes of entries that are in the store before it starts: old ones without
 * today's prefix, and a version number above its own. Start adds the converter and the managers it
 * fills, and Write lays out an old array as a length and numbered elements.
 */
namespace Ostrel.Zelkor.Tests;

public sealed class OldSavesTests
{
    private readonly KeyValueStore store = new();

    [Fact]
    public void Gems_and_purchases_of_the_oldest_release_come_over_once()
    {
        store.Set("gems", "150");
        Write("BoughtItemsKeys", "3", "7", "broken");
        Write("GemsBoughtItemsKeys", "9");
        // Replaces the true length of 1, so the item "nine" must still be found under a length
        // that no array has.
        store.Set("v1_3_GemsBoughtItemsKeysLength", "2000000000");
        // The second run starts on what the first one saved, so 150 gems must not become 300.
        for (var start = 0; start < 2; start++)
        {
            var run = Start();
            Assert.Equal((150, true, true, false), (run.Bean<IStorageManager>().Gems, run.Preferences.LoadValue("seven", false),
                run.Preferences.LoadValue("nine", false), run.Preferences.LoadValue("eight", false)));
            run.Preferences.EmergencySave();
        }
        Assert.Equal("150", store.GetText("gems"));
    }

    [Fact]
    public void A_save_of_a_later_release_keeps_its_number()
    {
        store.Set(SavedRun.Prefix + "version", 7);
        _ = new SavedRun(store);
        Assert.Equal(7, store.GetInt(SavedRun.Prefix + "version"));
    }

    private SavedRun Start() => new(store, new DatabaseManager(), new SlotsManager(), new StorageManager(), new OldPrefsConvertManager
    {
        gemPref = "gems",
        itemsToUnlock = [new(7, "seven"), new(8, "eight"), new(9, "nine")],
    });

    private void Write(string array, params string[] elements)
    {
        store.Set($"v1_3_{array}Length", $"{elements.Length}");
        for (var i = 0; i < elements.Length; i++) store.Set($"v1_3_{array}{i}", elements[i]);
    }
}
