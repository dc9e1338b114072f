/*
 * Puts a model at a point listed in a template and shifts the menu's camera so that the model lies
 * within an element of the page. ViewModel opens the stage, has IShopModelPreviewManager place the
 * model, then picks a camera point, which OnFrame approaches frame by frame or Leap reaches at
 * once. PlaceOf derives the camera's goal from the element and the model's place that View stored,
 * so View runs before the camera moves. Closing through SetShopContainerActive gives the camera
 * the position and rotation that Leap saved.
 */
namespace Ostrel.Zelkor.Global;

/// <summary>A place on the stage, for a kind of goods or a kind of screen.</summary>
public readonly record struct PreviewPosition(Transform Point, ShopCategory ShopCategory = ShopCategory.None,
    PreviewCategory PreviewCategory = (PreviewCategory)(-1));

/// <summary>The places on the stage where models stand and from where they are looked at. The first that fits counts.</summary>
public sealed class PreviewPoints : Component
{
    internal PreviewPosition[] ModelsPositions = [], CameraPositions = [];

    /// <summary>
    /// View falls back on the Default place when a category has none of its own.
    /// </summary>
    protected override void OnCheck() => Require(Array.Exists(ModelsPositions, static place => place.PreviewCategory == PreviewCategory.Default));
}

/// <summary>
/// Shows models on a stage far below the city. While the stage is open, the menu's camera stands there and glides from place to place.
/// Afterwards it is back where it was.
/// </summary>
[PostResolveDependency(typeof(IUICameraManager), typeof(IPoolManager), typeof(IShopModelPreviewManager))]
public sealed class ShopPreviewManager : Behaviour, IShopPreviewManager, IPostResolved
{
    private const float MoveCameraSpeed = 15, MinimumDistance = 0.002f, SizeOfStage = 100;

    /// <summary>Metres that a person needs beside the panels.</summary>
    private const float LeastWidth = 1.05f;

    /// <summary>A template with <see cref="PreviewPoints"/>.</summary>
    internal Template shopPrefab = null!;
    internal Vector3 startShopPosition = new(0, -1000, 0);

    [Inject] private IPoolManager poolManager = null!;
    [Inject] private IUICameraManager uiCameraManager = null!;
    [Inject] private IShopModelPreviewManager shopModelPreviewManager = null!;

    /// <summary>
    /// The object last shown for each template. It may be null or dead by now, so readers ask
    /// IsAlive first.
    /// </summary>
    private readonly Dictionary<Template, SceneObject?> modelsInShop = [];
    private PreviewPosition[] cameraPreviewPositions = [], modelsPreviewPositions = [];
    private SceneObject shopContainer = null!;
    private Transform? newCameraTransform;
    private Element? place;
    /// <summary>
    /// Where the camera stood before it came to the stage. Leap writes it only when the camera
    /// comes from elsewhere, so moves between stage points keep it.
    /// </summary>
    private (Vector3 Position, Vector3 Rotation) away;
    private Vector3 middle;
    private bool isCameraMoved;

    /// <summary>
    /// Judged by distance, because other code moves the same camera. Camera points must lie within
    /// SizeOfStage of the start position: otherwise OnFrame would leap in each frame and overwrite
    /// the saved place with one on the stage.
    /// </summary>
    private bool IsCameraHere => Vector3.Distance(uiCameraManager.GetCameraPosition(), startShopPosition) < SizeOfStage;

    public void PostResolved()
    {
        shopContainer = poolManager.GetFromPool(shopPrefab);
        shopContainer.Transform.Position = startShopPosition;
        var points = shopContainer.Need<PreviewPoints>();
        (cameraPreviewPositions, modelsPreviewPositions) = (points.CameraPositions, points.ModelsPositions);
        shopContainer.IsActive = false;
        // No element is known yet, so the camera goes exactly to the point.
        if (Find(cameraPreviewPositions, PreviewCategory.MainMenu) is { } point) MoveCameraTo(point, true);
    }

    public void SetCameraByShopCategory(ShopCategory category, bool instantly)
    {
        if (Find(cameraPreviewPositions, category) is { } point) MoveCameraTo(point, instantly);
    }

    public void ViewModel(Template model, ShopCategory category, Element? place, bool instantly)
    {
        // Must come first: it sets the element and the middle from which the camera's goal is
        // computed.
        View(model, Find(modelsPreviewPositions, category), place);
        SetCameraByShopCategory(category, instantly);
    }

    public void ViewModel(Template model, PreviewCategory category, Element? place, bool instantly)
    {
        View(model, Find(modelsPreviewPositions, category), place);
        if (Find(cameraPreviewPositions, category) is { } point) MoveCameraTo(point, instantly);
    }

    public bool CheckModel(Template model) => modelsInShop.GetValueOrDefault(model).IsAlive;
    public void StopShow() => shopModelPreviewManager.StopShow();
    public SceneObject? GetTargetModel() => shopModelPreviewManager.GetTargetModel();

    public void SetShopContainerActive(bool isActive)
    {
        if (!shopContainer.IsAlive || shopContainer.IsActive == isActive) return;
        shopContainer.IsActive = isActive;
        // A camera that has already been taken elsewhere is left there. The target point is kept,
        // so OnFrame leaps back to it when the stage opens again.
        if (isActive || !IsCameraHere) return;
        isCameraMoved = false;
        uiCameraManager.SetCameraPosition(away.Position);
        uiCameraManager.SetCameraRotation(away.Rotation);
    }

    public void SetModelPosition(Template model, Vector3 position, bool isLocalPosition)
    {
        if (modelsInShop.GetValueOrDefault(model) is not { IsAlive: true } shown) return;
        if (isLocalPosition) shown.Transform.LocalPosition = position;
        else shown.Transform.Position = position;
    }

    public void SetModelRotation(Template model, Vector3 eulerAngles)
    {
        if (modelsInShop.GetValueOrDefault(model) is { IsAlive: true } shown) shown.Transform.Euler = eulerAngles;
    }

    protected override void OnCheck() => Require(shopPrefab is not null);

    protected override void OnFrame()
    {
        if (!shopContainer.IsActive || newCameraTransform is not { } target) return;
        // The city may have moved the camera meanwhile.
        if (!IsCameraHere) Leap(target);
        // At rest, the goal is still compared in each frame, so the camera follows when the
        // element moves or the window changes. During a glide equal positions are not enough, as
        // the rotation may still differ.
        if (!isCameraMoved && PlaceOf(target) == uiCameraManager.GetCameraPosition()) return;
        // A quarter of the remaining way at 60 frames per second (15 / 60). Frames of a fifteenth
        // of a second or longer go all the way, never past the goal.
        var share = MathF.Min(1, Time.UnscaledDelta * MoveCameraSpeed);
        var (position, rotation) = (uiCameraManager.GetCameraPosition(), uiCameraManager.GetCameraRotation());
        var end = PlaceOf(target);
        position += (end - position) * share;
        rotation += (target.Euler - rotation) * share;
        // Covering a share of the rest only comes ever closer, so the last bit is skipped. Landing
        // exactly on the goal lets the comparison above succeed.
        if (Vector3.Distance(position, end) < MinimumDistance)
        {
            (position, rotation) = (end, target.Euler);
            isCameraMoved = false;
        }
        uiCameraManager.SetCameraPosition(position);
        uiCameraManager.SetCameraRotation(rotation);
    }

    private void View(Template model, Transform? point, Element? place)
    {
        SetShopContainerActive(true);
        point ??= Find(modelsPreviewPositions, PreviewCategory.Default);
        if (point is null) return;
        (this.place, middle) = (place, point.Position);
        shopModelPreviewManager.StartShow(model, point.Position, point.Euler, place);
        modelsInShop[model] = shopModelPreviewManager.GetTargetModel();
    }

    private void MoveCameraTo(Transform point, bool instantly)
    {
        (newCameraTransform, isCameraMoved) = (point, true);
        // A glide makes sense only from a place on the stage.
        if (instantly || !Object.IsActive || !IsCameraHere) Leap(point);
    }

    private void Leap(Transform point)
    {
        if (!IsCameraHere) away = (uiCameraManager.GetCameraPosition(), uiCameraManager.GetCameraRotation());
        isCameraMoved = false;
        uiCameraManager.SetCameraPosition(PlaceOf(point));
        uiCameraManager.SetCameraRotation(point.Euler);
    }

    /// <summary>The camera's position for a point: a little beside it, so that the model appears in the part of the screen that is free for it.</summary>
    private Vector3 PlaceOf(Transform point)
    {
        if (!place.IsAlive || !place.Object.IsActiveInHierarchy) return point.Position;
        var (min, max) = place.Pixels;
        // Metres from the point to the model along the view, kept positive for a model beside or
        // behind it.
        var depth = MathF.Max(0.1f, Vector3.Dot(middle - point.Position, point.Forward));
        var width = Vector3.Distance(uiCameraManager.ViewportToWorldPoint(new(0, 0.5f, depth)), uiCameraManager.ViewportToWorldPoint(new(1, 0.5f, depth)));
        var screen = World.Part<Canvases>().Screen.X;
        // In narrow windows the camera stands farther away.
        var farther = Maths.Clamp(LeastWidth / MathF.Max(0.01f, (max.X - min.X) / screen * width), 1, 1.9f);
        // Example: the element spans 0.5 to 0.75 of the screen, and 2.8 metres are visible at a
        // depth of 4. Its share is 0.7 metres, so farther is 1.05 / 0.7 = 1.5. The camera moves
        // (0.5 - 0.625) * 2.8 * 1.5, or 0.525 metres to the left, and 2 metres back, and the model
        // appears right of the centre.
        return point.Position + point.Right * ((0.5f - (min.X + max.X) / 2 / screen) * width * farther) - point.Forward * (depth * (farther - 1));
    }

    /// <summary>
    /// Without a match, Array.Find returns an empty record, whose Point is null.
    /// </summary>
    private static Transform? Find(PreviewPosition[] places, ShopCategory category) => Array.Find(places, place => place.ShopCategory == category).Point;
    private static Transform? Find(PreviewPosition[] places, PreviewCategory category) => Array.Find(places, place => place.PreviewCategory == category).Point;
}
