namespace Ostrel.Zelkor.Content;

/// <summary>What full pages lie on: the scene behind the menu, softened into a blue evening.</summary>
internal static class Evening
{
    private const int Width = 480, Height = 270;

    private static readonly PictureTarget target = new(Width, Height);

    /// <summary>Put it below the menu's camera: it sees the same, and only while a page wants it.</summary>
    public static void AddCamera(SceneObject o)
    {
        o.Add(new CameraView { FieldOfView = 40, Order = -5, Target = target, IsEnabled = false });
        o.Add(new Eye());
    }

    public static Element Ground() => Ui.Behind(Picture.Of(target), 0.55f, 26).With(new Wish());

    /// <summary>Opens the small camera as long as a page is there.</summary>
    private sealed class Eye : Behaviour
    {
        protected override void OnFrame() => Need<CameraView>().IsEnabled = World.Single<Pages>().Open > 0;
    }

    private sealed class Wish : Behaviour
    {
        protected override void OnEnable() => World.Single<Pages>().Open++;
        protected override void OnDisable() => World.Single<Pages>().Open--;
    }

    private sealed class Pages
    {
        public int Open { get; set; }
    }
}
