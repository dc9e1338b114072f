namespace Ostrel.Zelkor.Content;

/// <summary>What full pages lie on: the scene behind the menu, softened into a blue evening.</summary>
internal static class Evening
{
    /// <summary>Put it below a camera: it sees the same, and only while a page wants it.</summary>
    public static void AddCamera(SceneObject o, float fieldOfView, LayerMask layers)
    {
        o.Add(new CameraView { FieldOfView = fieldOfView, Layers = layers, Order = -5, Target = Pages.Current.Picture, IsEnabled = false });
        o.Add(new Eye());
    }

    public static Element Ground() => Ui.Behind(Picture.Of(Pages.Current.Picture), 0.55f, 26).With(new Wish());

    /// <summary>The small picture of this world, and how many pages want it.</summary>
    private sealed class Pages
    {
        public static Pages Current => World.Current.Single<Pages>();

        public PictureTarget Picture { get; } = new(480, 270);
        public int Open { get; set; }
    }

    private sealed class Eye : Behaviour
    {
        protected override void OnFrame() => Need<CameraView>().IsEnabled = Pages.Current.Open > 0;
    }

    private sealed class Wish : Behaviour
    {
        protected override void OnEnable() => Pages.Current.Open++;
        protected override void OnDisable() => Pages.Current.Open--;
    }
}
