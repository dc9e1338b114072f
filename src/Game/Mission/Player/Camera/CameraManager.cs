using System.Collections.Frozen;

namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Runs one camera mode at a time. It also does everything that all modes need: it collects the look input and helps to aim, keeps the camera out of
/// forbidden places, sets the field of view, shakes the view, and makes things fade that are in the way.
/// </summary>
[PostResolveDependency(typeof(IPreferenceManager), typeof(IInputManager), typeof(IQualityManager), typeof(ICanvasManager), typeof(ICameraDummy))]
public sealed partial class CameraManager : Behaviour, ICameraManager, IAimAssistManager, IPostResolved
{
    private const float DefaultCameraSensitivityValue = 1;
    private const float MinCameraSensivityValue = 0.5f;
    private const float MaxCameraSensivityValue = 2;
    private const float LowCityCameraFarClip = 1500;
    private const float LowCityCameraNearClipDifference = 20;
    private const float TransitionTimeMax = 1;
    private const float ModeChangeTime = 0.5f;
    private const float CameraSensitivityX = 1;
    private const float CameraSensitivityY = 2.15f;
    private const float MinDeltaTime = 0.04f;
    private static readonly FrozenDictionary<string, float> NearClips = new Dictionary<string, float>
    {
        [CameraBehaviourNames.ThirdPersonCameraName] = 0.3f,
        [CameraBehaviourNames.ThirdPersonCarCameraName] = 0.1f,
    }.ToFrozenDictionary();

    private const float FastestTarget = 200;
    private const string SensitivityKey = OptionsKeysContainer.CameraSensitivityKey;
    private const string AimAssistKey = OptionsKeysContainer.UseAimAssist;

    public Transform? FollowTarget;
    public CameraView GameCamera = null!;
    public CameraView LowCityCamera = null!;

    internal TransparencyProcessInfo transparancyProcessInfo = new();

    /// <summary>The layers of things that fade when they are in the way, because the camera must not show them from inside.</summary>
    internal LayerMask fadingLayers;

    /// <summary>The layers of triggers around things that are only drawn. These fade as well.</summary>
    internal LayerMask ornamentLayers;

    /// <summary>The layers of people, who disappear while they stand between the camera and the player.</summary>
    internal LayerMask peopleLayers;

    /// <summary>The layers of posts and the like, which fade too. In a fight the camera avoids them.</summary>
    internal LayerMask postLayers;

    /// <summary>The layers of walls, which the camera goes round, or into if there is no other room for it.</summary>
    internal LayerMask wallLayers;

    [Inject] private IInputManager inputManager = null!;
    [Inject] private ICameraDummy cameraDummy = null!;
    [Inject] private IMapManager mapManager = null!;
    [Inject] private IQualityManager qualityManager = null!;
    [Inject] private IWaterManager waterManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private INPCManager npcManager = null!;
    [Inject] private IPedestrianManager pedestrianManager = null!;
    [Inject] private IBossManager bossManager = null!;
    [Inject] private ICameraBoundsManager cameraBoundsManager = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;

    private readonly Filter speedFilter = new(0.08f);
    private readonly Dictionary<string, ICameraBehaviour> initiatedMods = [];
    private readonly LookInput input = new();
    private readonly StepGlide glide = new();
    private readonly SimpleCameraInterpolation interpolationer = new();
    private readonly EffectHandler effectHandler = new();
    private readonly TransparencyHandler transparencyHandler = new();
    private RoomForTheEye? roomForTheEye;
    private FightView? fightView;

    private ICameraBehaviour? defaultBehaviour;
    private ICameraBehaviour? currentBehaviour;
    private CameraPosture currentPosture = null!;
    private CameraFovController? cameraFovController;
    private AimAssistController aimAssistController = null!;
    private Vector3 cameraTargetLastPos, velocity;

    /// <summary>Where the followed thing was in the last picture. Null if the next picture shows something else.</summary>
    private Vector3? seenAt;
    private Routine? cameraLoop;
    private float cameraSensivityMultiplier;
    private float cameraTargetSpeed;
    private bool useAimAssist;
    private bool isPostResolved;

    public void PostResolved()
    {
        LoadOptions();
        aimAssistController = new AimAssistController(this, npcManager, pedestrianManager, GameCamera);
        inputManager.SubscribeToInputEvent(InputType.Horizontal, UpdateXInput, false);
        inputManager.SubscribeToInputEvent(InputType.Vertical, UpdateYInput, false);
        canvasManager.AddListener<PauseDeactivateEvent>(OnPauseDeactivate, EventContextType.Scene);
        ApplyQuality();
        qualityManager.AddListener<QualityChangeEvent>(OnQualityChange, EventContextType.Scene);
        loadSceneManager.AddListener<LoadSceneEvent>(OnSceneLoaded, EventContextType.Scene);
        SetCrosshairPosition(new(0.5f));
        currentPosture = new(GameCamera.Transform.Position, GameCamera.Transform.Rotation);
        cameraDummy.SetPosture(currentPosture);
        RegisterModes();
        isPostResolved = true;
        if (defaultBehaviour is null) return;
        SetMode(defaultBehaviour.GetName(), "");
        transparencyHandler.Init(transparancyProcessInfo);
    }

    public Transform? SetFollowTarget(Transform targetTransform, bool IsInterpolateCameraPosition)
    {
        var previous = FollowTarget;
        transparencyHandler.ClearMaterials();
        FollowTarget = targetTransform;
        GameCamera.Focus = targetTransform.Object;
        currentBehaviour?.SetNewTarget(targetTransform);
        interpolationer.ResetInterpolation(IsInterpolateCameraPosition ? TransitionTimeMax : 0);
        if (IsInterpolateCameraPosition) currentBehaviour?.StartInterpolation(TransitionTimeMax);
        seenAt = IsInterpolateCameraPosition ? targetTransform.Position : null;
        return previous;
    }

    public Transform? GetFollowTarget() => FollowTarget;
    public void SetFollowTargetBounds(Vector3 center, Vector3 bounds) => GetCurrentMode().SetTargetBounds(center, bounds);

    public void SetMode(string modeName)
    {
        SetMode(modeName, "");
        if (cameraLoop is null) return;
        cameraLoop.Stop();
        cameraLoop = Run(MoveCamera());
    }

    public void SetMode(string modeName, string configName)
    {
        ArgumentNullException.ThrowIfNull(modeName);
        if (modeName.Length == 0 || currentBehaviour?.GetName() == modeName)
        {
            SetConfig(configName);
            return;
        }
        if (!initiatedMods.TryGetValue(modeName, out var next)) throw new KeyNotFoundException($"There is no camera mode {modeName}.");
        currentBehaviour?.OnDeactivate();
        if (NearClips.TryGetValue(modeName, out var near))
        {
            GameCamera.Near = near;
            SizeDummy();
        }
        // The view glides from one mode to the next, unless the caller then asks for a cut.
        interpolationer.ResetInterpolation(ModeChangeTime);
        currentBehaviour = next;
        next.OnActivate(FollowTarget!);
        cameraFovController = next is IFOVControlled controlled ? new(controlled.GetCameraFovControllerSettings()) : null;
        next.SetConfig(configName, true);
    }

    public void SetConfig(string configName) => GetCurrentMode().SetConfig(configName, false);
    public ICameraBehaviour GetCurrentMode() => currentBehaviour ?? throw new InvalidOperationException("The camera has no mode.");
    public float GetSpeedMultiplier() => GetCurrentMode().GetSpeedMultiplier();
    public bool IsCurrentModeForPlayer() => GetCurrentMode().IsModeForPlayer();
    public void SetCameraState(bool state) => GameCamera.Object.IsActive = state;

    public void StartCameraEffect(CameraEffect effectType) => effectHandler.StartCameraEffect(effectType);
    public void SetOpponent(int id) => fightView!.Struck = id;
    public void Kick(Vector2 degrees) => effectHandler.Kick(degrees);
    public void StopCameraEffect() => effectHandler.StopCameraEffect();
    public void SetTransparencyAffectedMaterials(IReadOnlyList<ObjectView> materials) => transparencyHandler.SetMaterials(materials);

    public void SetCameraSensitivity(float value)
    {
        cameraSensivityMultiplier = Maths.Clamp(value, MinCameraSensivityValue, MaxCameraSensivityValue);
        preferenceManager.SaveValue(SensitivityKey, cameraSensivityMultiplier);
    }

    public float GetCameraSensitivity() => cameraSensivityMultiplier;

    protected override void OnCheck() => Require(GameCamera is not null && LowCityCamera is not null);

    protected override void OnStart()
    {
        if (isPostResolved) cameraLoop = Run(MoveCamera());
    }

    protected override void OnStep()
    {
        mapManager.SetMapRotation(GameCamera.Transform.Euler.Y);
        MeasureTargetSpeed();
        lastFocus = GetRayFocus(GetShootRay(), -1);
        if (AssistsAim) aimAssistController.ProcessCameraFocus();
    }

    protected override void OnFrame()
    {
        if (MovesInSteps && !World.Options.Deterministic) glide.Show(GameCamera.Transform, World.Clock.BetweenSteps);
    }

    protected override void OnLateFrame()
    {
        if (MovesInSteps) input.Collect(FrameTime);
        // All positions for this picture are final now. If the followed thing was just put elsewhere, the camera has to follow at once.
        if (IsCut) Move(Clock.Step);
    }

    /// <summary>Whether the next picture shows another place, so that there is no way to glide.</summary>
    private bool IsCut => FollowTarget.IsAlive && (seenAt is not { } place || Vector3.Distance(FollowTarget!.Position, place) > FastestTarget * Clock.Step);

    private float FrameTime => Time.Delta > 0 ? MathF.Min(MinDeltaTime, Time.SmoothDelta)
        : currentBehaviour?.IgnoresPause() == true ? MathF.Min(MinDeltaTime, Time.UnscaledDelta) : 0;
    private QueryFilter Walls => new(wallLayers) { PastFences = true };
    private bool MovesInSteps => currentBehaviour?.GetLoop() == UpdateLoop.PerPhysicsStep;

    // Only players on a touch screen need help. A mouse that the view does not follow exactly feels broken.
    private bool AssistsAim => useAimAssist && GetCurrentMode().IsNeedAimAssist() && !inputManager.GetStandaloneInputsStatus();

    private IEnumerator<Wait> MoveCamera()
    {
        for (var deltaTime = 0f; ;)
        {
            if (deltaTime > 0) World.Call(this, deltaTime, static (self, deltaTime) => self.Move(deltaTime));
            if (currentBehaviour is null)
            {
                yield return Wait.Frame;
                deltaTime = 0;
                continue;
            }
            waterManager.ToggleUnderwaterEffect(waterManager.IsInWater(GameCamera.FromView(new(0.5f, 0, GameCamera.Near))));
            if (MovesInSteps)
            {
                yield return Wait.Step;
                deltaTime = Clock.Step;
            }
            else
            {
                yield return Wait.Frame;
                deltaTime = FrameTime;
                input.Collect(deltaTime);
            }
        }
    }

    private void Move(float deltaTime)
    {
        if (!GameCamera.Object.IsActiveInHierarchy || !FollowTarget.IsAlive)
        {
            input.Forget();
            return;
        }
        var isCut = IsCut;
        seenAt = FollowTarget!.Position;
        if (isCut) interpolationer.ResetInterpolation(0);
        fightView!.Follow(deltaTime);
        var look = input.Take(deltaTime);
        var useRawInput = false;
        if (AssistsAim) look = aimAssistController.GetCorrectedInput(look, deltaTime, out useRawInput);
        var wanted = GetCurrentMode().ProceedCameraPosture(FollowTarget, currentPosture, look, deltaTime, useRawInput);
        var before = currentPosture.position;
        currentPosture.Set(interpolationer.IsInterpolationFinish() ? wanted : GlideTo(wanted, deltaTime));
        if (cameraBoundsManager.BorderPosition(currentPosture.position, out var nearest)) currentPosture.position = nearest;
        velocity = (currentPosture.position - before) / deltaTime;
        if (velocity.Length() > FastestTarget) velocity = default;

        effectHandler.GetCameraParameters(out var additionalRotation, out var fov);
        GameCamera.FieldOfView = LowCityCamera.FieldOfView = GetCurrentMode()
            .GetFieldOfView(FollowTarget, fov * (cameraFovController?.GetFOV(cameraTargetSpeed) ?? 1));
        GameCamera.Transform.Place(currentPosture.position, currentPosture.rotation * additionalRotation);
        SizeDummy();
        glide.Reach(GameCamera.Transform, isCut);
        // A vehicle's camera makes cars and people fade itself, and in a dialog only the face must stay free.
        GameCamera.Watched = currentBehaviour is DialogCameraBehaviour ? (FollowTarget.Position + new Vector3(0, 1.6f, 0), 0.2f)
            : (FollowTarget.Position + Vector3.UnitY, currentBehaviour is VehicleCameraBehaviour or ThirdPersonCameraBehaviour ? 0 : 1.1f);
        GameCamera.LooksPastTrees = Vector3.Dot(FollowTarget.Position + Vector3.UnitY - GameCamera.Transform.Position, GameCamera.Transform.Forward);
        transparencyHandler.Process(Vector3.Distance(currentPosture.position, FollowTarget!.Position));
        roomForTheEye!.Process(GameCamera.Transform.Position + GameCamera.Transform.Forward * GameCamera.Near,
            GameCamera.Transform.Forward, FollowTarget.Object, currentBehaviour, fightView, deltaTime);
    }

    /// <summary>On the way from one view to another the camera stops at walls too.</summary>
    private CameraPosture GlideTo(CameraPosture wanted, float deltaTime)
    {
        var shown = interpolationer.Interpolate(currentPosture, wanted, deltaTime, velocity);
        if (shown == wanted) return wanted;
        var toNearPlane = Vector3.Transform(Vector3.UnitZ, shown.rotation) * GameCamera.Near;
        // If the new view looks out of a house, there is no wall to stop at.
        if (!Physics.IsFree(Form.Sphere(wanted.position + toNearPlane, 0.05f), Walls)) return shown;
        cameraDummy.SetPosture(shown);
        shown.position = cameraDummy.GetReachable(FollowTarget, wanted.position + toNearPlane, shown.position + toNearPlane) - toNearPlane;
        return shown;
    }

    private void MeasureTargetSpeed()
    {
        if (!FollowTarget.IsAlive)
        {
            speedFilter.Reset();
            cameraTargetSpeed = 0;
            return;
        }
        var position = FollowTarget!.Position;
        var speed = Vector3.Distance(position, cameraTargetLastPos) / Clock.Step;
        // If the player was put elsewhere, he only seems to be fast, and the view must not widen.
        cameraTargetSpeed = speedFilter.GetSmooth(speed < FastestTarget ? speed : cameraTargetSpeed);
        cameraTargetLastPos = position;
    }

    private void RegisterModes()
    {
        fightView = new(npcManager, bossManager, () => FollowTarget!.Position, GetGameCameraForward);
        roomForTheEye = new(fadingLayers, peopleLayers, ornamentLayers, postLayers);
        var references = new CameraBehaviourReferences(this, cameraDummy, inputManager) { Fight = fightView, Posts = postLayers, Walls = Walls };
        foreach (var mode in Object.FindAll<ICameraBehaviour>(inactive: true))
        {
            mode.Init(references);
            initiatedMods.Add(mode.GetName(), mode);
            defaultBehaviour ??= mode;
        }
    }

    private void LoadOptions()
    {
        cameraSensivityMultiplier = preferenceManager.LoadValue(SensitivityKey, DefaultCameraSensitivityValue);
        useAimAssist = preferenceManager.LoadValue(AimAssistKey, true);
    }

    private void ApplyQuality()
    {
        if (qualityManager.GetMaxFarClipPlane() is > 0 and var far) GameCamera.Far = far;
        LowCityCamera.Far = LowCityCameraFarClip;
        LowCityCamera.Near = MathF.Max(GameCamera.Near, GameCamera.Far - LowCityCameraNearClipDifference);
        SizeDummy();
    }

    private void SizeDummy()
    {
        GetNearClipPlaneSize(out var halfWidth, out var halfHeight);
        cameraDummy.ChangeNearPlaneOffset(GameCamera.Near);
        cameraDummy.ChangeSize(halfWidth, halfHeight);
    }

    private void OnPauseDeactivate(PauseEventParametrs parametrs) => LoadOptions();
    private void OnQualityChange(QualityChangeEventParametrs parametrs) => ApplyQuality();

    private void OnSceneLoaded(SceneEventParametrs parametrs)
    {
        if (parametrs.SceneContainer is not { SceneType: SceneType.Location } location) return;
        GameCamera.KeepsPicture = !location.UseSingleCameraRender;
        LowCityCamera.Object.IsActive = !location.UseSingleCameraRender;
    }

    private void UpdateXInput(float value) => input.Rate.X = cameraSensivityMultiplier * value * CameraSensitivityX;
    private void UpdateYInput(float value) => input.Rate.Y = cameraSensivityMultiplier * value * CameraSensitivityY;

    /// <summary>Smooths a value that jumps from step to step.</summary>
    private sealed class Filter(float coefficient)
    {
        private readonly float k0 = 1 - coefficient, k1 = coefficient;
        private float cache;

        public float GetSmooth(float value) => cache = k0 * cache + k1 * value;
        public void Reset() => cache = 0;
    }
}
