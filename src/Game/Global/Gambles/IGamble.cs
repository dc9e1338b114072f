namespace Ostrel.Zelkor.Global;

/// <summary>A game of the casino.</summary>
public interface IGamble : IBean
{
    /// <summary>The content id of what is staked and paid.</summary>
    string CurrencyType { get; }
    Icon? GetIcon();
    void StartGambling();

    /// <summary>Doubles the last prize for watching a video.</summary>
    void DoubleRewardClick();
    GambleType GetGambleType();
}

public enum GambleType
{
    SlotMachine = 0,
    BlackJack = 1,
    Poker = 2,
    WheelOfFortune = 3,
}

/// <summary>The games to choose from.</summary>
public interface IGamblesView : IView
{
    /// <summary>Opens the casino with the player before the table that he has just left.</summary>
    void Open(GambleType left);
}

/// <summary>A table whose prizes are written on it.</summary>
public interface IPrizeTable : IGamble
{
    /// <summary>What a line of the table pays for the chosen stake.</summary>
    int GetPrize(int line);
}

/// <summary>A line of such a table, with a prize for each stake of the ladder.</summary>
public abstract record PrizeLine(int[] Prizes)
{
    public int GetPrize(int bet, int[] ladder) => Array.IndexOf(ladder, bet) is >= 0 and var place && place < Prizes.Length ? Prizes[place] : 0;
}

/// <summary>The table of a game with stakes.</summary>
public interface ICurrentGambleView : IView
{
    /// <summary>Lets the player press what he can pay for.</summary>
    void InteractButtons();
    void ShowResult(int prize);
    void HighlightBets(int index);
    void HighlightCombination(int index);
    void ToggleAdsButton(bool show);
}

/// <summary>The stakes of the game that is open.</summary>
public interface IBetManager : IBean
{
    void Init(IGamble gamble, int[] bets, ICurrentGambleView currentGambleView);
    int[] GetBets();
    void ResetBet();

    /// <summary>Chooses a stake, unless the player cannot pay it.</summary>
    void SetCurrentBetByValue(int value);

    /// <summary>0 if no stake is chosen.</summary>
    int GetCurrentBetValue();
    int GetMaxBetValue();

    /// <summary>The next stake that the player can pay; after the last comes the first. 0 if he can pay none.</summary>
    int GetNextBetValue();

    /// <summary>Takes the chosen stake for a round; false if there is none or it cannot be paid.</summary>
    bool TakeStake();

    /// <summary>Sets what the player is paid if he leaves the round now. Before the first call, he would get his stake back.</summary>
    void Promise(int prize);

    /// <summary>Pays what the round has brought, which may be nothing.</summary>
    void Settle(int prize);
}
