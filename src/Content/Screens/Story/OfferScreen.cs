using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>What can be begun here, and the key for it.</summary>
[Screen(SceneNames.Mission)]
internal static class OfferScreen
{
    public static Element Make()
    {
        var panel = new ActivityOfferPanel { button = new Button { Key = "E", TakesFocus = false } };
        return Layers(
            Plate(Row(16, Key("E", Cap.Loud), Icon("quest", 34, Colours.Sun).Out(out panel.icon), Column(0,
                Text("", Letters.Label, Colours.Cream).Out(out panel.description), Text("", Letters.Small, Colours.Cream).Out(out panel.reason).Widest(620).Show(false))), Ends.Both)
                .With(panel.button).Enter(0).UnlessCovered(belongsToHud: true).At(0.5f, 1).Out(out panel.panel)).Pad(0, 0, 0, 116).Named("Offer").With(panel);
    }
}
