namespace Ostrel.Zelkor.Mission;

/// <summary>
/// The camera over the player's shoulder. The mouse turns it, and while the player walks it keeps its direction. If he has not looked around for a
/// while, it goes gently behind him.
/// </summary>
public class ThirdPersonCameraBehaviour : Behaviour, ICameraBehaviour, IFOVControlled
{
    /// <summary>Metres. If the player has moved farther in one step, he was put elsewhere, and the view turns to where he faces.</summary>
    private const float FarJump = 15;

    /// <summary>Metres a second. Waves rock a resting swimmer at this speed, so it does not count as movement.</summary>
    private const float Rocks = 0.2f;

    /// <summary>When the camera looks over the player's head, it keeps only this share of its distance to the side.</summary>
    private const float AsideFromAbove = 0.25f;

    /// <summary>Metres from the player's head to a wall behind it.</summary>
    private const float
        Pressed = 1f, // with less, the camera has no room before the wall
        Relieved = 1.2f; // with more, it has enough again

    /// <summary>Metres by which the camera rises in a lane, to look over the player's head.</summary>
    private const float LaneLift = 0.35f;

    /// <summary>Degrees. A player who looks up wants to see what is there, so the view from above ends between these angles.</summary>
    private const float LooksUp = -35, LooksAhead = -5;

    /// <summary>Seconds without movement after which the player stands. While he walks along a wall, the view stays in the street.</summary>
    private const float Stands = 0.3f;

    /// <summary>How the view changes against many opponents.</summary>
    private const float
        CrowdDistance = 2.2f, // metres back
        CrowdLift = 0.25f, // metres up
        CrowdTilt = 15; // degrees downwards

    /// <summary>
    /// Degrees by which the view is tilted down to a limp body. If the player looks up, it is also level first: from the ground the body would hide all,
    /// or be outside the picture.
    /// </summary>
    private const float LimpTilt = 20;

    /// <summary>Metres between the player and the line of sight from which on he does not hide an opponent.</summary>
    private const float PastHim = 0.45f;

    /// <summary>The camera rises to look over the player's shoulder at an opponent.</summary>
    private const float
        OverLift = 0.35f, // metres up
        OverTilt = 20; // degrees downwards

    /// <summary>In a fight the player's chest stays in the picture.</summary>
    private const float
        Chest = 1.2f, // metres from the player's feet up to his chest
        Edge = 22, // degrees below the middle of the picture at most
        SideEdge = 30, // degrees to the side at most
        Steepest = 78; // degrees by which the view turns down for it at most

    internal Config defaultConfig = new(ThirdPersonConfigType.Default, true, 0, Vector3.Zero);

    /// <summary>From the target to the point that the camera turns about: to the view's right, up, and along the view.</summary>
    internal Vector3 headOffset;

    /// <summary>Metres from the player to the camera, to the view's left.</summary>
    internal float rightOffset;

    /// <summary>
    /// Metres behind the player, in peace and against one opponent. Against many it is <see cref="CrowdDistance"/> more, and against a giant
    /// <see cref="FightView.GiantDistance"/>.
    /// </summary>
    internal float distance;

    /// <summary>How fast the view turns back behind the player, per second.</summary>
    internal float rotationSpeed = 10;

    /// <summary>Seconds of walking without look input before the view turns back behind the player.</summary>
    internal float rotateToTargetTimeOut = 3;

    /// <summary>The direction to which the view returns, relative to the target; zero is straight ahead.</summary>
    internal Vector3 defaultLookDir;

    /// <summary>Whether the view keeps its direction while the player walks straight ahead or back, because his keys mean directions in the view.</summary>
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
    private QueryFilter walls;
    private CameraStand stand = null!;
    private Shoulder shoulder = null!;
    private SideView sideView = null!;
    private OpenWall openWall = null!;

    /// <summary>The things that turn the view while the mouse rests. The first has priority.</summary>
    private SightBelow below;
    private ViewBehind behind;

    /// <summary>Whether the camera stands inside the house behind the player and looks out.</summary>
    private bool looksOut, isPressed;
    private float stood;
    private bool hasNewView;
    private RotationByInputParams inputParameters = null!;
    private CameraPosture postureToCheck = null!;
    private Transform? targetTransform;
    private DummyStats dummyStats;
    private Config currentConfig;
    private Vector3 prevTargetPosition;

    /// <summary>The direction of the keys: to the right and ahead.</summary>
    private Vector2 course;

    /// <summary>The view's settings for one state of the player.</summary>
    /// <param name="EnableAutoRotation">Whether the view turns back behind the target.</param>
    /// <param name="IsLimp">Whether the target is a limp body that is thrown about. The view then follows it calmly.</param>
    /// <param name="IsOnFoot">
    /// Whether the player is on his feet, without a gun. The camera may then look out of a house behind him, and over his shoulder in a fight.
    /// </param>
    public readonly record struct Config(string ConfigType, bool EnableAutoRotation, float AdditionalDistance, Vector3 AdditionalOffset, bool IsLimp = false,
        bool IsOnFoot = false);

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
        shoulder = new(dummy);
        openWall = new(references.Walls);
        sideView = new(dummy, openWall, references.Posts);
        inputParameters = new(xSpeed, ySpeed, speedMultiplier, yLimitMax, yLimitMin, 360, -360);
        postureToCheck = dummy.GetPosture();
        if (!keepsCourse) return;
        references.InputManager.SubscribeToInputEvent(InputType.HorizontalMove, value => course.X = value, true);
        references.InputManager.SubscribeToInputEvent(InputType.VerticalMove, value => course.Y = value, true);
    }

    public virtual void OnActivate(Transform target)
    {
        stand.Reset();
        shoulder.Reset();
        sideView.Reset();
        openWall.Reset();
        if (target.IsAlive) SetNewTarget(target);
        // If the view was set while another mode was active, this one begins there.
        if (hasNewView && targetTransform is { IsAlive: true }) LookAlongTarget();
        else dummyStats = CameraUtils.GetDummyStatusFromPosture(new(cameraManager.GetGameCameraPosition(), cameraManager.GetGameCameraRotation()));
    }

    public void ResetCameraToDefaultPosition()
    {
        if (targetTransform is not { IsAlive: true }) return;
        LookAlongTarget();
        stand.Reset();
        hasNewView = true;
    }

    public void LookDownTo(Vector3 place) => below.Set(place);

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
        smoothConfig.Change(currentConfig.AdditionalDistance, currentConfig.AdditionalOffset, onActivate, currentConfig.IsLimp);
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
        // In a fight he must see his opponents. With a wall right behind him the lens would be so near that he himself would be outside the picture, and if
        // he walks towards that wall, it would come nearer and go back again.
        isPressed = Physics.Ray(head, Vector3.Transform(-Vector3.UnitZ, dummyStats.ReqRotation),
            course.Y < 0 ? distance : isPressed ? Relieved : Pressed, out _, walls);
        openWall.MustOpen = isPressed || fight is { IsOn: true };
        if (fight is not null && (currentConfig.IsOnFoot || fight.IsPressing && currentConfig.ConfigType == ThirdPersonConfigType.Armed)
            && sideView.Follow(targetTransform, head, dummyStats.RotationY, !CameraUtils.IsInput(input) && !(IsArmed && ShowsOpponent(position)),
                course != default, fight, shoulder.Side, deltaTime) is not 0 and var turn)
        {
            dummyStats.RotationY += turn;
            dummyStats.ReqRotation = CameraUtils.GetRotation(ref dummyStats.RotationX, ref dummyStats.RotationY);
        }
        stood = hasMoved ? 0 : stood + deltaTime;
        // While the player walks, he wants to see his way and not the ground. If he walks towards the lens, he would fill the picture, and if he slides
        // along a house front, he would be outside it.
        var (isSeenWhole, slides) = (stood > Stands || course.Y < 0, course.X != 0 && course.Y == 0);
        var lens = GetLens(head);
        looksOut = (currentConfig.IsOnFoot || currentConfig.ConfigType == ThirdPersonConfigType.SwimAfloat)
            && (fight is { IsOn: true } ? openWall.LooksOut(lens, head) : (looksOut || isSeenWhole || slides) && openWall.IsOpen(lens, head));
        var isAiming = currentConfig.ConfigType == ThirdPersonConfigType.Aim;
        shoulder.Follow(targetTransform, head, dummyStats.ReqRotation, IsArmed || currentConfig.IsOnFoot || fight?.Shooter is not null, GetShooter(),
            new(distance, -rightOffset), IsArmed && (isAiming || fight?.Shooter is not null), isAiming, IsArmed && openWall.LooksOut(lens, head), deltaTime);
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

    /// <summary>
    /// Turns the view. Look input comes first, except in a fall; then a place that the player should see; and last the direction in which he walks.
    /// </summary>
    private void Turn(Vector3 position, Vector2 input, bool useRawInput, bool hasMoved, float deltaTime)
    {
        // The view of a limp body does not show that the player looks up, so he would find himself looking at the sky when he is up.
        if (currentConfig.IsLimp && dummyStats.RotationX <= 0) input.Y = MathF.Max(0, input.Y);
        behind.Watch(goesAside: stood < Stands && (course.X != 0 || course.Y == 0), deltaTime);
        if (below.Turn(ref dummyStats, position, CameraUtils.IsInput(input), deltaTime)) behind.BeginAnew();
        else if (CameraUtils.IsInput(input))
        {
            CameraUtils.CalculateCameraRotationByInput(input, inputParameters, useRawInput, deltaTime, ref dummyStats);
            behind.BeginAnew();
        }
        else if (hasMoved)
        {
            behind.Walk(deltaTime);
            if (behind.Walked <= rotateToTargetTimeOut) return;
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
        var lift = MathF.Max(LaneLift * shoulder.Behind, MathF.Max(CrowdLift * Crowd, OverLift * Over));
        var head = target - left * offset.X + Vector3.UnitY * (offset.Y + lift) + view * offset.Z;
        // If the player leaps up under an awning, his head is in the cloth. The camera must stay below it.
        var chest = target + Vector3.UnitY * Chest;
        if (Physics.Ray(chest, Vector3.UnitY, MathF.Max(0.01f, head.Y - chest.Y), out var cloth, walls)) head.Y = cloth.Point.Y;
        // The player may stand in a corner of a house. The nearest way out of its wall could lead down through the ground,
        // so the point moves only to the side.
        if (offset.X != 0) head = dummy.GetReachable(targetTransform, head + left * offset.X, head);
        var (back, aside) = (MathF.Max(distance + CrowdDistance * Crowd, fight?.GiantDistance ?? 0) + smoothConfig.Distance,
            -rightOffset * shoulder.Side * Maths.Lerp(1, AsideFromAbove, shoulder.Behind));
        var place = stand.Behind(targetTransform, head, rotation, back, deltaTime, aside);
        return openWall.Follow(head, place, head - view * back - left * aside, IsArmed || currentConfig.IsLimp || looksOut, deltaTime);
    }

    /// <summary>The place of the camera if nothing is in its way.</summary>
    private Vector3 GetLens(Vector3 head)
    {
        var view = Vector3.Transform(Vector3.UnitZ, dummyStats.ReqRotation);
        return head - view * distance + Vector3.Cross(view, Vector3.UnitY) * (rightOffset * shoulder.Side);
    }

    /// <summary>Turns the view so that the player stays in the picture, when it looks from above or from beside him in a fight.</summary>
    private Quaternion KeepInView(Vector3 chest, Vector3 place, Quaternion rotation)
    {
        if (!currentConfig.IsOnFoot || fight?.Opponent is null) return rotation;
        var way = chest - place;
        var down = MathF.Atan2(-way.Y, (way with { Y = 0 }).Length()) * Maths.ToDegrees;
        var pitch = CameraUtils.GetAngles(rotation).Pitch * Maths.ToDegrees;
        var aside = Maths.SignedAngle(Vector3.Transform(Vector3.UnitZ, rotation) with { Y = 0 }, way with { Y = 0 }, Vector3.UnitY);
        var turn = (aside - Maths.Clamp(aside, -SideEdge, SideEdge)) * Maths.InverseLerp(0.1f, 0.4f, (way with { Y = 0 }).Length());
        return Maths.Euler(0, turn, 0) * rotation * Maths.Euler(MathF.Max(0, MathF.Min(down - Edge, Steepest) - pitch), 0, 0);
    }

    private Quaternion Tilt(Quaternion rotation)
    {
        if (smoothConfig.Limp == 0 && Crowd == 0 && Over < 0.001f) return rotation;
        var pitch = dummyStats.RotationX * Maths.ToDegrees;
        var fromAbove = IsArmed ? 0 : MathF.Max(CrowdTilt * Crowd, OverTilt * Over);
        // Only the larger tilt counts. With both, the view would lose the opponent who stands before the player.
        var tilt = MathF.Max(smoothConfig.Limp * (LimpTilt - MathF.Min(0, pitch)), fromAbove * Maths.InverseLerp(LooksUp, LooksAhead, pitch));
        return rotation * Maths.Euler(MathF.Max(pitch, MathF.Min(pitch + tilt, yLimitMax)) - pitch, 0, 0);
    }

    /// <summary>Whether the player holds a gun. Then the view must not turn, because the crosshair moves with it.</summary>
    private bool IsArmed => currentConfig.ConfigType is ThirdPersonConfigType.Aim or ThirdPersonConfigType.Armed;

    /// <summary>
    /// Whether the view already shows the opponent, and the player does not hide him. With a gun in his hand the player then keeps his view.
    /// </summary>
    private bool ShowsOpponent(Vector3 player)
    {
        if (fight?.Opponent is not { } opponent || !cameraManager.IsInCameraFrustrum(opponent.Position + Vector3.UnitY * Chest)) return false;
        var eye = cameraManager.GetGameCameraPosition();
        return Vector3.Cross((player - eye) with { Y = 0 }, Maths.Normalise((opponent.Position - eye) with { Y = 0 })).Length() > PastHim;
    }

    /// <summary>
    /// The character who shoots at the player, for the choice of the shoulder. For opponents close by, the view turns and the shoulder stays.
    /// </summary>
    private Vector3? GetShooter() => fight is null || fight.IsPressing || !IsArmed && fight.Opponent is not null ? null : fight.Shooter?.Position;

    /// <summary>How much the view changes for many opponents. It is less while the player aims, because he wants to see his target.</summary>
    private float Crowd => fight is null ? 0 : fight.CrowdShare * (currentConfig.ConfigType == ThirdPersonConfigType.Aim ? 0.35f : 1);

    private float Over => currentConfig.IsOnFoot ? sideView.Over : 0;

    private void LookAlongTarget() =>
        CameraUtils.TurnTowards(ref dummyStats, Maths.LookRotation(targetTransform!.Forward with { Y = 0 }, Vector3.UnitY, dummyStats.ReqRotation), 1);
}

/// <summary>The third-person view while swimming.</summary>
public sealed class SwimmingCameraBehaviour : ThirdPersonCameraBehaviour
{
    /// <summary>Degrees. A player who has left a sinking car or fallen into the water first wants to see his way, and not the sea floor.</summary>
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
