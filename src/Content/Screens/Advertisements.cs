using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

/// <summary>The house's own advertisements: a clip for those who want a reward, and cards for other games.</summary>
internal static class Advertisements
{
    /// <summary>A day by the sea in twelve seconds.</summary>
    public static Element Clip(AdClipView view) => Layers(
        Element.New("Clip").Block().On((pen, place) => PaintDay(pen, place, view.Progress)).Out(out view.picture),
        NoWayBack(),
        Column(12,
            Text("AdClipTitle", Letters.Poster, Colours.Cream),
            Text("AdClipText", Letters.Speech, Colours.Cream),
            Room(),
            Row(24,
                Button("Leave without the reward", "Esc").Out(out view.leaveButton).Width(430),
                Button("Take the reward", "Enter").Out(out view.doneButton).Width(430),
                Room(),
                Text("", Letters.Title, Colours.Cream, Fit.End).Out(out view.countdown).Width(120))).Pad(72, 64));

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
            Row(16, Button("See it", "Enter").Out(out view.download).Grow(), Button("Close", "X").Out(out view.close).Grow()))).Width(720).At(0.5f, 0.5f));

    public static Element Banner()
    {
        var view = new AdsBannerView();
        return Layers(
            Element.New("Splash", view.splash = new Image()),
            Row(16, Text("", Letters.Label, Colours.Cream).Out(out view.title), Room(),
                Button("See it", "V").Out(out view.download).Width(180))
                .Pad(16, 0)).Named("Advertisement").With(view);
    }

    /// <summary>Takes the key that leads back, where no other button does: the game behind must not hear of it.</summary>
    private static Element NoWayBack() => Element.New("No way back", new Button { Key = "Esc", TakesFocus = false }).Width(1).Height(1).At(0, 0);

    private static void PaintStars(Pen pen, Area place, float[] stars)
    {
        for (var i = 0; i < stars.Length; i++)
        {
            var middle = new Vector2(place.Left + 16 + i * 38, place.Middle.Y);
            pen.Icon(Icons.Find("star"), middle, 32, Colours.Cream.Share(0.25f));
            if (stars[i] > 0) pen.Icon(Icons.Find("star"), middle, 32, Colours.Sun.Share(stars[i]));
        }
    }

    private static void PaintDay(Pen pen, Area place, float time)
    {
        var light = MathF.Sin(MathF.PI * (0.1f + time * 0.9f));
        var sea = place.Top + place.Height * 0.62f;
        pen.Gradient(place with { Bottom = sea }, Colour.Lerp(new(0x2B2A5A), new(0x3FA6DE), light), Colour.Lerp(new(0xE8795A), new(0xBFE6F2), light));
        var sun = new Vector2(place.Left + place.Width * (0.12f + time * 0.76f), sea - place.Height * 0.5f * light);
        pen.Glow(sun, place.Height * 0.34f, new Colour(0xFFD98A, 0.55f));
        pen.Plate(Area.Around(sun, place.Height * 0.11f, place.Height * 0.11f), new(0xFFF0C0), place.Height * 0.055f);
        pen.Gradient(place with { Top = sea }, Colour.Lerp(new(0x3A3F78), new(0x2A93B8), light), new(0x12304E));
        for (var i = 0; i < 16; i++)
        {
            var wave = new Vector2(place.Left + place.Width * ((i * 0.37f + time * 0.25f) % 1), sea + place.Height * (0.03f + 0.02f * i));
            pen.Plate(Area.Around(wave, 60 + i * 14, 3 + i * 0.3f), Colours.Cream.Share(0.10f + 0.12f * light), 2);
        }
        // A sail crosses the bay.
        var boat = new Vector2(place.Left + place.Width * (1.05f - time * 0.9f), sea + place.Height * 0.07f);
        pen.Plate(Area.Around(boat, 130, 18), new(0x7A3A2E), 8);
        for (var i = 0; i < 58; i++) pen.Plate(new(boat.X - 4, boat.Y - 130 + i * 2, boat.X + 2 + i * 1.25f, boat.Y - 127.8f + i * 2), Colours.Cream, 0);
        pen.Gradient(place with { Top = place.Bottom - place.Height * 0.3f }, Colours.Ink.Share(0), Colours.Ink.Share(0.75f));
    }
}

[Screen(SceneNames.Global, Order = 60)]
file static class AdvertisementBanner
{
    public static Element Make() => Advertisements.Banner();
}
