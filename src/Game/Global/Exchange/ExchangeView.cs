/*
 * Shows the exchange panel and passes slider and button input to the controller, which keeps the
 * amount and answers through UpdateView. Each change thus takes the same round trip, and the view
 * has no field for the amount. What it does keep is whether a purchase follows, set by Open and
 * handed over by Exchange.
 */
namespace Ostrel.Zelkor.Global;

[PostResolveDependency]
public sealed class ExchangeView : BaseView, IExchangeView
{
    internal Slider exchangeSlider = null!;
    internal Button plusButton = null!, minusButton = null!, exchangeButton = null!;

    /// <summary>What the player will own afterwards.</summary>
    internal Element profitContainer = null!;
    internal Text exchangeGemText = null!, exchangeMoneyText = null!, profitGemText = null!, profitMoneyText = null!;
    internal Text currentGemText = null!, currentMoneyText = null!, exchangeValueText = null!;

    /// <summary>Says on the button whether the purchase follows.</summary>
    internal Text consequence = null!;

    [Inject] private IExchangeUIController controller = null!;
    [Inject] private ILocalizationManager localizationManager = null!;

    private bool buyAfterExchange, isPainting;

    public override IUIController? GetCurrentController() => controller;
    public override ViewType GetViewType() => ViewType.PopUp;

    public override void PostResolved()
    {
        base.PostResolved();
        exchangeSlider.Changed += _ => SetValueChanged();
        plusButton.Clicked += Increase;
        minusButton.Clicked += Decrease;
        exchangeButton.Clicked += Exchange;
    }

    public void Open(int gemOutValue, bool buyAfterExchange)
    {
        // Opening comes first, because UpdateGemOutValue limits the number to the balance that the
        // controller reads in OnOpen; with a balance of 0 it would become 0.
        Open();
        controller.UpdateGemOutValue(gemOutValue);
        this.buyAfterExchange = buyAfterExchange;
        consequence.Value = localizationManager.Translate(buyAfterExchange ? "Buy" : "Exchange");
    }

    public void Exchange() => controller.Exchange(buyAfterExchange);
    public void Increase() => controller.Increase();
    public void Decrease() => controller.Decrease();

    public void SetValueChanged()
    {
        // The cast drops the fraction, so 3.7 counts as 3 gems.
        if (!isPainting) controller.UpdateGemOutValue((int)exchangeSlider.Value);
    }

    public void UpdateView(int gemOutValue, int exchangeValue, int currentGemValue, int currentMoneyValue, int exchangeMoneyValue,
        int profitGemValue, int profitMoneyValue)
    {
        // Setting the slider can raise Changed. The flag stops SetValueChanged from sending a
        // half-written state back to the controller and so starting another UpdateView.
        isPainting = true;
        (exchangeSlider.Min, exchangeSlider.Max, exchangeSlider.Value) = (0, currentGemValue, gemOutValue);
        isPainting = false;
        exchangeButton.IsInteractable = gemOutValue > 0;
        profitContainer.Opacity(gemOutValue > 0 ? 1 : 0);
        plusButton.IsInteractable = gemOutValue < currentGemValue;
        minusButton.IsInteractable = gemOutValue > 0;
        // Disabled only when neither direction is open, which is the case with 0 gems. With 4 of 4
        // chosen, plus is off but the slider can still go down.
        exchangeSlider.IsInteractable = plusButton.IsInteractable || minusButton.IsInteractable;
        Say(currentGemText, currentGemValue);
        Say(currentMoneyText, currentMoneyValue);
        Say(exchangeValueText, exchangeValue);
        Say(exchangeGemText, gemOutValue);
        Say(exchangeMoneyText, exchangeMoneyValue);
        Say(profitGemText, profitGemValue);
        Say(profitMoneyText, profitMoneyValue);

        static void Say(Text text, int amount) => text.Value = OstrelUtils.FormatNumber(amount);
    }

    protected override void OnCheck() =>
        Require(exchangeSlider is not null && plusButton is not null && minusButton is not null && exchangeButton is not null && consequence is not null);
}
