using System.Globalization;

namespace Ostrel.Zelkor.Global;

/// <summary>The common part of the tables with stakes: the ladder of bets, and the display of the result.</summary>
public abstract class TableView : BaseView, ICurrentGambleView, IBackButtonListener, IAppListener
{
    private const float EmitDelay = 0.1f;
    private const int EmitCount = 10;

    /// <summary>Seconds in which a hasty second press, after the last card, does not bet again.</summary>
    private const float RestAfterRound = 0.5f;

    internal TextViewGambleResult resultText = null!;
    internal Sparks winParticles = null!;
    internal Element adsButton = null!;
    internal Button dealButton = null!, stepBetButton = null!, maxBetButton = null!;
    internal BetHighlighter[] betHighlighters = [];
    internal CombinationHighlighter[] combinationHighlighters = [];

    [Inject] protected ISoundManager SoundManager = null!;
    [Inject] protected IBetManager BetManager = null!;
    [Inject] private IGamblesView gamblesView = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IAdsManager adsManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;

    /// <summary>Whether the player has been asked to confirm a stake of all his money.</summary>
    private bool isAsked;

    private int leftToEmit;
    private float emitTimer, restsUntil;

    protected abstract IGamble Game { get; }

    /// <summary>Whether a stake lies on the table.</summary>
    protected abstract bool IsPlaying { get; }

    protected virtual bool CanDeal => !IsPlaying && BetManager.GetCurrentBetValue() is > 0 and var bet && Owned >= bet;
    protected bool IsResting => Time.UnscaledNow < restsUntil;

    public override IUIController? GetCurrentController() => null;
    public override ViewType GetViewType() => ViewType.Content;

    public override void PostResolved()
    {
        base.PostResolved();
        resultText.Init(localizationManager);
        storageManager.AddListener<StorageChangeCountEvent>(OnCountChanged, EventContextType.Global);
    }

    public override void Open()
    {
        base.Open();
        adsManager.ToggleBanner(false);
        resultText.Clear();
        ToggleAdsButton(false);
        (leftToEmit, restsUntil, isAsked) = (0, 0, false);
        HighlightCombination(-1);
    }

    /// <summary>A running round is played to its end, so that looking at something else costs no stake.</summary>
    public override void Close()
    {
        var wasOpen = this.IsAlive && IsOpened;
        base.Close();
        if (!wasOpen) return;
        if (IsPlaying) FinishAtOnce();
        adsManager.ToggleBanner(true);
    }

    public void BackButtonClicked(bool isSceneContext)
    {
        if (IsPlaying) resultText.Stay();
        else gamblesView.Open(Game.GetGambleType());
    }

    /// <summary>Quitting ends the round as well, so that nobody gets his stake back that way.</summary>
    void IAppListener.OnQuit()
    {
        if (IsPlaying) FinishAtOnce();
    }

    public virtual void InteractButtons()
    {
        stepBetButton.IsInteractable = maxBetButton.IsInteractable = !IsPlaying && BetManager.GetMaxBetValue() > 0;
        dealButton.IsInteractable = CanDeal;
    }

    public void HighlightBets(int index)
    {
        foreach (var lamp in betHighlighters) lamp.HighlightBet(index);
        for (var i = 0; i < combinationHighlighters.Length; i++)
            combinationHighlighters[i].prizeText.Value = Game is IPrizeTable table ? OstrelUtils.FormatNumber(table.GetPrize(i)) : "";
    }

    public void HighlightCombination(int index)
    {
        foreach (var lamp in combinationHighlighters) lamp.HighlightWinCombination(index);
    }

    public void ToggleAdsButton(bool show) => adsButton.Show(show);

    public virtual void ShowResult(int prize) => ShowResult(prize, isDraw: false);

    /// <summary>Asks once before the player stakes all that he has; the second press confirms it.</summary>
    protected bool Asks()
    {
        var (bet, least) = (BetManager.GetCurrentBetValue(), BetManager.GetBets()[0]);
        if (isAsked || IsPlaying || bet <= least || Owned - bet >= least) return false;
        isAsked = true;
        resultText.AskForAll();
        return true;
    }

    protected void ShowResult(int prize, bool isDraw)
    {
        if (!IsOpened) return;
        restsUntil = Time.UnscaledNow + RestAfterRound;
        if (isDraw)
        {
            resultText.Draw();
        }
        else if (prize > 0)
        {
            resultText.Win(prize);
            SoundManager.PlayOneShotUI(SoundType.CasinoCoinWin);
            (leftToEmit, emitTimer) = (EmitCount, 0);
        }
        else
        {
            resultText.Lose();
            SoundManager.PlayOneShotUI(SoundType.CasinoSlotWrong);
        }
        if (Owned < BetManager.GetCurrentBetValue()) BetManager.SetCurrentBetByValue(BetManager.GetMaxBetValue());
        else InteractButtons();
    }

    internal void MakeStepBet() => Bet(BetManager.GetNextBetValue());
    internal void MakeMaxBet() => Bet(BetManager.GetMaxBetValue());

    /// <summary>Called when the player presses a step of the ladder.</summary>
    internal void MakeBet(int index) => Bet(BetManager.GetBets()[index]);
    internal void DoubleRewardClick() => Game.DoubleRewardClick();

    protected abstract void FinishAtOnce();

    /// <summary>Removes the result of the last round, because a new one begins.</summary>
    protected void ClearResult()
    {
        resultText.Clear();
        (leftToEmit, isAsked) = (0, false);
        winParticles.Clear();
        ToggleAdsButton(false);
        HighlightCombination(-1);
        InteractButtons();
    }

    protected override void OnFrame()
    {
        if (leftToEmit == 0) return;
        emitTimer += Time.UnscaledDelta;
        if (emitTimer < EmitDelay) return;
        (emitTimer, leftToEmit) = (emitTimer - EmitDelay, leftToEmit - 1);
        winParticles.Emit();
    }

    protected override void OnCheck() => Require(resultText is not null && winParticles is not null && adsButton is not null && dealButton is not null
        && stepBetButton is not null && maxBetButton is not null);

    private int Owned => storageManager.GetItemCount(Game.CurrencyType);

    private void Bet(int value)
    {
        if (IsPlaying || Owned < value) return;
        isAsked = false;
        SoundManager.PlayOneShotUI(SoundType.CasinoSlotBet);
        BetManager.SetCurrentBetByValue(value);
    }

    private void OnCountChanged(StorageEventParametrs change)
    {
        if (IsOpened && change.ItemId == Game.CurrencyType) InteractButtons();
    }
}

/// <summary>A step of the ladder; the chosen one is lit.</summary>
public sealed class BetHighlighter : Behaviour
{
    internal int index;

    public bool IsLit { get; private set; }

    public void HighlightBet(int index)
    {
        IsLit = index == this.index;
        Need<Element>().Redraw();
    }
}

/// <summary>A line of the prize table; the one that has won glows.</summary>
public sealed class CombinationHighlighter : Behaviour
{
    internal int index;
    internal Text prizeText = null!;

    private float time;

    public bool IsLit { get; private set; }

    /// <summary>0 to 1 and back, once a second.</summary>
    public float Glow => IsLit ? MathF.Sin(time * MathF.PI) : 0;

    public void HighlightWinCombination(int index)
    {
        (IsLit, time) = (index == this.index, 0);
        Need<Element>().Redraw();
    }

    protected override void OnCheck() => Require(prizeText is not null);

    protected override void OnFrame()
    {
        if (!IsLit) return;
        time = (time + Time.UnscaledDelta) % 1;
        Need<Element>().Redraw();
    }
}

/// <summary>How the round has ended.</summary>
public sealed class TextViewGambleResult : Behaviour
{
    private const string WonText = "Casino/Won", LoseText = "Casino/Lost", DrawText = "Casino/Draw", StayText = "Casino/Stay", AllText = "Casino/All";

    internal Text text = null!;
    internal Colour winColor, loseColor, drawColor;

    private ILocalizationManager localizationManager = null!;

    public void Init(ILocalizationManager localizationManager) => this.localizationManager = localizationManager;

    public void Win(int prize) =>
        Say(string.Format(CultureInfo.InvariantCulture, localizationManager.Translate(WonText), OstrelUtils.FormatNumber(prize)), winColor);
    public void Lose() => Say(localizationManager.Translate(LoseText), loseColor);
    public void Draw() => Say(localizationManager.Translate(DrawText), drawColor);
    public void Stay() => Say(localizationManager.Translate(StayText), drawColor);
    public void AskForAll() => Say(localizationManager.Translate(AllText), drawColor);
    public void Clear() => text.Value = "";

    protected override void OnCheck() => Require(text is not null);

    private void Say(string value, Colour colour) => (text.Value, text.Colour) = (value, colour);
}
