namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Drives behind a vehicle and looks where it goes, forwards or backwards. The hand may look around at any time; half a
/// second later the view swings back.
/// </summary>
public class ThirdPersonCarCameraBehaviour : VehicleCameraBehaviour, IFOVControlled
{
    /// <summary>
    /// Metres in a step from which on the vehicle leads the view. Creeping forwards he wants to see where to; backing off a little must not swing the
    /// view round.
    /// </summary>
    private const float LeadsForwards = 0.02f, LeadsBackwards = 0.1f;

    /// <summary>Seconds of backing off at speed after which the view swings round: a few metres out of a corner are too short for it.</summary>
    private const float BacksOffForLong = 1;

    /// <summary>Degrees off the way from which on the view hurries back, however slowly the vehicle goes.</summary>
    private const float FarOff = 45;

    /// <summary>In m/s²: braking so hard while he backs off, he is about to drive on. Then the seconds in which that shows.</summary>
    private const float Brakes = 3, BrakingShows = 0.08f;

    private const float TimeBeforeAutoRotation = 0.5f;
    private const float AutoRotationCoef = 4;

    /// <summary>Seconds for which he goes on looking there after a shot: the next one may follow.</summary>
    private const float BetweenShots = 1;

    /// <summary>Speed draws the camera near and down to the vehicle: a wide lens makes that small, and from high above no road is fast.</summary>
    private const float
        DrawnNear = 0.24f, // share of its distance
        DrawnDown = 0.6f, // share of its height
        Calm = 8, // m/s from which on it does so
        Rushing = 55, // m/s at which it does so in full
        DrawTime = 0.8f; // in seconds

    /// <summary>With no room behind the vehicle it looks down on it.</summary>
    private const float
        OverRoof = 0.25f, // share of its distance at which it does so in full
        ClearOfRoof = 0.6f, // share of its distance at which it begins to
        LooksUp = -20; // degrees: a hand that looks up so far is rid of it

    /// <summary>Then it climbs up the wall behind it.</summary>
    private const float
        ClimbsUp = 2.4f, // in metres
        ClimbTime = 0.25f, // in seconds
        BelowMiddle = 17, // degrees below the middle of the picture where the vehicle then is
        Steepest = 60; // degrees by which it looks down at most

    /// <summary>
    /// In m/s, and metres: up to this speed he is seen out of the house that leaves no room behind him, until he has left it. A thing that is less
    /// deep is a wall, and looked over.
    /// </summary>
    private const float Creeps = 3, Deep = 2;

    /// <summary>It goes below a roof.</summary>
    private const float
        LowerTime = 0.12f, // seconds in which it gets there
        RoofAhead = 0.35f, // seconds before it, it feels for one
        BelowRoof = 0.4f, // metres between the two
        LowRoof = 0.3f; // metres: a roof that presses it down so far makes it look level

    internal CameraFovControllerSettings cameraFovControllerSettings = null!;

    /// <summary>Metres up or down for each metre of way that the view follows at most.</summary>
    private protected virtual float SteepestWay => 1;

    private readonly SmootherVector3 smoothDirection = new(0.08f);
    private ICameraManager cameraManager = null!;
    private ICameraDummy dummy = null!;
    private OpenWall openWall = null!;
    private bool looksOut;
    private QueryFilter roofs;
    private Vector3 lastTargetPos;
    private float lastInputTime, rush, lastPace, braking, backingOff, climbed, lowered;

    /// <summary>Above the roof, so that a camera pressed against the vehicle looks over it.</summary>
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
        roofs = new(references.Walls) { PastCloth = true };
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

    public override void SetNewTarget(Transform target) => (targetTransform, lastTargetPos, lastPace, braking, backingOff) = (target, target.Position, 0, 0, 0);

    public override CameraPosture ProceedCameraPosture(Transform target, CameraPosture currentPosture, Vector2 input, float deltaTime, bool useRawInput)
    {
        var position = targetTransform!.Position;
        var moved = position - lastTargetPos;
        var targetPosDiff = moved;
        lastTargetPos = position;
        // He wants to see where to before he gets there.
        var drivesOn = IsBrakingBackwards(Vector3.Dot(targetPosDiff, targetTransform.Forward) / deltaTime, deltaTime);
        if (drivesOn) targetPosDiff = targetTransform.Forward * targetPosDiff.Length();
        // What sinks or bobs leads nowhere, and nobody wants to look at the ground.
        var flat = (targetPosDiff with { Y = 0 }).Length();
        targetPosDiff.Y = Maths.Clamp(targetPosDiff.Y, -flat * SteepestWay, flat * SteepestWay);
        rush = Maths.Lerp(rush, Maths.InverseLerp(Calm, Rushing, targetPosDiff.Length() / deltaTime), 1 - MathF.Exp(-deltaTime / DrawTime));
        if (targetPosDiff != Vector3.Zero) smoothDirection.AddSample(TiltDown(Maths.Normalise(targetPosDiff), 1 - DrawnDown * rush));

        if (CameraUtils.IsInput(input))
        {
            lastInputTime = MathF.Max(lastInputTime, Time.Now);
            CameraUtils.CalculateCameraRotationByInput(input, inputParameters, false, deltaTime, ref dummyStats);
        }
        else if (Time.Now - lastInputTime > TimeBeforeAutoRotation)
        {
            if (Leads(targetPosDiff, deltaTime)) Follow(smoothDirection.GetSmooth(), targetPosDiff.Length(), deltaTime);
            // From beside it nobody knows which end is the front.
            else if (targetPosDiff.Length() > LeadsForwards) Follow(TiltDown(NearerEnd), targetPosDiff.Length(), deltaTime);
        }

        var point = StayUnderRoof(moved / deltaTime, deltaTime);
        // From there it looks level: higher up behind the vehicle is the roof.
        var rotation = dummyStats.ReqRotation * Maths.Euler(-MathF.Max(0, dummyStats.RotationX * Maths.ToDegrees) * MathF.Min(1, lowered / LowRoof), 0, 0);
        var distance = Distance * (1 - DrawnNear * rush);
        // In there it forgets the wall, and whoever drives off is seen from behind at once.
        if (looksOut) stand.Reset();
        var place = stand.Behind(targetTransform, point, rotation, distance, deltaTime);
        looksOut = Vector3.Distance(place, point) < distance * ClearOfRoof && (looksOut || moved.Length() < Creeps * deltaTime);
        postureToCheck.Set(openWall.Follow(point, place, point - Vector3.Transform(Vector3.UnitZ, rotation) * distance, looksOut, deltaTime), rotation);
        LookDownOnRoof(deltaTime);
        return postureToCheck;
    }

    /// <summary>Under a bridge there may be no room above the vehicle, and from over its road one sees nothing of who flies there.</summary>
    private Vector3 StayUnderRoof(Vector3 speed, float deltaTime)
    {
        var (point, middle) = (CameraFollowPoint, targetTransform!.Position + targetTransform.Up * Top / 2);
        var here = Feel(default);
        var needed = MathF.Max(here, Feel(speed * RoofAhead));
        // The vehicle comes out before the lens.
        if (lowered > 0.01f && -Distance * AtHeading(Maths.ToEuler(dummyStats.ReqRotation).Y) is var back) needed = MathF.Max(needed, MathF.Max(Feel(back / 2), Feel(back)));
        lowered = MathF.Max(here, Maths.Lerp(lowered, needed, 1 - MathF.Exp(-deltaTime / LowerTime)));
        return point - Vector3.UnitY * lowered;

        float Feel(Vector3 ahead) =>
            point.Y - middle.Y is > 0 and var height && Physics.Ray(middle + ahead, Vector3.UnitY, height + BelowRoof, out var roof, roofs) ? MathF.Min(height, height + BelowRoof - roof.Distance) : 0;
    }

    /// <summary>Pressed against the vehicle it would see nothing but bodywork, or the street and nothing of a high van.</summary>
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
        // The nearest plane turns with it, and must not come into the wall.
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
        return goesForwards ? moved.Length() > LeadsForwards : backingOff > BacksOffForLong;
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
        // With a wall beside the vehicle the view swings round by the other side, or it would lose sight of it.
        var aside = MathF.CopySign(90, turn);
        if (off > 90 && !HasRoom(heading + aside) && HasRoom(heading - aside)) way = Maths.LookRotation(TiltDown(AtHeading(heading - aside)));
        // It begins gently, within a second.
        var haste = MathF.Max(Maths.Clamp01(metres / LeadsBackwards), Maths.Clamp01(off / FarOff)) * Maths.Clamp01(Time.Now - lastInputTime - TimeBeforeAutoRotation);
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

    /// <summary>Follows a direction without its trembling. A turn back is followed at once: in between lies only the ground.</summary>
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
