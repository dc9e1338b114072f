namespace Ostrel.Zelkor.Mission;

[PostResolveDependency(typeof(ILoadSceneManager), typeof(IInputManager))]
public sealed partial class MapManager : Behaviour, IMapManager, IPostResolved
{
    /// <summary>Metres from the middle of the map to its edge.</summary>
    public const float
        MinRangeWithZoom = 250, // in the closest view
        MaxRangeWithZoom = 1200; // in the widest view

    /// <summary>Metres by which the view changes in a sixtieth of a second of zooming.</summary>
    private const float ZoomSpeed = 25;

    private const float ScrollSpeed = 2.2f, PreviewTime = 1, PreviewMargin = 1.3f, WayMargin = 2.4f;

    /// <summary>The ground that the player's mark may lie on.</summary>
    internal LayerMask worldLayerMask = LayerMask.All;

    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private IInputManager inputManager = null!;

    private MapCanvas? activeMapCanvas;
    private float mapYRotation, currentZoom, refVelZoom, previewRange;
    private Vector3 currentScroll;

    /// <summary>A place that the open map has to show as well.</summary>
    private Vector3? wayTo;
    private float horizontalScrollInput, verticalScrollInput, zoomInput;
    private bool previewZoom;

    public IGpsManager? Gps { get; private set; }

    public void PostResolved()
    {
        inputManager.SubscribeToInputEvent(InputType.HorizontalScrollMap, value => horizontalScrollInput = value, false);
        inputManager.SubscribeToInputEvent(InputType.VerticalScrollMap, value => verticalScrollInput = value, false);
        inputManager.SubscribeToInputEvent(InputType.MapZoom, value => zoomInput = value, false);
        loadSceneManager.AddListener<LoadSceneEvent>(OnSceneLoad, EventContextType.Global);
        loadSceneManager.AddListener<UnloadSceneEvent>(OnSceneUnload, EventContextType.Global);
        qualityManager?.AddListener<QualityChangeEvent>(_ => ChooseMap(), EventContextType.Global);
        mapCamera = mapCameraPrefab?.Create(parent: Object).Need<CameraView>();
    }

    public void SetMapRotation(float yRotation) => mapYRotation = yRotation;

    public void MapCanvasInFocus(MapCanvas mapCanvas)
    {
        InitMapCanvas(mapCanvas);
        if (!mapCanvas.IsCanScroll) return; // the small map follows the player by itself
        if (activeMapCanvas is not null) MapCanvasLostFocus(activeMapCanvas);
        activeMapCanvas = mapCanvas;
        if (wayTo is { } place) Fit(mapCanvas, centerMapMark?.Position ?? default, place);
        Place(mapCanvas);
    }

    public void ShowWayTo(Vector3 place)
    {
        wayTo = place;
        if (activeMapCanvas is { } view) Fit(view, centerMapMark?.Position ?? default, place);
    }

    public void MapCanvasLostFocus(MapCanvas mapCanvas)
    {
        if (activeMapCanvas == mapCanvas) (activeMapCanvas, currentZoom, currentScroll, previewZoom, wayTo) = (null, 0, default, false, null);
    }

    public Vector3 MapViewportToWorldXZ(Vector3 viewportPoint) => activeMapCanvas?.ToWorld(new(viewportPoint.X, viewportPoint.Y)) ?? default;

    /// <summary>Zooms from a view of the whole city to the nearest view that shows all that can be chosen.</summary>
    public void RunPreview()
    {
        (previewZoom, previewRange, refVelZoom) = (true, MinRangeWithZoom, 0);
        if (activeMapCanvas is not { } view) return;
        currentZoom = MaxRangeWithZoom - view.mapRange;
        var here = centerMapMark?.Position ?? default;
        var (low, high) = (here, here);
        foreach (var mark in mapMarks)
            if (mark.IsActive && mark.Type != MapIconType.UserMark && allowedToClickIconTypes.Contains(mark.Type))
                (low, high) = (Vector3.Min(low, mark.Position), Vector3.Max(high, mark.Position));
        currentScroll = ((low + high) / 2 - here) with { Y = 0 };
        previewRange = Math.Max(previewRange, PreviewMargin * RangeOf(view, high - low));
    }

    /// <summary>The range of a view that is just large enough to show both ends of this distance.</summary>
    private static float RangeOf(MapCanvas view, Vector3 way) => Math.Max(MathF.Abs(way.Z), MathF.Abs(way.X) / view.Aspect) / 2;

    /// <summary>
    /// Keeps the player in the middle if the other place can be seen from there. A place at the very edge does not count as seen, because
    /// panels may cover it.
    /// </summary>
    private void Fit(MapCanvas view, Vector3 here, Vector3 there)
    {
        (currentScroll, currentZoom) = (default, 0);
        if (WayMargin * RangeOf(view, there - here) < view.mapRange / 2) return;
        currentScroll = ((there - here) / 2) with { Y = 0 };
        currentZoom = Math.Max(0, WayMargin * RangeOf(view, there - here) - view.mapRange);
    }

    public void SetGPSManager(IGpsManager newGpsManager) => Gps = newGpsManager;

    protected override void OnFrame()
    {
        Expire();
        ChangeColours();
        if (userMark is not null && centerMapMark is not null && HasArrived()) RemoveUserMark();
        if (activeMapCanvas is not { } view || !IsHaveMap()) return;
        if (view.IsCanZoom) Zoom(view);
        if (view.IsCanScroll) Scroll(view);
        Place(view);
    }

    private void Zoom(MapCanvas view)
    {
        var frames = 60 * Time.UnscaledDelta;
        var closest = MinRangeWithZoom - view.mapRange;
        if (zoomInput != 0) previewZoom = false;
        if (previewZoom) currentZoom = Maths.SmoothDamp(currentZoom, previewRange - view.mapRange, ref refVelZoom, PreviewTime, Time.UnscaledDelta);
        else currentZoom += zoomInput * ZoomSpeed * frames;
        currentZoom = Maths.Clamp(currentZoom, closest, MaxRangeWithZoom - view.mapRange);
    }

    private void Scroll(MapCanvas view)
    {
        if (horizontalScrollInput == 0 && verticalScrollInput == 0) return;
        var step = new Vector3(horizontalScrollInput, 0, verticalScrollInput) * (view.MapRange * ScrollSpeed);
        var middle = (centerMapMark?.Position ?? default) with { Y = 0 };
        var (centre, half) = (currentCenter with { Y = 0 }, new Vector3(currentSize / 2, 0, currentSize / 2));
        // The map can be moved until the edge of the city lies in its middle.
        currentScroll = Vector3.Clamp(middle + currentScroll + step, centre - half, centre + half) - middle;
    }

    private void Place(MapCanvas view) =>
        view.Show((centerMapMark?.Position ?? default) + currentScroll, view.mapRange + currentZoom, view.rotateMap ? mapYRotation : 0);

    private void OnSceneLoad(SceneEventParametrs loaded)
    {
        if (loaded is not { SceneContainer: { SceneType: SceneType.Location } container, Scene: { } scene }) return;
        location = container;
        ChooseMap();
        if (scene.FindOnRoots<MapPlacesHelper>() is not { } helper) return;
        foreach (var place in helper.Places)
            if (place.IconType != MapIconType.None) SetMapIcon(-1, place.IconType, place.PlacePoint.Position, place.PlacePoint.Rotation);
    }

    private void OnSceneUnload(SceneEventParametrs unloaded)
    {
        if (unloaded.SceneContainer?.SceneType == SceneType.Mission) Gps = null;
        if (unloaded.SceneContainer?.SceneType != SceneType.Location) return;
        mapMarks.Clear();
        mapCircles.Clear();
        (userMark, centerMapMark, centerTargetID) = (null, null, -1);
    }
}
