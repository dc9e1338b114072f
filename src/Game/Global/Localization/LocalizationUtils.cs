namespace Ostrel.Zelkor.Global;

public static class LocalizationUtils
{
    /// <summary>Adds the pieces between tildes to the list, empty ones left out.</summary>
    public static void SpliTextOnKeys(string text, List<string> keys, bool exceptWhiteSpaces)
    {
        foreach (var piece in text.AsSpan().Split('~'))
        {
            var key = text.AsSpan()[piece];
            if (key.IsEmpty || exceptWhiteSpaces && key.Trim(' ').IsEmpty) continue;
            keys.Add(key.Length == text.Length ? text : key.ToString());
        }
    }

    /// <summary>Puts a label before a text, with a colon as the player's language sets it.</summary>
    public static string Label(this ILocalizationManager texts, string label, string text) => string.Format(texts.Translate("{0}: {1}"), label, text);

    public static bool StringIsWhiteSpaces(string text) => text.AsSpan().Trim(' ').IsEmpty;
}
