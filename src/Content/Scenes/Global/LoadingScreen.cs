using static Ostrel.Zelkor.Content.Ui;

namespace Ostrel.Zelkor.Content;

[Share(SceneNames.Global)]
file sealed class LoadingScreen : IShare
{
    private static readonly Vector3 stage = new(0, -500, 0);
    private static readonly string[] hints = [.. Enumerable.Range(1, 9).Select(static i => $"Hint{i}")];

    public void AddTo(Scene scene) => scene.AddBeans("Loading screen", o =>
    {
        var view = new LoadingView { rootCanvas = new Canvas { Order = 100, IsEnabled = false } };
        var camera = new CameraView
        {
            FieldOfView = 30, Near = 0.1f, Far = 60, Order = -10, Layers = GameLayers.Preview,
            Background = default(Vector4), Light = Daylight.Studio, ShowsShadows = false,
        };
        o.Add("Preview camera").At(stage.X, stage.Y, stage.Z).Add(camera);
        o.Add("Canvas").Add(view.rootCanvas);
        view.rootCanvas.Add(Build(view));
        o.Add(view);
        o.Add(new LoadingUIController { spawnPosition = stage, previewLayer = GameLayers.Preview, cameraForPreview = camera, hintKeys = hints });
    });

    private static Element Build(LoadingView view) => Layers(
        Dusk.Ground(),
        Element.New("Background", view.backgroundImage = new Image()),
        Element.New("Item ground").Out(out view.backgroundItemImage),
        Element.New("Item", view.itemImage = new Image { KeepsAspect = true, Part = new(0.2f, 0.24f, 0.8f, 0.84f) }),
        Element.New("Shade").On(static (pen, place) =>
            pen.Gradient(place with { Top = place.Top + place.Height * 0.5f }, Colours.Ink.Share(0), Colours.Ink.Share(0.92f))),
        Column(0,
            Room(),
            Row(64, Fit.End,
                Column(16,
                    Text("", Letters.Poster, Colours.Cream).Out(out view.itemNameText),
                    Text("", Letters.Plain, Colours.Quiet).Out(out view.itemDescriptionText).Widest(760).Fit(Fit.Start)),
                Room(),
                Text("", Letters.Speech, Colours.Cream).Out(out view.hintText).Widest(600)),
            Gap(32),
            Row(24,
                Element.New("Progress", view.loadingSlder = new Slider { IsInteractable = false }).Grow().Height(8).On((pen, place) =>
                {
                    pen.Plate(place, Colours.Track, 4);
                    pen.Plate(place with { Right = place.Left + place.Width * view.loadingSlder.Share }, Colours.Sun, 4);
                }),
                Text("", Letters.Label, Colours.Quiet, Fit.End).Out(out view.loadingPercentText).Width(72))).Pad(72, 64));
}
