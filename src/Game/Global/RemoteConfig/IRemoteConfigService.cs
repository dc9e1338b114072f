namespace Ostrel.Zelkor.Global;

public enum FetchStatus { Success, Failure, Pending }

/// <summary>Where remote configuration comes from. Keys that nobody has set there read as the registered defaults.</summary>
public interface IRemoteConfigService
{
    void SetDefaults(IReadOnlyDictionary<string, object> defaults);

    /// <summary>Gets the newest values, never cached ones. They count once they are activated.</summary>
    Task<FetchStatus> Fetch();
    void Activate();

    /// <exception cref="FormatException">The value is of another type.</exception>
    string GetText(string key);

    /// <exception cref="FormatException">The value is of another type.</exception>
    long GetLong(string key);

    /// <exception cref="FormatException">The value is of another type.</exception>
    bool GetBool(string key);
}
