namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Drives behind a vehicle and looks where it goes, forwards or backwards. The hand may look around at any time; half a
/// second later the view swings back.
/// </summary>
public class ThirdPersonCarCameraBehaviour : Behaviour, ICameraBehaviour, IFOVControlled
{
    /// <summary>Metres in a step, below which the vehicle does not lead the view.</summary>
    private const float MoveThreshold = 0.1f;

    private const float TimeBeforeAutoRotation = 0.5f;
    private const float AutoRotationCoef = 4;

    internal CarCameraConfig defaultConfig = CarCameraConfig.Default;

    /// <summary>Up to the point that the camera turns about, and back from there, for a vehicle of the usual length.</summary>
    internal Vector3 cameraTargetOffset;

    internal Curve xSpeed = null!;
    internal Curve ySpeed = null!;
    internal float speedMult = 1;
    internal float yLimitMax;
    internal float yLimitMin;
    internal List<CarCameraConfig> configs = [];
    internal CameraFovControllerSettings cameraFovControllerSettings = null!;

    private readonly SmootherVector3 smoothDirection = new(0.08f);
    private ICameraManager cameraManager = null!;
    private CameraStand stand = null!;
    private RotationByInputParams inputParameters = null!;
    private CameraPosture postureToCheck = null!;
    private Transform? targetTransform;
    private DummyStats dummyStats;
    private CarCameraConfig currentConfig;
    private Vector3 lastTargetPos;
    private Vector3 center, bounds;
    private bool isHaveBounds;
    private float lastInputTime;

    private Vector3 Offset => cameraTargetOffset * (isHaveBounds ? bounds.Z / CarCameraConfig.UsualCarModelLength : 1) + currentConfig.AdditionalOffset;
    private float Distance => Offset.Z is var distance && Maths.AreClose(distance, 0) ? 1 : distance;

    /// <summary>Above the roof, so that a camera pressed against the vehicle looks over it.</summary>
    private Vector3 CameraFollowPoint => targetTransform!.Position + targetTransform.Up * (center.Y + bounds.Y / 2) / 2 + Vector3.UnitY * (isHaveBounds ? bounds.Y : Offset.Y);

    public virtual string GetName() => CameraBehaviourNames.ThirdPersonCarCameraName;
    public string GetCurrentConfig() => currentConfig.ConfigName;
    public float GetSpeedMultiplier() => inputParameters.SpeedMult;
    public bool IsNeedAimAssist() => false;
    public bool IsModeForPlayer() => true;
    public UpdateLoop GetLoop() => UpdateLoop.PerPhysicsStep;
    public Vector3 GetTargetCenter() => center;
    public Vector3 GetTargetBounds() => bounds;
    public bool NeedResetTargetBounds() => true;
    public CameraFovControllerSettings GetCameraFovControllerSettings() => cameraFovControllerSettings;
    public void SetConfig(string configName, bool onActivate) => currentConfig = CarCameraConfig.Find(configs, configName, defaultConfig);
    public void SetTargetBounds(Vector3 center, Vector3 bounds) => (this.center, this.bounds, isHaveBounds) = (center, bounds, true);
    public void ResetCameraToDefaultPosition() => CameraUtils.TurnTowards(ref dummyStats, Maths.LookRotation(TiltDown(targetTransform!.Forward)), 1);
    public void StartInterpolation(float interpolationDuration) => ResetCameraToDefaultPosition();
    public void OnDeactivate() => isHaveBounds = false;

    public void Init(CameraBehaviourReferences references)
    {
        cameraManager = references.CameraManager;
        stand = new(references);
        inputParameters = new(xSpeed, ySpeed, speedMult, yLimitMax, yLimitMin, 360, -360);
        postureToCheck = references.CameraDummy.GetPosture();
    }

    public void OnActivate(Transform target)
    {
        SetNewTarget(target);
        stand.Reset();
        dummyStats = CameraUtils.GetDummyStatusFromPosture(new(cameraManager.GetGameCameraPosition(), cameraManager.GetGameCameraRotation()));
    }

    public void SetNewTarget(Transform target) => (targetTransform, lastTargetPos) = (target, target.Position);

    public CameraPosture ProceedCameraPosture(Transform target, CameraPosture currentPosture, Vector2 input, float deltaTime, bool useRawInput)
    {
        var position = targetTransform!.Position;
        var targetPosDiff = position - lastTargetPos;
        lastTargetPos = position;
        if (targetPosDiff != Vector3.Zero) smoothDirection.AddSample(TiltDown(Maths.Normalise(targetPosDiff)));

        if (CameraUtils.IsInput(input))
        {
            lastInputTime = Time.Now;
            CameraUtils.CalculateCameraRotationByInput(input, inputParameters, false, deltaTime, ref dummyStats);
        }
        else if (Time.Now - lastInputTime > TimeBeforeAutoRotation && targetPosDiff.Length() > MoveThreshold)
        {
            // It begins gently, within a second.
            var share = AutoRotationCoef * Maths.Clamp01(Time.Now - lastInputTime - TimeBeforeAutoRotation) * deltaTime;
            CameraUtils.TurnTowards(ref dummyStats, Maths.LookRotation(smoothDirection.GetSmooth(), Vector3.UnitY, dummyStats.ReqRotation), share);
        }

        postureToCheck.Set(stand.Behind(targetTransform, CameraFollowPoint, dummyStats.ReqRotation, Distance, deltaTime), dummyStats.ReqRotation);
        return postureToCheck;
    }

    protected override void OnCheck() => Require(xSpeed is not null && ySpeed is not null && cameraFovControllerSettings is not null && yLimitMin < yLimitMax);

    private Vector3 TiltDown(Vector3 direction) => Maths.Normalise(direction * Distance - Vector3.UnitY * Offset.Y);

    /// <summary>Follows a direction without its trembling.</summary>
    private sealed class SmootherVector3(float coefficient)
    {
        private readonly float k0 = 1 - coefficient, k1 = coefficient;
        private Vector3 cache;

        public void AddSample(Vector3 value) => cache = k0 * cache + k1 * value;
        public Vector3 GetSmooth() => cache;
    }
}

/// <summary>The view of a vehicle that is in water.</summary>
public sealed class CarInWaterCameraBehaviour : ThirdPersonCarCameraBehaviour
{
    public override string GetName() => CameraBehaviourNames.CarInWaterCameraName;
}
