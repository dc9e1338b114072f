/*
 * Builds the screen for a quest's rewards around a GameRewardView, and the tile that shows one
 * reward. The view receives Tile as its prefab and an empty row as contentHolder, so the tree
 * itself contains no rewards. Dark is a separate backdrop for other callers, as Make uses
 * Evening.Ground.
 */
using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>The rewards for a quest.</summary>
[Screen(SceneNames.Mission)]
internal static class RewardScreen
{
    /// <summary>
    /// Sets up one tile with a picture, an amount and a name, whose parts are linked to a view from
    /// Prizes.View.
    /// </summary>
    public static readonly Template Tile = new("Reward tile", o =>
    {
        var view = Prizes.View();
        // The element has to be added first, because Need looks it up on the same object in the
        // next step.
        o.Add(new Element());
        o.Need<Element>().With(new Stack()).Add(Column(8, Fit.Middle,
            Icon("gift", 64, Colours.Sun).Out(out view.icon),
            Text("", Letters.Heading, Colours.Cream, Fit.Middle).Out(out view.amountLabel),
            Text("", Letters.Small, Colours.Quiet, Fit.Middle).Out(out Text name)).Pad(12, 20).Width(210).Height(186).On(Colours.Cream.Share(0.08f)));
        view.nameLabel = name;
        o.Add(view);
    });

    public static Element Make()
    {
        // Out fills this view while the tree is built, including texts for the deed, the ending
        // and the last word, which start empty.
        var view = new GameRewardView { itemViewPrefab = Tile };
        return Layers(
            Evening.Ground(),
            Column(0, Fit.Middle,
                Text("Done", Letters.Label, Colours.Sun).Enter(0),
                Text("", Letters.Heading, Colours.Cream, Fit.Middle).Out(out view.deedText).Widest(900).Enter(1),
                Text("Yours to keep", Letters.Title, Colours.Cream).Out(out view.yours).Enter(1),
                Column(12, Fit.Middle, Text("", Letters.Title, Colours.Cream, Fit.Middle).Out(out view.endingTitle),
                    Text("", Letters.Heading, Colours.Cream, Fit.Middle).Out(out view.lastWordText).Widest(1300)).Out(out view.ending).Enter(1),
                Gap(48),
                Row(24).Out(out view.contentHolder).Enter(3),
                Gap(48),
                Row(16, Button("Continue", "Enter").Width(300).Out(out view.closeButton),
                    Button("Marisol TV doubles it", "V", more: Icon("screen", 22, Colours.Quiet)).Width(400).Out(out view.adsButton)).Enter(6))
                .At(0.5f, 0.45f)).Named("Reward").With(view);
    }

    /// <summary>A dark background through which the city can still be seen.</summary>
    public static Element Dark() =>
        Element.New("Dark").Block().On(static (pen, place) => pen.Gradient(place, Colours.Ink.Share(0.62f), Colours.Ink.Share(0.88f)));
}
