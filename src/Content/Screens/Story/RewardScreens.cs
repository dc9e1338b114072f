/*
 * Builds two result screens, one for rewards and one for stars, each around its own view and over
 * the same Dark backdrop. The class has no Screen attribute, so ScreenAttribute does not collect
 * it, and a caller has to ask for Reward or Stars itself.
 */
using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>What the player gets for it, and how well it was done.</summary>
internal static class RewardScreens
{
    private static readonly Colour shade = new(0xE79A1F);

    /// <summary>
    /// Sets up a tile with a picture and an amount, both linked to its own RewardItemView. The
    /// element is added before Need asks for it.
    /// </summary>
    private static readonly Template tile = new("Reward tile", o =>
    {
        var view = new RewardItemView();
        o.Add(new Element());
        o.Need<Element>().With(new Stack()).Add(Column(8, Fit.Middle,
            Icon("gift", 64, Colours.Sun).Out(out view.icon),
            Text("", Letters.Heading, Colours.Cream, Fit.Middle).Out(out view.amountLabel)).Pad(28, 20).Width(210).Height(150).On(Colours.Cream.Share(0.08f)));
        o.Add(view);
    });

    /// <summary>
    /// The row for the tiles is empty here. The view gets it as contentHolder, along with the
    /// template.
    /// </summary>
    public static Element Reward()
    {
        var view = new GameRewardView { itemViewPrefab = tile };
        return Layers(
            Dark(),
            Column(0, Fit.Middle,
                Text("Done", Letters.Label, Colours.Sun).Enter(0),
                Text("Yours to keep", Letters.Title, Colours.Cream).Enter(1),
                Gap(48),
                Row(24).Out(out view.contentHolder).Enter(3),
                Gap(48),
                Row(16, Button("Continue", "Enter").Width(300).Out(out view.closeButton), Button("Twice as much", "V").Width(340).Out(out view.adsButton)).Enter(6))
                .At(0.5f, 0.45f)).Named("Reward").With(view);
    }

    public static Element Stars()
    {
        // The array must have its three places before the row is built, because Star(0) to Star(2)
        // write into them.
        var view = new GameStarsView { starsObjects = new Element[3] };
        return Layers(
            Dark(),
            Column(0, Fit.Middle,
                Text("Points", Letters.Label, Colours.Sun).Enter(0),
                Text("0", Letters.Poster, Colours.Cream, Fit.Middle).Out(out view.scoreText).Enter(1),
                Gap(24),
                Row(64, Star(0), Star(1), Star(2)).Enter(2),
                Gap(48),
                Button("Continue", "Enter").Width(300).Out(out view.closeButton).Enter(6)).At(0.5f, 0.45f)).Named("Stars").With(view);

        // Lays a bright star over a faint one of the same size. Only the bright one goes to the
        // view and it starts hidden, so a star not yet earned still shows its outline in faint
        // colour.
        Element Star(int number) => Layers(
            Icon("star", 132, Colours.Cream.Share(0.16f)),
            Icon("star", 132, Colours.Sun).Out(out view.starsObjects[number]).Enter(0).Show(false));
    }

    /// <summary>The city stays behind it.</summary>
    private static Element Dark() => Element.New("Dark").Block().On(static (pen, place) => pen.Gradient(place, Colours.Ink.Share(0.62f), Colours.Ink.Share(0.88f)));
}
