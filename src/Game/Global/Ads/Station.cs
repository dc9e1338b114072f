namespace Ostrel.Zelkor.Global;

/// <summary>
/// Marisol TV, the city's television station. Its spots are the advertisements of the game: the player is paid or helped for watching them.
/// </summary>
public interface IStation : IBean
{
    /// <summary>True unless the day's spots are used up, the last one has just ended, or the first quest still runs.</summary>
    bool HasSpot { get; }

    /// <summary>Seconds until the next spot may run; infinite if there is none left today.</summary>
    float Pause { get; }

    /// <summary>Tells in the player's language when the next spot may run. Empty if there is no pause.</summary>
    string SayWhen();

    /// <summary>Whether the player has seen any spot yet.</summary>
    bool IsKnown { get; }

    /// <summary>Begins the same pause as the end of a spot.</summary>
    void Rest();

    /// <summary>Runs a spot. When it closes, the action is told whether the player has seen it to the end.</summary>
    void Play(Action<bool> closed);
}

/// <summary>A spot runs while the game rests, above everything else. A player who leaves early gets nothing, and the spot stays for later.</summary>
[PostResolveDependency(typeof(IPreferenceManager))]
public sealed class Station : Behaviour, IStation, IPostResolved, ITimeScaleChanger, ISoundPauseChanger
{
    private const int SpotsADay = 4;
    private const string SoonKey = "Back on air in {0} min", TomorrowKey = "That was all for today. More tomorrow.";

    [Inject] private ITimeScaleManager timeScaleManager = null!;
    [Inject] private ITimeManager timeManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private ITutorialManager tutorialManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;

    private readonly List<int> sounds = [];
    private Studio? studio;
    private Action<bool>? closed;
    private float left, lastEnd = float.NegativeInfinity;

    /// <summary>The day of each spot that was seen.</summary>
    private List<int> seenDays = [];

    internal Canvas rootCanvas = null!;
    internal Image picture = null!;
    internal Text place = null!, promise = null!, truth = null!, countdown = null!;
    internal Button leaveButton = null!, doneButton = null!;

    /// <summary>Seconds from the beginning of a spot.</summary>
    internal float
        length = 10, // until the player can take the reward
        turn = 5.6f; // until the second line of text appears, which contradicts the first one

    /// <summary>Seconds of real time between two spots.</summary>
    internal float rest = 120;

    public bool HasSpot => studio.IsAlive && !tutorialManager.IsTutorialActive() && Pause <= 0;
    public float Pause => IsLeft() ? MathF.Max(0, RestLeft) : float.PositiveInfinity;
    public bool IsKnown => seenDays.Count > 0;

    private float RestLeft => lastEnd + rest - Time.UnscaledNow;

    public void PostResolved()
    {
        seenDays = preferenceManager.LoadValue(StationKeysContainer.SeenDays, new List<int>());
        leaveButton.Clicked += Close;
        doneButton.Clicked += Close;
    }

    public string SayWhen() => Pause switch
    {
        float.PositiveInfinity => localizationManager.Translate(TomorrowKey),
        > 0 and var seconds => string.Format(null, localizationManager.Translate(SoonKey), (int)MathF.Ceiling(seconds / 60)),
        _ => "",
    };

    public void Rest() => lastEnd = Time.UnscaledNow;

    public void Play(Action<bool> closed)
    {
        var spot = studio!.spots[seenDays.Count % studio.Count];
        (this.closed, left) = (closed, length);
        (place.Value, promise.Value, truth.Value) = (localizationManager.Translate(spot.Place),
            localizationManager.Translate(spot.Promise), localizationManager.Translate(spot.Truth));
        picture.Picture = studio.Roll(spot, rootCanvas.Screen);
        sounds.Add(soundManager.Play(spot.Bed, 0));
        // Pages that stop the game have music of their own.
        if (!timeScaleManager.IsPause()) sounds.Add(soundManager.Play(spot.Tune, 0));
        (rootCanvas.IsEnabled, rootCanvas.HidesScene) = (true, true);
        timeScaleManager.Pause(this);
        soundManager.SetPause(this, true);
        ShowState();
    }

    internal void Join(Studio studio) => this.studio = studio;

    protected override void OnCheck()
    {
        Require(length > turn && turn > 0);
        Require(rootCanvas is not null && picture is not null && place is not null && promise is not null && truth is not null);
        Require(countdown is not null && leaveButton is not null && doneButton is not null);
    }

    protected override void OnFrame()
    {
        if (left <= 0) return;
        left -= Time.WatchedDelta;
        countdown.Write($"{MathF.Max(0, MathF.Ceiling(left)):F0}");
        ShowState();
    }

    private void ShowState()
    {
        truth.Element.Show(left <= length - turn);
        leaveButton.Element.Show(left > 0);
        countdown.Element.Show(left > 0);
        doneButton.Element.Show(left <= 0);
    }

    private void Close()
    {
        var isSeen = left <= 0;
        (rootCanvas.IsEnabled, rootCanvas.HidesScene, left, picture.Picture) = (false, false, 0, null);
        foreach (var sound in sounds) soundManager.Stop(sound);
        sounds.Clear();
        if (studio.IsAlive) studio.Cut();
        timeScaleManager.Resume(this);
        soundManager.SetPause(this, false);
        if (isSeen) NoteToday();
        Rest();
        Interlocked.Exchange(ref closed, null)?.Invoke(isSeen);
    }

    /// <summary>Whether there is a spot left today. All past days are kept, so the player gets no new spots by setting the clock back.</summary>
    private bool IsLeft()
    {
        if (!timeManager.GetServerTime(out var now)) return false;
        var (today, count) = (DateOnly.FromDateTime(now).DayNumber, 0);
        foreach (var day in seenDays)
            if (day == today) count++;
        return count < SpotsADay;
    }

    private void NoteToday()
    {
        if (!timeManager.GetServerTime(out var now)) return;
        seenDays.Add(DateOnly.FromDateTime(now).DayNumber);
        preferenceManager.SaveValue(StationKeysContainer.SeenDays, seenDays);
    }
}
