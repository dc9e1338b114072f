/*
 * Defines how each kind of sound is played and hands this out in two forms. Make wraps a style in
 * a template with a SoundSource and adds the limit; Find returns the template of a kind, and
 * StyleOf reads the style back from a template. The table must be initialised before the styles
 * below it, which are looked up in it.
 */
namespace Ostrel.Zelkor.Content;

/// <summary>
/// The kinds of sources. Each kind has a limit of sounds that play at the same time.
/// </summary>
internal static class SoundSources
{
    /// <summary>Equal sounds that begin within this many seconds are played once, for example the pellets of one shot.</summary>
    private const float SameMoment = 0.03f;

    /// <summary>
    /// The keys are the words in the first column of the SoundRecords table, so rename them in both
    /// places. Kinds with a SpatialBlend of 0 give no distances; all others set Near and Far.
    /// "music" and "theme" differ only in GoesOn.
    /// </summary>
    private static readonly Dictionary<string, SoundChannelSetting> all = new()
    {
        ["music"] = Make("Music", 2, new() { Group = Mixer.Music, SpatialBlend = 0, Loops = true, Importance = 9 }),
        ["theme"] = Make("Music of a page", 2, new() { Group = Mixer.Music, SpatialBlend = 0, Loops = true, Importance = 9, GoesOn = true }),
        ["jingle"] = Make("Jingle", 1, new() { Group = Mixer.Music, SpatialBlend = 0, Importance = 9 }, apart: 2),
        ["bed"] = Make("Ambience", 4, new() { Group = Mixer.Beds, SpatialBlend = 0, Loops = true, Importance = 6 }),
        ["sign"] = Make("Sign", 6, new() { Group = Mixer.Interface, SpatialBlend = 0, Importance = 6 }),
        // the volume of effects does not change it
        ["spot"] = Make("Television", 2, new() { Group = Mixer.Interface, SpatialBlend = 0, Loops = true, Importance = 8 }),
        ["self"] = Make("On the player", 6, new() { Group = Mixer.Effects, SpatialBlend = 0, Importance = 3 }),
        ["wind"] = Make("Around the player", 4, new() { Group = Mixer.Engines, SpatialBlend = 0, Loops = true, Importance = 3 }),
        ["step"] = Make("Steps", 12, new() { Group = Mixer.Effects, Near = 3, Far = 45, Spread = 0.07f }),
        ["voice"] = Make("Voice", 6, new() { Group = Mixer.Voices, Near = 4, Far = 70, Spread = 0.04f }),
        ["hit"] = Make("Hit", 12, new() { Group = Mixer.Effects, Near = 5, Far = 110, Spread = 0.05f }, apart: SameMoment),
        ["body"] = Make("Body that falls", 8, new() { Group = Mixer.Effects, Near = 5, Far = 110, Spread = 0.05f }, apart: 0.25f),
        ["crash"] = Make("Crash", 8, new() { Group = Mixer.Effects, Near = 14, Far = 260, Importance = 2, Spread = 0.05f, Hushes = Mixer.Crash }),
        ["shot"] = Make("Shot", 14, new() { Group = Mixer.Effects, Near = 10, Far = 420, Importance = 2, Spread = 0.025f, Hushes = Mixer.Gunfire },
            apart: SameMoment),
        ["blast"] = Make("Blast", 6, new() { Group = Mixer.Effects, Near = 25, Far = 900, Importance = 4, Spread = 0.06f,
            Travels = true, Volume = 1.4f, Hushes = Mixer.Blast }, apart: 0.15f),
        ["thing"] = Make("Thing that goes on", 8, new() { Group = Mixer.Effects, Near = 4, Far = 60, Loops = true }),
        ["horn"] = Make("Horn", 4, new() { Group = Mixer.Effects, Near = 9, Far = 250, Spread = 0.04f }),
        ["engine"] = Make("Engine", 24, new() { Group = Mixer.Engines, Near = 6, Far = 150, Loops = true, BeginsAnywhere = true }),
        ["machine"] = Make("Large machine", 8, new() { Group = Mixer.Engines, Near = 18, Far = 600, Loops = true, Importance = 2, BeginsAnywhere = true }),
        ["siren"] = Make("Siren", 6,
            new() { Group = Mixer.Effects, Near = 20, Far = 600, Loops = true, Importance = 3, Spread = 0.02f, BeginsAnywhere = true }),
    };

    /// <summary>
    /// Stands outside the table, so neither Find nor Channels knows it. Tension recognises the
    /// radio by the group Mixer.Radio and stays silent while it plays, so the group must not
    /// change.
    /// </summary>
    public static readonly Template Radio = Make("Radio", 1, new() { Group = Mixer.Radio, SpatialBlend = 0, Importance = 9 }).sourceIdentifier;

    /// <summary>
    /// Read once from the table, so these styles must stay below it.
    /// </summary>
    public static SoundStyle OfThemes { get; } = StyleOf(Find("theme"));
    public static SoundStyle OfSteps { get; } = StyleOf(Find("step"));
    public static SoundStyle OfHits { get; } = StyleOf(Find("hit"));

    /// <summary>The style of sounds that are neither at a place nor have an id.</summary>
    public static SoundStyle OfInterface => StyleOf(Find("sign"));

    /// <summary>
    /// A new array at each call, but with the same settings in it.
    /// </summary>
    public static SoundChannelSetting[] Channels => [.. all.Values];

    /// <summary>
    /// Throws for an unknown kind. Each call returns the same template for a kind, which
    /// SoundRecords.Short relies on when it compares sources.
    /// </summary>
    public static Template Find(string kind) => all[kind].sourceIdentifier;
    /// <summary>
    /// Needs a template with a SoundSource, as Make builds them.
    /// </summary>
    public static SoundStyle StyleOf(Template source) => source.Sample.Need<SoundSource>().Style;

    /// <summary>
    /// The name only labels the template; lookups go by the key in the table.
    /// </summary>
    private static SoundChannelSetting Make(string name, int limit, SoundStyle style, float apart = 0) =>
        new(new Template("Sound: " + name, o => o.Add(new SoundSource { Style = style })), limit) { Apart = apart };
}
