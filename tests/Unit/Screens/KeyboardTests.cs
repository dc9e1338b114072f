/*
 * Compares the key names that players see with the keys that the game listens to. One test reads
 * the names through SDL from a virtual X server, once for each layout. The others need no display:
 * ScreensOn builds the screens of a test world with a naming function that the test passes in, and
 * the test looks through their controls, buttons and key caps for names that don't fit together.
 * The table of places and the layout strings share one order, so an index into one is an index
 * into the other.
 */
using System.Diagnostics;
using SDL;
using static SDL.SDL3;

namespace Ostrel.Zelkor.Tests;

/// <summary>The keys of all screens, on keyboards from different countries.</summary>
[Collection("Alone")]
public sealed class KeyboardTests
{
    /// <summary>The keys with letters, digits and signs, from the upper left to the lower right.</summary>
    private static readonly Keys[] places =
    [
        Keys.Digit1, Keys.Digit2, Keys.Digit3, Keys.Digit4, Keys.Digit5, Keys.Digit6, Keys.Digit7, Keys.Digit8, Keys.Digit9, Keys.Digit0,
        Keys.Q, Keys.W, Keys.E, Keys.R, Keys.T, Keys.Y, Keys.U, Keys.I, Keys.O, Keys.P, Keys.LeftBracket, Keys.RightBracket,
        Keys.A, Keys.S, Keys.D, Keys.F, Keys.G, Keys.H, Keys.J, Keys.K, Keys.L, Keys.Semicolon, Keys.Apostrophe,
        Keys.Z, Keys.X, Keys.C, Keys.V, Keys.B, Keys.N, Keys.M,
    ];

    /// <summary>What the game calls them. Russian keys have a Latin letter besides their own, and French ones a digit.</summary>
    private static readonly Dictionary<string, string> keyboards = new()
    {
        ["us"] = "1234567890QWERTYUIOP[]ASDFGHJKL;'ZXCVBNM",
        ["de"] = "1234567890QWERTZUIOPÜ+ASDFGHJKLÖÄYXCVBNM",
        ["fr"] = "1234567890AZERTYUIOP[$QSDFGHJKLMùWXCVBN,",
        ["tr"] = "1234567890QWERTYUIOPĞÜASDFGHJKLŞİZXCVBNM",
        ["ru"] = "1234567890QWERTYUIOP[]ASDFGHJKL;'ZXCVBNM",
    };

    [DisplayFact]
    public void The_game_knows_what_is_printed_on_the_keys()
    {
        // With -displayfd 1 the server picks a free display and writes its number to standard
        // output, so reading that line also waits until it is ready. Without -noreset it would
        // reset when its last client leaves, and the layout set by setxkbmap would be lost.
        var start = new ProcessStartInfo("Xvfb", "-displayfd 1 -noreset -nolisten tcp") { RedirectStandardOutput = true, RedirectStandardError = true };
        using var screen = Process.Start(start)!;
        try
        {
            var display = $":{screen.StandardOutput.ReadLine()}";
            SDL_setenv_unsafe("DISPLAY", display, 1);
            SDL_SetHint("SDL_VIDEO_DRIVER", "x11");
            foreach (var (country, printed) in keyboards)
            {
                // The layout must be in place before SDL's video part starts. That part is shut
                // down again in each round, so that the next layout meets a fresh start.
                using (var change = Process.Start("setxkbmap", $"-display {display} {country}")) change.WaitForExit();
                Assert.True(SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO), SDL_GetError());
                var names = string.Concat(places.Select(GameWindow.NameOf));
                SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
                Assert.Equal((country, printed), (country, names));
            }
        }
        finally
        {
            SDL_ResetHint("SDL_VIDEO_DRIVER");
            screen.Kill();
            screen.WaitForExit();
        }
    }

    [Fact]
    public void Every_keyboard_has_the_letters_and_digits_that_screens_wait_for()
    {
        foreach (var (country, printed) in keyboards)
        {
            var (play, menu) = ScreensOn(key => NameOn(printed, key));
            var wanted = play.Concat(menu).SelectMany(static screen => screen.Object.FindAll<Control>(inactive: true))
                .Select(static control => control.Key).Where(static key => key is { Length: 1 });
            // Except leaves the letters that no key of this layout shows. Joined to a string, they
            // appear in the failure together with the country.
            Assert.Equal((country, ""), (country, string.Concat(wanted.Except(printed.Select(static sign => $"{sign}")))));
        }
    }

    /// <summary>
    /// On this keyboard no key shows the letter that an American one has there. So a letter in a hint must be one that its screen waits for,
    /// and everything else the name of a key that is found by its place.
    /// </summary>
    [Fact]
    public void Hints_lessons_and_the_list_in_the_options_show_the_keys_that_work()
    {
        // A key from the table of places gets its name in angle brackets, so a cap with a bracket
        // was named by its place, while a cap with a single character shows a letter that some
        // control must wait for.
        var (play, menu) = ScreensOn(static key => Array.IndexOf(places, key) >= 0 ? $"<{key}>" : GameWindow.NameOf(key));
        var hands = Controls.Hands;
        var byPlace = play.SelectMany(static screen => screen.Object.FindAll<InputButton>(inactive: true)).Select(static button => button.Key)
            .Concat(hands.PlayAxes.Concat(hands.MapAxes).Append(hands.ZoomKeys).SelectMany(static axis => (Keys[])[axis.Less, axis.More]))
            .Select(static key => $"<{key}>").ToHashSet();
        var inPlay = play.SelectMany(Letters).ToArray();
        // Options and Lessons also show keys of the playing screens, so the letters of those count
        // for them too. A cap may hold several names with spaces between them, and each is checked
        // alone.
        var wrong = from screen in play.Concat(menu)
                    let letters = screen.Object.Name is "Options" or "Lessons" ? [.. Letters(screen), .. inPlay] : Letters(screen)
                    from cap in screen.Object.FindAll<KeyCap>(inactive: true)
                    from key in cap.Object.Name.Replace("Hold ", "", StringComparison.Ordinal).Split(' ')
                    where key.Length == 1 ? !letters.Contains(key) : key[0] == '<' && !byPlace.Contains(key)
                    select $"{screen.Object.Name}: {key}";
        Assert.Empty(wrong);

        static HashSet<string> Letters(Element screen) => [.. screen.Object.FindAll<Control>(inactive: true).Select(static control => control.Key ?? "")];
    }

    /// <summary>On a Czech keyboard the first digit is a plus.</summary>
    [Fact]
    public void Every_cap_in_the_list_of_the_options_has_something_on_it()
    {
        var options = ScreensOn(static key => key == Keys.Digit1 ? "+" : GameWindow.NameOf(key)).Menu.First(static screen => screen.Object.Name == "Options");
        var caps = options.Object.FindAll<KeyCap>(inactive: true).ConvertAll(static cap => cap.Object.Name);
        Assert.Contains("+", caps);
        Assert.DoesNotContain("", caps);
    }

    [Fact]
    public void Every_key_for_playing_has_a_button()
    {
        // A lookup gives an empty sequence for a type without a button, so such a type lands in
        // the list of dead ones instead of throwing.
        var buttons = ScreensOn(GameWindow.NameOf).Play.SelectMany(static screen => screen.Object.FindAll<InputButton>(inactive: true)).ToLookup(static button => button.Type, static button => button.Key);
        var dead = Enum.GetValues<InputType>().Where(type => Controls.KeyOf(type) is not Keys.None and var key && !buttons[type].Contains(key));
        Assert.Empty(dead);
    }

    /// <summary>
    /// The naming function is set before the screens are made, so that names read while they are
    /// built already come from the given keyboard.
    /// </summary>
    private static (Element[] Play, Element[] Menu) ScreensOn(Func<Keys, string> keyboard)
    {
        var world = new TestWorld().World;
        world.Equip();
        world.Part<Input>().NameOf = keyboard;
        return ([FootPanel.Make(out _), .. VehiclePanels.All, HudScreen.Make(static () => { }), .. ScreenAttribute.Make(SceneNames.Mission)],
            [.. ScreenAttribute.Make(SceneNames.Global), Lessons.Overlay(new())]);
    }

    /// <summary>
    /// Y has index 15 in the table, where the German string has Z, so that key is named Z there. A
    /// key outside the table has index -1 and keeps the name the game gives it.
    /// </summary>
    private static string NameOn(string printed, Keys key) => Array.IndexOf(places, key) is >= 0 and var place ? $"{printed[place]}" : GameWindow.NameOf(key);

    /// <summary>A test that starts a display of its own.</summary>
    private sealed class DisplayFactAttribute : FactAttribute
    {
        /// <summary>
        /// Both programs must lie in folders of PATH. Otherwise Skip is set, and xUnit reports the
        /// test as skipped instead of failing it.
        /// </summary>
        public DisplayFactAttribute()
        {
            var folders = (Environment.GetEnvironmentVariable("PATH") ?? "").Split(Path.PathSeparator);
            if (!Array.TrueForAll(["Xvfb", "setxkbmap"], program => Array.Exists(folders, folder => File.Exists(Path.Combine(folder, program)))))
                Skip = "Xvfb is not installed.";
        }
    }
}
