using System.Text;

namespace Ostrel.Zelkor.Content;

/// <summary>
/// All texts that the player reads, with one file for each topic and language: <c>Police.en.txt</c> holds a line
/// <c>Key;Text</c> for each text. In a text, <c>\n</c> starts a new line. Semicolons are not allowed.
/// </summary>
public static class GameTexts
{
    private const string ResourceEnding = "LocalizationFile";

    /// <summary>The languages that have texts.</summary>
    public static IEnumerable<LanguageType> Languages => Enum.GetValues<LanguageType>().Where(language => Find(language + ResourceEnding) is not null);

    /// <summary>Joins the files of one language. The game asks for them by a single name, such as "EnLocalizationFile".</summary>
    public static string? Find(string resource)
    {
        var ending = $".{resource.Replace(ResourceEnding, "").ToLowerInvariant()}";
        var all = new StringBuilder();
        foreach (var name in typeof(GameTexts).Assembly.GetManifestResourceNames())
        {
            if (!name.StartsWith("text ", StringComparison.Ordinal) || !name.EndsWith(ending, StringComparison.Ordinal)) continue;
            using var file = new StreamReader(typeof(GameTexts).Assembly.GetManifestResourceStream(name)!);
            all.Append(file.ReadToEnd()).Append('\n');
        }
        return all.Length == 0 ? null : all.ToString();
    }

    /// <summary>All texts of one language by their keys, for screens that appear before the game's translator has been loaded.</summary>
    public static Dictionary<string, string> In(LanguageType language)
    {
        var texts = new Dictionary<string, string>();
        foreach (var line in Find(language + ResourceEnding)!.AsSpan().EnumerateLines())
            if (line.IndexOf(';') is > 0 and var end) texts.Add(line[..end].ToString(), line[(end + 1)..].ToString());
        return texts;
    }
}
