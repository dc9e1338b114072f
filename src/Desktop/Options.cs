/*
 * Turns the words of the command line into one unchanging Options record, which the program then
 * follows. Read walks through the words and replaces the record with a changed copy for each
 * option, fetching values through Next. Number, OneOf and KeyPress.Read check the values. Whatever
 * does not fit ends in a FormatException whose message is meant for the user, so callers need to
 * catch only that.
 */
using System.Globalization;

namespace Ostrel.Zelkor.Desktop;

/// <summary>The options of the command line.</summary>
internal sealed record Options
{
    /// <summary>
    /// Printed for --help, and also below the message when the command line is wrong.
    /// </summary>
    public const string Help = """
        Zelkor                     plays the game
          --scene NAME             begins there: Consent (as always), Menu, Mission or CasinoMission
          --quest NAME             plays this quest at once, such as Main/1, whatever the story says
          --size 1280x720          size of the window
          --data FOLDER            keeps saves there instead of in the user's folder
          --silent                 opens no sound card
          --sound FILE.wav         opens none either, and writes what would be heard there
          --fps                    shows the frame rate
          --log                    offers to write three minutes of frame rates into the folder of the saves, by F9
          --stress                 the same, with a machine gun in the player's hand
          --slow 50                tells when each scene is there, and what frames longer than so many milliseconds are spent on
          --quality N              draws in this quality, from 0 (low) to 3 (ultra)
          --seconds N              ends after N seconds
          --strict                 fails if anything went wrong on the way, or a picture is empty
          --headless               runs without a window, as fast as it can, for N seconds of the game
          --keys 3:Enter,5:W+2.5   presses Enter after 3 seconds, and holds W for 2.5 from the 5th on
          --hasty                  runs in a window as fast as it can, and draws nothing but the pictures that --at asks for
          --shots FOLDER           puts pictures there:
            --at 4,7.5             of the game at these seconds
            --views harbour,night  of the city from its known views with such names, and ends; "all" for all;
                                   10:2:-40>0:3:0@18.9 looks from there to there at that hour
            --sheets clips,things  contact sheets of clips, things, vehicles, people, crowd, clothes, grips and robots, and ends; "all" for all
          --help                   shows this
        """;

    /// <summary>
    /// The default also matters to the program: it treats a start in Consent as a first start.
    /// </summary>
    public string Scene { get; private init; } = SceneNames.Consent;
    public string? Quest { get; private init; }
    /// <summary>
    /// Null lets the program choose: 1280 by 720, fitted to the screen unless pictures are asked
    /// for.
    /// </summary>
    public (int Width, int Height)? Size { get; private init; }
    public string? Data { get; private init; }
    public bool IsSilent { get; private init; }
    /// <summary>
    /// A path here outranks IsSilent: the sound is then recorded, not dropped.
    /// </summary>
    public string? Sound { get; private init; }
    public bool ShowsFrameRate { get; private init; }
    public bool LogsFrameRate { get; private init; }
    public bool CausesStress { get; private init; }
    /// <summary>
    /// In seconds, though the option is given in milliseconds: 50 becomes 0.05. Infinity means that
    /// no frame counts as slow.
    /// </summary>
    public float Slow { get; private init; } = float.PositiveInfinity;
    public int? Quality { get; private init; }
    /// <summary>
    /// Infinity means no limit. Number refuses infinite values, so only a missing --seconds leaves
    /// it so.
    /// </summary>
    public float Seconds { get; private init; } = float.PositiveInfinity;
    public bool IsStrict { get; private init; }
    public bool IsHeadless { get; private init; }
    public bool IsHasty { get; private init; }
    public KeyPress[] Keys { get; private init; } = [];
    public string Shots { get; private init; } = ".";
    /// <summary>
    /// Any entry also keeps the window from being fitted to the screen, so that pictures have the
    /// same size everywhere.
    /// </summary>
    public float[] At { get; private init; } = [];
    public string[] Views { get; private init; } = [];
    public string[] Sheets { get; private init; } = [];
    public bool AsksForHelp { get; private init; }

    /// <exception cref="FormatException">Reads the command line. If it is wrong, the exception's message tells the user why.</exception>
    public static Options Read(string[] words)
    {
        // Starts from the defaults. If an option is repeated, the later one wins.
        var options = new Options();
        for (var i = 0; i < words.Length; i++)
        {
            var word = words[i];
            // Order matters where options touch the same property: --quest also sets Scene to
            // Mission, so a --scene after it wins and one before it is lost. The --size arm takes
            // its value inside the guard; "1280" has no second half, so the guard fails and the
            // last arm complains about --size itself. With "1280xa" the guard holds, and Number
            // complains about "a". Sizes and quality lose their fraction: 2.9 becomes 2.
            options = word switch
            {
                "--scene" => options with { Scene = OneOf(Next(), SceneNames.Consent, SceneNames.Menu, SceneNames.Mission, SceneNames.CasinoMission) },
                "--quest" => options with { Quest = OneOf(Next(), [.. Lines.Stories.Select(static story => story.Id)]), Scene = SceneNames.Mission },
                "--size" when Next().Split('x') is [var width, var height] => options with { Size = ((int)Number(width), (int)Number(height)) },
                "--data" => options with { Data = Next() is { Length: > 0 } folder ? folder : throw new FormatException("--data needs the name of a folder.") },
                "--silent" => options with { IsSilent = true },
                "--sound" => options with { Sound = Next() },
                "--fps" => options with { ShowsFrameRate = true },
                "--log" => options with { LogsFrameRate = true },
                "--stress" => options with { LogsFrameRate = true, CausesStress = true },
                "--slow" => options with { Slow = Number(Next()) / 1000 },
                "--quality" => options with { Quality = (int)Number(Next()) },
                "--seconds" => options with { Seconds = Number(Next()) },
                "--strict" => options with { IsStrict = true },
                "--headless" => options with { IsHeadless = true },
                "--keys" => options with { Keys = Array.ConvertAll(Next().Split(','), KeyPress.Read) },
                "--hasty" => options with { IsHasty = true },
                "--shots" => options with { Shots = Next() },
                "--at" => options with { At = Array.ConvertAll(Next().Split(','), Number) },
                "--views" => options with { Views = Next().Split(',') },
                "--sheets" => options with { Sheets = Next().Split(',') },
                "--help" => options with { AsksForHelp = true },
                _ => throw Wrong(word),
            };

            // Moves the loop's own counter, so the value is not read again as an option. The
            // message can still name the option, because word was taken before the move.
            string Next() => ++i < words.Length ? words[i] : throw new FormatException($"{word} needs a value.");
        }
        // Checked after all words are read, so the two options may come in either order.
        return options.IsHeadless && float.IsInfinity(options.Seconds) ? throw new FormatException("--headless needs --seconds.") : options;
    }

    /// <summary>
    /// Takes a dot as the decimal sign whatever the system's language is. "NaN", "Infinity" and
    /// numbers too large for a float, such as 1e39, are refused; negative ones pass.
    /// </summary>
    internal static float Number(string word) =>
        float.TryParse(word, CultureInfo.InvariantCulture, out var number) && float.IsFinite(number) ? number : throw Wrong(word);

    /// <summary>
    /// Compares exactly, so "menu" does not match "Menu". The message lists what would have been
    /// accepted.
    /// </summary>
    private static string OneOf(string word, params string[] known) =>
        known.Contains(word) ? word : throw new FormatException($"There is no \"{word}\"; there is {string.Join(", ", known)}.");

    /// <summary>
    /// Returns the exception instead of throwing it, so that callers can use it in a throw
    /// expression.
    /// </summary>
    internal static FormatException Wrong(string word) => new($"\"{word}\" is not understood.");
}

/// <summary>A key that a script presses, from one time to another.</summary>
internal readonly record struct KeyPress(float From, Keys Key, float To)
{
    /// <summary>
    /// Reads "time:key" or "time:key+duration". "5:W+2.5" gives W from 5 to 7.5; "3:Enter" has no
    /// duration and gives Enter from 3 to 3.1.
    /// </summary>
    public static KeyPress Read(string word)
    {
        // Exactly one colon is allowed; none or two make the whole word wrong.
        if (word.Split(':') is not [var time, var rest]) throw Options.Wrong(word);
        var parts = rest.Split('+');
        // Upper and lower case do not matter here, unlike in the names that OneOf checks.
        if (!Enum.TryParse<Keys>(parts[0], ignoreCase: true, out var key)) throw Options.Wrong(word);
        var from = Options.Number(time);
        return new(from, key, from + (parts.Length > 1 ? Options.Number(parts[1]) : 0.1f));
    }
}
