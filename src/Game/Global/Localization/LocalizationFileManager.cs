using System.Text;

namespace Ostrel.Zelkor.Global;

/// <summary>
/// Reads the texts of each language: a line <c>Key;Text</c> for each, where <c>\n</c> breaks the text. The second half of the class helps
/// translators and is not used while playing.
/// </summary>
/// <param name="load">Reads the resource of a language by its name. It returns null if there is none.</param>
internal sealed class LocalizationFileManager(Func<string, string?> load)
{
    private const string LocalizationFilePrefix = "LocalizationFile";
    private const string LocalizationFileExtension = ".csv";

    private readonly SortedDictionary<LanguageType, string> files = [];

    /// <summary>The folder to which the translators' tools write.</summary>
    public string LocalizationFilesSavePath { get; init; } = "";

    public IEnumerable<LanguageType> AvaibleLanguages => files.Keys;

    public void InitLocalizationFiles()
    {
        foreach (var language in Enum.GetValues<LanguageType>())
            if (language != LanguageType.None && !files.ContainsKey(language) && load(language + LocalizationFilePrefix) is { } file) files[language] = file;
    }

    /// <exception cref="FileNotFoundException">The language has no texts.</exception>
    /// <exception cref="InvalidDataException">A key occurs twice.</exception>
    public void FillLanguageDictionary(LanguageType language, Dictionary<string, string> translations)
    {
        if (!files.TryGetValue(language, out var file)) throw new FileNotFoundException($"Localization file for '{language}' not find");
        foreach (var range in file.AsSpan().Split('\n'))
        {
            var line = file.AsSpan()[range].TrimEnd('\r');
            if (line.Trim(' ').IsEmpty) continue;
            var end = line.IndexOf(';');
            var key = (end < 0 ? line : line[..end]).ToString();
            var text = end < 0 ? "" : line[(end + 1)..];
            if (text.IndexOf(';') is >= 0 and var rest) text = text[..rest];
            if (!translations.TryAdd(key, text.ToString())) throw new InvalidDataException($"Found duplicate key: '{key}.'");
        }
    }

    public void SaveDictAsLocalizationFile(LanguageType language, Dictionary<string, string> translations)
    {
        var text = new StringBuilder();
        foreach (var (key, value) in translations) text.Append(key).Append(';').Append(value).Append('\n');
        File.WriteAllText(Path.Combine(LocalizationFilesSavePath, language + LocalizationFilePrefix + LocalizationFileExtension), text.ToString());
    }

    /// <summary>Adds each of these keys to every language that lacks it.</summary>
    public void RefreshLocalizationFiles(IEnumerable<string> allKeys) => Rewrite((_, texts) =>
    {
        foreach (var key in allKeys) texts.TryAdd(key, "");
    });

    public void RemoveUnusedKeys(ICollection<string> usedKeys) => Rewrite((_, texts) =>
    {
        foreach (var key in texts.Keys)
            if (!usedKeys.Contains(key)) texts.Remove(key);
    });

    public void RefreshKeyWithTranslationInAllFiles(string key, IReadOnlyDictionary<LanguageType, string> translations) =>
        Rewrite((language, texts) => texts[key] = translations.GetValueOrDefault(language, ""));

    private void Rewrite(Action<LanguageType, Dictionary<string, string>> change)
    {
        foreach (var language in Enum.GetValues<LanguageType>())
        {
            if (language is LanguageType.None) continue;
            var texts = new Dictionary<string, string>();
            if (files.ContainsKey(language)) FillLanguageDictionary(language, texts);
            change(language, texts);
            SaveDictAsLocalizationFile(language, texts);
        }
    }
}
