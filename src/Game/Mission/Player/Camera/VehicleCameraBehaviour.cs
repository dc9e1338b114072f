namespace Ostrel.Zelkor.Mission;

/// <summary>
/// The base of cameras that turn about a vehicle. They move in each physics step, as the vehicle does, and are farther away from a longer one.
/// </summary>
public abstract class VehicleCameraBehaviour : Behaviour, ICameraBehaviour
{
    /// <summary>The length in metres of vehicles for which <see cref="cameraTargetOffset"/> is meant.</summary>
    private const float UsualCarModelLength = 5;

    /// <summary>Metres by which a vehicle is smaller than its bounds.</summary>
    private static readonly Vector3 boundsMargin = new(0.1f, 0.03f, 0.1f);

    /// <summary>From the vehicle up to the point that the camera turns about, and back from there. For a vehicle of the usual length.</summary>
    internal Vector3 cameraTargetOffset;

    internal Curve xSpeed = null!;
    internal Curve ySpeed = null!;
    internal float speedMult = 1;
    internal float yLimitMax;
    internal float yLimitMin;
    internal List<CarCameraConfig> configs = [];
    internal CarCameraConfig defaultConfig = CarCameraConfig.Default;

    private protected CameraStand stand = null!;
    private protected RotationByInputParams inputParameters = null!;
    private protected CameraPosture postureToCheck = null!;
    private protected Transform? targetTransform;
    private protected DummyStats dummyStats;

    private CarCameraConfig currentConfig;
    private Vector3 center, bounds;

    private protected bool IsHaveBounds { get; private set; }

    /// <summary>The size of the vehicle, in its own axes. It is kept when another mode takes over.</summary>
    private protected Vector3 Size { get; private set; }

    /// <summary>The height of the vehicle's upper face, in its own axes.</summary>
    private protected float Top => center.Y + Size.Y / 2;

    private protected Vector3 Offset => cameraTargetOffset * (IsHaveBounds ? Size.Z / UsualCarModelLength : 1) + currentConfig.AdditionalOffset;
    private protected float Distance => Offset.Z is var distance && Maths.AreClose(distance, 0) ? 1 : distance;

    public abstract string GetName();
    public string GetCurrentConfig() => currentConfig.ConfigName;
    public float GetSpeedMultiplier() => inputParameters.SpeedMult;
    public UpdateLoop GetLoop() => UpdateLoop.PerPhysicsStep;
    public Vector3 GetTargetCenter() => center;
    public Vector3 GetTargetBounds() => bounds;
    public abstract bool NeedResetTargetBounds();
    public abstract void ResetCameraToDefaultPosition();
    public void OnDeactivate() => IsHaveBounds = false;

    public virtual void Init(CameraBehaviourReferences references)
    {
        stand = new(references, growTime: 0.6f, passes: true) { LooksPastCloth = true };
        inputParameters = new(xSpeed, ySpeed, speedMult, yLimitMax, yLimitMin, 360, -360);
        postureToCheck = references.CameraDummy.GetPosture();
    }

    public abstract void OnActivate(Transform target);
    public virtual void StayOnTarget() { }
    public virtual void SetNewTarget(Transform target) => targetTransform = target;

    public void SetTargetBounds(Vector3 center, Vector3 bounds) =>
        (this.center, this.bounds, Size, IsHaveBounds) = (center, bounds, bounds - boundsMargin, true);

    public void SetConfig(string configName, bool onActivate)
    {
        var found = configs.FindIndex(config => config.ConfigName == configName);
        currentConfig = found < 0 ? defaultConfig : configs[found];
    }

    /// <summary>Turns the view to the right.</summary>
    public void Turn(float degrees) => CameraUtils.TurnTowards(ref dummyStats, Maths.Euler(0, degrees, 0) * dummyStats.ReqRotation, 1);

    /// <summary>When the view glides to another vehicle, it ends behind that one.</summary>
    public void StartInterpolation(float interpolationDuration) => LookFromBehind();

    public abstract CameraPosture ProceedCameraPosture(Transform target, CameraPosture currentPosture, Vector2 input, float deltaTime, bool useRawInput);

    protected override void OnCheck() => Require(xSpeed is not null && ySpeed is not null && yLimitMin < yLimitMax);

    private protected void LookFromBehind() =>
        CameraUtils.TurnTowards(ref dummyStats, Maths.LookRotation(TiltDown(targetTransform!.Forward)), 1);

    /// <summary>This direction, tilted down like the line from the camera's usual place to the vehicle.</summary>
    private protected Vector3 TiltDown(Vector3 direction) => Maths.Normalise(direction * Distance - Vector3.UnitY * Offset.Y);
}

/// <summary>The view's settings for one vehicle.</summary>
/// <param name="ConfigName">The name of the vehicle's record.</param>
/// <param name="AdditionalOffset">Up and back, in metres.</param>
public readonly record struct CarCameraConfig(string ConfigName, Vector3 AdditionalOffset)
{
    public static readonly CarCameraConfig Default = new("DefaultConfig", Vector3.Zero);
}
