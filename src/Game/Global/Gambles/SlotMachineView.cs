namespace Ostrel.Zelkor.Global;

[PostResolveDependency(typeof(IStorageManager), typeof(ILocalizationManager))]
public sealed class SlotMachineView : TableView, ISlotMachineView
{
    private const float FirstReelSeconds = 1.5f, SecondsBetweenReels = 0.6f;
    private const int NoSound = -1;

    internal UiReelRotation[] reels = [];
    internal Element spinControl = null!, stopControl = null!;

    [Inject] private ISlotMachine slotMachine = null!;

    private readonly SlotSymbol[] combination = new SlotSymbol[3];
    private bool isRotating;
    private int rollSoundId = NoSound;

    protected override IGamble Game => slotMachine;
    protected override bool IsPlaying => isRotating;

    public override void PostResolved()
    {
        base.PostResolved();
        foreach (var reel in reels) reel.Stopped += () => SoundManager.PlayOneShotUI(SoundType.CasinoSlotStopRoll);
    }

    public override void Open()
    {
        base.Open();
        ShowControls();
    }

    internal void Spin()
    {
        if (!CanDeal || IsResting || Asks() || !slotMachine.GenerateCombination(combination)) return;
        isRotating = true;
        for (var i = 0; i < reels.Length; i++) reels[i].Rotate(combination[i], FirstReelSeconds + i * SecondsBetweenReels);
        SoundManager.PlayOneShotUI(SoundType.CasinoSlotSpin);
        rollSoundId = SoundManager.Play(SoundType.CasinoSlotRoll, 0);
        ShowControls();
        ClearResult();
    }

    internal void Stop()
    {
        foreach (var reel in reels) reel.StopRotation();
    }

    protected override void FinishAtOnce()
    {
        Stop();
        EndRound();
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (isRotating && Array.TrueForAll(reels, static reel => !reel.IsRotating)) EndRound();
    }

    protected override void OnCheck()
    {
        base.OnCheck();
        Require(reels.Length == combination.Length && spinControl is not null && stopControl is not null);
    }

    private void EndRound()
    {
        isRotating = false;
        if (rollSoundId != NoSound) SoundManager.Stop(rollSoundId);
        rollSoundId = NoSound;
        ShowControls();
        slotMachine.CheckCombination(combination);
    }

    private void ShowControls()
    {
        spinControl.Show(!isRotating);
        stopControl.Show(isRotating);
    }
}

/// <summary>A reel that runs down to its symbol and stops there.</summary>
public sealed class UiReelRotation : Behaviour
{
    private const float SymbolsInSecond = 13;
    private const int Symbols = 6;

    private float from, way, time, duration;

    public event Action? Stopped;

    public bool IsRotating { get; private set; }

    /// <summary>What the window shows. At a whole number it is the <see cref="SlotSymbol"/> with this number, in between it is a part of two symbols.</summary>
    public float Position { get; private set; } = (int)SlotSymbol.Seven;

    /// <summary>How blurred the symbols are: 0 at rest, 1 when nobody can recognise them.</summary>
    public float Blur => IsRotating ? 1 - time / duration : 0;

    public void Rotate(SlotSymbol target, float seconds) => Go(target, MathF.Round(SymbolsInSecond * seconds / Symbols) * Symbols, seconds);

    /// <summary>The reel turns to its symbol by the shortest way.</summary>
    public void StopRotation()
    {
        if (IsRotating) Go((SlotSymbol)(int)(MathF.Round(from + way) % Symbols), 0, 0.2f);
    }

    protected override void OnFrame()
    {
        if (!IsRotating) return;
        time = MathF.Min(duration, time + Time.UnscaledDelta);
        var left = 1 - time / duration;
        Position = (from + way * (1 - left * left)) % Symbols;
        if (time >= duration)
        {
            (Position, IsRotating) = (MathF.Round(from + way) % Symbols, false);
            Stopped?.Invoke();
        }
        Need<Element>().Redraw();
    }

    private void Go(SlotSymbol target, float turns, float seconds)
    {
        from = Position;
        way = ((int)target - from + Symbols) % Symbols + turns;
        (time, duration, IsRotating) = (0, seconds, true);
    }
}
