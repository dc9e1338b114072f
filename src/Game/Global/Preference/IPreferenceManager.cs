namespace Ostrel.Zelkor.Global;

/// <summary>
/// Keeps progress and options across runs, each value under its key. It is read once at start; saving is cheap and reaches the disk within half a
/// minute of play, on pause and at quit. Managers that load in <c>PostResolved</c> name this interface in their <c>[PostResolveDependency]</c>.
/// </summary>
public interface IPreferenceManager : IBean
{
    /// <summary>A list, map or record that you change later must be saved again.</summary>
    void SaveValue<T>(string key, T value);

    /// <summary>
    /// Returns the saved value if it has exactly the type of the default. Otherwise, or for an unknown key, it returns the default.
    /// Without a default, whatever was saved comes back.
    /// </summary>
    T LoadValue<T>(string key, T defaultValue);

    /// <summary>Writes everything to the disk before it returns.</summary>
    void EmergencySave();

    /// <summary>Writes everything within seconds, while the game goes on. Use it for things that nobody would like to earn twice.</summary>
    void SaveSoon();
}
