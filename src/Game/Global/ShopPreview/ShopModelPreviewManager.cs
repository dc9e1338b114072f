namespace Ostrel.Zelkor.Global;

/// <summary>How a shown model turns under the player's hand, and how far away it stands to fill a part of the page.</summary>
public sealed class ModelPreviewInfo
{
    /// <summary>A part of the page, in units of the canvas, and the size in metres of a model that fills it.</summary>
    internal float ReferenceHeihgt = 500, ReferenceWidth = 500, ReferenceColliderHeihgt = 2, ReferenceColliderWidth = 2;

    /// <summary>Metres between that model and the camera.</summary>
    internal float ReferenceMultipler = 6;

    /// <summary>Smaller movements are ignored.</summary>
    internal float VerticalInputFilter = 0.2f, HorizontalInputFilter = 0.2f;

    /// <summary>How far a model moves by itself while the player does not turn it, in degrees.</summary>
    internal float
        IdleAngle = 10, // to the sides
        IdleTilt; // up and down; 0 for a model that stands on its feet
    internal string ActionAnimationStateName = "Action";

    /// <summary>Degrees in each sixtieth of a second, depending on the time since the hand last moved.</summary>
    internal Curve HorizontalSpeedCurve = null!, VerticalSpeedCurve = null!;

    /// <summary>The share of a movement that is done, from 0 to 1, depending on the seconds since it began.</summary>
    internal Curve
        ResetSpeedCurve = null!, // back to rest
        IdleSpeedCurve = null!; // to the next sway
}

public interface IModelPreviewManager : IBean
{
    void StartShow(Template? model, Element? place);
    void StopShow();
    void TriggerModelAction();
    SceneObject? GetTargetModel();
}

/// <summary>Shows one model at a time, which the player can turn.</summary>
public interface IShopModelPreviewManager : IModelPreviewManager
{
    void StartShow(Template? model, Vector3 position, Vector3 rotation, Element? place);
}

/// <summary>Shows a model in the room of the shop, where it stands at a given place.</summary>
[PostResolveDependency(typeof(IInputManager), typeof(IPoolManager), typeof(IUICameraManager))]
public sealed class ShopModelPreviewManager : BaseModelPreview, IShopModelPreviewManager
{
    internal Vector3 containerWorldSpacePosition = new(0, -1000, 0);

    public override void PostResolved()
    {
        base.PostResolved();
        InitContainer();
        Container!.Transform.Position = containerWorldSpacePosition;
    }

    public void StartShow(Template? model, Element? place) => StartShow(model, Vector3.Zero, Vector3.Zero, place);

    public void StartShow(Template? model, Vector3 position, Vector3 rotation, Element? place)
    {
        if (model is null || place is null) return;
        InitTargetModel(model);
        Container!.Transform.Place(position, Maths.Euler(rotation.X, rotation.Y, rotation.Z));
    }
}

/// <summary>Shows a model before the menu's camera, wherever that is, so large that it fills a part of the page.</summary>
[PostResolveDependency(typeof(IInputManager), typeof(IPoolManager), typeof(IUICameraManager))]
public sealed class ModelPreviewManager : BaseModelPreview, IModelPreviewManager
{
    private Element targetRectTransform = null!;

    public void StartShow(Template? model, Element? place)
    {
        if (model is null || place is null) return;
        targetRectTransform = place;
        InitContainer();
        InitTargetModel(model);
        Fit();
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (GetTargetModel() is not null && targetRectTransform.IsAlive) Fit();
    }

    /// <summary>The model keeps its size. It stands farther away the larger it is.</summary>
    private void Fit()
    {
        var (min, max) = targetRectTransform.Pixels;
        // Without any room, as in a minimised window, it would get no valid place.
        if (!(max.X > min.X && max.Y > min.Y)) return;
        var (info, model) = (modelPreviewInfo, GetTargetModel()!);
        var (low, high) = BoxOf(model);
        var (box, size) = (high - low, targetRectTransform.Size);
        // The model must also fit when it turns.
        var multiplier = MathF.Max(MathF.Max(box.X, box.Z) / (info.ReferenceColliderWidth * size.X / info.ReferenceWidth),
            box.Y / (info.ReferenceColliderHeihgt * size.Y / info.ReferenceHeihgt));
        var middle = (min + max) / 2 / World.Part<Canvases>().Screen;
        var place = uiCameraManager.ViewportToWorldPoint(new(middle, multiplier * info.ReferenceMultipler));
        Container!.Transform.Position += place - model.Transform.ToWorld((low + high) / 2);
    }
}

/// <summary>A model that the player can turn. Left alone, it returns to rest and then sways a little.</summary>
public abstract class BaseModelPreview : Behaviour, IPostResolved
{
    private const float FramesPerSecond = 60;

    internal ModelPreviewInfo modelPreviewInfo = null!;

    /// <summary>The container's first child turns the model to the sides. The first child of that object tilts it.</summary>
    internal Template containerPrefab = null!;

    /// <summary>The layer that the menu's camera draws there.</summary>
    internal Layer previewLayer;

    [Inject] private IInputManager inputManager = null!;
    [Inject] private IPoolManager poolManager = null!;
    [Inject] private protected IUICameraManager uiCameraManager = null!;

    private SceneObject? targetModel;
    private Layer ownLayer;
    private Transform horizontalPivot = null!, verticalPivot = null!;
    private Vector2 input, lastInput;
    private bool touchPadPressed;
    private float lastHorizontalChangeInputTime, lastVerticalChangeInputTime, lastIdleFrameTime;
    private float resetTimer = float.MaxValue, timeForInputNotChanged = float.MaxValue;
    private Quaternion idleHorRot = Quaternion.Identity, idleVertRot = Quaternion.Identity;
    private Quaternion lastHorRot = Quaternion.Identity, lastVertRot = Quaternion.Identity;
    private float maxRotateCurveTime, maxResetCurveTime, maxIdleCurveTime;

    private protected SceneObject? Container { get; private set; }

    public virtual void PostResolved()
    {
        var info = modelPreviewInfo;
        maxRotateCurveTime = MathF.Max(info.HorizontalSpeedCurve.Last.Time, info.VerticalSpeedCurve.Last.Time);
        (maxResetCurveTime, maxIdleCurveTime) = (info.ResetSpeedCurve.Last.Time, info.IdleSpeedCurve.Last.Time);
        inputManager.SubscribeToInputEvent(InputType.Horizontal, SetHorizontalInput, false);
        inputManager.SubscribeToInputEvent(InputType.Vertical, SetVerticalInput, false);
        inputManager.SubscribeToInputEvent(InputType.TouchPadPress, SetTouchPadPressedInput, false);
    }

    private protected void InitContainer()
    {
        Container ??= poolManager.GetFromPool(containerPrefab);
        horizontalPivot = Container.Children[0].Transform;
        verticalPivot = horizontalPivot.Object.Children[0].Transform;
        horizontalPivot.LocalRotation = verticalPivot.LocalRotation = Quaternion.Identity;
    }

    private protected void InitTargetModel(Template model)
    {
        StopShow();
        targetModel = poolManager.GetFromPool(model);
        ownLayer = targetModel.Layer;
        targetModel.SetLayerOfAll(previewLayer);
        targetModel.SetParent(verticalPivot.Object);
        // Long models are shown from the side.
        var (low, high) = BoxOf(targetModel);
        var isWide = high.X - low.X > high.Z - low.Z;
        (targetModel.Transform.LocalPosition, targetModel.Transform.LocalRotation) = (Vector3.Zero, Maths.Euler(0, isWide ? 1 : 90, 0));
        horizontalPivot.LocalRotation = Quaternion.Identity;
    }

    /// <summary>The corners of the box around a model. One that tells no size is as large as a person.</summary>
    private protected static (Vector3 Low, Vector3 High) BoxOf(SceneObject model) =>
        model.Get<ShownSize>() is { } shown ? (shown.Low, shown.High)
        : model.Get<BoxCollider>() is { } box ? (box.Center - box.Size / 2, box.Center + box.Size / 2)
        : (new(-0.5f, 0, -0.4f), new(0.5f, 1.8f, 0.4f));

    public void StopShow()
    {
        if (targetModel.IsAlive)
        {
            targetModel.SetLayerOfAll(ownLayer);
            poolManager.ReturnToPool(targetModel);
        }
        targetModel = null;
    }

    public void TriggerModelAction() => targetModel?.Find<Animator>()?.Fire(Animator.Hash(modelPreviewInfo.ActionAnimationStateName));
    public SceneObject? GetTargetModel() => targetModel.IsAlive ? targetModel : null;

    protected override void OnCheck() => Require(modelPreviewInfo is not null && containerPrefab is not null);

    protected override void OnFrame()
    {
        if (!targetModel.IsAlive) return;
        var (now, delta) = (Time.UnscaledNow, Time.UnscaledDelta);
        if (touchPadPressed)
        {
            (resetTimer, timeForInputNotChanged) = (0, 0);
            lastHorizontalChangeInputTime = lastVerticalChangeInputTime = now;
        }
        timeForInputNotChanged += delta;
        if (resetTimer > maxResetCurveTime) Sway(now);
        else if (timeForInputNotChanged > maxRotateCurveTime) EaseBack(delta);
        else Turn(now, delta);
    }

    private void Turn(float now, float delta)
    {
        var turn = input * (delta * FramesPerSecond);
        input = new(lastInput.X * modelPreviewInfo.HorizontalSpeedCurve[now - lastHorizontalChangeInputTime],
            lastInput.Y * modelPreviewInfo.VerticalSpeedCurve[now - lastVerticalChangeInputTime]);
        // To the side as the player sees it, whichever way the model has been turned.
        var side = Maths.Angle(verticalPivot.Right, uiCameraManager.GetCameraRightDirection()) < 90 ? -1 : 1;
        horizontalPivot.LocalRotation = lastHorRot = horizontalPivot.LocalRotation * Maths.Euler(0, turn.X, 0);
        verticalPivot.LocalRotation = lastVertRot = verticalPivot.LocalRotation * Maths.Euler(turn.Y * side, 0, 0);
    }

    private void EaseBack(float delta)
    {
        lastIdleFrameTime = float.MinValue;
        resetTimer += delta;
        var share = modelPreviewInfo.ResetSpeedCurve[resetTimer];
        horizontalPivot.LocalRotation = Maths.Slerp(lastHorRot, Quaternion.Identity, share);
        verticalPivot.LocalRotation = Maths.Slerp(lastVertRot, Quaternion.Identity, share);
    }

    private void Sway(float now)
    {
        if (now - lastIdleFrameTime > maxIdleCurveTime)
        {
            var most = modelPreviewInfo.IdleAngle;
            idleHorRot = Maths.Euler(0, World.Random.Range(-most, most), 0);
            idleVertRot = Maths.Euler(World.Random.Range(-modelPreviewInfo.IdleTilt, modelPreviewInfo.IdleTilt), 0, 0);
            lastIdleFrameTime = now;
        }
        var share = modelPreviewInfo.IdleSpeedCurve[now - lastIdleFrameTime];
        horizontalPivot.LocalRotation = Maths.Slerp(Quaternion.Identity, idleHorRot, share);
        verticalPivot.LocalRotation = Maths.Slerp(Quaternion.Identity, idleVertRot, share);
    }

    private void SetHorizontalInput(float value)
    {
        timeForInputNotChanged = 0;
        if (MathF.Abs(value) <= modelPreviewInfo.HorizontalInputFilter) return;
        (lastInput.X, lastHorizontalChangeInputTime, resetTimer) = (SpeedOf(value), Time.UnscaledNow, 0);
    }

    private void SetVerticalInput(float value)
    {
        timeForInputNotChanged = 0;
        if (MathF.Abs(value) <= modelPreviewInfo.VerticalInputFilter) return;
        (lastInput.Y, lastVerticalChangeInputTime, resetTimer) = (SpeedOf(value), Time.UnscaledNow, 0);
    }

    /// <summary>The hand's movement in a sixtieth of a second. The channels tell it for each frame, however long that is.</summary>
    private static float SpeedOf(float moved) => moved / MathF.Max(0.001f, Time.UnscaledDelta * FramesPerSecond);

    private void SetTouchPadPressedInput(float value) => touchPadPressed = value > 0;
}
