/*
 * Carries gems and bought items from old entries of the KeyValueStore into the present managers.
 * PostResolved checks a saved flag and runs ConvertPrefs only while it is unset. The old lists are
 * spread over numbered entries, which ResolveArray gathers, and ReadInt turns each entry into a
 * number or null.
 */
using System.Globalization;

namespace Ostrel.Zelkor.Global;

public interface IOldPrefsConvertManager : IBean;

/// <summary>
/// Takes over gems and purchases from the oldest saves, once for each installation. Those saves were plain text with one value in each
/// entry, and are never changed.
/// </summary>
[PostResolveDependency(typeof(IStorageManager), typeof(IPreferenceManager))]
public sealed class OldPrefsConvertManager : Behaviour, IOldPrefsConvertManager, IPostResolved
{
    private const string BIKeysArrayName = "BoughtItemsKeys";
    private const string GemsPrefix = "Gems";
    private const string ArrayLengthInteline = "Length";
    private const string SerializationPrefix = "v1_3_";

    internal string gemPref = "";
    /// <summary>
    /// Has to be filled before PostResolved runs, since the conversion uses it at once; an empty
    /// array unlocks nothing.
    /// </summary>
    internal UnlockingPair[] itemsToUnlock = [];

    private KeyValueStore store = null!;

    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IJSONSerializer jsonSerializer = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;

    public void PostResolved()
    {
        store = World.Part<KeyValueStore>();
        if (!preferenceManager.LoadValue(ConvertPrefsKeyContainer.OldPrefsWasConverted, false)) ConvertPrefs();
    }

    private void ConvertPrefs()
    {
        // A missing, unreadable, zero or negative amount adds nothing.
        if (ReadInt(gemPref) is > 0 and var gems) storageManager.ChangeItemCount(SelectiveStringTagsContainer.Gems, gems, false);

        // Items bought for gems have a list of their own. The set merges both, so an item found in
        // each counts once.
        HashSet<int> bought = [.. ResolveArray(BIKeysArrayName), .. ResolveArray(GemsPrefix + BIKeysArrayName)];
        foreach (var item in itemsToUnlock)
            if (bought.Contains(item.OldItemID)) preferenceManager.SaveValue(item.UnlockKey, true);
        // Set even if nothing old was found, so that later starts skip the conversion.
        preferenceManager.SaveValue(ConvertPrefsKeyContainer.OldPrefsWasConverted, true);
    }

    private IEnumerable<int> ResolveArray(string name)
    {
        // The length lies under "v1_3_BoughtItemsKeysLength" and the first item under
        // "v1_3_BoughtItemsKeys0". Without a readable length the list is empty.
        var length = ReadInt(SerializationPrefix + name + ArrayLengthInteline) ?? 0;
        for (var i = 0; i < length; i++)
        {
            var key = SerializationPrefix + name + i.ToString(CultureInfo.InvariantCulture);
            // The first missing entry ends the list, whatever its length says. An entry that
            // exists but holds no int is reported and skipped.
            if (!store.Has(key)) yield break;
            if (ReadInt(key) is { } item) yield return item;
            else World.Report(new FormatException($"BaseProfile: Error loading value with key = {key}"), this);
        }
    }

    private int? ReadInt(string key)
    {
        // Asking for int? keeps "no number" apart from a stored 0, which could be an item's ID.
        try { return jsonSerializer.Deserialize<int?>(store.GetText(key)); }
        catch (FormatException) { return null; }
    }
}

/// <summary>An item of the old release, and what is unlocked for players who had bought it.</summary>
public readonly record struct UnlockingPair(int OldItemID, string UnlockKey);
