using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;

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
            .. Constants(),
        ];
        string[] said = [.. Lines.Stories.Concat(Outing.All.Select(outing => outing.Story)).SelectMany(SaidIn), .. Lines.Write().QuestLines.Select(line => line.questLineName),
            .. NamesOnMap()];
        foreach (var key in authored.Concat(said)) texts.Translate(key);
        var missing = Missing(texts).ToList();
        Assert.True(missing.Count == 0, $"Nobody has translated:\n{string.Join("\n", missing)}");

        var known = new Dictionary<string, string>();
        var files = new LocalizationFileManager(GameTexts.Find);
        files.InitLocalizationFiles();
        files.FillLanguageDictionary(LanguageType.En, known);
        var source = string.Concat(Sources().Append(Path.Combine(Source(), "Content/Texts/privacy.html")).Select(File.ReadAllText));
        source = Regex.Replace(source, @"""\s+\+ """, ""); // A long text goes on in the next line.
        // Records name more texts than the shop's. Whatever has a name may have a meaning too.
        var named = global.GetBean<IDatabaseManager>().GetAllInfoByType<IInfo>().SelectMany(TextsOf).SelectMany(text => new[] { text, text + "/About" });
        Assert.Empty(known.Keys.Except(authored).Except(named).Where(key => !IsIn(source, key)).ToList());
        Assert.Empty(GameTexts.In(LanguageType.De).Keys.Except(known.Keys).Except(said).Where(key => !IsIn(source, key)).ToList());
    }

    [Fact]
    public void Every_language_says_all_that_English_says()
    {
        var files = new LocalizationFileManager(GameTexts.Find);
        files.InitLocalizationFiles();
        // What the story says is written in English where it happens.
        var english = TextsIn(LanguageType.En);
        foreach (var key in files.AvaibleLanguages.SelectMany(language => TextsIn(language).Keys)) english.TryAdd(key, key);
        Assert.True(files.AvaibleLanguages.Count() > 1);
        foreach (var language in files.AvaibleLanguages.Where(language => language != LanguageType.En))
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

    /// <summary>
    /// On a sign, on a card, in a task or on the map. The sentences about a place name it as the map does, in Russian with other endings.
    /// </summary>
    [Fact]
    public void A_place_has_the_same_name_wherever_it_is_read()
    {
        var english = GameTexts.In(LanguageType.En);
        foreach (var language in GameTexts.Languages.Where(static language => language != LanguageType.En))
        {
            var texts = GameTexts.In(language);
            foreach (var name in NamesOnMap())
            {
                Assert.True(texts.ContainsKey(name), $"{language} has no \"{name}\"");
                // Names of one short word, such as Home, are ordinary words in most sentences.
                var own = texts[name].Split(' ', '-').Select(static word => word.Trim('«', '»'))
                    .Select(word => language is LanguageType.Ru ? word[..Math.Min(4, word.Length)] : word);
                foreach (var (key, text) in texts)
                    if (english.GetValueOrDefault(key, key) is var said && (said == name || name.Contains(' ') && said.Contains(name)))
                        Assert.True(own.All(word => text.Contains(word, StringComparison.OrdinalIgnoreCase)),
                            $"{language}: \"{texts[name]}\" on the map is called otherwise in \"{text}\"");
            }
        }
    }

    /// <summary>What was to be said and has no words. Numbers and signs between keys are no keys, and the story's are English already.</summary>
    internal static IEnumerable<string> Missing(LocalizationManager texts)
    {
        var german = $"\n{GameTexts.Find($"{LanguageType.De}LocalizationFile")}"; // any file may come first
        return texts.UnusedKeys.Where(key => key.Any(char.IsLetter) && !german.Contains($"\n{key};"));
    }

    /// <summary>All that people say in a quest, and all that it says itself.</summary>
    private static IEnumerable<string> SaidIn(Story story)
    {
        var quest = story.Write();
        return new[] { quest.TitleKey, quest.DescritionKey }
            .Concat(story.Tasks.Sample.FindAll<AbstractTask>(inactive: true).SelectMany(task => (IEnumerable<string?>)
            [
                task.errandKey, task.speakerKey, .. task.remarkKeys,
                .. (task as ShowDialogTask)?.dialog?.Replics.SelectMany(line => new[] { line.SpeakerNameKey, line.ReplicaKey }) ?? [],
                (task as StartQuestTimerTask)?.lateKey, (task as MoveToTask)?.waitForMate, (task as PickingPointsOnParachute)?.landingErrandKey,
            ]))
            .Concat(story.Tasks.Sample.FindAll<Racer>(inactive: true).Select(racer => racer.driverName))
            .OfType<string>().Where(text => text.Length > 0);
    }

    /// <summary>What code itself has translated, by its constants or on the spot. Much of it is said only after a while, or when something goes wrong.</summary>
    private static IEnumerable<string> Constants()
    {
        foreach (var file in Sources())
        {
            var code = File.ReadAllText(file);
            var constants = Regex.Matches(code, @"\b([A-Z]\w+) = ""([^""]+)""[,;]").ToLookup(constant => constant.Groups[1].Value, constant => constant.Groups[2].Value);
            foreach (Match call in Regex.Matches(code, @"(?:\bTranslate|LocalisationMessage|MessageKey =|ButtonTextKey =)[ (]([^;]*?)[,;)]"))
            {
                foreach (Match text in Regex.Matches(call.Groups[1].Value, @"(?<!\$)""([^""~]+)""")) yield return text.Groups[1].Value;
                foreach (Match name in Regex.Matches(call.Groups[1].Value, @"(?<![.""\w])[A-Z]\w+"))
                    foreach (var text in constants[name.Value]) yield return text;
            }
        }
    }

    private static IEnumerable<string> TextsOf(IInfo info)
    {
        for (var type = info.GetType(); type is not null; type = type.BaseType)
            foreach (var field in type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic))
                if (field.GetValue(info) is string text) yield return text;
    }

    private static IEnumerable<string> NamesOnMap()
    {
        var plan = Plan.Read(Town.PortMarisol);
        return ((string[])["district", "landmark", "sea", "river", "road"]).SelectMany(plan.All).Select(static item => item.Name).Distinct();
    }

    /// <summary>Numbers may be put in by code.</summary>
    private static bool IsIn(string source, string key) => key.Any(char.IsDigit) ? key.Split(['0', '1', '2', '3', '4', '5', '6', '7', '8', '9']).All(source.Contains)
        : source.Contains($"\"{key}\"") || source.Contains($"~{key}~");

    private static IEnumerable<string> Sources() => Directory.EnumerateFiles(Source(), "*.cs", SearchOption.AllDirectories).Where(file => !file.Contains("/obj/"));

    private static string Source([CallerFilePath] string here = "") => Path.Combine(Path.GetDirectoryName(here)!, "../../../src");
}
