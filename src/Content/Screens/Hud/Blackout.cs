using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>Darkness with a word in it: death, and what else ends a stay.</summary>
[Screen(SceneNames.Mission, Order = 60)]
internal static class Blackout
{
    public static Element Make()
    {
        var view = new BlackoutPanelView();
        return Layers(
            Element.New("Dark").On(static (pen, place) => pen.Plate(place, new(0x0B0E1A), 0)).Out(out view.blinkPanelImg),
            Text("", Letters.Large(80), Colours.Cream, Fit.Middle).Out(out view.mainText).Out(out Element words).At(0.5f, 0.3f)) // above whoever lies in the middle
            .Named("Blackout").With(view)
            .Sized(size =>
            {
                view.mainText.Letters = size.X < 1500 ? Letters.Title : Letters.Large(80);
                // It comes from twice its size.
                words.Widest(size.X / 2 - Space.Edge);
            });
    }
}

/// <summary>Covers a quest that starts again.</summary>
[Screen(SceneNames.Mission, Order = 70)]
file static class BlackScreen
{
    public static Element Make() =>
        Element.New("Black screen", new BlackScreenView()).Block().On(static (pen, place) => pen.Plate(place, new(0x0B0E1A), 0));
}
