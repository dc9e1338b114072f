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

public interface IGamblesView : IView;
