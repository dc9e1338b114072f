namespace Ostrel.Zelkor.Mission;

/// <summary>Circles a vehicle with guns as the hand wants and never turns by itself, since the guns aim along the view.</summary>
public sealed class ThirdPersonTankCameraBehaviour : Behaviour, ICameraBehaviour
{
    /// <summary>Up to the point that the camera turns about, and back from there, for a vehicle of the usual length.</summary>
    internal Vector3 cameraTargetOffset;

    internal Curve xSpeed = null!;
    internal Curve ySpeed = null!;
    internal float speedMult = 1;
    internal float yLimitMax;
    internal float yLimitMin;
    internal List<CarCameraConfig> configs = [];
    internal CarCameraConfig defaultConfig = CarCameraConfig.Default;

    private CameraStand stand = null!;
    private RotationByInputParams inputParameters = null!;
    private CameraPosture postureToCheck = null!;
    private Transform? targetTransform;
    private DummyStats dummyStats;
    private CarCameraConfig currentConfig;
    private Vector3 center, bounds;
    private bool isHaveBounds;

    private Vector3 Offset => cameraTargetOffset * (isHaveBounds ? bounds.Z / CarCameraConfig.UsualCarModelLength : 1) + currentConfig.AdditionalOffset;
    private float Distance => Offset.Z is var distance && Maths.AreClose(distance, 0) ? 1 : distance;

    public string GetName() => CameraBehaviourNames.ThirdPersonVehicleWithGunCameraName;
    public string GetCurrentConfig() => currentConfig.ConfigName;
    public float GetSpeedMultiplier() => inputParameters.SpeedMult;
    public bool IsNeedAimAssist() => false;
    public bool IsModeForPlayer() => true;
    public UpdateLoop GetLoop() => UpdateLoop.PerPhysicsStep;
    public Vector3 GetTargetCenter() => center;
    public Vector3 GetTargetBounds() => bounds;
    public bool NeedResetTargetBounds() => false;
    public void SetConfig(string configName, bool onActivate) => currentConfig = CarCameraConfig.Find(configs, configName, defaultConfig);
    public void SetTargetBounds(Vector3 center, Vector3 bounds) => (this.center, this.bounds, isHaveBounds) = (center, bounds, true);
    public void SetNewTarget(Transform target) => targetTransform = target;
    public void StartInterpolation(float interpolationDuration) { }
    public void OnDeactivate() => isHaveBounds = false;

    public void Init(CameraBehaviourReferences references)
    {
        stand = new(references, growTime: 1);
        inputParameters = new(xSpeed, ySpeed, speedMult, yLimitMax, yLimitMin, 360, -360);
        postureToCheck = references.CameraDummy.GetPosture();
    }

    public void OnActivate(Transform target)
    {
        targetTransform = target;
        stand.Reset();
        CameraUtils.TurnTowards(ref dummyStats, target.Rotation, 1);
    }

    /// <summary>Keeps looking as far up or down as before.</summary>
    public void ResetCameraToDefaultPosition()
    {
        dummyStats.RotationY = CameraUtils.GetAngles(targetTransform!.Rotation).Heading;
        dummyStats.ReqRotation = CameraUtils.GetRotation(ref dummyStats.RotationX, ref dummyStats.RotationY);
    }

    public CameraPosture ProceedCameraPosture(Transform target, CameraPosture currentPosture, Vector2 input, float deltaTime, bool useRawInput)
    {
        var rotation = CameraUtils.CalculateCameraRotationByInput(input, inputParameters, false, deltaTime, ref dummyStats);
        var pivot = targetTransform!.Position + Vector3.UnitY * Offset.Y;
        postureToCheck.Set(stand.Behind(targetTransform, pivot, rotation, Distance, deltaTime), rotation);
        return postureToCheck;
    }

    protected override void OnCheck() => Require(xSpeed is not null && ySpeed is not null && yLimitMin < yLimitMax);
}
