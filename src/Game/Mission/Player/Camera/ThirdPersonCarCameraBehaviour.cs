namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Follows a vehicle and looks where it goes, forwards or backwards. The player may look around at any time; half a
/// second later the view swings back.
/// </summary>
public class ThirdPersonCarCameraBehaviour : VehicleCameraBehaviour, IFOVControlled
{
    /// <summary>Metres in one step from which on the view turns to the direction in which the vehicle moves.</summary>
    private const float
        LeadsForwards = 0.02f,
        LeadsBackwards = 0.1f; // backing off slowly must not swing the view round

    /// <summary>Seconds over which the speed is measured for this.</summary>
    private const float SteadyTime = 0.1f;

    /// <summary>Seconds of backing off at speed after which the view swings round. Backing out of a corner is shorter.</summary>
    private const float BacksOffForLong = 1;

    /// <summary>Degrees between the view and the vehicle's direction from which on the view turns fast, even behind a slow vehicle.</summary>
    private const float FarOff = 45;

    /// <summary>A vehicle that brakes hard while it backs off is about to drive forwards.</summary>
    private const float
        Brakes = 3, // m/s²
        BrakingShows = 0.08f; // seconds over which the braking is measured

    /// <summary>Seconds in which a turn to the other end of the vehicle gathers speed.</summary>
    private const float GathersSpeed = 0.2f;

    private const float TimeBeforeAutoRotation = 0.5f;
    private const float AutoRotationCoef = 4;

    /// <summary>Seconds for which the view stays after a shot, because the next one may follow.</summary>
    private const float BetweenShots = 1;

    /// <summary>At speed the camera comes nearer to the vehicle and lower, so that the road looks fast.</summary>
    private const float
        DrawnNear = 0.24f, // share of its distance that it comes nearer
        DrawnDown = 0.6f, // share of its height that it comes down
        Calm = 8, // m/s from which on this begins
        Rushing = 55, // m/s at which it is complete
        DrawTime = 0.8f; // seconds for most of the change

    /// <summary>If there is no room behind the vehicle, the camera looks down on it.</summary>
    private const float
        OverRoof = 0.25f, // share of its distance at which it does so completely
        ClearOfRoof = 0.6f, // share of its distance at which this begins
        LooksUp = -20; // degrees: a player who looks up so far ends it

    /// <summary>The camera then climbs up the wall behind it.</summary>
    private const float
        ClimbsUp = 2.4f, // in metres
        ClimbTime = 0.25f, // in seconds
        BelowMiddle = 17, // degrees below the middle of the picture where the vehicle then is
        Steepest = 60; // degrees by which it looks down at most

    /// <summary>While the vehicle moves slowly, the camera may look out of the house that leaves no room behind it.</summary>
    private const float
        Creeps = 3, // m/s up to which this may begin
        Deep = 2; // metres: a thing that is less deep is a wall, and the camera looks over it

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
    private ICameraDummy dummy = null!;
    private OpenWall openWall = null!;
    private bool looksOut;
    private QueryFilter roofs;
    private Vector3 lastTargetPos;
    private float lastInputTime, rush, lastPace, braking, backingOff, climbed, lowered;

    /// <summary>
    /// Metres in one step, up to twice <see cref="LeadsForwards"/>. It is measured without the jolts of a vehicle that scrapes along a wall, because the
    /// view would turn in jolts as well.
    /// </summary>
    private float steady;

    /// <summary>The side past which the view turns round to the other end of the vehicle: 90 or −90 degrees, or 0 if it does not.</summary>
    private float turnsPast;

    /// <summary>Seconds since the view began to turn round.</summary>
    private float turned = GathersSpeed;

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
        (cameraManager, dummy) = (references.CameraManager, references.CameraDummy);
        roofs = references.Walls with { PastCloth = true };
        openWall = new(roofs, Deep);
    }

    public override void OnActivate(Transform target)
    {
        SetNewTarget(target);
        stand.Reset();
        openWall.Reset();
        looksOut = false;
        rush = climbed = lowered = 0;
        dummyStats = CameraUtils.GetDummyStatusFromPosture(new(cameraManager.GetGameCameraPosition(), cameraManager.GetGameCameraRotation()));
    }

    public override void SetNewTarget(Transform target)
    {
        (targetTransform, lastTargetPos) = (target, target.Position);
        lastPace = braking = backingOff = steady = turnsPast = 0;
    }

    public override CameraPosture ProceedCameraPosture(Transform target, CameraPosture currentPosture, Vector2 input, float deltaTime, bool useRawInput)
    {
        var position = targetTransform!.Position;
        var moved = position - lastTargetPos;
        var targetPosDiff = moved;
        lastTargetPos = position;
        // The player wants to see the way ahead before the vehicle has stopped.
        var drivesOn = IsBrakingBackwards(Vector3.Dot(targetPosDiff, targetTransform.Forward) / deltaTime, deltaTime);
        if (drivesOn) targetPosDiff = targetTransform.Forward * targetPosDiff.Length();
        // If the vehicle sinks or bobs, its movement does not tell where to look.
        var flat = (targetPosDiff with { Y = 0 }).Length();
        targetPosDiff.Y = Maths.Clamp(targetPosDiff.Y, -flat * SteepestWay, flat * SteepestWay);
        rush = Maths.Lerp(rush, Maths.InverseLerp(Calm, Rushing, targetPosDiff.Length() / deltaTime), 1 - MathF.Exp(-deltaTime / DrawTime));
        steady = Maths.Lerp(steady, MathF.Min(targetPosDiff.Length(), 2 * LeadsForwards), 1 - MathF.Exp(-deltaTime / SteadyTime));
        if (targetPosDiff != Vector3.Zero) smoothDirection.AddSample(TiltDown(Maths.Normalise(targetPosDiff), 1 - DrawnDown * rush));

        if (CameraUtils.IsInput(input))
        {
            lastInputTime = MathF.Max(lastInputTime, Time.Now);
            CameraUtils.CalculateCameraRotationByInput(input, inputParameters, false, deltaTime, ref dummyStats);
        }
        // If the camera is beside the vehicle, it turns to the end that is nearer.
        Vector3? way = Time.Now - lastInputTime <= TimeBeforeAutoRotation ? null
            : Leads(targetPosDiff, deltaTime) ? smoothDirection.GetSmooth()
            : steady > LeadsForwards ? TiltDown(NearerEnd) : null;
        if (way is { } direction) Follow(direction, targetPosDiff.Length(), deltaTime);
        else turnsPast = 0;

        var point = StayUnderRoof(moved / deltaTime, deltaTime);
        // Under a roof the view is level, because higher up behind the vehicle is the roof.
        var rotation = dummyStats.ReqRotation * Maths.Euler(-MathF.Max(0, dummyStats.RotationX * Maths.ToDegrees) * MathF.Min(1, lowered / LowRoof), 0, 0);
        var distance = Distance * (1 - DrawnNear * rush);
        // While the camera looks out of a house, it forgets the wall. So it is behind the vehicle at once when this drives off.
        if (looksOut) stand.Reset();
        var place = stand.Behind(targetTransform, point, rotation, distance, deltaTime);
        looksOut = Vector3.Distance(place, point) < distance * ClearOfRoof && (looksOut || moved.Length() < Creeps * deltaTime);
        postureToCheck.Set(openWall.Follow(point, place, point - Vector3.Transform(Vector3.UnitZ, rotation) * distance, looksOut, deltaTime), rotation);
        LookDownOnRoof(deltaTime);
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

    /// <summary>
    /// Looks down on the vehicle if the camera is pressed against it. Otherwise the player would see only bodywork, or a street without his van.
    /// </summary>
    private void LookDownOnRoof(float deltaTime)
    {
        var (place, pitch) = (postureToCheck.position, dummyStats.RotationX * Maths.ToDegrees);
        var room = Vector3.Distance(place, CameraFollowPoint) / Distance;
        var share = (1 - Maths.InverseLerp(OverRoof, ClearOfRoof, room)) * Maths.InverseLerp(LooksUp, 0, pitch);
        climbed = Maths.Lerp(climbed, ClimbsUp * share, 1 - MathF.Exp(-deltaTime / ClimbTime));
        if (share <= 0 && climbed < 0.01f) return;
        var way = targetTransform!.Position + targetTransform.Up * Top / 2 - place - Vector3.UnitY * climbed;
        var ahead = Vector3.Dot(way, AtHeading(Maths.ToEuler(dummyStats.ReqRotation).Y));
        var down = MathF.Min(Steepest, MathF.Atan2(-way.Y, MathF.Max(0, ahead)) * Maths.ToDegrees - BelowMiddle);
        postureToCheck.Set(place, dummyStats.ReqRotation * Maths.Euler(MathF.Max(0, down - pitch) * MathF.Min(1, 3 * share), 0, 0));
        // The nearest plane turns with the camera, and must not get into the wall.
        var near = Vector3.Transform(Vector3.UnitZ, postureToCheck.rotation) * cameraManager.CurrentNearCamera().Near;
        dummy.SetPosture(postureToCheck);
        var free = dummy.GetReachable(targetTransform, place + near, place + near + Vector3.UnitY * climbed) - near;
        climbed = MathF.Min(climbed, MathF.Max(0, free.Y - place.Y));
        postureToCheck.position = free;
    }

    private bool Leads(Vector3 moved, float deltaTime)
    {
        var goesForwards = Vector3.Dot(moved, targetTransform!.Forward) > 0;
        backingOff = goesForwards || moved.Length() < LeadsBackwards ? 0 : backingOff + deltaTime;
        return goesForwards ? steady > LeadsForwards : backingOff > BacksOffForLong;
    }

    private bool IsBrakingBackwards(float pace, float deltaTime)
    {
        braking = Maths.Lerp(braking, (pace - lastPace) / deltaTime, Maths.Clamp01(deltaTime / BrakingShows));
        lastPace = pace;
        return pace < 0 && braking > Brakes;
    }

    private Vector3 NearerEnd
    {
        get
        {
            var nose = Maths.Normalise(targetTransform!.Forward with { Y = 0 });
            return Vector3.Dot(nose, Vector3.Transform(Vector3.UnitZ, dummyStats.ReqRotation)) < 0 ? -nose : nose;
        }
    }

    private void Follow(Vector3 direction, float metres, float deltaTime)
    {
        var way = Maths.LookRotation(direction, Vector3.UnitY, dummyStats.ReqRotation);
        var heading = Maths.ToEuler(dummyStats.ReqRotation).Y;
        var turn = Maths.DeltaAngle(heading, Maths.ToEuler(way).Y);
        var off = MathF.Abs(turn);
        if (off <= 90) turnsPast = 0;
        else if (turnsPast == 0)
        {
            // If there is a wall beside the vehicle, the view turns past the other side, so that it does not lose sight of the vehicle. It keeps to that
            // side, or it would tremble where the wall ends.
            turnsPast = MathF.CopySign(90, turn);
            if (!HasRoom(heading + turnsPast) && HasRoom(heading - turnsPast)) turnsPast = -turnsPast;
            turned = 0;
        }
        if (turnsPast * turn < 0) way = Maths.LookRotation(TiltDown(AtHeading(heading + turnsPast)));
        // The turn begins gently: within the first second after the player has looked around, and when it leads round the vehicle.
        turned += deltaTime;
        var haste = MathF.Max(Maths.Clamp01(metres / LeadsBackwards), Maths.Clamp01(off / FarOff))
            * Maths.Clamp01(Time.Now - lastInputTime - TimeBeforeAutoRotation) * Maths.Clamp01(turned / GathersSpeed);
        CameraUtils.TurnTowards(ref dummyStats, way, haste * AutoRotationCoef * deltaTime);
    }

    private bool HasRoom(float heading)
    {
        var (from, back) = (CameraFollowPoint, -AtHeading(heading) * Distance);
        return Vector3.Distance(from, dummy.GetReachable(targetTransform, from, from + back)) > Distance * ClearOfRoof;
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
