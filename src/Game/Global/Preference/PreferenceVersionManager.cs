namespace Ostrel.Zelkor.Global;

/// <summary>
/// Converts the saves of older releases at the start. All changes and the new version number are stored together, so an interrupted
/// conversion begins anew at the next start. Saves of a later release stay as they are.
/// </summary>
[PostResolveDependency(typeof(ISerializationKeyBuilder), typeof(ICryptographyManager))]
public sealed class PreferenceVersionManager : Behaviour, IPreferenceVersionManager, IPostResolved
{
    private const string VersionKey = "version";
    private const int Version = 3;

    [Inject] private ISerializationKeyBuilder serializationKeyBuilder = null!;

    public void PostResolved()
    {
        var store = World.Part<KeyValueStore>();
        var versionKey = serializationKeyBuilder.BuildKey(VersionKey);
        var saved = store.GetInt(versionKey);
        if (saved >= Version) return;

        var draft = new SaveDraft(store);
        var due = Object.FindAll<ChangeSet>(inactive: true).Where(set => set.Version > saved && set.Version <= Version);
        foreach (var changeSet in due.OrderBy(set => set.Version)) changeSet.ApplyChanges(draft);
        draft.Commit();
        store.Set(versionKey, Version);
    }
}
