namespace Ostrel.Zelkor.Content;

/// <summary>
/// The music of the game: a quiet piece from time to time, a piece for chases with more instruments for every
/// star, one for bosses, and jazz in the casino. There is no music while the radio is on.
/// </summary>
internal sealed class Tension : Behaviour, IBean
{
    /// <summary>How fast the volume of the music changes, in shares of the full volume a second.</summary>
    private const float
        Rise = 0.9f,
        Fall = 0.25f,
        Hush = 4; // when a menu opens

    private const float LookTime = 0.5f;

    /// <summary>The volume of the music, as a multiple of the usual one.</summary>
    private const float
        Hunt = 1.1f, // in a chase with one star
        PerStar = 1.2f, // times louder for each further star
        Boss = 1.4f,
        Calm = 0.38f, // in quiet streets
        Hall = 0.5f; // in the casino

    /// <summary>Seconds without music between two quiet pieces.</summary>
    private const float
        DayPause = 300,
        NightPause = 110,
        FirstPause = 75; // before the first one

    private static readonly SoundStyle style = SoundSources.StyleOf(SoundSources.Find("music")) with { Group = Mixer.Score };

    /// <summary>The instruments that are added with each star.</summary>
    private static readonly string[][] joining = [["hat", "bass", "ostinato", "wah"], ["kick", "snare"],
        ["growl", "upper", "big", "crash"], ["brass", "horn", "alarm"]];

    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private IBossManager bossManager = null!;
    [Inject] private IMenuToolbarView menu = null!;

    private readonly Dictionary<int, IBaseNPCPresenter> bosses = [];
    private Pieces pieces = null!;
    private SoundClip? playing, wanted;
    private SoundSource? radio;
    private SkyView? sky;
    private int sound = Sounds.None, stars, heard;
    private float volume, force, look, silence = FirstPause;

    protected override void OnStart() => pieces = World.Single<Pieces>();

    protected override void OnFrame()
    {
        look -= Time.Delta;
        if (look <= 0) Look();
        var isOn = wanted is not null && wanted == playing;
        // Menus have their own music, so this music stops there. In other pauses it goes on.
        var isHushed = Time.Scale == 0 && menu.IsActive();
        var (goal, speed) = isHushed ? (0, Hush) : isOn ? (1, Rise) : (0f, Fall);
        volume = Maths.MoveTowards(volume, goal, Time.UnscaledDelta * speed);
        force = Maths.MoveTowards(force, ForceOf(playing), Time.UnscaledDelta * Rise);
        if (sound != Sounds.None) World.Part<Sounds>().SetVolume(sound, volume * force);
        if (volume > 0 || isOn) return;
        Stop();
        // The theme that is heard while a scene is loaded fades out first.
        if (wanted is null || isHushed || World.Part<Sounds>().Playing.Contains(Overture.Theme.Name)) return;
        (playing, heard, force) = (wanted, -1, ForceOf(wanted));
        // Quiet pieces are played once, the others are repeated.
        sound = World.Part<Sounds>().Play(playing, playing == pieces.Calm ? style with { Loops = false } : style);
        World.Part<Sounds>().SetVolume(sound, 0);
    }

    protected override void OnDisable() => Stop();

    private float ForceOf(SoundClip? piece) =>
        piece == pieces.Hunt ? Hunt * MathF.Pow(PerStar, Math.Max(0, stars - 1)) : piece == pieces.Fight ? Boss : piece == pieces.Calm ? Calm : Hall;

    private void Look()
    {
        look = LookTime;
        stars = policeManager.CurrentCriminalStars();
        bossManager.GetPresenters(bosses);
        wanted = bosses.Count > 0 ? pieces.Fight : stars > 0 ? pieces.Hunt
            : World.Scenes.Find(SceneNames.CasinoHall) is { IsLoaded: true } ? pieces.Lounge : Rest();
        if (wanted is null) return;
        radio ??= World.Scenes.FindAll<SoundSource>().Find(static source => source.Style.Group == Mixer.Radio);
        if (radio is { IsPlaying: true }) wanted = null;
        if (playing != pieces.Hunt || pieces.Players is not { } players || heard == stars) return;
        for (var i = 0; i < joining.Length; i++)
            foreach (var part in joining[i]) players.Fade(part, i < Math.Max(stars, 1) ? 1 : 0);
        heard = stars;
    }

    /// <summary>The quiet piece, if it is playing or if it is time for the next one; otherwise null.</summary>
    private SoundClip? Rest()
    {
        if (playing == pieces.Calm && World.Part<Sounds>().IsPlaying(sound)) return pieces.Calm;
        if (playing == pieces.Calm)
        {
            sky ??= World.Scenes.Find(SceneNames.PortMarisol)?.Find<SkyView>();
            silence = sky?.Hour is > 6 and < 20 ? DayPause : NightPause;
        }
        silence -= LookTime;
        return silence > 0 ? null : pieces.Calm;
    }

    private void Stop()
    {
        if (sound != Sounds.None) World.Part<Sounds>().Stop(sound);
        (sound, playing, volume, pieces.Players) = (Sounds.None, null, 0, null);
    }

    /// <summary>The pieces. They are kept for the whole run, so that the same piece is not played again too soon.</summary>
    private sealed class Pieces
    {
        /// <summary>Chooses where the music of a chase begins, so that chases do not all sound the same.</summary>
        private readonly RandomSource chance = new(19);

        public Pieces() => (Hunt, Fight, Calm, Lounge) = (Piece("chase", beginsAnywhere: true), Piece("boss"), Audio.Music("calm"), Audio.Music("lounge"));

        public SoundClip Hunt { get; }
        public SoundClip Fight { get; }
        public SoundClip Calm { get; }
        public SoundClip Lounge { get; }
        public Band? Players { get; set; }

        /// <summary>A piece whose beginning is calculated beforehand. Otherwise the game would stop for a moment when a chase begins.</summary>
        private SoundClip Piece(string name, bool beginsAnywhere = false)
        {
            var next = Task.Run(TuneUp);
            return SoundClip.Stream(name, () =>
            {
                Players = next.GetAwaiter().GetResult();
                next = Task.Run(TuneUp);
                return Players;
            });

            Band TuneUp()
            {
                var score = Score.Load(name);
                var band = new Band(score);
                return beginsAnywhere ? band.From(chance.Range(0, score.Order.Count)) : band;
            }
        }
    }
}
