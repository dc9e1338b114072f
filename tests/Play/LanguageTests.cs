/*
 * Opens the views of the menu scene and then of the city one by one, switches each through the
 * available languages and measures its texts. Faults yields what does not fit as pairs of a place
 * and a message, and Look keeps those that English does not have at the same place. They gather in
 * one sorted set, which is compared with an empty string only at the end, so that a single run
 * reports both scenes.
 */
namespace Ostrel.Zelkor.Play;

/// <summary>Every screen in every language, as it is in the smallest window that the game is made for.</summary>
public sealed class LanguageTests : IDisposable
{
    private readonly string data = Directory.CreateTempSubdirectory("zelkor").FullName;
    private readonly Game game;
    private readonly SortedSet<string> faults = [];

    public LanguageTests() => game = new(data, SceneNames.Menu);

    /// <summary>
    /// The game goes first, because it was started on this folder.
    /// </summary>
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
        Assert.Equal("", string.Join("\n", faults));
    }

    private void Look(string scene)
    {
        var languages = GlobalContext.Instance.GetBean<ILocalizationManager>();
        game.World.Part<Canvases>().Resize(1280, 720);
        foreach (var view in game.World.Scenes.FindAll<BaseView>(inactive: true).ToArray())
        {
            // The list was copied before the first view opened, so a view may be gone by its turn.
            if (!view.IsAlive) continue;
            var name = $"{scene}, {view.GetType().Name}";
            try { view.Open(); }
            catch (NotSupportedException) { continue; } // It opens only with something to say.
            // Places that are already faulty in English, for this view alone. They excuse the
            // other languages only if English comes before them in the list.
            var known = new HashSet<string>();
            foreach (var language in languages.GetAvaibleLanguages())
            {
                languages.ChangeLanguage(language);
                game.Run(0.1f);
                foreach (var (place, fault) in Faults(view))
                    if (language == LanguageType.En) known.Add(place);
                    else if (!known.Contains(place)) faults.Add($"{name}, {language}: {fault}");
                if (language is LanguageType.De or LanguageType.Fr or LanguageType.Ru) game.Show($"{name} {language}");
            }
            // Back to English before closing, so that the next view does not open in the last
            // language tried.
            languages.ChangeLanguage(LanguageType.En);
            view.Close();
            game.Run(0.1f);
        }
    }

    private static IEnumerable<(string Place, string Fault)> Faults(BaseView view)
    {
        var seen = view.Object.FindAll<Text>().Where(text => text.Value.Length > 0 && text.Object.IsActiveInHierarchy).ToList();
        foreach (var text in seen)
        {
            var (words, room) = (text.Words, text.Element.Pixels);
            // Three pixels of excess are allowed: in a room 100 wide, words of 103 pass and words
            // of 104 are reported.
            if (words.Max.Y - words.Min.Y > room.Max.Y - room.Min.Y + 3 || words.Max.X - words.Min.X > room.Max.X - room.Min.X + 3)
                yield return (PathOf(text), $"\"{text.Value}\" has {room.Max - room.Min} and needs {words.Max - words.Min}");
            // Climbs from the text's own element through its parents and reports just the first
            // one it stands out of. The climb ends at a scroll area, whose content may be larger
            // than what is seen.
            for (var above = text.Element; above?.Canvas is not null && !IsScrolled(above); above = above.Object.Parent?.Find<Element>())
            {
                var (min, max) = above.Pixels;
                if (words.Min.X > min.X - 3 && words.Min.Y > min.Y - 3 && words.Max.X < max.X + 3 && words.Max.Y < max.Y + 3) continue;
                yield return (PathOf(text) + " in", $"\"{text.Value}\" stands out of {PathOf(above)}");
                break;
            }
            // Stopping at the text itself compares each pair once and no text with itself.
            foreach (var other in seen.TakeWhile(one => one != text))
            {
                var (min, max) = other.Words;
                // They must overlap by more than 3 across and more than 5 in height. Words from
                // 100 to 200 beside others from 198 to 300 share only 2 and pass.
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
