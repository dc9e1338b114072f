namespace Ostrel.Zelkor.Global;

/// <summary>Turns keys into texts of the player's language.</summary>
public interface ILocalizationManager : IBean, IEventController<LanguageChangedEvent, LanguageChangedEventParametrs>
{
    LanguageType GetCurrentLanguageType();
    void ChangeLanguage(LanguageType newLanguage);

    /// <summary>A key alone, or any text with keys between tildes ("~Level~ 5"). What has no translation comes back as it is.</summary>
    string Translate(string text);
    Font GetFontByType(FontType fontType);

    /// <summary>The languages that have texts.</summary>
    IReadOnlyList<LanguageType> GetAvaibleLanguages();

    /// <summary>The name of the language in that language.</summary>
    string GetLanguageName(LanguageType languageType);
}

public class LanguageChangedEvent : BaseEvent;

public readonly record struct LanguageChangedEventParametrs;

public enum LanguageType
{
    None = -1,
    En = 0,
    Bn = 100,
    Es = 200,
    It = 300,
    Zh = 400,
    Ko = 500,
    Ms = 600,
    De = 700,
    Nl = 800,
    Pt = 900,
    Ru = 1000,
    Tr = 1100,
    Fr = 1200,
    Ur = 1300,
    Ja = 1400,
}

public enum FontType
{
    Title = 0,
    Subtitle = 5,
    Description = 10,
    Default = 20,
}
