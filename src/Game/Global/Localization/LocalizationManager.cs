/*
 * Holds the texts of the current language and translates keys with them. PostResolved loads the
 * files and picks the starting language, then hands over to ChangeLanguage, the one place where
 * the texts and the current language change, and they change together. Translate and GetFontByType
 * read that state, and listeners hear of a change through LanguageChangedEvent. Keys without a
 * translation gather in unusedKeys, from where WriteUnusedKeys can add them to the files.
 */
using System.Text;

namespace Ostrel.Zelkor.Global;

[PostResolveDependency(typeof(IPreferenceManager), typeof(ILoadSceneManager))]
public sealed class LocalizationManager : Announcer<LanguageChangedEvent, LanguageChangedEventParametrs>, ILocalizationManager, IPostResolved
{
    private const string LocalizationCurrentLanguage = OptionsKeysContainer.CurrentLanguage;

    /// <summary>
    /// A language that can be chosen needs an entry here, because NameOf throws for one that is
    /// missing.
    /// </summary>
    private static readonly Dictionary<LanguageType, string> languageNames = new()
    {
        [LanguageType.En] = "English",
        [LanguageType.Bn] = "বাংলা",
        [LanguageType.Es] = "Español",
        [LanguageType.It] = "Italiano",
        [LanguageType.Zh] = "漢語",
        [LanguageType.Ko] = "우리말",
        [LanguageType.Ms] = "بهاس ملايو",
        [LanguageType.De] = "Deutsch",
        [LanguageType.Nl] = "Nederlands",
        [LanguageType.Pt] = "Português",
        [LanguageType.Ru] = "Русский",
        [LanguageType.Tr] = "Türkçe",
        [LanguageType.Fr] = "Français",
        [LanguageType.Ur] = "اردو\u200E",
        [LanguageType.Ja] = "日本語",
    };

    public LanguageParametrs[] SpecificParametrs = [];

    /// <summary>Lets <see cref="WriteUnusedKeys"/> write. For translators.</summary>
    public bool WriteUnusedKeysInFiles;

    /// <summary>
    /// Set these fields before PostResolved runs: it passes the loader and the save path to the
    /// file manager once, and OnCheck requires the loader and the standard font.
    /// </summary>
    internal Func<string, string?> files = null!;
    internal string localizationFilesSavePath = "";
    internal Font standardFont = null!;

    [Inject] private IPreferenceManager preferenceManager = null!;

    private readonly Dictionary<LanguageType, LanguageParametrs> typeToParametrs = [];
    private readonly List<string> keysList = [], unusedKeys = [];
    private Dictionary<string, string> translations = [];
    private LocalizationFileManager fileManager = null!;
    /// <summary>
    /// None differs from every language with texts, so the first ChangeLanguage is not taken for a
    /// change to the same language.
    /// </summary>
    private LanguageType currentLanguage = LanguageType.None;

    /// <summary>The keys for which a translation was missing, each once.</summary>
    internal IReadOnlyList<string> UnusedKeys => unusedKeys;

    /// <summary>The language that the player chose on the first screen, before there were any saves.</summary>
    private LanguageType FirstLanguage =>
        Enum.TryParse<LanguageType>(World.PartIfPresent<KeyValueStore>()?.GetText(OptionsKeysContainer.FirstLanguage), out var chosen)
        ? chosen : LanguageType.En;

    public void PostResolved()
    {
        foreach (var parametrs in SpecificParametrs) typeToParametrs.Add(parametrs.LanguageType, parametrs);
        fileManager = new(files) { LocalizationFilesSavePath = localizationFilesSavePath };
        // Has to come before the check of the saved language, since AvaibleLanguages is empty
        // until the files are loaded.
        fileManager.InitLocalizationFiles();
        var saved = preferenceManager.LoadValue(LocalizationCurrentLanguage, FirstLanguage);
        // A language may have gone with an update.
        ChangeLanguage(fileManager.AvaibleLanguages.Contains(saved) ? saved : LanguageType.En);
    }

    public LanguageType GetCurrentLanguageType() => currentLanguage;

    public void ChangeLanguage(LanguageType newLanguage)
    {
        if (newLanguage == currentLanguage) return;
        // If the new language cannot be read, the old one stays.
        var read = new Dictionary<string, string>();
        fileManager.FillLanguageDictionary(newLanguage, read);
        (translations, currentLanguage) = (read, newLanguage);
        // NumbersOf reads currentLanguage, so this follows the assignment. It precedes the event
        // so that listeners already find the new number format.
        PlayersNumbers.Format = this.NumbersOf();
        Events.RaiseEvent<LanguageChangedEvent>(default);
        // This also runs at start-up, so a fallback to English is stored in place of the language
        // that could not be used.
        preferenceManager.SaveValue(LocalizationCurrentLanguage, currentLanguage);
    }

    /// <summary>
    /// Looks up the whole text first, even one with tildes, and splits it only if that fails. If
    /// "Level" translates to "Niveau", "~Level~ 5" splits into "Level" and " 5" and gives "Niveau
    /// 5"; the piece " 5" stays as it is and is noted as missing.
    /// </summary>
    public string Translate(string text)
    {
        if (translations.TryGetValue(text, out var whole)) return Finish(whole);
        if (!text.Contains('~'))
        {
            // Most English sentences are their own keys. Some are asked for in every frame, so they must not cost memory.
            NoteUnused(text);
            return Finish(text);
        }
        // The list is shared by all calls to save memory, so it must be emptied first, and two
        // threads must not translate at the same time.
        keysList.Clear();
        // Pieces of spaces only are kept, because they separate words in the result. They are
        // appended below without a lookup.
        LocalizationUtils.SpliTextOnKeys(text, keysList, exceptWhiteSpaces: false);
        var translated = new StringBuilder();
        foreach (var key in keysList)
        {
            if (!LocalizationUtils.StringIsWhiteSpaces(key) && translations.TryGetValue(key, out var found))
            {
                translated.Append(found);
                continue;
            }
            translated.Append(key);
            NoteUnused(key);
        }
        return Finish(translated.ToString());
    }

    /// <summary>
    /// The standard font answers for the type Default, for a language without parameters and for a
    /// type that the language does not list. If a type is listed twice, the first entry wins.
    /// </summary>
    public Font GetFontByType(FontType fontType)
    {
        if (fontType is FontType.Default || !typeToParametrs.TryGetValue(currentLanguage, out var parametrs)) return standardFont;
        foreach (var affiliation in parametrs.FontAffiliation)
            if (affiliation.FontType == fontType) return affiliation.LanguageFont;
        return standardFont;
    }

    public IReadOnlyList<LanguageType> GetAvaibleLanguages() => [.. fileManager.AvaibleLanguages];

    public string GetLanguageName(LanguageType languageType) => NameOf(languageType);

    /// <summary>The name of a language in that language.</summary>
    public static string NameOf(LanguageType languageType) => languageNames.TryGetValue(languageType, out var name)
        ? name
        : throw new KeyNotFoundException($"Not found language name for type: '{languageType}'.");

    /// <summary>Adds the keys without a translation to the files of all languages.</summary>
    public void WriteUnusedKeys()
    {
        // Writes a file for every language, even one that had no texts so far. Keys that a
        // language already has keep their translation.
        if (WriteUnusedKeysInFiles && unusedKeys.Count > 0) fileManager.RefreshLocalizationFiles(unusedKeys);
    }

    protected override void OnCheck()
    {
        Require(files is not null);
        Require(standardFont is not null);
    }

    private void NoteUnused(string key)
    {
        if (!LocalizationUtils.StringIsWhiteSpaces(key) && !unusedKeys.Contains(key)) unusedKeys.Add(key);
    }

    /// <summary>
    /// A text takes up one line in its file, so its line breaks are written as a backslash and an n
    /// and become real breaks here. Replace returns the same string when it finds nothing, so a
    /// plain key costs no memory.
    /// </summary>
    private static string Finish(string text) => text.Replace("\r", "").Replace(@"\n", "\n");
}
