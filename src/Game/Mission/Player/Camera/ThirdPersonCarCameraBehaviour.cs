namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Follows a vehicle and looks where it goes, forwards or backwards. The player may look around at any time; half a
/// second later the view swings back.
/// </summary>
public class ThirdPersonCarCameraBehaviour : VehicleCameraBehaviour, IFOVControlled
{
    /// <summary>Metres in one step from which on the view turns to the direction in which the vehicle moves.</summary>
    private const float
        LeadsForwards = 0.02f, // whoever has backed off must see what is before him when he drives on
        LeadsBackwards = 0.19f; // whoever only backs out of a corner goes on looking ahead

    private const float TimeBeforeAutoRotation = 0.5f;
    private const float AutoRotationCoef = 4;

    /// <summary>Seconds for which the view stays after a shot, because the next one may follow.</summary>
    private const float BetweenShots = 1;

    /// <summary>The camera stays below a roof over the vehicle.</summary>
    private const float
        LowerTime = 0.12f, // seconds for most of the way down
        RoofAhead = 0.35f, // seconds of the way ahead that are checked for a roof
        BelowRoof = 0.4f, // metres between the camera and the roof
        LowRoof = 0.3f; // metres that it was pressed down from which on it looks level

    internal CameraFovControllerSettings cameraFovControllerSettings = null!;

    /// <summary>Metres up or down, for each metre ahead, that the view follows at most.</summary>
    private protected virtual float SteepestWay => 1;

    private readonly SmootherVector3 smoothDirection = new(0.08f);
    private ICameraManager cameraManager = null!;
    private QueryFilter roofs;
    private Vector3 lastTargetPos;
    private float lastInputTime, lowered;

    /// <summary>The point that the camera turns about. It is above the roof, so that a camera close to the vehicle looks over it.</summary>
    private Vector3 CameraFollowPoint => targetTransform!.Position + targetTransform.Up * Top / 2 + Vector3.UnitY * (IsHaveBounds ? Size.Y : Offset.Y);

    public override string GetName() => CameraBehaviourNames.ThirdPersonCarCameraName;
    public override bool NeedResetTargetBounds() => true;
    public CameraFovControllerSettings GetCameraFovControllerSettings() => cameraFovControllerSettings;
    public override void ResetCameraToDefaultPosition() => LookFromBehind();

    public override void StayOnTarget() => lastInputTime = Time.Now + BetweenShots;

    public override void Init(CameraBehaviourReferences references)
    {
        base.Init(references);
        (cameraManager, roofs) = (references.CameraManager, references.Walls with { PastCloth = true });
    }

    public override void OnActivate(Transform target)
    {
        SetNewTarget(target);
        stand.Reset();
        lowered = 0;
        dummyStats = CameraUtils.GetDummyStatusFromPosture(new(cameraManager.GetGameCameraPosition(), cameraManager.GetGameCameraRotation()));
    }

    public override void SetNewTarget(Transform target) => (targetTransform, lastTargetPos) = (target, target.Position);

    public override CameraPosture ProceedCameraPosture(Transform target, CameraPosture currentPosture, Vector2 input, float deltaTime, bool useRawInput)
    {
        var position = targetTransform!.Position;
        var moved = position - lastTargetPos;
        lastTargetPos = position;
        // If the vehicle sinks or bobs, its movement does not tell where to look.
        var flat = (moved with { Y = 0 }).Length();
        var way = moved with { Y = Maths.Clamp(moved.Y, -flat * SteepestWay, flat * SteepestWay) };
        if (way != Vector3.Zero) smoothDirection.AddSample(TiltDown(Maths.Normalise(way)));

        var rested = Time.Now - lastInputTime - TimeBeforeAutoRotation;
        if (CameraUtils.IsInput(input))
        {
            lastInputTime = MathF.Max(lastInputTime, Time.Now);
            CameraUtils.CalculateCameraRotationByInput(input, inputParameters, false, deltaTime, ref dummyStats);
        }
        // The turn begins gently.
        else if (rested > 0 && way.Length() > (Vector3.Dot(way, targetTransform.Forward) > 0 ? LeadsForwards : LeadsBackwards))
            CameraUtils.TurnTowards(ref dummyStats, Maths.LookRotation(smoothDirection.GetSmooth(), Vector3.UnitY, dummyStats.ReqRotation),
                Maths.Clamp01(rested) * AutoRotationCoef * deltaTime);

        var point = StayUnderRoof(moved / deltaTime, deltaTime);
        // Under a roof the view is level, because higher up behind the vehicle is the roof.
        var rotation = dummyStats.ReqRotation * Maths.Euler(-MathF.Max(0, dummyStats.RotationX * Maths.ToDegrees) * MathF.Min(1, lowered / LowRoof), 0, 0);
        postureToCheck.Set(stand.Behind(targetTransform, point, rotation, Distance, deltaTime), rotation);
        return postureToCheck;
    }

    /// <summary>Lowers the camera's point under a bridge. From above the bridge the vehicle would be hidden.</summary>
    private Vector3 StayUnderRoof(Vector3 speed, float deltaTime)
    {
        var (point, middle) = (CameraFollowPoint, targetTransform!.Position + targetTransform.Up * Top / 2);
        var here = Feel(default);
        var needed = MathF.Max(here, Feel(speed * RoofAhead));
        // The vehicle comes out from under the roof before the camera does.
        if (lowered > 0.01f && -Distance * AtHeading(Maths.ToEuler(dummyStats.ReqRotation).Y) is var back)
            needed = MathF.Max(needed, MathF.Max(Feel(back / 2), Feel(back)));
        lowered = MathF.Max(here, Maths.Lerp(lowered, needed, 1 - MathF.Exp(-deltaTime / LowerTime)));
        return point - Vector3.UnitY * lowered;

        float Feel(Vector3 ahead) =>
            point.Y - middle.Y is > 0 and var height && Physics.Ray(middle + ahead, Vector3.UnitY, height + BelowRoof, out var roof, roofs)
            ? MathF.Min(height, height + BelowRoof - roof.Distance) : 0;
    }

    private static Vector3 AtHeading(float degrees) => Vector3.Transform(Vector3.UnitZ, Maths.Euler(0, degrees, 0));

    protected override void OnCheck()
    {
        base.OnCheck();
        Require(cameraFovControllerSettings is not null);
    }

    /// <summary>Smooths a direction. A reversal is followed at once, because halfway the view would point at the ground.</summary>
    private sealed class SmootherVector3(float coefficient)
    {
        private readonly float k0 = 1 - coefficient, k1 = coefficient;
        private Vector3 cache;

        public void AddSample(Vector3 value) => cache = Vector3.Dot(cache, value) < 0 ? value : k0 * cache + k1 * value;
        public Vector3 GetSmooth() => cache;
    }
}

/// <summary>The view of a vehicle that is in water.</summary>
public sealed class CarInWaterCameraBehaviour : ThirdPersonCarCameraBehaviour
{
    private protected override float SteepestWay => 0.3f;
    public override string GetName() => CameraBehaviourNames.CarInWaterCameraName;
}
