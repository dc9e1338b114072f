using System.Reflection;
using System.Runtime.CompilerServices;

namespace Ostrel.Zelkor.Tests;

/// <summary>Every text has its key, and every key its text.</summary>
[Collection("Alone")]
public sealed class TextTests
{
    [Fact]
    public void Whatever_the_player_reads_is_translated_and_nothing_is_translated_in_vain()
    {
        var test = new TestWorld();
        test.World.Equip(GameLayers.Rules).Add(new KeyValueStore());
        test.World.DefineScenes().Scenes.Load(SceneNames.Menu);
        test.World.Run(1);
        var global = GlobalContext.Instance;
        global.GetBean<IGameModeManager>().ContinueGame();
        test.World.Run(4);

        var texts = global.GetBean<LocalizationManager>();
        string[] authored =
        [
            .. global.GetBean<IDatabaseManager>().GetAllInfoByType<ShopItemInfo>().SelectMany(item => new[] { item.TitleKey, item.DescriptionKey }),
            .. global.GetBean<IDatabaseManager>().GetAllInfoByType<DailyTaskDifficultyInfo>().SelectMany(set => set.tasks).SelectMany(task => new[] { task.Title, task.Description }),
            .. global.GetBean<CustomizationUIController>().typeInfos.SelectMany(type => new[] { type.Title, type.Description }),
            .. Statistics.Listed.statistics.SelectMany(line => new[] { line.StatisticsName, line.Description }),
            .. Sheet.Read("Properties").SelectMany(row => new[] { row["id"], row["id"] + "/About" }),
        ];
        foreach (var key in authored) texts.Translate(key);
        Assert.Equal("", string.Join("\n", Missing(texts)));

        var known = new Dictionary<string, string>();
        var files = new LocalizationFileManager(GameTexts.Find);
        files.InitLocalizationFiles();
        files.FillLanguageDictionary(LanguageType.En, known);
        var source = string.Concat(Directory.EnumerateFiles(Source(), "*.cs", SearchOption.AllDirectories).Where(file => !file.Contains("/obj/")).Select(File.ReadAllText));
        // Records name more texts than the shop's. Whatever has a name may have a meaning too.
        var named = global.GetBean<IDatabaseManager>().GetAllInfoByType<IInfo>().SelectMany(TextsOf).SelectMany(text => new[] { text, text + "/About" });
        Assert.Empty(known.Keys.Except(authored).Except(named).Where(key => !IsIn(source, key)).ToList());
    }

    [Fact]
    public void Every_language_says_all_that_English_says()
    {
        var files = new LocalizationFileManager(GameTexts.Find);
        files.InitLocalizationFiles();
        var english = TextsIn(LanguageType.En);
        Assert.True(files.AvaibleLanguages.Count() > 1);
        foreach (var language in files.AvaibleLanguages)
        {
            var texts = TextsIn(language);
            Assert.Equal("", string.Join("\n", english.Keys.Except(texts.Keys).Select(key => $"{language} lacks \"{key}\"")));
            Assert.Equal("", string.Join("\n", english.Where(text => PlacesIn(text.Value) != PlacesIn(texts[text.Key])).Select(text => $"{language} puts other things into \"{text.Key}\"")));
        }

        Dictionary<string, string> TextsIn(LanguageType language)
        {
            var texts = new Dictionary<string, string>();
            files.FillLanguageDictionary(language, texts);
            return texts;
        }

        static string PlacesIn(string text) => string.Concat(Enumerable.Range(0, 4).Where(place => text.Contains($"{{{place}}}")));
    }

    /// <summary>What was to be said and has no words. Numbers and signs between keys are no keys, and the story's are English already.</summary>
    internal static IEnumerable<string> Missing(LocalizationManager texts)
    {
        var german = GameTexts.Find($"{LanguageType.De}LocalizationFile")!;
        return texts.UnusedKeys.Where(key => key.Any(char.IsLetter) && !german.Contains($"\n{key};"));
    }

    private static IEnumerable<string> TextsOf(IInfo info)
    {
        for (var type = info.GetType(); type is not null; type = type.BaseType)
            foreach (var field in type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic))
                if (field.GetValue(info) is string text) yield return text;
    }

    /// <summary>Numbers may be put in by code.</summary>
    private static bool IsIn(string source, string key) => key.Any(char.IsDigit) ? key.Split(['0', '1', '2', '3', '4', '5', '6', '7', '8', '9']).All(source.Contains) : source.Contains($"\"{key}\"");

    private static string Source([CallerFilePath] string here = "") => Path.Combine(Path.GetDirectoryName(here)!, "../../../src");
}
