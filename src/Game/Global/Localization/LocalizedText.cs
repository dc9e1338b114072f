/*
 * Translates the Text of its own object and does so again at each change of language. PostResolved
 * remembers the authored text as the key, shows its translation and starts to listen, and
 * OnDestroy stops listening.
 */
namespace Ostrel.Zelkor.Global;

/// <summary>Keeps the text beside it in the player's language. The text as authored is its key.</summary>
[PostResolveDependency(typeof(ILocalizationManager))]
public sealed class LocalizedText : Behaviour, IPostResolved
{
    internal FontType fontType;

    /// <summary>Whether the text outlives its scene.</summary>
    internal bool inGlobalContext;

    [Inject] private ILocalizationManager localizationManager = null!;

    private Text text = null!;
    private string? keyString;

    public void PostResolved()
    {
        text = Need<Text>();
        // Show overwrites the value with a translation, so the key is taken only once. A second
        // call would otherwise take the translated text for the key.
        keyString ??= text.Value;
        Show();
        // OnDestroy removes the listener by the same context, so inGlobalContext must not change
        // after this.
        localizationManager.AddListener<LanguageChangedEvent>(OnLanguageChanged, inGlobalContext ? EventContextType.Global : EventContextType.Scene);
    }

    public string GetText() => text.Value;

    protected override void OnCheck() => Require(Get<Text>() is not null);

    protected override void OnDestroy() =>
        localizationManager.RemoveListener<LanguageChangedEvent>(OnLanguageChanged, inGlobalContext ? EventContextType.Global : EventContextType.Scene);

    private void OnLanguageChanged(LanguageChangedEventParametrs parametrs)
    {
        if (text.IsAlive) Show();
    }

    private void Show()
    {
        text.Value = localizationManager.Translate(keyString!);
        text.Letters = text.Letters with { Font = localizationManager.GetFontByType(fontType) };
    }
}
