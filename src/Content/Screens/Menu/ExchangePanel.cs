/*
 * Builds the panel that exchanges gems for money: the rate, the amounts, a slider with a minus and
 * a plus button, and the balances before and after. ExchangeView does the sums and gets the texts,
 * buttons and slider through its fields. Track and Step only draw the controls from their current
 * state.
 */
using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>Offers money for gems when a little is missing for a purchase.</summary>
[Screen(SceneNames.Global, Order = 80)]
internal static class ExchangePanel
{
    public static Element Make()
    {
        var view = new ExchangeView();
        // Made ahead of the tree, because the view also needs the label inside the button. No
        // action is given here: the view holds the button itself.
        var exchange = Button("Exchange", "Enter").Out(out view.exchangeButton);
        // The search includes inactive objects, so a hidden label is found too. The button must
        // have a Text.
        view.consequence = exchange.Object.Find<Text>(inactive: true)!;
        return Layers(
            QuestionDialog.Veil(),
            Panel(Column(0,
                Heading("Gems for money"),
                Gap(8),
                Row(8, Note("One gem is worth"), Icon("cash", 22, Colours.Sun), Text("", Letters.Small, Colours.Cream).Out(out view.exchangeValueText)),
                Gap(28),
                Row(16,
                    Row(10, Icon("pearl", 52, Colours.Sky), Text("", Letters.Title, Colours.Cream).Out(out view.exchangeGemText)),
                    Room(), Icon("forward", 34, Colours.Quiet), Room(),
                    Row(10, Icon("cash", 56, Colours.Sun), Text("", Letters.Title, Colours.Cream).Out(out view.exchangeMoneyText))),
                Gap(20),
                Row(12, Step("minus", "Minus", out view.minusButton), Track(view).Grow(), Step("plus", "Plus", out view.plusButton)),
                Gap(24),
                Row(0, Fit.Fill,
                    Balance("You have", out view.currentGemText, out view.currentMoneyText).Grow(),
                    Balance("Afterwards", out view.profitGemText, out view.profitMoneyText).Grow().Out(out view.profitContainer)),
                Gap(28),
                Row(16,
                    exchange.Grow(),
                    Button("Not now", "Esc", view.Close).Grow()))).Width(680).At(0.5f, 0.46f).Enter(0)).Named("Exchange").With(view);
    }

    private static Element Track(ExchangeView view)
    {
        // A step of 1 keeps the slider at whole numbers. It is the first to have the focus.
        var slider = view.exchangeSlider = new Slider { Step = 1, IsFirst = true };
        var track = Element.New("Track").Height(44).With(slider).On((pen, place) =>
        {
            var line = new Area(place.Left, place.Middle.Y - 5, place.Right, place.Middle.Y + 5);
            pen.Plate(line, Colours.Track, 5);
            // The knob is 28 wide, so its middle stays 14 away from both ends. On a track 428
            // wide, a share of 0.5 puts it at 14 + 400 * 0.5 = 214.
            var at = place.Left + 14 + (place.Width - 28) * slider.Share;
            // At a share of 0 no blue part is drawn, which would otherwise still reach 14 units
            // in.
            if (slider.Share > 0) pen.Plate(line with { Right = at }, Colours.Sky, 5);
            pen.Plate(Area.Around(new(at, place.Middle.Y), 28, 28), slider.IsFocused ? Colours.Sun : Colours.Cream, 14);
        });
        return track;
    }

    private static Element Step(string icon, string name, out Button button)
    {
        // A lambda cannot capture an out parameter, so press holds the same button for the
        // callbacks. Without focus of its own, the button leaves it on the slider.
        var press = button = new Button { TakesFocus = false };
        var sign = Row(0, Room(), Icon(icon, 24, Colours.Cream), Room()).Width(52).Height(44).Named(name).With(press)
            .On((pen, place) => pen.Plate(place, Colours.Cream.Share(press.IsHovered ? 0.2f : 0.1f)));
        // A button that cannot be used, for example at the end of the range, fades to 0.4.
        press.Look(() => sign.Opacity(press.IsInteractable ? 1 : 0.4f));
        return sign;
    }

    /// <summary>
    /// Used for both balances, before and after, so that their columns look alike. The texts start
    /// empty and are handed out for the view to fill.
    /// </summary>
    private static Element Balance(string title, out Text gems, out Text money) => Column(6, Note(title),
        Row(10, Icon("pearl", 24, Colours.Sky), Text("", Letters.Label, Colours.Cream).Out(out gems), Gap(12), Icon("cash", 26, Colours.Sun),
            Text("", Letters.Label, Colours.Cream).Out(out money)));
}
