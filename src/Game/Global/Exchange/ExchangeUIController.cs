/*
 * Works out and carries out an exchange of gems for money. OnOpen reads the balances,
 * UpdateGemOutValue holds the chosen number within them and repaints the view, and Exchange books
 * both sides. The money and profit figures are computed from the three fields at each read, so
 * these must be up to date first.
 */
namespace Ostrel.Zelkor.Global;

[PostResolveDependency(typeof(IStorageManager))]
public sealed class ExchangeUIController : BaseUIController, IExchangeUIController, IPostResolved
{
    /// <summary>The money for one gem.</summary>
    internal int exchangeValue = 1;

    /// <summary>How many gems one press adds.</summary>
    internal int stepValue = 1;

    [Inject] private IExchangeView exchangeView = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IShopUIController shopUiController = null!;

    private int currentGemValue, currentMoneyValue, gemOutValue;

    /// <summary>
    /// Multiplied in long and capped so that the new balance still fits an int: with 5 left to
    /// int.MaxValue, an exchange worth 10 yields 5.
    /// </summary>
    private int ExchangeMoneyValue => (int)Math.Min((long)exchangeValue * gemOutValue, int.MaxValue - currentMoneyValue);
    private int ProfitGemValue => currentGemValue - gemOutValue;
    private int ProfitMoneyValue => currentMoneyValue + ExchangeMoneyValue;

    public void PostResolved() { }

    public override void OnOpen()
    {
        base.OnOpen();
        ReadBalances();
    }

    public override void OnClose()
    {
        base.OnClose();
        (currentGemValue, currentMoneyValue, gemOutValue) = (0, 0, 0);
    }

    public void Exchange(bool buyAfterExchange)
    {
        // Something may have been earned or spent since the panel opened.
        ReadBalances();
        gemOutValue = Math.Min(gemOutValue, currentGemValue);
        if (gemOutValue <= 0) return;
        // Both amounts are fixed before the first booking, and the money is booked before a
        // purchase follows.
        var (gems, money) = (gemOutValue, ExchangeMoneyValue);
        storageManager.ChangeItemCount(SelectiveStringTagsContainer.Gems, -gems, false);
        storageManager.ChangeItemCount(SelectiveStringTagsContainer.DefaultCurrency, money, true);
        exchangeView.Close();
        if (buyAfterExchange) shopUiController.BuyItemAfterExchange(true);
    }

    public void UpdateGemOutValue(int value)
    {
        gemOutValue = Math.Clamp(value, 0, currentGemValue);
        exchangeView.UpdateView(gemOutValue, exchangeValue, currentGemValue, currentMoneyValue, ExchangeMoneyValue, ProfitGemValue, ProfitMoneyValue);
    }

    /// <summary>
    /// The sum may leave the range, as the clamp corrects it: with 7 gems and a step of 5, 5 goes
    /// to 7 and then back to 2.
    /// </summary>
    public void Increase() => UpdateGemOutValue(gemOutValue + stepValue);
    public void Decrease() => UpdateGemOutValue(gemOutValue - stepValue);
    public int GetExchangeValue() => exchangeValue;

    protected override void OnCheck() => Require(exchangeValue > 0 && stepValue > 0);

    private void ReadBalances() => (currentGemValue, currentMoneyValue) = (storageManager.Gems, storageManager.Money);
}
