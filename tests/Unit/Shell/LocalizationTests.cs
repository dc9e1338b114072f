/*
 * Feeds the localization manager small language files from memory and checks lookups, marked keys
 * inside sentences, repeated lookups without garbage, and a change of language that either
 * succeeds as a whole or leaves the old one in place.
 */
namespace Ostrel.Zelkor.Tests;

public sealed class LocalizationTests
{
    /// <summary>
    /// A name matches with or without the .csv ending. An unknown one finds the default pair, whose
    /// File is null, and that is how a missing language looks to the manager.
    /// </summary>
    private static LocalizationManager Speak(params (string Resource, string File)[] files) => new()
    {
        files = name => files.FirstOrDefault(file => file.Resource == name + ".csv" || file.Resource == name).File, standardFont = Letters.Plain.Font,
    };

    [Theory]
    [InlineData("One", "first")]
    [InlineData("~One~ ~Two~", "first second")]
    [InlineData("~One~: 5", "first: 5")]
    [InlineData("~Nobody~", "Nobody")]
    [InlineData("Broken", "up\ndown")]
    [InlineData("Cut", "v")]
    [InlineData("Bare", "")]
    [InlineData(" ", " ")]
    public void Keys_become_texts_and_all_else_stays(string text, string translated)
    {
        // Mixes both kinds of line ends with blank lines. A written \n becomes a line break, a
        // third column is ignored, and a key without a separator has an empty text.
        var manager = Speak(("EnLocalizationFile", "One;first\r\n\r\n   \r\n\r\nTwo;second\nBroken;up\\ndown\nCut;v;w\nBare\n"));
        new ShellWorld().Start(manager);
        Assert.Equal(translated, manager.Translate(text));
    }

    /// <summary>What a quest asks for is translated in every frame.</summary>
    [Theory, InlineData("One"), InlineData("An English sentence is its own key.")]
    public void A_whole_sentence_costs_no_memory(string text)
    {
        var manager = Speak(("EnLocalizationFile", "One;first"));
        new ShellWorld().Start(manager);
        // The first call may still allocate, so it stays outside the measurement.
        manager.Translate(text);
        TestWorld.AssertNoGarbage(() => manager.Translate(text));
    }

    [Fact]
    public void A_change_of_language_reaches_every_text_and_a_broken_one_changes_nothing()
    {
        var manager = Speak(
            ("EnLocalizationFile", "Hello;Hello\nName;Ana"),
            ("DeLocalizationFile", "Hello;Hallo\nName;Ana"),
            ("FrLocalizationFile", "Hello;Salut\nHello;Bonjour"));
        var label = new LocalizedText { inGlobalContext = true };
        var world = new ShellWorld().Start(manager, new Holder(Ui.Text("~Hello~, ~Name~!").With(label)));
        Assert.Equal("Hello, Ana!", label.GetText());
        manager.ChangeLanguage(LanguageType.De);
        Assert.Equal("Hallo, Ana!", label.GetText());

        // French holds the same key twice and Japanese has no file. Both must fail before anything
        // is replaced, so German stays current, translated and saved.
        Assert.Throws<InvalidDataException>(() => manager.ChangeLanguage(LanguageType.Fr));
        Assert.Throws<FileNotFoundException>(() => manager.ChangeLanguage(LanguageType.Ja));
        Assert.Equal((LanguageType.De, "Hallo"), (manager.GetCurrentLanguageType(), manager.Translate("Hello")));
        Assert.Equal(LanguageType.De, world.Saved["LocalizationCurrentLanguage"]);
        // French is listed although it cannot be loaded, so being available says nothing about the
        // contents of a file.
        Assert.Equal([LanguageType.En, LanguageType.De, LanguageType.Fr], manager.GetAvaibleLanguages());
    }

    /// <summary>Brings an element along.</summary>
    private sealed class Holder(Element element) : Behaviour
    {
        protected override void OnCheck() => Object.Add(element);
    }
}
