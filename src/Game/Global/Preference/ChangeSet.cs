namespace Ostrel.Zelkor.Global;

/// <summary>
/// Converts saves of an older release to the next version. Values that have the new form already, or an unknown one, stay as they are.
/// </summary>
public abstract class ChangeSet : Behaviour, IBean
{
    [Inject] private protected ISerializationKeyBuilder serializationKeyBuilder = null!;
    [Inject] private protected ICryptographyManager cryptographyManager = null!;
    [Inject] private protected IJSONSerializer serializer = null!;

    public abstract int Version { get; }

    internal abstract void ApplyChanges(SaveDraft draft);

    private protected T? Read<T>(SaveDraft draft, string key)
    {
        try { return serializer.Deserialize<T>(cryptographyManager.Decrypt(draft.Get(serializationKeyBuilder.BuildKey(key)))); }
        catch (Exception problem) when (problem is FormatException or System.Security.Cryptography.CryptographicException) { return default; }
    }

    private protected void Write(SaveDraft draft, string key, object value) =>
        draft.Set(serializationKeyBuilder.BuildKey(key), cryptographyManager.Encrypt(serializer.Serialize(value)));
}

/// <summary>The store as it would be with some texts changed.</summary>
internal sealed class SaveDraft(KeyValueStore store)
{
    private readonly Dictionary<string, string> changed = [];

    public string Get(string key) => changed.TryGetValue(key, out var text) ? text : store.GetText(key);
    public void Set(string key, string text) => changed[key] = text;

    public void Commit()
    {
        foreach (var (key, text) in changed) store.Set(key, text);
    }
}
