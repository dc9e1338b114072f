namespace Ostrel.Zelkor.Global;

/// <summary>Pays the player for watching a video.</summary>
public interface IFreeCurrencyView : IView
{
    /// <summary>Opens on this tab, or turns to it.</summary>
    void Open(FreeCurrencyTab tab);
}

public enum FreeCurrencyTab
{
    Credits = 0,
    Gems = 100,
}
