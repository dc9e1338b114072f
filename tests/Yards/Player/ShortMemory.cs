namespace Ostrel.Zelkor.Yards;

/// <summary>Remembers what is saved for as long as the yard stands.</summary>
internal sealed class ShortMemory : Behaviour, IPreferenceManager
{
    private readonly Dictionary<string, object?> saved = [];

    public void SaveValue<T>(string key, T value) => saved[key] = value;
    public T LoadValue<T>(string key, T defaultValue) => saved.GetValueOrDefault(key) is T value ? value : defaultValue;
    public void EmergencySave() { }
    public void SaveSoon() { }
}
