namespace Ostrel.Zelkor.Content;

/// <summary>Advertisements without a network: for a reward the player watches a short film on the city's television.</summary>
[Share(SceneNames.Global)]
file sealed class Advertising : IShare
{
    public void AddTo(Scene scene)
    {
        var station = new Station { rootCanvas = Over() };
        var card = new AdsFullScreenView { rootCanvas = Over() };
        scene.AddBeans("Advertisements", o =>
        {
            o.Add("Spot").Add(station.rootCanvas);
            station.rootCanvas.Add(Advertisements.Spot(station));
            o.Add("Card").Add(card.rootCanvas);
            card.rootCanvas.Add(Advertisements.Card(card));
            o.Add(station);
            o.Add(card);
            o.Add(new AdsManager { service = new LocalAdService(station), hasBanners = false });
            o.Add(new AdsFullScreenController());
            o.Add(new AdsBannerController());
            o.Add(new OstrelAdsManager { packageName = "zelkor", storeAddress = Settings.StoreOf(scene.World), ostrelApps = Apps });
            o.Translate(outlivesScenes: true);
        });

        static Canvas Over() => new() { Order = 90, IsEnabled = false };
    }

    private static OstrelApps Apps => new(
        App("Harbour Pilot", "harbourpilot", 1240, 4.5f, 0x2F9C95),
        App("Nine Lives of Inspector Cat", "inspectorcat", 860, 4.2f, 0xE2503A),
        App("Tram to the Moon", "moontram", 2310, 4.8f, 0x6A5AA8));

    private static AppInfo App(string name, string packageName, int feedbacks, float rate, uint colour)
    {
        var icon = Picture.Draw(128, 128, canvas => canvas.Clear(new SkiaSharp.SKColor(0xFF000000 | colour)));
        return new() { name = name, packageName = packageName, feedbackCount = feedbacks, rate = rate, icon = icon };
    }
}
