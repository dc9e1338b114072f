using System.Globalization;
using System.Security.Cryptography;

namespace Ostrel.Zelkor.Global;

/// <summary>
/// Keeps the saved values and writes them to the disk. Changed values are copied on the game's thread and turned into text on another one.
/// Values that are written together reach the disk together, with the list of keys. A value that cannot be read keeps its text until it is
/// saved again; then the text is put aside.
/// </summary>
[PostResolveDependency(typeof(ISerializationKeyBuilder), typeof(IJSONSerializer), typeof(ICryptographyManager), typeof(IPreferenceVersionManager))]
public sealed class PreferenceManager : Behaviour, IPreferenceManager, IPostResolved, IAppListener
{
    private const float SerializationCountdown = 30, SoonCountdown = 4;
    private const string DamagedPrefix = "damaged.";

    private readonly Dictionary<string, Preference> cache = new(200);
    private readonly List<Preference> changes = [];
    private Preference keyList = null!;
    private KeyValueStore store = null!;
    private float countdown;

    [Inject] private IJSONSerializer serializer = null!;
    [Inject] private ISerializationKeyBuilder serializationKeyBuilder = null!;
    [Inject] private ICryptographyManager cryptoManager = null!;

    public void PostResolved()
    {
        store = World.Part<KeyValueStore>();
        if (store.Damage.Length > 0) World.Report(new InvalidDataException(store.Damage), this);

        keyList = new(serializationKeyBuilder.BuildKey(serializationKeyBuilder.GetSerializationPostfix()));
        Pull(keyList);
        foreach (var key in SavedKeys())
            if (!cache.ContainsKey(key)) Pull(cache[key] = new(serializationKeyBuilder.BuildKey(key)));

        var unreadable = cache.Where(saved => saved.Value.IsUnreadable).Select(saved => saved.Key).ToList();
        if (unreadable.Count == 0) return;
        store.Loss = Loss.Values;
        World.Report(new InvalidDataException($"These saved values cannot be read and begin anew: {string.Join(", ", unreadable)}."), this);
    }

    public void SaveValue<T>(string key, T value)
    {
        if (value is not null) SavedType.Of(value.GetType());
        if (!cache.TryGetValue(key, out var preference))
        {
            cache[key] = preference = new(serializationKeyBuilder.BuildKey(key));
            Change(keyList);
        }
        preference.Value = value;
        Change(preference);
    }

    public T LoadValue<T>(string key, T defaultValue)
    {
        if (!cache.TryGetValue(key, out var preference))
        {
            SaveValue(key, defaultValue);
            return defaultValue;
        }
        var stored = preference.Value;
        if (stored is null || defaultValue is not null && stored.GetType() != defaultValue.GetType()) return defaultValue;
        return stored is T value ? value
            : (T)Convert.ChangeType(stored, Nullable.GetUnderlyingType(typeof(T)) ?? typeof(T), CultureInfo.InvariantCulture);
    }

    public void EmergencySave()
    {
        Write(Serialize(Snapshot()));
        try { store.Flush(); }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException) { World.Report(problem, this); }
    }

    public void SaveSoon() => countdown = MathF.Min(countdown, SoonCountdown);

    public void OnPause(bool isPaused) => EmergencySave();
    public void OnQuit() => EmergencySave();

    protected override void OnFrame()
    {
        // Real time, because much is bought and chosen while the game stands still.
        countdown -= Time.UnscaledDelta;
        if (countdown > 0) return;
        countdown = SerializationCountdown;
        SaveBesideTheGame();
    }

    // This is a method of its own, because a method that contains a closure allocates memory at every call.
    private void SaveBesideTheGame()
    {
        var snapshot = Snapshot();
        World.Background.Run(() => Serialize(snapshot), WriteLater);
    }

    /// <summary>The keys of the saved list, and those that are missing there although the store has them.</summary>
    private IEnumerable<string> SavedKeys()
    {
        var listed = keyList.Value as List<string> ?? [];
        var prefix = serializationKeyBuilder.BuildKey("");
        if (prefix.Length == 0) return listed;
        return listed.Union(store.Keys.Where(key => key.StartsWith(prefix) && key != keyList.StoredKey && store.GetText(key).Length > 0)
            .Select(key => key[prefix.Length..]));
    }

    private void Pull(Preference preference)
    {
        var text = store.GetText(preference.StoredKey);
        try
        {
            var json = cryptoManager.Decrypt(text);
            preference.Value = json.Length == 0 ? null : serializer.Deserialize(json);
            preference.IsUnreadable = preference.Value is null && json is not ("" or "null");
        }
        catch (Exception problem) when (problem is FormatException or CryptographicException)
        {
            preference.IsUnreadable = true;
        }
    }

    private void Change(Preference preference)
    {
        if (!preference.IsChanged) changes.Add(preference);
        preference.Saves++;
    }

    private List<Writing> Snapshot()
    {
        keyList.Value = keyList.IsChanged ? new List<string>(cache.Keys) : null;
        var snapshot = new List<Writing>(changes.Count);
        foreach (var preference in changes)
        {
            var writing = new Writing(preference, preference.Saves);
            snapshot.Add(writing);
            // One value that cannot be written must not keep the others from the disk.
            try { writing.Value = SavedType.CopyOf(preference.Value); }
            catch (Exception problem) { writing.Problem = problem; }
        }
        return snapshot;
    }

    private List<Writing> Serialize(List<Writing> snapshot)
    {
        foreach (var writing in snapshot)
        {
            if (writing.Problem is not null) continue;
            try { writing.Text = cryptoManager.Encrypt(serializer.Serialize(writing.Value)); }
            catch (Exception problem) { writing.Problem = problem; }
        }
        return snapshot;
    }

    private void Write(List<Writing> snapshot)
    {
        foreach (var writing in snapshot)
        {
            var preference = writing.Preference;
            // An emergency save may have overtaken this one.
            if (writing.Saves <= preference.Written) continue;
            preference.Written = writing.Saves;
            if (writing.Problem is { } problem)
            {
                World.Report(problem, preference.StoredKey);
                continue;
            }
            if (preference.IsUnreadable) store.Set(DamagedPrefix + preference.StoredKey, store.GetText(preference.StoredKey));
            preference.IsUnreadable = false;
            store.Set(preference.StoredKey, writing.Text);
        }
        changes.RemoveAll(static preference => !preference.IsChanged);
    }

    private void WriteLater(List<Writing> snapshot)
    {
        Write(snapshot);
        store.FlushLater();
    }

    private sealed class Preference(string storedKey)
    {
        public string StoredKey { get; } = storedKey;
        public object? Value { get; set; }
        public bool IsUnreadable { get; set; }

        /// <summary>How often the value was saved.</summary>
        public int Saves { get; set; }

        /// <summary>The number of the save that is in the store.</summary>
        public int Written { get; set; }
        public bool IsChanged => Saves > Written;
    }

    /// <summary>A value on its way into the store.</summary>
    private sealed class Writing(Preference preference, int saves)
    {
        public Preference Preference => preference;
        public int Saves => saves;
        public object? Value { get; set; }
        public string Text { get; set; } = "";
        public Exception? Problem { get; set; }
    }
}
