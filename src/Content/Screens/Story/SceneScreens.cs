using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>Small things on the picture of the city that belong to stories.</summary>
internal static class SceneScreens
{
    /// <summary>All that is on the screen during a cut scene.</summary>
    public static Element Skip()
    {
        var view = new CutsceneView { skipButton = new Button { Key = "Space", TakesFocus = false } };
        return Layers(Hint("Space", "Skip").Pad(22, 14).On(Colours.Plate).With(view.skipButton).Enter(0).At(0.97f, 0.96f)).Named("Cut scene").With(view);
    }

    /// <summary>What can be begun here, and the key for it.</summary>
    public static Element Offer()
    {
        var panel = new ActivityOfferPanel { button = new Button { Key = "E", TakesFocus = false } };
        return Layers(
            Plate(Row(16, Key("E", Cap.Loud), Icon("quest", 34, Colours.Sun).Out(out panel.icon), Text("", Letters.Label, Colours.Cream).Out(out panel.description)), Ends.Both)
                .With(panel.button).Enter(0).UnlessCovered().At(0.5f, 1).Out(out panel.panel)).Pad(0, 0, 0, 116).Named("Offer").With(panel);
    }
}
