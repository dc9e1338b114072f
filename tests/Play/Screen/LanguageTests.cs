namespace Ostrel.Zelkor.Play;

/// <summary>Every screen in every language, as it is in the smallest window that the game is made for.</summary>
public sealed class LanguageTests : IDisposable
{
    private readonly string data = Directory.CreateTempSubdirectory("zelkor").FullName;
    private readonly Game game;
    private readonly SortedSet<string> faults = [];

    public LanguageTests() => game = new(data, SceneNames.Menu);

    public void Dispose()
    {
        game.Dispose();
        Directory.Delete(data, recursive: true);
    }

    [Fact]
    public void Every_screen_has_room_for_every_language()
    {
        game.Run(1);
        Look("Menu");
        GlobalContext.Instance.GetBean<IGameModeManager>().ContinueGame();
        game.Run(12);
        Look("City");
        Assert.True(faults.Count == 0, string.Join("\n", faults));
    }

    /// <summary>What is seen only once it is chosen: each thing in the shop and each skill.</summary>
    [Fact]
    public void Whatever_one_can_choose_has_room_for_every_language()
    {
        game.Run(1);
        GlobalContext.Instance.GetBean<IGameModeManager>().ContinueGame();
        game.Run(8);
        var languages = GlobalContext.Instance.GetBean<LocalizationManager>();
        game.World.Part<Canvases>().Resize(1280, 720);
        var shop = game.World.Scenes.FindAll<ShopView>(inactive: true).First(view => view.IsAlive);
        var skills = game.World.Scenes.FindAll<SkillView>(inactive: true).First(view => view.IsAlive);
        foreach (var language in languages.GetAvaibleLanguages())
        {
            languages.ChangeLanguage(language);
            shop.Open();
            foreach (var shelf in shop.itemTypeButtons)
            {
                shop.OnItemTypeButtonClick(shelf.category);
                game.Run(0.05f);
                foreach (var item in Shown<ItemViewButton>(shop).Select(tile => tile.GetItemInfo()).ToArray()) Choose(shop, () => shop.Look(item), $"{language}, {item}");
            }
            shop.Close();
            game.Run(0.05f);
            skills.Open();
            foreach (var tab in skills.skillTypeButtons)
            {
                tab.button.Click();
                game.Run(0.05f);
                foreach (var tile in Shown<SkillViewButton>(skills).ToArray()) Choose(skills, tile.button.Click, $"{language}, {tile.Info!.Name}");
            }
            skills.Close();
            game.Run(0.05f);
        }
        Assert.True(faults.Count == 0, string.Join("\n", faults));

        static IEnumerable<T> Shown<T>(BaseView view) where T : Component => view.Object.FindAll<T>().Where(tile => tile.Object.IsActiveInHierarchy);

        void Choose(BaseView view, Action choose, string name)
        {
            choose();
            game.Run(0.04f);
            foreach (var (_, fault) in Faults(view)) faults.Add($"{name}: {fault}");
        }
    }

    private void Look(string scene)
    {
        var languages = GlobalContext.Instance.GetBean<LocalizationManager>();
        game.World.Part<Canvases>().Resize(1280, 720);
        // Whatever has no room in English either is meant so.
        var known = new HashSet<string>();
        var (english, russian) = (TextsIn(LanguageType.En), TextsIn(LanguageType.Ru));
        foreach (var language in languages.GetAvaibleLanguages())
        {
            languages.ChangeLanguage(language);
            foreach (var view in game.World.Scenes.FindAll<BaseView>(inactive: true).ToArray())
            {
                if (!view.IsAlive) continue;
                try { view.Open(); }
                catch (Exception problem) when (problem is NotSupportedException or KeyNotFoundException)
                {
                    // It opens only with something to say, and must not lie over the others half open.
                    if (view.IsActive()) view.Close();
                    continue;
                }
                var name = $"{scene}, {view.GetType().Name}";
                game.Run(0.1f);
                foreach (var (place, fault) in Faults(view))
                    if (language == LanguageType.En) known.Add(place);
                    else if (!known.Contains(place)) faults.Add($"{name}, {language}: {fault}");
                // Names stay as they are; in Russian, everything else looks different.
                if (language == LanguageType.Ru)
                    foreach (var text in Seen(view).Where(text => english.Contains(text.Value) && !russian.Contains(text.Value))) faults.Add($"{name}: \"{text.Value}\" is left in English");
                game.Show($"{name} {language}");
                view.Close();
                game.Run(0.05f);
            }
        }
        languages.ChangeLanguage(LanguageType.En);
    }

    private static HashSet<string> TextsIn(LanguageType language)
    {
        var texts = new Dictionary<string, string>();
        var files = new LocalizationFileManager(GameTexts.Find);
        files.InitLocalizationFiles();
        files.FillLanguageDictionary(language, texts);
        return [.. texts.Values];
    }

    private static List<Text> Seen(BaseView view) => [.. view.Object.FindAll<Text>().Where(text => text.Value.Length > 0 && text.Object.IsActiveInHierarchy)];

    private static IEnumerable<(string Place, string Fault)> Faults(BaseView view)
    {
        var seen = Seen(view);
        foreach (var text in seen)
        {
            var (words, room) = (text.Words, text.Element.Pixels);
            if (words.Max.Y - words.Min.Y > room.Max.Y - room.Min.Y + 3 || words.Max.X - words.Min.X > room.Max.X - room.Min.X + 3)
                yield return (PathOf(text), $"\"{text.Value}\" has {room.Max - room.Min} and needs {words.Max - words.Min}");
            for (var above = text.Element; above?.Canvas is not null && !IsScrolled(above); above = above.Object.Parent?.Find<Element>())
            {
                var (min, max) = above.Pixels;
                if (words.Min.X > min.X - 3 && words.Min.Y > min.Y - 3 && words.Max.X < max.X + 3 && words.Max.Y < max.Y + 3) continue;
                yield return (PathOf(text) + " in", $"\"{text.Value}\" stands out of {PathOf(above)}");
                break;
            }
            foreach (var other in seen.TakeWhile(one => one != text && one.Object.FindUp<ScrollArea>() is null))
            {
                var (min, max) = other.Words;
                if (words.Min.X + 3 < max.X && min.X + 3 < words.Max.X && words.Min.Y + 5 < max.Y && min.Y + 5 < words.Max.Y)
                    yield return (PathOf(text) + PathOf(other), $"\"{text.Value}\" is written over \"{other.Value}\"");
            }
        }
    }

    private static bool IsScrolled(Element element) => element.Object.Find<ScrollArea>() is not null;

    private static string PathOf(Component part)
    {
        var path = "";
        for (var at = part.Object; at is not null; at = at.Parent) path = $"{at.Name}/{path}";
        return path;
    }
}
