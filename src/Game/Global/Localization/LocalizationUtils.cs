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

    public static bool StringIsWhiteSpaces(string text) => text.AsSpan().Trim(' ').IsEmpty;
}
