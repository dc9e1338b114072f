namespace Ostrel.Zelkor.Global;

/// <summary>
/// All changes and the new version are kept together or not at all, so a migration that is cut off begins anew at the next start.
/// Saves of a later release are left alone.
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
