namespace Ostrel.Zelkor.Global;

/// <summary>Shows a short clip of the house's own.</summary>
public interface IAdClipView : IBean
{
    /// <summary>Tells whether it was seen to the end, when it closes.</summary>
    void Play(Action<bool> closed);
}

/// <summary>
/// Takes the place of an advertising network: whoever wants a reward sees a clip that came with the game. Nothing else is
/// ever shown, and nobody hears of it.
/// </summary>
public sealed class LocalAdService(IAdClipView clip) : IAdService
{
    public bool IsOnline => true;

    public void Initialize(string appId) { }
    public IAd Create(AdKind kind, string unitId) => new Ad(clip, kind == AdKind.Rewarded);

    private sealed class Ad(IAdClipView clip, bool hasClip) : IAd
    {
        public event Action? Loaded;
        public event Action? Failed { add { } remove { } }
        public event Action? Rewarded;
        public event Action? Closed;

        public bool IsLoaded { get; private set; }

        public void Load(string testDeviceID)
        {
            if (!hasClip) return;
            IsLoaded = true;
            Loaded?.Invoke();
        }

        public void Show()
        {
            IsLoaded = false;
            clip.Play(isSeen =>
            {
                if (isSeen) Rewarded?.Invoke();
                Closed?.Invoke();
            });
        }

        public void Destroy() => IsLoaded = false;
    }
}

/// <summary>The clip runs while the game rests, above everything else. Whoever leaves early gets nothing.</summary>
[PostResolveDependency]
public sealed class AdClipView : Behaviour, IAdClipView, IPostResolved, ITimeScaleChanger
{
    [Inject] private ITimeScaleManager timeScaleManager = null!;

    private Action<bool>? closed;
    private float left;

    internal Canvas rootCanvas = null!;
    internal Element picture = null!;
    internal Text countdown = null!;
    internal Button leaveButton = null!, doneButton = null!;

    /// <summary>Seconds until the reward.</summary>
    internal float length = 12;

    /// <summary>From 0 to 1.</summary>
    public float Progress => 1 - MathF.Max(0, left) / length;

    public void PostResolved()
    {
        leaveButton.Clicked += Close;
        doneButton.Clicked += Close;
    }

    public void Play(Action<bool> closed)
    {
        (this.closed, left) = (closed, length);
        rootCanvas.IsEnabled = true;
        timeScaleManager.Pause(this);
        ShowButtons();
    }

    protected override void OnCheck()
    {
        Require(length > 0);
        Require(rootCanvas is not null && picture is not null && countdown is not null && leaveButton is not null && doneButton is not null);
    }

    protected override void OnFrame()
    {
        if (left <= 0) return;
        left -= Time.UnscaledDelta;
        picture.Redraw();
        countdown.Write($"{MathF.Max(0, MathF.Ceiling(left)):F0}");
        if (left <= 0) ShowButtons();
    }

    private void Close()
    {
        var isSeen = left <= 0;
        (rootCanvas.IsEnabled, left) = (false, 0);
        timeScaleManager.Resume(this);
        Interlocked.Exchange(ref closed, null)?.Invoke(isSeen);
    }

    private void ShowButtons()
    {
        leaveButton.Element.Show(left > 0);
        countdown.Element.Show(left > 0);
        doneButton.Element.Show(left <= 0);
    }
}
