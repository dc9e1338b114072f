using System.Text;

namespace Ostrel.Zelkor.Content;

/// <summary>
/// All that the player reads, one file for each room and language: <c>Police.en.txt</c> holds a line <c>Key;Text</c> for
/// each text. A text ends with its line; <c>\n</c> breaks it, and it holds no semicolon.
/// </summary>
public static class GameTexts
{
    /// <summary>The files of one language, joined. Empty if there are none.</summary>
    public static string Of(LanguageType language)
    {
        var all = new StringBuilder();
        var ending = $".{language.ToString().ToLowerInvariant()}";
        foreach (var name in typeof(GameTexts).Assembly.GetManifestResourceNames())
        {
            if (!name.StartsWith("text ", StringComparison.Ordinal) || !name.EndsWith(ending, StringComparison.Ordinal)) continue;
            using var file = new StreamReader(typeof(GameTexts).Assembly.GetManifestResourceStream(name)!);
            all.Append(file.ReadToEnd()).Append('\n');
        }
        return all.ToString();
    }
}
