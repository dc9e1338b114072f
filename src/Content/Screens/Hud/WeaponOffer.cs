/*
 * Builds the dialog in which the player buys a lent weapon or gives it back. Make lays the panel
 * over a veil and hands its texts, icons, buttons and the part about missing money to one
 * WeaponTestOfferPanelView, whose click methods the two buttons call. OnlyGems sits on the part
 * about missing money and shows the advice about gems according to the currency sign there.
 */
using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>Offers the weapon that was lent for a quest, for less than it costs in the shop.</summary>
[Screen(SceneNames.Mission, Order = 80)]
internal static class WeaponOffer
{
    public static Element Make()
    {
        var view = new WeaponTestOfferPanelView();
        var offer = Layers(
            QuestionDialog.Veil(),
            Panel(Column(0,
                Note("Keep it?"),
                Text("", Letters.Heading, Colours.Cream).Out(out view.weaponName),
                Gap(20),
                Layers(Icon("pistol", 190, Colours.Cream).Out(out view.weaponImage).At(0.5f, 0.5f)).Height(210),
                Gap(20),
                Row(16,
                    Row(10, Icon("cash", 38, Colours.Sun).Out(out Pictogram coin), Text("", Letters.Heading, Colours.Cream).Out(out view.newPriceText)),
                    Text("", Letters.Label, Colours.Quiet).Out(out view.oldPriceText)
                        .On(static (pen, place) => pen.Line(new(place.Left - 2, place.Middle.Y + 1),
                            new(place.Right + 2, place.Middle.Y + 1), Colours.Quiet, 2)),
                    Text("", Letters.Small, Colours.Quiet).Out(out view.discountText)),
                Column(4,
                    Row(8, Note("Still missing"), Icon("cash", 22, Colours.Sun).Out(out Pictogram missingCoin),
                        Text("", Letters.Small, Colours.Cream).Out(out view.missingText)),
                    Note("Achievements and daily tasks in the menu pay gems.").Out(out var source))
                        .With(new OnlyGems { Coin = missingCoin, Part = source }).Out(out view.missingPanel),
                Gap(10),
                Note("Once bought, it lies loaded in the shop. Choose it there."),
                Gap(24),
                Row(16, Button("Buy", "Enter", view.BuyButtonClick).Out(out view.buyButton).Grow(),
                    Button("Give it back", "Esc", view.ExitButtonClick).Out(out view.exitButton).Grow())))
                .Width(620).At(0.5f, 0.46f).Enter(0)).Named("Weapon offer").With(view);
        // Both variables are assigned while the tree above is built, so this must come after it.
        // The view gets the sign of the price first, then that of the missing sum.
        view.currencyImages = [coin, missingCoin];
        return offer;
    }

    /// <summary>Tells a player who lacks gems where he gets them.</summary>
    private sealed class OnlyGems : Behaviour
    {
        internal required Pictogram Coin;
        internal required Element Part;

        /// <summary>
        /// Compared in each frame, so a sign that is swapped later takes effect without a call from
        /// the view. With the cash sign that Make sets, the advice stays hidden.
        /// </summary>
        protected override void OnFrame() => Part.Show(Coin.Icon == Icons.Find("pearl"));
    }
}
