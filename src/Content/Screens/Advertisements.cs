/*
 * Builds the elements of a television spot, a card for another game and a small banner. The parts
 * that change are stored in fields of a view, which is why their texts start empty. Spot and Card
 * fill a view that the caller passes in, while Banner creates its own and is registered as a
 * global screen by AdvertisementBanner.
 */
using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>The screens of advertisements: spots of the city's television station, and cards for other games.</summary>
internal static class Advertisements
{
    private static readonly Picture star = Picture.Draw(64, 64, static canvas =>
    {
        // After scaling, 24 units of the icon's drawing fill the 64 pixels of the picture.
        canvas.Scale(64 / 24f);
        Icons.Find("star").Draw(canvas);
    });

    /// <summary>A spot of the television station: a film of a place, with the place's name and two lines about it.</summary>
    public static Element Spot(Station view) => Layers(
        Element.New("Nothing behind it").Block().On(Colours.Ink, 0),
        Element.New("Film", view.picture = new Image()),
        Element.New("Shade").Block()
            .On(static (pen, place) => pen.Gradient(place with { Top = place.Bottom - place.Height * 0.42f }, Colours.Ink.Share(0), Colours.Ink.Share(0.8f))),
        NoWayBack(),
        Column(10,
            Row(0, Room(), Row(12, Icon("screen", 30, Colours.Ink), Text("MARISOL TV", Letters.Label, Colours.Ink))
                .Pad(18, 8).On(static (pen, place) => pen.Sign(place, Colours.Sun, Ends.Left))),
            Room(),
            Text("", Letters.Title, Colours.Cream).Out(out view.place).Enter(0),
            Text("", Letters.Heading, Colours.Cream).Out(out view.promise).Enter(3),
            Text("", Letters.Heading, Colours.Sun).Out(out view.truth).Enter(0),
            Gap(14),
            Row(20,
                Button("Switch it off", "Esc").Out(out view.leaveButton).Width(540),
                Text("", Letters.Number, Colours.Quiet).Out(out view.countdown),
                Button("Take the reward", "Enter").Out(out view.doneButton).Width(330),
                Room()).Height(64)).Pad(72, 56));

    /// <summary>
    /// The stars' element is 190 wide, which is five steps of the 38 used in PaintStars, so change
    /// both together. The ratings are read from the view at each painting, not when the card is
    /// built.
    /// </summary>
    public static Element Card(AdsFullScreenView view) => Layers(
        Dusk.Ground(),
        NoWayBack(),
        Element.New("Splash", view.splash = new Image()),
        Panel(Column(20,
            Row(24,
                Element.New("Icon", view.icon = new Image { KeepsAspect = true }).Width(120).Height(120),
                Column(8,
                    Text("", Letters.Heading, Colours.Cream).Out(out view.title),
                    Row(12, Element.New("Stars").Width(190).Height(32).On((pen, place) => PaintStars(pen, place, view.Stars)),
                        Text("", Letters.Plain, Colours.Quiet).Out(out view.feedbacks)))),
            Row(16, Button("See it", "O").Out(out view.download).Grow(), Button("Close", "Enter").Out(out view.close).Grow()))).Width(720).At(0.5f, 0.5f));

    public static Element Banner()
    {
        // The button sits on the banner itself, so the whole banner can be pressed. It takes no
        // focus, because the banner lies over screens that the player is using.
        var view = new AdsBannerView { download = new Button { Key = "O", TakesFocus = false } };
        var banner = Layers(
            Element.New("Splash", view.splash = new Image()),
            Row(16, Text("", Letters.Label, Colours.Cream).Out(out view.title), Room(), Key("O")).Pad(16, 0))
                .Named("Advertisement").With(view).With(view.download).Free();
        // The pivot and the anchor are both at half the width, so the banner stays centred however
        // long its title is.
        banner.Pivot = new(0.5f, 0);
        return banner.Anchor(new(0.5f, 0), new(0, 5), default);
    }

    /// <summary>An unseen button that takes the Escape key if no other button does. Otherwise the game behind the advertisement would react to it.</summary>
    private static Element NoWayBack() => Element.New("No way back", new Button { Key = "Esc", TakesFocus = false }).Width(1).Height(1).At(0, 0);

    /// <summary>
    /// Each entry is the filled share of one star, from 0 to 1, so a rating of 2.5 is passed as 1,
    /// 1, 0.5, 0, 0.
    /// </summary>
    private static void PaintStars(Pen pen, Area place, float[] stars)
    {
        for (var i = 0; i < stars.Length; i++)
        {
            // Each star is a square as wide as the area is high. At a height of 32, the step of 38
            // leaves a gap of 6.
            var one = place with { Left = place.Left + i * 38, Right = place.Left + i * 38 + place.Height };
            pen.Picture(star, one, new Vector4(0, 0, 1, 1), Colours.Cream.Share(0.25f));
            // The target and the part of the picture are cut by the same share, so the star is
            // clipped and not squeezed: 0.5 draws its left half over the left 16 of 32. At 0 only
            // the faint star below remains.
            if (stars[i] > 0) pen.Picture(star, one with { Right = one.Left + one.Width * stars[i] }, new Vector4(0, 0, stars[i], 1), Colours.Sun);
        }
    }
}

[Screen(SceneNames.Global, Order = 60)]
file static class AdvertisementBanner
{
    public static Element Make() => Advertisements.Banner();
}
