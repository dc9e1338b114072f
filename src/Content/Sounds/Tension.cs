namespace Ostrel.Zelkor.Content;

/// <summary>
/// Music for what goes on: none in quiet streets, more instruments with every star of a hunt, and a piece of its own for
/// bosses. Whoever listens to the radio keeps what he has chosen.
/// </summary>
internal sealed class Tension : Behaviour, IBean
{
    /// <summary>Steps, shots and engines stay above it.</summary>
    private const float Loudness = 0.55f;

    /// <summary>Shares of the volume a second.</summary>
    private const float Rise = 0.7f, Fall = 0.25f, Hush = 4;

    private const float LookTime = 0.5f;

    private static readonly SoundStyle style = SoundSources.StyleOf(SoundSources.Find("music"));

    /// <summary>Who joins in with which star.</summary>
    private static readonly string[][] joining = [["hat", "bass", "ostinato", "wah"], ["kick", "snare"], ["growl", "upper", "big", "crash"], ["brass", "horn", "alarm"]];

    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private IBossManager bossManager = null!;

    private readonly Dictionary<int, IBaseNPCPresenter> bosses = [];
    private readonly SoundClip hunt, fight;
    private SoundClip? playing, wanted;
    private Band? band;
    private SoundSource? radio;
    private int sound = Sounds.None, heard;
    private float volume, look;

    public Tension() => (hunt, fight) = (Piece("chase"), Piece("boss"));

    protected override void OnFrame()
    {
        look -= Time.Delta;
        if (look <= 0) Look();
        var isOn = wanted is not null && wanted == playing;
        // Menus have music of their own.
        var (goal, speed) = Time.Scale == 0 ? (0, Hush) : isOn ? (1, Rise) : (0f, Fall);
        volume = Maths.MoveTowards(volume, goal, Time.UnscaledDelta * speed);
        if (sound != Sounds.None) World.Part<Sounds>().SetVolume(sound, volume * Loudness);
        if (volume > 0 || isOn) return;
        Stop();
        if (wanted is null || Time.Scale == 0) return;
        (playing, heard) = (wanted, -1);
        sound = World.Part<Sounds>().Play(playing, style);
        World.Part<Sounds>().SetVolume(sound, 0);
    }

    protected override void OnDisable() => Stop();

    private void Look()
    {
        look = LookTime;
        var stars = policeManager.CurrentCriminalStars();
        bossManager.GetPresenters(bosses);
        wanted = bosses.Count > 0 ? fight : stars > 0 ? hunt : null;
        if (wanted is null) return;
        radio ??= World.Scenes.FindAll<SoundSource>().Find(static source => source.Style.Group == Mixer.Radio);
        if (radio is { IsPlaying: true }) wanted = null;
        if (playing != hunt || band is not { } players || heard == stars) return;
        for (var i = 0; i < joining.Length; i++)
            foreach (var part in joining[i]) players.Fade(part, i < Math.Max(stars, 1) ? 1 : 0);
        heard = stars;
    }

    private SoundClip Piece(string score) => SoundClip.Stream(score, () => band = new Band(Score.Load(score)));

    private void Stop()
    {
        if (sound != Sounds.None) World.Part<Sounds>().Stop(sound);
        (sound, playing, band, volume) = (Sounds.None, null, null, 0);
    }
}
