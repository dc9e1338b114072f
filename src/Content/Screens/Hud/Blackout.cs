using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>A dark screen with a word, for when the player has died or a visit is over.</summary>
[Screen(SceneNames.Mission, Order = 60)]
internal static class Blackout
{
    public static Element Make()
    {
        var view = new BlackoutPanelView();
        return Layers(
            Element.New("Dark").On(static (pen, place) => pen.Plate(place, new(0x0B0E1A), 0)).Out(out view.blinkPanelImg),
            // above the player, who lies in the middle
            Column(12,
                Text("", Letters.Large(80), Colours.Cream, Fit.Middle).Out(out view.mainText),
                Text("", Letters.Heading, Colours.Cream, Fit.Middle).Out(out view.reasonText)).Out(out view.words).At(0.5f, 0.3f))
            .Named("Blackout").With(view)
            .Sized(size =>
            {
                view.mainText.Letters = size.X < 1500 ? Letters.Title : Letters.Large(80);
                // The words begin at twice their size, and must fit then, too.
                view.words.Widest(size.X / 2 - Space.Edge);
            });
    }
}

/// <summary>Hides the city while a quest starts again.</summary>
[Screen(SceneNames.Mission, Order = 70)]
file static class BlackScreen
{
    public static Element Make() =>
        Element.New("Black screen", new BlackScreenView()).Block().On(static (pen, place) => pen.Plate(place, new(0x0B0E1A), 0));
}
