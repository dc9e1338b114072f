using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>Offers a small reward for watching ten seconds of television.</summary>
[Screen(SceneNames.Global)]
internal static class FreeCurrencyPage
{
    public static Element Make()
    {
        var view = new FreeCurrencyPanel
        {
            moneySprite = Icons.Find("cash"), gemSprite = Icons.Find("pearl"), moneyColour = Colours.Sun, gemColour = Colours.Sky, tabs = new Selection(),
        };
        var shine = Element.New("Shine", new ShineAnimation { animCurve = Curve.Linear((0, -0.2f), (1.1f, 1.2f), (3, 1.2f)) });
        return Layers(
            Evening.Ground(),
            Page("Something for free", Row(0, Tabs(view.tabs, "Money", "Gems"), Room(), Owned.Purse(outlivesScenes: true)),
                Layers(Panel(Column(0, Fit.Middle,
                    Layers(
                        Row(20, Icon("pearl", 120, Colours.Sky).Out(out view.IconImage), Text("", Letters.Poster, Colours.Cream).Out(out view.CurrencyText))
                            .At(0.5f, 0.5f),
                        shine.Out(out view.LinesAnimation)).Height(220).Width(560),
                    Gap(20),
                    Text("Marisol TV pays whoever stays to the end.", Letters.Plain, Colours.Quiet, Fit.Middle),
                    Gap(28),
                    Row(12, Icon("clock", 26, Colours.Sun), Note("").Out(out view.WaitText)).Out(out view.SandWatch),
                    Gap(12),
                    Button("Watch", "Enter", view.AdsClicked).Width(420).Out(out view.Button))).Width(720).At(0.5f, 0.4f)))).Named("Free currency").With(view);
    }
}
