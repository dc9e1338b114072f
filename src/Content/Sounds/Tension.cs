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
    private Pieces pieces = null!;
    private SoundClip? playing, wanted;
    private SoundSource? radio;
    private int sound = Sounds.None, heard;
    private float volume, look;

    protected override void OnStart() => pieces = World.Single<Pieces>();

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
        wanted = bosses.Count > 0 ? pieces.Fight : stars > 0 ? pieces.Hunt : null;
        if (wanted is null) return;
        radio ??= World.Scenes.FindAll<SoundSource>().Find(static source => source.Style.Group == Mixer.Radio);
        if (radio is { IsPlaying: true }) wanted = null;
        if (playing != pieces.Hunt || pieces.Players is not { } players || heard == stars) return;
        for (var i = 0; i < joining.Length; i++)
            foreach (var part in joining[i]) players.Fade(part, i < Math.Max(stars, 1) ? 1 : 0);
        heard = stars;
    }

    private void Stop()
    {
        if (sound != Sounds.None) World.Part<Sounds>().Stop(sound);
        (sound, playing, volume, pieces.Players) = (Sounds.None, null, 0, null);
    }

    /// <summary>Once for all games: whatever has been played is remembered, and must not remember a game.</summary>
    private sealed class Pieces
    {
        public Pieces() => (Hunt, Fight) = (Piece("chase"), Piece("boss"));

        public SoundClip Hunt { get; }
        public SoundClip Fight { get; }
        public Band? Players { get; set; }

        /// <summary>The band has tuned up before it is called, or the first shot of a hunt would be felt.</summary>
        private SoundClip Piece(string score)
        {
            var next = Task.Run(TuneUp);
            return SoundClip.Stream(score, () =>
            {
                Players = next.GetAwaiter().GetResult();
                next = Task.Run(TuneUp);
                return Players;
            });

            Band TuneUp() => new(Score.Load(score));
        }
    }
}
