namespace Ostrel.Zelkor.Content;

/// <summary>The background of full pages: the scene behind them, blurred and in the blue light of an evening.</summary>
internal static class Evening
{
    /// <summary>Adds the camera that takes the picture for the background. It only draws while a page is open.</summary>
    /// <param name="o">A child object of the scene's camera, so that both cameras see the same.</param>
    public static void AddCamera(SceneObject o, float fieldOfView, LayerMask layers)
    {
        o.Add(new CameraView { FieldOfView = fieldOfView, Layers = layers, Order = -5, Target = Pages.Current.Picture, IsEnabled = false });
        o.Add(new Eye());
    }

    public static Element Ground() => Ui.Behind(Picture.Of(Pages.Current.Picture), 0.55f, 26).With(new Wish());

    /// <summary>The small picture of the scene, and the number of open pages that use it.</summary>
    private sealed class Pages
    {
        public static Pages Current => World.Current.Single<Pages>();

        public PictureTarget Picture { get; } = new(480, 270);
        public int Open { get; set; }
    }

    private sealed class Eye : Behaviour
    {
        // Late, because a page that opens in this frame needs its picture in the same one.
        protected override void OnLateFrame() => Need<CameraView>().IsEnabled = Pages.Current.Open > 0;
    }

    private sealed class Wish : Behaviour
    {
        protected override void OnEnable() => Pages.Current.Open++;
        protected override void OnDisable() => Pages.Current.Open--;
    }
}
