/*
 * Serves settings from a text file of key and value lines through a fetch-then-activate cycle.
 * Fetch parses the file into one dictionary and Activate makes it the one that the getters read. A
 * key that is absent there is looked up in the registered defaults, so SetDefaults has to come
 * first. Find stands outside this cycle and reads the file afresh.
 */
using System.Globalization;

namespace Ostrel.Zelkor.Global;

/// <summary>Takes the place of a configuration server: lines such as <c>EnableAnalytics = false</c> in a file that may be missing.</summary>
public sealed class LocalConfigFile(string? file) : IRemoteConfigService
{
    private IReadOnlyDictionary<string, object> defaults = new Dictionary<string, object>();
    private Dictionary<string, string> fetched = [], active = [];

    public void SetDefaults(IReadOnlyDictionary<string, object> defaults) => this.defaults = defaults;

    public async Task<FetchStatus> Fetch()
    {
        // A missing file is a success that leaves fetched as it was, empty at first, so the caller
        // still activates and reads defaults.
        if (!File.Exists(file)) return FetchStatus.Success;
        try
        {
            fetched = Read(await File.ReadAllLinesAsync(file).ConfigureAwait(false));
            return FetchStatus.Success;
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            return FetchStatus.Failure;
        }
    }

    /// <summary>A value that is set before the game starts, such as the address of a server.</summary>
    public string? Find(string key)
    {
        if (!File.Exists(file)) return null;
        try { return Read(File.ReadAllLines(file)).GetValueOrDefault(key); }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException) { return null; }
    }

    public void Activate() => active = fetched;

    /// <summary>
    /// Defaults pass through text as well: GetLong turns 180 into "180" and back. A key in neither
    /// dictionary throws KeyNotFoundException.
    /// </summary>
    public string GetText(string key) => active.GetValueOrDefault(key) ?? Convert.ToString(defaults[key], CultureInfo.InvariantCulture)!;
    public long GetLong(string key) => long.Parse(GetText(key), CultureInfo.InvariantCulture);
    public bool GetBool(string key) => GetText(key).ToLowerInvariant() switch
    {
        "true" or "yes" or "on" or "1" => true,
        "false" or "no" or "off" or "0" => false,
        var other => throw new FormatException($"{key} is {other}, which is neither yes nor no."),
    };

    private static Dictionary<string, string> Read(string[] lines)
    {
        var found = new Dictionary<string, string>();
        // Only the first equals sign splits, so "a = b=c" gives "b=c". The last of repeated keys
        // wins.
        foreach (var line in lines)
            if (line.Split('=', 2, StringSplitOptions.TrimEntries) is [var key, var value] && !key.StartsWith('#')) found[key] = value;
        return found;
    }
}
