namespace Ostrel.Zelkor.Mission;

/// <summary>Follows the skateboard. It first swings behind the board; then the player may look around within limits.</summary>
public sealed class SkateboardCameraBehaviour : Behaviour, ICameraBehaviour, IFOVControlled
{
    private const float OnActivateRotatePeriod = 1;
    private const float TimeBeforeAutoRotation = 1;

    /// <summary>If a wall behind the camera leaves too little room, the view turns away from it.</summary>
    private const float
        LeastRoom = 0.5f, // the share of its distance that is enough
        TimeBeforeTurningAway = 0.4f, // in seconds
        TurnSpeed = 100; // degrees a second

    private const float
        Rolls = 0.5f, // metres a second below which the board only trembles, for example at a wall
        SteepestSlope = 0.5f; // metres up or down for each metre ahead that the view follows at most

    internal SkateboardCameraConfig defaultConfig = new(SkateboardConfigType.Default, Vector3.Zero, Vector3.Zero);

    /// <summary>From the followed thing up to the point that the camera turns about, and back from there.</summary>
    internal Vector3 cameraTargetOffset;

    internal Curve xSpeed = null!;
    internal Curve ySpeed = null!;
    internal float speedMult = 1;
    internal float yLimitMax = 50;
    internal float yLimitMin = -10;

    /// <summary>How far the board may point to the right of the view, in degrees. Values below zero limit the left side.</summary>
    internal float xLimitMax = 75;
    internal float xLimitMin = -75;

    internal List<SkateboardCameraConfig> configs = [];
    internal CameraFovControllerSettings cameraFovControllerSettings = null!;

    private readonly HeightGlide heightGlide = new();
    private ICameraManager cameraManager = null!;
    private CameraStand stand = null!;
    private RotationByInputParams inputParameters = null!;
    private CameraPosture postureToCheck = null!;
    private Transform targetTransform = null!;
    private DummyStats dummyStats;
    private SkateboardCameraConfig currentConfig;
    private Vector3 lastTargetPos;
    private Vector3 center, bounds;
    private float activateTime, lastInputTime, turnSide;

    /// <summary>How far the view has turned on its way behind the board, from 0 to 1.</summary>
    private float swung;

    /// <param name="AdditionalDefaultRotation">Added to the direction that the view returns to.</param>
    public readonly record struct SkateboardCameraConfig(string ConfigName, Vector3 AdditionalOffset, Vector3 AdditionalDefaultRotation);

    private Vector3 Offset => cameraTargetOffset + currentConfig.AdditionalOffset;

    public string GetName() => CameraBehaviourNames.ScateboardCameraName;
    public string GetCurrentConfig() => currentConfig.ConfigName;
    public float GetSpeedMultiplier() => inputParameters.SpeedMult;
    public Vector3 GetTargetCenter() => center;
    public Vector3 GetTargetBounds() => bounds;
    public bool NeedResetTargetBounds() => true;
    public CameraFovControllerSettings GetCameraFovControllerSettings() => cameraFovControllerSettings;
    public void SetTargetBounds(Vector3 center, Vector3 bounds) => (this.center, this.bounds) = (center, bounds);
    public void SetNewTarget(Transform target) => (targetTransform, lastTargetPos) = (target, target.Position);
    public void StayOnTarget() => lastInputTime = Time.Now;

    public void Init(CameraBehaviourReferences references)
    {
        cameraManager = references.CameraManager;
        stand = new(references);
        inputParameters = new(xSpeed, ySpeed, speedMult, yLimitMax, yLimitMin, xLimitMax, xLimitMin);
        postureToCheck = references.CameraDummy.GetPosture();
    }

    public void OnActivate(Transform target)
    {
        SetNewTarget(target);
        stand.Reset();
        heightGlide.Reset();
        (activateTime, swung, dummyStats.ReqRotation) = (Time.Now, 0, cameraManager.GetGameCameraRotation());
    }

    public void SetConfig(string configName, bool onActivate)
    {
        var found = configs.FindIndex(config => config.ConfigName == configName);
        currentConfig = found < 0 ? defaultConfig : configs[found];
    }

    public CameraPosture ProceedCameraPosture(Transform target, CameraPosture currentPosture, Vector2 input, float deltaTime, bool useRawInput)
    {
        var position = targetTransform.Position;
        var targetPosDiff = position - lastTargetPos;
        lastTargetPos = position;
        var rolled = (targetPosDiff with { Y = 0 }).Length();

        if (swung < 1)
        {
            // Each step turns a part of the angle that is left. An angle measured from the start would jump when the board turns to the other side.
            var share = Maths.SmoothStep(0, 1, (Time.Now - activateTime) / OnActivateRotatePeriod);
            CameraUtils.TurnTowards(ref dummyStats, LookAlong(targetTransform.Forward), (share - swung) / (1 - swung));
            swung = share;
        }
        else if (CameraUtils.IsInput(input))
        {
            lastInputTime = Time.Now;
            var facing = Maths.DeltaAngle(dummyStats.RotationY * Maths.ToDegrees, CameraUtils.GetAngles(targetTransform.Rotation).Heading * Maths.ToDegrees);
            if (facing < inputParameters.XLimitMin && input.X < 0 || facing > inputParameters.XLimitMax && input.X > 0) input.X = 0;
            CameraUtils.CalculateCameraRotationByInput(input, inputParameters, false, deltaTime, ref dummyStats);
        }
        else if (Time.Now - lastInputTime > TimeBeforeAutoRotation && rolled > Rolls * deltaTime)
        {
            targetPosDiff.Y = Maths.Clamp(targetPosDiff.Y, -SteepestSlope * rolled, SteepestSlope * rolled);
            CameraUtils.TurnTowards(ref dummyStats, LookAlong(Maths.Normalise(targetPosDiff)), Maths.PerFrame(1 / 60f, deltaTime));
        }

        position.Y = heightGlide.Follow(position.Y, deltaTime) + Offset.Y;
        var distance = Maths.AreClose(Offset.Z, 0) ? 1 : Offset.Z;
        postureToCheck.Set(stand.Behind(targetTransform, position, dummyStats.ReqRotation, distance, deltaTime), dummyStats.ReqRotation);
        if (swung >= 1) TurnAlongWall(Vector3.Distance(postureToCheck.position, position) / distance, deltaTime);
        return postureToCheck;
    }

    /// <summary>
    /// If a wall is close behind the camera, the rider would fill the picture and fade. So the view turns along the wall, in the direction in which
    /// he faces, unless the player turns it himself.
    /// </summary>
    private void TurnAlongWall(float room, float deltaTime)
    {
        if (room > LeastRoom || Time.Now - lastInputTime < TimeBeforeTurningAway)
        {
            turnSide = 0;
            return;
        }
        var heading = dummyStats.RotationY * Maths.ToDegrees;
        if (turnSide == 0) turnSide = Maths.DeltaAngle(heading, CameraUtils.GetAngles(targetTransform.Rotation).Heading * Maths.ToDegrees) < 0 ? -1 : 1;
        CameraUtils.TurnTowards(ref dummyStats, Maths.Euler(dummyStats.RotationX * Maths.ToDegrees, heading + turnSide * TurnSpeed * deltaTime, 0), 1);
    }

    protected override void OnCheck()
    {
        Require(xSpeed is not null && ySpeed is not null && cameraFovControllerSettings is not null);
        Require(yLimitMin < yLimitMax && xLimitMin < xLimitMax);
    }

    private Quaternion LookAlong(Vector3 direction) =>
        Maths.LookRotation(direction + currentConfig.AdditionalDefaultRotation, Vector3.UnitY, dummyStats.ReqRotation);
}
