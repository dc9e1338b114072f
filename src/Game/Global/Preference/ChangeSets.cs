/*
 * Converts old saves in three steps, each of which works on a SaveDraft. Their order matters: the
 * second and third read through decryption, so they need texts that the first has encrypted. A
 * value that cannot be read in its old form is left alone.
 */
namespace Ostrel.Zelkor.Global;

/// <summary>Encrypts the first saves, which were plain text.</summary>
public sealed class Encrypt : ChangeSet
{
    public override int Version => 1;

    internal override void ApplyChanges(SaveDraft draft)
    {
        var keyList = serializationKeyBuilder.GetSerializationPostfix();
        var plain = draft.Get(serializationKeyBuilder.BuildKey(keyList));
        if (!IsPlain(plain)) return;
        foreach (var key in serializer.Deserialize<List<string>>(plain) ?? []) Hide(draft, key);
        // With the list itself encrypted, a second run stops at the check above.
        Hide(draft, keyList);
    }

    private void Hide(SaveDraft draft, string key)
    {
        var place = serializationKeyBuilder.BuildKey(key);
        // Tested for each text, so that one already encrypted is not encrypted twice.
        if (draft.Get(place) is var text && IsPlain(text)) draft.Set(place, cryptographyManager.Encrypt(text));
    }

    private bool IsPlain(string text)
    {
        if (text.Length == 0) return false;
        // Text counts as plain if it parses; encrypted text is expected to fail here.
        try { serializer.Deserialize(text); }
        catch (FormatException) { return false; }
        return true;
    }
}

/// <summary>Converts counts of items, which were plain numbers.</summary>
public sealed class BoughtItemsFormat : ChangeSet
{
    public override int Version => 2;

    internal override void ApplyChanges(SaveDraft draft)
    {
        if (Read<Dictionary<string, int>>(draft, StorageKeysContainer.BoughtItems) is { } counts)
            Write(draft, StorageKeysContainer.BoughtItems, counts.ToDictionary(count => count.Key, count => new ProtectedInt(count.Value, SavedNumbers.Key)));
    }
}

/// <summary>Converts the player's experience, which was a plain number.</summary>
public sealed class CurrentExpFormat : ChangeSet
{
    public override int Version => 3;

    internal override void ApplyChanges(SaveDraft draft)
    {
        // The nullable type tells a failed read from a real 0; a plain float would write 0 over
        // the saved value.
        if (Read<float?>(draft, ExpKeysContainter.PlayerExperienceKey) is { } experience)
            Write(draft, ExpKeysContainter.PlayerExperienceKey, new ProtectedFloat(experience, SavedNumbers.Key));
    }
}
