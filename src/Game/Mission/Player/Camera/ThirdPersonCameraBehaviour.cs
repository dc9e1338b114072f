namespace Ostrel.Zelkor.Mission;

/// <summary>
/// Looks over the player's shoulder. It turns with the hand, keeps its direction while the target walks, and goes gently
/// behind the target when nobody has looked around for a while.
/// </summary>
public class ThirdPersonCameraBehaviour : Behaviour, ICameraBehaviour, IFOVControlled
{
    /// <summary>Metres. After a longer move in one step he has arrived somewhere, and looks where he faces.</summary>
    private const float FarJump = 15;

    /// <summary>Metres a second at which the waves rock a swimmer who rests.</summary>
    private const float Rocks = 0.2f;

    /// <summary>How much of its place aside is left where it looks over the head instead of past it.</summary>
    private const float AsideFromAbove = 0.25f;

    /// <summary>How much wider the view is with a wall right behind the target.</summary>
    private const float WiderAtWalls = 1.2f;

    /// <summary>In degrees. Looking up he wants to see what is there, wall or no wall.</summary>
    private const float LooksUp = -35, LooksAhead = -5;

    /// <summary>Seconds without a step after which he stands: past a wall that he walks along, the view stays in the street.</summary>
    private const float Stands = 0.3f;

    /// <summary>What many opponents add.</summary>
    private const float
        CrowdDistance = 2.2f, // metres back
        CrowdLift = 0.25f, // metres up
        CrowdTilt = 15; // degrees downwards

    /// <summary>Metres beside him at which one sees past him.</summary>
    private const float PastHim = 0.45f;

    /// <summary>What it takes to look over his shoulder at whom he fights.</summary>
    private const float OverLift = 0.35f, OverTilt = 20;

    /// <summary>Beside walls the view keeps his chest in the picture.</summary>
    private const float
        Chest = 1.2f, // metres above his feet
        LowestChest = 9, // degrees below the middle of the picture where it is seen
        Edge = 22, // degrees below the middle at most
        SideEdge = 30, // degrees to the side at most
        Steepest = 78; // degrees by which one looks down for it

    internal Config defaultConfig = new(ThirdPersonConfigType.Default, true, 0, Vector3.Zero);

    /// <summary>From the target to the point that the camera turns about: to the view's right, up, and along the view.</summary>
    internal Vector3 headOffset;

    /// <summary>How far the camera stands to the view's left.</summary>
    internal float rightOffset;

    internal float distance;

    /// <summary>How fast it turns back behind the target, per second.</summary>
    internal float rotationSpeed = 10;

    /// <summary>Seconds of walking without a look around before it does.</summary>
    internal float rotateToTargetTimeOut = 3;

    /// <summary>Where it looks then, in the target's frame; zero is straight ahead.</summary>
    internal Vector3 defaultLookDir;

    /// <summary>The keys mean ways as the view shows them, so whoever goes on by them straight ahead or back keeps it as he left it.</summary>
    internal bool keepsCourse;

    internal Curve xSpeed = null!;
    internal Curve ySpeed = null!;
    internal float speedMultiplier = 1;
    internal float yLimitMax;
    internal float yLimitMin;
    internal CameraFovControllerSettings cameraFovControllerSettings = null!;
    internal List<Config> configs = [];

    private readonly SmoothConfig smoothConfig = new();
    private readonly HeightGlide heightGlide = new();
    private readonly CalmGlide calmGlide = new();
    private ICameraManager cameraManager = null!;
    private FightView? fight;
    private ICameraDummy dummy = null!;
    private LayerMask walls;
    private CameraStand stand = null!;
    private HighView highView = null!;
    private Shoulder shoulder = null!;
    private SideView sideView = null!;
    private OpenWall openWall = null!;
    private EdgeBehind edge = null!;

    /// <summary>What turns the view while the hand rests, the first one first.</summary>
    private SightBelow below;
    private Glance glance;
    private ViewBehind behind;

    /// <summary>He fights or stands with a house at his back, and the view comes out of it instead of from above.</summary>
    private bool looksOut;
    private float stood;
    private bool hasNewView;
    private RotationByInputParams inputParameters = null!;
    private CameraPosture postureToCheck = null!;
    private Transform? targetTransform;
    private DummyStats dummyStats;
    private Config currentConfig;
    private Vector3 prevTargetPosition;

    /// <summary>To the right and ahead, as the keys say.</summary>
    private Vector2 course;

    /// <summary>What a state of the player changes about the view.</summary>
    /// <param name="EnableAutoRotation">It may turn back behind the target.</param>
    /// <param name="IsLimp">What it follows is thrown about, and the view must not be.</param>
    /// <param name="Tilt">Degrees that it looks further down than the hand wants.</param>
    /// <param name="MayRise">It looks from above where a wall leaves no room behind the target.</param>
    public readonly record struct Config(string ConfigType, bool EnableAutoRotation, float AdditionalDistance, Vector3 AdditionalOffset, bool IsLimp = false,
        float Tilt = 0, bool MayRise = false);

    public virtual string GetName() => CameraBehaviourNames.ThirdPersonCameraName;
    public string GetCurrentConfig() => currentConfig.ConfigType;
    public float GetSpeedMultiplier() => inputParameters.SpeedMult;
    public bool IsNeedAimAssist() => true;
    public CameraFovControllerSettings GetCameraFovControllerSettings() => cameraFovControllerSettings;

    public void Init(CameraBehaviourReferences references)
    {
        (cameraManager, fight, walls) = (references.CameraManager, references.Fight, references.Walls);
        dummy = references.CameraDummy;
        stand = new(references);
        highView = new(dummy);
        shoulder = new(dummy);
        openWall = new(references.Walls);
        sideView = new(dummy, openWall, references.Posts);
        edge = new(dummy);
        inputParameters = new(xSpeed, ySpeed, speedMultiplier, yLimitMax, yLimitMin, 360, -360);
        postureToCheck = dummy.GetPosture();
        if (!keepsCourse) return;
        references.InputManager.SubscribeToInputEvent(InputType.HorizontalMove, value => course.X = value, true);
        references.InputManager.SubscribeToInputEvent(InputType.VerticalMove, value => course.Y = value, true);
    }

    public float GetFieldOfView(Transform target, float usual) => usual * Maths.Lerp(1, WiderAtWalls, highView.Need);

    public virtual void OnActivate(Transform target)
    {
        stand.Reset();
        highView.Reset();
        shoulder.Reset();
        sideView.Reset();
        openWall.Reset();
        if (target.IsAlive) SetNewTarget(target);
        // A view that was set while another one was seen begins there.
        if (hasNewView && targetTransform is { IsAlive: true }) LookAlongTarget();
        else dummyStats = CameraUtils.GetDummyStatusFromPosture(new(cameraManager.GetGameCameraPosition(), cameraManager.GetGameCameraRotation()));
    }

    public void ResetCameraToDefaultPosition()
    {
        if (targetTransform is not { IsAlive: true }) return;
        LookAlongTarget();
        stand.Reset();
        hasNewView = true;
        glance.End();
    }

    public void TurnTo(Vector3 place, bool isThreat)
    {
        glance.Begin(place, isThreat);
        behind.BeginAnew();
    }

    public void LookDownTo(Vector3 place) => below.Set(place);

    public void LookClearOf(Vector3 place, Quaternion rotation, Vector3 size) =>
        ViewPast.Turn(ref dummyStats, targetTransform!.Position + Vector3.UnitY * headOffset.Y, new(-rightOffset, 0, -distance), place, rotation, size);

    public void SetNewTarget(Transform target)
    {
        (targetTransform, prevTargetPosition) = (target, target.Position);
        heightGlide.Reset();
        calmGlide.Reset();
    }

    public void SetConfig(string configName, bool onActivate)
    {
        if (configName == currentConfig.ConfigType) return;
        var chosen = defaultConfig;
        for (var i = configs.Count - 1; i >= 0; i--)
            if (configs[i].ConfigType == configName) chosen = configs[i];
        if (chosen == currentConfig) return;
        currentConfig = chosen;
        smoothConfig.Change(currentConfig.AdditionalDistance, currentConfig.AdditionalOffset, onActivate, currentConfig.Tilt);
    }

    public CameraPosture ProceedCameraPosture(Transform target, CameraPosture currentPosture, Vector2 input, float deltaTime, bool useRawInput)
    {
        hasNewView = false;
        smoothConfig.Advance(deltaTime);
        var position = targetTransform!.Position;
        var hasMoved = keepsCourse ? ((position - prevTargetPosition) with { Y = 0 }).Length() > Rocks * deltaTime : position != prevTargetPosition;
        if (Vector3.DistanceSquared(position, prevTargetPosition) > FarJump * FarJump)
        {
            LookAlongTarget();
            smoothConfig.Finish();
        }
        prevTargetPosition = position;
        Turn(position, input, useRawInput, hasMoved, deltaTime);
        if (currentConfig.IsLimp) position = calmGlide.Follow(position, deltaTime);
        else position.Y = heightGlide.Follow(position.Y, deltaTime);
        var head = position + Vector3.UnitY * headOffset.Y;
        if (fight is not null && (currentConfig.MayRise || fight.IsPressing && currentConfig.ConfigType == ThirdPersonConfigType.Armed)
            && sideView.Follow(targetTransform, head, dummyStats.RotationY, !CameraUtils.IsInput(input) && !(IsArmed && ShowsOpponent(position)), course != default, fight, shoulder.Side, deltaTime) is not 0 and var turn)
        {
            dummyStats.RotationY += turn;
            dummyStats.ReqRotation = CameraUtils.GetRotation(ref dummyStats.RotationX, ref dummyStats.RotationY);
        }
        stood = hasMoved ? 0 : stood + deltaTime;
        // On his way he wants to see where it leads, and not the ground. Coming towards the lens he would fill the picture.
        var isSeenWhole = stood > Stands || course.Y < 0;
        var lens = GetLens(head);
        looksOut = (currentConfig.MayRise || currentConfig.ConfigType == ThirdPersonConfigType.SwimAfloat) && (fight is { IsOn: true } ? openWall.LooksOut(lens, head) : (looksOut || isSeenWhole) && openWall.IsOpen(lens, head));
        highView.Follow(targetTransform, head, dummyStats.ReqRotation, currentConfig.MayRise && !looksOut && (isSeenWhole || fight?.Opponent is not null), fight?.Opponent is not null && !looksOut, deltaTime);
        var isAiming = currentConfig.ConfigType == ThirdPersonConfigType.Aim;
        shoulder.Follow(targetTransform, head, dummyStats.ReqRotation, IsArmed || currentConfig.MayRise || fight?.Shooter is not null, GetShooter(), new(distance, -rightOffset), IsArmed && (isAiming || fight?.Shooter is not null), isAiming, IsArmed && openWall.LooksOut(lens, head), deltaTime);
        var rotation = Tilt(dummyStats.ReqRotation);
        var place = GetPlace(position, rotation, deltaTime);
        postureToCheck.Set(place, KeepInView(position + Vector3.UnitY * Chest, place, rotation));
        return postureToCheck;
    }

    protected override void OnCheck()
    {
        Require(xSpeed is not null && ySpeed is not null && cameraFovControllerSettings is not null);
        Require(distance > 0 && yLimitMin < yLimitMax);
    }

    private protected void LookUpTo(float pitch)
    {
        dummyStats.RotationX = MathF.Min(dummyStats.RotationX, pitch * Maths.ToRadians);
        dummyStats.ReqRotation = CameraUtils.GetRotation(ref dummyStats.RotationX, ref dummyStats.RotationY);
    }

    /// <summary>The hand comes first, but for whoever falls; then what is to be seen, and at last the way he walks.</summary>
    private void Turn(Vector3 position, Vector2 input, bool useRawInput, bool hasMoved, float deltaTime)
    {
        behind.Watch(goesAside: stood < Stands && (course.X != 0 || course.Y == 0), deltaTime);
        glance.Wait(isKeyHeld: course != default, deltaTime);
        if (below.Turn(ref dummyStats, position, CameraUtils.IsInput(input), deltaTime)) behind.BeginAnew();
        else if (CameraUtils.IsInput(input))
        {
            CameraUtils.CalculateCameraRotationByInput(input, inputParameters, useRawInput, deltaTime, ref dummyStats);
            behind.BeginAnew();
            glance.End();
        }
        else if (!glance.Turn(ref dummyStats, position, isFight: fight?.Opponent is not null, deltaTime) && hasMoved)
        {
            behind.Walk(deltaTime);
            if (behind.Walked <= rotateToTargetTimeOut) return;
            // After running on for so long he knows where he goes.
            glance.End();
            if (!currentConfig.EnableAutoRotation || fight?.Opponent is not null) return;
            var direction = defaultLookDir == Vector3.Zero ? targetTransform!.Forward : targetTransform!.DirectionToWorld(Maths.Normalise(defaultLookDir));
            behind.Turn(ref dummyStats, direction, targetTransform.Up, rotationSpeed, behind.Walked - rotateToTargetTimeOut, deltaTime);
        }
    }

    private Vector3 GetPlace(Vector3 target, Quaternion rotation, float deltaTime)
    {
        var view = Vector3.Transform(Vector3.UnitZ, rotation);
        var left = Vector3.Cross(view, Vector3.UnitY);
        var offset = headOffset + smoothConfig.Offset;
        var head = target - left * offset.X + Vector3.UnitY * (offset.Y + MathF.Max(highView.Lift, MathF.Max(CrowdLift * Crowd, OverLift * Over))) + view * offset.Z;
        // Leaping up under an awning he has his head in the cloth, and is looked at from below it.
        var chest = target + Vector3.UnitY * Chest;
        if (Physics.Ray(chest, Vector3.UnitY, MathF.Max(0.01f, head.Y - chest.Y), out var cloth, walls)) head.Y = cloth.Point.Y;
        // Beside a body in a corner there may be a house, whose nearest way out leads down through the ground.
        if (offset.X != 0) head = dummy.GetReachable(targetTransform, head + left * offset.X, head);
        var (back, aside) = (MathF.Max(distance + CrowdDistance * Crowd, fight?.Distance ?? 0) + smoothConfig.Distance, -rightOffset * shoulder.Side * Maths.Lerp(1, AsideFromAbove, highView.Share));
        var place = stand.Behind(targetTransform, head, rotation, back, deltaTime, aside);
        place = openWall.Follow(head, place, head - view * back - left * aside, IsArmed || looksOut, deltaTime);
        return edge.Avoid(targetTransform, target, head, place, matters: currentConfig.MayRise || IsArmed, deltaTime);
    }

    /// <summary>Where the camera stands if nothing is in its way.</summary>
    private Vector3 GetLens(Vector3 head)
    {
        var view = Vector3.Transform(Vector3.UnitZ, dummyStats.ReqRotation);
        return head - view * distance + Vector3.Cross(view, Vector3.UnitY) * (rightOffset * shoulder.Side);
    }

    /// <summary>Seen from above he must not sink below the lower edge, and seen from beside he must not leave the picture to the side.</summary>
    private Quaternion KeepInView(Vector3 chest, Vector3 place, Quaternion rotation)
    {
        var isFight = fight?.Opponent is not null;
        if (!currentConfig.MayRise || !isFight && highView.Share == 0) return rotation;
        var way = chest - place;
        var down = MathF.Atan2(-way.Y, (way with { Y = 0 }).Length()) * Maths.ToDegrees;
        var pitch = CameraUtils.GetAngles(rotation).Pitch * Maths.ToDegrees;
        // He looks up there on purpose.
        if (!isFight) return rotation * Maths.Euler(MathF.Max(0, MathF.Min(down - Edge, Steepest) - pitch) * highView.Share * Maths.InverseLerp(LooksUp, LooksAhead, dummyStats.RotationX * Maths.ToDegrees), 0, 0);
        var aside = Maths.SignedAngle(Vector3.Transform(Vector3.UnitZ, rotation) with { Y = 0 }, way with { Y = 0 }, Vector3.UnitY);
        var turn = (aside - Maths.Clamp(aside, -SideEdge, SideEdge)) * Maths.InverseLerp(0.1f, 0.4f, (way with { Y = 0 }).Length());
        rotation = Maths.Euler(0, turn, 0) * rotation;
        var wanted = MathF.Max(0, MathF.Min(down - LowestChest, Steepest) - pitch) * MathF.Min(1, highView.Need * 2);
        return rotation * Maths.Euler(MathF.Max(wanted, MathF.Min(down - Edge, Steepest) - pitch), 0, 0);
    }

    private Quaternion Tilt(Quaternion rotation)
    {
        if (smoothConfig.Tilt == 0 && highView.Share == 0 && Crowd == 0 && Over < 0.001f) return rotation;
        var pitch = dummyStats.RotationX * Maths.ToDegrees;
        var fromAbove = MathF.Max(HighView.MostTilt * highView.Share, IsArmed ? 0 : MathF.Max(CrowdTilt * Crowd, OverTilt * Over));
        // The larger one is enough: looking down at who lies there, one still sees whoever knocked him down.
        var tilt = MathF.Max(smoothConfig.Tilt, fromAbove * Maths.InverseLerp(LooksUp, LooksAhead, pitch));
        return rotation * Maths.Euler(MathF.Max(pitch, MathF.Min(pitch + tilt, yLimitMax)) - pitch, 0, 0);
    }

    /// <summary>The crosshair stays where the hand put it.</summary>
    private bool IsArmed => currentConfig.ConfigType is ThirdPersonConfigType.Aim or ThirdPersonConfigType.Armed;

    /// <summary>With a gun in the hand he keeps the view that he chose, as long as he himself hides nobody in it.</summary>
    private bool ShowsOpponent(Vector3 player)
    {
        if (fight?.Opponent is not { } opponent || !cameraManager.IsInCameraFrustrum(opponent.Position + Vector3.UnitY * Chest)) return false;
        var eye = cameraManager.GetGameCameraPosition();
        return Vector3.Cross((player - eye) with { Y = 0 }, Maths.Normalise((opponent.Position - eye) with { Y = 0 })).Length() > PastHim;
    }

    /// <summary>For whoever stands close the view turns instead.</summary>
    private Vector3? GetShooter() => fight is null || fight.IsPressing || !IsArmed && fight.Opponent is not null ? null : fight.Shooter?.Position;

    /// <summary>Aiming, he wants to see his target and not how many there are.</summary>
    private float Crowd => fight is null ? 0 : fight.Share * (currentConfig.ConfigType == ThirdPersonConfigType.Aim ? 0.35f : 1);

    private float Over => currentConfig.MayRise ? sideView.Over : 0;

    private void LookAlongTarget() =>
        CameraUtils.TurnTowards(ref dummyStats, Maths.LookRotation(targetTransform!.Forward with { Y = 0 }, Vector3.UnitY, dummyStats.ReqRotation), 1);
}

/// <summary>The third-person view while swimming.</summary>
public sealed class SwimmingCameraBehaviour : ThirdPersonCameraBehaviour
{
    /// <summary>In degrees. Coming out of a sinking car or falling into the water, he wants to see the way and not the sea floor.</summary>
    private const float SteepestAtFirst = 15;

    public override string GetName() => CameraBehaviourNames.SwimmingCameraName;

    public override void OnActivate(Transform target)
    {
        base.OnActivate(target);
        LookUpTo(SteepestAtFirst);
    }
}

/// <summary>The third-person view while climbing walls.</summary>
public sealed class WallClimbingCameraBehaviour : ThirdPersonCameraBehaviour
{
    public override string GetName() => CameraBehaviourNames.WallClimbingCameraName;
}

/// <summary>The third-person view while swinging on the rope.</summary>
public sealed class RopeFlyCameraBehaviour : ThirdPersonCameraBehaviour
{
    public override string GetName() => CameraBehaviourNames.RopeFlyCameraName;
}
