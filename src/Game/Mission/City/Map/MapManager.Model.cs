namespace Ostrel.Zelkor.Mission;

/// <summary>
/// The model of the location, which lies far below it, and the camera that looks at it. There is one camera and one picture, and the view that the
/// player looks at has both.
/// </summary>
public sealed partial class MapManager
{
    /// <summary>The height of the model.</summary>
    internal const float YPosition = -100;

    public enum MapVisualState
    {
        None = 0,

        /// <summary>Each view paints the picture of the location.</summary>
        Flat = 10,

        Mesh = 20,
    }

    internal Template? mapCameraPrefab, mapCirclePrefab;

    /// <summary>The model of a location that has no map of its own.</summary>
    internal Template? defaultMapPrefab;

    internal Layer mapLayer = Layer.Default;

    [InjectIfPresent] private IQualityManager? qualityManager = null;

    private readonly List<MeshView> circleIcons = [];
    private SceneContainer? location;
    private SceneObject? currentObjectMap;
    private CameraView? mapCamera;
    private PictureTarget? mapRenderTexture;
    private MapCanvas? shownMapCanvas;
    private MapVisualState visualState;
    private Vector3 currentCenter;

    /// <summary>The longer side of the map, in metres.</summary>
    private float currentSize = 2 * MaxRangeWithZoom;

    private bool noMapData;

    public MapTexture? Painting { get; private set; }
    public Picture? ModelPicture { get; private set; }

    public bool IsHaveMap() => visualState != MapVisualState.None;
    public bool NoMapData() => noMapData;

    protected override void OnLateFrame()
    {
        if (mapCamera is null) return;
        mapCamera.IsEnabled = shownMapCanvas is { IsAlive: true, Camera: not null, Object.IsActiveInHierarchy: true };
        if (!mapCamera.IsEnabled) return;
        FitMapRenderTexture(shownMapCanvas!);
        ShowCircles(shownMapCanvas!.IsAslant);
    }

    /// <summary>Gives the camera to this view. All others paint the flat picture if they are still seen.</summary>
    private void InitMapCanvas(MapCanvas view)
    {
        if (shownMapCanvas is not null) shownMapCanvas.Camera = null;
        shownMapCanvas = view;
        if (visualState == MapVisualState.Mesh) view.Camera = mapCamera;
    }

    private void FitMapRenderTexture(MapCanvas view)
    {
        var (min, max) = view.Need<Element>().Pixels;
        var (width, height) = ((int)MathF.Max(1, max.X - min.X), (int)MathF.Max(1, max.Y - min.Y));
        if (mapRenderTexture?.Width == width && mapRenderTexture.Height == height) return;
        mapRenderTexture?.Release();
        mapCamera!.Target = mapRenderTexture = new(width, height);
        ModelPicture = Picture.Of(mapRenderTexture);
    }

    /// <summary>The circles lie on the model, where they look like circles on the ground. Views from straight above paint them.</summary>
    private void ShowCircles(bool areShown)
    {
        if (mapCirclePrefab is null) return;
        for (var i = 0; i < Math.Max(mapCircles.Count, circleIcons.Count); i++)
        {
            if (i == circleIcons.Count) AddCircleIcon(mapCirclePrefab);
            var icon = circleIcons[i];
            icon.Object.IsActive = areShown && i < mapCircles.Count;
            if (!icon.Object.IsActive) continue;
            icon.Transform.Position = mapCircles[i].Position with { Y = YPosition };
            icon.Transform.LocalScale = new(mapCircles[i].Radius);
            icon.Paint(mapCircles[i].ColorTint.Rgb);
        }
    }

    private void AddCircleIcon(Template icon)
    {
        var made = icon.Create(parent: Object);
        made.SetLayerOfAll(mapLayer);
        circleIcons.Add(made.Need<MeshView>());
    }

    /// <summary>Shows the map of a location that has just been loaded, or in another quality.</summary>
    private void ChooseMap()
    {
        if (location is null) return;
        currentObjectMap?.Destroy();
        currentObjectMap = null;
        Painting = location.MapTexture?.Invoke();
        noMapData = Painting is null && location.MeshMapPrefab is null;
        // The lowest quality saves the second camera.
        var isPlain = Painting is not null && qualityManager?.GetCurrentConfigIndex() == 0;
        if (!isPlain && (location.MeshMapPrefab ?? (noMapData ? defaultMapPrefab : null)) is { } model) CreateMeshMap(model);
        else if (Painting is not null)
            (visualState, currentCenter, currentSize) = (MapVisualState.Flat, Painting.CenterPosition, MathF.Max(Painting.Size.X, Painting.Size.Y));
        if (activeMapCanvas is not null) activeMapCanvas.OnFocus();
        else if (shownMapCanvas is { IsAlive: true } view) InitMapCanvas(view);
    }

    private void CreateMeshMap(Template model)
    {
        currentObjectMap = model.Create(new(0, YPosition, 0), Quaternion.Identity, Object);
        if (currentObjectMap.Layer != mapLayer) currentObjectMap.SetLayerOfAll(mapLayer);
        Vector3 low = default, high = default;
        foreach (var view in currentObjectMap.FindAll<MeshView>())
            foreach (var vertex in view.Shape.Mesh.Vertices)
            {
                var place = view.Transform.ToWorld(vertex.Position);
                (low, high) = (Vector3.Min(low, place), Vector3.Max(high, place));
            }
        (visualState, currentCenter, currentSize) = (MapVisualState.Mesh, (low + high) / 2, MathF.Max(high.X - low.X, high.Z - low.Z));
    }
}
