namespace Ostrel.Zelkor.Global;

/// <summary>
/// Shows a hint and a turning model while scenes load. The percentage creeps forward by itself. All of it goes on
/// while the game's time stands still.
/// </summary>
[PostResolveDependency(typeof(ILoadingView), typeof(ILocalizationManager))]
public sealed class LoadingUIController : BaseUIController, ILoadingUIController, IPostResolved
{
    private const float RotationSpeed = 30;
    private const float ProgressTime = 30;
    private const float CloseViewDelay = 0.1f;
    private const int SliderMaxValue = 100;
    private const int StopUpdateProgressValue = 99;
    private const int FirstProgressValue = 2;
    private const float Padding = 0.5f;

    /// <summary>How many times more pixels the picture has in each direction than the window shows, because it is enlarged.</summary>
    private const float RenderScale = 2;

    internal string[] hintKeys = ["Hint1", "Hint2", "Hint3", "Hint4", "Hint5"];
    internal string failureKey = "LoadingFailed";

    /// <summary>Active only while it shows a model.</summary>
    internal CameraView cameraForPreview = null!;

    /// <summary>Where models stand, away from the game's world.</summary>
    internal Vector3 spawnPosition;
    internal Layer previewLayer;
    internal Picture[] backgroundTextures = [];

    [Inject] private ILoadingView loadingView = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IPoolManager poolManager = null!;

    private SceneObject? previewItemInstance;
    private Layer itemLayer;
    private Bounds boundItemInstance;
    private Routine? closing;
    private bool hasFailed;
    private int displayedValue;
    private float progressTimer;

    public void PostResolved()
    {
        loadingView.SetupSlider(0, SliderMaxValue);
        ReleasePreview();
    }

    public void OpenLoading()
    {
        if (closing is { IsRunning: true })
        {
            // The next load has begun before the last loading screen was gone.
            closing.Stop();
            BeginProgress();
        }
        if (!IsOpened) loadingView.Open();
    }

    public void CloseLoading()
    {
        if (!IsOpened || closing is { IsRunning: true }) return;
        ShowProgress(SliderMaxValue);
        closing = Run(Close());
    }

    public void ShowFailure()
    {
        if (!IsOpened) return;
        hasFailed = true;
        loadingView.SetHint(localizationManager.Translate(failureKey));
    }

    public override void OnOpen()
    {
        base.OnOpen();
        BeginProgress();
        loadingView.SetHint(localizationManager.Translate(World.Random.Pick(hintKeys)));
        SetBackground();
    }

    public override void OnClose()
    {
        base.OnClose();
        ReturnItem();
        ReleasePreview();
    }

    protected override void OnCheck()
    {
        Require(cameraForPreview is not null);
        Require(hintKeys.Length > 0);
    }

    protected override void OnFrame()
    {
        if (!IsOpened) return;
        if (previewItemInstance.IsAlive)
        {
            var turn = Maths.Euler(0, RotationSpeed * Time.UnscaledDelta, 0);
            var place = previewItemInstance.Transform;
            place.Place(boundItemInstance.Center + Vector3.Transform(place.Position - boundItemInstance.Center, turn), turn * place.Rotation);
        }
        if (hasFailed || displayedValue >= StopUpdateProgressValue) return;
        ShowProgress((int)Maths.Lerp(displayedValue, StopUpdateProgressValue, progressTimer / ProgressTime));
        progressTimer += Time.UnscaledDelta;
    }

    private IEnumerator<Wait> Close()
    {
        // While the game is paused, nothing can be drawn.
        while (World.Part<App>().IsPaused) yield return Wait.Frame;
        // The first frames of a place take long, and so does drawing it for the first time. Both are done here, where the loading screen still hides them.
        yield return Wait.Frame;
        yield return Wait.Frame;
        loadingView.DrawBehind(true);
        yield return Wait.For(Run(World.Part<DrawingPart>().WarmUp()));
        // Clears the memory that loading has used. Otherwise this would cause stutters in the first minutes of play.
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        yield return Wait.RealSeconds(CloseViewDelay);
        loadingView.Close();
    }

    private void BeginProgress()
    {
        loadingView.DrawBehind(false);
        hasFailed = false;
        progressTimer = 0;
        ShowProgress(FirstProgressValue);
    }

    private void ShowProgress(int value)
    {
        displayedValue = value;
        loadingView.SetLoadingPercent(value);
    }

    private void SetBackground()
    {
        if (backgroundTextures.Length > 0)
        {
            loadingView.SetContent(World.Random.Pick(backgroundTextures), null, null, null);
            return;
        }
        var items = databaseManager.GetAllInfoByType<ShopItemInfo>()
            .FindAll(static item => item is { IsToShowInPreviewOnLoadScreen: true, ShopModel: not null });
        if (items.Count == 0) return;
        var item = World.Random.Pick(items);
        ReturnItem();
        var angles = item.PreviewScreenRotationAngles;
        previewItemInstance = poolManager.GetFromPool(item.ShopModel!, spawnPosition, Maths.Euler(angles.X, angles.Y, angles.Z));
        itemLayer = previewItemInstance.Layer;
        previewItemInstance.SetLayerOfAll(previewLayer);
        Frame(previewItemInstance);

        var size = cameraForPreview.Size * RenderScale;
        cameraForPreview.Target = new((int)size.X, (int)size.Y);
        cameraForPreview.Object.IsActive = true;
        var (name, description) = (localizationManager.Translate(item.TitleKey), localizationManager.Translate(item.DescriptionKey));
        loadingView.SetContent(null, Picture.Of(cameraForPreview.Target), name, description);
    }

    /// <summary>Moves the camera back until the whole model fits, however it is turned.</summary>
    private void Frame(SceneObject item)
    {
        boundItemInstance = new(item.Transform.Position, item.Transform.Position);
        foreach (var view in item.FindAll<ObjectView>()) boundItemInstance = boundItemInstance.With(view.Bounds);
        var radius = (boundItemInstance.Size.Length() + Padding) / 2;
        var (size, angle) = (cameraForPreview.Size, cameraForPreview.FieldOfView * Maths.ToRadians);
        var distance = MathF.Max(radius / MathF.Tan(angle / 2), radius / MathF.Tan(angle * size.X / size.Y / 2));
        cameraForPreview.Transform.Position = boundItemInstance.Center - Vector3.UnitZ * distance;
    }

    private void ReturnItem()
    {
        if (previewItemInstance.IsAlive)
        {
            previewItemInstance.SetLayerOfAll(itemLayer);
            poolManager.ReturnToPool(previewItemInstance);
        }
        previewItemInstance = null;
    }

    private void ReleasePreview()
    {
        loadingView.SetContent(null, null, null, null);
        cameraForPreview.Object.IsActive = false;
        cameraForPreview.Target?.Release();
        cameraForPreview.Target = null;
    }
}
