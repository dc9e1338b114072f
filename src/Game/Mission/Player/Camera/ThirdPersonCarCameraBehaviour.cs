namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Drives behind a vehicle and looks where it goes, forwards or backwards. The hand may look around at any time; half a
/// second later the view swings back.
/// </summary>
public class ThirdPersonCarCameraBehaviour : VehicleCameraBehaviour, IFOVControlled
{
    /// <summary>Metres in a step, below which the vehicle does not lead the view.</summary>
    private const float MoveThreshold = 0.1f;

    /// <summary>The same for who goes forwards. Backwards nobody wants the view to swing round at once.</summary>
    private const float CreepThreshold = 0.02f;

    private const float TimeBeforeAutoRotation = 0.5f;
    private const float AutoRotationCoef = 4;

    internal CameraFovControllerSettings cameraFovControllerSettings = null!;

    private readonly SmootherVector3 smoothDirection = new(0.08f);
    private ICameraManager cameraManager = null!;
    private Vector3 lastTargetPos;
    private float lastInputTime;

    /// <summary>Above the roof, so that a camera pressed against the vehicle looks over it.</summary>
    private Vector3 CameraFollowPoint => targetTransform!.Position + targetTransform.Up * Top / 2 + Vector3.UnitY * (IsHaveBounds ? Size.Y : Offset.Y);

    public override string GetName() => CameraBehaviourNames.ThirdPersonCarCameraName;
    public override bool NeedResetTargetBounds() => true;
    public CameraFovControllerSettings GetCameraFovControllerSettings() => cameraFovControllerSettings;
    public override void ResetCameraToDefaultPosition() => LookFromBehind();

    public override void Init(CameraBehaviourReferences references)
    {
        base.Init(references);
        cameraManager = references.CameraManager;
    }

    public override void OnActivate(Transform target)
    {
        SetNewTarget(target);
        stand.Reset();
        dummyStats = CameraUtils.GetDummyStatusFromPosture(new(cameraManager.GetGameCameraPosition(), cameraManager.GetGameCameraRotation()));
    }

    public override void SetNewTarget(Transform target) => (targetTransform, lastTargetPos) = (target, target.Position);

    public override CameraPosture ProceedCameraPosture(Transform target, CameraPosture currentPosture, Vector2 input, float deltaTime, bool useRawInput)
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
        else if (Time.Now - lastInputTime > TimeBeforeAutoRotation
            && targetPosDiff.Length() > (Vector3.Dot(targetPosDiff, targetTransform.Forward) > 0 ? CreepThreshold : MoveThreshold))
        {
            // It begins gently, within a second.
            var share = Maths.Clamp01(targetPosDiff.Length() / MoveThreshold) * AutoRotationCoef * Maths.Clamp01(Time.Now - lastInputTime - TimeBeforeAutoRotation) * deltaTime;
            CameraUtils.TurnTowards(ref dummyStats, Maths.LookRotation(smoothDirection.GetSmooth(), Vector3.UnitY, dummyStats.ReqRotation), share);
        }

        postureToCheck.Set(stand.Behind(targetTransform, CameraFollowPoint, dummyStats.ReqRotation, Distance, deltaTime), dummyStats.ReqRotation);
        return postureToCheck;
    }

    protected override void OnCheck()
    {
        base.OnCheck();
        Require(cameraFovControllerSettings is not null);
    }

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
