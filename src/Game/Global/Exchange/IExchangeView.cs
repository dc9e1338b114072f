namespace Ostrel.Zelkor.Global;

/// <summary>Turns gems into money.</summary>
public interface IExchangeView : IView
{
    void Exchange();
    void Increase();
    void Decrease();
    void SetValueChanged();

    /// <summary>
    /// Opens with this number of gems. With <c>buyAfterExchange</c>, the exchange is followed by the purchase for which the money was short.
    /// </summary>
    void Open(int gemOutValue, bool buyAfterExchange);
    void UpdateView(int gemOutValue, int exchangeValue, int currentGemValue, int currentMoneyValue, int exchangeMoneyValue,
        int profitGemValue, int profitMoneyValue);
}

public interface IExchangeUIController : IUIController
{
    void Exchange(bool buyAfterExchange);

    /// <summary>Sets the number of gems, up to as many as the player has.</summary>
    void UpdateGemOutValue(int value);
    void Increase();
    void Decrease();

    /// <summary>The money for one gem.</summary>
    int GetExchangeValue();
}
