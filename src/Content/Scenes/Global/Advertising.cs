/*
 * Adds the advertisements to the global scene and paints the pictures of the house's own games in
 * code. The station for films and the full-screen card each get their own canvas, which is filled
 * from the same object that it belongs to. The ad service plays through that station, and the ads
 * manager reaches it through the service.
 */
using SkiaSharp;

namespace Ostrel.Zelkor.Content;

/// <summary>
/// Advertisements without an advertising network: for a reward the player watches a short film on the city's television. On a computer that is
/// offline, the house also shows its other games.
/// </summary>
[Share(SceneNames.Global)]
file sealed class Advertising : IShare
{
    public void AddTo(Scene scene)
    {
        // Created before the beans, because the canvas, its contents and the service must all
        // share this one station.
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
            o.Add(new AdsManager { service = new LocalAdService(station, scene.World.Part<App>()), hasBanners = false });
            o.Add(new AdsFullScreenController());
            o.Add(new AdsBannerController());
            o.Add(new OstrelAdsManager { packageName = "zelkor", storeAddress = Settings.StoreOf(scene.World), ostrelApps = Apps });
            o.Translate(outlivesScenes: true);
        });

        // Each call makes a new canvas, switched off so that it covers nothing until it is
        // enabled.
        static Canvas Over() => new() { Order = 90, IsEnabled = false };
    }

    private static OstrelApps Apps => new(
        App("Harbour Pilot", "harbourpilot", 1240, 4.5f, 0x2F9C95, "harbour"),
        App("Inspector Cat", "inspectorcat", 860, 4.2f, 0xE2503A, "cat"),
        App("Tram to the Moon", "moontram", 2310, 4.8f, 0x6A5AA8, "train"));

    /// <summary>
    /// Paints three pictures for each game; on the full-screen one the sign is 720 * 1.4 = 1008
    /// high, so its edges are cut off.
    /// </summary>
    private static AppInfo App(string name, string packageName, int feedbacks, float rate, uint colour, string sign)
    {
        return new()
        {
            name = name, packageName = packageName, feedbackCount = feedbacks, rate = rate,
            icon = Paint(128, 128, 0.7f), bannerSplash = Paint(320, 50, 0.76f, across: 0.7f), fullScreenSplash = Paint(1280, 720, 1.4f, strength: 40),
        };

        // The game's sign on its colour.
        Picture Paint(int width, int height, float share, float across = 0.5f, byte strength = 255) => Picture.Draw(width, height, canvas =>
        {
            // The colours are given without alpha, so it is added here: 0x2F9C95 becomes
            // 0xFF2F9C95, which is opaque.
            canvas.Clear(new SKColor(0xFF000000 | colour));
            using var paint = new SKPaint { Color = SKColors.White.WithAlpha(strength) };
            // The sign is drawn whole into a layer, and Restore blends that layer in at the given
            // strength, 40 of 255 being about 16%.
            canvas.SaveLayer(paint); // some signs have holes
            // The sign's grid is 24 wide with its middle at 12, 12. That middle lands on the
            // chosen point: for the banner x = 320 * 0.7 = 224, with a sign 50 * 0.76 = 38 high.
            canvas.Translate(width * across, height / 2f);
            canvas.Scale(height * share / 24);
            canvas.Translate(-12, -12);
            Icons.Find(sign).Draw(canvas);
            canvas.Restore();
        });
    }
}
