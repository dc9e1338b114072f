namespace Ostrel.Zelkor.Content;

internal static class Wording
{
    /// <summary>Translates all texts of a screen. The text in the code is the key of the translation.</summary>
    public static void Translate(this SceneObject screen, bool outlivesScenes)
    {
        foreach (var text in screen.FindAll<Text>(inactive: true))
            if (text.Value.Any(char.IsLetter) && text.Object.Get<LocalizedText>() is null)
                text.Object.Add(new LocalizedText { fontType = KindOf(text.Letters), inGlobalContext = outlivesScenes });
    }

    private static FontType KindOf(Lettering letters) =>
        letters.Font == Letters.Title.Font ? FontType.Title : letters.Font == Letters.Label.Font ? FontType.Subtitle : FontType.Description;
}
