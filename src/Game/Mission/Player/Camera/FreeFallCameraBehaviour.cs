namespace Ostrel.Zelkor.Mission;

/// <summary>Follows a body that falls or glides. It looks where the body faces when the player has not looked around for a while.</summary>
public class FreeFallCameraBehaviour : Behaviour, ICameraBehaviour, IFOVControlled
{
    internal Config defaultConfig = new()
    {
        ConfigType = FreeFallConfigType.Default, EnableAutoRotation = true, TargetOffset = new(0, 1.5f, 0), CameraOffset = new(0, 0.5f, 0),
    };

    internal float Distance;

    /// <summary>How fast the view turns to where the body faces, per second.</summary>
    internal float RotationSpeed = 10;

    internal List<Config> Configs = [];
    internal Curve xSpeed = null!;
    internal Curve ySpeed = null!;
    internal float speedMultiplier = 1;
    internal CameraFovControllerSettings cameraFovControllerSettings = null!;

    private protected Config CurrentConfig;
    private protected DummyStats dummyStats;

    private readonly SmoothConfig smoothConfig = new();
    private ICameraManager cameraManager = null!;
    private CameraStand stand = null!;
    private RotationByInputParams inputParameters = null!;
    private CameraPosture newPosture = null!;
    private Vector3 prevTargetPosition;
    private Vector3 center, bounds;
    private float rotationTimeOutTimer;
    private SightBelow below;

    /// <summary>The view's settings for one state of the body.</summary>
    public readonly record struct Config
    {
        public required string ConfigType { get; init; }
        public bool EnableAutoRotation { get; init; }
        public float AdditionalDistance { get; init; }

        /// <summary>The point looked at, from the body: to the view's right, up, and along the view.</summary>
        public Vector3 TargetOffset { get; init; }

        /// <summary>Added to the direction to which the view returns.</summary>
        public Vector3 CameraOffset { get; init; }

        /// <summary>How far full steering moves the camera aside and up.</summary>
        public Vector3 CameraOffsetBounds { get; init; }

        public float RotationSpeedDifference { get; init; }

        /// <summary>Seconds of movement without look input before the view returns.</summary>
        public float CameraTimeOut { get; init; }

        /// <summary>How far the body may face to the right of the view, in degrees. Values below zero limit the left side.</summary>
        public float yLimitMax { get; init; }
        public float yLimitMin { get; init; }

        /// <summary>How far down the view goes, in degrees. Values below zero limit how far up it goes.</summary>
        public float xLimitMax { get; init; }
        public float xLimitMin { get; init; }
    }

    private protected Transform TargetTransform { get; private set; } = null!;

    public virtual string GetName() => CameraBehaviourNames.FreeFallCameraName;
    public string GetCurrentConfig() => CurrentConfig.ConfigType;
    public float GetSpeedMultiplier() => inputParameters.SpeedMult;
    public bool IsNeedAimAssist() => true;
    public Vector3 GetTargetCenter() => center;
    public Vector3 GetTargetBounds() => bounds;
    public bool NeedResetTargetBounds() => true;
    public CameraFovControllerSettings GetCameraFovControllerSettings() => cameraFovControllerSettings;
    public void SetTargetBounds(Vector3 center, Vector3 bounds) => (this.center, this.bounds) = (center, bounds);
    public void SetNewTarget(Transform target) => (TargetTransform, prevTargetPosition) = (target, target.Position);

    public virtual void Init(CameraBehaviourReferences references)
    {
        cameraManager = references.CameraManager;
        stand = new(references);
        inputParameters = new(xSpeed, ySpeed, speedMultiplier, 0, 0, 0, 0);
        newPosture = references.CameraDummy.GetPosture();
    }

    public void LookDownTo(Vector3 place) => below.Set(place);

    public virtual void OnActivate(Transform target)
    {
        SetNewTarget(target);
        stand.Reset();
        dummyStats = CameraUtils.GetDummyStatusFromPosture(new(cameraManager.GetGameCameraPosition(), cameraManager.GetGameCameraRotation()));
    }

    public virtual void OnDeactivate() { }

    public void SetConfig(string configName, bool onActivate)
    {
        if (configName == CurrentConfig.ConfigType) return;
        var chosen = defaultConfig;
        for (var i = Configs.Count - 1; i >= 0; i--)
            if (Configs[i].ConfigType == configName) chosen = Configs[i];
        if (chosen == CurrentConfig) return;
        CurrentConfig = chosen;
        smoothConfig.Change(CurrentConfig.AdditionalDistance, CurrentConfig.TargetOffset, onActivate);
    }

    public CameraPosture ProceedCameraPosture(Transform target, CameraPosture currentPosture, Vector2 input, float deltaTime, bool useRawInput)
    {
        smoothConfig.Advance(deltaTime);
        var position = TargetTransform.Position;
        var hasMoved = position != prevTargetPosition;
        prevTargetPosition = position;

        if (below.Turn(ref dummyStats, position, CameraUtils.IsInput(input), deltaTime)) rotationTimeOutTimer = 0;
        else if (CameraUtils.IsInput(input))
        {
            rotationTimeOutTimer = 0;
            Look((useRawInput ? input : CameraUtils.GetSpeed(input, inputParameters)) * deltaTime * speedMultiplier);
        }
        else if (hasMoved)
        {
            rotationTimeOutTimer += deltaTime;
            if (CurrentConfig.EnableAutoRotation && rotationTimeOutTimer > CurrentConfig.CameraTimeOut) FaceAlong(deltaTime);
        }

        var rotation = Bank(dummyStats.ReqRotation, deltaTime);
        var view = Vector3.Transform(Vector3.UnitZ, rotation);
        var offset = smoothConfig.Offset;
        var lookPoint = position + Vector3.Cross(Vector3.UnitY, view) * offset.X + Vector3.UnitY * offset.Y + view * offset.Z;
        var shift = GetShift(deltaTime);
        lookPoint += Vector3.Transform(Vector3.UnitY * shift.Y, rotation);
        newPosture.Set(stand.Behind(TargetTransform, lookPoint, rotation, Distance + smoothConfig.Distance, deltaTime, shift.X), rotation);
        return newPosture;
    }

    protected override void OnCheck() => Require(Distance > 0 && xSpeed is not null && ySpeed is not null && cameraFovControllerSettings is not null);

    /// <summary>How far the camera stands aside and above its place behind the body.</summary>
    private protected virtual Vector3 GetShift(float deltaTime) => Vector3.Zero;

    private protected virtual Quaternion Bank(Quaternion rotation, float deltaTime) => rotation;

    private protected virtual float GetTurnSpeed() => RotationSpeed + CurrentConfig.RotationSpeedDifference;

    /// <summary>Turns the view within its limits. A turn back from beyond them is allowed.</summary>
    private void Look(Vector2 turn)
    {
        var pitch = dummyStats.RotationX * Maths.ToDegrees;
        var facing = Maths.DeltaAngle(dummyStats.RotationY * Maths.ToDegrees, CameraUtils.GetAngles(TargetTransform.Rotation).Heading * Maths.ToDegrees);
        if (pitch < CurrentConfig.xLimitMin && turn.Y < 0 || pitch > CurrentConfig.xLimitMax && turn.Y > 0) turn.Y = 0;
        if (facing < CurrentConfig.yLimitMin && turn.X < 0 || facing > CurrentConfig.yLimitMax && turn.X > 0) turn.X = 0;
        dummyStats.RotationX += turn.Y;
        dummyStats.RotationY -= turn.X;
        dummyStats.ReqRotation = CameraUtils.GetRotation(ref dummyStats.RotationX, ref dummyStats.RotationY);
    }

    private void FaceAlong(float deltaTime)
    {
        var goal = Maths.LookRotation(TargetTransform.Forward + CurrentConfig.CameraOffset, Vector3.UnitY, dummyStats.ReqRotation);
        // The turn begins gently, within the first second.
        var speed = GetTurnSpeed() * Maths.Clamp01(rotationTimeOutTimer - CurrentConfig.CameraTimeOut);
        CameraUtils.TurnTowards(ref dummyStats, goal, Maths.PerFrame(speed / 60, deltaTime));
    }
}
